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

/**
 * Interval in seconds at which attacks grow stronger. In trials, the boss's attack doubles each time. In duels, the
 * attack of all heroes is first multiplied by 2, then by another 4, then by another 8, and so on.
 */
export const ATTACK_DOUBLING_SECONDS = 30;

/** When `pvpAtkBuffNum` reaches this value, after five minutes, the remaining health decides the duel. */
const MAX_ATTACK_FACTOR = 2 ** 10;

/** Value of `curMinBulletCost` if no hero has a gun. It is higher than the cost of a shot with any gun. */
const COST_WITHOUT_GUN = 100;

/** Time limits, targets, exit and counters of a sortie. */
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
  /** Whether all spawners on the map share one timer, so that only one zombie spawns at a time. */
  hasSharedSpawnClock(): boolean {
    return SHARED_SPAWN_CLOCK_MODES.includes(this.gameModeType);
  },

  /** Ends a run that has reached its goal, or whose time is up. */
  finishRun(): void {
    const { winScreenVariant } = SIDE_MODES[this.gameModeType] ?? {};
    if (winScreenVariant) this.open('layer_dayEnd2', winScreenVariant);
    else this.open('layer_gameModeEnd', this.gameModeType);
  },
  /** Ends a run after a defeat. Runs that count a score can't be lost, so their result is shown as usual. */
  loseRun(): void {
    if (SIDE_MODES[this.gameModeType]?.score) this.finishRun();
    else this.open('layer_dayEnd2', LOST);
  },

  /** Resets the counters of the last sortie, but not its loot (see `resetGoOutItem`). */
  beginRun(): void {
    this.setIsShowExitEffect(false);
    this.resetKillOutMapLoadMonNum();
    this.resetOutMapBossNum();
    this.resetCurMinBulletCost();
    // This bonus depends on the party's skills, and the party may have changed.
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

  /** Called when the player's hero has fallen or the player gives up. The current day, night or run is then lost. */
  endInDefeat(): void {
    if (this.gameModeType !== gameMode.normal) this.loseRun();
    else if (this.isNightWave) this.isCampMonWaveEnd(CAMP_LOST);
    // The last zombie may have died while the game asked the player whether to give up. In that case, the night is won
    // and nothing is lost.
    else if (this.curMapType !== enums.mapType.camp) this.open('layer_dayEnd', LOST);
  },

  // Clock

  /** Called once per second of play. */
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

  /** Reduces the remaining time by one second. Returns whether any time is left. */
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
  /** Stops the clock, and hides the remaining time and the points. */
  resetGameModeTimeNum(): void {
    this.gameModeTimeNum = 0;
    this.isPassTime = false;
    this.emit('onShowTimeLimit', false);
    this.emit('onShowPointNumLimit', false);
  },

  // Target: a number of kills, or the last wave

  setGameModeTargetNum(target: number): void {
    this.gameModeTargetNum = target;
    this.emit('onSetOutMapMonNum');
  },
  /** Sets the number of kills that ends a trial, and shows the score. */
  setGameModePointNum(kills: number): void {
    this.gameModeTargetNum = kills;
    this.emit('onShowPointNumLimit', true);
  },

  /** Counts a kill. In challenges, trials and on the bridge, the run ends when the target is reached. */
  addGameMode1Num(): void {
    this.gameMode1Num++;
    this.emit('onSetOutMapMonNum');
    if (this.reachesTarget(this.gameMode1Num)) this.finishRun();
  },
  resetGameMode1Num(): void {
    this.gameMode1Num = 0;
  },

  /** Returns whether the count has reached the target. If so, also removes the target. */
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

  // Exit. It opens when most zombies and all bosses are dead

  /** Sets the number of zombies on the map, and how many of them must die before the exit opens. */
  setOutMapLoadMonMaxNum(count: number): void {
    this.outMapLoadMonMaxNum = count;
    this.showDoorNum = Math.floor(count * defines.killRatioTarget);
  },
  /** Counts a killed zombie. Opens the exit if it was the last one needed. */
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
  /** Counts a boss, but only once per map, because bosses in rooms respawn on every visit. */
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

  /**
   * Adds to the number of zombies on the field. Dying zombies are included, although they are no longer in
   * `allloadMon`.
   */
  addTrueMonList(count: number): void {
    this.trueMonNodeNum += count;
  },
  /**
   * Zombies that are still dying when the party returns home are subtracted after the reset, so the number is kept from
   * falling below 0.
   */
  subTrueMonList(count: number): void {
    this.trueMonNodeNum = Math.max(this.trueMonNodeNum - count, 0);
  },
  /** Resets the number of zombies on the field to 0. */
  resetTrueMonList(): void {
    this.trueMonNodeNum = 0;
  },
  /** Adds to the number of spawned zombies, which is used for their ids. */
  addResponMonNum(count: number): void {
    this.responMonNum += count;
  },
  /** Sets whether zombies are waiting for the party to leave a house: 1 for yes, 0 for no. */
  setRoomOutResponNum(waiting: number): void {
    this.roomOutRespon = waiting;
  },

  // Supplies and loot

  /** Sets the limits for bandages and bullets, and resets the used amounts. */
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
  /** Called for each gun in the party. Keeps the lowest bullet cost of a shot. */
  setCurMinBulletCost(cost: number): void {
    this.curMinBulletCost = Math.min(this.curMinBulletCost, cost);
  },
  hasGun(): boolean {
    return this.curMinBulletCost < COST_WITHOUT_GUN;
  },

  /** Adds loot to the sortie. In the cataclysm, loot from containers is added to `cataclysmFinds` instead. */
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
  /** Credits what the bosses have dropped. Called when the day or night is won. */
  grantBossRewards(): void {
    for (const [type, count] of Object.entries(this.bossRewardItemList)) {
      this.gd.addTopValue(count, Number(type) as TopValueType);
    }
    this.resetBossRewardItemList();
  },
});
