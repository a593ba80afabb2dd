import type { SkyName } from '../../../content/world/chapters';
import type { Season } from '../../../content/world/seasons';

/** Leaves or scraps of paper that fly or fall over a street. Tinted, they also serve as petals, snow, ash and rain. */
export interface Drift {
  picture: 'leaf' | 'paper';
  color: number;
  size: number;
  /** Horizontal speed (`wind`) and falling speed, in pixels per second. */
  wind: number;
  fall: number;
  /** Number of particles on the screen. Defaults to 12. */
  count?: number;
  /** Factor by which the picture is lengthened, for example for rain. */
  stretch?: number;
}

/** A colour and its opacity. */
type Tint = readonly [color: number, share: number];

/** The light and the weather of a street. */
export interface Atmosphere {
  /** Tint of the view at the lower edge of the screen (`near`) and at the upper edge (`far`). */
  near: Tint;
  far: Tint;
  /** Strength of cloud shadows, from 0 (clear sky) to 1. */
  clouds: number;
  /** Particles in the air, in addition to the leaves and paper on the ground. */
  drift?: Drift;
  isWet?: boolean;
  /** Darkness from 0 to 1. If it is set, the lamps are lit. */
  dark?: number;
}

const petals: Drift = { picture: 'paper', color: 0xffb3cf, size: 0.5, wind: 46, fall: 40 };
const leaves: Drift = { picture: 'leaf', color: 0xffffff, size: 0.9, wind: 60, fall: 34 };
const ash: Drift = { picture: 'paper', color: 0x4a4a52, size: 0.32, wind: 30, fall: 26 };
const snow: Drift = { picture: 'paper', color: 0xffffff, size: 0.34, wind: 18, fall: 52, count: 34 };
const dust: Drift = { picture: 'paper', color: 0xe0b878, size: 0.3, wind: 190, fall: 8 };
const pages: Drift = { picture: 'paper', color: 0xffffff, size: 0.9, wind: 110, fall: 20 };
const drops: Drift = { picture: 'paper', color: 0xcfe2f2, size: 0.16, wind: 150, fall: 1250, count: 44, stretch: 26 };

const MORNING: Atmosphere = { near: [0xffc36a, 0.08], far: [0xffd890, 0.24], clouds: 0.7 };
const NOON: Atmosphere = { near: [0x2a3a66, 0.05], far: [0xfff2c8, 0.14], clouds: 1 };

/** Light and weather of each street, by map number. */
const ATMOSPHERES_BY_MAP: Readonly<Record<number, Atmosphere>> = {
  1: MORNING, // market
  2: { near: [0xff9fbe, 0.07], far: [0xffd3dd, 0.22], clouds: 0.5, drift: petals }, // promenade
  3: { near: [0x2f6f86, 0.15], far: [0xbfe6ea, 0.26], clouds: 0.4, isWet: true }, // hospital
  4: { near: [0xffa63c, 0.12], far: [0xffcf7a, 0.26], clouds: 0.5, drift: leaves }, // school
  5: { near: [0x33405e, 0.14], far: [0xd5dde8, 0.38], clouds: 0.2, drift: pages }, // station
  6: { near: [0x7c4fb0, 0.08], far: [0xf2d2ff, 0.2], clouds: 0.8 }, // mall
  7: { near: [0x1f5f8c, 0.14], far: [0xcfe6f2, 0.36], clouds: 0.3, isWet: true }, // port
  8: { near: [0x8c4a1c, 0.14], far: [0xe0a468, 0.3], clouds: 0.6, drift: ash }, // factories
  9: { near: [0xff8a4a, 0.13], far: [0xffb98c, 0.26], clouds: 0.6 }, // homes
  10: { near: [0x3a4a2c, 0.09], far: [0xe8f0c0, 0.22], clouds: 1, drift: pages }, // ring road
  11: { near: [0x2c7a3c, 0.1], far: [0xe6f7a8, 0.24], clouds: 0.8, drift: leaves }, // park
  12: { near: [0x24407c, 0.15], far: [0xb8cdf5, 0.26], clouds: 1 }, // banks
  13: { near: [0xb07a2c, 0.15], far: [0xe8c384, 0.36], clouds: 0.4, drift: dust }, // cordon
  14: { near: [0x2f5f78, 0.14], far: [0xe4f2fa, 0.4], clouds: 0.2, drift: snow }, // institute
  15: { near: [0xffc23c, 0.1], far: [0xfff0a0, 0.24], clouds: 0.6, drift: petals }, // village
  16: { near: [0x4a1f6e, 0.2], far: [0xff8a6a, 0.26], clouds: 0 }, // night market
};

/**
 * Light and particles of each season. The season's light is mixed with the street's. `own` is the street's share, from
 * 0 to 1.
 */
const SEASONS: Record<Season, { light: Pick<Atmosphere, 'near' | 'far'>; own: number; drift?: Drift }> = {
  wild: { light: { near: [0x3f7a3c, 0.08], far: [0xf0ffb8, 0.2] }, own: 0.5 },
  autumn: { light: { near: [0xb0521c, 0.12], far: [0xffc67a, 0.26] }, own: 0.45, drift: { ...leaves, count: 20 } },
  winter: { light: { near: [0x3a5f92, 0.17], far: [0xe8f3ff, 0.3] }, own: 0.25, drift: snow },
  spring: { light: { near: [0xff9fbe, 0.05], far: [0xfff0d8, 0.22] }, own: 0.4, drift: { ...petals, count: 18 } },
};

/** Light and weather of each sky. These values override those of the street and the season. */
const SKIES: Record<SkyName, Partial<Atmosphere>> = {
  day: {},
  dawn: { near: [0xd8608c, 0.14], far: [0xffd2a8, 0.38], clouds: 0.4 },
  dusk: { near: [0x4a2470, 0.24], far: [0xff8a4a, 0.34], clouds: 0 },
  // This sky looks like late dusk. Nights are truly dark only in the camp and in cataclysms.
  night: { near: [0x101c48, 0.1], far: [0xff8a4a, 0.2], clouds: 0, dark: 0.25 },
  rain: { near: [0x22384e, 0.24], far: [0xa8bccb, 0.28], clouds: 0, drift: drops, isWet: true },
  fog: { near: [0xc8d2d6, 0.22], far: [0xe2e9ea, 0.62], clouds: 0 },
  storm: { near: [0x141c30, 0.34], far: [0x5a6c80, 0.34], clouds: 0, drift: drops, isWet: true, dark: 0.34 },
  blood: { near: [0x5a0c20, 0.26], far: [0xe2452f, 0.34], clouds: 0, dark: 0.28 },
};

function mixTints([a, shareA]: Tint, [b, shareB]: Tint, ownShare: number): Tint {
  const channel = (shift: number): number =>
    Math.round(((a >> shift) & 255) * ownShare + ((b >> shift) & 255) * (1 - ownShare)) << shift;
  return [channel(16) | channel(8) | channel(0), shareA * ownShare + shareB * (1 - ownShare)];
}

/** Default skies by map number. All other maps default to "day". */
const SKIES_BY_MAP: Readonly<Record<number, SkyName>> = { 30002: 'rain', 70001: 'night', 70002: 'blood' };

/**
 * Combines the light and weather of a street, a season and a sky. In winter, snow replaces all other particles,
 * including rain.
 */
export function atmosphereOf(map: number, season?: Season, sky = SKIES_BY_MAP[map] ?? 'day'): Atmosphere {
  const street = ATMOSPHERES_BY_MAP[map] ?? NOON;
  const seasonRow = season && SEASONS[season];
  const seasonal = seasonRow
    ? {
        ...street,
        near: mixTints(street.near, seasonRow.light.near, seasonRow.own),
        far: mixTints(street.far, seasonRow.light.far, seasonRow.own),
        drift: seasonRow.drift ?? street.drift,
        isWet: season !== 'winter' && street.isWet,
      }
    : street;
  const weather = SKIES[sky];
  return season === 'winter' ? { ...seasonal, ...weather, drift: snow, isWet: false } : { ...seasonal, ...weather };
}

/** Returns the light and weather of the camp: noon, mixed with the light of the season. */
export const campAtmosphere = (season?: Season): Atmosphere => atmosphereOf(0, season);

/**
 * Strength of the light at the left edge, in the middle and at the right edge. It decreases, because the sun is on the
 * left.
 */
const SUNLIGHT_FALLOFF = [1, 0.85, 0.7];

/**
 * Returns the colours of a grid of 3 × 3 points over the screen, starting with the bottom row. The colours are
 * premultiplied by their opacity. The tint is weaker in the middle row, where the hero is.
 */
export function ambientLight({ near, far }: Atmosphere): Uint32Array {
  const middle = [near[0], near[1] * 0.7] as const;
  return Uint32Array.from(
    [near, middle, far].flatMap(([color, share]) =>
      SUNLIGHT_FALLOFF.map((side) => {
        const alpha = share * side;
        const channel = (shift: number): number => Math.round(((color >> shift) & 255) * alpha);
        return ((Math.round(alpha * 255) << 24) | (channel(0) << 16) | (channel(8) << 8) | channel(16)) >>> 0;
      }),
    ),
  );
}
