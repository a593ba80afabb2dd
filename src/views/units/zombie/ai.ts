import { defines, enums, modeGroups } from '../../../configs';
import { distance, env } from '../../../engine';
import { clampToArea } from '../../../center/gameMgr/area';
import type { DoorPassage } from '../../../libs/payloads';
import { getDestination } from '../../../libs/tool/geometry';
import { zombieMixin } from './mixin';
import { abilityOf } from './abilities';
import { isInReach, targetOf } from './target';

const { audioType, mapType, monAiMode, monState } = enums;

/** Modes in which zombies make decisions only every `THINK_INTERVAL` seconds and don't groan. */
const SLOW_MODES = [...modeGroups.challenges, ...modeGroups.trials];
const THINK_INTERVAL = 0.3;
const ARRIVAL_DISTANCE = 5;
/** Seconds of rest after a stroll or an unsuccessful hunt. */
const STROLL_PAUSE = 5;
/** Pitch of groans. Ordinary zombies have a pitch between `from` and `to`. */
const VOICE_PITCH = { from: 0.86, to: 1.22, boss: 0.68 };
/** Volume of groans from zombies that are off screen. */
const UNSEEN_VOLUME = 0.5;
/** Approximate number of seconds between a hunting zombie's groans. */
const GROAN_INTERVAL = 16;
/** Minimum length of a stroll in pixels. */
const MIN_STROLL = 20;

/** The AI of a zombie: noticing enemies, hunting and strolling. */
export const ai = zombieMixin({
  think(dt: number): void {
    if (SLOW_MODES.includes(this.gd.mgr_game.gameModeType)) {
      if ((this.aiTime1 -= dt) >= 0) return;
      this.aiTime1 = THINK_INTERVAL;
    }
    if (this.isPlayAtkIng) return;
    if (this.atkTarget === null) this.normalAiAct();
    else this.fireAiAct();
  },

  /** Called once a second. Looks for enemies. */
  onAllTimeCall_cb(): void {
    const { mgr_game } = this.gd;
    if (!this.isInitFinish || this.isDead || this.curGiddyTime > 0 || mgr_game.isPause) return;
    this.isCanFollowPlayer();
    const isGroanDue = Math.floor(mgr_game.allTimeCallNum + this.node.x) % GROAN_INTERVAL === 0;
    if (isGroanDue && this.aiMode === monAiMode.fire) this.groan();
    const isResting = this.aiMode === monAiMode.lose || this.aiMode === monAiMode.back;
    if (isResting && mgr_game.allTimeCallNum >= this.dazeTime + STROLL_PAUSE) this.aiMode = monAiMode.normal;
  },

  // Hunting

  /** Looks for a target, or gives up if the zombie hasn't seen one for a while. */
  isCanFollowPlayer(): void {
    const { mgr_game } = this.gd;
    const { followRange } = this.curRoleDt;
    const seen = mgr_game.getNearestPlayerNodeByPos(this.circlePos, followRange, this.mapId, !this.ignoresBuildings);
    if (seen !== null) {
      this.fireTime = defines.monfireTime;
      this.atkTarget = seen;
    }
    if (this.fireTime > 0) this.toFireState();
    else if (this.aiMode === monAiMode.fire) {
      this.changeSpeedNum(this.initRoleDt.speed);
      this.atkTarget = null;
      this.rest(monAiMode.back);
    }
  },

  /** Starts to hunt the current target. */
  toFireState(): void {
    if (this.isDead || this.aiMode === monAiMode.fire) return;
    const { initRoleDt, curRoleDt } = this;
    const { sprintParamsStart, rallyParamsStart } = abilityOf(initRoleDt);
    this.aiMode = monAiMode.fire;
    this.visuals.updateWarnTip();
    this.groan();
    if (sprintParamsStart !== undefined) this.changeSpeedNum(initRoleDt.speed + curRoleDt.powerNum[sprintParamsStart]);
    if (rallyParamsStart !== undefined) this.roleState = monState.shout;
  },

  /** Plays a groan, whose pitch depends on the kind of zombie. In challenges and trials, zombies don't groan. */
  groan(): void {
    const { gd, type, isBoss, node } = this;
    if (SLOW_MODES.includes(gd.mgr_game.gameModeType)) return;
    const pitch = isBoss
      ? VOICE_PITCH.boss
      : VOICE_PITCH.from + (VOICE_PITCH.to - VOICE_PITCH.from) * ((type * 0.618) % 1);
    gd.mgr_game.playAudio(audioType.groan, false, node.opacity ? 1 : UNSEEN_VOLUME, pitch);
  },

  fireAiAct(): void {
    if (this.aiMode !== monAiMode.fire) return;
    const { circlePos, followTargetPos } = this;
    const target = targetOf(this.atkTarget, circlePos);
    if (!target) return;
    followTargetPos.x = target.at.x;
    followTargetPos.y = target.at.y;
    this.hasGoal = true;
    if (this.roleState === monState.atk || this.curAtkWay) return;
    // Zombies can't enter a building, so they stop at its wall.
    const isThere = target.isOnlyLure
      ? isInReach(target, this.node, 2 * this.circle.world.radius)
      : distance(circlePos, followTargetPos) < ARRIVAL_DISTANCE;
    if (isThere) {
      this.ignoresBuildings ||= target.isOnlyLure;
      this.toStandby();
    } else this.roleState = monState.move;
  },

  /** Reports the target to all zombies nearby, which then hunt it. Those with the same ability also shout. */
  toShout(): void {
    if (this.isInBlackHole || this.isPlayAtkIng) return;
    const { mgr_game } = this.gd;
    const { rallyParamsStart = 0 } = abilityOf(this.initRoleDt);
    const targetId = this.atkTarget;
    this.stop();
    this.isPlayAtkIng = true;
    if (targetId !== null) {
      for (const shoutId of mgr_game.getAllMonByRange(
        this.curRoleDt.powerNum[rallyParamsStart],
        this.circlePos,
        this.mapId,
      )) {
        this.emit('onGameToFindPlayer', { targetId, shoutId });
      }
    }
    this.clips.once('yell', { done: () => this.endAtk() });
  },

  /**
   * Called when another zombie has shouted, or when an enemy has hit this zombie. If the zombie is already hunting, it
   * keeps its target.
   */
  onGameToFindPlayer_cb({ targetId, shoutId }: { targetId: string; shoutId: string }): void {
    if (shoutId !== this.id || this.isDead) return;
    if (this.aiMode !== monAiMode.fire) {
      this.atkTarget = targetId;
      this.toFireState();
    }
    this.fireTime = defines.monfireTime;
  },

  onGameFriendsDie_cb(id: string): void {
    if (id !== this.atkTarget) return;
    this.atkTarget = null;
    this.toStandby();
  },

  /** A hero who enters a house escapes from the zombies in the street. */
  onTransmitDoor_cb({ targetType }: DoorPassage): void {
    if (targetType !== mapType.room || this.curMapType !== mapType.outMap || this.atkTarget === null) return;
    this.atkTarget = null;
    this.fireTime = 0;
  },

  // Strolling

  normalAiAct(): void {
    if (this.aiMode !== monAiMode.normal) return;
    const { node, followTargetPos } = this;
    if (!this.hasGoal) this.getRanPosInMoveRange();
    this.roleState = monState.move;
    if (distance(node, followTargetPos) >= ARRIVAL_DISTANCE) return;
    this.hasGoal = false;
    if (!this.steer.isTouch && env.random() > 0.5) this.rest(monAiMode.lose);
  },

  /**
   * Chooses a random point near the zombie. For zombies that were placed with the map, the point may also be near their
   * initial position.
   */
  getRanPosInMoveRange(): void {
    const { mgr_game } = this.gd;
    const { followTargetPos, curRoleDt } = this;
    const origin = this.cameWithMap && env.random() <= 0.5 ? this.creInitPos : this.node;
    const distance = MIN_STROLL + env.random() * (curRoleDt.moveRange - MIN_STROLL);
    const bounds = this.curMapType === mapType.outMap ? mgr_game.maplimitPos : mgr_game.limitPos;
    const { x, y } = clampToArea(bounds, getDestination(origin, env.random() * 360, distance));
    followTargetPos.x = x;
    followTargetPos.y = y;
    this.hasGoal = true;
  },

  /** Stands still for a while. */
  rest(mode: number): void {
    this.aiMode = mode;
    this.dazeTime = this.gd.mgr_game.allTimeCallNum;
    this.hasGoal = false;
    this.toStandby();
  },
});
