import { enums } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import { Books, numbersOf, PURSES } from './books';
import { Monkey } from './monkey';

/** Steps in the streets after which he closes the game: nobody buys or claims there. */
const LONGEST_OUT = 12;
const PLENTY = 5000;

/** Taps with one finger and with two, like somebody with wet hands, and keeps the books. */
export class Bookkeeper extends Monkey {
  steps = 0;
  readonly entries = { paid: 0, got: 0, promised: 0 };
  private books!: Books;
  private stepsOut = 0;
  protected override readonly pace = [0, 0, 0.05, 0.1, 0.4];
  /** Where a finger rests, and for how many steps more. */
  private resting = 0;

  async keep(steps: number): Promise<void> {
    await this.play(Infinity, () => this.steps >= steps);
  }

  protected override async launch(): Promise<void> {
    await super.launch();
    this.prosper();
    this.books = new Books(this.game.gd);
  }

  protected override async turn(): Promise<void> {
    this.steps++;
    this.books.read(this.game.texts());
    this.stepsOut = this.isOut ? this.stepsOut + 1 : 0;
    if (this.stepsOut > LONGEST_OUT) await this.leave();
    else await super.turn();
  }

  /** Who has nothing can lose nothing; and what is done can be claimed. */
  private prosper(): void {
    const { gd } = this.game;
    for (const type of PURSES) {
      if (gd.getTopValueNumByType(type) < PLENTY) gd.addTopValue(PLENTY, type);
    }
    const { dayTaskType, weekTaskType, sixDayTaskType } = enums;
    if (gd.netData.taskRecord.state === 1) gd.addTaskRecordNum(PLENTY);
    for (const task of numbersOf(dayTaskType)) gd.addTask(0, task, PLENTY);
    for (const task of numbersOf(weekTaskType)) gd.addTask(1, task, PLENTY);
    for (const task of numbersOf(sixDayTaskType)) gd.addSixDayTask(task, PLENTY);
  }

  protected override async press(node: Node): Promise<void> {
    const how = this.roll();
    if (how < 0.6) await super.press(node);
    else await this.pressWithTwo(node, this.choose(this.reach()), how);
  }

  /** One rests while the other taps, and leaves before it, with it or much later. */
  private async pressWithTwo(first: Node, second: Node, how: number): Promise<void> {
    const { game } = this;
    const [a, b] = [first, second].map((node) => game.spot(node));
    input.down(3, a.x, a.y);
    if (how < 0.8) await this.pass(0.05);
    input.down(1, b.x, b.y);
    if (how < 0.7) await this.pass(0.05);
    input.up(1, b.x, b.y);
    if (how < 0.75) this.resting = 1 + Math.floor(this.roll() * 4);
    else input.up(3, a.x, a.y);
  }

  protected override check(): void {
    if (this.resting && !--this.resting) input.up(3);
    super.check();
    const fault = this.books.check();
    for (const name of ['paid', 'got', 'promised'] as const) {
      this.entries[name] += this.books.entries[name];
      this.books.entries[name] = 0;
    }
    if (fault) throw new Error(fault);
  }
}
