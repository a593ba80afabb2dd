import { CHALLENGE_NUMBERS, defines, toRecord, type ChallengeNumber, type GameMode } from '../../configs';
import { emptyFormation, type Dict, type Time } from './parts';

export interface GameModeRecord {
  /** Number of attempts used today. In the boss modes, it is the number of attempts left. */
  curUseNum: number;
  maxRecordNum: number;
  /** Time when the attempts were last reset. */
  lastTime: Time;
  /**
   * Uids of the heroes in the team. On the bridge and in the duel ladders, the team has six positions, and -1 is an
   * empty one.
   */
  followList: number[];
  /** The team that the player last confirmed. */
  loadfollowList: number[];
}

/** Endless defence. Each additional map has its own best result. */
export interface EndlessRecord extends GameModeRecord {
  maxRecordNum2: number;
  maxRecordNum3: number;
  maxRecordNum4: number;
}

export interface BossRecord extends GameModeRecord {
  /** The round to which the best result belongs. In the spring trial, the last completed season. */
  lastWaveNum: number;
  /** Whether the reward for the rank in that season has been paid. Used only in the spring trial. */
  isLastBalance: boolean;
}

export interface SpringBossRecord extends BossRecord {
  /** State of each boss, by day and boss, such as "3_0". 0: alive. 1: reward can be claimed. 2: reward claimed. */
  killRewardRecord: Dict<number>;
  curSeason: number;
}

export interface RunResult {
  mode: GameMode;
  isWon: boolean;
  /** Number of the level, if the mode has levels. */
  level: number;
  /** Number of kills, waves or points, if the rewards depend on it. */
  score: number;
}

/** The rival in a duel, and the rival's rank. */
export interface DuelDetails {
  userId: number;
  rank: number;
  /** The rival's id at the game service, needed for sweeps in the newcomers' ladder. */
  openid?: string;
  /** Id under which the ladder stores the duel. */
  fight?: number;
  isSwept?: boolean;
}
export interface ScoreDetails {
  season: number;
}
/** The boss that the player has hit in the spring trial. */
export interface BossHitDetails {
  boss: number;
  day: number | string;
}
export type ReportDetails = DuelDetails | ScoreDetails | BossHitDetails | Record<string, never>;

/** A run or sweep to be reported to a service. The save keeps it until the service has answered. */
export interface PendingReport {
  run: RunResult;
  /**
   * Details that the service needs in addition to the result, such as the rival, the season or the boss. Created by
   * `reportDetails`.
   */
  facts: ReportDetails;
  /**
   * Rewards for the run, which are credited when the service accepts the report. If the report is sent again, they are
   * credited even if the service rejects it, because it may have accepted the first attempt.
   */
  pays: readonly string[];
  /** Time of the report, which helps the service to recognise repeated reports. */
  at: Time;
}

/** A ladder with duels against other players' teams. */
export interface LadderRecord {
  curSeason: number;
  /** The player's tier, from 1. */
  curPart: number;
  /** Number of attempts used today, and in the whole season. */
  curUseNum: number;
  curRecordNum: number;
  dayTime: Time;
  followList: number[];
  loadfollowList: number[];
  /** Number of times that the player has uploaded a team today. */
  everyDayUpLoadNum: number;
}

export interface ModesRecord extends Record<`gameMode${ChallengeNumber}Dt`, GameModeRecord> {
  /** Days of the story whose chest has been claimed. */
  rewardPartBoxList: number[];
  /** Levels of the hard mode that the player has won. `hardQuickNum` is the number of sweeps left today. */
  rewardHardLevelID: number[];
  hardQuickNum: number;
  /** Currently unused. */
  hardFreeNum: number;
  gameModeEndLessDt: EndlessRecord;
  bossTestDt: BossRecord;
  gameModeCataclysmDt: {
    /** The highest level that the player has won. `allGetRewardId` contains the levels whose chest has been claimed. */
    curLevelId: number;
    allGetRewardId: number[];
    followList: number[];
    loadfollowList: number[];
  };
  brokenBridge: {
    /** The next level to play. */
    curBrokenBridgeId: number;
    /** Number of unopened chests. */
    boxNum: number;
    /** Number of wins towards the next chest. */
    nextBoxNum: number;
    /**
     * Number of levels by which the player's fights are easier than the level number suggests. Above 0 only for players
     * who were far ahead when the levels became harder.
     */
    levelsAhead: number;
    followList: number[];
    loadfollowList: number[];
  };
  brokenBridgeGameSpeed: number;
  rankModeDt: {
    curSeason: number;
    /** The player's tier, from 1. */
    curPart: number;
    /** Number of attempts used today, and in the whole season. */
    curUseNum: number;
    curRecordNum: number;
    /** Best score of the season. */
    curRecordScore: number;
    dayTime: Time;
    followList: number[];
    loadfollowList: number[];
    /** Indexes of the claimed participation boxes. */
    allGetBox: number[];
    /** Rounds of this season whose reward has been claimed. `pvpModeDt` has the same field. */
    getRewardSeason: number[];
  };
  pvpModeDt: LadderRecord & { getRewardSeason: number[] };
  /**
   * `isGetReward` is true if the player has claimed the reward of the newcomers' ladder. The ladder has then ended for
   * this player.
   */
  newPvpModeDt: LadderRecord & { isGetReward: boolean };
  /** Number of purchases in the ladder's shop this season, by offer. */
  pvpShopLimit: Dict<number>;
  newYearBossTest: SpringBossRecord;
  /** Number of air drops that the player has taken today. */
  lookAirFlyNum: number;
  /**
   * Reports of runs and sweeps that haven't been answered yet. Each one is resent until the service answers, and then
   * removed.
   */
  sent: PendingReport[];
}

const mode = (): GameModeRecord => ({
  curUseNum: 0,
  maxRecordNum: 0,
  lastTime: 0,
  followList: [],
  loadfollowList: [],
});

const ladder = (): Omit<LadderRecord, 'everyDayUpLoadNum'> => ({
  curSeason: 0,
  curPart: 1,
  curUseNum: 0,
  curRecordNum: 0,
  dayTime: 0,
  followList: emptyFormation(),
  loadfollowList: emptyFormation(),
});

export const modes = (): ModesRecord => ({
  rewardPartBoxList: [],
  rewardHardLevelID: [],
  hardQuickNum: 20,
  hardFreeNum: defines.hardFreeNum,
  ...toRecord(
    CHALLENGE_NUMBERS.map((number) => `gameMode${number}Dt` as const),
    mode,
  ),
  gameModeEndLessDt: { ...mode(), maxRecordNum2: 0, maxRecordNum3: 0, maxRecordNum4: 0 },
  bossTestDt: { ...mode(), curUseNum: 5, lastWaveNum: 0, isLastBalance: true },
  gameModeCataclysmDt: { curLevelId: 0, allGetRewardId: [], followList: [], loadfollowList: [] },
  brokenBridge: {
    curBrokenBridgeId: 1,
    boxNum: 0,
    nextBoxNum: 0,
    levelsAhead: 0,
    followList: emptyFormation(),
    loadfollowList: [],
  },
  brokenBridgeGameSpeed: 1,
  rankModeDt: {
    curSeason: 0,
    curPart: 1,
    curUseNum: 0,
    curRecordNum: 0,
    curRecordScore: 0,
    dayTime: 0,
    followList: [],
    loadfollowList: [],
    allGetBox: [],
    getRewardSeason: [],
  },
  pvpModeDt: { ...ladder(), getRewardSeason: [], everyDayUpLoadNum: 0 },
  newPvpModeDt: { ...ladder(), isGetReward: false, everyDayUpLoadNum: 0 },
  pvpShopLimit: {},
  newYearBossTest: { ...mode(), lastWaveNum: 0, killRewardRecord: {}, curSeason: 0, isLastBalance: true },
  lookAirFlyNum: 0,
  sent: [],
});
