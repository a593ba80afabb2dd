import { withGamePage, type GamePageOptions } from '../game-page';

/**
 * Takes four screenshots of a duel: the fight with guns, the change to blades, the fight with blades, and the result.
 */
export async function takeDuelScreenshots(options: GamePageOptions, suffix = ''): Promise<void> {
  await withGamePage({ save: 'rich', day: 40, ...options }, async (gamePage) => {
    const until = (test: string, secondsAfter: number): Promise<void> =>
      gamePage.play(secondsAfter, `await game.until(() => ${test}, 600_000)`);
    await gamePage.play(0, `(await import('/scripts/lib/shots/duel.ts')).showDuel(game.gd)`);
    await until('game.gd.mgr_game.pvpIsInit', 3);
    await gamePage.shot(`duel-guns${suffix}`);
    await until('game.gd.mgr_game.pvpIsChangeWeapon', 0.6);
    await gamePage.shot(`duel-turn${suffix}`);
    await gamePage.play(2.5);
    await gamePage.shot(`duel-blades${suffix}`);
    await until(`game.find('layer_dayEnd2')`, 1.5);
    await gamePage.shot(`duel-end${suffix}`);
  });
}
