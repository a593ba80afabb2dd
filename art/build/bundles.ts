/** Builds the asset bundles: checks names, packs pictures onto atlas pages and compiles skeletons. */
import {
  lowResPath,
  lowResScale,
  HIGH_DENSITY,
  SMALL_SKELETONS,
  type BundleIndex,
  type FrameEntry,
} from '../../src/engine/bundle-index';
import type { SkeletonData } from '../../src/engine/skeleton/data';
import type { Art } from '../index';
import type { BundleName, Part, Picture } from '../source';
import { hash, type Cache } from './cache';
import { lowResPage, makePages, PAGE_SIZE, type Page } from './pages';
import { densityOf, pictureKey, PictureRenderer, svgOf, type TrimmedPicture } from './render';
import { nameOf, skeletonData, skeletonFaults } from './skeletons';

/**
 * `buildAll` adds the tables and sounds to the `async` bundle after it is built, so the index and
 * the file map must stay mutable until they are written.
 */
export interface BuiltBundle {
  index: BundleIndex;
  /** File contents by file name, including the low-resolution pages, which the index doesn't list. */
  files: Map<string, string | Uint8Array>;
}

export interface BuiltArt {
  bundles: Record<BundleName, BuiltBundle>;
  /** Number of pictures that had to be rendered because they weren't in the cache. */
  rendered: number;
}

/**
 * Skeletons in `resRemote` whose JSON has more characters than this get their own files. All smaller ones share a file.
 */
const MAX_SHARED_SKELETON = 7000;
/**
 * If an atlas contains at least this many pixels of high-density pictures, they get their own pages, which can then
 * have a low-resolution version.
 */
const MIN_OWN_PAGE_PIXELS = 300_000;

/** Paths of scenery pictures: ground textures, objects, buildings, the drive to town and the chapter pictures. */
const SCENERY = /^img\/(floor_|dec_|build_|campBuild|crossStage|ui_mapIcon)/;

/**
 * The names double as output folders, because `buildAll` writes each bundle to `${out}/${bundle}`.
 */
export const BUNDLES: readonly BundleName[] = ['start', 'async', 'resRemote'];

/**
 * `key` is a hash that covers the SVG, so entries with equal keys can share one rendering and one
 * place on a page.
 */
interface Entry {
  picture: Picture;
  svg: string;
  key: string;
}

/** Finds assets with the same name. The game requests assets by name, without the folder, so names must be unique. */
function nameClashes(kind: string, paths: string[]): string[] {
  // Maps each name to the first path that has it, so a third clash is also reported against the
  // first path. `img/a/box` and `img/b/box` clash because both end in `box`.
  const seen = new Map<string, string>();
  const faults: string[] = [];
  for (const path of paths) {
    const name = nameOf(path);
    const other = seen.get(name);
    if (other === path) faults.push(`${path} exists twice`);
    else if (other) faults.push(`${kind} ${other} and ${path} have the same name`);
    else seen.set(name, path);
  }
  return faults;
}

/**
 * Problems go to `fault` and the build continues, so that one run can report several. Names are
 * compared across all bundles, not just within one.
 */
export async function buildArt(art: Art, cache: Cache, fault: (text: string) => void): Promise<BuiltArt> {
  nameClashes(
    'pictures',
    art.pictures.map((p) => p.path),
  ).forEach(fault);
  nameClashes(
    'skeletons',
    art.skeletons.map((s) => s.path),
  ).forEach(fault);
  const renderer = new PictureRenderer(cache);
  // The bundles are built in parallel to keep all workers busy.
  const built = await Promise.all(BUNDLES.map((bundle) => buildBundle(bundle, art, renderer, cache, fault)));
  // `Promise.all` keeps the order of its input, so `built[i]` belongs to `BUNDLES[i]`.
  const bundles = Object.fromEntries(BUNDLES.map((bundle, i) => [bundle, built[i]])) as Record<BundleName, BuiltBundle>;
  // The bundles share the renderer, so its count is complete only after all of them have finished.
  return { bundles, rendered: renderer.rendered };
}

/**
 * The order of the steps matters. Converting the skeletons adds their parts to `entries`, so it
 * must finish before anything is rendered. Pages can be packed only when the trimmed sizes are
 * known, and low-resolution pages need the lowest density on each finished page.
 */
async function buildBundle(
  bundle: BundleName,
  art: Art,
  renderer: PictureRenderer,
  cache: Cache,
  fault: (text: string) => void,
): Promise<BuiltBundle> {
  const entries = new Map<string, Entry>();
  const add = (picture: Picture): Entry | null => {
    try {
      const svg = svgOf(picture);
      const entry = { picture, svg, key: pictureKey(picture, svg) };
      entries.set(picture.path, entry);
      return entry;
    } catch (error) {
      fault(`${picture.path} can't be drawn: ${error instanceof Error ? error.message : error}`);
      return null;
    }
  };
  // The listed pictures must be added before the skeletons are converted, because `frameOf` looks
  // up parts that refer to a picture by its path.
  for (const p of art.pictures) if (p.bundle === bundle) add(p);

  const index: BundleIndex = { pages: [], frames: {}, skeletons: {}, json: {}, audio: {} };
  const files = new Map<string, string | Uint8Array>();

  // Identical skeleton parts are stored once, under the path of the first one.
  const partPaths = new Map<string, string>();
  // Keyed by object, so a picture used by several parts is converted to SVG only once.
  const framePaths = new Map<Picture, string>();
  const frameOf = ({ picture }: Part): string => {
    if (typeof picture === 'string') {
      if (!entries.has(picture)) throw new Error(`no picture ${picture} in bundle ${bundle}`);
      return picture;
    }
    const knownPath = framePaths.get(picture);
    if (knownPath) return knownPath;
    // This must be read before `add`, which overwrites the entry with the same path.
    const old = entries.get(picture.path);
    const entry = add(picture);
    // `add` has already reported the fault, so the path is returned as it is and the other parts
    // are still checked.
    if (!entry) return picture.path;
    if (old && old.key !== entry.key) throw new Error(`two different parts have the path ${picture.path}`);
    // If parts `a/1` and `a/2` have the same key, the second one gets the frame path `a/1` and its
    // own entry is dropped, so it is neither drawn nor listed.
    const first = partPaths.get(entry.key) ?? picture.path;
    partPaths.set(entry.key, first);
    if (first !== picture.path) entries.delete(picture.path);
    framePaths.set(picture, first);
    return first;
  };
  const smallSkeletons: Record<string, SkeletonData> = {};
  for (const source of art.skeletons) {
    if (source.bundle !== bundle) continue;
    try {
      const data = skeletonData(source, frameOf);
      // These faults don't stop the conversion. The skeleton still goes into the bundle, which
      // matters for lenient builds.
      for (const text of skeletonFaults(data)) fault(`${source.path}: ${text}`);
      const json = JSON.stringify(data);
      // The limit applies to `resRemote` only: 7001 characters give a file of its own, 7000 don't.
      // Skeletons in `async` are shared whatever their size.
      if (bundle === 'resRemote' && json.length > MAX_SHARED_SKELETON) {
        const file = `${data.name}-${hash(json).slice(0, 8)}.json`;
        index.skeletons[source.path] = file;
        files.set(file, json);
      } else if (bundle === 'start') {
        index.skeletons[source.path] = data;
      } else {
        // The null keeps the path listed in the index, while the data is in the shared file.
        index.skeletons[source.path] = null;
        smallSkeletons[source.path] = data;
      }
    } catch (error) {
      fault(`${source.path}: ${error instanceof Error ? error.message : error}`);
    }
  }

  const smallSkeletonsJson = JSON.stringify(smallSkeletons);
  // An empty object is `{}`, which has two characters, so a longer text means that there is at
  // least one skeleton to share.
  if (smallSkeletonsJson.length > 2) {
    const file = `skeletons-${hash(smallSkeletonsJson).slice(0, 8)}.json`;
    index.json[SMALL_SKELETONS] = file;
    files.set(file, smallSkeletonsJson);
  }

  const groups = new Map<string, { entry: Entry; trimmed: TrimmedPicture }[]>();
  const draw = async (entry: Entry): Promise<void> => {
    const { picture, svg, key } = entry;
    try {
      const trimmed = await renderer.renderTrimmed(picture, key, svg);
      // The limit is 2040 pixels. `makePages` packs into an area of 2044 pixels, so a picture that
      // passes is sure to fit.
      if (Math.max(trimmed.w, trimmed.h) > PAGE_SIZE - 8) {
        fault(`${picture.path} is ${trimmed.w} x ${trimmed.h} pixels, too large for a page: lower its density`);
        return;
      }
      // There is no `await` between this lookup and the `set` below, so two drawings that finish
      // together can't both create the group.
      const group = groups.get(picture.atlas);
      if (group) group.push({ entry, trimmed });
      else groups.set(picture.atlas, [{ entry, trimmed }]);
    } catch (error) {
      fault(`${picture.path} can't be drawn: ${error instanceof Error ? error.message : error}`);
    }
  };
  await Promise.all([...entries.values()].map(draw));

  // The loop also visits the `-soft` groups that it adds. They contain no high-density pictures,
  // so they are skipped and not split again.
  for (const [name, group] of groups) {
    const highDensity = group.filter(({ entry }) => densityOf(entry.picture) >= HIGH_DENSITY);
    const pixels = highDensity.reduce((sum, { trimmed }) => sum + trimmed.w * trimmed.h, 0);
    // The limit is inclusive: one high-density picture of 600 x 500 pixels is exactly 300,000 and
    // is enough to split a mixed group.
    if (highDensity.length === group.length || pixels < MIN_OWN_PAGE_PIXELS) continue;
    groups.set(name, highDensity);
    groups.set(
      `${name}-soft`,
      group.filter(({ entry }) => densityOf(entry.picture) < HIGH_DENSITY),
    );
  }
  // Groups are created in the order in which renderings finish, which varies. Sorting the names
  // keeps the page numbers the same from build to build.
  const names = [...groups.keys()].sort();
  const buildGroupPages = async (name: string) => {
    // Pictures with the same key are packed once. Their frames then find the same position through
    // that key.
    const unique = new Map(groups.get(name)!.map(({ trimmed }) => [trimmed.key, trimmed]));
    return [name, await makePages(name, [...unique.values()], renderer, cache)] as const;
  };
  const pagesByGroup = new Map(await Promise.all(names.map(buildGroupPages)));
  for (const name of names) {
    const { pages, positions } = pagesByGroup.get(name)!;
    for (const { entry, trimmed } of groups.get(name)!) {
      const position = positions.get(trimmed.key)!;
      // `position.page` counts within the group, so the pages already in the index are added: with
      // 3 pages there, page 1 of this group becomes page 4. The group's own pages must therefore
      // be pushed after this loop.
      index.frames[entry.picture.path] = frameEntry(
        entry.picture,
        trimmed,
        index.pages.length + position.page,
        position.x,
        position.y,
      );
    }
    for (const page of pages) {
      index.pages.push(page.file);
      files.set(page.file, page.data);
    }
  }
  // The picture with the lowest density on a page determines how far the page can be scaled down.
  const densities = index.pages.map(() => Infinity);
  for (const [page, , , , , density] of Object.values(index.frames)) {
    densities[page] = Math.min(densities[page], density);
  }
  const scales = index.pages.map((file, i) => lowResScale(`${bundle}/${file}`, densities[i]));
  const scenery = new Set(
    Object.keys(index.frames).flatMap((path) => (SCENERY.test(path) ? index.frames[path][0] : [])),
  );
  // Phones with little memory decode these pages at a smaller size. Pages with a low-resolution version are excluded.
  index.scenery = [...scenery].filter((page) => scales[page] === 1).sort((a, b) => a - b);
  const shrink = async (page: Page): Promise<void> => {
    const scale = scales[index.pages.indexOf(page.file)];
    if (scale < 1) files.set(lowResPath(page.file), await lowResPage(page, scale, cache));
  };
  await Promise.all([...pagesByGroup.values()].flatMap(({ pages }) => pages).map(shrink));
  // Sorting by path makes the text of the index independent of the order in which pictures were
  // rendered.
  index.frames = Object.fromEntries(Object.entries(index.frames).sort(([a], [b]) => (a < b ? -1 : 1)));
  return { index, files };
}

function frameEntry(picture: Picture, trimmed: TrimmedPicture, page: number, x: number, y: number): FrameEntry {
  const entry: FrameEntry = [page, x, y, trimmed.w, trimmed.h, densityOf(picture)];
  const isUntrimmed = !trimmed.x && !trimmed.y && trimmed.w === trimmed.wholeW && trimmed.h === trimmed.wholeH;
  // The elements are read by position, so a sliced picture needs the trim rectangle even if
  // nothing was trimmed. Otherwise its slice would take the place of the rectangle.
  if (picture.slice || !isUntrimmed) entry.push([trimmed.x, trimmed.y, trimmed.wholeW, trimmed.wholeH]);
  if (picture.slice) entry.push(picture.slice);
  return entry;
}
