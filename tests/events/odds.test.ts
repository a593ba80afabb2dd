import { expect, it } from 'vitest';
import { wrongOdds } from '../../scripts/lib/eventOdds';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

/** `npx tsx scripts/odds.ts` draws a million. */
it('every event draws by the weights of its tables', () => {
  const gd = loadTables(new FakeDevice().hubBeforeInit());
  const wrong = Object.entries(wrongOdds(gd, 4000)).filter(([, texts]) => texts.length);
  expect(Object.fromEntries(wrong)).toEqual({});
});
