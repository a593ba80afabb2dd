import { enums } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import { Books, numbersOf, COUNTED_TYPES } from './books';
import { Monkey } from './monkey';

/** The bookkeeper reopens the game after this many steps outside the camp, where there is nothing to buy or claim. */
const MAX_STEPS_OUT = 12;
const FULL_PURSE = 5000;

/** Taps at random with one or two fingers, and checks all balances with `Books`. */
export class Bookkeeper extends Monkey {
  steps = 0;
  readonly transactionCounts = { paid: 0, got: 0, promised: 0 };
  private books!: Books;
  private stepsOut = 0;
  protected override readonly pauses = [0, 0, 0.05, 0.1, 0.4];
  /** Number of steps for which the first finger of a two-finger tap stays down, including the current step. */
  private resting = 0;

  async playSteps(steps: number): Promise<void> {
    await this.play(Infinity, () => this.steps >= steps);
  }

  protected override async launch(): Promise<void> {
    await super.launch();
    this.fillPurses();
    this.books = new Books(this.game.gd);
  }

  protected override async step(): Promise<void> {
    this.steps++;
    this.books.readTexts(this.game.texts());
    this.stepsOut = this.isOutsideCamp ? this.stepsOut + 1 : 0;
    if (this.stepsOut > MAX_STEPS_OUT) await this.reopenGame();
    else await super.step();
  }

  /** Tops up low balances and completes tasks, so that there is always something to buy and claim. */
  private fillPurses(): void {
    const { gd } = this.game;
    for (const type of COUNTED_TYPES) {
      if (gd.getTopValueNumByType(type) < FULL_PURSE) gd.addTopValue(FULL_PURSE, type);
    }
    const { dayTaskType, weekTaskType, sixDayTaskType } = enums;
    if (gd.netData.taskRecord.state === 1) gd.addTaskRecordNum(FULL_PURSE);
    for (const task of numbersOf(dayTaskType)) gd.addTask(0, task, FULL_PURSE);
    for (const task of numbersOf(weekTaskType)) gd.addTask(1, task, FULL_PURSE);
    for (const task of numbersOf(sixDayTaskType)) gd.addSixDayTask(task, FULL_PURSE);
  }

  protected override async press(node: Node): Promise<void> {
    const roll = this.random();
    if (roll < 0.6) await super.press(node);
    else await this.pressWithTwo(node, this.choose(this.reachableNodes()), roll);
  }

  /**
   * Holds one finger on `held` while another taps `tapped`. Lifts the first finger immediately afterwards or some steps
   * later, depending on `roll`.
   */
  private async pressWithTwo(held: Node, tapped: Node, roll: number): Promise<void> {
    const { game } = this;
    const [a, b] = [held, tapped].map((node) => game.screenPosition(node));
    input.down(3, a.x, a.y);
    if (roll < 0.8) await this.wait(0.05);
    input.down(1, b.x, b.y);
    if (roll < 0.7) await this.wait(0.05);
    input.up(1, b.x, b.y);
    if (roll < 0.75) this.resting = 1 + Math.floor(this.random() * 4);
    else input.up(3, a.x, a.y);
  }

  protected override check(): void {
    if (this.resting && !--this.resting) input.up(3);
    super.check();
    const fault = this.books.check();
    for (const name of ['paid', 'got', 'promised'] as const) {
      this.transactionCounts[name] += this.books.transactionCounts[name];
      this.books.transactionCounts[name] = 0;
    }
    if (fault) throw new Error(fault);
  }
}
