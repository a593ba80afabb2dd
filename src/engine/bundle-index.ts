import type { SkeletonData } from './skeleton/data';

/** `index.json` of an asset bundle: what it holds and where. Written by the asset build, read by the loader. */
export interface BundleIndex {
  /** Atlas pages, file names beside the index. */
  pages: string[];
  /**
   * Indices of the pages with grounds, houses and things that have no low-resolution version: phones with little memory
   * hold fewer pixels of them (`isReducible`).
   */
  scenery?: number[];
  /** Picture path (such as "img/ui_frame/frame_1") -> where it lies. */
  frames: Record<string, FrameEntry>;
  /** Skeleton path (such as "spine/mon/mon_3") -> its data, or the file with it. Null: it is in SMALL_SKELETONS. */
  skeletons: Record<string, string | SkeletonData | null>;
  /** JSON asset path (such as "Tables/gameCfg") -> file. */
  json: Record<string, string>;
  /** Clip name -> files in the order to try. */
  audio: Record<string, string[]>;
}

/** The JSON asset with the skeletons of its bundle that have no file of their own, by their paths. */
export const SMALL_SKELETONS = 'skeletons';

/** Atlas pages with so many pixels per design unit also have a version half as large, for screens with few pixels. */
export const HIGH_DENSITY = 2;
/** Screens with up to so many pixels per design unit load low-resolution versions: nobody sees the difference there. */
export const LOW_PIXEL_RATIO = 1.1;
/** Scale of a page's low-resolution version; 1: it has none. Most of the start screen has 1.6 pixels per unit. */
export const lowResScale = (page: string, density: number): number =>
  page.startsWith('start/') ? 5 / 8 : density >= HIGH_DENSITY ? 1 / 2 : 1;
/** File name of a page's low-resolution version. */
export const lowResPath = (page: string): string => page.replace(/[^/]+$/, 'low-res-$&');

/** All files of a bundle but its index, also the low-resolution versions, which the index doesn't name. */
export function filesOf(bundle: string, index: Partial<BundleIndex>): string[] {
  const { pages = [], frames = {}, skeletons = {}, json = {}, audio = {} } = index;
  const densities = pages.map(() => Infinity);
  for (const [page, , , , , density] of Object.values(frames)) densities[page] = Math.min(densities[page], density);
  const lowRes = pages.filter((page, i) => lowResScale(`${bundle}/${page}`, densities[i]) < 1).map(lowResPath);
  const skeletonFiles = Object.values(skeletons).filter((entry) => typeof entry === 'string');
  return [...new Set([...pages, ...lowRes, ...skeletonFiles, ...Object.values(json), ...Object.values(audio).flat()])];
}

/**
 * Page, position and size on the page in texture pixels, texture pixels per design unit, then, when empty edges were
 * cut away or a `slice` follows, the offset of what is left from the picture's upper left corner and the whole size
 * (texture pixels).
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
