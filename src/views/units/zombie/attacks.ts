import { defines, enums, type AudioType, type EnumValue } from '../../../configs';
import { env, type Point } from '../../../engine';
import type { HurtInfo } from '../../../libs/payloads';
import { playEffect } from '../../effects/pre_effect';
import { warnGround } from '../../effects/pre_hurtWarnTip';
import { shake } from '../../world/shake';
import type { pre_monResRange } from '../pre_monResRange';
import { zombieMixin } from './mixin';
import { abilityOf, succeeds } from './abilities';
import { isInReach, targetOf } from './target';

const {
  atkWay,
  atkWarnTip,
  audioType: sounds,
  effectType,
  gameMode,
  gameWeatherType,
  gameZIndex,
  hurtFromId,
  hurtType,
} = enums;

/** An attack from the zombie's table row. */
export interface MonsterAttack {
  atkType: EnumValue<'atkWay'>;
  /** Current and original damage. They differ only in trials, where damage increases over time. */
  atkNum: number;
  base: number;
  atkRange: number;
  /** Seconds between this attack and the next one. */
  atkSpeed: number;
  atkAudio: number;
}

/** Called when an attack hits. Null if the zombie can't carry out the attack. */
type AttackAction = (() => void) | null;

/**
 * How an attack is animated. It hits after the fraction `hitAt` of the clip. `prepare` is the method that prepares it.
 */
interface AttackAnimation {
  clip: string;
  hitAt: number;
  prepare: 'atk_normal' | 'atkOfLr' | 'atk_throw' | 'atk_throwMore' | 'atk_thump' | 'atk_call';
}
const ANIMATIONS: Readonly<Partial<Record<EnumValue<'atkWay'>, AttackAnimation>>> = {
  [atkWay.melee]: { clip: 'atk', hitAt: 0.8, prepare: 'atk_normal' },
  [atkWay.long_range]: { clip: 'throw2', hitAt: 0.6, prepare: 'atkOfLr' },
  [atkWay.throw]: { clip: 'throw', hitAt: 0.65, prepare: 'atk_throw' },
  [atkWay.thump]: { clip: 'hit', hitAt: 0.8, prepare: 'atk_thump' },
  [atkWay.throwMore]: { clip: 'shutAll', hitAt: 0.6, prepare: 'atk_throwMore' },
  [atkWay.call]: { clip: 'cell', hitAt: 0.6, prepare: 'atk_call' },
  [atkWay.throwRadio]: { clip: 'throw3', hitAt: 0.6, prepare: 'atkOfLr' },
};
const EXPLOSION = { clip: 'boom', hitAt: 0.8 };

/** Strength of the screen shake for a small slam, a large slam, and an explosion. */
const SLAM_SHAKE = [6, 11];
const BURST_SHAKE = 9;
/** A slam uses the sound of a fall at a lower pitch. */
const SLAM_PITCH = 0.7;

/**
 * Limits of the random factors for an attack's reach. A zombie starts an attack from slightly closer than its reach,
 * and can hit from slightly farther away.
 */
const APPROACH_RATIO = 0.8;
const STRIKE_RATIO = 1.2;
/** Seconds between calling other zombies and the next attack. */
const SUMMON_PAUSE = 0.6;
const randomBetween = (min: number, max: number): number => min + env.random() * (max - min);

/** Monster table row and number of called zombies, if the caller's row doesn't specify them. */
const DEFAULT_SUMMON = [1, 1] as const;

/** Melee attacks, slams, explosions and calls. Projectiles are in `shots.ts`. */
export const attacks = zombieMixin({
  /**
   * Parses the attacks in the zombie's table row. The format is "way_damage_reach_interval_sound". If a kind of attack
   * occurs twice, the last entry counts.
   */
  updtAtkType(): void {
    const { weatherDt } = defines;
    const [speedBonus, damageBonus] = this.hasWeather(gameWeatherType.night)
      ? weatherDt[2].slice(1)
      : this.hasWeather(gameWeatherType.bloodMoon)
        ? weatherDt[3].slice(1)
        : [0, 0];
    const ways = new Map<number, MonsterAttack>();
    for (const text of this.initRoleDt.atkType) {
      const [atkType, damage, atkRange, interval, atkAudio] = text.split('_').map(Number);
      const base = this.gd.gameTool.getLevelUpDt(
        this.level,
        this.initRoleDt.upLevelDtParam[0],
        damage * (1 + damageBonus),
      );
      const attack = { atkType, atkNum: base, base, atkRange, atkSpeed: interval / (1 + speedBonus), atkAudio };
      ways.set(atkType, attack as MonsterAttack);
    }
    this.curMonAtkType = [...ways.values()];
    this.curAtkWay = null;
  },

  /** Called when the damage factor of a trial's boss has doubled, which happens at regular intervals. */
  onBossTestAtkBuff_cb(): void {
    for (const attack of this.curMonAtkType) attack.atkNum = attack.base * this.gd.mgr_game.bossAtkBuffNum;
    this.emit('onShowBossAtkUp');
  },

  // Choosing and performing an attack

  /** Chooses a random attack that can reach the target. */
  isCanAtk(): void {
    if (this.aiMode !== enums.monAiMode.fire || this.curAtkTimeCount > 0 || this.isPlayAtkIng) return;
    const { circlePos, bodyPos, curMonAtkType } = this;
    const target = targetOf(this.atkTarget, circlePos);
    this.curAtkWay = null;
    if (!target || target.isOnlyLure) return;
    let found = 0;
    for (let i = 0; i < curMonAtkType.length; i++) {
      const attack = curMonAtkType[i];
      if (attack.atkType === atkWay.call && this.summonCooldown > 0) continue;
      if (!isInReach(target, circlePos, attack.atkRange * this.rangeFactor(attack))) continue;
      // The target can't shoot back through a wall, so the zombie doesn't attack through walls either.
      const needsSight = attack.atkType !== atkWay.call && !target.outline;
      if (needsSight && this.gd.mgr_body.isWallBetween(bodyPos, target.body, this.curMapType)) continue;
      if (env.random() * ++found < 1) this.curAtkWay = attack;
    }
    if (!found) return;
    this.stop();
    this.roleState = enums.monState.atk;
    this.updtRoleDir(this.gd.mgr_game.getDirForCurPos(circlePos, target.at));
  },

  /** Returns a random factor for the attack's reach, so that zombies don't all attack from the same distance. */
  rangeFactor({ atkType }: MonsterAttack): number {
    if (atkType === atkWay.call) return 1;
    const jitter = this.initRoleDt.atkRandomRange;
    const at = atkType === atkWay.melee ? 0 : 2;
    return jitter && jitter.length > at + 1
      ? randomBetween(jitter[at], jitter[at + 1])
      : randomBetween(APPROACH_RATIO, 1);
  },

  toAtk(): void {
    if (this.isInBlackHole || this.isPlayAtkIng) return;
    const { curAtkWay } = this;
    if (!curAtkWay || this.curAtkTimeCount > 0 || this.atkTarget === null) {
      this.toStandby();
      return;
    }
    // The pause after a call is short, so that the zombie attacks together with those that it has called.
    const isCall = curAtkWay.atkType === atkWay.call;
    if (isCall) this.summonCooldown = curAtkWay.atkSpeed;
    this.curAtkTimeCount = isCall ? SUMMON_PAUSE : curAtkWay.atkSpeed;
    if (curAtkWay.atkType === atkWay.explosion) this.atk_explosion();
    else this.chooseAtkWay(curAtkWay);
  },

  /**
   * Prepares the attack and starts its clip. If the party has left the map before the attack hits, the attack has no
   * effect.
   */
  chooseAtkWay(attack: MonsterAttack): void {
    const animation = ANIMATIONS[attack.atkType];
    const action: AttackAction = animation ? this[animation.prepare](attack) : null;
    if (!animation || !action) {
      this.endAtk();
      return;
    }
    this.isPlayAtkIng = true;
    this.clips.once(animation.clip, {
      hitAt: animation.hitAt,
      hit: () => {
        if (this.mapId === this.gd.mgr_game.inMapType) action();
        this.clearWarnTips();
      },
      done: () => this.endAtk(),
    });
  },

  endAtk(): void {
    this.isPlayAtkIng = false;
    if (this.curAtkWay?.atkType === atkWay.call) this.curAtkWay = null;
    this.toStandby();
  },

  // Hit data

  /** Rolls the damage of an attack, which is the same for all its targets. */
  rollDamage(damage: number): Pick<HurtInfo, 'atkNum' | 'isCrit'> {
    const { crit, critDamage } = this.curRoleDt;
    const { finalAtk, isCrit } = this.gd.gameTool.getAtkNumByCrity(damage, crit, critDamage);
    return { atkNum: finalAtk, isCrit };
  },
  /** Rolls whether an attack stuns. Returns the duration of the stun in seconds, or 0. */
  rollGiddy(): number {
    const { stunParamsStart } = abilityOf(this.initRoleDt);
    const { powerNum } = this.curRoleDt;
    return stunParamsStart !== undefined && succeeds(powerNum[stunParamsStart]) ? powerNum[stunParamsStart + 1] : 0;
  },
  /** Rolls life steal. Returns the fraction of the damage that heals the zombie. */
  rollSuckBlood(attackKind: EnumValue<'atkWay'> | 0): number {
    const { lifeSteal } = abilityOf(this.initRoleDt);
    const { powerNum } = this.curRoleDt;
    const bloodMoonBonus = this.hasWeather(gameWeatherType.bloodMoon) ? defines.weatherDt[3][3] : 0;
    return lifeSteal &&
      attackKind &&
      lifeSteal.attacks.includes(attackKind) &&
      succeeds(powerNum[lifeSteal.paramsStart])
      ? bloodMoonBonus + powerNum[lifeSteal.paramsStart + 1]
      : bloodMoonBonus;
  },
  soundOf({ atkAudio }: MonsterAttack): AudioType | '' {
    return this.gd.mgr_game.playAudioByHurt(atkAudio) ?? '';
  },

  strike(targets: readonly string[], how: Partial<HurtInfo> & Pick<HurtInfo, 'atkNum' | 'isCrit'>): void {
    const hurt: HurtInfo = {
      fromID: this.id,
      from: hurtFromId.monster,
      audioType: '',
      hurtType: hurtType.normal,
      level: this.level,
      isNoMiss: false,
      isAtkBoss: this.initRoleDt.isBoss,
      isBlind: this.curBlindTime > 0,
      ...how,
    };
    for (const id of targets) this.emit(`onGameAtk${id}`, hurt);
  },

  // Kinds of attacks

  atk_normal(attack: MonsterAttack): AttackAction {
    const id = this.atkTarget!;
    const giddyTime = this.rollGiddy();
    return () => {
      const target = targetOf(id, this.circlePos);
      if (!target || !isInReach(target, this.circlePos, attack.atkRange * randomBetween(1, STRIKE_RATIO))) return;
      const suckBloodRatio = this.rollSuckBlood(attack.atkType);
      const audioType = this.soundOf(attack);
      this.strike([id], { ...this.rollDamage(attack.atkNum), audioType, giddyTime, suckBloodRatio });
    };
  },

  /** Slams the ground at the predicted position of the target. */
  atk_thump(attack: MonsterAttack): AttackAction {
    const { gd, initRoleDt, curRoleDt } = this;
    const target = targetOf(this.atkTarget, this.circlePos);
    if (!target) return null;
    const { slamParamsStart } = abilityOf(initRoleDt);
    const kind = slamParamsStart !== undefined && curRoleDt.powerNum[slamParamsStart] === atkWarnTip.thump2 ? 1 : 0;
    const at = this.getNextPlayerPos3(target.at, target.speed);
    const giddyTime = this.rollGiddy();
    this.showWarnTip(at, kind ? atkWarnTip.thump2 : atkWarnTip.thump);
    return () => {
      const dust = kind ? effectType.huichen2 : effectType.huichen1;
      const mapType = gd.mgr_game.curMapType;
      playEffect(this.node.parent!, at, dust, { mapType, zIndex: gameZIndex.huiChenTip });
      shake(SLAM_SHAKE[kind]);
      gd.mgr_game.playAudio(sounds.hitfloor, false, 1, SLAM_PITCH);
      const outline = defines.thumpPoints[kind].map(([x, y]) => ({ x: at.x + x, y: at.y + y }));
      const targets = gd.mgr_game.getAllPlayerByPointList(outline, this.mapId);
      if (!targets.length) return;
      const suckBloodRatio = this.rollSuckBlood(attack.atkType);
      const audioType = this.soundOf(attack);
      this.strike(targets, { ...this.rollDamage(attack.atkNum), audioType, giddyTime, suckBloodRatio });
    };
  },

  /** Calls other zombies, unless there are already too many. */
  atk_call(): AttackAction {
    const { gd, initRoleDt, curRoleDt, id, mapId } = this;
    const { mgr_game, gameTool } = gd;
    const limit = mgr_game.gameModeType === gameMode.rank ? defines.rankModeMaxMonNum : defines.maxCommonMonNum;
    if (mgr_game.getOutMapMonNum() > limit) return null;
    const { summonParamsStart } = abilityOf(initRoleDt);
    const [monster, count] =
      summonParamsStart === undefined ? DEFAULT_SUMMON : curRoleDt.powerNum.slice(summonParamsStart);
    return () => {
      const spawner = gameTool.getMonResRangeNode();
      this.node.parent!.addChild(spawner);
      spawner.setPosition(this.circlePos.x, this.circlePos.y);
      spawner
        .getComponent<pre_monResRange>('pre_monResRange')!
        .initInfo(`${id}_resCall_${++this.callNum}`, mapId, count, monster);
    };
  },

  /** Explodes and hits all enemies nearby. Nothing can interrupt the explosion. */
  atk_explosion(): void {
    const { gd, curRoleDt } = this;
    const { blastParamsStart = 0 } = abilityOf(this.initRoleDt);
    const attack = this.curMonAtkType.find(({ atkType }) => atkType === atkWay.explosion);
    this.isPlayAtkIng = this.isAboutToExplode = true;
    this.clips.once(EXPLOSION.clip, {
      hitAt: EXPLOSION.hitAt,
      hit: () => {
        shake(BURST_SHAKE);
        gd.mgr_game.playAudio(sounds.baozha);
        const targets = gd.mgr_game.getAllPlayerByRange(
          curRoleDt.powerNum[blastParamsStart],
          this.circlePos,
          this.mapId,
        );
        if (!attack || !targets.length) return;
        this.strike(targets, { ...this.rollDamage(attack.atkNum), audioType: this.soundOf(attack), isNoMiss: true });
      },
      done: () => {
        this.rememberHpInRoom(0);
        this.death('explosion');
      },
    });
  },

  /**
   * Damages all enemies nearby at regular intervals, even during other actions. Walls don't protect them, so they have
   * to move out of range.
   */
  updateAura(dt: number): void {
    if (this.poisonAtkTime > 0) {
      this.poisonAtkTime -= dt;
      return;
    }
    const at = abilityOf(this.initRoleDt).auraParamsStart!;
    const [radius, interval, damage] = this.curRoleDt.powerNum.slice(at);
    this.poisonAtkTime = interval;
    const targets = this.gd.mgr_game.getAllPlayerByRange(radius, this.circlePos, this.mapId);
    if (!targets.length) return;
    this.strike(targets, { ...this.rollDamage(damage), isNoMiss: true, suckBloodRatio: this.rollSuckBlood(0) });
  },

  // Warnings on the ground

  /** Marks the ground to warn of an attack. Returns the id of the mark. */
  showWarnTip(at: Point, kind: EnumValue<'atkWarnTip'>): string {
    const id = `${this.id}_${++this.curHurtWarnTipNum}`;
    this.allHurtWarnTipIdList.add(id);
    warnGround(this.node.parent!, at, id, kind);
    return id;
  },
  /** Removes the zombie's marks on the ground, except those of bombs that are already flying. */
  clearWarnTips(): void {
    for (const id of this.allHurtWarnTipIdList) this.emit('onDelHurtWarnTip', id);
    this.allHurtWarnTipIdList.clear();
  },
});
