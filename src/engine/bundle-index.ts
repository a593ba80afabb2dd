import type { SkeletonData } from './skeleton/data';

/**
 * The `index.json` of an asset bundle, which lists the bundle's contents and their locations. It is written by the
 * asset build and read by the engine.
 */
export interface BundleIndex {
  /** File names of the atlas pages, relative to the index. */
  pages: string[];
  /**
   * Indices of the scenery pages without a low-resolution version. Phones with little memory load them at a reduced
   * size (see `isReducible`).
   */
  scenery?: number[];
  /** Picture path (such as "img/ui_frame/frame_1") -> its location. */
  frames: Record<string, FrameEntry>;
  /**
   * Skeleton path (such as "spine/mon/mon_3") -> its data, or the name of its file. Null means that the data is in
   * SMALL_SKELETONS.
   */
  skeletons: Record<string, string | SkeletonData | null>;
  /** JSON asset path (such as "Tables/gameCfg") -> file name. */
  json: Record<string, string>;
  /** Clip name -> file names in order of preference. */
  audio: Record<string, string[]>;
}

/** Name of the JSON asset that contains a bundle's small skeletons, by path. */
export const SMALL_SKELETONS = 'skeletons';

/**
 * Atlas pages with at least this many pixels per design unit also have a half-size version for low-resolution screens.
 */
export const HIGH_DENSITY = 2;
/**
 * Screens with at most this many pixels per design unit load low-resolution versions, because the difference isn't
 * visible on them.
 */
export const LOW_PIXEL_RATIO = 1.1;
/**
 * Scale of a page's low-resolution version, or 1 if the page has none. Most pictures of the start screen have 1.6
 * pixels per design unit, which 5/8 reduces to 1.
 */
export const lowResScale = (page: string, density: number): number =>
  page.startsWith('start/') ? 5 / 8 : density >= HIGH_DENSITY ? 1 / 2 : 1;
/** File name of a page's low-resolution version. */
export const lowResPath = (page: string): string => page.replace(/[^/]+$/, 'low-res-$&');

/**
 * Lists all files of a bundle except its index. The list includes the low-resolution versions, which the index doesn't
 * mention.
 */
export function filesOf(bundle: string, index: Partial<BundleIndex>): string[] {
  const { pages = [], frames = {}, skeletons = {}, json = {}, audio = {} } = index;
  const densities = pages.map(() => Infinity);
  for (const [page, , , , , density] of Object.values(frames)) densities[page] = Math.min(densities[page], density);
  const lowRes = pages.filter((page, i) => lowResScale(`${bundle}/${page}`, densities[i]) < 1).map(lowResPath);
  const skeletonFiles = Object.values(skeletons).filter((entry) => typeof entry === 'string');
  return [...new Set([...pages, ...lowRes, ...skeletonFiles, ...Object.values(json), ...Object.values(audio).flat()])];
}

/**
 * Location and size of a picture on an atlas page. `x`, `y`, `w` and `h` are in texture pixels, and `density` is in
 * texture pixels per design unit. `trim` is set if empty edges were trimmed or a `slice` follows. It contains the
 * position of the remaining part within the full picture, and the size of the full picture, in texture pixels.
 */
export type FrameEntry = [
  page: number,
  x: number,
  y: number,
  w: number,
  h: number,
  density: number,
  trim?: [x: number, y: number, w: number, h: number],
  /** Edges that keep their size when the picture is stretched: left, top, right, bottom, in design units. */
  slice?: [number, number, number, number],
];
