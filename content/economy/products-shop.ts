/**
 * Paid products that are listed in the shop or offered automatically: gems, vouchers, cards, passes, funds and chapter
 * packs.
 */
import { FIRST_GIFT_HERO_ITEM } from './goods-and-prizes';
import type { PackEntry, Product, ProductItemId } from './product';
import { packOfValue, pack, priceOnlyProduct } from './product';

/** A gem pack. The first purchase doubles the base gems, and every later one adds a bonus. */
const gemPack = (name: string, yuan: number, base: number, extra: number): Product =>
  pack(
    name,
    yuan,
    [
      ['diamond', base],
      ['extradiamond', extra],
    ],
    String(base),
  );

/** A gem pack that is offered when the player has too few gems. Each purchase unlocks the next size. */
const emergencyGems = (name: string, yuan: number, n: number): Product => pack(name, yuan, [['diamond', n]], String(n));

/** A pack of vouchers. Players get one voucher for each gem that the pack lists. */
const vouchers = (name: string, yuan: number, n: number): Product => pack(name, yuan, [['diamond', n]], String(n));

/**
 * The order of the items matters: the product table requires the very first gift to start with
 * hero 15, so `big` has to stay in front. Nothing is derived from the price here, unlike in
 * `chapterPack`, so a new price doesn't change the contents. From the second gift on, the table
 * compares the worth per yuan with the previous gift and accepts a drop of at most 3%. Lowering
 * the gems of one gift, or raising those of the gift before it, can therefore fail that check.
 */
const firstGift = (name: string, yuan: number, big: PackEntry, diamond: number, third: PackEntry): Product =>
  pack(name, yuan, [big, ['diamond', diamond], third]);

/**
 * The amounts follow from the price: a 30 yuan pack is filled with four times its ordinary value,
 * and a share of 0.45 assigns 45% of that to one item. The shares of each pack add up to 1 and
 * must keep doing so when one is changed. A pack can name four items at most, since the table
 * rejects products with more than a card can show. A new price for an id in
 * `defines.chapterGiftList` must also be in `defines.chapterDiscountList`, or there is no discount
 * text for it.
 */
const chapterPack = (name: string, yuan: number, shares: Partial<Record<ProductItemId, number>>): Product =>
  packOfValue(name, yuan, 4, shares);

/**
 * The keys are product ids, and `giftProducts` is spread over this object later, so an id used in
 * both would silently lose its entry here. Gems and vouchers are typed in by hand, and their value
 * per yuan rises with the size: the emergency packs go from 120 gems for 6 yuan, which is 20 per
 * yuan, to 3280 for 128, which is about 25.6. The product table checks this order for the lists in
 * `PACKS_BY_SIZE`, so change neighbouring sizes together.
 */
export const shopProducts: Record<number, Product> = {
  1: gemPack('一把钻石', 6, 60, 6),
  2: gemPack('一袋钻石', 30, 300, 33),
  3: gemPack('一盒钻石', 68, 680, 82),
  4: gemPack('一箱钻石', 128, 1280, 170),
  5: gemPack('一柜钻石', 328, 3280, 490),
  6: gemPack('一车钻石', 648, 6480, 1100),

  7: emergencyGems('应急钻石', 6, 120),
  8: emergencyGems('备用钻石', 12, 250),
  9: emergencyGems('床底的钻石', 18, 390),
  10: emergencyGems('地窖的钻石', 30, 680),
  11: emergencyGems('金库的钻石', 68, 1600),
  12: emergencyGems('银行的钻石', 98, 2400),
  13: emergencyGems('钻石自由', 128, 3280),

  14: priceOnlyProduct('七日卡', 30),
  15: priceOnlyProduct('月卡', 128),
  153: priceOnlyProduct('永久卡', 328),

  16: priceOnlyProduct('特殊通行证', 68),
  17: priceOnlyProduct('超级通行证', 168),

  18: firstGift('见面礼', 6, [FIRST_GIFT_HERO_ITEM, 1], 200, ['bullet', 300]),
  19: firstGift('回头礼', 30, ['selectEpic', 1], 600, ['material', 3000]),
  20: firstGift('熟客礼', 68, ['selectEpic_s', 1], 2000, ['bullet', 6000]),
  21: firstGift('老友礼', 98, ['selectZhiZhen', 1], 3500, ['material', 10000]),
  22: firstGift('街坊礼', 128, ['selectLegend', 1], 4000, ['randomPurpleWeapon_S', 1]),
  23: firstGift('邻里礼', 198, ['seletJinSEZhizhen', 1], 5800, ['randomGoldWeapon', 1]),
  24: firstGift('全城礼', 328, ['selectZhiZhen_s', 1], 9000, ['randomGoldWeapon', 2]),

  31: priceOnlyProduct('普通成长基金', 128),
  32: priceOnlyProduct('高级成长基金', 328),
  36: priceOnlyProduct('豪华成长基金', 128),
  37: priceOnlyProduct('超级成长基金', 328),
  55: priceOnlyProduct('豪华成长基金·续', 128),
  56: priceOnlyProduct('超级成长基金·续', 328),
  150: priceOnlyProduct('普通助力基金', 128),
  151: priceOnlyProduct('高级助力基金', 328),

  59: chapterPack('出门三件套', 12, { talkPhone: 0.5, blueKey: 0.3, bullet: 0.2 }),
  60: chapterPack('邻居的后备箱', 18, { talkPhone: 0.4, purpleKey: 0.3, material: 0.15, diamond: 0.15 }),
  61: chapterPack('便利店清仓', 30, { purpleKey: 0.35, talkPhone: 0.25, bullet: 0.1, diamond: 0.3 }),
  62: chapterPack('加油站存货', 30, { goldKey: 0.45, material: 0.2, diamond: 0.35 }),
  67: chapterPack('五金店的心意', 30, { goldKey: 0.45, bullet: 0.2, diamond: 0.35 }),
  68: chapterPack('地铁失物招领', 68, { purpleEquip: 0.3, talkPhone: 0.3, diamond: 0.4 }),
  69: chapterPack('体育馆器材室', 68, { purpleEquip: 0.3, goldKey: 0.3, material: 0.1, diamond: 0.3 }),
  70: chapterPack('药房夜班柜', 68, { talkPhone: 0.5, bullet: 0.1, diamond: 0.4 }),
  71: chapterPack('消防队储物柜', 98, { purpleEquip: 0.4, goldKey: 0.3, diamond: 0.3 }),
  72: chapterPack('港口未取件', 98, { goldKey: 0.5, material: 0.15, diamond: 0.35 }),
  73: chapterPack('机场免税余货', 98, { talkPhone: 0.5, bullet: 0.1, diamond: 0.4 }),
  74: chapterPack('博物馆库房', 128, { purpleEquip: 0.45, goldKey: 0.25, diamond: 0.3 }),
  75: chapterPack('银行保管箱', 128, { goldKey: 0.3, talkPhone: 0.2, diamond: 0.5 }),
  76: chapterPack('电视塔应急包', 128, { talkPhone: 0.5, material: 0.15, diamond: 0.35 }),
  77: chapterPack('军营补给箱', 168, { purpleEquip: 0.4, goldKey: 0.3, bullet: 0.1, diamond: 0.2 }),
  78: chapterPack('实验楼冷柜', 168, { talkPhone: 0.45, goldKey: 0.25, diamond: 0.3 }),
  79: chapterPack('别墅的地下室', 198, { purpleEquip: 0.35, goldKey: 0.35, diamond: 0.3 }),
  80: chapterPack('撤离车队行李', 198, { talkPhone: 0.4, purpleEquip: 0.3, material: 0.1, diamond: 0.2 }),
  81: chapterPack('最后一班船', 328, { goldKey: 0.35, talkPhone: 0.3, purpleEquip: 0.15, diamond: 0.2 }),

  129: priceOnlyProduct('丧尸卡通行证', 68),
  149: priceOnlyProduct('突破通行证', 68),
  170: priceOnlyProduct('材料通行证', 68),
  178: priceOnlyProduct('道具通行证', 168),

  152: priceOnlyProduct('自选伙伴礼包', 30),
  165: pack('道具特权卡', 68, [
    ['propPurpleKey', 5],
    ['propGoldKey', 2],
  ]),
  195: priceOnlyProduct('机器小助手', 98),

  183: vouchers('零钱券', 6, 6),
  184: vouchers('早餐券', 12, 12),
  185: vouchers('午餐券', 18, 18),
  186: vouchers('晚餐券', 30, 31),
  187: vouchers('夜宵券', 50, 52),
  188: vouchers('周末券', 68, 71),
  189: vouchers('出游券', 98, 103),
  190: vouchers('宴客券', 128, 135),
  191: vouchers('年货券', 198, 210),
  192: vouchers('装修券', 328, 350),
  193: vouchers('首付券', 488, 525),
  194: vouchers('包圆券', 648, 700),
};
