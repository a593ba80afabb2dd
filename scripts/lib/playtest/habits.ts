/** How somebody plays. Shares are of his health, distances of his weapon's range. */
export interface Habit {
  /** He backs off from whoever is nearer than this. */
  keepsAway: number;
  /** He stops to shoot when somebody is nearer than this; the greedy walk on among them. */
  stopsAt: number;
  /** Seconds for which he runs when he was hit. */
  dodges: number;
  /** Below this he takes a bandage, goes home through an open door, or gives up. */
  treatsAt: number;
  goesHomeAt: number;
  givesUpAt: number;
  /** Below this he doesn't go out before he was in the medical room. */
  restsAt: number;
  /** So many days pass until he looks after gear, heroes and workshops again, unless he was beaten. */
  tends: number;
  /** So many defeats on one day make him play like the next better one, until he has won. */
  learnsAfter: number;
}

export const HABITS: Readonly<Record<string, Habit>> = {
  careful: {
    keepsAway: 0.45,
    stopsAt: 1,
    dodges: 1,
    treatsAt: 0.7,
    goesHomeAt: 0.4,
    givesUpAt: 0.15,
    restsAt: 0.95,
    tends: 1,
    learnsAfter: 1,
  },
  usual: {
    keepsAway: 0,
    stopsAt: 1,
    dodges: 0.8,
    treatsAt: 0.5,
    goesHomeAt: 0.25,
    givesUpAt: 0,
    restsAt: 0.8,
    tends: 1,
    learnsAfter: 2,
  },
  careless: {
    keepsAway: 0,
    stopsAt: 0.45,
    dodges: 0,
    treatsAt: 0.25,
    goesHomeAt: 0,
    givesUpAt: 0,
    restsAt: 0.55,
    tends: 3,
    learnsAfter: 2,
  },
};

const ORDER = ['careless', 'usual', 'careful'];

/** Whoever was beaten minds himself more at the next try of the same day, some sooner and some later. */
export function soberedBy(lost: number, name: string): Habit {
  let at = ORDER.indexOf(name);
  for (let left = lost; left > 0 && at < ORDER.length - 1; left--) at += 1 / HABITS[ORDER[Math.floor(at)]].learnsAfter;
  const from = HABITS[ORDER[Math.floor(at)]];
  const to = HABITS[ORDER[Math.ceil(at)]];
  const mixed = Object.entries(from).map(([key, value]) => [key, value + (to[key as keyof Habit] - value) * (at % 1)]);
  // Nobody learns to give up.
  return { ...(Object.fromEntries(mixed) as Habit), givesUpAt: HABITS[name].givesUpAt };
}
