/** Converts tables to the JSON assets that the game loads. */
import type { Table } from '../table';

/** Tables that the start panel doesn't need. They load after it has appeared. */
const LEVELS = [
  'editer_morvi2',
  'gameCfg_mapLoad',
  'gameCfg_mapLoad2',
  'gameCfg_mapLoad3',
  'gameCfg_mapLoad4',
  'gameCfg_roomLoad',
  'gameCfg_responseInfo',
  'gameCfg_monsterInfo',
  'gameCfg_campMonInfo',
  'gameCfg_crossTipsInfo',
];

/** Groups the tables by the folder from which the game loads them. */
export const tableFolders = (tables: readonly Table[]): Record<'Tables' | 'Levels', Table[]> => ({
  Tables: tables.filter(({ key }) => !LEVELS.includes(key)),
  Levels: tables.filter(({ key }) => LEVELS.includes(key)),
});

export type TableAssets = Record<string, Record<string, unknown>>;

/** Tables named gameCfg_… share one asset. Every other table has its own. */
export function tableAssets(tables: readonly Table[]): TableAssets {
  const assets: TableAssets = { gameCfg: {} };
  for (const { key, rows } of tables) {
    if (key.startsWith('gameCfg_')) assets.gameCfg[key] = rows;
    else if (key === 'tongxingInfo') assets[key] = { gameTongxCfg_tongxingInfo: rows };
    else assets[key] = rows;
  }
  return assets;
}
