import { defines, enums, ITEMS, type Thing } from '../../src/configs';
import { chapterOf, CHAPTERS, gold } from '../curve';
import { minutes } from '../said';
import { table } from '../table';
import { CHIPS, chipId } from './chips';
import { codeReward, gearCodes } from './codes';
import { propsOf } from './props';
import { cards } from '../zombies/cards';

export interface ItemRow {
  name: string;
  /** 1 grey to 7 cyan. */
  quality: number;
  intro: string;
  gradeNum?: string[] | number[];
}

/** Loot comes in grades, one for each chapter: what a container holds there, from least to most. */
const grades = (least: (day: number) => number): string[] =>
  CHAPTERS.map(([first, last]) => {
    const n = Math.max(1, Math.round(least((first + last) / 2)));
    return `${n}_${Math.max(n + 1, Math.round(n * 1.8))}`;
  });
const few = (n: number): string[] => CHAPTERS.map(([first]) => `1_${Math.max(1, Math.min(n, chapterOf(first)))}`);

const LOOT: Record<number, string[]> = {
  1: grades((day) => 8 + day / 80),
  2: grades((day) => gold(day) * 0.0006 + 3),
  3: grades((day) => 12 + day / 40),
  4: grades((day) => gold(day) * 0.01),
  5: few(4),
  6: few(1),
  7: few(1),
  8: few(1),
  9: few(1),
  10: few(1),
  12: few(2),
};

const redChips = CHIPS.map((_, family) => chipId(family, 6));
const redCards = Object.values(cards)
  .filter((c) => c.quality === 4)
  .map((c) => c.id);

/** What boxes draw from or let choose; gear by its code. */
const BOXES: Record<number, string[] | number[]> = {
  16: [70, 25, 5],
  17: [70, 30],
  20: [70, 30],
  22: gearCodes(4, 0),
  23: gearCodes(5, 0),
  26: gearCodes(4, 1),
  34: gearCodes(5, 1),
  40: gearCodes(5, 0),
  43: gearCodes(4, 2),
  65: redChips,
  66: propsOf(3),
  67: redCards,
  76: gearCodes(4, 2),
  77: gearCodes(5, 3),
};

const GEAR_BOXES = [22, 23, 26, 34, 40, 43, 76, 77];
const CHOICES: Record<number, string> = {
  65: 'gameCfg_slugInfo',
  66: 'gameCfg_propInfo',
  67: 'gameCfg_cardInfo',
};

const NUMBERS = Object.values<Thing>(ITEMS).map(([id]) => id);
/** Says how fast it grows back. */
const SERUM = `研究所的动力，每${minutes(defines.recoverPowerTime2)}滴一滴。`;

export const itemInfo = table<ItemRow>(
  'gameCfg_itemInfo',
  Object.fromEntries(
    Object.values(ITEMS).map(([id, name, quality, , intro]) => {
      const gradeNum = LOOT[id] ?? BOXES[id];
      const words = id === enums.topValueType.institutePower ? SERUM : intro;
      return [id, { name, quality, intro: words, ...(gradeNum ? { gradeNum } : {}) }];
    }),
  ),
  (row, at, id) => {
    at.that(NUMBERS.indexOf(id) === NUMBERS.lastIndexOf(id), 'two things have its number');
    at.picture('async', `item/img_item_${id}`);
    at.picture('async', `ui_frame/frame_${row.quality}`);
    if (GEAR_BOXES.includes(id)) for (const code of row.gradeNum ?? []) at.reward(codeReward(String(code)));
    if (CHOICES[id]) for (const choice of row.gradeNum ?? []) at.row(CHOICES[id], choice);
    at.that(row.gradeNum === undefined || row.gradeNum.length > 0, 'an empty box');
  },
);
