/** Converts skeleton sources to the format that the game loads. */
import type { AttachmentData, SkeletonData } from '../../src/engine/skeleton/data';
import { compileSkeleton } from '../../src/engine/skeleton/pose';
import type { Part, SkeletonSource } from '../source';

/**
 * A path without a slash is returned whole, because `lastIndexOf` then gives -1 and the slice
 * starts at 0.
 */
export const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

/** Converts one skeleton. `frameOf` returns the path of a part's picture. */
export function skeletonData(source: SkeletonSource, frameOf: (part: Part) => string): SkeletonData {
  const attachments: SkeletonData['attachments'] = {};
  for (const [slot, parts] of Object.entries(source.parts)) {
    attachments[slot] = {};
    for (const [name, part] of Object.entries(parts)) {
      const { picture, ...place } = part;
      // A path says nothing about the picture's size, so the part must give both dimensions. For a
      // picture object, they default to its own.
      const size = typeof picture === 'string' ? { w: part.width, h: part.height } : picture;
      if (size.w === undefined || size.h === undefined) {
        throw new Error(`part ${slot}/${name} refers to a picture by its path, so it needs a width and a height`);
      }
      // `place` is everything except the picture, which `frame` replaces. The sizes come after the
      // spread so that the defaults fill in missing values.
      const data: AttachmentData = {
        ...place,
        frame: frameOf(part),
        width: part.width ?? size.w,
        height: part.height ?? size.h,
      };
      attachments[slot][name] = data;
    }
  }
  const { path, width, height, bones, slots, clips } = source;
  return { name: nameOf(path), width, height, bones, slots, attachments, clips };
}

/** Finds errors that would break the skeleton in the game, such as missing parts. */
export function skeletonFaults(data: SkeletonData): string[] {
  const faults: string[] = [];
  data.bones.forEach((bone, i) => {
    // The first bone must have a negative parent, and every later bone one with a smaller index:
    // bone 3 can have parent 0, 1 or 2.
    if (bone.parent >= i || (i > 0 && bone.parent < 0)) faults.push(`bone ${bone.name} must come after its parent`);
  });
  const has = (slot: string, name: string): boolean => data.attachments[slot]?.[name] !== undefined;
  for (const slot of data.slots) {
    if (!data.bones[slot.bone]) faults.push(`slot ${slot.name} refers to bone ${slot.bone}, which does not exist`);
    if (slot.attachment && !has(slot.name, slot.attachment))
      faults.push(`slot ${slot.name} has no part "${slot.attachment}"`);
  }
  // The reverse check: parts whose slot name is misspelt would otherwise go unnoticed.
  for (const slot of Object.keys(data.attachments)) {
    if (!data.slots.some((s) => s.name === slot)) faults.push(`parts for slot "${slot}", which does not exist`);
  }
  for (const [clip, { slots = {} }] of Object.entries(data.clips)) {
    for (const [slot, { attachment = [] }] of Object.entries(slots)) {
      for (const [, name] of attachment) {
        // A key without a name needs no part, so it isn't checked.
        if (name && !has(slot, name))
          faults.push(`clip ${clip} shows "${name}" in slot ${slot}, which has no such part`);
      }
    }
  }
  // A trial run whose result is discarded. It turns errors thrown by the game's own compile step
  // into faults, so the caller gets them along with those above.
  try {
    compileSkeleton(data);
  } catch (error) {
    faults.push(error instanceof Error ? error.message : String(error));
  }
  return faults;
}
