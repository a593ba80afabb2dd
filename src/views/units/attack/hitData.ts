import type { SkillNumbers, DebuffInfo, HurtInfo } from '../../../libs/payloads';
import { defines, enums } from '../../../configs';
import type { Point } from '../../../engine';
import type { HeroUnit } from '../hero/heroUnit';

const { debuffType: kind, hurtType } = enums;

/** What every hit of an attack has in common: strikes, bullets, explosions. */
export interface HitData {
  fromID: string;
  from: HurtInfo['from'];
  level: number;
  isCrit: boolean;
  isNoMiss: boolean;
  killAddHp?: SkillNumbers;
  /** Health and attack of the zombie that the attack has summoned. Whoever is hit doesn't read them. */
  canCallMon?: readonly number[];
  suckBloodRatio?: number;
  /** The attacker is blinded. */
  isBlind: boolean;
  /** Body point of the attacker, for shots. Whoever is hit doesn't read it. */
  shooterBody: Point | null;
  deBuff: readonly Readonly<DebuffInfo>[];
}

export function hitDataOf(hero: HeroUnit): HitData {
  const { gd, fighterRules, uId, level, curNeedAllSkillDt, curNeedPropSkillDt, curAllSkillDt } = hero;
  const { gameTool } = gd;
  const deBuff: DebuffInfo[] = [];
  const add = (debuffType: number, debuffNum: number): void => {
    if (debuffNum) deBuff.push({ fromID: uId, from: fighterRules.hitSource, debuffType, debuffNum, debuffTimeNum: 0 });
  };
  add(kind.bossDamageBonus, gameTool.getPropBySkill3(curNeedPropSkillDt.aniBook)[0]);
  add(kind.armorBreak, gameTool.getSkillNumBuff('ignoreDef', curAllSkillDt)[0]);
  add(kind.stunnedDamageBonus, gameTool.getSkillNumBuff('vertigoHurtAdd', curAllSkillDt)[0]);
  return {
    fromID: uId,
    from: fighterRules.hitSource,
    level,
    isCrit: false,
    isNoMiss: gameTool.getCommonNeedBySkill2(curNeedAllSkillDt.noMiss) > 0,
    killAddHp: curNeedAllSkillDt.killAddHp,
    isBlind: hero.curBlindTime > 0,
    shooterBody: hero.bodyPos,
    deBuff,
  };
}

/** All debuffs of a plain strike or bullet: those of every hit, bleeding, and killing who has little health left. */
export function debuffsOfPlainHit(
  { gd, uId, fighterRules, propBonuses, curNeedPropSkillDt }: HeroUnit,
  { deBuff }: HitData,
): HitData['deBuff'] {
  const { gameTool } = gd;
  const plain: DebuffInfo[] = [];
  const [seconds, prop] = gameTool.getPropBySkill2(curNeedPropSkillDt.bleeding);
  const [executePercent] = gameTool.getPropBySkill2(curNeedPropSkillDt.harvest);
  const from = { fromID: uId, from: fighterRules.hitSource };
  if (seconds) {
    const debuffNum = gameTool.rePropInfo('bleeding', prop, defines.bleedingRaito, propBonuses);
    plain.push({ ...from, debuffType: kind.bleeding, debuffNum, debuffTimeNum: seconds });
  }
  if (executePercent) plain.push({ ...from, debuffType: kind.harvest, debuffNum: executePercent, debuffTimeNum: 0 });
  return plain.length ? [...plain, ...deBuff] : deBuff;
}

/** A hit of an attack, without sound or stun unless they are given. */
export const createHit = (hitData: HitData, atkNum: number, more: Partial<HurtInfo> = {}): HurtInfo => ({
  ...hitData,
  atkNum,
  audioType: '',
  hurtType: hurtType.normal,
  ...more,
});
