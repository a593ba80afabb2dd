import { tables as economy } from '../../content/economy';
import { tables as gear } from '../../content/gear';
import { tables as heroes } from '../../content/heroes';
import { tables as zombies } from '../../content/zombies';
import { tableAssets } from '../../content/build/assets';
import type { GD } from '../../src/center/GD';

export const tableFiles = tableAssets([economy, gear, heroes, zombies].flat());

/** Loads the game's tables into the hub, and applies the given changes. Levels and maps aren't included. */
export function loadTables(gd: GD, changed: Record<string, unknown> = {}): GD {
  const all = Object.entries(tableFiles).map(([name, json]) => ({
    name,
    json: name === 'gameCfg' ? { ...json, ...changed } : json,
  }));
  gd.mgr_table.loadAll(all, () => {});
  return gd;
}
