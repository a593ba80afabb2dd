/** Economy: what is earned, sold, promised and paid. */
import type { Table } from '../table';
import { ladderTables } from './ladders';

export const tables: Table[] = [...ladderTables];
