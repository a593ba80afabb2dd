import { Component, type FingerEvent } from '../../engine';
import { getAngleInVec } from '../../libs/tool/geometry';
import { BentCard } from './bentCard';

/** Width of the card's border as a fraction of the card's size, but at least `MIN_BORDER` pixels. */
const BORDER = 0.1;
const MIN_BORDER = 10;

/**
 * Touch control for a card. Dragging the middle rotates the card. Dragging the border bends it, so that the player can
 * peek at the other side.
 */
export class ui_micard extends Component {
  private readonly card = this.find('card', BentCard);
  private isTurning = false;
  private isLifting = false;

  override onLoad(): void {
    this.node.on('touchstart', (event: FingerEvent) => this.grip(event));
    this.node.on('touchmove', (event: FingerEvent) => this.drag(event));
    for (const end of ['touchend', 'touchcancel']) this.node.on(end, () => this.release());
  }

  private grip({ x, y }: FingerEvent): void {
    const { card } = this;
    const { node } = card;
    if (!node.contains(x, y)) return;
    const at = node.toLocal(x, y);
    const isWithin = (from: number, size: number): boolean =>
      Math.abs(from) < size / 2 - Math.max(size * BORDER, MIN_BORDER);
    this.isTurning = isWithin(at.x, node.width) && isWithin(at.y, node.height);
    this.isLifting = !this.isTurning;
    if (this.isLifting) card.firstPos = card.secondPos = at;
  }

  private drag({ x, y, dx, dy }: FingerEvent): void {
    const { node } = this.card;
    if (this.isLifting) this.card.secondPos = node.toLocal(x, y);
    if (!this.isTurning) return;
    const arm = { x: x - node.worldX, y: y - node.worldY };
    node.angle += getAngleInVec({ x: arm.x - dx, y: arm.y - dy }, arm);
  }

  /** Lets the lifted part fall back. */
  private release(): void {
    this.card.secondPos = this.card.firstPos;
    this.isTurning = this.isLifting = false;
  }
}
