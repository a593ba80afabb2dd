/** The one who gets up again for our side: the camp's green scarf tells it from the others. */
import type { ClipData } from '../../src/engine/skeleton/data';
import type { SkeletonSource } from '../source';
import { once } from '../rig';
import type { Look } from './body';
import { zombie } from './figure';
import { SKIN } from './face';
import { messy } from './hair';
import { beats } from './moves';
import { glow, soft } from './pen';
import { stain, thing } from './wardrobe';

/**
 * There is no `stance` here, so `zombie` falls back to 'reach'. The end of `rise` depends on that.
 */
const LOOK: Look = {
  face: { skin: SKIN.ice, eyes: 'hollow', mark: 'stitch' },
  under: () => glow(-4, -50, 84, 84, '#9dffb0', 0.4),
  over: () => messy('#4fae6a'),
  top: '#6f86a8',
  legs: '#42536e',
  chest: () => soft('M-32 -56H30L24 -40L-4 -30L-28 -40Z', '#5fd06a') + stain(12, -12, 5),
  back: thing(-10, -16, 60, 60, () => soft('M-4 -12Q22 -10 30 10T48 34Q26 38 14 22T-6 4Z', '#4fbf5c')),
};

/** Out of the ground, hands first. */
const rise = once(
  0.7,
  { armNear: -150, armFar: -165 },
  {
    hips: { y: beats('0:-150 0.3:-112:2 0.75:10:3 1:0'), sx: beats('0:0.7 0.75:1'), sy: beats('0:0.6 0.7:1.08 1:1') },
    shadow: { sx: beats('0:0.3 0.7:1.1 1:1'), sy: beats('0:0.3 0.7:1.1 1:1') },
    armNear: { r: beats('0:0 0.6:0 1:72') },
    armFar: { r: beats('0:0 0.6:0 1:73') },
    head: { r: beats('0:16 0.7:-16 1:-7') },
  },
);

export function friend(): SkeletonSource {
  const source = zombie(
    { name: 'playerMon_1', folder: 'playerMon', bundle: 'async', acts: ['idle', 'move', 'atk', 'boom'], blast: 150 },
    LOOK,
  );
  // The explosion is this zombie's death: the clip `boom` is taken out and returned under the name
  // `die`.
  const { boom: die, ...clips } = source.clips;
  // The body fades in during the first 0.14 seconds of the 0.7 that `rise` lasts. The blast gets
  // no such track, because it belongs to the explosion.
  const appear = source.slots
    .filter((s) => s.name !== 'blast')
    .map((s) => [
      s.name,
      {
        alpha: [
          [0, 0],
          [0.14, 1],
        ],
      },
    ]);
  // `show` ends with the arms at -150 + 72 = -78 and -165 + 73 = -92 and the head at -7, the
  // angles of `REACH`. Changing either side makes the zombie jump when the next clip starts.
  return {
    ...source,
    clips: { show: { ...rise, slots: Object.fromEntries(appear) as ClipData['slots'] }, ...clips, die },
  };
}
