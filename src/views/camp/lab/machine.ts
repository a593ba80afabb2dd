/*
 * Runs the draws of the lab as a chain of timed steps. A tap sets the length of the run and starts
 * the animation. When that ends, the draw itself is made and its card shown, and a second later
 * the run goes on to the next draw or ends. The flags and the two counters below carry the run
 * from step to step. An automatic run that is cut short by leaving is handed to
 * `BackgroundResearch` through two fields of `mgr_game` and the event `onInstituteGachaPlay`, and
 * `start` cancels that background run again.
 */
import {
  canResearch,
  researchCard,
  researchAndCountForTasks,
  popCardsFoundWhileAway,
} from '../../../center/actions/camp';
import { defines, enums } from '../../../configs';
import { component, Label, Skeleton, Sprite, tween, type NodeSpec } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { button, countdown, image, label, node, pill, checkbox } from '../../../ui';
import { BaseView } from '../../host/baseView';

const { commonType, tipStr, topValueType } = enums;

/** Duration of a draw at animation speed 1, and time for which its result is shown, in seconds. */
const RESEARCH_TIME = defines.instituteSpeed - 1;
/**
 * `BackgroundResearch` waits `(instituteSpeed - 1) / spineSpeed + 1` seconds per draw, which is
 * the animation time plus this one second. Changing this value alone makes the two paces differ.
 */
const RESULT_TIME = 1;
const NO_TIME = '00:00:00';
const MAX_SHOWN = 999;
const DNA_FRAME = 4;

/**
 * The research machine, which draws cards in exchange for serum. The player taps for each draw, or lets the machine
 * continue automatically until the serum runs out or the daily limit is reached.
 */
export class Machine extends BaseView {
  private readonly figure = this.find('sp_lab', Skeleton);
  private readonly n_result = this.find('n_result');
  private readonly img_auto = this.find('btn_auto').getChildByName('img_gou')!;

  isPlaying = false;
  /**
   * Also picks the length of the next run, so it has to be set before `btn_gacha_cb` is called.
   */
  isAuto = false;
  /** Number of completed draws in this run, and its total number of draws. */
  private curShowIndex = 0;
  private maxShowIndex = 0;
  /** Whether the player has tapped for another draw while the last result was still visible. */
  private wantsNext = false;
  /** Whether automatic research is available. The player buys it for a limited time. */
  private isShowAutoTime = false;

  override onLoad(): void {
    this.bindBtn(this.find('btn_gacha'), this.btn_gacha_cb);
    this.bindBtn(this.find('btn_auto'), this.btn_auto_cb);
    this.on('onMainTime', this.initTime);
    this.initTime();
  }

  override start(): void {
    const { gd, figure } = this;
    gd.mgr_res.getSpineByCb(
      'labResearch',
      (data) => {
        // The skeleton can arrive after the view has been closed, hence the check of `valid`.
        if (data && this.valid) figure.data = data;
      },
      'ui/',
    );
    // Stop background research while the player is in the lab.
    gd.mgr_game.instituteGachaNum = 0;
    // Setting the count to 0 does not stop a timer that is already scheduled. The handler of this
    // event unschedules it, and then returns because no draws remain.
    this.emit('onInstituteGachaPlay');
    this.updatePower();
    this.schedule(this.updatePower, 1);
  }

  /** Called when the player leaves the lab. Only an automatic run continues. */
  continueInBackground(): void {
    if (!this.isPlaying || !this.isAuto) return;
    const { mgr_game } = this.gd;
    // A draw whose card is not yet revealed is still missing from `curShowIndex`, so it is handed
    // over too. Leaving during the third animation of a run of 10 gives 10 - 2 = 8 draws.
    mgr_game.instituteGachaNum = this.maxShowIndex - this.curShowIndex;
    // True if no draw of the run is complete. The first background draw then uses
    // `researchAndCountForTasks`, so that the run is counted once, here or there.
    mgr_game.isResearchSeriesStart = !this.curShowIndex;
    this.emit('onInstituteGachaPlay');
  }

  // Serum

  private updatePower(): void {
    this.showPower();
    this.gd.recoverInstitutePower(() => this.valid && this.showPower());
  }

  private showPower(): void {
    const { gd } = this;
    const { institutePower } = gd.netData;
    // 999 is shown as it is, 1000 as `999+`.
    const held = institutePower > MAX_SHOWN ? `${MAX_SHOWN}+` : institutePower;
    this.find('lbl_power', Label).text = `${held}/${gd.getMaxInstitutePower()}`;
  }

  // Draws

  private btn_gacha_cb(): void {
    const { gd } = this;
    // During a manual draw, a tap on the visible result is remembered until `showNext`. A tap
    // during the animation only gets the tip below.
    if (this.isPlaying && !this.isAuto && this.n_result.active) {
      this.wantsNext = true;
      return;
    }
    if (this.isPlaying) return this.showTip(tipStr.instituteGachaIng);
    const allowed = canResearch(gd);
    if (!allowed.ok) return this.showTip(allowed.why);
    this.isPlaying = true;
    this.curShowIndex = 0;
    // Fixed at the start of the run. If a draw cost 10, a stock of 25 would give 2 draws, and
    // serum recovered meanwhile would not add more.
    this.maxShowIndex = this.isAuto ? Math.floor(gd.netData.institutePower / defines.costInstitutePower) : 1;
    this.showCardGacha();
  }

  private showCardGacha(): void {
    const { spineSpeed } = this.gd.labRow()!;
    this.n_result.active = false;
    this.figure.timeScale = spineSpeed;
    this.figure.play('animation');
    this.scheduleOnce(this.reveal, RESEARCH_TIME / spineSpeed);
  }

  private reveal(): void {
    const { gd } = this;
    // Only the first draw of a run, at index 0, is counted for tasks.
    const result = this.curShowIndex ? researchCard(gd) : researchAndCountForTasks(gd);
    if (result.ok) this.showResult(result.card);
    this.curShowIndex++;
    if (gd.isResearchLimitReached()) {
      // Ends the run at the next `showNext`, since the number of completed draws can't be below 0.
      // The card just drawn stays visible for its full time.
      this.maxShowIndex = 0;
      this.showTip(tipStr.instituteGachaMax);
    }
    this.showPower();
    this.scheduleOnce(this.showNext, RESULT_TIME);
  }

  private showNext(): void {
    if (this.curShowIndex < this.maxShowIndex) {
      this.showCardGacha();
      return;
    }
    // Has to be reset before the call of `btn_gacha_cb` below. Otherwise that call would take the
    // branch for a tap on a visible result, and just set `wantsNext` again.
    this.isPlaying = false;
    this.setAuto(false);
    popCardsFoundWhileAway(this.gd);
    if (!this.wantsNext) return;
    this.wantsNext = false;
    this.btn_gacha_cb();
  }

  private showResult({ cType, cId, cNum }: CommonGetDt): void {
    const { gd, n_result } = this;
    const { gameTool } = gd;
    const icon = this.find('img_icon', Sprite);
    const frame = this.find('img_frame', Sprite);
    // There are three kinds of result: an item without a card row, a whole card, and a number of
    // pieces for a card. Only a whole card shows its name and level 1, without a frame. The others
    // show their amount, such as `x5`.
    const card = cType === commonType.item ? null : gd.mgr_table.getT_cardConfig()[cId];
    const isNew = cType === commonType.zombCard;
    icon.frame = null;
    frame.node.active = !isNew;
    if (!card) gameTool.getImgByMaterial(cId, icon);
    else if (isNew) gameTool.getZombCardImg(card.icon, icon);
    else gameTool.getZombCardSPImg(card.icon, icon);
    // A card of quality 1 gets frame 3.
    if (!isNew) gameTool.getFrameImg_ui(card ? card.quality + 2 : DNA_FRAME, frame);
    this.find('lbl_name', Label).text = isNew ? card!.name : `x${cNum}`;
    this.find('lbl_level', Label).text = isNew ? '1' : '';
    n_result.active = true;
    n_result.scale = 0.4;
    tween(n_result).to(0.18, { scale: 1.1 }).to(0.1, { scale: 1 }).start();
  }

  // Automatic run

  private btn_auto_cb(): void {
    const { gd, isAuto, isPlaying } = this;
    if (!this.isShowAutoTime) return this.showTip(tipStr.toBuyTXZ);
    if (isPlaying && !isAuto) return this.showTip(tipStr.instituteGachaIng);
    if (!gd.hasSerum()) return this.showTip(tipStr.institutePowerNotEnough);
    // Comes first because `btn_gacha_cb` reads `isAuto`. Switching off does not interrupt the
    // current draw: with a maximum of 0, the run ends after its result.
    this.setAuto(!isAuto);
    if (this.isAuto) this.btn_gacha_cb();
    else this.maxShowIndex = 0;
  }

  private setAuto(isAuto: boolean): void {
    this.isAuto = isAuto;
    this.img_auto.opacity = isAuto ? 255 : 0;
  }

  private initTime(): void {
    const left = this.gd.autoTime();
    // `autoTime` returns a formatted text, so the end of the purchased time is recognized by
    // comparing it with the zero time.
    this.isShowAutoTime = left !== NO_TIME;
    this.find('n_lbl_autoTime').active = this.isShowAutoTime;
    this.find('lbl_autoTime', Label).text = this.isShowAutoTime ? left : '';
  }
}

/** The machine, with its controls below. */
export const machine: NodeSpec = node(
  'n_machine',
  {},
  [
    node('sp_lab', { y: -40 }, [], [component(Skeleton)]),
    node('n_result', { y: 10, active: false }, [
      image('img_frame', null),
      image('img_icon', null),
      label('lbl_level', '', { style: 'outlined', x: -66, y: 84 }),
      label('lbl_name', '', { style: 'big', size: 34, y: -126 }),
    ]),
    node('n_drive', { bottom: 262, h: 104 }, [
      checkbox('btn_auto', '自动研究', { x: -310 }),
      countdown('lbl_autoTime', '', { x: -250, y: 62 }),
      button('btn_gacha', '研究', {
        size: 'large',
        price: { icon: `img/item/img_item_${topValueType.institutePower}`, text: defines.costInstitutePower },
      }),
      pill('lbl_power', `img/item/img_item_${topValueType.institutePower}`, { x: 256, w: 172 }),
    ]),
  ],
  [component(Machine)],
);
