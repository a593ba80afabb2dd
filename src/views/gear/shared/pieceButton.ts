import { enums, type EquipType } from '../../../configs';
import { Sprite, type Node, type NodeSpec } from '../../../engine';
import { BaseView } from '../../host/baseView';
import { showBadge } from '../../hud/top/badges';
import { pieceCell, PieceCellView } from './pieceCell';

const { showRoleEquip, showHeCheng, showIndex } = enums.equipBtnType;
/** What a tap on the cell does: show an owned piece, pick it for a merge, or show a piece from the catalogue. */
export type PieceMode = typeof showRoleEquip | typeof showHeCheng | typeof showIndex;

/** Returns the picture that greys out a frame. The frames of chips have a different shape. */
const coverOf = (kind: EquipType): string => `img/ui_frame/${kind === enums.equipType.slug ? 'xinpFrame' : 'frame'}_0`;

export const pieceButton = (name: string): NodeSpec =>
  pieceCell(name, { mask: 'n_mask', tick: 'img_gou', badge: 'n_red' });

/**
 * A cell for a piece of gear or a chip. A tap shows the details or picks the piece for a merge. The cells are pooled.
 */
export class PieceButton extends BaseView {
  private readonly cellView = new PieceCellView(this.gd, this.node);
  private readonly n_mask = this.find('n_mask');
  private readonly n_red = this.find('n_red');
  private readonly img_gou = this.find('img_gou');

  /** The piece's key in the bag; 0 in the catalogue. */
  curUId = 0;
  curEType: EquipType = enums.equipType.meleeW;
  /** The piece's row in its table. */
  curEId = 0;
  equipBtnType: PieceMode = showRoleEquip;
  isChooseCompose = false;

  constructor(node: Node) {
    super(node);
    this.n_mask.opacity = 0;
  }

  protected fill(kind: EquipType, key: number, type: number, level: number, mode: PieceMode): void {
    Object.assign(this, { curEType: kind, curUId: key, curEId: type, equipBtnType: mode });
    this.cellView.show(kind, type, level);
    this.n_mask.getComponent(Sprite)!.picture = coverOf(kind);
    showBadge(this.n_red, mode === showHeCheng && this.gd.gameTool.isCanCompose(kind, type), 'minor');
    this.bindBtn(this.node, this.btn_equip_cb);
  }

  private btn_equip_cb(): void {
    const { curUId: eUID, curEType: eType, curEId: eID, equipBtnType, isChooseCompose } = this;
    if (equipBtnType === showHeCheng) {
      this.emit('onSendComposeDt', { eUID, eType, eID, isChoose: !isChooseCompose });
      return;
    }
    if (equipBtnType === showIndex) this.gd.open('layer_equipDetails', eType, 0, eID, enums.pieceDetails.preview);
    else this.gd.open('layer_equipDetails', eType, eUID);
  }

  showBadge(isOn: boolean): void {
    showBadge(this.n_red, isOn, 'minor');
  }

  /** Shows a tick if the piece is picked for the merge, and greys it out if it doesn't match the main piece. */
  isShowGou(isPicked: boolean, isMismatch = false): void {
    this.isChooseCompose = isPicked;
    this.img_gou.opacity = isPicked ? 255 : 0;
    this.n_mask.opacity = isMismatch ? 255 : 0;
  }

  protected reset(): void {
    this.clearBindBtn(this.node);
    this.isShowGou(false);
    this.n_red.active = false;
    this.cellView.clear();
  }
}
