/*
 * Keeps the daily tasks, points and boxes of four events in the player's record. Each event is
 * described by a constant that names its two fields in `netData`, so the public methods only pick
 * a constant and hand over to one shared routine. A task entry goes from state 0 to 1 when its
 * goal is reached and to 2 when it is claimed. Points are counted apart from that: they fill
 * `vitality`, which turns into boxes in `num` until these are emptied.
 */
import type { GameTool } from '../gameTool/GameTool';
import type { GameMgr } from '../gameMgr/GameMgr';
import { hubPart } from './part';

/** One of the four events that have tasks. */
interface Event {
  tasks: 'openBoxTaskRecord' | 'blindBoxTaskRecord' | 'celebrationTaskRecord' | 'turnTableTaskRecord';
  points: 'openBoxTaskDt' | 'blindBoxTaskDt' | 'celebrationBoxTaskDt' | 'turnTableTaskDt';
  /** Points that make a box, which opens into the event's tickets. */
  perBox: number;
  /**
   * Takes the game as an argument, so that the constants below can exist before it and the answer
   * is current at each call.
   */
  isOn(game: GameMgr): boolean;
  checkDot(tool: GameTool): void;
}

const keyDraw: Event = {
  tasks: 'openBoxTaskRecord',
  points: 'openBoxTaskDt',
  perBox: 300,
  isOn: (game) => game.openBoxTwoActiveDt.isInTime,
  checkDot: (tool) => tool.isHaveOpenBoxTwoRed(),
};
const blindBox: Event = {
  tasks: 'blindBoxTaskRecord',
  points: 'blindBoxTaskDt',
  perBox: 300,
  isOn: (game) => game.blindBoxInfo.isInTime,
  checkDot: (tool) => tool.isHaveOpenBlindBoxRed(),
};
const celebration: Event = {
  tasks: 'celebrationTaskRecord',
  points: 'celebrationBoxTaskDt',
  perBox: 100,
  isOn: (game) => game.isStarCelebrate,
  checkDot: (tool) => tool.isHaveRed_celebration(),
};
const turnTable: Event = {
  tasks: 'turnTableTaskRecord',
  points: 'turnTableTaskDt',
  perBox: 300,
  isOn: (game) => game.turnTableInfo.isInTime,
  checkDot: (tool) => tool.isHaveTurnTableRed(),
};

/** The events' daily tasks. All share one list of ten, numbered from 0, and reporters tell all of them. */
export const eventTasks = hubPart({
  // Progress, while the event is on

  addBlindBoxTaskRecord(task: number, n: number): void {
    // Goes to `keyDraw` in spite of the method's name; `blindBox` is served by the method with the
    // 2. Claims are split the same way.
    this.addEventTask(keyDraw, task, n);
  },
  addBlindBox2TaskRecord(task: number, n: number): void {
    this.addEventTask(blindBox, task, n);
  },
  addCelebrationTaskRecord(task: number, n: number): void {
    this.addEventTask(celebration, task, n);
  },
  addTurnTableTaskRecord(task: number, n: number): void {
    this.addEventTask(turnTable, task, n);
  },
  /** All four count the same things. */
  addAllEventTasks(task: number, n: number): void {
    // Events that are off are skipped one by one in `addEventTask`.
    for (const event of [keyDraw, blindBox, celebration, turnTable]) this.addEventTask(event, task, n);
  },
  addEventTask(event: Event, task: number, n: number): void {
    const entry = this.netData[event.tasks][task];
    if (!event.isOn(this.mgr_game) || !entry) return;
    // Rows of the table count from 1, so task 0 reads row 1. The one table sets the goals for all
    // four events.
    const goal = this.mgr_table.getT_blindBoxTaskConfig()[task + 1].targetNum;
    entry.num = Math.min(entry.num + n, goal);
    // Progress stops at the goal: with a goal of 5, 4 + 3 gives 5. Later calls reach the goal
    // again, and the test of the state keeps a claimed task from returning to 1.
    if (entry.num === goal && entry.state === 0) {
      entry.state = 1;
      event.checkDot(this.gameTool);
    }
    this.sendNetData();
  },

  // Claims

  getBlindBoxTaskReward(task: number): void {
    this.claimEventTask(keyDraw, task);
  },
  getBlindBoxTaskReward2(task: number): void {
    this.claimEventTask(blindBox, task);
  },
  getCelebrationTaskReward(task: number): void {
    this.claimEventTask(celebration, task);
  },
  getTurnTableTaskReward(task: number): void {
    this.claimEventTask(turnTable, task);
  },
  claimEventTask(event: Event, task: number): void {
    const entry = this.netData[event.tasks][task];
    if (!entry) return;
    entry.state = 2;
    this.sendNetData();
  },

  // Points, which come as resources

  addOpenTaskVitality(points: number): void {
    this.addEventPoints(keyDraw, points);
  },
  addBlindBoxTaskVitality(points: number): void {
    this.addEventPoints(blindBox, points);
  },
  addCelebrationTaskVitality(points: number): void {
    this.addEventPoints(celebration, points);
  },
  addTurnTableTaskVitality(points: number): void {
    this.addEventPoints(turnTable, points);
  },
  /** One box at a time: what is left makes the next one with the next points. */
  addEventPoints(event: Event, points: number): void {
    const record = this.netData[event.points];
    record.vitality += points;
    // With 100 a box, 90 + 30 points make one box and leave 20.
    if (record.vitality >= event.perBox) {
      record.num++;
      record.vitality -= event.perBox;
    }
    this.emit('onUpdateOpenBoxTaskLiveness');
    this.sendNetData();
  },

  // All boxes are opened at once

  resetOpenBoxTaskNum(): void {
    this.emptyEventBoxes(keyDraw);
  },
  resetBlindBoxTaskNum(): void {
    this.emptyEventBoxes(blindBox);
  },
  resetCelebrationTaskNum(): void {
    this.emptyEventBoxes(celebration);
  },
  resetTurnTableTaskNum(): void {
    this.emptyEventBoxes(turnTable);
  },
  emptyEventBoxes(event: Event): void {
    // Only the boxes go; `vitality` stays and counts towards the next one.
    this.netData[event.points].num = 0;
    this.emit('onUpdateOpenBoxTaskLiveness');
    this.sendNetData();
  },
});
