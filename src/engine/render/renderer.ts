import { Camera } from '../camera';
import type { Node } from '../node';
import { Batcher, type CameraView } from './batcher';
import type { Snapshot } from './snapshot';

/** Changes how a node is drawn while it appears or disappears: its opacity, size and position. */
export interface DrawTransform {
  /** The node's opacity is multiplied by this factor. */
  alpha: number;
  /** The camera with which the node is drawn. Moving the camera to the left moves the picture to the right. */
  camera: CameraView;
}

const SCREEN_VIEW: CameraView = { x: 0, y: 0, zoom: 1 };

/**
 * Draws all visible nodes of the scene in draw order. The world is drawn first, as its camera sees it, followed by the
 * nodes of group "ui". Hidden nodes are skipped with their descendants.
 */
export class Renderer {
  readonly batcher = new Batcher();
  private readonly worldView: CameraView = { x: 0, y: 0, zoom: 1 };
  /** Nodes of group "ui" that were found while drawing the world, and the opacity of their ancestors. */
  private readonly screenRoots: Node[] = [];
  private readonly screenAlphas: number[] = [];
  /** Opacity by depth in the node tree. Passing it as an argument instead would allocate memory for every node. */
  private alphaByDepth = new Float64Array(64);

  render(scene: Node | null): void {
    const { batcher, worldView, screenRoots, screenAlphas } = this;
    batcher.begin();
    if (scene) {
      Camera.copyViewTo(worldView);
      batcher.setView(worldView);
      screenRoots.length = screenAlphas.length = 0;
      this.alphaByDepth[0] = 1;
      if (scene.active && scene.opacity !== 0) this.walk(scene, 1, false);
      batcher.setView(SCREEN_VIEW);
      for (let i = 0; i < screenRoots.length; i++) {
        this.alphaByDepth[0] = screenAlphas[i];
        this.walk(screenRoots[i], 1, true);
      }
    }
    batcher.end();
  }

  private walk(node: Node, depth: number, isUi: boolean): void {
    if (!isUi && node.group === 'ui') {
      this.screenRoots.push(node);
      this.screenAlphas.push(this.alphaByDepth[depth - 1]);
      return;
    }
    if (depth === this.alphaByDepth.length) this.growStack();
    const alpha = (this.alphaByDepth[depth] = (this.alphaByDepth[depth - 1] * node.opacity) / 255);
    const batcher = this.batcher;
    const visual = node._visual;
    if (visual !== null) {
      batcher.alpha = alpha;
      batcher.setTransform(node);
      if (visual.cullMargin === Infinity || batcher.isVisible(node, visual.cullMargin)) visual.draw(batcher);
    }
    const { children } = node;
    if (node._destroyedChildSnapshots !== null) {
      this.walkWithSnapshots(node, node._destroyedChildSnapshots, depth, isUi);
      return;
    }
    if (children.length === 0) return;
    node.sortChildren();
    const mask = node._mask;
    if (mask !== null && mask.enabled) {
      for (let rectIndex = 0; rectIndex < mask.visibleRectCount; rectIndex++) {
        if (!mask.pushClip(batcher, rectIndex)) continue;
        this.walkAll(children, depth + 1, isUi);
        batcher.popClip();
      }
    } else this.walkAll(children, depth + 1, isUi);
  }

  private walkAll(nodes: readonly Node[], depth: number, isUi: boolean): void {
    for (let i = 0; i < nodes.length; i++) {
      const node = nodes[i];
      if (!node.active || node.opacity === 0) continue;
      if (node.drawTransform !== null) i = this.walkTransformed(nodes, i, depth, isUi);
      else if (node._snapshotRecorder === null) this.walk(node, depth, isUi);
      else {
        node._snapshotRecorder.begin(this.batcher);
        this.walk(node, depth, isUi);
        node._snapshotRecorder.end(this.batcher);
      }
    }
  }

  /** Draws children and snapshots. Each snapshot takes the place of its destroyed node in the draw order. */
  private walkWithSnapshots(node: Node, snapshots: readonly Snapshot[], depth: number, isUi: boolean): void {
    const { children } = node;
    node.sortChildren();
    let next = 0;
    for (const snapshot of snapshots) {
      const from = next;
      const isBelow = ({ zIndex, _order }: Node): boolean =>
        zIndex < snapshot.zIndex || (zIndex === snapshot.zIndex && _order < snapshot.order);
      while (next < children.length && isBelow(children[next])) next++;
      this.walkAll(children.slice(from, next), depth + 1, isUi);
      this.batcher.drawSnapshot(snapshot);
    }
    this.walkAll(children.slice(next), depth + 1, isUi);
  }

  /** Draws a sequence of siblings that share one `DrawTransform`. Returns the index of the last one. */
  private walkTransformed(nodes: readonly Node[], from: number, depth: number, isUi: boolean): number {
    const { batcher } = this;
    const { view } = batcher;
    const transform = nodes[from].drawTransform!;
    const parentAlpha = this.alphaByDepth[depth - 1];
    this.alphaByDepth[depth - 1] = parentAlpha * transform.alpha;
    batcher.pushView(transform.camera);
    let i = from;
    for (; nodes[i]?.drawTransform === transform; i++) {
      if (nodes[i].active && nodes[i].opacity !== 0) this.walk(nodes[i], depth, isUi);
    }
    this.alphaByDepth[depth - 1] = parentAlpha;
    batcher.popView(view);
    return i - 1;
  }

  private growStack(): void {
    const deeper = new Float64Array(this.alphaByDepth.length * 2);
    deeper.set(this.alphaByDepth);
    this.alphaByDepth = deeper;
  }
}
