import { clampToArea } from '../../../center/gameMgr/area';
import { defines, enums } from '../../../configs';
import { env, type Point } from '../../../engine';
import type { BulletDt, FireBlastEntry } from '../../../libs/payloads';
import { getDestination, getDirPos } from '../../../libs/tool/geometry';
import { randomAreaNum } from '../../../libs/tool/values';
import { shoot } from '../attack/shots';
import type { MonsterAttack } from './attacks';
import { zombieMixin } from './mixin';
import { abilityOf } from './abilities';
import { targetOf } from './target';

const { atkWarnTip, atkWay, bulletDamageType, hurtFromId, mapType } = enums;

const SHOT = { speed: 1300, range: 1200 };
/** Default values for a rain of bombs: the number of bombs, and their maximum distance from the first one. */
const BOMB_RAIN = [1, 200] as const;
/** Minimum distance of the other bombs from the first one. */
const SCATTER = 20;

/**
 * How many steps ahead of a moving target zombies aim. For each attack, they pick a random index from 0 to 9. A pair at
 * that index is a range from which they pick a random number. If there is no entry, they aim at the target's current
 * position.
 */
const LEAD_SHOT = [2, 4, 6, 8, 9, 10];
const LEAD_BOMB = [7, 14, 21, 48, 56, 56, 56, [10, 20], [20, 30]] as const;
const LEAD_SLAM = [2, 3, 4, 5, 6, 7];

export const shots = zombieMixin({
  // Aiming ahead

  lead(at: Point, speed: Point | null, steps: readonly (number | readonly [number, number])[]): Point {
    const step = steps[Math.floor(env.random() * 10)];
    if (!speed || step === undefined) return { x: at.x, y: at.y };
    const [x, y] =
      typeof step === 'number' ? [step, step] : [randomAreaNum(step[0], step[1]), randomAreaNum(step[0], step[1])];
    return this.gd.gameTool.getNextPos(at, { x: speed.x * x, y: speed.y * y });
  },
  /**
   * Returns a point ahead of a moving target. This method is for shots and rains of bombs, the next one for single
   * bombs, and the third one for slams.
   */
  getNextPlayerPos(at: Point, speed: Point | null): Point {
    return this.lead(at, speed, LEAD_SHOT);
  },
  getNextPlayerPos2(at: Point, speed: Point | null): Point {
    return this.lead(at, speed, LEAD_BOMB);
  },
  getNextPlayerPos3(at: Point, speed: Point | null): Point {
    return this.lead(at, speed, LEAD_SLAM);
  },

  // Shots

  /** Fires one shot, or several in a fan. */
  atkOfLr(attack: MonsterAttack): () => void {
    const id = this.atkTarget!;
    const giddyTime = this.rollGiddy();
    return () => {
      const { circlePos, curRoleDt } = this;
      const target = targetOf(id, circlePos);
      if (!target) return;
      const aim = this.getNextPlayerPos(target.body, target.speed);
      const { fan } = abilityOf(curRoleDt);
      const [count, moveSpeed] = fan?.attacks.includes(attack.atkType)
        ? curRoleDt.powerNum.slice(fan.paramsStart)
        : [1, SHOT.speed];
      const spread = attack.atkType === atkWay.throwRadio ? defines.monShrapnelBAngle : defines.shrapnelBAngle;
      const shot = { ...this.shotOf(attack), damageType: bulletDamageType.bullet, moveSpeed, moveRange: SHOT.range };
      const ahead = getDirPos(circlePos, aim);
      for (let k = 0; k < count; k++) {
        const angle = k && ((k + 1) / 2) * spread * (k % 2 ? 1 : -1);
        this.launch({ ...shot, atkPos: k ? ahead.rotate(angle).add(circlePos) : aim, giddyTime });
      }
    };
  },

  // Bombs

  atk_throw(attack: MonsterAttack): (() => void) | null {
    const target = targetOf(this.atkTarget, this.circlePos);
    return target && this.prepareBombs(attack, [this.getNextPlayerPos2(target.bombPoint, target.speed)]);
  },

  atk_throwMore(attack: MonsterAttack): (() => void) | null {
    const target = targetOf(this.atkTarget, this.circlePos);
    if (!target) return null;
    const { bombRainParamsStart } = abilityOf(this.initRoleDt);
    const [count, radius] =
      bombRainParamsStart === undefined ? BOMB_RAIN : this.curRoleDt.powerNum.slice(bombRainParamsStart);
    const first = this.getNextPlayerPos(target.bombPoint, target.speed);
    const others = Array.from({ length: count - 1 }, () => this.getRanBulletPosInMoveRange(first, radius));
    return this.prepareBombs(attack, [first, ...others]);
  },

  getRanBulletPosInMoveRange(center: Point, radius: number): Point {
    const { maplimitPos, limitPos } = this.gd.mgr_game;
    const distance = SCATTER + env.random() * (radius - SCATTER);
    const bounds = this.curMapType === mapType.outMap ? maplimitPos : limitPos;
    return clampToArea(bounds, getDestination(center, env.random() * 360, distance));
  },

  /**
   * Marks each target on the ground. Returns the function that throws the bombs. Each mark is removed when its bomb
   * lands.
   */
  prepareBombs(attack: MonsterAttack, targets: readonly Point[]): () => void {
    const giddyTime = this.rollGiddy();
    const marked = targets.map((atkPos) => ({ atkPos, hurtWarnTipID: this.showWarnTip(atkPos, atkWarnTip.throw) }));
    return () => {
      const [, , moveSpeed] = defines.throwDt;
      const bomb = { ...this.shotOf(attack), damageType: bulletDamageType.throw, moveSpeed };
      for (const target of marked) {
        this.allHurtWarnTipIdList.delete(target.hurtWarnTipID);
        this.launch({ ...bomb, ...target, giddyTime });
      }
    };
  },

  // Shared data

  shotOf(attack: MonsterAttack): Shot {
    const { initRoleDt } = this;
    return {
      ...this.rollDamage(attack.atkNum),
      mapType: this.curMapType,
      mapId: this.mapId,
      fromID: this.id,
      from: hurtFromId.monster,
      shooterBody: this.bodyPos,
      level: this.level,
      audioType: this.soundOf(attack),
      imgName: initRoleDt.bulletName ?? '',
      effectList: initRoleDt.bulletEffect,
      bulletSport: initRoleDt.bulletSport,
      fireBList: this.groundOf(attack),
      suckBloodRatio: this.rollSuckBlood(attack.atkType),
      isAtkBoss: initRoleDt.isBoss,
      isBlind: this.curBlindTime > 0,
    };
  },

  /** Returns the burning or slowing ground that the shot leaves behind. */
  groundOf({ atkType }: MonsterAttack): FireBlastEntry[] {
    const { groundHazard } = abilityOf(this.initRoleDt);
    if (!groundHazard?.attacks.includes(atkType)) return [];
    const [fireBTime, fireBRange, slow] = this.curRoleDt.powerNum.slice(groundHazard.paramsStart);
    const dotRatioNum = groundHazard.kind === 1 ? defines.fireBHurtRatio : slow;
    return [{ fireBRange, fireBTime, dotType: groundHazard.kind, dotRatioNum }];
  },

  launch(shot: Parameters<typeof shoot>[2]): void {
    shoot(this.node.parent!, this.circlePos, shot);
  },
});

type Shot = Partial<BulletDt> & Pick<BulletDt, 'fromID' | 'from' | 'atkNum' | 'imgName'>;
