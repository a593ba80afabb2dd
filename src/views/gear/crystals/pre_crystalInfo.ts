import type { CrystalPiece } from '../../../center/record/heroes';
import { Sprite, type Node } from '../../../engine';
import { cell, node } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { PITCH } from './grid';
import { pre_crystal } from './pre_crystal';

/** Maximum width and height of a crystal in a frame. */
const MAX_SIZE = 84;
/** Maximum scale of a crystal in a frame, so that a small crystal doesn't fill the whole frame. */
const MAX_SCALE = 0.62;
const COVER = 'img/ui_frame/frame_0';

/** A whole crystal. In lists and slots, it has a frame. */
export class pre_crystalInfo extends BaseView {
  static readonly prefab = cell('pre_crystalInfo', {
    frame: 'img_bg',
    children: [node('n_cells'), ...(cell('', { mask: 'n_mask', tick: 'img_gou' }).children ?? [])],
  });

  private readonly img_bg = this.find('img_bg', Sprite);
  private readonly n_cells = this.find('n_cells');
  private readonly n_mask = this.find('n_mask');
  private readonly img_gou = this.find('img_gou');
  private readonly cells: pre_crystal[] = [];

  curUId = 0;
  curQuality = 0;
  isChooseCompose = false;

  constructor(node: Node) {
    super(node);
    this.n_mask.getComponent(Sprite)!.picture = COVER;
    this.isShowGou(false);
  }

  /** Shows a crystal that can be picked for a merge. */
  showForMerge(piece: CrystalPiece): void {
    this.initShowInfo(piece);
    this.bindBtn(this.node, this.showCompose);
  }
  /** Shows a crystal in a frame, scaled to fit. */
  initShowInfo(piece: CrystalPiece): void {
    this.addCells(piece);
    const [x, y] = (['x', 'y'] as const).map((axis) => {
      const at = this.cells.map(({ node }) => node[axis]);
      return { middle: (Math.min(...at) + Math.max(...at)) / 2, length: Math.max(...at) - Math.min(...at) + PITCH };
    });
    const scale = Math.min(MAX_SIZE / Math.max(x.length, y.length), MAX_SCALE);
    this.n_cells.scale = scale;
    this.n_cells.setPosition(-x.middle * scale, -y.middle * scale);
    this.gd.gameTool.getCrystalImg_ui(piece.quality, this.img_bg);
  }
  /** Shows a crystal that is being dragged, without a frame and at the same size as on the board. */
  show(piece: CrystalPiece): void {
    this.addCells(piece);
    this.img_bg.node.opacity = 0;
  }

  private addCells(piece: CrystalPiece): void {
    this.curUId = piece.id;
    this.curQuality = piece.quality;
    for (const tile of piece.crystalDt) {
      const cell = this.gd.mgr_pool.createN_crystal().getComponent(pre_crystal)!;
      cell.node.setPosition((0.5 - tile.x) * PITCH, (0.5 - tile.y) * PITCH);
      cell.show(tile);
      this.n_cells.addChild(cell.node);
      this.cells.push(cell);
    }
  }

  /** Asks the merge pop-up to pick this crystal, or to unpick it if it is already picked. */
  private showCompose(): void {
    const { curUId: UID, curQuality: quality, isChooseCompose } = this;
    this.emit('onSendCrystalComposeDt', { UID, quality, isChoose: !isChooseCompose });
  }

  /** Shows a tick if the crystal is picked for the merge, and greys it out if it doesn't match the main crystal. */
  isShowGou(isPicked: boolean, isMismatch = false): void {
    this.isChooseCompose = isPicked;
    this.img_gou.opacity = isPicked ? 255 : 0;
    this.n_mask.opacity = isMismatch ? 255 : 0;
  }

  clearMyself(): void {
    const { node } = this;
    this.clearBindBtn(node);
    for (const cell of this.cells.splice(0)) cell.clearSelf();
    this.isShowGou(false);
    this.n_cells.scale = 1;
    this.n_cells.setPosition(0, 0);
    this.img_bg.node.opacity = node.opacity = 255;
    node.scale = 1;
    node.setPosition(0, 0);
    this.gd.mgr_pool.delCrystalInfoToPool(node);
  }
}
