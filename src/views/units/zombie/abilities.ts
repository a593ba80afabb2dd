import type { MonsterRow } from '../../../../content/zombies/monsters';
import { zombieAbility, type ZombieAbility } from '../../../configs';
import { env } from '../../../engine';

export const abilityOf = ({ powerType }: Pick<MonsterRow, 'powerType'>): ZombieAbility => zombieAbility(powerType);

/** Chances of zombies are shares. */
export const succeeds = (chance: number): boolean => env.random() <= chance;
