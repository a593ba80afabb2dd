/** Everybody's skeleton and head, by the rows of the monster table. */
import { ZOMBIES, monsterRows } from '../../content/zombies';
import type { AttackKind } from '../../content/zombies/monsters';
import { zombieAbility } from '../../src/configs';
import { boundsOf } from '../kit';
import type { SkeletonSource } from '../source';
import { BEASTS } from './animals';
import { beast } from './beast';
import { BIRDS, bird } from './bird';
import { FIRE, blast } from './blast';
import { headOf, type ZombieLook } from './body';
import { CHAPTER_BOSSES } from './bosses';
import { CITY } from './city';
import type { ClipName } from './clips';
import { pageOf } from './atlas-pages';
import { zombie } from './figure';
import { LEGENDS } from './legends';
import { fitInto, drawPose } from './draw-pose';
import { STREET } from './street';
import { TRADES } from './trades';
import { WINTER } from './winter';

const LOOKS: Record<number, ZombieLook> = { ...STREET, ...CITY, ...WINTER, ...TRADES, ...CHAPTER_BOSSES, ...LEGENDS };

const CLIP: Record<AttackKind, ClipName> = {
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
  const { powerType, powerNum, scale, speed, isBoss } = monsterRows[id];
  const big = isBoss === 2;
  const acts: ClipName[] = ['idle', 'move', 'die', ...ZOMBIES[id].attacks.map((a) => CLIP[a.kind])];
  const power = zombieAbility(powerType);
  if (power.sprintAt !== undefined) acts.push('run');
  if (power.rallyAt !== undefined) acts.push('yell');
  const role = {
    name: `mon_${id}`,
    acts,
    // A step covers about 64 px, so that feet don't slide much.
    step: Math.min(1.5, Math.max(0.44, (64 * scale) / (speed * 60))),
    big,
    page: big ? 'bosses' : pageOf('zombies', id),
    blast: power.blastAt !== undefined ? powerNum[power.blastAt] / scale : 0,
  };
  if (BIRDS[id]) return bird(role, BIRDS[id]);
  if (BEASTS[id]) return beast(role, BEASTS[id]);
  if (!LOOKS[id]) throw new Error(`nobody has drawn zombie ${id}, ${ZOMBIES[id].name}`);
  // Nobody walks and falls like everybody.
  acts.push('die2', 'die3', 'move2');
  if (big) acts.push('threat');
  return zombie(role, LOOKS[id], acts.includes('boom') ? [blast(FIRE)] : []);
}

export const people: Record<number, SkeletonSource> = Object.fromEntries(
  Object.keys(ZOMBIES).map((id) => [id, make(+id)]),
);

/** Everything but the head of those on four legs. */
const BODY = /^(shadow|tail|feet|body|wing|fore|hind)/;

/** A face that fills a box of w × h; hats, horns and beards may reach out of it. `whole` shows as much as it can. */
export function headIn(id: number, w: number, h: number, whole = false): string {
  const look = LOOKS[id];
  if (look) {
    const high = (look.hatHeight ?? 0) * 0.55;
    const k = Math.min(w / (look.headWidth ?? 124), h / (134 + high));
    const head = headOf(look);
    if (!whole) {
      return `<g transform="translate(${w / 2 + 4 * k},${h / 2 + (59 + high / 2) * k}) scale(${k})">${head}</g>`;
    }
    const box = boundsOf(head);
    const less = Math.max(Math.min(w / box.w, h / box.h), k * 0.8);
    const [x, y] = [box.x + box.w / 2, box.y + box.h / 2];
    return `<g transform="translate(${w / 2},${h / 2}) scale(${less}) translate(${-x},${-y})">${head}</g>`;
  }
  const source = people[id];
  const head = drawPose(
    source,
    'idle',
    0,
    source.slots.map((s) => s.name).filter((name) => BODY.test(name)),
  );
  return fitInto(head, w, h);
}

/** The figure in a box of w × h. People stand in it and may lean out unless `whole`; beasts show nose and tail. */
export function figureIn(id: number, w: number, h: number, whole = false): string {
  const source = people[id];
  const body = drawPose(source, 'idle', 0);
  if (whole || !LOOKS[id]) {
    // Of a crocodile the front half says enough.
    const room = !whole && source.width > source.height * 2 ? w * 1.6 : w;
    return fitInto(drawPose(source, 'idle', 0, ['shadow']), room, h);
  }
  return `<g transform="translate(${w / 2 + 2},${h}) scale(${Math.min(h / source.height, (w * 1.3) / source.width)})">${body}</g>`;
}
