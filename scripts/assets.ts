/**
 * `npm run assets`: tables, pictures, skeletons, sounds and the font, from their sources to generated/public/assets.
 * Broken references are refused. `npm run assets -- --lenient` writes what there is and lists what is missing.
 */
import { collectArt } from '../art/index';
import { buildArt, BUNDLES } from '../art/build/bundles';
import { Cache, hash, writeWhole } from '../art/build/cache';
import { writeFolder } from '../art/build/output';
import { clips } from '../art/sounds/build';
import { gameFont } from '../art/font/subset';
import { tableAssets } from '../content/build/assets';
import { checkTables, type ArtPaths } from '../content/build/check';
import { summary } from '../content/build/report';
import { collectTables } from '../content/index';

const OUT = 'generated/public/assets';
const REPORT = 'generated/assets-faults.txt';
const lenient = process.argv.includes('--lenient');
const started = performance.now();
const faults: string[] = [];
const fault = (text: string): void => void faults.push(text);

const cache = new Cache('node_modules/.cache/night-camp');
const tables = await collectTables(fault);
const art = await collectArt(fault);

const paths = (list: { bundle: string; path: string }[]): ArtPaths['pictures'] =>
  Object.fromEntries(BUNDLES.map((b) => [b, new Set(list.filter((a) => a.bundle === b).map((a) => a.path))]));
checkTables(tables, { pictures: paths(art.pictures), skeletons: paths(art.skeletons) }, fault);
const { bundles, rendered } = await buildArt(art, cache, fault);
const font = await gameFont(['content', 'src', 'services', 'art'], cache);

for (const { name, file, data } of await clips(cache)) {
  bundles.async.index.audio[name] = [file];
  bundles.async.files.set(file, data);
}

const maps = tables.find((t) => t.key === 'editer_morvi2')?.rows.allMap ?? {};
for (const [name, asset] of Object.entries(tableAssets(tables))) addJson(`Tables/${name}`, asset);

function addJson(path: string, asset: unknown): void {
  const json = JSON.stringify(asset);
  const file = `${path.split('/').pop()}-${hash(json).slice(0, 8)}.json`;
  bundles.async.index.json[path] = file;
  bundles.async.files.set(file, json);
}

if (!faults.length || lenient) {
  for (const bundle of BUNDLES) {
    const { index, files } = bundles[bundle];
    writeFolder(`${OUT}/${bundle}`, files, { name: 'index.json', text: JSON.stringify(index) });
  }
  writeFolder(`${OUT}/font`, new Map([[font.file, font.data]]), { name: 'font.css', text: font.css });
}

const count = (n: number, what: string): string => `${n} ${what}${n === 1 ? '' : 's'}`;
const rows = tables.reduce((n, t) => n + Object.keys(t.rows).length, 0);
const size = [...BUNDLES.flatMap((b) => [...bundles[b].files.values()]), font.data].reduce((n, d) => n + d.length, 0);
for (const line of summary(faults, 30)) console.log(line);
if (font.lacking.size) {
  const list = [...font.lacking].map(([c, file]) => `${c} (${file})`);
  console.log(`the display font lacks ${list.slice(0, 12).join(', ')}${list.length > 12 ? ' …' : ''}`);
}
console.log(
  [
    `${count(tables.length, 'table')}, ${count(rows, 'row')}, ${count(Object.keys(maps).length, 'map')}`,
    `${count(art.pictures.length, 'picture')}, ${count(art.skeletons.length, 'skeleton')} (${rendered} drawn anew)`,
    `${(size / 1e6).toFixed(1)} MB, ${((performance.now() - started) / 1000).toFixed(1)} s`,
    faults.length ? `${count(faults.length, 'fault')}; all of them in ${REPORT}` : '0 broken references',
  ].join('\n'),
);
if (faults.length) writeWhole(REPORT, `${[...new Set(faults)].join('\n')}\n`);
if (faults.length && !lenient) process.exitCode = 1;
