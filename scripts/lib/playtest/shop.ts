import { buyGoods, goodsAt, rotateGoodsIfDue, type ShopGoods } from '../../../src/center/actions/goods';
import { enums, type TopValueType } from '../../../src/configs';
import type { TestGame } from '../../../headless/harness';
import type { CampUi } from './campUi';
import { qualityGain } from './rewardChoice';
import type { Diary } from './diary';
import { isCurrentMainTask } from './visibleUi';
import type { Habit } from './habits';
import type { PlayVariant } from './variants';

const { commonType, dayTaskType, task, topValueType: item } = enums;

/** Keys for crates, and phones for recruiting heroes. */
const KEYS: readonly number[] = [item.blueKey, item.purpleKey, item.goldKey, item.talkPhone];
/** The player buys more of these items if he has fewer than this. */
const MIN_STOCK: Partial<Record<number, number>> = { [item.bullet]: 300, [item.material]: 200 };
/**
 * The player spends at most this fraction of his gold on a purchase. `NEEDED_PART` applies to items in short supply,
 * and `TASK_PART` to other items while he has a task to buy something.
 */
const NEEDED_PART = 0.3;
const TASK_PART = 0.2;
/** Maximum price in gems of an item that the player buys only to complete a task. */
const SPARE_GEMS = 20;

function isShortOf({ gd }: TestGame, { minBandages }: Habit, { cType, cId }: ShopGoods['reward']): boolean {
  if (cType !== commonType.item) return false;
  if (cId === item.bandage) return gd.netData.bandage < minBandages;
  if (cId === item.food) return gd.netData.food < 2 * gd.mgr_game.getHealCost(0, ...gd.netData.followFriends);
  return gd.getTopValueNumByType(cId as TopValueType) < (MIN_STOCK[cId] ?? 0);
}

function wantsToBuy(
  game: TestGame,
  habit: Habit,
  variant: PlayVariant,
  { reward, coin, price }: ShopGoods,
  hasTask: boolean,
): boolean {
  const { gold, gem } = game.gd.netData;
  if (coin === item.gold)
    return price <= gold * (isShortOf(game, habit, reward) ? NEEDED_PART : hasTask ? TASK_PART : 0);
  const isKey = reward.cType === commonType.item && KEYS.includes(reward.cId);
  return (
    !price || (price <= gem && (isKey || qualityGain(game, variant, reward) > 1 || (hasTask && price <= SPARE_GEMS)))
  );
}

/**
 * Buys from the shop's six offers, the cheapest first. Takes keys, better gear, items in short supply, and free goods
 * that don't require watching a video. Calls the shop's actions directly, because its screen has its own tests.
 */
export async function visitShop(
  { game, hand, closeScreens }: CampUi,
  habit: Habit,
  variant: PlayVariant,
  diary: Diary,
): Promise<void> {
  const { gd } = game;
  rotateGoodsIfDue(gd, () => {});
  await hand.wait(0.3);
  let hasTask = isCurrentMainTask(game, task.buyShop) || gd.netData.dayTaskLoad[dayTaskType.buyShop]?.getState === 0;
  const shelf = gd.netData.refreshShopDt.map((_, place) => ({ place, goods: goodsAt(gd, place)! }));
  const available = shelf.filter(({ goods }) => goods && !goods.isBought && !goods.isVideo);
  for (const { place, goods } of available.sort((a, b) => a.goods.price - b.goods.price)) {
    if (!wantsToBuy(game, habit, variant, goods, hasTask) || !buyGoods(gd, place).ok) continue;
    hasTask &&= !goods.price;
    diary.logOtherAction('shop');
    await hand.wait(0.3);
    await closeScreens();
  }
}
