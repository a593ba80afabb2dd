/*
 * Runs `wrongOdds` on freshly loaded tables and keeps only the events with complaints, so that a
 * failure prints their names and texts.
 */
import { expect, it } from 'vitest';
import { wrongOdds } from '../../scripts/lib/eventOdds';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

/** For a million draws, run `npx tsx scripts/odds.ts`. */
it('the draws of every event follow the weights in its tables', () => {
  const gd = loadTables(new FakeDevice().hubBeforeInit());
  const wrong = Object.entries(wrongOdds(gd, 4000)).filter(([, texts]) => texts.length);
  expect(Object.fromEntries(wrong)).toEqual({});
});
