import { env } from '../../engine';
import { newNetData } from '../record';
import { owningTab, noteKillsInUploadedSave, recordDigest, storeSave } from '../record/store';
import { hubMixin } from './mixin';

/** Writing and uploading the save. `layer_storage` decides when, by the flags that are set here. */
export const save = hubMixin({
  /** Marks the save as changed. Whatever changes it calls this, or is followed by something that does. */
  sendNetData(): void {
    this.isWaitSave = true;
    this.isWaitServerSave = true;
  },

  /** Asks for an early upload, after something valuable was won. */
  sendSpecialSave(): void {
    this.isSpecialSave = true;
  },

  /** Clears a flag: 1 local write, 2 upload, 3 early upload. */
  doSave(kind: number): void {
    if (kind === 1) this.isWaitSave = false;
    else if (kind === 2) this.isWaitServerSave = false;
    else if (kind === 3) this.isSpecialSave = false;
  },

  /** Turns saving off for a fight, and on again after it. Earlier changes are written before. */
  setIsSaveCache(allowed: boolean): void {
    if (!allowed && this.isSaveCache) {
      this.writeChanges();
      this.writeNextStep();
    }
    this.isSaveCache = allowed;
    env.log('更新本地存储', allowed);
  },

  /** Gives the save a new time stamp, which is always later than the last one, even if the clock was set back. */
  setCurNetDataDtTime(): void {
    const { netData } = this;
    env.log('更新本地存储时间戳：', netData.netDataDtTime);
    netData.netDataDtTime = Math.max(this.serverTime, netData.netDataDtTime + 1);
    this.sendNetData();
  },

  /** Whether the game was opened in another tab later: then only that tab writes the save. */
  isOpenInNewerTab(): boolean {
    const mark = owningTab(this.cacheName);
    return mark !== null && this.tabId !== null && mark !== this.tabId;
  },

  /** Turns saving on again and saves at once, so that the result of a run can't be lost. */
  resumeSaving(): void {
    this.setIsSaveCache(true);
    this.emit('autoServerDt');
  },

  /**
   * Begins to write changes to the device. Returns false if there are none, or saving is off. While the login is
   * unconfirmed the time stamp stays, so that a save from another device counts as newer.
   */
  writeChanges(): boolean {
    if (this.isGameBan || !this.isSaveCache || !this.isWaitSave) return false;
    if (!this.isLoginUnconfirmed) this.setCurNetDataDtTime();
    this.doSave(1);
    this.writeInSteps(() => {});
    return true;
  },
  /** Writes all changes at once, since the page may be closed now. During a sortie only earlier changes are kept. */
  writeBeforeExit(): void {
    this.writeChanges();
    while (this.saving) this.writeNextStep();
  },

  /** Writes the save to the device at once, and returns its text. If that fails, it is tried again later. */
  writeLocalSave(): string {
    const { saving } = this;
    this.saving = null;
    const steps = this.saveSteps();
    let step = steps.next();
    while (!step.done) step = steps.next();
    saving?.done(step.value);
    return step.value;
  },

  /** The same in steps, one in each frame, so that a long save doesn't drop frames. */
  writeInSteps(done: (save: string) => void): void {
    // The last write hasn't finished: frames are slow, or something had to be saved at once. This one ends both.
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
    // Joined by hand, since the long record is text already.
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
   * Saves to the device and the service at once. `done` gets whether the service has accepted it. Refused while the
   * login is unconfirmed, during the tutorial, and during a sortie.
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

  /** A value as JSON-like text with single quotes. Nothing calls it. */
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
   * Resets the player's game. The new time stamp makes this copy newer than the service's. `sent` runs when the service
   * has it: until then another device may bring the old save back.
   */
  clearCacheDB(sent?: () => void): void {
    const { netDataDtTime, deliveredOrders, usedCodes } = this.netData;
    this.resetNetData();
    // Purchases are lost with the rest: their orders must not be delivered again.
    Object.assign(this.netData, { netDataDtTime, deliveredOrders, usedCodes });
    this.setCurNetDataDtTime();
    this.emit('onClearPlayerNetDate', sent);
  },

  /** Stops all saving for good. */
  isBanGame(): void {
    this.isGameBan = true;
    this.saving = null;
    this.emit('stopAllStorage', true);
  },

  /** Stops the game and tells the player why. The notice can only be left by quitting. */
  stopGame(why: string): void {
    if (this.isGameBan) return;
    this.mgr_game.pauseGame();
    // Saves as on any exit, unless the account is playing on another device.
    if (why !== this.enums.banTip.unusualTip) this.emit('onReturnHide');
    this.isBanGame();
    this.open('layer_moreLoadTip', why);
  },
});
