import { assets } from '../assets';
import { director } from '../director';
import { Frame } from '../frame';
import { Node } from '../node';
import type { CompiledSkeleton } from '../skeleton/pose';
import { Skeleton } from '../skeleton/skeleton';
import { Label } from '../visuals/label';
import { Sprite } from '../visuals/sprite';
import type { Batcher } from './batcher';
import { drawAhead } from './text';
import type { Texture } from './texture';

let screen: Batcher | null = null;
director._onReset(() => (screen = null));
/** @internal Pictures have somewhere to go. */
export const openScreen = (batcher: Batcher | null): void => void (screen = batcher);
/** Somebody can see whether a picture is there. */
export const hasScreen = (): boolean => screen !== null;

const isWarm = (page: Texture): boolean => page.ready && page.isWhole && page.pixels === null;

/** Looks at all, so that all are on their way together. */
function areWarm(pages: Iterable<Texture>): boolean {
  let all = true;
  for (const page of pages) if (!isWarm(page)) all = false;
  return all;
}

function isNodeWarm(node: Node): boolean {
  const visual = node._visual;
  let all = true;
  if (visual instanceof Sprite && visual.frame) all = isWarm(visual.frame.texture);
  else if (visual instanceof Skeleton && visual.data) all = areWarm(assets.pagesOf(visual.data));
  for (const child of node.children) if (!isNodeWarm(child)) all = false;
  return all;
}

/**
 * Brings pictures to the graphics card before anybody looks at them, one page a frame: those of a node with all that is
 * below it, shown or not, those of a skeleton, or a single one. True when all are there. A curtain asks again in every
 * frame and opens on true, or after a few seconds: then what is missing comes while one plays. Without a screen there is
 * nothing to wait for.
 */
export function warm(...things: (Node | CompiledSkeleton | Frame | null)[]): boolean {
  if (!screen) return true;
  let all = true;
  for (const thing of things) {
    if (!thing) continue;
    const ready =
      thing instanceof Node
        ? isNodeWarm(thing)
        : thing instanceof Frame
          ? isWarm(thing.texture)
          : areWarm(assets.pagesOf(thing));
    if (!ready) all = false;
  }
  return all;
}

/**
 * Draws the letters of all texts below a node before anybody reads them, so many a call: each costs time once. Answers
 * how many were left of `count`: 0 says that there may be more to do.
 */
export function warmTexts(node: Node, count: number): number {
  const letters = screen?.letters;
  if (!letters || letters.isFull) return count;
  const visual = node._visual;
  if (visual instanceof Label) count -= drawAhead(visual, screen!, letters, count);
  for (const child of node.children) {
    if (!count) break;
    count = warmTexts(child, count);
  }
  return count;
}
