/**
 * Selects the atlas of a zombie. Zombies of the first chapter have their own atlases, so that new players load less.
 */
import { CHAPTER_DAYS } from '../../content/curve';
import { firstDayOf } from '../../content/levels/spawn-sets';
import { ZOMBIES } from '../../content/zombies';

const [, CHAPTER_END] = CHAPTER_DAYS[0];
const isEarly = (id: number): boolean => ZOMBIES[id].chapter === 1 || (firstDayOf.get(id) ?? Infinity) <= CHAPTER_END;

export const atlasOf = (name: string, id: number): string => (isEarly(id) ? name : `${name}-later`);
