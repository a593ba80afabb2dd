import { newHero } from './heroes';

/** An entry of a bag or list by what must be in it. Its key is known. */
type Entry = (key: string) => unknown;

const piece: Entry = (key) => ({ id: Number(key), type: 0, level: 1 });
const crystal: Entry = (key) => ({ id: Number(key), quality: 1, isEquip: false, crystalDt: [] });
const task: Entry = () => ({ targetNum: 0, getState: 0 });
const slot: Entry = () => ({ skillId: 0, skillNum: 0, raity: 0, status: 0 });
const eventTask: Entry = (key) => ({ id: Number(key), state: 0, type: 0, num: 0 });
const cell: Entry = () => ({ type: 0, id: 0, num: 0, status: 1, isNeedVideo: 0 });

/** Entries of bags that are empty at first, by the bag's name. What isn't here is a number or stands for itself. */
const IN_BAG: Readonly<Record<string, Entry>> = {
  friendInfo: () => newHero(0, 1, 100, 1),
  petBag: () => ({ id: 0 }),
  campBuilds: (key) => ({ id: key, type: Number(key.split('_')[1]), level: 1, hp: 100, workBuff: 0 }),
  weaponBag: piece,
  armorBag: piece,
  beltBag: piece,
  helmetBag: piece,
  ornamentsBag: piece,
  slugsBag: piece,
  propBag: (key) => ({ id: Number(key), level: 1, star: 1, debris: 0 }),
  refineInfo: (key) => ({ id: Number(key), refineSuccessNum: 0, refineNum: 0, slotInfo: { 1: slot('1') } }),
  slotInfo: slot,
  crystalDt: crystal,
  zombCardBag: () => ({ level: 1 }),
  roleTitleBag: () => ({ lastTime: 0, unLockType: 1 }),
  addResRecord: () => ({ videoUseNum: 0, gemUseNum: 0, lastRecord: 0 }),
  dayTaskLoad: task,
  weekTaskLoad: task,
  sixDayTaskLoad: () => [],
  propList: () => [],
  zombCardBattle: () => [],
  task: () => ({ curTargetNum: 0, isGet: false }),
  getReward: () => ({ type: 0, id: 0, num: 0, isGet: false }),
  reward: cell,
};

const IN_LIST: Readonly<Record<string, Entry>> = {
  equipCrystal: crystal,
  crystalDt: (key) => ({ id: Number(key), attribute: 1, x: 0.5, y: 0.5 }),
  openBoxTaskRecord: eventTask,
  blindBoxTaskRecord: eventTask,
  celebrationTaskRecord: eventTask,
  turnTableTaskRecord: eventTask,
  refreshShopDt: () => ({ id: 0, daZhe: 10, isBuy: false }),
};

/** What a record gets only later. */
const LATER: Readonly<Record<string, () => object>> = {
  passCheckInfo: () => ({
    id: 0,
    level: 0,
    pointNum: 0,
    rewardId: 1,
    passList: { 1: { reward: {}, status: 1 }, 2: { reward: {}, status: 0 }, 3: { reward: {}, status: 0 } },
    isDouble: false,
    pointInfo: [],
    addOffLineTime: 0,
    addMaxOil: 0,
  }),
};

const kindOf = (value: unknown): string => (Array.isArray(value) ? 'list' : typeof value);

/**
 * A copy of what was stored, with every hole filled from the usual value, at any depth: an older game didn't know the
 * member yet, or a number went wrong, which JSON writes as null. What only the copy has stays as it is.
 */
export function whole(stored: unknown, usual: unknown, name = ''): unknown {
  const sound = stored == null ? usual : (usual ?? LATER[name]?.());
  if (stored == null || (sound != null && kindOf(stored) !== kindOf(sound))) return usual;
  if (!(stored instanceof Object) || !(sound instanceof Object)) return stored;

  if (Array.isArray(stored)) {
    const places = sound as unknown[];
    return [...stored, ...places.slice(stored.length)]
      .map((entry, i) => whole(entry, places[i] ?? IN_LIST[name]?.(String(i))))
      .filter((entry) => entry !== undefined);
  }
  const usualMembers = sound as Record<string, unknown>;
  const entry = IN_BAG[name];
  const isBag = entry !== undefined || !Object.keys(sound).length;
  const own = Object.entries(stored).flatMap(([key, value]): [string, unknown][] => {
    if (!isBag) return [[key, key in sound ? whole(value, usualMembers[key], key) : value]];
    // Of what only counts or names, a hole is no entry at all.
    return value == null && !entry ? [] : [[key, whole(value, entry?.(key))]];
  });
  return Object.fromEntries([...Object.entries(sound).filter(([key]) => !(key in stored)), ...own]);
}
