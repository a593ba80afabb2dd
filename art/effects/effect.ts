/**
 * Effects consist of a few small pictures that grow, rotate, move and fade. Most pictures are white and are tinted
 * here, so that fire, ice and honey can share them.
 *
 *     effect('bulletEffect/skillEffect_3', 'resRemote', 0.4, 120, [
 *       { sprite: GLOW, tint: 0xffc24a, additive: true, s: [[0, 0.3], [0.2, 1], [1, 1.2]], a: [[0, 1], [1, 0]] },
 *     ]);
 *
 * Keyframe times are fractions of the clip, from 0 to 1. The default easing is `EASE_OUT`.
 */
import { EASE_OUT, LINEAR } from '../rig/keyframes';
import type { BoneData, ClipData, Ease, Key, SlotData } from '../../src/engine/skeleton/data';
import type { Keyframe } from '../rig';
import type { BundleName, Part, Picture, SkeletonSource } from '../source';

export interface EffectSprite {
  name: string;
  w: number;
  h: number;
  svg: () => string;
  density?: number;
  /** The atlas of the picture, "effects" by default. Effects that appear only on UI screens can use a different one. */
  atlas?: string;
}

export interface Tracks {
  x?: Keyframe[];
  y?: Keyframe[];
  /** Rotation in degrees. */
  r?: Keyframe[];
  /** Scale in both directions. */
  s?: Keyframe[];
  sx?: Keyframe[];
  sy?: Keyframe[];
  /** Opacity from 0 to 1. */
  a?: Keyframe[];
  /** Delays a looping animation by this fraction of the cycle. All its keyframes are then interpolated linearly. */
  phase?: number;
}

export interface Layer extends Tracks {
  sprite?: EffectSprite;
  /** Other pictures that a clip can show in this layer. See `swaps`. */
  alternatives?: EffectSprite[];
  /** Size in design units, or a multiple of the sprite's own size. The default is 1. */
  size?: number | readonly [w: number, h: number];
  /**
   * The picture's anchor point, as fractions of its size from the lower left corner. It is placed at `at`, and the
   * picture rotates around it.
   */
  pivot?: readonly [x: number, y: number];
  at?: readonly [x: number, y: number];
  angle?: number;
  tint?: number;
  /** Adds the picture's colours to the background instead of covering it. */
  additive?: boolean;
  alpha?: number;
  /** Name of the parent layer. This layer moves, rotates and scales with it. */
  parent?: string;
  /** Hides the layer until a clip's `swaps` select a picture. */
  shownBySwaps?: boolean;
}

export interface EffectClip {
  seconds: number;
  layers: Record<string, Tracks>;
  /**
   * For each layer, the times at which its picture changes, each with the name of the new sprite. Null hides the layer.
   */
  swaps?: Record<string, [time: number, sprite: string | null][]>;
}

const round = (n: number, k = 1000): number => Math.round(n * k) / k;

/** Delays looping keyframes by the fraction `by` of the cycle. Those pushed past its end wrap around to the start. */
function shifted(keyframes: Keyframe[], by: number): Keyframe[] {
  const cut = 1 - by;
  const after = keyframes.findIndex(([t]) => t > cut);
  if (after <= 0) return keyframes.map(([t, v]) => [t, v, LINEAR]);
  const [[t0, v0], [t1, v1]] = [keyframes[after - 1], keyframes[after]];
  const cutValue = v0 + ((v1 - v0) * (cut - t0)) / (t1 - t0);
  return [
    [0, cutValue, LINEAR],
    ...keyframes.slice(after).map(([t, v]): Keyframe => [t - cut, v, LINEAR]),
    ...keyframes.slice(0, after).map(([t, v]): Keyframe => [t + by, v, LINEAR]),
    [1, cutValue, LINEAR],
  ];
}

function clipData({ seconds, layers, swaps = {} }: EffectClip): ClipData {
  const bones: NonNullable<ClipData['bones']> = {};
  const slots: NonNullable<ClipData['slots']> = {};
  for (const [name, { s, a, phase = 0, ...transforms }] of Object.entries(layers)) {
    const keys = (keyframes: Keyframe[] | undefined): Key[] | undefined =>
      keyframes &&
      (phase ? shifted(keyframes, phase) : keyframes).map(([t, v, ease = EASE_OUT as Ease]) =>
        ease ? [round(t * seconds), round(v), ease] : [round(t * seconds), round(v)],
      );
    const { x, y, r, sx = s, sy = s } = transforms;
    const tracks = Object.entries({ x, y, r, sx, sy }).filter(([, keyframes]) => keyframes);
    if (tracks.length)
      bones[name] = Object.fromEntries(tracks.map(([channel, keyframes]) => [channel, keys(keyframes)]));
    if (a) slots[name] = { alpha: keys(a) };
  }
  for (const [name, list] of Object.entries(swaps)) {
    slots[name] = { ...slots[name], attachment: list.map(([t, sprite]) => [round(t * seconds), sprite]) };
  }
  return { duration: seconds, bones, ...(Object.keys(slots).length && { slots }) };
}

const pictures = new Map<string, { sprite: EffectSprite; picture: Picture }>();
/** Returns the picture of a sprite. Effects in the same bundle share it. */
function pictureOf(sprite: EffectSprite, bundle: BundleName): Picture {
  const { name, svg, w, h, density, atlas = 'effects' } = sprite;
  const key = `${bundle}/${name}`;
  let cached = pictures.get(key);
  if (!cached) {
    const picture = { path: `spine/parts/${name}`, bundle, atlas, w, h, svg, ...(density && { density }) };
    pictures.set(key, (cached = { sprite, picture }));
  }
  if (cached.sprite !== sprite) throw new Error(`two sprites have the name ${name}`);
  return cached.picture;
}

/** Creates an effect with several clips. Later layers are drawn over earlier ones. */
export function effectWithClips(
  path: string,
  bundle: BundleName,
  [width, height]: readonly [number, number],
  layers: Record<string, Layer>,
  clips: Record<string, EffectClip>,
): SkeletonSource {
  const names = Object.keys(layers);
  const bones: BoneData[] = [{ name: 'root', parent: -1 }];
  const slots: SlotData[] = [];
  const parts: SkeletonSource['parts'] = {};
  for (const [name, layer] of Object.entries(layers)) {
    const {
      sprite,
      alternatives = [],
      size = 1,
      pivot = [0.5, 0.5],
      at = [0, 0],
      angle,
      tint,
      additive,
      alpha,
      parent: on,
    } = layer;
    const parentIndex = on ? names.indexOf(on) + 1 : 0;
    if (on && (parentIndex === 0 || parentIndex > bones.length))
      throw new Error(`${path}: the parent of ${name}, ${on}, must be an earlier layer`);
    const bone: BoneData = { name, parent: parentIndex };
    if (at[0]) bone.x = round(at[0], 10);
    if (at[1]) bone.y = round(at[1], 10);
    if (angle) bone.rotation = round(angle, 10);
    bones.push(bone);
    if (!sprite) continue;
    const part = (s: EffectSprite): Part => {
      const [w, h] = typeof size === 'number' ? [s.w * size, s.h * size] : size;
      const [x, y] = [(0.5 - pivot[0]) * w, (0.5 - pivot[1]) * h];
      return {
        picture: pictureOf(s, bundle),
        width: round(w, 10),
        height: round(h, 10),
        ...(x && { x: round(x, 10) }),
        ...(y && { y: round(y, 10) }),
      };
    };
    parts[name] = Object.fromEntries([sprite, ...alternatives].map((s) => [s.name, part(s)]));
    slots.push({
      name,
      bone: bones.length - 1,
      ...(!layer.shownBySwaps && { attachment: sprite.name }),
      ...(alpha !== undefined && { alpha }),
      ...(tint !== undefined && { color: tint }),
      ...(additive && { additive }),
    });
  }
  return {
    path: `spine/${path}`,
    bundle,
    width,
    height,
    bones,
    slots,
    parts,
    clips: Object.fromEntries(Object.entries(clips).map(([name, clip]) => [name, clipData(clip)])),
  };
}

/**
 * Creates an effect with a single clip named "animation". `seconds` is its duration, and `size` is the size of its
 * bounding box.
 */
export function effect(
  path: string,
  bundle: BundleName,
  seconds: number,
  size: number | readonly [number, number],
  list: (Layer & { name?: string })[],
): SkeletonSource {
  const layers = Object.fromEntries(list.map((layer, i) => [layer.name ?? `b${i}`, layer]));
  const box = typeof size === 'number' ? ([size, size] as const) : size;
  return effectWithClips(path, bundle, box, layers, { animation: { seconds, layers } });
}

/** Creates n items. `make` receives the index i and the ratio i / n. */
export const repeat = <T>(n: number, make: (i: number, ratio: number) => T): T[] =>
  Array.from({ length: n }, (_, i) => make(i, i / n));
