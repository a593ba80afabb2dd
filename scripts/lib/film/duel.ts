import { shootFilm, type FilmOptions } from '.';

/** What somebody sees who watches a duel: the shots, the turn to blades, the scrum, and the result. */
export async function shootDuel(options: FilmOptions, end = ''): Promise<void> {
  await shootFilm({ save: 'rich', day: 40, ...options }, async (film) => {
    const until = (test: string, seconds: number): Promise<void> =>
      film.play(seconds, `await film.until(() => ${test}, 600_000)`);
    await film.play(0, `(await import('/scripts/lib/shots/duel.ts')).showDuel(film.gd)`);
    await until('film.gd.mgr_game.pvpIsInit', 3);
    await film.shot(`duel-guns${end}`);
    await until('film.gd.mgr_game.pvpIsChangeWeapon', 0.6);
    await film.shot(`duel-turn${end}`);
    await film.play(2.5);
    await film.shot(`duel-blades${end}`);
    await until(`film.find('layer_dayEnd2')`, 1.5);
    await film.shot(`duel-end${end}`);
  });
}
