/**
 * Checks that the arena's ladder is worth climbing, by simulating a player who fights every evening of a season.
 * `PLAYER=usual-1-5` runs three seasons with the teams of a simulated player, and prints the results. Create these
 * teams with `SORTIES=5 npm run playtest -- --days 260 --seed 1`.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { botTeam } from '../../services/ladder/bots';
import type { DatedLineup } from '../../scripts/lib/playtest/arena';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import { TestArena } from '../duel/arena';
import { climb } from './ladderSeasons';

const { PLAYER } = process.env;
const SEASON = 14;
const PAUSE = 2;
const THREE_SEASONS = 3 * SEASON + 2 * PAUSE;

/**
 * Returns a function that finds the simulated player's team for a date. Date 0 is the day on which he first uploaded a
 * team. On days without an upload, his previous team is used.
 */
function simulatedTeams(player: string): (date: number) => PvpLineup {
  const lines = readFileSync(`generated/cache/mornings/lineups-${player}.jsonl`, 'utf8').trim().split('\n');
  const lineups = lines.map((line) => JSON.parse(line) as DatedLineup);
  const first = lineups[0].date;
  const dates = lineups.at(-1)!.date - first + 1;
  if (dates < THREE_SEASONS)
    throw new Error(`${player} has teams for ${dates} days, but three seasons take ${THREE_SEASONS}`);
  return (date) => JSON.parse(lineups.filter((one) => one.date <= first + date).at(-1)!.data) as PvpLineup;
}

it("there are rivals to fight on most evenings of a season, and the player can't reach the top in the first week", async () => {
  const arena = await TestArena.open();
  arena.game.frameTime = 1 / 30;
  const seasons = PLAYER
    ? await climb(arena, THREE_SEASONS, simulatedTeams(PLAYER))
    : await climb(arena, SEASON, (date) => botTeam(3, 21 + 2 * date));
  if (PLAYER) console.log(seasons.map((season) => JSON.stringify(season)).join('\n'));
  for (const { duels, won, idleDays, ranks } of seasons) {
    expect(duels).toBeGreaterThanOrEqual(55);
    expect(duels).toBeLessThanOrEqual(130);
    expect(won / duels).toBeGreaterThan(0.35);
    expect(won / duels).toBeLessThan(0.6);
    expect(idleDays).toBeLessThanOrEqual(3);
    expect(ranks.slice(0, 7)).not.toContain(1);
    expect(Math.min(...ranks)).toBeLessThanOrEqual(10);
  }
});
