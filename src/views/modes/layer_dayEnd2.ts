import { LOST } from '../../center/sorties/day';
import { duelAdvice } from '../../center/sorties/duelAdvice';
import { comeHome, endRun, type RunEnd } from '../../center/sorties/end';
import { SIDE_MODES } from '../../center/sorties/sideModes';
import { enums } from '../../configs';
import { input, Label } from '../../engine';
import { getBigNumString } from '../../libs/tool/values';
import { CELL, COLOR, label, list, section, tag } from '../../ui';
import { labelVariants } from '../../ui/picture-variants';
import { RequestGuard } from '../host/requestGuard';
import { defeatHintList, showDefeatHints } from '../hud/day/defeatHints';
import { centerSingleRow, showLoot } from '../hud/day/pre_hardReward';
import { ResultView, resultScreen } from './resultView';

const { commonType, gameMode, topValueType, uiWindowType } = enums;

/** Maximum time in seconds for which this screen waits for the arena. */
const ARENA_TIMEOUT = 3;
/** Ids of the health bars in a duel. */
const SIDES = ['1000', '1001'];

/**
 * Texts for runs without rewards. `noResponse` means that the rewards will follow, and `rejected` that the run doesn't
 * count.
 */
const UNPAID_TEXTS = { noResponse: '成绩还没送到，奖励下次进入时补发', rejected: '本次挑战无效，次数已退回' } as const;

const COLUMNS = 5;
const GAP = 10;
/** Height by which the panel grows for the hints. */
const HINTS_HEIGHT = 100;
const WIDTH = COLUMNS * (CELL + GAP) + GAP;

/**
 * The result of a level, a trial, a duel or a run on the score ladder. Daily challenges and endless defences end with
 * `layer_gameModeEnd` instead.
 */
export class layer_dayEnd2 extends ResultView {
  static readonly prefab = resultScreen('layer_dayEnd2', 668, -44, [
    label('lbl_score', '', { style: 'heading', size: 40, y: 158, w: 480 }),
    label('lbl_names', '', { y: 112, w: 580 }),
    tag('n_best', '新纪录', { y: 114, active: false }),
    section('lbl_loot', '关卡获得', { y: 68 }),
    list('n_rewardList', { w: WIDTH, h: 254, y: -89, columns: COLUMNS, gap: GAP, pad: 6 }),
    label('lbl_note', '', { w: 560, h: 80, y: -70 }),
    defeatHintList({ y: -252 }),
    label('lbl_rank', '', { style: 'heading', y: -164, w: 560, color: COLOR.good }),
  ]);

  private readonly lbl_note = this.find('lbl_note', Label);
  /** The value of `end` that was passed to `show`. */
  private isEndType = LOST;
  /** Whether the player has tapped the close button. */
  private isLeaving = false;
  /** Waits for the service that decides whether the run counts. */
  private readonly requests = new RequestGuard(this);

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    input.multiTouch = false;
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /** `end` is `LOST`, or the mode's `winScreenVariant`. */
  show(end: number): void {
    const { mgr_game } = this.gd;
    this.isEndType = end;
    mgr_game.resetGameSpeed();
    for (const side of SIDES) this.emit('onDelBossHpInList', side);
    mgr_game.isPassTime = false;
  }

  override start(): void {
    const { gd } = this;
    const isWon = this.isEndType !== LOST;
    this.lbl_note.text = '正在上报成绩…';
    this.requests.ask((answered) => {
      endRun(gd, isWon, (end) => {
        if (this.valid && !this.isLeaving) answered(() => this.fill(end));
        // If the player has already left this screen, he sees the rewards in the camp.
        else if (gd.mgr_game.curUiWindow < uiWindowType.outMap) {
          gd.gameTool.showRewards(end.granted);
          if (end.reportStatus !== 'accepted') gd.mgr_res.showTip(UNPAID_TEXTS[end.reportStatus]);
        }
      });
    });
    gd.mgr_game.resetGameModeTimeNum();
    const { name, subtitle, mvpText } = SIDE_MODES[gd.mgr_game.gameModeType]!;
    this.find('lbl_score', Label).text ||= subtitle?.(gd) ?? name;
    this.find('lbl_names', Label).text = mvpText?.(gd) ?? '';
    if (!isWon && gd.mgr_game.isDuel()) {
      const lbl_rank = this.find('lbl_rank', Label);
      lbl_rank.text = duelAdvice(gd);
      lbl_rank.node.color = COLOR.ink;
    } else if (!isWon) showDefeatHints(this, this.btn_close_cb, this.makeRoom);
    this.announce(labelVariants.layer_dayEnd2.sp_titleList[isWon ? 0 : 1], isWon);
  }

  /** Makes room for the hints above the button. */
  private makeRoom(): void {
    const panel = this.find('n_panel');
    panel.height += HINTS_HEIGHT;
    panel.y -= HINTS_HEIGHT / 2;
    this.find('btn_close').y -= HINTS_HEIGHT;
  }

  private fill({ mode, score, isBest, reportStatus, foundAndGranted }: RunEnd): void {
    if (score) this.find('lbl_score', Label).text = `得分：${getBigNumString(score)}`;
    this.find('n_best').active = isBest;
    if (reportStatus === 'noResponse') this.showTip(enums.tipStr.rewardsLater);
    // The winner of a duel takes the rival's rank.
    const rival =
      this.isEndType !== LOST &&
      reportStatus === 'accepted' &&
      this.gd.mgr_game.isDuel() &&
      this.gd.gameTool.pvpRivalInfo;
    if (rival) this.find('lbl_rank', Label).text = `排名升到第${rival.rank}名`;
    const isRanked = mode === gameMode.rank && reportStatus === 'accepted' && score > 0;
    const points = { cType: commonType.item, cId: topValueType.rankModeSorce, cNum: score };
    const rewards = isRanked ? [points, ...foundAndGranted] : foundAndGranted;
    const list = this.find('n_content');
    const cells = showLoot(list, rewards);
    centerSingleRow(list, cells.length, COLUMNS);
    this.popUp(cells);
    if (reportStatus === 'accepted') this.lbl_note.text = rewards.length ? '' : '这趟什么也没带回来';
    else this.lbl_note.text = UNPAID_TEXTS[reportStatus];
  }

  private btn_close_cb(): void {
    if (!this.node.opacity || this.isLeaving) return;
    this.requests.ifFree(() => {
      this.isLeaving = true;
      input.multiTouch = true;
      const returnsToArena = this.gd.mgr_game.isDuel();
      if (returnsToArena) this.on('onBackFromDuel', this.closeSelf);
      comeHome(this.gd);
      // After a duel, this screen covers the camp until the arena has opened.
      if (returnsToArena) this.scheduleOnce(this.closeSelf, ARENA_TIMEOUT);
      else this.closeSelf();
    });
  }
}
