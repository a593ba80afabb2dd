import { GD } from '../../center/GD';
import { drawAgain, type Node, type Pen, Visual } from '../../engine';

/** Seconds between two looks at who stands before him, and in which he comes through or fades. */
const PACE = 0.1;
const FADE = 0.15;
/** A zombie so far below him, or beside him, doesn't hide him any more. */
const LOW = 88;
const ASIDE = 62;
/** How much of him is hidden before he shows, and until he stands free. */
const HIDDEN = 0.32;
const FREE = 0.18;
const SHARE = 0.9;

/** A bright edge around him. */
const RIM = 0xffffff;
const WIDE = 3;
const ASKEW = WIDE * 0.7;
const ROUND: readonly (readonly [x: number, y: number])[] = [
  [WIDE, 0],
  [ASKEW, ASKEW],
  [0, WIDE],
  [-ASKEW, ASKEW],
  [-WIDE, 0],
  [-ASKEW, -ASKEW],
  [0, -WIDE],
  [ASKEW, -ASKEW],
];

/** In a crowd the hero shows through whoever stands before him: the player always finds himself. */
export class Found extends Visual {
  private figure: Node | null = null;
  private isHidden = false;
  private share = 0;
  private sinceLook = 0;

  override update(dt: number): void {
    this.sinceLook += dt;
    if (this.sinceLook >= PACE) this.look();
    const step = dt / FADE;
    this.share = this.isHidden ? Math.min(this.share + step, 1) : Math.max(this.share - step, 0);
  }

  private look(): void {
    this.sinceLook = 0;
    const hero = GD.instance.mgr_game.playerTs?.node;
    // Each map has its own layer for him.
    this.isHidden =
      !!hero && hero.parent?.parent === this.node.parent && isCovered(hero, this.isHidden ? FREE : HIDDEN);
    if (this.isHidden) this.figure = hero!.getChildByName('sp_body');
  }

  override draw(pen: Pen): void {
    const { share, figure } = this;
    if (!share || !figure?.live) return;
    for (const [x, y] of ROUND) drawAgain(figure, pen, share, RIM, x, y);
    drawAgain(figure, pen, share * SHARE);
  }
}

function isCovered({ x, y }: Node, share: number): boolean {
  const { allloadMon, inMapType } = GD.instance.mgr_game;
  let covered = 0;
  for (const { ts, mapId } of allloadMon.values()) {
    const low = y - ts.node.y;
    const aside = Math.abs(ts.node.x - x);
    if (mapId !== inMapType || low <= 0 || low >= LOW || aside >= ASIDE) continue;
    covered += (1 - low / LOW) * (1 - aside / ASIDE);
    if (covered > share) return true;
  }
  return false;
}
