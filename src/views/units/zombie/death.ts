import { ZOMBIE_DIED } from '../../../center/gameMgr/day';
import { enums, modeGroups } from '../../../configs';
import { playEffect } from '../../effects/pre_effect';
import { shake } from '../../world/shake';
import { dropLoot } from './drops';
import { zombieMixin } from './mixin';

const {
  audioType,
  carnivalTaskType,
  effectType,
  gameMode,
  gameZIndex,
  mapType,
  monState,
  sixDayTaskType,
  task,
  weaponType,
  weekTaskType,
} = enums;
const { cataclysm, rank } = gameMode;

const WEEKLY_TASK = 1;
/**
 * Ways in which a zombie falls: onto its back, onto its knees and then its face, or while spinning around. `thudAt` is
 * when the body hits the ground, as a fraction of the clip. `chestX` is the position of the chest at that moment.
 */
const FALLS = {
  back: { clip: 'die', thudAt: 0.27, chestX: 55 },
  knees: { clip: 'die2', thudAt: 0.66, chestX: -75 },
  spin: { clip: 'die3', thudAt: 0.48, chestX: 55 },
} as const;
export type Fall = keyof typeof FALLS;
/** Scale of the dust cloud when the body hits the ground. */
const DUST_SCALE = 0.5;
/** A boss falls more heavily: the size of his dust cloud, and the strength of the shake in pixels. */
const BOSS_DUST_SCALE = 1.6;
const BOSS_SHAKE = 12;

export const death = zombieMixin({
  /** Drops the loot, counts the kill and plays the fall. After an explosion, there is no body left to fall. */
  death(by: 'damage' | 'explosion' = 'damage'): void {
    if (this.isDead && by === 'damage') return;
    const { gd, id } = this;
    const { mgr_game } = gd;
    const isExploration = modeGroups.exploration.includes(mgr_game.gameModeType);
    this.roleState = monState.die;
    this.isAboutToExplode = false;
    this.stop();
    this.circle.enabled = false;
    mgr_game.delMonInAllloadMon(id);
    if (by === 'explosion') this.killRewardBuff = 0;
    if (this.isBoss) {
      if (isExploration) mgr_game.subOutMapLoadBossNum(1);
      this.emit('onDelBossHpInList', id);
    }
    if (!this.isSummoned) {
      dropLoot(this);
      gd.addMaterialPassCheckPoint(1);
    }
    this.countKill();
    this.clearWarnTips();
    this.visuals.hideBarAndMark();
    if (isExploration) this.countForMap();
    else this.countForMode();

    // A zombie whose figure hasn't loaded yet can't play a clip.
    if (by === 'explosion' || !this.isInitFinish) {
      this.leave();
      return;
    }
    this.updateFigurePaused();
    // Zombies on four legs have only one death clip.
    const { clip, thudAt, chestX } =
      FALLS[this.sp_body.clipLength(FALLS[this.deathFall].clip) ? this.deathFall : 'back'];
    this.clips.once(clip, { hitAt: thudAt, hit: () => this.thud(chestX), done: () => this.leave() });
  },

  /** Plays the sound and raises dust when the body hits the ground, unless the zombie is off screen. */
  thud(chestX: number): void {
    const { node, sp_body, gd, curMapType: mapType } = this;
    if (!node.opacity) return;
    gd.mgr_game.playAudio(audioType.hitfloor);
    const at = { x: node.x + sp_body.node.x + Math.sign(sp_body.node.scaleX) * chestX, y: node.y + sp_body.node.y };
    const scale = this.isBoss ? BOSS_DUST_SCALE : DUST_SCALE;
    if (this.isBoss) shake(BOSS_SHAKE);
    playEffect(node.parent!, at, effectType.huichen1, { mapType, zIndex: gameZIndex.huiChenTip, scale });
  },

  /**
   * Counts the kill, even if the zombie was summoned by another one. For the main task, kills count only while the
   * party is using guns.
   */
  countKill(): void {
    const { gd } = this;
    const { weapon_atkType, taskRecord } = gd.netData;
    if (weapon_atkType === weaponType.ranged && taskRecord.type === task.killMon) gd.addTaskRecordNum(1);
    // Kills are too frequent to update the badges for each of them.
    gd.addTask(WEEKLY_TASK, weekTaskType.kill, 1, false);
    gd.addSixDayTask(sixDayTaskType.kill, 1);
    gd.addCarnivalTask(carnivalTaskType.kill, 1);
    gd.addKillNumRecord(1);
  },

  /** Checks whether this death ends the night, opens the exit or wins a cataclysm. */
  countForMap(): void {
    const { mgr_game } = this.gd;
    if (this.curMapType === mapType.camp) {
      mgr_game.emit('onSetOutMapMonNum');
      mgr_game.isCampMonWaveEnd(ZOMBIE_DIED);
    } else if (this.cameWithMap) {
      mgr_game.setKillOutMapLoadMonNum();
      const { killOutMapLoadMonNum, outMapLoadMonMaxNum, gameModeType } = mgr_game;
      if (gameModeType === cataclysm && killOutMapLoadMonNum === outMapLoadMonMaxNum) mgr_game.finishRun();
    }
  },

  countForMode(): void {
    const { mgr_game } = this.gd;
    if (this.isSummoned || mgr_game.isDuel()) return;
    if (mgr_game.gameModeType === rank) mgr_game.addGameRankKillNum();
    else if (mgr_game.isEndless()) mgr_game.addKillMonNum(1);
    else mgr_game.addGameMode1Num();
  },

  /**
   * Called when the party has left the map or the night is over. Removes the zombie, unless it is already dead and
   * still falling.
   */
  clearMySelf(): void {
    if (this.isDead && !this.isAboutToExplode) return;
    if (this.isBoss) this.emit('onDelBossHpInList', this.id);
    this.clearWarnTips();
    this.gd.mgr_game.delMonInAllloadMon(this.id);
    this.leave();
  },

  leave(): void {
    const { gd, node } = this;
    gd.mgr_event.targetOff(this);
    this.dieRefresh();
    gd.mgr_pool.delMonToPool(node);
    gd.mgr_game.subTrueMonList(1);
  },
});
