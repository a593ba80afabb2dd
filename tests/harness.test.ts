/*
 * Boots the game headless, waits for a toast to appear and vanish, then checks that a manual step
 * moves the clock on and that the weapon table is filled.
 */
import { describe, expect, it } from 'vitest';
import { boot } from '../headless/harness';

describe('the harness', () => {
  it('starts the game, shows a toast and advances the clock', async () => {
    const game = await boot();
    const from = game.now;
    game.gd.mgr_res.showTip('食物不足');
    await game.until(() => game.texts().includes('食物不足'));
    await game.until(() => !game.texts().includes('食物不足'));
    game.step(2);
    expect(game.now - from).toBeGreaterThan(2000);
    expect(Object.keys(game.gd.mgr_table.getT_weaponConfig()).length).toBeGreaterThan(80);
  });
});
