import { enums } from '../../configs';
import { env } from '../../engine';
import { BaseView } from './baseView';

/* Seconds between two of a kind. */
const LOCAL_SAVE_INTERVAL = 2;
const SERVER_SAVE_INTERVAL = 30;
const SPECIAL_SAVE_INTERVAL = 10;
const CLOCK_INTERVAL = 60;
const CLOCK_RETRY_INTERVAL = 10;
const LOGIN_INTERVAL = 5;

/** Code of `VKServerToken`: the login has run out, or the account has logged in elsewhere since. */
const LOGIN_ENDED = 51;

const { outMap, campMonWave } = enums.uiWindowType;

/** Writes the save: to the device soon after a change, to the account service now and then. Lives in the game scene. */
export class layer_storage extends BaseView {
  /* Seconds since the last of each. */
  private localTimeCount = 0;
  private serverTimeCount = 0;
  private specialTimeCount = 0;
  /** How often the player has come back to the game: a login confirmed before the last return doesn't count. */
  private returnCount = 0;
  /** Something has to be uploaded as soon as the login is confirmed and no fight runs. */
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
    // The start panel may have stood there for hours.
    this.gd.isLoginUnconfirmed = this.gd.ad.hasServices;
    // The player has chosen between two saves: his choice is stored at once, so that he isn't asked again.
    this.isUrgent = this.gd.chosenCopy !== null;
    this.isMoreLoad();
    this.schedule(this.isMoreLoad, LOGIN_INTERVAL);
  }

  /** Stops the game when it was opened in another tab. */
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

  /** Asks again soon when there is no answer. */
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
   * The player may have played on another device meanwhile. Until the login is confirmed this save must not get a newer
   * time stamp than that one's.
   */
  private onReturnShow(): void {
    if (!this.checkActive() || !this.gd.ad.hasServices) return;
    this.returnCount++;
    this.gd.isLoginUnconfirmed = true;
    this.isMoreLoad();
  }

  /** Saves at once, to the service not before the login is confirmed; during a fight after it. */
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
    // Clears the flags for what waits to be saved.
    for (const kind of [1, 2, 3]) this.gd.doSave(kind);
  }

  /** The player starts all over: the new save is the last one that is written before the game restarts. */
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

  /** Checks whether the account has logged in on another device: it can only play on one. */
  private isMoreLoad(): void {
    const { gd } = this;
    if (!gd.ad.hasServices) return;
    const { returnCount } = this;
    gd.VKServerToken((code, hasAnswered) => {
      if (code !== LOGIN_ENDED) {
        // No answer, for instance since the network isn't back yet: the next check asks again.
        if (returnCount !== this.returnCount || !hasAnswered) return;
        const isBack = gd.isLoginUnconfirmed;
        gd.isLoginUnconfirmed = false;
        // The player may have left the game to pay.
        if (isBack) gd.vorn_queryLunXun();
        if (this.isUrgent) this.saveNow();
        return;
      }
      this.unschedule(this.isMoreLoad);
      gd.stopGame(enums.banTip.unusualTip);
    });
  }
}
