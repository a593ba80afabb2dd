import type { MonsterRow } from '../../../../content/zombies/monsters';
import { zombieAbility, type ZombieAbility } from '../../../configs';
import { env } from '../../../engine';

export const abilityOf = ({ powerType }: Pick<MonsterRow, 'powerType'>): ZombieAbility => zombieAbility(powerType);

/** Returns true with this probability, which is between 0 and 1. */
export const succeeds = (chance: number): boolean => env.random() <= chance;
