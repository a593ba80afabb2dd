import { otherTable } from '../../content/economy/other';
import { tables as gearTables } from '../../content/gear';
import { tables as heroTables } from '../../content/heroes';
import { tables as zombieTables } from '../../content/zombies';
import type { GD } from '../../src/center/GD';
import { GameTool } from '../../src/center/gameTool/GameTool';
import type { PvpLineup, PvpRival } from '../../src/center/gameTool/lineups';
import { computeHeroStats, fighterStatSources } from '../../src/center/heroBuild';
import { defines } from '../../src/configs';
import { TableMgr } from '../../src/libs/TableMgr';

/** The game's own rules, so that everything counts here that counts in a duel. */
const gameTool = new GameTool();
const mgr_table = new TableMgr();
const tables = [...gearTables, ...heroTables, ...zombieTables, otherTable];
mgr_table.add([{ name: 'gameCfg', json: Object.fromEntries(tables.map(({ key, rows }) => [key, rows])) }]);
const gd = { gameTool, mgr_table } as GD;
gameTool.bindGD(gd);

/** What a shot counts beside a blow: guns are fired first, and reach everybody. */
const GUN_WEIGHT = 3;
/** By so much a pet makes its team stronger. */
const PET_FACTOR = 1.4;
/** Keeps the numbers as large as those that groups have stored. */
const UNIT = 3;

/** How strong a team is in duels; 0 for what can't be read. */
export function strengthOf(data: string | PvpLineup): number {
  const team = gameTool.readUploadedTeam(data);
  if (!team) return 0;
  gameTool.pvpRivalInfo = { data: team, roleTitle: 0 } as PvpRival;
  gameTool.initPvPAll();
  let attack = 0;
  let health = 0;
  for (const fighter of team.pvpPlayerInfoList) {
    const { stats, lrWeaponInfo } = computeHeroStats(gd, fighterStatSources(gd, fighter, 'rival'));
    attack += stats.atk1 + (lrWeaponInfo.id ? GUN_WEIGHT * stats.atk2 : 0);
    health += stats.hp * (1 + stats.def / defines.halvingDefence);
  }
  return (Math.sqrt(attack * health) * PET_FACTOR ** team.petList.length) / UNIT;
}

/** Duels seldom surprise: who is a fifth stronger wins nine of ten. */
const STEEPNESS = 12;
/** The odds of the first against the second. */
export const oddsOf = (one: number, other: number): number => (one ? 1 / (1 + (other / one) ** STEEPNESS) : 0);
