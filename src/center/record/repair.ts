import { TASK_EVENT_NAMES } from '../../configs';
import { newHero } from './heroes';

/** Creates a default entry of a bag or list for the given key. */
type DefaultEntry = (key: string) => unknown;

const piece: DefaultEntry = (key) => ({ id: Number(key), type: 0, level: 1 });
const crystal: DefaultEntry = (key) => ({ id: Number(key), quality: 1, isEquip: false, crystalDt: [] });
const task: DefaultEntry = () => ({ targetNum: 0, getState: 0 });
const slot: DefaultEntry = () => ({ skillId: 0, skillNum: 0, raity: 0, status: 0 });
const eventTask: DefaultEntry = (key) => ({ id: Number(key), state: 0, type: 0, num: 0 });
const passReward: DefaultEntry = () => ({ type: 0, id: 0, num: 0, status: 1, isNeedVideo: 0 });

/**
 * Default entries for bags that are empty in a new save, by the name of the bag. The entries of all other bags aren't
 * repaired.
 */
const BAG_ENTRIES: Readonly<Record<string, DefaultEntry>> = {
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
  reward: passReward,
};

const LIST_ENTRIES: Readonly<Record<string, DefaultEntry>> = {
  equipCrystal: crystal,
  crystalDt: (key) => ({ id: Number(key), attribute: 1, x: 0.5, y: 0.5 }),
  ...Object.fromEntries(Object.values(TASK_EVENT_NAMES).map(({ tasksName }) => [`${tasksName}TaskRecord`, eventTask])),
  refreshShopDt: () => ({ id: 0, daZhe: 10, isBuy: false }),
};

/** Default values for fields that are null in a new save. */
const OPTIONAL_MEMBERS: Readonly<Record<string, () => object>> = {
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

const typeOf = (value: unknown): string => (Array.isArray(value) ? 'list' : typeof value);

type UnknownObject = Record<string, unknown>;

/**
 * Repairs a stored value. Parts that are missing or have the wrong type are replaced with defaults, at any depth. Parts
 * can be missing because an older version didn't have the field, or because a number was NaN, which JSON stores as
 * null. Returns the value itself if nothing needs repair, and otherwise a repaired copy.
 */
export function repaired(stored: unknown, defaultValue: unknown, name = ''): unknown {
  if (stored == null) return defaultValue;
  if (!(stored instanceof Object) && typeof stored === typeof defaultValue) return stored;
  const expected = defaultValue ?? OPTIONAL_MEMBERS[name]?.();
  if (expected == null) return stored;
  if (typeOf(stored) !== typeOf(expected)) return defaultValue;
  if (Array.isArray(stored)) return repairedList(stored, expected as unknown[], LIST_ENTRIES[name]);
  return stored instanceof Object
    ? repairedRecord(stored as UnknownObject, expected as UnknownObject, BAG_ENTRIES[name])
    : stored;
}

/**
 * Nearly all entries are complete, so they are first compared with a shared model. A new default entry is only created
 * for a repair.
 */
const repairedEntry = (stored: unknown, entry: DefaultEntry, model: unknown, key: string): unknown =>
  repaired(stored, model) === stored ? stored : repaired(stored, entry(key));

function repairedList(stored: unknown[], models: readonly unknown[], entry?: DefaultEntry): unknown[] {
  const model = entry?.('0');
  const isWhole = (value: unknown, i: number): boolean =>
    value != null && repaired(value, model ?? models[i]) === value;
  if (stored.length >= models.length && stored.every(isWhole)) return stored;
  return [...stored, ...models.slice(stored.length)]
    .map((value, i) => (entry ? repairedEntry(value, entry, model, String(i)) : repaired(value, models[i])))
    .filter((value) => value != null);
}

function repairedRecord(stored: UnknownObject, defaults: UnknownObject, entry?: DefaultEntry): UnknownObject {
  const members = Object.keys(defaults);
  const isBag = entry !== undefined || !members.length;
  const model = entry?.('0');
  let record = stored;
  for (const key of members) {
    if (key in stored) continue;
    if (record === stored) record = { ...stored };
    record[key] = defaults[key];
  }
  for (const key in stored) {
    const value = stored[key];
    const member = entry
      ? repairedEntry(value, entry, model, key)
      : key in defaults
        ? repaired(value, defaults[key], key)
        : value;
    // Null entries in a bag are removed if the bag has no default entries.
    const isEmptyEntry = isBag && member == null;
    if (member === value && !isEmptyEntry) continue;
    if (record === stored) record = { ...stored };
    if (isEmptyEntry) delete record[key];
    else record[key] = member;
  }
  return record;
}
