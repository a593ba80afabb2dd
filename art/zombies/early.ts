/** Whoever is met in the first chapter shares pages with nobody who comes later: a newcomer's phone fetches no others. */
import { CHAPTERS } from '../../content/curve';
import { introduced } from '../../content/levels/crew';
import { CAST } from '../../content/zombies';

const [, END] = CHAPTERS[0];
const isEarly = (id: number): boolean => CAST[id].chapter === 1 || (introduced.get(id) ?? Infinity) <= END;

export const pageOf = (name: string, id: number): string => (isEarly(id) ? name : `${name}-later`);
