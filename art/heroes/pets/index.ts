/** The skeletons of the five pets, and pictures of their heads. */
import type { SkeletonSource } from '../../source';
import { line } from '../../shapes';
import { dog, dogHead, hedgehog, hedgehogFace, pigeon, pigeonHead, quills } from './animals';
import { dragon, dragonHead, robot, robotBody } from './machines';

/**
 * Listed in the order of their ids, 1 to 5, as passed to `petSkeleton`.
 */
export const pets: SkeletonSource[] = [robot, dragon, dog, hedgehog, pigeon];

/** Draws a pet's head in a square of 100 × 100. */
const portrait = (x: number, y: number, k: number, draw: () => string) => (): string =>
  `<g transform="translate(${x} ${y}) scale(${k})">${draw()}</g>`;
/**
 * Pairs of pet id and drawing function, which `profilePictures` turns into avatars. The robot gets
 * its propeller as a line, because `robotBody` has none. The hedgehog joins ball and face, which
 * are separate bones in its skeleton. The scales differ because the drawings differ in size.
 */
export const petHeads: [number, () => string][] = [
  [1, portrait(50, 60, 1.12, () => line('M0 -32V-40M-22 -40H22', '#8fa0bc', 5) + robotBody())],
  [2, portrait(58, 60, 0.98, dragonHead)],
  [3, portrait(53, 76, 1.2, dogHead)],
  [
    4,
    portrait(
      54,
      58,
      1,
      () =>
        `<g transform="translate(6 -2) scale(.8)">${quills(37)}</g><g transform="translate(-8 10) scale(1.05)">${hedgehogFace()}</g>`,
    ),
  ],
  [5, portrait(56, 68, 1.5, pigeonHead)],
];
