/** Zombie birds, which fly at shoulder height. */
import { loop, once, shape, wave, type BoneTracks, type Shape } from '../rig';
import { darken, line, lighten, ellipse, path } from '../shapes';
import type { SkeletonSource } from '../source';
import { fadeOut, customSkeleton } from './beast';
import { eye } from './face';
import type { ZombieOptions } from './figure';
import { keyframes } from './moves';
import { shaded } from './shading';

/**
 * Draws zombie birds and animates them. `bird` joins the plumage of one entry in BIRDS to a fixed
 * build: it draws wings, tail, feet and body from the colours, takes head and beak as finished
 * shapes, and hands parts, bones and clips to `customSkeleton`. SLOTS ties these together, because
 * its names select the parts, set their order and tell the death clip what to fade. The birds face
 * left, so forward is negative x. Shapes count y downwards as SVG does, while bones count it
 * upwards.
 */
interface Plumage {
  /**
   * Also gives the tail, 0.12 darker, and the light stroke on the wing. The heads don't read it
   * and bring their own colours, so a new coat may need a matching change there.
   */
  coat: string;
  /** Colour of the patch on the wing. */
  patch: string;
  /** Colour of the streaks on the chest. */
  streak: string;
  legs: string;
  head: Shape;
  /**
   * The lower half of the bill; the upper half belongs to `head`. Its bone has no offset from the
   * head bone, so both shapes share one origin, and its slot lies behind the head, which covers
   * the joint.
   */
  beak: Shape;
}

const MYNAH = '#3f3a5c';
const GOOSE = '#f7f4ec';
const GULL = '#f4f8fc';
const COCK = '#c9532f';

/** Birds by zombie number. */
export const BIRDS: Record<number, Plumage> = {
  16: {
    coat: MYNAH,
    patch: '#f4f1ea',
    streak: '#8fb58c',
    legs: '#ffb52e',
    beak: shape([-62, -8, 44, 22], () => shaded('M-22 -4L-52 2Q-36 12 -20 8Z', '#e08a1c')),
    head: shape(
      [-66, -66, 92, 82],
      () =>
        shaded('M-8 -50C-14 -66 2 -70 2 -56C10 -68 20 -58 10 -46Z', MYNAH) +
        shaded('M-34 -18C-34 -44 -12 -54 6 -48C24 -42 26 -14 12 0C-6 14 -34 8 -34 -18Z', MYNAH) +
        shaded('M-28 -22L-60 -8Q-44 2 -26 0Z', '#ffb52e') +
        shaded('M4 -30C20 -34 24 -20 14 -12C8 -10 0 -20 4 -30Z', '#ffd23c') +
        eye(-22, -26, 9, 'wide', '#8f8ab5', 'far') +
        eye(-2, -28, 11.5, 'wide', '#8f8ab5', 'near') +
        path('M-10 -2q6 4 12 0', 'none', 'stroke="#8fb58c" stroke-width="3"'),
    ),
  },
  44: {
    coat: GOOSE,
    patch: '#b9c4cc',
    streak: '#a7b58c',
    legs: '#f0781e',
    beak: shape([-92, -72, 50, 26], () => shaded('M-44 -62L-84 -54Q-66 -46 -42 -50Z', '#d9601a')),
    head: shape(
      [-98, -108, 130, 126],
      () =>
        shaded(
          'M14 6C20 -14 -6 -26 -8 -48C-10 -60 -4 -70 -14 -78C-34 -84 -40 -60 -34 -42C-30 -22 -22 4 -4 12Z',
          GOOSE,
        ) +
        shaded('M-56 -70C-56 -94 -34 -102 -16 -96C0 -88 -2 -62 -16 -54C-34 -46 -56 -50 -56 -70Z', GOOSE) +
        shaded('M-50 -72L-92 -62Q-72 -52 -46 -58Z', '#f0781e') +
        shaded('M-54 -80C-58 -96 -40 -98 -40 -84Z', '#e2592f') +
        line('M-24 -40q8 2 12 -2M-20 -26q8 2 12 -2', '#8fb58c', 3.4, 'opacity=".8"') +
        shaded('M-36 -16C-26 -8 -6 -12 6 -20L12 -8C-2 2 -24 6 -32 0Z', '#e2355a') +
        shaded('M-26 0L-16 24L-6 -2Z', '#c9274a') +
        eye(-40, -78, 8, 'mad', GOOSE, 'far') +
        eye(-20, -80, 10.5, 'mad', GOOSE, 'near'),
    ),
  },
  47: {
    coat: GULL,
    patch: '#8fa2b8',
    streak: '#b9c9d8',
    legs: '#ffb52e',
    beak: shape([-64, -10, 46, 24], () => shaded('M-22 -4L-56 2Q-38 12 -20 8Z', '#e08a1c')),
    head: shape(
      [-68, -56, 92, 74],
      () =>
        shaded('M-34 -18C-34 -44 -12 -54 6 -48C24 -42 26 -14 12 0C-6 14 -34 8 -34 -18Z', GULL) +
        shaded('M-28 -22L-62 -12Q-66 -4 -60 0L-26 0Z', '#ffc53a') +
        ellipse(-52, -5, 5, 3.4, '#e2492f') +
        eye(-22, -26, 8, 'mad', GULL, 'far') +
        eye(-2, -28, 11, 'mad', GULL, 'near'),
    ),
  },
  53: {
    coat: COCK,
    patch: '#2f6a5e',
    streak: '#ffc53a',
    legs: '#ffc53a',
    beak: shape([-60, -8, 42, 22], () => shaded('M-22 -4L-50 2Q-36 12 -20 8Z', '#d9901c')),
    head: shape(
      [-66, -84, 92, 108],
      () =>
        shaded('M-26 -44L-30 -68L-16 -56L-10 -78L2 -58L16 -72L16 -44Z', '#e2355a') +
        shaded('M-34 -18C-34 -44 -12 -54 6 -48C24 -42 30 -14 18 6C-2 18 -34 8 -34 -18Z', '#e0883a') +
        shaded('M-4 6L2 -10L14 8L20 -8L28 14L8 20Z', '#ffc53a') +
        shaded('M-28 -22L-56 -8Q-42 2 -26 0Z', '#ffc53a') +
        shaded('M-28 2Q-36 18 -26 24Q-16 18 -20 2Z', '#e2355a') +
        eye(-22, -26, 8.5, 'red', '#e0883a', 'far') +
        eye(-2, -28, 11, 'red', '#e0883a', 'near'),
    ),
  },
};

/**
 * From back to front. Each name must be a key of `parts` and also a bone in `bird`, as the slots
 * name no bone of their own.
 */
const SLOTS = ['tail', 'wingFar', 'feet', 'body', 'beak', 'head', 'wingNear'] as const;

/**
 * Only the wings follow `size`; body, feet and tail sway by fixed amounts. They share `times`,
 * which keeps the whole bird in one rhythm: with 3 beats, idle takes 0.4 s per beat (1.2 / 3) and
 * move about 0.27 s (0.8 / 3).
 */
const flap = (size: number, times: number): BoneTracks => ({
  wingNear: { r: wave(size, 0.12, times, -8) },
  wingFar: { r: wave(size, 0.1, times, 4) },
  body: { y: wave(3.5, 0.3, times) },
  feet: { r: wave(8, 0.4, times) },
  tail: { r: wave(6, 0.3, times) },
});

export function bird(options: ZombieOptions, { coat, patch, streak, legs, head, beak }: Plumage): SkeletonSource {
  // Shared by both wings. The origin sits at the root of the wing, so that rotating the bone
  // swings the tip.
  const wing = shape(
    [-14, -74, 100, 90],
    () =>
      shaded(
        'M-8 8C-12 -16 8 -56 40 -70C36 -56 56 -58 66 -52C54 -42 74 -36 78 -28C62 -24 70 -12 66 -6C40 -8 20 14 -8 8Z',
        coat,
      ) +
      shaded('M14 -22C26 -34 40 -36 54 -32C44 -24 48 -16 46 -12C34 -14 22 -10 14 -22Z', patch) +
      line('M2 -4Q16 -36 34 -52', lighten(coat, 0.35), 3, 'opacity=".6"'),
  );
  const parts = {
    tail: shape([-6, -14, 56, 40], () => shaded('M-4 -8L46 -6L36 4L48 12L34 14L36 24L-4 10Z', darken(coat, 0.12))),
    wingFar: wing,
    feet: shape([-18, -4, 34, 30], () => line('M-6 0v14M6 0v14M-12 20l6 -6l5 6M0 20l6 -6l6 6', legs, 4)),
    body: shape(
      [-44, -34, 88, 68],
      () =>
        shaded('M-36 -10C-32 -30 0 -34 24 -18C38 -8 40 8 26 18C4 30 -34 26 -36 -10Z', coat) +
        line('M-14 8q8 8 20 6M-10 -2q8 8 20 6', streak, 3, 'opacity=".8"'),
    ),
    beak,
    head,
    wingNear: wing,
  };
  // Keys are time:value with an optional easing, and times are fractions of the clip. The body
  // draws back to x = 22 and y = 24, then dives 52 forward and 50 down until 0.8, which is 0.64 s
  // into the 0.8 s clip. The beak shuts at 0.82, just after the dive.
  const peck: BoneTracks = {
    body: {
      x: keyframes('0:0 0.5:20 0.64:22:in 0.8:-30:out 1:0'),
      y: keyframes('0:0 0.5:22 0.64:24:in 0.8:-26:out 1:0'),
      r: keyframes('0:0 0.5:-16 0.8:34:out 1:0'),
    },
    head: { r: keyframes('0:0 0.5:10 0.8:-8 1:0') },
    beak: { r: keyframes('0:0 0.5:24 0.78:30 0.82:0 1:0') },
    wingNear: { r: keyframes('0:0 0.2:40 0.4:-50 0.6:60 0.8:-40:out 1:0') },
    wingFar: { r: keyframes('0:0 0.2:40 0.4:-50 0.6:60 0.8:-40:out 1:0') },
  };
  // The spread must come first: `body` then replaces the bobbing from `flap`, while wings, feet
  // and tail keep theirs. The beak gapes at 0.46, 0.62 and 0.78, for three cries.
  const yell: BoneTracks = {
    ...flap(46, 6),
    body: { y: keyframes('0:0 0.3:-8 0.44:14:out 0.8:12 1:0'), r: keyframes('0:0 0.44:-20 0.8:-18 1:0') },
    head: { r: keyframes('0:0 0.4:-8 0.5:-20 0.58:-8 0.66:-20 0.74:-8 1:0') },
    beak: { r: keyframes('0:0 0.36:4 0.46:34:out 0.54:6 0.62:34 0.7:6 0.78:30 1:0') },
  };
  // The bird ends on its back: y = -72 takes the body from 92 down to 20 above the root. It
  // bounces to -62 at 0.6, and the turn overshoots to -200 before it settles at -180.
  const drop: BoneTracks = {
    body: {
      x: keyframes('0:0 0.5:24 1:28'),
      y: keyframes('0:0 0.16:18:out 0.52:-72:in 0.6:-62:out 0.68:-72:in 1:-72'),
      r: keyframes('0:0 0.5:-200 0.6:-176 1:-180'),
    },
    shadow: { sx: keyframes('0:1 0.5:1.3 1:1.3') },
    wingNear: { r: keyframes('0:0 0.2:70 0.5:-30 0.6:30 0.7:10 1:10') },
    wingFar: { r: keyframes('0:0 0.2:50 0.5:-40 0.6:40 0.7:20 1:20') },
    beak: { r: keyframes('0:30 1:20') },
  };
  return customSkeleton(options, {
    size: [96, 140],
    shadowRadius: 24,
    bones: [
      { name: 'body', parent: 'root', y: 92 },
      { name: 'tail', parent: 'body', x: 26, y: 0 },
      { name: 'wingFar', parent: 'body', x: -4, y: 10 },
      { name: 'feet', parent: 'body', x: 2, y: -22 },
      { name: 'head', parent: 'body', x: -24, y: 14 },
      { name: 'beak', parent: 'head' },
      { name: 'wingNear', parent: 'body', x: 4, y: 8 },
    ],
    slots: SLOTS.map((name) => ({ name, part: parts[name], ...(name === 'wingFar' && { color: 0xb0b0cc }) })),
    clips: {
      // The head jerks from 6 to -10 within 0.06 of the clip, about 0.07 s.
      idle: () => loop(1.2, {}, { ...flap(34, 3), head: { r: keyframes('0:-4 0.4:6 0.46:-10:out 0.8:-6') } }),
      move: () => loop(0.8, { body: 8, head: -6 }, flap(44, 3)),
      atk: () => once(0.8, {}, peck),
      yell: () => once(1.1, {}, yell),
      die: () => once(0.9, {}, drop, fadeOut(SLOTS, 0.9)),
    },
  });
}
