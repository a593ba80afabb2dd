/** Chooses the zombies of a day. Most belong to the day's chapter, and the others were introduced on earlier days. */
import type { SeededRandom } from '../world/random';
import { ZOMBIES, zombieRows } from '../zombies';
import { NON_BOSSES } from '../zombies/cast';
import type { AttackKind } from '../zombies/monsters';
import { DAYS } from './story';

/** A zombie's role in a fight, used to choose a day's zombies. */
export type ZombieClass = 'plain' | 'fast' | 'ranged' | 'elite';

export function zombieClassOf(id: number): ZombieClass {
  const z = ZOMBIES[id];
  if (z.quality > 1) return 'elite';
  if (z.isFast) return 'fast';
  return z.attacks[0].kind === 'bite' || z.attacks[0].kind === 'blast' ? 'plain' : 'ranged';
}

/**
 * Whether a zombie has a certain attack. Zombies that explode or summon others must be rare, because a dozen of them
 * would be too strong.
 */
export const hasAttack = (id: number, kind: AttackKind): boolean => ZOMBIES[id].attacks.some((a) => a.kind === kind);

/**
 * Zombies of other chapters that can appear in each chapter, once they have been introduced. Few are from the first
 * chapter, because those hardly hurt players any more.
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

/** The day on which each zombie is introduced. Some appear long before their own chapter. */
export const firstDayOf = new Map(
  [...DAYS].reverse().flatMap(({ newZombie, day }) => (newZombie ? [[newZombie, day] as const] : [])),
);
for (const [id, day] of firstDayOf)
  if (!ZOMBIES[id]) throw new Error(`day ${day} introduces zombie ${id}, which doesn't exist`);

/** Ids of the zombies that can appear on a day, by class. Those of the day's chapter come first. */
export function availableZombies(day: number, chapter: number): Record<ZombieClass, number[]> {
  const own = Object.keys(NON_BOSSES)
    .map(Number)
    .filter((id) => NON_BOSSES[id].chapter === chapter);
  const all = [...own, ...RETURNING[chapter - 1]].filter((id) => (firstDayOf.get(id) ?? Infinity) <= day);
  const ofClass = (zombieClass: ZombieClass): number[] => all.filter((id) => zombieClassOf(id) === zombieClass);
  // The elite that the day introduces is excluded, because it appears alone.
  const elite = ofClass('elite').filter((id) => firstDayOf.get(id) !== day);
  return { plain: ofClass('plain'), fast: ofClass('fast'), ranged: ofClass('ranged'), elite };
}

/**
 * Zombies that lead a rush, by chapter. They run nearly as fast as the hero. Several reach him at once, but he can
 * escape by stepping back. Slow zombies would arrive one by one and be shot, however many there are. The fifth chapter
 * has no rushes. The last row also applies to later chapters.
 */
const RUNNERS = [[13, 15], [15, 13], [15, 22, 10], [39, 32, 10], [], [32, 39, 22], [47, 32, 39], [51, 32, 47]];
/**
 * The zombie that leads the rush of a day. Rushes alternate between the runners that were introduced on earlier days.
 */
export function runnerOf(day: number, chapter: number): number | undefined {
  const known = (RUNNERS[chapter - 1] ?? RUNNERS[RUNNERS.length - 1]).filter((id) => firstDayOf.get(id)! < day);
  return known[day % known.length];
}

const WATCHDOG = 15;
const biteDamage = (id: number): number => Number(zombieRows[id].atkType[0].split('_')[1]);
/**
 * Factors for the level and the number of a runner in a rush, relative to watchdogs. Every runner bites about as hard as
 * a watchdog. Otherwise, two boars or couriers would kill a healthy hero before he can step back. As their level also
 * lowers their health, there are more of them.
 */
export function runnerFactors(id: number): { level: number; count: number } {
  const level = Math.min(1, biteDamage(WATCHDOG) / biteDamage(id));
  return { level, count: zombieRows[WATCHDOG].hp / (zombieRows[id].hp * level) };
}

/**
 * The plain zombie that is added on crowded days if all others explode. A crowd of exploding zombies would be too much
 * for any player.
 */
const MORNING_EXERCISER = 6;
/** Removes the plain and fast zombies that wake others. Used for crowded days. */
export const withoutWakers = (who: Record<ZombieClass, number[]>): Record<ZombieClass, number[]> => {
  const withoutRally = (ids: number[]): number[] => ids.filter((id) => ZOMBIES[id].ability?.[0] !== 'rally');
  const plain = withoutRally(who.plain);
  if (plain.every((id) => hasAttack(id, 'blast'))) plain.unshift(MORNING_EXERCISER);
  return { plain, fast: withoutRally(who.fast), ranged: who.ranged, elite: who.elite };
};

/** Percentage of each class among a day's zombies. */
export type ZombieMix = Partial<Record<ZombieClass, number>>;

/** Weight of an exploding type, as a fraction of the weight for all plain zombies. */
const EXPLODING_SHARE = 0.12;

/**
 * Chooses two types of plain zombies and one type of each other class. A briefing can show that many without scrolling.
 */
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
      // Exploding elites get a lower weight, because they are too strong in large numbers.
      return [{ id, weight: zombieClass === 'elite' && hasAttack(id, 'blast') ? Math.ceil(ratio / 3) : ratio }];
    }
    // The first half of the list contains the chapter's own zombies, so the first type is chosen from there.
    const first = random.int(0, kinds.length >> 1);
    const second = (first + random.int(1, kinds.length - 1)) % kinds.length;
    return [
      { id: kinds[first], weight: Math.round(ratio * (hasAttack(kinds[first], 'blast') ? EXPLODING_SHARE : 0.6)) },
      { id: kinds[second], weight: Math.round(ratio * (hasAttack(kinds[second], 'blast') ? EXPLODING_SHARE : 0.4)) },
    ];
  });
}
