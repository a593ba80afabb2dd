/*
 * Builds a new `PvpLineup` out of an untyped value, field by field, instead of passing the
 * received object on. `readLineup` parses the text, pairs each place of the team with a sent
 * fighter, and limits pets, cards, props and refining by the config tables. For each accepted
 * place it calls `readFighter`, which in turn reads three crystal boards with `readBoard`. The
 * small helpers come first in every path: they turn values of the wrong type into an empty object,
 * an empty list or 0.
 */
import { defines, enums, type EquipType } from '../../configs';
import { CARRIED_CARDS } from '../hub/cards';
import { LOADOUT_SIZE, TOP_PROP_STAR } from '../hub/props';
import { MAX_SUCCESSES } from '../hub/refining';
import { GEAR_FIELDS } from '../hub/gear';
import { emptyFormation, type CrystalPlan } from '../record';
import { MAX_GROWTH, type Grown } from '../record/unknownIds';
import { GEAR_KINDS } from './gearPieces';
import type { Piece, PvpLineup, PvpPlayerInfo } from './lineups';
import { toolMixin } from './mixin';
import { LEADER } from './snapshots';

type Members = Readonly<Record<string, unknown>>;

const membersOf = (value: unknown): Members => (value instanceof Object ? (value as Members) : {});
const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);
/**
 * Numeric text counts as 0 too, as do NaN and infinity.
 */
const numberOf = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0);
const within = (value: unknown, max: number): number => Math.min(Math.max(numberOf(value), 0), max);
/**
 * Unlike `within`, this drops fractions. With limits 1 and 5, 7.9 gives 5, and a missing value
 * becomes 0 and is then raised to 1.
 */
const wholeOf = (value: unknown, min: number, max: number): number =>
  Math.min(Math.max(Math.floor(numberOf(value)), min), max);

const { meleeW, lrW } = enums.equipType;
const isWeapon = (kind: EquipType): boolean => kind === meleeW || kind === lrW;

/** The first entry of each thing: a team has it once. */
const once = (list: readonly number[][]): number[][] =>
  list.filter(([id], at) => list.findIndex(([other]) => other === id) === at);

const GRADES = 6;
const ATTRIBUTES = 4;
/** Cells of a board. */
const MAX_CELLS = 25;

/** What lies on it counts in a fight, not where it lies. */
function readBoard(value: unknown): CrystalPlan {
  const { isFullCharge, equipCrystal, embedDt, level } = membersOf(value) as Partial<CrystalPlan>;
  const pieces = (listOf(equipCrystal) as CrystalPlan['equipCrystal']).filter((piece) => {
    const { quality, crystalDt } = membersOf(piece);
    // A wrong number is refused, not clamped: quality 7 is limited to 6, differs from what was
    // sent, and the piece is dropped. One bad cell drops its whole piece.
    const isIn = (n: unknown, max: number): boolean => Number.isInteger(n) && wholeOf(n, 1, max) === n;
    return isIn(quality, GRADES) && listOf(crystalDt).every((cell) => isIn(membersOf(cell).attribute, ATTRIBUTES));
  });
  let cells = 0;
  // The sum also grows for a refused piece, so everything after the first overflow is refused too:
  // of pieces with 10, 12, 5 and 2 cells, the sums 10 and 22 fit, 27 and 29 don't.
  const fitting = pieces.filter(({ crystalDt }) => (cells += listOf(crystalDt).length) <= MAX_CELLS);
  return {
    isFullCharge: isFullCharge === true,
    equipCrystal: fitting.map((piece) => ({
      ...piece,
      crystalDt: [...listOf(piece.crystalDt)] as typeof piece.crystalDt,
    })),
    embedDt: listOf(embedDt) as number[][],
    level: numberOf(level),
  };
}

/**
 * Line-ups come from other phones, perhaps with a newer game or from somebody who cheats: what no table knows is an empty
 * place, and nothing is higher than a player can bring it.
 */
export const readLineup = toolMixin({
  /** A team as the ladder hands it over, as text or already read; null when nobody could fight in it. */
  readLineup(data: unknown): PvpLineup | null {
    let value = data;
    try {
      if (typeof data === 'string') value = JSON.parse(data);
    } catch {
      return null;
    }
    const team = membersOf(value);
    const sent = listOf(team.pvpPlayerInfoList).map(membersOf);
    const tables = this.gd.mgr_table;
    const roles = listOf(team.pvpList);
    const heroes = emptyFormation().map((_, index) => {
      const role = roles[index];
      // The leader may be sent with id 0 or without one.
      const hero = sent.find(({ id }) => (id || LEADER) === role);
      // A hero listed twice keeps only the first place.
      const isNew = roles.indexOf(role) === index;
      if (!hero || !isNew || typeof role !== 'number' || !(role in tables.getT_roleConfig())) return null;
      return this.readFighter(role, hero);
    });
    if (!heroes.some((hero) => hero)) return null;

    // Unknown ids go before callers cut the list to its length, so they use up no slot, and
    // callers can look up the row of each remaining id.
    const known = (list: unknown, rows: object): number[][] =>
      once(
        listOf(list)
          .map((entry) => listOf(entry).map(numberOf))
          .filter(([id]) => id in rows),
      );
    const cards = tables.getT_cardConfig();
    const props = tables.getT_propInfoConfig();
    const lines = Object.keys(tables.getT_refineConfig());
    const affixes = tables.getT_refineSkillConfig();
    // Sets both the length and the limits of `zombCardGetInfo`: if this is [30, 12], a sent [50]
    // becomes [30, 0].
    const owned = this.sumOwnedCards(cards);
    // `pvpList` keeps empty places as -1 while `pvpPlayerInfoList` closes the gaps, so the two
    // must be matched by id, not by index.
    return {
      survivalDay: wholeOf(team.survivalDay, 1, Number.MAX_SAFE_INTEGER),
      ...(team.title !== undefined && { title: numberOf(team.title) }),
      petList: known(
        listOf(team.petList).map((id) => [id]),
        tables.getT_petInfoConfig(),
      ).flat(),
      pvpList: heroes.map((hero) => hero?.id ?? -1),
      pvpPlayerInfoList: heroes.filter((hero) => hero !== null),
      zombCardUseList: known(team.zombCardUseList, cards)
        .slice(0, CARRIED_CARDS)
        .map(([id, level]) => [id, wholeOf(level, 1, cards[id].selfAdd[1].length)]),
      zombCardGetInfo: owned.map((max, i) => within(listOf(team.zombCardGetInfo)[i], max)),
      propUseList: known(team.propUseList, props)
        .slice(0, LOADOUT_SIZE)
        .map(([id, level, star]) => [
          id,
          wholeOf(level, 1, defines.propMaxLevel[props[id].quality - 1]),
          wholeOf(star, 1, TOP_PROP_STAR),
        ]),
      refineInfo: listOf(team.refineInfo)
        .slice(0, lines.length)
        .map((successes) => within(successes, MAX_SUCCESSES)),
      // Each line holds a skill once.
      refineSkillInfo: known(team.refineSkillInfo, affixes).map(([id, sum]) => [
        id,
        within(sum, affixes[id].maxRate * lines.length),
      ]),
    };
  },

  readFighter(id: number, sent: Members): PvpPlayerInfo {
    const tables = this.gd.mgr_table;
    const hero: Grown = { id, level: 1, curQuality: 1, star: 1, breakNum: 0 };
    // Each limit is computed from the hero as filled so far, so an entry that depends on another
    // member must come after it in `MAX_GROWTH`.
    for (const [member, min, topOf] of MAX_GROWTH) {
      hero[member] = wholeOf(sent[member === 'star' ? 'curStar' : member], min, topOf(hero, tables));
    }
    const gear = GEAR_KINDS.map((kind) => {
      const [type, level] = listOf(sent[GEAR_FIELDS[kind]]).map(numberOf);
      const row = this.getGearRow(kind, type);
      // A weapon must also match its slot: a melee weapon sent as `lrW` leaves that slot at [0,
      // 0].
      const fits = row && type && (!isWeapon(kind) || this.kindOfWeapon(type) === kind);
      const piece: Piece = fits ? [type, wholeOf(level, 1, this.getMaxLevelByQuality(row.quality))] : [0, 0];
      return [GEAR_FIELDS[kind], piece];
    });
    const chip = (type: unknown): number => (numberOf(type) in tables.getT_slugInfoConfig() ? numberOf(type) : 0);
    // Kept only if the skin's row names this hero; otherwise 0.
    const skin = numberOf(sent.curUseSkin);
    // The id comes from the team's place, because the sent one can be 0 for the leader.
    // `curSkinAdd` is capped at the bonus for owning every skin in the table.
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
      curSkinAdd: within(sent.curSkinAdd, this.getSkinAdd(id, Object.keys(tables.getT_roleSkinConfig()).map(Number))),
      crystalBag: readBoard(sent.crystalBag),
      crystalBag2: readBoard(sent.crystalBag2),
      crystalBag3: readBoard(sent.crystalBag3),
      curSelectCrystalBag: wholeOf(sent.curSelectCrystalBag, 1, 3),
    };
  },
});
