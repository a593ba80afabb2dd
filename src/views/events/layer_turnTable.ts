import { replaceUsedWheel, spinWheel } from '../../center/actions/draws';
import type { GD } from '../../center/GD';
import { enums } from '../../configs';
import { Label, type Node } from '../../engine';
import { CELL, image, node } from '../../ui';
import { showButtonBadge } from '../hud/top/badges';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';
import { popScale } from '../rewards/popScale';
import { showFailure } from '../shop/showFailure';
import { clearCells, EventDrawScreen, eventDrawScreen, fittedArea } from './draws/eventDrawScreen';

const SLOTS = 16;
const SLOT_ANGLE = 360 / SLOTS;
/** Radius of the circle on which the rewards are arranged. */
const RADIUS = 265;
const CELL_SCALE = 0.64;
/** Number of additional full turns before the hand stops on the first reward. */
const ROUNDS = 2;
/** Durations in seconds: the first spin, every further spin, and the pause after each spin. */
const FIRST_SPIN_TIME = 2.6;
const NEXT_SPIN_TIME = 0.8;
const PAUSE_TIME = 0.35;

/** Scale of the best reward's copy in the middle of the wheel. */
const MAIN_PRIZE_SCALE = 200 / CELL;

const slotAt = (angle: number): number => Math.round(angle / SLOT_ANGLE) % SLOTS;

type Slot = ReturnType<GD['turnTableSlots']>[number];

/**
 * A wheel of rewards with a hand that slows down and stops on the drawn one. Each reward can be won only once, and the
 * wheel is replaced after ten draws.
 */
export class layer_turnTable extends EventDrawScreen {
  static readonly prefab = eventDrawScreen(
    {
      name: 'layer_turnTable',
      event: 'turnTable',
      title: '幸运转盘',
      batch: '连抽5次',
      links: ['btn_task', 'btn_shop', 'btn_gift'],
    },
    [
      fittedArea('n_stage', { w: 710, h: 710, maxScale: 1 }, [
        image('img_wheel', 'img/screens/wheel'),
        node('n_choose', { opacity: 0 }, [image('img', 'img/screens/wheel_light', { y: 264 })]),
        node('n_content'),
        image('img_hand', 'img/screens/wheel_hand'),
        node('n_great'),
      ]),
    ],
  );

  protected readonly event = 'turnTable';
  private readonly n_content = this.find('n_content');
  private readonly n_choose = this.find('n_choose');
  private readonly img_hand = this.find('img_hand');
  private readonly cells: pre_commonGet[] = [];
  /** Current angle of the hand, clockwise in degrees. */
  private angle = 0;
  private spin: { from: number; distance: number; seconds: number; elapsed: number; onArrive(): void } | null = null;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(
      this.find('btn_gift'),
      () => void (this.isBusy || this.gd.open('layer_turnTableGIft', enums.eventGifts.turntable)),
    );
  }

  override start(): void {
    // The player may have closed the game after the wheel's last draw, but before it was replaced.
    replaceUsedWheel(this.gd);
    this.showSlots();
    super.start();
  }

  protected override refresh(): void {
    super.refresh();
    const { curDrawNum, freeGiftNum } = this.gd.netData.turnTableInfo;
    this.find('lab_drawNum', Label).text = `本盘 ${curDrawNum}/10`;
    showButtonBadge(this.find('btn_gift'), freeGiftNum > 0);
  }

  /** Shows the saved state of the wheel. */
  private showSlots(): void {
    clearCells(this.cells);
    const slots = this.gd.turnTableSlots();
    slots.forEach((slot, index) => {
      const angle = (index * SLOT_ANGLE * Math.PI) / 180;
      this.addCell(slot, CELL_SCALE, this.n_content).setPosition(RADIUS * Math.sin(angle), RADIUS * Math.cos(angle));
    });
    const best = slots.find(({ isBest }) => isBest);
    if (best) this.addCell(best, MAIN_PRIZE_SCALE, this.find('n_great'));
  }
  private addCell({ reward, isWon }: Slot, scale: number, parent: Node): Node {
    const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
    parent.addChild(cell.node);
    cell.setScale(scale);
    cell.needBindShowReward();
    cell.show({ ...reward }, cellMode.plain);
    if (isWon) this.markWon(cell.node);
    this.cells.push(cell);
    return cell.node;
  }
  private markWon(cell: Node): void {
    this.setNodeIsGray(cell, true);
    cell.opacity = 110;
  }

  protected override draw(): void {
    const result = spinWheel(this.gd, this.isBatch);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    const { slots, won } = result;
    this.refresh();
    this.playDraw(
      (done) => this.spinTo(slots, 0, done),
      () => {
        this.spin = null;
        this.turnHandTo(slots[slots.length - 1] * SLOT_ANGLE);
      },
      won,
    );
  }

  /** Turns the hand to the drawn slots one after another, starting with `slots[i]`. */
  private spinTo(slots: readonly number[], i: number, done: () => void): void {
    if (i === slots.length) {
      done();
      return;
    }
    const distance = (((slots[i] * SLOT_ANGLE - this.angle) % 360) + 360) % 360;
    this.spin = {
      from: this.angle,
      distance: distance + 360 * (i ? 0 : ROUNDS),
      seconds: i ? NEXT_SPIN_TIME : FIRST_SPIN_TIME,
      elapsed: 0,
      onArrive: () => {
        this.highlightSlot(slots[i]);
        this.scheduleOnce(() => this.spinTo(slots, i + 1, done), PAUSE_TIME);
      },
    };
  }

  override update(dt: number): void {
    const { spin } = this;
    if (!spin) return;
    spin.elapsed = Math.min(spin.elapsed + dt, spin.seconds);
    const remaining = 1 - spin.elapsed / spin.seconds;
    const before = slotAt(this.angle);
    this.turnHandTo(spin.from + spin.distance * (1 - remaining ** 3));
    if (slotAt(this.angle) !== before) this.gd.mgr_game.playAudio(enums.audioType.turnTable);
    if (remaining) return;
    this.spin = null;
    spin.onArrive();
  }

  /** Turns the hand, and lights up the slot that it points to. */
  private turnHandTo(angle: number): void {
    this.angle = angle;
    this.img_hand.angle = -angle;
    this.n_choose.angle = -slotAt(angle) * SLOT_ANGLE;
    this.n_choose.opacity = 255;
  }
  private highlightSlot(index: number): void {
    const cell = this.cells[index];
    cell.node.zIndex = 1;
    cell.img_select.opacity = 255;
    cell.shine();
    popScale(cell.node, 1.5, CELL_SCALE);
  }

  protected override onRewardsSeen(): void {
    replaceUsedWheel(this.gd);
    this.n_choose.opacity = 0;
    this.showSlots();
    this.refresh();
  }

  protected override btn_close_cb(): void {
    if (!this.isBusy) clearCells(this.cells);
    super.btn_close_cb();
  }
}
