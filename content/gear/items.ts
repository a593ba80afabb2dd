import { defines, enums, ITEMS, type ItemName, type ItemInfo } from '../../src/configs';
import { chapterOf, CHAPTER_DAYS, plannedGold } from '../curve';
import { minutesText, chineseNumber } from '../chinese';
import { table } from '../table';
import { CHIPS, chipId } from './chips';
import { rewardOfGearRef, gearRefs } from './gear-refs';
import { propsOf } from './props';
import { cards } from '../zombies/cards';

export interface ItemRow {
  name: string;
  /** From 1 (grey) to 7 (cyan). */
  quality: number;
  intro: string;
  /**
   * For loot, the amount in a container by chapter ("min_max"). For boxes, either the odds of each possible quality, or
   * the possible contents as ids or references such as "w_12".
   */
  gradeNum?: string[] | number[];
  /**
   * Set if the player chooses one of the contents. `gradeNum` lists references for gear, and ids for everything else.
   */
  choice?: 'gear' | 'slug' | 'prop' | 'zombCard';
}

/** The amount of an item in a container by chapter, in the format "min_max". */
const lootByChapter = (min: (day: number) => number): string[] =>
  CHAPTER_DAYS.map(([first, last]) => {
    const n = Math.max(1, Math.round(min((first + last) / 2)));
    return `${n}_${Math.max(n + 1, Math.round(n * 1.8))}`;
  });
const smallAmounts = (n: number): string[] =>
  CHAPTER_DAYS.map(([first]) => `1_${Math.max(1, Math.min(n, chapterOf(first)))}`);

const LOOT: Partial<Record<ItemName, string[]>> = {
  food: lootByChapter((day) => (chapterOf(day) < 4 ? 8 : 6) + day / 80),
  material: lootByChapter((day) => plannedGold(day) * 0.0006 + 3),
  // Later gear saves bullets, so containers hold fewer of them from chapter 5 on.
  bullet: lootByChapter((day) => (chapterOf(day) < 5 ? 12 : 7) + day / 40),
  gold: lootByChapter((day) => plannedGold(day) * 0.01),
  gem: smallAmounts(4),
  blueKey: smallAmounts(1),
  talkPhone: smallAmounts(1),
  purpleKey: smallAmounts(1),
  goldKey: smallAmounts(1),
  bandage: smallAmounts(1),
  oil: smallAmounts(2),
};

const redChips = CHIPS.map((_, family) => chipId(family, 6));
const redCards = Object.values(cards)
  .filter((c) => c.quality === 4)
  .map((c) => c.id);

/** Contents of random boxes: the odds of each possible quality, or references to the possible gear. */
const BOX_ODDS: Partial<Record<ItemName, string[] | number[]>> = {
  rSuiPianBox: [70, 25, 5],
  randomGreenWhiteWeapon: [70, 30],
  randomSlug: [70, 30],
  randomGoldWeapon: gearRefs(5, 0),
  randomPurpleWeapon_S: gearRefs(4, 2),
};

/** Boxes from which the player chooses one piece. */
const BOX_CHOICES: Partial<Record<ItemName, Required<Pick<ItemRow, 'choice' | 'gradeNum'>>>> = {
  selectEpic: { choice: 'gear', gradeNum: gearRefs(4, 0) },
  selectLegend: { choice: 'gear', gradeNum: gearRefs(5, 0) },
  selectZhiZhen: { choice: 'gear', gradeNum: gearRefs(4, 1) },
  seletJinSEZhizhen: { choice: 'gear', gradeNum: gearRefs(5, 1) },
  selectEpic_s: { choice: 'gear', gradeNum: gearRefs(4, 2) },
  selectZhiZhen_s: { choice: 'gear', gradeNum: gearRefs(5, 3) },
  selectRedChip: { choice: 'slug', gradeNum: redChips },
  selectRedProp: { choice: 'prop', gradeNum: propsOf(3) },
  selectRedCard: { choice: 'zombCard', gradeNum: redCards },
};

const { randomGoldWeapon, randomPurpleWeapon_S } = enums.topValueType;
const NUMBERS = Object.values<ItemInfo>(ITEMS).map(([id]) => id);
const SERUM = `研究所的动力，每${minutesText(defines.recoverPowerTime2)}滴一滴。`;
/** Texts that the description of an item must contain to match the rules, by item id. */
const TEXT_NUMBERS: Readonly<Record<number, string>> = {
  [enums.topValueType.oil]: `${chineseNumber(defines.costOil)}桶`,
  [enums.topValueType.breakUpLevelItem]: `${chineseNumber(defines.firstLevelWithManuals)}级`,
};

export const itemInfo = table<ItemRow>(
  'gameCfg_itemInfo',
  Object.fromEntries(
    (Object.keys(ITEMS) as ItemName[]).map((key) => {
      const [id, name, quality, , intro] = ITEMS[key];
      const gradeNum = LOOT[key] ?? BOX_ODDS[key];
      const words = key === 'institutePower' ? SERUM : intro;
      return [id, { name, quality, intro: words, ...(gradeNum && { gradeNum }), ...BOX_CHOICES[key] }];
    }),
  ),
  (row, check, id) => {
    check.assert(NUMBERS.indexOf(id) === NUMBERS.lastIndexOf(id), 'another item has the same id');
    check.picture('async', `item/img_item_${id}`);
    check.picture('async', `ui_frame/frame_${row.quality}`);
    const { choice, gradeNum = [] } = row;
    const isGear = choice === 'gear' || id === randomGoldWeapon || id === randomPurpleWeapon_S;
    for (const held of choice || isGear ? gradeNum : []) {
      check.reward(isGear ? rewardOfGearRef(String(held)) : `${enums.commonType[choice as 'slug']}_${held}_1`);
    }
    check.assert(row.intro.includes(TEXT_NUMBERS[id] ?? ''), `the description must contain "${TEXT_NUMBERS[id]}"`);
    check.assert(row.gradeNum === undefined || row.gradeNum.length > 0, 'the box is empty');
  },
);
