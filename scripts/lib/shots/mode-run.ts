import type { GD } from '../../../src/center/GD';
import { startRun } from '../../../src/center/sorties/start';
import { enums, type GameMode } from '../../../src/configs';
import { fillTeam, nextLevel } from '../playtest/modeTeams';
import { makeModePlayable } from '../playtest/tactics';

/**
 * Starts a run of a side mode with the best team. `from` is the number of levels or waves that the player has already
 * won.
 */
export function showModeRun(gd: GD, name: keyof typeof enums.gameMode, from = 0): void {
  const mode = enums.gameMode[name] as GameMode;
  makeModePlayable(gd, mode);
  fillTeam(gd, mode);
  gd.netData.gameModeEndLessDt.maxRecordNum = from;
  gd.netData.gameModeCataclysmDt.curLevelId = from;
  const started = startRun(gd, mode, nextLevel(gd, mode) ?? 0);
  if (!started.ok) throw new Error(started.why);
}
