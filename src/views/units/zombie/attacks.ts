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

/** One of a zombie's ways to attack. */
export interface MonsterAttack {
  atkType: EnumValue<'atkWay'>;
  /** Damage, and what it was before a trial increased it. */
  atkNum: number;
  base: number;
  atkRange: number;
  /** Seconds from one attack to the next. */
  atkSpeed: number;
  atkAudio: number;
}

/** What an attack does when it lands. Until then the warning of a slam or a bomb lies on the ground. */
type AttackAction = (() => void) | null;

/** Clip, share of it after which the hit lands, and the method that prepares the attack. */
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

/** How much the screen shakes: under a small and a large slam, and an explosion. */
const SLAM_SHAKE = [6, 11];
const BURST_SHAKE = 9;
/** A slam sounds like a fall, only heavier. */
const SLAM_PITCH = 0.7;

/** Factors of its reach: it attacks from a little nearer, and strikes a little farther. */
const APPROACH_RATIO = 0.8;
const STRIKE_RATIO = 1.2;
/** Seconds between a call and the next attack. */
const SUMMON_PAUSE = 0.6;
const randomBetween = (min: number, max: number): number => min + env.random() * (max - min);

/** Zombie and number that are called when the table names none. */
const DEFAULT_SUMMON = [1, 1] as const;

/** Hits, slams, explosions and calls; `shots.ts` has what flies. */
export const attacks = zombieMixin({
  /** Reads the row's ways: "way_damage_reach_interval_sound". Of two of one kind the last counts. */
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

  /** The longer a trial lasts, the harder its boss strikes. */
  onBossTestAtkBuff_cb(): void {
    for (const attack of this.curMonAtkType) attack.atkNum = attack.base * this.gd.mgr_game.bossAtkBuffNum;
    this.emit('onShowBossAtkUp');
  },

  // From the decision to the end of the clip

  /** Chooses among the ways that reach its target. */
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
      // It hurts nobody who couldn't shoot back.
      const needsSight = attack.atkType !== atkWay.call && !target.outline;
      if (needsSight && this.gd.mgr_body.isWallBetween(bodyPos, target.body, this.curMapType)) continue;
      if (env.random() * ++found < 1) this.curAtkWay = attack;
    }
    if (!found) return;
    this.stop();
    this.roleState = enums.monState.atk;
    this.updtRoleDir(this.gd.mgr_game.getDirForCurPos(circlePos, target.at));
  },

  /** From which share of its reach it attacks this time. */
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
    // After a call it attacks soon, together with those who come.
    const isCall = curAtkWay.atkType === atkWay.call;
    if (isCall) this.summonCooldown = curAtkWay.atkSpeed;
    this.curAtkTimeCount = isCall ? SUMMON_PAUSE : curAtkWay.atkSpeed;
    if (curAtkWay.atkType === atkWay.explosion) this.atk_explosion();
    else this.chooseAtkWay(curAtkWay);
  },

  /** Starts the clip, and marks the ground. The hit is lost when its target has gone to another map before it lands. */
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

  // Data of a hit

  /** One random roll for all whom it hits. */
  rollDamage(damage: number): Pick<HurtInfo, 'atkNum' | 'isCrit'> {
    const { crit, critDamage } = this.curRoleDt;
    const { finalAtk, isCrit } = this.gd.gameTool.getAtkNumByCrity(damage, crit, critDamage);
    return { atkNum: finalAtk, isCrit };
  },
  /** Seconds for which it stuns. */
  rollGiddy(): number {
    const { stunParamsStart } = abilityOf(this.initRoleDt);
    const { powerNum } = this.curRoleDt;
    return stunParamsStart !== undefined && succeeds(powerNum[stunParamsStart]) ? powerNum[stunParamsStart + 1] : 0;
  },
  /** Share of the damage that heals it. */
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

  /** Slams the ground where its target will be. */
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

  /** Calls other zombies, unless there are too many already. */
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

  /** Explodes and hits everybody around. Nothing can stop that. */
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
   * Damages everybody near it, whatever else the zombie does. Poison spreads around corners, where no gun reaches the
   * zombie: its victims have to walk out of the cloud.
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

  // Marks on the ground

  /** Returns its id. */
  showWarnTip(at: Point, kind: EnumValue<'atkWarnTip'>): string {
    const id = `${this.id}_${++this.curHurtWarnTipNum}`;
    this.allHurtWarnTipIdList.add(id);
    warnGround(this.node.parent!, at, id, kind);
    return id;
  },
  /** Removes its marks. Those of bombs that fly already aren't among them. */
  clearWarnTips(): void {
    for (const id of this.allHurtWarnTipIdList) this.emit('onDelHurtWarnTip', id);
    this.allHurtWarnTipIdList.clear();
  },
});
