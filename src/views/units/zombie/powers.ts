/*
 * Looks up a zombie's power from its table row and rolls chances given as fractions of 1.
 */
import type { MonsterRow } from '../../../../content/zombies/monsters';
import { zombiePower, type ZombiePower } from '../../../configs';
import { env } from '../../../engine';

/**
 * Needs only `powerType`, so a table row and a zombie's level-adjusted copy both work.
 */
export const abilityOf = ({ powerType }: Pick<MonsterRow, 'powerType'>): ZombiePower => zombiePower(powerType);

/** Chances of zombies are shares. */
export const succeeds = (chance: number): boolean => env.random() <= chance;
