/** Paid products that stand in the shop or open by themselves: gems, vouchers, cards, passes, funds, chapter packs. */
import { FIRST_GIFT_HERO } from './picks';
import type { Entry, Product, ItemKey } from './product';
import { filled, pack, placeholderProduct } from './product';

/** Gem packs: base gems twice at the first purchase, a bonus at every later one. */
const gems = (name: string, yuan: number, base: number, extra: number): Product =>
  pack(
    name,
    yuan,
    [
      ['diamond', base],
      ['extradiamond', extra],
    ],
    String(base),
  );

/** Offered when gems run short; every purchase opens the next size. */
const rescue = (name: string, yuan: number, n: number): Product => pack(name, yuan, [['diamond', n]], String(n));

const vouchers = (name: string, yuan: number, n: number): Product => pack(name, yuan, [['diamond', n]], String(n));

const first = (name: string, yuan: number, big: Entry, diamond: number, third: Entry): Product =>
  pack(name, yuan, [big, ['diamond', diamond], third]);

/** What lay about in the chapter's part of the city. */
const chapter = (name: string, yuan: number, shares: Partial<Record<ItemKey, number>>): Product =>
  filled(name, yuan, 4, shares);

export const shopProducts: Record<number, Product> = {
  1: gems('一把钻石', 6, 60, 6),
  2: gems('一袋钻石', 30, 300, 33),
  3: gems('一盒钻石', 68, 680, 82),
  4: gems('一箱钻石', 128, 1280, 170),
  5: gems('一柜钻石', 328, 3280, 490),
  6: gems('一车钻石', 648, 6480, 1100),

  7: rescue('应急钻石', 6, 120),
  8: rescue('备用钻石', 12, 250),
  9: rescue('床底的钻石', 18, 390),
  10: rescue('地窖的钻石', 30, 680),
  11: rescue('金库的钻石', 68, 1600),
  12: rescue('银行的钻石', 98, 2400),
  13: rescue('钻石自由', 128, 3280),

  14: placeholderProduct('七日卡', 30),
  15: placeholderProduct('月卡', 128),
  153: placeholderProduct('永久卡', 328),

  16: placeholderProduct('特殊通行证', 68),
  17: placeholderProduct('超级通行证', 168),

  18: first('见面礼', 6, [FIRST_GIFT_HERO, 1], 200, ['bullet', 300]),
  19: first('回头礼', 30, ['selectEpic', 1], 600, ['material', 3000]),
  20: first('熟客礼', 68, ['selectEpic_s', 1], 2000, ['bullet', 6000]),
  21: first('老友礼', 98, ['selectZhiZhen', 1], 3500, ['material', 10000]),
  22: first('街坊礼', 128, ['selectLegend', 1], 4000, ['randomPurpleWeapon_S', 1]),
  23: first('邻里礼', 198, ['seletJinSEZhizhen', 1], 5800, ['randomGoldWeapon', 1]),
  24: first('全城礼', 328, ['selectZhiZhen_s', 1], 9000, ['randomGoldWeapon', 2]),

  31: placeholderProduct('普通成长基金', 128),
  32: placeholderProduct('高级成长基金', 328),
  36: placeholderProduct('豪华成长基金', 128),
  37: placeholderProduct('超级成长基金', 328),
  55: placeholderProduct('豪华成长基金·续', 128),
  56: placeholderProduct('超级成长基金·续', 328),
  150: placeholderProduct('普通助力基金', 128),
  151: placeholderProduct('高级助力基金', 328),

  59: chapter('出门三件套', 12, { talkPhone: 0.5, blueKey: 0.3, bullet: 0.2 }),
  60: chapter('邻居的后备箱', 18, { talkPhone: 0.4, purpleKey: 0.3, material: 0.15, diamond: 0.15 }),
  61: chapter('便利店清仓', 30, { purpleKey: 0.35, talkPhone: 0.25, bullet: 0.1, diamond: 0.3 }),
  62: chapter('加油站存货', 30, { goldKey: 0.45, material: 0.2, diamond: 0.35 }),
  67: chapter('五金店的心意', 30, { goldKey: 0.45, bullet: 0.2, diamond: 0.35 }),
  68: chapter('地铁失物招领', 68, { purpleEquip: 0.3, talkPhone: 0.3, diamond: 0.4 }),
  69: chapter('体育馆器材室', 68, { purpleEquip: 0.3, goldKey: 0.3, material: 0.1, diamond: 0.3 }),
  70: chapter('药房夜班柜', 68, { talkPhone: 0.5, bullet: 0.1, diamond: 0.4 }),
  71: chapter('消防队储物柜', 98, { purpleEquip: 0.4, goldKey: 0.3, diamond: 0.3 }),
  72: chapter('港口未取件', 98, { goldKey: 0.5, material: 0.15, diamond: 0.35 }),
  73: chapter('机场免税余货', 98, { talkPhone: 0.5, bullet: 0.1, diamond: 0.4 }),
  74: chapter('博物馆库房', 128, { purpleEquip: 0.45, goldKey: 0.25, diamond: 0.3 }),
  75: chapter('银行保管箱', 128, { goldKey: 0.3, talkPhone: 0.2, diamond: 0.5 }),
  76: chapter('电视塔应急包', 128, { talkPhone: 0.5, material: 0.15, diamond: 0.35 }),
  77: chapter('军营补给箱', 168, { purpleEquip: 0.4, goldKey: 0.3, bullet: 0.1, diamond: 0.2 }),
  78: chapter('实验楼冷柜', 168, { talkPhone: 0.45, goldKey: 0.25, diamond: 0.3 }),
  79: chapter('别墅的地下室', 198, { purpleEquip: 0.35, goldKey: 0.35, diamond: 0.3 }),
  80: chapter('撤离车队行李', 198, { talkPhone: 0.4, purpleEquip: 0.3, material: 0.1, diamond: 0.2 }),
  81: chapter('最后一班船', 328, { goldKey: 0.35, talkPhone: 0.3, purpleEquip: 0.15, diamond: 0.2 }),

  129: placeholderProduct('丧尸卡通行证', 68),
  149: placeholderProduct('突破通行证', 68),
  170: placeholderProduct('材料通行证', 68),
  178: placeholderProduct('道具通行证', 168),

  152: placeholderProduct('自选伙伴礼包', 30),
  165: pack('道具特权卡', 68, [
    ['propPurpleKey', 5],
    ['propGoldKey', 2],
  ]),
  195: placeholderProduct('机器小助手', 98),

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
