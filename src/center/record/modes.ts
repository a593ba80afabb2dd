import { CARDS, defines, each, type Card } from '../../configs';
import { emptyFormation, type Bag, type Time } from './parts';

export interface GameModeRecord {
  /** Tries used today; in the boss modes the tries that are left. */
  curUseNum: number;
  maxRecordNum: number;
  /** Last daily reset. */
  lastTime: Time;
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
  /** Round to which the record belongs. */
  lastWaveNum: number;
  isLastBalance: boolean;
}

export interface SpringBossRecord extends BossRecord {
  /** By day and boss, joined by "_": 0 alive, 1 its reward waits, 2 taken. */
  killRewardRecord: Bag<number>;
  curSeason: number;
}

/** The end of a duel, as its ladder is told of it. */
export interface SentDuel {
  /** Its number at the service, where it has one. */
  fight: number;
  /** The rival, and the place that he held. */
  userId: number;
  rank: number;
  isWon: boolean;
}

/** The score of a run, as the score ladder is told of it, with the season and the tier in which it was reached. */
export interface SentScore {
  season: number;
  part: number;
  score: number;
}

/** A ladder against the teams of other players. */
export interface LadderRecord {
  curSeason: number;
  curPart: number;
  curUseNum: number;
  curRecordNum: number;
  dayTime: Time;
  followList: number[];
  loadfollowList: number[];
  everyDayUpLoadNum: number;
  /** The ladder was told, and has not answered yet. */
  sent: SentDuel | null;
}

export interface ModesRecord extends Record<`gameMode${Card}Dt`, GameModeRecord> {
  rewardPartBoxList: number[];
  rewardHardLevelID: number[];
  hardQuickNum: number;
  hardFreeNum: number;
  gameModeEndLessDt: EndlessRecord;
  bossTestDt: BossRecord;
  gameModeCataclysmDt: {
    curLevelId: number;
    allGetRewardId: number[];
    followList: number[];
    loadfollowList: number[];
  };
  brokenBridge: {
    curBrokenBridgeId: number;
    boxNum: number;
    /** Wins towards the next chest. */
    nextBoxNum: number;
    followList: number[];
    loadfollowList: number[];
  };
  brokenBridgeGameSpeed: number;
  rankModeDt: {
    curSeason: number;
    curPart: number;
    curUseNum: number;
    curRecordNum: number;
    curRecordScore: number;
    dayTime: Time;
    followList: number[];
    loadfollowList: number[];
    allGetBox: number[];
    getRewardSeason: number[];
    /** The ladder was told, and has not answered yet. */
    sent: SentScore | null;
  };
  pvpModeDt: LadderRecord & { getRewardSeason: number[] };
  newPvpModeDt: LadderRecord & { isGetReward: boolean };
  pvpShopLimit: Bag<number>;
  newYearBossTest: SpringBossRecord;
  lookAirFlyNum: number;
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
  sent: null,
});

export const modes = (): ModesRecord => ({
  rewardPartBoxList: [],
  rewardHardLevelID: [],
  hardQuickNum: 20,
  hardFreeNum: defines.hardFreeNum,
  ...each(
    CARDS.map((card) => `gameMode${card}Dt` as const),
    mode,
  ),
  gameModeEndLessDt: { ...mode(), maxRecordNum2: 0, maxRecordNum3: 0, maxRecordNum4: 0 },
  bossTestDt: { ...mode(), curUseNum: 5, lastWaveNum: 0, isLastBalance: true },
  gameModeCataclysmDt: { curLevelId: 0, allGetRewardId: [], followList: [], loadfollowList: [] },
  brokenBridge: {
    curBrokenBridgeId: 1,
    boxNum: 0,
    nextBoxNum: 0,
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
    sent: null,
  },
  pvpModeDt: { ...ladder(), getRewardSeason: [], everyDayUpLoadNum: 0 },
  newPvpModeDt: { ...ladder(), isGetReward: false, everyDayUpLoadNum: 0 },
  pvpShopLimit: {},
  newYearBossTest: { ...mode(), lastWaveNum: 0, killRewardRecord: {}, curSeason: 0, isLastBalance: true },
  lookAirFlyNum: 0,
});
