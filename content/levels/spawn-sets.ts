/** Chooses the zombies of a day: the chapter's own and some of others, as far as they have been introduced. */
import type { SeededRandom } from '../world/random';
import { ZOMBIES } from '../zombies';
import { NON_BOSSES } from '../zombies/cast';
import type { AttackKind } from '../zombies/monsters';
import { DAYS } from './story';

/** What a zombie means for a fight, by which a day's zombies are chosen. */
export type ZombieClass = 'plain' | 'fast' | 'ranged' | 'elite';

export function zombieClassOf(id: number): ZombieClass {
  const z = ZOMBIES[id];
  if (z.quality > 1) return 'elite';
  if (z.isFast) return 'fast';
  return z.attacks[0].kind === 'bite' || z.attacks[0].kind === 'blast' ? 'plain' : 'ranged';
}

/** Zombies that explode or call others must be few: a dozen of them would be too strong, or never end. */
export const hasAttack = (id: number, kind: AttackKind): boolean => ZOMBIES[id].attacks.some((a) => a.kind === kind);

/**
 * By chapter: zombies of other chapters, also later ones, that come again once they have been met. Those of the first
 * chapter hardly hurt anybody any more, so that few of them come again.
 */
const RETURNING = [
  [13, 15],
  [2, 13, 15, 4],
  [5, 6, 3, 22, 28],
  [37, 5, 7, 22, 8, 32, 38],
  [5, 37, 7, 10, 8, 44, 41],
  [5, 6, 7, 10, 42, 11],
  [5, 6, 7, 10, 9, 12],
  [6, 7, 13, 8, 12],
  [5, 7, 13, 9, 14],
  [5, 7, 15, 9, 17],
  [6, 7, 13, 17],
  [5, 7, 13, 18, 12],
  [6, 7, 22, 20, 14],
  [5, 7, 22, 20, 17],
  [5, 7, 22, 20, 26],
  [6, 7, 22, 20, 26],
  [5, 7, 22, 28, 27],
  [6, 7, 32, 20, 26, 29],
  [5, 7, 32, 28, 31, 21],
];

/** The day on which a zombie is first presented; some visit long before their own chapter. */
export const firstDayOf = new Map(
  [...DAYS].reverse().flatMap(({ newZombie, day }) => (newZombie ? [[newZombie, day] as const] : [])),
);
for (const [id, day] of firstDayOf)
  if (!ZOMBIES[id]) throw new Error(`day ${day} introduces zombie ${id}, who doesn't exist`);

/** Ids of the zombies that may come on this day, by class; the chapter's own first. */
export function availableZombies(day: number, chapter: number): Record<ZombieClass, number[]> {
  const own = Object.keys(NON_BOSSES)
    .map(Number)
    .filter((id) => NON_BOSSES[id].chapter === chapter);
  const all = [...own, ...RETURNING[chapter - 1]].filter((id) => (firstDayOf.get(id) ?? Infinity) <= day);
  const ofClass = (zombieClass: ZombieClass): number[] => all.filter((id) => zombieClassOf(id) === zombieClass);
  // A new elite comes alone, not among the others.
  const elite = ofClass('elite').filter((id) => firstDayOf.get(id) !== day);
  return { plain: ofClass('plain'), fast: ofClass('fast'), ranged: ofClass('ranged'), elite };
}

/**
 * By chapter: who leads a rush. They run nearly as fast as the hero, so several arrive at once, and a player who steps back gets
 * away. Slow zombies walk into the guns one after the other, however many they are.
 */
const RUNNERS = [
  [13, 15],
  [15, 13],
  [22, 15, 10],
  [32, 39, 10],
];
/** Those who have been met on an earlier day take turns. */
export function runnerOf(day: number, chapter: number): number | undefined {
  const known = (RUNNERS[chapter - 1] ?? []).filter((id) => firstDayOf.get(id)! < day);
  return known[day % known.length];
}

/** Comes to full streets where all other plain ones explode: nobody could stand a crowd of these. */
const MORNING_EXERCISER = 6;
/** Without plain and fast ones that wake the others: for days with full streets. */
export const withoutWakers = (who: Record<ZombieClass, number[]>): Record<ZombieClass, number[]> => {
  const withoutRally = (ids: number[]): number[] => ids.filter((id) => ZOMBIES[id].ability?.[0] !== 'rally');
  const plain = withoutRally(who.plain);
  if (plain.every((id) => hasAttack(id, 'blast'))) plain.unshift(MORNING_EXERCISER);
  return { plain, fast: withoutRally(who.fast), ranged: who.ranged, elite: who.elite };
};

/** Percentages of the classes on a day. */
export type ZombieMix = Partial<Record<ZombieClass, number>>;

/** Weight of an exploding kind, as a part of what all plain ones have. */
const EXPLODING_SHARE = 0.12;

/** Two kinds of plain zombies and one of each other class: as many as a briefing shows without scrolling. */
export function chooseSpawnSet(
  mix: ZombieMix,
  who: Record<ZombieClass, number[]>,
  random: SeededRandom,
): { id: number; weight: number }[] {
  return (Object.entries(mix) as [ZombieClass, number][]).flatMap(([zombieClass, ratio]) => {
    const kinds = who[zombieClass];
    if (kinds.length < 2 || zombieClass !== 'plain') {
      if (!kinds.length) return [];
      const id = random.pick(kinds);
      // Elites that explode are too strong in numbers.
      return [{ id, weight: zombieClass === 'elite' && hasAttack(id, 'blast') ? Math.ceil(ratio / 3) : ratio }];
    }
    // The first kind is from the first half of the list, where the chapter's own stand.
    const first = random.int(0, kinds.length >> 1);
    const second = (first + random.int(1, kinds.length - 1)) % kinds.length;
    return [
      { id: kinds[first], weight: Math.round(ratio * (hasAttack(kinds[first], 'blast') ? EXPLODING_SHARE : 0.6)) },
      { id: kinds[second], weight: Math.round(ratio * (hasAttack(kinds[second], 'blast') ? EXPLODING_SHARE : 0.4)) },
    ];
  });
}
