/**
 * A silhouette of Game Icons is one colour, but most are made of separate pieces: plates, straps, a strap's buckle.
 * Taken apart, each piece can have its own material.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

export interface Piece {
  d: string;
  /** Of its bounding box, in parts of the icon. */
  area: number;
  /** Centre, in parts of the icon, y down. */
  x: number;
  y: number;
}

interface Loop {
  d: string;
  box: [left: number, top: number, right: number, bottom: number];
}

let icons: Record<string, { body: string }> | undefined;
const cache = new Map<string, Piece[]>();

/** The pieces of an icon, the largest first; holes stay with the piece around them. Coordinates 0 to 512. */
export function piecesOf(name: string): Piece[] {
  const known = cache.get(name);
  if (known) return known;
  icons ??= (
    JSON.parse(readFileSync(createRequire(import.meta.url).resolve('@iconify-json/game-icons/icons.json'), 'utf8')) as {
      icons: Record<string, { body: string }>;
    }
  ).icons;
  const icon = icons[name];
  if (!icon) throw new Error(`no icon "${name}" in game-icons`);
  const loops = [...icon.body.matchAll(/ d="([^"]+)"/g)].flatMap((m) => loopsOf(m[1]));
  const size = (l: Loop): number => (l.box[2] - l.box[0]) * (l.box[3] - l.box[1]);
  loops.sort((a, b) => size(b) - size(a));
  const inside = (a: Loop, b: Loop): boolean =>
    a.box[0] >= b.box[0] && a.box[1] >= b.box[1] && a.box[2] <= b.box[2] && a.box[3] <= b.box[3];
  const outer: { loop: Loop; d: string }[] = [];
  for (const loop of loops) {
    const around = outer.findLast((o) => inside(loop, o.loop) && contains(o.loop.d, loop));
    if (around) around.d += loop.d;
    else outer.push({ loop, d: loop.d });
  }
  const pieces = outer.map(({ loop, d }) => ({
    d,
    area: size(loop) / 512 ** 2,
    x: (loop.box[0] + loop.box[2]) / 1024,
    y: (loop.box[1] + loop.box[3]) / 1024,
  }));
  cache.set(name, pieces);
  return pieces;
}

/** Whether the loop's first point lies within the outline, by crossings; corners are enough for that. */
function contains(outline: string, loop: Loop): boolean {
  const [x, y] = pointsOf(loop.d)[0];
  const p = pointsOf(outline);
  let odd = false;
  for (let i = 0, j = p.length - 1; i < p.length; j = i++) {
    const [ax, ay] = p[i];
    const [bx, by] = p[j];
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) odd = !odd;
  }
  return odd;
}

const pointsOf = (d: string): [number, number][] =>
  [...d.matchAll(/(-?[\d.]+) (-?[\d.]+)(?=[A-Z])/g)].map((m) => [Number(m[1]), Number(m[2])]);

const ARGUMENTS: Record<string, number> = { m: 2, l: 2, h: 1, v: 1, c: 6, s: 4, q: 4, t: 2, a: 7, z: 0 };

/** Splits a path at its moves and writes every command in absolute numbers. */
function loopsOf(path: string): Loop[] {
  const tokens = path.match(/[a-zA-Z]|-?(?:\d*\.\d+|\d+\.?)(?:e[-+]?\d+)?/g) ?? [];
  const loops: Loop[] = [];
  let [x, y, startX, startY, i] = [0, 0, 0, 0, 0];
  let command = 'M';
  let loop: Loop | undefined;
  const reach = (px: number, py: number): void => {
    const b = loop!.box;
    loop!.box = [Math.min(b[0], px), Math.min(b[1], py), Math.max(b[2], px), Math.max(b[3], py)];
  };
  while (i < tokens.length) {
    if (/[a-zA-Z]/.test(tokens[i])) command = tokens[i++];
    const kind = command.toLowerCase();
    const relative = command === kind;
    const take = tokens.slice(i, i + ARGUMENTS[kind]);
    // Arc flags may stand without a gap: "0 01.4 3".
    const n = kind === 'a' ? arc(tokens, i) : take.map(Number);
    i += kind === 'a' ? 0 : take.length;
    const [ox, oy] = relative ? [x, y] : [0, 0];
    if (kind === 'z') {
      loop!.d += 'Z';
      [x, y] = [startX, startY];
      continue;
    }
    if (kind === 'm' || !loop || loop.d.endsWith('Z')) {
      if (kind === 'm') [x, y] = [n[0] + ox, n[1] + oy];
      loop = { d: `M${x} ${y}`, box: [x, y, x, y] };
      loops.push(loop);
      [startX, startY] = [x, y];
      if (kind === 'm') {
        command = relative ? 'l' : 'L';
        continue;
      }
    }
    if (kind === 'h') x = n[0] + ox;
    else if (kind === 'v') y = n[0] + oy;
    else {
      const from = kind === 'a' ? 5 : 0;
      for (let k = from; k < n.length; k += 2) {
        n[k] += ox;
        n[k + 1] += oy;
        if (k + 2 === n.length) reach(n[k], n[k + 1]);
      }
      [x, y] = n.slice(-2);
    }
    reach(x, y);
    loop.d += kind === 'h' || kind === 'v' ? `L${x} ${y}` : `${kind.toUpperCase()}${n.join(' ')}`;
  }
  return loops;

  function arc(all: string[], at: number): number[] {
    const out: number[] = [];
    while (out.length < 7) {
      let t = all[at];
      if ((out.length === 3 || out.length === 4) && t.length > 1) {
        out.push(Number(t[0]));
        t = t.slice(1);
        all[at] = t;
        continue;
      }
      out.push(Number(t));
      at++;
    }
    i = at;
    return out;
  }
}

/** Corner points of an icon's pieces, for measuring it when it is turned; `paint` leaves out those marked "-". */
export const cornersOf = (name: string, paint = ''): [x: number, y: number][] =>
  piecesOf(name).flatMap((piece, i) => (paint[i] === '-' ? [] : pointsOf(piece.d)));
