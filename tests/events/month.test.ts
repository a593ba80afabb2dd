import { expect, it } from 'vitest';
import { claimSignIn, claimTask, openTaskChest } from '../../src/center/actions/tasks';
import { CHESTS, tasksOf, type ChestsId, type TaskListId } from '../../src/center/events/taskLists';
import type { GD } from '../../src/center/GD';
import { DAY } from '../../src/center/record';
import { enums } from '../../src/configs';
import { files, FakeDevice } from '../center/fakeDevice';
import { tableFiles } from '../center/tables';

const { carnivalTaskType, sixDayTaskType } = enums;
const json = Object.fromEntries(Object.keys(tableFiles).map((name) => [`Tables/${name}`, `${name}.json`]));
files['async/index.json'] = { pages: [], frames: {}, skeletons: {}, audio: {}, json };
for (const [name, table] of Object.entries(tableFiles)) files[`async/${name}.json`] = table;

const LISTS: readonly TaskListId[] = ['daily', 'weekly', 'carnival', 'day1', 'day2', 'day3', 'day4', 'day5', 'day6'];

/** One life: what could be claimed in it, and how often. */
class Life {
  private readonly device = new FakeDevice();
  private gd!: GD;
  readonly taken: Record<string, number> = {};

  constructor() {
    this.device.now = Date.parse('2026-03-02T12:00+08:00');
  }

  async launch(): Promise<void> {
    this.gd?.writeLocalSave();
    this.gd = await this.device.launch();
    this.gd.doneAllGuide();
    this.gd.countLogin();
  }

  /** Somewhat later, by the phone's clock. */
  turn(days: number): void {
    this.device.now += days * DAY;
  }
  renew(): void {
    this.gd.renewDay();
  }

  /** Does all that any task asks for, and takes everything with two fingers. */
  live(): void {
    const { gd, taken } = this;
    const { mgr_table } = gd;
    for (const { id } of Object.values(mgr_table.getT_dayTaskConfig())) gd.addTask(0, id, 1e4);
    for (const { id } of Object.values(mgr_table.getT_weekTaskConfig())) gd.addTask(1, id, 1e4);
    for (const counter of Object.values(sixDayTaskType)) gd.addSixDayTask(counter, 1e6);
    for (const type of Object.values(carnivalTaskType)) gd.addCarnivalTask(type, 1e4);
    const note = (what: string, { ok }: { ok: boolean }): void => void (taken[what] = (taken[what] ?? 0) + Number(ok));
    for (let finger = 0; finger < 2; finger++) {
      for (const list of LISTS) for (const { id } of tasksOf(gd, list)) note(list, claimTask(gd, list, id));
      for (const id of Object.keys(CHESTS) as ChestsId[])
        CHESTS[id].goals.forEach((_, chest) => note(`chests ${id}`, openTaskChest(gd, id, chest)));
      for (let day = 0; day < 7; day++) note('sign-in', claimSignIn(gd, day));
    }
  }

  /** What so many dates bring, in so many weeks and rounds of the carnival. */
  expected(dates: number, weeks: number, rounds: number): Record<string, number> {
    const size = (list: TaskListId): number => tasksOf(this.gd, list).length;
    return {
      daily: dates * size('daily'),
      weekly: weeks * size('weekly'),
      carnival: rounds * size('carnival'),
      ...Object.fromEntries(LISTS.slice(3).map((list, day) => [list, dates > day ? size(list) : 0])),
      'chests daily': dates * 5,
      'chests weekly': weeks * 5,
      'chests sixDays': 6,
      'sign-in': dates,
    };
  }
}

it('a month brings everything once: by the day, the week and ten days, be the game closed at night or not', async () => {
  const life = new Life();
  await life.launch();
  for (let date = 1; date <= 35; date++) {
    life.live();
    life.turn(1);
    if (date % 3) life.renew();
    else await life.launch();
  }
  // The carnival's rounds begin on 5, 15 and 25 March, and on 4 April.
  expect(life.taken).toEqual(life.expected(35, 5, 5));
});

it('a clock that is put forward and back again loses nothing and doubles nothing', async () => {
  const life = new Life();
  await life.launch();
  for (let date = 1; date <= 6; date++) {
    life.live();
    for (const days of [1, -1, 1, -1, -1, 1]) {
      life.turn(days);
      await life.launch();
      life.live();
    }
    life.turn(1);
    await life.launch();
  }
  life.live();
  expect(life.taken).toEqual(life.expected(7, 1, 2));
});
