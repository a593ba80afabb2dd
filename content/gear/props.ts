/*
 * Turns a list of eighteen props into table rows keyed by id, and gives the ids that belong to a
 * quality. The position in the list determines what an entry doesn't state: the id, the icon, the
 * quality and the sort value. The quality then selects the number of levels and the share of the
 * hero curve from which the bonus of each level is computed. A callback checks the ids, list
 * lengths, pictures and skill texts of the finished rows.
 */
import { heroAttack, heroDefence, heroHealth } from '../curve';
import { table } from '../table';

type PropStat = 'mAtk' | 'lrAtk' | 'def' | 'hp';

export interface PropRow {
  id: number;
  name: string;
  info: string;
  quality: 1 | 2 | 3;
  icon: number;
  sort: number;
  /**
   * `byLevel` starts with level 1 at index 0, so the bonus of level n is at index n - 1.
   */
  selfAdd: [stat: PropStat, byLevel: number[]];
  /** Skills with the star that unlocks each. For the numbers in a skill, see `src/center/gameTool/skillTable.ts`. */
  skill: [star: number, skill: string][];
}

/**
 * Number of levels by quality. Index 0 is a filler, because qualities start at 1.
 */
const LEVELS = [0, 60, 70, 80];
/**
 * Stars that unlock the five skills of a prop, matched by position with the skills in `PROPS`.
 */
const SKILL_STARS = [1, 3, 5, 8, 10];

/**
 * Both attack stats use the same curve, so mAtk and lrAtk props of the same quality have equal
 * bonuses at equal levels.
 */
const CURVE_OF_STAT: Record<PropStat, (day: number) => number> = {
  mAtk: heroAttack,
  lrAtk: heroAttack,
  def: heroDefence,
  hp: heroHealth,
};

/** The fraction of a hero's stats that each of the five equipped props provides, by quality. */
const HERO_SHARE = [0, 0.029, 0.036, 0.046];
/** The day of the curve that determines the stats of a level. Each level corresponds to eight days. */
const dayOf = (level: number): number => 45 + 8 * (level - 1);

type Prop = [name: string, info: string, stat: PropStat, skills: [string, string, string, string, string]];

/** Six props of each quality. Their order determines the ids, so don't change it. */
const PROPS: readonly Prop[] = [
  ['红色工具箱', '里面有锤子、创可贴和一个苹果。', 'hp', ['firstAid_1_15', 'hp_2', 'powerBuff_38_10', 'hp_3', 'hp_5']],
  [
    '长柄雨伞',
    '挡雨，也挡别的。',
    'def',
    ['lrAtkNohurt_5_0', 'def_2', 'skillRatioBuff_3_39', 'def_3', 'skillRatioBuff_4_39'],
  ],
  [
    '一盒图钉',
    '同学的恶作剧，长大了。',
    'mAtk',
    ['bleeding_10_3_0', 'mAtk_2', 'skillRatioBuff_5_41', 'mAtk_3', 'powerBuff_41_2'],
  ],
  [
    '晨跑鞋',
    '公园一圈八百米，从没跑满过。',
    'lrAtk',
    ['speed_10_8', 'lrAtk_2', 'powerBuff_43_4', 'lrAtk_3', 'skillRatioBuff_10_43'],
  ],
  ['回旋镖', '扔出去的，都会回来。人也是。', 'lrAtk', ['lrAtk_0_15', 'lrAtk_2', 'crit_0_1', 'lrAtk_3', 'lrAtk_5']],
  ['不倒娃娃', '推不倒，咬不动。', 'hp', ['hp_0_150', 'hp_2', 'def_2', 'hp_3', 'hp_5']],

  [
    '高压插头',
    '请勿湿手触摸。丧尸除外。',
    'lrAtk',
    ['thunderbolt_6_1', 'lrAtk_3', 'skillRatioBuff_3_40', 'lrAtk_4', 'powerBuff_40_1'],
  ],
  [
    '大号捕鼠夹',
    '奶酪是假的，夹子是真的。',
    'mAtk',
    ['bleeding_15_4_0', 'mAtk_3', 'powerBuff_41_2', 'mAtk_4', 'skillRatioBuff_10_41'],
  ],
  [
    '码头吊钩',
    '起吊重量五吨，情绪稳定。',
    'mAtk',
    ['harvest_10_6', 'mAtk_3', 'skillRatioBuff_8_42', 'mAtk_4', 'powerBuff_42_3'],
  ],
  [
    '动物百科全套',
    '第七册专讲大块头的弱点。',
    'lrAtk',
    ['aniBook_8_8', 'lrAtk_3', 'skillRatioBuff_5_44', 'lrAtk_4', 'crit_0_2'],
  ],
  [
    '听诊器',
    '深呼吸。很好，你还有心跳。',
    'hp',
    ['firstAid_1_25', 'hp_3', 'powerBuff_38_10', 'hp_4', 'skillRatioBuff_1_38'],
  ],
  [
    '少年滑板',
    '摔过三十七次，第三十八次飞了起来。',
    'def',
    ['speed_15_10', 'def_3', 'powerBuff_43_5', 'def_4', 'skillRatioBuff_10_43'],
  ],

  [
    '气象雷达',
    '局部地区有雷，哪个局部由你说。',
    'mAtk',
    ['thunderbolt_8_2', 'mAtk_4', 'skillRatioBuff_4_40', 'mAtk_6', 'powerBuff_40_1'],
  ],
  [
    '联合收割机',
    '今年大丰收，就是品种不太对。',
    'mAtk',
    ['harvest_12_8', 'mAtk_4', 'powerBuff_42_3', 'mAtk_6', 'skillRatioBuff_12_42'],
  ],
  [
    '特警盾牌',
    '背面贴着一张全家福。',
    'def',
    ['lrAtkNohurt_10_0', 'def_4', 'skillRatioBuff_5_39', 'def_6', 'skillRatioBuff_7_39'],
  ],
  [
    '打虎拳谱',
    '最后一页写着：打不过就跑。',
    'lrAtk',
    ['aniBook_12_12', 'lrAtk_4', 'skillRatioBuff_8_44', 'lrAtk_6', 'critDamage_0_0.2'],
  ],
  [
    '120救护车',
    '它一直记得每个人的地址。',
    'hp',
    ['firstAid_2_30', 'hp_4', 'powerBuff_38_20', 'hp_6', 'skillRatioBuff_1_38'],
  ],
  [
    '科技馆火箭',
    '倒计时，三，二，一，回家。',
    'lrAtk',
    ['speed_25_12', 'lrAtk_4', 'powerBuff_43_6', 'lrAtk_6', 'allAtk_5'],
  ],
];

/**
 * Both `propsOf` and the quality of a row are derived from this number, so `PROPS` must have
 * exactly this many entries for each quality.
 */
const PER_QUALITY = 6;
/**
 * Returns the ids of a quality, counted from 1. Quality 2 gives (2 - 1) * 6 + 0 + 1 = 7 up to 12.
 */
export const propsOf = (quality: number): number[] =>
  Array.from({ length: PER_QUALITY }, (_, i) => (quality - 1) * PER_QUALITY + i + 1);

export const propInfo = table<PropRow>(
  'gameCfg_propInfo',
  Object.fromEntries(
    PROPS.map(([name, info, stat, skills], i) => {
      // Entries 0 to 5 get quality 1, 6 to 11 quality 2, and 12 to 17 quality 3. A nineteenth
      // entry would get quality 4, for which `LEVELS` and `HERO_SHARE` have no value.
      const quality = (Math.floor(i / PER_QUALITY) + 1) as 1 | 2 | 3;
      // Index l stands for level l + 1. For quality 1, the first value is 0.029 of the curve on
      // day 45, and the last one, at level 60, is 0.029 of it on day 45 + 8 * 59 = 517. Rounding
      // up keeps the bonuses whole.
      const byLevel = Array.from({ length: LEVELS[quality] }, (_, l) =>
        Math.ceil(HERO_SHARE[quality] * CURVE_OF_STAT[stat](dayOf(l + 1))),
      );
      // `sort` counts down within a quality but rises with it: the first prop has 106, the sixth
      // 101 and the seventh 206.
      const row: PropRow = {
        id: i + 1,
        name,
        info,
        quality,
        icon: i + 1,
        sort: quality * 100 + PER_QUALITY - (i % PER_QUALITY),
        selfAdd: [stat, byLevel],
        skill: skills.map((s, n) => [SKILL_STARS[n], s]),
      };
      return [row.id, row];
    }),
  ),
  (row, check, id) => {
    check.assert(row.id === id && row.icon === id, 'the id, the key and the icon must be the same number');
    check.length(row.selfAdd[1], LEVELS[row.quality], 'selfAdd');
    check.length(row.skill, SKILL_STARS.length, 'skill');
    check.picture('async', `prop/prop_${row.icon}`);
    check.picture('async', `prop/propSP_${row.icon}`);
    // Frames depend on the quality alone, so props of the same quality share one.
    check.picture('async', `prop/daojFrame_${row.quality}`);
    for (const [, text] of row.skill) {
      check.skill(text);
      check.assert(
        !/^(bleeding|thunderbolt)/.test(text) || /Atk$/.test(row.selfAdd[0]),
        "the damage of bleeding and thunderbolts depends on the prop's own stat, which must be an attack",
      );
    }
  },
);
