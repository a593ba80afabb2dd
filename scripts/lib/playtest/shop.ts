import { buyGoods, goodsAt, rotateGoodsIfDue, type ShopGoods } from '../../../src/center/actions/goods';
import { enums, type TopValueType } from '../../../src/configs';
import type { Play } from '../../../tests/harness';
import type { Camp } from './camp';
import { gainOf } from './choice';
import type { Diary } from './diary';
import { isCurrentMainTask } from './visibleUi';
import type { Habit } from './habits';
import type { PlayVariant } from './variants';

const { commonType, dayTaskType, task, topValueType: item } = enums;

/** What opens crates and calls heroes. */
const KEYS: readonly number[] = [item.blueKey, item.purpleKey, item.goldKey, item.talkPhone];
/** With fewer he looks for more. */
const MIN_STOCK: Partial<Record<number, number>> = { [item.bullet]: 300, [item.material]: 200 };
/** Parts of his gold that he spends on what he is short of, and on anything when a task asks for a purchase. */
const NEEDED = 0.3;
const ASKED = 0.2;
/** Gems that he has to spare for such a task. */
const SPARE = 20;

function isShortOf({ gd }: Play, { bandages }: Habit, { cType, cId }: ShopGoods['reward']): boolean {
  if (cType !== commonType.item) return false;
  if (cId === item.bandage) return gd.netData.bandage < bandages;
  if (cId === item.food) return gd.netData.food < 2 * gd.mgr_game.getHealCost(0, ...gd.netData.followFriends);
  return gd.getTopValueNumByType(cId as TopValueType) < (MIN_STOCK[cId] ?? 0);
}

function wants(
  game: Play,
  habit: Habit,
  variant: PlayVariant,
  { reward, coin, price }: ShopGoods,
  isAsked: boolean,
): boolean {
  const { gold, gem } = game.gd.netData;
  if (coin === item.gold) return price <= gold * (isShortOf(game, habit, reward) ? NEEDED : isAsked ? ASKED : 0);
  const isKey = reward.cType === commonType.item && KEYS.includes(reward.cId);
  return !price || (price <= gem && (isKey || gainOf(game, variant, reward) > 1 || (isAsked && price <= SPARE)));
}

/**
 * Six things lie on the shelf. He takes what is free, keys, finer gear and what he is short of, the cheapest first; by the
 * actions of its screen, which has tests of its own.
 */
export async function shop(
  { game, hand, clear }: Camp,
  habit: Habit,
  variant: PlayVariant,
  diary: Diary,
): Promise<void> {
  const { gd } = game;
  rotateGoodsIfDue(gd, () => {});
  await hand.pass(0.3);
  let isAsked = isCurrentMainTask(game, task.buyShop) || gd.netData.dayTaskLoad[dayTaskType.buyShop]?.getState === 0;
  const shelf = gd.netData.refreshShopDt.map((_, place) => ({ place, goods: goodsAt(gd, place)! }));
  const open = shelf.filter(({ goods }) => goods && !goods.isBought && !goods.isVideo);
  for (const { place, goods } of open.sort((a, b) => a.goods.price - b.goods.price)) {
    if (!wants(game, habit, variant, goods, isAsked) || !buyGoods(gd, place).ok) continue;
    isAsked &&= !goods.price;
    diary.did('shop');
    await hand.pass(0.3);
    await clear();
  }
}
