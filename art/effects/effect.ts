/**
 * Effects are a few small pictures that grow, turn, fly and fade. Most are white and take their colour here, so that
 * fire, ice and honey share one set.
 *
 *     effect('bulletEffect/skillEffect_3', 'resRemote', 0.4, 120, [
 *       { sprite: GLOW, tint: 0xffc24a, additive: true, s: [[0, 0.3], [0.2, 1], [1, 1.2]], a: [[0, 1], [1, 0]] },
 *     ]);
 *
 * Times of keyframes are parts of the clip, 0 to 1, as for figures. Keyframes ease out unless they say otherwise.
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
  /** What only screens show may lie apart from the battle's effects. */
  atlas?: string;
}

export interface Tracks {
  x?: Keyframe[];
  y?: Keyframe[];
  /** Degrees. */
  r?: Keyframe[];
  /** Both scales at once. */
  s?: Keyframe[];
  sx?: Keyframe[];
  sy?: Keyframe[];
  /** Opacity. */
  a?: Keyframe[];
  /** In a loop: the part of the cycle at which it begins. It then moves evenly between keyframes. */
  phase?: number;
}

export interface Layer extends Tracks {
  sprite?: EffectSprite;
  /** Other pictures that its clips can put in the place of `sprite`, by the names of the sprites. */
  alternatives?: EffectSprite[];
  /** Drawn size; the sprite's own unless given. One number is a factor. */
  size?: number | readonly [w: number, h: number];
  /** The point of the picture that `at` places and around which it turns, from its lower left corner, 0 to 1. */
  pivot?: readonly [x: number, y: number];
  at?: readonly [x: number, y: number];
  angle?: number;
  tint?: number;
  /** Adds its light to what lies below. */
  additive?: boolean;
  alpha?: number;
  /** The layer that carries this one. */
  parent?: string;
  /** Without a picture until `swaps` of a clip name one. */
  shownBySwaps?: boolean;
}

export interface EffectClip {
  seconds: number;
  layers: Record<string, Tracks>;
  /** Layer -> moments at which it takes another picture; null shows none. */
  swaps?: Record<string, [time: number, sprite: string | null][]>;
}

const round = (n: number, k = 1000): number => Math.round(n * k) / k;

/** The track shifted along the cycle: what runs over its end comes in again at its start. */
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
/** One picture for all who show the sprite; each bundle has its own. */
function pictureOf(sprite: EffectSprite, bundle: BundleName): Picture {
  const { name, svg, w, h, density, atlas = 'effects' } = sprite;
  const key = `${bundle}/${name}`;
  let cached = pictures.get(key);
  if (!cached) {
    const picture = { path: `spine/parts/${name}`, bundle, atlas, w, h, svg, ...(density && { density }) };
    pictures.set(key, (cached = { sprite, picture }));
  }
  if (cached.sprite !== sprite) throw new Error(`two sprites are called ${name}`);
  return cached.picture;
}

/** Something with several clips. Later layers lie over earlier ones. */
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
    if (on && (parentIndex === 0 || parentIndex > bones.length)) throw new Error(`${path}: ${name} hangs on ${on}`);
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

/** Something that plays "animation" and no more: the clip lasts `seconds`, and `size` is the box that it needs. */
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

/** A list of n things, each made from its index i and from i / n, which stays below 1: so a full circle closes once. */
export const repeat = <T>(n: number, make: (i: number, ratio: number) => T): T[] =>
  Array.from({ length: n }, (_, i) => make(i, i / n));
