import { claimMainTask } from '../../../center/actions/claims';
import { enums } from '../../../configs';
import { component, Label, Sprite } from '../../../engine';
import { resetRedPoints, showRedPoints } from '../../../libs/tool/nodes';
import { button, COLOR, glass, HUD, image, label, node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';

const { responseGuide } = enums;
const DONE = 2;
const CLAIMED = 3;
const FIRST_DAY = 2;
/** Text colour of a finished task. */
const GREEN = 0x04ff1c;
const WIDTH = 520;
const TEXT_WIDTH = WIDTH - 108;
const CLAIM_WIDTH = 104;

/**
 * The current main task: a line of text until its reward can be claimed, then a bar with a button. A tap anywhere on
 * the bar claims the reward.
 */
export class TaskBar extends BaseView {
  private readonly lbl_desc = this.find('lbl_desc', Label);
  private readonly lbl_taskRewardNum = this.find('lbl_taskRewardNum', Label);
  private readonly img_taskReward = this.find('img_taskReward', Sprite);
  private readonly n_claim = this.find('n_claim');

  override onLoad(): void {
    this.bindBtn(this.node, this.btn_getTaskReward_cb, undefined, { noScale: true, silent: true });
    this.bindBtn(this.n_claim, this.btn_getTaskReward_cb);
    this.on('onTaskChange', this.onTaskChange_cb);
    this.on('onGuideGetTaskReward', this.onGuideGetTaskReward_cb);
  }

  private get row(): { des: string; taskTarget: number; num: number; rewardId: number } | undefined {
    return this.gd.mgr_table.getT_taskConfig()[this.gd.netData.taskRecord.id];
  }

  /** Whether all tasks are done. Only the last task keeps the state `CLAIMED`. */
  private get isOver(): boolean {
    return this.gd.netData.taskRecord.state === CLAIMED;
  }

  /** Shows the bar in the camp, from the second day on. */
  show(isInCamp: boolean): void {
    this.node.active = isInCamp && this.gd.mgr_game.curDay >= FIRST_DAY && !this.isOver;
    if (this.node.active) this.onTaskChange_cb();
  }

  private onTaskChange_cb(): void {
    const { row, gd } = this;
    const { state } = gd.netData.taskRecord;
    if (this.isOver) this.node.active = false;
    if (!row || this.isOver) return;
    this.lbl_taskRewardNum.text = `x${gd.mgr_tool.getBigNumString(row.num)}`;
    gd.gameTool.getImgByMaterial(row.rewardId, this.img_taskReward);
    const isDone = state === DONE;
    this.lbl_desc.text = `${row.des}(${isDone ? row.taskTarget : gd.getTaskNum()}/${row.taskTarget})`;
    this.lbl_desc.node.color = isDone ? GREEN : COLOR.light;
    this.lbl_desc.node.width = isDone ? TEXT_WIDTH - CLAIM_WIDTH : TEXT_WIDTH;
    this.n_claim.active = isDone;
    this.find('n_bar').active = isDone;
    this.find('n_caption').active = !isDone;
    // The reward pulses when it can be claimed.
    if (isDone) showRedPoints(this.img_taskReward.node, 1.25);
    else resetRedPoints(this.img_taskReward.node);
  }

  private btn_getTaskReward_cb(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    if (mgr_game.curResponseGuideIndex === responseGuide.getTaskReward2) {
      mgr_game.doneResponseGuide(responseGuide.getTaskReward2);
    }
    claimMainTask(gd);
  }

  /** Called when the player leaves the clinic. The next hint then points at this bar, where he can claim a reward. */
  private onGuideGetTaskReward_cb(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.curResponseGuideIndex !== responseGuide.getTaskReward) return;
    mgr_game.doneResponseGuide(responseGuide.getTaskReward);
    mgr_game.guideMaskPos[responseGuide.getTaskReward2] = this.node.toWorld(0, 0);
    mgr_game.inResponseGuide(responseGuide.getTaskReward2);
  }
}

export const taskBar = node(
  'n_task',
  { w: WIDTH, h: 56, bottom: HUD.bottom + 6, active: false },
  [
    node('n_caption', { w: WIDTH + 120, h: 52 }, [], [sprite('caption')]),
    glass('n_bar', { w: WIDTH, h: 56, active: false }),
    image('img_taskReward', null, { x: 44 - WIDTH / 2, y: 4, w: 46, h: 46 }),
    label('lbl_taskRewardNum', '', { style: 'name', x: 46 - WIDTH / 2, y: -18 }),
    label('lbl_desc', '', {
      style: 'light',
      size: 26,
      x: 88 - WIDTH / 2,
      w: TEXT_WIDTH,
      h: 52,
      align: 'left',
    }),
    button('n_claim', '领取', {
      size: 'small',
      w: CLAIM_WIDTH,
      h: 50,
      x: (WIDTH - CLAIM_WIDTH) / 2 - 12,
      active: false,
    }),
  ],
  [component(TaskBar)],
);
