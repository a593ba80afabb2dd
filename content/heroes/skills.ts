/** The skills of heroes. Their values grow with each of the thirty breakthroughs. */
import { HERO_SKILLS, heroSkillOf, weaponFamily, type HeroSkill, type HeroSkillName } from '../../src/configs';
import { table } from '../table';

/**
 * A skill as the table stores it. All values are calculated in advance, so `skillStr` has one
 * string for each number of breakthroughs, and its index is that number.
 */
export interface HeroSkillRow {
  name: string;
  /**
   * The `kind` of an entry in `HERO_SKILLS`. `heroSkillOf` turns it back into that entry for the
   * checks.
   */
  type: number;
  /** The hero quality that unlocks the skill: 1 (always unlocked), 2 (SR) or 3 (SSR). */
  unLockQua: 1 | 2 | 3;
  /** The skill after 0 to 30 breakthroughs, in the format "id_a_b_c_d". */
  skillStr: string[];
}

/** Ids of the workshops in `campBuildInfo`. */
const WORKSHOP_ROW = { food: 3, gold: 4, bullets: 5, material: 6 } as const;

/**
 * The number of steps between a skill's first and last values. The state before the first
 * breakthrough counts too, so each skill has 31 strings.
 */
const BREAKTHROUGHS = 30;

/**
 * Up to four parameters, whose meaning depends on the skill. Omitted ones are written as 0.
 */
type SkillValues = readonly [number, number?, number?, number?];
/**
 * Short form of a skill. `first` holds the values without breakthroughs and `last` those after all
 * thirty. Without `last`, the values stay constant.
 */
type SkillSource = readonly [
  name: string,
  skill: HeroSkillName,
  unlock: 1 | 2 | 3,
  first: SkillValues,
  last?: SkillValues,
];

/**
 * Expands a short form into a table row by moving each parameter in equal steps from `first` to
 * `last`. Skill 4 goes from 6 to 36, so after 15 breakthroughs its first parameter is 6 + 30 × 0.5
 * = 21, and the string is "4_21_0_0_0".
 */
function row(id: number, [name, skill, unLockQua, first, last = first]: SkillSource): HeroSkillRow {
  const { kind, integerValueIndex }: HeroSkill = HERO_SKILLS[skill];
  // `i` is the position of the parameter, and `ratio` runs from 0 to 1.
  const at = (i: number, ratio: number): number => {
    const [from, to] = [first[i] ?? 0, last[i] ?? 0];
    const value = from + (to - from) * ratio;
    // A parameter that the skill marks as an integer is rounded down, so it reaches its last value
    // only at the final step. For others, the larger end value decides the precision: above 5 they
    // become whole numbers, otherwise they keep two decimals. Both ends are compared so that the
    // precision stays the same for all breakthroughs. `Number` removes trailing zeros.
    return integerValueIndex === i ? Math.floor(value) : Number(value.toFixed(Math.max(from, to) > 5 ? 0 : 2));
  };
  // Writes all four parameters even if the skill uses fewer, because the check below requires
  // exactly five numbers including the id.
  const text = (b: number): string => [id, ...[0, 1, 2, 3].map((i) => at(i, b / BREAKTHROUGHS))].join('_');
  return { name, type: kind, unLockQua, skillStr: Array.from({ length: BREAKTHROUGHS + 1 }, (_, b) => text(b)) };
}

/** The first twenty heroes have the skills 2 × id - 1 and 2 × id. The skills of skins and newer heroes start at 41. */
const SOURCES: Record<number, SkillSource> = {
  1: ['过期便当', 'bomb', 1, [4, 2, 5], [9, 5.5, 35]],
  2: ['夜班津贴', 'daysSurvived', 3, [5, 1, 10], [3, 1, 40]],
  3: ['橡胶警棍', 'weapon', 1, [weaponFamily.blunt, 8], [weaponFamily.blunt, 40]],
  4: ['门口一站', 'defence', 2, [6, 0], [36, 0]],
  5: ['顺路捎带', 'loot', 1, [0, 10], [0, 60]],
  6: ['五星好评', 'killReward', 2, [8], [50]],
  7: ['早点出摊', 'workshop', 1, [WORKSHOP_ROW.food, 12], [WORKSHOP_ROW.food, 60]],
  8: ['吃饱再打', 'attack', 2, [3, 0], [18, 0]],
  9: ['废铁翻新', 'workshop', 1, [WORKSHOP_ROW.material, 12], [WORKSHOP_ROW.material, 60]],
  10: ['扳手有劲', 'weapon', 2, [weaponFamily.blunt, 6], [weaponFamily.blunt, 32]],
  11: ['抛物线', 'ranged', 1, [6, 0], [34, 0]],
  12: ['每日一题', 'daysSurvived', 2, [5, 1, 10], [4, 1, 30]],
  13: ['领舞', 'attack', 1, [5, 0], [28, 0]],
  14: ['场地费', 'killReward', 2, [10], [55]],
  15: ['反向灭火', 'fireShell', 1, [0.2, 0.6], [0.45, 1.6]],
  16: ['水枪手感', 'weapon', 3, [weaponFamily.rifle, 12], [weaponFamily.rifle, 60]],
  17: ['黑色十环', 'blackFlame', 1, [0.2, 1.6], [0.45, 3.6]],
  18: ['屏住呼吸', 'weapon', 3, [weaponFamily.sniper, 12], [weaponFamily.sniper, 60]],
  19: ['多穿一层', 'defence', 1, [6, 0], [32, 0]],
  20: ['值班餐', 'workshop', 2, [WORKSHOP_ROW.food, 10], [WORKSHOP_ROW.food, 50]],
  21: ['垃圾分类', 'killReward', 1, [8], [45]],
  22: ['墙角也扫', 'loot', 2, [0, 10], [0, 50]],
  23: ['辅助瞄准', 'ranged', 1, [6, 0], [34, 0]],
  24: ['挂机脚本', 'workshop', 2, [WORKSHOP_ROW.gold, 12], [WORKSHOP_ROW.gold, 60]],
  25: ['刀工', 'weapon', 1, [weaponFamily.sword, 10], [weaponFamily.sword, 48]],
  26: ['大锅饭', 'workshop', 2, [WORKSHOP_ROW.food, 12], [WORKSHOP_ROW.food, 60]],
  27: ['拆墙不用证', 'weapon', 1, [weaponFamily.axe, 10], [weaponFamily.axe, 48]],
  28: ['拆下来都能用', 'workshop', 2, [WORKSHOP_ROW.material, 12], [WORKSHOP_ROW.material, 60]],
  29: ['违停处理', 'blast', 1, [1.4, 15], [3.4, 32]],
  30: ['反光背心', 'defence', 2, [8, 0], [40, 0]],
  31: ['老兵手感', 'weapon', 1, [weaponFamily.rifle, 10], [weaponFamily.rifle, 48]],
  32: ['末班车补给', 'workshop', 2, [WORKSHOP_ROW.bullets, 12], [WORKSHOP_ROW.bullets, 60]],
  33: ['打窝', 'weapon', 1, [weaponFamily.shotgun, 10], [weaponFamily.shotgun, 48]],
  34: ['今日爆护', 'loot', 2, [0, 12], [0, 60]],
  35: ['满天星', 'blast', 1, [1.8, 18], [4.2, 36]],
  36: ['憋了十二年', 'attack', 3, [6, 0], [32, 0]],
  37: ['起风了', 'sandstorm', 1, [0.24, 0.6], [0.5, 1.5]],
  38: ['扎根', 'defence', 3, [10, 0], [46, 0]],
  39: ['慢工', 'daysSurvived', 1, [4, 1, 25], [2, 1, 90]],
  40: ['后发先至', 'attack', 3, [8, 0], [36, 0]],

  41: ['第三只手', 'roboticArm', 1, [0.35, 15, 1.5, 10], [1, 45, 4, 45]],
  42: ['列队回家', 'minions', 1, [0.25, 0.5, 0.4, 10], [0.25, 1.2, 1, 45]],
  43: ['舞狮点睛', 'fireShell', 1, [0.28, 0.8], [0.52, 2]],
  44: ['高压一击', 'lightning', 1, [1.5, 0.2, 3, 10], [3.6, 0.4, 6.5, 45]],
  45: ['狐火', 'blackFlame', 1, [0.28, 2], [0.52, 4.2]],
  46: ['开门炮仗', 'blast', 1, [2.4, 22], [5, 42]],
  47: ['鸣沙', 'sandstorm', 1, [0.32, 0.8], [0.58, 1.9]],
  48: ['竹林心法', 'daysSurvived', 1, [3, 1, 35], [2, 1.5, 120]],
  49: ['回不去的引力', 'blackHole', 1, [0.15, 0.4, 10], [0.35, 1, 45]],
  51: ['铁皮护盾', 'shield', 1, [6], [18]],
  53: ['影子加班', 'phantom', 1, [0.5, 0.3, 10], [1.5, 0.6, 45]],
  60: ['永不打烊', 'bats', 1, [0.3, 0, 10], [0.8, 0, 45]],
};

/**
 * Object keys are strings, so the id is converted before it is passed to `row`.
 */
const rows: Record<number, HeroSkillRow> = Object.fromEntries(
  Object.entries(SOURCES).map(([id, source]) => [id, row(+id, source)]),
);

/**
 * Checks the finished strings, not the short forms, so mistakes that appear only after
 * interpolation or rounding are found as well.
 */
export const roleSkillInfo = table<HeroSkillRow>('gameCfg_roleSkillInfo', rows, (row, check, id) => {
  const skill = heroSkillOf(row.type);
  check.assert(!!skill, `skill type ${row.type} does not exist`);
  check.length(row.skillStr, BREAKTHROUGHS + 1, 'values by breakthrough');
  for (const text of row.skillStr) {
    const values = text.split('_').map(Number);
    // Text that isn't a number becomes NaN, which `Number.isFinite` rejects. The comparison with
    // the id catches strings that belong to another skill.
    check.assert(
      values.length === 5 && values[0] === id && values.every(Number.isFinite),
      `"${text}" is not in the format id_a_b_c_d`,
    );
    // `chance.index` counts parameters from 0, but the id comes first in the string, hence the 1.
    // Skills without a chance yield `undefined` and pass. A chance that rounds to 0 fails, as does
    // one above the skill's own maximum at any breakthrough.
    const chance = skill?.chance && values[1 + skill.chance.index];
    check.assert(
      chance === undefined || (chance > 0 && chance <= skill!.chance!.max),
      `the chance in "${text}" is 0 or too high`,
    );
  }
  // Some entries in `HERO_SKILLS` name a specific skill id in `autoCast`. The row with that id
  // must keep the same kind, so it can't be given a different skill in `SOURCES` alone.
  const fixed = Object.values<HeroSkill>(HERO_SKILLS).find(({ autoCast }) => autoCast?.skillId === id);
  if (fixed) check.assert(row.type === fixed.kind, `must be of type ${fixed.kind}`);
  // Only bombs need these pictures: one for the skill and two for its range. Giving another id the
  // skill `bomb` requires three new pictures with that id.
  if (row.type === HERO_SKILLS.bomb.kind) {
    check.picture('async', `roleSkillUi/img_roleSkill${id}`);
    check.picture('async', `roleSkillUi/img_rSkillRange${id}_1`);
    check.picture('async', `roleSkillUi/img_rSkillRange${id}_2`);
  }
});
/** Ids of the skills that throw a bomb. These skills have a button. */
export const bombSkills = Object.keys(rows)
  .map(Number)
  .filter((id) => rows[id].type === HERO_SKILLS.bomb.kind);
