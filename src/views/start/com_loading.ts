import { Component, type Label, type Node, type ProgressBar } from '../../engine';

/** Number of steps from an empty to a full bar. During a task, the bar advances by one step per frame. */
const STEPS = 400;

/**
 * A progress bar for several tasks. It jumps forward when a task is done. During a task, it advances slowly, but never
 * past the end of that task.
 */
export class com_loading extends Component {
  private label: Label | null = null;
  private bar: ProgressBar | null = null;
  private light: Node | null = null;
  private funcTaskDone: (() => void) | null = null;
  private isStartLoad = false;
  /** Number of remaining tasks, and of all tasks. */
  private curTaskNum = 0;
  private maxTaskNum = 0;
  private position = 0;

  initUI(label: Label | null, bar: ProgressBar, light: Node | null, done: () => void): void {
    this.label = label;
    this.bar = bar;
    this.light = light;
    this.funcTaskDone = done;
    this.isStartLoad = false;
    this.curTaskNum = this.maxTaskNum = this.position = 0;
    this.reshowProgress(0);
  }

  addTask(n = 1): void {
    this.curTaskNum += n;
    this.maxTaskNum = this.curTaskNum;
  }

  /** Marks tasks as done. Tasks that are done before `startLoad` don't count towards the progress. */
  taskDone(n = 1): void {
    this.curTaskNum -= n;
    if (!this.isStartLoad) {
      this.maxTaskNum = this.curTaskNum;
      return;
    }
    this.position = ((this.maxTaskNum - this.curTaskNum) / this.maxTaskNum) * STEPS;
    this.reshowProgress(this.position / STEPS);
    this.checkDone();
  }

  startLoad(): void {
    this.isStartLoad = true;
    this.checkDone();
  }

  private checkDone(): void {
    if (this.curTaskNum >= 1) return;
    const done = this.funcTaskDone;
    this.funcTaskDone = null;
    done?.();
  }

  override update(): void {
    if (!this.isStartLoad || !this.maxTaskNum) return;
    const running = Math.min(this.maxTaskNum - this.curTaskNum + 1, this.maxTaskNum);
    if (this.position >= (running / this.maxTaskNum) * STEPS) return;
    this.reshowProgress(++this.position / STEPS);
  }

  private reshowProgress(progress: number): void {
    if (this.label) this.label.text = `${Math.floor(100 * progress)}%`;
    if (!this.bar) return;
    this.bar.progress = progress;
    if (this.light) this.light.x = this.bar.filledLength;
  }
}
