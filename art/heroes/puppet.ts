/** Builds skeletons of non-human figures from pieces that are listed from back to front. */
import type { BoneData, ClipData, SlotData } from '../../src/engine/skeleton/data';
import { FAR_SIDE_COLOR, partOf, type Shape } from '../rig';
import type { BundleName, SkeletonSource } from '../source';

export interface PuppetPiece {
  name: string;
  /** Name of the piece that this one is attached to. By default, it is attached to the root. */
  parent?: string;
  /** Position of the joint relative to the parent's joint. The y axis points up. */
  at?: readonly [x: number, y: number];
  angle?: number;
  shape?: Shape;
  /**
   * Name of a piece whose shape is reused. The copy is slightly darker, as if on the far side, unless `isNear` is set.
   */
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
  // Parents must precede their children in the list of bones. The drawing order can be different.
  const order: PuppetPiece[] = [];
  const add = (p: PuppetPiece): void => {
    if (order.includes(p)) return;
    const parentPiece = pieces.find((q) => q.name === p.parent);
    if (p.parent && !parentPiece) throw new Error(`${path}: the parent of ${p.name}, "${p.parent}", does not exist`);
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
