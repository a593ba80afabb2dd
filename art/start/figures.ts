/** Figures of the start screen: three people and a dog around the fire, and zombies outside the fence. */
import { heroFigure } from '../heroes/figure';
import { HEROES } from '../heroes/looks';
import { dog } from '../heroes/pets/animals';
import { blink, loop, wave, type BoneTracks, type Stance } from '../rig';
import type { Part, Picture, SkeletonSource } from '../source';
import { softSpot } from '../shapes';
import { zombieSkeletons } from '../zombies/skeletons';

/** Copies a figure into the start screen's bundle, with only the given clips. */
function startFigure(
  name: string,
  figure: SkeletonSource,
  clips: SkeletonSource['clips'],
  density = 1.6,
): SkeletonSource {
  const path = `spine/start/${name}`;
  // A part that only names a picture by its path is returned as it is. The others get a copy, and
  // because the new fields come after the spread, they override the picture's own bundle, atlas
  // and density.
  const toStartBundle = (part: Part): Part => {
    if (typeof part.picture === 'string') return part;
    const picture: Picture = { ...part.picture, bundle: 'start', atlas: 'campers', density };
    // Swaps the figure's folder for the new one and keeps the rest. If the figure's path is
    // spine/role/role_1, the picture spine/role/role_1/head becomes spine/start/camper_clerk/head.
    // A picture path that doesn't contain the figure's path stays the same.
    return { ...part, picture: { ...picture, path: picture.path.replace(figure.path, path) } };
  };
  const parts = Object.entries(figure.parts).map(([slot, all]) => [
    slot,
    Object.fromEntries(Object.entries(all).map(([part, drawing]) => [part, toStartBundle(drawing)])),
  ]);
  // The bones and slots are still the same arrays as in the source figure, so they must not be
  // changed in place.
  return { ...figure, path, bundle: 'start', parts: Object.fromEntries(parts) as SkeletonSource['parts'], clips };
}

const SITTING: Stance = { thighNear: -76, shinNear: 66, thighFar: -88, shinFar: 84, torso: 3 };

/** The figure sits, breathes and looks around. */
const sittingIdle = (glance: number): BoneTracks => ({
  hips: { y: [[0, -21]] },
  torso: { r: wave(1.1, 0.3), sy: wave(0.014, 0.3, 2, 1) },
  head: { r: wave(glance, 0.4), y: wave(0.8, 0.34, 2) },
  armNear: { r: wave(2.4, 0.4) },
  foreNear: { r: wave(3, 0.5) },
  armFar: { r: wave(2.4, 0.5) },
  foreFar: { r: wave(3, 0.6) },
  pack: { r: wave(1.5, 0.5) },
});

const camper = (name: string, hero: number, seconds: number, arms: Stance, glance: number): SkeletonSource =>
  startFigure(`camper_${name}`, heroFigure(hero, HEROES[hero]), {
    idle: loop(seconds, { ...SITTING, ...arms }, sittingIdle(glance), blink(seconds, 0.22, 0.7)),
  });

/** The hands are stretched out towards the fire. */
const WARMING: Stance = { armNear: -48, foreNear: -34, armFar: -62, foreFar: -26 };
const IN_LAP: Stance = { armNear: -22, foreNear: -62, armFar: -20, foreFar: -66 };

const NIGHT_TINT = 0x4a5488;

/** A dark zombie with glowing eyes. */
function zombieInTheDark(name: string, zombie: number): SkeletonSource {
  const { idle, move } = zombieSkeletons[zombie].clips;
  const figure = startFigure(`lurker_${name}`, zombieSkeletons[zombie], { idle, move }, 1);
  // The index stays valid because the bones keep their order. The figure needs a bone named
  // "head", since `findIndex` would otherwise return -1.
  const head = figure.bones.findIndex((bone) => bone.name === 'head');
  // The shadow is removed here and from the slots below, so that no slot refers to a missing
  // attachment.
  const { shadow: _, ...parts } = figure.parts;
  const eyes: Picture = {
    path: 'spine/start/eyes',
    bundle: 'start',
    atlas: 'campers',
    w: 80,
    h: 40,
    svg: () =>
      [24, 54].map((x) => softSpot(x, 20, 15, 15, '#ff6a3c', 0.9) + softSpot(x, 20, 6, 6, '#ffe2a0', 1)).join(''),
  };
  // The eyes slot is appended after the tint is applied, so the eyes keep their full colour.
  return {
    ...figure,
    slots: [
      ...figure.slots.filter((slot) => slot.name !== 'shadow').map((slot) => ({ ...slot, color: NIGHT_TINT })),
      { name: 'eyes', bone: head, attachment: 'eyes', additive: true },
    ],
    parts: {
      ...parts,
      eyes: { eyes: { picture: eyes, x: -12, y: 46, width: 80 * EYES_SCALE, height: 40 * EYES_SCALE } },
    },
  };
}
/**
 * Must be initialised before `startFigures`, which calls `zombieInTheDark` while the module loads.
 * The eyes are shown at 44.8 by 22.4 units.
 */
const EYES_SCALE = 0.56;

export const startFigures: SkeletonSource[] = [
  camper('clerk', 1, 4.2, WARMING, 3),
  camper('firefighter', 8, 5, IN_LAP, -3),
  camper('fireworksGirl', 18, 4.6, WARMING, 3.4),
  startFigure('camper_dog', dog, { idle: dog.clips.idle }),
  zombieInTheDark('a', 1),
  zombieInTheDark('b', 3),
];
