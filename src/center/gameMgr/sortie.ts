import {
  defines,
  enums,
  modeGroups,
  pointsPerSecondLeft,
  type GameMode,
  type TopValueType,
  type WeatherType,
} from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { LOST } from '../sorties/day';
import { SIDE_MODES } from '../sorties/sideModes';
import { CAMP_LOST } from './day';
import { gameMixin } from './mixin';

const { gameMode } = enums;

const { rank, challenge, challenge2, challenge3 } = gameMode;
const SHARED_SPAWN_CLOCK_MODES: readonly GameMode[] = [rank, challenge, challenge2, challenge3];

/** Every so many seconds a trial's boss hits twice as hard; in duels all hit 2 times as hard, then 4 times on top. */
export const ATTACK_DOUBLING_SECONDS = 30;

/** A duel whose factor has come so far, after five minutes, can't be decided by fighting. */
const MAX_ATTACK_FACTOR = 2 ** 10;

/** What a shot costs where nobody has a gun: more than with any. */
const COST_WITHOUT_GUN = 100;

/** Clocks, targets, the exit and the counters of one sortie. */
export const sortie = gameMixin({
  setGameModeType(mode: GameMode): void {
    this.gameModeType = mode;
  },
  setCurWeatherType(weather: WeatherType): void {
    this.curWeatherType = weather;
  },

  isEndless(): boolean {
    return modeGroups.endless.includes(this.gameModeType);
  },
  /** All spawners of the map share one clock: only one zombie spawns at a time. */
  hasSharedSpawnClock(): boolean {
    return SHARED_SPAWN_CLOCK_MODES.includes(this.gameModeType);
  },

  /** Ends a run that has reached its goal, or whose time is up. */
  finishRun(): void {
    const { winScreenVariant } = SIDE_MODES[this.gameModeType] ?? {};
    if (winScreenVariant) this.open('layer_dayEnd2', winScreenVariant);
    else this.open('layer_gameModeEnd', this.gameModeType);
  },
  /** A run that is measured by its score can't be lost: it just ends. */
  loseRun(): void {
    if (SIDE_MODES[this.gameModeType]?.score) this.finishRun();
    else this.open('layer_dayEnd2', LOST);
  },

  /** Resets the counters of the last sortie. Its loot is emptied by `resetGoOutItem`. */
  beginRun(): void {
    this.setIsShowExitEffect(false);
    this.resetKillOutMapLoadMonNum();
    this.resetOutMapBossNum();
    this.resetCurMinBulletCost();
    // The party of the last run may have had a better searcher.
    this.setColRewardBuff(0);
    this.resetGameMode1Num();
    this.resetGameRankNum();
    this.resetBossTestPointNum();
    this.resetNewYearBossTestPointNum();
    this.resetBossAtkBuffNum();
    this.resetPvPAtkBuffNum();
    this.setRoomOutResponNum(0);
    this.propFirstAidNum = this.propPvPFirstAidNum = 0;
  },

  /** The player's hero has fallen, or the player gives up: the day, the night or the run is lost. */
  endInDefeat(): void {
    if (this.gameModeType !== gameMode.normal) this.loseRun();
    else if (this.isNightWave) this.isCampMonWaveEnd(CAMP_LOST);
    // The night's last zombie may die while the question is still open.
    else if (this.curMapType !== enums.mapType.camp) this.open('layer_dayEnd', LOST);
  },

  // Clock

  /** One second of play. */
  passTime(): void {
    if (!this.isPassTime) return;
    switch (this.gameModeType) {
      case gameMode.rank:
        this.countDown();
        break;
      case gameMode.bossTest:
      case gameMode.newYearBossTest:
        this.emit('onShowPointNumLimit', true);
        if (this.countDown()) this.doubleBossAtk();
        break;
      case gameMode.pvp:
      case gameMode.newPlayerPvp:
        this.doublePvPAtk();
        break;
      default:
        if (modeGroups.challenges.includes(this.gameModeType) || this.isEndless()) this.countDown();
    }
  },

  /** Returns whether time is left. */
  countDown(): boolean {
    if (this.gameModeTimeNum <= 0) return false;
    this.gameModeTimeNum--;
    this.emit('onShowTimeLimit', true);
    if (!this.gameModeTimeNum) this.finishRun();
    return this.gameModeTimeNum > 0;
  },

  doubleBossAtk(): void {
    if (++this.bossAtkBuffTime < ATTACK_DOUBLING_SECONDS) return;
    this.bossAtkBuffNum *= 2;
    this.bossAtkBuffTime = 0;
    this.emit('onBossTestAtkBuff');
  },
  resetBossAtkBuffNum(): void {
    this.bossAtkBuffNum = 1;
    this.bossAtkBuffTime = 0;
  },

  doublePvPAtk(): void {
    if (++this.pvpAtkBuffTime < ATTACK_DOUBLING_SECONDS) return;
    this.pvpAtkBuffNum *= 2;
    this.pvpAtkBuffTime = 0;
    if (this.pvpAtkBuffNum >= MAX_ATTACK_FACTOR) return this.judgeDuel();
    this.emit('onPvPAtkBuff');
    this.emit('onShowBossAtkUp');
  },
  resetPvPAtkBuffNum(): void {
    this.pvpAtkBuffNum = 1;
    this.pvpAtkBuffTime = 0;
  },

  setGameModeTimeNum(seconds: number): void {
    this.gameModeTimeNum = this.endLessLimitTime = seconds;
    this.isPassTime = true;
    this.emit('onShowTimeLimit', true);
  },
  /** Stops the clock, and hides it and the points: hits in a trial score no more. */
  resetGameModeTimeNum(): void {
    this.gameModeTimeNum = 0;
    this.isPassTime = false;
    this.emit('onShowTimeLimit', false);
    this.emit('onShowPointNumLimit', false);
  },

  // Target: kills, or the last wave

  setGameModeTargetNum(target: number): void {
    this.gameModeTargetNum = target;
    this.emit('onSetOutMapMonNum');
  },
  /** So many kills end a trial. Also shows its score. */
  setGameModePointNum(kills: number): void {
    this.gameModeTargetNum = kills;
    this.emit('onShowPointNumLimit', true);
  },

  /** Counts a kill. Enough of them end a challenge, a trial or a run on the bridge. */
  addGameMode1Num(): void {
    this.gameMode1Num++;
    this.emit('onSetOutMapMonNum');
    if (this.reachesTarget(this.gameMode1Num)) this.finishRun();
  },
  resetGameMode1Num(): void {
    this.gameMode1Num = 0;
  },

  /** Returns true once, when the target is reached. */
  reachesTarget(count: number): boolean {
    if (this.gameModeTargetNum <= 0 || count < this.gameModeTargetNum) return false;
    this.setGameModeTargetNum(0);
    return true;
  },

  addGameRankKillNum(): void {
    this.gameRankKillNum++;
    this.emit('onSetOutMapMonNum');
    if (!this.reachesTarget(this.gameRankKillNum)) return;
    this.gameRankNextTime = this.gameModeTimeNum;
    const { curPart } = this.gd.netData.rankModeDt;
    const { ratioNum } = this.gd.mgr_table.get_gameRankConfig()[curPart];
    this.addGameRankScore(this.gameRankNextTime * pointsPerSecondLeft(curPart) * ratioNum);
    this.finishRun();
  },
  addGameRankScore(points: number): void {
    this.gameRankScore += points;
  },
  resetGameRankNum(): void {
    this.gameRankKillNum = 0;
    this.gameRankScore = 0;
    this.emit('onShowTimeLimit', false);
  },

  addBossTestPointNum(points: number): void {
    this.bossTestPointNum += points;
    this.emit('onShowPointNumLimit', true);
  },
  resetBossTestPointNum(): void {
    this.bossTestPointNum = 0;
  },
  addNewYearBossTestPointNum(points: number): void {
    this.newYearbossTestPointNum += points;
    this.emit('onShowPointNumLimit', true);
  },
  resetNewYearBossTestPointNum(): void {
    this.newYearbossTestPointNum = 0;
  },

  // Exit: open once most zombies and every boss are dead

  /** How many zombies the map has. */
  setOutMapLoadMonMaxNum(count: number): void {
    this.outMapLoadMonMaxNum = count;
    this.showDoorNum = Math.floor(count * defines.killRatioTarget);
  },
  /** Counts a killed zombie of the map. */
  setKillOutMapLoadMonNum(): void {
    this.killOutMapLoadMonNum++;
    this.emit('onSetOutMapMonNum');
    this.showExitIfDone();
  },
  resetKillOutMapLoadMonNum(): void {
    this.killOutMapLoadMonNum = 0;
  },
  addOutMapLoadBossNum(count: number): void {
    this.outMapLoadBossNum += count;
  },
  /** Counts a boss that has spawned, once a map: one in a room spawns at every visit. */
  countBoss(id: string): void {
    if (this.outMapBossList.has(id)) return;
    this.outMapBossList.add(id);
    this.addOutMapLoadBossNum(1);
  },
  subOutMapLoadBossNum(count: number): void {
    this.outMapLoadBossNum -= count;
    this.showExitIfDone();
  },
  resetOutMapBossNum(): void {
    this.outMapBossList.clear();
    this.outMapLoadBossNum = 0;
  },
  setIsShowExitEffect(shown: boolean): void {
    this.isShowExitEffect = shown;
  },
  showExitIfDone(): void {
    if (this.killOutMapLoadMonNum >= this.showDoorNum && this.outMapLoadBossNum <= 0) this.emit('onShowGoCampDoor');
  },

  // Zombies on the field

  /** Counts zombies on the field, with those that are still falling, which `allloadMon` no longer has. */
  addTrueMonList(count: number): void {
    this.trueMonNodeNum += count;
  },
  /** Never below 0: zombies may still be dying when the party comes home. */
  subTrueMonList(count: number): void {
    this.trueMonNodeNum = Math.max(this.trueMonNodeNum - count, 0);
  },
  /** No zombie is on the field any more: their count begins at 0. */
  resetTrueMonList(): void {
    this.trueMonNodeNum = 0;
  },
  /** Counts a spawned zombie: the running number is part of its id. */
  addResponMonNum(count: number): void {
    this.responMonNum += count;
  },
  /** 1 while zombies wait for the party to come out of a house, else 0. */
  setRoomOutResponNum(waiting: number): void {
    this.roomOutRespon = waiting;
  },

  // Supplies and loot

  /** Limits the bandages and bullets that the party may use, and begins to count them anew. */
  setCurResLimit(bandages: number, bullets: number): void {
    this.resLimitList = [bandages, bullets];
    this.curResUseNum = [0, 0];
  },
  addUseResNum(bandages: number, bullets: number): void {
    this.curResUseNum[0] += bandages;
    this.curResUseNum[1] += bullets;
    this.emit('onShowResLimitNum', true);
  },

  setColRewardBuff(weight: number): void {
    this.colRewardBuff = weight;
  },

  resetCurMinBulletCost(): void {
    this.curMinBulletCost = COST_WITHOUT_GUN;
  },
  /** Notes what a shot of one of the party's guns costs: the lowest counts. */
  setCurMinBulletCost(cost: number): void {
    this.curMinBulletCost = Math.min(this.curMinBulletCost, cost);
  },
  /** Whether anybody of the party carries a gun. */
  hasGun(): boolean {
    return this.curMinBulletCost < COST_WITHOUT_GUN;
  },

  /** Adds to the loot of the sortie, in every mode; what is searched out in a cataclysm is kept apart. */
  setGoOutItemNum_hard(loot: readonly CommonGetDt[]): void {
    for (const { cType, cId, cNum } of loot) {
      const ofKind = (this.goOutItemList_hard[cType] ??= {});
      ofKind[cId] = (ofKind[cId] ?? 0) + cNum;
    }
  },
  /** Empties the lists of the sortie's loot. */
  resetGoOutItem(): void {
    this.goOutItemList_hard = {};
    this.cataclysmFinds = [];
  },
  setBossRewardItem(type: number, count: number): void {
    this.bossRewardItemList[type] = (this.bossRewardItemList[type] ?? 0) + count;
  },
  resetBossRewardItemList(): void {
    this.bossRewardItemList = {};
  },
  /** Credits what bosses have dropped, when the day or night is won. */
  grantBossRewards(): void {
    for (const [type, count] of Object.entries(this.bossRewardItemList)) {
      this.gd.addTopValue(count, Number(type) as TopValueType);
    }
    this.resetBossRewardItemList();
  },
});
