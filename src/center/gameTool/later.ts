import { toolPart } from './part';

/**
 * What is worked out again after a change, and red dots, that nobody has written yet. Whoever writes one takes its name
 * out of this file.
 */
const nothing = <Name extends string>(...names: Name[]): Record<Name, () => void> =>
  Object.fromEntries(names.map((name) => [name, () => {}])) as Record<Name, () => void>;

export const later = toolPart({
  ...nothing(
    'upDateAllCanUpLevelEquipRole',
    'changeMinLevelRole',
    'isHaveSpecialFundRed_point',
    'isHaveRoleCanUpLevel',
    'isHaveRoleCanbreak',
    'isHaveRoleCanUpStar',
    'isHaveRoleTitleRed',
    'isHaveRed_task',
    'isHaveRed_celebration',
    'isHaveTurnTableRed',
    'isHaveSnakeGiftRed',
    'isHaveGrowthFundRed_point',
    'isHaveDiscountRed_point',
    'isHaveOpenBoxTwoRed',
    'isHaveOpenBlindBoxRed',
    'isHaveCardPassRed',
    'isHaveRoleBreakPassRed',
    'isHaveMaterialPassRed',
    'isHavePropPassRed',
    'isHaveNewYearBossRed',
    'upDateCarnivalRedPoint',
  ),
});
