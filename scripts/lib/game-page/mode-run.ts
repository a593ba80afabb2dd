import { withGamePage, type GamePageOptions } from '../game-page';

/** The day to which the sample save is set for each mode. The saved team is strong enough for the mode on that day. */
export const MODE_DAYS = {
  challenge: 40,
  endLessDef: 40,
  hard: 60,
  cataclysm: 60,
  brokenBridge: 110,
  bossTest: 60,
  newYearBossTest: 60,
  rank: 40,
} as const;
export type ScreenshotMode = keyof typeof MODE_DAYS;

/** Takes three screenshots of a run in a side mode, after 3, 15 and 30 seconds. */
export async function takeRunScreenshots(name: ScreenshotMode, options: GamePageOptions, suffix = ''): Promise<void> {
  await withGamePage({ save: 'rich', day: MODE_DAYS[name], ...options }, async (gamePage) => {
    await gamePage.play(0, `(await import('/scripts/lib/shots/mode-run.ts')).showModeRun(game.gd, '${name}')`);
    await gamePage.play(1, `await game.until(() => game.gd.mgr_game.playerTs && !game.gd.mgr_game.isPause, 600_000)`);
    for (const [i, seconds] of [3, 12, 15].entries()) {
      await gamePage.play(seconds);
      await gamePage.shot(`${name}-${i + 1}${suffix}`);
    }
  });
}
