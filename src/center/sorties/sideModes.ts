import {
  CHALLENGE_NUMBERS,
  CHALLENGES,
  defines,
  enums,
  otherRow,
  type ChallengeNumber,
  type GameMode,
} from '../../configs';
import { callResult } from '../../libs/network/http';
import { getBigNumString } from '../../libs/tool/values';
import type { CommonGetDt } from '../../libs/payloads';
import { countForTasks } from '../actions/result';
import type { GD } from '../GD';
import { DUEL_MODES, type DuelMode } from '../ladders/duelModes';
import { reportScore } from '../ladders/scores';
import type { Cost } from './cost';
import type { BossHitDetails, ReportDetails, ModesRecord, RunResult, PendingReport } from '../record';
import { whyHardLevelLocked, cataclysmLevelName } from './levels';
import { springLockReason } from './trials';
import { tierRewards, type Tier } from './rewards';

const {
  gameMode: mode,
  commonType: kind,
  dayTaskType,
  sixDayTaskType,
  task,
  tipStr,
  topValueType,
  weekTaskType,
} = enums;

export type { RunResult };

/**
 * Response of a service to a reported run. If the run is rejected, the player gets the attempt back. If there is no
 * response, the report is sent again later.
 */
export type ReportStatus = 'accepted' | 'rejected' | 'noResponse';
export const reportStatusOf = (result: number): ReportStatus =>
  result === callResult.success ? 'accepted' : result === callResult.noAnswer ? 'noResponse' : 'rejected';

/** The service that must accept the runs of a mode. */
interface RunService {
  /** Data that the service needs in addition to the result. */
  reportDetails(gd: GD): ReportDetails;
  /** Sends the report. If the service rejects the first try, the player is told why. */
  report(gd: GD, report: PendingReport, isFirstTry: boolean, done: (result: number) => void): void;
}

interface Attempts {
  /** Remaining attempts for the day or the round. */
  left(gd: GD): number;
  /** Uses an attempt if `n` is 1, and gives it back if `n` is -1. */
  use(gd: GD, n: 1 | -1): void;
}

interface Sweep {
  /** Why sweeping is locked, or undefined if it is unlocked. */
  whyLocked?(gd: GD): string | undefined;
  /** The score that determines the rewards. */
  score?(gd: GD): number;
  cost: Cost;
  noAttemptsTip: string;
  /** The remaining fields are set only if sweeps differ from runs. */
  attempts?: Attempts;
  countRunForTasks?(gd: GD): void;
  rewards?(gd: GD, run: RunResult): readonly string[];
}

/** The differences between the side modes. The code that starts, sweeps and ends runs is shared. */
export interface SideMode {
  name: string;

  // Starting
  /** Maps from which one is chosen at random. Modes with levels define their maps in tables. */
  maps?: readonly number[];
  cost: Cost;
  attempts?: Attempts;
  /** The id of the `UnorderedTeam` that the player edits before the run. */
  teamId?: number;
  /** Whether the mode is listed. By default, it always is. */
  isShown?(gd: GD): boolean;
  /** Why the mode or the given level is locked, or undefined if it is unlocked. */
  whyLocked?(gd: GD, level: number): string | undefined;
  /** Counts a run or sweep for tasks or for a pass. */
  countRunForTasks?(gd: GD): void;
  /** Sets up the state of the mode for a new run. */
  prepare?(gd: GD, level: number): void;
  /** The event that closes the mode's entrance screen. */
  entranceCloseEvent: 'onCloseChallengeUi' | 'onCloseEndLessUi';
  sweep?: Sweep;

  // Ending
  /** Variant of `layer_dayEnd2` that is shown after a win. Timed modes have their own result screen and no variant. */
  winScreenVariant?: number;
  /**
   * Subtitle of the result screen, such as the name of the level or why the run ended. By default, the name of the
   * mode.
   */
  subtitle?(gd: GD): string;
  /** Text with the names of the best fighters. */
  mvpText?(gd: GD): string;
  /** Score of a run, whether won or lost. Modes without a score only have wins and losses. */
  score?(gd: GD): number;
  bestField?: readonly [record: BestRecord, field: BestField];
  /** Whether items dropped by zombies are credited only after a win. After a defeat, these items are lost. */
  isLootHeldBack?: boolean;
  rewards(gd: GD, run: RunResult): readonly string[];
  /** Extra boxes for each reward that consists of gear boxes. */
  extrasPerGearBox?(gd: GD): CommonGetDt[];
  /** Called after an accepted run to save further changes. */
  onCounted?(gd: GD, run: RunResult): void;
  service?: RunService;
  /** Flag that is set after a duel to reopen the arena's screen. */
  reopenArenaFlag?: 'isPVPreturn' | 'isNewPVPreturn';
  /**
   * Whether the score is called points (积分), as in trials. A run without points isn't reported, gives no rewards and
   * uses no attempt.
   */
  isScoredInPoints?: boolean;
}

type BestRecord = {
  [Name in keyof ModesRecord]: ModesRecord[Name] extends { maxRecordNum: number } ? Name : never;
}[keyof ModesRecord];
type BestField = 'maxRecordNum' | 'maxRecordNum2' | 'maxRecordNum3' | 'maxRecordNum4';

/** The player's best result in a mode, or 0 for modes without one. */
export function bestScore(gd: GD, which: GameMode): number {
  const best = SIDE_MODES[which]?.bestField;
  return best ? (gd.netData[best[0]] as Partial<Record<BestField, number>>)[best[1]]! : 0;
}

const item = (cId: number, cNum: number): CommonGetDt => ({ cType: kind.item, cId, cNum });

const describeDuel = ({ mgr_game: { pvpRoleList } }: GD): string => {
  const [own, rival] = pvpRoleList;
  if (own > 0 && rival > 0) return '难分高下，剩余生命多者胜';
  return own > 0 ? `对手全员倒下，我方剩${own}人` : `我方全员倒下，对手剩${rival}人`;
};

/** Names the hero with the most damage on each side, and his share of the damage. */
const describeMvps = ({ mgr_game }: GD): string => {
  const mvps = ['我方', '对手'].flatMap((side, i) => {
    const mvp = mgr_game.mvpOf(i);
    return mvp ? [`${side}${mvp.name} ${Math.round(mvp.share * 100)}%`] : [];
  });
  return mvps.length ? `出力最多：${mvps.join('，')}` : '';
};

// Daily challenges, which share their attempts

/**
 * Kills needed to unlock sweeping a challenge. A sweep gives the rewards for this number of kills. Players who reach
 * this number in the third challenge can also see the last two challenges.
 */
export const SWEEP_KILLS = 500;

const challengeAttempts: Attempts = {
  left({ netData }) {
    const { gameMode1Dt, superMonthCard, eternityCard } = netData;
    const monthCards = [superMonthCard, eternityCard].filter(({ getState }) => getState).length;
    return Math.max(defines.gameModeLimitNum[0] + monthCards - gameMode1Dt.curUseNum, 0);
  },
  use(gd, n) {
    const used = Math.max(gd.netData.gameMode1Dt.curUseNum + n, 0);
    for (const number of CHALLENGE_NUMBERS) gd.netData[`gameMode${number}Dt`].curUseNum = used;
    gd.sendNetData();
    gd.emit('upDateChallengeNum');
  },
};

function countChallenge(gd: GD): void {
  gd.addSpecialTaskRecordNum(1, enums.taskTotal.challenges);
  countForTasks(gd, { event: enums.eventTaskType.challenge });
}

const tiersOf = (gd: GD, which: GameMode): readonly Tier[] =>
  gd.mgr_table.getT_gameModeRewardInfoConfig()[which].killReward;

function challenge(number: ChallengeNumber): SideMode {
  const { name, maps, requiredKills } = CHALLENGES[number];
  const before = CHALLENGES[(number - 1) as ChallengeNumber];
  const cost = { oil: before ? defines.costOil : 0 };
  return {
    name,
    maps,
    cost,
    attempts: challengeAttempts,
    teamId: enums.team.challenge,
    isShown: number < 4 ? undefined : (gd) => bestScore(gd, mode.challenge3) >= SWEEP_KILLS,
    whyLocked: (gd) => {
      if (!before || bestScore(gd, before.mode) >= requiredKills) return undefined;
      return `${before.name}最大击杀超过${requiredKills}后解锁!`;
    },
    countRunForTasks: countChallenge,
    entranceCloseEvent: 'onCloseChallengeUi',
    sweep: {
      whyLocked: (gd) =>
        gd.netData[`gameMode${number}Dt`].maxRecordNum < SWEEP_KILLS
          ? `击杀数达到${SWEEP_KILLS}后解锁扫荡！`
          : undefined,
      score: () => SWEEP_KILLS,
      cost,
      noAttemptsTip: tipStr.challengeNotEnough,
    },
    score: ({ mgr_game }) => mgr_game.gameMode1Num,
    bestField: [`gameMode${number}Dt`, 'maxRecordNum'],
    rewards: (gd, run) => tierRewards(tiersOf(gd, run.mode), run.score),
  };
}

// Endless defence: four maps that share their attempts

const ENDLESS_ATTEMPTS = 2;
/** Waves that the player must survive on a map to unlock the next one. */
export const WAVES_FOR_NEXT_ENDLESS = 79;
/** Skills that add boxes of gear to the rewards. */
const WHITE_BOX_SKILL = 8;
const GREEN_BOX_SKILL = 9;

const endlessAttempts: Attempts = {
  left: ({ netData }) => Math.max(ENDLESS_ATTEMPTS - netData.gameModeEndLessDt.curUseNum, 0),
  use(gd, n) {
    const { gameModeEndLessDt: record } = gd.netData;
    record.curUseNum = Math.max(record.curUseNum + n, 0);
    gd.gameTool.isHaveEndlessRed();
    gd.sendNetData();
    gd.emit('onUpDateEndLess');
  },
};

function endless(name: string, maps: readonly number[], field: BestField, before?: GameMode): SideMode {
  const [food, oil] = defines.endLessMopUpCost;
  return {
    name,
    maps,
    cost: { oil },
    attempts: endlessAttempts,
    teamId: enums.team.challenge,
    whyLocked: (gd) =>
      before === undefined || bestScore(gd, before) >= WAVES_FOR_NEXT_ENDLESS
        ? undefined
        : `${SIDE_MODES[before]!.name}难度守过${WAVES_FOR_NEXT_ENDLESS}波后解锁`,
    countRunForTasks: (gd) =>
      countForTasks(gd, { main: task.endlessDefense, event: enums.eventTaskType.endlessDefense }),
    prepare: ({ mgr_game }) => mgr_game.resetResponMonNum(),
    entranceCloseEvent: 'onCloseEndLessUi',
    sweep: {
      score: ({ netData }) => netData.gameModeEndLessDt[field],
      cost: { food, oil },
      noAttemptsTip: tipStr.saoDownNumIsNod,
    },
    // The unfinished wave doesn't count.
    score: ({ mgr_game }) => Math.max(mgr_game.curEndLessMonWave - 1, 0),
    bestField: ['gameModeEndLessDt', field],
    rewards: (gd, run) => tierRewards(tiersOf(gd, run.mode), run.score),
    extrasPerGearBox: ({ gameTool }) =>
      [
        item(topValueType.randomWhiteWeapon, gameTool.getEndLessSkillNumBuff(WHITE_BOX_SKILL)[1]),
        item(topValueType.randomGreenWeapon, gameTool.getEndLessSkillNumBuff(GREEN_BOX_SKILL)[1]),
      ].filter(({ cNum }) => cNum > 0),
  };
}

// Levels

function countSortie(gd: GD): void {
  countForTasks(gd, { day: dayTaskType.goOut, week: weekTaskType.pass });
}
function countHard(gd: GD): void {
  countForTasks(gd, { main: task.hardMod, week: weekTaskType.hardMode, event: enums.eventTaskType.hardMode });
}
/** Completing this level of the hard mode unlocks sweeping. */
export const SWEEP_UNLOCK_LEVEL = 2;

/** Resets the state left over from the last duel. */
function resetDuel({ mgr_game }: GD): void {
  const teams = { pvpIsChangeWeapon: false, pvpIsInit: false, pvpAllMaxHp: 0, AllMaxHp: 0 };
  Object.assign(mgr_game, teams, { callMonNum: 0, callMonNumGame: 0, pvpEnemycallMonNum: 0 });
}

// Services

export const NO_SCORE = '0分无法扫荡！';

const duelService = (duelMode: DuelMode): RunService => ({
  reportDetails({ gameTool: { pvpRivalInfo }, mgr_game }) {
    return { userId: pvpRivalInfo?.userId ?? 0, rank: pvpRivalInfo?.rank ?? 0, fight: mgr_game.sendMyselfPvPDtId };
  },
  report: duelMode.report,
});

export const SIDE_MODES: Partial<Readonly<Record<GameMode, SideMode>>> = {
  ...Object.fromEntries(CHALLENGE_NUMBERS.map((number) => [CHALLENGES[number].mode, challenge(number)])),

  [mode.endLessDef]: endless('普通', defines.endLessMapList[0], 'maxRecordNum'),
  [mode.endLessDef2]: endless('精英', defines.endLessMapList[1], 'maxRecordNum2', mode.endLessDef),
  [mode.endLessDef3]: endless('困难', defines.endLessMapList[2], 'maxRecordNum3', mode.endLessDef2),
  [mode.endLessDef4]: endless('终极', defines.endLessMapList[3], 'maxRecordNum4', mode.endLessDef3),

  [mode.hard]: {
    name: '困难模式',
    cost: { oil: defines.costOil },
    whyLocked: whyHardLevelLocked,
    countRunForTasks: (gd) => {
      countSortie(gd);
      countHard(gd);
    },
    entranceCloseEvent: 'onCloseChallengeUi',
    sweep: {
      whyLocked: ({ netData }) =>
        netData.rewardHardLevelID.includes(SWEEP_UNLOCK_LEVEL) ? undefined : tipStr.saoDownNumIsNod,
      cost: { oil: defines.costOil },
      noAttemptsTip: tipStr.saoDownNumIsNod,
      attempts: {
        left: ({ netData }) => netData.hardQuickNum,
        use({ netData }, n) {
          netData.hardQuickNum = Math.max(netData.hardQuickNum - n, 0);
        },
      },
      countRunForTasks: countHard,
      rewards: ({ mgr_table }, { level }) => mgr_table.getT_mapHardConfig()[level].quickRewardList,
    },
    winScreenVariant: 1,
    subtitle: ({ mgr_game, mgr_table }) => mgr_table.getT_mapHardConfig()[mgr_game.curLoadMapId].levelName,
    // Each level gives its rewards only once. Loot was already credited when it was found.
    rewards: ({ netData, mgr_table }, { isWon, level }) =>
      isWon && !netData.rewardHardLevelID.includes(level)
        ? (mgr_table.getT_mapHardConfig()[level]?.firstReward ?? [])
        : [],
    onCounted: (gd, { isWon, level }) => {
      if (!isWon) return;
      countForTasks(gd, { day: dayTaskType.pass, sixDay: sixDayTaskType.pass });
      gd.setRewardHardLevelID(level);
    },
  },

  [mode.cataclysm]: {
    name: '灾变区',
    cost: { oil: defines.costOil },
    whyLocked: ({ netData }, level) =>
      level === netData.gameModeCataclysmDt.curLevelId + 1 ? undefined : tipStr.lockOfReward,
    prepare: (gd, level) => {
      const table = gd.mgr_table.getT_cataclysmConfig();
      const first = Object.values(table).find(({ partNum }) => partNum === table[level].partNum)!;
      gd.mgr_game.setCurResLimit(...first.partLimit);
    },
    countRunForTasks: (gd) => {
      countSortie(gd);
      countForTasks(gd, { main: task.cataclysm });
    },
    entranceCloseEvent: 'onCloseChallengeUi',
    winScreenVariant: 4,
    subtitle: ({ mgr_game, mgr_table }) => cataclysmLevelName(mgr_table.getT_cataclysmConfig()[mgr_game.curLoadMapId]),
    isLootHeldBack: true,
    rewards: () => [],
    onCounted: (gd, { isWon, level }) => {
      if (isWon) gd.setCataclysmMaxLevel(level);
    },
  },

  [mode.brokenBridge]: {
    name: '断桥防守',
    maps: [80001],
    cost: { oil: defines.costOil },
    whyLocked: (gd) => {
      const { followList, curBrokenBridgeId } = gd.netData.brokenBridge;
      if (!gd.getBridgeLevel(curBrokenBridgeId)) return '已经通过全部关卡！';
      return followList.includes(0) ? undefined : tipStr.playerNotUp;
    },
    prepare: (gd) => {
      const { mgr_game, netData } = gd;
      mgr_game.weaponBeforeBridge = netData.weapon_atkType;
      mgr_game.curBrokenBridgeId = netData.brokenBridge.curBrokenBridgeId;
      mgr_game.mLevelList = gd.getBridgeLevel()!.monLevel;
    },
    countRunForTasks: countSortie,
    entranceCloseEvent: 'onCloseChallengeUi',
    winScreenVariant: 6,
    subtitle: ({ mgr_game }) => `断桥防守·第${mgr_game.curBrokenBridgeId}关`,
    rewards: (gd, { isWon }) => (isWon ? (gd.getBridgeLevel()?.reward ?? []) : []),
    onCounted: (gd, { isWon }) => {
      // Restore the weapon type from before the bridge. Otherwise, a player who prefers melee weapons would spend
      // bullets on the next sortie.
      gd.netData.weapon_atkType = gd.mgr_game.weaponBeforeBridge;
      if (isWon) gd.passBrokenBrigde();
    },
  },

  [mode.bossTest]: {
    name: 'Boss试炼',
    maps: [60001],
    cost: { oil: 0 },
    attempts: {
      left: ({ netData }) => netData.bossTestDt.curUseNum,
      use: (gd, n) => gd.costBossTestNum(-n),
    },
    teamId: enums.team.bossTest,
    entranceCloseEvent: 'onCloseChallengeUi',
    sweep: {
      whyLocked: (gd) => {
        const [[first]] = gd.mgr_table.getT_otherConfig()[otherRow.bossTrial].data;
        const best = bestScore(gd, mode.bossTest);
        if (!best) return NO_SCORE;
        return best < Number(first) ? `单次伤害达到${getBigNumString(Number(first))}才能扫荡` : undefined;
      },
      score: (gd) => bestScore(gd, mode.bossTest),
      cost: { oil: 0 },
      noAttemptsTip: tipStr.challengeNotEnough,
      countRunForTasks: (gd) => gd.addRoleBreakPassCheckPoint(defines.trialPoints),
    },
    winScreenVariant: 5,
    score: ({ mgr_game }) => mgr_game.bossTestPointNum,
    bestField: ['bossTestDt', 'maxRecordNum'],
    isScoredInPoints: true,
    rewards: ({ mgr_table }, { score }) => tierRewards(mgr_table.getT_otherConfig()[otherRow.bossTrial].data, score),
    onCounted: (gd) => gd.addRoleBreakPassCheckPoint(defines.trialPoints),
    service: {
      reportDetails: () => ({}),
      // The services of both trials return 0 for success, not `callResult.success`.
      report: (gd, { run }, _, done) => gd.updateSaveRankDt_BossTest(run.score, (code) => done(code + 1)),
    },
  },

  [mode.newYearBossTest]: {
    name: '迎春试炼',
    maps: [60001],
    cost: { oil: 0 },
    attempts: {
      left: ({ netData }) => netData.newYearBossTest.curUseNum,
      use: (gd, n) => gd.costNewYearBossTestNum(-n),
    },
    teamId: enums.team.newYearBossTest,
    whyLocked: springLockReason,
    entranceCloseEvent: 'onCloseChallengeUi',
    sweep: {
      whyLocked: (gd) => (bestScore(gd, mode.newYearBossTest) ? springLockReason(gd) : NO_SCORE),
      score: (gd) => bestScore(gd, mode.newYearBossTest),
      cost: { oil: 0 },
      noAttemptsTip: tipStr.challengeNotEnough,
      countRunForTasks: () => {},
    },
    winScreenVariant: 8,
    score: ({ mgr_game }) => mgr_game.newYearbossTestPointNum,
    bestField: ['newYearBossTest', 'maxRecordNum'],
    isScoredInPoints: true,
    rewards: ({ mgr_table }, { score }) => tierRewards(mgr_table.getT_otherConfig()[otherRow.springTrial].data, score),
    service: {
      reportDetails: (gd) => gd.bossOfToday(),
      report: (gd, { run, facts, at }, _, done) =>
        gd.upNewYearBossDamageDt(run.score, (code) => done(code + 1), facts as BossHitDetails, at),
    },
  },

  [mode.rank]: {
    name: '巅峰挑战',
    cost: { oil: 0 },
    attempts: {
      left: ({ netData }) => Math.max(defines.rankModeGameNum - netData.rankModeDt.curUseNum, 0),
      use: (gd, n) => gd.setRankModePlayNum(n),
    },
    teamId: enums.team.rank,
    entranceCloseEvent: 'onCloseChallengeUi',
    winScreenVariant: 3,
    score: ({ mgr_game }) => mgr_game.gameRankScore,
    rewards: ({ mgr_table, netData }, { score }) =>
      tierRewards(mgr_table.get_gameRankConfig()[netData.rankModeDt.curPart].killReward, score),
    service: {
      reportDetails: ({ netData }) => ({ season: netData.rankModeDt.curSeason }),
      report: reportScore,
    },
  },

  [mode.pvp]: {
    name: '竞技场',
    maps: [90001],
    cost: { oil: 0 },
    attempts: {
      left: ({ netData }) => Math.max(defines.pvpModeGameNum - netData.pvpModeDt.curUseNum, 0),
      use: (gd, n) => gd.setPvPModePlayNum(n),
    },
    prepare: resetDuel,
    entranceCloseEvent: 'onCloseChallengeUi',
    winScreenVariant: 7,
    subtitle: describeDuel,
    mvpText: describeMvps,
    reopenArenaFlag: 'isPVPreturn',
    rewards: ({ mgr_table }, { isWon }) => mgr_table.getT_otherConfig()[otherRow.duels].data[isWon ? 1 : 0],
    service: duelService(DUEL_MODES.duels),
  },

  [mode.newPlayerPvp]: {
    name: '新人擂台',
    maps: [90001],
    cost: { oil: 0 },
    attempts: {
      left: ({ netData }) => Math.max(defines.newPlayerpvpModeGameNum - netData.newPvpModeDt.curUseNum, 0),
      use: (gd, n) => gd.setNewPvPModePlayNum(n),
    },
    prepare: resetDuel,
    entranceCloseEvent: 'onCloseChallengeUi',
    winScreenVariant: 9,
    subtitle: describeDuel,
    mvpText: describeMvps,
    reopenArenaFlag: 'isNewPVPreturn',
    rewards: ({ mgr_table }, { isWon }) => mgr_table.getT_otherConfig()[otherRow.newcomersDuels].data[isWon ? 1 : 0],
    service: duelService(DUEL_MODES.newcomers),
  },
};
