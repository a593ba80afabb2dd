import { products } from '../defines/products';
import { items } from '../enums/items';
import type { DrawEventConfig } from '.';

const { roleSkin, pet } = items.commonType;

const COMMON = [
  [100, 'gem', 30],
  [80, 'material', 300],
  [80, 'bullet', 300],
  [60, 'food', 600],
  [70, 'purseS'],
  [40, 'purseM'],
  [70, 'blueKey'],
  [60, 'serum', 20],
  [50, 'gearGreen'],
  [40, 'chipGreen'],
] as const;

/** Lucky bags of the new year: a key, a bag, and a coin with every one. */
export const keyDraw = {
  title: '新年福袋',
  button: '福袋',
  emoji: 'red-envelope',
  board: 'layer_openBoxThree',
  name: 'openBoxTwo',
  tasks: 'openBox',
  switches: 'NewcartonTwo',
  run: [10, 6],

  ticket: 'openBoxThreeKey',
  coins: ['openBoxThreeZiCoin', 'openBoxThreeGoldCoin'],
  point: 'openBoxPoint',
  atOnce: 10,
  // What the list of rewards names can come from the first bag on.
  draws: [
    {
      upTo: 99,
      common: [...COMMON, [8, 'chipBlue'], [8, 'gearBlue']],
      great: [
        [50, 'phone', 2],
        [50, 'goldKey', 2],
        [30, 'gem', 500],
        [20, 'gearPurple'],
        [4, 'gearTopPurple'],
      ],
      chance: 0.04,
    },
    {
      upTo: Infinity,
      common: [...COMMON, [30, 'chipBlue'], [30, 'gearBlue']],
      great: [
        [50, 'phone', 3],
        [50, 'goldKey', 3],
        [30, 'gem', 800],
        [30, 'gearPurple'],
        [10, 'gearTopPurple'],
      ],
      chance: 0.05,
    },
  ],
  days: [
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, purseM: 1 }],
    [{ gem: 50 }, { yearKey: 2, phone: 1, purseM: 1 }],
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, blueKey: 2 }],
    [{ purseM: 1 }, { yearKey: 2, goldKey: 1, serum: 30 }],
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, purseM: 1 }],
    [{ purpleKey: 1 }, { yearKey: 2, phone: 1, labCore: 3 }],
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, blueKey: 2 }],
    [{ phone: 1 }, { yearKey: 2, goldKey: 1, serum: 30 }],
    [{ yearKey: 3 }, { yearKey: 4, gem: 150, purseL: 1 }],
    [{ goldKey: 1 }, { yearKey: 6, phone: 2, goldKey: 2 }],
  ],
  track: [products.openBoxTwoSignGift, products.newOpenBoxGift],
  gifts: products.newYearGift,
  shop: [
    ['openBoxThreeGoldCoin', [roleSkin, 1012], 1, 6],
    ['openBoxThreeGoldCoin', [pet, 2], 1, 5],
    ['openBoxThreeGoldCoin', 'pickRedCard', 1],
    ['openBoxThreeGoldCoin', 'pickTopGold', 1],
    ['openBoxThreeGoldCoin', 'pickTopPurple', 2],
  ],
} as const satisfies DrawEventConfig;
