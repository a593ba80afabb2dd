/** Rewards, tasks, shops, products and events. */
import type { Table } from '../table';
import { battlePassTable } from './battle-pass';
import { blindBoxTables } from './blind-box';
import { chainGiftTable } from './daily-gifts';
import { dailyTaskTables } from './daily-tasks';
import { eventTaskTables } from './event-tasks';
import { exchangeTables } from './exchange';
import { drawEventTables } from './draw-events';
import { firstDaysTable } from './first-days';
import { fundTable } from './funds';
import { labTable } from './lab';
import { ladderTables } from './ladders';
import { mainTaskTable } from './main-tasks';
import { modeRewardTable } from './mode-rewards';
import { otherTable } from './other';
import { productTable } from './products';
import { disabledEventTables } from './disabled-events';
import { shopTables } from './shop';
import { smallPassTable } from './small-passes';
import { tipTable } from './tips';
import { wheelTable } from './wheel';

/**
 * Gathers the tables of the economy modules into one flat list. A module that exports a single
 * table is listed by name, and one that exports an array is spread, because an array left unspread
 * would put a list where a `Table` is expected. A new module needs both an import and an entry
 * here, otherwise its tables and their checks are left out of this list.
 */
export const tables: Table[] = [
  productTable,
  battlePassTable,
  smallPassTable,
  fundTable,
  chainGiftTable,
  ...shopTables,
  ...dailyTaskTables,
  firstDaysTable,
  mainTaskTable,
  ...eventTaskTables,
  wheelTable,
  ...drawEventTables,
  ...blindBoxTables,
  ...disabledEventTables,
  ...exchangeTables,
  modeRewardTable,
  ...ladderTables,
  labTable,
  tipTable,
  otherTable,
];
