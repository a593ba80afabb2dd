/** All pictures of one folder as the atlases hold them, with their names. */
import type { NodeSpec } from '../../../src/engine';
import type { BundleIndex } from '../../../src/engine/bundle-index';
import { image, label, node, type PictureName } from '../../../src/ui';

const WIDTH = 720;
const LARGEST = 124;
const NAME = 24;
const GAP = 14;

const folderOf = (path: string): string => path.slice(0, path.lastIndexOf('/'));

/** Answers the sheet and its height. */
export function family(folder: string, frames: BundleIndex['frames']): { sheet: NodeSpec; height: number } {
  let x = GAP;
  let y = GAP;
  let tall = 0;
  const cells: NodeSpec[] = [];
  for (const [path, [, , , w, h, density, trim]] of Object.entries(frames)) {
    if (folderOf(path) !== folder) continue;
    // Entries 2 and 3 of `trim`, if present, replace the frame's own size. Dividing by density
    // turns 248 pixels at density 2 into 124 units.
    const [width, height] = [(trim?.[2] ?? w) / density, (trim?.[3] ?? h) / density];
    // Shrinks larger pictures to fit but never enlarges small ones: 248 × 124 becomes 124 × 62.
    const k = Math.min(1, LARGEST / Math.max(width, height));
    // Cells start at 14, 152, 290, 428 and 566, so the sixth, at 704, wraps.
    if (x + LARGEST > WIDTH - GAP) {
      x = GAP;
      y += tall + NAME + GAP;
      tall = 0;
    }
    const middle = x + LARGEST / 2;
    cells.push(
      image('img', path as PictureName, { x: middle, y: -y, anchorY: 1, w: width * k, h: height * k }),
      label('lbl', path.slice(folder.length + 1), {
        x: middle,
        y: -y - height * k - NAME / 2,
        w: LARGEST,
        size: 16,
        font: 'text',
        color: 0xffffff,
      }),
    );
    x += LARGEST + GAP;
    // The row's tallest picture decides how far the next row moves down.
    tall = Math.max(tall, height * k);
  }
  // Wrapping only adds finished rows, so the last one is added here.
  const height = y + tall + NAME + GAP;
  return { height, sheet: node('n_family', { left: 0, top: 0, w: 0, h: 0 }, cells) };
}
