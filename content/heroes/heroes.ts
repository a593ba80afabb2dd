/*
 * Builds the tables of heroes, skins, star factors and recruiting pools, and checks that they fit
 * together. Heroes come from `CAST` and skins from `SKINS`; a skin refers to its hero by `roleId`
 * and can inherit the hero's second skill. Both kinds of row pass through the same skill and
 * picture checks. The pools are filled by filtering the finished heroes by quality, so a new entry
 * in `CAST` joins the draws without further changes. The star factors are computed separately,
 * from the quality a hero has reached and the one they started with.
 */
import { HERO_SKILLS, heroSkillOf } from '../../src/configs';
import { table, type Check } from '../table';
import { CAST, SKINS } from './cast';
import { FIRST_CAP, LEVELS, valuesByLevel, type LevelValues } from './levels';
import { roleSkillInfo } from './skills';

export interface HeroRow extends LevelValues {
  id: number;
  name: string;
  intro: string;
  info: string;
  quality: 1 | 2 | 3;
  /** Maximum level before the first breakthrough. */
  maxLevel: number;
  /** Currently unused. */
  foodCost: number;
  /**
   * The order matters: `checkSkills` requires the second skill to be passive and to unlock no
   * earlier than the first.
   */
  skillList: [number, number];
}

export interface SkinRow {
  id: number;
  roleId: number;
  name: string;
  info: string;
  quality: 1 | 2 | 3;
  skillList: [number, number];
  /**
   * Filled from `attackBonus` in `SKINS`.
   */
  addNumber: number;
  from: string;
}

/**
 * Values for one of the qualities that heroes can reach. Factors for stats are indexed by [initial quality - 1][star -
 * 1]. `cost` contains the number of shards for each star.
 */
export interface QualityRow {
  hp: number[][];
  mAtk: number[][];
  lrAtk: number[][];
  def: number[][];
  /**
   * Indexed by star only. Unlike the factors above, it doesn't depend on the initial quality.
   */
  work: number[];
  cost: number[];
}

/**
 * Without an explicit pair in `CAST`, skill ids follow from the hero's id: hero 3 would get skills
 * 5 and 6. Changing a hero's id therefore also changes these skills.
 */
const skillsOf = (hero: number): [number, number] => CAST[hero].skills ?? [hero * 2 - 1, hero * 2];

/**
 * `skills` is taken out of `build`, so that only the remaining fields reach `valuesByLevel`. The
 * ids of the skills come from `skillsOf` instead.
 */
const heroes: Record<number, HeroRow> = Object.fromEntries(
  Object.entries(CAST).map(([key, { name, quality, intro, skills: _, ...build }]) => {
    const id = +key;
    return [
      id,
      {
        id,
        name,
        intro,
        info: intro,
        quality,
        maxLevel: FIRST_CAP,
        foodCost: 1,
        skillList: skillsOf(id),
        ...valuesByLevel(build, id === 1),
      },
    ];
  }),
);

/**
 * A skin always names its own first skill. If it has no second one, it takes that of its hero, so
 * changing the hero's second skill also affects such skins.
 */
const skins: Record<number, SkinRow> = Object.fromEntries(
  Object.entries(SKINS).map(([id, { name, hero, quality, info, skill, secondSkill, attackBonus, from }]) => [
    id,
    {
      id: +id,
      roleId: hero,
      name,
      info,
      quality,
      skillList: [skill, secondSkill ?? skillsOf(hero)[1]],
      addNumber: attackBonus,
      from,
    },
  ]),
);

/** Id of the hero included in the first gift. Players can't draw her until they have claimed it. */
export const FIRST_GIFT_HERO = 15;

/** Heroes whose quality mustn't change, because the game relies on it. */
const FIXED_QUALITY: Record<number, number> = {
  2: 1,
  4: 1,
  5: 1,
  10: 1,
  11: 1,
  [FIRST_GIFT_HERO]: 2,
  8: 3,
  9: 3,
  18: 3,
  19: 3,
  20: 3,
};
/** Four heroes are known for a special shot, which all of their skins must have, too. */
const SPECIAL_SHOTS: Record<number, number> = {
  8: HERO_SKILLS.fireShell.kind,
  9: HERO_SKILLS.blackFlame.kind,
  18: HERO_SKILLS.blast.kind,
  19: HERO_SKILLS.sandstorm.kind,
};
/**
 * `hero` is the id of the hero even when the list belongs to a skin, because the rule about
 * special shots applies to the hero.
 */
function checkSkills(list: [number, number], check: Check, hero: number): void {
  list.forEach((id) => check.row('gameCfg_roleSkillInfo', id));
  const [first, second] = list.map((id) => roleSkillInfo.rows[id]);
  // The remaining checks read both rows, so they can't run if one is missing. The lookups above
  // cover that case.
  if (!first || !second) return;
  check.assert(
    heroSkillOf(second.type)?.isPassive === true,
    `skill ${list[1]} isn't passive, so it can't be the second skill`,
  );
  // Unlocking both skills at the same quality is allowed.
  check.assert(second.unLockQua >= first.unLockQua, 'the second skill unlocks before the first');
  check.assert(
    !(first.type === HERO_SKILLS.workshop.kind && second.type === HERO_SKILLS.workshop.kind),
    'has two workshop skills, but only one would have an effect',
  );
  if (SPECIAL_SHOTS[hero])
    check.assert(
      first.type === SPECIAL_SHOTS[hero],
      `the first skill of hero ${hero} must be of type ${SPECIAL_SHOTS[hero]}`,
    );
}

/**
 * The paths contain nothing but the id, so heroes and skins share one range of ids.
 */
function checkPictures(id: number, check: Check): void {
  check.skeleton('resRemote', `role/role_${id}`);
  check.picture('async', `ui_roleHead/head_${id}`);
  check.picture('async', `weapon/roleHand_${id}`);
}

export const playerInfo = table<HeroRow>('gameCfg_playerInfo', heroes, (row, check, id) => {
  checkPictures(id, check);
  check.picture('async', `ui_roleHead/rSuiPian_${id}`);
  checkSkills(row.skillList, check, id);
  for (const key of ['hp', 'atk1', 'atk2', 'def', 'work', 'speed', 'crit', 'critDamage', 'dodge'] as const) {
    check.length(row[key], LEVELS, key);
    // Equal neighbours are allowed. The first level is compared with 0, so a negative value fails
    // there.
    check.assert(
      row[key].every((n, i, list) => n >= (list[i - 1] ?? 0)),
      `${key} decreases from one level to the next`,
    );
  }
  // Checking the first level is enough, because the loop above requires that speed never
  // decreases.
  check.assert(row.speed[0] > 0, 'must be able to walk');
  if (FIXED_QUALITY[id]) check.assert(row.quality === FIXED_QUALITY[id], `must be of quality ${FIXED_QUALITY[id]}`);
});

export const roleSkin = table<SkinRow>('gameCfg_roleSkin', skins, (row, check, id) => {
  checkPictures(id, check);
  check.row('gameCfg_playerInfo', row.roleId);
  // With the same id, the skin and the hero would use the same pictures and skeleton.
  check.assert(!heroes[id], 'a hero has the same id');
  checkSkills(row.skillList, check, row.roleId);
  // Takes the type of the first skill only. The checks below depend on it, and the second skill
  // plays no part in them.
  const [{ type }] = row.skillList.map((s) => roleSkillInfo.rows[s]);
  if (type === HERO_SKILLS.roboticArm.kind) check.picture('async', `weapon/roleHand2_${id}`);
  if (type === HERO_SKILLS.phantom.kind || type === HERO_SKILLS.bats.kind)
    check.assert(row.roleId === 1, 'only the main hero can have familiars');
  if (type === HERO_SKILLS.phantom.kind) check.skeleton('resRemote', 'role/role_10071');
  if (type === HERO_SKILLS.bats.kind) check.skeleton('resRemote', 'role/role_10121');
  if (type === HERO_SKILLS.shield.kind) check.assert(row.roleId !== 1, 'only companions can have the shield skill');
});

/** Factors for a hero's stats, by quality and star. */
const STAR_FACTORS = [
  [0.58, 0.62, 0.65, 0.69, 0.72],
  [0.76, 0.81, 0.86, 0.91, 0.96],
  [1, 1.1, 1.2, 1.3, 1.4, 1.5, 1.6, 1.7, 1.8, 1.9],
];
/**
 * Factor by the hero's initial quality. The differences are small, so that luck in recruiting doesn't decide fights.
 */
const START_QUALITY_FACTOR = [1, 1.08, 1.16];
/**
 * Returns one list per initial quality, with one factor per star. For the first star of quality 1,
 * a hero who started at quality 3 gets 1.16 * 0.58 = 0.6728, rounded to 0.673.
 */
const factors = (steps: number[]): number[][] =>
  START_QUALITY_FACTOR.map((b) => steps.map((s) => Number((b * s).toFixed(3))));

const qualities: Record<number, QualityRow> = Object.fromEntries(
  STAR_FACTORS.map((steps, i) => {
    // All four stats of a quality share this one array, so changing a factor in place would change
    // it for each of them.
    const f = factors(steps);
    const cost = [
      [5, 10, 15, 20, 30],
      [15, 20, 30, 40, 60],
      [30, 40, 50, 60, 80, 100, 120, 150, 200],
    ][i];
    // `work` is relative to a factor of 0.5: the first star of quality 1 gives 0.58 / 0.5 = 1.16.
    return [i + 1, { hp: f, mAtk: f, lrAtk: f, def: f, work: steps.map((s) => Number((s / 0.5).toFixed(2))), cost }];
  }),
);

export const roleQualityInfo = table<QualityRow>('gameCfg_roleQualityInfo', qualities, (row, check, id) => {
  const stars = id === 3 ? 10 : 5;
  check.length(row.work, stars, 'work by star');
  // Quality 3 has one cost fewer than it has stars, while the lower qualities have as many costs
  // as stars.
  check.length(row.cost, id === 3 ? 9 : 5, 'shards by star');
  for (const key of ['hp', 'mAtk', 'lrAtk', 'def'] as const) {
    check.length(row[key], 3, key);
    row[key].forEach((list, startQualityIndex) => {
      check.length(list, stars, `${key} by star`);
      // The first star must not be weaker than the last star of the previous quality, for the same
      // initial quality. For heroes who started at quality 1, the step from quality 1 to 2 goes
      // from 0.72 to 0.76. Quality 1 has no predecessor and is compared with 0.
      const before = qualities[id - 1]?.[key][startQualityIndex].at(-1) ?? 0;
      check.assert(
        list.every((n, i) => n >= (list[i - 1] ?? before)),
        `${key} decreases from one star to the next`,
      );
    });
  }
});

export interface HeroDrawRow {
  /** Weights of pools 1 to 7. */
  probability: number[];
  pool1: number[];
  pool2: number[];
  pool3: number[];
  pool4: number[];
  pool5: number[];
  pool6: number[];
  pool7: number[];
  /**
   * Pools for guaranteed draws. `floorPool` is used after 49 draws without a hero of quality 3. `floorPool2` is used
   * after 23 draws without a hero of quality 2 or 3.
   */
  floorPool: number[];
  floorPool2: number[];
}

/**
 * Uses the initial quality from `CAST` and covers heroes only, not skins.
 */
const heroesOfQuality = (quality: number): number[] =>
  Object.values(heroes)
    .filter((h) => h.quality === quality)
    .map((h) => h.id);

export const roleGachaInfo = table<HeroDrawRow>(
  'gameCfg_roleGachaInfo',
  {
    1: {
      probability: [72, 23, 5, 0, 0, 0, 0],
      // Includes the main hero. If he is drawn, the player gets his shards.
      pool1: heroesOfQuality(1),
      pool2: heroesOfQuality(2),
      pool3: heroesOfQuality(3),
      pool4: [],
      pool5: [],
      pool6: [],
      pool7: [],
      floorPool: heroesOfQuality(3),
      floorPool2: heroesOfQuality(2).filter((id) => id !== FIRST_GIFT_HERO),
    },
  },
  (row, check) => {
    check.length(row.probability, 7, 'weights');
    const pools = [row.pool1, row.pool2, row.pool3, row.pool4, row.pool5, row.pool6, row.pool7];
    // Indexes 0 to 6 are the weighted pools, 7 is `floorPool` and 8 is `floorPool2`. Messages
    // count from 1, so they call the last two pools 8 and 9.
    for (const [i, pool] of [...pools, row.floorPool, row.floorPool2].entries()) {
      pool.forEach((id) => check.row('gameCfg_playerInfo', id));
      // The guaranteed pools have no weight and always count as drawn from. Pools 4 to 7 may stay
      // empty as long as their weight is 0.
      const drawn = i >= 7 || row.probability[i] > 0;
      // A pool with only the hero of the first gift would be empty for players who haven't claimed
      // it, so it needs someone else.
      check.assert(
        !drawn || pool.some((id) => id !== FIRST_GIFT_HERO),
        `pool ${i + 1} can be drawn from, but may be empty`,
      );
    }
    check.assert(
      row.floorPool.every((id) => heroes[id]?.quality === 3),
      'the 50th draw must give a hero of quality 3',
    );
    // An unknown id also fails here, since comparing undefined with 2 gives false.
    check.assert(
      row.floorPool2.every((id) => heroes[id]?.quality >= 2),
      'the 24th draw must give a hero of quality 2 or 3',
    );
  },
);
