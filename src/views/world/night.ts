import type { Bounds, DecPiece } from '../../../content/world/layout';
import { GD } from '../../center/GD';
import { Node, Sprite, stopTweens, tween, type Point } from '../../engine';
import { picturePath } from '../../ui';

/** The light of a lamp, as it lies on the ground. */
const POOL = 10_000;
const DARK = { color: 0x0c1740, opacity: 135 };
/** Beyond the bounds nothing shows but what screens of other shapes see. */
const MARGIN = 400;
/** Seconds in which the morning comes. */
const MORNING = 1.5;

/** Darkness over a layer, and what lamps and fires make of it. */
export class Night {
  constructor(private readonly layer: Node) {}

  fall([minX, maxX, minY, maxY]: Bounds): void {
    const dark = new Node('dark');
    dark.setSize(maxX - minX + 2 * MARGIN, maxY - minY + 2 * MARGIN);
    dark.setPosition((minX + maxX) / 2, (minY + maxY) / 2);
    dark.color = DARK.color;
    dark.opacity = DARK.opacity;
    dark.addComponent(Sprite).picture = picturePath('img/ui/color_default');
    this.layer.addChild(dark, -1);
  }

  /** Around everything of a layout that shines. */
  light(decs: Readonly<Record<string, DecPiece>>): void {
    const { allDecPolygon } = GD.instance.mgr_table.getT_editerConfig();
    for (const { type, x, y } of Object.values(decs)) {
      const size = allDecPolygon?.[type]?.light;
      if (size) this.shine({ x, y }, size);
    }
  }

  shine({ x, y }: Point, size: number): void {
    const pool = new Node('light');
    pool.setPosition(x, y);
    pool.scale = size;
    GD.instance.gameTool.getImgByDec(POOL, pool.addComponent(Sprite));
    this.layer.addChild(pool);
  }

  lift(): void {
    for (const node of [...this.layer.children]) {
      tween(node)
        .to(MORNING, { opacity: 0 })
        .call(() => node.destroy())
        .start();
    }
  }

  clear(): void {
    for (const node of this.layer.children) stopTweens(node);
    this.layer.destroyAllChildren();
  }
}
