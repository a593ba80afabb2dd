import { otherTable } from '../../content/economy/other';
import { tables as gearTables } from '../../content/gear';
import { tables as heroTables } from '../../content/heroes';
import { tables as zombieTables } from '../../content/zombies';
import { lineupStrength } from '../../src/center/duelStrength';
import type { GD } from '../../src/center/GD';
import { GameTool } from '../../src/center/gameTool/GameTool';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import { TableMgr } from '../../src/libs/TableMgr';

/** The game's own rules, so that everything counts here that counts in a duel. */
const gameTool = new GameTool();
const mgr_table = new TableMgr();
const tables = [...gearTables, ...heroTables, ...zombieTables, otherTable];
mgr_table.add([{ name: 'gameCfg', json: Object.fromEntries(tables.map(({ key, rows }) => [key, rows])) }]);
const gd = { gameTool, mgr_table } as GD;
gameTool.bindGD(gd);

/** Keeps the numbers as large as those that groups have stored. */
const UNIT = 3.7;

/** How strong a team is in duels; 0 for what can't be read. */
export function strengthOf(data: string | PvpLineup): number {
  const team = gameTool.readUploadedTeam(data);
  return team ? lineupStrength(gd, team) / UNIT : 0;
}

/** Duels seldom surprise: who is a fifth stronger wins nine of ten. */
const STEEPNESS = 12;
/** The odds of the first against the second. */
export const oddsOf = (one: number, other: number): number => (one ? 1 / (1 + (other / one) ** STEEPNESS) : 0);
