/** Tables to the JSON assets that the game loads. */
import type { Table } from '../table';

export type TableAssets = Record<string, Record<string, unknown>>;

/** Tables called gameCfg_… share one asset; every other table is an asset of its own. */
export function tableAssets(tables: readonly Table[]): TableAssets {
  const assets: TableAssets = { gameCfg: {} };
  for (const { key, rows } of tables) {
    if (key.startsWith('gameCfg_')) assets.gameCfg[key] = rows;
    else if (key === 'tongxingInfo') assets[key] = { gameTongxCfg_tongxingInfo: rows };
    else assets[key] = rows;
  }
  return assets;
}
