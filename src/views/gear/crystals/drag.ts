import { gridPositions, type GridPosition } from '../../../center/actions/crystals';
import type { CrystalPiece, CrystalBoard } from '../../../center/record/heroes';
import { stopTweens, tween, type FingerEvent, type Node, type ScrollView } from '../../../engine';
import type { BaseView } from '../../host/baseView';
import { findPiece, nearestFit, PITCH, pointOf, gridPositionAt } from './grid';
import { pre_crystalInfo } from './pre_crystalInfo';

/**
 * How long the player must hold a crystal in the list to lift it, in seconds. A shorter touch opens its description or
 * scrolls the list.
 */
const HOLD_TIME = 0.2;
/** Minimum distance that the finger must move to drag a crystal on the board. */
const MOVE_DISTANCE = 16;
/** Distance from the middle of the thumb up to the lower edge of a lifted crystal. */
const THUMB_DISTANCE = 64;
/** How quickly a lifted crystal catches up with the finger. Higher values are faster. */
const FOLLOW_SPEED = 28;
/** Seconds until a released crystal is back in its original place. */
const RETURN_TIME = 0.16;
/** Opacity of a lifted crystal that doesn't fit anywhere nearby. Over the list, crystals remain opaque. */
const NO_FIT_OPACITY = 150;

interface CrystalGridView {
  /** The board with its crystals. */
  n_inlay: Node;
  /** Lights for the cells that a crystal will cover. There are enough of them for the largest crystal. */
  glow: readonly Node[];
  list: ScrollView;
  /** Parent node of dragged crystals, in front of everything else. */
  window: Node;
  board(): CrystalBoard;
  /** Returns the crystal in the list at this point, or null if there is none. */
  cellAt(x: number, y: number): pre_crystalInfo | null;
  /** Shows or hides a crystal on the board. A crystal is hidden while it is being dragged. */
  showPiece(key: number, isShown: boolean): void;
  describe(cell: pre_crystalInfo): void;
  place(piece: CrystalPiece, at: GridPosition): unknown;
  remove(piece: CrystalPiece): unknown;
}

interface DraggedPiece {
  piece: CrystalPiece;
  /** The crystal's cell in the list; null if the crystal was taken from the board. */
  cell: pre_crystalInfo | null;
  /** World position of the centre of the crystal's original place. */
  home: { x: number; y: number };
  /** The copy of the crystal that follows the finger; null until the crystal is lifted. */
  ghost: pre_crystalInfo | null;
}

/** Drags crystals between the list and the board. Lights mark the cells that a crystal will cover. */
export class CrystalDrag {
  private dragged: DraggedPiece | null = null;
  private target: GridPosition | null = null;
  private finger = { x: 0, y: 0 };
  private readonly ghostPosition = { x: 0, y: 0 };

  constructor(
    private readonly view: BaseView,
    private readonly gridView: CrystalGridView,
  ) {
    const { list, n_inlay } = gridView;
    list.node.on('touchstart', (event: FingerEvent) => this.pressList(event));
    n_inlay.on('touchstart', (event: FingerEvent) => this.pressBoard(event));
    for (const node of [list.node, n_inlay]) {
      node.on('touchmove', (event: FingerEvent) => this.move(event));
      node.on('touchend', this.release, this);
      node.on('touchcancel', this.release, this);
    }
  }

  private pressList({ x, y }: FingerEvent): void {
    this.endDrag();
    const cell = this.gridView.cellAt(x, y);
    const piece = cell && this.view.gd.netData.crystalDt[cell.curUId];
    if (!piece) return;
    this.finger = { x, y };
    this.dragged = { piece, cell, home: cell.node.toWorld(0, 0), ghost: null };
    this.view.scheduleOnce(this.startDrag, HOLD_TIME);
  }

  private pressBoard({ x, y }: FingerEvent): void {
    this.endDrag();
    const { n_inlay, board } = this.gridView;
    const { embedDt } = board();
    const at = n_inlay.toLocal(x, y);
    const { row, column } = gridPositionAt(at.x, at.y);
    const key = embedDt[row]?.[column];
    const found = key ? findPiece(this.view.gd.netData, embedDt, key) : null;
    if (!found) return;
    const [piece, position] = found;
    const center = pointOf(position);
    this.finger = { x, y };
    this.dragged = { piece, cell: null, home: n_inlay.toWorld(center.x, center.y), ghost: null };
  }

  private readonly startDrag = (): void => {
    const { dragged, gridView } = this;
    if (!dragged) return;
    const { piece, cell, home } = dragged;
    const ghost = this.view.gd.mgr_pool.createN_crystalInfo().getComponent(pre_crystalInfo)!;
    ghost.show(piece);
    const { x, y } = gridView.window.toLocal(home.x, home.y);
    ghost.node.setPosition(x, y);
    gridView.window.addChild(ghost.node);
    dragged.ghost = ghost;
    gridView.list.enabled = false;
    if (cell) cell.node.opacity = 90;
    else gridView.showPiece(piece.id, false);
    this.updateTarget();
  };

  private move({ x, y, startX, startY }: FingerEvent): void {
    const { dragged } = this;
    if (!dragged) return;
    this.finger = { x, y };
    if (dragged.ghost) this.updateTarget();
    else if (!dragged.cell && Math.hypot(x - startX, y - startY) >= MOVE_DISTANCE) this.startDrag();
  }

  /**
   * Finds the nearest position on the board for the lifted crystal. If there is none, the crystal stays above the
   * thumb.
   */
  private updateTarget(): void {
    const { gridView, finger, ghostPosition } = this;
    const { piece, ghost } = this.dragged!;
    const height = Math.max(...piece.crystalDt.map(({ y }) => y)) * PITCH;
    const columns = piece.crystalDt.map(({ x }) => x);
    const offsetX = (1 - Math.min(...columns) - Math.max(...columns)) * (PITCH / 2);
    const at = gridView.n_inlay.toLocal(finger.x - offsetX, finger.y + THUMB_DISTANCE + height);
    this.target = this.isOverList ? null : nearestFit(gridView.board().embedDt, piece, at.x, at.y);
    const point = this.target ? pointOf(this.target) : at;
    const cells = this.target ? gridPositions(piece, this.target) : [];
    gridView.glow.forEach((light, i) => {
      light.active = i < cells.length;
      if (!light.active) return;
      const { x, y } = pointOf(cells[i]);
      light.setPosition(x, y);
    });
    ghost!.node.opacity = this.target || this.isOverList ? 255 : NO_FIT_OPACITY;
    gridView.n_inlay.toWorld(point.x, point.y, ghostPosition);
    gridView.window.toLocal(ghostPosition.x, ghostPosition.y, ghostPosition);
  }

  private get isOverList(): boolean {
    return this.gridView.list.node.contains(this.finger.x, this.finger.y);
  }

  /** Moves the lifted crystal towards the finger. Must be called every frame. */
  update(dt: number): void {
    const node = this.dragged?.ghost?.node;
    if (!node) return;
    const blend = 1 - Math.exp(-FOLLOW_SPEED * dt);
    node.setPosition(
      node.x + (this.ghostPosition.x - node.x) * blend,
      node.y + (this.ghostPosition.y - node.y) * blend,
    );
  }

  /**
   * Places or removes the crystal. If the touch was interrupted, for example by a phone call, the crystal returns to
   * its original place.
   */
  private release({ type, isInterrupted }: FingerEvent): void {
    const { dragged, target, gridView, isOverList } = this;
    if (!dragged) return;
    const { piece, cell, ghost } = dragged;
    if (!ghost) {
      this.endDrag();
      if (cell && type === 'touchend') gridView.describe(cell);
    } else if (isInterrupted) this.returnGhost(dragged, ghost);
    else if (target) {
      this.endDrag();
      gridView.place(piece, target);
    } else if (!cell && isOverList) {
      this.endDrag();
      gridView.remove(piece);
    } else this.returnGhost(dragged, ghost);
  }

  private returnGhost(dragged: DraggedPiece, { node }: pre_crystalInfo): void {
    const { x, y } = this.gridView.window.toLocal(dragged.home.x, dragged.home.y);
    this.ghostPosition.x = x;
    this.ghostPosition.y = y;
    tween(node)
      .delay(RETURN_TIME)
      .call(() => this.dragged === dragged && this.endDrag())
      .start();
  }

  /** Ends the drag immediately, and shows the crystal in its place again. */
  endDrag(): void {
    const { dragged, gridView } = this;
    this.view.unschedule(this.startDrag);
    this.dragged = this.target = null;
    gridView.list.enabled = true;
    for (const light of gridView.glow) light.active = false;
    if (!dragged?.ghost) return;
    stopTweens(dragged.ghost.node);
    dragged.ghost.clearMyself();
    if (dragged.cell) dragged.cell.node.opacity = 255;
    else gridView.showPiece(dragged.piece.id, true);
  }
}
