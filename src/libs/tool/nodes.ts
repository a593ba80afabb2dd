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

/** Half the height for which screens are laid out. */
const HALF_HEIGHT = 640;

/** Where a height of the layout lies on this screen: as far from the nearer of the upper and lower edge as designed. */
export const adaptWinY_pos = (y: number): number =>
  (y < 0 ? -1 : 1) * (viewport.height / 2 - HALF_HEIGHT + Math.abs(y));

/** Nodes that pulse now. */
const pulsing = new WeakSet<Node>();

/** Makes a red dot pulse for ever; one that pulses already goes on as it is. */
export function showRedPoints(dot: Node, scale = 1.5): void {
  if (pulsing.has(dot)) return;
  pulsing.add(dot);
  tween(dot).to(0.8, { scale }).to(0.8, { scale: 1 }).repeat().start();
}

/** Ends its pulsing, at its own size; it stays visible. */
export function resetRedPoints(dot: Node): void {
  if (!pulsing.delete(dot)) return;
  stopTweens(dot);
  dot.scale = 1;
}
NodePool.onRecycle.push(resetRedPoints);

/** Slot of a hero's figure for the melee weapon in his hand. */
export const BLADE_SLOT = 'jinzhancao';
/** The picture called `name` in the slot of the same name: so "role_x" keeps the art of every melee weapon. */
export const getAttachmentByWeaponId = (from: CompiledSkeleton, name: string): SlotOverride =>
  from.source.attachments[name]?.[name] ? { from, slot: name, name } : null;

/** Puts another skeleton's picture into a slot of the shown one; null empties the slot. */
export function changeSpineSkin_andriod(figure: Node, slot: string, attachment: SlotOverride): void {
  figure.getComponent(Skeleton)?.setSlot(slot, attachment);
}

/** Moves, turns and stretches a picture on its bone. */
export type AttachmentPlace = Partial<SkeletonData['attachments'][string][string]>;

/** Any picture as something that a slot can hold. */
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

/** Hangs a node on a bone of the shown skeleton; nothing happens when it lacks the bone; `shenti` carries the gun. */
export function addSpineSkinEffect(figure: Node, effect: Node, bone = 'shenti'): void {
  const skeleton = figure.getComponent(Skeleton);
  if (!skeleton?.data?.boneIndex.has(bone)) return;
  const holder = skeleton.boneNode(bone);
  holder.addChild(effect, holder.zIndex - 100);
}
