import { enums } from '../../configs';
import { env } from '../../engine';
import { drawReward, parseReward } from '../gameTool/rewards';
import { addOnce } from '../hub/bags';
import type { DrawnReward } from './drawEvents';
import { hubMixin } from '../hub/mixin';
import { rowIdAt } from './turnTable';

export const POTS_PER_FLOOR = 20;
const POTS_PER_ROW = 5;
/** Value of `rewardType` for the key. 0 is a common reward, and 1 is a great one. */
export const KEY_REWARD = 2;

/** The `openBox` event. Each floor has pots to break, and one of them contains the key to the next floor. */
export const openBox = hubMixin({
  initOpenBox(): void {
    const info = this.netData.openBoxInfo;
    // The player may have closed the game after finding the key.
    if (info.isGetKey) this.nextOpenBox();
    this.initOpenBoxReward();
  },
  initOpenBoxReward(): void {
    const row = this.mgr_table.getT_openBoxConfig()[this.netData.openBoxInfo.id];
    const sign = this.mgr_table.getT_openBoxSignConfig()[1];
    Object.assign(this.mgr_game.activeInfo, {
      reward: { 0: row.commonReward, 1: row.supperReward },
      keyConfig: row.keyConfig,
      supperConfig: row.supperConfig,
      signReward: sign.freeReward,
      signBuyReward: Object.fromEntries(sign.moneyReward.map((rewards, i) => [i + 1, rewards])),
      spReward: sign.cengReward,
    });
  },
  nextOpenBox(): void {
    const info = this.netData.openBoxInfo;
    const floorNum = info.floorNum + 1;
    const id = rowIdAt(this.mgr_table.getT_openBoxConfig(), floorNum);
    Object.assign(info, { floorNum, id, drawNum: 0, superRewardNum: 0, isGetKey: false, unLockId: [] });
    this.initOpenBoxReward();
    this.emit('upDateOpenBoxReward');
    this.emit('upDateFloorRewardRed');
  },

  /** Draws the contents of the next pot. If the key hasn't been found before, it is in the last pot. */
  selectReward(): Omit<DrawnReward, 'rewardType'> & { rewardType: 0 | 1 | 2 } {
    const info = this.netData.openBoxInfo;
    const { reward, keyConfig, supperConfig } = this.mgr_game.activeInfo;
    const [keyFrom, keyChance] = keyConfig;
    const [greatFrom, greatChance, maxGreat] = supperConfig;
    const isLucky = (chance: number): boolean => 100 * env.random() <= chance;
    if (info.drawNum + 1 >= POTS_PER_FLOOR || (info.drawNum >= keyFrom && isLucky(keyChance))) {
      return { type: enums.commonType.item, id: enums.topValueType.openBoxKey, num: 1, rewardType: KEY_REWARD };
    }
    const isGreat = info.drawNum >= greatFrom && info.superRewardNum < maxGreat && isLucky(greatChance);
    if (isGreat) info.superRewardNum++;
    const pool = isGreat ? reward[1] : this.withoutLockedChips(reward[0], (text) => parseReward(text).cType);
    const { cType, cId, cNum } = drawReward(pool);
    return { type: cType, id: cId, num: cNum, rewardType: isGreat ? 1 : 0 };
  },
  /** Marks a pot as broken. `pot` starts at 1. */
  getBoxReward(pot: number): void {
    addOnce(this.netData.openBoxInfo.unLockId, pot);
    this.sendNetData();
  },
  /** Unbroken pots in the same row as `pot`. Numbers start at 0. */
  getAllCanSelectBox(pot: number): number[] {
    const first = pot - (pot % POTS_PER_ROW);
    const row = Array.from({ length: POTS_PER_ROW }, (_, i) => first + i);
    return row.filter((i) => !this.netData.openBoxInfo.unLockId.includes(i + 1));
  },
});
