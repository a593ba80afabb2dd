import type { SkeletonPart } from '../render/skeleton';
import type { ClipData, Ease, Key, SkeletonData } from './data';

/** The keys of one channel in a flat array: time, value, ease, time, value, ease… */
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
  /** @internal Computed poses by time step. */ poses: Pose[];
}

/** A skeleton that has been prepared for playback. All its instances share this object. */
export interface CompiledSkeleton {
  readonly source: SkeletonData;
  readonly parents: Int16Array;
  /** Rotation, x, y, scaleX and scaleY of each bone at rest. */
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
 * The current time in the clip, and the progress from one key to the next. Both are stored in arrays, because the
 * browser would allocate memory for numbers that are passed between functions.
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

/** Adds the track's current value to `values[at]`. With `isFactor`, multiplies by it instead. */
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

/** Rotation, x, y, scaleX and scaleY of each bone. Only used while a pose is being computed. */
let local = new Float32Array(64 * 5);

/**
 * The state of a skeleton at one moment: a matrix per bone, and the opacity and attachment name of each slot.
 * Matrices convert from bone space to skeleton space (y up): x' = a x + c y + tx, y' = b x + d y + ty.
 */
export class Pose {
  /** The values a, b, c, d, tx, ty for each bone. */
  readonly boneMatrices: Float32Array;
  readonly alpha: Float32Array;
  /** Name of the skeleton's own attachment in each slot, or null if the slot is empty. */
  readonly attachment: (string | null)[];
  /** @internal The picture in each slot, set by the renderer. Undefined until the picture is available. */
  readonly parts: (SkeletonPart | null | undefined)[];
  /**
   * @internal The position of the picture in each slot, as six numbers: x and y of a corner, followed by the two
   * adjacent edge vectors.
   */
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

  /** Sets the pose to the clip's state at `time` seconds, or to the rest pose if there is no clip. */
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

/** Number of stored poses per second of a clip. Two per frame are enough for smooth movement. */
const POSES_PER_SECOND = 120;
/** Maximum number of stored poses, which take about 15 MB. The zombies and heroes in a street need half as many. */
const MAX_POSES = 10_000;
const clips = new Set<CompiledClip>();
let cachedPoses = 0;

/**
 * Returns the pose of a clip at `time`. Many zombies in a crowd play the same clip, so each pose is computed only once.
 */
export function poseAt(skeleton: CompiledSkeleton, clip: CompiledClip, time: number): Pose {
  // The end of the clip has its own entry, 0, because it may be between two steps.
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
