import { enums } from '../../configs';
import type { GD } from '../GD';
import type { PvpLineup, PvpRival } from '../gameTool/lineups';
import type { RunRefusal } from './cost';
import { startRun } from './start';

const { gameMode } = enums;

/** Starts a duel between two uploaded teams. Later changes to the player's team count only after the next upload. */
export function startDuel(
  gd: GD,
  own: PvpLineup,
  rival: PvpRival,
  mode: typeof gameMode.pvp | typeof gameMode.newPlayerPvp = gameMode.pvp,
): { ok: true } | RunRefusal {
  gd.gameTool.pvpOwnInfo = own;
  gd.gameTool.pvpRivalInfo = rival;
  return startRun(gd, mode);
}
