import { crystalBoardPercent } from '../../../center/heroBuild';
import { defines, enums, modeGroups, type NumTipType } from '../../../configs';
import { env } from '../../../engine';
import type { HealInfo, HurtInfo } from '../../../libs/payloads';
import { livingFoe, sides } from '../shared/foes';
import { awayFrom } from '../shared/hitReaction';
import { debuffOf } from '../shared/debuffs';
import { SIDE_FIELDS } from '../shared/sideNames';
import { effectOn } from '../shared/attachedEffects';
import type { HeroUnit } from './heroUnit';
import { heroMixin } from './mixin';
import type { FighterRules } from './fighterRules';

const { debuffType, hurtFromId, hurtReach, hurtType, monRank, numTipType } = enums;

/** Modes in which heroes keep their remaining health after a fight. */
const MODES_THAT_SAVE_HEALTH = modeGroups.exploration;

/** Distance in pixels by which a hit moves the figure, and fraction by which it squashes the figure. */
const KNOCKBACK = 7;
const SQUASH = 0.1;
/** Chance that a blinded attacker misses. */
const BLIND_MISS_CHANCE = 0.8;
/**
 * Values for duels: the damage factor of `harvest` against heroes with little health, the fraction of damage that
 * thorns reflect, and the divisor for `hitInjuryReduction`.
 */
const DUEL_WOUNDED_FACTOR = 1.1;
const DUEL_THORNS_FACTOR = 0.3;
const DUEL_TOUGHNESS_DIVISOR = 5;
/** Kinds of hits with their own style of damage numbers. All other hits use the ordinary style. */
const TIP_TYPES: Partial<Record<number, NumTipType>> = {
  [hurtType.bleeding]: numTipType.bleeding,
  [hurtType.thorns]: numTipType.thorns,
};
/** Ids of skills in endless defence. */
const ENDLESS_SKILLS = { dodge: 4, tough: 5 } as const;

/** Returns the opposing hero with this id, or null for a summoned zombie. */
function opponent({ foes }: FighterRules, id: string): HeroUnit | null {
  const hero = livingFoe(foes, id) as HeroUnit | null;
  return hero?.fighterRules ? hero : null;
}

/** Damage, healing and revival. */
export const damageTaken = heroMixin({
  onInjured(hurt: Readonly<HurtInfo>): void {
    // Hits have no effect while the game is paused, for example while the result screen is open.
    if (this.isDead || !hurt.from || this.gd.mgr_game.isPause || !Number.isFinite(hurt.atkNum)) return;
    const { isDuel } = this.fighterRules;
    if (isDuel && hurt.blindTime) this.curBlindTime = hurt.blindTime;
    if (hurt.isBlind && env.random() <= BLIND_MISS_CHANCE) {
      this.showDamageNumber(0, numTipType.blinding);
      return;
    }
    const { curNeedAllSkillDt: numbersBySkill } = this;
    const { gameTool } = this.gd;
    const atk = this.reducedDamage(hurt);
    this.reflect(hurt, atk);
    // The reflected damage may have killed the attacker, which can end or pause the fight.
    if (!this.valid || this.gd.mgr_game.isPause) return;
    const isInvincible = this.tryInvincible();
    this.tryRage();
    const isDodge = !hurt.isNoMiss && !isInvincible && gameTool.getIsDodge(this.dodgeChance());
    const isBlocked = hurt.atkType === hurtReach.ranged && gameTool.getCommonNeedByProp(numbersBySkill.lrAtkNohurt);
    const isShielded = this.shieldCurNum > 0;
    const damage = isInvincible || isDodge || isBlocked ? 0 : this.damageOf(atk, hurt);
    if (damage) {
      if (isDuel) this.bleeding.add(hurt.deBuff);
      const lost = this.loseHealth(damage);
      if (hurt.suckBloodRatio) this.healAttacker(hurt.fromID, damage * hurt.suckBloodRatio);
      this.tryStun(hurt.giddyTime);
      this.tryHealWhenHit();
      this.spineEffect.flash();
      this.knockBack(hurt);
      this.onDamaged(lost, hurt.fromID);
    }
    if (hurt.audioType) this.sound(hurt.audioType);
    this.updateHp();
    this.saveHp();
    const tip = isBlocked
      ? numTipType.remoteBlocking
      : damage && isShielded
        ? numTipType.shield
        : (TIP_TYPES[hurt.hurtType] ?? numTipType.damage);
    this.showDamageNumber(-damage, tip, hurt.isCrit, isDodge);
    if (this.curRoleDt.hp > 0 || this.tryRevive()) return;
    if (isDuel) this.rewardKiller(hurt);
    this.death();
  },

  /** Heals the attacker through life steal. In duels the attacker is a hero, otherwise a zombie. */
  healAttacker(attackerId: string, health: number): void {
    const { gd, fighterRules } = this;
    if (!fighterRules.isDuel) gd.getSuckBloodRatioByMon(health, attackerId);
    else opponent(fighterRules, attackerId)?.lifeSteal(health);
  },
  lifeSteal(health: number): void {
    this.onUpdateRoleHp_cb({ targeId: this.id, type: hurtFromId.suckBlood, treatNum: health });
  },

  rewardKiller({ fromID, killAddHp }: Readonly<HurtInfo>): void {
    const ratio = this.gd.gameTool.getCommonNeedBySkill(killAddHp);
    const killer = ratio > 0 ? opponent(this.fighterRules, fromID) : null;
    killer?.lifeSteal(killer.maxRoleHp * ratio);
  },

  /** Pushes the figure slightly away from the attacker. */
  knockBack({ fromID }: Readonly<HurtInfo>): void {
    const { x, y } = awayFrom(this.fighterRules.foes.get(fromID)?.ts.circlePos, this.circlePos!);
    this.spineEffect.hitReaction.hit(x * KNOCKBACK, y * KNOCKBACK, SQUASH);
  },

  /** Returns the damage of a hit after reductions by skills and props, but before defence. */
  reducedDamage({ atkNum, atkType, isAtkBoss, deBuff }: Readonly<HurtInfo>): number {
    const { gameTool } = this.gd;
    const reduceSkill = atkType === hurtReach.ranged ? 'lrAtkReduce' : 'mAtkReduce';
    let atk = atkNum * (1 - gameTool.getSkillNumBuff(reduceSkill, this.curAllSkillDt)[0] / 100);
    if (isAtkBoss === monRank.boss) atk *= 1 - gameTool.getPropBySkill3(this.curNeedPropSkillDt.aniBook)[1] / 100;
    if (this.fighterRules.isDuel) {
      const percent = (this.curRoleDt.hp / this.maxRoleHp) * 100;
      if (debuffOf(deBuff, debuffType.harvest) >= percent) atk *= DUEL_WOUNDED_FACTOR;
      if (this.curGiddyTime > 0) atk *= 1 + debuffOf(deBuff, debuffType.stunnedDamageBonus) / 100;
    }
    return Math.floor(atk);
  },

  /** If the hero's thorns trigger, reflects damage to the attacker. This can happen even if the hit deals no damage. */
  reflect({ fromID, atkType, hurtType: type }: Readonly<HurtInfo>, atk: number): void {
    const { thorns, killAddHp = [] } = this.curNeedAllSkillDt;
    // Reflected damage isn't reflected again. Otherwise, two heroes with thorns would never stop.
    if (type === hurtType.thorns) return;
    const ratio = this.gd.gameTool.getCommonNeedBySkill(thorns);
    if (ratio <= 0) return;
    const factor = this.fighterRules.isDuel ? DUEL_THORNS_FACTOR : ratio;
    this.emit(`onGameAtk${fromID}`, {
      fromID: this.uId,
      from: this.fighterRules.hitSource,
      atkNum: atk * factor,
      audioType: '',
      hurtType: hurtType.thorns,
      level: this.level,
      isCrit: false,
      isNoMiss: true,
      atkType,
      killAddHp,
    });
  },

  /** Returns whether the hero is invincible. The current hit may trigger the skill that makes him invincible. */
  tryInvincible(): boolean {
    if (this.invincibleTime > 0) return true;
    if (this.invincibleLimitTime > 0) return false;
    const seconds = this.gd.gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.invincible);
    if (seconds <= 0) return false;
    this.invincibleTime = seconds;
    this.invincibleLimitTime = this.fighterRules.protectionCooldown;
    this.updateInvincible();
    return true;
  },

  tryRage(): void {
    if (this.rageBuffTime > 0) return;
    const ratio = this.gd.gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.rageBuff);
    if (ratio <= 0) return;
    this.rageBuffDt = ratio;
    this.rageBuffTime = defines.rageBuffTime;
    this.updateRageBuff();
  },

  dodgeChance(): number {
    const { gd, curRoleDt, maxRoleHp } = this;
    const percent = (curRoleDt.hp / maxRoleHp) * 100;
    return (
      curRoleDt.dodge +
      gd.gameTool.getCommonNeedBySkill3(percent, this.curNeedAllSkillDt.lArmor) +
      this.endlessSkillBonus(ENDLESS_SKILLS.dodge)
    );
  },

  /** Returns the bonus of a skill that endless defence offers between waves. Returns 0 in other modes. */
  endlessSkillBonus(skill: number): number {
    const { mgr_game, gameTool } = this.gd;
    return mgr_game.isEndless() ? gameTool.getEndLessSkillNumBuff(skill)[0] : 0;
  },

  /** Returns the damage of a hit after defence and all reductions. */
  damageOf(atk: number, { hurtType: type, deBuff }: Readonly<HurtInfo>): number {
    const { gameTool } = this.gd;
    const { isDuel } = this.fighterRules;
    let { def } = this.curRoleDt;
    if (isDuel) def *= type === hurtType.trueHurt ? 0 : 1 - debuffOf(deBuff, debuffType.armorBreak) / 100;
    const damage = gameTool.getFinalDamage(atk, def, this.reduceInjuries);
    const reduction =
      this.endlessSkillBonus(ENDLESS_SKILLS.tough) / 100 +
      gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.hitInjuryReduction) / (isDuel ? DUEL_TOUGHNESS_DIVISOR : 1) +
      crystalBoardPercent(this.crystalBoard) / 100;
    return reduction > 0 ? Math.max(Math.ceil(damage * (1 - reduction)), 1) : damage;
  },

  /** Subtracts damage from the shield first, then from health. Returns the total loss. */
  loseHealth(damage: number): number {
    const { curRoleDt, shieldCurNum } = this;
    const absorbed = Math.min(shieldCurNum, damage);
    const taken = Math.min(damage - absorbed, curRoleDt.hp);
    this.shieldCurNum -= absorbed;
    curRoleDt.hp -= taken;
    return absorbed + taken;
  },

  tryStun(seconds = 0): void {
    if (seconds <= 0 || this.curGiddyTime > 0 || this.curGiddyLimitTime > 0 || this.curRoleDt.hp <= 0) return;
    this.curGiddyLimitTime = defines.giddyLimitTimePlayer;
    this.curGiddyTime = seconds;
    this.updateGiddy();
  },

  tryHealWhenHit(): void {
    if (this.curRoleDt.hp <= 0 || this.hotAddHpLimitTime > 0) return;
    const ratio = this.gd.gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.hitAddHp);
    if (ratio <= 0) return;
    this.onUpdateRoleHp_cb({ targeId: this.id, type: hurtFromId.hitAddHp, treatNum: this.maxRoleHp * ratio });
    this.hotAddHpLimitTime = this.fighterRules.protectionCooldown;
  },

  showDamageNumber(num: number, type: NumTipType, isCrit = false, isDodge = false): void {
    const pos = this.node.toWorld(0, this.sp_body.node.height / 2);
    const isOurSideHurt = this.fighterRules.hitSource !== hurtFromId.pvpEnemy;
    this.emit('onShowDamage', { pos, num, type, isCrit, isDodge, isOurSideHurt, mapType: this.gd.mgr_game.curMapType });
  },

  // Healing

  onUpdateRoleHp_cb(heal?: HealInfo): void {
    if (!heal || this.isDead) return;
    const { gd, maxRoleHp, fighterRules } = this;
    const { targeId, type, treatNum } = heal;
    const bonusFactor = 1 + gd.mgr_game[SIDE_FIELDS[fighterRules.side].bandageBonus];
    if (type === hurtFromId.bandage) {
      // For bandages, `targeId` identifies a side, not a hero.
      if ((targeId === sides.rival) !== (fighterRules.side === sides.rival)) return;
      // Outside duels, `treatNum` already includes any bonus.
      this.heal(maxRoleHp * treatNum * (fighterRules.isDuel ? bonusFactor : 1));
      this.saveHp();
    } else if (type === hurtFromId.endLessSkillAddHp) this.heal(maxRoleHp * treatNum * bonusFactor);
    else if (type === hurtFromId.hitAddHp || type === hurtFromId.suckBlood) {
      if (targeId !== this.id) return;
      this.heal(treatNum * bonusFactor);
      this.saveHp();
    }
  },

  /** Heals the hero up to his maximum health. Health above the maximum isn't reduced. */
  heal(points: number): void {
    const { curRoleDt, maxRoleHp } = this;
    curRoleDt.hp = Math.max(curRoleDt.hp, Math.min(curRoleDt.hp + points, maxRoleHp));
    // Frequent small heals don't restart the effect.
    if (!effectOn(this.node, enums.effectType.huixue)) this.spineEffect.attachEffect(enums.effectType.huixue);
    this.updateHp();
  },

  /**
   * Revives the hero if his first-aid skills have uses left. The best skill is used first. All heroes of a side share
   * the uses.
   */
  tryRevive(): boolean {
    const { gd, fighterRules, curNeedAllSkillDt } = this;
    if (!fighterRules.canRevive) return false;
    const { revivals, bandageBonus } = SIDE_FIELDS[fighterRules.side];
    let used = gd.mgr_game[revivals];
    const firstAidSkills = [...(curNeedAllSkillDt.firstAid ?? [])].sort((a, b) => b[1] - a[1]);
    const skill = firstAidSkills.find(([times]) => (used -= times) < 0);
    if (!skill) return false;
    gd.mgr_game[revivals]++;
    this.curRoleDt.hp = Math.min(this.maxRoleHp * (skill[1] / 100) * (1 + gd.mgr_game[bandageBonus]), this.maxRoleHp);
    if (fighterRules.side !== sides.rival) this.showTip('伙伴已复活');
    this.spineEffect.attachEffect(enums.effectType.firstAid);
    this.updateHp();
    this.saveHp();
    return true;
  },

  // Saving and display

  modeSavesHealth(): boolean {
    return MODES_THAT_SAVE_HEALTH.includes(this.gd.mgr_game.gameModeType);
  },

  /** Health can be fractional. A hero who has lost less than one point counts as unhurt. */
  isUnhurt(): boolean {
    return this.curRoleDt.hp > this.maxRoleHp - 1;
  },

  saveHp(): void {
    if (this.modeSavesHealth()) this.gd.addHpByFriend(this.curRoleDt.hp, this.id);
  },

  updateHp(): void {
    const { pre_hp, pre_shield, shieldCurNum } = this;
    pre_hp.progress = this.curRoleDt.hp / this.maxRoleHp;
    pre_hp.node.active = true;
    const isShielded = shieldCurNum > 0;
    if (isShielded) pre_shield.progress = shieldCurNum / this.shieldMaxNum;
    else if (pre_shield.node.active) this.updateShield();
    pre_shield.node.active = isShielded;
  },
});
