import type { LevelSetup } from '../../../content/levels/main-line';
import type { GD } from '../../center/GD';
import { enums, modeGroups, type GameMode } from '../../configs';
import { findRow, readResponse, type SpawnerEntry } from './mapData';

const { gameMode } = enums;

/** Modes in which the party explores: with houses, zombies that stand there, and an exit to find. */
export const isExplorationMode = (mode: GameMode): boolean => modeGroups.exploration.includes(mode);

/** Streets and zombies of the level that is explored. */
export interface ExplorationLevel extends LevelSetup {
  /** Level of a zombie of that kind here. */
  monsterLevel(monster: number): number;
}

/** Null for modes without exploration, and for a missing row. */
export function readExplorationLevel({ mgr_game, mgr_table, gameTool }: GD): ExplorationLevel | null {
  const { gameModeType, curDay, curLoadMapId } = mgr_game;
  if (gameModeType === gameMode.normal) {
    const row = findRow(mgr_table.getT_mapLoadConfig(), curDay, '关卡');
    const level = gameTool.getMonLevelByDay(curDay);
    return row && { ...row, monsterLevel: () => level };
  }
  if (gameModeType === gameMode.hard) {
    const row = findRow(mgr_table.getT_mapHardConfig(), curLoadMapId, '困难关卡');
    return row && { ...row, monsterLevel: () => row.mapLevel };
  }
  if (gameModeType === gameMode.cataclysm) {
    const row = findRow(mgr_table.getT_cataclysmConfig(), curLoadMapId, '灾变关卡');
    const qualityOf = (monster: number): number => mgr_table.getT_monConfig()[monster]?.quality ?? 1;
    return row && { ...row, monsterLevel: (monster) => row.monLevel[qualityOf(monster) - 1] };
  }
  return null;
}

/** Spawners of the running mode, each with its spawn area. */
export function readSpawners(gd: GD, mapId: number): SpawnerEntry[] {
  const { mgr_game, mgr_table } = gd;
  switch (mgr_game.gameModeType) {
    case gameMode.normal:
      return readResponse(mgr_table.getT_mapLoadConfig()[mgr_game.curDay]?.response ?? []);
    case gameMode.hard:
    case gameMode.cataclysm:
    case gameMode.pvp:
    case gameMode.newPlayerPvp:
      return [];
    case gameMode.brokenBridge:
      return (gd.getBridgeLevel()?.monsters ?? []).map((spawner) => ({ areaId: 'r1', spawner }));
  }
  const row = findRow(mgr_table.getT_gameModeMapInfoConfig(), mapId, '玩法地图');
  const entries = readResponse(row?.response ?? []);
  if (!mgr_game.isEndless()) return entries;
  // Without the waves that are skipped.
  const waveOf = (spawner: number): number => mgr_table.getT_responseConfig()[spawner]?.otherDt1 || Infinity;
  return entries.filter(({ spawner }) => waveOf(spawner) >= mgr_game.curEndLessMonWave);
}
