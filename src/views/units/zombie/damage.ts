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

/** Modes in which the killer's skill adds to the loot. */
const REWARDED_MODES = modeGroups.exploration;
/** How far beside the body a damage number may start. */
const MAX_NUMBER_OFFSET = 30;

/** How far a shot or an explosion throws it back, and how much it squashes it. */
const KNOCKBACK = { shot: 7, explosion: 24 };
const SQUASH = { shot: 0.08, explosion: 0.2 };
/** A crit throws it farther, and its arc or dust is larger; a boss is hardly moved. */
const CRIT_FORCE = 1.5;
const BOSS_KNOCKBACK = 0.3;
/** Where a blade's arc shows above the middle of the body, and by how many degrees it may be turned. */
const SLASH_HEIGHT = 18;
const MAX_SLASH_ANGLE = 28;
/** How large the dust of a blunt hit is. */
const DUST_SCALE = 0.55;
/** Pitch of a boss that is hit. */
const BOSS_HIT_PITCH = 0.8;
const CRIT_PITCH = 0.86;
/** How far the deadly hit flings it. */
const DEATH_KNOCKBACK = { shot: 38, blade: 56, explosion: 100 };

const isMinor = ({ isTick, from }: Readonly<HurtInfo>): boolean => !!isTick || from === hurtFromId.partner;

/** Hard hits throw it on its back, blades spin it around, shots bring it to its knees. */
function fallOf({ isCrit, bladeFamily }: Readonly<HurtInfo>, how: keyof typeof DEATH_KNOCKBACK): Fall {
  if (how === 'explosion' || isCrit) return 'back';
  if (how === 'blade') return impactOf(bladeFamily).slash ? 'spin' : 'back';
  return 'knees';
}
/** Share of `DEATH_KNOCKBACK` for one who falls on his knees. */
const KNEE_KNOCKBACK_RATIO = 0.3;

/** What hits, black holes and bleeding do to a zombie, and how that shows. */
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

  /** Whether a debuff kills it at once, since it has little health left. Bosses are immune. */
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

  /** Damage to the boss of a trial brings points, until the trial is over. */
  addTrialPoints(damage: number): void {
    const { mgr_game } = this.gd;
    if (!this.isBoss) return;
    if (mgr_game.gameModeType === gameMode.bossTest && !mgr_game.bossTestOver) mgr_game.addBossTestPointNum(damage);
    if (mgr_game.gameModeType === gameMode.newYearBossTest && !mgr_game.newYearBossTestOver) {
      mgr_game.addNewYearBossTestPointNum(damage);
    }
  },

  // The attacker

  /** Uid of the hero whom the hit rewards; null when he has left the field. */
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

  // States that last

  /** Once a second in the streets. */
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
  /** A stun has begun or ended. */
  updateGiddy(): void {
    const isStunned = this.curGiddyTime > 0;
    this.visuals.showGiddy(isStunned);
    this.updateFigurePaused();
    this.interrupt();
    this.toStandby();
  },
  /** Cancels whatever it was doing, but an explosion. */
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

  /** Life steal heals it. */
  onUpdateMonHp({ targeId, treatNum }: HealInfo): void {
    if (targeId !== this.id || this.isDead) return;
    const { curRoleDt, maxHp } = this;
    curRoleDt.hp = Math.max(curRoleDt.hp, Math.min(curRoleDt.hp + treatNum, maxHp));
    this.visuals.updateHp(curRoleDt.hp / maxHp);
    this.showNumber(treatNum, numTipType.monAddHp);
  },

  // How it shows

  /** Away from the attacker, or from an explosion. */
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

  /** The blade's arc, or dust. */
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

  /** Flies off, away from the hit, with its face to where that came from. */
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
   * Most shots bring no sound: the body's is heard then, if it is on the screen. Burning ground makes none. Hits of
   * companions are quieter, a boss sounds deeper, and a critical hit deeper, too, with a ring.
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

  /** The lightning gun marks it as one of its victims. */
  selectAtkByPlayer(): void {
    const { node } = this.sp_body;
    if (!effectOn(this.node, effectType.miaozhun)) {
      attachEffect(this.node, effectType.miaozhun, (node.height * node.scaleY) / 2);
    }
  },

  bossHpInfo(): BossHpInfo {
    return { curId: this.id, curType: this.type, curHp: this.curRoleDt.hp, maxHp: this.maxHp };
  },

  /** Whoever comes back into a room finds its zombies as hurt as he left them. */
  rememberHpInRoom(hp: number): void {
    const saved = this.gd.mgr_game.allloadMon_room.get(this.mapId)?.get(this.id);
    if (saved) saved.hp = hp;
  },
});
