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
/** @internal Sets the batcher that draws all frames. Null means that there is no display. */
export const setBatcher = (current: Batcher | null): void => void (batcher = current);
export const hasDisplay = (): boolean => batcher !== null;

function preloadTexture(page: Texture): boolean {
  // Marks the page as used, so that it isn't freed while a loading screen waits for other pages.
  page.lastUsed = batcher!.frameId;
  return page.requestPixels() && page.isLoaded && page.pixelsToUpload === null;
}

/** Requests all pages, so that they load in parallel. Returns whether all are ready. */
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
 * Uploads pictures to the GPU before they are shown, a few per frame. An item can be a single picture, a
 * skeleton, or a node with its descendants, even if they are hidden. Returns true when all pictures are ready, or if
 * there is no display.
 * Loading screens call this in every frame. They close when it returns true, or after a few seconds. The remaining
 * pictures then load during play.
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
 * Draws the characters of all labels below a node before they are shown. Drawing a new character is slow, so each call
 * draws at most `max` of them. Returns true when none are left.
 */
export const prerenderTexts = (node: Node, max: number): boolean => prerenderBelow(node, max) > 0;

/** Draws at most `count` new characters. Returns `count` minus the number of characters drawn. */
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
