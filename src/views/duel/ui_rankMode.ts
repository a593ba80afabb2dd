/*
 * Runs the main screen of the score ladder: season status, boss, participation boxes, and the
 * buttons for playing and for the leaderboard. `refresh` redraws from local data and asks for a
 * new season if none is on, while `start` also fetches the ladder and keeps it for the leaderboard
 * button. Callbacks that touch the view check `valid` first, because an answer can arrive after
 * the view has closed.
 */
import {
  boxState,
  claimScoreRound,
  isScoreSeason,
  refreshSeason,
  openScoreBox,
  startScoreRun,
  scoreBoxes,
} from '../../center/actions/scoreLadder';
import { SIDE_MODES } from '../../center/sorties/sideModes';
import type { ScoreLadderState } from '../../center/hub/scoreLadder';
import { enums } from '../../configs';
import { input, Label, ProgressBar, Sprite } from '../../engine';
import { callResult } from '../../libs/network/http';
import { setContinuedTime3 } from '../../libs/tool/calendar';
import { bar, button, BAR_COLOR, footer, HEADER, image, label, list, node, roundButton, screen } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { startCountdown } from '../host/countdown';
import { RequestGuard } from '../host/requestGuard';
import { BossStage, bossStage, STAGE_SIZE, STRETCH_STAGE } from '../modes/bossStage';
import { openTip } from '../rewards/pre_rewardShow';
import { showFailure } from '../shop/showFailure';

const { gameMode } = enums;
/**
 * Used both as the height of the footer and as the bottom inset of the page, so that the page ends
 * where the footer begins.
 */
const FOOTER_HEIGHT = 176;
const BOXES = [0, 1, 2];
/**
 * The boxes sit at x = -220, 0 and 220, and the bar is 2 * 220 = 440 wide, so they mark its start,
 * middle and end.
 */
const BOX_SPACING = 220;

/** The score ladder, which is played in seasons. Each tier has its own boss. */
export class ui_rankMode extends BaseView {
  static readonly prefab = screen({ name: 'ui_rankMode', title: '巅峰挑战' }, [
    node('n_status', { top: HEADER + 14, w: STAGE_SIZE.w, h: 84 }, [
      image('img_group', null, { x: -284, scale: 0.7 }),
      label('lbl_group', '', { x: -226, w: 190, align: 'left', style: 'heading' }),
      label('lbl_seasonTime', '', { x: 326, y: 17, w: 380, align: 'right', size: 24 }),
      label('lbl_roundTime', '', { x: 326, y: -17, w: 380, align: 'right', size: 24 }),
    ]),
    list('n_page', { w: 720, top: HEADER + 100, bottom: FOOTER_HEIGHT, gap: 12, pad: 8, fillHeight: STRETCH_STAGE }, [
      bossStage('img/item/img_item_41', [
        roundButton('btn_rankList', 'trophy', { x: -270, y: -54 }),
        roundButton('btn_ruler', 'help', { x: 270, y: -54 }),
      ]),
      node('n_boxes', { w: STAGE_SIZE.w, h: 190 }, [
        bar('n_proBg', { w: 2 * BOX_SPACING, h: 24, y: 10, color: BAR_COLOR.exp, progress: 0 }),
        ...BOXES.map((i) =>
          image(`btn_box${i}`, pictureVariants.ui_rankMode.img_boxList[0], { x: (i - 1) * BOX_SPACING, y: 26 }),
        ),
        ...BOXES.map((i) => label(`lbl_box${i}`, '', { x: (i - 1) * BOX_SPACING, y: -56, w: 200 })),
      ]),
    ]),
    footer('n_foot', FOOTER_HEIGHT, [
      label('lbl_playNum', '', { style: 'light', y: 58, w: 600 }),
      button('btn_play', '开始游戏', { size: 'large', y: -22, w: 360 }),
    ]),
  ]);

  /**
   * Last ladder received, or null until one arrives. While it is set, the leaderboard opens from
   * it without another request.
   */
  private ladder: ScoreLadderState | null = null;
  private readonly requests = new RequestGuard(this);

  override onLoad(): void {
    // Multi-touch is a global input setting, so `onDestroy` has to turn it back on for the other
    // views.
    input.multiTouch = false;
    this.on('onCloseChallengeUi', this.closeSelf);
    this.on('onUpdateDayTime', this.refresh);
    this.addCloseBtn(this.find('btn_close'));
    this.bindBtn(this.find('btn_play'), this.btn_play_cb);
    this.bindBtn(this.find('btn_rankList'), this.btn_rankList_cb);
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_rankRuler'));
    for (const i of BOXES) this.bindBtn(this.find(`btn_box${i}`), () => this.btn_box_cb(i));
  }

  override start(): void {
    const { gd } = this;
    // A function rather than a stored array, so that each countdown update reads the current round
    // times.
    const roundEnds = (): readonly number[] => gd.mgr_game.gameRankRoundTime;
    // `at(-1)` on an empty list and `find` after the last round both give undefined. The default
    // of 0 keeps the subtraction from producing NaN.
    const left = (end = 0): string => setContinuedTime3(end - gd.serverTime);
    startCountdown(this.find('lbl_seasonTime', Label), () => `赛季刷新倒计时：${left(roundEnds().at(-1))}`);
    startCountdown(
      this.find('lbl_roundTime', Label),
      () => `本轮倒计时：${left(roundEnds().find((end) => end > gd.serverTime))}`,
    );
    // Draws from local data at once, without waiting for the ladder requested below.
    this.refresh();
    gd.getCurRankListDt(false, (result, ladder) => {
      if (result !== callResult.success || !ladder) return;
      // The claim runs even if the view has closed in the meantime; only storing the ladder
      // depends on `valid`.
      claimScoreRound(gd, ladder);
      if (this.valid) this.ladder = ladder;
    });
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  /** Shows the current season. Also called on a new day, which resets the attempts and may start a season. */
  private refresh(): void {
    this.showSeason();
    // The season is drawn before this request and again when it calls back, so the view is not
    // blank while waiting.
    if (!isScoreSeason(this.gd)) refreshSeason(this.gd, () => this.valid && this.showSeason());
  }
  private showSeason(): void {
    const isOn = isScoreSeason(this.gd);
    for (const name of ['btn_play', 'n_boxes', 'n_lbl_rankScore', 'img_group']) this.find(name).active = isOn;
    if (isOn) this.showInfo();
    else this.showOffSeason();
  }

  /** There is no boss between seasons. */
  private showOffSeason(): void {
    this.find('lbl_bossName', Label).text = '敬请期待';
    this.find('lbl_playNum', Label).text = '新赛季未开始';
  }

  private showInfo(): void {
    const { gd } = this;
    // Needs a season in progress: `curPart` must have a row in the config, or the destructuring
    // below throws. `showSeason` calls this only when a season is on.
    const { curPart, curRecordNum, curRecordScore } = gd.netData.rankModeDt;
    const { name, targetBoss } = gd.mgr_table.get_gameRankConfig()[curPart];
    gd.gameTool.getRankPartImg(curPart, this.find('img_group', Sprite));
    this.find('lbl_group', Label).text = name;
    this.find('n_stage', BossStage).show(targetBoss);
    this.find('lbl_rankScore', Label).text = `x${curRecordScore}`;
    const left = SIDE_MODES[gameMode.rank]!.attempts!.left(gd);
    this.find('lbl_playNum', Label).text = `今日剩余次数:${left}　已参与次数:${curRecordNum}`;
    this.showBoxes();
  }

  private showBoxes(): void {
    const boxes = scoreBoxes(this.gd);
    boxes.forEach(({ runs, state }, i) => {
      this.find(`btn_box${i}`, Sprite).picture = pictureVariants.ui_rankMode.img_boxList[state];
      this.find(`lbl_box${i}`, Label).text = `参与${runs}次`;
    });
    const reached = boxes.filter(({ state }) => state !== boxState.locked).length;
    // Three boxes leave two gaps, so one reached box gives 0, two give 0.5 and three give 1.
    // `Math.max` keeps the value at 0 when none is reached.
    this.find('n_proBg', ProgressBar).progress = Math.max(reached - 1, 0) / (BOXES.length - 1);
  }

  private btn_box_cb(i: number): void {
    // The state is read again on each tap, because it may have changed since the boxes were drawn.
    // A locked box previews its rewards, a ready one is opened, and any other state does nothing.
    const { state, rewards } = scoreBoxes(this.gd)[i];
    const box = this.find(`btn_box${i}`);
    if (state === boxState.locked) {
      // Drops everything up to the first underscore: "1_20_5" becomes "20_5". A string without an
      // underscore stays whole, because -1 + 1 is 0.
      const items = rewards.map((reward) => reward.slice(reward.indexOf('_') + 1));
      // The position is converted through the box's parent, since `x` and `y` are relative to it.
      // The tip is placed 40 above the box's centre.
      openTip(this.node, box.parent!.toWorld(box.x, box.y + 40)).show(items);
    } else if (state === boxState.ready) {
      openScoreBox(this.gd, i, () => this.valid && this.showBoxes());
      // Redraws right after the call as well as in its callback, so a change made immediately is
      // visible without waiting.
      this.showBoxes();
    }
  }

  private btn_play_cb(): void {
    const { gd } = this;
    const { attempts, teamId } = SIDE_MODES[gameMode.rank]!;
    // The season is checked before the attempts, so a player with neither sees the message about
    // the season.
    if (!isScoreSeason(gd)) this.showTip('该赛季已经结束!');
    else if (!attempts!.left(gd)) this.showTip(enums.tipStr.challengeNotEnough);
    else {
      // The run starts only when this layer calls back, so leaving it without that call starts
      // nothing.
      gd.open('layer_roleFollow', teamId!, () => {
        const started = startScoreRun(gd);
        if (!started.ok && this.valid) showFailure(this, started);
      });
    }
  }

  private btn_rankList_cb(): void {
    const { gd } = this;
    if (this.ladder) {
      gd.open('ui_rankList', this.ladder);
      return;
    }
    this.requests.ifFree(() =>
      this.requests.ask((answered) =>
        gd.getCurRankListDt(true, (result, ladder) =>
          answered(() => {
            // Only a success with a ladder opens the board. Of the other results, only `noAnswer`
            // shows a tip here.
            if (result === callResult.success && ladder) {
              this.ladder = ladder;
              gd.open('ui_rankList', ladder);
            } else if (result === callResult.noAnswer) this.showTip(enums.tipStr.checkNetwork);
          }),
        ),
      ),
    );
  }
}
