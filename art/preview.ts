/**
 * Previews pictures: `npx tsx art/preview.ts SOURCE.ts [filter] [out.png]`.
 * Puts all pictures exported by SOURCE.ts on one sheet, or only those whose path contains the filter text.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { Resvg } from '@resvg/resvg-js';
import { toSvg, type Picture } from './source';

const [file, filter = '', out = 'shots/preview.png'] = process.argv.slice(2);
/**
 * Importing runs the source module. Its path is resolved against the working directory and becomes
 * a file URL, which `import` also accepts on Windows.
 */
const module = (await import(pathToFileURL(resolve(file)).href)) as Record<string, unknown>;
const isPicture = (p: unknown): p is Picture => typeof p === 'object' && p !== null && 'svg' in p && 'path' in p;
/**
 * An export can be a picture or an array of them. `flat` opens one level only, and other exports
 * are dropped.
 */
const pictures = Object.values(module)
  .flat()
  .filter(isPicture)
  .filter((p) => p.path.includes(filter));

const WIDTH = 1400;
let x = 10;
let y = 10;
let rowHeight = 0;
const cells = pictures.map((p) => {
  // Shrinks the longer side to 300 but never enlarges: 560 × 236 becomes 300 × about 126.
  const k = Math.min(1, 300 / Math.max(p.w, p.h));
  // `w` is the space reserved in the row, at least 70 so that narrow pictures leave room for their
  // label.
  const [w, h] = [Math.max(p.w * k, 70), p.h * k];
  if (x + w > WIDTH - 10) {
    x = 10;
    y += rowHeight + 26;
    rowHeight = 0;
  }
  const cell =
    `<svg x="${x}" y="${y}" width="${p.w * k}" height="${h}" viewBox="0 0 ${p.w} ${p.h}">${toSvg(p.svg)}</svg>` +
    `<text x="${x}" y="${y + h + 14}" font-size="11" fill="#333">${p.path.split('/').pop()}</text>`;
  x += w + 12;
  rowHeight = Math.max(rowHeight, h);
  return cell;
});
/**
 * `y` is still the top of the last row, so its height is added here.
 */
const height = Math.ceil(y + rowHeight + 30);
const sheet = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${height}"><rect width="100%" height="100%" fill="#8d9688"/>${cells.join('')}</svg>`;
mkdirSync(dirname(out), { recursive: true });
writeFileSync(out, new Resvg(sheet, { font: { loadSystemFonts: true } }).render().asPng());
console.log(`wrote ${out}`);
