import { enums, modeGroups } from '../../../configs';
import { playEffect } from '../../effects/pre_effect';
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
/** Ways to fall: backwards, on the knees and on the face, turned around. When it lies, and where its chest is then. */
const FALLS = {
  back: { clip: 'die', thud: 0.27, lies: 55 },
  knees: { clip: 'die2', thud: 0.66, lies: -75 },
  spin: { clip: 'die3', thud: 0.48, lies: 55 },
} as const;
export type Fall = keyof typeof FALLS;
/** How much dust that makes. */
const DUST = 0.5;

/** How it leaves the field. */
export const death = zombieMixin({
  /** 2: it has burst, and nothing is left to fall over. */
  death(kind: 1 | 2 = 1): void {
    if (this.isDead && kind === 1) return;
    const { gd, id } = this;
    const { mgr_game } = gd;
    const isSortie = modeGroups.sorties.includes(mgr_game.gameModeType);
    this.roleState = monState.die;
    this.isBursting = false;
    this.stop();
    this.circle.enabled = false;
    mgr_game.delMonInAllloadMon(id);
    if (kind === 2) this.killRewardBuff = 0;
    if (this.isBoss) {
      if (isSortie) mgr_game.subOutMapLoadBossNum(1);
      this.emit('onDelBossHpInList', id);
    }
    if (!this.isSummoned) {
      dropLoot(this);
      gd.addMaterialPassCheckPoint(1);
    }
    this.countForTasks();
    this.clearWarnTips();
    this.hitFeedback.fall();
    if (isSortie) this.countForMap();
    else this.countForMode();

    // One whose figure has not come yet has nothing to show.
    if (kind === 2 || !this.isInitFinish) {
      this.leave();
      return;
    }
    this.updatePaused();
    // Those on four legs know one way only.
    const { clip, thud, lies } = FALLS[this.sp_body.clipLength(FALLS[this.falls].clip) ? this.falls : 'back'];
    this.clips.once(clip, { at: thud, hit: () => this.thud(lies), done: () => this.leave() });
  },

  /** It meets the ground, where somebody sees it. */
  thud(lies: number): void {
    const { node, sp_body, gd, curMapType: mapType } = this;
    if (!node.opacity) return;
    gd.mgr_game.playAudio(audioType.hitfloor);
    const at = { x: node.x + sp_body.node.x + Math.sign(sp_body.node.scaleX) * lies, y: node.y + sp_body.node.y };
    playEffect(node.parent!, at, effectType.huichen1, { mapType, zIndex: gameZIndex.huiChenTip, scale: DUST });
  },

  /** Everybody counts, also who was called. */
  countForTasks(): void {
    const { gd } = this;
    const { weapon_atkType, taskRecord } = gd.netData;
    if (weapon_atkType === weaponType.ranged && taskRecord.type === task.killMon) gd.addTaskRecordNum(1);
    gd.addTask(WEEKLY_TASK, weekTaskType.kill, 1, false);
    gd.addSixDayTask(sixDayTaskType.kill, 1);
    gd.addCarnivalTask(carnivalTaskType.kill, 1);
    gd.addKillNumRecord(1);
  },

  /** The night may be over, or the way home open. */
  countForMap(): void {
    const { mgr_game } = this.gd;
    if (this.curMapType === mapType.camp) {
      mgr_game.emit('onSetOutMapMonNum');
      mgr_game.isCampMonWaveEnd(1);
    } else if (this.isNative) {
      mgr_game.setKillOutMapLoadMonNum();
      const { killOutMapLoadMonNum, outMapLoadMonMaxNum, gameModeType } = mgr_game;
      if (gameModeType === cataclysm && killOutMapLoadMonNum === outMapLoadMonMaxNum) mgr_game.endMode();
    }
  },

  countForMode(): void {
    const { mgr_game } = this.gd;
    if (this.isSummoned || mgr_game.isDuel()) return;
    if (mgr_game.gameModeType === rank) mgr_game.addGameRankKillNum();
    else if (mgr_game.isEndless()) mgr_game.addKillMonNum(1);
    else mgr_game.addGameMode1Num();
  },

  /** Its map is left, or the night is over: it goes without a sound. Who is falling falls to the end. */
  clearMySelf(): void {
    if (this.isDead && !this.isBursting) return;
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
