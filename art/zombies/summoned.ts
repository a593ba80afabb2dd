/** The zombie that heroes and their rivals summon. It wears the camp's green scarf. */
import { shadedEllipse, softSpot } from '../shapes';
import type { SkeletonSource } from '../source';
import { once } from '../rig';
import { SUMMONED_COLORS, blast } from './blast';
import type { ZombieLook } from './body';
import { zombie } from './figure';
import { SKIN } from './face';
import { messyHair } from './hair';
import { keyframes } from './moves';
import { shaded } from './shading';
import { stain, customShape } from './wardrobe';

/**
 * The drawings are given as functions, so defining this object builds no markup; whoever receives
 * the look calls them.
 */
const LOOK: ZombieLook = {
  face: { skin: SKIN.ice, eyes: 'hollow', mark: 'stitch' },
  behindHead: () => softSpot(-4, -50, 84, 84, '#9dffb0', 0.4),
  inFrontOfHead: () => messyHair('#4fae6a'),
  top: '#6f86a8',
  legs: '#42536e',
  // The string order is the paint order, so the stain lies on top of the green cloth. stain(12,
  // -12, 5) gives a main spot 5 by 4 in radius at (12, -12) and two smaller drips at (16, -8.5)
  // and (10.5, -7).
  chest: () => shaded('M-32 -56H30L24 -40L-4 -30L-28 -40Z', '#5fd06a') + stain(12, -12, 5),
  onBack: customShape(-10, -16, 60, 60, () => shaded('M-4 -12Q22 -10 30 10T48 34Q26 38 14 22T-6 4Z', '#4fbf5c')),
};

/** The zombie climbs out of the ground behind a heap of earth. */
const climbOut = once(
  0.75,
  { armNear: -150, armFar: -165 },
  {
    heap: {
      sx: keyframes('0:0.2:overshoot 0.25:1 0.6:1 0.85:1.3'),
      sy: keyframes('0:0.1:overshoot 0.25:1 0.6:0.9 0.85:0'),
    },
    hips: {
      y: keyframes('0:-33 0.2:-33 0.6:8:out 0.75:0'),
      sx: keyframes('0:0.4 0.2:0.5 0.6:0.94 0.75:1'),
      sy: keyframes('0:0.1 0.2:0.14 0.6:1.12 0.75:1'),
    },
    shadow: { sx: keyframes('0:0.3 0.6:1') },
    armNear: { r: keyframes('0:0 0.62:0 1:72') },
    armFar: { r: keyframes('0:0 0.62:0 1:73') },
    head: { r: keyframes('0:16 0.6:-16 1:-7') },
  },
  {
    heap: {
      attachment: [
        [0, 'heap'],
        [0.64, null],
      ],
    },
  },
);

/**
 * The origin is near the foot of the mound, so the sy keys of climbOut make it rise from the
 * ground and sink back. Each triple is the x, y and radius of a lump painted over the mound: [4,
 * -28, 7] gives an ellipse 7 by 5.6 in radius.
 */
const HEAP = customShape(
  -56,
  -44,
  112,
  56,
  () =>
    shaded('M-52 8C-48 -14 -30 -16 -22 -30C-8 -44 14 -40 22 -26C34 -20 48 -12 52 8Q0 18 -52 8Z', '#7a6450') +
    [
      [-30, -8, 6],
      [4, -28, 7],
      [26, -6, 5],
      [-6, 0, 6],
    ]
      .map(([x, y, r]) => shadedEllipse(x, y, r, r * 0.8, '#9a8468'))
      .join(''),
);

/** The zombie lives for only five seconds, so it runs and attacks quickly. */
export function summonedZombie(): SkeletonSource {
  const options = {
    name: 'playerMon_1',
    folder: 'playerMon',
    bundle: 'async',
    stepTime: 0.44,
    biteTime: 0.5,
    blastRadius: 150,
  } as const;
  // Takes clips out of the result so that they can be renamed below. The last entry adds a bone
  // and a slot that must both be called heap, because climbOut scales the one and sets the
  // attachment of the other.
  const { clips, ...source } = zombie({ ...options, clipNames: ['idle', 'run', 'atk', 'boom'] }, LOOK, [
    blast(SUMMONED_COLORS),
    {
      bones: [{ name: 'heap', parent: 'root' }],
      slots: [{ name: 'heap', bone: 'heap' }],
      extraParts: { heap: { heap: HEAP } },
    },
  ]);
  // Each clip read here must also be in clipNames above. The run clip becomes move, and boom
  // becomes die, so this zombie dies by exploding.
  return { ...source, clips: { show: climbOut, idle: clips.idle, move: clips.run, atk: clips.atk, die: clips.boom } };
}
