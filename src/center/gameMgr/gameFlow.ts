import { enums, type GuideStep, type ResponseGuideStep, type UiWindowType } from '../../configs';
import { gameMixin } from './mixin';

const { gameProcess, uiWindowType } = enums;

/** From the scene's first frame to play, the pause, windows and tutorials. */
export const gameFlow = gameMixin({
  // Start

  /** The scene stands; `jobs` must be done before play starts, besides those of whoever answers. */
  toGameReady(jobs = 0): void {
    this.isPause = true;
    this.gameReadyNum = jobs;
    this.updateDay();
    // Whoever left in the night wakes up in the morning.
    if (this.isNight) this.toTomorrow();
    this.curGuideIndex = null;
    this.gameProcess = gameProcess.ready;
    this.emit('onGameProcess', gameProcess.ready);
    this.addGameReadyNum();
    this.emit('onReady_mainRes', () => this.doneOneGameReady());
  },

  addGameReadyNum(jobs = 1): void {
    this.gameReadyNum += jobs;
  },

  doneOneGameReady(): void {
    if (--this.gameReadyNum < 1) this.toGameStart();
  },

  /** Play starts, once for each time that the scene was made ready. */
  toGameStart(): void {
    if (this.gameProcess !== gameProcess.ready) return;
    this.isPause = false;
    this.gameProcess = gameProcess.start;
    this.emit('onGameProcess', gameProcess.start);
    this.gd.askToChoose();
  },

  // Pause

  /** Counted: the game goes on when everybody who paused it has let go. */
  pauseGame(): void {
    if (++this.pauseGameNum > 1) return;
    this.isPause = true;
    this.emit('onGamePause', true);
  },

  resumeGame(): void {
    if (!this.pauseGameNum || --this.pauseGameNum) return;
    this.isPause = false;
    this.emit('onGamePause', false);
  },

  // Windows and camera

  /** Out on a sortie, or at the fence by night. */
  isAway(): boolean {
    return this.curUiWindow === uiWindowType.outMap || this.curUiWindow === uiWindowType.campMonWave;
  },

  setCurUiWindow(type: UiWindowType): void {
    this.emit('controlAirFly', type === uiWindowType.camp);
    this.curUiWindow = type;
    this.emit('onSetUiWindow', type);
    if (!this.isAway()) for (const show of this.shownAtHome.splice(0)) show();
  },
  /** What comes late lies over no fight: whoever is out sees it when he is home. */
  whenHome(show: () => void): void {
    if (this.isAway()) this.shownAtHome.push(show);
    else show();
  },

  /** 1 free, 2 follows the hero, 3 stands at `camarePos`. */
  setCameraType(type: number): void {
    this.cameraType = type;
    if (type === 3) this.emit('onGameCameraPos', this.camarePos);
  },

  /** All that runs by the frame runs this many times faster. */
  setGameSpeed(): void {
    this.emit('upDateEngineSpeed', this.gd.netData.brokenBridgeGameSpeed);
  },
  resetGameSpeed(): void {
    this.emit('upDateEngineSpeed', 1);
  },

  // Tutorials: the first one, and the hints that come in play

  inGuide(step: GuideStep): void {
    this.curGuideIndex = step;
    this.emit('onInGuide', step);
  },
  /** The current step unless one is named. */
  doneGuide(step?: GuideStep): void {
    const done = step ?? this.curGuideIndex;
    if (!done || this.isDoneGuide(done)) return;
    this.curGuideIndex = null;
    this.gd.doneGuide(done);
  },
  isDoneGuide(step: GuideStep): boolean {
    return this.gd.isTestLimitGuide || this.gd.netData.guides.includes(step);
  },

  inResponseGuide(step: ResponseGuideStep): void {
    this.curResponseGuideIndex = step;
    this.emit('onInResponseGuide', step);
  },
  doneResponseGuide(step?: ResponseGuideStep): void {
    const done = step ?? this.curResponseGuideIndex;
    if (!done || this.gd.isDoneResponseGuide(done)) return;
    this.curResponseGuideIndex = null;
    this.gd.doneResponseGuide(done);
  },
});
