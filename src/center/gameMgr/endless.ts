import { defines, enums } from '../../configs';
import { simpleCopyObj } from '../../libs/tool/values';
import { bestScore } from '../sorties/sideModes';
import { gameMixin } from './mixin';
import type { EndlessSkillEntry } from './state';

/** Waves of the endless defence, and the skills that the player chooses after some of them. */
export const endless = gameMixin({
  /** Resets waves and skills for a new run. */
  resetResponMonNum(): void {
    this.responMonNum = 0;
    this.killModeMonNum = 0;
    this.curEndLessMonNum = 0;
    this.endLessSkillNum = defines.endLessSkillNum;
    this.endLessSkillList = {};
    this.initWaveMon();
    this.initEndLessSkill();
  },

  /** Sets the wave counter so that the run starts at the player's best wave, rounded down to a multiple of ten. */
  initWaveMon(): void {
    const tens = Math.floor(bestScore(this.gd, this.gameModeType) / 10);
    this.curEndLessMonWave = Math.max(tens * 10 - 1, 0);
    this.endLessSelectSkillNum = Math.floor(this.curEndLessMonWave / 5);
  },

  initEndLessSkill(): void {
    this.endLessAllSkillList = simpleCopyObj(this.gd.mgr_table.getT_endLessSkillConfig());
  },

  /** Starts the next wave, or ends the run after the last one. */
  upDateEndLessMonNum(): void {
    this.gameModeTimeNum = this.endLessLimitTime;
    this.emit('onShowTimeLimit', true);
    const wave = ++this.curEndLessMonWave;
    if (wave > this.gameModeTargetNum) {
      this.finishRun();
      return;
    }
    this.curEndLessMonNum = this.sizeOfWave(wave);
    this.killModeMonNum = 0;
    this.emit('onAllTimeWaveMonPoint', wave);
    this.emit('onSetOutMapMonNum');
    if (--this.endLessSkillNum > 0) return;
    this.endLessSkillNum = defines.endLessSkillNum;
    this.open('layer_selectSkill');
  },

  /** Returns the number of zombies in a wave. Each spawner lists its groups as "id_count". */
  sizeOfWave(wave: number): number {
    let size = 0;
    for (const { type, otherDt1, otherDt3, monWave } of Object.values(this.gd.mgr_table.getT_responseConfig())) {
      if (type !== enums.responseType.waveMonPoint || otherDt1 !== wave || otherDt3 !== this.gameModeType) continue;
      for (const group of monWave) size += Number(group.split('_')[1]);
    }
    return size;
  },

  addKillMonNum(count: number): void {
    this.killModeMonNum += count;
    if (this.isEndless() && this.killModeMonNum >= this.curEndLessMonNum) this.upDateEndLessMonNum();
  },

  /** Returns the ids of the skills that can be offered. Skills of the type `except` are left out. */
  getCanSelectList(except = -1): number[] {
    const offers = Object.values(this.endLessAllSkillList);
    return offers.filter(({ type, selectLimit }) => type !== except && selectLimit > 0).map(({ id }) => id);
  },

  addEndLessSkill(skill: EndlessSkillEntry): void {
    const taken = this.endLessSkillList[skill.id];
    if (taken) {
      taken.fNum += skill.fNum;
      taken.pNum += skill.pNum;
    } else this.endLessSkillList[skill.id] = { ...skill };
  },

  /** Called when the player has chosen a skill. Reduces the number of times that it can still be offered. */
  upDateSkillLimit(id: number): void {
    const offer = this.endLessAllSkillList[id];
    if (offer) offer.selectLimit--;
  },

  clearEndLessSkill(): void {
    this.endLessAllSkillList = {};
    this.endLessSkillList = {};
  },
});
