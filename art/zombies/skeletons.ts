/** Skeletons and heads of all zombies in the monster table. */
import { ZOMBIES, zombieRows } from '../../content/zombies';
import type { AttackKind } from '../../content/zombies/monsters';
import { zombieAbility } from '../../src/configs';
import { boundsOf } from '../kit';
import type { SkeletonSource } from '../source';
import { BEASTS } from './animals';
import { beast } from './beast';
import { BIRDS, bird } from './bird';
import { FIRE_COLORS, blast } from './blast';
import { headOf, type ZombieLook } from './body';
import { EARLY_BOSSES } from './bosses';
import { CITY } from './city';
import type { ClipName } from './clips';
import { atlasOf } from './atlases';
import { zombie } from './figure';
import { LATE_BOSSES } from './late-bosses';
import { fitInto, drawPose } from './draw-pose';
import { STREET } from './street';
import { PORT_TO_VILLAGE } from './port-to-village';
import { WINTER } from './winter';

const LOOKS: Record<number, ZombieLook> = {
  ...STREET,
  ...CITY,
  ...WINTER,
  ...PORT_TO_VILLAGE,
  ...EARLY_BOSSES,
  ...LATE_BOSSES,
};

const ATTACK_CLIPS: Record<AttackKind, ClipName> = {
  bite: 'atk',
  shot: 'throw2',
  bomb: 'throw',
  blast: 'boom',
  slam: 'hit',
  bombRain: 'shutAll',
  call: 'cell',
  fan: 'throw3',
};

function buildSkeleton(id: number): SkeletonSource {
  const { powerType, powerNum, scale, speed, isBoss } = zombieRows[id];
  const isBig = isBoss === 2;
  const clipNames: ClipName[] = ['idle', 'move', 'die', ...ZOMBIES[id].attacks.map((a) => ATTACK_CLIPS[a.kind])];
  const ability = zombieAbility(powerType);
  if (ability.sprintParamsStart !== undefined) clipNames.push('run');
  if (ability.rallyParamsStart !== undefined) clipNames.push('yell');
  const options = {
    name: `mon_${id}`,
    clipNames,
    // Two steps cover about 64 pixels. Matching their duration to the zombie's speed keeps its feet from sliding.
    stepTime: Math.min(1.5, Math.max(0.44, (64 * scale) / (speed * 60))),
    isBig,
    atlas: isBig ? 'bosses' : atlasOf('zombies', id),
    blastRadius: ability.blastParamsStart !== undefined ? powerNum[ability.blastParamsStart] / scale : 0,
  };
  if (BIRDS[id]) return bird(options, BIRDS[id]);
  if (BEASTS[id]) return beast(options, BEASTS[id]);
  if (!LOOKS[id]) throw new Error(`zombie ${id}, ${ZOMBIES[id].name}, has no drawing`);
  // Two-legged zombies have several ways of walking and falling, so that crowds look less uniform.
  clipNames.push('die2', 'die3', 'move2');
  if (isBig) clipNames.push('threat');
  return zombie(options, LOOKS[id], clipNames.includes('boom') ? [blast(FIRE_COLORS)] : []);
}

export const zombieSkeletons: Record<number, SkeletonSource> = Object.fromEntries(
  Object.keys(ZOMBIES).map((id) => [id, buildSkeleton(+id)]),
);

/** Animal slots that aren't part of the head. */
const BODY_SLOTS = /^(shadow|tail|feet|body|wing|fore|hind)/;

/**
 * Draws a zombie's face in a box of w × h. Hats, horns and beards can extend beyond the box. With `whole`, the drawing
 * is scaled down to include them, but by at most 20 percent.
 */
export function headIn(id: number, w: number, h: number, part?: 'whole'): string {
  const look = LOOKS[id];
  if (look) {
    const extraHeadHeight = (look.extraHeadHeight ?? 0) * 0.55;
    const k = Math.min(w / (look.headWidth ?? 124), h / (134 + extraHeadHeight));
    const head = headOf(look, { hasMouth: true });
    if (!part) {
      return `<g transform="translate(${w / 2 + 4 * k},${h / 2 + (59 + extraHeadHeight / 2) * k}) scale(${k})">${head}</g>`;
    }
    const box = boundsOf(head);
    const scale = Math.max(Math.min(w / box.w, h / box.h), k * 0.8);
    const [x, y] = [box.x + box.w / 2, box.y + box.h / 2];
    return `<g transform="translate(${w / 2},${h / 2}) scale(${scale}) translate(${-x},${-y})">${head}</g>`;
  }
  const source = zombieSkeletons[id];
  const head = drawPose(
    source,
    'idle',
    0,
    source.slots.map((s) => s.name).filter((name) => BODY_SLOTS.test(name)),
  );
  return fitInto(head, w, h);
}

/**
 * Draws a whole zombie in a box of w × h. Its sides can extend beyond the box. With `whole`, the drawing is scaled down
 * to fit.
 */
export function figureIn(id: number, w: number, h: number, part?: 'whole'): string {
  const source = zombieSkeletons[id];
  const body = drawPose(source, 'idle', 0);
  if (part || !LOOKS[id]) {
    // Long animals are drawn larger, so their ends extend beyond the box.
    const width = !part && source.width > source.height * 2 ? w * 1.6 : w;
    return fitInto(drawPose(source, 'idle', 0, ['shadow']), width, h);
  }
  return `<g transform="translate(${w / 2 + 2},${h}) scale(${Math.min(h / source.height, (w * 1.3) / source.width)})">${body}</g>`;
}
