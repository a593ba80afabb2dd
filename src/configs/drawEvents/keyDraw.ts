import { products } from '../defines/products';
import { items } from '../enums/items';
import type { DrawEventConfig } from '.';

const { roleSkin, pet } = items.commonType;

const COMMON = [
  [100, 'gem', 30],
  [80, 'material', 300],
  [80, 'bullet', 300],
  [60, 'food', 600],
  [70, 'moneyBox1'],
  [40, 'moneyBox2'],
  [70, 'blueKey'],
  [60, 'institutePower', 20],
  [50, 'randomGreenWeapon'],
  [40, 'randomSlug_green'],
] as const;

/**
 * The lucky bags of the new year. Each bag costs a key and also gives a coin. Don't confuse this event with the pots,
 * `openBox`.
 */
export const keyDraw = {
  title: '新年福袋',
  button: '福袋',
  emoji: 'red-envelope',
  screen: 'layer_openBoxThree',
  // These names are historical. `openBoxTwo` is used in the save and in tables, `openBox` for the tasks, and
  // `openBoxThree…` for the screen, keys and coins. `openBoxInfo` belongs to the pots event.
  name: 'openBoxTwo',
  tasksName: 'openBox',
  schedulePrefix: 'NewcartonTwo',
  run: [10, 6],

  ticket: 'openBoxThreeKey',
  coins: ['openBoxThreeZiCoin', 'openBoxThreeGoldCoin'],
  point: 'openBoxPoint',
  batchSize: 10,
  draws: [
    {
      upTo: 99,
      common: [...COMMON, [8, 'randomSlug_blue'], [8, 'randomBlueWeapon']],
      great: [
        [50, 'talkPhone', 2],
        [50, 'goldKey', 2],
        [30, 'gem', 500],
        [20, 'randomPurpleWeapon'],
        [4, 'randomZhiZhenPurpleWeapon'],
      ],
      chance: 0.04,
    },
    {
      upTo: Infinity,
      common: [...COMMON, [30, 'randomSlug_blue'], [30, 'randomBlueWeapon']],
      great: [
        [50, 'talkPhone', 3],
        [50, 'goldKey', 3],
        [30, 'gem', 800],
        [30, 'randomPurpleWeapon'],
        [10, 'randomZhiZhenPurpleWeapon'],
      ],
      chance: 0.05,
    },
  ],
  days: [
    [{ openBoxThreeKey: 2 }, { openBoxThreeKey: 3, gem: 100, moneyBox2: 1 }],
    [{ gem: 50 }, { openBoxThreeKey: 2, talkPhone: 1, moneyBox2: 1 }],
    [{ openBoxThreeKey: 2 }, { openBoxThreeKey: 3, gem: 100, blueKey: 2 }],
    [{ moneyBox2: 1 }, { openBoxThreeKey: 2, goldKey: 1, institutePower: 30 }],
    [{ openBoxThreeKey: 2 }, { openBoxThreeKey: 3, gem: 100, moneyBox2: 1 }],
    [{ purpleKey: 1 }, { openBoxThreeKey: 2, talkPhone: 1, instituteCore: 3 }],
    [{ openBoxThreeKey: 2 }, { openBoxThreeKey: 3, gem: 100, blueKey: 2 }],
    [{ talkPhone: 1 }, { openBoxThreeKey: 2, goldKey: 1, institutePower: 30 }],
    [{ openBoxThreeKey: 3 }, { openBoxThreeKey: 4, gem: 150, moneyBox3: 1 }],
    [{ goldKey: 1 }, { openBoxThreeKey: 6, talkPhone: 2, goldKey: 2 }],
  ],
  trackProducts: [products.openBoxTwoSignGift, products.newOpenBoxGift],
  gifts: products.newYearGift,
  shop: [
    ['openBoxThreeGoldCoin', [roleSkin, 1012], 1, 6],
    ['openBoxThreeGoldCoin', [pet, 2], 1, 5],
    ['openBoxThreeGoldCoin', 'selectRedCard', 1],
    ['openBoxThreeGoldCoin', 'seletJinSEZhizhen', 1],
    ['openBoxThreeGoldCoin', 'selectZhiZhen', 2],
  ],
} as const satisfies DrawEventConfig;
