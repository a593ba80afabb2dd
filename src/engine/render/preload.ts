import { assets } from '../assets';
import { director } from '../director';
import { Frame } from '../frame';
import { Node } from '../node';
import type { CompiledSkeleton } from '../skeleton/pose';
import { Skeleton } from '../skeleton/skeleton';
import { Label } from '../visuals/label';
import { Sprite } from '../visuals/sprite';
import type { Batcher } from './batcher';
import { prerenderGlyphs } from './text';
import type { Texture } from './texture';

let batcher: Batcher | null = null;
director._onTestReset(() => (batcher = null));
/** @internal Frames are drawn with it from now on; null: there is no display. */
export const setBatcher = (current: Batcher | null): void => void (batcher = current);
/** There is a display to draw on. */
export const hasDisplay = (): boolean => batcher !== null;

function preloadTexture(page: Texture): boolean {
  // What a loading screen waits for isn't freed to make room for the rest of it.
  page.lastUsed = batcher!.frameId;
  return page.requestPixels() && page.isLoaded && page.pixelsToUpload === null;
}

/** Looks at all, so that all are on their way together. */
function preloadAll(pages: Iterable<Texture>): boolean {
  let all = true;
  for (const page of pages) if (!preloadTexture(page)) all = false;
  return all;
}

function preloadNode(node: Node): boolean {
  const visual = node._visual;
  let all = true;
  if (visual instanceof Sprite && visual.frame) all = preloadTexture(visual.frame.texture);
  else if (visual instanceof Skeleton && visual.data) all = preloadAll(assets.pagesOf(visual.data));
  for (const child of node.children) if (!preloadNode(child)) all = false;
  return all;
}

/**
 * Brings pictures to the graphics card before anybody looks at them, a few in each frame: those of a node with all that
 * is below it, shown or not, those of a skeleton, or a single one. True when all are there. A loading screen asks again
 * in every frame and closes on true, or after a few seconds: the rest then comes during play. Without a display there
 * is nothing to wait for.
 */
export function preloadTextures(...items: (Node | CompiledSkeleton | Frame | null)[]): boolean {
  if (!batcher) return true;
  let all = true;
  for (const item of items) {
    if (!item) continue;
    const ready =
      item instanceof Node
        ? preloadNode(item)
        : item instanceof Frame
          ? preloadTexture(item.texture)
          : preloadAll(assets.pagesOf(item));
    if (!ready) all = false;
  }
  return all;
}

/**
 * Draws the letters of all texts below a node before anybody reads them, `max` a call: each costs time once. True when
 * none are left to draw.
 */
export const prerenderTexts = (node: Node, max: number): boolean => prerenderBelow(node, max) > 0;

/** Returns how many of `count` it did not need. */
function prerenderBelow(node: Node, count: number): number {
  const glyphs = batcher?.glyphs;
  if (!glyphs || glyphs.isFull) return count;
  const visual = node._visual;
  if (visual instanceof Label) count -= prerenderGlyphs(visual, batcher!, glyphs, count);
  for (const child of node.children) {
    if (!count) break;
    count = prerenderBelow(child, count);
  }
  return count;
}
