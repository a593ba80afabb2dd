/** What a won day and an opened chest bring. */
import { inflation, wonGold } from '../economy/budget';
import type { Item } from '../economy/items';
import { roundPrice, itemCodes } from '../economy/items';
import type { Day } from './story';

/**
 * Something to unpack nearly every day, until there is a gun, a coat and company. What a new house needs comes with it, and
 * fuel for a first evening that is longer than the first tank.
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
  // Who comes home from a first challenge, a first endless night or a first hard street has wounds to heal before the day's.
  14: { food: 100 },
  19: { food: 200 },
  20: { propPurpleKey: 3 },
  30: { refineItem: 100 },
  39: { food: 150 },
  45: { crystalGachaPoint: 50 },
};
/** Afterwards every evening opens a crate, and now and then the better one. */
const CRATES = 11;
/** By now everybody wears purple, and only the better ones can still surprise: they are fewer, and merge as well. */
const FINE_CRATES = 61;
const crateOf = (day: number): Partial<Record<Item, number>> => {
  if (day >= FINE_CRATES) return { goldKey: day % 3 ? 1 : 3 };
  return day % 3 ? { purpleKey: 2 } : { goldKey: 2 };
};
/** The rest in turns. Each opens with the house that takes it. */
const TURNS: { every: number; on: number; from: number; gift: Partial<Record<Item, number>> }[] = [
  { every: 6, on: 1, from: 15, gift: { talkPhone: 1 } },
  { every: 6, on: 5, from: 15, gift: { instituteCore: 10, institutePower: 10 } },
  { every: 8, on: 7, from: 21, gift: { propPurpleKey: 2 } },
  { every: 2, on: 0, from: 31, gift: { refineItem: 40 } },
  { every: 4, on: 1, from: 46, gift: { crystalGachaPoint: 40 } },
  // By now heroes reach the level from which gold alone helps them no further.
  { every: 4, on: 3, from: 103, gift: { breakItem: 200, breakUpLevelItem: 200 } },
  // From then on every level asks for them, and gold waits until they come.
  { every: 2, on: 0, from: 151, gift: { refineItem: 40, breakItem: 150, breakUpLevelItem: 600 } },
  // Red gear is fully grown by now, and a breakthrough costs ten times what the first ones did.
  { every: 2, on: 0, from: 222, gift: { refineItem: 40, breakItem: 500, breakUpLevelItem: 1500 } },
];
const giftOf = (day: number): Partial<Record<Item, number>> =>
  Object.assign(
    {},
    day >= CRATES && crateOf(day),
    GIFTS[day],
    ...TURNS.map(({ every, on, from, gift }) => day >= from && day % every === on && gift),
  );

/** From here on everybody looks after his own supplies: a day pays for its usual wounds, not for carelessness. */
const FED = 9;
/** By then the camp's own kitchen feeds half of them, and more guns fire. */
const COOKED = 30;
const food = (day: number): number => (day < FED ? 60 : 10);
/** Some to begin with, and again in the weeks in which cupboards hold too few. */
const bandages = (day: number): number => Number(day < FED || (day > 45 && day <= 96));
/** Whoever hasn't found a good blade yet needs his gun. */
const bullets = (day: number): number =>
  day < FED ? 60 + 5 * day : day <= COOKED ? 180 : Math.max(20, 100 - 0.6 * day);

export function dayReward({ day, template, isActEnd }: Day): string[] {
  const good = template === 'boss' ? 3 : isActEnd ? 2 : 1;
  return itemCodes({
    gold: roundPrice(wonGold(day) * good),
    // A sortie takes three hundred, companions' shots included. Streets and workshop bring the rest to whoever strikes those
    // who come near, the later the more; who only shoots has to buy some.
    bullet: roundPrice(bullets(day)),
    // Wounds are healed with food: more of it after a hard day. Every evening some piece of gear can grow.
    ...(['calm', 'rest', 'rooms'].includes(template)
      ? { food: roundPrice(food(day) / 2), material: roundPrice((60 + 1.5 * day * inflation(day)) * good) }
      : { food: roundPrice(food(day) * good), material: roundPrice((45 + 1.5 * day * inflation(day)) * good) }),
    ...(bandages(day) > 0 && { bandage: bandages(day) }),
    ...giftOf(day),
    ...(good > 1 && { gem: template === 'boss' ? 50 : 20 }),
  });
}

/** From here on the crystal workshop is open, and chests feed it, too. */
const CRYSTALS = 45;

/** Chests pay gems and something to draw with: more of it with every chapter, as gear merges by threes. */
export function chapterChest({ day, chapter, act }: Day): string[] {
  const more = Math.floor(chapter / 6);
  const gem = 100 + 10 * (chapter - 1);
  const draws = [
    { purpleKey: 2, ...(more && { goldKey: more }) },
    { talkPhone: 2, ...(more && { goldKey: more }) },
    { goldKey: 2 + more, talkPhone: 1 },
  ];
  return itemCodes({
    gem: act === 2 ? gem * 2 : gem,
    ...draws[act],
    ...(day > CRYSTALS && { crystalGachaPoint: 20 + 10 * more }),
  });
}
