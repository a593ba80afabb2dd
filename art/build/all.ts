/**
 * Builds all assets: collects the tables, pictures and sounds, checks the references between them, and writes the
 * bundles.
 */
import { tableAssets, tableFolders } from '../../content/build/assets';
import { checkTables, type ArtPaths } from '../../content/build/check';
import { CONTENT_FILE, readContent } from '../../services/content';
import { collectTables } from '../../content/index';
import { collectArt } from '../index';
import { buildSounds } from '../sounds/build';
import { buildArt, BUNDLES } from './bundles';
import { hash, type Cache } from './cache';
import { writeFolder } from './output';

export interface Report {
  faults: string[];
  /** Summary of the build, one string per line. */
  lines: string[];
}

/** Builds the assets into the folder `out`. If there are faults, nothing is written unless `lenient` is set. */
export async function buildAll(out: string, cache: Cache, lenient: boolean): Promise<Report> {
  const faults = new Set<string>();
  const fault = (text: string): void => void faults.add(text);
  const tables = await collectTables(fault);
  const art = await collectArt(fault);
  // If a folder failed to load, the checks below would also report every reference to it.
  if (faults.size && !lenient) return { faults: [...faults], lines: [] };

  const paths = (list: { bundle: string; path: string }[]): ArtPaths['pictures'] =>
    Object.fromEntries(BUNDLES.map((b) => [b, new Set(list.filter((a) => a.bundle === b).map((a) => a.path))]));
  const drawn = paths(art.pictures);
  checkTables(tables, { pictures: drawn, skeletons: paths(art.skeletons) }, fault);
  readContent(CONTENT_FILE, fault);
  for (const path of art.requiredPictures ?? [])
    if (!drawn.async.has(path)) fault(`the game requests ${path}, but no source draws it`);

  // The main thread synthesises the sounds while worker threads render the pictures.
  const [{ bundles, rendered }, sounds] = await Promise.all([buildArt(art, cache, fault), buildSounds(cache)]);
  const { index, files } = bundles.async;
  for (const [folder, part] of Object.entries(tableFolders(tables))) {
    for (const [name, asset] of Object.entries(tableAssets(part))) {
      const json = JSON.stringify(asset);
      const file = `${name}-${hash(json).slice(0, 8)}.json`;
      index.json[`${folder}/${name}`] = file;
      files.set(file, json);
    }
  }
  for (const { name, file, data } of sounds) {
    index.audio[name] = [file];
    files.set(file, data);
  }
  if (!faults.size || lenient) {
    for (const bundle of BUNDLES) {
      const text = JSON.stringify(bundles[bundle].index);
      writeFolder(`${out}/${bundle}`, bundles[bundle].files, { name: 'index.json', text });
    }
  }

  const rows = tables.reduce((n, t) => n + Object.keys(t.rows).length, 0);
  const maps = Object.keys(tables.find((t) => t.key === 'editer_morvi2')?.rows.allMap ?? {});
  const bytes = BUNDLES.flatMap((b) => [...bundles[b].files.values()]).reduce((n, data) => n + data.length, 0);
  return {
    faults: [...faults],
    lines: [
      `${tables.length} tables, ${rows} rows, ${maps.length} maps`,
      `${art.pictures.length} pictures, ${art.skeletons.length} skeletons, ${(bytes / 1e6).toFixed(1)} MB`,
      ...(rendered ? [`pictures and parts rendered: ${rendered}`] : []),
    ],
  };
}
