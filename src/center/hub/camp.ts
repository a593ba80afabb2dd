import { enums } from '../../configs';
import type { CampBuildRecord } from '../record';
import { hubMixin } from './mixin';

export const FOOD_WORKSHOP = 'campBuild_3';

/** Health of buildings that zombies never attack. */
export const BUILDING_HP = 100;

/** The camp's buildings by key, such as "campBuild_3", and the companions who work in them. */
export const camp = hubMixin({
  addCampBuild(key: string, level: number, hp: number, type: number, workBuff: number): void {
    const { campBuilds } = this.netData;
    if (campBuilds[key]) return;
    campBuilds[key] = { id: key, type, level, hp, workBuff };
    this.sendNetData();
    // The first workshop starts the clock for the camp's production.
    if (!workBuff || this.netData.lastWorkRewardTime) return;
    this.setLastWorkRewardTime(this.serverTime);
    this.emit('onSetWorkRewardTimeStart');
  },
  updateCampBuild(key: string, level: number, hp: number): void {
    this.changeCampBuild(key, { level, hp });
  },
  updateCampBuildWork(key: string, workBuff: number): void {
    this.changeCampBuild(key, { workBuff });
  },
  changeCampBuild(key: string, change: Partial<CampBuildRecord>): void {
    const building = this.netData.campBuilds[key];
    if (!building) return;
    Object.assign(building, change);
    this.sendNetData();
  },

  /** Assigns a companion to a building, replacing the previous worker. */
  setFriendWork(uid: number, key: string): void {
    const { friendInfo } = this.netData;
    for (const companion of Object.values(friendInfo)) {
      if (companion.workBuildId === key) companion.workBuildId = null;
    }
    // A main task counts how often companions are sent to cook.
    if (key === FOOD_WORKSHOP) this.addSpecialTaskRecordNum(1, enums.taskTotal.cooks);
    if (friendInfo[uid]) friendInfo[uid].workBuildId = key;
    this.setCurBuildWorkBuff(key, uid);
    this.sendNetData();
  },
  exitFriendWork(uid: number, key: string): void {
    const companion = this.netData.friendInfo[uid];
    if (companion) companion.workBuildId = null;
    this.setCurBuildWorkBuff(key);
    this.emit('onResetRoleBuildWork', key);
    this.sendNetData();
  },

  /** Uid of the companion who works in the building, or 0 if there is none. */
  workerOf(key: string): number {
    const { friendInfo } = this.netData;
    return Number(Object.keys(friendInfo).find((uid) => friendInfo[uid].workBuildId === key) ?? 0);
  },

  /** Recalculates a workshop's output per hour. */
  setCurBuildWorkBuff(key: string, uid = 0): void {
    const building = this.netData.campBuilds[key];
    if (!building || !this.mgr_table.getT_campBuildConfig()[building.type]?.work) return;
    const worker = uid || this.workerOf(key);
    this.updateCampBuildWork(key, this.gameTool.getWorkOutput(building.type, building.level, worker));
  },
  /** Recalculates the output of all workshops. Called when ornaments have changed, because some of them increase it. */
  updateWorkshops(): void {
    for (const key of Object.keys(this.netData.campBuilds)) this.setCurBuildWorkBuff(key);
  },
});
