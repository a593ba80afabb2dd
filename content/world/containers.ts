/** Containers that can be searched, and their loot. */
import { CHAPTER_DAYS } from '../curve';
import { ITEM } from '../economy/items';
import { table } from '../table';
import { FOOTPRINT_MARGIN } from './things';

export interface Container {
  readonly type: number;
  readonly name: string;
  /** Size of the picture. The full and the searched container have the same size. */
  readonly w: number;
  readonly h: number;
  /** Width and depth on the ground. */
  readonly footprint: readonly [number, number];
  /** Whether the container stops shots. */
  readonly solid?: boolean;
  readonly loot: Loot;
}

/** For the amounts in a container, see content/gear/items.ts. */
const { food, material, bullet, gold, gem, blueKey, bandage, oil } = ITEM;

/**
 * `always` items are found in every chapter, `first` items only in the first one, and `late` items from the second one
 * on.
 */
interface Loot {
  always: readonly number[];
  first?: readonly number[];
  late?: readonly number[];
  /** Weights for finding one, two or three different items. */
  weights: readonly number[];
}

export const CONTAINERS = {
  carton: {
    type: 1,
    name: '纸箱',
    w: 78,
    h: 76,
    footprint: [64, 24],
    loot: { always: [food, material, bullet], weights: [75, 25] },
  },
  woodBox: {
    type: 2,
    name: '木箱',
    w: 90,
    h: 88,
    footprint: [78, 30],
    loot: { always: [material, bullet, food], weights: [65, 35] },
  },
  dumpster: {
    type: 3,
    name: '垃圾箱',
    w: 136,
    h: 104,
    footprint: [120, 36],
    solid: true,
    loot: { always: [material, food], weights: [80, 20] },
  },
  wardrobe: {
    type: 4,
    name: '衣柜',
    w: 104,
    h: 156,
    footprint: [90, 28],
    solid: true,
    loot: { always: [gold, material], first: [bandage], weights: [65, 35] },
  },
  fridge: {
    type: 5,
    name: '冰箱',
    w: 82,
    h: 150,
    footprint: [68, 28],
    solid: true,
    loot: { always: [food, bandage], weights: [70, 30] },
  },
  safe: {
    type: 6,
    name: '保险箱',
    w: 88,
    h: 92,
    footprint: [74, 30],
    loot: { always: [gold, bullet], late: [gem, blueKey], weights: [60, 40] },
  },
  medicine: {
    type: 7,
    name: '药柜',
    w: 98,
    h: 148,
    footprint: [84, 26],
    loot: { always: [bandage, food], late: [gold], weights: [70, 30] },
  },
  toolChest: {
    type: 8,
    name: '工具柜',
    w: 104,
    h: 94,
    footprint: [90, 28],
    loot: { always: [material, bullet], late: [gold], weights: [60, 40] },
  },
  carBoot: {
    type: 9,
    name: '后备箱',
    w: 132,
    h: 118,
    footprint: [112, 38],
    solid: true,
    loot: { always: [food, material, bullet, gold], late: [oil], weights: [50, 35, 15] },
  },
  vending: {
    type: 10,
    name: '自动售货机',
    w: 104,
    h: 164,
    footprint: [88, 32],
    solid: true,
    loot: { always: [food, gold], weights: [70, 30] },
  },
  files: {
    type: 11,
    name: '文件柜',
    w: 80,
    h: 130,
    footprint: [66, 26],
    loot: { always: [gold, bullet], late: [material], weights: [75, 25] },
  },
  armyChest: {
    type: 12,
    name: '军用箱',
    w: 118,
    h: 84,
    footprint: [104, 32],
    loot: { always: [bullet, material], first: [bandage], late: [gem], weights: [45, 40, 15] },
  },
  cupboard: {
    type: 13,
    name: '橱柜',
    w: 116,
    h: 116,
    footprint: [102, 28],
    loot: { always: [food, material, gold], weights: [70, 30] },
  },
  bag: {
    type: 14,
    name: '旅行包',
    w: 78,
    h: 70,
    footprint: [60, 20],
    loot: { always: [food, bandage, bullet], weights: [70, 30] },
  },
} as const satisfies Record<string, Container>;

export type ContainerName = keyof typeof CONTAINERS;

/** The days of each chapter, in the format "first_last". The last chapter has no end. */
const DAY_RANGES = CHAPTER_DAYS.map(([first, last], i) => `${first}_${i === CHAPTER_DAYS.length - 1 ? 9999 : last}`);

export interface ContainerRow {
  rewardDay: string[];
  /** For each range of days, the entry of an item's `gradeNum` that determines its amount, counted from 1. */
  rewardNum: number[];
  rewardType: number[][];
  rewardChance: number[];
  isStop: number;
}

const row = ({ loot, solid }: Container): ContainerRow => ({
  rewardDay: DAY_RANGES,
  rewardNum: DAY_RANGES.map((_, i) => i + 1),
  rewardType: DAY_RANGES.map((_, i) => [...loot.always, ...((i ? loot.late : loot.first) ?? [])]),
  rewardChance: [...loot.weights],
  isStop: solid ? 1 : 0,
});

const types: readonly Container[] = Object.values(CONTAINERS);

export const containerTable = table<ContainerRow>(
  'gameCfg_colInfo',
  Object.fromEntries(types.map((c) => [c.type, row(c)])),
  (r, check, id) => {
    check.picture('async', `col_${id}`);
    check.picture('async', `col_${id}_1`);
    for (const list of [r.rewardNum, r.rewardType])
      check.length(list, r.rewardDay.length, 'a list with one entry per range of days');
    r.rewardType.forEach((items, i) => {
      check.assert(
        items.length >= r.rewardChance.length,
        `days ${r.rewardDay[i]} have fewer items than rewardChance has entries`,
      );
      for (const item of items) check.row('gameCfg_itemInfo', item);
    });
  },
);

/** The ground outline of an object with this width and depth, relative to the middle of its lower edge. */
export const footprintOutline = ([w, d]: readonly [number, number], x = 0): { x: number; y: number }[] => {
  const cut = Math.min(10, d / 3, w / 4);
  const [l, r, b, t] = [x - w / 2, x + w / 2, FOOTPRINT_MARGIN, FOOTPRINT_MARGIN + d];
  return [
    [l + cut, b],
    [r - cut, b],
    [r, b + cut],
    [r, t - cut],
    [r - cut, t],
    [l + cut, t],
    [l, t - cut],
    [l, b + cut],
  ].map(([px, py]) => ({ x: Math.round(px), y: Math.round(py) }));
};
