import type { Weapon } from '../../../center/heroBuild';
import { defines, enums, weaponKind } from '../../../configs';
import { CircleCollider, type Node } from '../../../engine';
import { livingFoe } from '../shared/foes';
import { impactOf } from '../shared/bladeImpact';
import type { HeroUnit } from '../hero/heroUnit';
import { heroMixin } from '../hero/mixin';
import { secondArm, strikeWithArm, type ArmHit } from './arm';
import { tryExplode, tryStorm } from './fire';
import { createHit, hitDataOf, plainDebuffs, type HitData } from './hitData';
import { orderPets } from './orders';
import { tryOpenHole, trySummon, tryThrowLightning, tryThunder } from './hitSkills';
import { shoot } from './shots';
import { strengthOf } from './strength';

const { audioType, hurtType, monRank, roleState } = enums;

/** Skills of endless defence that help a blade kill at once, and drink blood. */
const KILL_CHANCE_SKILL = 15;
const LIFE_STEAL_SKILL = 17;

const DUEL_KILL_FACTOR = 1.1;

/** A sword's wave flies level, this far and fast, through everybody and everything. */
const WAVE = { moveSpeed: 700, passTNum: 1000, isSpine: 1, bodyType: 1, audioType: audioType.liqi } as const;
const WAVE_RANGE = 200;
const WAVE_AIM = 10;
/** How high and how low it reaches. */
const HEIGHTS = defines.bulletPoints[1].map(([, y]) => y);
const WAVE_HIGH = Math.max(...HEIGHTS);
const WAVE_LOW = Math.min(...HEIGHTS);

export const melee = heroMixin({
  /** Lifts the blade; it comes down a little later. */
  atkOfMelee(): void {
    if (this.curAtkTimeCount > 0) return;
    const { side, mWeaponInfo, atkTarget: id } = this;
    const target = livingFoe(side.foes, id);
    if (!target?.bodyPos) {
      this.endSwing();
      return;
    }
    this.isPlayAtk = true;
    this.curAtkTimeCount += mWeaponInfo.atkSpeed;
    orderPets(this, target.bodyPos, id!, false);
    const arm = secondArm(this);
    const raised = trySummon(this, target);
    const strike = (): void => landHit(this, id!, mWeaponInfo, arm, raised);
    this.spineEffect.playAtkNormal(strike, () => this.endSwing(), arm.specialFactor ? 2 : 1, mWeaponInfo.atkSpeed);
  },

  /** Whoever has walked off meanwhile walks on. */
  endSwing(): void {
    this.isPlayAtk = false;
    if (this.roleState !== roleState.atk) return;
    this.atkTarget = null;
    this.changeSpeed(0, 0);
    this.roleState = roleState.standby;
  },
});

/** The hit and all that it sets off. */
function landHit(hero: HeroUnit, id: string, weapon: Weapon, arm: ArmHit, raised: HitData['canCallMon']): void {
  const { gd, side, curNeedAllSkillDt: chances, circlePos } = hero;
  const { mgr_game, mgr_table, gameTool } = gd;
  const { foes } = side;
  const target = livingFoe(foes, id);
  if (hero.isDead || hero.isHelpless || !hero.isPlayAtk || !target?.bodyPos) return;

  const { atkNum: usual, isCrit } = strengthOf(hero, weapon);
  const hitData = { ...hitDataOf(hero), isCrit, canCallMon: raised };
  const isMortal = (victim: string): boolean => {
    if (side.isDuel) return false;
    const type = mgr_game.allloadMon.get(victim)?.type;
    return type !== undefined && mgr_table.getT_monConfig()[type]?.isBoss !== monRank.boss;
  };
  const isDeadly = gameTool.getCommonNeedBySkill2(chances.mSecKill, hero.endlessBuff(KILL_CHANCE_SKILL)) > 0;
  const kills = isDeadly && isMortal(id);
  const atkNum = usual * (side.isDuel && isDeadly && weapon.eMode === weaponKind.sword ? DUEL_KILL_FACTOR : 1);
  const strike = createHit(hitData, atkNum, {
    audioType: impactOf(weapon.eMode).sound,
    blade: weapon.eMode,
    hurtType: kills ? hurtType.secKill : hurtType.normal,
    giddyTime: Math.max(
      gameTool.getCommonNeedBySkill2(chances.atkGiddy_melee),
      gameTool.getModAtkGiddy(weapon.eMode, chances.modAtkGiddy),
    ),
    // Hits grow as a duel goes on; what they bring back doesn't.
    suckBloodRatio:
      gameTool.getCommonNeedBySkill2(chances.suckBlood, hero.endlessBuff(LIFE_STEAL_SKILL)) / mgr_game.pvpAtkBuffNum,
  });
  const hits = 1 + gameTool.getCommonNeedBySkill(chances.mDoubleHit);
  const wave = gameTool.getCommonNeedBySkill2(chances.swordQi);

  tryStorm(hero, target.bodyPos, hitData, atkNum, false);
  tryExplode(hero, target.bodyPos, hitData, atkNum, false);
  tryOpenHole(hero, target.bodyPos, hitData, atkNum, false);
  tryThrowLightning(hero, target, hitData, atkNum);
  tryThunder(hero, hitData);
  strikeWithArm(hero, id, arm, strike, hits, isMortal);

  if (wave) sendWave(hero, target.bodyPos.x, hitData, strike, atkNum * wave, hits);
  // A wave takes the place of the strike, unless that one kills, or the wave passes by.
  if (wave && !kills && isOnWavePath(hero, target.node)) return;
  if (foes.isInReach(circlePos!, weapon.atkRange, id)) {
    hero.spineEffect.hitStop(impactOf(weapon.eMode).stop);
    const plain = { ...strike, deBuff: plainDebuffs(hero, hitData) };
    // Thorns may end him between two.
    for (let i = 0; i < hits && hero.valid; i++) hero.emit(`onGameAtk${id}`, plain);
  } else if (!wave) hero.endSwing();
}

/** A wave touches whom it meets where he stands, however tall he is. */
function isOnWavePath({ node, circlePos }: HeroUnit, target: Node): boolean {
  const { center, radius } = target.getComponent(CircleCollider)!.world;
  const level = center.y - node.parent!.toWorld(circlePos!.x, circlePos!.y).y;
  return level < WAVE_HIGH + radius && level > WAVE_LOW - radius;
}

function sendWave(
  hero: HeroUnit,
  towards: number,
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
    atkPos: { x: towards > x ? x + WAVE_AIM : x - WAVE_AIM, y },
    moveRange: WAVE_RANGE * (1 + (curAllSkillBuffDt.swordQiBuff ?? 0)),
    imgName: mWeaponInfo.bType[0] ?? '',
  });
  hero.sound(audioType.daoguang);
}
