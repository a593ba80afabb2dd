import { claimTasks } from '../../center/actions/tasks';
import { tasksOf, type Task, type TaskListId } from '../../center/events/taskLists';
import { enums } from '../../configs';
import { component, input, instantiate, ScrollView, type Node, type NodeSpec } from '../../engine';
import { list, slideFrom, slideIn, virtualList, type ListOptions } from '../../ui';
import { BaseView } from '../host/baseView';
import { TASK_ROW, TaskRow } from './taskRow';

/** Seconds until a claimed task moves to the end of the list. */
const CLAIM_SHOW_TIME = 0.45;

/** A list of tasks. Usage: `this.find('n_tasks', TaskList).show('turnTable')`. */
export class TaskList extends BaseView {
  private readonly scroll = this.node.getComponent(ScrollView)!;
  private readonly list = virtualList<number>(this.scroll, {
    ...TASK_ROW,
    make: () => instantiate(TaskRow.prefab, TaskRow),
    fill: (row, id) => this.fill(row, id),
  });
  private id: TaskListId = 'daily';
  private tasks = new Map<number, Task>();
  /** Ids of the tasks in the order currently shown. */
  private order: readonly number[] = [];

  override onLoad(): void {
    this.on('onUpdateDayTime', this.refresh);
  }

  show(id: TaskListId): void {
    this.id = id;
    this.refresh();
    this.scroll.scrollToTop();
  }

  private loadTasks(): number[] {
    const tasks = tasksOf(this.gd, this.id);
    this.tasks = new Map(tasks.map((task) => [task.id, task]));
    return [...this.tasks.keys()];
  }

  private refresh(): void {
    const order = this.loadTasks();
    if (this.order.some((id, i) => id !== order[i])) {
      // Cancel taps that have already started, because the player meant the previous task in that row.
      input.cancelTouchesOn(this.node);
      input.noteScreenChange(true);
    }
    this.order = order;
    this.list.refill(order);
  }

  private fill(row: Node, id: number): void {
    row.getComponent(TaskRow)!.show(this.tasks.get(id)!, () => this.claim());
  }

  /** Claims all finished tasks at once. If there are several, a pop-up also lists their rewards. */
  private claim(): void {
    const { gd, list } = this;
    const { ids, rewards } = claimTasks(gd, this.id);
    if (!ids.length) return;
    gd.mgr_game.playAudio(enums.audioType.chime);
    this.loadTasks();
    list.refill();
    for (const id of ids) list.cellOf(id)?.getComponent(TaskRow)!.celebrate();
    this.unschedule(this.makeRoom);
    this.scheduleOnce(this.makeRoom, CLAIM_SHOW_TIME);
    if (ids.length > 1) gd.gameTool.showRewards(rewards);
  }

  /** Moves claimed tasks to the end of the list. The rows below them move up. */
  private makeRoom(): void {
    const { list, order } = this;
    const before = order.flatMap((id) => list.cellOf(id) ?? []).map((cell) => [cell, cell.y] as const);
    this.refresh();
    for (const [cell, y] of before) {
      if (cell.y > y) slideFrom(cell, y);
      else if (cell.y < y) slideIn([cell], cell);
    }
  }
}

export const taskList = (name: string, layout: Partial<ListOptions>): NodeSpec =>
  list(name, {
    y: -(layout.h ?? 0) / 2,
    w: TASK_ROW.w + 12,
    columns: 1,
    cell: TASK_ROW.w,
    gap: 10,
    pad: 6,
    ...layout,
    components: [component(TaskList)],
  });
