import { defines, WEAPON_FAMILY_NAMES } from '../../configs';

/** Returns the description of a skill. The arguments are the numbers from its text "id_n_s_a". */
type Line = (n: number, s: number, a: number) => string;

/**
 * How entries of the same skill from several sources are combined:
 * - `sum`: adds up the numbers.
 * - `best`: keeps the highest chance and the highest value.
 * - `byWeapon`: adds up the values for each weapon family.
 * - `each`: keeps all entries separate, each with its own roll.
 * - `keepProp`: like `each`, but also keeps the source prop.
 * - `keepThird`: like `each`, but also keeps the third number.
 * - `raisesChance`, `raisesPower`, `raisesBoth`: adds up the bonuses to another skill (see `amplifiers`).
 */
type Merge =
  'sum' | 'best' | 'byWeapon' | 'each' | 'keepProp' | 'keepThird' | 'raisesChance' | 'raisesPower' | 'raisesBoth';

export interface Skill {
  merge: Merge;
  line?: Line;
  /** A shorter description for the page of the prop. */
  shortLine?: Line;
  /**
   * Describes the skills that strengthen this skill. They refer to it by `code`. An amplifier without a description
   * here has no effect.
   */
  amplifiers?: {
    code: number;
    /** Description of "skillRatioBuff", which raises the first number. */
    raisesChance?: (n: number) => string;
    /** Description of "powerBuff", which raises the second number. For "lArmor", it raises the first one. */
    raisesPower?: (s: number) => string;
    /**
     * Description of "skillAllBuff", which raises both numbers, regardless of the skill's source. For laser beams and
     * sword waves, the second bonus shortens the charging time or extends the range instead (`LaserAndWaveBonuses`).
     */
    raisesBoth?: (chance: number, effect: number) => string;
    /** Whether only the first entry of the skill is strengthened. */
    once?: boolean;
  };
}

const weapon = (family: number): string => WEAPON_FAMILY_NAMES[family] ?? '';

/** Formats 0.07 as "7%", without floating-point noise. */
const percent = (ratio: number): string => `${Number((100 * ratio).toFixed(6))}%`;

/** "+n%", or "+s" when n is 0. */
const plus =
  (stat: string): Line =>
  (n, s) =>
    n > 0 ? `${stat}+${n}%。` : s > 0 ? `${stat}+${s}。` : '';
/** "xn%" for a relative change, or "+s" points if n is 0. */
const rate =
  (stat: string, points = (s: number) => `${s}%`): Line =>
  (n, s) =>
    n > 0 ? `${stat}x${n}%。` : s > 0 ? `${stat}+${points(s)}。` : '';

/** Every skill of gear, suits, chips, cards, props and refining, grouped by when it takes effect. */
export const SKILLS: Readonly<Record<string, Skill>> = {
  // Always active: n percent and s points on top of a stat
  mAtk: { merge: 'sum', line: plus('近战攻击') },
  lrAtk: { merge: 'sum', line: plus('远程攻击') },
  allAtk: { merge: 'sum', line: plus('近战、远程攻击') },
  hp: { merge: 'sum', line: plus('生命') },
  def: { merge: 'sum', line: plus('防御') },
  crit: { merge: 'sum', line: rate('暴击率') },
  critDamage: { merge: 'sum', line: rate('暴击伤害', percent) },
  dodge: { merge: 'sum', line: rate('闪避率') },
  work: { merge: 'sum', line: rate('工作效率') },
  atkSpeed: { merge: 'sum' },
  /** Bonus to all damage, in percent. */
  hurtAdd: { merge: 'sum' },
  ignoreDef: { merge: 'sum' },
  /** Bonus to damage against stunned targets, in percent. */
  vertigoHurtAdd: { merge: 'sum' },
  /** Bonus to the healing of bandages, in percent. */
  replyAdd: { merge: 'sum' },
  /** Reduction of damage from everything except shots, in percent. `lrAtkReduce` reduces damage from shots. */
  mAtkReduce: { merge: 'sum' },
  lrAtkReduce: { merge: 'sum' },
  /** Amplifiers have no effect on this skill, because it is read before they are applied. */
  hArmor: {
    merge: 'sum',
    line: (n, s) => (n <= 0 ? `获得全伤害减免${s}%。` : `移速减少${n}%,伤害减免${s}%。`),
    amplifiers: { code: 13, raisesPower: (s) => `强化头盔全伤害减免技能比例+${s}%。` },
  },
  modAtk: {
    merge: 'byWeapon',
    line: (n, s) => `使用${weapon(n)}武器伤害提升${s > 0 ? `${s}%` : ''}`,
    shortLine: (n, s) => `${weapon(n)}伤害+${s > 0 ? `${s}%` : ''}`,
  },
  modAtkSpeed: { merge: 'byWeapon', line: (n, s) => `${weapon(n)}武器攻速提升${s}%` },

  // Attacks with any weapon
  noMiss: { merge: 'each', line: (n) => (n >= 100 ? '必中' : n > 0 ? `${n}%的概率必中。` : '') },
  atkGiddy: {
    merge: 'each',
    line: (n, s) => `攻击时有${n}%概率眩晕敌人${s}秒。(近战概率更高)`,
    amplifiers: { code: 29, raisesBoth: (n, s) => `强化眩晕触发技能概率+${n}%,时间+${s}秒。` },
  },
  modAtkGiddy: { merge: 'keepThird', line: (n, s, a) => `使用${weapon(n)}有${s}%概率眩晕敌人${a}秒。` },
  bleeding: {
    merge: 'keepProp',
    line: (n, s) => `攻击${n}%概率使敌人流血，每秒造成伤害，持续${s}秒。`,
    amplifiers: { code: 41, raisesChance: (n) => `流血概率增加${n}%。`, raisesPower: (s) => `持续时间增加${s}秒。` },
  },
  harvest: {
    merge: 'keepProp',
    line: (n, s) => `攻击${n}%概率收割血量低于${s}%的丧尸（非boss）。`,
    amplifiers: {
      code: 42,
      raisesChance: (n) => `收割触发概率增加${n}%。`,
      raisesPower: (s) => `提升收割${s}%触发血量。`,
    },
  },
  thunderbolt: {
    merge: 'keepProp',
    line: (n, s) => `主角战斗时，${n}%概率降下${s}道光束，造成范围伤害。`,
    amplifiers: { code: 40, raisesChance: (n) => `光束概率增加${n}%。`, raisesPower: (s) => `光束数量增加${s}道。` },
  },
  /** `n` is the bonus to damage against bosses. `s` is the reduction of damage from bosses. */
  aniBook: {
    merge: 'keepProp',
    line: (n, s) => `对BOSS伤害提升${n}%，BOSS造成伤害降低${s}%。`,
    amplifiers: {
      code: 44,
      raisesChance: (n) => `对BOSS的伤害提升${n}%。`,
      raisesPower: (s) => `BOSS造成的伤害降低${s}%。`,
    },
  },

  // Melee attacks
  mSecKill: {
    merge: 'each',
    line: (n) => `近战攻击有${n}%概率秒杀敌人。(无法秒杀boss)`,
    amplifiers: { code: 15, raisesChance: (n) => `强化刀类秒杀技能概率+${n}%。` },
  },
  mDoubleHit: {
    merge: 'each',
    line: (n, s) => `近战有${n}%概率额外造成${s}次伤害。`,
    amplifiers: {
      code: 25,
      raisesChance: (n) => `强化近战造成多次伤害技能概率+${n}%。`,
      raisesPower: (s) => `强化近战触发多次伤害时,次数+${s}`,
    },
  },
  suckBlood: {
    merge: 'each',
    line: (n, s) => `近战有${n}%概率吸血(伤害的${percent(s)})。`,
    amplifiers: { code: 22, raisesBoth: (n, s) => `强化近战吸血技能概率+${n}%,吸血量+${percent(s)}。` },
  },
  swordQi: {
    merge: 'best',
    line: (n) => `攻击有${n}%概率发出剑气。`,
    amplifiers: {
      code: 19,
      raisesChance: (n) => `强化发出剑气技能概率+${n}%。`,
      raisesBoth: (n, s) => `强化发出剑气技能概率+${n}%,距离+${s}倍。`,
      once: true,
    },
  },

  // Shots
  subBullet: {
    merge: 'each',
    line: (n, s) => (n > 0 ? `${n}%的概率减少${s}子弹消耗。` : ''),
    amplifiers: { code: 9, raisesChance: (n) => `强化步枪子弹消耗减少技能概率+${n}%。` },
  },
  passT: {
    merge: 'each',
    line: (n, s) => (n >= 100 ? `子弹额外穿透${s}敌人。` : n > 0 ? `子弹${n}%的概率额外穿透${s}敌人。` : ''),
    amplifiers: {
      code: 11,
      raisesChance: (n) => `强化子弹穿透技能概率+${n}%。`,
      raisesPower: (s) => `子弹额外多穿透${s}个敌人`,
    },
  },
  doubleHit: { merge: 'each', line: (n, s) => `子弹有${n}%概率额外造成${s}次伤害。` },
  lrSuckBlood: { merge: 'each', line: (n, s) => `枪械有${n}%概率吸血(伤害的${percent(s)})。` },
  fireB: { merge: 'each', line: (_, s) => `攻击在地上形成持续${s}秒的火海。` },
  laserBullet: {
    merge: 'best',
    line: (n) => `射击有${n}%概率射出激光。`,
    amplifiers: {
      code: 17,
      raisesChance: (n) => `强化激光发射技能概率+${n}%。`,
      raisesBoth: (n, s) => `强化激光发射技能概率+${n}%,蓄力时间-${percent(s)}。`,
    },
  },
  shrapnelB: {
    merge: 'best',
    line: (n, s) => `射击有${n}%概率额外射出${s}发子弹。`,
    amplifiers: {
      code: 23,
      raisesChance: (n) => `强化霰弹枪技能，额外子弹概率+${n}%。`,
      raisesPower: (s) => `强化霰弹枪技能，额外子弹数量+${s}。`,
    },
  },

  // When the hero is hit
  /** The first number is a percentage of health, not a chance. */
  lArmor: {
    merge: 'each',
    line: (n, s) => `血量少于${n}%时,闪避率提升${s}%。`,
    amplifiers: { code: 14, raisesPower: (s) => `强化护目镜触发闪避的血量比例+${s}%。` },
  },
  lrAtkNohurt: {
    merge: 'keepProp',
    line: (n) => `${n}%概率格挡丧尸的远程攻击。`,
    amplifiers: { code: 39, raisesChance: (n) => `格挡概率增加${n}%。` },
  },
  invincible: {
    merge: 'each',
    line: (n, s) => `受击时有${n}%概率无敌${s}秒。`,
    amplifiers: {
      code: 20,
      raisesChance: (n) => `强化无敌触发技能概率+${n}%。`,
      raisesBoth: (n, s) => `强化无敌触发技能概率+${n}%,时间+${s}秒。`,
    },
  },
  rageBuff: {
    merge: 'each',
    line: (n, s) => `受击时有${n}%概率狂暴,伤害提升${percent(s)},持续${defines.rageBuffTime}秒。`,
    amplifiers: {
      code: 21,
      raisesChance: (n) => `强化狂暴触发技能概率+${n}%。`,
      raisesBoth: (n, s) => `强化狂暴触发技能概率+${n}%,伤害+${percent(s)}。`,
      once: true,
    },
  },
  thorns: {
    merge: 'each',
    line: (n, s) => `受击时有${n}%概率反弹${s}倍的伤害。`,
    amplifiers: { code: 30, raisesBoth: (n, s) => `强化反伤触发技能概率+${n}%,倍率+${s}倍。` },
  },
  hitInjuryReduction: {
    merge: 'each',
    line: (n, s) => `受伤时有${n}%概率减伤${percent(s)}。`,
    amplifiers: {
      code: 27,
      raisesChance: (n) => `强化受伤时减伤技能概率+${n}%。`,
      raisesPower: (s) => `强化受伤时减伤技能比例+${percent(s)}。`,
    },
  },
  hitAddHp: {
    merge: 'each',
    line: (n, s) => `受伤时有${n}%概率恢复${percent(s)}血量。`,
    amplifiers: {
      code: 26,
      raisesChance: (n) => `强化受伤恢复血量技能概率+${n}%。`,
      raisesPower: (s) => `强化受伤恢复技能血量+${percent(s)}。`,
    },
  },

  // Kills, bandages, deaths and the first seconds of a run
  killAddHp: { merge: 'keepThird', line: (n, s) => `杀怪有${n}%概率恢复${percent(s)}的血量。` },
  useBandage: { merge: 'keepThird', line: (n, s) => `使用绷带有${n}%概率${s + 1}倍回血。` },
  firstAid: {
    merge: 'keepProp',
    line: (n, s) => `伙伴阵亡时，复活并恢复${s}%的血量（生效${n}次）。`,
    amplifiers: {
      code: 38,
      raisesChance: (n) => `强化急救技能，额外免疫死亡次数+${n}。`,
      raisesPower: (s) => `强化急救技能，额外恢复血量百分比+${s}。`,
    },
  },
  speed: {
    merge: 'keepProp',
    line: (n, s) => `开局所有角色移速提升${n}%，持续${s}秒。`,
    amplifiers: { code: 43, raisesChance: (n) => `移速提升增加${n}%。`, raisesPower: (s) => `持续时间增加${s}秒。` },
  },

  // Skills that strengthen another skill, given by its code
  skillRatioBuff: { merge: 'raisesChance', line: (n, code) => strengthened(code)?.raisesChance?.(n) ?? '' },
  powerBuff: { merge: 'raisesPower', line: (code, s) => strengthened(code)?.raisesPower?.(s) ?? '' },
  skillAllBuff: { merge: 'raisesBoth', line: (code, s, a) => strengthened(code)?.raisesBoth?.(s, a) ?? '' },
};

const CODES = new Map(Object.entries(SKILLS).map(([id, { amplifiers }]) => [amplifiers?.code ?? 0, id]));

/** Id of the skill with this amplifier code. */
export const skillOfCode = (code: number): string | undefined => (code ? CODES.get(code) : undefined);

function strengthened(code: number): Skill['amplifiers'] {
  return SKILLS[skillOfCode(code) ?? '']?.amplifiers;
}
