import { shootFilm, type FilmOptions } from '.';

/** Each mode on a day on which people play it, and who wouldn't fall over at once there. */
export const FIGHTS = {
  challenge: 40,
  endLessDef: 40,
  hard: 60,
  cataclysm: 60,
  brokenBridge: 110,
  bossTest: 60,
  newYearBossTest: 60,
  rank: 40,
} as const;
export type FightName = keyof typeof FIGHTS;

/** What somebody sees who stands there and shoots: the first seconds, and the thick of it. */
export async function shootSortie(name: FightName, options: FilmOptions, end = ''): Promise<void> {
  await shootFilm({ save: 'rich', day: FIGHTS[name], ...options }, async (film) => {
    await film.play(0, `(await import('/scripts/lib/shots/sortie.ts')).showSortie(film.gd, '${name}')`);
    await film.play(1, `await film.until(() => film.gd.mgr_game.playerTs && !film.gd.mgr_game.isPause, 600_000)`);
    for (const [i, seconds] of [3, 12, 15].entries()) {
      await film.play(seconds);
      await film.shot(`${name}-${i + 1}${end}`);
    }
  });
}
