import type { CampBuildingRow } from '../../../content/world/camp-buildings';
import { defines, enums, type TopValueType } from '../../configs';
import { roundUp } from '../../libs/tool/values';
import { computeHeroStats, statSourcesOf } from '../heroBuild';
import { toolMixin } from './mixin';

const { food, gold, bullet, material } = enums.topValueType;

/** The product of each workshop in the camp. */
const WORKSHOPS: readonly (readonly [building: string, type: TopValueType])[] = [
  ['campBuild_3', food],
  ['campBuild_6', material],
  ['campBuild_5', bullet],
  ['campBuild_4', gold],
];

/** Output of the camp's workshops, and its limits while the game is closed. */
export const production = toolMixin({
  /** The resource that a workshop produces. */
  getProduct(building: string): TopValueType {
    return WORKSHOPS.find(([key]) => key === building)?.[1] ?? food;
  },

  getWorkshopRow(buildingType: number): Required<CampBuildingRow> {
    return this.gd.mgr_table.getT_campBuildConfig()[buildingType] as Required<CampBuildingRow>;
  },

  /** Hourly output that a worker adds to a workshop. It depends on the worker's strength, including gear. */
  getWorkBonus(buildingType: number, uid: number): number {
    const [minimum] = this.getWorkshopRow(buildingType).work;
    if (!uid) return 0;
    return this.getBuildWorkByRoleWord(computeHeroStats(this.gd, statSourcesOf(this.gd, uid)).stats.work, minimum);
  },

  /** Hourly output of a workshop at the given level with the given worker. `uid` 0 means no worker. */
  getWorkOutput(buildingType: number, level: number, uid: number): number {
    const output = this.getWorkshopRow(buildingType).work[level - 1] + this.getWorkBonus(buildingType, uid);
    const percent = uid ? this.getWorkBuffBySkill(buildingType, uid) : 0;
    return percent > 0 ? roundUp(output * (1 + percent / 100)) : output;
  },

  /** Number of hours for which a workshop keeps producing while the game is closed. */
  getMaxLeaveTimeRewardNum(building: string): number {
    return this.getOfflineHours(building)[0];
  },

  /**
   * Returns the same hours as `getMaxLeaveTimeRewardNum`. If a higher level extends this time, also returns that level
   * and its hours.
   */
  getOfflineHours(building: string): [hours: number, nextLevel?: number, nextHours?: number] {
    const { campBuilds, passCheckInfo } = this.gd.netData;
    const record = campBuilds[building];
    if (!record) return [0];
    const passHours = passCheckInfo?.addOffLineTime ?? 0;
    let hours = 0;
    for (const step of this.getWorkshopRow(record.type).leaveTime ?? []) {
      const [level, longer] = step.split('_').map(Number);
      if (level > record.level) return [hours + passHours, level, longer + passHours];
      hours = longer;
    }
    return [hours + passHours];
  },

  /**
   * The factor by which each of the three month cards speeds up all workshops. 1 for cards that the player doesn't
   * have.
   */
  getMonthCardFactors(): number[] {
    const { normalMonthCard, superMonthCard, eternityCard } = this.gd.netData;
    return [normalMonthCard, superMonthCard, eternityCard].map(({ getState }, i) =>
      getState ? 1 + defines.monthCardGain[i] : 1,
    );
  },
  getMonthCardFactor(): number {
    return this.getMonthCardFactors().reduce((all, factor) => all * factor);
  },

  /**
   * Credits hours of work and returns the amounts by resource. If the game was closed (`wasAway`), the hours of each
   * workshop are capped.
   */
  creditWork(hours: number, wasAway: boolean): Partial<Record<TopValueType, number>> {
    const { gd } = this;
    const factor = this.getMonthCardFactor();
    const made: Partial<Record<TopValueType, number>> = {};
    for (const [building, type] of WORKSHOPS) {
      const worked = wasAway ? Math.min(hours, this.getMaxLeaveTimeRewardNum(building)) : hours;
      made[type] = roundUp((gd.netData.campBuilds[building]?.workBuff ?? 0) * worked * factor);
      gd.addTopValue(made[type], type);
    }
    return made;
  },
});
