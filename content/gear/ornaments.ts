import { table } from '../table';
import { checkGear } from './families';
import { wearableRows, type WearableRow } from './wearables';

/** Stats that ornaments can raise. `subCost` reduces the bullets per shot. */
const STATS = ['mAtk', 'lrAtk', 'crit', 'critDamage', 'dodge', 'moveSpeed', 'atkRange', 'subCost', 'workBuff'] as const;
export type OrnamentRow = WearableRow<(typeof STATS)[number]>;

/**
 * Columns of `equipLevelInfo` that ornaments use. Columns ending in _s, _z or _zs raise the same stats by different
 * amounts.
 */
const GROWTH_KEYS = [...STATS, 'mAtk_s', 'mAtk_z', 'mAtk_zs', 'lrAtk_s', 'lrAtk_z', 'lrAtk_zs'];

const rows = wearableRows(STATS, GROWTH_KEYS, [
  {
    eMode: 61,
    // The bonus of a piece, as fractions of a hero's usual stats.
    heroShares: { lrAtk: 0.04, mAtk: 0.02 },
    extras: { crit: 1, moveSpeed: 0.08 },
    names: [
      ['体育课口哨', '一吹，跑得最慢的最先跑。'],
      ['百米秒表', '停在九秒九，没人敢信。'],
      ['打卡手表', '调快了五分钟，还是迟到。'],
      ['指南针', '南边是海，北边是家。'],
      ['站长怀表', '末班车晚点了，表没有。'],
      ['应急红灯', '夜里照一下，心里踏实一下。'],
      ['立拍相机', '笑一个。好，留着。'],
      ['金沙漏', '最后一粒沙子，一直不肯掉。'],
      ['风雨灯', '风大的时候，手里得有点光。'],
      ['老收音机', '现在播送：大家都还在。'],
    ],
  },
  {
    eMode: 62,
    heroShares: { mAtk: 0.04, lrAtk: 0.02 },
    extras: { critDamage: 0.05, dodge: 0.8 },
    names: [
      ['核桃手串', '盘出了包浆，没盘出转机。'],
      ['运动会奖牌', '拔河第二名，一共两个队。'],
      ['珍珠项链', '首饰店最后三天，天天最后三天。'],
      ['紫水晶吊坠', '老板说能转运，说完就跑了。'],
      ['求婚戒指', '本来定在周六。现在每天都是周六。'],
      ['半颗红心', '另外半颗，也在找你。'],
      ['鸽羽项链', '断网以后，又轮到它们送信。'],
      ['劳动奖章', '把一件小事做了四十年。'],
      ['庙会平安符', '十块钱三个，灵。'],
      ['老两口的戒指', '磨得很细了，还是一对。'],
    ],
  },
  {
    eMode: 63,
    heroShares: { mAtk: 0.03, lrAtk: 0.03 },
    extras: { subCost: 0.5, workBuff: 6 },
    names: [
      ['账房算盘', '子弹还剩几颗，它比你清楚。'],
      ['家门钥匙', '门没了，钥匙还带着。'],
      ['先进工作者茶缸', '一九八四年的茶渍，洗不掉，也舍不得。'],
      ['游戏手柄', '还有一条命。'],
      ['飞行棋骰子', '掷出六点，就能起飞。大家都在等六点。'],
      ['决赛门票', '第七排正中间，至今没有开场。'],
      ['防风打火机', '借过火的，都成了朋友。'],
      ['全家福U盘', '两个G，抵得过一座金库。'],
      ['剪彩剪刀', '商场开业那天，人山人海，都是活的。'],
      ['百分之一的电', '有一条没听完的语音，舍不得点开。'],
    ],
  },
]);

export const ornamentInfo = table<OrnamentRow>(
  'gameCfg_ornamentInfo',
  rows,
  checkGear(rows, GROWTH_KEYS, (r) => `ui_arOr/ui_ornaments_${r.imgId}`),
);
