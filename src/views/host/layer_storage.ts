import { enums } from '../../configs';
import { env } from '../../engine';
import { BaseView } from './baseView';

/* Intervals in seconds. */
const LOCAL_SAVE_INTERVAL = 2;
const SERVER_SAVE_INTERVAL = 30;
const SPECIAL_SAVE_INTERVAL = 10;
const CLOCK_INTERVAL = 60;
const CLOCK_RETRY_INTERVAL = 10;
const LOGIN_INTERVAL = 5;

/** Response code of `VKServerToken` if the login has expired or the account has logged in on another device. */
const LOGIN_ENDED = 51;

const { outMap, campMonWave } = enums.uiWindowType;

/** Saves the game locally soon after each change, and regularly uploads the save to the account service. */
export class layer_storage extends BaseView {
  /* Seconds since the last save of each kind. */
  private localTimeCount = 0;
  private serverTimeCount = 0;
  private specialTimeCount = 0;
  /**
   * Number of times that the player has returned to the game. The result of a login check is ignored if this number has
   * changed since the check started.
   */
  private returnCount = 0;
  /** Whether the save must be uploaded as soon as the login is confirmed and no fight is running. */
  private isUrgent = false;

  override onLoad(): void {
    super.onLoad();
    this.on('onClearPlayerNetDate', this.clearNetData);
    this.on('autoServerDt', this.saveNow);
    this.on('startSpecialStorage', this.saveNow);
    this.on('stopAllStorage', this.stopAllStorage_cb);
    this.on('onReturnHide', this.onReturnHide);
    this.on('onReturnShow', this.onReturnShow);
    this.schedule(this.updateStorage, 1);
    // The login must be confirmed again, because the start panel may have been open for hours.
    this.gd.isLoginUnconfirmed = this.gd.ad.hasServices;
    // If the player has just chosen between two saves, upload the choice immediately. Otherwise, the question would
    // appear again.
    this.isUrgent = this.gd.chosenCopy !== null;
    this.isMoreLoad();
    this.schedule(this.isMoreLoad, LOGIN_INTERVAL);
  }

  /** Stops the game if it has been opened in another tab. Returns whether the game is still running. */
  private checkActive(): boolean {
    const { gd } = this;
    if (!gd.isGameBan && gd.isOpenInNewerTab()) gd.stopGame(enums.banTip.unusualTip);
    return !gd.isGameBan;
  }

  private updateStorage(): void {
    const { gd } = this;
    if (!this.checkActive()) return;
    this.localTimeCount++;
    this.serverTimeCount++;
    this.specialTimeCount++;
    gd.severResetTime++;

    const mayUpload = gd.isSaveCache && !gd.isNewGuide && !gd.isLoginUnconfirmed;
    const inCamp = gd.mgr_game.curMapType === enums.mapType.camp;
    if (mayUpload && inCamp && gd.isWaitServerSave && this.serverTimeCount >= SERVER_SAVE_INTERVAL) {
      gd.setCurNetDataDtTime();
      this.resetTimers();
      gd.writeInSteps((save) => gd.uploadSave(save));
    }
    if (this.localTimeCount >= LOCAL_SAVE_INTERVAL && gd.writeChanges()) this.localTimeCount = 0;
    const { curUiWindow } = gd.mgr_game;
    if (gd.severResetTime >= CLOCK_INTERVAL && curUiWindow !== outMap && curUiWindow !== campMonWave)
      this.requestServerTime();
    if (mayUpload && (this.isUrgent || (gd.isSpecialSave && this.specialTimeCount >= SPECIAL_SAVE_INTERVAL)))
      this.saveNow();
  }

  /** Requests the server's time. If there is no answer, the next request follows after `CLOCK_RETRY_INTERVAL`. */
  private requestServerTime(): void {
    const { gd } = this;
    gd.severResetTime = CLOCK_INTERVAL - CLOCK_RETRY_INTERVAL;
    gd.VKServerTime(() => {});
  }

  override update(): void {
    this.gd.writeNextStep();
  }

  private onReturnHide(): void {
    this.gd.writeBeforeExit();
  }

  /**
   * Called when the player returns to the game. The player may have continued on another device. Until the login is
   * confirmed, this save must not get a newer timestamp than the save from that device.
   */
  private onReturnShow(): void {
    if (!this.checkActive() || !this.gd.ad.hasServices) return;
    this.returnCount++;
    this.gd.isLoginUnconfirmed = true;
    this.isMoreLoad();
  }

  /**
   * Saves locally and uploads the save. If the login isn't confirmed, the upload is postponed. During a fight,
   * everything is postponed.
   */
  private saveNow(): void {
    const { gd } = this;
    if (!this.checkActive()) return;
    this.isUrgent = gd.isLoginUnconfirmed || !gd.isSaveCache;
    if (this.isUrgent) {
      if (gd.isSaveCache) gd.writeLocalSave();
      return;
    }
    this.resetTimers();
    gd.setCurNetDataDtTime();
    gd.writeInSteps((save) => gd.uploadSave(save));
  }

  private resetTimers(): void {
    this.localTimeCount = this.serverTimeCount = this.specialTimeCount = 0;
    // Reset the flags for pending saves.
    for (const kind of [1, 2, 3]) this.gd.doSave(kind);
  }

  /**
   * Called when the player starts over. This writes the new save, and nothing else is saved before the game restarts.
   */
  private clearNetData(sent?: () => void): void {
    const { gd } = this;
    if (gd.isGameBan) return;
    env.log('重置玩家数据');
    this.unschedule(this.updateStorage);
    const save = gd.writeLocalSave();
    this.resetTimers();
    gd.setIsSaveCache(false);
    gd.vornRiskReset_req();
    gd.uploadSave(save, (isTaken) => isTaken && sent?.());
  }

  private stopAllStorage_cb(stop: boolean): void {
    if (stop) this.unschedule(this.updateStorage);
    else this.schedule(this.updateStorage, 1);
  }

  /**
   * Checks whether the account has logged in on another device. An account can only be used on one device at a time.
   */
  private isMoreLoad(): void {
    const { gd } = this;
    if (!gd.ad.hasServices) return;
    const { returnCount } = this;
    gd.VKServerToken((code, hasAnswered) => {
      if (code !== LOGIN_ENDED) {
        // Without an answer, the login remains unconfirmed until the next check. The network may not be back yet.
        if (returnCount !== this.returnCount || !hasAnswered) return;
        const isBack = gd.isLoginUnconfirmed;
        gd.isLoginUnconfirmed = false;
        // The player may have left the game to pay, so check for paid orders.
        if (isBack) gd.vorn_queryLunXun();
        if (this.isUrgent) this.saveNow();
        return;
      }
      this.unschedule(this.isMoreLoad);
      gd.stopGame(enums.banTip.unusualTip);
    });
  }
}
