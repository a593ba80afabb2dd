/*
 * Draws one card of the gift chain and passes taps to the callback of whoever shows it; it neither
 * claims nor pays. `show` stores the step and then calls `refresh`, which compares the step's
 * number with the number of steps taken so far. When only the saved progress changes, `refresh`
 * alone is enough.
 */
import type { SnakeGiftStep } from '../../center/gameMgr/offers';
import { parseReward } from '../../center/gameTool/rewards';
import { Label } from '../../engine';
import { button, card, CELL, COLOR, image, label, row, setAvailableLook, setButtonText } from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { CellRow } from '../rewards/cellRow';

/** One step of the daily chain of gifts. */
export class pre_snakeGift extends BaseView {
  static readonly prefab = card('pre_snakeGift', { w: 300, h: 240 }, [
    label('lbl_step', '', { style: 'note', x: -132, y: 93, align: 'left' }),
    row('n_reward', [], { h: CELL, gap: 6, y: 20, scale: 0.78 }),
    button('btn_get', '', { size: 'small', w: 220, y: -74, badge: true }),
    image('n_lock', 'locked', { x: 122, y: 92 }),
    image('n_gou', 'img/ui/img_dagou', { y: -72, scale: 1.4 }),
  ]);

  private readonly cells = new CellRow(this, this.find('n_reward'));
  private readonly btn_get = this.find('btn_get');
  /**
   * Set by `show`, which must run before `refresh`, or there is no step to read.
   */
  step!: SnakeGiftStep;

  show(step: SnakeGiftStep, onTap: () => void): void {
    this.step = step;
    this.find('lbl_step', Label).text = `第${step.num}格`;
    this.cells.show(step.reward.map(parseReward));
    // `show` can run again on the same card, so the previous callback is removed before the new
    // one is bound.
    this.clearBindBtn(this.btn_get);
    this.bindBtn(this.btn_get, onTap);
    this.refresh();
  }

  /** Shows whether the step has been claimed, is the next one, or is locked. */
  refresh(): void {
    const { getNum, buyGiftIdList } = this.gd.netData.snakeGiftInfo;
    const { num, price, id } = this.step;
    // If `getNum` is 3, step 3 is taken, step 4 is next and step 5 is locked.
    const isTaken = getNum >= num;
    const isNext = getNum + 1 === num;
    // A step that has been paid for but not yet taken also counts as free, so its button no longer
    // shows a price.
    const isFree = !price || buyGiftIdList.includes(id);
    this.node.color = isTaken ? COLOR.muted : isNext ? COLOR.sunny : COLOR.card;
    this.find('n_gou').active = isTaken;
    this.find('n_lock').active = !isTaken && !isNext;
    this.btn_get.active = !isTaken;
    // Prices are in hundredths: 600 is shown as 6元.
    setButtonText(this.btn_get, isFree ? '免费' : `${price / 100}元`, 'green');
    setAvailableLook(this.btn_get, isNext);
    // A next step that still has to be paid for looks available but gets no badge.
    showButtonBadge(this.btn_get, isNext && isFree);
  }

  clear(): void {
    this.cells.clear();
  }
}
