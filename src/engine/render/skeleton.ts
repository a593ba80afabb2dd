import { assets } from '../assets';
import type { Frame } from '../frame';
import type { AttachmentData } from '../skeleton/data';
import type { CompiledSkeleton } from '../skeleton/pose';
import type { Skeleton, SlotChoice } from '../skeleton/skeleton';
import type { Pen } from './pen';

/** A picture with its corners in the space of the bone that carries it. */
interface Part {
  frame: Frame;
  corners: Float32Array;
}

const RAD = Math.PI / 180;
type Parts = Map<string, Part>;
/** Slot by slot. Shared by everybody who shows the skeleton. */
const known = new WeakMap<CompiledSkeleton, Parts[]>();

function partsOf(skeleton: CompiledSkeleton): Parts[] {
  let parts = known.get(skeleton);
  if (!parts) known.set(skeleton, (parts = skeleton.data.slots.map(() => new Map())));
  return parts;
}

function find(skeleton: CompiledSkeleton, parts: Parts, slot: string, name: string): Part | null {
  const part = parts.get(name);
  if (part) return part;
  const data = skeleton.data.attachments[slot]?.[name];
  const frame = data && assets.frame(data.frame);
  // Not there yet, perhaps: a picture may come with its bundle.
  if (!frame) return null;
  const made = { frame, corners: cornersOf(data, frame) };
  parts.set(name, made);
  return made;
}

function chosen({ from, slot, name }: NonNullable<SlotChoice>): Part | null {
  const parts = partsOf(from)[from.slotIndex.get(slot) ?? -1];
  return parts ? find(from, parts, slot, name) : null;
}

function cornersOf(data: AttachmentData, frame: Frame): Float32Array {
  const cos = Math.cos((data.rotation ?? 0) * RAD);
  const sin = Math.sin((data.rotation ?? 0) * RAD);
  const scaleX = ((data.scaleX ?? 1) * data.width) / frame.width;
  const scaleY = ((data.scaleY ?? 1) * data.height) / frame.height;
  const left = (frame.left - frame.width / 2) * scaleX;
  const right = (frame.right - frame.width / 2) * scaleX;
  const bottom = (frame.bottom - frame.height / 2) * scaleY;
  const top = (frame.top - frame.height / 2) * scaleY;
  const out = new Float32Array(8);
  [left, bottom, right, bottom, right, top, left, top].forEach((v, i, all) => {
    const [x, y] = i % 2 ? [all[i - 1], v] : [v, all[i + 1]];
    out[i] = i % 2 ? sin * x + cos * y + (data.y ?? 0) : cos * x - sin * y + (data.x ?? 0);
  });
  return out;
}

/** Every slot's picture where its bone is at this moment. */
export function drawSkeleton(view: Skeleton, pen: Pen): void {
  const pose = view.pose;
  if (!pose) return;
  const { world, alpha, attachment } = pose;
  const skeleton = pose.skeleton;
  const slots = skeleton.data.slots;
  const parts = partsOf(skeleton);
  const color = view.node.color;
  for (let i = 0; i < slots.length; i++) {
    if (alpha[i] <= 0) continue;
    const slot = slots[i];
    const choice = view._choice(i);
    let shown: Part | null;
    if (choice !== undefined) shown = choice && chosen(choice);
    else {
      const name = attachment[i];
      shown = name === null ? null : (parts[i].get(name) ?? find(skeleton, parts[i], slot.name, name));
    }
    if (!shown) continue;
    pen.ink(slot.color ?? color, alpha[i], false, view.white && slot.name !== 'shadow', slot.additive);
    if (pen.use(shown.frame.texture)) pen.limb(world, slot.bone * 6, shown.corners, shown.frame);
  }
}
