/**
 * The page's first script. It requests what the start panel needs along with the game's first code, not after it, so that
 * the network is never idle while the phone is busy. `browserSource` takes the answers from `prefetched`.
 *
 * The build puts this file into the page itself (scripts/build/prefetchStart.ts): import as little as possible.
 */
import { LOW_PIXEL_RATIO } from '../engine/bundle-index';
import type { Prefetched } from '../engine/render/browser-source';
import { fitPage } from '../engine/render/fitPage';
import { viewport } from '../engine/viewport';

export interface PrefetchedFiles {
  /** Identifies this page with its tables and pictures: an update for another page isn't used with it. */
  buildId: string;
  /** Lists, code and tables for the start panel. */
  panel: string[];
  /** Pictures of the start screen, and their versions for screens with few pixels. */
  pictures: string[];
  lowResPictures: string[];
  /** Code and tables for the camp. */
  camp: string[];
}
/** Filled in by the build. */
declare const FILES: PrefetchedFiles;

/** Milliseconds for which the start's pictures have the network to themselves, from their first bytes on. */
const PICTURES_HEAD_START = 800;

const prefetched: Record<string, Prefetched> = {};
Object.assign(window, { buildId: FILES.buildId, prefetched });

function request(priority: RequestPriority, file: string, after?: Promise<unknown>): Promise<Response | null> {
  const controller = new AbortController();
  const cache = file.endsWith('index.json') ? 'no-cache' : 'default';
  const get = (): Promise<Response> => fetch(file, { cache, priority, signal: controller.signal });
  const response = (after ? after.then(get) : get()).catch(() => null);
  prefetched[file] = { controller, response };
  return response;
}

for (const file of FILES.panel) void request('high', file);
// Pictures are the last: meanwhile, the code logs the player in.
fitPage(innerWidth, innerHeight);
const pictures = viewport.pixelRatio <= LOW_PIXEL_RATIO ? FILES.lowResPictures : FILES.pictures;
const haveBegun = Promise.all(pictures.map((file) => request('low', file)));
// One after the other, since a slow phone is still busy with the panel.
let last: Promise<unknown> = haveBegun.then(() => new Promise((go) => setTimeout(go, PICTURES_HEAD_START)));
for (const file of FILES.camp) last = request('low', file, last);
