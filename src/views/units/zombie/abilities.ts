import type { MonsterRow } from '../../../../content/zombies/monsters';
import { zombieAbility, type ZombieAbility } from '../../../configs';
import { env } from '../../../engine';

export const abilityOf = ({ powerType }: Pick<MonsterRow, 'powerType'>): ZombieAbility => zombieAbility(powerType);

/** Rolls a chance from 0 to 1, as the tables of zombies have them. */
export const succeeds = (chance: number): boolean => env.random() <= chance;
