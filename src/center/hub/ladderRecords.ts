import { settings } from '../../configs';
import { env } from '../../engine';
import { hubMixin } from './mixin';

/** Number of rounds in a ladder season. Each round has its own reward. */
export const ROUNDS_PER_SEASON = 7;

/** Attempts, seasons and purchases of the ladders. */
export const ladderRecords = hubMixin({
  /** Adds to the number of used attempts. A negative number gives attempts back. */
  setPvPModePlayNum(n: number): void {
    countAttempt(this.netData.pvpModeDt, n);
    this.sendNetData();
  },

  setNewPvPModePlayNum(n: number): void {
    countAttempt(this.netData.newPvpModeDt, n);
    this.sendNetData();
  },

  /** Marks the reward for a round as claimed. */
  setPvPModeGradeReward(round: number): void {
    env.log('记录赛季奖励！：', round);
    const { getRewardSeason } = this.netData.pvpModeDt;
    if (round < 1 || round > ROUNDS_PER_SEASON || getRewardSeason.includes(round)) return;
    getRewardSeason.push(round);
    env.log('记录赛季奖励成功！：', round);
    this.sendNetData();
  },

  /** Called when the player has claimed the reward of the newcomers' ladder. The ladder then ends for this player. */
  setNewPvPModeGradeReward(): void {
    this.netData.newPvpModeDt.isGetReward = true;
    this.initNewPlayerPvpState();
    this.sendNetData();
  },

  /** Counts a purchase in the ladder's shop. */
  getPvPShopReward(goods: number): void {
    const { pvpShopLimit } = this.netData;
    pvpShopLimit[goods] = (pvpShopLimit[goods] ?? 0) + 1;
    this.sendNetData();
  },

  isInPvPSeason(time: number): boolean {
    const roundEnds = this.mgr_game.gamePvPRoundTime;
    return (
      roundEnds.length === ROUNDS_PER_SEASON &&
      time >= this.ad.disanfang.headInfo.rankNumberTime &&
      time <= roundEnds[ROUNDS_PER_SEASON - 1]
    );
  },

  /** Selects the player's ladder. If the newcomers' ladder is on, players must finish it before the arena opens. */
  initNewPlayerPvpState(): void {
    const isNewcomer = settings.newcomersLadder && !this.netData.newPvpModeDt.isGetReward;
    this.mgr_game.newPlayerPvpIsOpen = isNewcomer;
    this.mgr_game.isInNewPlayerPvp = isNewcomer ? 1 : 0;
  },

  // Other modes

  setCataclysmMaxLevel(level: number): void {
    this.netData.gameModeCataclysmDt.curLevelId = level;
    this.sendNetData();
  },
  /** The boss trial has no ranking. Its scores are reported as accepted (0), but never sent. */
  updateSaveRankDt_BossTest(_score: number, done: (code: number) => void): void {
    done(0);
  },
});

export function countAttempt(ladder: { curUseNum: number; curRecordNum: number }, n: number): void {
  ladder.curUseNum = Math.max(ladder.curUseNum + n, 0);
  ladder.curRecordNum = Math.max(ladder.curRecordNum + n, 0);
}
