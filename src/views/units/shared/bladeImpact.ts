import { weaponFamily, enums, type AudioType } from '../../../configs';

const { dunqi, futou, liqi } = enums.audioType;

/** What players see and hear when a blade hits. */
export interface BladeImpact {
  /** How long the swing pauses, in seconds. */
  stop: number;
  /** The target is pushed back by `push` pixels and squashed by the fraction `squash`. */
  push: number;
  squash: number;
  /** Strength of the screen shake for a critical hit, in pixels. */
  shake: number;
  /** Scale of the white arc. Null for blunt weapons, which raise dust instead. */
  slash: readonly [long: number, thick: number] | null;
  /** Whether the arc glows. */
  isGlowing?: true;
  sound: AudioType;
  pitch: number;
}

const SWORD_IMPACT: BladeImpact = {
  stop: 0.05,
  push: 13,
  squash: 0.15,
  shake: 0,
  slash: [1, 1],
  sound: liqi,
  pitch: 1,
};

const IMPACTS: Readonly<Record<number, BladeImpact | undefined>> = {
  [weaponFamily.blunt]: { stop: 0.09, push: 22, squash: 0.25, shake: 4, slash: null, sound: dunqi, pitch: 0.88 },
  [weaponFamily.axe]: { stop: 0.07, push: 16, squash: 0.19, shake: 3, slash: [0.62, 1.7], sound: futou, pitch: 0.92 },
  [weaponFamily.sword]: SWORD_IMPACT,
  [weaponFamily.beamSword]: {
    stop: 0.03,
    push: 6,
    squash: 0.08,
    shake: 0,
    slash: [1.15, 0.9],
    isGlowing: true,
    sound: liqi,
    pitch: 1.4,
  },
};

/**
 * Returns the impact of a weapon family. Hits without a blade, such as bites and sword waves, have the impact of a
 * sword.
 */
export const impactOf = (family?: number): BladeImpact => IMPACTS[family ?? 0] ?? SWORD_IMPACT;
