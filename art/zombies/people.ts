/** Everybody's skeleton and head, by the rows of the monster table. */
import { Resvg } from '@resvg/resvg-js';
import { CAST, monsters } from '../../content/zombies';
import { POWER, type Way } from '../../content/zombies/monsters';
import type { SkeletonSource } from '../source';
import { BEASTS } from './animals';
import { beast } from './beast';
import { bird } from './bird';
import { headOf, type Look } from './body';
import { CHAPTER_BOSSES } from './bosses';
import { CITY } from './city';
import type { Act } from './clips';
import { zombie } from './figure';
import { LEGENDS } from './legends';
import { still } from './still';
import { STREET } from './street';

const LOOKS: Record<number, Look> = { ...STREET, ...CITY, ...CHAPTER_BOSSES, ...LEGENDS };
const MYNAH = 16;

const CLIP: Record<Way, Act> = {
  bite: 'atk',
  shot: 'throw2',
  bomb: 'throw',
  blast: 'boom',
  slam: 'hit',
  volley: 'shutAll',
  call: 'cell',
  fan: 'throw3',
};

function make(id: number): SkeletonSource {
  const { powerType, powerNum, scale } = monsters[id];
  const acts: Act[] = ['idle', 'move', 'die', ...CAST[id].attacks.map((a) => CLIP[a.way])];
  if (powerType === POWER.sprint || powerType === POWER.auraSprint) acts.push('run');
  if (powerType === POWER.rally) acts.push('yell');
  const role = {
    name: `mon_${id}`,
    acts,
    big: monsters[id].isBoss === 2,
    blast: powerType === POWER.blast ? powerNum[0] / scale : 0,
  };
  if (id === MYNAH) return bird(role);
  if (BEASTS[id]) return beast(role, BEASTS[id]);
  if (!LOOKS[id]) throw new Error(`nobody has drawn zombie ${id}, ${CAST[id].name}`);
  return zombie(role, LOOKS[id]);
}

export const people: Record<number, SkeletonSource> = Object.fromEntries(
  Object.keys(CAST).map((id) => [id, make(+id)]),
);

/** Everything but the head of those on four legs. */
const BODY = /^(shadow|tail|feet|body|wing|fore|hind)/;

/** A head that fills a box of w × h; of tall hats the upper part may be lost. */
export function headIn(id: number, w: number, h: number): string {
  const look = LOOKS[id];
  if (look) {
    const high = (look.hat ?? 0) * 0.55;
    const k = Math.min(w / 124, h / (134 + high));
    return `<g transform="translate(${w / 2 + 4 * k},${h / 2 + (59 + high / 2) * k}) scale(${k})">${headOf(look)}</g>`;
  }
  const source = people[id];
  const head = still(
    source,
    'idle',
    0,
    source.slots.map((s) => s.name).filter((name) => BODY.test(name)),
  );
  const drawing = new Resvg(
    `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400" viewBox="-200 -300 400 400">${head}</svg>`,
  );
  const box = drawing.innerBBox();
  if (!box) throw new Error(`zombie ${id} has no head`);
  const k = Math.min(w / box.width, h / box.height);
  const [x, y] = [box.x + box.width / 2 - 200, box.y + box.height / 2 - 300];
  return `<g transform="translate(${w / 2},${h / 2}) scale(${k}) translate(${-x} ${-y})">${head}</g>`;
}
