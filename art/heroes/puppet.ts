/** Figures that aren't people: pieces on joints, listed from back to front. */
import type { BoneData, ClipData, SlotData } from '../../src/engine/skeleton/data';
import { FAR_SIDE_COLOR, partOf, type Shape } from '../rig';
import type { BundleName, SkeletonSource } from '../source';

export interface PuppetPiece {
  name: string;
  /** The piece it moves with; the body's root unless said. */
  parent?: string;
  /** Its joint, seen from the joint it hangs on; y up. */
  at?: readonly [x: number, y: number];
  angle?: number;
  shape?: Shape;
  /** The shape of another piece once more, a little darker: on the far side unless `isNear`. */
  copyOf?: string;
  isNear?: true;
  alpha?: number;
  additive?: boolean;
}

interface PuppetOptions {
  path: string;
  bundle: BundleName;
  width: number;
  height: number;
  pieces: PuppetPiece[];
  clips: Record<string, ClipData>;
}

export function puppet({ path, bundle, width, height, pieces, clips }: PuppetOptions): SkeletonSource {
  // Parents first, whatever the drawing order.
  const order: PuppetPiece[] = [];
  const add = (p: PuppetPiece): void => {
    if (order.includes(p)) return;
    const parentPiece = pieces.find((q) => q.name === p.parent);
    if (p.parent && !parentPiece) throw new Error(`${path}: ${p.name} hangs on "${p.parent}", which isn't there`);
    if (parentPiece) add(parentPiece);
    order.push(p);
  };
  pieces.forEach(add);
  const index = (name?: string): number => order.findIndex((p) => p.name === name) + 1;
  const bones: BoneData[] = [
    { name: 'root', parent: -1 },
    ...order.map(({ name, parent: on, at = [0, 0], angle }) => ({
      name,
      parent: index(on),
      x: at[0],
      y: at[1],
      rotation: angle ?? 0,
    })),
  ];
  const slots: SlotData[] = [];
  const parts: SkeletonSource['parts'] = {};
  const atlas = path.slice(path.lastIndexOf('/') + 1);
  for (const { name, shape, copyOf, isNear, alpha, additive } of pieces) {
    const drawn = shape ?? pieces.find((p) => p.name === copyOf)?.shape;
    if (!drawn) continue;
    const source = copyOf ?? name;
    parts[name] = { [source]: partOf(`${path}/${source}`, { bundle, atlas }, drawn) };
    slots.push({
      name,
      bone: index(name),
      attachment: source,
      ...(copyOf && !isNear && { color: FAR_SIDE_COLOR }),
      ...(alpha !== undefined && { alpha }),
      ...(additive && { additive }),
    });
  }
  return { path, bundle, width, height, bones, slots, parts, clips };
}
