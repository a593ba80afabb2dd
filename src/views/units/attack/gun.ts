import { weaponFamily, defines, enums, HERO_SKILLS, SHOTGUN_PELLETS, type AudioType } from '../../../configs';
import type { Point } from '../../../engine';
import type { BulletDt } from '../../../libs/payloads';
import { changeAngle, getRectangleByVec } from '../../../libs/tool/geometry';
import { randomAreaNum } from '../../../libs/tool/values';
import { playEffect } from '../../effects/pre_effect';
import type { HeroUnit } from '../hero/heroUnit';
import { heroMixin } from '../hero/mixin';
import { livingFoe } from '../shared/foes';
import { scheduleUnpaused } from '../shared/gameTime';
import { shootWithRoboticArm, rollRoboticArmHit } from './roboticArm';
import { hasBullets, takeBladeWithoutBullets, spendBullets } from './ammo';
import { createHit, hitDataOf, debuffsOfPlainHit, type HitData } from './hitData';
import { orderPets } from './petOrders';
import { tryOpenBlackHole, rollSummon, summon, tryThrowLightning, tryThunder } from './hitSkills';
import { recoil } from './recoil';
import { muzzleFlash, shoot } from './shots';
import { rollDamage } from './damageRoll';
import { areaDamageRatio, tryExplode, tryStorm } from './skillShots';

const { audioType, bulletDamageType, dotType, effectType, gameMode, gameWeatherType, hurtReach } = enums;

/** Passed to the functions that handle both guns and blades. */
const isGun = true;

const SHOT_SOUNDS: Readonly<Record<number, AudioType>> = {
  [weaponFamily.rifle]: audioType.lianfaqiang,
  [weaponFamily.sniper]: audioType.danfaqiang,
  [weaponFamily.laser]: audioType.jiguang,
  [weaponFamily.shotgun]: audioType.xiandanqiang,
};
/** Number of bullets per shot, excluding those that skills add. */
export const pelletsOf = ({ eMode }: { eMode: number }): number =>
  eMode === weaponFamily.shotgun ? SHOTGUN_PELLETS : 1;

/** Seconds until a laser beam hits, half the width of the beam, and its origin relative to the gun. */
const BEAM_HIT_TIME = 0.3;
const BEAM_HALF_WIDTH = 20;
const BEAM_ORIGIN: Point = { x: 0, y: 10 };

/**
 * Returns the point that a shot actually flies to. In the cataclysm, fog makes bullets less accurate, but not beams.
 */
function aimOf({ gd: { mgr_game }, circlePos }: HeroUnit, { x, y }: Point): Point {
  const isFoggy = mgr_game.gameModeType === gameMode.cataclysm && mgr_game.curWeatherType === gameWeatherType.foggyDay;
  if (!isFoggy) return { x, y };
  const [maxSpread] = defines.weatherDt[gameWeatherType.foggyDay - 1];
  const turned = changeAngle([x - circlePos!.x, y - circlePos!.y, randomAreaNum(-maxSpread, maxSpread)]);
  return { x: circlePos!.x + turned.x, y: circlePos!.y + turned.y };
}

/**
 * Returns the target point of one bullet of a shot. Bullet 0 flies straight, and the others fan out alternately to its
 * left and right. In duels, the order is mirrored for shots to the left.
 */
function pelletTarget({ fighterRules: { isDuel }, circlePos }: HeroUnit, at: Point, bullet: number): Point {
  const from = circlePos!;
  if (!bullet) return at;
  const side = (bullet % 2 ? 1 : -1) * (isDuel && at.x < from.x ? -1 : 1);
  const turned = changeAngle([at.x - from.x, at.y - from.y, (side * (bullet + 1) * defines.shrapnelBAngle) / 2]);
  return { x: from.x + turned.x, y: from.y + turned.y };
}

export const gun = heroMixin({
  ...recoil,

  /**
   * Fires one shot and rolls all skills that it can trigger. If there are too few bullets, the hero switches to a blade
   * instead.
   */
  atkOfLr(): void {
    const { gd, fighterRules, lrWeaponInfo, atkTarget, curAllRoleSkillDt, curNeedAllSkillDt: numbersBySkill } = this;
    const { gameTool } = gd;
    if (this.isHelpless || this.curAtkTimeCount > 0 || this.isShowSpecialB) return;
    const target = livingFoe(fighterRules.foes, atkTarget);
    if (!target?.bodyPos) return;
    if (!hasBullets(this)) {
      takeBladeWithoutBullets(this);
      return;
    }
    orderPets(this, target.bodyPos, atkTarget!, isGun);
    spendBullets(this);
    this.curAtkTimeCount += lrWeaponInfo.atkSpeed;

    const { eMode } = lrWeaponInfo;
    const roboticArmHit = rollRoboticArmHit(this);
    const hitData = hitDataOf(this);
    hitData.canCallMon = rollSummon(this);
    if (hitData.canCallMon) summon(this, target, hitData.canCallMon);
    const stuns = numbersBySkill.atkGiddy_lr;
    const stun = fighterRules.stunsAddUp ? gameTool.getCommonNeedBySkill(stuns) : gameTool.getCommonNeedBySkill2(stuns);
    const shot: Shot = {
      ...hitData,
      giddyTime: Math.max(stun, gameTool.getModAtkGiddy(eMode, numbersBySkill.modAtkGiddy)),
      suckBloodRatio: gameTool.getCommonNeedBySkill2(numbersBySkill.lrSuckBlood) / gd.mgr_game.duelAttackGrowth(),
      doubleHitNum: 1 + gameTool.getCommonNeedBySkill(numbersBySkill.doubleHit),
      ...rollDamage(this, lrWeaponInfo),
    };
    hitData.isCrit = shot.isCrit;
    const at = aimOf(this, target.bodyPos);
    tryOpenBlackHole(this, at, hitData, shot.atkNum, isGun);
    tryThrowLightning(this, target, hitData, shot.atkNum);
    tryThunder(this, hitData);
    tryExplode(this, at, hitData, shot.atkNum, isGun);
    tryStorm(this, at, hitData, shot.atkNum, isGun, shot.suckBloodRatio);

    const beamFactor = gameTool.getCommonNeedBySkill2(numbersBySkill.laserBullet);
    const flameFactor =
      eMode === weaponFamily.sniper ? gameTool.getRoleSkillModAtk(curAllRoleSkillDt, HERO_SKILLS.blackFlame.kind) : 0;
    const fireFactor =
      eMode === weaponFamily.rifle ? gameTool.getRoleSkillModAtk(curAllRoleSkillDt, HERO_SKILLS.fireShell.kind) : 0;
    if (beamFactor) fireBeam(this, target.bodyPos, shot, beamFactor);
    else if (flameFactor) fireFlame(this, at, shot, flameFactor);
    else if (fireFactor) fireShell(this, at, shot, fireFactor);
    else fireVolley(this, at, shot, hitData);
    shootWithRoboticArm(this, at, { ...hitData, suckBloodRatio: shot.suckBloodRatio }, shot.atkNum, roboticArmHit);

    this.targetGunPos.x = at.x;
    this.targetGunPos.y = at.y;
    if (lrWeaponInfo.recoil) this.isShowGunRecoil(lrWeaponInfo.recoil);
    takeBladeWithoutBullets(this);
  },
});

/** Data that all bullets of one shot share. */
type Shot = HitData & Pick<BulletDt, 'atkNum' | 'giddyTime' | 'suckBloodRatio' | 'doubleHitNum'>;

function fireVolley(hero: HeroUnit, at: Point, shot: Shot, hitData: HitData): void {
  const { gd, node, circlePos, lrWeaponInfo, n_lrWeapon, curNeedAllSkillDt: numbersBySkill, curAllSkillDt } = hero;
  const { gameTool } = gd;
  const { eMode, bType, gunFirePos } = lrWeaponInfo;
  const bullet = {
    ...shot,
    deBuff: debuffsOfPlainHit(hero, hitData),
    imgName: bType[0] ?? '',
    passTNum: 1 + gameTool.getCommonNeedBySkill(numbersBySkill.passT),
    fireBList: gameTool.getFireBDtBySkill(curAllSkillDt),
  };
  const count = pelletsOf(lrWeaponInfo) + gameTool.getCommonNeedBySkill2(numbersBySkill.shrapnelB);
  for (let i = 0; i < count; i++) shoot(node.parent!, circlePos!, { ...bullet, atkPos: pelletTarget(hero, at, i) });
  if (SHOT_SOUNDS[eMode]) hero.sound(SHOT_SOUNDS[eMode]);
  if (n_lrWeapon && gunFirePos) muzzleFlash(n_lrWeapon, ...gunFirePos);
}

/** Fires a single bullet that pierces all enemies in its path. */
function fireFlame(hero: HeroUnit, at: Point, shot: Shot, factor: number): void {
  const { node, circlePos } = hero;
  shoot(node.parent!, circlePos!, {
    ...shot,
    atkNum: shot.atkNum * factor,
    atkPos: at,
    imgName: 'jushendan',
    passTNum: 99999,
    isSpine: 1,
  });
  hero.sound(audioType.danfaqiang);
}

/** Fires a shell that sets the ground on fire. */
function fireShell(hero: HeroUnit, at: Point, shot: Shot, burnFactor: number): void {
  const dotRatioNum = burnFactor * areaDamageRatio(hero, HERO_SKILLS.fireShell);
  const { node, circlePos } = hero;
  shoot(node.parent!, circlePos!, {
    ...shot,
    atkPos: at,
    imgName: 'bullet_9',
    damageType: bulletDamageType.shell,
    fireBList: [{ fireBRange: 170, fireBTime: 3, dotType: dotType.burn, dotRatioNum }],
    effectList: [14, 13],
  });
  hero.sound(audioType.pao);
}

/**
 * Fires a laser beam, which hits all enemies in its path after a short delay. The hero can't shoot again until the beam
 * has ended.
 */
function fireBeam(hero: HeroUnit, { x, y }: Point, shot: Shot, factor: number): void {
  const { gd, n_lrWeapon, lrWeaponInfo, curAllSkillBuffDt, fighterRules } = hero;
  const { mgr_game, mgr_event } = gd;
  const { doubleHitNum: _, ...hitData } = shot;
  const layer = hero.node.parent;
  const hit = (): void => {
    // The beam is also cancelled if the hero has gone through a door.
    if (hero.isDead || hero.node.parent !== layer) return;
    hero.sound(audioType.jiguang);
    const from = hero.circlePos!;
    const length = Math.hypot(x - from.x, y - from.y) || 1;
    const end = {
      x: from.x + ((x - from.x) / length) * defines.specialLength,
      y: from.y + ((y - from.y) / length) * defines.specialLength,
    };
    fighterRules.foes.touching(getRectangleByVec(from, end, BEAM_HALF_WIDTH)).forEach((id, i) => {
      const hit = createHit(hitData, shot.atkNum * factor, {
        audioType: audioType.dunqi,
        atkType: hurtReach.ranged,
        suckBloodRatio: i ? 0 : shot.suckBloodRatio,
      });
      mgr_event.emit(`onGameAtk${id}`, hit);
    });
  };
  scheduleUnpaused(hero, hit, BEAM_HIT_TIME * (1 - (curAllSkillBuffDt.laserBulletBuff ?? 0)));
  if (!n_lrWeapon) return;
  hero.isShowSpecialB = true;
  playEffect(n_lrWeapon, BEAM_ORIGIN, lrWeaponInfo.bType[1] ?? '', {
    mapType: mgr_game.curMapType,
    scale: -1,
    weaponEffect: effectType.specialBullet,
    callback: () => {
      hero.isShowSpecialB = false;
      if (fighterRules.isDuel && hero.valid && !hero.isDead) hero.chooseGunOrBlade();
    },
  });
}
