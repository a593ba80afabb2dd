import { DIFFICULTIES, difficultyOf, hardLock } from '../../center/sorties/levels';
import { component, Label, Sprite, type NodeSpec } from '../../engine';
import { card, glass, image, label, node } from '../../ui';
import { BaseView } from '../host/baseView';

export const CHAPTER = { w: 684, h: 284 };
const PLACES = Array.from({ length: DIFFICULTIES }, (_, i) => i);

/** One of a chapter's levels: opens its briefing, or says what it waits for. */
class HardLevel extends BaseView {
  private level = 0;

  override onLoad(): void {
    this.bindBtn(this.node, this.openHardLevel);
  }

  show(level: number): void {
    this.level = level;
    const { gd } = this;
    const { gameTool, netData, mgr_table } = gd;
    const lock = hardLock(gd, level);
    gameTool.getHardLevelIcon(mgr_table.getT_mapHardConfig()[level].imgId, this.find('img_level', Sprite));
    gameTool.getHardLevelQualityIcon(difficultyOf(level), this.find('img_quality', Sprite));
    this.setNodeIsGray(this.find('img_level'), !!lock);
    this.find('n_lock').active = !!lock;
    this.find('lbl_lock', Label).text = lock ?? '';
    this.find('img_done').active = netData.rewardHardLevelID.includes(level);
  }

  private openHardLevel(): void {
    if (!hardLock(this.gd, this.level)) this.gd.open('layer_goOutHardMap', this.level);
  }
}

const button = (i: number): NodeSpec =>
  node(`btn_level${i}`, { x: (i - 1) * 216, y: -22, w: 196, h: 206, with: [component(HardLevel)] }, [
    image('img_level', null, { y: 8 }),
    image('img_quality', null, { y: -78 }),
    image('img_done', 'img/ui/img_dagou', { x: 60, y: 62, active: false }),
    glass('n_lock', { w: 152, h: 84, y: 14, active: false }, [
      label('lbl_lock', '', { style: 'light', size: 22, lineHeight: 30, w: 124, h: 74 }),
    ]),
  ]);

/** A chapter of the hard mode with its three difficulties. */
export class pre_hardLevelContent extends BaseView {
  static readonly prefab = card('pre_hardLevelContent', CHAPTER, [
    label('lbl_part', '', { style: 'heading', y: 110, w: 600 }),
    ...PLACES.map(button),
  ]);

  show(chapter: number): void {
    const first = (chapter - 1) * DIFFICULTIES + 1;
    const [, name] = this.gd.mgr_table.getT_mapHardConfig()[first].partName.split('_');
    this.find('lbl_part', Label).text = `第${chapter}章  ${name}`;
    for (const i of PLACES) this.find(`btn_level${i}`, HardLevel).show(first + i);
  }
}
