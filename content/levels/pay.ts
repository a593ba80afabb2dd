/** What a won day and an opened chest bring. */
import { goldOf } from '../economy/budget';
import { round, stock } from '../economy/items';
import type { Day } from './story';

/** The first days are paid well: somebody who has just arrived has nothing. */
const welcome = (day: number): number => 1 + 3 * Math.exp(-(day - 1) / 4);

export function dayReward({ day, beat, closes }: Day): string[] {
  const good = beat === 'boss' ? 3 : closes ? 2 : 1;
  return stock({
    gold: round(goldOf('day', day) * good * welcome(day)),
    bullet: round((40 + day / 3) * welcome(day)),
    // Food after a hard day, wood and screws after a quiet one.
    ...(['calm', 'rest', 'rooms'].includes(beat)
      ? { material: round((15 + day / 4) * good) }
      : { food: round((12 + day / 12) * good) }),
    ...(good > 1 && { gem: beat === 'boss' ? 50 : 20 }),
  });
}

/** Chests pay gems and something to draw with. */
export function chest({ chapter, act }: Day): string[] {
  const gem = 100 + 10 * (chapter - 1);
  const draw = [{ purpleKey: 2 }, { phone: 2 }, { goldKey: 2, phone: 1 }][act];
  return stock({ gem: act === 2 ? gem * 2 : gem, ...draw });
}
