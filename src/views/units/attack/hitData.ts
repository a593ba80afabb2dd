import type { SkillNumbers, DebuffInfo, HurtInfo } from '../../../libs/payloads';
import { defines, enums } from '../../../configs';
import type { Point } from '../../../engine';
import type { HeroUnit } from '../hero/heroUnit';

const { debuffType: kind, hurtType } = enums;

/** Data that is the same for all hits of an attack. */
export interface HitData {
  fromID: string;
  from: HurtInfo['from'];
  level: number;
  isCrit: boolean;
  isNoMiss: boolean;
  killAddHp?: SkillNumbers;
  /** Health and attack of the zombie that was summoned with this attack. The targets ignore this value. */
  canCallMon?: readonly number[];
  suckBloodRatio?: number;
  /** Whether the attacker is blinded and can miss. */
  isBlind: boolean;
  /** The attacker's `bodyPos`. Shots check for walls between this point and their target. */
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

/**
 * Returns all debuffs of an ordinary strike or bullet: those in `deBuff`, plus bleeding and `harvest`, which kills
 * zombies with little health left.
 */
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

/** Creates a hit. By default, it has no sound and doesn't stun. */
export const createHit = (hitData: HitData, atkNum: number, more: Partial<HurtInfo> = {}): HurtInfo => ({
  ...hitData,
  atkNum,
  audioType: '',
  hurtType: hurtType.normal,
  ...more,
});
