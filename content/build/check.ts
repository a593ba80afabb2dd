/** Runs the checks of all tables, including the references between tables. */
import type { Check, Table } from '../table';
import { checkMergeChains } from './chains';
import { checkLevels } from './levels';
import { KIND_TABLES, rulesOf, rewardFault } from './rewards';
import { skillFault } from './skills';

export type Rows = Readonly<Record<string, unknown>>;

/** Paths of all pictures and skeletons, by bundle. */
export interface ArtPaths {
  /**
   * The checks build this name from the kind plus "s", so renaming it breaks the lookup. The paths
   * include the leading "img/" that checkFor() adds.
   */
  pictures: Readonly<Record<string, ReadonlySet<string>>>;
  skeletons: Readonly<Record<string, ReadonlySet<string>>>;
}

/**
 * Looks up rows for the checks and reports faults. A key such as "editer_morvi2.allMap" refers to a group of rows
 * within a table.
 */
export class TableChecker {
  private readonly tables: ReadonlyMap<string, Rows>;

  constructor(
    tables: readonly Table[],
    private readonly art: ArtPaths,
    private readonly reportFault: (text: string) => void,
  ) {
    const map = new Map<string, Rows>();
    for (const { key, rows } of tables) {
      // A duplicate doesn't stop the run: the later table replaces the earlier one, and references
      // are checked against it.
      if (map.has(key)) reportFault(`table ${key} is defined twice`);
      map.set(key, rows);
    }
    this.tables = map;
  }

  /**
   * An unknown table or group gives an empty object, so loops over it do nothing and row() returns
   * undefined. The caller chooses the Row type, and nothing verifies it at run time.
   */
  rows<Row = unknown>(key: string): Readonly<Record<string, Row>> {
    const [table, group] = key.split('.');
    const rows = this.tables.get(table) ?? {};
    return ((group === undefined ? rows : rows[group]) ?? {}) as Readonly<Record<string, Row>>;
  }

  row<Row = unknown>(key: string, id: number | string): Row | undefined {
    return this.rows<Row>(key)[id];
  }

  /** Returns the checks for a row. Reported faults begin with `place`, such as "gameCfg_mapLoad[3]". */
  checkFor(place: string): Check {
    const { reportFault } = this;
    const reportMissing = (what: string): void => reportFault(`${place} names ${what}, which does not exist`);
    const asset = (kind: 'picture' | 'skeleton', bundle: string, path: string): void => {
      const all = this.art[`${kind}s`];
      if (all[bundle]?.has(path)) return;
      // Looks through the other bundles so that the fault can tell a wrong bundle from a file that
      // doesn't exist at all.
      const other = Object.keys(all).find((b) => all[b].has(path));
      if (other) reportFault(`${place} names ${kind} ${path} of bundle ${bundle}, but it is in ${other}`);
      else reportMissing(`${kind} ${path} of bundle ${bundle}`);
    };
    return {
      row: (key, id) => {
        if (this.row(key, id) === undefined) reportMissing(`${key}[${id}]`);
      },
      picture: (bundle, path) => asset('picture', bundle, `img/${path}`),
      skeleton: (bundle, path) => asset('skeleton', bundle, `spine/${path}`),
      reward: (text, rewardTable) => this.reward(place, reportMissing, text, rewardTable),
      skill: (text) => {
        const wrong = skillFault(text);
        if (wrong) reportFault(`${place}: skill "${text}" ${wrong}`);
      },
      length: (list, n, what) => {
        if (list.length !== n) reportFault(`${place}: expected ${n} entries in ${what}, but found ${list.length}`);
      },
      assert: (condition, message) => {
        if (!condition) reportFault(`${place}: ${message}`);
      },
    };
  }

  /**
   * Checks one reward and returns at the first fault, so a reward is reported at most once. The
   * order matters, since later steps rely on the format, the kind and the row found by earlier
   * ones.
   */
  private reward(place: string, reportMissing: (what: string) => void, text: string, rewardTable?: string): void {
    const { reportFault } = this;
    if (!/^\d+_\d+(_\d+)?$/.test(text))
      return reportFault(`${place}: reward "${text}" is not in the format kind_id_count`);
    // The pattern above guarantees two or three whole numbers, so none is NaN. "2_15" means a
    // count of 1.
    const [kind, id, count = 1] = text.split('_').map(Number);
    const table = KIND_TABLES[kind];
    if (!table) return reportFault(`${place}: reward "${text}" has an unknown kind`);
    const row = this.row<{ type?: number }>(table, id);
    if (row === undefined) return reportMissing(`${table}[${id}] as reward "${text}"`);
    if (id === 0) return reportFault(`${place}: reward "${text}" refers to the empty slot`);
    if (count < 1) return reportFault(`${place}: reward "${text}" gives nothing`);
    // Melee weapons and guns share this table, so the kind has to agree with the row: kind 1 needs
    // type 1, and another kind that leads here needs a different type. Kind 1 with a row of type 2
    // is reported as wrongly called a melee weapon.
    if (table === 'gameCfg_weaponInfo' && (kind === 1) !== (row.type === 1)) {
      return reportFault(`${place}: reward "${text}" calls ${table}[${id}] a ${kind === 1 ? 'melee weapon' : 'gun'}`);
    }
    // Without a reward table, only the general checks above apply.
    if (rewardTable === undefined) return;
    const rules = rulesOf(rewardTable);
    if (!rules) return reportFault(`${place}: "${rewardTable}" has no rules for rewards (content/build/rewards.ts)`);
    const refused = rewardFault(rules, kind, id);
    if (refused) reportFault(`${place}: reward "${text}": ${rewardTable} ${refused}`);
  }
}

export function checkTables(tables: readonly Table[], art: ArtPaths, fault: (text: string) => void): void {
  // The checker gets all tables before the first row is checked, so a row can refer to a table
  // that comes later in the list. Tables without a check of their own are skipped below but can
  // still be referred to.
  const checker = new TableChecker(tables, art, fault);
  for (const { key, rows, check } of tables) {
    if (!check) continue;
    for (const [id, row] of Object.entries(rows)) {
      const place = `${key}[${id}]`;
      // A malformed row can make its check throw. That becomes a fault for this row, and the
      // remaining rows are still checked.
      try {
        check(row, checker.checkFor(place), Number(id));
      } catch (error) {
        fault(`${place} can't be checked: ${error instanceof Error ? error.message : error}`);
      }
    }
  }
  // These checks follow links across whole tables, so they run once, after the checks of single
  // rows.
  checkMergeChains(checker);
  checkLevels(checker);
}
