import type { Weapon } from '../../../center/heroBuild';
import { defines, enums, weaponFamily } from '../../../configs';
import { CircleCollider, type Node } from '../../../engine';
import { livingFoe } from '../shared/foes';
import { impactOf } from '../shared/bladeImpact';
import type { HeroUnit } from '../hero/heroUnit';
import { heroMixin } from '../hero/mixin';
import { rollRoboticArmHit, strikeWithRoboticArm, type RoboticArmHit } from './roboticArm';
import { tryExplode, tryStorm } from './skillShots';
import { createHit, hitDataOf, debuffsOfPlainHit, type HitData } from './hitData';
import { orderPets } from './petOrders';
import { tryOpenBlackHole, rollSummon, summon, tryThrowLightning, tryThunder } from './hitSkills';
import { shoot } from './shots';
import { rollDamage } from './damageRoll';

const { audioType, hurtType, monRank, roleState } = enums;

/** Ids of skills in endless defence: a chance of an instant kill, and life steal. */
const KILL_CHANCE_SKILL = 15;
const LIFE_STEAL_SKILL = 17;

/** Damage factor for sword hits in duels that would kill instantly in other modes. */
const DUEL_KILL_FACTOR = 1.1;
/** Passed to the functions that handle both guns and blades. */
const isGun = false;

/** The wave that a blade can send out. It flies horizontally, and passes through enemies and walls. */
const WAVE = { moveSpeed: 700, passTNum: 1000, isSpine: 1, bodyType: 1, audioType: audioType.liqi } as const;
const WAVE_RANGE = 200;
const WAVE_AIM = 10;
/** Heights of the corners of the wave's outline, and of its upper and lower edge, relative to the wave's centre. */
const WAVE_EDGES = defines.bulletPoints[1].map(([, y]) => y);
const WAVE_TOP = Math.max(...WAVE_EDGES);
const WAVE_BOTTOM = Math.min(...WAVE_EDGES);

export const melee = heroMixin({
  /** Starts a swing. The blade hits shortly afterwards. */
  atkOfMelee(): void {
    if (this.curAtkTimeCount > 0) return;
    const { fighterRules, mWeaponInfo, atkTarget: id } = this;
    const target = livingFoe(fighterRules.foes, id);
    if (!target?.bodyPos) {
      this.endSwing();
      return;
    }
    this.isPlayAtk = true;
    this.curAtkTimeCount += mWeaponInfo.atkSpeed;
    orderPets(this, target.bodyPos, id!, isGun);
    // Some heroes have a robotic arm that strikes shortly after the blade.
    const roboticArmHit = rollRoboticArmHit(this);
    const summonStats = rollSummon(this);
    if (summonStats) summon(this, target, summonStats);
    const strike = (): void => landHit(this, id!, mWeaponInfo, roboticArmHit, summonStats);
    this.spineEffect.playAtkNormal(
      strike,
      () => this.endSwing(),
      roboticArmHit.specialFactor ? 2 : 1,
      mWeaponInfo.atkSpeed,
    );
  },

  /** Ends a swing. If the hero has started to walk in the meantime, he keeps walking. */
  endSwing(): void {
    this.isPlayAtk = false;
    if (this.roleState !== roleState.atk) return;
    this.atkTarget = null;
    this.changeSpeed(0, 0);
    this.roleState = roleState.standby;
  },
});

/** Deals the damage of a swing and rolls the skills that weren't rolled when the swing started. */
function landHit(
  hero: HeroUnit,
  id: string,
  weapon: Weapon,
  roboticArmHit: RoboticArmHit,
  summonStats: HitData['canCallMon'],
): void {
  const { gd, fighterRules, curNeedAllSkillDt: numbersBySkill, circlePos } = hero;
  const { mgr_game, mgr_table, gameTool } = gd;
  const { foes } = fighterRules;
  const target = livingFoe(foes, id);
  if (hero.isDead || hero.isHelpless || !hero.isPlayAtk || !target?.bodyPos) return;

  const { atkNum: baseDamage, isCrit } = rollDamage(hero, weapon);
  const hitData = { ...hitDataOf(hero), isCrit, canCallMon: summonStats };
  const canKillAtOnce = (victim: string): boolean => {
    if (fighterRules.isDuel) return false;
    const type = mgr_game.allloadMon.get(victim)?.type;
    return type !== undefined && mgr_table.getT_monConfig()[type]?.isBoss !== monRank.boss;
  };
  const isKillRolled =
    gameTool.getCommonNeedBySkill2(numbersBySkill.mSecKill, hero.endlessSkillBonus(KILL_CHANCE_SKILL)) > 0;
  const isInstantKill = isKillRolled && canKillAtOnce(id);
  const atkNum =
    baseDamage * (fighterRules.isDuel && isKillRolled && weapon.eMode === weaponFamily.sword ? DUEL_KILL_FACTOR : 1);
  const strike = createHit(hitData, atkNum, {
    audioType: impactOf(weapon.eMode).sound,
    bladeFamily: weapon.eMode,
    hurtType: isInstantKill ? hurtType.secKill : hurtType.normal,
    giddyTime: Math.max(
      gameTool.getCommonNeedBySkill2(numbersBySkill.atkGiddy_melee),
      gameTool.getModAtkGiddy(weapon.eMode, numbersBySkill.modAtkGiddy),
    ),
    // Attack increases during a duel. The divisor keeps life steal from increasing with it.
    suckBloodRatio:
      gameTool.getCommonNeedBySkill2(numbersBySkill.suckBlood, hero.endlessSkillBonus(LIFE_STEAL_SKILL)) /
      mgr_game.duelAttackGrowth(),
  });
  const hits = 1 + gameTool.getCommonNeedBySkill(numbersBySkill.mDoubleHit);
  const wave = gameTool.getCommonNeedBySkill2(numbersBySkill.swordQi);

  tryStorm(hero, target.bodyPos, hitData, atkNum, isGun);
  tryExplode(hero, target.bodyPos, hitData, atkNum, isGun);
  tryOpenBlackHole(hero, target.bodyPos, hitData, atkNum, isGun);
  tryThrowLightning(hero, target, hitData, atkNum);
  tryThunder(hero, hitData);
  strikeWithRoboticArm(hero, id, roboticArmHit, strike, hits, canKillAtOnce);

  if (wave) sendWave(hero, target.bodyPos.x, hitData, strike, atkNum * wave, hits);
  // The wave replaces the strike, unless the strike kills instantly or the wave would miss.
  if (wave && !isInstantKill && isOnWavePath(hero, target.node)) return;
  if (foes.isInReach(circlePos!, weapon.atkRange, id)) {
    hero.spineEffect.hitStop(impactOf(weapon.eMode).stop);
    const plain = { ...strike, deBuff: debuffsOfPlainHit(hero, hitData) };
    // The target's thorns may kill the hero between two hits.
    for (let i = 0; i < hits && hero.valid; i++) hero.emit(`onGameAtk${id}`, plain);
  } else if (!wave) hero.endSwing();
}

/** Whether the wave hits the target's collider. The size of the target's figure doesn't matter. */
function isOnWavePath({ node, circlePos }: HeroUnit, target: Node): boolean {
  const { center, radius } = target.getComponent(CircleCollider)!.world;
  const level = center.y - node.parent!.toWorld(circlePos!.x, circlePos!.y).y;
  return level < WAVE_TOP + radius && level > WAVE_BOTTOM - radius;
}

function sendWave(
  hero: HeroUnit,
  targetX: number,
  hitData: HitData,
  { giddyTime, suckBloodRatio }: ReturnType<typeof createHit>,
  atkNum: number,
  doubleHitNum: number,
): void {
  const { node, circlePos, mWeaponInfo, curAllSkillBuffDt } = hero;
  const { x, y } = circlePos!;
  shoot(node.parent!, circlePos!, {
    ...hitData,
    ...WAVE,
    atkNum,
    doubleHitNum,
    giddyTime,
    suckBloodRatio,
    atkPos: { x: targetX > x ? x + WAVE_AIM : x - WAVE_AIM, y },
    moveRange: WAVE_RANGE * (1 + (curAllSkillBuffDt.swordQiBuff ?? 0)),
    imgName: mWeaponInfo.bType[0] ?? '',
  });
  hero.sound(audioType.daoguang);
}
