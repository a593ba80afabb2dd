import { fighterStatSources, type StatSources } from '../../../center/heroBuild';
import type { LineupFighter } from '../../../center/gameTool/lineups';
import { weaponFamily, defines, enums, heroSkillOf } from '../../../configs';
import type { BlackHolePull } from '../../../libs/payloads';
import { sides } from '../shared/foes';
import { scheduleUnpaused } from '../shared/gameTime';
import { effectOn } from '../shared/attachedEffects';
import { HeroUnit } from './heroUnit';
import { AI_DUEL, HeroAi } from './ai';
import { PHANTOM_IDS } from './skin';

const { dir, effectType, hurtFromId, roleState } = enums;

/** Radius of the collider: twelve fighters shall not stand too close together. */
const COLLIDER_RADIUS = 30;
/** Seconds for which a body stays. */
const CORPSE_TIME = 0.9;
/** Share of a hero's speed at which a black hole drags him. */
const BLACK_HOLE_SPEED_FACTOR = 0.7;
/** Damage factors of guns. They even out what guns are worth where everybody is in reach of every one. */
const GUN_FACTORS: Readonly<Record<number, number>> = {
  [weaponFamily.sniper]: 1.15,
  [weaponFamily.laser]: 0.9,
  [weaponFamily.shotgun]: 0.8,
};
/** Skins make their wearers stronger already; they shall not decide a duel. */
const SKIN_FACTOR = 0.94;

/** A hero of either side of a duel, as his line-up describes him. The AI moves him. */
export abstract class Duelist extends HeroUnit {
  private fighter!: LineupFighter;
  private readonly ai = new HeroAi(this, this.steer, AI_DUEL);

  private get isRival(): boolean {
    return this.fighterRules.side === sides.rival;
  }

  /** `number` counts the fighters on the field. */
  initInfo(fighter: LineupFighter, isPlayer: boolean, uId: string, number: number): void {
    this.fighter = fighter;
    this.isPlayer = isPlayer;
    this.uId = uId;
    this.id = number;
    this.circle.radius = COLLIDER_RADIUS;
    this.steer.reset();
    this.listen();
    this.on('onAllTimeCall', this.onAllTimeCall);
    this.on('upDateDebuff', this.upDateDebuff);
    this.on('onPvPAtkBuff', this.onPvPAtkBuff);
    this.on(`onGameAtkSelect${uId}`, this.selectAtkByPlayer);
    this.on(`onGameBlackHoleAtk${uId}`, this.blackHoleAtk);
    this.initRoleInfo();
    this.updtRoleDir(this.isRival ? dir.left : dir.right);
    this.addTeamHealth(this.maxRoleHp);
    this.gd.mgr_game.pvpDamageDealt.set(uId, { name: this.curRoleDt.name, side: this.isRival ? 1 : 0, damage: 0 });
  }

  override onDamaged(damage: number, from: string): void {
    const dealt = this.gd.mgr_game.pvpDamageDealt.get(from);
    if (dealt) dealt.damage += damage;
  }

  private addTeamHealth(health: number): void {
    const { mgr_game } = this.gd;
    if (this.isRival) mgr_game.pvpAllMaxHp += health;
    else mgr_game.AllMaxHp += health;
  }

  /** A pet may give him more health than he came with. */
  override upDatePetSkillBuff(buff: Parameters<HeroUnit['upDatePetSkillBuff']>[0]): void {
    const before = this.maxRoleHp;
    super.upDatePetSkillBuff(buff);
    this.addTeamHealth(this.maxRoleHp - before);
  }

  override get record(): Pick<LineupFighter, 'id' | 'level' | 'curUseSkin' | 'breakNum'> {
    return this.fighter;
  }
  override getStatSources(): StatSources {
    return fighterStatSources(this.gd, this.fighter, this.isRival ? 'rival' : 'own');
  }
  /** Skills and guns are balanced differently for duels. */
  override onNewStats(): void {
    const { gd, curRoleDt, initRoleDt, lrWeaponInfo } = this;
    const { type } = gd.mgr_table.getT_roleSkillConfig()[curRoleDt.skillList[0]];
    const { attackFactorInDuel = 1 } = heroSkillOf(type)!;
    const factor = attackFactorInDuel * (this.record.curUseSkin ? SKIN_FACTOR : 1);
    for (const stats of [curRoleDt, initRoleDt]) {
      stats.atk1 *= factor;
      stats.atk2 *= factor * (GUN_FACTORS[lrWeaponInfo.eMode] ?? 1);
    }
  }
  protected override startingHp(): number {
    return this.maxRoleHp;
  }
  /** Events about gear name the player's own heroes, not this one; the change to blades names him by his `uId`. */
  protected override isThisHero(uid: unknown): boolean {
    return uid === this.uId;
  }

  private onAllTimeCall(): void {
    if (this.isInitFinish && !this.isDead) this.ai.lookAround();
  }

  protected override updateAi(dt: number): void {
    const { blackHoleGrip, node, curSpeedDir, curRoleDt } = this;
    if (!blackHoleGrip.isHeld) {
      this.ai.update(dt);
      return;
    }
    const x = blackHoleGrip.center.x - node.x;
    const y = blackHoleGrip.center.y - node.y;
    const speedRatio = (curRoleDt.speed * BLACK_HOLE_SPEED_FACTOR) / Math.max(Math.hypot(x, y), curRoleDt.speed);
    curSpeedDir.x = x * speedRatio;
    curSpeedDir.y = y * speedRatio;
  }

  /** Standing heroes move apart when they overlap. */
  protected override walk(framesAt60: number): void {
    const { steer, curSpeedDir, gd } = this;
    super.walk(framesAt60);
    if (curSpeedDir.x || curSpeedDir.y || !steer.isCrowded || this.isHelpless) return;
    steer.makeRoom(framesAt60, gd.mgr_game.limitPos);
    this.resetCirclePos();
  }

  // What elsewhere happens to zombies only

  /** The lightning gun marks him as one of its victims. */
  private selectAtkByPlayer(): void {
    if (!effectOn(this.node, effectType.miaozhun)) this.spineEffect.attachEffect(effectType.miaozhun);
  }

  private blackHoleAtk(pull: BlackHolePull): void {
    if (this.isDead || !this.blackHoleGrip.pull(pull, defines.monBlackholeCd)) return;
    this.spineEffect.interruptSwing();
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
    this.roleState = this.blackHoleGrip.isHeld ? roleState.move : roleState.standby;
  }

  private upDateDebuff(): void {
    const bleedingHit = this.bleeding.tick(this.isRival ? hurtFromId.partner : hurtFromId.pvpEnemy);
    if (bleedingHit) this.onInjured(bleedingHit);
  }

  /** Attacks grow faster and faster: twice as strong, then four times on top of it, then eight times. */
  private onPvPAtkBuff(): void {
    const { pvpAtkBuffNum } = this.gd.mgr_game;
    this.curRoleDt.atk1 *= pvpAtkBuffNum;
    this.curRoleDt.atk2 *= pvpAtkBuffNum;
  }

  override updateHp(): void {
    super.updateHp();
    this.gd.mgr_game.pvpIsCanChangeWeapon(this.isRival ? 1 : 0);
  }

  // The end

  override death(): void {
    const { mgr_game, mgr_res } = this.gd;
    if (this.isDead) return;
    // The last death opens the result, which says so itself.
    if (!this.isRival && mgr_game.pvpRoleList[0] > 1) mgr_res.showTip(`${this.curRoleDt.name}已经阵亡!`);
    this.leave();
    this.pre_hp.node.active = this.pre_shield.node.active = false;
    this.spineEffect.fall();
    const side = this.isRival ? 1 : 0;
    const isLast = mgr_game.isDeathRole(side);
    // The duel ends when the last one has fallen visibly.
    const vanish = (): void => {
      this.clearMySelf();
      if (isLast) mgr_game.endDuel(side);
    };
    scheduleUnpaused(this, vanish, CORPSE_TIME);
  }

  override clearMySelf(): void {
    if (!this.isDead) this.leave();
    this.spineEffect.resetEffect();
    this.node.destroy();
  }

  /** Takes him off the field. With a leader go his side's pets and phantoms; bats fight on. */
  private leave(): void {
    const { gd, uId, isRival } = this;
    const { mgr_game } = gd;
    this.isInitFinish = false;
    this.roleState = roleState.die;
    if (isRival) mgr_game.delMonInAllloadMon(uId);
    else mgr_game.delFriInAllloadFri(uId);
    if (this.isPlayer) {
      this.emit('otherOneDeath', PHANTOM_IDS[this.fighterRules.side]);
      this.emit('petPvPDeath', this.fighterRules.side);
      if (isRival) mgr_game.resetPvPUseBandage();
      else mgr_game.resetUseBandage();
    }
    if (this.hasBombButton) {
      this.emit('roleSkillRangeClear');
      this.emit('onShowRoleSkillBtn', false);
    }
    this.emit('onGameFriendsDie', uId);
    this.circle.enabled = false;
  }
}
