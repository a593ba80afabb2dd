import type { PetSkillRow } from '../../../../content/heroes/pets';
import { owner } from '../shared/foes';
import type { pre_pet } from './pre_pet';

/* What a pet's skills do when it comes along. Each event has a twin for the rival's side of a duel. */

/** By the kind of pet: what its owner calls when he attacks. */
export const ORDERS = [
  ['useSkillToAtk', 'useSkillToAtkPvP'],
  ['useSkillToAtk', 'useSkillToAtkPvP'],
  ['useSkillToAtk', 'useSkillToAtkPvP'],
  ['useSpecialSkillToAtk', 'useSpecialSkillToAtkPvP'],
  ['usePetToATK', 'usePetToATKPvp'],
] as const;

const BANDAGE = 2;

/** What it makes its side better at: 0 attack, 1 pace, 2 critical hits, 3 health. Felt once everybody stands there. */
const BUFFS: Partial<Record<number, number>> = { 3: 0, 5: 1, 7: 2, 9: 3, 10: 2 };
const BUFF_DELAY = 0.5;

/** Attacks, and how their owner learns when to call for them. */
const ATTACKS = {
  4: ['addPetAtkSkill', 'addPetAtkSkillPvP'],
  6: ['addPetAtkSkill', 'addPetAtkSkillPvP'],
  8: ['addPetSpecialAtkSkill', 'addPetSpecialAtkSkillPvP'],
  11: ['addPetSandAtkSkill', 'addPetSandAtkSkillPvP'],
} as const;

/** Returns the skill with which it attacks: the last of several. */
export function bringSkills(pet: pre_pet, skills: readonly number[]): Readonly<PetSkillRow> | null {
  const rows = pet.gd.mgr_table.getT_petSkillConfig();
  const twin = pet.isType === owner.rival ? 1 : 0;
  let attack: Readonly<PetSkillRow> | null = null;
  for (const skill of skills) {
    const row = rows[skill];
    const { p1 = 0, p3 = [] } = row;
    const buff = BUFFS[skill];
    const order = ATTACKS[skill as keyof typeof ATTACKS];
    if (skill === BANDAGE) carryBandages(pet, p1);
    if (buff !== undefined) {
      pet.scheduleOnce(() => {
        pet.emit(twin ? 'upDatePetSkillBuffPvP' : 'upDatePetSkillBuff', [buff, p1]);
      }, BUFF_DELAY);
    }
    if (order) {
      pet.emit(order[twin], p3);
      attack = row;
    }
  }
  return attack;
}

function carryBandages(pet: pre_pet, count: number): void {
  const { mgr_game } = pet.gd;
  if (pet.isType === owner.rival) {
    mgr_game.setPvPBandageSkillList(BANDAGE, count);
    return;
  }
  mgr_game.setBandageSkillList(BANDAGE, count);
  pet.emit('onSetBandageSkill', true);
}
