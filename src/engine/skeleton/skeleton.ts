import { Node } from '../node';
import { Visual } from '../visual';
import type { Batcher } from '../render/batcher';
import { drawSkeleton, type SkeletonPart } from '../render/skeleton';
import { Pose, poseAt, type CompiledClip, type CompiledSkeleton } from './pose';

/** A picture from another skeleton that this one holds in a slot; null leaves the slot empty. */
export type SlotOverride = { from: CompiledSkeleton; slot: string; name: string } | null;

/** @internal With its picture, once the renderer has found it. */
export type FoundOverride = NonNullable<SlotOverride> & { part: SkeletonPart | null };

const DEG = 180 / Math.PI;

/** Shows one skeleton and plays its clips, one at a time. */
export class Skeleton extends Visual {
  timeScale = 1;
  paused = false;
  /** Fills its shape, but not its shadow, with the colour of its node: the flash of a hit. */
  solidFill = false;
  /** Hears the end of a one-shot clip and of every round of a looped one. Stays when data or clips change. */
  onComplete: (() => void) | null = null;

  /** @internal All its pictures have been drawn. */ _isWhole = false;
  /** @internal The first frame with all of them, after others that lacked some; 0 when none did. */ _fadeStart = 0;

  private _data: CompiledSkeleton | null = null;
  private _pose: Pose | null = null;
  private restPose: Pose | null = null;
  private _clip: CompiledClip | null = null;
  private loop = false;
  private done = false;
  private time = 0;
  private stale = true;
  private overrides: (FoundOverride | null | undefined)[] | null = null;
  /** Each has the name of its bone. */
  private readonly boneNodes: Node[] = [];

  /** What is shown; none shows nothing. A new skeleton starts at rest, with its own attachments. */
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

  /** Name of the clip that runs or has ended; "" at rest. */
  get clip(): string {
    return this._clip?.name ?? '';
  }

  /** Starts a clip from its beginning. One that the skeleton lacks changes nothing. */
  play(name: string, loop = false): void {
    const clip = this._data?.clips.get(name);
    if (!clip) return;
    this._clip = clip;
    this.loop = loop;
    this.done = false;
    this.time = 0;
    this.stale = true;
  }

  /** Ends the running clip; the figure stays at rest. */
  stop(): void {
    this._clip = null;
    this.stale = true;
    this.updateBoneNodes();
  }

  /** Seconds at time scale 1; 0 when the skeleton lacks the clip. */
  clipLength(name: string): number {
    return this._data?.clips.get(name)?.duration ?? 0;
  }

  /** Puts another skeleton's picture into a slot, or nothing; undefined is its own again. It holds until new data are set. */
  setSlot(slot: string, override: SlotOverride | undefined): void {
    const index = this._data?.slotIndex.get(slot);
    if (index === undefined) return;
    this.overrides ??= this._data!.source.slots.map(() => undefined);
    this.overrides[index] = override && { ...override, part: null };
  }

  /** @internal For the renderer: undefined when the skeleton's own attachment shows. */
  _override(slot: number): FoundOverride | null | undefined {
    return this.overrides === null ? undefined : this.overrides[slot];
  }

  /** The current pose, computed when it is first read. Not to be changed. */
  get pose(): Pose | null {
    if (this.stale) {
      this.stale = false;
      this._pose = this._data && this._clip ? poseAt(this._data, this._clip, this.time) : this.restPose;
    }
    return this._pose;
  }

  /** A node that follows a bone: hang things on it. */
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
