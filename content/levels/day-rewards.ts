/** Rewards for winning a day, and the chests at the end of each act. */
import { inflation, wonGold } from '../economy/budget';
import type { Item } from '../economy/items';
import { roundAmount, idsWithCounts } from '../economy/items';
import type { Day } from './story';

/**
 * Extra gifts on certain days. At first, players get something to open nearly every day, until they have a gun, armour,
 * companions and enough fuel. Later gifts contain what a new building or mode requires.
 */
const GIFTS: Record<number, Partial<Record<Item, number>>> = {
  2: { blueKey: 3 },
  3: { talkPhone: 1, blueKey: 1 },
  4: { blueKey: 3, oil: 10 },
  5: { purpleKey: 2 },
  6: { purpleKey: 2 },
  7: { talkPhone: 1, purpleKey: 1, oil: 10 },
  8: { purpleKey: 2 },
  9: { purpleKey: 2 },
  10: { goldKey: 2 },
  12: { institutePower: 30 },
  13: { talkPhone: 1 },
  // Days 14, 19 and 39 give more food than usual, to heal the wounds from the first challenge, the first endless
  // defence and the first hard level.
  14: { food: 100 },
  19: { food: 200 },
  20: { propPurpleKey: 3 },
  30: { refineItem: 100 },
  39: { food: 150 },
  45: { crystalGachaPoint: 50 },
};
/** From this day on, every day pays keys for a crate. Every third day pays keys for a better crate, or more keys. */
const FIRST_CRATE_DAY = 11;
/** From this day on, only the better crates are worth opening, because every player wears purple gear. */
const FIRST_GOLD_CRATE_DAY = 61;
const crateOf = (day: number): Partial<Record<Item, number>> => {
  if (day >= FIRST_GOLD_CRATE_DAY) return { goldKey: day % 3 ? 1 : 3 };
  return day % 3 ? { purpleKey: 2 } : { goldKey: 2 };
};
/**
 * Gifts that repeat every few days, from the day on which players need them. If two gifts of a day contain the same
 * item, only the later entry counts.
 */
const REPEATED_GIFTS: { every: number; remainder: number; from: number; gift: Partial<Record<Item, number>> }[] = [
  { every: 6, remainder: 1, from: 15, gift: { talkPhone: 1 } },
  { every: 6, remainder: 5, from: 15, gift: { instituteCore: 10, institutePower: 10 } },
  { every: 8, remainder: 7, from: 21, gift: { propPurpleKey: 2 } },
  { every: 2, remainder: 0, from: 31, gift: { refineItem: 40 } },
  { every: 4, remainder: 1, from: 46, gift: { crystalGachaPoint: 40 } },
  // Heroes reach level 50 around day 103. From then on, levels cost manuals (`breakUpLevelItem`), and breakthroughs
  // cost badges (`breakItem`).
  { every: 4, remainder: 3, from: 103, gift: { breakItem: 200, breakUpLevelItem: 200 } },
  // From day 151 on, heroes' levels are limited by manuals, not by gold.
  { every: 2, remainder: 0, from: 151, gift: { refineItem: 40, breakItem: 150, breakUpLevelItem: 600 } },
  // From now on, levels depend on breakthroughs. A breakthrough costs 600 to 900 badges at first, and up to 1,500
  // later. In total, the party needs one breakthrough every two days.
  { every: 1, remainder: 0, from: 170, gift: { breakItem: 300, breakUpLevelItem: 600 } },
  { every: 1, remainder: 0, from: 222, gift: { breakItem: 500, breakUpLevelItem: 1500 } },
  { every: 1, remainder: 0, from: 242, gift: { breakItem: 700, breakUpLevelItem: 1500 } },
  { every: 1, remainder: 0, from: 301, gift: { breakItem: 400, breakUpLevelItem: 1100 } },
];
const giftOf = (day: number): Partial<Record<Item, number>> =>
  Object.assign(
    {},
    day >= FIRST_CRATE_DAY && crateOf(day),
    GIFTS[day],
    ...REPEATED_GIFTS.map(({ every, remainder, from, gift }) => day >= from && day % every === remainder && gift),
  );

/**
 * From this day on, players manage their own supplies, and the reward contains only enough food to heal the usual
 * wounds.
 */
const OWN_SUPPLIES_DAY = 9;
const food = (day: number): number => (day < OWN_SUPPLIES_DAY ? 60 : 10);
/** Rewards contain bandages on the first days, and again from the second chapter to the last rush of the fourth. */
const bandages = (day: number): number => {
  if (day < OWN_SUPPLIES_DAY) return 1;
  return day < 28 || day > 130 ? 0 : day <= 45 ? 6 : 10;
};
/**
 * Up to about day 100, the reward covers most of the bullets for a sortie. With fewer, players who go out all day have to
 * fight rushes with their blade. Afterwards, the camp's workshop produces enough.
 */
const bullets = (day: number): number => {
  if (day < OWN_SUPPLIES_DAY) return 60 + 5 * day;
  return day <= 30 ? 180 : Math.max(20, Math.min(220, 870 - 6.5 * day));
};

/**
 * Between these days, most levels of heroes cost about two million gold. The reward contains more gold, so that players
 * can buy a level every evening.
 */
const EXPENSIVE_LEVELS = [200, 300] as const;
const levelGold = (day: number): number => (day >= EXPENSIVE_LEVELS[0] && day <= EXPENSIVE_LEVELS[1] ? 1.5 : 1);

export function dayReward({ day, template, isActEnd }: Day): string[] {
  const factor = template === 'boss' ? 3 : isActEnd ? 2 : 1;
  return idsWithCounts({
    gold: roundAmount(wonGold(day) * (factor - 1 + levelGold(day))),
    // A sortie takes about 250 bullets, including the companions' shots. Loot and production cover the rest if players
    // use their blade at close range. Players who only shoot have to buy some bullets.
    bullet: roundAmount(bullets(day)),
    // Food heals the wounds of the day. Material pays for the next level of a piece of gear.
    ...(['easy', 'easiest', 'rooms'].includes(template)
      ? { food: roundAmount(food(day) / 2), material: roundAmount((60 + 1.5 * day * inflation(day)) * factor) }
      : { food: roundAmount(food(day) * factor), material: roundAmount((45 + 1.5 * day * inflation(day)) * factor) }),
    ...(bandages(day) > 0 && { bandage: bandages(day) }),
    ...giftOf(day),
    ...(factor > 1 && { gem: template === 'boss' ? 50 : 20 }),
  });
}

/** The crystal workshop opens on this day. Later chests also contain draws for it. */
const CRYSTALS_DAY = 45;

/**
 * The chest at the end of an act. The number of gems increases with every chapter, and the number of gold keys with
 * every sixth chapter.
 */
export function actChest({ day, chapter, act }: Day): string[] {
  const more = Math.floor(chapter / 6);
  const gem = 100 + 10 * (chapter - 1);
  const draws = [
    { purpleKey: 2, ...(more && { goldKey: more }) },
    { talkPhone: 2, ...(more && { goldKey: more }) },
    { goldKey: 2 + more, talkPhone: 1 },
  ];
  return idsWithCounts({
    gem: act === 2 ? gem * 2 : gem,
    ...draws[act],
    ...(day > CRYSTALS_DAY && { crystalGachaPoint: 20 + 10 * more }),
  });
}
