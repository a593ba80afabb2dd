/*
 * Shows an event's daily tasks, with a bar of points that fill ticket boxes. The game is paused on
 * load and resumed by the close button, so each way of closing this view has to resume it too. The
 * task list is given the event once on start, while the box area is redrawn from the save whenever
 * the points message arrives. A subclass supplies the event id for both the layout and the logic.
 */
import { openTaskBoxes } from '../../center/actions/events';
import { EVENTS, type TaskEventId } from '../../center/events/table';
import { enums } from '../../configs';
import { Label, ProgressBar, type NodeSpec } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { bar, BAR_COLOR, image, label, node, popup, redDot } from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { popScale } from '../rewards/popScale';
import { openTip } from '../rewards/pre_rewardShow';
import { TaskList, taskList } from './taskList';

export const eventTasks = (name: string, event: TaskEventId): NodeSpec =>
  popup({ name, w: 672, title: '每日任务' }, [
    node('n_boxes', { w: 616, h: 96 }, [
      image('img_point', `img/item/img_item_${EVENTS[event].tasks.pointItem}`, { x: -264, w: 72, h: 72 }),
      bar('pro_points', { x: -20, w: 400, h: 40, color: BAR_COLOR.exp, label: 'lbl_points' }),
      image('btn_box', 'chest_3', {
        x: 246,
        w: 96,
        h: 96,
        children: [
          label('lbl_boxes', '', { style: 'outlined', x: 44, y: -34, align: 'right' }),
          redDot({ x: 36, y: 34 }),
        ],
      }),
    ]),
    taskList('n_tasks', { h: 760 }),
  ]);

/** Base class of the events' daily tasks. Tasks award points, and the points fill boxes that contain tickets. */
export abstract class EventTasks extends BaseView {
  protected abstract readonly event: TaskEventId;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.on('onUpdateOpenBoxTaskLiveness', this.onPointsChanged);
    this.bindBtn(this.find('btn_box'), this.btn_box_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.showBoxes();
    this.find('n_tasks', TaskList).show(this.event);
  }

  private onPointsChanged(): void {
    this.showBoxes();
    popScale(this.find('img_point'), 1.3);
  }

  private showBoxes(): void {
    const { boxProgressField, perBox } = EVENTS[this.event].tasks;
    // `vitality` holds the points towards the next box, and `num` the full boxes that are waiting
    // to be opened.
    const { vitality, num } = this.gd.netData[boxProgressField];
    this.find('lbl_points', Label).text = `${getBigNumString(vitality)}/${perBox}`;
    // Capped at 1 because the points can exceed the price of a box: 150 points at 100 per box fill
    // the bar, while the label still reads 150/100.
    this.find('pro_points', ProgressBar).progress = Math.min(vitality / perBox, 1);
    this.find('lbl_boxes', Label).text = `x${num}`;
    showButtonBadge(this.find('btn_box'), num > 0);
  }

  /** Opens all full boxes. If no box is full, shows what a box contains. */
  private btn_box_cb(): void {
    const { gd, event } = this;
    // The attempt itself decides what the tap does: a successful result ends here, and any other
    // result falls through to the tip with one ticket.
    if (openTaskBoxes(gd, event).ok) return;
    const { ticket } = EVENTS[event];
    const at = this.find('btn_box').toWorld(0, 50);
    openTip(this.node, at).showRewards([{ cType: enums.commonType.item, cId: ticket, cNum: 1 }]);
  }

  private btn_close_cb(): void {
    const { gd, event } = this;
    // Balances the pauseGame call in onLoad. Without it, the game would stay paused after the
    // pop-up has closed.
    gd.mgr_game.resumeGame();
    this.closeSelf();
    for (const busEvent of EVENTS[event].tasks.onClose) gd.emit(busEvent as 'upDateActiveTime');
  }
}
