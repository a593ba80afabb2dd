import { enums, type EquipType } from '../../../configs';
import { Label, type Node, type NodeSpec } from '../../../engine';
import { getBigNumString } from '../../../libs/tool/values';
import { button, Edges, glass, HUD, label, slideIn } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { pieceCell, PieceCellView } from '../shared/pieceCell';

const HEIGHT = 112;
const GAP = 8;
const TEXT = { x: -228, w: 396, align: 'left' } as const;

/** A piece of gear by its key in its bag. */
export interface OwnedPiece {
  kind: EquipType;
  key: number;
}

/** Below the bag: a piece that was taken off for another one, and what resetting it would refund. */
export const leftLevels: NodeSpec = glass(
  'n_leftLevels',
  { w: 704, h: HEIGHT, bottom: HUD.bottom + GAP, active: false },
  [
    pieceCell('n_leftPiece', { size: 88, x: -290 }),
    label('lbl_left', '等级还留在换下的装备上', { style: 'light', size: 28, y: 20, ...TEXT }),
    label('lbl_refund', '', { style: 'light', y: -20, ...TEXT }),
    button('btn_leftPiece', '查看', { size: 'small', w: 150, x: 262 }),
  ],
);

/** Levels stay with their piece: whoever exchanges one is told, and led to it. */
export class LeftLevels {
  private readonly strip: Node;
  private readonly cellView: PieceCellView;
  private piece: OwnedPiece | null = null;

  /** `bag` is a list, which makes room for the strip. */
  constructor(
    private readonly view: BaseView,
    private readonly bag: Node,
  ) {
    this.strip = view.find('n_leftLevels');
    this.cellView = new PieceCellView(view.gd, view.find('n_leftPiece'));
    view.bindBtn(view.find('btn_leftPiece'), () => {
      const { kind, key } = this.piece!;
      view.gd.open('layer_equipDetails', kind, key);
      this.piece = null;
      this.show();
    });
  }

  /** After every change: without a new piece the last one stays until it has lost its levels, or is worn again. */
  show(exchanged = this.piece): void {
    const { gd } = this.view;
    const { gameTool } = gd;
    const levels = exchanged && gameTool.levelInfoOf(exchanged.kind, exchanged.key);
    const isLeft = !!levels && levels.level > 1 && !gameTool.getWornKeys(levels.kind).has(levels.key);
    if (isLeft && exchanged !== this.piece) slideIn([this.strip], this.strip);
    this.piece = isLeft ? exchanged : null;
    this.strip.active = isLeft;
    for (const part of [this.bag, this.bag.getChildByName('n_view')!]) {
      const edges = part.getComponent(Edges)!;
      edges.bottom = HUD.bottom + (isLeft ? HEIGHT + GAP : 0);
      edges.refresh();
    }
    if (!isLeft) return;
    this.cellView.show(levels.kind, gd.pieceOf(levels.kind, levels.key)!.type, levels.level);
    const refund = Object.entries(gameTool.getLevelsRefund(levels)).map(
      ([item, amount]) =>
        `${getBigNumString(amount)}${gameTool.getRewardInfo(enums.commonType.item, Number(item)).name}`,
    );
    this.view.find('lbl_refund', Label).text = `重置返还${refund.join('、')}`;
  }
}
