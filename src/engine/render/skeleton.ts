import { assets } from '../assets';
import type { Frame } from '../frame';
import type { AttachmentData } from '../skeleton/data';
import type { CompiledSkeleton } from '../skeleton/pose';
import type { Skeleton } from '../skeleton/skeleton';
import type { Pen } from './pen';

/** A picture with its corners in the space of the bone that carries it. */
export interface Part {
  frame: Frame;
  corners: Float32Array;
}

const RAD = Math.PI / 180;
/** By slot and attachment. Shared by everybody who shows the skeleton. */
const known = new WeakMap<CompiledSkeleton, Map<string, Part>>();

function find(skeleton: CompiledSkeleton, slot: string, name: string): Part | null {
  let parts = known.get(skeleton);
  if (!parts) known.set(skeleton, (parts = new Map()));
  const key = `${slot}/${name}`;
  const part = parts.get(key);
  if (part) return part;
  const data = skeleton.data.attachments[slot]?.[name];
  const frame = data && assets.frame(data.frame);
  // Not there yet, perhaps: a picture may come with its bundle.
  if (!frame) return null;
  const made = { frame, corners: cornersOf(data, frame) };
  parts.set(key, made);
  return made;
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
  const { world, alpha, attachment, parts, skeleton } = pose;
  const slots = skeleton.data.slots;
  const color = view.node.color;
  for (let i = 0; i < slots.length; i++) {
    if (alpha[i] <= 0) continue;
    const slot = slots[i];
    const choice = view._choice(i);
    let shown: Part | null | undefined;
    if (choice !== undefined) shown = choice && (choice.part ??= find(choice.from, choice.slot, choice.name));
    else {
      shown = parts[i];
      if (shown === undefined) {
        const name = attachment[i];
        shown = name === null ? null : find(skeleton, slot.name, name);
        if (shown || name === null) parts[i] = shown;
      }
    }
    if (!shown) continue;
    pen.ink(slot.color ?? color, alpha[i], false, view.white && slot.name !== 'shadow', slot.additive);
    if (pen.use(shown.frame.texture)) pen.limb(world, slot.bone * 6, shown.corners, shown.frame);
  }
}
