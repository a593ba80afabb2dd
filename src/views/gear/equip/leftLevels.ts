import { resetPieces } from '../../../center/actions/gear';
import type { OwnedPiece } from '../../../center/gameTool/gearPieces';
import { enums } from '../../../configs';
import { Label, type Node, type NodeSpec } from '../../../engine';
import { getBigNumString } from '../../../libs/tool/values';
import { button, Edges, glass, HUD, label, slideIn } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { pieceCell, PieceCellView } from '../shared/pieceCell';

const HEIGHT = 112;
const GAP = 8;
const TEXT = { x: -228, w: 396, align: 'left' } as const;

/** Below the bag: the piece that was taken off for another one, and what resetting all of them would refund. */
export const leftLevels: NodeSpec = glass(
  'n_leftLevels',
  { w: 704, h: HEIGHT, bottom: HUD.bottom + GAP, active: false },
  [
    pieceCell('n_leftPiece', { size: 88, x: -290 }),
    label('lbl_left', '', { style: 'light', size: 28, y: 20, ...TEXT }),
    label('lbl_refund', '', { style: 'light', y: -20, ...TEXT }),
    button('btn_resetLeft', '重置', { size: 'small', w: 150, x: 262 }),
  ],
);

/** Levels stay with their piece: players who exchange one are told, and get them back with one tap. */
export class LeftLevels {
  private readonly strip: Node;
  private readonly cellView: PieceCellView;
  /** The last one first. */
  private pieces: readonly OwnedPiece[] = [];

  /** `bag` is a list, which makes room for the strip. */
  constructor(
    private readonly view: BaseView,
    private readonly bag: Node,
  ) {
    this.strip = view.find('n_leftLevels');
    this.cellView = new PieceCellView(view.gd, view.find('n_leftPiece'));
    view.bindBtn(view.find('btn_resetLeft'), this.reset);
  }

  /** After every change. A piece is listed until it has lost its levels, or is worn again. */
  show(exchanged?: OwnedPiece): void {
    const { gd } = this.view;
    const { gameTool } = gd;
    const isNew = ({ kind, key }: OwnedPiece): boolean => kind !== exchanged?.kind || key !== exchanged.key;
    const left = [...(exchanged ? [exchanged] : []), ...this.pieces.filter(isNew)]
      .map(({ kind, key }) => gameTool.levelInfoOf(kind, key))
      .filter((piece) => piece !== null)
      .filter(({ kind, key, level }) => level > 1 && !gameTool.getWornKeys(kind).has(key));
    if (left.length && left[0].key !== this.pieces[0]?.key) slideIn([this.strip], this.strip);
    this.pieces = left;
    this.strip.active = left.length > 0;
    for (const part of [this.bag, this.bag.getChildByName('n_view')!]) {
      const edges = part.getComponent(Edges)!;
      edges.bottom = HUD.bottom + (left.length ? HEIGHT + GAP : 0);
      edges.refresh();
    }
    if (!left.length) return;
    const [{ kind, key, level }] = left;
    this.cellView.show(kind, gd.pieceOf(kind, key)!.type, level);
    this.view.find('lbl_left', Label).text =
      left.length > 1 ? `等级还留在换下的${left.length}件装备上` : '等级还留在换下的装备上';
    const refund = Object.entries(gameTool.getLevelsRefund(left)).map(
      ([item, amount]) =>
        `${getBigNumString(amount)}${gameTool.getRewardInfo(enums.commonType.item, Number(item)).name}`,
    );
    this.view.find('lbl_refund', Label).text = `重置返还${refund.join('、')}`;
  }

  private readonly reset = (): void => {
    const { gd } = this.view;
    const result = resetPieces(gd, this.pieces);
    if (!result.ok) return;
    gd.gameTool.showRewards(result.refund, undefined, enums.rewardsTitle.refunded);
    this.view.emit('onResetRoleEquipInfo', enums.showEquipRoleType.all);
  };
}
