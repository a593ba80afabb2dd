import { component, Label, Skeleton, type NodeSpec } from '../../engine';
import { glass, label, node, pill, well, type PictureName } from '../../ui';
import { BaseView } from '../host/baseView';

export const STAGE_SIZE = { w: 664, h: 420 };
/** Maximum height of the stage on a tall screen. */
const MAX_STAGE_HEIGHT = 860;
const FIGURE_SCALE = { usual: 2, max: 3.4 };
/** Distance from the figure's feet to the lower edge at scale 1. It leaves room for the shadow. */
const FEET_Y = 20;

/** Lets the stage fill the remaining height of its page: `list(…, { fillHeight: STRETCH_STAGE }, …)`. */
export const STRETCH_STAGE = { stretched: 'n_stage', maxHeight: MAX_STAGE_HEIGHT };

/** A boss on a stage, with the player's best score. The nodes in `more` are attached to the upper edge of the stage. */
export const bossStage = (icon: PictureName, more: readonly NodeSpec[]): NodeSpec =>
  well('n_stage', { ...STAGE_SIZE, components: [component(BossStage)] }, [
    node('n_floor', { y: -STAGE_SIZE.h / 2 }, [
      node('sp_boss', { y: FEET_Y * FIGURE_SCALE.usual, scale: FIGURE_SCALE.usual }, [], [component(Skeleton)]),
      pill('lbl_rankScore', icon, { x: 226, y: 44, w: 190 }),
    ]),
    node('n_hung', { y: STAGE_SIZE.h / 2 }, [
      glass('n_name', { w: 300, h: 52, y: -40 }, [label('lbl_bossName', '', { style: 'light', size: 30, w: 270 })]),
      ...more,
    ]),
  ]);

export class BossStage extends BaseView {
  private boss = 0;

  /** Fits the boss to the height of the stage. */
  override update(): void {
    const { height } = this.node;
    const floor = this.find('n_floor');
    if (floor.y === -height / 2) return;
    floor.y = -height / 2;
    this.find('n_hung').y = height / 2;
    const boss = this.find('sp_boss');
    boss.scale = Math.min((FIGURE_SCALE.usual * height) / STAGE_SIZE.h, FIGURE_SCALE.max);
    boss.y = FEET_Y * boss.scale;
  }

  show(boss: number): void {
    if (boss === this.boss) return;
    this.boss = boss;
    const { gameTool, mgr_table } = this.gd;
    this.find('lbl_bossName', Label).text = mgr_table.getT_monConfig()[boss].name;
    gameTool.getSpineByMon_cb(boss, (figure) => {
      if (!figure || !this.valid || this.boss !== boss) return;
      const body = this.find('sp_boss', Skeleton);
      body.data = figure;
      body.play('idle', true);
    });
  }
}
