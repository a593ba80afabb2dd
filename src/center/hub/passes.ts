import { defines, enums } from '../../configs';
import { parseReward } from '../gameTool/rewards';
import type { CommonGetDt } from '../../libs/payloads';
import { DAY, rewardState, type PassCheckState } from '../record';
import type { TrackStep } from '../rewardTracks';
import { addOnce } from './bags';
import { hubMixin } from './mixin';

/** Days of automatic research included in the zombie-card pass. */
export const RESEARCH_DAYS = 7;
/** Number of extra attempts per round of the boss trial for owners of the breakthrough pass. */
export const PASS_BOSS_ATTEMPTS = 2;
/** At the lab's maximum level, cores are no longer needed, so the pass replaces each core with this amount of serum. */
const SERUM_FOR_CORE = 5;
const item = enums.topValueType;

/** The four small passes. In their table, they are numbered from 1. */
export const passKind = { zombCard: 0, heroBreakthrough: 1, material: 2, prop: 3 } as const;
export type PassKind = (typeof passKind)[keyof typeof passKind];

interface Pass {
  record: 'cardPassCheckInfo' | 'roleBreakPassCheckInfo' | 'materialPassCheck' | 'propPassCheck';
  /** The day from which periods are counted. Its number is `firstDay`. */
  start: number;
  periodDays: number;
  firstDay: 0 | 1;
  /** Game day on which the pass opens. */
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

/** The small passes. In each pass, one activity gives points. Every level has a free reward and paid rewards. */
export const passes = hubMixin({
  passRecord(kind: PassKind): PassCheckState {
    return this.netData[PASSES[kind].record];
  },
  /** Points needed for each level. */
  passPoints(kind: PassKind): readonly number[] {
    return this.mgr_table.getT_cardPassCheckConfig()[kind + 1]?.point ?? [];
  },

  /** Rewards by level. The first level has index 0. */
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

  /** Adds points for spent serum. */
  addCardPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.zombCard, points);
  },
  /** Adds points for boss trials. */
  addRoleBreakPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.heroBreakthrough, points);
  },
  /** Adds points for kills. */
  addMaterialPassCheckPoint(points: number): void {
    this.addPassPoints(passKind.material, points);
  },
  /** Adds points for drawing props. */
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

  /**
   * Marks the rewards of a level as claimed, without crediting them. Track 0 contains the free reward, and any other
   * track contains the paid rewards.
   */
  getPassCheckTypeReward(kind: PassKind, track: number, level: number): void {
    const { getFreeList, getMoneyList } = this.passRecord(kind);
    addOnce(track === 0 ? getFreeList : getMoneyList, level);
    this.gameTool[PASSES[kind].badge]();
    this.sendNetData();
  },

  /** The lowest reached level with a claimable reward, or 0 if there is none. */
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
    // The paid rewards of the reached levels can now be claimed, so the badge may change.
    this.gameTool[PASSES[kind].badge]();
    this.sendNetData();
  },

  addAutoResearchDays(): void {
    const pass = this.netData.cardPassCheckInfo;
    const isRunning = pass.buySeverTime + pass.autoDayNum * DAY > this.serverTime;
    if (!isRunning) Object.assign(pass, { buySeverTime: this.serverTime, autoDayNum: 0 });
    pass.autoDayNum += RESEARCH_DAYS;
  },

  // Periods. When a new period begins, a finished pass restarts, but an unfinished one continues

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
