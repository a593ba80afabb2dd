/** What a won day and an opened chest bring. */
import { goldOf } from '../economy/budget';
import type { Item } from '../economy/items';
import { round, stock } from '../economy/items';
import type { Day } from './story';

/** The first days are paid well: somebody who has just arrived has nothing. */
const welcome = (day: number): number => 1 + 12 * Math.exp(-(day - 1) / 20);
/** Something to unpack nearly every day, until there is a gun, a coat and company. What a new house needs comes with it. */
const GIFTS: Record<number, Partial<Record<Item, number>>> = {
  2: { blueKey: 2 },
  3: { phone: 1 },
  4: { blueKey: 2 },
  5: { purpleKey: 1 },
  6: { blueKey: 2 },
  7: { phone: 1 },
  8: { blueKey: 2 },
  9: { purpleKey: 1 },
  10: { goldKey: 1 },
  11: { purpleKey: 1 },
  12: { purpleKey: 1, serum: 30 },
  13: { phone: 1 },
  14: { purpleKey: 2 },
  20: { propPurpleKey: 3 },
  30: { refineItem: 60 },
  45: { crystalTicket: 6 },
};
/** Afterwards in turns. Each opens with the house that takes it. */
const TURNS: { every: number; on: number; from: number; gift: Partial<Record<Item, number>> }[] = [
  { every: 2, on: 0, from: 15, gift: { purpleKey: 1 } },
  { every: 6, on: 1, from: 15, gift: { phone: 1 } },
  { every: 6, on: 3, from: 15, gift: { goldKey: 1 } },
  { every: 6, on: 5, from: 15, gift: { labCore: 2, serum: 10 } },
  { every: 8, on: 7, from: 21, gift: { propPurpleKey: 2 } },
  { every: 4, on: 1, from: 31, gift: { refineItem: 30 } },
  { every: 6, on: 3, from: 46, gift: { crystalTicket: 2 } },
];
/** For the first month every evening opens a crate. */
const FIRST_MONTH = 30;
const giftOf = (day: number): Partial<Record<Item, number>> =>
  Object.assign(
    {},
    day > 10 && day <= FIRST_MONTH && { purpleKey: 1 },
    GIFTS[day],
    ...TURNS.map(({ every, on, from, gift }) => day >= from && day % every === on && gift),
  );

export function dayReward({ day, beat, closes }: Day): string[] {
  const good = beat === 'boss' ? 3 : closes ? 2 : 1;
  return stock({
    gold: round(goldOf('day', day) * good * welcome(day)),
    // A sortie takes some three hundred, companions' shots included; the rest lies in the streets.
    bullet: round(120 + Math.min(120, 4 * day)),
    // Wounds are healed with food: more of it after a hard day. Every evening some piece of gear can grow.
    ...(['calm', 'rest', 'rooms'].includes(beat)
      ? { food: round(40 + day / 4), material: round((60 + day) * good) }
      : { food: round((80 + day / 2) * good), material: round((45 + day) * good) }),
    bandage: 3,
    ...giftOf(day),
    ...(good > 1 && { gem: beat === 'boss' ? 50 : 20 }),
  });
}

/** From here on the crystal workshop is open, and chests feed it, too. */
const CRYSTALS = 45;

/** Chests pay gems and something to draw with: more of it with every chapter, as gear merges by threes. */
export function chest({ day, chapter, act }: Day): string[] {
  const more = Math.floor(chapter / 6);
  const gem = 100 + 10 * (chapter - 1);
  const draws = [
    { purpleKey: 2, ...(more && { goldKey: more }) },
    { phone: 2, ...(more && { goldKey: more }) },
    { goldKey: 2 + more, phone: 1 },
  ];
  return stock({
    gem: act === 2 ? gem * 2 : gem,
    ...draws[act],
    ...(day > CRYSTALS && { crystalTicket: 2 + more }),
  });
}
