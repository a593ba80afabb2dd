import { Label, Sprite } from '../../../engine';
import { image, label, node, redDot } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { showBadge } from '../../hud/top/badges';

export const CARD_SIZE = { w: 150, h: 178 };

/** A zombie card with its picture, name and level. Marks show whether it is carried and whether it can be upgraded. */
export class pre_zombCard extends BaseView {
  static readonly prefab = node('pre_zombCard', CARD_SIZE, [
    image('img_card', null, CARD_SIZE),
    label('lbl_level', '', { style: 'outlined', size: 28, x: -62, y: 70, align: 'left' }),
    label('lbl_name', '', { style: 'outlined', y: -66, w: 136 }),
    image('img_gou', 'img/ui/img_dagou', { x: 52, y: -32, active: false }),
    redDot({ x: 66, y: 78 }, 'n_red'),
  ]);

  private readonly img_card = this.find('img_card', Sprite);
  private readonly lbl_level = this.find('lbl_level', Label);
  private readonly lbl_name = this.find('lbl_name', Label);
  private readonly n_red = this.find('n_red');
  private readonly img_gou = this.find('img_gou');

  /** Row of the card table; 0 for an empty slot. */
  cardId = 0;
  curLevel = 0;

  /** `isPvP` hides the marks. It is set for other players' cards and for the five slots of the card screen. */
  show(card: number, level: number, isPvP = false): void {
    this.cardId = card;
    this.curLevel = level;
    this.img_card.node.active = card > 0;
    this.lbl_level.text = card ? level : '';
    this.lbl_name.text = card ? this.gd.mgr_table.getT_cardConfig()[card].name : '';
    if (card) this.gd.gameTool.getZombCardImg(this.gd.mgr_table.getT_cardConfig()[card].icon, this.img_card);
    this.showMarks(!isPvP && card in this.gd.netData.zombCardBag);
  }

  private showMarks(isOwn: boolean): void {
    const { gd, cardId, n_red } = this;
    this.img_gou.active = isOwn && gd.netData.zombCardUseList.includes(cardId);
    showBadge(n_red, isOwn && gd.gameTool.isCanUpLevelCard(cardId), 'minor');
  }
}
