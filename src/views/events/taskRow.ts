import { taskState } from '../../center/events/table';
import type { Task } from '../../center/events/taskLists';
import { input, Label, ProgressBar, Sprite, tween, type Node } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { getBigNumString } from '../../libs/tool/values';
import { bar, button, card, COLOR, BAR_COLOR, image, label, node, picturePath, setButtonText } from '../../ui';
import { BaseView } from '../host/baseView';
import { canOpenTaskLink, openTaskLink } from './taskLinks';
import { popScale } from '../rewards/popScale';

export const TASK_ROW = { w: 616, h: 116 };
const BUTTON_TEXTS = ['未完成', '领取', '已领取', '已结束'];
const REWARD_LAYOUT = { x: -36, spacing: 112, icon: 44 };
/** Seconds that claimed rewards take to rise and fade. */
const RISE_TIME = 0.4;

/** Properties of a reward before and after its animation. */
const REWARD_RESET = { y: -24, opacity: 255, scale: 1 };

const REWARD_NODES = ['n_pay0', 'n_pay1'];
const rewardSpecs = REWARD_NODES.map((name, i) =>
  node(name, { x: REWARD_LAYOUT.x + i * REWARD_LAYOUT.spacing, y: REWARD_RESET.y }, [
    image('img_pay', null, { x: -20, w: REWARD_LAYOUT.icon, h: REWARD_LAYOUT.icon }),
    label('lbl_pay', '', { style: 'body', x: 4, align: 'left' }),
  ]),
);

/**
 * Shows a task with its progress and rewards. Its button claims all finished tasks, or opens the screen where the
 * player can work on this task.
 */
export class TaskRow extends BaseView {
  static readonly prefab = card('n_task', TASK_ROW, [
    label('lbl_text', '', { x: -286, y: 24, w: 420, align: 'left', color: COLOR.strong }),
    bar('pro_task', { x: -188, y: -24, w: 196, h: 34, color: BAR_COLOR.exp, label: 'lbl_progress' }),
    ...rewardSpecs,
    button('btn_claim', '', { size: 'small', x: 222, w: 140, h: 72 }),
  ]);

  private readonly btn_claim = this.find('btn_claim');
  private readonly rewardNodes = REWARD_NODES.map((name) => this.find(name));
  private task!: Task;
  private claim = (): void => {};

  override onLoad(): void {
    this.bindBtn(this.btn_claim, this.btn_claim_cb);
  }

  show(task: Task, claim: () => void): void {
    this.task = task;
    this.claim = claim;
    const { text, progress, goal, state, points, rewards, link } = task;
    this.find('lbl_text', Label).text = text;
    this.find('lbl_progress', Label).text = `${getBigNumString(progress)}/${getBigNumString(goal)}`;
    this.find('pro_task', ProgressBar).progress = progress / goal;
    this.showRewards(points, rewards);
    const canGo = state === taskState.running && canOpenTaskLink(this.gd, link);
    setButtonText(this.btn_claim, canGo ? '前往' : BUTTON_TEXTS[state], 'grey');
    this.setBtnCanClick(this.btn_claim, state === taskState.done || canGo, false);
    this.node.color = state === taskState.done ? COLOR.sunny : state === taskState.claimed ? COLOR.muted : COLOR.card;
  }

  /** Shows the points with a star, followed by the other rewards. */
  private showRewards(points: number, rewards: readonly CommonGetDt[]): void {
    const { gameTool } = this.gd;
    const shown = [...(points ? [null] : []), ...rewards];
    this.rewardNodes.forEach((rewardNode, i) => {
      const reward = shown[i];
      rewardNode.active = i < shown.length;
      Object.assign(rewardNode, REWARD_RESET);
      if (!rewardNode.active) return;
      const icon = rewardNode.getChildByName('img_pay')!.getComponent(Sprite)!;
      icon.keepsSize = true;
      if (reward) gameTool.showRewardIcon(reward.cType, gameTool.getRewardInfo(reward.cType, reward.cId).iconId, icon);
      else icon.picture = picturePath('star_gold');
      rewardNode.getChildByName('lbl_pay')!.getComponent(Label)!.text = `x${reward?.cNum ?? points}`;
    });
  }

  private btn_claim_cb(): void {
    const { state, link } = this.task;
    if (state === taskState.running && link) {
      // Ignore the tap if the player was probably still claiming a task or closing rewards.
      if (!input.hasScreenJustChanged) openTaskLink(this.gd, link);
      return;
    }
    this.claim();
  }

  /** Makes the rewards of a claimed task rise from the row. */
  celebrate(): void {
    popScale(this.node, 1.04);
    for (const rewardNode of this.rewardNodes) if (rewardNode.active) rise(rewardNode);
  }
}

/** Makes a reward rise and fade. It then returns to its original position. */
function rise(rewardNode: Node): void {
  tween(rewardNode)
    .to(RISE_TIME, { y: REWARD_RESET.y + 60, opacity: 0, scale: 1.4 })
    .call(() => Object.assign(rewardNode, REWARD_RESET))
    .start();
}
