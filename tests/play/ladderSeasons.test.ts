/**
 * Whether the arena's ladder is worth climbing: somebody fights every duel of a season. `DAYS=42` plays three and prints
 * them, `PACE=5` lets him grow by so many game days a date, `SEED=2` is somebody else.
 */
import { expect, it } from 'vitest';
import { botTeam } from '../../services/ladder/bots';
import { TestArena } from '../duel/arena';
import { climb } from './ladderSeasons';

const { DAYS = '14', PACE = '2', SEED = '1' } = process.env;
const FIRST_GAME_DAY = 21;

it('there is somebody to fight on most evenings of a season, and the top is out of reach for a week', async () => {
  const arena = await TestArena.open();
  arena.game.frameTime = 1 / 30;
  // Between two seasons are two days.
  const days = Number(DAYS) + 2 * Math.floor((Number(DAYS) - 1) / 14);
  const seasons = await climb(arena, days, (date) =>
    botTeam(2 * Number(SEED) + 1, FIRST_GAME_DAY + date * Number(PACE)),
  );
  if (process.env.DAYS) console.log(seasons.map((season) => JSON.stringify(season)).join('\n'));
  for (const { duels, won, idleDays, ranks } of seasons) {
    expect(duels).toBeGreaterThan(3 * ranks.length);
    expect(won / duels).toBeGreaterThan(0.25);
    expect(idleDays).toBeLessThanOrEqual(5);
    expect(ranks.slice(0, 4)).not.toContain(1);
    expect(Math.min(...ranks)).toBeLessThanOrEqual(10);
  }
});
