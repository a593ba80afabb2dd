/**
 * What players typically own on each game day. The numbers were measured with `npm run playtest` and six sorties per
 * calendar day.
 */
import { QUALITY_DAY } from '../../content/curve';
import { CHIP_DAY, chipId, CHIPS } from '../../content/gear/chips';
import { gearRefs } from '../../content/gear/gear-refs';
import { MAX_LEVEL } from '../../content/gear/growth';
import { propsOf } from '../../content/gear/props';
import { refine, refineSkill } from '../../content/gear/refine';
import { weaponInfo } from '../../content/gear/weapons';
import { CAST, SKINS } from '../../content/heroes/cast';
import { CARD_DAY, cards } from '../../content/zombies/cards';
import { playerInfo, roleQualityInfo } from '../../content/heroes/heroes';
import type { SeededRandom } from '../../content/world/random';
import type { LineupFighter, Piece, PvpLineup } from '../../src/center/gameTool/lineups';
import type { CrystalBoard } from '../../src/center/record';

export const LEADER = 1;

/** Returns the usual quality on a day. `firstDays` contains the first day of each quality. */
const qualityOn = (day: number, firstDays: readonly number[]): number =>
  firstDays.reduce((best, from, quality) => (day >= from ? quality : best), 0);
/** Returns `count` different random items of the list. */
export const some = <T>(list: readonly T[], count: number, random: SeededRandom): T[] => {
  const left = [...list];
  return Array.from({ length: Math.min(count, left.length) }, () => left.splice(random.int(0, left.length - 1), 1)[0]);
};

// Heroes

/** The progress of each companion, as a fraction of the leader's progress. */
const COMPANION_SHARES = [0.65, 0.6, 0.55, 0.4, 0.35];

const TOP_HERO_LEVEL = 100;
const heroLevelOn = (day: number): number => Math.min(TOP_HERO_LEVEL, Math.round(6 + 0.43 * day));

/** Players get gear earlier than designed. On day 100, they wear the quality that is designed for day 165. */
const GEAR_LEAD = 1.65;
const WORN_QUALITY_DAYS = QUALITY_DAY.slice(0, 7);
const refsByQuality = WORN_QUALITY_DAYS.map((_, quality) => gearRefs(quality, 0));
/** The first day on which players have each kind of armour. */
const FIRST_DAYS = { armor: 3, belt: 6, helmet: 9, ornaments: 12 };

function gearOn(
  day: number,
  random: SeededRandom,
): Pick<LineupFighter, 'weapon_melee' | 'weapon_lr' | 'armor' | 'belt' | 'helmet' | 'ornaments'> {
  const quality = Math.max(1, qualityOn(day * GEAR_LEAD, WORN_QUALITY_DAYS));
  const level = Math.min(MAX_LEVEL[quality], Math.round(1 + 0.42 * day));
  const piece = (fits: (ref: string) => boolean): Piece => [
    Number(random.pick(refsByQuality[quality].filter(fits)).slice(2)),
    level,
  ];
  const weapon = (type: number): Piece => piece((ref) => ref[0] === 'w' && weaponInfo.rows[ref.slice(2)].type === type);
  const armour = (kind: keyof typeof FIRST_DAYS): Piece =>
    day < FIRST_DAYS[kind] ? [0, 0] : piece((ref) => ref[0] === kind[0]);
  return {
    weapon_melee: weapon(1),
    weapon_lr: weapon(2),
    armor: armour('armor'),
    belt: armour('belt'),
    helmet: armour('helmet'),
    ornaments: armour('ornaments'),
  };
}

const FIRST_CHIP_DAY = 20;
const FIRST_CRYSTAL_DAY = 45;
const CELLS = 25;
const CELLS_OF_CRYSTAL = 5;
const STATS = 4;

/** Returns the leader's crystal board. The board is full, with almost the same number of cells for each stat. */
function crystalsOn(day: number): CrystalBoard {
  const quality = Math.min(6, 1 + Math.floor(day / FIRST_CRYSTAL_DAY));
  const equipCrystal = Array.from({ length: CELLS / CELLS_OF_CRYSTAL }, (_, id) => ({
    id,
    quality,
    isEquip: true,
    crystalDt: Array.from({ length: CELLS_OF_CRYSTAL }, (__, i) => ({
      id: i,
      attribute: 1 + ((id + i) % STATS),
      x: 0,
      y: 0,
    })),
  }));
  return { isFullCharge: true, equipCrystal, embedDt: [], level: Math.min(150, 60 + Math.floor(day / 3)) };
}
const noCrystals = (): CrystalBoard => ({ isFullCharge: false, equipCrystal: [], embedDt: [], level: 0 });

const topStarOf = (id: number, quality: number): number =>
  roleQualityInfo.rows[quality].hp[playerInfo.rows[id].quality - 1].length;

/** Returns a fighter of a typical team. `place` is 0 for the leader and starts at 1 for the companions. */
export function fighter(id: number, place: number, day: number, skin: number, random: SeededRandom): LineupFighter {
  const share = place ? COMPANION_SHARES[place - 1] : 1;
  const level = Math.max(1, Math.round(heroLevelOn(day) * share));
  const curQuality = id === LEADER ? 3 : CAST[id].quality;
  const chips =
    day * share < FIRST_CHIP_DAY
      ? [0, 0]
      : some(CHIPS, 2, random).map((chip) => chipId(CHIPS.indexOf(chip), qualityOn(day * share, CHIP_DAY)));
  return {
    id,
    level,
    ...gearOn(day * share, random),
    breakNum: Math.max(0, Math.ceil(level / 5) - 1),
    curStar: Math.min(topStarOf(id, curQuality), 1 + Math.floor((day * share) / 45)),
    curQuality,
    slug1: chips[0],
    slug2: chips[1],
    curUseSkin: skin,
    curSkinAdd: skin ? SKINS[skin].attackBonus : 0,
    crystalBag: place || day < FIRST_CRYSTAL_DAY ? noCrystals() : crystalsOn(day),
    crystalBag2: noCrystals(),
    crystalBag3: noCrystals(),
    curSelectCrystalBag: 1,
  };
}

// Bonuses for the whole camp

const FIRST_CARD_DAY = 20;
const FIRST_PROP_DAY = 22;
const FIRST_REFINING_DAY = 28;
/**
 * Levels of the equipped cards, as fractions of the highest one. Players level up one or two cards and neglect the
 * others.
 */
const CARD_LEVEL_SHARES = [1, 0.8, 0.5, 0.4, 0.1];
const CARRIED_PROPS = 5;
const REFINED_SKILLS = 9;

type Collections = Pick<
  PvpLineup,
  'zombCardUseList' | 'zombCardGetInfo' | 'propUseList' | 'refineInfo' | 'refineSkillInfo'
>;

export function collectionsOf(day: number, random: SeededRandom): Collections {
  const owned = day < FIRST_CARD_DAY ? [] : Object.values(cards).filter(({ quality }) => day >= CARD_DAY[quality]);
  const ownedStat = (stat: string): number =>
    owned.reduce((sum, { getAdd }) => sum + (getAdd.split('_')[0] === stat ? Number(getAdd.split('_')[1]) : 0), 0);
  const propQuality = Math.min(3, 1 + Math.floor(day / 45));
  const refined = Math.max(0, day - FIRST_REFINING_DAY);
  return {
    zombCardUseList: some(owned, CARD_LEVEL_SHARES.length, random).map(({ id, selfAdd }, i) => [
      id,
      Math.min(selfAdd[1].length, Math.max(1, Math.round(1.1 * Math.sqrt(day) * CARD_LEVEL_SHARES[i]))),
    ]),
    zombCardGetInfo: ['mAtk', 'lrAtk', 'def', 'hp'].map(ownedStat),
    propUseList: some(day < FIRST_PROP_DAY ? [] : propsOf(propQuality), CARRIED_PROPS, random).map((prop) => [
      prop,
      Math.round(2.8 * Math.sqrt(day - FIRST_PROP_DAY + 4)),
      1 + Math.round(day / 80),
    ]),
    refineInfo: Object.keys(refine.rows).map(() => Math.round(0.04 * refined)),
    refineSkillInfo: refined
      ? some(Object.keys(refineSkill.rows).map(Number), REFINED_SKILLS, random).map((skill) => [
          skill,
          Math.min(40, 8 + refined / 40),
        ])
      : [],
  };
}
