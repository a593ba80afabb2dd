/**
 * The page's first script. It requests the files of the start panel early, so that the network isn't idle while the
 * phone is busy with the game's main script. `browserSource` takes the responses from `prefetched`.
 *
 * The build inlines this file into the page (scripts/build/prefetchStart.ts), so import as little as possible.
 */
import { LOW_PIXEL_RATIO } from '../engine/bundle-index';
import type { Prefetched } from '../engine/render/browser-source';
import { fitPage } from '../engine/render/fitPage';
import { viewport } from '../engine/viewport';

export interface PrefetchedFiles {
  /** Identifies the build. Updates that were downloaded for another build are ignored. */
  buildId: string;
  /** Indexes, code and tables that the start panel needs. */
  panel: string[];
  /** Pictures of the start screen. `lowResPictures` contains their versions for low-resolution screens. */
  pictures: string[];
  lowResPictures: string[];
  /** Code and tables that the camp needs. */
  camp: string[];
}
/** The build replaces this constant with the list of files. */
declare const FILES: PrefetchedFiles;

/** Milliseconds from when the start screen's pictures begin to arrive until the camp's files are requested. */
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
// Pictures have low priority, so that the code arrives first and can log the player in.
fitPage(innerWidth, innerHeight);
const pictures = viewport.pixelRatio <= LOW_PIXEL_RATIO ? FILES.lowResPictures : FILES.pictures;
const haveBegun = Promise.all(pictures.map((file) => request('low', file)));
// These files are requested one after another, because a slow phone is still busy with the start panel.
let last: Promise<unknown> = haveBegun.then(() => new Promise((go) => setTimeout(go, PICTURES_HEAD_START)));
for (const file of FILES.camp) last = request('low', file, last);
