/** What the art folder is made of: pictures as SVG, skeletons whose parts are pictures. `npm run assets` renders both. */
import type { AttachmentData, BoneData, ClipData, SlotData } from '../src/engine/skeleton/data';

/** "start" is there before everything else; "resRemote" has the large art, "async" the rest. */
export type BundleName = 'start' | 'async' | 'resRemote';

/** What stands inside an <svg> element; a function is called only when the art is built. */
export type Drawing = string | (() => string);
export const toSvg = (drawing: Drawing): string => (typeof drawing === 'string' ? drawing : drawing());

export interface Picture {
  /** Path in its bundle: "img/ui_frame/frame_1"; parts of skeletons "spine/role/role_1/head". */
  path: string;
  bundle: BundleName;
  /** Size in design units, which is also the SVG's view box: "0 0 w h". */
  w: number;
  h: number;
  svg: Drawing;
  /** The group of pictures that share atlas pages; what is seen together belongs together. */
  atlas: string;
  /** Texture pixels per design unit; 2 unless said. What is large or soft has fewer. */
  density?: number;
  /** What reaches up to 28 units beyond the box stays: shadows, hats, fingers. Otherwise the box cuts it off. */
  overflow?: boolean;
  /** Edges that keep their size when stretched: left, top, right, bottom. */
  slice?: [number, number, number, number];
}

export interface Part extends Omit<AttachmentData, 'frame' | 'width' | 'height'> {
  /** A picture of its own, or the path of one that exists in the same bundle. */
  picture: Picture | string;
  /** Drawn size; the picture's own unless given. A path needs both. */
  width?: number;
  height?: number;
}

export interface SkeletonSource {
  /** "spine/mon/mon_3"; the last part is its name. */
  path: string;
  bundle: BundleName;
  width: number;
  height: number;
  bones: BoneData[];
  slots: SlotData[];
  parts: Record<string, Record<string, Part>>;
  clips: Record<string, ClipData>;
}
