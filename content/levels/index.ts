/** The levels of all modes, the nights, and their shared spawners. */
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
