import { crystalEdge } from '../../../center/heroBuild';
import { defines, enums, modes, type NumTipType } from '../../../configs';
import { env } from '../../../engine';
import type { HealInfo, HurtInfo } from '../../../libs/payloads';
import { awayFrom } from '../shared/jolt';
import { heroPart } from './part';

const { gameMode, hurtFromId, hurtReach, hurtType, monRank, numTipType } = enums;

/** Fights after which one is as hurt as before. */
const LASTING = modes.sorties;

/** How far a blow moves the figure, and how much it squashes it. */
const PUSH = 7;
const PRESS = 0.1;
/** Of so many blows a blinded attacker misses. */
const BLIND_MISS = 0.8;
/** Skills of endless defence. */
const ENDLESS = { dodge: 4, tough: 5 } as const;

/** Health and what takes or gives it. */
export const intake = heroPart({
  onInjured(hurt: Readonly<HurtInfo>): void {
    // Whoever rests, or reads how his day went, is safe.
    if (this.isDead || !hurt.from || this.gd.mgr_game.isPause) return;
    if (hurt.isBlind && env.random() <= BLIND_MISS) {
      this.tellDamage(0, numTipType.blinding);
      return;
    }
    const { gd, curNeedAllSkillDt: chances } = this;
    const { gameTool } = gd;
    const atk = this.weakened(hurt);
    this.reflect(hurt, atk);
    // Whoever struck fell from it, and was the last one: everybody has gone home.
    if (!this.valid) return;
    const isAbsorbed = this.isInvincible();
    this.mayRage();
    const isDodge = !hurt.isNoMiss && !isAbsorbed && gameTool.getIsDodge(this.dodgeChance());
    const isBlocked = hurt.atkType === hurtReach.ranged && gameTool.getCommonNeedByProp(chances.lrAtkNohurt);
    const isShielded = this.shieldCurNum > 0;
    const damage = isAbsorbed || isDodge || isBlocked ? 0 : this.damageOf(atk);
    if (damage) {
      this.lose(damage);
      if (hurt.suckBloodRatio) gd.getSuckBloodRatioByMon(damage * hurt.suckBloodRatio, hurt.fromID);
      this.mayBeStunned(hurt.giddyTime);
      this.mayHealWhenHit();
      this.spineEffect.flash();
      this.stagger(hurt);
      this.hasSuffered(damage);
    }
    if (hurt.audioType) this.sound(hurt.audioType);
    this.updateHp();
    this.keepHp();
    const tip = isBlocked ? numTipType.remoteBlocking : damage && isShielded ? numTipType.shield : numTipType.damage;
    this.tellDamage(-damage, tip, hurt.isCrit, isDodge);
    if (this.curRoleDt.hp <= 0 && !this.standsUp()) this.death();
  },

  /** Thrown back a little by whoever struck. */
  stagger({ fromID }: Readonly<HurtInfo>): void {
    const { x, y } = awayFrom(this.side.foes.get(fromID)?.ts.circlePos, this.circlePos!);
    this.spineEffect.jolt.hit(x * PUSH, y * PUSH, PRESS);
  },

  /** What reaches the hero of a blow, before anything is left to luck. */
  weakened({ atkNum, atkType, isAtkBoss }: Readonly<HurtInfo>): number {
    const { gameTool } = this.gd;
    const guard = atkType === hurtReach.ranged ? 'lrAtkReduce' : 'mAtkReduce';
    let atk = atkNum * (1 - gameTool.getSkillNumBuff(guard, this.curAllSkillDt)[0] / 100);
    if (isAtkBoss === monRank.boss) atk *= 1 - gameTool.getPropBySkill3(this.curNeedPropSkillDt.aniBook)[1] / 100;
    return Math.floor(atk);
  },

  /** Thorns answer every blow, also one that does nothing. */
  reflect({ fromID, atkType }: Readonly<HurtInfo>, atk: number): void {
    const { thorns, killAddHp = [] } = this.curNeedAllSkillDt;
    const share = this.gd.gameTool.getCommonNeedBySkill(thorns);
    if (share <= 0) return;
    this.emit(`onGameAtk${fromID}`, {
      fromID: this.uId,
      from: this.side.from,
      atkNum: atk * share,
      audioType: '',
      hurtType: hurtType.thorns,
      level: this.level,
      isCrit: false,
      isNoMiss: true,
      atkType,
      killAddHp,
    });
  },

  /** Is it, or has this blow made it so? */
  isInvincible(): boolean {
    if (this.invincibleTime > 0) return true;
    if (this.invincibleLimitTime > 0) return false;
    const seconds = this.gd.gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.invincible);
    if (seconds <= 0) return false;
    this.invincibleTime = seconds;
    this.invincibleLimitTime = this.side.lock;
    this.updateInvincible();
    return true;
  },

  mayRage(): void {
    if (this.rageBuffTime > 0) return;
    const share = this.gd.gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.rageBuff);
    if (share <= 0) return;
    this.rageBuffDt = share;
    this.rageBuffTime = defines.rageBuffTime;
    this.updateRageBuff();
  },

  dodgeChance(): number {
    const { gd, curRoleDt, maxRoleHp } = this;
    const percent = (curRoleDt.hp / maxRoleHp) * 100;
    return (
      curRoleDt.dodge +
      gd.gameTool.getCommonNeedBySkill3(percent, this.curNeedAllSkillDt.lArmor) +
      this.endlessBuff(ENDLESS.dodge)
    );
  },

  /** What a skill adds that was picked between the waves of endless defence. */
  endlessBuff(skill: number): number {
    const { mgr_game, gameTool } = this.gd;
    return mgr_game.isEndless() ? gameTool.getEndLessSkillNumBuff(skill)[0] : 0;
  },

  /** What a blow that lands takes. */
  damageOf(atk: number): number {
    const { gameTool } = this.gd;
    const damage = gameTool.getFinalDamage(atk, this.curRoleDt.def, this.reduceInjuries);
    const less =
      this.endlessBuff(ENDLESS.tough) / 100 +
      gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.hitInjuryReduction) +
      crystalEdge(this.board) / 100;
    return less > 0 ? Math.max(Math.ceil(damage * (1 - less)), 1) : damage;
  },

  /** The shield goes first. */
  lose(damage: number): void {
    const held = Math.min(this.shieldCurNum, damage);
    this.shieldCurNum -= held;
    this.curRoleDt.hp = Math.max(this.curRoleDt.hp - damage + held, 0);
  },

  mayBeStunned(seconds = 0): void {
    if (seconds <= 0 || this.curGiddyTime > 0 || this.curGiddyLimitTime > 0 || this.curRoleDt.hp <= 0) return;
    this.curGiddyLimitTime = defines.giddyLimitTimePlayer;
    this.curGiddyTime = seconds;
    this.updateGiddy();
  },

  mayHealWhenHit(): void {
    if (this.curRoleDt.hp <= 0 || this.hotAddHpLimitTime > 0) return;
    const share = this.gd.gameTool.getCommonNeedBySkill(this.curNeedAllSkillDt.hitAddHp);
    if (share <= 0) return;
    this.onUpdateRoleHp_cb({ targeId: this.id, type: hurtFromId.hitAddHp, treatNum: this.maxRoleHp * share });
    this.hotAddHpLimitTime = this.side.lock;
  },

  tellDamage(num: number, type: NumTipType, isCrit = false, isDodge = false): void {
    const pos = this.node.toWorld(0, this.sp_body.node.height / 2);
    const isOurs = this.side.from !== hurtFromId.pvpEnemy;
    this.emit('onShowDamage', { pos, num, type, isCrit, isDodge, isOurs, mapType: this.gd.mgr_game.curMapType });
  },

  // Healing

  onUpdateRoleHp_cb(heal?: HealInfo): void {
    if (!heal || this.isDead) return;
    const { gd, maxRoleHp } = this;
    const { targeId, type, treatNum } = heal;
    const more = 1 + gd.mgr_game.useBandageRefine;
    if (type === hurtFromId.bandage) {
      // Where health lasts, the record is healed already. The ratio of a bandage is a refined one.
      const isSaved = gd.mgr_game.gameModeType !== gameMode.rank;
      this.heal(isSaved ? this.record.hp - this.curRoleDt.hp : maxRoleHp * treatNum);
    } else if (type === hurtFromId.endLessSkillAddHp) this.heal(maxRoleHp * treatNum * more);
    else if (type === hurtFromId.hitAddHp || type === hurtFromId.suckBlood) {
      if (targeId !== this.id) return;
      this.heal(treatNum * more);
      this.keepHp();
    }
  },

  /** Never beyond the usual health, and never less than there was. */
  heal(points: number): void {
    const { curRoleDt, maxRoleHp } = this;
    curRoleDt.hp = Math.max(curRoleDt.hp, Math.min(curRoleDt.hp + points, maxRoleHp));
    this.spineEffect.wear(enums.effectType.huixue);
    this.updateHp();
  },

  /** Each skill of its kind lets its side stand up again so many times, the best one first. */
  standsUp(): boolean {
    const { gd, side, curNeedAllSkillDt } = this;
    if (!side.firstAid) return false;
    let left = gd.mgr_game[side.firstAid];
    const aids = [...(curNeedAllSkillDt.firstAid ?? [])].sort((a, b) => b[1] - a[1]);
    const aid = aids.find(([times]) => (left -= times) < 0);
    if (!aid) return false;
    gd.mgr_game[side.firstAid]++;
    this.curRoleDt.hp = Math.min(this.maxRoleHp * (aid[1] / 100) * (1 + gd.mgr_game.useBandageRefine), this.maxRoleHp);
    this.showTip('伙伴已复活');
    this.spineEffect.wear(enums.effectType.firstAid);
    this.updateHp();
    this.keepHp();
    return true;
  },

  // What is kept and shown

  isLasting(): boolean {
    return LASTING.includes(this.gd.mgr_game.gameModeType);
  },

  keepHp(): void {
    if (this.isLasting()) this.gd.addHpByFriend(this.curRoleDt.hp, this.id);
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
