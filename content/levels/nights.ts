/**
 * Nights on which the camp has visitors. The hero stands there alone at first, so few come, from several sides. They
 * wait for nobody's call: whoever calls others would keep the night from ending.
 */
import { table } from '../table';
import { chance } from '../world/chance';
import { editor } from '../world';
import { CAST } from '../zombies';
import { around, does } from './crew';
import { spawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface NightRow {
  /** strip_spawner */
  response: string[];
}

/** Every third night, and never after a boss: somebody who has beaten one may sleep. */
const visited = DAYS.filter(({ n, beat }) => n % 3 === 2 && beat !== 'boss' && beat !== 'return');

/** Sides from which they come, and how many from each: enough for half a minute and more. */
const sides = (day: number): number => Math.min(3, 2 + Math.floor(day / 11));
/** From the fifteenth day on there is a third side and soon the collector: fewer last as long, until company shoots well. */
const EACH = [
  [100, 8],
  [64, 6],
  [15, 4],
  [5, 5],
  [1, 3],
] as const;
const each = (day: number): number => EACH.find(([from]) => day >= from)![1];

/** Comes last, and carries what makes a night worth holding. He begins with the second chapter. */
const COLLECTOR = 60;

const nights = Object.fromEntries(
  visited.map(({ day, chapter }) => {
    const dice = chance(day * 13);
    const who = around(day, chapter);
    const calm = (ids: number[]): number[] => ids.filter((id) => !does(id, 'blast') && !does(id, 'call'));
    const strips = Object.keys(editor.rows.allCamp['1'].allResponse);
    // One side is close to where the hero stands, so that he has something to do from the beginning. The first nights come
    // slowly, and from far apart: they last as long with fewer.
    const isFirst = chapter === 1;
    const from = isFirst ? 4 : dice.pick([0, 1, 2, 4]);
    const slowest = [...calm(who.plain)].sort((a, b) => CAST[a].speed - CAST[b].speed)[0];
    // One on each side is no walker but quick, or throws. Two of them would end the night.
    const kinds = [who.plain, who.fast, who.shots].map(calm).filter((ids) => ids.length);
    const response = Array.from({ length: sides(day) }, (_, i) => {
      const [walker, other] = [isFirst ? slowest : dice.pick(calm(who.plain)), dice.pick(kinds[i % kinds.length])];
      const isLast = chapter > 1 && i === sides(day) - 1;
      const monWave = [`${isLast ? COLLECTOR : other}_1`, `${walker}_${each(day) - 1}`];
      return `${strips[(from + i) % strips.length]}_${spawner({ type: 1, monWave })}`;
    });
    return [day, { response }];
  }),
);

export const campMonInfo = table<NightRow>('gameCfg_campMonInfo', nights, ({ response }, at, day) => {
  at.row('gameCfg_mapLoad', day);
  const strips = response.map((text) => text.split('_')[0]);
  at.that(response.length > 1, 'ends as soon as the first lies: let them come from several sides');
  at.length([...new Set(strips)], strips.length, 'sides');
  for (const text of response) {
    const row = spawnerRow(Number(text.split('_')[1]));
    at.that(row.type === 1, `spawner ${text} doesn't wait for the night`);
    for (const m of row.monWave)
      at.that(!does(parseInt(m), 'call'), `${m} calls others, and the night would never end`);
  }
});
