import { WEAPON_FAMILY_NAMES } from './weaponFamilies';

/**
 * Returns the description of a skill. The arguments are the first three of its four values, which improve with the
 * hero's breakthroughs.
 */
type Description = (a: number, b: number, c: number) => string;
type ValueIndex = 0 | 1 | 2 | 3;
/** The player's own hero, a companion, or any hero in a duel. */
export type FighterKind = 'hero' | 'companion' | 'duel';

export interface HeroSkill {
  /** Value of the field `type` in the skill table. */
  kind: number;
  text: Description;
  /** Whether the skill also works as a hero's second skill. */
  isPassive?: true;
  /** Index of the value that is a probability. `max` is its maximum: 1 for a fraction, 99 or 100 for a percentage. */
  chance?: { index: ValueIndex; max: 1 | 99 | 100 };
  /** Index of the value that must be an integer, such as a number of days. */
  integerValueIndex?: ValueIndex;
  /**
   * For each kind of fighter, the index of the percentage by which the skill also raises the melee and ranged attack.
   * Only applies to a hero's first skill.
   */
  raisesAttack?: Partial<Record<FighterKind, ValueIndex>>;
  /** Factor for area damage in duels, where heroes stand close together and can't avoid it. */
  areaDamageInDuel?: number;
  /** Factor for the duration of stuns in duels, where a long stun would weaken a team of six too much. */
  stunInDuel?: number;
  /**
   * Factors for the damage and health of summoned units in duels, where they attack without a pause and distract the
   * enemies.
   */
  summonsInDuel?: { damage: number; health?: number };
  /** Factor for all attacks in duels if this is the hero's first skill, to balance the skills against each other. */
  attackFactorInDuel?: number;
  /**
   * Makes the skill trigger automatically when a fighter of this kind appears. In duels, this applies to all fighters.
   * `skillId` is the id of the skill's row in the skill table.
   */
  autoCast?: { skillId: number; fightsAs: FighterKind };
}

const BUILDINGS: Readonly<Record<number, string>> = { 3: '食品工坊', 4: '交易所', 5: '弹药工坊', 6: '材料工坊' };

const percent = (n: number): string => (n > 0 ? `${n}%` : '');
/** Shows the percentage, or the absolute value if there is no percentage. */
const percentOrFlat = (a: number, b: number): string => percent(a) || (b > 0 ? String(b) : '');
/** Formats a chance from 0 to 1. */
const formatChance = (ratio: number): string => `${Math.round(ratio * 1000) / 10}%`;

/**
 * Probability of summoning minions, which is also shown in the skill's description. It replaces the value in the skill
 * table.
 */
export const MINION_CHANCE = 0.25;
/** Divisors that reduce the probability of two skills. A storm also stuns, and guns hit very often. */
export const STORM_CHANCE_DIVISOR = 2;
export const GUN_BLACK_HOLE_DIVISOR = 5;

/**
 * The skills of heroes. `content/heroes/skills.ts` contains their names and values, and `content/heroes/cast.ts`
 * assigns them to heroes. `views/units/attack/` contains their effects in a fight.
 */
export const HERO_SKILLS = {
  // Skills that are always active
  defence: { kind: 1, isPassive: true, attackFactorInDuel: 1.15, text: (a, b) => `防御增加${percentOrFlat(a, b)}` },
  attack: { kind: 2, isPassive: true, text: (a, b) => `近战和远程攻击力提升${percentOrFlat(a, b)}` },
  ranged: {
    kind: 3,
    isPassive: true,
    attackFactorInDuel: 1.08,
    text: (a, b) => `远程攻击力提升${percentOrFlat(a, b)}`,
  },
  weapon: {
    kind: 4,
    isPassive: true,
    attackFactorInDuel: 1.05,
    text: (a, b) => `${WEAPON_FAMILY_NAMES[a] ?? ''}武器伤害提升${percent(b)}`,
  },
  workshop: {
    kind: 5,
    isPassive: true,
    attackFactorInDuel: 1.15,
    text: (a, b) => `在${BUILDINGS[a] ?? ''}工作时,产出增加${percent(b)}`,
  },
  loot: { kind: 6, isPassive: true, attackFactorInDuel: 1.15, text: () => '探索有概率获得更多资源' },
  daysSurvived: {
    kind: 7,
    isPassive: true,
    integerValueIndex: 0,
    attackFactorInDuel: 0.7,
    text: (a, b, c) => `每生存${a}天,生命和攻击提升${b}%(最多提升${c}%)`,
  },
  weakness: { kind: 8, text: (a, b) => `战斗伤害降低${percentOrFlat(a, b)}` },
  bargain: { kind: 9, text: (a) => `拥有技能后商人商品价格减少${a}%` },
  killReward: { kind: 10, isPassive: true, attackFactorInDuel: 1.15, text: (a) => `击杀奖励增加${a}%` },

  // Skills that are used in a fight
  bomb: {
    kind: 11,
    integerValueIndex: 1,
    raisesAttack: { hero: 2, duel: 2 },
    text: () => '主动技，发射爆弹造成范围伤害(近战攻击力加成)',
  },
  roboticArm: {
    kind: 12,
    chance: { index: 1, max: 99 },
    attackFactorInDuel: 0.83,
    raisesAttack: { hero: 3, duel: 3 },
    text: (_, b) => `机甲会协同攻击,有${b}%概率触发机甲的特殊攻击`,
  },
  blast: {
    kind: 13,
    chance: { index: 1, max: 100 },
    areaDamageInDuel: 0.25,
    attackFactorInDuel: 0.93,
    raisesAttack: { companion: 0, duel: 0 },
    text: (_, b) => `攻击有${b}%概率造成爆炸范围伤害`,
  },
  minions: {
    kind: 14,
    chance: { index: 0, max: 1 },
    summonsInDuel: { damage: 0.1, health: 0.02 },
    attackFactorInDuel: 0.85,
    raisesAttack: { hero: 3, duel: 3 },
    text: () => `攻击有${formatChance(MINION_CHANCE)}概率召唤奴仆(持续5秒、上限5只、死亡爆炸)`,
  },
  blackFlame: {
    kind: 15,
    chance: { index: 0, max: 1 },
    attackFactorInDuel: 0.9,
    text: (a) => `使用狙击枪${formatChance(a)}概率射出黑炎弹，穿透所有敌人`,
  },
  shield: {
    kind: 16,
    attackFactorInDuel: 1.1,
    autoCast: { skillId: 51, fightsAs: 'companion' },
    text: () => '进入关卡，所有角色获得护盾（机器人防御加成）',
  },
  phantom: {
    kind: 17,
    summonsInDuel: { damage: 0.2 },
    attackFactorInDuel: 1.1,
    raisesAttack: { hero: 2 },
    autoCast: { skillId: 53, fightsAs: 'hero' },
    text: () => '释放幻影，会瞬移、近战、拔刀斩（近战攻击力加成）',
  },
  fireShell: {
    kind: 18,
    chance: { index: 0, max: 1 },
    areaDamageInDuel: 0.1,
    attackFactorInDuel: 0.88,
    text: (a) => `使用步枪${formatChance(a)}概率射出燃烧弹，造成范围伤害`,
  },
  sandstorm: {
    kind: 19,
    chance: { index: 0, max: 1 },
    areaDamageInDuel: 0.1,
    stunInDuel: 0.25,
    attackFactorInDuel: 0.86,
    text: (a) => `攻击${formatChance(a / STORM_CHANCE_DIVISOR)}概率产生风沙，造成伤害且眩晕丧尸`,
  },
  lightning: {
    kind: 20,
    chance: { index: 1, max: 1 },
    integerValueIndex: 2,
    attackFactorInDuel: 1.08,
    raisesAttack: { hero: 3 },
    text: (_, b) => `攻击${formatChance(b)}概率发动雷枪，从天上落下造成范围伤害`,
  },
  blackHole: {
    kind: 21,
    chance: { index: 0, max: 1 },
    attackFactorInDuel: 1.11,
    raisesAttack: { hero: 2 },
    text: (a) =>
      `近战攻击${formatChance(a)}（远程${formatChance(a / GUN_BLACK_HOLE_DIVISOR)}）概率生成黑洞，吸住敌人造成持续范围伤害`,
  },
  bats: {
    kind: 22,
    summonsInDuel: { damage: 0.05 },
    attackFactorInDuel: 1.2,
    raisesAttack: { hero: 2 },
    autoCast: { skillId: 60, fightsAs: 'hero' },
    text: () => '召唤免控的蝙蝠群，攻击主角回血（近战攻击力加成）',
  },
} as const satisfies Record<string, HeroSkill>;

export type HeroSkillName = keyof typeof HERO_SKILLS;
const SKILLS: readonly HeroSkill[] = Object.values(HERO_SKILLS);

export const heroSkillOf = (kind: number): HeroSkill | undefined => SKILLS.find((skill) => skill.kind === kind);

/** Returns the ids of all skills that trigger automatically for this kind of fighter. */
export const autoCastSkills = (fightsAs: FighterKind): number[] =>
  SKILLS.flatMap(({ autoCast }) =>
    autoCast && [autoCast.fightsAs, 'duel'].includes(fightsAs) ? [autoCast.skillId] : [],
  );
