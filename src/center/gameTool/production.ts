import { enums, type TopValueType } from '../../configs';
import { toolPart } from './part';

const { food, gold, bullet, material } = enums.topValueType;

/** What each workshop of the camp makes. */
const WORKSHOPS: readonly (readonly [building: string, type: TopValueType])[] = [
  ['campBuild_3', food],
  ['campBuild_6', material],
  ['campBuild_5', bullet],
  ['campBuild_4', gold],
];

/** What the camp makes while time passes. */
export const production = toolPart({
  /** Hours that a workshop goes on while nobody plays. */
  getMaxLeaveTimeRewardNum(building: string): number {
    const { campBuilds, passCheckInfo } = this.gd.netData;
    const record = campBuilds[building];
    if (!record) return 0;
    let hours = 0;
    for (const step of this.gd.mgr_table.getT_campBuildConfig()[record.type]?.leaveTime ?? []) {
      const [level, least] = step.split('_').map(Number);
      if (level > record.level) break;
      hours = least;
    }
    return hours + (passCheckInfo?.addOffLineTime ?? 0);
  },

  /** Cards make every workshop faster. */
  getWorkFactor(): number {
    const { normalMonthCard, superMonthCard, eternityCard } = this.gd.netData;
    return (
      (normalMonthCard.getState ? 1.05 : 1) * (superMonthCard.getState ? 1.1 : 1) * (eternityCard.getState ? 1.1 : 1)
    );
  },

  /** Credits so many hours of work and answers the amounts by resource. Away from the game workshops stop some time. */
  creditWork(hours: number, isAway: boolean): Partial<Record<TopValueType, number>> {
    const { gd } = this;
    const factor = this.getWorkFactor();
    const made: Partial<Record<TopValueType, number>> = {};
    for (const [building, type] of WORKSHOPS) {
      const worked = isAway ? Math.min(hours, this.getMaxLeaveTimeRewardNum(building)) : hours;
      made[type] = Math.ceil((gd.netData.campBuilds[building]?.workBuff ?? 0) * worked * factor);
      gd.addTopValue(made[type], type);
    }
    return made;
  },
});
