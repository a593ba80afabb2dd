import type { SkeletonPart } from '../render/skeleton';
import type { ClipData, Ease, Key, SkeletonData } from './data';

/** Keys of one channel as flat numbers: time, value, ease, time, value, ease… */
type Track = Float32Array;

interface CompiledBoneTracks {
  bone: number;
  r: Track | null;
  x: Track | null;
  y: Track | null;
  sx: Track | null;
  sy: Track | null;
}

interface CompiledSlotTracks {
  slot: number;
  alpha: Track | null;
  attachment: readonly (readonly [time: number, name: string | null])[] | null;
}

export interface CompiledClip {
  readonly name: string;
  readonly duration: number;
  readonly bones: readonly CompiledBoneTracks[];
  readonly slots: readonly CompiledSlotTracks[];
  /** @internal Poses that have been computed, by step. */ poses: Pose[];
}

/** A skeleton made ready for playing; shared by everybody who shows it. */
export interface CompiledSkeleton {
  readonly source: SkeletonData;
  readonly parents: Int16Array;
  /** Rotation, x, y and scale of each bone, and alpha of each slot, at rest. */
  readonly restPose: Float32Array;
  readonly restAlpha: Float32Array;
  readonly boneIndex: ReadonlyMap<string, number>;
  readonly slotIndex: ReadonlyMap<string, number>;
  readonly clips: ReadonlyMap<string, CompiledClip>;
}

const RAD = Math.PI / 180;

const track = (keys: Key[] | undefined): Track | null =>
  keys?.length ? Float32Array.from(keys.flatMap(([t, v, e]) => [t, v, e ?? 0])) : null;

export function compileSkeleton(source: SkeletonData): CompiledSkeleton {
  const boneIndex = new Map(source.bones.map((b, i) => [b.name, i]));
  const slotIndex = new Map(source.slots.map((s, i) => [s.name, i]));
  const compileClip = (name: string, clip: ClipData): CompiledClip => ({
    name,
    poses: [],
    duration: clip.duration,
    bones: Object.entries(clip.bones ?? {}).map(([bone, c]) => ({
      bone: indexOf(boneIndex, bone, source, name),
      r: track(c.r),
      x: track(c.x),
      y: track(c.y),
      sx: track(c.sx),
      sy: track(c.sy),
    })),
    slots: Object.entries(clip.slots ?? {}).map(([slot, c]) => ({
      slot: indexOf(slotIndex, slot, source, name),
      alpha: track(c.alpha),
      attachment: c.attachment?.length ? c.attachment : null,
    })),
  });
  return {
    source,
    parents: Int16Array.from(source.bones, (b) => b.parent),
    restPose: Float32Array.from(
      source.bones.flatMap((b) => [b.rotation ?? 0, b.x ?? 0, b.y ?? 0, b.scaleX ?? 1, b.scaleY ?? 1]),
    ),
    restAlpha: Float32Array.from(source.slots, (s) => s.alpha ?? 1),
    boneIndex,
    slotIndex,
    clips: new Map(Object.entries(source.clips).map(([name, clip]) => [name, compileClip(name, clip)])),
  };
}

function indexOf(index: ReadonlyMap<string, number>, key: string, data: SkeletonData, clip: string): number {
  const at = index.get(key);
  if (at === undefined) throw new Error(`skeleton ${data.name}, clip ${clip}: no bone or slot "${key}"`);
  return at;
}

/*
 * The moment at which tracks are read, and how far that is from one key to the next. In arrays, since plain numbers that
 * are passed from function to function would be allocated anew for every call.
 */
const moment = new Float64Array(1);
const progress = new Float64Array(1);

function ease(kind: Ease | number): void {
  const t = progress[0];
  switch (kind) {
    case 1:
      progress[0] = 0;
      break;
    case 2:
      progress[0] = t * t;
      break;
    case 3:
      progress[0] = t * (2 - t);
      break;
    case 4:
      progress[0] = t * t * (3 - 2 * t);
      break;
    case 5: {
      const u = t - 1;
      progress[0] = 1 + u * u * (2.7 * u + 1.7);
    }
  }
}

/** Adds what the track has at the moment to `values[at]`, or multiplies by it. */
function apply(keys: Track, values: Float32Array, at: number, isFactor: boolean): void {
  const time = moment[0];
  const last = keys.length - 3;
  let value: number;
  if (time >= keys[last]) value = keys[last + 1];
  else if (time <= keys[0]) value = keys[1];
  else {
    let i = 3;
    while (keys[i] <= time) i += 3;
    const from = keys[i - 3];
    progress[0] = (time - from) / (keys[i] - from);
    ease(keys[i - 1]);
    value = keys[i - 2] + (keys[i + 1] - keys[i - 2]) * progress[0];
  }
  if (isFactor) values[at] *= value;
  else values[at] += value;
}

/** Rotation, x, y and scale of each bone, while a pose is worked out. */
let local = new Float32Array(64 * 5);

/**
 * A skeleton at one moment: a matrix per bone, and alpha and attachment name per slot.
 * Matrices map bone space to skeleton space (y up): x' = a x + c y + tx, y' = b x + d y + ty.
 */
export class Pose {
  /** a, b, c, d, tx, ty of each bone. */
  readonly boneMatrices: Float32Array;
  readonly alpha: Float32Array;
  /** The skeleton's own attachment in each slot; null for an empty one. */
  readonly attachment: (string | null)[];
  /** @internal Kept by the renderer: the picture in each slot, undefined while it has not come. */
  readonly parts: (SkeletonPart | null | undefined)[];
  /** @internal And where it lies, six numbers a slot: x and y of a corner, then the vectors of the two edges that meet there. */
  readonly quads: Float32Array;

  constructor(
    readonly skeleton: CompiledSkeleton,
    clip: CompiledClip | null = null,
    time = 0,
  ) {
    const { bones, slots } = skeleton.source;
    this.boneMatrices = new Float32Array(bones.length * 6);
    this.alpha = new Float32Array(slots.length);
    this.attachment = new Array<string | null>(slots.length).fill(null);
    this.parts = new Array<undefined>(slots.length).fill(undefined);
    this.quads = new Float32Array(slots.length * 6);
    this.set(clip, time);
  }

  /** Puts every bone and slot where the clip has them at `time` seconds; without a clip, the pose at rest. */
  set(clip: CompiledClip | null, time: number): void {
    const { source, restPose, restAlpha } = this.skeleton;
    const { slots } = source;
    if (restPose.length > local.length) local = new Float32Array(restPose.length);
    local.set(restPose);
    this.alpha.set(restAlpha);
    for (let i = 0; i < slots.length; i++) this.attachment[i] = slots[i].attachment ?? null;
    if (clip) {
      moment[0] = time;
      for (let i = 0; i < clip.bones.length; i++) {
        const c = clip.bones[i];
        const o = c.bone * 5;
        if (c.r) apply(c.r, local, o, false);
        if (c.x) apply(c.x, local, o + 1, false);
        if (c.y) apply(c.y, local, o + 2, false);
        if (c.sx) apply(c.sx, local, o + 3, true);
        if (c.sy) apply(c.sy, local, o + 4, true);
      }
      for (let i = 0; i < clip.slots.length; i++) {
        const c = clip.slots[i];
        if (c.alpha) apply(c.alpha, this.alpha, c.slot, true);
        const changes = c.attachment;
        if (!changes) continue;
        for (let n = 0; n < changes.length && changes[n][0] <= time; n++) this.attachment[c.slot] = changes[n][1];
      }
    }
    this.parts.fill(undefined);
    this.computeMatrices();
  }

  private computeMatrices(): void {
    const { boneMatrices } = this;
    const { parents } = this.skeleton;
    for (let i = 0, o = 0, w = 0; i < parents.length; i++, o += 5, w += 6) {
      const r = local[o] * RAD;
      const cos = Math.cos(r);
      const sin = Math.sin(r);
      const a = cos * local[o + 3];
      const b = sin * local[o + 3];
      const c = -sin * local[o + 4];
      const d = cos * local[o + 4];
      const x = local[o + 1];
      const y = local[o + 2];
      const p = parents[i] * 6;
      if (p < 0) {
        boneMatrices[w] = a;
        boneMatrices[w + 1] = b;
        boneMatrices[w + 2] = c;
        boneMatrices[w + 3] = d;
        boneMatrices[w + 4] = x;
        boneMatrices[w + 5] = y;
        continue;
      }
      const pa = boneMatrices[p];
      const pb = boneMatrices[p + 1];
      const pc = boneMatrices[p + 2];
      const pd = boneMatrices[p + 3];
      boneMatrices[w] = pa * a + pc * b;
      boneMatrices[w + 1] = pb * a + pd * b;
      boneMatrices[w + 2] = pa * c + pc * d;
      boneMatrices[w + 3] = pb * c + pd * d;
      boneMatrices[w + 4] = pa * x + pc * y + boneMatrices[p + 4];
      boneMatrices[w + 5] = pb * x + pd * y + boneMatrices[p + 5];
    }
  }
}

/** Poses are computed for so many steps of a second: two a frame, so that movement stays smooth. */
const POSES_PER_SECOND = 120;
/** Size of the pose cache, about 15 MB. A street's zombies and heroes need half of it. */
const MAX_POSES = 10_000;
const clips = new Set<CompiledClip>();
let cachedPoses = 0;

/** The clip's pose at `time`. Zombies of a crowd play the same clips, so each pose is computed once for all of them. */
export function poseAt(skeleton: CompiledSkeleton, clip: CompiledClip, time: number): Pose {
  // The end has a place of its own, since no step need fall on it.
  const step = time < clip.duration ? Math.round(time * POSES_PER_SECOND) + 1 : 0;
  const cached = clip.poses[step] as Pose | undefined;
  if (cached) return cached;
  if (++cachedPoses > MAX_POSES) {
    for (const { poses } of clips) poses.length = 0;
    clips.clear();
    cachedPoses = 1;
  }
  clips.add(clip);
  const pose = new Pose(skeleton, clip, step ? (step - 1) / POSES_PER_SECOND : clip.duration);
  while (clip.poses.length < step) clip.poses.push(undefined as never);
  return (clip.poses[step] = pose);
}
