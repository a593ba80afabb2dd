import { Vec, Visual, type Frame, type Batcher, type Point } from '../../engine';

type Shape = readonly Point[];

/** Opacity of the shadow under the lifted part. */
const SHADOW_ALPHA = 0.3;
const triangle = new Float32Array(12);

/**
 * A card that can be bent. The point `firstPos` is folded over to `secondPos`. The lifted part shows the back of the
 * card.
 */
export class BentCard extends Visual {
  front: Frame | null = null;
  back: Frame | null = null;
  /* Positions on the card, relative to its centre. */
  firstPos: Point = { x: 0, y: 0 };
  secondPos: Point = { x: 0, y: 0 };

  /** Maximum distance between the lifted part and its shadow. */
  get shadowDis(): number {
    return this.node.width / 10;
  }

  override draw(batcher: Batcher): void {
    const { front, back, firstPos, secondPos } = this;
    if (!front || !back) return;
    const pull = Vec.of(secondPos).sub(firstPos);
    const over = pull.normalize();
    const middle = pull.scale(0.5).add(firstPos);
    const above = (p: Point): number => over.dot(Vec.of(p).sub(middle));

    const paint = (
      frame: Frame,
      part: Shape,
      transform: (p: Point) => Point,
      side: 1 | -1,
      tint: [number, number],
    ): void => {
      batcher.setColor(...tint);
      if (!batcher.useTexture(frame.texture)) return;
      for (let i = 2; i < part.length; i++) {
        [part[0], part[i - 1], part[i]].forEach((p, corner) => {
          const { x, y } = transform(p);
          triangle.set([x, y, ...this.onPage(frame, side * p.x, p.y)], corner * 4);
        });
        batcher.drawTriangle(triangle);
      }
    };
    const { color } = this.node;
    paint(front, clip(this.outline(front, 1), above), (p) => p, 1, [color, 1]);
    if (!pull.length) return;
    const lifted = clip(this.outline(back, -1), (p) => -above(p));
    const turned = (p: Point): Vec => over.scale(-2 * above(p)).add(p);
    const shadow = over.scale(Math.min(this.shadowDis, pull.length / 4));
    paint(back, lifted, (p) => turned(p).add(shadow), -1, [0, SHADOW_ALPHA]);
    paint(back, lifted, turned, -1, [color, 1]);
  }

  /** Returns the corners of a picture on the card. The back is mirrored. */
  private outline(frame: Frame, side: 1 | -1): Shape {
    const { width, height } = this.node;
    const [left, right] = [frame.left, frame.right].map((x) => side * (x / frame.width - 0.5) * width);
    const [bottom, top] = [frame.bottom, frame.top].map((y) => (y / frame.height - 0.5) * height);
    return [
      { x: left, y: bottom },
      { x: right, y: bottom },
      { x: right, y: top },
      { x: left, y: top },
    ];
  }

  private onPage(frame: Frame, x: number, y: number): [u: number, v: number] {
    const { width, height } = this.node;
    const density = (frame.u1 - frame.u0) / (frame.right - frame.left);
    return [
      frame.u0 + ((x / width + 0.5) * frame.width - frame.left) * density,
      frame.v1 - ((y / height + 0.5) * frame.height - frame.bottom) * density,
    ];
  }
}

/** Returns the part of a convex shape where `above` is at least 0. */
function clip(shape: Shape, above: (p: Point) => number): Point[] {
  return shape.flatMap((from, i) => {
    const to = shape[(i + 1) % shape.length];
    const [a, b] = [above(from), above(to)];
    const ratio = a / (a - b);
    const edge = a < 0 !== b < 0 ? [{ x: from.x + (to.x - from.x) * ratio, y: from.y + (to.y - from.y) * ratio }] : [];
    return a < 0 ? edge : [from, ...edge];
  });
}
