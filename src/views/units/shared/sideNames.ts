import { sides, type Side } from './foes';

const ourEvents = {
  shield: 'addShieldByFriend',
  petBuff: 'upDatePetSkillBuff',
  // Pets announce their attack skills to the hero
  petAttackSkill: 'addPetAtkSkill',
  petQuillSkill: 'addPetSpecialAtkSkill',
  petSandSkill: 'addPetSandAtkSkill',
  // The hero orders pets to attack
  orderAttack: 'useSkillToAtk',
  orderQuills: 'useSpecialSkillToAtk',
  orderSandThrow: 'usePetToATK',
} as const;

const rivalEvents = {
  shield: 'addShieldByPvpEnemy',
  petBuff: 'upDatePetSkillBuffPvP',
  petAttackSkill: 'addPetAtkSkillPvP',
  petQuillSkill: 'addPetSpecialAtkSkillPvP',
  petSandSkill: 'addPetSandAtkSkillPvP',
  orderAttack: 'useSkillToAtkPvP',
  orderQuills: 'useSpecialSkillToAtkPvP',
  orderSandThrow: 'usePetToATKPvp',
} as const;

const ourFields = {
  attacksSinceQuills: 'gamePlayerCurAtkNum',
  bandageSkills: 'useBandage',
  bandageBonus: 'useBandageRefine',
  bombFactor: 'roleSkillDt1',
  revivals: 'propFirstAidNum',
} as const;

const rivalFields = {
  attacksSinceQuills: 'gamePvpEnemyCurAtkNum',
  bandageSkills: 'useBandagePvP',
  bandageBonus: 'useBandageRefinePvP',
  bombFactor: 'rolePvPSkillDt1',
  revivals: 'propPvPFirstAidNum',
} as const;

/** Names of the events for each side. The rival in a duel has separate events. */
export const SIDE_EVENTS: Readonly<Record<Side, typeof ourEvents | typeof rivalEvents>> = {
  [sides.player]: ourEvents,
  [sides.playerInDuel]: ourEvents,
  [sides.rival]: rivalEvents,
};

/** Names of each side's fields in `mgr_game`. */
export const SIDE_FIELDS: Readonly<Record<Side, typeof ourFields | typeof rivalFields>> = {
  [sides.player]: ourFields,
  [sides.playerInDuel]: ourFields,
  [sides.rival]: rivalFields,
};
