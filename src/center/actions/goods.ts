import type { GoodsRow } from '../../../content/economy/shop';
import { defines, enums, otherRow, type TopValueType } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { pickByWeight } from '../gameTool/random';
import { parseReward } from '../gameTool/rewards';
import type { ShopSlot } from '../record';
import { countForTasks, gemsMissing, spend, failure, type ActionResult } from './result';

const {
  carnivalTaskType,
  commonType,
  curLayerName,
  dayTaskType,
  sixDayTaskType,
  task,
  tipStr,
  topValueType: item,
  videoPoint,
  weekTaskType,
} = enums;
const {
  refreshShopTime: REFRESH_INTERVAL,
  refreshRefreShopNum: MAX_REFRESHES,
  shopDaZhe: DISCOUNT_THRESHOLDS,
} = defines;

const SLOTS = 6;
/** Discounted prices in tenths of the full price. `DISCOUNT_THRESHOLDS` determines how often each of them is drawn. */
const DISCOUNTS = [7, 8, 9];
const DISCOUNTED_SLOTS = 3;
const FULL_PRICE = 10;

const COINS: Partial<Record<GoodsRow['costType'], TopValueType>> = { 1: item.gold, 2: item.gem };

/** One of the shop's six rotating offers. */
export interface ShopGoods {
  reward: CommonGetDt;
  /** Undefined if the offer is free. */
  coin?: TopValueType;
  price: number;
  /** The price in tenths of the full price: 8 is 20% off. */
  priceTenths: number;
  isBought: boolean;
  /** Whether the player must watch a video to get the offer. */
  isVideo: boolean;
}

export function goodsAt(gd: GD, slot: number): ShopGoods | null {
  const entry = gd.netData.refreshShopDt[slot];
  if (!entry) return null;
  const { id, daZhe: priceTenths, isBuy: isBought } = entry;
  if (!id) {
    const cNum = gd.mgr_table.getT_otherConfig()[otherRow.freeGems].data;
    const reward = { cType: commonType.item, cId: item.gem, cNum };
    return { reward, price: 0, priceTenths: FULL_PRICE, isBought, isVideo: true };
  }
  const row = gd.mgr_table.getT_shopConfig()[id];
  if (!row) return null;
  return {
    reward: parseReward(`${row.itemId}_${row.num}`),
    coin: COINS[row.costType],
    price: Math.ceil((row.cost * priceTenths) / FULL_PRICE),
    priceTenths,
    isBought,
    isVideo: false,
  };
}

/**
 * Draws six new offers, three of them at a discount. Once a day, the first slot contains free gems, which stay until
 * the player takes them.
 */
function drawGoods(gd: GD): void {
  const day = gd.mgr_game.curDay;
  const slots: ShopSlot[] = [];
  if (gd.isCanGetVideoShop()) {
    gd.resetShopVideoRefreshTime(gd.serverTime);
    slots.push({ id: 0, daZhe: FULL_PRICE, isBuy: false });
  }
  const openSlots = Array.from({ length: SLOTS - slots.length }, (_, i) => slots.length + i);
  const cheaper = new Map<number, number>();
  for (let i = 0; i < DISCOUNTED_SLOTS; i++) {
    const [slot] = openSlots.splice(Math.floor(env.random() * openSlots.length), 1);
    const roll = env.random() * DISCOUNT_THRESHOLDS[DISCOUNT_THRESHOLDS.length - 1];
    cheaper.set(slot, DISCOUNTS[DISCOUNT_THRESHOLDS.findIndex((limit) => roll < limit)]);
  }
  const pool = Object.entries(gd.mgr_table.getT_shopConfig()).filter(
    ([, { dayList }]) => dayList[0] <= day && day <= dayList[1],
  );
  while (slots.length < SLOTS && pool.length) {
    const [[id]] = pool.splice(pickByWeight(pool.map(([, { weight }]) => weight)), 1);
    slots.push({ id: Number(id), daZhe: cheaper.get(slots.length) ?? FULL_PRICE, isBuy: false });
  }
  if (slots.length < SLOTS) env.error('商店配置错误,天数区间不满', SLOTS - slots.length);
  gd.refreshShop(slots);
  gd.emit('onPurchasesChange');
}

/** Milliseconds until the offers change. 0 or less if the change is due. */
export const timeUntilNewGoods = ({ netData, serverTime }: GD): number =>
  netData.refreshShopTime + REFRESH_INTERVAL - serverTime;

/**
 * Draws new offers if half an hour has passed on the server's clock. After a longer absence, they are drawn only once,
 * and the half-hour schedule is kept. `done` is always called, even if the server can't be reached or no new offers are
 * due.
 */
export function rotateGoodsIfDue(gd: GD, done: () => void): void {
  const left = timeUntilNewGoods(gd);
  if (left > 0 && left <= REFRESH_INTERVAL) return done();
  gd.VKServerTime((isTimeKnown) => {
    if (isTimeKnown) rotateGoods(gd);
    done();
  });
}

function rotateGoods(gd: GD): void {
  const { refreshShopTime: startedAt, refreshShopDt } = gd.netData;
  const now = gd.serverTime;
  const passed = now - startedAt;
  // True if the clock has been set back or there have never been any offers.
  const isNew = passed < 0 || !startedAt;
  if (isNew) gd.resetShopRefreshTime(now);
  else if (passed >= REFRESH_INTERVAL) gd.resetShopRefreshTime(now - (passed % REFRESH_INTERVAL));
  if (!refreshShopDt.length || !startedAt || passed >= REFRESH_INTERVAL) drawGoods(gd);
}

/** How many more times today the player can replace the offers by watching a video. */
export const refreshesLeft = ({ netData }: GD): number => Math.max(MAX_REFRESHES - netData.refreshRefreShopNum, 0);

/** Draws new offers if the player watches a video to the end. `done` is always called after the video. */
export function refreshGoodsForVideo(gd: GD, done: () => void): ActionResult {
  if (!refreshesLeft(gd)) return failure(tipStr.refreshNotEnough);
  gd.ad.showVideo(curLayerName.layerShopItem, videoPoint.showRefresh, (isSeen) => {
    if (isSeen && refreshesLeft(gd)) {
      gd.updateRefreshShopNum(gd.netData.refreshRefreShopNum + 1);
      drawGoods(gd);
    }
    done();
  });
  return { ok: true };
}

/**
 * Buys an offer. `done` is called when the player closes the list of rewards, or after a video that gives no reward.
 */
export function buyGoods(gd: GD, slot: number, done?: () => void): ActionResult {
  const entry = gd.netData.refreshShopDt[slot];
  const goods = goodsAt(gd, slot);
  if (!goods) return failure();
  if (goods.isBought) return failure(tipStr.needRefresh);
  const { reward, coin, price, isVideo } = goods;
  const deliver = (): void => {
    gd.setShopItem(slot, true);
    gd.gameTool.getCommonReward(reward, undefined, done);
    countForTasks(gd, {
      main: task.buyShop,
      day: dayTaskType.buyShop,
      week: weekTaskType.buyShop,
      sixDay: sixDayTaskType.buyShop,
      carnival: carnivalTaskType.buyShop,
      event: enums.eventTaskType.buyShop,
    });
    gd.emit('onPurchasesChange');
  };
  if (isVideo) {
    gd.ad.showVideo(curLayerName.layerShopItem, videoPoint.shopGet, (isSeen) => {
      // The offers may have changed while the video was playing.
      if (isSeen && gd.netData.refreshShopDt[slot] === entry && !entry.isBuy) deliver();
      else done?.();
    });
    return { ok: true };
  }
  if (coin && !spend(gd, [[coin, price]])) return coin === item.gem ? gemsMissing : failure(tipStr.goldNotEnough);
  deliver();
  return { ok: true };
}

/**
 * The contents of a gold pack and its price in gems. `size` 0 is the smallest pack. It contains as much gold as the
 * same pack from a reward or from the rotating offers.
 */
export function goldPack(gd: GD, size: number): { price: number; reward: CommonGetDt } {
  const [price, box] = gd.mgr_table.getT_otherConfig()[otherRow.goldPrices].data[size].split('_').map(Number);
  const { gameTool, mgr_game } = gd;
  const cNum = gameTool.getMoneyBoxByDay(mgr_game.curDay, box) * gameTool.getGoldPackNumByDay(mgr_game.curDay);
  return { price, reward: { cType: commonType.item, cId: item.gold, cNum } };
}

export function buyGold(gd: GD, size: number, done?: () => void): ActionResult {
  const { price, reward } = goldPack(gd, size);
  if (!spend(gd, [[item.gem, price]])) return gemsMissing;
  countForTasks(gd, { main: task.buyShop, event: enums.eventTaskType.buyShop });
  gd.gameTool.getCommonReward(reward, undefined, done);
  return { ok: true };
}
