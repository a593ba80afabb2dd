/**
 * A silhouette of Game Icons is one colour, but most are made of separate pieces: plates, straps, a strap's buckle.
 * Taken apart, each piece can have its own material.
 */
import { iconOf } from '../kit';

export interface IconPiece {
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

const cache = new Map<string, IconPiece[]>();

/** The pieces of an icon, the largest first; holes stay with the piece around them. Coordinates 0 to 512. */
export function piecesOf(name: string): IconPiece[] {
  const cached = cache.get(name);
  if (cached) return cached;
  const icon = iconOf('game-icons', name);
  const loops = [...icon.body.matchAll(/ d="([^"]+)"/g)].flatMap((m) => loopsOf(m[1]));
  const size = (l: Loop): number => (l.box[2] - l.box[0]) * (l.box[3] - l.box[1]);
  loops.sort((a, b) => size(b) - size(a));
  const inside = (a: Loop, b: Loop): boolean =>
    a.box[0] >= b.box[0] && a.box[1] >= b.box[1] && a.box[2] <= b.box[2] && a.box[3] <= b.box[3];
  const outer: { loop: Loop; d: string }[] = [];
  for (const loop of loops) {
    const around = [...outer].reverse().find((o) => inside(loop, o.loop) && contains(o.loop.d, loop));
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

const ARGUMENTS: Record<string, number> = { m: 2, l: 2, h: 1, v: 1, c: 6, s: 4, q: 4, t: 2, a: 7 };

const NUMBER = String.raw`-?(?:\d*\.\d+|\d+\.?)`;
/** The two flags of an arc may stand without a gap: "0 01.4 3". */
const ARC = new RegExp(
  [NUMBER, NUMBER, NUMBER, '[01]', '[01]', NUMBER, NUMBER].map((n) => `(${n})`).join('[ ,]*'),
  'g',
);

/** What follows a command, in portions of as many numbers as it takes. */
function portions(kind: string, text: string): number[][] {
  if (kind === 'a') return [...text.matchAll(ARC)].map((m) => m.slice(1).map(Number));
  const numbers = (text.match(new RegExp(NUMBER, 'g')) ?? []).map(Number);
  const size = ARGUMENTS[kind];
  return Array.from({ length: numbers.length / size }, (_, i) => numbers.slice(i * size, (i + 1) * size));
}

/** Splits a path at its moves and writes every command in absolute numbers. */
function loopsOf(path: string): Loop[] {
  const loops: Loop[] = [];
  let [x, y] = [0, 0];
  let start = [0, 0];
  const begin = (): Loop => {
    start = [x, y];
    loops.push({ d: `M${x} ${y}`, box: [x, y, x, y] });
    return loops[loops.length - 1];
  };
  for (const [, command, text] of path.matchAll(/([a-z])([^a-z]*)/gi)) {
    const kind = command.toLowerCase();
    if (kind === 'z') {
      loops[loops.length - 1].d += 'Z';
      [x, y] = start;
      continue;
    }
    portions(kind, text).forEach((n, i) => {
      const [ox, oy] = command === kind ? [x, y] : [0, 0];
      if (kind === 'h') n = [n[0] + ox, y];
      else if (kind === 'v') n = [x, n[0] + oy];
      else for (let k = kind === 'a' ? 5 : 0; k < n.length; k += 2) [n[k], n[k + 1]] = [n[k] + ox, n[k + 1] + oy];
      if (kind === 'm' && i === 0) {
        [x, y] = n;
        begin();
        return;
      }
      const loop = !loops.length || loops[loops.length - 1].d.endsWith('Z') ? begin() : loops[loops.length - 1];
      [x, y] = n.slice(-2);
      const [left, top, right, bottom] = loop.box;
      loop.box = [Math.min(left, x), Math.min(top, y), Math.max(right, x), Math.max(bottom, y)];
      // Further pairs after a move are lines.
      loop.d += `${'hvm'.includes(kind) ? 'L' : kind.toUpperCase()}${n.join(' ')}`;
    });
  }
  return loops;
}

/** Corner points of an icon's pieces, for measuring it when it is turned; `paint` leaves out those marked "-". */
export const cornersOf = (name: string, paint = ''): [x: number, y: number][] =>
  piecesOf(name).flatMap((piece, i) => (paint[i] === '-' ? [] : pointsOf(piece.d)));
