/*
 * Fills a popup with one line per skill of a card, each with the level that unlocks it, in the
 * order of the card table. The lines are created in `show`, and the popup is then fitted to them.
 */
import { component, instantiate, Layout, type NodeSpec } from '../../../engine';
import { COLOR, fitPopup, label, node, popup, well } from '../../../ui';
import { BaseView } from '../../host/baseView';

/**
 * The texts are part of the spec, because all lines share the same node names and could not be
 * told apart by a search.
 */
const line = (level: number, text: string): NodeSpec =>
  well('n_line', { w: 540, h: 118 }, [
    label('lbl_level', `${level}级:`, { x: -248, y: 32, align: 'left', color: COLOR.strong }),
    label('lbl_skill', text, { y: -18, w: 496, h: 72 }),
  ]);

/** Lists the skills of a card and the levels that unlock them. */
export class layer_cardUpLevelInfo extends BaseView {
  static readonly prefab = popup({ name: 'layer_cardUpLevelInfo', w: 620, h: 600, title: '升级详情' }, [
    node('n_content', {}, [], [component(Layout, { type: 'column', spacingY: 14 })]),
  ]);

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  show(card: number): void {
    for (const [level, skill] of this.gd.mgr_table.getT_cardConfig()[card].skill) {
      this.find('n_content').addChild(instantiate(line(level, this.gd.gameTool.getESkillStr(skill))));
    }
    fitPopup(this.node, this.find('n_content'));
  }
}
