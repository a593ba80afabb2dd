import { enums } from '../../../configs';
import type { HeroUnit } from '../hero/heroUnit';

const { gameMode, tipStr, topValueType, weaponType } = enums;

/** On the score ladder the first two tiers pay no bullets, but need enough of them for a shot. */
const FIRST_TIER_WITH_COST = 3;

/* Bullets belong to the whole party. Some modes count them, and the cataclysm also limits how many may be used. */

const isLimitReached = ({ gd: { mgr_game } }: HeroUnit): boolean =>
  mgr_game.gameModeType === gameMode.cataclysm && mgr_game.curResUseNum[1] >= mgr_game.resLimitList[1];

const usesBullets = ({ fighterRules, gd }: HeroUnit): boolean =>
  fighterRules.usesBulletsIn.includes(gd.mgr_game.gameModeType);

export const hasBullets = (hero: HeroUnit): boolean =>
  !usesBullets(hero) || (hero.gd.netData.bullet >= hero.lrWeaponInfo.cost && !isLimitReached(hero));

export function spendBullets(hero: HeroUnit): void {
  const { gd, lrWeaponInfo, curNeedAllSkillDt } = hero;
  const { mgr_game, gameTool, netData } = gd;
  if (!usesBullets(hero)) return;
  const isFree = mgr_game.gameModeType === gameMode.rank && netData.rankModeDt.curPart < FIRST_TIER_WITH_COST;
  const saved = gameTool.getCommonNeedBySkill(curNeedAllSkillDt.subBullet);
  const price = isFree ? 0 : Math.max(lrWeaponInfo.cost - saved, 0);
  gd.costTopValue(price, topValueType.bullet);
  if (mgr_game.gameModeType === gameMode.cataclysm) mgr_game.addUseResNum(0, price);
}

/**
 * When bullets run out for every gun, the whole party takes its blades; when only this gun costs too many, only its
 * hero does.
 */
export function takeBladeWithoutBullets(hero: HeroUnit): void {
  const { gd, lrWeaponInfo } = hero;
  const { mgr_game, netData } = gd;
  if (!usesBullets(hero)) return;
  if (netData.bullet < mgr_game.curMinBulletCost || isLimitReached(hero)) {
    // The text says that there are too few.
    if (mgr_game.gameModeType !== gameMode.cataclysm) hero.showTip(tipStr.bulletEnough);
    gd.setWeapomAtkType(weaponType.melee);
  } else if (netData.bullet < lrWeaponInfo.cost) hero.chooseGunOrBlade();
}
