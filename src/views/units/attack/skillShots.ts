import { enums, HERO_SKILLS, type HeroSkill } from '../../../configs';
import type { Point } from '../../../engine';
import type { HeroUnit } from '../hero/heroUnit';
import type { HitData } from './hitData';
import { shoot } from './shots';

/* Shots that hero skills add to attacks with a gun or a blade. */

const { audioType, bulletDamageType, dotType } = enums;

const IMAGE = 'monBullet_21';

/** Height above the hero's centre from which an explosive shell is fired. */
const SHELL_HEIGHT_GUN = 60;
const SHELL_HEIGHT_BLADE = 30;

const STORM = { fireBRange: 170, fireBTime: 2, dotType: dotType.burn };
/** Seconds for which a sandstorm stuns its target. */
const GUN_STUN_TIME = 2;
const BLADE_STUN_TIME = 1;
/** Pitch of the sandstorm's sound, low enough for it to last as long as the storm. */
const STORM_PITCH = 0.5;

/** Returns the damage factor for a skill that hits an area. Some of these skills are weaker in duels. */
export const areaDamageRatio = ({ fighterRules }: HeroUnit, { areaDamageInDuel = 1 }: HeroSkill): number =>
  fighterRules.isDuel ? areaDamageInDuel : 1;

/** If the skill triggers, fires a shell that explodes among the enemies. */
export function tryExplode(hero: HeroUnit, at: Point, hitData: HitData, atkNum: number, isGun: boolean): void {
  const { gd, node, circlePos, curAllRoleSkillDt } = hero;
  const factor = gd.gameTool.getRoleSkillFireBallAtk(curAllRoleSkillDt);
  if (!factor) return;
  const from = { x: circlePos!.x, y: circlePos!.y + (isGun ? SHELL_HEIGHT_GUN : SHELL_HEIGHT_BLADE) };
  shoot(node.parent!, from, {
    ...hitData,
    atkNum: atkNum * factor * areaDamageRatio(hero, HERO_SKILLS.blast),
    atkPos: { x: at.x, y: at.y },
    imgName: IMAGE,
    damageType: bulletDamageType.shell,
    effectList: [12],
  });
  if (!isGun) hero.sound(audioType.daoguang);
}

/**
 * If the skill triggers, sends a sandstorm that can't be dodged. It stuns its target and keeps damaging the area where
 * it hits.
 */
export function tryStorm(
  hero: HeroUnit,
  at: Point,
  hitData: HitData,
  atkNum: number,
  isGun: boolean,
  suckBloodRatio = 0,
): void {
  const { gd, node, circlePos, curAllRoleSkillDt } = hero;
  // Mode 2 halves the chance from the table.
  const dotRatioNum = gd.gameTool.getRoleSkillModAtk(curAllRoleSkillDt, HERO_SKILLS.sandstorm.kind, 2);
  if (!dotRatioNum) return;
  hero.sound(audioType.daoguang, STORM_PITCH);
  shoot(node.parent!, circlePos!, {
    ...hitData,
    atkNum,
    atkPos: { x: at.x, y: at.y },
    imgName: IMAGE,
    isNoMiss: true,
    fireBList: [{ ...STORM, dotRatioNum: dotRatioNum * areaDamageRatio(hero, HERO_SKILLS.sandstorm) }],
    effectList: [15],
    giddyTime:
      (isGun ? GUN_STUN_TIME : BLADE_STUN_TIME) * (hero.fighterRules.isDuel ? HERO_SKILLS.sandstorm.stunInDuel : 1),
    suckBloodRatio: suckBloodRatio,
  });
}
