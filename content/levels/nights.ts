/**
 * Nights on which the camp has visitors. The hero stands there alone at first, so few come, one side after the other: it
 * lasts the best part of a minute, and the last of them carries what makes it worth holding. They wait for nobody's call:
 * whoever calls others would keep the night from ending.
 */
import { table } from '../table';
import { seededRandom } from '../world/random';
import { editor } from '../world';
import { ZOMBIES } from '../zombies';
import { availableZombies, hasAttack, firstDayOf } from './spawn-sets';
import { spawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface NightRow {
  /** strip_spawner */
  response: string[];
}

/** Every third night, and never after a boss: somebody who has beaten one may sleep. */
const nightsWithZombies = DAYS.filter(({ n, template }) => n % 3 === 2 && template !== 'boss' && template !== 'return');

/** Sides from which they come, and seconds from one to the next: each has its moment, and one can breathe between. */
const SIDES = 3;
const PAUSE = 12;
/** How many from each side, and how strong they are against those whom his company meets by day. */
const FROM_EACH = [
  [100, 8, 1],
  [64, 6, 1],
  [25, 5, 0.7],
  [20, 4, 0.75],
  [11, 4, 0.9],
  [8, 4, 0.75],
  [5, 3, 0.6],
  [1, 2, 1],
] as const;

/** Comes last, with the bag. In the first chapter somebody does whose bag is smaller. */
const COLLECTOR = 60;
const GLEANER = 56;

const { allResponse, lines } = editor.rows.allCamp['1'];
const strips = Object.keys(allResponse);
const awayFromHero = (strip: string): number =>
  Math.hypot(allResponse[strip].x - lines.playerPos.x, allResponse[strip].y - lines.playerPos.y);

const by = (ids: number[], value: (id: number) => number): number[] => [...ids].sort((a, b) => value(a) - value(b));
const calm = (ids: number[]): number[] => ids.filter((id) => !hasAttack(id, 'blast') && !hasAttack(id, 'call'));
/** The newest is met by daylight first, unless nobody else runs. */
const known = (ids: number[]): number[] =>
  by(ids, (id) => firstDayOf.get(id) ?? 0).slice(0, Math.max(1, ids.length - 1));

const nights = Object.fromEntries(
  nightsWithZombies.map(({ day, chapter }) => {
    const random = seededRandom(day * 13);
    const who = availableZombies(day, chapter);
    const isFirst = chapter === 1;
    const plain = by(calm(who.plain), (id) => ZOMBIES[id].speed);
    const slow = plain.slice(0, isFirst ? 1 : Math.ceil(plain.length / 2));
    // From the east the way is long, and leads past the houses: a newcomer meets them all in front of him.
    const from = isFirst ? 0 : random.pick([1, 2, 4]);
    const open = Array.from({ length: SIDES }, (_, i) => strips[(from + i) % strips.length]);
    open.sort((a, b) => awayFromHero(a) - awayFromHero(b));
    const [, n, strength] = FROM_EACH.find(([first]) => day >= first)!;
    const response = open.map((strip, i) => {
      // Who comes from near by gives him something to do from the beginning, and walks. Who runs has the longest way, so
      // that he is seen coming.
      const isLast = i === SIDES - 1;
      const wanted = isLast ? known(calm(who.fast)) : !i ? slow : isFirst ? calm(who.ranged) : plain;
      const guests = [random.pick(wanted.length ? wanted : plain), ...(isLast ? [isFirst ? GLEANER : COLLECTOR] : [])];
      const walkers = n - guests.length;
      const walker = random.pick(!i || isFirst ? slow : plain);
      return `${strip}_${spawner({
        type: 1,
        ...(i && { otherDt1: i * PAUSE }),
        ...(strength < 1 && { otherDt2: Math.round(day * strength) }),
        monWave: [
          `${guests[0]}_1`,
          ...(walkers ? [`${walker}_${walkers}`] : []),
          ...guests.slice(1).map((id) => `${id}_1`),
        ],
      })}`;
    });
    return [day, { response }];
  }),
);

export const campMonInfo = table<NightRow>('gameCfg_campMonInfo', nights, ({ response }, check, day) => {
  check.row('gameCfg_mapLoad', day);
  const open = response.map((text) => text.split('_')[0]);
  check.assert(response.length > 1, 'ends as soon as the first lies: let them come from several sides');
  check.length([...new Set(open)], open.length, 'sides');
  for (const text of response) {
    const row = spawnerRow(Number(text.split('_')[1]));
    check.assert(row.type === 1, `spawner ${text} doesn't wait for the night`);
    for (const m of row.monWave)
      check.assert(!hasAttack(parseInt(m), 'call'), `${m} calls others, and the night would never end`);
  }
});
