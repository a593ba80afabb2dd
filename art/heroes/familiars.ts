/** The familiars of two hero skins: a shadow and a bat. They can vanish and reappear in another place. */
import { EASE_IN, EASE_OUT } from '../rig/keyframes';
import { uniqueId } from '../kit';
import { loop, once, shape, wave, type BoneTracks } from '../rig';
import { meleeClips, READY } from '../rig/people';
import { shadedEllipse, softSpot, lighten, ellipse, path } from '../shapes';
import { toSvg, type SkeletonSource } from '../source';
import { heroFigure } from './figure';
import { puppet } from './puppet';
import { SKIN_LOOKS } from './skins';

/** Recolours a drawing in dark blue. */
const inNightColors = (svg: string): string => {
  const id = uniqueId();
  // Each group of five numbers in the matrix gives one output channel, the last being a constant.
  // Black becomes (.12, .05, .26) and white (.77, .51, 1), with blue clamped from 1.28, so light
  // and dark stay apart. Alpha is only multiplied by .94, so clear areas stay clear. The filter is
  // found by its id, hence a new one for each drawing.
  return (
    `<filter id="${id}" x="-0.1" y="-0.1" width="1.2" height="1.2" color-interpolation-filters="sRGB"><feColorMatrix values="` +
    `.3 .25 .1 0 .12 .16 .2 .1 0 .05 .34 .38 .3 0 .26 0 0 0 .94 0"/></filter><g filter="url(#${id})">${svg}</g>`
  );
};

/** The figure stretches upwards until only a line is left. `reappear` reverses this. */
const vanish: BoneTracks = {
  hips: {
    y: [
      [0, 0],
      [0.3, -8],
      [1, 46, EASE_IN],
    ],
    x: [
      [0, 0],
      [1, 0],
    ],
  },
  root: {
    sx: [
      [0, 1],
      [0.3, 1.16],
      [1, 0.12],
    ],
    sy: [
      [0, 1],
      [0.3, 0.84],
      [1, 1.7],
    ],
  },
};
/**
 * Starts from the exact values on which vanish ends (hips 46, width 0.12, height 1.7), so the
 * figure doesn't jump when one clip follows the other. Change both together.
 */
const reappear: BoneTracks = {
  hips: {
    y: [
      [0, 46],
      [0.6, -6],
      [1, 0],
    ],
  },
  root: {
    sx: [
      [0, 0.12],
      [0.6, 1.16],
      [1, 1],
    ],
    sy: [
      [0, 1.7],
      [0.6, 0.84],
      [1, 1],
    ],
  },
};

// prettier-ignore
const dash: BoneTracks = {
  hips: { y: [[0, -10], [0.4, -8], [1, 0]], x: [[0, -10], [0.5, -14], [1, 0]] },
  torso: { r: [[0, 34], [0.5, 30], [1, 0]] },
  head: { r: [[0, -22], [0.5, -20], [1, 0]] },
  armNear: { r: [[0, 96], [0.2, 90, EASE_IN], [0.45, -40, EASE_OUT], [1, 0]] },
  foreNear: { r: [[0, 40], [0.45, 30], [1, 0]] },
  weapon: { r: [[0, 20], [0.45, 60], [1, 0]] },
  armFar: { r: [[0, 70], [1, 0]] },
  thighFar: { r: [[0, -50], [0.6, -44], [1, 0]] },
  shinFar: { r: [[0, 30], [1, 0]] },
  thighNear: { r: [[0, 48], [0.6, 40], [1, 0]] },
  shinNear: { r: [[0, 20], [1, 0]] },
  pack: { r: [[0, -20], [1, 0]] },
};

/**
 * Builds a complete hero figure and then alters it in place: first the pictures are recoloured,
 * then the weapon is added, and last the clips are replaced. Switching off the robotic arm leaves
 * out its slot and claw.
 */
function shadowFamiliar(): SkeletonSource {
  const figure = heroFigure(10071, { ...SKIN_LOOKS[1007], hasRoboticArm: false });
  for (const slot of Object.values(figure.parts)) {
    for (const part of Object.values(slot)) {
      const { picture } = part;
      // A picture given as a string has no drawing of its own to recolour, and the shadow on the
      // floor keeps its colour.
      if (typeof picture === 'string' || picture.path.endsWith('/shadow')) continue;
      // Measured from the corner of the head's box at (-80, -156): (53, 112) is (-27, -44) and
      // (87, 112) is (7, -44), right on the eyes of the face. If that box changes, these spots
      // must move with it.
      const eyes = picture.path.endsWith('/head')
        ? softSpot(53, 112, 13, 9, '#ff5a6e', 0.95) + softSpot(87, 112, 14, 9, '#ff5a6e', 0.95)
        : '';
      // The new function reads the svg of the old picture held in the constant. Reading
      // part.picture there would make it call itself without end. The eyes are added outside the
      // filter and so stay red.
      part.picture = { ...picture, svg: () => inNightColors(toSvg(picture.svg)) + eyes };
    }
  }
  // heroFigure must have made a slot of this name. Otherwise the index is -1 and the next line
  // throws while the module loads.
  const weaponSlot = figure.slots.findIndex((s) => s.name === 'jinzhancao');
  figure.slots[weaponSlot].attachment = 'blade';
  // Added after the loop, so the blade keeps the colours given here. Its key has to equal the
  // attachment set above, and its atlas is the one heroFigure names for this id.
  figure.parts.jinzhancao = {
    blade: {
      picture: {
        path: `${figure.path}/blade`,
        bundle: figure.bundle,
        atlas: 'role_10071',
        w: 20,
        h: 98,
        svg:
          path('M7 80Q2 34 12 2Q18 40 13 80Z', '#c9b8ff') +
          path('M9 78Q6 36 12 8L11 78Z', '#ffffff', 'opacity=".7"') +
          path('M2 78h16v5h-16z', '#ff5a6e') +
          path('M7 83h6v13h-6z', '#2a2148'),
      },
      y: 37,
    },
  };
  const { idle, move, atk } = meleeClips;
  // Replaces all of the hero's clips. Idle keeps its bone movement but loses its slot changes. The
  // bat offers the same six clip names, so a clip added to one familiar is probably needed in the
  // other.
  figure.clips = {
    idle: { ...idle, slots: {} },
    move,
    atk,
    atk2: once(0.36, READY, dash),
    transmit1: once(0.22, READY, vanish),
    transmit2: once(0.26, READY, reappear),
  };
  return figure;
}

const BAT_COLOR = '#4a3a66';
/**
 * The origin is the joint at the body, and the wing reaches right to x = 64. The box covers x from
 * -8 to 66 and y from -40 to 22, so a larger outline needs a larger box.
 */
const wing = shape(
  [-8, -40, 74, 62],
  () =>
    path('M0 -4Q10 -34 44 -38Q60 -34 64 -14Q54 -16 50 -4Q40 -10 34 4Q24 -4 18 12Q8 8 0 6Z', BAT_COLOR) +
    path('M4 -2Q14 -24 44 -34Q34 -18 30 -2Q20 -6 14 6Z', lighten(BAT_COLOR, 0.2)),
);
/**
 * Both wings get the same tracks. They still beat as mirror images because the far wing hangs from
 * the mirrored bone.
 */
const flap = (size: number): BoneTracks => ({
  wingNear: { r: wave(size, 0, 1, -size * 0.5), sx: wave(0.12, 0.25, 1, 0.9) },
  wingFar: { r: wave(size, 0, 1, -size * 0.5), sx: wave(0.12, 0.25, 1, 0.9) },
  body: { y: wave(7, 0.6) },
});
/** Applies the tracks of a figure's root to the bat's body. */
const rootTracksOnBody = (moves: BoneTracks): BoneTracks => ({ body: moves.root });
/**
 * The shade isn't attached to the body, so it stays on the floor while the body flaps, lunges or
 * shrinks. The transmit clips take just the root tracks of vanish and reappear and put them on the
 * body; the hip tracks are dropped, as the bat has no hips.
 */
const bat = puppet({
  path: 'spine/role/role_10121',
  bundle: 'resRemote',
  width: 110,
  height: 130,
  pieces: [
    { name: 'shade', shape: shape([-22, -7, 44, 14], ellipse(0, 0, 22, 6.5, '#1d2320', 'opacity=".3"'), 1) },
    { name: 'body', at: [0, 92] },
    { name: 'left', parent: 'body', at: [-14, 4] },
    { name: 'wingFar', parent: 'left', copyOf: 'wingNear' },
    { name: 'wingNear', parent: 'body', at: [14, 4], shape: wing },
    {
      name: 'head',
      parent: 'body',
      shape: shape(
        [-32, -50, 62, 84],
        () =>
          path('M-20 -12L-26 -46L-4 -24ZM18 -12L26 -46L6 -24Z', BAT_COLOR) +
          path('M-18 -16L-22 -38L-9 -24ZM16 -16L22 -38L10 -24Z', '#d8304a') +
          shadedEllipse(0, 2, 25, 25, BAT_COLOR) +
          ellipse(-12, -2, 6.6, 7.6, '#ffe14d') +
          ellipse(7, -2, 7, 7.6, '#ffe14d') +
          ellipse(-13, -1, 2.6, 5, '#2b1530') +
          ellipse(6, -1, 2.6, 5, '#2b1530') +
          path('M-15 12Q-3 20 9 12Q6 20 -3 20T-15 12Z', '#2b1530') +
          path('M-10 14l3 8l3 -7zM2 15l2 7l3 -8z', '#ffffff') +
          path(
            'M-8 24q-4 8 -8 7M8 24q4 8 8 7',
            'none',
            `stroke="${BAT_COLOR}" stroke-width="5" stroke-linecap="round"`,
          ),
      ),
    },
  ],
  clips: {
    idle: loop(0.36, {}, flap(32)),
    move: loop(0.3, {}, { ...flap(38), head: { r: [[0, 14]] } }),
    atk: once(
      0.42,
      {},
      {
        body: {
          x: [
            [0, 0],
            [0.45, 22, EASE_IN],
            [0.8, -44, EASE_OUT],
            [1, 0],
          ],
          y: [
            [0, 0],
            [0.45, 18, EASE_IN],
            [0.8, -20, EASE_OUT],
            [1, 0],
          ],
          r: [
            [0, 0],
            [0.45, -24, EASE_IN],
            [0.8, 34, EASE_OUT],
            [1, 0],
          ],
        },
        wingNear: {
          r: [
            [0, 0],
            [0.45, 40],
            [0.8, -60, EASE_OUT],
            [1, 0],
          ],
        },
        wingFar: {
          r: [
            [0, 0],
            [0.45, 40],
            [0.8, -60, EASE_OUT],
            [1, 0],
          ],
        },
      },
    ),
    atk2: once(
      0.36,
      {},
      {
        body: {
          r: [
            [0, 40],
            [1, 0],
          ],
        },
        wingNear: {
          r: [
            [0, -60],
            [1, 0],
          ],
        },
        wingFar: {
          r: [
            [0, -60],
            [1, 0],
          ],
        },
      },
    ),
    transmit1: once(0.2, {}, rootTracksOnBody(vanish)),
    transmit2: once(0.24, {}, rootTracksOnBody(reappear)),
  },
});
// The far wing is a mirrored copy of the near one.
const left = bat.bones.find((b) => b.name === 'left');
// The mirroring sits on the parent bone, apart from the wing's own sx track, which flap animates.
if (left) left.scaleX = -1;

/**
 * Must stay below the constants: shadowFamiliar runs right here, while the module loads, and reads
 * dash, vanish and reappear.
 */
export const familiars: SkeletonSource[] = [shadowFamiliar(), bat];
