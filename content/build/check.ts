/** Checks all tables together: what each row asks for, and what only shows when every slice is there. */
import type { Check, Table } from '../table';
import { checkChains } from './chains';
import { checkLevels } from './levels';
import { KIND_TABLES, rulesOf, rewardFault } from './rewards';
import { skillFault } from './skills';

export type Rows = Readonly<Record<string, unknown>>;

/** Paths of everything drawn, by bundle. */
export interface ArtPaths {
  pictures: Readonly<Record<string, ReadonlySet<string>>>;
  skeletons: Readonly<Record<string, ReadonlySet<string>>>;
}

/** The tables as a check sees them. "editer_morvi2.allMap" reaches into a table whose rows are groups of rows. */
export class Book {
  private readonly tables: ReadonlyMap<string, Rows>;

  constructor(
    tables: readonly Table[],
    private readonly art: ArtPaths,
    private readonly fault: (text: string) => void,
  ) {
    const map = new Map<string, Rows>();
    for (const { key, rows } of tables) {
      if (map.has(key)) fault(`table ${key} exists twice`);
      map.set(key, rows);
    }
    this.tables = map;
  }

  rows<Row = unknown>(key: string): Readonly<Record<string, Row>> {
    const [table, group] = key.split('.');
    const rows = this.tables.get(table) ?? {};
    return ((group === undefined ? rows : rows[group]) ?? {}) as Readonly<Record<string, Row>>;
  }

  row<Row = unknown>(key: string, id: number | string): Row | undefined {
    return this.rows<Row>(key)[id];
  }

  /** What a row (or a place in it, such as "gameCfg_mapLoad[3]") may ask. */
  checkFor(place: string): Check {
    const { fault } = this;
    const names = (what: string): void => fault(`${place} names ${what}, which does not exist`);
    const asset = (kind: 'picture' | 'skeleton', bundle: string, path: string): void => {
      const all = this.art[`${kind}s`];
      if (all[bundle]?.has(path)) return;
      const other = Object.keys(all).find((b) => all[b].has(path));
      if (other) fault(`${place} names ${kind} ${path} of bundle ${bundle}, but it lies in ${other}`);
      else names(`${kind} ${path} of bundle ${bundle}`);
    };
    return {
      row: (key, id) => {
        if (this.row(key, id) === undefined) names(`${key}[${id}]`);
      },
      picture: (bundle, path) => asset('picture', bundle, `img/${path}`),
      skeleton: (bundle, path) => asset('skeleton', bundle, `spine/${path}`),
      reward: (text, reader) => this.reward(place, names, text, reader),
      skill: (text) => {
        const wrong = skillFault(text);
        if (wrong) fault(`${place}: skill "${text}" ${wrong}`);
      },
      length: (list, n, what) => {
        if (list.length !== n) fault(`${place}: ${what} has ${list.length} entries instead of ${n}`);
      },
      assert: (condition, message) => {
        if (!condition) fault(`${place}: ${message}`);
      },
    };
  }

  private reward(place: string, names: (what: string) => void, text: string, reader?: string): void {
    const { fault } = this;
    if (!/^\d+_\d+(_\d+)?$/.test(text)) return fault(`${place}: reward "${text}" is not kind_id_count`);
    const [kind, id, count = 1] = text.split('_').map(Number);
    const table = KIND_TABLES[kind];
    if (!table) return fault(`${place}: reward "${text}" has a kind that no table holds`);
    const row = this.row<{ type?: number }>(table, id);
    if (row === undefined) return names(`${table}[${id}] as reward "${text}"`);
    if (id === 0) return fault(`${place}: reward "${text}" is the empty slot`);
    if (count < 1) return fault(`${place}: reward "${text}" gives nothing`);
    if (table === 'gameCfg_weaponInfo' && (kind === 1) !== (row.type === 1)) {
      return fault(`${place}: reward "${text}" calls ${table}[${id}] a ${kind === 1 ? 'melee weapon' : 'gun'}`);
    }
    if (reader === undefined) return;
    const known = rulesOf(reader);
    if (!known) return fault(`${place}: "${reader}" is no reader of rewards (content/build/rewards.ts lists them)`);
    const refused = rewardFault(known, kind, id, count);
    if (refused) fault(`${place}: reward "${text}": ${reader} ${refused}`);
  }
}

export function checkTables(tables: readonly Table[], art: ArtPaths, fault: (text: string) => void): void {
  const book = new Book(tables, art, fault);
  for (const { key, rows, check } of tables) {
    if (!check) continue;
    for (const [id, row] of Object.entries(rows)) {
      const place = `${key}[${id}]`;
      try {
        check(row, book.checkFor(place), Number(id));
      } catch (error) {
        fault(`${place} can't be checked: ${error instanceof Error ? error.message : error}`);
      }
    }
  }
  checkChains(book);
  checkLevels(book);
}
