/** Who walks on a day: the chapter's own people, as far as they have been introduced, among old acquaintances. */
import type { Chance } from '../world/chance';
import { CAST } from '../zombies';
import { COMMON } from '../zombies/cast';
import { DAYS } from './story';

/** How somebody makes a day different. */
export type Role = 'plain' | 'fast' | 'shots' | 'elite';

export function roleOf(id: number): Role {
  const z = CAST[id];
  if (z.quality > 1) return 'elite';
  if (z.isFast) return 'fast';
  return z.attacks[0].way === 'bite' || z.attacks[0].way === 'blast' ? 'plain' : 'shots';
}

/** Whoever does these things is no good in numbers: a dozen of them would be a bomb, or never end. */
export const does = (id: number, way: 'blast' | 'call'): boolean => CAST[id].attacks.some((a) => a.way === way);

/** Who else is around in a chapter. They come from the chapters shortly before: nobody stays a threat for ever. */
const ACQUAINTED = [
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
export const introduced = new Map([...DAYS].reverse().flatMap(({ star, day }) => (star ? [[star, day] as const] : [])));
for (const [id, day] of introduced)
  if (!CAST[id]) throw new Error(`day ${day} introduces zombie ${id}, who doesn't exist`);

/** Ids by role on this day; the chapter's own people first. */
export function around(day: number, chapter: number): Record<Role, number[]> {
  const own = Object.keys(COMMON)
    .map(Number)
    .filter((id) => COMMON[id].chapter === chapter);
  const all = [...own, ...ACQUAINTED[chapter - 1]].filter((id) => (introduced.get(id) ?? Infinity) <= day);
  const of = (role: Role): number[] => all.filter((id) => roleOf(id) === role);
  return { plain: of('plain'), fast: of('fast'), shots: of('shots'), elite: of('elite') };
}

/** Nobody wakes a whole street that is full already. */
export const quiet = (who: Record<Role, number[]>): Record<Role, number[]> => {
  const calm = (ids: number[]): number[] => ids.filter((id) => CAST[id].power?.[0] !== 'rally');
  return { plain: calm(who.plain), fast: calm(who.fast), shots: who.shots, elite: who.elite };
};

/** Shares of the roles on a day. */
export type Mix = Partial<Record<Role, number>>;

/** Part of the plain people that may blow up. */
const BOMBS = 0.12;

/** Two kinds of plain people and one of each other sort: as many faces as a briefing shows without scrolling. */
export function choose(mix: Mix, who: Record<Role, number[]>, dice: Chance): { id: number; weight: number }[] {
  return (Object.entries(mix) as [Role, number][]).flatMap(([role, share]) => {
    const kinds = who[role];
    if (kinds.length < 2 || role !== 'plain') return kinds.length ? [{ id: dice.pick(kinds), weight: share }] : [];
    // Most are the chapter's own, or came with the last one.
    const first = dice.int(0, kinds.length >> 1);
    const second = (first + dice.int(1, kinds.length - 1)) % kinds.length;
    return [
      { id: kinds[first], weight: Math.round(share * (does(kinds[first], 'blast') ? BOMBS : 0.6)) },
      { id: kinds[second], weight: Math.round(share * (does(kinds[second], 'blast') ? BOMBS : 0.4)) },
    ];
  });
}
