/** Ids of the gear, heroes, skins, pets and titles that are sold or awarded, and the fights of the score ladder. */
import { armorInfo } from '../gear/armor';
import { beltInfo } from '../gear/belts';
import { chipId, slugInfo } from '../gear/chips';
import { helmetInfo } from '../gear/helmets';
import type { GearRow } from '../gear/families';
import { ornamentInfo } from '../gear/ornaments';
import { weaponInfo } from '../gear/weapons';
import { FIRST_GIFT_HERO, playerInfo } from '../heroes/heroes';
import type { Reward } from './items';
import { KIND } from './items';
import type { NamedItem } from './product';

const GEAR = {
  meleeW: { kind: KIND.melee, letter: 'w', rows: weaponInfo.rows },
  lrW: { kind: KIND.gun, letter: 'w', rows: weaponInfo.rows },
  armor: { kind: KIND.armour, letter: 'a', rows: armorInfo.rows },
  belt: { kind: KIND.belt, letter: 'b', rows: beltInfo.rows },
  helmet: { kind: KIND.helmet, letter: 'h', rows: helmetInfo.rows },
  ornament: { kind: KIND.ornament, letter: 'o', rows: ornamentInfo.rows },
} as const;
type GearKey = keyof typeof GEAR;

const gearItems = (key: GearKey, ...ids: number[]): NamedItem[] =>
  ids.map((id) => {
    const { name, quality } = GEAR[key].rows[id];
    return { itemId: `${key}_${id}`, name, quality };
  });

const chips = (quality: number): NamedItem[] =>
  Array.from({ length: 9 }, (_, family) => {
    const id = chipId(family, quality);
    return { itemId: `slug_${id}`, name: slugInfo.rows[id].name, quality };
  });

/** The hero included in the first gift. Players can't recruit her until they have claimed it. */
export const FIRST_GIFT_HERO_ITEM: NamedItem = {
  itemId: `role_${FIRST_GIFT_HERO}`,
  name: playerInfo.rows[FIRST_GIFT_HERO].name,
  quality: 4,
};

/** Pieces that are sold individually on the discount screen. */
export const DISCOUNTED_PIECES = {
  purpleWear: [...gearItems('armor', 11), ...gearItems('belt', 10)],
  purpleWeapons: gearItems('meleeW', 9, 19, 23, 41),
  goldWear: [...gearItems('helmet', 13), ...gearItems('ornament', 13)],
  goldWeapons: gearItems('lrW', 16, 30, 36, 45),
  purpleChips: chips(4),
  goldChips: chips(5),
};

/** Main prize of the first six days: a masterpiece rifle that stays useful for weeks. */
export const SIX_DAY_PRIZE: Reward = [KIND.gun, 141, 1];

export interface GearPick {
  kind: number;
  id: number;
  quality: number;
}
const gear = (key: GearKey, ...ids: number[]): GearPick[] =>
  ids.map((id) => ({ kind: GEAR[key].kind, id, quality: GEAR[key].rows[id].quality }));

/** Gear in the goods shop, with one list for each of the day ranges in shop.ts. */
export const SHOP_GEAR: GearPick[][] = [
  [...gear('meleeW', 3, 7), ...gear('lrW', 12, 26), ...gear('armor', 1), ...gear('helmet', 1)],
  [...gear('meleeW', 2, 5), ...gear('lrW', 13, 27), ...gear('armor', 4), ...gear('ornament', 5)],
  [...gear('meleeW', 8), ...gear('lrW', 14, 16), ...gear('armor', 7, 13), ...gear('belt', 7)],
  [...gear('meleeW', 18, 42), ...gear('lrW', 28, 30), ...gear('helmet', 8, 13), ...gear('ornament', 8)],
  [...gear('meleeW', 9), ...gear('lrW', 15), ...gear('armor', 10)],
  [...gear('meleeW', 19), ...gear('lrW', 29), ...gear('belt', 11)],
  [...gear('meleeW', 23), ...gear('lrW', 35), ...gear('helmet', 12)],
];

/**
 * References such as "w_101" to all masterpieces of a quality, for the catalogue. Item names call masterpieces
 * `ZhiZhen`.
 */
export const masterpieces = (quality: number): string[] =>
  Object.values(GEAR).flatMap(({ kind, letter, rows }) =>
    Object.values<GearRow & { type?: number }>(rows)
      .filter((row) => row.quality === quality && (row.firmLevel === 1 || row.firmLevel === 3))
      .filter((row) => row.type === undefined || row.type === kind)
      .map((row) => `${letter}_${row.id}`),
  );

/** Ids of the skins and pets that can be won in events. */
export const EVENT_SKINS = { wheel: 1010, keyDraw: 1012, blindBox: 1011, openBox: 1007, celebration: 1004 } as const;
/** A skin that players get for a milestone of the blind box. */
export const BLIND_BOX_MILESTONE_SKIN = 1007;
export const EVENT_PETS = { keyDraw: 2, blindBox: 3, openBox: 4, celebration: 5 } as const;
export const ALL_PETS = [1, 2, 3, 4, 5] as const;

/** Maps of the score ladder with their bosses. `LADDER_FIGHTS` assigns them to the seven tiers. */
const ROOF = { map: 50001, boss: 102 };
const DOCK = { map: 50002, boss: 108 };
const RUINS = { map: 50003, boss: 115 };
export const LADDER_FIGHTS = [ROOF, ROOF, DOCK, DOCK, DOCK, RUINS, RUINS] as const;

/**
 * Ids of the titles that players win in rankings or buy with arena points. `bossTrial` is available both ways. All
 * other titles are earned by surviving days or killing zombies.
 */
export const TITLE = {
  pointsShop: [13, 19],
  scoreLadder: 14,
  arena: 15,
  bossTrial: 16,
  newcomers: 17,
  springTrial: 18,
  springChampion: 20,
} as const;
