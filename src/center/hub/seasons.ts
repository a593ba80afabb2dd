import { defines, enums } from '../../configs';
import { DAY } from '../record';
import { ROUNDS_PER_SEASON } from './ladderRecords';
import { hubMixin } from './mixin';
import { PASS_BOSS_ATTEMPTS } from './passes';

/** Length of a round in a ladder season, in days. After each round, players get rewards for their rank. */
export const ROUND_DAYS = 2;
/**
 * Number of days after which the boss of the boss trial changes. Players without the breakthrough pass have
 * `BOSS_ATTEMPTS` attempts at each boss.
 */
export const BOSS_DAYS = 3;
export const BOSS_ATTEMPTS = 5;
/** Number of daily attempts at the spring trial. */
export const SPRING_ATTEMPTS = 3;

/** Seasons of the ladders and of the spring trial, and rounds of the boss trial. */
export const seasons = hubMixin({
  /**
   * Called when the game starts, at midnight, and when the ladder is opened. Begins a new season and resets the daily
   * attempts.
   */
  updatePvPModeDt(): void {
    const { isOpenPeopleGame, rankNumber, rankNumberTime } = this.ad.disanfang.headInfo;
    const { netData, mgr_game, serverTime } = this;
    mgr_game.gamePvPRoundTime = isOpenPeopleGame
      ? Array.from({ length: ROUNDS_PER_SEASON }, (_, i) => rankNumberTime + (i + 1) * ROUND_DAYS * DAY)
      : [];
    // The ladder's response can also begin a season, so the save may be ahead of the switches.
    if (this.areSwitchesLoaded && netData.pvpModeDt.curSeason < rankNumber) this.enterSeason(rankNumber);
    if (this.isInPvPSeason(serverTime)) this.openLadderDay(netData.pvpModeDt);
  },

  /**
   * If a season has ended while the game was running, loads the number and start time of the next one. All other remote
   * switches keep their values until the game is restarted.
   */
  fetchSeason(done: () => void): void {
    const { disanfang } = this.ad;
    const { gamePvPRoundTime, gameRankRoundTime } = this.mgr_game;
    // If a ladder is closed, its list is empty and it doesn't count as over.
    const isOver = [gamePvPRoundTime, gameRankRoundTime].some(
      (roundEnds) => this.serverTime > roundEnds[ROUNDS_PER_SEASON - 1],
    );
    if (!isOver) return done();
    const previous = disanfang.headInfo;
    this.vornGetConfigsList_req(() => {
      const { rankNumber, rankNumberTime, rankSeason, rankSeasonTime } = disanfang.headInfo;
      disanfang.headInfo = { ...previous, rankNumber, rankNumberTime, rankSeason, rankSeasonTime };
      this.updatePvPModeDt();
      this.updateRankModeDt();
      done();
    });
  },

  /**
   * Resets the ladder's record for a new season, but keeps the teams. Called when a new season appears in the switches
   * or in the ladder's response.
   */
  enterSeason(season: number): void {
    const { netData } = this;
    if (netData.pvpModeDt.curSeason === season) return;
    // All ten attempts count as used until the daily reset adds new ones.
    const fresh = { curSeason: season, curPart: 1, curUseNum: 10, curRecordNum: 0, dayTime: 0 };
    Object.assign(netData.pvpModeDt, fresh, { getRewardSeason: [], everyDayUpLoadNum: 0 });
    netData.pvpShopLimit = {};
  },

  /** Resets the daily attempts at the newcomers' ladder, which has only one season. */
  updateNewPvPModeDt(): void {
    if (this.mgr_game.isInNewPlayerPvp) this.openLadderDay(this.netData.newPvpModeDt);
  },

  openLadderDay(ladder: { dayTime: number; curUseNum: number; everyDayUpLoadNum: number }): void {
    if (this.mgr_tool.isToday(ladder.dayTime, this.serverTime)) return;
    Object.assign(ladder, { curUseNum: 0, everyDayUpLoadNum: 0, dayTime: this.serverTime });
  },

  // Boss trial

  /** Updates the current boss and round. With `refresh`, requests the server's time first. */
  bossTestIdByTime(refresh = false): void {
    if (refresh) {
      this.withServerTime(() => this.bossTestIdByTime());
      return;
    }
    const { bossTestStartTime, bossTestIdList } = defines;
    const round = Math.floor(this.mgr_tool.costDay(bossTestStartTime, this.serverTime) / BOSS_DAYS);
    this.mgr_game.curBossTestWaveNum = round;
    this.mgr_game.curBossTestId = bossTestIdList[round % bossTestIdList.length];
    this.initBossTestDt();
  },

  /** Begins a new round if one is due. Returns whether a new round has begun. */
  initBossTestDt(): boolean {
    const { bossTestDt, roleBreakPassCheckInfo } = this.netData;
    const round = this.mgr_game.curBossTestWaveNum;
    if (bossTestDt.lastWaveNum === round) return false;
    const curUseNum = BOSS_ATTEMPTS + (roleBreakPassCheckInfo.isBuySpecial ? PASS_BOSS_ATTEMPTS : 0);
    Object.assign(bossTestDt, { curUseNum, lastWaveNum: round, isLastBalance: false, maxRecordNum: 0 });
    this.sendNetData();
    return true;
  },

  /** Adds attempts. A negative number uses attempts up. */
  costBossTestNum(n: number): void {
    const { bossTestDt } = this.netData;
    bossTestDt.curUseNum = Math.max(bossTestDt.curUseNum + n, 0);
    if (n < 0) this.addSpecialTaskRecordNum(1, enums.taskTotal.bossFights);
    this.sendNetData();
  },

  /** Time until the next boss, as "1天 02:03:04". */
  bossTestListTime(): string {
    const passed = this.mgr_tool.costDay(defines.bossTestStartTime, this.serverTime);
    return this.timeLeftOfDays(BOSS_DAYS - (passed % BOSS_DAYS));
  },

  // Spring trial: five bosses a day for ten days, which all players fight together

  /** Resets the record for a new season. Called when the trial's screen opens. */
  resetNianModeDt(): void {
    const season = this.ad.disanfang.headInfo.NianNumber;
    const trial = this.netData.newYearBossTest;
    if (trial.curSeason === season) return;
    // The last season may have ended while the player was away. If the player has a score in that season, the reward
    // can still be claimed.
    const wasClaimable = trial.lastWaveNum === trial.curSeason;
    const isLastBalance = wasClaimable ? trial.isLastBalance : !trial.maxRecordNum;
    const empty = {
      curUseNum: SPRING_ATTEMPTS,
      maxRecordNum: 0,
      followList: [],
      loadfollowList: [],
      killRewardRecord: {},
    };
    Object.assign(trial, empty, { lastWaveNum: trial.curSeason, curSeason: season, isLastBalance });
    for (let day = 0; day < defines.newYearBossTestDayNum; day++) {
      defines.newYearbossTestIdList.forEach((_, boss) => (trial.killRewardRecord[`${day}_${boss}`] = 0));
    }
    this.sendNetData();
  },
  /** Makes the reward for the rank claimable after the last day of the season. Takes effect once per season. */
  initNewYearBossTestRewardCanGet(): void {
    const trial = this.netData.newYearBossTest;
    if (trial.lastWaveNum === trial.curSeason) return;
    this.withServerTime(() => {
      const passed = this.mgr_tool.costDay(this.ad.disanfang.headInfo.NianTwoStartTime, this.serverTime);
      if (passed < defines.newYearBossTestDayNum) return;
      Object.assign(trial, { isLastBalance: false, lastWaveNum: trial.curSeason });
      this.sendNetData();
    });
  },
  /** Adds attempts, up to the daily maximum. A negative number uses attempts up. */
  costNewYearBossTestNum(n: number): void {
    const trial = this.netData.newYearBossTest;
    trial.curUseNum = Math.min(Math.max(trial.curUseNum + n, 0), SPRING_ATTEMPTS);
    this.gameTool.isHaveNewYearBossRed();
    this.sendNetData();
  },
  /**
   * Sets the state of the reward for a boss: 1 if the boss has been killed, 2 if the reward has been claimed. `key`
   * consists of the day and the boss, such as "3_0".
   */
  getNewYearBossKillReward(key: string, state: 1 | 2): void {
    this.netData.newYearBossTest.killRewardRecord[key] = state;
    this.sendNetData();
  },
  newYearbossTestListTime(): string {
    const passed = this.mgr_tool.costDay(this.ad.disanfang.headInfo.NianTwoStartTime, this.serverTime);
    const left = defines.newYearBossTestDayNum - passed;
    if (left <= 0 || left > defines.newYearBossTestDayNum) return '0天:00:00:00';
    return this.timeLeftOfDays(left);
  },
});
