/**
 * `npm run assets`: tables, pictures, skeletons, sounds and the font, from their sources to generated/public/assets.
 * Refuses broken references. With `-- --lenient` it writes what there is and only lists what is missing.
 */
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { collectArt } from '../art/index';
import { buildArt, BUNDLES } from '../art/build/bundles';
import { Cache, hash, writeWhole } from '../art/build/cache';
import { tableAssets } from '../content/build/assets';
import { collectTables } from '../content/index';

const OUT = 'generated/public/assets';
const lenient = process.argv.includes('--lenient');
const started = Date.now();
const faults: string[] = [];
const fault = (text: string): void => void faults.push(text);

const cache = new Cache('node_modules/.cache/night-camp');
const tables = await collectTables(fault);
const art = await collectArt(fault);
const { bundles, rendered } = await buildArt(art, cache, fault);

for (const [name, asset] of Object.entries(tableAssets(tables))) {
  const json = JSON.stringify(asset);
  const file = `${name}-${hash(json).slice(0, 8)}.json`;
  bundles.async.index.json[`Tables/${name}`] = file;
  bundles.async.files.set(file, json);
}

if (!faults.length || lenient) {
  for (const bundle of BUNDLES) {
    const dir = join(OUT, bundle);
    const { index, files } = bundles[bundle];
    mkdirSync(dir, { recursive: true });
    const old = new Set(readdirSync(dir));
    for (const [file, data] of files) if (!old.has(file)) writeWhole(join(dir, file), data);
    writeWhole(join(dir, 'index.json'), JSON.stringify(index));
    for (const file of old) if (!files.has(file) && file !== 'index.json') rmSync(join(dir, file));
  }
}

const rows = tables.reduce((n, t) => n + Object.keys(t.rows).length, 0);
for (const text of faults.slice(0, 40)) console.log(text);
if (faults.length > 40) console.log(`... and ${faults.length - 40} more`);
console.log(
  `${tables.length} tables, ${rows} rows; ${art.pictures.length} pictures, ${art.skeletons.length} skeletons (${rendered} drawn anew)`,
);
console.log(`${faults.length} faults, ${((Date.now() - started) / 1000).toFixed(1)} s`);
if (faults.length && !lenient) process.exitCode = 1;
