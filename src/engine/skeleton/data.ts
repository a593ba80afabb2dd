/**
 * The format of skeletons, which the art build creates and the engine animates.
 * Lengths are in design units with y upwards, angles in degrees counter-clockwise. Figures face left, with their feet
 * at (0, 0).
 */
export interface SkeletonData {
  /** A unique name, the same as the last part of the asset path. */
  name: string;
  /** Size of the figure at rest, which determines the position of bars, marks and effects. */
  width: number;
  height: number;
  /** The bones, with each parent before its children. The first bone is the root. */
  bones: BoneData[];
  /** The slots in draw order. The last one is on top. */
  slots: SlotData[];
  /** The pictures that each slot can show, by slot name and attachment name. */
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
  /** Index of the slot's bone. */
  bone: number;
  /** The attachment at rest. By default, the slot is empty. */
  attachment?: string;
  /** Opacity at rest, 0 to 1. */
  alpha?: number;
  /** Tint as 0xRRGGBB, which replaces the node's colour. */
  color?: number;
  /** Whether the picture brightens the content behind it. Used for glows and flashes. */
  additive?: boolean;
}

export interface AttachmentData {
  /** Path of the picture in the same bundle. */
  frame: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  /** Size of the picture before scaling, in design units. */
  width: number;
  height: number;
}

/**
 * The easing from one key to the next: 0 linear, 1 step (keeps the value until the next key), 2 ease in, 3 ease out, 4
 * ease in and out, 5 overshoot.
 */
export type Ease = 0 | 1 | 2 | 3 | 4 | 5;
/** Time in seconds, value, and easing to the next key. */
export type Key = [time: number, value: number, ease?: Ease];

export interface ClipData {
  /** Length of the clip in seconds. */
  duration: number;
  /**
   * Keys for each bone, by name: rotation, position and scale. Rotation and position are added to the rest pose, and
   * the scale is multiplied by it.
   */
  bones?: Record<string, { r?: Key[]; x?: Key[]; y?: Key[]; sx?: Key[]; sy?: Key[] }>;
  /**
   * Keys for each slot, by name. `alpha` is multiplied by the opacity at rest. An attachment of null empties the slot.
   */
  slots?: Record<string, { alpha?: Key[]; attachment?: [time: number, name: string | null][] }>;
}
