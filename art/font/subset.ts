/** Builds the web font, which contains only the characters that the game uses. */
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { tipTable } from '../../content/economy/tips';
import { settings } from '../../src/configs/settings';
import { hash, type Cache } from '../build/cache';
import { FAMILY, fontSource, displayFontFile, latinSource } from './display-font';

/** Characters that are always included because numbers, names and messages can contain any of them. */
const LATIN = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('') + '×÷±·';
const ALWAYS_INCLUDED = '°…—～“”‘’、。，．！？：；（）《》〈〉【】「」％＋－／０１２３４５６７８９';
/** Scale of the Latin font. It makes numbers as narrow as they are in the Chinese font. */
const LATIN_SIZE = 0.94;
/** The source file of the start screen. Its characters have their own font file, which is loaded first. */
const START_SCREEN = new URL('../../src/views/start/layer_loading.ts', import.meta.url);
/** Text that a new player reads on the first evening. Its characters are loaded next, before all others. */
const FIRST_EVENING_TEXT = new URL('first-evening.txt', import.meta.url);

const PARTS = ['latin', 'start', 'first', 'more'] as const;
type Part = (typeof PARTS)[number];

export interface GameFont {
  css: string;
  files: Map<string, Buffer>;
  /** Characters that the font doesn't contain, each with the first source file that uses it. */
  missing: Map<string, string>;
}

/** `sources` are folders or single files. */
export async function gameFont(sources: string[], cache: Cache): Promise<GameFont> {
  const written = charactersOf(sources);
  for (const c of LATIN + ALWAYS_INCLUDED) if (!written.has(c)) written.set(c, '');
  const glyphs = characterMap(readFileSync(await displayFontFile(cache)));
  const missing = new Map([...written].filter(([c, from]) => from && !glyphs.has(c.codePointAt(0)!)));
  // All tips are included because the loading screen of the first sortie shows a random one.
  const firstEvening = new Set(
    readFileSync(FIRST_EVENING_TEXT, 'utf8') + ALWAYS_INCLUDED + JSON.stringify(tipTable.rows),
  );
  const start = new Set(readFileSync(START_SCREEN, 'utf8') + settings.publication.join('') + settings.filingNumber);
  const partOf = (c: string): Part =>
    LATIN.includes(c) ? 'latin' : start.has(c) ? 'start' : firstEvening.has(c) ? 'first' : 'more';
  const all = [...written.keys()].filter((c) => !missing.has(c)).sort();

  const files = new Map<string, Buffer>();
  let css = '';
  for (const part of PARTS) {
    const source = part === 'latin' ? latinSource() : fontSource();
    const characters = all.filter((c) => partOf(c) === part).join('');
    const name = `font/${hash(source, characters, part === 'latin' ? String(LATIN_SIZE) : '')}.woff2`;
    let data = cache.read(name);
    if (!data) {
      const font = part === 'latin' ? await subsetWithSize(source, characters, LATIN_SIZE) : source;
      data = await subsetFont(font, characters, { targetFormat: 'woff2', noHinting: true });
      cache.write(name, data);
    }
    const file = `${part}-${hash(data).slice(0, 8)}.woff2`;
    files.set(file, data);
    const range = rangesOf(all, (c) => partOf(c) === part);
    css += `@font-face{font-family:"${FAMILY}";src:url(${file}) format("woff2");font-display:swap;unicode-range:${range}}\n`;
  }
  return { css, files, missing };
}

/**
 * Returns a `unicode-range` for the included characters. `sorted` contains all characters of the web font. To keep the
 * list short, ranges can also cover characters that the font doesn't contain.
 */
function rangesOf(sorted: readonly string[], isIncluded: (c: string) => boolean): string {
  const ranges: string[] = [];
  const code = (i: number): string => sorted[i].codePointAt(0)!.toString(16);
  for (let from = 0, to; from < sorted.length; from = to + 1) {
    for (to = from; to < sorted.length && isIncluded(sorted[to]);) to++;
    if (to > from) ranges.push(to - from > 1 ? `U+${code(from)}-${code(to - 1)}` : `U+${code(from)}`);
  }
  return ranges.join();
}

/**
 * Scales the letters down by increasing the font's units per em, because older browsers don't support `size-adjust`.
 */
async function subsetWithSize(source: Buffer, characters: string, size: number): Promise<Buffer> {
  const font = await subsetFont(source, characters, { targetFormat: 'truetype' });
  const head = tableOf(font, 'head');
  font.writeUInt16BE(Math.round(font.readUInt16BE(head + 18) / size), head + 18);
  return font;
}

/** Maps each non-ASCII character in the source files to the first file that contains it. */
function charactersOf(sources: string[]): Map<string, string> {
  const found = new Map<string, string>();
  for (const source of sources) {
    const isFile = statSync(source).isFile();
    const names = isFile ? [''] : readdirSync(source, { recursive: true, encoding: 'utf8' }).sort();
    for (const file of names.map((name) => join(source, name))) {
      if (!/\.(ts|txt|json|html)$/.test(file)) continue;
      for (const c of readFileSync(file, 'utf8').match(/[^\0-\x7f]/gu) ?? []) if (!found.has(c)) found.set(c, file);
    }
  }
  return found;
}

/** Returns the offset of a table in a TrueType font. */
function tableOf(font: Buffer, name: string): number {
  const end = 12 + font.readUInt16BE(4) * 16;
  for (let at = 12; at < end; at += 16) {
    if (font.toString('latin1', at, at + 4) === name) return font.readUInt32BE(at + 8);
  }
  throw new Error(`no table "${name}"`);
}

/** Returns the code points of all characters in a TrueType font. */
function characterMap(font: Buffer): Set<number> {
  const cmap = tableOf(font, 'cmap');
  const characters = new Set<number>();
  const add = (from: number, to: number): void => {
    for (let c = from; c <= to; c++) characters.add(c);
  };
  for (let i = 0; i < font.readUInt16BE(cmap + 2); i++) {
    const at = cmap + font.readUInt32BE(cmap + 8 + i * 8);
    const format = font.readUInt16BE(at);
    if (format === 4) {
      const size = font.readUInt16BE(at + 6);
      for (let n = 0; n < size; n += 2) add(font.readUInt16BE(at + 16 + size + n), font.readUInt16BE(at + 14 + n));
    } else if (format === 12) {
      const groups = font.readUInt32BE(at + 12);
      for (let g = at + 16; g < at + 16 + groups * 12; g += 12) add(font.readUInt32BE(g), font.readUInt32BE(g + 4));
    }
  }
  return characters;
}
