import { enums, type EquipType } from '../../../src/configs';

const { belt, ornament } = enums.equipType;

/** A player's habits. Health is a fraction of the maximum. Distances are fractions of the weapon's range. */
export interface Habit {
  /** The player stops to shoot if a zombie is closer than this. */
  shootingDistance: number;
  /** Number of seconds that the player runs away after a bite. */
  dodgeTime: number;
  /** The player uses a bandage below this health. */
  healsBelow: number;
  /** The player goes home below this health, if the way home is open. */
  goesHomeBelow: number;
  /** The player throws bombs below this health. */
  throwsBelow: number;
  /** Below this health, the player heals in the camp before the next sortie. After a defeat, every player heals. */
  restsBelow: number;
  /** The player buys bandages in the shop if he has fewer than this. */
  minBandages: number;
  /** With fewer bandages than this, the player doesn't go out. He waits until the shop has new goods. */
  bandagesToGoOut: number;
  /** The player buys bullets before a sortie if he has fewer than this. A sortie needs about 250. */
  minBullets: number;
  /** Minimum time between two bandages, in seconds. */
  bandageInterval: number;
  /** With more bandages than this, the player also uses them for light wounds. */
  spareBandages: number;
  /**
   * Number of days between two rounds of upgrades. After a defeat and on the first days, the player upgrades
   * immediately.
   */
  upgradeInterval: number;
  /**
   * The kinds of gear that the player levels up first, and the number of levels by which they stay ahead of the other
   * kinds.
   */
  preferredGear: readonly EquipType[];
  preferredGearLead: number;
  /** Minimum level of the companions' gear, as a fraction of the level of the player's own gear. */
  companionGearRatio: number;
  /** After this many defeats on one day, the player adopts the next more careful habit until he wins the day. */
  learnsAfter: number;
  /** After this many consecutive defeats, the player stops and returns the next day. */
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

/**
 * Returns the player's habit after `lost` defeats on one day. Each defeat makes him more careful, so the result can be
 * a mixture of two habits.
 */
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
