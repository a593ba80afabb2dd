import { seasonAt, seasonStart } from '../../services/calendar';
import { createServices } from '../../services';
import { nextRankToFightFor } from '../../src/center/actions/duels';
import type { LadderState } from '../../src/center/hub/ladders';
import { DUEL_MODES } from '../../src/center/ladders/duelModes';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import type { TestArena } from '../duel/arena';
import { Player } from '../services/player';

const DAY = 86_400_000;
const FIRST_SEASON = 40;
/** The time at which the player fights, as a fraction of the day. */
const EVENING = 0.8;
const TRIES = 15;
/** Number of consecutive defeats after which the player stops for the day. */
const MAX_DEFEATS = 3;

export interface SeasonLog {
  duels: number;
  won: number;
  /** Number of evenings with at most one duel. */
  idleDays: number;
  /** The player's rank after each evening. */
  ranks: number[];
}

/**
 * Climbs the arena's ladder for the given number of days, and fights real duels every evening. `teamOn` returns the
 * player's team for a day, counted from 0.
 */
export async function climb(arena: TestArena, days: number, teamOn: (date: number) => PvpLineup): Promise<SeasonLog[]> {
  const start = seasonStart(FIRST_SEASON);
  let now = start;
  const services = createServices({ now: () => now });
  const me = new Player(services);
  await me.logIn('somebody who climbs');
  const profile = { nickname: '阿守', headicon: 1, avatar_frame: 1, role_title: 0, role_skin_id: 0 };
  const ladder = async (): Promise<LadderState> =>
    (await (await services.handle('/api/getUserCompetitionDetail', { headers: me.headers })).json()).data;
  const report = async (target: number, rank: number, more: object): Promise<number> =>
    (
      await me.call<{ id: number }>('/api/reportChallengeData', {
        id: 0,
        target,
        target_rank: rank,
        type: 0,
        result: 0,
        ...more,
      })
    ).data?.id;

  const logs: Record<number, SeasonLog> = {};
  for (let date = 0; date < days; date++) {
    now = start + (date + EVENING) * DAY;
    const season = seasonAt(now);
    const team = teamOn(date);
    const { code } = await me.call('/api/reportLineUpData', { ...profile, data: JSON.stringify(team) });
    // The upload is refused between two seasons.
    if (code) continue;
    const log = (logs[season.number] ??= { duels: 0, won: 0, idleDays: 0, ranks: [] });
    let defeats = 0;
    let fought = 0;
    let own = 0;
    for (; ; fought++) {
      const state = await ladder();
      own = state.userRank!.rank;
      if (own === 1 || defeats === MAX_DEFEATS || fought === TRIES) break;
      // After each defeat, the player tries a rival closer to his own rank.
      const rank = Math.min(nextRankToFightFor(arena.gd, DUEL_MODES.duels, state) + defeats, own - 1);
      const rival = state.rankList[rank - 1];
      const id = await report(rival.userId, rank, {});
      const { isWon, seconds } = await arena.fight(team, JSON.parse(rival.data) as PvpLineup, date * TRIES + fought);
      now += 1000 * seconds;
      await report(rival.userId, rank, { id, type: 1, result: Number(isWon) });
      defeats = isWon ? 0 : defeats + 1;
      if (isWon) log.won++;
    }
    log.duels += fought;
    if (fought <= 1) log.idleDays++;
    log.ranks.push(own);
  }
  return Object.values(logs);
}
