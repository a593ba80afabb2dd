import { resetPieces } from '../../../center/actions/gear';
import type { LevelInfo, OwnedPiece } from '../../../center/gameTool/gearPieces';
import { enums } from '../../../configs';
import { Label, type Node, type NodeSpec } from '../../../engine';
import { getBigNumString } from '../../../libs/tool/values';
import { button, Edges, glass, HUD, label, slideIn } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { pieceCell, PieceCellView } from '../shared/pieceCell';

const HEIGHT = 112;
const GAP = 8;
const TEXT = { x: -228, w: 396, align: 'left' } as const;

/** A strip below the bag that shows the last replaced piece, and the refund for resetting all replaced pieces. */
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

/** Reminds the player that replaced pieces keep their levels, and offers to reset them for a refund. */
export class LeftLevels {
  private readonly strip: Node;
  private readonly cellView: PieceCellView;
  /** Replaced pieces, most recent first. */
  private pieces: readonly LevelInfo[] = [];

  /** `bag` is the list above the strip. It is shorter while the strip is visible. */
  constructor(
    private readonly view: BaseView,
    private readonly bag: Node,
  ) {
    this.strip = view.find('n_leftLevels');
    this.cellView = new PieceCellView(view.gd, view.find('n_leftPiece'));
    view.bindBtn(view.find('btn_resetLeft'), this.reset);
  }

  /** Called after every change of gear. `exchanged` is the piece that was replaced, if any. */
  show(exchanged?: OwnedPiece): void {
    this.pieces = this.withLevels(exchanged ? [exchanged, ...this.pieces] : this.pieces);
    const isShown = this.pieces.length > 0;
    if (isShown && !this.strip.active) slideIn([this.strip], this.strip);
    this.strip.active = isShown;
    for (const part of [this.bag, this.bag.getChildByName('n_view')!]) {
      const edges = part.getComponent(Edges)!;
      edges.bottom = HUD.bottom + (isShown ? HEIGHT + GAP : 0);
      edges.refresh();
    }
    if (isShown) this.fill();
  }

  /** Removes duplicates, pieces at level 1, and pieces that a hero is wearing. */
  private withLevels(pieces: readonly OwnedPiece[]): LevelInfo[] {
    const { gameTool } = this.view.gd;
    const unique = new Map(pieces.map(({ kind, key }) => [`${kind}_${key}`, gameTool.levelInfoOf(kind, key)]));
    return [...unique.values()]
      .filter((piece) => piece !== null)
      .filter(({ kind, key, level }) => level > 1 && !gameTool.getWornKeys(kind).has(key));
  }

  private fill(): void {
    const { pieces, view } = this;
    const { gd } = view;
    const [{ kind, key, level }] = pieces;
    this.cellView.show(kind, gd.pieceOf(kind, key)!.type, level);
    const count = pieces.length > 1 ? `${pieces.length}件` : '';
    view.find('lbl_left', Label).text = `等级还留在换下的${count}装备上`;
    const refund = Object.entries(gd.gameTool.getLevelsRefund(pieces)).map(([item, amount]) => {
      const { name } = gd.gameTool.getRewardInfo(enums.commonType.item, Number(item));
      return `${getBigNumString(amount)}${name}`;
    });
    view.find('lbl_refund', Label).text = `重置返还${refund.join('、')}`;
  }

  private readonly reset = (): void => {
    const { gd } = this.view;
    const result = resetPieces(gd, this.pieces);
    if (!result.ok) return;
    gd.gameTool.showRewards(result.refund, undefined, enums.rewardsTitle.refunded);
    this.view.emit('onResetRoleEquipInfo', enums.showEquipRoleType.all);
  };
}
