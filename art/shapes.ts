/** Basic shapes for all drawings, lit from the upper left. */
import { Resvg } from '@resvg/resvg-js';
import { seededRandom, type SeededRandom } from '../content/world/random';
import { emoji, gradient, uniqueId } from './kit';

export function mix(a: string, b: string, t: number): string {
  const channel = (hex: string, i: number): number => parseInt(hex.slice(1 + i * 2, 3 + i * 2), 16);
  const mixed = (i: number): string =>
    Math.round(channel(a, i) * (1 - t) + channel(b, i) * t)
      .toString(16)
      .padStart(2, '0');
  return `#${mixed(0)}${mixed(1)}${mixed(2)}`;
}
/** Lightening a colour also makes it warmer, and darkening it makes it cooler. */
export const lighten = (c: string, t = 0.25): string => mix(c, '#fff4dc', t);
export const darken = (c: string, t = 0.25): string => mix(c, '#1d2436', t);

export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0, more = ''): string =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${more}/>`;
export const ellipse = (cx: number, cy: number, rx: number, ry: number, fill: string, more = ''): string =>
  `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`;
export const path = (d: string, fill: string, more = ''): string => `<path d="${d}" fill="${fill}" ${more}/>`;
export const line = (d: string, stroke: string, width: number, more = ''): string =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;
export const placed = (x: number, y: number, body: string, scale = 1, angle = 0): string =>
  `<g transform="translate(${x},${y})${angle ? ` rotate(${angle})` : ''}${scale === 1 ? '' : ` scale(${scale})`}">${body}</g>`;
export const mirrored = (w: number, body: string): string => `<g transform="translate(${w},0) scale(-1,1)">${body}</g>`;

/** The corners of a five-pointed star as SVG path data, without the initial "M" and the final "Z". */
export const starPoints = (x: number, y: number, r: number, dent = 0.45): string =>
  Array.from({ length: 10 }, (_, i) => {
    const a = (i * Math.PI) / 5 - Math.PI / 2;
    const d = i % 2 ? r * dent : r;
    return `${(x + d * Math.cos(a)).toFixed(1)} ${(y + d * Math.sin(a)).toFixed(1)}`;
  }).join('L');

/** A flat surface that is brightest in its upper left corner. */
export function shadedRect(x: number, y: number, w: number, h: number, c: string, r = 5): string {
  const [def, fill] = gradient([lighten(c, 0.16), c, darken(c, 0.2)], [0, 0, 0.45, 1]);
  return def + rect(x, y, w, h, fill, r);
}

/** A box seen slightly from above: a bright lid with a visible height of `lidHeight`, and the front below it. */
export function box(x: number, y: number, w: number, h: number, lidHeight: number, c: string, r = 6): string {
  return (
    shadedRect(x, y, w, h, c, r) +
    `<path d="M${x} ${y + lidHeight}V${y + r}q0 ${-r} ${r} ${-r}H${x + w - r}q${r} 0 ${r} ${r}V${y + lidHeight}z" fill="${lighten(c, 0.36)}"/>` +
    rect(x, y + lidHeight, w, 2.5, lighten(c, 0.6), 1, 'opacity=".5"')
  );
}

/** A post with a highlight left of centre. */
export function shadedColumn(x: number, y: number, w: number, h: number, c: string, r = w / 2): string {
  const [def, fill] = gradient([lighten(c, 0.1), [0.3, lighten(c, 0.35)], darken(c, 0.3)], [0, 0, 1, 0]);
  return def + rect(x, y, w, h, fill, r);
}

/** A rounded shape such as a mound or a ball. */
export function shadedEllipse(cx: number, cy: number, rx: number, ry: number, c: string): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}" cx=".36" cy=".28" r=".8"><stop offset="0" stop-color="${lighten(c, 0.34)}"/>` +
    `<stop offset=".55" stop-color="${c}"/><stop offset="1" stop-color="${darken(c, 0.34)}"/></radialGradient></defs>` +
    ellipse(cx, cy, rx, ry, `url(#${id})`)
  );
}

/** A spot that fades out towards its edge, for glows and stains. */
export function softSpot(cx: number, cy: number, rx: number, ry: number, c: string, strength = 0.6): string {
  const id = uniqueId();
  return (
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="${c}" stop-opacity="${strength}"/>` +
    `<stop offset=".5" stop-color="${c}" stop-opacity="${strength * 0.45}"/><stop offset="1" stop-color="${c}" stop-opacity="0"/></radialGradient></defs>` +
    ellipse(cx, cy, rx, ry, `url(#${id})`)
  );
}

/**
 * The shadow of an object of width `w`, falling slightly to the right. (cx, y) is the middle of the object's lower
 * edge.
 */
export const shadow = (cx: number, y: number, w: number, h = Math.min(w * 0.26, 26)): string =>
  ellipse(cx + w * 0.04, y, w * 0.54, h * 0.5, '#1d2320', 'opacity=".34"');

export const textAt = (x: number, y: number, size: number, text: string, fill: string, more = ''): string =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="ZCOOL KuaiLe" text-anchor="middle" fill="${fill}" ${more}>${text}</text>`;

/** Makes a drawing less saturated and slightly darker, so that people and zombies stand out from the background. */
export function muted(body: string, saturate = 0.78, bright = 0.94): string {
  const id = uniqueId();
  return (
    `<defs><filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">` +
    `<feColorMatrix type="saturate" values="${saturate}"/><feComponentTransfer>` +
    `<feFuncR type="linear" slope="${bright}"/><feFuncG type="linear" slope="${bright}"/><feFuncB type="linear" slope="${bright}"/>` +
    `</feComponentTransfer></filter></defs><g filter="url(#${id})">${body}</g>`
  );
}

const emojiBounds = new Map<string, { x: number; y: number; width: number; height: number }>();
/**
 * Draws an emoji without its empty margin, with the middle of its lower edge at (cx, foot). It is `w` wide, or narrower
 * if `maxHeight` requires it.
 */
export function emojiAt(name: string, cx: number, foot: number, w: number, maxHeight = Infinity): string {
  let bounds = emojiBounds.get(name);
  if (!bounds) {
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="320" viewBox="0 0 32 32">${emoji(name, 0, 0, 32)}</svg>`;
    const found = new Resvg(svg, { font: { loadSystemFonts: false } }).innerBBox();
    if (!found) throw new Error(`the emoji "${name}" is empty`);
    bounds = { x: found.x, y: found.y, width: found.width, height: found.height };
    emojiBounds.set(name, bounds);
  }
  const k = Math.min(w / bounds.width, maxHeight / bounds.height);
  const inner = `<g transform="scale(${k}) translate(${-bounds.x - bounds.width / 2},${-bounds.y - bounds.height})">${emoji(name, 0, 0, 32)}</g>`;
  return placed(cx, foot, inner);
}

/** Scatters `n` small drawings over a seamless tile. Drawings that cross an edge continue at the opposite edge. */
export function scatter(
  w: number,
  h: number,
  n: number,
  seed: number,
  draw: (random: SeededRandom, i: number) => [body: string, radius: number],
): string {
  const random = seededRandom(seed);
  let out = '';
  for (let i = 0; i < n; i++) {
    const x = random() * w;
    const y = random() * h;
    const [body, radius] = draw(random, i);
    for (const dx of [0, x < radius ? w : x > w - radius ? -w : null]) {
      for (const dy of [0, y < radius ? h : y > h - radius ? -h : null]) {
        if (dx !== null && dy !== null) out += placed(Math.round(x + dx), Math.round(y + dy), body);
      }
    }
  }
  return out;
}
