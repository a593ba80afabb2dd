/*
 * Pauses the fight as soon as the pop-up loads, and resumes it on both ways out, continuing or
 * returning to the camp. Before the player chooses, a note under the buttons says what leaving
 * costs, worked out from the current mode and score, or from the night watch.
 */
import { SIDE_MODES } from '../../../center/sorties/sideModes';
import type { GD } from '../../../center/GD';
import { enums } from '../../../configs';
import { Label } from '../../../engine';
import { button, label, popup, checkbox } from '../../../ui';
import { BaseView } from '../../host/baseView';

function priceOfLeaving(gd: GD): string {
  const { gameModeType: mode, curLoadMapId: level } = gd.mgr_game;
  const side = SIDE_MODES[mode];
  // Modes without an entry in SIDE_MODES also stop here, so `side` is defined below.
  if (!side?.score) return side?.isLootHeldBack ? '现在回去算放弃，掉落作废，燃料不退' : '现在回去算放弃，燃料不退';
  const score = side.score(gd);
  // This must precede the reward check: a score of 0 that earns nothing would otherwise be
  // reported as a lost attempt instead of a returned one.
  if (side.isScoredInPoints && !score) return '还没有积分，现在回去退还次数';
  // Asks for the rewards of a win at the present score, and an empty list means that the score is
  // still too low.
  if (!side.rewards(gd, { mode, isWon: true, level, score }).length) return '成绩还不够领奖，现在回去也不退次数';
  return side.isScoredInPoints ? '现在回去，按已有积分领奖' : '现在回去，按已有成绩领奖';
}

/** Pauses a fight. The player can continue it or return to the camp. */
export class layer_pause extends BaseView {
  static readonly prefab = popup({ name: 'layer_pause', w: 520, h: 560, title: '设置' }, [
    checkbox('btn_audio', '音效：', { x: -44, y: 114 }),
    button('btn_continue', '继续', { size: 'large', y: 0 }),
    button('btn_return', '返回营地', { size: 'large', tone: 'red', y: -124 }),
    label('lbl_price', '', { style: 'note', y: -216, w: 440 }),
  ]);

  private readonly tick = this.find('btn_audio').getChildByName('img_gou')!;

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.bindBtn(this.find('btn_audio'), this.btn_audio_cb);
    this.bindBtn(this.find('btn_close'), this.btn_setClose_cb);
    this.bindBtn(this.find('btn_continue'), this.btn_setClose_cb);
    this.bindBtn(this.find('btn_return'), this.btn_return_cb);
  }

  override start(): void {
    this.showTick();
    // The night is checked first, because its note replaces the one based on the mode.
    const isNight = this.gd.mgr_game.curUiWindow === enums.uiWindowType.campMonWave;
    this.find('lbl_price', Label).text = isNight ? '放弃守夜，营地失守' : priceOfLeaving(this.gd);
    if (isNight) this.find('btn_return').children[0].getComponent(Label)!.text = '放弃守夜';
  }

  private showTick(): void {
    this.tick.opacity = this.gd.ad.isOpenAudio() ? 255 : 0;
  }

  private btn_audio_cb(): void {
    this.gd.ad.changeAudioSwitch();
    this.showTick();
  }

  /**
   * Undoes the pause from `onLoad`, so each way of closing has to pass through here.
   */
  private btn_setClose_cb(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }

  /** Ends the run. The result screen then pauses the game again. */
  private btn_return_cb(): void {
    // The defeat is set while the fight is still paused, before the next call resumes it.
    this.gd.mgr_game.endInDefeat();
    this.btn_setClose_cb();
  }
}
