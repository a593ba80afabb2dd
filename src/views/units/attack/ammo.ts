import { enums } from '../../../configs';
import type { HeroUnit } from '../hero/heroUnit';

const { gameMode, tipStr, topValueType, weaponType } = enums;

/**
 * First tier of the score ladder in which shots cost bullets. In lower tiers they are free, but the party must still
 * have enough bullets for one shot.
 */
const FIRST_TIER_WITH_COST = 3;

/*
 * The party shares its bullets, and shots use them up only in some modes. The cataclysm also limits the number of
 * bullets per run.
 */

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
 * If the party can't fire any of its guns, because it has too few bullets or has reached the limit of the run, everyone
 * switches to blades. If there are too few bullets only for this hero's gun, only he switches.
 */
export function takeBladeWithoutBullets(hero: HeroUnit): void {
  const { gd, lrWeaponInfo } = hero;
  const { mgr_game, netData } = gd;
  if (!usesBullets(hero)) return;
  if (netData.bullet < mgr_game.curMinBulletCost || isLimitReached(hero)) {
    // Despite its name, `bulletEnough` is the message for too few bullets.
    if (mgr_game.gameModeType !== gameMode.cataclysm) hero.showTip(tipStr.bulletEnough);
    gd.setWeapomAtkType(weaponType.melee);
  } else if (netData.bullet < lrWeaponInfo.cost) hero.chooseGunOrBlade();
}
