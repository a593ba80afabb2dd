import { env } from '../../engine';
import { newNetData } from '../record';
import { owningTab, noteKillsInUploadedSave, recordDigest, storeSave } from '../record/store';
import { hubMixin } from './mixin';

/**
 * Writes and uploads the save. `layer_storage` decides when this happens, based on the flags that these methods set.
 */
export const save = hubMixin({
  /** Marks the save as changed. Every method that changes the save must call this, or be followed by a call to it. */
  sendNetData(): void {
    this.isWaitSave = true;
    this.isWaitServerSave = true;
  },

  /** Requests an early upload. Called when the player has won something valuable. */
  sendSpecialSave(): void {
    this.isSpecialSave = true;
  },

  /** Clears a flag: 1 for the local write, 2 for the upload, 3 for the early upload. */
  doSave(kind: number): void {
    if (kind === 1) this.isWaitSave = false;
    else if (kind === 2) this.isWaitServerSave = false;
    else if (kind === 3) this.isSpecialSave = false;
  },

  /** Turns saving off before a fight and on again afterwards. Changes made before the fight are still written. */
  setIsSaveCache(allowed: boolean): void {
    if (!allowed && this.isSaveCache) {
      this.writeChanges();
      this.writeNextStep();
    }
    this.isSaveCache = allowed;
    env.log('更新本地存储', allowed);
  },

  /** Gives the save a new timestamp, which is always later than the old one, even if the clock has been set back. */
  setCurNetDataDtTime(): void {
    const { netData } = this;
    env.log('更新本地存储时间戳：', netData.netDataDtTime);
    netData.netDataDtTime = Math.max(this.serverTime, netData.netDataDtTime + 1);
    this.sendNetData();
  },

  /** Whether the game was opened in another tab after this one. If so, only the newer tab writes the save. */
  isOpenInNewerTab(): boolean {
    const mark = owningTab(this.cacheName);
    return mark !== null && this.tabId !== null && mark !== this.tabId;
  },

  /** Turns saving on again after a run, and saves immediately, so that the result of the run can't be lost. */
  resumeSaving(): void {
    this.setIsSaveCache(true);
    this.emit('autoServerDt');
  },

  /**
   * Starts writing changes to the device. Returns false if there are no changes or saving is off. Until the login is
   * confirmed, the timestamp isn't changed, so that a save from another device counts as newer.
   */
  writeChanges(): boolean {
    if (this.isGameBan || !this.isSaveCache || !this.isWaitSave) return false;
    if (!this.isLoginUnconfirmed) this.setCurNetDataDtTime();
    this.doSave(1);
    this.writeInSteps(() => {});
    return true;
  },
  /**
   * Writes all changes immediately, because the page may be about to close. During a sortie, only changes made before
   * it are written.
   */
  writeBeforeExit(): void {
    this.writeChanges();
    while (this.saving) this.writeNextStep();
  },

  /** Writes the save to the device immediately and returns its text. If writing fails, the game tries again later. */
  writeLocalSave(): string {
    const { saving } = this;
    this.saving = null;
    const steps = this.saveSteps();
    let step = steps.next();
    while (!step.done) step = steps.next();
    saving?.done(step.value);
    return step.value;
  },

  /** Writes the save in steps, one per frame, because writing a long save at once would drop frames. */
  writeInSteps(done: (save: string) => void): void {
    // The previous write hasn't finished yet. Complete it together with this one.
    if (this.saving) done(this.writeLocalSave());
    else this.saving = { steps: this.saveSteps(), done };
  },
  writeNextStep(): void {
    const { saving } = this;
    const step = saving?.steps.next();
    if (!saving || !step?.done) return;
    this.saving = null;
    saving.done(step.value);
  },

  *saveSteps(): Generator<void, string> {
    const { netData, cacheName } = this;
    const record = JSON.stringify(netData);
    yield;
    const hm = recordDigest(record);
    this.cacheData = { v: netData.v, netData, hm };
    yield;
    // Build the text manually, because the record has already been converted to JSON.
    const text = `{"v":${netData.v},"netData":${record},"hm":"${hm}"}`;
    try {
      if (!this.isOpenInNewerTab()) yield* storeSave(cacheName, text);
    } catch (e) {
      env.error('本地存储Error', e);
      this.isWaitSave = true;
    }
    return text;
  },

  /**
   * Saves to the device and uploads immediately. `done` receives whether the service accepted the save. Nothing is
   * saved before the login is confirmed, during the tutorial, or during a sortie.
   */
  saveAtOnce(done: (isAccepted: boolean) => void): void {
    if (this.isGameBan || this.isLoginUnconfirmed || this.isNewGuide || !this.isSaveCache) return done(false);
    this.setCurNetDataDtTime();
    for (const kind of [1, 2, 3]) this.doSave(kind);
    this.uploadSave(this.writeLocalSave(), done);
  },

  uploadSave(save: string, done?: (isAccepted: boolean) => void): void {
    const { killNum } = this.netData.roleTitleRecordDt;
    this.vornRequsetDt_req(save, (isAccepted) => {
      env.log(isAccepted ? '服务端存储ok' : '服务端存储Error');
      if (isAccepted) noteKillsInUploadedSave(this.cacheName, killNum);
      else this.isWaitServerSave = true;
      done?.(isAccepted);
    });
  },

  /** Converts a value to JSON-like text with single quotes. Currently unused. */
  getObjStr(value: unknown): string {
    if (!(value instanceof Object)) return String(value);
    const members = Object.entries(value).map(([key, member]) => `'${key}':${this.getObjStr(member)}`);
    return `{${members.join(',')}}`;
  },

  resetNetData(): void {
    this.netData = newNetData(this.serverTime);
    this.cacheData = { v: this.netData.v, netData: this.netData, hm: '' };
  },

  /**
   * Resets the player's game. The new timestamp makes the reset save newer than the one at the service. `sent` is
   * called when the service has received the reset save. Until then, another device may restore the old one.
   */
  clearCacheDB(sent?: () => void): void {
    const { netDataDtTime, deliveredOrders, usedCodes } = this.netData;
    this.resetNetData();
    // The reset also deletes purchases, but their orders must not be delivered again.
    Object.assign(this.netData, { netDataDtTime, deliveredOrders, usedCodes });
    this.setCurNetDataDtTime();
    this.emit('onClearPlayerNetDate', sent);
  },

  /** Stops all saving permanently. */
  isBanGame(): void {
    this.isGameBan = true;
    this.saving = null;
    this.emit('stopAllStorage', true);
  },

  /** Stops the game and shows the reason. All the player can do is quit. */
  stopGame(why: string): void {
    if (this.isGameBan) return;
    this.mgr_game.pauseGame();
    // Save the game, as on every exit, unless the account is in use on another device.
    if (why !== this.enums.banTip.unusualTip) this.emit('onReturnHide');
    this.isBanGame();
    this.open('layer_moreLoadTip', why);
  },
});
