import { Node } from '../node';
import { Visual } from '../visual';
import type { Batcher } from '../render/batcher';
import { drawSkeleton, type SkeletonPart } from '../render/skeleton';
import { Pose, poseAt, type CompiledClip, type CompiledSkeleton } from './pose';

/** A picture from another skeleton that replaces the one in a slot. Null leaves the slot empty. */
export type SlotOverride = { from: CompiledSkeleton; slot: string; name: string } | null;

/** @internal An override with its picture, which is null until the renderer has found it. */
export type FoundOverride = NonNullable<SlotOverride> & { part: SkeletonPart | null };

const DEG = 180 / Math.PI;

/** Shows a skeleton and plays its clips. Only one clip runs at a time. */
export class Skeleton extends Visual {
  timeScale = 1;
  paused = false;
  /**
   * How much the node's colour covers the figure, from 0 to 1, for example to make it flash when it is hit. The shadow
   * doesn't change.
   */
  solidFill = 0;
  /**
   * Called at the end of a one-shot clip and after every cycle of a looped one. The callback is kept when the data or
   * the clip changes.
   */
  onComplete: (() => void) | null = null;

  /** @internal Whether all pictures of the figure are fully visible. */ _isWhole = false;
  /** @internal The frame in which the figure starts to fade in, if its pictures loaded late. Otherwise 0. */ _fadeStart = 0;

  private _data: CompiledSkeleton | null = null;
  private _pose: Pose | null = null;
  private restPose: Pose | null = null;
  private _clip: CompiledClip | null = null;
  private loop = false;
  private done = false;
  private time = 0;
  private stale = true;
  private overrides: (FoundOverride | null | undefined)[] | null = null;
  /** Nodes that follow a bone. Each is named after its bone. */
  private readonly boneNodes: Node[] = [];

  /** The displayed skeleton, or null. A new skeleton starts in its rest pose, without overrides. */
  get data(): CompiledSkeleton | null {
    return this._data;
  }
  set data(data: CompiledSkeleton | null) {
    this._data = data;
    this._isWhole = false;
    this._fadeStart = 0;
    this._pose = this.restPose = data && new Pose(data);
    this._clip = null;
    this.overrides = null;
    this.time = 0;
    this.stale = true;
    if (data) this.node.setSize(data.source.width, data.source.height);
    this.updateBoneNodes();
  }

  /** Name of the current or last clip, or "" in the rest pose. */
  get clip(): string {
    return this._clip?.name ?? '';
  }

  /** Plays a clip from the beginning. Does nothing if the skeleton doesn't have it. */
  play(name: string, loop = false): void {
    const clip = this._data?.clips.get(name);
    if (!clip) return;
    this._clip = clip;
    this.loop = loop;
    this.done = false;
    this.time = 0;
    this.stale = true;
  }

  /** Stops the current clip and returns to the rest pose. */
  stop(): void {
    this._clip = null;
    this.stale = true;
    this.updateBoneNodes();
  }

  /** Length of a clip in seconds at time scale 1, or 0 if the skeleton doesn't have it. */
  clipLength(name: string): number {
    return this._data?.clips.get(name)?.duration ?? 0;
  }

  /**
   * Overrides the picture in a slot. Null empties the slot, and undefined restores the skeleton's own picture. The
   * override is removed when the data changes.
   */
  setSlot(slot: string, override: SlotOverride | undefined): void {
    const index = this._data?.slotIndex.get(slot);
    if (index === undefined) return;
    this.overrides ??= this._data!.source.slots.map(() => undefined);
    this.overrides[index] = override && { ...override, part: null };
  }

  /** @internal The override of a slot, or undefined if the skeleton's own picture is shown. */
  _override(slot: number): FoundOverride | null | undefined {
    return this.overrides === null ? undefined : this.overrides[slot];
  }

  /** The current pose, computed when it is first read. Don't modify it. */
  get pose(): Pose | null {
    if (this.stale) {
      this.stale = false;
      this._pose = this._data && this._clip ? poseAt(this._data, this._clip, this.time) : this.restPose;
    }
    return this._pose;
  }

  /** Returns a node that follows a bone, so that objects can be attached to the bone. */
  boneNode(bone: string): Node {
    const existing = this.boneNodes.find((f) => f.name === bone && f.valid);
    if (existing) return existing;
    const node = new Node(bone);
    this.boneNodes.push(node);
    this.node.addChild(node);
    this.updateBoneNodes();
    return node;
  }

  override update(dt: number): void {
    const clip = this._clip;
    if (!clip || this.paused || this.done) return;
    this.time += dt * this.timeScale;
    this.stale = true;
    while (this._clip === clip && !this.done && this.time >= clip.duration) {
      if (this.loop && clip.duration > 0) this.time -= clip.duration;
      else {
        this.time = clip.duration;
        this.done = true;
      }
      this.onComplete?.();
    }
    this.updateBoneNodes();
  }

  override draw(batcher: Batcher): void {
    drawSkeleton(this, batcher);
  }

  private updateBoneNodes(): void {
    if (!this.boneNodes.length) return;
    const pose = this.pose;
    if (!pose) return;
    const { boneMatrices, skeleton } = pose;
    for (const node of this.boneNodes) {
      const bone = skeleton.boneIndex.get(node.name);
      if (bone === undefined) continue;
      const o = bone * 6;
      const a = boneMatrices[o];
      const b = boneMatrices[o + 1];
      const c = boneMatrices[o + 2];
      const d = boneMatrices[o + 3];
      const flip = a * d - b * c < 0 ? -1 : 1;
      node.setPosition(boneMatrices[o + 4], boneMatrices[o + 5]);
      node.angle = Math.atan2(b, a) * DEG;
      node.scaleX = Math.sqrt(a * a + b * b);
      node.scaleY = Math.sqrt(c * c + d * d) * flip;
    }
  }
}
