import { defines, enums } from '../../../configs';
import type { Point } from '../../../engine';
import type { HurtInfo } from '../../../libs/payloads';
import { playEffect } from '../../effects/pre_effect';
import type { HeroUnit } from '../hero/heroUnit';
import { scheduleUnpaused } from '../shared/gameTime';
import type { HitData } from './hitData';
import { muzzleFlash, shoot } from './shots';

const { audioType, bulletDamageType, effectType, gameZIndex, hurtType } = enums;

/** Position of the muzzle relative to the robotic arm. */
const MUZZLE: Point = { x: 43, y: -13 };
const SOUND_DELAY = 0.1;
/** Seconds between the hero's strike and that of the robotic arm. */
const STRIKE_DELAY = 0.1;

/**
 * Damage of the robotic arm's ordinary and special hits, as multiples of the hero's damage. If `factor` is 0, the arm
 * doesn't attack. If `specialFactor` isn't 0, the special hit replaces the ordinary one.
 */
export interface RoboticArmHit {
  factor: number;
  specialFactor: number;
}

/** Rolls the hit of the robotic arm. Both factors are 0 if the hero has no robotic arm. */
export function rollRoboticArmHit({ gd, isCombAtk, curAllRoleSkillDt }: HeroUnit): RoboticArmHit {
  const [factor, specialFactor] = isCombAtk ? gd.gameTool.getRoleSkillCombAtk(curAllRoleSkillDt) : [0, 0];
  return { factor, specialFactor };
}

/** Fires the gun of the robotic arm together with the hero's gun. */
export function shootWithRoboticArm(
  hero: HeroUnit,
  at: Point,
  hitData: HitData,
  atkNum: number,
  { factor, specialFactor }: RoboticArmHit,
): void {
  const { node, gunPos, n_lrWeapon2 } = hero;
  if (!factor || !gunPos) return;
  const shot = {
    ...hitData,
    atkNum: atkNum * (specialFactor || factor),
    atkPos: at,
    imgName: specialFactor ? 'bullet_8' : 'bullet_7',
    damageType: specialFactor ? bulletDamageType.shell : bulletDamageType.bullet,
    effectList: [10],
  };
  shoot(node.parent!, gunPos, shot, { zIndex: node.zIndex });
  if (specialFactor) hero.scheduleOnce(() => hero.sound(audioType.pao), SOUND_DELAY);
  if (n_lrWeapon2) muzzleFlash(n_lrWeapon2, MUZZLE.x, MUZZLE.y, 'x');
}

/**
 * Strikes the hero's target with the robotic arm. A special hit also strikes all enemies around the target. Bosses are
 * immune to instant kills.
 */
export function strikeWithRoboticArm(
  hero: HeroUnit,
  id: string,
  { factor, specialFactor }: RoboticArmHit,
  strike: Readonly<HurtInfo>,
  hits: number,
  canKillAtOnce: (id: string) => boolean,
): void {
  const { gd, fighterRules, node, mWeaponInfo } = hero;
  const { mgr_event, mgr_game } = gd;
  const { foes } = fighterRules;
  const center = foes.get(id)?.ts.circlePos;
  if (!factor || !center) return;
  const { x, y } = center;
  const { atkNum, suckBloodRatio } = strike;
  const land = (): void => {
    if (hero.isDead) return;
    if (!specialFactor) {
      if (!foes.isInReach(hero.circlePos!, mWeaponInfo.atkRange, id)) return;
      for (let i = 0; i < hits; i++) mgr_event.emit(`onGameAtk${id}`, { ...strike, atkNum: atkNum * factor });
      return;
    }
    const outline = defines.thumpPoints[0].map((corner) => ({ x: x + corner[0], y: y + corner[1] }));
    foes.touching(outline).forEach((victim, i) => {
      mgr_event.emit(`onGameAtk${victim}`, {
        ...strike,
        atkNum: atkNum * specialFactor,
        hurtType: strike.hurtType === hurtType.secKill && !canKillAtOnce(victim) ? hurtType.normal : strike.hurtType,
        suckBloodRatio: i ? 0 : suckBloodRatio,
        giddyTime: 0,
      });
    });
    const options = { mapType: mgr_game.curMapType, zIndex: gameZIndex.huiChenTip };
    playEffect(node.parent!, { x, y }, effectType.huichen3, options);
  };
  scheduleUnpaused(hero, land, STRIKE_DELAY);
}
