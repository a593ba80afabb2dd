import { table } from '../table';

export interface RefineRow {
  id: number;
  name: string;
  info: string;
  selfAdd: [stat: 'mAtk' | 'lrAtk' | 'def' | 'hp', base: number];
}

/**
 * The bonus of a stat before it is refined. It is 0, because all ten stats exist from the first day on, long before
 * players can refine them.
 */
const BASE_VALUE = 0;

const REFINED_STATS: [name: string, info: string, stat: RefineRow['selfAdd'][0]][] = [
  ['磨刀石', '磨去的是铁，留下的是脾气。', 'mAtk'],
  ['准星', '先看清，再开口。', 'lrAtk'],
  ['铁布衫', '练了三年，主要练忍痛。', 'def'],
  ['老火汤', '慢慢熬，人也是这么熬过来的。', 'hp'],
  ['沙袋', '它从不还手，但也从不认输。', 'mAtk'],
  ['火药', '干燥、阴凉、远离小孩和炊事员。', 'lrAtk'],
  ['砖墙', '一块一块砌，一天一天长。', 'def'],
  ['心跳', '守夜的时候，能听见所有人的。', 'hp'],
  ['臂力', '扛过米，扛过煤气罐，扛过事。', 'mAtk'],
  ['望远镜', '擦一擦，远处还有灯。', 'lrAtk'],
];

export const refine = table<RefineRow>(
  'gameCfg_refine',
  Object.fromEntries(
    REFINED_STATS.map(([name, info, stat], i) => [i + 1, { id: i + 1, name, info, selfAdd: [stat, BASE_VALUE] }]),
  ),
  (row, check) => check.picture('async', `cuiliancao/cuiliancao_${row.id}`),
);

export interface RefineSkillRow {
  id: number;
  name: string;
  /** The skill text, in which x stands for the rolled value. */
  skillStr: string;
  /** Range of the rolled value by rarity, in the format "min_max". */
  qualityRate: string[];
  maxRate: number;
}

/**
 * Range of the rolled value by rarity. The values of fifty slots add up, so even the best rarity gives less than three
 * times the usual value of the lowest one.
 */
const RATES: [min: number, max: number][] = [
  [3, 4.4],
  [3.6, 5.2],
  [4.2, 6],
  [5, 6.9],
  [6, 8.2],
  [7.5, 10.5],
];

/** The skills that refining can roll. `factor` multiplies `RATES`. */
const AFFIXES: [name: string, skill: string, factor: number][] = [
  ['近战攻击', 'mAtk', 1],
  ['远程攻击', 'lrAtk', 1],
  ['防御', 'def', 1],
  ['生命', 'hp', 1],
  ['暴击率', 'crit', 2],
  ['暴击伤害', 'critDamage', 1],
  ['闪避率', 'dodge', 2],
  ['伤害提升', 'hurtAdd', 0.6],
  ['近战伤害减免', 'mAtkReduce', 0.5],
  ['远程伤害减免', 'lrAtkReduce', 0.5],
  ['无视防御', 'ignoreDef', 1],
  ['绷带疗效', 'replyAdd', 2],
];

const twoDigits = (n: number): number => Number(n.toFixed(2));

export const refineSkill = table<RefineSkillRow>(
  'gameCfg_refineSkill',
  Object.fromEntries(
    AFFIXES.map(([name, skill, factor], i) => [
      i + 1,
      {
        id: i + 1,
        name,
        skillStr: `${skill}_x_0`,
        qualityRate: RATES.map(([min, max]) => `${twoDigits(min * factor)}_${twoDigits(max * factor)}`),
        maxRate: twoDigits(RATES[5][1] * factor),
      },
    ]),
  ),
  (row, check) => {
    check.skill(row.skillStr);
    check.length(row.qualityRate, 6, 'qualityRate');
    check.assert(
      Number(row.qualityRate[5].split('_')[1]) === row.maxRate,
      'maxRate must equal the highest value of the best rarity',
    );
  },
);
