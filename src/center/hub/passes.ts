import { defines, enums } from '../../configs';
import { parseReward } from '../gameTool/rewards';
import type { CommonGetDt } from '../../libs/payloads';
import { DAY, rewardState, type PassCheckState } from '../record';
import type { TrackStep } from '../rewardTracks';
import { addOnce } from './bags';
import { hubMixin } from './mixin';

/** Days of automatic research that the zombie-card pass brings. */
export const RESEARCH_DAYS = 7;
/** Additional attempts in each round of the boss trial for buyers of the breakthrough pass. */
export const PASS_BOSS_ATTEMPTS = 2;
/** Serum that replaces each core once the lab has its last level. */
const SERUM_FOR_CORE = 5;
const item = enums.topValueType;

/** The four small passes. Their table counts them from 1. */
export const passKind = { zombCard: 0, heroBreakthrough: 1, material: 2, prop: 3 } as const;
export type PassKind = (typeof passKind)[keyof typeof passKind];

interface Pass {
  record: 'cardPassCheckInfo' | 'roleBreakPassCheckInfo' | 'materialPassCheck' | 'propPassCheck';
  /** First day of its periods, their length in days, and the number that the first day has. */
  start: number;
  periodDays: number;
  firstDay: 0 | 1;
  /** Game day from which it is open. */
  fromDay: number;
  badge: 'isHaveCardPassRed' | 'isHaveRoleBreakPassRed' | 'isHaveMaterialPassRed' | 'isHavePropPassRed';
}

export const PASSES: readonly Pass[] = [
  {
    record: 'cardPassCheckInfo',
    start: Date.parse('2023-07-15T00:00+08:00'),
    periodDays: 3,
    firstDay: 0,
    fromDay: 0,
    badge: 'isHaveCardPassRed',
  },
  {
    record: 'roleBreakPassCheckInfo',
    start: Date.parse('2023-09-04T00:00+08:00'),
    periodDays: 3,
    firstDay: 1,
    fromDay: 0,
    badge: 'isHaveRoleBreakPassRed',
  },
  {
    record: 'materialPassCheck',
    start: Date.parse('2023-12-17T00:00+08:00'),
    periodDays: 2,
    firstDay: 1,
    fromDay: defines.materialUnLockDay,
    badge: 'isHaveMaterialPassRed',
  },
  {
    record: 'propPassCheck',
    start: Date.parse('2023-12-17T00:00+08:00'),
    periodDays: 2,
    firstDay: 1,
    fromDay: defines.propPassCehckUnLockDay,
    badge: 'isHavePropPassRed',
  },
];

/** The small passes: levels for points from one kind of play, with a free reward and paid ones at each. */
export const passes = hubMixin({
  passRecord(kind: PassKind): PassCheckState {
    return this.netData[PASSES[kind].record];
  },
  /** Points from each level to the next. */
  passPoints(kind: PassKind): readonly number[] {
    return this.mgr_table.getT_cardPassCheckConfig()[kind + 1]?.point ?? [];
  },

  /** By level from 0. */
  passRewards(kind: PassKind): { free: CommonGetDt[][]; paid: CommonGetDt[][] } {
    const { commonReward, supperReward } = this.mgr_table.getT_cardPassCheckConfig()[kind + 1];
    const isLabDone = kind === passKind.zombCard && !this.nextLabRow();
    const read = (text: string): CommonGetDt => {
      const reward = parseReward(text);
      if (!isLabDone || reward.cType !== enums.commonType.item || reward.cId !== item.instituteCore) return reward;
      return { ...reward, cId: item.institutePower, cNum: reward.cNum * SERUM_FOR_CORE };
    };
    return { free: commonReward.map((text) => [read(text)]), paid: supperReward.map((texts) => texts.map(read)) };
  },

  /** All levels with their rewards and the player's progress. */
  passLevels(kind: PassKind): TrackStep[] {
    const { level, isBuySpecial, getFreeList, getMoneyList } = this.passRecord(kind);
    const { free, paid } = this.passRewards(kind);
    const stateOf = (goal: number, claimed: readonly number[]): number => {
      if (level < goal) return rewardState.locked;
      return claimed.includes(goal) ? rewardState.claimed : rewardState.claimable;
    };
    return this.passPoints(kind).map((_, i) => {
      const goal = i + 1;
      const paidState = isBuySpecial ? stateOf(goal, getMoneyList) : rewardState.notBought;
      return {
        goal,
        isReached: level >= goal,
        free: free[i].map((reward) => ({ reward, state: stateOf(goal, getFreeList) })),
        paid: paid[i].map((reward) => ({ reward, state: paidState })),
      };
    });
  },

  // Points

  /** Points for spent serum. */
  addCardPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.zombCard, points);
  },
  /** Points for boss trials. */
  addRoleBreakPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.heroBreakthrough, points);
  },
  /** Points for kills. */
  addMaterialPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.material, points);
  },
  /** Points for draws of props. */
  addPropPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.prop, points);
  },
  addPassPoints(kind: PassKind, points: number): void {
    if (!this.isPassOpen(kind)) return;
    const pass = this.passRecord(kind);
    const needed = this.passPoints(kind);
    pass.pointNum += pass.isBuySpecial ? points * 2 : points;
    while (pass.pointNum >= needed[pass.level]) pass.pointNum -= needed[pass.level++];
    this.gameTool[PASSES[kind].badge]();
    this.sendNetData();
  },
  isPassOpen(kind: PassKind): boolean {
    return this.netData.surviveDay >= PASSES[kind].fromDay;
  },

  // Claimed rewards

  /** Marks a level's rewards as claimed, and credits nothing: track 0 the free one, any other the paid ones. */
  getPassCheckTypeReward(kind: PassKind, track: number, level: number): void {
    const { getFreeList, getMoneyList } = this.passRecord(kind);
    addOnce(track === 0 ? getFreeList : getMoneyList, level);
    this.gameTool[PASSES[kind].badge]();
    this.sendNetData();
  },

  /** The lowest level that is reached and not claimed; 0 when there is none. */
  passLevelToClaim(kind: PassKind): number {
    const { level, isBuySpecial, getFreeList, getMoneyList } = this.passRecord(kind);
    for (let i = 1; i <= level; i++) {
      if (!getFreeList.includes(i) || (isBuySpecial && !getMoneyList.includes(i))) return i;
    }
    return 0;
  },

  unlockPaidTrack(kind: PassKind): void {
    const pass = this.passRecord(kind);
    if (pass.isBuySpecial) return;
    pass.isBuySpecial = true;
    if (kind === passKind.zombCard) this.addAutoResearchDays();
    if (kind === passKind.heroBreakthrough) this.netData.bossTestDt.curUseNum += PASS_BOSS_ATTEMPTS;
    this.emit('upDateCardPassReward');
    if (kind === passKind.material) this.emit('upDatePassCheckRed');
    if (kind === passKind.prop) this.emit('onUpdatePropPassCheckRed');
    this.emit('initPassCheckbtn');
    // Rewards of the levels that are reached wait now.
    this.gameTool[PASSES[kind].badge]();
    this.sendNetData();
  },

  /** Adds days of automatic research to the time that is left. */
  addAutoResearchDays(): void {
    const pass = this.netData.cardPassCheckInfo;
    const isRunning = pass.buySeverTime + pass.autoDayNum * DAY > this.serverTime;
    if (!isRunning) Object.assign(pass, { buySeverTime: this.serverTime, autoDayNum: 0 });
    pass.autoDayNum += RESEARCH_DAYS;
  },

  // Periods: a finished pass restarts in the next period, an unfinished one stays

  passPeriod(kind: PassKind): number {
    const { start, periodDays, firstDay } = PASSES[kind];
    return Math.ceil((this.mgr_tool.costDay(start, this.serverTime) + firstDay) / periodDays);
  },
  renewPass(kind: PassKind): void {
    if (!this.areOrdersSettled()) return;
    const pass = this.passRecord(kind);
    const period = this.passPeriod(kind);
    const levels = this.passPoints(kind).length;
    const isDone = levels > 0 && pass.level >= levels && !this.passLevelToClaim(kind);
    if (!this.isPassOpen(kind) || period === pass.id || !isDone) return;
    const empty = { id: period, level: 0, pointNum: 0, isBuySpecial: false, getFreeList: [], getMoneyList: [] };
    Object.assign(pass, empty);
    this.sendNetData();
  },
  // These replace a finished pass by the next one, when its time has come.
  isCanNextCardPassCheck(): void {
    this.renewPass(passKind.zombCard);
  },
  isCanNextRoleBreakPassCheck(): void {
    this.renewPass(passKind.heroBreakthrough);
  },
  isCanNextMaterialPassCheck(): void {
    this.renewPass(passKind.material);
  },
  isCanNextPropPassCheck(): void {
    this.renewPass(passKind.prop);
  },
});
