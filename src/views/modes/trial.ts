import { bestScore, NO_SCORE, SIDE_MODES } from '../../center/sorties/sideModes';
import { sweep } from '../../center/sorties/sweep';
import { nextTier, type Tier } from '../../center/sorties/rewards';
import { parseReward } from '../../center/gameTool/rewards';
import { enums, type GameMode } from '../../configs';
import { input, Label, type NodeSpec } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import {
  button,
  column,
  countdown,
  footer,
  HEADER,
  label,
  list,
  roundButton,
  screen,
  section,
  setButtonTone,
} from '../../ui';
import { startCountdown } from '../host/countdown';
import { RequestGuard } from '../host/requestGuard';
import { BossStage, bossStage, STRETCH_STAGE } from './bossStage';
import { offerFuelOrShowFailure, LevelView, rewardList } from './levelView';

const { tipStr } = enums;

const FOOTER_HEIGHT = 178;
/** Seconds after which the player is asked to wait if the service hasn't answered. */
const WAIT_TIP_DELAY = 1;

/** A boss on a stage, the rewards for damage, and the buttons to fight or sweep. */
export const trialScreen = (name: string, title: string, onStage: readonly NodeSpec[]): NodeSpec =>
  screen({ name, title }, [
    list('n_page', { w: 720, top: HEADER, bottom: FOOTER_HEIGHT, gap: 16, pad: 18, fillHeight: STRETCH_STAGE }, [
      countdown('lbl_roundTime'),
      bossStage('img/item/img_item_52', onStage),
      column('n_pays', [section('lbl_next', ' '), rewardList('n_rewards')]),
    ]),
    footer('n_foot', FOOTER_HEIGHT, [
      label('lbl_tries', '', { style: 'light', y: 58, w: 600 }),
      button('btn_quick', '扫荡', { tone: 'green', x: -176, y: -22, w: 260, h: 104 }),
      button('btn_play', '开始游戏', { x: 146, y: -22, w: 340, h: 104 }),
    ]),
    roundButton('btn_ruler', 'help', { right: 16, top: 46, zIndex: 1 }),
  ]);

/** Base class of the trials: fights against a boss in which the reward depends on the damage dealt. */
export abstract class TrialView extends LevelView {
  protected abstract readonly mode: GameMode;
  /** Page of `layer_normalRuler` that explains the trial. */
  protected abstract readonly rulesPage: number;
  /** Text before the number of remaining attempts. */
  protected abstract readonly attemptsLabel: string;
  protected readonly requests = new RequestGuard(this);
  /** Number of the last tap, so that late answers to earlier taps can be ignored. */
  private lastTap = 0;

  protected abstract boss(): number;
  /** Whether the trial is open. Some trials are open only for a season. */
  protected isOpen(): boolean {
    return true;
  }
  protected abstract timeLeft(): string;
  protected abstract tiers(): readonly Tier[];
  /** Requests the current boss from the service. Calls `then` if that boss is already on the screen. */
  protected abstract fetchBoss(then: () => void): void;

  override onLoad(): void {
    this.bindEvents();
    input.multiTouch = false;
    this.on('onUpdateBossTestNum', this.showNumbers);
    this.on('onUpdateDayTime', this.showNumbers);
    this.bindBtn(this.find('btn_play'), this.btn_play_cb);
    this.bindBtn(this.find('btn_quick'), this.btn_quick_cb);
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', this.rulesPage));
  }

  override start(): void {
    startCountdown(this.find('lbl_roundTime', Label), () => this.timeLeft());
    this.showInfo();
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  protected showInfo(): void {
    this.find('n_stage', BossStage).show(this.boss());
    this.showNumbers();
  }

  private showNumbers(): void {
    const { gd, mode } = this;
    const best = bestScore(gd, mode);
    this.find('lbl_rankScore', Label).text = `x${getBigNumString(best)}`;
    const left = SIDE_MODES[mode]!.attempts!.left(gd);
    this.find('lbl_tries', Label).text = `${this.attemptsLabel}${left}`;
    const canFight = left && this.isOpen();
    setButtonTone(this.find('btn_play'), canFight ? 'amber' : 'grey');
    setButtonTone(this.find('btn_quick'), canFight && !SIDE_MODES[mode]!.sweep!.whyLocked!(gd) ? 'green' : 'grey');
    const [damage, ...rewards] = nextTier(this.tiers(), best);
    this.find('lbl_next', Label).text = `伤害达到${getBigNumString(Number(damage))}可得`;
    this.find('n_rewards').findDeep('n_content')!.destroyAllChildren();
    this.showRewards('n_rewards', rewards.map(parseReward));
  }

  private fetchForLastTap(then: () => void): void {
    const tap = ++this.lastTap;
    this.unschedule(this.showWaitTip);
    this.scheduleOnce(this.showWaitTip, WAIT_TIP_DELAY);
    this.fetchBoss(() => {
      if (tap !== this.lastTap) return;
      this.unschedule(this.showWaitTip);
      then();
    });
  }
  private readonly showWaitTip = (): void => this.showTip(tipStr.waitNetwork);

  /** Explains why the requested action isn't possible now. */
  protected refuse(reason: string): void {
    this.unschedule(this.showWaitTip);
    this.requests.resetNetSend();
    this.showTip(reason);
  }

  private btn_play_cb(): void {
    const { gd, mode } = this;
    this.fetchForLastTap(() => {
      const { attempts, teamId, whyLocked } = SIDE_MODES[mode]!;
      const lockReason = whyLocked?.(gd, 0);
      if (lockReason) this.showTip(lockReason);
      else if (attempts!.left(gd)) gd.open('layer_roleFollow', teamId!, () => this.goOut(mode));
      else this.showTip(tipStr.challengeNotEnough);
    });
  }

  private btn_quick_cb(): void {
    const { gd, mode, requests } = this;
    requests.ifFree(() => {
      if (bestScore(gd, mode)) requests.ask((answered) => this.fetchForLastTap(() => this.sweep(answered)));
      else this.showTip(NO_SCORE);
    });
  }
  private sweep(answered: (then: () => void) => void): void {
    const { gd, mode } = this;
    const result = sweep(gd, mode, ({ reportStatus, granted }) => {
      gd.gameTool.showRewards(granted);
      if (reportStatus === 'noResponse') gd.mgr_res.showTip(tipStr.rewardsLater);
      answered(() => this.refresh());
    });
    if (!result.ok) answered(() => offerFuelOrShowFailure(this, result));
  }

  /** Called after a sweep. */
  protected refresh(): void {
    this.showInfo();
  }

  protected override leave(): void {
    this.requests.ifFree(() => this.closeSelf());
  }
}
