import { sides, type Side } from './foes';

const ourEvents = {
  shield: 'addShieldByFriend',
  petBuff: 'upDatePetSkillBuff',
  // A pet tells its hero that it can attack with him, by which skill
  petAttackSkill: 'addPetAtkSkill',
  petQuillSkill: 'addPetSpecialAtkSkill',
  petSandSkill: 'addPetSandAtkSkill',
  // He tells it to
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

/** The events that a side hears. The rival in a duel has his own. */
export const SIDE_EVENTS: Readonly<Record<Side, typeof ourEvents | typeof rivalEvents>> = {
  [sides.player]: ourEvents,
  [sides.playerInDuel]: ourEvents,
  [sides.rival]: rivalEvents,
};

/** A side's fields in `mgr_game`. */
export const SIDE_FIELDS: Readonly<Record<Side, typeof ourFields | typeof rivalFields>> = {
  [sides.player]: ourFields,
  [sides.playerInDuel]: ourFields,
  [sides.rival]: rivalFields,
};
