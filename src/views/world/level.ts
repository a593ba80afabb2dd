import type { LevelSetup } from '../../../content/levels/main-line';
import type { GD } from '../../center/GD';
import { enums, modeGroups, type GameMode } from '../../configs';
import { findRow, readResponse, type SpawnerEntry } from './mapData';

const { gameMode } = enums;

/** Modes in which the party explores a map with houses, waiting zombies and an exit. */
export const isExplorationMode = (mode: GameMode): boolean => modeGroups.exploration.includes(mode);

/** The streets and zombies of a level that the party explores. */
export interface ExplorationLevel extends LevelSetup {
  /** Returns the level of a monster type on this map. */
  monsterLevel(monster: number): number;
}

/** Returns the level that the party explores, or null if the mode has no exploration or the table row is missing. */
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

/** Returns the spawners of the current mode, each with its spawn area. */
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
  // Skip the waves that the player has already passed.
  const waveOf = (spawner: number): number => mgr_table.getT_responseConfig()[spawner]?.otherDt1 || Infinity;
  return entries.filter(({ spawner }) => waveOf(spawner) >= mgr_game.curEndLessMonWave);
}
