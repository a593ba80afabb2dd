import { defines, enums, type TopValueType } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { GD } from '../GD';
import { claim } from './claims';
import { countForTasks, gemsMissing, spend, failure, type ActionResult } from './result';

const { commonType, dayTaskType, tipStr, topValueType: item } = enums;
/** Argument of `setAddResRecord` for purchases with gems. */
const FOR_GEMS = 2;

/** Price of food, material, bullets or oil in gems. The price rises with each purchase of the day, up to a limit. */
export function supplyPrice({ mgr_table, netData }: GD, type: TopValueType): number {
  const { gemCost, gemAddCost, gemAddMaxNum } = mgr_table.getT_addResConfig()[type];
  return gemCost + gemAddCost * Math.min(netData.addResRecord[type]?.gemUseNum ?? 0, gemAddMaxNum);
}

export function buySupplies(gd: GD, type: TopValueType): ActionResult {
  if (!spend(gd, [[item.gem, supplyPrice(gd, type)]])) return gemsMissing;
  gd.setAddResRecord(type, FOR_GEMS);
  const { gemRes } = gd.mgr_table.getT_addResConfig()[type];
  gd.gameTool.getCommonReward({ cType: commonType.item, cId: type, cNum: gemRes });
  if (type === item.oil) countForTasks(gd, { day: dayTaskType.getOil });
  return { ok: true };
}

/** Refining agents sold for gems, with a daily limit. */
export const REFINE_OFFERS = [
  { name: '每日研究剂', price: 400, limit: defines.refineLimitNum[0], reward: { cId: item.refineItem, cNum: 20 } },
  { name: '每日控制剂', price: 600, limit: defines.refineLimitNum[1], reward: { cId: item.refineLockItem, cNum: 1 } },
] as const;

/** Buys refining agents. `done` is called when the player closes the list of rewards. */
export function buyRefineOffer(gd: GD, slot: 0 | 1, done?: () => void): ActionResult {
  const { price, limit, reward } = REFINE_OFFERS[slot];
  if (gd.netData.refineGfitLimit[slot] >= limit) return failure(tipStr.payLimit);
  if (!spend(gd, [[item.gem, price]])) return gemsMissing;
  gd.netData.refineGfitLimit[slot]++;
  gd.gameTool.getCommonReward({ cType: commonType.item, ...reward }, undefined, done);
  gd.emit('upDateRefineInfo_ui');
  return { ok: true };
}

/** Claims the turntable's free daily gift. */
export function takeTurntableGift(gd: GD, rewards: readonly CommonGetDt[], done?: () => void): ActionResult {
  const { turnTableInfo } = gd.netData;
  if (!gd.isEventOn('turnTable')) return failure(tipStr.activityTimeOver);
  if (turnTableInfo.freeGiftNum < 1) return failure(tipStr.getOver);
  return claim(gd, {
    rewards,
    isClaimable: () => turnTableInfo.freeGiftNum > 0,
    markClaimed: () => {
      turnTableInfo.freeGiftNum--;
      gd.sendNetData();
      gd.emit('upDateTurnTableTicket');
      gd.emit('upDateTurnTableRedPoint');
    },
    done,
  });
}
