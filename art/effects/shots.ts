/** Muzzle flashes of the robotic arm and the pets' gun, and the projectile of a sniper skill. */
import { EASE_IN_OUT } from '../rig/keyframes';
import { muzzleFlash } from '../gear/shots';
import type { SkeletonSource } from '../source';
import { repeat, effect, type Layer } from './effect';
import { BLACK_FLAME, DISC, DOT, GLOW } from './sprites';

const roboticArmFlash = muzzleFlash('x', {
  color: '#ff9a3a',
  length: 40,
  halfWidth: 10,
  sideAngles: [-36, 36, -70, 70],
  hasSmoke: true,
});
const petGunFlash = muzzleFlash('6', { color: '#7fd0ff', length: 28, halfWidth: 8, sideAngles: [-50, 50] });

/** A ball of black fire that flies to the right. It is as tall as a person. */
const blackFireball = effect(
  'bulletType/jushendan',
  'async',
  0.5,
  [170, 110],
  [
    { sprite: GLOW, tint: 0x9a3cff, additive: true, alpha: 0.8, size: 2, at: [-8, 0] },
    ...repeat(6, (i): Layer => ({
      sprite: BLACK_FLAME,
      pivot: [0.5, 0.2],
      at: [-6, [30, -30, 17, -17, 2, -4][i]],
      angle: 90 + [-16, 16, -8, 8, 3, -2][i],
      size: [1.05, 1.05, 1.4, 1.4, 1.9, 1.7][i],
      sy: [
        [0, 0.8],
        [0.3, 1.15],
        [0.6, 0.86],
        [0.8, 1.08],
        [1, 0.8],
      ],
      r: [
        [0, -5],
        [0.5, 5],
        [1, -5],
      ],
      phase: i / 6 + 0.04,
    })),
    { sprite: DISC, tint: 0xa548ff, size: 0.92 },
    { sprite: DISC, tint: 0x1c0f2c, size: 0.8, at: [-1, 0] },
    {
      sprite: GLOW,
      tint: 0xe9b4ff,
      additive: true,
      size: 0.62,
      at: [12, 12],
      s: [
        [0, 0.85, EASE_IN_OUT],
        [0.5, 1.15, EASE_IN_OUT],
        [1, 0.85],
      ],
    },
    ...repeat(4, (i): Layer => ({
      sprite: DOT,
      tint: 0xc77dff,
      additive: true,
      size: 0.5,
      at: [-30, [26, -20, 8, -34][i]],
      x: [
        [0, 0],
        [1, -90],
      ],
      a: [
        [0, 0],
        [0.2, 1],
        [1, 0],
      ],
      phase: i / 4 + 0.06,
    })),
  ],
);

export const shots: SkeletonSource[] = [
  // Rotated because the robotic arm points to the right, while all other weapons point to the left.
  { ...roboticArmFlash, bones: roboticArmFlash.bones.map((bone, i) => (i ? bone : { ...bone, rotation: 180 })) },
  petGunFlash,
  blackFireball,
];
