import { defines, enums } from '../../../configs';
import type { Point } from '../../../engine';
import type { HurtInfo } from '../../../libs/payloads';
import { playEffect } from '../../effects/pre_effect';
import type { HeroUnit } from '../hero/heroUnit';
import { scheduleUnpaused } from '../shared/gameTime';
import type { HitData } from './hitData';
import { muzzleFlash, shoot } from './shots';

const { audioType, bulletDamageType, effectType, gameZIndex, hurtType } = enums;

/** Where the gun of the robotic arm ends, on the arm. */
const MUZZLE: Point = { x: 43, y: -13 };
const SOUND_DELAY = 0.1;
/** The arm strikes a moment after the hero. */
const STRIKE_DELAY = 0.1;

/**
 * Damage of the robotic arm's hit as a multiple of the hero's, and of its stronger special hit when that is rolled; 0 is
 * none.
 */
export interface RoboticArmHit {
  factor: number;
  specialFactor: number;
}

/** Heroes without the arm don't use it, whatever skills they have. */
export function rollRoboticArmHit({ gd, isCombAtk, curAllRoleSkillDt }: HeroUnit): RoboticArmHit {
  const [factor, specialFactor] = isCombAtk ? gd.gameTool.getRoleSkillCombAtk(curAllRoleSkillDt) : [0, 0];
  return { factor, specialFactor };
}

/** With guns in use, the arm fires its own. */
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

/** Strikes the hero's target, or everybody around it with the special hit. Instant kills don't work on bosses. */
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
