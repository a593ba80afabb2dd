/** Helpers for all drawings: icon sets, colours, gradients and shadows. Light comes from the upper left. */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { Resvg } from '@resvg/resvg-js';
import { Cache, CACHE } from './build/cache';

interface IconData {
  body: string;
  width?: number;
  height?: number;
}
interface IconSet {
  icons: Record<string, IconData>;
  aliases?: Record<string, { parent: string }>;
  width?: number;
  height?: number;
}

const require = createRequire(import.meta.url);
const sets = new Map<string, IconSet>();
function iconSet(name: string): IconSet {
  let set = sets.get(name);
  if (!set) {
    set = JSON.parse(readFileSync(require.resolve(`@iconify-json/${name}/icons.json`), 'utf8')) as IconSet;
    sets.set(name, set);
  }
  return set;
}

/** Each icon that is used is cached in its own file because loading a whole icon set takes seconds. */
const iconFiles = new Cache(`${CACHE}/icons`);
const icons = new Map<string, IconData>();
export function iconOf(setName: string, name: string): IconData {
  const { version } = require(`@iconify-json/${setName}/package.json`) as { version: string };
  const key = `${setName}-${version}-${name}.json`;
  let icon = icons.get(key);
  if (icon) return icon;
  const file = iconFiles.read(key);
  if (file) icon = JSON.parse(file.toString()) as IconData;
  else {
    const { icons: all, aliases, width, height } = iconSet(setName);
    const found = all[name] ?? all[aliases?.[name]?.parent ?? ''];
    if (!found) throw new Error(`no icon "${name}" in ${setName}`);
    icon = { width, height, ...found };
    iconFiles.write(key, JSON.stringify(icon));
  }
  icons.set(key, icon);
  return icon;
}

let serial = 0;
/** Returns an unused id for a gradient, clip path or filter. */
export const uniqueId = (): string => `i${++serial}`;

function iconBody(setName: string, name: string): { body: string; w: number; h: number } {
  const icon = iconOf(setName, name);
  const p = `${uniqueId()}_`;
  return {
    body: icon.body
      .replace(/id="([^"]+)"/g, `id="${p}$1"`)
      .replace(/url\(#([^)]+)\)/g, `url(#${p}$1)`)
      .replace(/href="#([^"]+)"/g, `href="#${p}$1"`),
    w: icon.width ?? 16,
    h: icon.height ?? 16,
  };
}

/** Replaces colours in emojis. The red cross is a protected emblem, so the red parts of ambulances are green. */
const RECOLOURED: Record<string, Record<string, string>> = {
  ambulance: { '#EE2947': '#1f9468', '#FF3A5B': '#2fae7c', '#FF4B9A': '#52c795' },
};

/** Draws a Fluent Emoji of width `w`. `part` is the visible fraction of its height, from the top. */
export function emoji(name: string, x: number, y: number, w: number, part = 1): string {
  const i = iconBody('fluent-emoji', name);
  const paints = RECOLOURED[name];
  const drawing = paints ? i.body.replace(/#[0-9A-F]{6}/g, (c) => paints[c] ?? c) : i.body;
  return (
    `<svg x="${x}" y="${y}" width="${w}" height="${w * part}" viewBox="0 0 ${i.w} ${i.h * part}" ` +
    `preserveAspectRatio="xMidYMin slice" overflow="hidden">${drawing}</svg>`
  );
}

/**
 * Draws a silhouette from the "Game Icons" set in a square of width `w`. `fill` is a colour or a reference to a
 * gradient.
 *
 * The set has many artists. If you use a new icon, look up its artist at https://game-icons.net, and add missing names
 * to CREDITS.md and src/views/start/documents/5-credits.txt.
 */
export function iconSetSilhouette(name: string, x: number, y: number, w: number, fill: string): string {
  const i = iconBody('game-icons', name);
  return (
    `<svg x="${x}" y="${y}" width="${w}" height="${w}" viewBox="0 0 ${i.w} ${i.h}">` +
    `${i.body.replace(/currentColor/g, fill)}</svg>`
  );
}

/**
 * Returns the definition of a gradient and a reference to it. `dir` is its direction (x1, y1, x2, y2) in fractions of
 * the shape's box.
 */
export function gradient(stops: (string | [offset: number, color: string])[], dir = [0, 0, 0, 1]): [string, string] {
  const id = uniqueId();
  const text = stops
    .map((s, i) => (typeof s === 'string' ? ([i / (stops.length - 1), s] as const) : s))
    .map(([o, c]) => `<stop offset="${o}" stop-color="${c}"/>`)
    .join('');
  const [x1, y1, x2, y2] = dir;
  return [
    `<defs><linearGradient id="${id}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${text}</linearGradient></defs>`,
    `url(#${id})`,
  ];
}

const HALF_CANVAS = 1000;
/** Returns the bounding box of a drawing. Clipped parts are included. */
export function boundsOf(drawing: string): { x: number; y: number; w: number; h: number } {
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * HALF_CANVAS}" height="${2 * HALF_CANVAS}">` +
    `<g transform="translate(${HALF_CANVAS} ${HALF_CANVAS})">${drawing}</g></svg>`;
  const box = new Resvg(svg, { font: { loadSystemFonts: false } }).getBBox();
  if (!box) throw new Error('the drawing is empty');
  return { x: box.x - HALF_CANVAS, y: box.y - HALF_CANVAS, w: box.width, h: box.height };
}

/** The shadow under a figure. For objects and buildings, use `shadow` from shapes.ts. */
export const groundShadow = (cx: number, cy: number, rx: number, ry = rx * 0.3): string =>
  `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="#1d2320" opacity=".35"/>`;

/**
 * Colours by quality: 1 grey, 2 green, 3 blue, 4 purple, 5 gold, 6 red, 7 cyan, 8 star (pink). Index 0 is a
 * placeholder. Heroes and zombie cards start at green, so their index is `quality + 2`.
 */
export const QUALITY_COLORS: readonly (readonly [light: string, dark: string])[] = [
  ['#8b939e', '#5c6470'],
  ['#c9ced6', '#9aa3b2'],
  ['#a7e27c', '#5fb53c'],
  ['#8fd0ff', '#3c8fe0'],
  ['#d9a4ff', '#9550dd'],
  ['#ffe08a', '#f0a51e'],
  ['#ff9d8a', '#e04632'],
  ['#9df3ee', '#2fbdb9'],
  ['#ffc4ec', '#e0559f'],
];

export const THEME = {
  cream: '#fbf1dc',
  rim: '#3d4f5c',
  header: ['#4b6273', '#3d4f5c'],
  text: '#6a5747',
  amber: ['#ffd25e', '#f59a23'],
  green: ['#9fe066', '#4fae2c'],
  red: ['#ff8d74', '#e2492f'],
  blue: ['#8fd0ff', '#3c8fe0'],
  pill: 'rgba(28,34,42,.78)',
} as const;
