/**
 * Nights on which zombies attack the camp. The hero is alone there at first, so few come, from one side after the
 * other, for about a minute. The last one carries the reward. Zombies that call others stay away: the night would never
 * end.
 */
import { table } from '../table';
import { seededRandom } from '../world/random';
import { mapTable } from '../world';
import { ZOMBIES } from '../zombies';
import { availableZombies, hasAttack, firstDayOf } from './spawn-sets';
import { registerSpawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface NightRow {
  /** spawnArea_spawner */
  response: string[];
}

/** The nights after a chapter's days 2, 5, 8 and so on, but never after a boss. */
const nightsWithZombies = DAYS.filter(
  ({ dayOfChapter, template }) => dayOfChapter % 3 === 2 && template !== 'boss' && template !== 'rematch',
);

/** Sides from which they come, and seconds from one to the next. */
const SIDE_COUNT = 3;
const SIDE_SECONDS = 12;
/** From this day on: how many come from each side, and their level as a part of the day; 1 is the day's own level. */
const SIDE_STRENGTHS = [
  [100, 8, 1],
  [64, 6, 1],
  [25, 5, 0.7],
  [20, 4, 0.75],
  [11, 4, 0.9],
  [8, 4, 0.75],
  [5, 3, 0.6],
  [1, 2, 1],
] as const;

/** Comes last, with a bag of loot. In the first chapter another one does, with a smaller bag. */
const COLLECTOR = 60;
const GLEANER = 56;

const { allResponse, lines } = mapTable.rows.allCamp['1'];
const spawnAreas = Object.keys(allResponse);
const distanceToHero = (area: string): number =>
  Math.hypot(allResponse[area].x - lines.playerPos.x, allResponse[area].y - lines.playerPos.y);

const sortedBy = (ids: number[], value: (id: number) => number): number[] =>
  [...ids].sort((a, b) => value(a) - value(b));
const withoutSpecialAttacks = (ids: number[]): number[] =>
  ids.filter((id) => !hasAttack(id, 'blast') && !hasAttack(id, 'call'));
/** Without the newest of them, unless it is the only one: new zombies are met by daylight first. */
const withoutNewest = (ids: number[]): number[] =>
  sortedBy(ids, (id) => firstDayOf.get(id) ?? 0).slice(0, Math.max(1, ids.length - 1));

const nights = Object.fromEntries(
  nightsWithZombies.map(({ day, chapter }) => {
    const random = seededRandom(day * 13);
    const who = availableZombies(day, chapter);
    const isFirst = chapter === 1;
    const plain = sortedBy(withoutSpecialAttacks(who.plain), (id) => ZOMBIES[id].speed);
    const slow = plain.slice(0, isFirst ? 1 : Math.ceil(plain.length / 2));
    // In the first chapter all come from the north, where a new player sees them in front of him.
    const from = isFirst ? 0 : random.pick([1, 2, 4]);
    const sides = Array.from({ length: SIDE_COUNT }, (_, i) => spawnAreas[(from + i) % spawnAreas.length]);
    sides.sort((a, b) => distanceToHero(a) - distanceToHero(b));
    const [, n, strength] = SIDE_STRENGTHS.find(([first]) => day >= first)!;
    const response = sides.map((area, i) => {
      // The first come from the nearest side, and walk. Fast ones get the longest way, so that they are seen coming.
      const isLast = i === SIDE_COUNT - 1;
      const wanted = isLast
        ? withoutNewest(withoutSpecialAttacks(who.fast))
        : !i
          ? slow
          : isFirst
            ? withoutSpecialAttacks(who.ranged)
            : plain;
      const singles = [random.pick(wanted.length ? wanted : plain), ...(isLast ? [isFirst ? GLEANER : COLLECTOR] : [])];
      const walkers = n - singles.length;
      const walker = random.pick(!i || isFirst ? slow : plain);
      return `${area}_${registerSpawner({
        type: 1,
        ...(i && { otherDt1: i * SIDE_SECONDS }),
        ...(strength < 1 && { otherDt2: Math.round(day * strength) }),
        monWave: [
          `${singles[0]}_1`,
          ...(walkers ? [`${walker}_${walkers}`] : []),
          ...singles.slice(1).map((id) => `${id}_1`),
        ],
      })}`;
    });
    return [day, { response }];
  }),
);

export const nightTable = table<NightRow>('gameCfg_campMonInfo', nights, ({ response }, check, day) => {
  check.row('gameCfg_mapLoad', day);
  const sides = response.map((text) => text.split('_')[0]);
  check.assert(response.length > 1, 'ends as soon as the first lies: let them come from several sides');
  check.length([...new Set(sides)], sides.length, 'sides');
  for (const text of response) {
    const row = spawnerRow(Number(text.split('_')[1]));
    check.assert(row.type === 1, `spawner ${text} doesn't wait for the night`);
    for (const m of row.monWave)
      check.assert(!hasAttack(parseInt(m), 'call'), `${m} calls others, and the night would never end`);
  }
});
