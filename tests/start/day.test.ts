/*
 * Runs the sample save through a complete start, so that a save or account entry which the game
 * can't read shows up here.
 */
import { expect, it } from 'vitest';
import { sampleSave, withAccount } from '../../scripts/lib/day/storage';
import { LaunchedGame } from './launch';

it('`npm run day` opens the game with its sample save', async () => {
  const now = Date.parse('2026-03-02T12:00+08:00');
  const storage = withAccount(await sampleSave(now), 'the key of an account');
  const game = await new LaunchedGame({ now, storage: new Map(storage) }).enter();
  expect(game.gd.netData.surviveDay).toBe(60);
});
