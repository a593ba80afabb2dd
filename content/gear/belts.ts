/*
 * Defines the belts in the same way as the armour: three families with ten names each are expanded
 * by `wearableRows`, then exported as a table that `checkGear` checks. Belts spread over more
 * stats, so their shares of a hero's stats are small, and some bonuses are given apart from the
 * shares as `extras`.
 */
import { table } from '../table';
import { checkGear } from './families';
import { wearableRows, type WearableRow } from './wearables';

/**
 * The literal names become the stat columns of `BeltRow`, so a new kind of bonus has to be added
 * here before a row's type has it.
 */
const STATS = ['mAtk', 'lrAtk', 'hp', 'crit', 'critDamage', 'dodge', 'atkRange'] as const;
export type BeltRow = WearableRow<(typeof STATS)[number]>;

/**
 * Columns of `equipLevelInfo` that belts use. Columns ending in _s, _z or _zs raise the same stats by different
 * amounts.
 */
const GROWTH_KEYS = 'mAtk lrAtk hp dodge crit critDamage atkRange mAtk_s lrAtk_s hp_s hp_z hp_zs'.split(' ');

/**
 * `extras` are plain amounts, not fractions of a hero's stats, such as 12 for `atkRange`. Family
 * 41 helps both kinds of attack equally, 42 only `lrAtk`, with range and critical damage, and 43
 * trades attack for health (0.11 against 0.04) and dodge.
 */
const rows = wearableRows(STATS, GROWTH_KEYS, [
  {
    eMode: 41,
    // The bonus of a piece, as fractions of a hero's usual stats.
    heroShares: { mAtk: 0.03, lrAtk: 0.03, hp: 0.04 },
    extras: { crit: 1 },
    names: [
      ['麻绳腰带', '捆过白菜，捆过被子，现在捆住裤子。'],
      ['军训武装带', '三十七度，站了一下午，教官说还行。'],
      ['牛皮腰带', '又紧了一格。大家都瘦了。'],
      ['子弹腰带', '走起路来叮叮当当，像房东。'],
      ['老板的皮带', '扣子比裤子贵，裤子比人贵。'],
      ['腰鼓红绸', '鼓掉了，劲儿还在。'],
      ['交警执勤带', '所有车辆靠边。所有丧尸，也靠边。'],
      ['龙纹玉带', '唱官老爷的行头，上台先迈左脚。'],
      ['本命年红腰带', '外婆说，系上它，这一年就平安。'],
      ['副驾安全带', '那个座位，一直给人留着。'],
    ],
  },
  {
    eMode: 42,
    heroShares: { lrAtk: 0.04, hp: 0.04 },
    extras: { atkRange: 12, critDamage: 0.04 },
    names: [
      ['收银腰包', '五毛的硬币还在，没人找零了。'],
      ['电工腰包', '左边螺丝刀，右边也是螺丝刀。'],
      ['急救腰包', '创可贴只剩卡通的。'],
      ['厨师刀包', '七把刀，七种脾气。'],
      ['摄影师腰包', '镜头比房租贵，所以先救镜头。'],
      ['烟花师腰包', '请远离火源。我就是火源。'],
      ['邮差挎包', '还有三封信没送到。'],
      ['拍卖师腰包', '八百万一次，八百万两次，跑！'],
      ['拆弹腰包', '剪红线还是蓝线？这里全是红线。'],
      ['外婆的针线包', '补过书包，补过衣服，也补过哭鼻子的人。'],
    ],
  },
  {
    eMode: 43,
    heroShares: { mAtk: 0.02, hp: 0.11 },
    extras: { dodge: 0.6 },
    names: [
      ['搬家护腰', '往左，再往左。你的左。'],
      ['举重腰带', '教练说，先把腰挺直，再谈重量。'],
      ['登山扣带', '一头系着你，一头系着大家。'],
      ['防暴腰甲', '前一片，后一片，像夹馍。'],
      ['拳王金腰带', '裁判只数到三，对手已经走远了。'],
      ['舞龙腰封', '龙头往哪儿走，腰就往哪儿扭。'],
      ['杂技团腰托', '顶过三层人，没晃过。'],
      ['举鼎力士带', '奥体中心门口那座铜像，松了一口气。'],
      ['救援队长腰带', '扣上它的人，总是最后一个撤。'],
      ['浅水区泳圈', '有它在，就沉不下去。'],
    ],
  },
]);

export const beltInfo = table<BeltRow>(
  'gameCfg_beltInfo',
  rows,
  checkGear(rows, GROWTH_KEYS, (r) => `ui_belt/ui_belt_${r.imgId}`),
);
