/**
 * Nights on which the camp has visitors. The hero stands there alone at first, so few come, from several sides. They
 * wait for nobody's call: whoever calls others would keep the night from ending.
 */
import { table } from '../table';
import { chance } from '../world/chance';
import { editor } from '../world';
import { CAST } from '../zombies';
import { around, does, introduced } from './crew';
import { spawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface NightRow {
  /** strip_spawner */
  response: string[];
}

/** Every third night, and never after a boss: somebody who has beaten one may sleep. */
const visited = DAYS.filter(({ n, beat }) => n % 3 === 2 && beat !== 'boss' && beat !== 'return');

/** Sides from which they come, and how many from each: enough for half a minute and more. */
const sides = (day: number): number => (day < 11 ? 2 : 3);
/** Where there is a third side and soon the collector, fewer last as long, until company shoots well. */
const EACH = [
  [100, 8],
  [64, 6],
  [15, 4],
  [11, 5],
  [5, 6],
  [1, 4],
] as const;
const each = (day: number): number => EACH.find(([from]) => day >= from)![1];

/** Comes last, and carries what makes a night worth holding. He begins with the second chapter. */
const COLLECTOR = 60;

const { allResponse, lines } = editor.rows.allCamp['1'];
const strips = Object.keys(allResponse);
const awayFromHero = (strip: string): number =>
  Math.hypot(allResponse[strip].x - lines.playerPos.x, allResponse[strip].y - lines.playerPos.y);

const by = (ids: number[], value: (id: number) => number): number[] => [...ids].sort((a, b) => value(a) - value(b));
const calm = (ids: number[]): number[] => ids.filter((id) => !does(id, 'blast') && !does(id, 'call'));
/** The newest is met by daylight first, unless nobody else runs. */
const known = (ids: number[]): number[] =>
  by(ids, (id) => introduced.get(id) ?? 0).slice(0, Math.max(1, ids.length - 1));

const nights = Object.fromEntries(
  visited.map(({ day, chapter }) => {
    const dice = chance(day * 13);
    const who = around(day, chapter);
    const isFirst = chapter === 1;
    const plain = by(calm(who.plain), (id) => CAST[id].speed);
    const slow = plain.slice(0, isFirst ? 1 : Math.ceil(plain.length / 2));
    // Never all from the north: they would be upon him together, and it would be over in a moment.
    const from = isFirst ? 4 : dice.pick([1, 2, 4]);
    const open = Array.from({ length: sides(day) }, (_, i) => strips[(from + i) % strips.length]);
    open.sort((a, b) => awayFromHero(a) - awayFromHero(b));
    const response = open.map((strip, i) => {
      // Who comes from near by gives him something to do from the beginning, and walks. Who runs has the longest way, so
      // that he is seen coming.
      const isFar = i === open.length - 1;
      const wanted = isFar ? known(calm(who.fast)) : !i ? slow : isFirst ? calm(who.shots) : plain;
      const guests = [dice.pick(wanted.length ? wanted : plain), ...(isFar && !isFirst ? [COLLECTOR] : [])];
      const walker = dice.pick(!i || isFirst ? slow : plain);
      const monWave = [...guests.map((id) => `${id}_1`), `${walker}_${each(day) - guests.length}`];
      return `${strip}_${spawner({ type: 1, monWave })}`;
    });
    return [day, { response }];
  }),
);

export const campMonInfo = table<NightRow>('gameCfg_campMonInfo', nights, ({ response }, at, day) => {
  at.row('gameCfg_mapLoad', day);
  const open = response.map((text) => text.split('_')[0]);
  at.that(response.length > 1, 'ends as soon as the first lies: let them come from several sides');
  at.length([...new Set(open)], open.length, 'sides');
  for (const text of response) {
    const row = spawnerRow(Number(text.split('_')[1]));
    at.that(row.type === 1, `spawner ${text} doesn't wait for the night`);
    for (const m of row.monWave)
      at.that(!does(parseInt(m), 'call'), `${m} calls others, and the night would never end`);
  }
});
