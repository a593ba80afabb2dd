import type { BridgeRow } from '../../../content/levels/bridge';
import { CHALLENGE_NUMBERS, CHALLENGES, enums, type ChallengeNumber, type GameMode } from '../../configs';
import type { ModesRecord } from '../record';
import { countAttempt, ROUNDS_PER_SEASON } from './ladderRecords';
import { addOnce, removeFrom } from './bags';
import { hubMixin } from './mixin';

const { gameMode } = enums;
/** Maximum number of companions in a mode's team. */
export const MAX_COMPANIONS = 5;
const EMPTY = -1;
/** Number of wins on the broken bridge that earn a chest. */
export const BRIDGE_CHEST_INTERVAL = 10;

type Field = {
  [Name in keyof ModesRecord]: ModesRecord[Name] extends { followList: number[] } ? Name : never;
}[keyof ModesRecord];

/**
 * Fields of the save for modes that count attempts and store a best result. The field of the boss trial is in `TEAMS`.
 */
export const COUNTED_RECORDS: Partial<
  Record<GameMode, `gameMode${ChallengeNumber}Dt` | 'gameModeEndLessDt' | 'newYearBossTest'>
> = {
  ...Object.fromEntries(CHALLENGE_NUMBERS.map((number) => [CHALLENGES[number].mode, `gameMode${number}Dt`])),
  [gameMode.endLessDef]: 'gameModeEndLessDt',
  [gameMode.endLessDef2]: 'gameModeEndLessDt',
  [gameMode.endLessDef3]: 'gameModeEndLessDt',
  [gameMode.endLessDef4]: 'gameModeEndLessDt',
  [gameMode.newYearBossTest]: 'newYearBossTest',
};

/** Modes in which a team can have any size up to `MAX_COMPANIONS`. */
const TEAMS: Partial<Record<GameMode, Field>> = {
  ...COUNTED_RECORDS,
  [gameMode.rank]: 'rankModeDt',
  [gameMode.cataclysm]: 'gameModeCataclysmDt',
  [gameMode.bossTest]: 'bossTestDt',
};
/** Modes in which a team has six fixed positions. */
const FORMATIONS: Partial<Record<GameMode, Field>> = {
  [gameMode.brokenBridge]: 'brokenBridge',
  [gameMode.pvp]: 'pvpModeDt',
  [gameMode.newPlayerPvp]: 'newPvpModeDt',
};

/** Teams, attempts and rewards of the side modes. */
export const modeTeams = hubMixin({
  teamOf(mode: GameMode): { followList: number[]; loadfollowList: number[] } | undefined {
    const name = TEAMS[mode] ?? FORMATIONS[mode];
    return name && this.netData[name];
  },

  /** Adds a hero to the mode's team. In modes with fixed positions, the hero gets the first free one. */
  addGameModeList(mode: GameMode, uid: number): void {
    const team = this.teamOf(mode)?.followList ?? [];
    if (!(mode in FORMATIONS)) addOnce(team, uid);
    else if (!team.includes(uid) && team.includes(EMPTY)) team[team.indexOf(EMPTY)] = uid;
    if (mode !== gameMode.normal) this.sendNetData();
  },
  /** Removes a hero from the mode's team. */
  delGameModeList(mode: GameMode, uid: number): void {
    const team = this.teamOf(mode)?.followList ?? [];
    if (!(mode in FORMATIONS)) removeFrom(team, uid);
    else if (team.includes(uid)) team[team.indexOf(uid)] = EMPTY;
    if (mode !== gameMode.normal) this.sendNetData();
  },

  /** Stores the team that the player has confirmed. Fallen members rejoin it after they are healed. */
  setGameModeLoadfollowList(mode: GameMode, uids: number[]): void {
    const team = this.teamOf(mode);
    if (team) team.loadfollowList = uids;
    if (mode !== gameMode.normal) this.sendNetData();
  },
  /** Called when a hero has been healed. Members of the mode's confirmed team rejoin it. */
  isGameModeAutoLoadFollow(mode: GameMode, uid: number): void {
    const { followList, loadfollowList } = (TEAMS[mode] && this.teamOf(mode)) || {};
    if (!followList || followList.length >= MAX_COMPANIONS || followList.includes(uid)) return;
    if (loadfollowList?.includes(uid)) this.addGameModeList(mode, uid);
  },

  // Cataclysm, broken bridge

  setCataclysmBoxReward(level: number): void {
    addOnce(this.netData.gameModeCataclysmDt.allGetRewardId, level);
    this.sendNetData();
  },

  /**
   * Returns a level of the bridge, by default the current one. The fight can be that of an earlier level (see
   * `levelsAhead`), but the reward is always the level's own.
   */
  getBridgeLevel(wanted?: number): BridgeRow | undefined {
    const level = wanted ?? this.mgr_game.curBrokenBridgeId;
    const rows = this.mgr_table.getT_brokenBridgeConfig();
    const { levelsAhead } = this.netData.brokenBridge;
    return rows[level] && { ...rows[Math.max(level - levelsAhead, 1)], reward: rows[level].reward };
  },
  passBrokenBrigde(): void {
    const { brokenBridge } = this.netData;
    brokenBridge.curBrokenBridgeId++;
    if (++brokenBridge.nextBoxNum >= BRIDGE_CHEST_INTERVAL) {
      brokenBridge.nextBoxNum = 0;
      brokenBridge.boxNum++;
    }
    this.sendNetData();
  },

  // The score ladder, which is off by default

  /** Adds to the number of used attempts. A negative number gives attempts back. */
  setRankModePlayNum(n: number): void {
    countAttempt(this.netData.rankModeDt, n);
    this.sendNetData();
  },
  setBoxRewardInRankMode(chest: number): void {
    addOnce(this.netData.rankModeDt.allGetBox, chest);
    this.sendNetData();
  },
  setRankModeGradeReward(round: number): void {
    if (round >= 1 && round <= ROUNDS_PER_SEASON) addOnce(this.netData.rankModeDt.getRewardSeason, round);
    this.sendNetData();
  },
});
