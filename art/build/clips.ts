/**
 * Previews skeletons. `npx tsx art/build/clips.ts SOURCE.ts role_1 [out.png]` shows every clip of the skeleton `role_1`
 * as a row of frames. Without a name, or with "*", it shows every skeleton in the file in its rest pose.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { renderAsync } from '@resvg/resvg-js';
import { compileSkeleton, Pose, type CompiledClip } from '../../src/engine/skeleton/pose';
import { toSvg, type Part, type Picture, type SkeletonSource } from '../source';
import { nameOf, skeletonData, skeletonFaults } from './skeletons';

const FRAMES_PER_CLIP = 8;
const CELL = 194;
const WIDTH = FRAMES_PER_CLIP * CELL;

const [file, wanted = '*', out = 'shots/clips.png'] = process.argv.slice(2);
if (!file) throw new Error('usage: npx tsx art/build/clips.ts SOURCE.ts [name] [out.png]');
/**
 * Importing runs the source module. The path is resolved against the working directory and turned
 * into a URL, because `import` doesn't accept absolute Windows paths.
 */
const module = (await import(pathToFileURL(resolve(file)).href)) as Record<string, unknown>;
/**
 * Sources may export single objects or arrays of them. `flat` opens one level of arrays.
 */
const exported = Object.values(module).flat() as unknown[];
/**
 * Recognises objects by their keys, since a module can export anything. The type checks come first
 * because `in` throws on primitive values and null.
 */
const has = (o: unknown, ...keys: string[]): boolean =>
  typeof o === 'object' && o !== null && keys.every((k) => k in o);
const skeletons = exported.filter((o): o is SkeletonSource => has(o, 'bones', 'clips', 'parts'));
/**
 * Parts that refer to a picture by its path are resolved here, so only pictures exported by the
 * same source file are found.
 */
const pictures = new Map(exported.filter((o): o is Picture => has(o, 'svg', 'path')).map((p) => [p.path, p]));

const shown = wanted === '*' ? skeletons : skeletons.filter((s) => nameOf(s.path) === wanted);
if (!shown.length) throw new Error(`no skeleton "${wanted}" among ${skeletons.map((s) => nameOf(s.path)).join(', ')}`);

interface Frame {
  title: string;
  draw: string;
  box: [left: number, bottom: number, right: number, top: number];
}

/**
 * Filled while the frames are drawn, so the sheet must be put together after them.
 */
const defs: string[] = [];
const symbols = new Map<Picture, string>();
/** Returns the id of a picture's SVG definition, which all frames share. */
function symbol(picture: Picture): string {
  let id = symbols.get(picture);
  if (!id) {
    id = `picture${symbols.size}`;
    symbols.set(picture, id);
    defs.push(`<g id="${id}">${toSvg(picture.svg)}</g>`);
  }
  return id;
}

/**
 * Returns a filter attribute that multiplies the colour channels and keeps alpha. 0xff8000 gives
 * the factors 1, 0.502 and 0. Filters work in linear RGB by default, which would change the
 * result, hence the explicit sRGB.
 */
const tint = (color: number): string => {
  const [r, g, b] = [16, 8, 0].map((shift) => ((color >> shift) & 255) / 255);
  const id = `tint${color}`;
  if (!defs.some((d) => d.includes(`id="${id}"`))) {
    defs.push(
      `<filter id="${id}" color-interpolation-filters="sRGB"><feColorMatrix values="${r} 0 0 0 0 0 ${g} 0 0 0 0 0 ${b} 0 0 0 0 0 1 0"/></filter>`,
    );
  }
  return ` filter="url(#${id})"`;
};

/** Draws one frame of a skeleton. The y axis points up, and the feet are at (0, 0). */
function drawFrame(source: SkeletonSource, pose: Pose, title: string): Frame {
  const { slots } = pose.skeleton.source;
  // Starts with the nominal size, so 100 x 180 gives [-50, 0, 50, 180]. Parts that reach further
  // extend the box below.
  const box: Frame['box'] = [-source.width / 2, 0, source.width / 2, source.height];
  const parts = slots.map((slot, i) => {
    const name = pose.attachment[i];
    const part: Part | undefined = name ? source.parts[slot.name]?.[name] : undefined;
    if (!part || pose.alpha[i] <= 0) return '';
    const picture = typeof part.picture === 'string' ? pictures.get(part.picture) : part.picture;
    const w = part.width ?? picture?.w ?? 0;
    const h = part.height ?? picture?.h ?? 0;
    // Six numbers per bone, in the order that SVG's `matrix()` expects. This is a view of the pose
    // and not a copy, so it must be used before the pose changes.
    const m = pose.boneMatrices.subarray(slot.bone * 6, slot.bone * 6 + 6);
    const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 } = part;
    const angle = (rotation * Math.PI) / 180;
    // Transforms the corners of the part in the same order as the SVG transform below: scale,
    // rotate, move, then the bone. For a 40 x 20 part at x = 10 rotated by 90 degrees, the corner
    // (20, 10) ends up at (0, 20) in the bone's space.
    for (const [cx, cy] of [
      [-1, -1],
      [1, -1],
      [1, 1],
      [-1, 1],
    ]) {
      const [px, py] = [(cx * w * scaleX) / 2, (cy * h * scaleY) / 2];
      const lx = x + px * Math.cos(angle) - py * Math.sin(angle);
      const ly = y + px * Math.sin(angle) + py * Math.cos(angle);
      const wx = m[0] * lx + m[2] * ly + m[4];
      const wy = m[1] * lx + m[3] * ly + m[5];
      box[0] = Math.min(box[0], wx);
      box[1] = Math.min(box[1], wy);
      box[2] = Math.max(box[2], wx);
      box[3] = Math.max(box[3], wy);
    }
    // The picture's y axis points down, so `scaleY` is negated. The last step moves the picture's
    // centre to the origin, around which it is scaled and rotated.
    const transform =
      `matrix(${m.join(' ')}) translate(${x} ${y}) rotate(${rotation}) scale(${scaleX} ${-scaleY}) ` +
      `translate(${-w / 2} ${-h / 2})`;
    // Additive slots are approximated with the screen blend mode. The colour is compared with
    // undefined because 0, which is black, is a valid tint.
    const attributes =
      ` opacity="${Math.min(1, pose.alpha[i])}"` +
      (slot.additive ? ' style="mix-blend-mode:screen"' : '') +
      (slot.color === undefined ? '' : tint(slot.color));
    // A picture that wasn't found is shown as a red outline of the part's size.
    if (!picture) return `<g transform="${transform}"><rect width="${w}" height="${h}" fill="none" stroke="#d33"/></g>`;
    return (
      `<g transform="${transform} scale(${w / picture.w} ${h / picture.h})"${attributes}>` +
      `<use href="#${symbol(picture)}"/></g>`
    );
  });
  return { title, draw: parts.join(''), box };
}

function rowsOf(source: SkeletonSource): Frame[][] {
  // The frame paths can be empty because `drawFrame` takes the pictures from the source. Faults
  // are only printed, but a skeleton that can't be compiled stops the script on the next step.
  const data = skeletonData(source, () => '');
  for (const fault of skeletonFaults(data)) console.log(`${data.name}: ${fault}`);
  const pose = new Pose(compileSkeleton(data));
  // All frames share one pose, so each must be drawn before the next call to `set`.
  const frameAt = (clip: CompiledClip | null, time: number, title: string): Frame => {
    pose.set(clip, time);
    return drawFrame(source, pose, title);
  };
  if (wanted === '*') return [[frameAt(null, 0, data.name)]];
  return [...pose.skeleton.clips.values()].map((clip) =>
    Array.from({ length: FRAMES_PER_CLIP }, (_, i) => {
      // Dividing by 7 makes the last of the 8 frames show the end of the clip. A clip of 1.4 s is
      // sampled every 0.2 s from 0 to 1.4.
      const time = (clip.duration * i) / (FRAMES_PER_CLIP - 1);
      return frameAt(clip, time, i ? `${time.toFixed(2)} s` : clip.name);
    }),
  );
}

let rows = shown.flatMap(rowsOf);
// Each skeleton came as a row with one frame. They are regrouped into rows of 8, so 20 skeletons
// take 3 rows.
if (wanted === '*') {
  const all = rows.flat();
  rows = Array.from({ length: Math.ceil(all.length / FRAMES_PER_CLIP) }, (_, i) =>
    all.slice(i * FRAMES_PER_CLIP, (i + 1) * FRAMES_PER_CLIP),
  );
}

/**
 * If the sheet shows a single skeleton, all its clips have the same scale. Otherwise, each skeleton is scaled to fit
 * its cell.
 */
const sharedBox = rows
  .flat()
  .reduce<Frame['box']>(
    (b, { box }) => [Math.min(b[0], box[0]), Math.min(b[1], box[1]), Math.max(b[2], box[2]), Math.max(b[3], box[3])],
    [0, 0, 0, 0],
  );
const cells = rows.flatMap((row, y) =>
  row.map(({ title, draw, box }, x) => {
    const [left, bottom, right, top] = wanted === '*' ? box : sharedBox;
    // Leaves 10 pixels at the sides and 24 for the title, and enlarges at most twice. A box of 100
    // x 200 gives min(1.84, 0.85, 2) = 0.85.
    const k = Math.min((CELL - 10) / (right - left), (CELL - 24) / (top - bottom), 2);
    const cx = x * CELL + CELL / 2 - ((left + right) / 2) * k;
    // The y position of the feet. `bottom` is 0 or negative, so parts below the feet push the
    // ground line up: -20 at scale 0.85 moves it from 190 to 173 in the first row.
    const ground = y * CELL + CELL - 4 + bottom * k;
    return (
      `<path d="M${x * CELL + 8} ${ground}h${CELL - 16}" stroke="#7b8577"/>` +
      `<g transform="translate(${cx} ${ground}) scale(${k} ${-k})">${draw}</g>` +
      `<text x="${x * CELL + 8}" y="${y * CELL + 16}" font-size="14" fill="#222">${title}</text>`
    );
  }),
);
const height = rows.length * CELL;
const sheet =
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${WIDTH}" height="${height}">` +
  `<rect width="100%" height="100%" fill="#8d9688"/><defs>${defs.join('')}</defs>${cells.join('')}</svg>`;
mkdirSync(dirname(out), { recursive: true });
writeFileSync(out, (await renderAsync(sheet, { font: { loadSystemFonts: true } })).asPng());
console.log(`wrote ${out}`);
