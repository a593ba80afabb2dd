import { assets } from '../assets';
import type { Frame } from '../frame';
import type { Batcher } from '../render/batcher';
import { Visual } from '../visual';

/**
 * The horizontal or vertical division of a stretched picture into up to three pieces. Each piece has four values: its
 * start and end in the node, and its start and end in the picture.
 */
interface StretchedAxis {
  readonly pieces: Float64Array;
  count: number;
}
const createAxis = (): StretchedAxis => ({ pieces: new Float64Array(12), count: 0 });
const across = createAxis();
const upward = createAxis();
const nodeCuts = new Float64Array(4);
const pictureCuts = new Float64Array(4);
const triangle = new Float64Array(12);

/** Shows a picture. If the node has no size yet, it takes the size of the picture. */
export class Sprite extends Visual {
  override cullMargin = 0;
  /** Whether the node keeps its size when the picture changes. */
  keepsSize = this.node.width > 0 && this.node.height > 0;
  grey = false;
  /**
   * How `fillAmount` limits the visible part. "right" starts at the left edge, "up" at the lower edge, and "round"
   * shows a sector that starts at the top.
   */
  fill: 'all' | 'right' | 'up' | 'round' = 'all';
  /** The visible fraction of the picture, 0 to 1. With "round", a negative value makes the sector grow clockwise. */
  fillAmount = 1;

  private _frame: Frame | null = null;
  private path = '';
  private isResizing = false;

  get frame(): Frame | null {
    return this._frame;
  }
  set frame(frame: Frame | null) {
    this.path = frame?.path ?? '';
    this.show(frame);
  }

  /** The path of the picture, which is shown as soon as a loaded bundle contains it. */
  get picture(): string {
    return this.path;
  }
  set picture(path: string) {
    if (path === this.path) return;
    this.path = path;
    this._frame = null;
    assets.whenAvailable(path, (frame) => {
      if (this.path === path) this.show(frame);
    });
  }

  private show(frame: Frame | null): void {
    this._frame = frame;
    if (!frame || this.keepsSize) return;
    this.isResizing = true;
    this.node.setSize(frame.width, frame.height);
    this.isResizing = false;
  }

  override onResize(): void {
    const { node, _frame } = this;
    if (this.isResizing || this.keepsSize || !node.width || !node.height) return;
    this.keepsSize = node.width !== _frame?.width || node.height !== _frame.height;
  }

  override draw(batcher: Batcher): void {
    const f = this._frame;
    if (!f) return;
    const n = this.node;
    batcher.setColor(n.color, 1, this.grey);
    if (!batcher.useTexture(f.texture)) return;
    if (this.fill === 'round') this.drawSector(batcher, f);
    else if (this.fill === 'all' && (!f.slice || (n.width === f.width && n.height === f.height)))
      batcher.drawPicture(f, n);
    else this.drawPieces(batcher, f);
  }

  private drawPieces(batcher: Batcher, f: Frame): void {
    const n = this.node;
    const w = n.width;
    const h = n.height;
    const x = -n.anchorX * w;
    const y = -n.anchorY * h;
    const slice = f.slice ?? NO_SLICE;
    const amount = Math.min(Math.max(this.fillAmount, 0), 1);
    sliceAxis(across, f.left, f.right, f.width, slice[0], slice[2], w, this.fill === 'right' ? amount * w : w);
    sliceAxis(upward, f.bottom, f.top, f.height, slice[3], slice[1], h, this.fill === 'up' ? amount * h : h);
    const uvPerPixel = (f.u1 - f.u0) / (f.right - f.left);
    const a = across.pieces;
    const b = upward.pieces;
    for (let i = 0; i < across.count * 4; i += 4) {
      const u0 = f.u0 + (a[i + 2] - f.left) * uvPerPixel;
      const u1 = f.u0 + (a[i + 3] - f.left) * uvPerPixel;
      for (let j = 0; j < upward.count * 4; j += 4) {
        const v0 = f.v1 - (b[j + 3] - f.bottom) * uvPerPixel;
        const v1 = f.v1 - (b[j + 2] - f.bottom) * uvPerPixel;
        batcher.drawRect(x + a[i], y + b[j], x + a[i + 1], y + b[j + 1], u0, v0, u1, v1);
      }
    }
  }

  /**
   * Draws a sector as triangles from the centre to the edge. Each corner of the picture within the sector starts a new
   * triangle.
   */
  private drawSector(batcher: Batcher, f: Frame): void {
    const n = this.node;
    const w = n.width;
    const h = n.height;
    const x = -n.anchorX * w;
    const y = -n.anchorY * h;
    const amount = Math.min(Math.max(this.fillAmount, -1), 1);
    const end = Math.abs(amount) * 2 * Math.PI;
    const direction = amount < 0 ? 1 : -1;
    const scaleX = w / f.width;
    const scaleY = h / f.height;
    const uvPerPixel = (f.u1 - f.u0) / (f.right - f.left);
    // Distances from the picture's centre to the edges that remain after trimming. The sector first grows towards
    // `ahead`.
    const ahead = direction > 0 ? f.right - f.width / 2 : f.width / 2 - f.left;
    const behind = direction > 0 ? f.width / 2 - f.left : f.right - f.width / 2;
    const above = f.top - f.height / 2;
    const below = f.height / 2 - f.bottom;
    const put = (at: number, dx: number, dy: number): void => {
      triangle[at] = x + (f.width / 2 + dx) * scaleX;
      triangle[at + 1] = y + (f.height / 2 + dy) * scaleY;
      triangle[at + 2] = f.u0 + (f.width / 2 + dx - f.left) * uvPerPixel;
      triangle[at + 3] = f.v1 - (f.height / 2 + dy - f.bottom) * uvPerPixel;
    };
    const ray = (at: number, angle: number): void => {
      const dx = Math.sin(angle);
      const dy = Math.cos(angle);
      const k = Math.min((dx > 0 ? ahead : behind) / Math.abs(dx), (dy > 0 ? above : below) / Math.abs(dy));
      put(at, dx * k * direction, dy * k);
    };
    put(0, 0, 0);
    ray(4, 0);
    for (let corner = 0, from = 0; from < end; corner++) {
      let to = end;
      if (corner === 0) to = Math.atan2(ahead, above);
      else if (corner === 1) to = Math.PI - Math.atan2(ahead, below);
      else if (corner === 2) to = Math.PI + Math.atan2(behind, below);
      else if (corner === 3) to = 2 * Math.PI - Math.atan2(behind, above);
      from = Math.min(to, end);
      ray(8, from);
      batcher.drawTriangle(triangle);
      triangle.copyWithin(4, 8);
    }
  }
}

const NO_SLICE = [0, 0, 0, 0] as const;

/**
 * Divides one axis of a picture into its first edge, middle and second edge. The edges have the lengths `low` and
 * `high`, unless the node is too small, and the middle is stretched. Everything beyond `limit` is cut off.
 */
function sliceAxis(
  out: StretchedAxis,
  from: number,
  to: number,
  pictureLength: number,
  low: number,
  high: number,
  length: number,
  limit: number,
): void {
  const squeeze = Math.min(1, length / (low + high || 1));
  nodeCuts[1] = low * squeeze;
  nodeCuts[2] = length - high * squeeze;
  nodeCuts[3] = length;
  pictureCuts[1] = low;
  pictureCuts[2] = pictureLength - high;
  pictureCuts[3] = pictureLength;
  out.count = 0;
  for (let i = 0; i < 3; i++) {
    const stretch = (nodeCuts[i + 1] - nodeCuts[i]) / (pictureCuts[i + 1] - pictureCuts[i]);
    const start = Math.max(pictureCuts[i], from);
    let stop = Math.min(pictureCuts[i + 1], to);
    if (!(stretch > 0) || stop <= start) continue;
    const at = nodeCuts[i] + (start - pictureCuts[i]) * stretch;
    stop = Math.min(stop, pictureCuts[i] + (limit - nodeCuts[i]) / stretch);
    if (stop <= start) continue;
    const o = out.count++ * 4;
    out.pieces[o] = at;
    out.pieces[o + 1] = nodeCuts[i] + (stop - pictureCuts[i]) * stretch;
    out.pieces[o + 2] = start;
    out.pieces[o + 3] = stop;
  }
}
