import { enums, type EquipType } from '../../../src/configs';

const { belt, ornament } = enums.equipType;

/** How a player behaves. Health is given as a part of his own, distances as parts of his weapon's range. */
export interface Habit {
  /** He stops to shoot when a zombie is nearer than this. */
  shootingDistance: number;
  /** Seconds for which he runs away after a bite. */
  dodgeTime: number;
  /** Below this health he takes a bandage. */
  healsBelow: number;
  /** Below this health he goes home, if the way is open. */
  goesHomeBelow: number;
  /** Below this health he throws bombs. */
  throwsBelow: number;
  /** Below this health he heals in the camp before he goes out again; after a defeat everybody does. */
  restsBelow: number;
  /** With fewer bandages he buys more in the shop. */
  minBandages: number;
  /** With fewer bandages he waits for the shop's next goods before he goes out. */
  bandagesToGoOut: number;
  /** With fewer bullets he buys some before he goes out. A sortie needs about 250. */
  minBullets: number;
  /** Seconds from one bandage to the next. */
  bandageInterval: number;
  /** With more bandages than this he uses them on light wounds, too. */
  spareBandages: number;
  /** Days from one round of upgrades to the next; after a defeat, and on the first days, he does one at once. */
  upgradeInterval: number;
  /** Kinds of gear that he levels first, and by how many levels they stay ahead. */
  preferredGear: readonly EquipType[];
  preferredGearLead: number;
  /** He keeps his companions' gear at this part of his own gear's levels, at least. */
  companionGearRatio: number;
  /** After so many defeats on one day he plays like the next more careful habit, until he has won. */
  learnsAfter: number;
  /** After so many lost tries in a row he stops and comes back tomorrow. */
  stopsAfter: number;
}

export const HABITS: Readonly<Record<string, Habit>> = {
  careful: {
    shootingDistance: 1,
    dodgeTime: 1.2,
    healsBelow: 0.6,
    goesHomeBelow: 0.4,
    throwsBelow: 1,
    restsBelow: 0.95,
    minBandages: 30,
    bandagesToGoOut: 20,
    minBullets: 350,
    bandageInterval: 0.6,
    spareBandages: 10,
    upgradeInterval: 1,
    preferredGear: [],
    preferredGearLead: 0,
    companionGearRatio: 0.5,
    learnsAfter: 1,
    stopsAfter: 2,
  },
  usual: {
    shootingDistance: 1,
    dodgeTime: 0.8,
    healsBelow: 0.5,
    goesHomeBelow: 0.25,
    throwsBelow: 1,
    restsBelow: 0.8,
    minBandages: 8,
    bandagesToGoOut: 0,
    minBullets: 150,
    bandageInterval: 1.5,
    spareBandages: 8,
    upgradeInterval: 1,
    preferredGear: [],
    preferredGearLead: 0,
    companionGearRatio: 0.5,
    learnsAfter: 2,
    stopsAfter: 4,
  },
  careless: {
    shootingDistance: 0.45,
    dodgeTime: 0,
    healsBelow: 0.25,
    goesHomeBelow: 0,
    throwsBelow: 0.4,
    restsBelow: 0.55,
    minBandages: 8,
    bandagesToGoOut: 0,
    minBullets: 150,
    bandageInterval: 1.5,
    spareBandages: 99,
    upgradeInterval: 3,
    preferredGear: [ornament, belt],
    preferredGearLead: 8,
    companionGearRatio: 0,
    learnsAfter: 2,
    stopsAfter: 4,
  },
};

const HABIT_ORDER = ['careless', 'usual', 'careful'];

/** After defeats a player becomes more careful for the rest of the day, by steps between two habits. */
export function habitAfterDefeats(lost: number, name: string): Habit {
  let position = HABIT_ORDER.indexOf(name);
  for (let left = lost; left > 0 && position < HABIT_ORDER.length - 1; left--)
    position += 1 / HABITS[HABIT_ORDER[Math.floor(position)]].learnsAfter;
  const from = HABITS[HABIT_ORDER[Math.floor(position)]];
  const to = HABITS[HABIT_ORDER[Math.ceil(position)]];
  const mixed = Object.entries(from).map(([key, value]) => {
    const other: unknown = to[key as keyof Habit];
    return [key, typeof value === 'number' ? value + (Number(other) - value) * (position % 1) : value];
  });
  return Object.fromEntries(mixed) as Habit;
}
