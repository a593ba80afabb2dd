/*
 * Gathers the tables of the game world into one list and passes on the maps, rooms, buildings and
 * chapters, so that importers need just this module.
 */
import type { Table } from '../table';
import { waypointTable } from './camp';
import { campBuildInfo } from './camp-buildings';
import { containerTable } from './containers';
import { mapTable } from './map-table';

export { BUILDINGS } from './buildings';
export { CHAPTERS } from './chapters';
export { mapTable } from './map-table';
export { exampleBuildingsAndRooms, outdoorMaps, streets } from './outdoor-maps';
export { rooms } from './rooms';

export const tables: Table[] = [mapTable, containerTable, waypointTable, campBuildInfo];
