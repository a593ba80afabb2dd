import { fighterStatSources, type StatSources } from '../../../center/heroBuild';
import type { LineupFighter } from '../../../center/gameTool/lineups';
import { weaponFamily, defines, enums, heroSkillOf } from '../../../configs';
import { env } from '../../../engine';
import type { BlackHolePull } from '../../../libs/payloads';
import { sides } from '../shared/foes';
import { scheduleUnpaused } from '../shared/gameTime';
import { effectOn } from '../shared/attachedEffects';
import { CORPSE_TIME, HeroUnit } from './heroUnit';
import { AI_DUEL, HeroAi } from './ai';
import { PHANTOM_IDS } from './skin';

const { dir, effectType, hurtFromId, roleState } = enums;

/** Collider radius in pixels. It is larger than usual, to keep the heroes in a duel apart. */
const COLLIDER_RADIUS = 30;
/**
 * Minimum and maximum time in seconds until a hero's first attack. The player first sees both teams, and then the heroes
 * don't all shoot at the same moment.
 */
const FIRST_ATTACK = { from: 0.5, to: 1.1 };
/** Speed at which a black hole drags a hero, as a fraction of his own speed. */
const BLACK_HOLE_SPEED_FACTOR = 0.7;
/** Damage factors that balance the guns in duels, where every gun can reach every enemy. */
const GUN_FACTORS: Readonly<Record<number, number>> = {
  [weaponFamily.sniper]: 1.15,
  [weaponFamily.laser]: 0.9,
  [weaponFamily.shotgun]: 0.8,
};
/** Attack factor for heroes with skins. It compensates for their better stats, so that skins don't decide a duel. */
const SKIN_FACTOR = 0.94;

/** A hero on either side of a duel, created from a line-up and controlled by the AI. */
export abstract class Duelist extends HeroUnit {
  private fighter!: LineupFighter;
  private readonly ai = new HeroAi(this, this.steer, AI_DUEL);

  private get isRival(): boolean {
    return this.fighterRules.side === sides.rival;
  }

  /** `number` is the hero's sequential number in the duel. */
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
    this.curAtkTimeCount = FIRST_ATTACK.from + env.random() * (FIRST_ATTACK.to - FIRST_ATTACK.from);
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

  /** A pet's buff can increase the hero's maximum health, which also increases the total health of his team. */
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
  /** Applies the factors that balance skills, skins and guns in duels. */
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
  /** Gear events identify the heroes of the player's party by `id`, and heroes in duels by `uId`. */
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

  /** Moves overlapping heroes apart while they are standing still. */
  protected override walk(framesAt60: number): void {
    const { steer, curSpeedDir, gd } = this;
    super.walk(framesAt60);
    if (curSpeedDir.x || curSpeedDir.y || !steer.isCrowded || this.isHelpless) return;
    steer.makeRoom(framesAt60, gd.mgr_game.limitPos);
    this.resetCirclePos();
  }

  // Effects that occur only in duels

  /** Marks the hero as a target of the lightning gun. */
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

  /** Multiplies attack by `pvpAtkBuffNum`, which doubles before each call: 2, 4, 8 and so on. */
  private onPvPAtkBuff(): void {
    const { pvpAtkBuffNum } = this.gd.mgr_game;
    this.curRoleDt.atk1 *= pvpAtkBuffNum;
    this.curRoleDt.atk2 *= pvpAtkBuffNum;
  }

  override updateHp(): void {
    super.updateHp();
    this.gd.mgr_game.pvpIsCanChangeWeapon(this.isRival ? 1 : 0);
  }

  // Death

  override death(): void {
    const { mgr_game, mgr_res } = this.gd;
    if (this.isDead) return;
    // The last hero's death opens the result screen, so it needs no message.
    if (!this.isRival && mgr_game.pvpRoleList[0] > 1) mgr_res.showTip(`${this.curRoleDt.name}已经阵亡!`);
    this.leave();
    this.fallAndFade();
    // The outline would show through the fading figure.
    this.find('n_edge').active = false;
    const side = this.isRival ? 1 : 0;
    const isLast = mgr_game.isDeathRole(side);
    // The duel ends only after the last hero's body has disappeared.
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

  /**
   * Removes the hero from the field. If he is the leader, the pets and phantoms of his side leave with him. Bats keep
   * fighting.
   */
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
