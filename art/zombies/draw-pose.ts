/** Draws one frame of a skeleton's clip as a picture, for cards and posters. */
import { compileSkeleton, Pose } from '../../src/engine/skeleton/pose';
import { skeletonData } from '../build/skeletons';
import { boundsOf, uniqueId } from '../kit';
import { toSvg, type SkeletonSource } from '../source';

/**
 * Draws a skeleton with its feet at (0, 0) and the y axis pointing down. `progress` is the position in the clip, from 0
 * to 1. Slots in `without` are omitted.
 */
export function drawPose(
  source: SkeletonSource,
  clip: string,
  progress: number,
  without: readonly string[] = [],
): string {
  const pose = new Pose(compileSkeleton(skeletonData(source, () => '')));
  const running = pose.skeleton.clips.get(clip) ?? null;
  pose.set(running, (running?.duration ?? 0) * progress);
  const filterIds = new Map<number, string>();
  const body = pose.skeleton.source.slots.map((slot, i) => {
    const name = pose.attachment[i];
    const part = name ? source.parts[slot.name]?.[name] : undefined;
    if (!part || typeof part.picture === 'string' || pose.alpha[i] <= 0 || without.includes(slot.name)) return '';
    const { x = 0, y = 0, rotation = 0, picture } = part;
    const [w, h] = [part.width ?? picture.w, part.height ?? picture.h];
    const m = Array.from(pose.boneMatrices.subarray(slot.bone * 6, slot.bone * 6 + 6), (n) => n.toFixed(4));
    if (slot.color !== undefined && !filterIds.has(slot.color)) filterIds.set(slot.color, uniqueId());
    const shade = slot.color === undefined ? '' : ` filter="url(#${filterIds.get(slot.color)})"`;
    return (
      `<g transform="matrix(${m.join(' ')}) translate(${x} ${y}) rotate(${rotation}) scale(1 -1) translate(${-w / 2} ${-h / 2}) ` +
      `scale(${w / picture.w} ${h / picture.h})"${shade}>${toSvg(picture.svg)}</g>`
    );
  });
  const filters = [...filterIds].map(([color, id]) => {
    const [r, g, b] = [16, 8, 0].map((shift) => ((color >> shift) & 255) / 255);
    return (
      `<filter id="${id}" color-interpolation-filters="sRGB"><feColorMatrix values="${r} 0 0 0 0 0 ${g} 0 0 0 0 0 ${b} 0 0 ` +
      `0 0 0 1 0"/></filter>`
    );
  });
  return `<defs>${filters.join('')}</defs><g transform="scale(1 -1)">${body.join('')}</g>`;
}

/** Scales a drawing to fit into a box of w × h. If any height is left over, most of it goes above the drawing. */
export function fitInto(drawing: string, w: number, h: number): string {
  const box = boundsOf(drawing);
  const k = Math.min(w / box.w, h / box.h);
  const [x, y] = [box.x + box.w / 2, box.y + box.h];
  return `<g transform="translate(${w / 2},${h - (h - box.h * k) * 0.3}) scale(${k}) translate(${-x} ${-y})">${drawing}</g>`;
}
