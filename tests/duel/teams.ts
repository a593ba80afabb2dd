/*
 * Builds line-ups for duel tests in three ways. `randomTeam` rolls a whole team from the game's
 * tables, with `randomFighter` for its heroes; `plainTeam` copies the game's `pvpCopyRole` and
 * swaps in the given heroes; `campTeam` borrows fighters and weapons from the bot teams of a given
 * day. Random choices go through the `Random` passed in, so the order and number of draws decide
 * the result: adding or moving a draw changes the teams that existing seeds give.
 */
import { BOT_COUNT, botTeam } from '../../services/ladder/bots';
import type { GD } from '../../src/center/GD';
import { GEAR_KINDS } from '../../src/center/gameTool/gearPieces';
import type { Piece, PvpLineup, LineupFighter } from '../../src/center/gameTool/lineups';
import { GEAR_FIELDS } from '../../src/center/hub/gear';
import { emptyFormation, type CrystalBoard } from '../../src/center/record';
import { GROWTH_LIMITS, type HeroGrowth } from '../../src/center/record/fitToTables';
import { defines } from '../../src/configs';

/** A seeded random number generator, so that the same seed always creates the same team. */
export type Random = () => number;

/**
 * Gives a whole number from 0 to n - 1, provided that `random` stays below 1.
 */
const randomBelow = (random: Random, n: number): number => Math.floor(random() * n);
const idsOf = (rows: object): number[] => Object.keys(rows).map(Number).filter(Boolean);
/**
 * Draws without repeats by removing the picks from a copy, so `from` stays unchanged. The count is
 * capped at the length, and an empty list gives an empty result.
 */
export function pick<T>(random: Random, from: readonly T[], count: number): T[] {
  const left = [...from];
  return Array.from(
    { length: Math.min(count, left.length) },
    () => left.splice(randomBelow(random, left.length), 1)[0],
  );
}

function randomCrystalBoard(random: Random): CrystalBoard {
  const equipCrystal = Array.from({ length: randomBelow(random, 8) }, (_, id) => ({
    id,
    quality: 1 + randomBelow(random, 6),
    isEquip: true,
    crystalDt: Array.from({ length: 1 + randomBelow(random, 4) }, (__, i) => ({
      id: i,
      attribute: 1 + randomBelow(random, 4),
      x: 0.5,
      y: 0.5,
    })),
  }));
  return { isFullCharge: random() < 0.5, equipCrystal, embedDt: [], level: randomBelow(random, 151) };
}

/** Returns a hero with random levels, gear, chips, crystals and skin. */
export function randomFighter({ mgr_table: tables, gameTool }: GD, id: number, random: Random): LineupFighter {
  const hero: HeroGrowth = { id, level: 1, curQuality: 1, star: 1, breakNum: 0 };
  // The order of `GROWTH_LIMITS` matters, since `topOf` receives the hero with the fields rolled
  // so far. The upper limit is included: with min 1 and top 5, the roll of 0 to 4 gives 1 to 5.
  for (const [field, min, topOf] of GROWTH_LIMITS)
    hero[field] = min + randomBelow(random, topOf(hero, tables) - min + 1);
  const gear = GEAR_KINDS.map((kind) => {
    const rows = {
      1: tables.getT_weaponConfig(),
      2: tables.getT_weaponConfig(),
      3: tables.getT_armorConfig(),
      4: tables.getT_beltConfig(),
      5: tables.getT_helmetConfig(),
      6: tables.getT_ornamentConfig(),
    }[kind as 1];
    // Kinds 1 and 2 read the same weapon table, so their rows are told apart by `kindOfWeapon`;
    // for the other kinds, all rows fit.
    const fitting = idsOf(rows).filter((type) => kind > 2 || gameTool.kindOfWeapon(type) === kind);
    const [type] = pick(random, fitting, 1);
    const top = gameTool.getMaxLevelByQuality(gameTool.getGearRow(kind, type)!.quality);
    // About one slot in ten stays empty, written as [0, 0].
    const piece: Piece = random() < 0.1 ? [0, 0] : [type, 1 + randomBelow(random, top)];
    return [GEAR_FIELDS[kind], piece];
  });
  const [slug1, slug2] = pick(random, idsOf(tables.getT_slugInfoConfig()), 2);
  const skins = idsOf(tables.getT_roleSkinConfig()).filter((skin) => tables.getT_roleSkinConfig()[skin].roleId === id);
  // 0 means no skin. The skin bonus is worked out from all the hero's skins if one is worn, and
  // from an empty list otherwise.
  const [curUseSkin = 0] = pick(random, [0, ...skins], 1);
  return {
    id,
    level: hero.level,
    ...(Object.fromEntries(gear) as Record<(typeof GEAR_FIELDS)[keyof typeof GEAR_FIELDS], Piece>),
    breakNum: hero.breakNum,
    curStar: hero.star,
    curQuality: hero.curQuality,
    slug1,
    slug2,
    curUseSkin,
    curSkinAdd: gameTool.getSkinAttackPercent(id, curUseSkin ? skins : []),
    crystalBag: randomCrystalBoard(random),
    crystalBag2: randomCrystalBoard(random),
    crystalBag3: randomCrystalBoard(random),
    curSelectCrystalBag: 1 + randomBelow(random, 3),
  };
}

/** Returns a random team of one to six heroes, with random pets, cards, props and refining levels. */
export function randomTeam(gd: GD, random: Random): PvpLineup {
  const { mgr_table: tables } = gd;
  const roles = pick(random, idsOf(tables.getT_roleConfig()), 1 + randomBelow(random, 6));
  const places = pick(random, [0, 1, 2, 3, 4, 5], roles.length);
  const pvpList = emptyFormation();
  // The fighters are later listed by place and not in the order of the draw: roles [5, 9] on
  // places [4, 1] put hero 9 first.
  places.forEach((place, i) => (pvpList[place] = roles[i]));
  const props = tables.getT_propInfoConfig();
  return {
    survivalDay: 1 + randomBelow(random, 100),
    petList: pick(random, idsOf(tables.getT_petInfoConfig()), randomBelow(random, 4)),
    pvpList,
    pvpPlayerInfoList: pvpList.filter((id) => id > 0).map((id) => randomFighter(gd, id, random)),
    zombCardUseList: pick(random, idsOf(tables.getT_cardConfig()), 5).map((id) => [id, 1 + randomBelow(random, 20)]),
    zombCardGetInfo: [0, 0, 0, 0].map(() => randomBelow(random, 100)),
    propUseList: pick(random, idsOf(props), 5).map((id) => [
      id,
      1 + randomBelow(random, defines.propMaxLevel[props[id].quality - 1]),
      1 + randomBelow(random, 10),
    ]),
    refineInfo: idsOf(tables.getT_refineConfig()).map(() => randomBelow(random, 50)),
    refineSkillInfo: pick(random, idsOf(tables.getT_refineSkillConfig()), 8).map((id) => [
      id,
      1 + randomBelow(random, 10),
    ]),
  };
}

/**
 * Returns a team of the given heroes, all at level 1 and the highest quality, with the same wrench, rifle and armour.
 */
export function plainTeam(gd: GD, ...roles: number[]): PvpLineup {
  gd.gameTool.initCopyRoleDt();
  // The clone keeps the edits below out of the game's own `pvpCopyRole`.
  const team = structuredClone(gd.gameTool.pvpCopyRole!);
  const [model] = team.pvpPlayerInfoList;
  // Places beyond the given roles keep their empty value, and a role of 0 leaves a gap that gets
  // no fighter.
  team.pvpList = emptyFormation().map((empty, i) => roles[i] ?? empty);
  team.pvpPlayerInfoList = roles.filter((id) => id > 0).map((id) => ({ ...structuredClone(model), id, curQuality: 3 }));
  return team;
}

/** The weapon families that a hero's skills improve, by hero id. */
const TRAINED: Readonly<Record<number, readonly number[]>> = {
  ...{ 2: [1], 5: [1], 13: [2], 14: [19] },
  ...{ 8: [3], 16: [3], 9: [4], 17: [20] },
};

/**
 * Returns a team of the given heroes with the levels that are usual on `day`, and with weapons that suit each of them.
 * As in the game, the player's own hero is stronger than the others.
 */
export function campTeam({ mgr_table }: GD, day: number, roles: readonly number[], random: Random): PvpLineup {
  const weapons = mgr_table.getT_weaponConfig();
  const camp = botTeam(1, day);
  const camps = Array.from({ length: BOT_COUNT }, (_, i) => botTeam(i + 1, day).pvpPlayerInfoList);
  // Leaves out the first fighter of each bot team, the player's own hero, who is handled apart
  // below.
  const people = camps.flatMap(([, ...company]) => company);
  const weaponFor = (id: number, at: 'weapon_melee' | 'weapon_lr'): Piece => {
    const all = people.map((one) => one[at]);
    // Heroes without an entry in `TRAINED`, or with no suitable weapon in the bot teams, draw from
    // all weapons. Duplicates stay in the list, so a weapon that many people carry comes up more
    // often.
    const fitting = all.filter(([type]) => TRAINED[id]?.includes(weapons[type].eMode));
    return pick(random, fitting.length ? fitting : all, 1)[0];
  };
  // The own hero comes whole from a random bot team and keeps that fighter's id, so the bot teams
  // must all have the same hero first. The others share the levels of `people[0]` and differ by id
  // and weapons.
  const fighters = roles.map((id) =>
    id === camps[0][0].id
      ? { ...pick(random, camps, 1)[0][0], curUseSkin: 0, curSkinAdd: 0 }
      : {
          ...{ ...people[0], id, curQuality: 3 },
          ...{ weapon_melee: weaponFor(id, 'weapon_melee'), weapon_lr: weaponFor(id, 'weapon_lr') },
        },
  );
  return { ...camp, petList: [], pvpList: [...roles], pvpPlayerInfoList: fighters };
}
