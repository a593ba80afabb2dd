/** Rewards of won days and of the acts' chests. */
import { inflation, wonGold } from '../economy/budget';
import type { Item } from '../economy/items';
import { roundAmount, idsWithCounts } from '../economy/items';
import type { Day } from './story';

/**
 * Extra gifts of single days. On the first ones there is something to open nearly every day, until the player has a
 * gun, armour and companions, and fuel to play on. Later gifts are what a newly opened building or mode needs.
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
  // Food in place of the usual, to heal the wounds of the first challenge, endless defence and hard level.
  14: { food: 100 },
  19: { food: 200 },
  20: { propPurpleKey: 3 },
  30: { refineItem: 100 },
  39: { food: 150 },
  45: { crystalGachaPoint: 50 },
};
/** From here on every day pays keys for a crate, every third day for a better one, or for more. */
const FIRST_CRATE_DAY = 11;
/** By now everybody wears purple gear, so only the better crates are worth opening. */
const FIRST_GOLD_CRATE_DAY = 61;
const crateOf = (day: number): Partial<Record<Item, number>> => {
  if (day >= FIRST_GOLD_CRATE_DAY) return { goldKey: day % 3 ? 1 : 3 };
  return day % 3 ? { purpleKey: 2 } : { goldKey: 2 };
};
/**
 * Gifts that repeat every so many days, once players need them. Where two bring the same item, the later line counts.
 */
const REPEATED_GIFTS: { every: number; remainder: number; from: number; gift: Partial<Record<Item, number>> }[] = [
  { every: 6, remainder: 1, from: 15, gift: { talkPhone: 1 } },
  { every: 6, remainder: 5, from: 15, gift: { instituteCore: 10, institutePower: 10 } },
  { every: 8, remainder: 7, from: 21, gift: { propPurpleKey: 2 } },
  { every: 2, remainder: 0, from: 31, gift: { refineItem: 40 } },
  { every: 4, remainder: 1, from: 46, gift: { crystalGachaPoint: 40 } },
  // By now heroes reach level 50. From there on levels cost manuals (`breakUpLevelItem`), and breakthroughs cost badges
  // (`breakItem`).
  { every: 4, remainder: 3, from: 103, gift: { breakItem: 200, breakUpLevelItem: 200 } },
  // From then on manuals are what the levels wait for, not gold.
  { every: 2, remainder: 0, from: 151, gift: { refineItem: 40, breakItem: 150, breakUpLevelItem: 600 } },
  { every: 2, remainder: 1, from: 171, gift: { breakItem: 250, breakUpLevelItem: 600 } },
  // Red gear has its highest levels by now, and a breakthrough costs nearly three times as many badges as at level 50.
  { every: 2, remainder: 0, from: 222, gift: { refineItem: 40, breakItem: 500, breakUpLevelItem: 1500 } },
];
const giftOf = (day: number): Partial<Record<Item, number>> =>
  Object.assign(
    {},
    day >= FIRST_CRATE_DAY && crateOf(day),
    GIFTS[day],
    ...REPEATED_GIFTS.map(({ every, remainder, from, gift }) => day >= from && day % every === remainder && gift),
  );

/** From here on a day pays only for its usual wounds: players look after their own supplies. */
const OWN_SUPPLIES_DAY = 9;
/** Up to this day the reward has most of the bullets that a sortie takes; afterwards the camp's workshop makes more. */
const CAMP_SUPPLIES_DAY = 30;
const food = (day: number): number => (day < OWN_SUPPLIES_DAY ? 60 : 10);
/** On the first days, and again in the weeks in which too few are found. */
const bandages = (day: number): number => Number(day < OWN_SUPPLIES_DAY || (day > 45 && day <= 96));
/** Early on the gun is needed most: good blades are still rare. */
const bullets = (day: number): number =>
  day < OWN_SUPPLIES_DAY ? 60 + 5 * day : day <= CAMP_SUPPLIES_DAY ? 180 : Math.max(20, 100 - 0.6 * day);

export function dayReward({ day, template, isActEnd }: Day): string[] {
  const factor = template === 'boss' ? 3 : isActEnd ? 2 : 1;
  return idsWithCounts({
    gold: roundAmount(wonGold(day) * factor),
    // A sortie takes about two hundred and fifty, companions' shots included. What is found and made covers the rest for
    // players who use their blade when zombies come near; those who only shoot have to buy some.
    bullet: roundAmount(bullets(day)),
    // Food heals the day's wounds, material is for the next level of some gear.
    ...(['easy', 'easiest', 'rooms'].includes(template)
      ? { food: roundAmount(food(day) / 2), material: roundAmount((60 + 1.5 * day * inflation(day)) * factor) }
      : { food: roundAmount(food(day) * factor), material: roundAmount((45 + 1.5 * day * inflation(day)) * factor) }),
    ...(bandages(day) > 0 && { bandage: bandages(day) }),
    ...giftOf(day),
    ...(factor > 1 && { gem: template === 'boss' ? 50 : 20 }),
  });
}

/** The crystal workshop opens on this day; from then on chests hold draws for it, too. */
const CRYSTALS_DAY = 45;

/** The chest at the end of an act: gems, more with every chapter, and keys and phones, more with every sixth. */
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
