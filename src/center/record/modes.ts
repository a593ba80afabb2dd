import { CHALLENGE_NUMBERS, defines, toRecord, type ChallengeNumber, type GameMode } from '../../configs';
import { emptyFormation, type Dict, type Time } from './parts';

export interface GameModeRecord {
  /** Attempts used today; in the boss modes the attempts that are left. */
  curUseNum: number;
  maxRecordNum: number;
  /** Last daily reset. */
  lastTime: Time;
  /** The team: uids of its heroes. On the bridge and the ladders of duels it has six places, -1 for nobody. */
  followList: number[];
  /** The team as it was confirmed last. */
  loadfollowList: number[];
}

/** Endless defence, with a best for each further map. */
export interface EndlessRecord extends GameModeRecord {
  maxRecordNum2: number;
  maxRecordNum3: number;
  maxRecordNum4: number;
}

export interface BossRecord extends GameModeRecord {
  /** Round to which the best result belongs; in the spring trial the last season that is over. */
  lastWaveNum: number;
  /** The reward for the rank in that season was paid. The boss trial has none. */
  isLastBalance: boolean;
}

export interface SpringBossRecord extends BossRecord {
  /** By day and boss, joined by "_": 0 alive, 1 its reward waits, 2 taken. */
  killRewardRecord: Dict<number>;
  curSeason: number;
}

/** Result of a run. */
export interface RunResult {
  mode: GameMode;
  isWon: boolean;
  /** The level, in modes that have levels. */
  level: number;
  /** Kills, waves or points, in modes whose rewards depend on them. */
  score: number;
}

/** The rival of a duel, and his rank. */
export interface DuelDetails {
  userId: number;
  rank: number;
  /** The rival's id at the game service, by which the newcomers' ladder sweeps him. */
  openid?: string;
  /** Id of the duel at the ladder. */
  fight?: number;
  isSwept?: boolean;
}
export interface ScoreDetails {
  season: number;
}
/** The boss of the spring trial that was hit. */
export interface BossHitDetails {
  boss: number;
  day: number | string;
}
export type ReportDetails = DuelDetails | ScoreDetails | BossHitDetails | Record<string, never>;

/** A run or sweep that was reported to a service. It stays in the save until the service has answered. */
export interface PendingReport {
  run: RunResult;
  /** The `reportDetails` of the run, which its service needs besides the result: the rival, the season or the boss. */
  facts: ReportDetails;
  /** Rewards that are credited when the service accepts it, or has answered a repeated report. */
  pays: readonly string[];
  /** Time of the report, by which the service recognises a repeated one. */
  at: Time;
}

/** A ladder against the teams of other players. */
export interface LadderRecord {
  curSeason: number;
  /** Tier from 1. */
  curPart: number;
  /** Attempts used today, and in the whole season. */
  curUseNum: number;
  curRecordNum: number;
  dayTime: Time;
  followList: number[];
  loadfollowList: number[];
  /** How often the player has uploaded his team today. */
  everyDayUpLoadNum: number;
}

export interface ModesRecord extends Record<`gameMode${ChallengeNumber}Dt`, GameModeRecord> {
  /** Days of the story whose chest was claimed. */
  rewardPartBoxList: number[];
  /** Won levels of the hard mode, and its sweeps that are left today. */
  rewardHardLevelID: number[];
  hardQuickNum: number;
  /** Nothing reads it. */
  hardFreeNum: number;
  gameModeEndLessDt: EndlessRecord;
  bossTestDt: BossRecord;
  gameModeCataclysmDt: {
    /** Highest won level, and levels whose chest was claimed. */
    curLevelId: number;
    allGetRewardId: number[];
    followList: number[];
    loadfollowList: number[];
  };
  brokenBridge: {
    /** The level that comes next. */
    curBrokenBridgeId: number;
    /** Chests that wait to be opened. */
    boxNum: number;
    /** Wins towards the next chest. */
    nextBoxNum: number;
    /** So many levels earlier are the fights of players who got far when levels were easier. */
    levelsAhead: number;
    followList: number[];
    loadfollowList: number[];
  };
  brokenBridgeGameSpeed: number;
  rankModeDt: {
    curSeason: number;
    /** Tier from 1. */
    curPart: number;
    /** Attempts used today, and in the whole season. */
    curUseNum: number;
    curRecordNum: number;
    /** Best score of the season. */
    curRecordScore: number;
    dayTime: Time;
    followList: number[];
    loadfollowList: number[];
    /** Claimed boxes for taking part, from 0. */
    allGetBox: number[];
    /** Rounds of the season whose reward was claimed; so in `pvpModeDt`. */
    getRewardSeason: number[];
  };
  pvpModeDt: LadderRecord & { getRewardSeason: number[] };
  /** `isGetReward`: the newcomers' ladder has paid its reward, which ends it for this player. */
  newPvpModeDt: LadderRecord & { isGetReward: boolean };
  /** Purchases of the season in the ladder's shop, by offer. */
  pvpShopLimit: Dict<number>;
  newYearBossTest: SpringBossRecord;
  /** Air drops that were taken today. */
  lookAirFlyNum: number;
  /** Unanswered reports of runs and sweeps: each is sent again until its service has answered, and then removed. */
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
