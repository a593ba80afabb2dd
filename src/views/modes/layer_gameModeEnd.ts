import { bestScore, SIDE_MODES } from '../../center/sorties/sideModes';
import { comeHome, endRun, type RunEnd } from '../../center/sorties/end';
import { enums, modeGroups, type GameMode } from '../../configs';
import { component, Label, Layout } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { CELL, label, node, section, tag } from '../../ui';
import { showLoot } from '../hud/day/pre_hardReward';
import { ResultView, resultScreen } from './resultView';

const { commonType: kind, topValueType: item } = enums;

const zero = (...ids: number[]): CommonGetDt[] => ids.map((cId) => ({ cType: kind.item, cId, cNum: 0 }));
/** Rewards that are listed with a count of 0 if the player gets nothing. */
const MISSED_REWARDS = {
  kills: zero(item.material, item.gold),
  waves: zero(item.randomGreenWhiteWeapon, item.randomSlug, item.propPurpleKey),
};

/** The result of a daily challenge or an endless defence. */
export class layer_gameModeEnd extends ResultView {
  static readonly prefab = resultScreen('layer_gameModeEnd', 620, -30, [
    label('lbl_mode', '', { y: 166, w: 520 }),
    label('lbl_endTip', '', { style: 'heading', size: 48, y: 106, w: 560 }),
    label('lbl_best', '', { y: 50, w: 520 }),
    tag('n_best', '新纪录', { y: 50, active: false }),
    section('lbl_reward', '获得奖励', { y: -6 }),
    node('n_items', { h: CELL, y: -100 }, [], [component(Layout, { type: 'row', spacingX: 24 })]),
  ]);

  private end!: RunEnd;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /** Ends the run and shows its result. The rewards are credited and saved before the player sees them. */
  show(mode: GameMode): void {
    const { gd } = this;
    const best = bestScore(gd, mode);
    // The run is measured by kills or waves, so it can't be lost.
    const isWon = true;
    endRun(gd, isWon, (end) => (this.end = end));
    const { score, isBest, listedRewards } = this.end;
    const isEndless = modeGroups.endless.includes(mode);
    const why = gd.mgr_game.gameModeTimeNum ? '' : '·时间到';
    this.find('lbl_mode', Label).text = `${isEndless ? '无尽防守·' : ''}${SIDE_MODES[mode]!.name}${why}`;
    this.find('lbl_endTip', Label).text = `${isEndless ? '存活波数:' : '击杀数量:'}${score}`;
    this.find('lbl_best', Label).text = isBest ? '' : `最高纪录：${best}`;
    this.find('n_best').active = isBest;
    const rewards = listedRewards.length ? listedRewards : MISSED_REWARDS[isEndless ? 'waves' : 'kills'];
    this.popUp(showLoot(this.find('n_items'), rewards));
  }

  override start(): void {
    this.gd.mgr_game.resetGameModeTimeNum();
    this.announce('挑战结束', this.end.listedRewards.length > 0);
  }

  private btn_close_cb(): void {
    if (!this.node.opacity) return;
    const { gd, end } = this;
    comeHome(gd);
    gd.gameTool.showRewards(end.granted);
    this.closeSelf();
  }
}
