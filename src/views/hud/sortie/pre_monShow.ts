import { Label, Sprite } from '../../../engine';
import { image, label, node } from '../../../ui';
import { BaseView } from '../../host/baseView';

/**
 * Shows the head, level and name of a zombie that the player will face. The colour of the frame depends on the zombie's
 * quality.
 */
export class pre_monShow extends BaseView {
  static readonly prefab = node('pre_monShow', { w: 118, h: 160 }, [
    image('img_bg', null, { w: 108, h: 108, y: 24 }),
    image('img_head', null, { w: 100, h: 100, y: 24 }),
    label('lbl_level', '', { style: 'outlined', size: 22, y: -18 }),
    label('lbl_name', '', { style: 'note', size: 22, y: -54, w: 116 }),
  ]);

  show(monster: number, level: number): void {
    const { gd, node } = this;
    const row = gd.mgr_table.getT_monConfig()[monster];
    if (!row) return;
    gd.gameTool.getMonQuaBgImg(row.quality, this.find('img_bg', Sprite));
    gd.gameTool.getMonHeadImg(monster, this.find('img_head', Sprite));
    this.find('lbl_level', Label).text = `Lv${level}`;
    this.find('lbl_name', Label).text = row.name;
    // Show the strongest zombies first.
    node.zIndex = 10 - row.quality;
  }
}
