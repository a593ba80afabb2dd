/*
 * Shows one reward of a pass level and lets the player claim it. `show` stores which pass, track
 * and level the cell stands for, and `initDate` derives its state from the pass record. A claim
 * hands out the level's whole list, writes the record and then sends an event, on which the cells
 * derive their state anew. That is how the other things of the same level turn to claimed as well.
 */
import type { PassKind } from '../../../center/hub/passes';
import { rewardState as state } from '../../../center/record';
import { enums } from '../../../configs';
import { component, Label, Sprite } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { COLOR, image, label, node, sprite } from '../../../ui';
import { screenPictures } from '../../../ui/screen-pictures';
import { BaseView } from '../../host/baseView';
import { cellMode, pre_commonGet } from '../../rewards/pre_commonGet';

const PAPERS = screenPictures.pre_cardPassCheck.sp_equipBtn;
export const PASS_CELL = { w: 150, h: 186 };

/**
 * The numbers are passed on to `getPassCheckTypeReward` when a claim is recorded, so they aren't
 * just labels.
 */
export const track = { free: 0, paid: 1 } as const;
type Track = (typeof track)[keyof typeof track];

/** One thing of a small pass. A level's things on one track are claimed together, by a tap on any of them. */
export class pre_cardPassCheck extends BaseView {
  /**
   * The reward is the prefab of `pre_commonGet` under a new name, with its component added so that
   * `find` can return it. `n_unLock` is the padlock, which appears while the level is locked.
   */
  static readonly prefab = node('pre_cardPassCheck', PASS_CELL, [
    image('img_bg', PAPERS[0], PASS_CELL),
    { ...pre_commonGet.prefab, name: 'n_reward', y: 24, components: [component(pre_commonGet)] },
    node('n_mask', { ...PASS_CELL, opacity: 80 }, [], [sprite('dark')]),
    image('n_unLock', 'locked', { y: -62, scale: 0.9 }),
    node(
      'btn_get',
      { y: -64, w: 132, h: 48 },
      [label('lbl', '领 取', { style: 'count', y: 3 })],
      [sprite('small_green')],
    ),
    label('lab_desc', '', { style: 'count', size: 24, y: -64 }),
  ]);

  private readonly reward = this.find('n_reward', pre_commonGet);
  private readonly lab_desc = this.find('lab_desc', Label);
  private passType: Track = track.free;
  private activeType: PassKind = 0;
  private level = 0;
  private commoDtList: readonly CommonGetDt[] = [];
  private status: number = state.locked;
  /** False from the tap until nothing of the claim is open any more. */
  private isCanGet = true;

  /**
   * The whole cell reacts to taps, not just `btn_get`, which serves as a sign that the reward is
   * open.
   */
  override onLoad(): void {
    this.on('upDateCardPassReward', this.initDate);
    this.bindBtn(this.node, this.tapped);
  }

  /**
   * `reward` is the one thing this cell draws; `list` is everything the level gives on this track,
   * and is what a claim hands out.
   */
  show(of: Track, level: number, reward: CommonGetDt, list: readonly CommonGetDt[], kind: PassKind): void {
    this.passType = of;
    this.level = level;
    this.commoDtList = list;
    this.activeType = kind;
    this.isCanGet = true;
    // Kinds beyond the last picture reuse it: with three pictures, kind 3 gets index 2.
    this.find('img_bg', Sprite).picture = PAPERS[Math.min(kind, PAPERS.length - 1)];
    // Passes a copy, so that changing the fields of the shown reward leaves the caller's object
    // alone.
    this.reward.show({ ...reward }, cellMode.plain);
    this.initDate();
  }

  /** As the record has it. */
  private initDate(): void {
    const { level, isBuySpecial, getFreeList, getMoneyList } = this.gd.passRecord(this.activeType);
    const isPaid = this.passType === track.paid;
    const isClaimed = (isPaid ? getMoneyList : getFreeList).includes(this.level);
    this.status = state.open;
    // The order of the tests matters. A paid reward counts as unsold until the pass is bought,
    // even if its level is reached. After that the level decides: with the record at level 3, a
    // reward of level 5 is locked and one of level 3 is open unless it is in the claimed list.
    if (isPaid && !isBuySpecial) this.status = state.unsold;
    else if (level < this.level) this.status = state.locked;
    else if (isClaimed) this.status = state.claimed;

    const { status, lab_desc } = this;
    lab_desc.text = status === state.unsold ? '未激活' : status === state.claimed ? '已领取' : '';
    lab_desc.node.color = status === state.claimed ? COLOR.lime : COLOR.light;
    this.find('btn_get').active = status === state.open;
    this.find('n_unLock').active = status === state.locked;
    // Relies on the numeric order of the states: those below `open` are dimmed.
    this.find('n_mask').active = status < state.open;
  }

  /**
   * Unsold and claimed rewards ignore the tap.
   */
  private tapped(): void {
    if (this.status === state.locked) this.showTip(enums.tipStr.lockOfReward);
    if (this.status === state.open && this.isCanGet) this.claim();
  }

  /**
   * If the player already owns one thing in the list, nothing is handed out and the level stays
   * unclaimed.
   */
  private claim(): void {
    const { gd, activeType, passType, level, commoDtList } = this;
    // What comes only once keeps the others waiting, too.
    if (commoDtList.some((reward) => gd.gameTool.isOwnedReward(reward))) {
      this.showTip(enums.tipStr.cantGet);
      return;
    }
    // Set before the rewards are handed out, so a second tap in the meantime can't start another
    // claim.
    this.isCanGet = false;
    gd.gameTool.getCommonReward(
      commoDtList,
      () => {
        // The record must be written before the events, because `initDate` reads it as soon as
        // `upDateCardPassReward` arrives.
        gd.getPassCheckTypeReward(activeType, passType, level);
        gd.emit('upDatePassCheckRed');
        gd.emit('upDateCardPassReward');
      },
      () => (this.isCanGet = true),
    );
  }
}
