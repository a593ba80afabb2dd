/**
 * Splits the silhouettes of Game Icons into pieces such as plates, straps and buckles, so that each piece can have its
 * own material.
 */
import { iconOf } from '../kit';

export interface IconPiece {
  d: string;
  /** Area of the piece's bounding box as a fraction of the icon's area. */
  area: number;
}

interface Subpath {
  d: string;
  box: [left: number, top: number, right: number, bottom: number];
}

const cache = new Map<string, IconPiece[]>();

/**
 * Returns the pieces of an icon, the largest first. A hole belongs to the piece around it. Coordinates range from 0 to
 * 512.
 */
export function piecesOf(name: string): IconPiece[] {
  const cached = cache.get(name);
  if (cached) return cached;
  const icon = iconOf('game-icons', name);
  const subpaths = [...icon.body.matchAll(/ d="([^"]+)"/g)].flatMap((m) => subpathsOf(m[1]));
  const size = (l: Subpath): number => (l.box[2] - l.box[0]) * (l.box[3] - l.box[1]);
  subpaths.sort((a, b) => size(b) - size(a));
  const isBoxInside = (a: Subpath, b: Subpath): boolean =>
    a.box[0] >= b.box[0] && a.box[1] >= b.box[1] && a.box[2] <= b.box[2] && a.box[3] <= b.box[3];
  const outer: { subpath: Subpath; d: string }[] = [];
  for (const subpath of subpaths) {
    const enclosing = [...outer]
      .reverse()
      .find((o) => isBoxInside(subpath, o.subpath) && contains(o.subpath.d, subpath));
    if (enclosing) enclosing.d += subpath.d;
    else outer.push({ subpath, d: subpath.d });
  }
  const pieces = outer.map(({ subpath, d }) => ({ d, area: size(subpath) / 512 ** 2 }));
  cache.set(name, pieces);
  return pieces;
}

/** Whether the subpath starts inside the outline. Curves are treated as straight lines, which is accurate enough. */
function contains(outline: string, subpath: Subpath): boolean {
  const [x, y] = pointsOf(subpath.d)[0];
  const p = pointsOf(outline);
  let isInside = false;
  for (let i = 0, j = p.length - 1; i < p.length; j = i++) {
    const [ax, ay] = p[i];
    const [bx, by] = p[j];
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) isInside = !isInside;
  }
  return isInside;
}

const pointsOf = (d: string): [number, number][] =>
  [...d.matchAll(/(-?[\d.]+) (-?[\d.]+)(?=[A-Z])/g)].map((m) => [Number(m[1]), Number(m[2])]);

const ARGUMENT_COUNTS: Record<string, number> = { m: 2, l: 2, h: 1, v: 1, c: 6, s: 4, q: 4, t: 2, a: 7 };

const NUMBER = String.raw`-?(?:\d*\.\d+|\d+\.?)`;
/** Matches the arguments of an arc command. The spaces after its two flags are optional, as in "0 01.4 3". */
const ARC = new RegExp(
  [NUMBER, NUMBER, NUMBER, '[01]', '[01]', NUMBER, NUMBER].map((n) => `(${n})`).join('[ ,]*'),
  'g',
);

/** Splits the arguments of a path command into groups, one for each repetition of the command. */
function argumentGroups(kind: string, text: string): number[][] {
  if (kind === 'a') return [...text.matchAll(ARC)].map((m) => m.slice(1).map(Number));
  const numbers = (text.match(new RegExp(NUMBER, 'g')) ?? []).map(Number);
  const size = ARGUMENT_COUNTS[kind];
  return Array.from({ length: numbers.length / size }, (_, i) => numbers.slice(i * size, (i + 1) * size));
}

/** Splits a path into subpaths with absolute coordinates. */
function subpathsOf(path: string): Subpath[] {
  const subpaths: Subpath[] = [];
  let [x, y] = [0, 0];
  let start = [0, 0];
  const begin = (): Subpath => {
    start = [x, y];
    subpaths.push({ d: `M${x} ${y}`, box: [x, y, x, y] });
    return subpaths[subpaths.length - 1];
  };
  for (const [, command, text] of path.matchAll(/([a-z])([^a-z]*)/gi)) {
    const kind = command.toLowerCase();
    if (kind === 'z') {
      subpaths[subpaths.length - 1].d += 'Z';
      [x, y] = start;
      continue;
    }
    argumentGroups(kind, text).forEach((n, i) => {
      const [ox, oy] = command === kind ? [x, y] : [0, 0];
      if (kind === 'h') n = [n[0] + ox, y];
      else if (kind === 'v') n = [x, n[0] + oy];
      else for (let k = kind === 'a' ? 5 : 0; k < n.length; k += 2) [n[k], n[k + 1]] = [n[k] + ox, n[k + 1] + oy];
      if (kind === 'm' && i === 0) {
        [x, y] = n;
        begin();
        return;
      }
      const subpath =
        !subpaths.length || subpaths[subpaths.length - 1].d.endsWith('Z') ? begin() : subpaths[subpaths.length - 1];
      [x, y] = n.slice(-2);
      const [left, top, right, bottom] = subpath.box;
      subpath.box = [Math.min(left, x), Math.min(top, y), Math.max(right, x), Math.max(bottom, y)];
      // After the first pair, the arguments of a move command draw lines.
      subpath.d += `${'hvm'.includes(kind) ? 'L' : kind.toUpperCase()}${n.join(' ')}`;
    });
  }
  return subpaths;
}

/**
 * Returns the corner points of an icon, from which callers calculate its size after a rotation. Pieces marked "-" in
 * `pieceMaterials` are omitted.
 */
export const cornersOf = (name: string, pieceMaterials = ''): [x: number, y: number][] =>
  piecesOf(name).flatMap((piece, i) => (pieceMaterials[i] === '-' ? [] : pointsOf(piece.d)));
