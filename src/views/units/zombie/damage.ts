import { defines, enums, modeGroups, type NumTipType } from '../../../configs';
import { director, env, type Point } from '../../../engine';
import type { BlackHolePull, BossHpInfo, DamageTipInfo, HealInfo, HurtInfo } from '../../../libs/payloads';
import { playEffect } from '../../effects/pre_effect';
import { shake } from '../../world/shake';
import { FIGHTER_RULES } from '../hero/fighterRules';
import { awayFrom } from '../shared/hitReaction';
import { debuffOf } from '../shared/debuffs';
import { impactOf } from '../shared/bladeImpact';
import { attachEffect, effectOn } from '../shared/attachedEffects';
import type { Fall } from './death';
import { zombieMixin } from './mixin';
import { abilityOf, succeeds } from './abilities';
import { targetOf } from './target';

const {
  debuffType: kind,
  dir,
  effectType,
  gameMode,
  gameZIndex,
  hurtFromId,
  hurtReach,
  hurtType,
  monState,
  numTipType,
} = enums;

const knockbackKindOf = ({ explosionPoint, atkType }: Readonly<HurtInfo>): keyof typeof DEATH_KNOCKBACK =>
  explosionPoint ? 'explosion' : atkType === hurtReach.ranged ? 'shot' : 'blade';

/** Modes in which the killer's skills can increase the loot. */
const REWARDED_MODES = modeGroups.exploration;
/** Maximum horizontal distance between the zombie and a damage number. */
const MAX_NUMBER_OFFSET = 30;

/** A shot or an explosion pushes the figure back by `KNOCKBACK` pixels and squashes it by the fraction `SQUASH`. */
const KNOCKBACK = { shot: 7, explosion: 24 };
const SQUASH = { shot: 0.08, explosion: 0.2 };
/**
 * Factor for the push, the white arc and the dust of a critical hit. `BOSS_KNOCKBACK` is the factor for pushing a boss,
 * which hardly moves.
 */
const CRIT_FORCE = 1.5;
const BOSS_KNOCKBACK = 0.3;
/** Height of a blade's arc above `bodyPos`, and its maximum rotation in degrees. */
const SLASH_HEIGHT = 18;
const MAX_SLASH_ANGLE = 28;
/** Scale of the dust that a hit with a blunt weapon raises. */
const DUST_SCALE = 0.55;
/** Pitch factors for the sounds of hits on a boss and of critical hits. */
const BOSS_HIT_PITCH = 0.8;
const CRIT_PITCH = 0.86;
/** Distance in pixels by which a deadly hit flings the figure away. */
const DEATH_KNOCKBACK = { shot: 38, blade: 56, explosion: 100 };

const isMinor = ({ isTick, from }: Readonly<HurtInfo>): boolean => !!isTick || from === hurtFromId.partner;

/**
 * Chooses how the zombie falls. Strong hits throw it onto its back, blades spin it around, and shots bring it to its
 * knees.
 */
function fallOf({ isCrit, bladeFamily }: Readonly<HurtInfo>, how: keyof typeof DEATH_KNOCKBACK): Fall {
  if (how === 'explosion' || isCrit) return 'back';
  if (how === 'blade') return impactOf(bladeFamily).slash ? 'spin' : 'back';
  return 'knees';
}
/** Factor for `DEATH_KNOCKBACK` if the zombie falls to its knees. */
const KNEE_KNOCKBACK_RATIO = 0.3;

/** The effects of hits, black holes and bleeding on a zombie. */
export const damageTaken = zombieMixin({
  injured(hurt: Readonly<HurtInfo>): void {
    if (this.isDead) return;
    if (!hurt.from) {
      env.error('如果无攻击来源，则为错误消息');
      return;
    }
    if (hurt.blindTime && this.curRoleDt.hp > 0) this.curBlindTime = hurt.blindTime;
    if (hurt.hurtType === hurtType.secKill) {
      this.curRoleDt.hp = 0;
      this.showNumber(0, numTipType.damage, { isSecSkill: true });
      this.playHurt(hurt);
    } else if (this.isExecuted(hurt)) {
      this.curRoleDt.hp = 0;
      if (!effectOn(this.node, effectType.harvest)) attachEffect(this.node, effectType.harvest);
    } else this.takeHit(hurt);

    const { hp } = this.curRoleDt;
    this.visuals.updateHp(hp / this.maxHp);
    this.rememberHpInRoom(hp);
    if (this.isBoss) this.emit('onUpdateBossHp', this.bossHpInfo());
    if (hp <= 0) {
      this.onKilled(hurt);
      return;
    }
    this.onGameToFindPlayer_cb({ targetId: hurt.fromID, shoutId: this.id });
    this.visuals.setInjuredRed(this.isBoss);
  },

  /** Whether the zombie has so little health left that the hit kills it instantly. Bosses are immune. */
  isExecuted({ deBuff }: Readonly<HurtInfo>): boolean {
    if (this.isBoss || !deBuff) return false;
    const percent = (this.curRoleDt.hp / this.maxHp) * 100;
    return deBuff.some(({ debuffType, debuffNum }) => debuffType === kind.harvest && debuffNum >= percent);
  },

  takeHit(hurt: Readonly<HurtInfo>): void {
    const { gd, curRoleDt, initRoleDt } = this;
    const { gameTool } = gd;
    const isDodge = !hurt.isNoMiss && gameTool.getIsDodge(curRoleDt.dodge);
    const { blockParamsStart } = abilityOf(initRoleDt);
    const isBlocked =
      !isDodge &&
      blockParamsStart !== undefined &&
      hurt.atkType === hurtReach.ranged &&
      succeeds(curRoleDt.powerNum[blockParamsStart]);
    const damage = isDodge || isBlocked ? 0 : this.damageOf(hurt);
    if (!isDodge) {
      if (!isBlocked) this.bleeding.add(hurt.deBuff);
      curRoleDt.hp -= damage;
      if (damage) this.knockBack(hurt);
      this.addTrialPoints(damage);
      this.tryStun(hurt.giddyTime);
      if (hurt.suckBloodRatio) this.healAttacker(hurt, damage * hurt.suckBloodRatio);
    }
    const type =
      hurt.hurtType === hurtType.bleeding
        ? numTipType.bleeding
        : isBlocked
          ? numTipType.remoteBlocking
          : hurt.hurtType === hurtType.thorns
            ? numTipType.thorns
            : numTipType.damage;
    this.showNumber(-damage, type, { isCrit: hurt.isCrit, isDodge, isMinor: isMinor(hurt) });
    this.playHurt(hurt);
  },

  damageOf({ hurtType: type, atkNum, deBuff }: Readonly<HurtInfo>): number {
    const { curRoleDt } = this;
    let atk = atkNum;
    if (this.isBoss) atk *= 1 + debuffOf(deBuff, kind.bossDamageBonus) / 100;
    if (this.curGiddyTime > 0) atk *= 1 + debuffOf(deBuff, kind.stunnedDamageBonus) / 100;
    const def = type === hurtType.trueHurt ? 0 : curRoleDt.def * (1 - debuffOf(deBuff, kind.armorBreak) / 100);
    return this.gd.gameTool.getFinalDamage(Math.floor(atk), def);
  },

  /** If the zombie is the boss of a trial, adds points for the damage until the trial is over. */
  addTrialPoints(damage: number): void {
    const { mgr_game } = this.gd;
    if (!this.isBoss) return;
    if (mgr_game.gameModeType === gameMode.bossTest && !mgr_game.bossTestOver) mgr_game.addBossTestPointNum(damage);
    if (mgr_game.gameModeType === gameMode.newYearBossTest && !mgr_game.newYearBossTestOver) {
      mgr_game.addNewYearBossTestPointNum(damage);
    }
  },

  // The attacker

  /** Returns the uid of the hero who is rewarded for the hit, or null if he has left the field. */
  rewardedUid({ from, fromID }: Readonly<HurtInfo>): number | null {
    if (from !== hurtFromId.partner) return 0;
    return this.gd.mgr_game.allloadFriend.get(fromID)?.ts.id ?? null;
  },
  healAttacker(hurt: Readonly<HurtInfo>, health: number): void {
    const uid = this.rewardedUid(hurt);
    if (uid !== null) this.gd.getSuckBloodRatio(health, uid);
  },

  onKilled(hurt: Readonly<HurtInfo>): void {
    const { gd } = this;
    const { mgr_game, gameTool } = gd;
    if (this.curGiddyTime > 0) {
      this.curGiddyTime = 0;
      this.updateGiddy();
    }
    const uid = this.rewardedUid(hurt);
    if (uid !== null) {
      if (REWARDED_MODES.includes(mgr_game.gameModeType)) {
        this.killRewardBuff = gameTool.getKillRewardBuff(gd.heroOf(uid).curQuality, uid);
      }
      const ratio = gameTool.getCommonNeedBySkill(hurt.killAddHp);
      if (ratio > 0) gd.getKillAddHpRatio(ratio, uid);
    }
    if (abilityOf(this.initRoleDt).blastParamsStart === undefined || !this.isInitFinish) {
      this.flingAway(hurt);
      this.death();
      return;
    }
    this.roleState = monState.die;
    this.stop();
    if (!this.isAboutToExplode) this.atk_explosion();
  },

  // Status effects

  /** Deals the damage of bleeding. Called once a second, but only in the streets. */
  upDateDebuff(): void {
    const bleedingHit = this.bleeding.tick(hurtFromId.gamePlayer);
    if (bleedingHit) this.injured(bleedingHit);
  },

  tryStun(seconds = 0): void {
    if (seconds <= 0 || this.isAboutToExplode || this.curRoleDt.hp <= 0) return;
    if (this.curGiddyTime > 0 || this.curGiddyLimitTime > 0) return;
    this.curGiddyLimitTime = this.isBoss ? defines.giddyLimitTime2 : defines.giddyLimitTime1;
    this.curGiddyTime = seconds;
    this.updateGiddy();
  },
  /** Called when a stun begins or ends. */
  updateGiddy(): void {
    const isStunned = this.curGiddyTime > 0;
    this.visuals.showGiddy(isStunned);
    this.updateFigurePaused();
    this.interrupt();
    this.toStandby();
  },
  /** Cancels the current action, unless the zombie is about to explode. */
  interrupt(): void {
    if (this.isAboutToExplode) return;
    this.clips.cancelCallbacks();
    this.clearWarnTips();
    this.isPlayAtkIng = false;
  },

  blackHoleAtk(pull: BlackHolePull): void {
    const cooldown = this.isBoss ? defines.bossBlackHoleCd : defines.monBlackholeCd;
    if (this.isDead || !this.blackHoleGrip.pull(pull, cooldown)) return;
    if (this.isInBlackHole) {
      this.interrupt();
      this.roleState = monState.move;
    } else this.toStandby();
  },

  updateStatus(dt: number): void {
    this.blackHoleGrip.update(dt);
    if (this.curBlindTime > 0) this.curBlindTime -= dt;
    if (this.curGiddyTime > 0 && (this.curGiddyTime -= dt) <= 0) this.updateGiddy();
  },

  /** Heals the zombie through life steal. */
  onUpdateMonHp({ targeId, treatNum }: HealInfo): void {
    if (targeId !== this.id || this.isDead) return;
    const { curRoleDt, maxHp } = this;
    curRoleDt.hp = Math.max(curRoleDt.hp, Math.min(curRoleDt.hp + treatNum, maxHp));
    this.visuals.updateHp(curRoleDt.hp / maxHp);
    this.showNumber(treatNum, numTipType.monAddHp);
  },

  // Display

  /** Returns the direction away from the attacker or the explosion. */
  knockbackDirection({ fromID, explosionPoint }: Readonly<HurtInfo>): Readonly<Point> {
    return awayFrom(explosionPoint ?? targetOf(fromID, this.circlePos)?.at, this.circlePos);
  },

  knockBack(hurt: Readonly<HurtInfo>): void {
    if (hurt.hurtType === hurtType.bleeding) return;
    const how = knockbackKindOf(hurt);
    const force = (hurt.isCrit ? CRIT_FORCE : 1) * (this.isBoss ? BOSS_KNOCKBACK : 1);
    const { x, y } = this.knockbackDirection(hurt);
    const { push, squash } =
      how === 'blade' ? impactOf(hurt.bladeFamily) : { push: KNOCKBACK[how], squash: SQUASH[how] };
    this.visuals.hitReaction.hit(x * push * force, y * push * force, squash * force);
    if (how === 'blade' && this.node.opacity) this.showSlash(x, hurt);
  },

  /** Shows the white arc of a blade. Blunt weapons raise dust instead. */
  showSlash(x: number, { isCrit, bladeFamily }: Readonly<HurtInfo>): void {
    const { bodyPos, curMapType: mapType, node } = this;
    const { slash, isGlowing, shake: strength } = impactOf(bladeFamily);
    const scale = isCrit ? CRIT_FORCE : 1;
    if (isCrit && strength) shake(strength);
    if (!slash) {
      const options = { mapType, zIndex: gameZIndex.huiChenTip, scale: DUST_SCALE * scale };
      playEffect(node.parent!, node, effectType.huichen1, options);
      return;
    }
    const at = { x: bodyPos.x, y: bodyPos.y + SLASH_HEIGHT };
    const slashNode = playEffect(node.parent!, at, isGlowing ? effectType.glowingSlash : effectType.slash, {
      mapType,
      zIndex: gameZIndex.poison,
    }).node;
    slashNode.angle = MAX_SLASH_ANGLE * Math.sin(17 * director.time);
    slashNode.scaleX = (x < 0 ? -scale : scale) * slash[0];
    slashNode.scaleY = scale * slash[1];
  },

  /** Flings the killed zombie away from the hit. It faces the attacker while it falls. */
  flingAway(hurt: Readonly<HurtInfo>): void {
    const { x, y } = this.knockbackDirection(hurt);
    this.visuals.setInjuredRed(this.isBoss);
    if (x) this.updtRoleDir(x < 0 ? dir.right : dir.left);
    const how = knockbackKindOf(hurt);
    this.deathFall = fallOf(hurt, how);
    const knockback = this.isBoss
      ? 0
      : DEATH_KNOCKBACK[how] * (hurt.isCrit ? CRIT_FORCE : 1) * (this.deathFall === 'knees' ? KNEE_KNOCKBACK_RATIO : 1);
    this.visuals.hitReaction.fling(x * knockback, y * knockback);
  },

  /**
   * Plays the sound of a hit. Hits by companions are quieter. Hits on bosses and critical hits sound deeper, and
   * critical hits also ring. A shot without its own sound uses a default one if the zombie is on screen. Burning ground
   * is silent.
   */
  playHurt({ audioType, atkType, from, bladeFamily, isTick, isCrit }: Readonly<HurtInfo>): void {
    const { mgr_game } = this.gd;
    const isShot = atkType === hurtReach.ranged && !isTick && this.node.opacity > 0;
    const clip = audioType || (isShot ? enums.audioType.hitBody : '');
    if (!clip) return;
    const volume = from === hurtFromId.partner ? FIGHTER_RULES.companion.volume : 1;
    const pitch = impactOf(bladeFamily).pitch * (this.isBoss ? BOSS_HIT_PITCH : 1);
    mgr_game.playAudio(clip, false, volume, isCrit ? pitch * CRIT_PITCH : pitch);
    if (isCrit) mgr_game.playAudio(enums.audioType.crit, false, volume);
  },

  showNumber(num: number, type: NumTipType, how: Partial<DamageTipInfo> = {}): void {
    const pos = this.node.toWorld((2 * env.random() - 1) * MAX_NUMBER_OFFSET, this.visuals.headHeight);
    this.emit('onShowDamage', { pos, num, type, isCrit: false, isDodge: false, mapType: this.curMapType, ...how });
  },

  /** Marks the zombie as a target of the lightning gun. */
  selectAtkByPlayer(): void {
    const { node } = this.sp_body;
    if (!effectOn(this.node, effectType.miaozhun)) {
      attachEffect(this.node, effectType.miaozhun, (node.height * node.scaleY) / 2);
    }
  },

  bossHpInfo(): BossHpInfo {
    return { curId: this.id, curType: this.type, curHp: this.curRoleDt.hp, maxHp: this.maxHp };
  },

  /** Saves the health of zombies in rooms, so that it is the same when the player returns. */
  rememberHpInRoom(hp: number): void {
    const saved = this.gd.mgr_game.allloadMon_room.get(this.mapId)?.get(this.id);
    if (saved) saved.hp = hp;
  },
});
