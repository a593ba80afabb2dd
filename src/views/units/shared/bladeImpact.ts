import { weaponFamily, enums, type AudioType } from '../../../configs';

const { dunqi, futou, liqi } = enums.audioType;

/** How a blade's hit feels. */
export interface BladeImpact {
  /** Seconds for which the swing stops. */
  stop: number;
  /** How far it throws the victim back, and how much it squashes him. */
  push: number;
  squash: number;
  /** Pixels by which a crit shakes the picture. */
  shake: number;
  /** Scale of its arc; blunt weapons raise dust instead. */
  slash: readonly [long: number, thick: number] | null;
  /** The arc glows. */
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

/** By the weapon's family. */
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

/** Hits without a blade (teeth, claws, waves) feel like a sword. */
export const impactOf = (family?: number): BladeImpact => IMPACTS[family ?? 0] ?? SWORD_IMPACT;
