import { enums, type GuideStep, type ResponseGuideStep, type UiWindowType } from '../../configs';
import { gameMixin } from './mixin';
import { CAMERA_FIXED, type CameraType } from './state';

const { gameProcess, uiWindowType } = enums;

/** Start of the game, pauses, windows and tutorials. */
export const gameFlow = gameMixin({
  // Start

  /**
   * Called when the scene is loaded. Play starts when all jobs are done: those counted by `jobs`, and those that
   * listeners add.
   */
  toGameReady(jobs = 0): void {
    this.isPause = true;
    this.gameReadyNum = jobs;
    this.updateDay();
    // If the game was closed during a night, it continues on the next morning.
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

  /** Starts play. Takes effect only once per call to `toGameReady`. */
  toGameStart(): void {
    if (this.gameProcess !== gameProcess.ready) return;
    this.isPause = false;
    this.gameProcess = gameProcess.start;
    this.emit('onGameProcess', gameProcess.start);
    this.gd.openChoiceBoxes();
  },

  // Pause

  /** Pauses the game. Each call needs a matching call to `resumeGame` before play continues. */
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

  /** Whether the party is on a sortie or defending the camp at night. */
  isInBattle(): boolean {
    return this.curUiWindow === uiWindowType.outMap || this.curUiWindow === uiWindowType.campMonWave;
  },

  setCurUiWindow(type: UiWindowType): void {
    this.emit('controlAirFly', type === uiWindowType.camp);
    this.curUiWindow = type;
    this.emit('onSetUiWindow', type);
    if (!this.isInBattle()) for (const show of this.shownAtHome.splice(0)) show();
  },
  /** Calls `show` immediately if the party is home, otherwise after the fight. */
  whenHome(show: () => void): void {
    if (this.isInBattle()) this.shownAtHome.push(show);
    else show();
  },

  setCameraType(type: CameraType): void {
    this.cameraType = type;
    if (type === CAMERA_FIXED) this.emit('onGameCameraPos', this.camarePos);
  },

  /** Applies the player's speed setting for the broken bridge. */
  setGameSpeed(): void {
    this.emit('upDateEngineSpeed', this.gd.netData.brokenBridgeGameSpeed);
  },
  resetGameSpeed(): void {
    this.emit('upDateEngineSpeed', 1);
  },

  // Tutorials: the first one, and hints that appear during play

  /** Begins a step of the first tutorial. */
  inGuide(step: GuideStep): void {
    this.curGuideIndex = step;
    this.emit('onInGuide', step);
  },
  /** Marks a step of the first tutorial as done, by default the current step. */
  doneGuide(step?: GuideStep): void {
    const done = step ?? this.curGuideIndex;
    if (!done || this.isDoneGuide(done)) return;
    this.curGuideIndex = null;
    this.gd.doneGuide(done);
  },
  isDoneGuide(step: GuideStep): boolean {
    return this.gd.isTestLimitGuide || this.gd.netData.guides.includes(step);
  },

  /** Begins a hint that appears during play. */
  inResponseGuide(step: ResponseGuideStep): void {
    this.curResponseGuideIndex = step;
    this.emit('onInResponseGuide', step);
  },
  doneResponseGuide(step?: ResponseGuideStep): void {
    const done = step ?? this.curResponseGuideIndex;
    if (!done) return;
    const isFirstTime = !this.gd.isDoneResponseGuide(done);
    // A hint can be shown again after it is done. Closing it must then still clear `curResponseGuideIndex`.
    if (isFirstTime || done === this.curResponseGuideIndex) this.curResponseGuideIndex = null;
    if (isFirstTime) this.gd.doneResponseGuide(done);
  },
});
