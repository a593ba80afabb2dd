/*
 * Shows the boss trial on top of TrialView, to which it supplies the current boss, the countdown
 * text and the reward tiers. The round is refreshed twice: on start, to redraw the screen, and
 * again in fetchBoss, to make sure the boss on screen is still the current one. The pass badge is
 * drawn from a flag in mgr_game, on start and after each onUpdateBreakRedPoint.
 */
import { refreshRound } from '../../center/sorties/trials';
import type { Tier } from '../../center/sorties/rewards';
import { enums, otherRow } from '../../configs';
import { button, redDot } from '../../ui';
import { showButtonBadge } from '../hud/top/badges';
import { STAGE_SIZE } from './bossStage';
import { TrialView, trialScreen } from './trial';

const { gameMode } = enums;

/**
 * The boss trial. Each round lasts three days and has one boss. The player has five attempts per round, or more with
 * the pass.
 */
export class ui_bossTest extends TrialView {
  static readonly prefab = trialScreen('ui_bossTest', 'Boss试炼', [
    button('btn_pass', '突破通行证', {
      tone: 'blue',
      size: 'small',
      x: 100 - STAGE_SIZE.w / 2,
      y: -96,
      w: 180,
      children: [redDot({ x: 82, y: 26 })],
    }),
    button('btn_gift', '突破礼包', { size: 'small', x: STAGE_SIZE.w / 2 - 100, y: -96, w: 180 }),
  ]);

  protected readonly mode = gameMode.bossTest;
  protected readonly rulesPage = enums.rulesPage.bossTest;
  protected readonly attemptsLabel = '本轮剩余次数:';

  override onLoad(): void {
    super.onLoad();
    const { gd } = this;
    this.on('onUpdateBreakRedPoint', this.showPassBadge);
    this.bindBtn(this.find('btn_pass'), () => gd.open('ui_roleBreakPassCheck'));
    this.bindBtn(this.find('btn_gift'), () => gd.open('layer_breakGift', enums.packs.breakthrough));
  }

  override start(): void {
    super.start();
    this.showPassBadge();
    this.gd.gameTool.isHaveRoleBreakPassRed();
    // The callback may run after the view has closed, so it checks valid before it redraws.
    refreshRound(this.gd, () => this.valid && this.showInfo());
  }

  protected boss(): number {
    return this.gd.mgr_game.curBossTestId;
  }
  protected timeLeft(): string {
    return `本轮倒计时: ${this.gd.bossTestListTime()}`;
  }
  protected tiers(): readonly Tier[] {
    return this.gd.mgr_table.getT_otherConfig()[otherRow.bossTrial].data;
  }

  /**
   * Calls `then` only if the round is unchanged. If a new round has begun, `then` is dropped,
   * because the player chose to act on the old boss; he gets a message and the screen is redrawn
   * with the new one.
   */
  protected fetchBoss(then: () => void): void {
    refreshRound(this.gd, (isNew) => {
      if (!this.valid) return;
      if (!isNew) {
        then();
        return;
      }
      this.refuse('boss数据更新请重新进入页面!');
      this.showInfo();
    });
  }

  private showPassBadge(): void {
    showButtonBadge(this.find('btn_pass'), this.gd.mgr_game.isShowRoleBreakPassCheckRed);
  }
}
