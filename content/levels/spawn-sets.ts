/** Who walks on a day: the chapter's own people, as far as they have been introduced, among old acquaintances. */
import type { SeededRandom } from '../world/random';
import { ZOMBIES } from '../zombies';
import { COMMON } from '../zombies/cast';
import { DAYS } from './story';

/** How somebody makes a day different. */
export type Role = 'plain' | 'fast' | 'ranged' | 'elite';

export function roleOf(id: number): Role {
  const z = ZOMBIES[id];
  if (z.quality > 1) return 'elite';
  if (z.isFast) return 'fast';
  return z.attacks[0].kind === 'bite' || z.attacks[0].kind === 'blast' ? 'plain' : 'ranged';
}

/** Whoever does these things is no good in numbers: a dozen of them would be a bomb, or never end. */
export const hasAttack = (id: number, way: 'blast' | 'call'): boolean =>
  ZOMBIES[id].attacks.some((a) => a.kind === way);

/** Who else is around in a chapter. They come from the chapters shortly before: nobody stays a threat for ever. */
const RETURNING = [
  [13, 15],
  [2, 1, 13, 15, 4],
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

/** Day on which somebody is met for the first time; some come to visit long before their own chapter. */
export const firstDayOf = new Map(
  [...DAYS].reverse().flatMap(({ newZombie, day }) => (newZombie ? [[newZombie, day] as const] : [])),
);
for (const [id, day] of firstDayOf)
  if (!ZOMBIES[id]) throw new Error(`day ${day} introduces zombie ${id}, who doesn't exist`);

/** Ids by role on this day; the chapter's own people first. */
export function availableZombies(day: number, chapter: number): Record<Role, number[]> {
  const own = Object.keys(COMMON)
    .map(Number)
    .filter((id) => COMMON[id].chapter === chapter);
  const all = [...own, ...RETURNING[chapter - 1]].filter((id) => (firstDayOf.get(id) ?? Infinity) <= day);
  const of = (role: Role): number[] => all.filter((id) => roleOf(id) === role);
  // Whoever is strong comes alone on his first day.
  const elite = of('elite').filter((id) => firstDayOf.get(id) !== day);
  return { plain: of('plain'), fast: of('fast'), ranged: of('ranged'), elite };
}

/** Nobody wakes a whole street that is full already. */
export const withoutRallying = (who: Record<Role, number[]>): Record<Role, number[]> => {
  const calm = (ids: number[]): number[] => ids.filter((id) => ZOMBIES[id].ability?.[0] !== 'rally');
  return { plain: calm(who.plain), fast: calm(who.fast), ranged: who.ranged, elite: who.elite };
};

/** Shares of the roles on a day. */
export type Mix = Partial<Record<Role, number>>;

/** Part of the plain people that may blow up. */
const EXPLODING_SHARE = 0.12;

/** Two kinds of plain people and one of each other sort: as many faces as a briefing shows without scrolling. */
export function chooseSpawnSet(
  mix: Mix,
  who: Record<Role, number[]>,
  random: SeededRandom,
): { id: number; weight: number }[] {
  return (Object.entries(mix) as [Role, number][]).flatMap(([role, ratio]) => {
    const kinds = who[role];
    if (kinds.length < 2 || role !== 'plain') {
      if (!kinds.length) return [];
      const id = random.pick(kinds);
      // Three who run and blow up are a task, six are a bomb.
      return [{ id, weight: role === 'elite' && hasAttack(id, 'blast') ? Math.ceil(ratio / 3) : ratio }];
    }
    // Most are the chapter's own, or came with the last one.
    const first = random.int(0, kinds.length >> 1);
    const second = (first + random.int(1, kinds.length - 1)) % kinds.length;
    return [
      { id: kinds[first], weight: Math.round(ratio * (hasAttack(kinds[first], 'blast') ? EXPLODING_SHARE : 0.6)) },
      { id: kinds[second], weight: Math.round(ratio * (hasAttack(kinds[second], 'blast') ? EXPLODING_SHARE : 0.4)) },
    ];
  });
}
