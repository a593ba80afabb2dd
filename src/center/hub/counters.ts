/*
 * Replaces the saved cataclysm level with the caller's value, then calls `sendNetData`.
 */
import { hubPart } from './part';

export const counters = hubPart({
  setCataclysmMaxLevel(level: number): void {
    this.netData.gameModeCataclysmDt.curLevelId = level;
    this.sendNetData();
  },
});
