import { fighterBuildInput, type HeroBuildInput } from '../../../center/heroBuild';
import type { PvpPlayerInfo } from '../../../center/gameTool/lineups';
import { weaponKind, defines, enums, heroSkillOf } from '../../../configs';
import type { BlackHolePull } from '../../../libs/payloads';
import { owner } from '../shared/foes';
import { afterGameTime } from '../shared/gameTime';
import { effectOn } from '../shared/attachedEffects';
import { HeroUnit } from './heroUnit';
import { AI_DUEL, HeroAi } from './ai';
import { SHADOWS } from './skin';

const { dir, effectType, hurtFromId, roleState } = enums;

/** Twelve who fight in one place are to be told apart. */
const SEPARATION = 30;
/** Seconds for which one who has fallen is still there. */
const CORPSE_TIME = 0.9;
/** Share of its pace at which a black hole drags somebody. */
const BLACK_HOLE_SPEED_FACTOR = 0.7;
/** Everybody is in reach of every gun: those that are weaker for shooting far gain, those that are strong from near lose. */
const GUNS: Readonly<Record<number, number>> = {
  [weaponKind.sniper]: 1.15,
  [weaponKind.laser]: 0.9,
  [weaponKind.shotgun]: 0.8,
};
/** A costume makes its wearer stronger anyhow, and is to be felt, not to decide. */
const SKIN_FACTOR = 0.92;

/** A hero of either side of a duel: as he was sent there, and nobody steers him. */
export abstract class Duelist extends HeroUnit {
  private fighter!: PvpPlayerInfo;
  private readonly ai = new HeroAi(this, this.steer, AI_DUEL);

  private get isRival(): boolean {
    return this.side.owner === owner.rival;
  }

  /** `number`: he is the so-manieth on the field. */
  initInfo(fighter: PvpPlayerInfo, isPlayer: boolean, uId: string, number: number): void {
    this.fighter = fighter;
    this.isPlayer = isPlayer;
    this.uId = uId;
    this.id = number;
    this.circle.radius = SEPARATION;
    this.steer.reset();
    this.listen();
    this.on('onAllTimeCall', this.onAllTimeCall);
    this.on('upDateDebuff', this.upDateDebuff);
    this.on('onPvPAtkBuff', this.onPvPAtkBuff);
    this.on(`onGameAtkSelect${uId}`, this.selectAtkByPlayer);
    this.on(`onGameBlackHoleAtk${uId}`, this.blackHoleAtk);
    this.initRoleInfo();
    this.updtRoleDir(this.isRival ? dir.left : dir.right);
    this.strengthenTeam(this.maxRoleHp);
    this.gd.mgr_game.pvpDamageDealt.set(uId, { name: this.curRoleDt.name, side: this.isRival ? 1 : 0, damage: 0 });
  }

  override onDamaged(damage: number, from: string): void {
    const deeds = this.gd.mgr_game.pvpDamageDealt.get(from);
    if (deeds) deeds.damage += damage;
  }

  private strengthenTeam(health: number): void {
    const { mgr_game } = this.gd;
    if (this.isRival) mgr_game.pvpAllMaxHp += health;
    else mgr_game.AllMaxHp += health;
  }

  /** A pet may give him more health than he came with. */
  override upDatePetSkillBuff(buff: Parameters<HeroUnit['upDatePetSkillBuff']>[0]): void {
    const before = this.maxRoleHp;
    super.upDatePetSkillBuff(buff);
    this.strengthenTeam(this.maxRoleHp - before);
  }

  override get record(): Pick<PvpPlayerInfo, 'id' | 'level' | 'curUseSkin' | 'breakNum'> {
    return this.fighter;
  }
  override buildInput(): HeroBuildInput {
    return fighterBuildInput(this.gd, this.fighter, this.isRival);
  }
  /** Skills and guns are worth something else here than on the street. */
  override onNewStats(): void {
    const { gd, curRoleDt, initRoleDt, lrWeaponInfo } = this;
    const { type } = gd.mgr_table.getT_roleSkillConfig()[curRoleDt.skillList[0]];
    const { attackFactorInDuel = 1 } = heroSkillOf(type)!;
    const factor = attackFactorInDuel * (this.record.curUseSkin ? SKIN_FACTOR : 1);
    for (const stats of [curRoleDt, initRoleDt]) {
      stats.atk1 *= factor;
      stats.atk2 *= factor * (GUNS[lrWeaponInfo.eMode] ?? 1);
    }
  }
  protected override startingHp(): number {
    return this.maxRoleHp;
  }
  /** What the player's own heroes put on is none of his business. */
  protected override isOwnUid(uid: unknown): boolean {
    return uid === this.uId;
  }

  private onAllTimeCall(): void {
    if (this.isInitFinish && !this.isDead) this.ai.lookAround();
  }

  protected override updateAi(dt: number): void {
    const { blackHoleGrip, node, curSpeedDir, curRoleDt } = this;
    if (!blackHoleGrip.isHeld) {
      this.ai.act(dt);
      return;
    }
    const x = blackHoleGrip.centre.x - node.x;
    const y = blackHoleGrip.centre.y - node.y;
    const pace = (curRoleDt.speed * BLACK_HOLE_SPEED_FACTOR) / Math.max(Math.hypot(x, y), curRoleDt.speed);
    curSpeedDir.x = x * pace;
    curSpeedDir.y = y * pace;
  }

  /** Nobody stands in anybody else. */
  protected override walk(factor: number): void {
    const { steer, curSpeedDir, gd } = this;
    super.walk(factor);
    if (curSpeedDir.x || curSpeedDir.y || !steer.isCrowded || this.isHelpless) return;
    steer.makeRoom(factor, gd.mgr_game.limitPos);
    this.resetCirclePos();
  }

  // What is meant for zombies

  private selectAtkByPlayer(): void {
    if (!effectOn(this.node, effectType.miaozhun)) this.spineEffect.attachEffect(effectType.miaozhun);
  }

  private blackHoleAtk(pull: BlackHolePull): void {
    if (this.isDead || !this.blackHoleGrip.pull(pull, defines.monBlackholeCd)) return;
    this.spineEffect.interrupt();
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
    this.roleState = this.blackHoleGrip.isHeld ? roleState.move : roleState.standby;
  }

  private upDateDebuff(): void {
    const blood = this.bleeding.tick(this.isRival ? hurtFromId.partner : hurtFromId.pvpEnemy);
    if (blood) this.onInjured(blood);
  }

  /** The longer it lasts, the harder they strike. */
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
    // With the last one the result comes, which says so itself.
    if (!this.isRival && mgr_game.pvpRoleList[0] > 1) mgr_res.showTip(`${this.curRoleDt.name}已经阵亡!`);
    this.leave();
    this.pre_hp.node.active = this.pre_shield.node.active = false;
    this.spineEffect.fall();
    const side = this.isRival ? 1 : 0;
    const isLast = mgr_game.isDeathRole(side);
    // Whoever watches sees the last one fall, too.
    const vanish = (): void => {
      this.clearMySelf();
      if (isLast) mgr_game.endDuel(side);
    };
    afterGameTime(this, vanish, CORPSE_TIME);
  }

  override clearMySelf(): void {
    if (!this.isDead) this.leave();
    this.spineEffect.resetEffect();
    this.node.destroy();
  }

  /** Whatever he has brought along leaves with him. */
  private leave(): void {
    const { gd, uId, isRival } = this;
    const { mgr_game } = gd;
    this.isInitFinish = false;
    this.roleState = roleState.die;
    if (isRival) mgr_game.delMonInAllloadMon(uId);
    else mgr_game.delFriInAllloadFri(uId);
    if (this.isPlayer) {
      this.emit('otherOneDeath', SHADOWS[this.side.owner]);
      this.emit('petPvPDeath', this.side.owner);
      if (isRival) mgr_game.resetPvPUseBandage();
      else mgr_game.resetUseBandage();
    }
    if (this.isBomber) {
      this.emit('roleSkillRangeClear');
      this.emit('onShowRoleSkillBtn', false);
    }
    this.emit('onGameFriendsDie', uId);
    this.circle.enabled = false;
  }
}
