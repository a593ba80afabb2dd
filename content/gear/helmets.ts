/*
 * Builds the helmet table from three families, each with its own `eMode`, hero shares and ten
 * names. `wearableRows` turns these into rows, and `table` registers them with a check from
 * `checkGear`. The stat list and the growth keys are shared by all three families, so a change to
 * either affects every helmet.
 */
import { table } from '../table';
import { checkGear } from './families';
import { wearableRows, type WearableRow } from './wearables';

/**
 * `as const` keeps the literal names, from which `HelmetRow` derives its stat keys. A stat added
 * here therefore also changes the row type.
 */
const STATS = ['mAtk', 'lrAtk', 'def', 'hp', 'crit'] as const;
export type HelmetRow = WearableRow<(typeof STATS)[number]>;

/**
 * Columns of `equipLevelInfo` that helmets use. Columns ending in _s, _z or _zs raise the same stats by different
 * amounts.
 */
const GROWTH_KEYS = 'mAtk lrAtk hp def crit mAtk_s lrAtk_s hp_s def_s'.split(' ');

const rows = wearableRows(STATS, GROWTH_KEYS, [
  {
    eMode: 51,
    // The bonus of a piece, as fractions of a hero's usual stats.
    heroShares: { hp: 0.07, def: 0.16 },
    names: [
      ['搪瓷脸盆', '奶奶的陪嫁，盆底印着红双喜。'],
      ['工地安全帽', '进入施工现场，请正确佩戴。'],
      ['摩托头盔', '骑车不戴罚五十，现在不戴罚得更重。'],
      ['校队橄榄球盔', '零比六十。球队输了，头盔没输。'],
      ['拍卖行古战盔', '起拍价八百万，如今只要你敢戴。'],
      ['红缨战盔', '古装剧剪掉的那场戏，今天补拍。'],
      ['深海潜水盔', '水族馆借的，里面还游着一条小鱼。'],
      ['宇航员头盔', '听不见外面的声音，正好午睡。'],
      ['牛魔头盔', '台上的反派，台下的老好人。'],
      ['少年宫机器人', '一等奖，三年级二班，名字看不清了。'],
    ],
  },
  {
    eMode: 52,
    heroShares: { hp: 0.04, def: 0.08, lrAtk: 0.02 },
    extras: { crit: 1 },
    names: [
      ['实验课护目镜', '化学老师说：不要凑上去闻。'],
      ['老花镜', '看报纸用的。有些东西，不必看得太清楚。'],
      ['浮潜面罩', '本来下周要去海边。'],
      ['防毒面具', '过滤九成九，剩下的是蒜味。'],
      ['金边飞行镜', '给三个县的油菜花打过药。'],
      ['红脸脸谱', '唱的是忠义，洗不掉的是油彩。'],
      ['立体眼镜', '电影停在第四十分钟，结局自己演。'],
      ['舞会面具', '灯灭之前，大家还在跳。'],
      ['赛车手面罩', '最后一圈，身后跟着半座城。'],
      ['逗你笑的眼镜', '爸爸戴过的那副，现在还管用。'],
    ],
  },
  {
    eMode: 53,
    heroShares: { mAtk: 0.03, lrAtk: 0.03, hp: 0.03 },
    extras: { crit: 1.2 },
    names: [
      ['旅行团帽子', '跟紧导游，不要掉队。'],
      ['毛线帽', '隔壁阿姨多织了一顶，说反正有线。'],
      ['公交司机帽', '本车无人售票。本车无人。'],
      ['合影花帽', '站第一排的，都是她。'],
      ['魔术师礼帽', '兔子在里面，不肯出来。'],
      ['码头红头巾', '老规矩：系上它，就不往后退。'],
      ['学士帽', '论文还没交。不用交了。'],
      ['生日皇冠', '今天你最大，蜡烛先欠着。'],
      ['商场圣诞帽', '戴上以后，那首歌又在脑子里响了。'],
      ['一人一半的耳机', '单曲循环，是大家都会唱的那首。'],
    ],
  },
]);

/**
 * `rows` is passed twice because the check looks up `nextEquip` in it: a merge target must be a
 * helmet of the same `eMode` with a higher quality. Pictures go by `imgId`.
 */
export const helmetInfo = table<HelmetRow>(
  'gameCfg_helmetInfo',
  rows,
  checkGear(rows, GROWTH_KEYS, (r) => `ui_helmet/ui_helmet_${r.imgId}`),
);
