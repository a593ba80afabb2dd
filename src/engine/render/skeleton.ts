import { assets } from '../assets';
import type { Frame } from '../frame';
import type { AttachmentData } from '../skeleton/data';
import type { CompiledSkeleton, Pose } from '../skeleton/pose';
import type { Skeleton } from '../skeleton/skeleton';
import type { Batcher } from './batcher';

/** A picture and its position relative to its bone. */
export interface SkeletonPart {
  frame: Frame;
  /** The picture's lower left corner, followed by its edge vectors to the right and up. Each has an x and a y. */
  quad: Float32Array;
}

const RAD = Math.PI / 180;
/** Parts by slot and attachment name. All instances of a skeleton share them. */
const partCache = new WeakMap<CompiledSkeleton, Map<string, SkeletonPart>>();

function findPart(skeleton: CompiledSkeleton, slot: string, name: string): SkeletonPart | null {
  let parts = partCache.get(skeleton);
  if (!parts) partCache.set(skeleton, (parts = new Map()));
  const key = `${slot}/${name}`;
  const part = parts.get(key);
  if (part) return part;
  const data = skeleton.source.attachments[slot]?.[name];
  const frame = data && assets.frame(data.frame);
  // The picture's bundle may still be loading, so the result isn't cached.
  if (!frame) return null;
  const made = { frame, quad: quadOf(data, frame) };
  parts.set(key, made);
  return made;
}

function quadOf(data: AttachmentData, frame: Frame): Float32Array {
  const cos = Math.cos((data.rotation ?? 0) * RAD);
  const sin = Math.sin((data.rotation ?? 0) * RAD);
  const scaleX = ((data.scaleX ?? 1) * data.width) / frame.width;
  const scaleY = ((data.scaleY ?? 1) * data.height) / frame.height;
  const left = (frame.left - frame.width / 2) * scaleX;
  const bottom = (frame.bottom - frame.height / 2) * scaleY;
  const across = (frame.right - frame.left) * scaleX;
  const up = (frame.top - frame.bottom) * scaleY;
  return Float32Array.of(
    cos * left - sin * bottom + (data.x ?? 0),
    sin * left + cos * bottom + (data.y ?? 0),
    cos * across,
    sin * across,
    -sin * up,
    cos * up,
  );
}

/** Converts a quad from its bone's space to the skeleton's space. */
function transformQuad(quad: Float32Array, bones: Float32Array, bone: number, out: Float32Array, at: number): void {
  const a = bones[bone];
  const b = bones[bone + 1];
  const c = bones[bone + 2];
  const d = bones[bone + 3];
  out[at] = a * quad[0] + c * quad[1] + bones[bone + 4];
  out[at + 1] = b * quad[0] + d * quad[1] + bones[bone + 5];
  out[at + 2] = a * quad[2] + c * quad[3];
  out[at + 3] = b * quad[2] + d * quad[3];
  out[at + 4] = a * quad[4] + c * quad[5];
  out[at + 5] = b * quad[4] + d * quad[5];
}

const overrideQuad = new Float32Array(6);

/** Draws the picture of each slot at the current position of its bone. */
export function drawSkeleton(figure: Skeleton, batcher: Batcher, hasShadow = true): void {
  const pose = figure.pose;
  if (!pose) return;
  const { alpha, quads, skeleton } = pose;
  const slots = skeleton.source.slots;
  const color = figure.node.color;
  if (!figure._isWhole && !appear(figure, pose, batcher)) return;
  for (let i = 0; i < slots.length; i++) {
    const slot = slots[i];
    if (alpha[i] <= 0 || (!hasShadow && slot.name === 'shadow')) continue;
    const override = figure._override(i);
    const shown = partIn(figure, pose, i);
    if (!shown) continue;
    const solidFill = slot.name === 'shadow' ? 0 : figure.solidFill;
    // A solid fill also replaces the colour of slots with their own tint, such as darker limbs.
    batcher.setColor(solidFill ? color : (slot.color ?? color), alpha[i], false, solidFill, slot.additive);
    if (!batcher.useTexture(shown.frame.texture)) continue;
    if (override === undefined) batcher.drawQuad(quads, i * 6, shown.frame);
    else {
      transformQuad(shown.quad, pose.boneMatrices, slot.bone * 6, overrideQuad, 0);
      batcher.drawQuad(overrideQuad, 0, shown.frame);
    }
  }
}

/** Returns the picture in a slot, which is the skeleton's own unless the figure overrides it. */
function partIn(figure: Skeleton, pose: Pose, slot: number): SkeletonPart | null {
  const override = figure._override(slot);
  if (override) return (override.part ??= findPart(override.from, override.slot, override.name));
  if (override === null) return null;
  const part = pose.parts[slot];
  return part === undefined ? placePart(pose, slot) : part;
}

/**
 * Fades in a new figure when all its pictures have loaded. Until then the whole figure is hidden, so that no legs
 * appear without a head. Returns whether the figure can be drawn.
 */
function appear(figure: Skeleton, pose: Pose, batcher: Batcher): boolean {
  let isComplete = true;
  for (let i = 0; i < pose.alpha.length; i++) {
    const part = pose.alpha[i] > 0 && partIn(figure, pose, i);
    if (part && !batcher.requestTexture(part.frame.texture)) isComplete = false;
  }
  if (!isComplete) figure._fadeStart = batcher.isGameCovered ? 0 : Infinity;
  else if (figure._fadeStart) {
    figure._fadeStart = Math.min(figure._fadeStart, batcher.frameId);
    const share = batcher.fadeShare(figure._fadeStart);
    batcher.alpha *= share;
    figure._isWhole = share === 1;
  } else figure._isWhole = true;
  return isComplete;
}

/**
 * Finds the skeleton's own picture in a slot and calculates its position. The result is stored in the pose, which all
 * instances share.
 */
function placePart({ skeleton, attachment, parts, quads, boneMatrices }: Pose, i: number): SkeletonPart | null {
  const name = attachment[i];
  const slot = skeleton.source.slots[i];
  const part = name === null ? null : findPart(skeleton, slot.name, name);
  if (part) transformQuad(part.quad, boneMatrices, slot.bone * 6, quads, i * 6);
  if (part || name === null) parts[i] = part;
  return part;
}
