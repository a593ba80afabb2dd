import {
  compileSkeleton,
  NodePool,
  Skeleton,
  stopTweens,
  tween,
  viewport,
  type CompiledSkeleton,
  type Frame,
  type Node,
  type SkeletonData,
  type SlotOverride,
} from '../../engine';

/** Half of the 1280-unit design height. */
const HALF_HEIGHT = 640;

/**
 * Adapts a design y coordinate to the height of this screen. The distance to the nearer edge, top or bottom, stays the
 * same.
 */
export const adaptWinY_pos = (y: number): number =>
  (y < 0 ? -1 : 1) * (viewport.height / 2 - HALF_HEIGHT + Math.abs(y));

const pulsing = new WeakSet<Node>();

/** Makes a red dot pulse until `resetRedPoints` is called. */
export function showRedPoints(dot: Node, scale = 1.5): void {
  if (pulsing.has(dot)) return;
  pulsing.add(dot);
  tween(dot).to(0.8, { scale }).to(0.8, { scale: 1 }).repeat().start();
}

/** Stops a red dot from pulsing and restores its size. The dot stays visible. */
export function resetRedPoints(dot: Node): void {
  if (!pulsing.delete(dot)) return;
  stopTweens(dot);
  dot.scale = 1;
}
NodePool.onRecycle.push(resetRedPoints);

/** Name of the slot that shows the melee weapon in a hero's hand. */
export const BLADE_SLOT = 'jinzhancao';
/**
 * Returns the picture `name` from the slot with the same name. The skeleton "role_x" has such a slot for every melee
 * weapon.
 */
export const getAttachmentByWeaponId = (from: CompiledSkeleton, name: string): SlotOverride =>
  from.source.attachments[name]?.[name] ? { from, slot: name, name } : null;

/** Shows a picture from another skeleton in one of the figure's slots. Null empties the slot. */
export function changeSpineSkin_andriod(figure: Node, slot: string, attachment: SlotOverride): void {
  figure.getComponent(Skeleton)?.setSlot(slot, attachment);
}

/** Position, rotation and scale of a picture relative to its bone. */
export type AttachmentPlace = Partial<SkeletonData['attachments'][string][string]>;

/** Converts a picture into an attachment that any slot can show. */
export function CreateRegion(frame: Frame, place?: AttachmentPlace): SlotOverride {
  const { name, path, width, height } = frame;
  const from = compileSkeleton({
    name,
    width,
    height,
    bones: [{ name, parent: -1 }],
    slots: [{ name, bone: 0 }],
    attachments: { [name]: { [name]: { frame: path, width, height, ...place } } },
    clips: {},
  });
  return { from, slot: name, name };
}

/**
 * Attaches a node to a bone of the figure. Does nothing if the skeleton doesn't have this bone. The default bone,
 * `shenti`, carries the gun.
 */
export function addSpineSkinEffect(figure: Node, effect: Node, bone = 'shenti'): void {
  const skeleton = figure.getComponent(Skeleton);
  if (!skeleton?.data?.boneIndex.has(bone)) return;
  const holder = skeleton.boneNode(bone);
  holder.addChild(effect, holder.zIndex - 100);
}
