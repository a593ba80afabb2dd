/** The display font with only the characters that the game writes. */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { hash, type Cache } from '../build/cache';
import { FAMILY, fontSource, displayFontFile } from './display-font';

/** Numbers, names and messages may hold any of these, wherever they come from. */
const ALWAYS =
  Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('') +
  '·×÷±°…—～“”‘’、。，．！？：；（）《》〈〉【】「」％＋－／０１２３４５６７８９';

export interface GameFont {
  css: string;
  file: string;
  data: Buffer;
  /** Characters that the font lacks, with the first file that writes them. */
  lacking: Map<string, string>;
}

export async function gameFont(folders: string[], cache: Cache): Promise<GameFont> {
  const written = charactersOf(folders);
  for (const c of ALWAYS) if (!written.has(c)) written.set(c, '');
  const has = characterMap(readFileSync(await displayFontFile(cache)));
  const lacking = new Map([...written].filter(([c, from]) => from && !has.has(c.codePointAt(0)!)));
  const text = [...written.keys()]
    .filter((c) => !lacking.has(c))
    .sort()
    .join('');
  const name = `font/${hash(fontSource(), text)}.woff2`;
  let data = cache.read(name);
  if (!data) {
    data = await subsetFont(fontSource(), text, { targetFormat: 'woff2', noHinting: true });
    cache.write(name, data);
  }
  const file = `kuaile-${hash(data).slice(0, 8)}.woff2`;
  const css = `@font-face{font-family:"${FAMILY}";src:url(${file}) format("woff2");font-display:swap}\n`;
  return { css, file, data, lacking };
}

/** Every character beyond Latin in the sources, with the file where it stands first. */
function charactersOf(folders: string[]): Map<string, string> {
  const found = new Map<string, string>();
  for (const folder of folders) {
    for (const name of readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort()) {
      if (!/\.(ts|txt|json|html)$/.test(name)) continue;
      const file = join(folder, name);
      for (const c of readFileSync(file, 'utf8').match(/[^\0-\x7f]/gu) ?? []) if (!found.has(c)) found.set(c, file);
    }
  }
  return found;
}

/** Reads the character map of a TrueType font. */
function characterMap(font: Buffer): Set<number> {
  const tables = font.readUInt16BE(4);
  let cmap = 0;
  for (let at = 12; at < 12 + tables * 16; at += 16) {
    if (font.toString('latin1', at, at + 4) === 'cmap') cmap = font.readUInt32BE(at + 8);
  }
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
