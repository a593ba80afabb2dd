import { enums, type EquipType } from '../../../src/configs';

const { armor, belt, helmet, ornament } = enums.equipType;

/** How somebody plays. Shares are of his health, distances of his weapon's range. */
export interface Habit {
  /** He backs off from whoever is nearer than this. */
  keepsAway: number;
  /** He stops to shoot when somebody is nearer than this; the greedy walk on among them. */
  stopsAt: number;
  /** Seconds for which he runs when he was hit. */
  dodgeTime: number;
  /** Below this he takes a bandage, goes home through an open door, or gives up. */
  healsAt: number;
  goesHomeAt: number;
  /** Only below this he thinks of his bombs. */
  throwsAt: number;
  givesUpAt: number;
  /** Below this he doesn't go out before he was in the medical room. */
  restsAt: number;
  /** With fewer bandages he looks for more in the shop. */
  bandages: number;
  /** With fewer bullets he buys some before he goes out. A sortie takes some 250. */
  bullets: number;
  /** With more bandages than this he takes one for every scratch. */
  spareBandages: number;
  /** So many days pass until he looks after gear, heroes and workshops again, unless he was beaten. */
  upgradeInterval: number;
  /** Gear that he levels before the rest, and by how many levels. */
  preferredGear: readonly EquipType[];
  preferredGearLead: number;
  /** His companions' gear has at least this part of his own's levels. */
  companionGearRatio: number;
  /** So many defeats on one day make him play like the next better one, until he has won. */
  learnsAfter: number;
  /** After so many lost tries in a row he has enough for today, and comes back tomorrow. */
  stopsAfter: number;
}

export const HABITS: Readonly<Record<string, Habit>> = {
  careful: {
    keepsAway: 0,
    stopsAt: 1,
    dodgeTime: 1.2,
    healsAt: 0.6,
    goesHomeAt: 0.4,
    throwsAt: 1,
    givesUpAt: 0.15,
    restsAt: 0.95,
    bandages: 30,
    bullets: 350,
    spareBandages: 10,
    upgradeInterval: 1,
    preferredGear: [armor, helmet],
    preferredGearLead: 3,
    companionGearRatio: 0.5,
    learnsAfter: 1,
    stopsAfter: 2,
  },
  usual: {
    keepsAway: 0,
    stopsAt: 1,
    dodgeTime: 0.8,
    healsAt: 0.5,
    goesHomeAt: 0.25,
    throwsAt: 1,
    givesUpAt: 0,
    restsAt: 0.8,
    bandages: 8,
    bullets: 150,
    spareBandages: 8,
    upgradeInterval: 1,
    preferredGear: [],
    preferredGearLead: 0,
    companionGearRatio: 0.5,
    learnsAfter: 2,
    stopsAfter: 4,
  },
  careless: {
    keepsAway: 0,
    stopsAt: 0.45,
    dodgeTime: 0,
    healsAt: 0.25,
    goesHomeAt: 0,
    throwsAt: 0.4,
    givesUpAt: 0,
    restsAt: 0.55,
    bandages: 8,
    bullets: 150,
    spareBandages: 99,
    upgradeInterval: 3,
    preferredGear: [ornament, belt],
    preferredGearLead: 8,
    companionGearRatio: 0,
    learnsAfter: 2,
    stopsAfter: 4,
  },
};

const ORDER = ['careless', 'usual', 'careful'];

/** Whoever was beaten minds himself more at the next try of the same day, some sooner and some later. */
export function habitAfterDefeats(lost: number, name: string): Habit {
  let at = ORDER.indexOf(name);
  for (let left = lost; left > 0 && at < ORDER.length - 1; left--) at += 1 / HABITS[ORDER[Math.floor(at)]].learnsAfter;
  const from = HABITS[ORDER[Math.floor(at)]];
  const to = HABITS[ORDER[Math.ceil(at)]];
  const mixed = Object.entries(from).map(([key, value]) => {
    const other: unknown = to[key as keyof Habit];
    return [key, typeof value === 'number' ? value + (Number(other) - value) * (at % 1) : value];
  });
  // Nobody learns to give up.
  return { ...(Object.fromEntries(mixed) as Habit), givesUpAt: HABITS[name].givesUpAt };
}
