import type { PetSkillRow } from '../../../../content/heroes/pets';
import { sides } from '../shared/foes';
import type { pre_pet } from './pre_pet';

/*
 * Activates a pet's skills when it enters the field. Each event has two names, one for the player's side and one for
 * the rival in a duel.
 */

const BANDAGE = 2;

/**
 * The stat that each skill improves: 0 attack, 1 speed, 2 critical damage, 3 health. The buffs are applied after
 * `BUFF_DELAY` seconds, when all units have entered the field.
 */
const BUFFS: Partial<Record<number, number>> = { 3: 0, 5: 1, 7: 2, 9: 3, 10: 2 };
const BUFF_DELAY = 0.5;

/**
 * Events for attack skills, by skill id. The pet uses `tell` to announce its skill to its owner, and the owner uses
 * `order` to order an attack. The second name of each pair is for the rival in a duel.
 */
const ATTACKS = {
  4: { tell: ['addPetAtkSkill', 'addPetAtkSkillPvP'], order: ['useSkillToAtk', 'useSkillToAtkPvP'] },
  6: { tell: ['addPetAtkSkill', 'addPetAtkSkillPvP'], order: ['useSkillToAtk', 'useSkillToAtkPvP'] },
  8: {
    tell: ['addPetSpecialAtkSkill', 'addPetSpecialAtkSkillPvP'],
    order: ['useSpecialSkillToAtk', 'useSpecialSkillToAtkPvP'],
  },
  11: { tell: ['addPetSandAtkSkill', 'addPetSandAtkSkillPvP'], order: ['usePetToATK', 'usePetToATKPvp'] },
} as const;

const sideIndexOf = (pet: pre_pet): 0 | 1 => (pet.isType === sides.rival ? 1 : 0);

export const orderEventOf = (pet: pre_pet, { id }: Readonly<PetSkillRow>) =>
  ATTACKS[id as keyof typeof ATTACKS].order[sideIndexOf(pet)];

/** Activates all skills of a pet. Returns its last attack skill, or null if it has none. */
export function activateSkills(pet: pre_pet, skills: readonly number[]): Readonly<PetSkillRow> | null {
  const rows = pet.gd.mgr_table.getT_petSkillConfig();
  const sideIndex = sideIndexOf(pet);
  let attack: Readonly<PetSkillRow> | null = null;
  for (const skill of skills) {
    const row = rows[skill];
    const { p1 = 0, p3 = [] } = row;
    const buff = BUFFS[skill];
    const attackEvents = ATTACKS[skill as keyof typeof ATTACKS]?.tell;
    if (skill === BANDAGE) carryBandages(pet, p1);
    if (buff !== undefined) {
      pet.scheduleOnce(() => {
        pet.emit(sideIndex ? 'upDatePetSkillBuffPvP' : 'upDatePetSkillBuff', [buff, p1]);
      }, BUFF_DELAY);
    }
    if (attackEvents) {
      pet.emit(attackEvents[sideIndex], p3);
      attack = row;
    }
  }
  return attack;
}

function carryBandages(pet: pre_pet, count: number): void {
  const { mgr_game } = pet.gd;
  if (pet.isType === sides.rival) {
    mgr_game.setPvPBandageSkillList(BANDAGE, count);
    return;
  }
  mgr_game.setBandageSkillList(BANDAGE, count);
  pet.emit('onSetBandageSkill', true);
}
