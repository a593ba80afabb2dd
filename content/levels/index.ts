/** The levels of all modes, the nights, and the spawners that they share. */
import { bridgeTable } from './bridge';
import { cataclysmTable } from './cataclysm';
import { hardTable } from './hard';
import { dayTable, dayRoomsTable } from './main-line';
import { modeTable } from './modes';
import { nightTable } from './nights';
import { spawnerTable } from './spawners';

export const tables = [
  dayTable,
  dayRoomsTable,
  hardTable,
  cataclysmTable,
  bridgeTable,
  modeTable,
  nightTable,
  spawnerTable,
];
