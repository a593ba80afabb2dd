/**
 * Types for the art sources. Pictures are SVG drawings, and skeletons consist of pictures. `npm run assets` builds
 * both.
 */
import type { AttachmentData, BoneData, ClipData, SlotData } from '../src/engine/skeleton/data';

/**
 * The "start" bundle is loaded first. "resRemote" contains large pictures and skeletons, and "async" contains
 * everything else.
 */
export type BundleName = 'start' | 'async' | 'resRemote';

/** The content of an <svg> element. A function is called only if the picture has to be rendered. */
export type Drawing = string | (() => string);
export const toSvg = (drawing: Drawing): string => (typeof drawing === 'string' ? drawing : drawing());

export interface Picture {
  /**
   * Path in the bundle, such as "img/ui_frame/frame_1". Parts of skeletons have paths such as "spine/role/role_1/head".
   */
  path: string;
  bundle: BundleName;
  /** Size in design units. The SVG's view box is "0 0 w h". */
  w: number;
  h: number;
  svg: Drawing;
  /**
   * Pictures with the same atlas are packed onto the same pages. Use one atlas for pictures that are shown together.
   */
  atlas: string;
  /** Texture pixels per design unit, 2 by default. Lower values are enough for large or blurred pictures. */
  density?: number;
  /**
   * Keeps parts of the drawing that extend up to 28 units beyond the box, such as shadows or hats. By default, they are
   * cut off.
   */
  overflow?: boolean;
  /** Widths of the edges that aren't stretched: left, top, right, bottom. */
  slice?: [number, number, number, number];
}

export interface Part extends Omit<AttachmentData, 'frame' | 'width' | 'height'> {
  /** A new picture, or the path of an existing one in the same bundle. */
  picture: Picture | string;
  /** Displayed size, by default the size of the picture. It is required if `picture` is a path. */
  width?: number;
  height?: number;
}

export interface SkeletonSource {
  /** Path in the bundle, such as "spine/mon/mon_3". The last part is the skeleton's name. */
  path: string;
  bundle: BundleName;
  width: number;
  height: number;
  bones: BoneData[];
  slots: SlotData[];
  parts: Record<string, Record<string, Part>>;
  clips: Record<string, ClipData>;
}
