import { nextWheel, spinWheel } from '../../center/actions/draws';
import type { GD } from '../../center/GD';
import { enums } from '../../configs';
import { Label, type Node } from '../../engine';
import { CELL, image, node } from '../../ui';
import { setBadge } from '../hud/top/badges';
import { cellMode, pre_commonGet } from '../rewards/pre_commonGet';
import { pop } from '../rewards/pop';
import { showRefusal } from '../shop/showRefusal';
import { clearCells, DrawScreen, drawScreen, stage } from './draws/drawScreen';

const PLACES = 16;
const SLOT_ANGLE = 360 / PLACES;
/** Of the cells' middles, and how large they are. */
const RADIUS = 265;
const SCALE = 0.64;
/** Rounds before it first stops; seconds for them, for the way to each further one, and of a rest there. */
const ROUNDS = 2;
const FIRST = 2.6;
const NEXT = 0.8;
const REST = 0.35;

/** The best of the wheel, in its middle. */
const MAIN_PRIZE_SCALE = 200 / CELL;

const placeAt = (angle: number): number => Math.round(angle / SLOT_ANGLE) % PLACES;

type Slot = ReturnType<GD['turnTableSlots']>[number];

/** A wheel whose hand slows down over what it gives: each place once, and after ten the next wheel. */
export class layer_turnTable extends DrawScreen {
  static readonly prefab = drawScreen(
    {
      name: 'layer_turnTable',
      event: 'turnTable',
      title: '幸运转盘',
      batch: '连抽5次',
      links: ['btn_task', 'btn_shop', 'btn_gift'],
    },
    [
      stage('n_stage', { w: 710, h: 710, maxScale: 1 }, [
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
  /** Degrees that the hand has turned, clockwise. */
  private angle = 0;
  private run: { from: number; way: number; seconds: number; passed: number; there(): void } | null = null;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_gift'), () => void (this.isBusy || this.gd.open('layer_turnTableGIft', 1)));
  }

  override start(): void {
    // The game was left after the last spin.
    nextWheel(this.gd);
    this.deal();
    super.start();
  }

  protected override refresh(): void {
    super.refresh();
    const { curDrawNum, freeGiftNum } = this.gd.netData.turnTableInfo;
    this.find('lab_drawNum', Label).text = `本盘 ${curDrawNum}/10`;
    setBadge(this.find('btn_gift'), freeGiftNum > 0);
  }

  /** The wheel as it stands in the record. */
  private deal(): void {
    clearCells(this.cells);
    const slots = this.gd.turnTableSlots();
    slots.forEach((slot, index) => {
      const angle = (index * SLOT_ANGLE * Math.PI) / 180;
      this.put(slot, SCALE, this.n_content).setPosition(RADIUS * Math.sin(angle), RADIUS * Math.cos(angle));
    });
    const best = slots.find(({ isBest }) => isBest);
    if (best) this.put(best, MAIN_PRIZE_SCALE, this.find('n_great'));
  }
  private put({ reward, isWon }: Slot, scale: number, ground: Node): Node {
    const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
    ground.addChild(cell.node);
    cell.shrink(scale);
    cell.needBindShowReward();
    cell.show({ ...reward }, cellMode.plain);
    if (isWon) this.cover(cell.node);
    this.cells.push(cell);
    return cell.node;
  }
  private cover(cell: Node): void {
    this.setNodeIsGray(cell, true);
    cell.opacity = 110;
  }

  protected override draw(): void {
    const spun = spinWheel(this.gd, this.isBatch);
    if (!spun.ok) {
      showRefusal(this, spun);
      return;
    }
    const { slots, won } = spun;
    this.refresh();
    this.perform(
      (done) => this.goTo(slots, 0, done),
      () => {
        this.run = null;
        this.point(slots[slots.length - 1] * SLOT_ANGLE);
      },
      won,
    );
  }

  /** Turns the hand to one place after the other. */
  private goTo(slots: readonly number[], i: number, done: () => void): void {
    if (i === slots.length) {
      done();
      return;
    }
    const way = (((slots[i] * SLOT_ANGLE - this.angle) % 360) + 360) % 360;
    this.run = {
      from: this.angle,
      way: way + 360 * (i ? 0 : ROUNDS),
      seconds: i ? NEXT : FIRST,
      passed: 0,
      there: () => {
        this.win(slots[i]);
        this.scheduleOnce(() => this.goTo(slots, i + 1, done), REST);
      },
    };
  }

  override update(dt: number): void {
    const { run } = this;
    if (!run) return;
    run.passed = Math.min(run.passed + dt, run.seconds);
    const left = 1 - run.passed / run.seconds;
    const before = placeAt(this.angle);
    this.point(run.from + run.way * (1 - left ** 3));
    if (placeAt(this.angle) !== before) this.gd.mgr_game.playAudio(enums.audioType.turnTable);
    if (left) return;
    this.run = null;
    run.there();
  }

  /** Lights the place that the hand points at. */
  private point(angle: number): void {
    this.angle = angle;
    this.img_hand.angle = -angle;
    this.n_choose.angle = -placeAt(angle) * SLOT_ANGLE;
    this.n_choose.opacity = 255;
  }
  private win(index: number): void {
    const cell = this.cells[index];
    cell.node.zIndex = 1;
    cell.img_select.opacity = 255;
    cell.shine();
    pop(cell.node, 1.5, SCALE);
  }

  protected override rest(): void {
    nextWheel(this.gd);
    this.n_choose.opacity = 0;
    this.deal();
    this.refresh();
  }

  protected override btn_close_cb(): void {
    if (!this.isBusy) clearCells(this.cells);
    super.btn_close_cb();
  }
}
