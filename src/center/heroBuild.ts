import { defines, HERO_SKILLS, heroSkillOf, type FighterKind } from '../configs';
import type { RoleSkillEntry, SkillEntry } from '../libs/payloads';
import type { GD } from './GD';
import type { BonusTotals } from './gameTool/bonuses';
import type { GameTool } from './gameTool/GameTool';
import { GEAR_KINDS } from './gameTool/gearPieces';
import type { Bonus, RoleStats } from './gameTool/heroRules';
import type { LineupFighter } from './gameTool/lineups';
import type { PropSkills, NumbersBySkill, LaserAndWaveBonuses } from './gameTool/skills';
import { GEAR_FIELDS } from './hub/gear';
import type { CrystalBoard } from './record';

/** A weapon's table row, including the bonuses for its level. */
export type Weapon = ReturnType<GameTool['getWeaponInfoByLevel']>;
type Piece = readonly [type: number, level: number];

/** Everything that a hero's stats depend on: the hero's record and gear, and the bonuses of the team. */
export interface StatSources {
  fightsAs: FighterKind;
  id: number;
  level: number;
  curQuality: number;
  star: number;
  curUseSkin: number;
  breakNum: number;
  /**
   * Type and level of the melee weapon, gun, armour, belt, helmet and ornament, in this order. Type 0 means that the
   * slot is empty.
   */
  gear: readonly Piece[];
  chips: readonly number[];
  crystalBoard: CrystalBoard;
  suitSkills: readonly SkillEntry[];
  /** Bonuses of the team from carried cards, props and refining, in this order. */
  teamBonuses: readonly BonusTotals[];
  /** Bonuses from all owned cards, for melee attack, ranged attack, defence and health, in this order. */
  ownedCardStats: readonly number[];
  /** Attack bonus in percent from the skins that the player owns for this hero, worn or not. */
  skinAttackPercent: number;
  title: number;
  day: number;
}

/** A hero's stats, weapons and skills at the start of a fight. */
export interface HeroBuild {
  /** The hero's stats. `hp` is the maximum health. */
  stats: RoleStats;
  mWeaponInfo: Weapon;
  lrWeaponInfo: Weapon;
  /** Fraction by which the skill "hArmor" reduces the damage of a hit. */
  reduceInjuries: number;
  skills: SkillEntry[];
  laserAndWaveBonuses: LaserAndWaveBonuses;
  numbersBySkill: NumbersBySkill;
  propSkills: PropSkills;
  /** The hero's own unlocked skills in order, with their values for the current breakthrough. */
  ownSkills: (RoleSkillEntry & { id: number; isPrimary: boolean })[];
}

/** Stats that gear can increase. Each piece increases only a few of them. */
type Stat = 'mAtk' | 'lrAtk' | 'def' | 'hp' | 'moveSpeed' | 'crit' | 'critDamage' | 'dodge' | 'workBuff';

/** Number of points for each cell of a crystal, by the crystal's quality. */
const POINTS_BY_QUALITY = [0, 2, 3, 5, 8, 15, 30];
const POINT_SCALE = 1000;
/**
 * Percentage by which a full crystal board increases the damage that the hero deals and reduces the damage that he
 * takes, by the board's tier.
 */
const CRYSTAL_BONUS = [0, 6, 12, 25];

/** Collects the inputs for a hero's stats. `hero` is the hero's record. To try on gear, pass a modified copy. */
export function statSourcesOf(gd: GD, uid: number, hero = gd.heroOf(uid)): StatSources {
  const { netData, gameTool } = gd;
  return {
    ...hero,
    fightsAs: uid ? 'companion' : 'hero',
    gear: gameTool.getWornPieces(hero).map((piece): Piece => [piece?.type ?? 0, piece?.level ?? 1]),
    chips: [hero.slug1, hero.slug2].map((key) => netData.slugsBag[key]?.type ?? 0),
    crystalBoard:
      [hero.crystalBag, hero.crystalBag2, hero.crystalBag3][hero.curSelectCrystalBag - 1] ?? hero.crystalBag,
    suitSkills: gameTool.getSuitSkillByRole(uid, hero),
    teamBonuses: [gameTool.allCardEquipInfo, gameTool.allPropEquipInfo, gameTool.allRefineInfo],
    ownedCardStats: gameTool.zombCardGetInfo,
    skinAttackPercent: gameTool.getSkinAttackPercent(hero.id, netData.roleSkinBag),
    title: netData.curUseRoleTitle,
    day: Math.floor(netData.surviveDay),
  };
}

/**
 * Collects the inputs for the stats of a hero in an uploaded team. Cards, props and refining are those of the uploaded
 * team, not the player's current ones. For the player's own team, the current title is used.
 */
export function fighterStatSources(gd: GD, fighter: LineupFighter, side: 'own' | 'rival'): StatSources {
  const isRival = side === 'rival';
  const { gameTool, mgr_table, netData } = gd;
  const { crystalBag, crystalBag2, crystalBag3 } = fighter;
  const lineup = isRival ? gameTool.pvpRivalInfo?.data : gameTool.pvpOwnInfo;
  const title = isRival ? (lineup?.title ?? Number(gameTool.pvpRivalInfo?.roleTitle)) : netData.curUseRoleTitle;
  return {
    ...fighter,
    fightsAs: 'duel',
    star: fighter.curStar,
    gear: GEAR_KINDS.map((kind): Piece => {
      const [type, level] = fighter[GEAR_FIELDS[kind]];
      return [type, type ? level : 1];
    }),
    chips: [fighter.slug1, fighter.slug2],
    crystalBoard: [crystalBag, crystalBag2, crystalBag3][fighter.curSelectCrystalBag - 1] ?? crystalBag,
    suitSkills: gameTool.getPvPSuitSkillByRole(fighter),
    teamBonuses: isRival
      ? [gameTool.allPvPCardEquipInfo, gameTool.allPvPPropEquipInfo, gameTool.allPvPRefineInfo]
      : [gameTool.allPvPOwnCardEquipInfo, gameTool.allPvPOwnPropEquipInfo, gameTool.allPvPOwnRefineInfo],
    ownedCardStats: lineup?.zombCardGetInfo ?? [0, 0, 0, 0],
    skinAttackPercent: fighter.curSkinAdd,
    title: title in mgr_table.getT_roleTitleConfig() ? title : 0,
    day: lineup?.survivalDay ?? 1,
  };
}

/**
 * Returns the points of a crystal board for health, defence, ranged attack and melee attack. Each point increases the
 * stat by a thousandth. A full board doubles the points.
 */
export function crystalPoints({
  equipCrystal,
  isFullCharge,
}: Pick<CrystalBoard, 'equipCrystal' | 'isFullCharge'>): number[] {
  const points = [0, 0, 0, 0];
  for (const { quality, crystalDt } of equipCrystal) {
    for (const { attribute } of crystalDt) points[attribute - 1] += POINTS_BY_QUALITY[quality] * (isFullCharge ? 2 : 1);
  }
  return points;
}

/** Returns the tier of a crystal board: 1 to 3 for a full board with a high enough level, otherwise 0. */
export function crystalTier({ isFullCharge, level }: CrystalBoard): number {
  const { crystalLevel1, crystalLevel2, crystalLevel3 } = defines;
  return isFullCharge
    ? [crystalLevel1, crystalLevel2, crystalLevel3].filter((minLevel) => level >= minLevel).length
    : 0;
}
export const crystalBoardPercent = (board: CrystalBoard): number => CRYSTAL_BONUS[crystalTier(board)];

type RaisedStat = 'mAtk' | 'lrAtk' | 'def' | 'hp';
const ATTACKS = ['mAtk', 'lrAtk'] as const;

/**
 * Returns the stats that one of the hero's own skills increases, and the increase as a percentage and as points.
 * `values` starts with the skill's id. Some combat skills also increase attack, but only for certain kinds of fighters
 * and only as the hero's first skill. For the second skill, `fightsAs` is null.
 */
export function raisedBySkill(
  { gameTool }: GD,
  type: number,
  values: readonly number[],
  day: number,
  fightsAs: FighterKind | null,
): [stats: readonly RaisedStat[], percent: number, points: number] {
  const [, s1, s2, s3] = values;
  if (type === HERO_SKILLS.defence.kind) return [['def'], s1, s2];
  if (type === HERO_SKILLS.attack.kind) return [ATTACKS, s1, s2];
  if (type === HERO_SKILLS.ranged.kind) return [['lrAtk'], s1, s2];
  if (type === HERO_SKILLS.daysSurvived.kind)
    return [['hp', ...ATTACKS], gameTool.getPvPBuffNumByDay(day, s1, s2, s3), 0];
  const index = fightsAs && heroSkillOf(type)?.raisesAttack?.[fightsAs];
  return [ATTACKS, typeof index === 'number' ? values[1 + index] : 0, 0];
}

/** Adds a percentage and a number of points to each of the bonuses. */
function addBonus([percent, flat]: readonly number[], ...targets: Bonus[]): void {
  for (const one of targets) {
    one[0] += percent;
    one[1] += flat;
  }
}

const SUMMED_STATS = ['mAtk', 'lrAtk', 'crit', 'critDamage', 'hp', 'def', 'dodge'] as const;
type Sums = Record<(typeof SUMMED_STATS)[number], Bonus>;

/** Adds up the bonuses from skills, cards, props, refining and skins. */
function sumsOf(sources: StatSources, bonus: (skill: string) => Bonus): Sums {
  const sums = Object.fromEntries(SUMMED_STATS.map((stat) => [stat, bonus(stat)])) as Sums;
  const { mAtk, lrAtk, hp, def } = sums;
  addBonus(bonus('allAtk'), mAtk, lrAtk);
  for (const sum of sources.teamBonuses) {
    for (const stat of SUMMED_STATS) addBonus([0, sum[stat]], sums[stat]);
    addBonus([sum.mAtkB, 0], mAtk);
    addBonus([sum.lrAtkB, 0], lrAtk);
    addBonus([sum.defB, 0], def);
    addBonus([sum.hpB, 0], hp);
  }
  [mAtk, lrAtk, def, hp].forEach((one, i) => (one[1] += sources.ownedCardStats[i]));
  addBonus([sources.skinAttackPercent, 0], mAtk, lrAtk);
  return sums;
}

/** Returns the hero's own unlocked skills, and adds their bonuses to `sums`. */
function openSkills(
  gd: GD,
  { fightsAs, curQuality, breakNum, day }: StatSources,
  ids: readonly number[],
  sums: Sums,
): HeroBuild['ownSkills'] {
  return ids.slice(0, 2).flatMap((id, slot) => {
    const { type, unLockQua, skillStr } = gd.mgr_table.getT_roleSkillConfig()[id];
    if (unLockQua > curQuality) return [];
    const values = skillStr[breakNum].split('_').map(Number);
    const [, sB, sG, sO] = values;
    const [stats, ...more] = raisedBySkill(gd, type, values, day, slot ? null : fightsAs);
    addBonus(more, ...stats.map((stat) => sums[stat]));
    return [{ id, isPrimary: !slot, skillType: type, sB, sG, sO }];
  });
}

/**
 * Calculates a hero's stats, weapons and skills for a fight. Points are added first, then percentages, then crystals.
 * Values aren't rounded, and the hero's record isn't changed.
 */
export function computeHeroStats(gd: GD, sources: StatSources): HeroBuild {
  const { gameTool, mgr_table } = gd;
  const base = gameTool.getRoleInfoByLevelAndStar(
    sources.id,
    sources.level,
    sources.curQuality,
    sources.star,
    sources.curUseSkin,
  );
  const [melee, gun, armor, belt, helmet, ornament] = sources.gear;
  const meleeRow = gameTool.getWeaponInfoByLevel(...melee);
  const gunRow = gameTool.getWeaponInfoByLevel(...gun);
  const beltRow = gameTool.getBeltInfoByLevel(...belt);
  const ornamentRow = gameTool.getOrnamentInfoByLevel(...ornament);
  const worn = [
    ...[
      meleeRow,
      gunRow,
      gameTool.getArmorInfoByLevel(...armor),
      beltRow,
      gameTool.getHelmetInfoByLevel(...helmet),
      ornamentRow,
    ],
    ...sources.chips.map((type) => mgr_table.getT_slugInfoConfig()[type]),
  ];

  const [cards, props, refining] = sources.teamBonuses;
  const merged = gameTool.getAllSkillBuffDt([
    ...worn.map(({ eMode, quality }) => gameTool.getCurSkillNum(eMode, quality)),
    cards.skillList,
    sources.suitSkills,
    props.skillList,
    refining.skillList,
  ]);
  const bonus = (skill: string): Bonus => gameTool.getSkillNumBuff(skill, merged);
  const sums = sumsOf(sources, bonus);
  // Amplifiers must not affect the stats, so they are applied only after the stat bonuses have been added up.
  const [slowPercent, armorPercent] = bonus('hArmor');
  const [skills, laserAndWaveBonuses] = gameTool.getSkillRatioBuff(merged);
  const numbersBySkill = gameTool.getAllSkillIsNeed(skills);
  const ownSkills = openSkills(gd, sources, base.skillList, sums);
  const { mAtk, lrAtk, crit, critDamage, hp, def, dodge } = sums;
  if (sources.title) {
    const { addBuff } = mgr_table.getT_roleTitleConfig()[sources.title];
    gameTool.getCurAddBuffByRoleTitle(addBuff, mAtk, lrAtk, crit, critDamage, def, dodge);
  }

  const [hpPoints, defPoints, gunPoints, meleePoints] = crystalPoints(sources.crystalBoard);
  const pieces = worn as readonly Partial<Record<Stat, number>>[];
  const total = (flat: number, stat: Stat, [percent, more]: Bonus, points = 0): number =>
    pieces.reduce((sum, piece) => sum + (piece[stat] ?? 0), flat + more) *
    (1 + Math.max(percent, 0) / 100) *
    (1 + points / POINT_SCALE);
  const stats: RoleStats = {
    ...base,
    atk1: total(base.atk1 + meleeRow.atk, 'mAtk', mAtk, meleePoints),
    atk2: total(base.atk2 + gunRow.atk, 'lrAtk', lrAtk, gunPoints),
    def: total(base.def, 'def', def, defPoints),
    hp: total(base.hp, 'hp', hp, hpPoints),
    speed: total(base.speed, 'moveSpeed', [0, 0]) * (1 - slowPercent / 100),
    crit: total(base.crit, 'crit', crit),
    critDamage: total(base.critDamage, 'critDamage', critDamage),
    dodge: total(base.dodge, 'dodge', dodge),
    work: total(base.work, 'workBuff', bonus('work')),
  };

  gunRow.atkRange += beltRow.atkRange + ornamentRow.atkRange;
  gunRow.cost = Math.max(gunRow.cost - ornamentRow.subCost, 1);
  for (const weapon of [meleeRow, gunRow]) {
    const faster = gameTool.getModCommonUp(weapon.eMode, numbersBySkill.modAtkSpeed);
    if (faster > 0) weapon.atkSpeed /= 1 + faster / 100;
  }
  return {
    stats,
    mWeaponInfo: meleeRow,
    lrWeaponInfo: gunRow,
    reduceInjuries: armorPercent / 100,
    skills,
    laserAndWaveBonuses,
    numbersBySkill,
    propSkills: gameTool.getPropSkillIsNeed(skills),
    ownSkills,
  };
}
