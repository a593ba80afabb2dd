/*
 * Turns data of unknown shape into a `PvpLineup` by building a new object field by field.
 * `readUploadedTeam` matches each place with a sent hero and hands him to `readFighter`, which
 * limits growth, gear, chips and skin by the game's tables. Small converters replace values of the
 * wrong type with an empty object, an empty list or 0, so a bad field costs only its own slot or
 * value. The result is null only for broken JSON or a team without a valid hero.
 */
import { defines, enums, type EquipType } from '../../configs';
import { MAX_CARRIED_CARDS } from '../hub/cards';
import { LOADOUT_SIZE, TOP_PROP_STAR } from '../hub/props';
import { MAX_SUCCESSES } from '../hub/refining';
import { GEAR_FIELDS } from '../hub/gear';
import { emptyFormation, type CrystalBoard } from '../record';
import { GROWTH_LIMITS, type HeroGrowth } from '../record/fitToTables';
import { GEAR_KINDS } from './gearPieces';
import type { Piece, PvpLineup, LineupFighter } from './lineups';
import { toolMixin } from './mixin';
import { PLAYER_HERO_ID } from './lineupUploads';

type UnknownObject = Readonly<Record<string, unknown>>;

const asObject = (value: unknown): UnknownObject => (value instanceof Object ? (value as UnknownObject) : {});
const asList = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);
/**
 * Strings, NaN and infinite numbers become 0, so the limits below never calculate with them.
 */
const asNumber = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0);
/**
 * Keeps fractions, unlike `integerBetween`.
 */
const numberUpTo = (value: unknown, max: number): number => Math.min(Math.max(asNumber(value), 0), max);
/**
 * Rounds down before limiting. With limits 1 and 3, 2.9 becomes 2, 8 becomes 3, and a missing
 * value counts as 0 and becomes 1.
 */
const integerBetween = (value: unknown, min: number, max: number): number =>
  Math.min(Math.max(Math.floor(asNumber(value)), min), max);

const { meleeW, lrW } = enums.equipType;
const isWeapon = (kind: EquipType): boolean => kind === meleeW || kind === lrW;

/** Keeps only the first entry for each id, because a team can't contain duplicates. */
const uniqueById = (list: readonly number[][]): number[][] =>
  list.filter(([id], at) => list.findIndex(([other]) => other === id) === at);

const MAX_CRYSTAL_QUALITY = 6;
const MAX_ATTRIBUTE = 4;
/** Number of cells on a crystal board. */
const MAX_CELLS = 25;

/** Reads a crystal board. The positions of its pieces aren't checked, because they don't matter in combat. */
function readCrystalBoard(value: unknown): CrystalBoard {
  const { isFullCharge, equipCrystal, embedDt, level } = asObject(value) as Partial<CrystalBoard>;
  // A piece with an invalid quality or attribute is dropped, not corrected. A piece without a cell
  // list passes, because `every` is true for an empty list.
  const pieces = (asList(equipCrystal) as CrystalBoard['equipCrystal']).filter((piece) => {
    const { quality, crystalDt } = asObject(piece);
    // A number is in range if limiting it changes nothing: with a maximum of 6, 7 becomes 6 and is
    // rejected.
    const isIntegerUpTo = (n: unknown, max: number): boolean => Number.isInteger(n) && integerBetween(n, 1, max) === n;
    return (
      isIntegerUpTo(quality, MAX_CRYSTAL_QUALITY) &&
      asList(crystalDt).every((cell) => isIntegerUpTo(asObject(cell).attribute, MAX_ATTRIBUTE))
    );
  });
  let cells = 0;
  // The total also grows for pieces that don't fit, so the first piece beyond the limit and all
  // later ones are dropped. With sizes 10, 10, 8 and 2 the total runs 10, 20, 28, 30, and only the
  // first two pieces stay.
  const fitting = pieces.filter(({ crystalDt }) => (cells += asList(crystalDt).length) <= MAX_CELLS);
  return {
    isFullCharge: isFullCharge === true,
    equipCrystal: fitting.map((piece) => ({
      ...piece,
      crystalDt: [...asList(piece.crystalDt)] as typeof piece.crystalDt,
    })),
    embedDt: asList(embedDt) as number[][],
    level: asNumber(level),
  };
}

/**
 * Checks uploaded line-ups, because other players may cheat or have a newer version of the game. Unknown ids become
 * empty slots. Values are limited to what a player can reach.
 */
export const lineupValidation = toolMixin({
  /** Reads a team from the ladder, as JSON or already parsed. Returns null if it has no valid hero. */
  readUploadedTeam(data: unknown): PvpLineup | null {
    let value = data;
    try {
      if (typeof data === 'string') value = JSON.parse(data);
    } catch {
      return null;
    }
    const team = asObject(value);
    const sent = asList(team.pvpPlayerInfoList).map(asObject);
    const tables = this.gd.mgr_table;
    const roles = asList(team.pvpList);
    // `emptyFormation` sets the number of places, so surplus entries in `pvpList` are ignored. A
    // place without a valid hero stays null here, which keeps the other heroes in their positions.
    const heroes = emptyFormation().map((_, index) => {
      const role = roles[index];
      // Heroes are found by id, not by position. A missing id or 0 stands for the player's own
      // hero.
      const hero = sent.find(({ id }) => (id || PLAYER_HERO_ID) === role);
      // Only the first place with a given id counts: in [1, 4, 4] the third place becomes empty.
      const isNew = roles.indexOf(role) === index;
      // The type check is needed because `in` would also accept the text "4" as a key.
      if (!hero || !isNew || typeof role !== 'number' || !(role in tables.getT_roleConfig())) return null;
      return this.readFighter(role, hero);
    });
    if (!heroes.some((hero) => hero)) return null;

    // Converts the entries to numbers, then drops unknown ids and repeated ones. An entry that
    // isn't a list has no id and is dropped too.
    const knownEntries = (list: unknown, rows: object): number[][] =>
      uniqueById(
        asList(list)
          .map((entry) => asList(entry).map(asNumber))
          .filter(([id]) => id in rows),
      );
    const cards = tables.getT_cardConfig();
    const props = tables.getT_propInfoConfig();
    const refinedStats = Object.keys(tables.getT_refineConfig());
    const refineSkills = tables.getT_refineSkillConfig();
    // Passing the whole card table gives the bonuses for a complete collection, which serve as
    // upper limits.
    const maxCardBonuses = this.sumBonusesForOwning(cards);
    // Cards and props are cut to the permitted number after filtering, so invalid entries don't
    // use up slots. Pet ids are wrapped in lists of one for `knownEntries` and unwrapped by
    // `flat`.
    return {
      survivalDay: integerBetween(team.survivalDay, 1, Number.MAX_SAFE_INTEGER),
      ...(team.title !== undefined && { title: asNumber(team.title) }),
      petList: knownEntries(
        asList(team.petList).map((id) => [id]),
        tables.getT_petInfoConfig(),
      ).flat(),
      pvpList: heroes.map((hero) => hero?.id ?? -1),
      pvpPlayerInfoList: heroes.filter((hero) => hero !== null),
      zombCardUseList: knownEntries(team.zombCardUseList, cards)
        .slice(0, MAX_CARRIED_CARDS)
        .map(([id, level]) => [id, integerBetween(level, 1, cards[id].selfAdd[1].length)]),
      zombCardGetInfo: maxCardBonuses.map((max, i) => numberUpTo(asList(team.zombCardGetInfo)[i], max)),
      propUseList: knownEntries(team.propUseList, props)
        .slice(0, LOADOUT_SIZE)
        .map(([id, level, star]) => [
          id,
          integerBetween(level, 1, defines.propMaxLevel[props[id].quality - 1]),
          integerBetween(star, 1, TOP_PROP_STAR),
        ]),
      refineInfo: asList(team.refineInfo)
        .slice(0, refinedStats.length)
        .map((successes) => numberUpTo(successes, MAX_SUCCESSES)),
      // A skill can occur once per stat, which limits the sum of its values.
      refineSkillInfo: knownEntries(team.refineSkillInfo, refineSkills).map(([id, sum]) => [
        id,
        numberUpTo(sum, refineSkills[id].maxRate * refinedStats.length),
      ]),
    };
  },

  // Expects an id that exists in the hero table, which `readUploadedTeam` has checked.
  readFighter(id: number, sent: UnknownObject): LineupFighter {
    const tables = this.gd.mgr_table;
    const hero: HeroGrowth = { id, level: 1, curQuality: 1, star: 1, breakNum: 0 };
    // The order of `GROWTH_LIMITS` matters: `maxOf` receives the hero with the values already
    // read, while members still to come have their starting values.
    for (const [member, min, maxOf] of GROWTH_LIMITS) {
      hero[member] = integerBetween(sent[member === 'star' ? 'curStar' : member], min, maxOf(hero, tables));
    }
    const gear = GEAR_KINDS.map((kind) => {
      const [type, level] = asList(sent[GEAR_FIELDS[kind]]).map(asNumber);
      const row = this.getGearRow(kind, type);
      // Type 0 is an empty slot. A weapon must also be of the kind that its slot holds, so a
      // ranged weapon in the melee slot becomes [0, 0].
      const isValid = row && type && (!isWeapon(kind) || this.kindOfWeapon(type) === kind);
      const piece: Piece = isValid ? [type, integerBetween(level, 1, this.getMaxLevelByQuality(row.quality))] : [0, 0];
      return [GEAR_FIELDS[kind], piece];
    });
    const chip = (type: unknown): number => (asNumber(type) in tables.getT_slugInfoConfig() ? asNumber(type) : 0);
    const skin = asNumber(sent.curUseSkin);
    // A skin counts only if it belongs to this hero. The limit for `curSkinAdd` treats all skins
    // as owned: if the hero's skins add 5 and 10, a sent value of 40 becomes 15.
    return {
      id,
      level: hero.level,
      ...(Object.fromEntries(gear) as Record<(typeof GEAR_FIELDS)[keyof typeof GEAR_FIELDS], Piece>),
      breakNum: hero.breakNum,
      curStar: hero.star,
      curQuality: hero.curQuality,
      slug1: chip(sent.slug1),
      slug2: chip(sent.slug2),
      curUseSkin: tables.getT_roleSkinConfig()[skin]?.roleId === id ? skin : 0,
      curSkinAdd: numberUpTo(
        sent.curSkinAdd,
        this.getSkinAttackPercent(id, Object.keys(tables.getT_roleSkinConfig()).map(Number)),
      ),
      crystalBag: readCrystalBoard(sent.crystalBag),
      crystalBag2: readCrystalBoard(sent.crystalBag2),
      crystalBag3: readCrystalBoard(sent.crystalBag3),
      curSelectCrystalBag: integerBetween(sent.curSelectCrystalBag, 1, 3),
    };
  },
});
