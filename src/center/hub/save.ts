import { env } from '../../engine';
import { newNetData } from '../record';
import { saveOwner, noteSentKills, recordDigest, storeSave } from '../record/store';
import { hubMixin } from './mixin';

/** Marks for the save scheduler, which decides when to write; and the writing itself. */
export const save = hubMixin({
  /** The record changed: everything that changes it ends with this. */
  sendNetData(): void {
    this.isWaitSave = true;
    this.isWaitServerSave = true;
  },

  /** Something valuable was drawn: don't wait for the next upload. */
  sendSpecialSave(): void {
    this.isSpecialSave = true;
  },

  /** Takes a mark back: 1 local write, 2 upload, 3 special save. */
  doSave(kind: number): void {
    if (kind === 1) this.isWaitSave = false;
    else if (kind === 2) this.isWaitServerSave = false;
    else if (kind === 3) this.isSpecialSave = false;
  },

  /** Off for the length of a sortie. What was done before it is kept, as it is now. */
  setIsSaveCache(allowed: boolean): void {
    if (!allowed && this.isSaveCache) {
      this.writeChanges();
      this.writeNextStep();
    }
    this.isSaveCache = allowed;
    env.log('更新本地存储', allowed);
  },

  /**
   * Stamps the save as it is now; that alone is a change. What has been played on is newer than what it began with, also
   * when the phone's clock was put back and nobody can be asked for the time.
   */
  setCurNetDataDtTime(): void {
    const { netData } = this;
    env.log('更新本地存储时间戳：', netData.netDataDtTime);
    netData.netDataDtTime = Math.max(this.serverTime, netData.netDataDtTime + 1);
    this.sendNetData();
  },

  /** The game was opened once more on this device, in another tab: what is played there is the newer save. */
  isOpenInNewerTab(): boolean {
    const mark = saveOwner(this.cacheName);
    return mark !== null && this.tabId !== null && mark !== this.tabId;
  },

  /** What a result shows belongs to the player, whatever he does next. */
  resumeSaving(): void {
    this.setIsSaveCache(true);
    this.emit('autoServerDt');
  },

  /**
   * Begins to write what has changed, if there is something, on the device only. With an open login the old stamp stays, so
   * that what was played on elsewhere is newer.
   */
  writeChanges(): boolean {
    if (this.isGameBan || !this.isSaveCache || !this.isWaitSave) return false;
    if (!this.isLoginUnconfirmed) this.setCurNetDataDtTime();
    this.doSave(1);
    this.writeInSteps(() => {});
    return true;
  },
  /** Many who leave never come back to this run. Of a sortie nothing is kept but what was there before it. */
  writeBeforeExit(): void {
    this.writeChanges();
    while (this.saving) this.writeNextStep();
  },

  /** Keeps the save on the device, at once, and returns its text. What the device refuses is tried again. */
  writeLocalSave(): string {
    const { saving } = this;
    this.saving = null;
    const steps = this.saveSteps();
    let step = steps.next();
    while (!step.done) step = steps.next();
    saving?.done(step.value);
    return step.value;
  },

  /** The same a step at a time, one in each frame: a long record would be felt. */
  writeInSteps(done: (save: string) => void): void {
    // Two seconds weren't enough for the last one: on a game that stands nearly still nothing may wait for frames.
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
    // Put together by hand: the save is long, and its text is here already.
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
   * The record as it is now, to the device and to the service at once. Answers whether the service has it: from then on
   * no lost phone can take it away. Not while somebody may have played on elsewhere, nor from a tutorial, nor in a fight,
   * which would be kept half fought.
   */
  saveAtOnce(done: (isTaken: boolean) => void): void {
    if (this.isGameBan || this.isLoginUnconfirmed || this.isNewGuide || !this.isSaveCache) return done(false);
    this.setCurNetDataDtTime();
    for (const kind of [1, 2, 3]) this.doSave(kind);
    this.uploadSave(this.writeLocalSave(), done);
  },

  uploadSave(save: string, done?: (isTaken: boolean) => void): void {
    const { killNum } = this.netData.roleTitleRecordDt;
    this.vornRequsetDt_req(save, (isTaken) => {
      env.log(isTaken ? '服务端存储ok' : '服务端存储Error');
      if (isTaken) noteSentKills(this.cacheName, killNum);
      else this.isWaitServerSave = true;
      done?.(isTaken);
    });
  },

  /** A value as text with keys in single quotes. */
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
   * The player starts all over. The stamp makes this copy newer than the server's. `sent` when the service has it: until
   * then another phone may bring the old one back.
   */
  clearCacheDB(sent?: () => void): void {
    const { netDataDtTime, deliveredOrders, usedCodes } = this.netData;
    this.resetNetData();
    // What was bought goes with the rest, and doesn't come again.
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

  /** Ends the run and says why; the notice's one button leaves the game. */
  stopGame(why: string): void {
    if (this.isGameBan) return;
    this.mgr_game.pauseGame();
    // What may be saved is, as whenever the game is left; not when somebody else plays on by now.
    if (why !== this.enums.banTip.unusualTip) this.emit('onReturnHide');
    this.isBanGame();
    this.open('layer_moreLoadTip', why);
  },
});
