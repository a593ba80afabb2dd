import { defines, enums, type EffectType } from '../../../configs';
import type { DebuffInfo } from '../../../libs/payloads';
import { heroMixin } from './mixin';

const { effectType, gameWeatherType, roleState } = enums;
const { slow } = enums.debuffType;

/** Temporary states: speed changes, shields, invincibility, rage and stuns. */
export const status = heroMixin({
  /** Counts down the timers of all temporary states. */
  updateStatus(dt: number): void {
    if (this.blackHoleCd > 0) this.blackHoleCd -= dt;
    if (this.curBlindTime > 0) this.curBlindTime -= dt;
    this.blackHoleGrip.update(dt);
    if (this.curGiddyTime > 0 && (this.curGiddyTime -= dt) <= 0) this.updateGiddy();
    if (this.debuffSpeedTime > 0 && (this.debuffSpeedTime -= dt) <= 0) {
      this.debuffSpeedTime = this.debuffSpeedNum = 0;
      this.changeSpeedNum(this.initSpeed);
    }
    if (this.buffSpeedTime > 0 && (this.buffSpeedTime -= dt) <= 0) {
      this.buffSpeedTime = this.buffSpeedNum = 0;
      this.changeSpeedNum(this.initSpeed);
    }
    if (this.invincibleTime > 0) {
      if ((this.invincibleTime -= dt) <= 0) this.updateInvincible();
    } else if (this.invincibleLimitTime > 0) this.invincibleLimitTime -= dt;
    if (this.hotAddHpLimitTime > 0) this.hotAddHpLimitTime -= dt;
    if (this.rageBuffTime > 0 && (this.rageBuffTime -= dt) <= 0) this.updateRageBuff();
  },

  // Speed

  /**
   * Sets the speed to `base`, increased by the fraction `ratio`. In rain, `ratio` is ignored, and all heroes are slowed
   * by a fixed fraction.
   */
  changeSpeedNum(base: number, ratio = 0): void {
    const change = this.isRaining() ? -defines.weatherDt[gameWeatherType.rainyDay - 1][0] : ratio;
    this.curRoleDt.speed = base * (1 + change);
  },

  /** Slows the hero. Only the strongest slow counts, and each new one restarts the timer. */
  onDebuff({ debuffType, debuffNum, debuffTimeNum }: Readonly<DebuffInfo>): void {
    if (this.isDead || debuffType !== slow) return;
    this.debuffSpeedNum = Math.max(this.debuffSpeedNum, debuffNum);
    this.debuffSpeedTime = debuffTimeNum;
    this.changeSpeedNum(this.initSpeed, -this.debuffSpeedNum);
  },

  /**
   * Called when the loading screen has closed. If the hero's side has a prop that raises speed, he is faster for a
   * while.
   */
  upDateSkillBuff(): void {
    const [percent, seconds] = this.gd.gameTool.getPropBySkill3(this.curNeedPropSkillDt.speed);
    if (!seconds || this.isDead || this.buffSpeedTime > 0) return;
    this.buffSpeedNum = percent / 100;
    this.buffSpeedTime = seconds;
    this.spineEffect.attachEffect(effectType.addSpeed);
    this.changeSpeedNum(this.initSpeed, this.buffSpeedNum);
  },

  /** Attaches an effect to the hero, or removes it. */
  showEffect(kind: EffectType, isOn: boolean): void {
    if (isOn) this.spineEffect.attachEffect(kind);
    else this.spineEffect.detachEffect(kind);
  },

  // Shield

  /** Gives the hero a shield, which replaces any previous one. */
  addShield(points: number): void {
    this.shieldMaxNum = this.shieldCurNum = points;
    this.updateShield();
    this.updateHp();
  },
  updateShield(): void {
    this.showEffect(effectType.shield, this.shieldCurNum > 0);
  },

  // States that a hit can trigger

  updateInvincible(): void {
    this.showEffect(effectType.hudun, this.invincibleTime > 0);
  },

  updateRageBuff(): void {
    if (this.rageBuffTime <= 0) this.rageBuffDt = 0;
    this.showEffect(effectType.kbtx, this.rageBuffTime > 0);
  },

  /** Called when a stun begins or ends. */
  updateGiddy(): void {
    this.showEffect(effectType.giddy, this.curGiddyTime > 0);
    this.spineEffect.updateFigurePaused();
    if (this.curGiddyTime > 0) return;
    this.isPlayAtk = false;
    this.changeSpeed(0, 0);
    if (!this.isDead) this.roleState = roleState.standby;
  },

  // Pet skills for random attacks, for every fifth attack, and for every attack

  addPetAtkSkill(chances: readonly number[]): void {
    this.petSkill = chances;
  },
  addPetSpecialAtkSkill(skill: readonly number[]): void {
    this.petSkill2 = skill;
  },
  addPetSandAtkSkill(skill: readonly number[]): void {
    this.petSkill3 = skill;
  },
});
