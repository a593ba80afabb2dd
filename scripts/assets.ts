/**
 * `npm run assets`: builds tables, pictures, skeletons, sounds and the font from their sources into
 * generated/public/assets. Fails on broken references. `npm run assets -- --lenient` builds what it can and lists what
 * is missing.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Report } from '../art/build/all';
import { Cache, CACHE, writeAtomic } from '../art/build/cache';
import { writeFolder } from '../art/build/output';
import { showProgress } from '../art/build/progress';
import { LAST_BUILD, sourceHash } from '../art/build/source-hash';
import { gameFont } from '../art/font/subset';
import { summarizeFaults } from '../content/build/report';

const OUT = 'generated/public/assets';
const FAULTS = 'generated/assets-faults.txt';

const started = performance.now();
const lenient = process.argv.includes('--lenient');
const cache = new Cache(CACHE);

// The font must also cover the operator's own notice.
const notice = join(process.env.DATA ?? 'data', 'operator.json');
const font = await gameFont(['content', 'src', 'services', 'art', ...(existsSync(notice) ? [notice] : [])], cache);
writeFolder(`${OUT}/font`, font.files, { name: 'font.css', text: font.css });

const stamp = sourceHash();
const last = existsSync(LAST_BUILD)
  ? (JSON.parse(readFileSync(LAST_BUILD, 'utf8')) as Report & { stamp: string })
  : null;
let report: Report;
if (last?.stamp === stamp && existsSync(`${OUT}/async/index.json`)) {
  report = last;
} else {
  const { buildAll } = await import('../art/build/all');
  const endProgress = showProgress();
  report = await buildAll(OUT, cache, lenient);
  endProgress();
  // Don't store the number of redrawn pictures. It only applies to the current run.
  const lines = report.lines.filter((line) => !line.includes('parts rendered'));
  if (!report.faults.length) writeAtomic(LAST_BUILD, JSON.stringify({ ...report, lines, stamp }));
}

const { faults, lines } = report;
for (const line of summarizeFaults(faults, 30)) console.log(line);
if (font.missing.size) {
  const list = [...font.missing].map(([c, file]) => `${c} (${file})`);
  console.log(`missing from the display font: ${list.slice(0, 12).join(', ')}${list.length > 12 ? ' …' : ''}`);
}
for (const line of lines) console.log(line);
console.log(`${((performance.now() - started) / 1000).toFixed(1)} s`);
if (faults.length) {
  writeAtomic(FAULTS, `${faults.join('\n')}\n`);
  console.log(`broken references and other faults: ${faults.length}, listed in ${FAULTS}`);
  if (!lenient) process.exitCode = 1;
} else {
  console.log('0 broken references');
}
