import { WEAPON_KINDS } from './weaponKinds';

/** Three values, which grow with the hero's breakthroughs; what they mean stands with each skill. */
type Text = (a: number, b: number, c: number) => string;
type ValueIndex = 0 | 1 | 2 | 3;
type Side = 'hero' | 'companion' | 'duel';

export interface HeroSkill {
  /** As tables name it. */
  kind: number;
  text: Text;
  /** Works from a hero's second place, too. */
  isPassive?: true;
  /** The value that is its chance, and the most that may be: 1 for shares, 100 for percents. */
  chance?: { index: ValueIndex; max: 1 | 99 | 100 };
  /** A value that is counted, not measured. */
  wholeValue?: ValueIndex;
  /** On that side the first skill also raises both attacks, by so many percent as this value says. */
  raisesAttack?: Partial<Record<Side, ValueIndex>>;
  /** In a duel all stand close together and can't run: so much is left there of what it does to those around. */
  aroundInDuel?: number;
  /** The same of its stun, which would keep one of six out of the fight. */
  stunInDuel?: number;
  /** Whoever comes at its call strikes without a pause and draws fire: so much is left there of his hits, and of his health. */
  summonsInDuel?: { damage: number; health?: number };
  /**
   * In a duel some skills do less than on the street, some nothing, and others all that they can: whoever has it as his
   * first one strikes so many times as hard there.
   */
  attackInDuel?: number;
  /** It acts by itself as soon as its side has come, when it has this row of the skill table; in duels all of them do. */
  autoCast?: { row: number; side: Side };
}

const BUILDINGS: Readonly<Record<number, string>> = { 3: '食品工坊', 4: '交易所', 5: '弹药工坊', 6: '材料工坊' };

const percent = (n: number): string => (n > 0 ? `${n}%` : '');
/** Without a percent the flat value is shown. */
const either = (a: number, b: number): string => percent(a) || (b > 0 ? String(b) : '');
/** A chance from 0 to 1. */
const chance = (ratio: number): string => `${Math.round(ratio * 1000) / 10}%`;

/** Minions come as often as their text promises, whatever stands in the table. */
export const MINION_CHANCE = 0.25;
/** Some skills come so many times more seldom than their value says: a storm stuns, and guns are quick. */
export const STORM_CHANCE_DIVISOR = 2;
export const GUN_HOLE_CHANCE_DIVISOR = 5;

/**
 * What heroes can do. Names, values and who has which stand in `content/heroes/skills.ts`; what one looks like in a fight,
 * in `views/units/attack/`.
 */
export const HERO_SKILLS = {
  // Always
  defence: { kind: 1, isPassive: true, attackInDuel: 1.15, text: (a, b) => `防御增加${either(a, b)}` },
  attack: { kind: 2, isPassive: true, text: (a, b) => `近战和远程攻击力提升${either(a, b)}` },
  ranged: { kind: 3, isPassive: true, attackInDuel: 1.08, text: (a, b) => `远程攻击力提升${either(a, b)}` },
  weapon: {
    kind: 4,
    isPassive: true,
    attackInDuel: 1.05,
    text: (a, b) => `${WEAPON_KINDS[a] ?? ''}武器伤害提升${percent(b)}`,
  },
  workshop: {
    kind: 5,
    isPassive: true,
    attackInDuel: 1.15,
    text: (a, b) => `在${BUILDINGS[a] ?? ''}工作时,产出增加${percent(b)}`,
  },
  loot: { kind: 6, isPassive: true, attackInDuel: 1.15, text: () => '探索有概率获得更多资源' },
  growth: {
    kind: 7,
    isPassive: true,
    wholeValue: 0,
    attackInDuel: 0.7,
    text: (a, b, c) => `每生存${a}天,生命和攻击提升${b}%(最多提升${c}%)`,
  },
  weakness: { kind: 8, text: (a, b) => `战斗伤害降低${either(a, b)}` },
  bargain: { kind: 9, text: (a) => `拥有技能后商人商品价格减少${a}%` },
  killReward: { kind: 10, isPassive: true, attackInDuel: 1.15, text: (a) => `击杀奖励增加${a}%` },

  // In a fight
  bomb: {
    kind: 11,
    wholeValue: 1,
    raisesAttack: { hero: 2, duel: 2 },
    text: () => '主动技，发射爆弹造成范围伤害(近战攻击力加成)',
  },
  steelArm: {
    kind: 12,
    chance: { index: 1, max: 99 },
    attackInDuel: 0.92,
    raisesAttack: { hero: 3, duel: 3 },
    text: (_, b) => `机甲会协同攻击,有${b}%概率触发机甲的特殊攻击`,
  },
  blast: {
    kind: 13,
    chance: { index: 1, max: 100 },
    aroundInDuel: 0.25,
    attackInDuel: 0.93,
    raisesAttack: { companion: 0, duel: 0 },
    text: (_, b) => `攻击有${b}%概率造成爆炸范围伤害`,
  },
  minions: {
    kind: 14,
    chance: { index: 0, max: 1 },
    summonsInDuel: { damage: 0.1, health: 0.02 },
    attackInDuel: 0.76,
    raisesAttack: { hero: 3, duel: 3 },
    text: () => `攻击有${chance(MINION_CHANCE)}概率召唤奴仆(持续5秒、上限5只、死亡爆炸)`,
  },
  blackFlame: {
    kind: 15,
    chance: { index: 0, max: 1 },
    attackInDuel: 0.9,
    text: (a) => `使用狙击枪${chance(a)}概率射出黑炎弹，穿透所有敌人`,
  },
  shield: {
    kind: 16,
    attackInDuel: 1.1,
    autoCast: { row: 51, side: 'companion' },
    text: () => '进入关卡，所有角色获得护盾（机器人防御加成）',
  },
  phantom: {
    kind: 17,
    summonsInDuel: { damage: 0.3 },
    raisesAttack: { hero: 2 },
    autoCast: { row: 53, side: 'hero' },
    text: () => '释放幻影，会瞬移、近战、拔刀斩（近战攻击力加成）',
  },
  fireShell: {
    kind: 18,
    chance: { index: 0, max: 1 },
    aroundInDuel: 0.1,
    attackInDuel: 0.88,
    text: (a) => `使用步枪${chance(a)}概率射出燃烧弹，造成范围伤害`,
  },
  sandstorm: {
    kind: 19,
    chance: { index: 0, max: 1 },
    aroundInDuel: 0.1,
    stunInDuel: 0.25,
    attackInDuel: 0.86,
    text: (a) => `攻击${chance(a / STORM_CHANCE_DIVISOR)}概率产生风沙，造成伤害且眩晕丧尸`,
  },
  lightning: {
    kind: 20,
    chance: { index: 1, max: 1 },
    wholeValue: 2,
    attackInDuel: 1.18,
    raisesAttack: { hero: 3 },
    text: (_, b) => `攻击${chance(b)}概率发动雷枪，从天上落下造成范围伤害`,
  },
  blackHole: {
    kind: 21,
    chance: { index: 0, max: 1 },
    attackInDuel: 1.26,
    raisesAttack: { hero: 2 },
    text: (a) =>
      `近战攻击${chance(a)}（远程${chance(a / GUN_HOLE_CHANCE_DIVISOR)}）概率生成黑洞，吸住敌人造成持续范围伤害`,
  },
  bats: {
    kind: 22,
    summonsInDuel: { damage: 0.1 },
    raisesAttack: { hero: 2 },
    autoCast: { row: 60, side: 'hero' },
    text: () => '召唤免控的蝙蝠群，攻击主角回血（近战攻击力加成）',
  },
} as const satisfies Record<string, HeroSkill>;

export type HeroSkillName = keyof typeof HERO_SKILLS;
const ALL: readonly HeroSkill[] = Object.values(HERO_SKILLS);

export const heroSkillOf = (kind: number): HeroSkill | undefined => ALL.find((skill) => skill.kind === kind);

/** Which value of a skill's text, counted from its number, raises both attacks on that side, by the skill's kind. */
export const attackBonusIndex = (side: Side): Readonly<Partial<Record<number, number>>> =>
  Object.fromEntries(
    ALL.flatMap(({ kind, raisesAttack }) => {
      const index = raisesAttack?.[side];
      return index === undefined ? [] : [[kind, 1 + index]];
    }),
  );
/** Rows of the skills that act by themselves on that side. */
export const autoCastSkills = (side: Side): number[] =>
  ALL.flatMap(({ autoCast }) => (autoCast && [autoCast.side, 'duel'].includes(side) ? [autoCast.row] : []));
