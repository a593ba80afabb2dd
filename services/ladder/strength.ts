import { otherTable } from '../../content/economy/other';
import { tables as gearTables } from '../../content/gear';
import { tables as heroTables } from '../../content/heroes';
import { tables as zombieTables } from '../../content/zombies';
import { lineupStrength } from '../../src/center/duelStrength';
import type { GD } from '../../src/center/GD';
import { GameTool } from '../../src/center/gameTool/GameTool';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import { TableMgr } from '../../src/libs/TableMgr';

/** Calculates strengths with the game's own rules, so that they include everything that has an effect in duels. */
const gameTool = new GameTool();
const mgr_table = new TableMgr();
const tables = [...gearTables, ...heroTables, ...zombieTables, otherTable];
mgr_table.add([{ name: 'gameCfg', json: Object.fromEntries(tables.map(({ key, rows }) => [key, rows])) }]);
const gd = { gameTool, mgr_table } as GD;
gameTool.bindGD(gd);

/** Unit of all strengths. It must not change, because the groups in the database contain strengths in this unit. */
const UNIT = 3.7;

/** Returns the strength of a team in duels, or 0 if it can't be read. */
export function strengthOf(data: string | PvpLineup): number {
  const team = gameTool.readUploadedTeam(data);
  return team ? lineupStrength(gd, team) / UNIT : 0;
}

/**
 * Determines how much strength matters. The results of duels are predictable: a team that is 20% stronger wins nine out
 * of ten.
 */
const STEEPNESS = 12;
/** Returns the probability that a team with the strength `one` beats a team with the strength `other`. */
export const oddsOf = (one: number, other: number): number => (one ? 1 / (1 + (other / one) ** STEEPNESS) : 0);
