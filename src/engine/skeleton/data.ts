/**
 * The skeleton format: what the art build writes and the engine plays.
 * Units are design pixels, y up, degrees counter-clockwise; figures face left, their feet at (0, 0).
 */
export interface SkeletonData {
  /** Unique among all skeletons; equals the last part of its asset path. */
  name: string;
  /** Size of the figure at rest: places bars, marks and effects. */
  width: number;
  height: number;
  /** Parents stand before their children. The first bone is the root. */
  bones: BoneData[];
  /** In draw order, the last one on top. */
  slots: SlotData[];
  /** By slot name, then by attachment name: the pictures that the slot can hold. */
  attachments: Record<string, Record<string, AttachmentData>>;
  clips: Record<string, ClipData>;
}

export interface BoneData {
  name: string;
  /** Index of the parent bone, -1 for the root. */
  parent: number;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
}

export interface SlotData {
  name: string;
  /** Index of the bone that carries it. */
  bone: number;
  /** Shown at rest; left out: empty. */
  attachment?: string;
  /** 0 to 1. */
  alpha?: number;
  /** Tint, 0xRRGGBB, in place of the node's. */
  color?: number;
  /** Drawn as light: for glows and flashes. */
  additive?: boolean;
}

export interface AttachmentData {
  /** Picture of the same bundle, with its path as in the bundle's index. */
  frame: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  /** Size it is drawn at, before its scale. */
  width: number;
  height: number;
}

/** 0 straight, 1 step (holds until the next key), 2 ease in, 3 ease out, 4 ease in and out, 5 overshoot. */
export type Ease = 0 | 1 | 2 | 3 | 4 | 5;
/** Seconds, value, and how it goes from here to the next key. */
export type Key = [time: number, value: number, ease?: Ease];

export interface ClipData {
  /** Seconds. */
  duration: number;
  /** Bone name -> channels. Rotation and position are added to the rest pose, scale multiplies it. */
  bones?: Record<string, { r?: Key[]; x?: Key[]; y?: Key[]; sx?: Key[]; sy?: Key[] }>;
  /** Slot name -> alpha (multiplies the rest alpha) and attachment changes (null empties the slot). */
  slots?: Record<string, { alpha?: Key[]; attachment?: [time: number, name: string | null][] }>;
}
