/*
 * Runs the spring trial on top of TrialView, with a life bar for the boss that all players share.
 * The boss's state comes from fetchBosses through refresh, which serves two cases: a plain redraw
 * on start, and a check before the step that fetchBoss was given. Rewards and the damage ranking
 * open from their own buttons.
 */
import { beginSpringTrialSeasonIfDue, fetchBosses, grantSpringRankReward } from '../../center/sorties/springTrial';
import { isSpringTrialOpen, springLockReason } from '../../center/sorties/trials';
import type { Tier } from '../../center/sorties/rewards';
import { enums, otherRow } from '../../configs';
import { Label, ProgressBar } from '../../engine';
import { callResult } from '../../libs/network/http';
import { bar, button, BAR_COLOR } from '../../ui';
import { showButtonBadge } from '../hud/top/badges';
import { STAGE_SIZE } from './bossStage';
import { TrialView, trialScreen } from './trial';

const { gameMode } = enums;
/**
 * btn_bossKillReward_cb compares this text with the answer of springLockReason, so the two must
 * stay identical.
 */
const CLOSED_TIP = '活动未开放';

/** The spring trial: for ten days, all players together fight five bosses a day. */
export class ui_newYearBossTest extends TrialView {
  static readonly prefab = trialScreen('ui_newYearBossTest', '迎春试炼', [
    bar('pre_HP', { w: 420, h: 30, y: -90, color: BAR_COLOR.hp, label: 'lab_bossHp' }),
    button('btn_bossKillReward', '击杀奖励', {
      tone: 'blue',
      size: 'small',
      x: 100 - STAGE_SIZE.w / 2,
      y: -150,
      w: 170,
      badge: true,
    }),
    button('btn_rank', '伤害排行', { size: 'small', x: STAGE_SIZE.w / 2 - 100, y: -150, w: 170 }),
  ]);

  protected readonly mode = gameMode.newYearBossTest;
  protected readonly rulesPage = enums.rulesPage.newYearBossTest;
  protected readonly attemptsLabel = '今日剩余次数:';

  override onLoad(): void {
    super.onLoad();
    this.on('onUpdateNianKillRewardDayBtnRed', this.showRewardBadge);
    this.bindBtn(this.find('btn_bossKillReward'), this.btn_bossKillReward_cb);
    this.bindBtn(this.find('btn_rank'), this.btn_showRank_cb);
  }

  override start(): void {
    const { gd } = this;
    // Comes first so that the steps below, the fetch included, work with the new season.
    beginSpringTrialSeasonIfDue(gd);
    super.start();
    this.refresh();
    gd.gameTool.isHaveNewYearBossKillRewardRed();
    grantSpringRankReward(gd, () => gd.mgr_res.showTip(enums.tipStr.checkNetwork));
  }

  protected boss(): number {
    return this.gd.mgr_game.curNewBossTestId;
  }
  protected override isOpen(): boolean {
    return isSpringTrialOpen(this.gd);
  }
  protected timeLeft(): string {
    return `活动倒计时: ${this.gd.newYearbossTestListTime()}`;
  }
  protected tiers(): readonly Tier[] {
    return this.gd.mgr_table.getT_otherConfig()[otherRow.springTrial].data;
  }

  /**
   * Without `then` this only redraws the screen. With it, `then` runs only if the fetch succeeded
   * and the boss had not been killed in the meantime.
   */
  protected override refresh(then?: () => void): void {
    fetchBosses(this.gd, (status) => {
      if (!this.valid) return;
      if (!status) {
        // The player is told about a failed fetch only when he was waiting for it. After a plain
        // redraw, just the request state is reset.
        if (then) this.refuse(enums.tipStr.checkNetwork);
        else this.requests.resetNetSend();
        return;
      }
      this.find('pre_HP', ProgressBar).progress = status.life;
      // `life` is a fraction from 0 to 1. Rounding up keeps a living boss from showing 0%: a life
      // of 0.004 gives 1%.
      this.find('lab_bossHp', Label).text = `${Math.ceil(100 * status.life)}%`;
      this.showInfo();
      if (!then) return;
      if (!status.wasBossKilled) {
        then();
        return;
      }
      // The bar and the info above already show the new state, so the player can simply try again.
      this.refuse('boss信息已更新 刷新界面');
    });
  }

  protected fetchBoss(then: () => void): void {
    // The trial can end while the screen is open, so this is checked again before each fetch.
    if (isSpringTrialOpen(this.gd)) this.refresh(then);
    else this.refuse(CLOSED_TIP);
  }

  private showRewardBadge(): void {
    showButtonBadge(this.find('btn_bossKillReward'), this.gd.mgr_game.newYearBossKillRedDay.length > 0);
  }

  private btn_bossKillReward_cb(): void {
    const { gd } = this;
    // Only the closed event blocks this button. With any other lock reason, the rewards still
    // open.
    if (springLockReason(gd) === CLOSED_TIP) this.showTip(CLOSED_TIP);
    else gd.open('layer_newYearBossKillReward');
  }

  /**
   * Starts only when no other request is running, and handles the reply through `answered`. A
   * missing reply gives the network message; any other failure, or success without data, is
   * reported as a closed event.
   */
  private btn_showRank_cb(): void {
    const { gd, requests } = this;
    requests.ifFree(() =>
      requests.ask((answered) =>
        gd.getCurRankListDt_NewYearBossTest(0, (result, data) =>
          answered(() => {
            if (result === callResult.success && data) gd.open('ui_rankList3', data);
            else this.showTip(result === callResult.noAnswer ? enums.tipStr.checkNetwork : '活动未开放!');
          }),
        ),
      ),
    );
  }
}
