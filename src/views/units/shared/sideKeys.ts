import { owner, type Owner } from './foes';

/** The events of a side, and its fields in `mgr_game`. */
const ours = {
  shield: 'addShieldByFriend',
  // Its pets: what they bring, and what they are told to do
  petBuff: 'upDatePetSkillBuff',
  petAttack: 'addPetAtkSkill',
  petSpecial: 'addPetSpecialAtkSkill',
  petSand: 'addPetSandAtkSkill',
  orderAttack: 'useSkillToAtk',
  orderSpecial: 'useSpecialSkillToAtk',
  orderSandThrow: 'usePetToATK',
  // Fields of the running game
  attacks: 'gamePlayerCurAtkNum',
  bandageSkills: 'useBandage',
  bandageBonus: 'useBandageRefine',
  bombFactor: 'roleSkillDt1',
  bombs: 'roleSkillDt2',
  firstAid: 'propFirstAidNum',
} as const;

const rivals = {
  shield: 'addShieldByPvpEnemy',
  petBuff: 'upDatePetSkillBuffPvP',
  petAttack: 'addPetAtkSkillPvP',
  petSpecial: 'addPetSpecialAtkSkillPvP',
  petSand: 'addPetSandAtkSkillPvP',
  orderAttack: 'useSkillToAtkPvP',
  orderSpecial: 'useSpecialSkillToAtkPvP',
  orderSandThrow: 'usePetToATKPvp',
  attacks: 'gamePvpEnemyCurAtkNum',
  bandageSkills: 'useBandagePvP',
  bandageBonus: 'useBandageRefinePvP',
  bombFactor: 'rolePvPSkillDt1',
  bombs: 'rolePvPSkillDt2',
  firstAid: 'propPvPFirstAidNum',
} as const;

export type SideKeys = typeof ours | typeof rivals;

/** The rival in a duel has his own events and fields. */
export const SIDE_KEYS: Readonly<Record<Owner, SideKeys>> = {
  [owner.player]: ours,
  [owner.playerInDuel]: ours,
  [owner.rival]: rivals,
};
