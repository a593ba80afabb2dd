import type { SkeletonData } from './skeleton/data';

/** `index.json` of an asset bundle: what it holds and where. Written by the asset build, read by the loader. */
export interface BundleIndex {
  /** Atlas pages, file names beside the index. */
  pages: string[];
  /** Pages with grounds, houses and things: small phones hold fewer pixels of them. */
  scenery?: number[];
  /** Picture path (such as "img/ui_frame/frame_1") -> where it lies. */
  frames: Record<string, FrameEntry>;
  /** Skeleton path (such as "spine/mon/mon_3") -> its data, or the file with it. Null: it lies among the short ones. */
  skeletons: Record<string, string | SkeletonData | null>;
  /** JSON asset path (such as "Tables/gameCfg") -> file. */
  json: Record<string, string>;
  /** Clip name -> files in the order to try. */
  audio: Record<string, string[]>;
}

/** JSON asset with the data of short skeletons, by their paths. */
export const SHARED_SKELETONS = 'skeletons';

/** Pictures with so many pixels per design unit also come in half their size, for screens that would halve them. */
export const HIGH_DENSITY = 2;
/** Screens with so few pixels per design unit show no difference between pictures with more and with one. */
export const LOW_PIXEL_RATIO = 1.1;
/** In which size a page comes for them. The start's pictures have 1.6 pixels per unit. */
export const coarseScale = (page: string, density: number): number =>
  page.startsWith('start/') ? 5 / 8 : density >= HIGH_DENSITY ? 1 / 2 : 1;
/** The file with the smaller page. */
export const coarseOf = (page: string): string => page.replace(/[^/]+$/, 'coarse-$&');

/** Every file that the index of a bundle names, beside it. */
export function filesOf(bundle: string, index: Partial<BundleIndex>): string[] {
  const { pages = [], frames = {}, skeletons = {}, json = {}, audio = {} } = index;
  const densities = pages.map(() => Infinity);
  for (const [page, , , , , density] of Object.values(frames)) densities[page] = Math.min(densities[page], density);
  const coarse = pages.filter((page, i) => coarseScale(`${bundle}/${page}`, densities[i]) < 1).map(coarseOf);
  const data = Object.values(skeletons).filter((entry) => typeof entry === 'string');
  return [...new Set([...pages, ...coarse, ...data, ...Object.values(json), ...Object.values(audio).flat()])];
}

/**
 * Page, position and size on the page in texture pixels, texture pixels per design unit, then, when empty edges were
 * cut away, the offset of the cut rectangle from the picture's upper left corner and the whole size (texture pixels).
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
