/*
 * Simulates a player over days and weeks and counts how many rewards he can claim. `Player` keeps
 * one fake device whose clock the tests move; `launch` saves the running game and starts a new one
 * on the same device. On each day, `doAllTasks` completes everything and tries to claim it twice,
 * and `expected` computes the totals from the lengths of the task lists. The table files must be
 * registered before the first launch, which happens when the module loads.
 */
import { expect, it } from 'vitest';
import { claimSignIn, claimTask, openTaskChest } from '../../src/center/actions/tasks';
import { CHESTS, tasksOf, type ChestsId, type TaskListId } from '../../src/center/events/taskLists';
import type { GD } from '../../src/center/GD';
import { DAY } from '../../src/center/record';
import { enums } from '../../src/configs';
import { files, FakeDevice } from '../center/fakeDevice';
import { tableFiles } from '../center/tables';

const { carnivalTaskType, sixDayTaskType } = enums;
/**
 * The index maps each table's resource name to a file name, and the loop below stores the table
 * under that file name in the `async` folder.
 */
const json = Object.fromEntries(Object.keys(tableFiles).map((name) => [`Tables/${name}`, `${name}.json`]));
files['async/index.json'] = { pages: [], frames: {}, skeletons: {}, audio: {}, json };
for (const [name, table] of Object.entries(tableFiles)) files[`async/${name}.json`] = table;

/**
 * The order matters: `expected` skips the first three lists and takes the position of each
 * remaining one as its newcomer day.
 */
const LISTS: readonly TaskListId[] = [
  'daily',
  'weekly',
  'carnival',
  'newcomerDay1',
  'newcomerDay2',
  'newcomerDay3',
  'newcomerDay4',
  'newcomerDay5',
  'newcomerDay6',
];

/** A player who plays for weeks. `claimed` counts how often each kind of reward could be claimed. */
class Player {
  private readonly device = new FakeDevice();
  private gd!: GD;
  readonly claimed: Record<string, number> = {};

  constructor() {
    // Noon on a Monday in UTC+8, so that 35 days make exactly five calendar weeks and 7 days make
    // one.
    this.device.now = Date.parse('2026-03-02T12:00+08:00');
  }

  async launch(): Promise<void> {
    // There is no game yet at the first launch, so there is nothing to save.
    this.gd?.writeLocalSave();
    this.gd = await this.device.launch();
    this.gd.doneAllGuide();
    this.gd.countLogin();
  }

  moveClock(days: number): void {
    this.device.now += days * DAY;
  }
  beginDayIfDue(): void {
    this.gd.beginDayIfDue();
  }

  /** Completes all tasks, and tries to claim every reward twice. */
  doAllTasks(): void {
    const { gd, claimed } = this;
    const { mgr_table } = gd;
    for (const { id } of Object.values(mgr_table.getT_dayTaskConfig())) gd.addTask(0, id, 1e4);
    for (const { id } of Object.values(mgr_table.getT_weekTaskConfig())) gd.addTask(1, id, 1e4);
    for (const counter of Object.values(sixDayTaskType)) gd.addSixDayTask(counter, 1e6);
    for (const type of Object.values(carnivalTaskType)) gd.addCarnivalTask(type, 1e4);
    // Refused claims add 0 but still create the entry, which the exact comparison with `expected`
    // needs for kinds that pay nothing.
    const count = (what: string, { ok }: { ok: boolean }): void =>
      void (claimed[what] = (claimed[what] ?? 0) + Number(ok));
    // The second round repeats every claim, so a reward that pays twice makes its total too high.
    // In each round, tasks are claimed before chests.
    for (let finger = 0; finger < 2; finger++) {
      for (const list of LISTS) for (const { id } of tasksOf(gd, list)) count(list, claimTask(gd, list, id));
      for (const id of Object.keys(CHESTS) as ChestsId[])
        CHESTS[id].goals.forEach((_, chest) => count(`chests ${id}`, openTaskChest(gd, id, chest)));
      for (let day = 0; day < 7; day++) count('sign-in', claimSignIn(gd, day));
    }
  }

  /** Returns how many rewards of each kind can be claimed in the given number of days, weeks and carnival rounds. */
  expected(days: number, weeks: number, rounds: number): Record<string, number> {
    const size = (list: TaskListId): number => tasksOf(this.gd, list).length;
    // For 35 days, this gives 175 daily chests, 25 weekly chests and 35 sign-ins. The six chests
    // of the newcomer days and their tasks pay only once, however long the player stays.
    return {
      daily: days * size('daily'),
      weekly: weeks * size('weekly'),
      carnival: rounds * size('carnival'),
      ...Object.fromEntries(LISTS.slice(3).map((list, day) => [list, days > day ? size(list) : 0])),
      'chests daily': days * 5,
      'chests weekly': weeks * 5,
      'chests sixDays': 6,
      'sign-in': days,
    };
  }
}

it('in a month, every daily, weekly and carnival reward can be claimed exactly once per day, week or round, whether or not the game is closed at night', async () => {
  const player = new Player();
  await player.launch();
  for (let date = 1; date <= 35; date++) {
    player.doAllTasks();
    player.moveClock(1);
    // Every third night the game is closed and launched again; on the others it keeps running and
    // only begins a new day.
    if (date % 3) player.beginDayIfDue();
    else await player.launch();
  }
  // The first carnival round is already running. The others begin on 6, 16 and 26 March and on 5 April.
  expect(player.claimed).toEqual(player.expected(35, 5, 5));
});

it('moving the clock forward and back loses no rewards, and pays none twice', async () => {
  const player = new Player();
  await player.launch();
  for (let date = 1; date <= 6; date++) {
    player.doAllTasks();
    // Relative to the current day, the clock stands at 1, 0, 1, 0, -1 and 0, so the loop ends
    // where it began. The furthest day reached overall is the seventh, which is why seven days of
    // rewards are expected.
    for (const days of [1, -1, 1, -1, -1, 1]) {
      player.moveClock(days);
      await player.launch();
      player.doAllTasks();
    }
    player.moveClock(1);
    await player.launch();
  }
  player.doAllTasks();
  expect(player.claimed).toEqual(player.expected(7, 1, 2));
});
