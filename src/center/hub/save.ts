import { env } from '../../engine';
import { newNetData } from '../record';
import { hubPart } from './part';

/** Marks for the save scheduler, which does all writing. */
export const save = hubPart({
  /** The record changed. */
  sendNetData(): void {
    this.isWaitSave = true;
    this.isWaitServerSave = true;
  },

  /** Something was drawn or paid for: don't wait for the next upload. */
  sendSpecialSave(): void {
    this.isSpecialSave = true;
  },

  resetNetData(): void {
    this.netData = newNetData(this.serverTime);
  },

  setIsSaveCache(allowed: boolean): void {
    this.isSaveCache = allowed;
    env.log('更新本地存储', allowed);
  },

  /** Stops all saving for good. */
  isBanGame(): void {
    this.isGameBan = true;
    this.emit('stopAllStorage', true);
  },
});
