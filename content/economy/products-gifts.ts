/** Discounts, event and daily gifts, and packs for heroes, cards, props, refining and crystals. */
import { defines, DRAW_EVENTS } from '../../src/configs';
import { DISCOUNTED_PIECES } from './goods-and-prizes';
import type { NamedItem, Product, ProductItemId } from './product';
import { fairValue, packOfValue, pack, priceOnlyProduct } from './product';

/**
 * Fractions of a pack's value, not item counts. In each pack here they add up to 1, and the type
 * doesn't enforce that, so raising one share means lowering another.
 */
type Shares = Partial<Record<ProductItemId, number>>;

/** Creates gifts of one kind in several sizes, from the smallest to the largest. */
function shelf(
  ids: readonly string[],
  names: string[],
  yuan: number[],
  shares: Shares,
  valueFactor = 2.5,
): Record<number, Product> {
  // The three lists are matched by position: the third id of `celebrateGiftList` gets the third
  // name and costs 30 yuan. An id added in `defines` without a matching name and price would get
  // `undefined` for both, while surplus names are ignored.
  return Object.fromEntries(ids.map((id, i) => [id, packOfValue(names[i], yuan[i], valueFactor, shares)]));
}

/**
 * Prices in yuan for shelves with four sizes. The order must be ascending, because `shelf` matches
 * prices to ids by index.
 */
const FOUR_PRICES = [12, 30, 68, 128];
/**
 * The same for shelves with six sizes. The turntable shelf has only five, so it passes its own
 * list.
 */
const SIX_PRICES = [6, 18, 30, 68, 128, 198];

/**
 * Value for money of discounted products, relative to the ordinary shop. The keys are the discounts on their badges.
 */
const VALUE_BY_BADGE = { '6折': 1.67, '5折': 2, '4折': 2.5, '3.5折': 2.86, '3折': 3.33, '2.5折': 4 } as const;
/**
 * Derived from the keys above, so a badge without a factor doesn't compile.
 */
type Badge = keyof typeof VALUE_BY_BADGE;

/**
 * The factor is about 1 divided by the part of the price that is still paid: '6折' means paying
 * 60%, and 1 / 0.6 is 1.67. A 6 yuan pack with this badge is therefore filled with 1.67 times the
 * ordinary value.
 */
const discounted = (name: string, yuan: number, badge: Badge, shares: Shares): Product =>
  packOfValue(name, yuan, VALUE_BY_BADGE[badge], shares);

/** Creates a product with one piece, and gems for the rest of its value. */
function withGems(piece: NamedItem, yuan: number, badge: Badge): Product {
  // Built first because its `worth` tells how much of the target value the piece already covers.
  const bare = pack(piece.name, yuan, [[piece, 1]]);
  // One gem counts as one unit of worth here, and the gap is rounded to the nearest ten. A gap of
  // 123 gives 120 gems, 126 gives 130, and anything below 5 gives none, so the total can miss the
  // target by up to 5.
  const gems = Math.round((fairValue(yuan, VALUE_BY_BADGE[badge]) - bare.worth) / 10) * 10;
  // A piece that already reaches the target value leaves zero or a negative number of gems. It is
  // then sold alone, because the product table rejects counts that aren't positive.
  return gems > 0
    ? pack(piece.name, yuan, [
        [piece, 1],
        ['diamond', gems],
      ])
    : bare;
}

/** Products that each contain a piece of gear or a chip. Purple ones cost 30 yuan, and gold ones 98. */
const namedPieces = (ids: number[], pieces: NamedItem[], yuan: number, badge: Badge): Record<number, Product> =>
  Object.fromEntries(ids.map((id, i) => [id, withGems(pieces[i], yuan, badge)]));

/**
 * In the `namedPieces` rows, ids and pieces are matched by position, and the ids aren't in
 * ascending order: 101 sells the first piece of purple wear and 33 the second. Sorting the ids or
 * reordering a list in `DISCOUNTED_PIECES` would make products deliver other pieces.
 */
const discounts: Record<number, Product> = {
  25: discounted('子弹小包', 6, '6折', { bullet: 0.6, diamond: 0.4 }),
  26: discounted('材料小包', 6, '6折', { material: 0.6, diamond: 0.4 }),
  27: discounted('子弹大箱', 12, '5折', { bullet: 0.6, diamond: 0.4 }),
  28: discounted('材料大箱', 12, '5折', { material: 0.6, diamond: 0.4 }),
  29: discounted('子弹推车', 30, '4折', { bullet: 0.5, diamond: 0.5 }),
  30: discounted('材料推车', 30, '4折', { material: 0.5, diamond: 0.5 }),
  98: discounted('钻石特快', 45, '3.5折', { diamond: 1 }),
  99: discounted('紫芯片一对', 45, '3折', { randomPurpleSlug: 0.85, diamond: 0.15 }),
  100: discounted('紫芯片一盒', 98, '2.5折', { randomPurpleSlug: 0.8, diamond: 0.2 }),
  ...namedPieces([101, 33], DISCOUNTED_PIECES.purpleWear, 30, '3折'),
  ...namedPieces([102, 103, 107, 108], DISCOUNTED_PIECES.purpleWeapons, 30, '3折'),
  ...namedPieces([104, 34], DISCOUNTED_PIECES.goldWear, 98, '2.5折'),
  ...namedPieces([105, 106, 109, 110], DISCOUNTED_PIECES.goldWeapons, 98, '2.5折'),
  ...namedPieces([111, 119, 112, 116, 113, 118, 114, 117, 115], DISCOUNTED_PIECES.purpleChips, 30, '4折'),
  ...namedPieces([120, 128, 121, 125, 122, 127, 123, 126, 124], DISCOUNTED_PIECES.goldChips, 98, '3折'),
};

/**
 * Later entries silently replace earlier ones with the same id, so a new id must be unused both
 * here and in the lists from `defines` and `DRAW_EVENTS`. `shelf` applies one set of shares to all
 * its sizes, so products whose mix changes with the size are written out, such as 161 to 164. The
 * daily products 95 to 97 use a factor of 4 instead of 2.5.
 */
export const giftProducts: Record<number, Product> = {
  ...discounts,

  38: priceOnlyProduct('庆典签到豪礼', 30),
  43: priceOnlyProduct('开箱签到豪礼', 30),
  ...Object.fromEntries(
    Object.values(DRAW_EVENTS).flatMap(({ button, trackProducts }) =>
      trackProducts.map((id) => [id, priceOnlyProduct(`${button}签到豪礼`, 30)]),
    ),
  ),
  154: priceOnlyProduct('盲盒签到豪礼', 30),

  ...shelf(
    defines.celebrateGiftList,
    ['庆典单人票', '庆典双人票', '庆典家庭票', '庆典前排票', '庆典包厢', '庆典包场'],
    SIX_PRICES,
    { ticket: 0.7, diamond: 0.3 },
  ),
  ...shelf(
    defines.openBoxGiftList,
    ['一把好锤', '工具袋', '工具箱', '五金店的货架', '五金店的仓库', '施工队套餐'],
    SIX_PRICES,
    { hammer: 0.7, diamond: 0.3 },
  ),
  ...shelf(
    defines.turnTableGiftList,
    ['转盘零钱', '转盘零钱罐', '转盘钱袋', '转盘钱箱', '包下转盘'],
    [6, 18, 30, 68, 128],
    {
      chip: 0.7,
      diamond: 0.3,
    },
  ),
  ...shelf(defines.carnivalGiftList, ['塑料奖杯', '镀铜奖杯', '镀银奖杯', '镀金奖杯'], FOUR_PRICES, {
    cup: 0.5,
    diamond: 0.5,
  }),
  ...shelf(defines.killGiftList, ['一叠剪纸', '一捆剪纸', '一箱剪纸', '一屋剪纸'], FOUR_PRICES, {
    partMoney: 0.6,
    diamond: 0.4,
  }),
  ...shelf(
    defines.openBoxTwoGiftList,
    ['备用钥匙', '门垫下的钥匙', '邻居的钥匙', '房东的钥匙', '物业的钥匙', '开发商的钥匙'],
    SIX_PRICES,
    { specialKey: 0.7, diamond: 0.3 },
  ),
  ...shelf(defines.newYearGift, ['红包一个', '红包一叠', '压岁钱', '十三薪', '年终奖', '满屋红包'], SIX_PRICES, {
    newYearTicket: 0.7,
    diamond: 0.3,
  }),
  ...shelf(
    defines.openBlindBoxGiftList,
    ['盲盒尝鲜', '盲盒半打', '盲盒一打', '盲盒整箱', '盲盒整柜', '盲盒工厂'],
    SIX_PRICES,
    { blindBoxTicket: 0.7, diamond: 0.3 },
  ),

  ...shelf(defines.cardGiftList, ['血清一管', '血清一架', '血清冷柜', '血清冷库'], FOUR_PRICES, {
    institutePower: 0.5,
    instituteDNA: 0.5,
  }),
  ...shelf(defines.breakGiftList, ['突破干粮', '突破便当', '突破大餐', '突破宴席'], FOUR_PRICES, {
    breakItem: 0.5,
    breakUpLevelItem: 0.5,
  }),
  161: packOfValue('道具钥匙扣', 12, 2.5, { propPurpleKey: 0.9, diamond: 0.1 }),
  162: packOfValue('道具钥匙串', 30, 2.5, { propGoldKey: 0.5, propPurpleKey: 0.5 }),
  163: packOfValue('道具钥匙盒', 68, 2.5, { propGoldKey: 0.6, propPurpleKey: 0.4 }),
  164: packOfValue('道具钥匙墙', 128, 2.5, { propGoldKey: 0.6, propPurpleKey: 0.4 }),
  166: packOfValue('小瓶研究剂', 12, 2.5, { refineItem: 0.8, diamond: 0.2 }),
  167: packOfValue('中瓶研究剂', 30, 2.5, { refineLockItem: 0.35, refineItem: 0.65 }),
  168: packOfValue('大瓶研究剂', 68, 2.5, { refineLockItem: 0.35, refineItem: 0.65 }),
  169: packOfValue('桶装研究剂', 128, 2.5, { refineLockItem: 0.35, refineItem: 0.65 }),
  ...shelf(defines.crystalGiftList, ['晶块碎料', '晶块小袋', '晶块麻袋', '晶块矿车'], FOUR_PRICES, {
    block: 0.7,
    diamond: 0.3,
  }),

  63: priceOnlyProduct('小存粮', 12),
  64: priceOnlyProduct('大存粮', 30),
  65: priceOnlyProduct('搬空仓库', 68),
  66: priceOnlyProduct('三份全要', 98),

  82: priceOnlyProduct('第一环', 1),
  83: priceOnlyProduct('第二环', 3),
  84: priceOnlyProduct('第三环', 6),
  85: priceOnlyProduct('第四环', 12),
  86: priceOnlyProduct('第五环', 18),
  87: priceOnlyProduct('第六环', 30),
  88: priceOnlyProduct('第七环', 45),
  89: priceOnlyProduct('第八环', 68),

  94: pack('七天全包', 68, [['diamond', 680]]),
  95: packOfValue('今日小菜', 3, 4, { blueKey: 0.55, bullet: 0.2, diamond: 0.25 }),
  96: packOfValue('今日主菜', 6, 4, { purpleKey: 0.8, material: 0.2 }),
  97: packOfValue('今日硬菜', 12, 4, { goldKey: 0.53, material: 0.17, diamond: 0.3 }),
};
