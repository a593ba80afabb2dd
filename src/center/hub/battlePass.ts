import type { BattlePassRow } from '../../../content/economy/battle-pass';
import { defines } from '../../configs';
import { env } from '../../engine';
import { rewardState as state, type PassCheckInfo, type PassRewardCell } from '../record';
import type { CommonGetDt } from '../../libs/payloads';
import type { TrackReward, TrackStep } from '../rewardTracks';
import { hubMixin } from './mixin';

/** Length of a period in days. A completed pass is replaced only when a new period has begun. */
const PERIOD_DAYS = 4;
const TRACKS = [1, 2, 3] as const;
const FREE_TRACK = 1;

/** The battle pass, which has one free track and two paid ones. Spending oil raises its level. */
export const battlePass = hubMixin({
  passCheckSets(): Readonly<Record<string, BattlePassRow>> {
    return this.mgr_table.getT_tongxingConfig().gameTongxCfg_tongxingInfo ?? {};
  },

  /**
   * Called when the game starts. Creates a new player's first pass, or updates the rewards of the current pass from the
   * table.
   */
  upDatePassCheck(): void {
    const pass = this.netData.passCheckInfo;
    if (!pass) {
      this.passCheckNew(1);
    } else {
      if (!pass.pointInfo.length) pass.pointInfo = [...(this.passCheckSets()[1]?.integral ?? [])];
      for (const track of TRACKS) {
        const cells = this.passCheckCells(pass.rewardId, track);
        const list = pass.passList[track];
        if (!Object.keys(list.reward).length) list.reward = cells;
        for (const [level, cell] of Object.entries(pass.passList[track].reward)) {
          const { status } = cell;
          Object.assign(cell, cells[level], { status });
          if (pass.isDouble) cell.isNeedVideo = 0;
        }
      }
      this.sendNetData();
    }
    this.isCanGetPassCheck();
    this.isCanNextPassCheck();
  },

  passCheckCells(set: number, track: number): Record<string, PassRewardCell> {
    const texts = this.passCheckSets()[set]?.[`reward_1_${track}` as 'reward_1_1'] ?? [];
    return Object.fromEntries(
      texts.map((text, i) => {
        const [type, id, num, isNeedVideo] = text.split('_').map(Number);
        return [i + 1, { type, id, num, status: track === FREE_TRACK ? state.locked : state.notBought, isNeedVideo }];
      }),
    );
  },

  /** Begins a new battle pass. `set` is the number of its reward set, from 1. */
  passCheckNew(set: number): void {
    const sets = this.passCheckSets();
    if (!sets[set]) {
      env.error('新用户创建通行证信息失败');
      return;
    }
    const track = (number: number): PassCheckInfo['passList'][string] => ({
      reward: this.passCheckCells(set, number),
      status: number === FREE_TRACK ? 1 : 0,
    });
    this.netData.passCheckInfo = {
      id: this.passCheckNum(),
      level: 0,
      pointNum: 0,
      rewardId: set,
      passList: Object.fromEntries(TRACKS.map((number) => [number, track(number)])),
      isDouble: false,
      pointInfo: [...sets[1].integral],
      addOffLineTime: 0,
      addMaxOil: 0,
    };
    this.sendNetData();
  },

  /** Number of the current period. */
  passCheckNum(): number {
    const epoch = Date.parse(this.passCheckSets()[1].TongxTime);
    return Math.ceil(this.mgr_tool.costDay(epoch, this.serverTime) / PERIOD_DAYS);
  },

  addPassCheckPoint(points: number): void {
    const pass = this.netData.passCheckInfo;
    if (!pass) return;
    pass.pointNum += pass.isDouble ? points * 2 : points;
    while (pass.pointNum >= pass.pointInfo[pass.level]) pass.pointNum -= pass.pointInfo[pass.level++];
    this.unlockReachedRewards(pass);
    this.isCanGetPassCheck();
    this.sendNetData();
  },

  /** Makes the rewards of all reached levels claimable, on the tracks that the player owns. */
  unlockReachedRewards(pass: PassCheckInfo): void {
    for (const { status, reward } of Object.values(pass.passList)) {
      if (!status) continue;
      for (const [level, cell] of Object.entries(reward)) {
        if (cell.status === state.locked && Number(level) <= pass.level) cell.status = state.claimable;
      }
    }
  },

  /** Called when the player has bought a paid track. */
  activationPassCheck(track: number): void {
    const pass = this.netData.passCheckInfo;
    const bought = pass?.passList[track];
    if (!pass || !bought || bought.status) return;
    bought.status = 1;
    for (const cell of Object.values(bought.reward)) cell.status = state.locked;
    for (const cell of Object.values(pass.passList[FREE_TRACK].reward)) cell.isNeedVideo = 0;
    this.unlockReachedRewards(pass);
    pass.isDouble = true;
    pass.addOffLineTime += defines.passHours;
    pass.addMaxOil += defines.passOil;
    this.emit('activationPassCheckReward', track);
    this.emit('upDatePassCheckRed');
    this.emit('onOilChange');
    this.isCanGetPassCheck();
    this.sendNetData();
  },

  /** All levels with their rewards and the player's progress. The rewards of both paid tracks are combined. */
  battlePassLevels(): TrackStep[] {
    const pass = this.netData.passCheckInfo;
    if (!pass) return [];
    const part = (track: number, level: number): TrackReward[] => {
      const cell = pass.passList[track].reward[level];
      return cell ? [{ reward: this.readPassCell(cell), state: cell.status, byVideo: cell.isNeedVideo > 0 }] : [];
    };
    return pass.pointInfo.map((_, i) => ({
      goal: i + 1,
      isReached: i < pass.level,
      free: part(FREE_TRACK, i + 1),
      paid: [...part(2, i + 1), ...part(3, i + 1)],
    }));
  },
  /** The reward of a cell. The pass uses its own numbers for two kinds: 1 for items, 2 for weapons. */
  readPassCell({ type, id, num }: PassRewardCell): CommonGetDt {
    const { item, lrW, meleeW } = this.enums.commonType;
    const weapon = this.mgr_table.getT_weaponConfig()[id]?.type === 1 ? meleeW : lrW;
    return { cType: type === 1 ? item : type === 2 ? weapon : type, cId: id, cNum: num };
  },

  /** Marks a reward as claimed. */
  getPassCheckReward(track: number, level: number): void {
    const cell = this.netData.passCheckInfo?.passList[track]?.reward[level];
    if (!cell) return;
    cell.status = state.claimed;
    this.isCanGetPassCheck();
    this.sendNetData();
  },

  /** The lowest level with a claimable reward, or 0 if there is none. */
  getCanGetLevel(): number {
    const tracks = Object.values(this.netData.passCheckInfo?.passList ?? {});
    const claimable = tracks.flatMap(({ reward }) =>
      Object.keys(reward).filter((level) => reward[level].status === state.claimable),
    );
    return claimable.length ? Math.min(...claimable.map(Number)) : 0;
  },

  /** Refreshes the badge of the battle pass. */
  isCanGetPassCheck(): void {
    const isClaimable = this.getCanGetLevel() > 0;
    this.gameTool.updateBadge('isCanGetPassCheckReward', isClaimable, 'onUpdateAllCanGetPassCheckReward');
  },

  /** When a new period has begun, replaces a completed pass with a new one, which has the next set of rewards. */
  isCanNextPassCheck(): void {
    const pass = this.netData.passCheckInfo;
    if (!pass || pass.level < pass.pointInfo.length || this.getCanGetLevel() || !this.areOrdersSettled()) return;
    const sets = Object.keys(this.passCheckSets()).length;
    if (sets && this.passCheckNum() !== pass.id) this.passCheckNew(pass.rewardId >= sets ? 1 : pass.rewardId + 1);
  },
});
