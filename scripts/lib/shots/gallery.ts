/**
 * Contact sheets for checking the art. They show the pictures of each folder with their names, and the clips of each
 * figure as rows of poses.
 */
import { instantiate, Node, Skeleton, type Callback, type Bundle, type CompiledSkeleton } from '../../../src/engine';
import type { BundleIndex } from '../../../src/engine/bundle-index';
import { image, label, type PictureName } from '../../../src/ui';

/** Width and height of a sheet in design units. */
const [WIDTH, HEIGHT] = [960, 1280];
const GAP = 10;
const NAME_HEIGHT = 20;
const TITLE_HEIGHT = 40;
const POSES = 12;

export interface ContactSheet {
  name: string;
  make: () => Node[];
}

const folderOf = (path: string): string => path.slice(0, path.lastIndexOf('/'));
const text = (value: string, x: number, y: number, w: number, size = 15): Node =>
  instantiate(label('lbl', value, { x: x - WIDTH / 2, y: HEIGHT / 2 - y, w, size, font: 'text', color: 0xffffff }));

/** Distributes items over numbered sheets in a grid of `columns` columns. `lay` creates the nodes of one item. */
function sheetsOf<T>(
  name: string,
  items: T[],
  columns: number,
  rowHeight: number,
  lay: (item: T, x: number, y: number) => Node[],
): ContactSheet[] {
  const each = columns * Math.floor((HEIGHT - TITLE_HEIGHT) / rowHeight);
  const sheets: ContactSheet[] = [];
  for (let from = 0; from < items.length; from += each) {
    sheets.push({
      name: items.length > each ? `${name}-${sheets.length + 1}` : name,
      make: () => [
        instantiate(image('ground', 'img/ui/color_default', { w: WIDTH, h: HEIGHT, color: 0x7f8a7c })),
        text(name, WIDTH / 2, TITLE_HEIGHT / 2, WIDTH, 22),
        ...items
          .slice(from, from + each)
          .flatMap((item, i) =>
            lay(item, ((i % columns) + 0.5) * (WIDTH / columns), TITLE_HEIGHT + Math.floor(i / columns) * rowHeight),
          ),
      ],
    });
  }
  return sheets;
}

/** Returns the sheets for the pictures of one folder. Pictures keep their original size if they fit. */
function folderSheets(folder: string, frames: BundleIndex['frames']): ContactSheet[] {
  const pictures = Object.entries(frames)
    .filter(([path]) => folderOf(path) === folder)
    .map(([path, [, , , w, h, density, trim]]) => ({
      path,
      w: (trim?.[2] ?? w) / density,
      h: (trim?.[3] ?? h) / density,
    }));
  const sizes = pictures.map(({ w, h }) => Math.max(w, h)).sort((a, b) => a - b);
  const columns = sizes[sizes.length >> 1] > 170 ? 6 : 8;
  const largest = WIDTH / columns - GAP;
  return sheetsOf(folder, pictures, columns, largest + NAME_HEIGHT + GAP, ({ path, w, h }, x, y) => {
    const k = Math.min(1, largest / Math.max(w, h));
    const place = { x: x - WIDTH / 2, y: HEIGHT / 2 - y - largest / 2, w: w * k, h: h * k };
    return [
      instantiate(image('img', path as PictureName, place)),
      text(path.slice(folder.length + 1), x, y + largest + NAME_HEIGHT / 2, largest + GAP),
    ];
  });
}

interface Row {
  data: CompiledSkeleton;
  clip: string;
}
type Box = [left: number, bottom: number, right: number, top: number];

function figure({ data, clip }: Row, progress: number): Skeleton {
  const view = new Node(data.source.name).addComponent(Skeleton);
  view.data = data;
  view.play(clip);
  view.update(view.clipLength(clip) * progress);
  view.paused = true;
  return view;
}

/** Extends the box so that it contains the visible parts of a figure. The ends of long parts may be outside. */
function growBox(box: Box, { pose, data }: Skeleton): void {
  if (!pose || !data) return;
  data.source.slots.forEach((slot, i) => {
    const part = data.source.attachments[slot.name]?.[pose.attachment[i] ?? ''];
    if (!part || pose.alpha[i] < 0.1) return;
    const m = pose.boneMatrices.subarray(slot.bone * 6, slot.bone * 6 + 6);
    const [x, y] = [part.x ?? 0, part.y ?? 0];
    const reach = (Math.min(part.width, part.height) / 2) * Math.max(Math.hypot(m[0], m[1]), Math.hypot(m[2], m[3]));
    const [cx, cy] = [m[0] * x + m[2] * y + m[4], m[1] * x + m[3] * y + m[5]];
    box[0] = Math.min(box[0], cx - reach);
    box[1] = Math.min(box[1], cy - reach);
    box[2] = Math.max(box[2], cx + reach);
    box[3] = Math.max(box[3], cy + reach);
  });
}

/** Returns the sheets for all clips of these figures. Each clip is a row of poses from start to end. */
function clipSheets(name: string, figures: CompiledSkeleton[]): ContactSheet[] {
  const cell = WIDTH / (POSES + 1);
  const high = 112;
  const rows = figures.flatMap((data) => {
    const names = [...data.clips.keys()];
    return (names.length ? names : ['']).map((clip) => ({ data, clip }));
  });
  return sheetsOf(name, rows, 1, high, (row, _, y) => {
    const views = Array.from({ length: POSES }, (_, i) => figure(row, i / (POSES - 1)));
    const box: Box = [0, 0, 0, 0];
    for (const view of views) growBox(box, view);
    const k = Math.min((cell * 1.15) / (box[2] - box[0]), (high - 6) / (box[3] - box[1]), 1.4);
    views.forEach(({ node }, i) => {
      node.scale = k;
      node.setPosition(
        cell * (i + 1.5) - WIDTH / 2 - ((box[0] + box[2]) / 2) * k,
        HEIGHT / 2 - y - high + 3 - box[1] * k,
      );
    });
    const names = [row.data.source.name, row.clip].map((name, i) => text(name, cell / 2, y + high / 2 + i * 20, cell));
    return [...names, ...views.map((v) => v.node)];
  });
}

/** Converts a function with a callback into a promise. */
export const promised = <T>(ask: (done: Callback<T>) => void): Promise<T> =>
  new Promise((done, fail) => ask((error, asset) => (error ? fail(error) : done(asset))));

/**
 * Returns the contact sheets for `wanted`: "gallery" for everything, a folder such as "img/item", or figures such as
 * "spine/mon" or "spine/mon/mon_3".
 */
export async function gallery(bundles: Bundle[], wanted: string): Promise<ContactSheet[]> {
  const sheets: ContactSheet[] = [];
  // Load all pictures now. Otherwise, each one would only load when it is first shown.
  await Promise.all(bundles.map((bundle) => promised((done) => bundle.loadFolder('frame', 'img', done))));
  const indices = await Promise.all(
    bundles.map(async ({ name }) => (await fetch(`/assets/${name}/index.json`)).json() as Promise<BundleIndex>),
  );
  if (!wanted.startsWith('spine')) {
    const frames = Object.assign({}, ...indices.map((index) => index.frames)) as BundleIndex['frames'];
    const folders = new Set(Object.keys(frames).map(folderOf));
    for (const folder of folders) {
      // Skip the pictures of parts of figures, because the figures are shown as a whole below.
      if (wanted === 'gallery' ? !folder.startsWith('spine') : folder === wanted)
        sheets.push(...folderSheets(folder, frames));
    }
  }
  if (!wanted.startsWith('img')) {
    const paths = indices.flatMap((index) => Object.keys(index.skeletons));
    const pathOf = new Map(paths.map((path) => [path.slice(path.lastIndexOf('/') + 1), path]));
    const all = await Promise.all(
      bundles.map((bundle) => promised<CompiledSkeleton[]>((done) => bundle.loadFolder('skeleton', 'spine', done))),
    );
    const groups = new Map<string, CompiledSkeleton[]>();
    for (const skeleton of all.flat()) {
      const path = pathOf.get(skeleton.source.name)!;
      if (wanted !== 'gallery' && path !== wanted && folderOf(path) !== wanted) continue;
      groups.set(folderOf(path), [...(groups.get(folderOf(path)) ?? []), skeleton]);
    }
    for (const [folder, figures] of groups) sheets.push(...clipSheets(folder, figures));
  }
  return sheets;
}
