import { closeSync, existsSync, openSync } from 'node:fs';
import { join } from 'node:path';
import Sqlite from 'libsql';
import { schemaSteps } from './schema';

type Value = string | number | null;

/** The result of a transaction must not be a promise, because the transaction would end before the promise resolves. */
type NotAPromise<T> = T extends PromiseLike<unknown> ? never : T;

/**
 * Creates the file so that only the current user can read it. Doesn't open existing files, because closing one would
 * release all locks that this process has on the database. The next process to close the database would then delete
 * data that isn't checkpointed yet.
 */
function makePrivate(file: string): void {
  if (!existsSync(file)) closeSync(openSync(file, 'wx', 0o600));
}

/** File name of the player database in the server's data folder. */
export const DATABASE = 'camp.db';

/** The locks of claimed folders. They stay open until the process ends. */
const claims: Sqlite.Database[] = [];

/**
 * Ensures that only one server uses a folder. Throws if another server uses it. The operator's command and the daily
 * backup can still access the database. The operating system releases the lock when the process ends, even after a
 * crash.
 */
export function claimFolder(folder: string): void {
  const lock = new Sqlite(join(folder, 'server.lock'), { timeout: 1000 });
  lock.exec('PRAGMA journal_mode = OFF; BEGIN EXCLUSIVE');
  claims.push(lock);
}

interface PendingWrite {
  /**
   * Runs the transaction. Returns a function that passes the result to the caller, to be called when the data is on the
   * disk.
   */
  execute(): () => void;
  fail(error: unknown): void;
}
/** Maximum time for collecting transactions that share one write, in milliseconds. */
const MAX_BATCH_TIME = 20;
/**
 * Another process, such as the operator's command, can block writes. These are the maximum time to wait for it and the
 * pause between attempts, in milliseconds.
 */
const MAX_BUSY_TIME = 10_000;
const BUSY_PAUSE = 20;

/**
 * Number of times the process checks for new requests before it writes. A write takes milliseconds, and each check only
 * accepts one new connection. With a single check, players who open the game at the same time would wait for up to a
 * second.
 */
const LOOKS_BEFORE_WRITE = 10;
function afterNextRequests(work: () => void, looks = LOOKS_BEFORE_WRITE): void {
  setImmediate(() => (looks > 1 ? afterNextRequests(work, looks - 1) : work()));
}

/** The player database, in a file or in memory. */
export class Db {
  private readonly sqlite: Sqlite.Database;
  private readonly waiting: PendingWrite[] = [];
  private readonly statements = new Map<string, Sqlite.Statement<Value[]>>();
  /** Time since which another process has been blocking writes. Null if none is. */
  private busySince: number | null = null;

  /**
   * Schedules the next batch. If the database is a file, the batch waits for all requests that have already arrived, so
   * that they share one write.
   */
  private readonly defer: (work: () => void) => void;

  /** If `upgrades` is false, an older file stays unchanged until `upgrade` is called. */
  constructor(file = ':memory:', { upgrades = true } = {}) {
    this.defer = file === ':memory:' ? queueMicrotask : afterNextRequests;
    if (file !== ':memory:') makePrivate(file);
    this.sqlite = new Sqlite(file, { timeout: 1000 });
    this.sqlite.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL');
    if (upgrades) this.upgrade();
  }

  /** Returns the number of schema steps that have been applied to the file. */
  private stepsTaken(): number {
    return this.one<{ user_version: number }>('PRAGMA user_version')!.user_version;
  }

  /** Whether the tables are from an earlier version. */
  isOutdated(): boolean {
    return this.stepsTaken() < schemaSteps.length && this.one('SELECT 1 FROM sqlite_schema') !== undefined;
  }

  /**
   * Applies the missing schema steps one by one. Foreign keys are off during the upgrade, so that a step can replace a
   * table.
   */
  upgrade(): void {
    this.sqlite.exec('PRAGMA foreign_keys = OFF');
    for (let step = this.stepsTaken(); step < schemaSteps.length; step++)
      this.sqlite.exec(`BEGIN IMMEDIATE; ${schemaSteps[step]}; PRAGMA user_version = ${step + 1}; COMMIT`);
    this.sqlite.exec('PRAGMA foreign_keys = ON');
    // From now on, the process mustn't wait for locks, because that would block other requests.
    this.sqlite.exec('PRAGMA busy_timeout = 5');
  }

  private statement(sql: string): Sqlite.Statement<Value[]> {
    let statement = this.statements.get(sql);
    if (!statement) this.statements.set(sql, (statement = this.sqlite.prepare<Value[]>(sql)));
    return statement;
  }

  all<Found>(sql: string, ...args: Value[]): Found[] {
    return this.statement(sql).all(...args) as Found[];
  }
  one<Found>(sql: string, ...args: Value[]): Found | undefined {
    return this.all<Found>(sql, ...args)[0];
  }
  /** Returns the number of changed rows. */
  run(sql: string, ...args: Value[]): number {
    return this.statement(sql).run(...args).changes;
  }
  /** Inserts a row. If a row with the same key exists, updates the given columns. */
  put(table: string, row: Record<string, Value>): void {
    const names = Object.keys(row);
    this.run(
      `INSERT INTO ${table} (${names.join()}) VALUES (${names.map(() => '?').join()})
       ON CONFLICT DO UPDATE SET ${names.map((name) => `${name} = excluded.${name}`).join()}`,
      ...Object.values(row),
    );
  }

  /** Merges the write-ahead log into the database file and closes it. */
  close(): void {
    this.sqlite.exec('PRAGMA journal_mode = DELETE');
    this.sqlite.close();
  }

  /**
   * Runs `work` in a transaction. If `work` throws, the transaction is rolled back. The promise resolves when the data
   * is on the disk.
   */
  transaction<T>(work: (db: Db) => NotAPromise<T>): Promise<T> {
    return new Promise((done, fail) => {
      const execute = (): (() => void) => {
        this.sqlite.exec('SAVEPOINT one');
        try {
          const result = work(this);
          this.sqlite.exec('RELEASE one');
          return () => done(result);
        } catch (error) {
          // If the disk is full, SQLite has already rolled back the whole batch.
          if (!this.sqlite.inTransaction) throw error;
          this.sqlite.exec('ROLLBACK TO one; RELEASE one');
          return () => fail(error);
        }
      };
      if (this.waiting.push({ execute, fail }) === 1) this.defer(() => this.write());
    });
  }

  /**
   * Commits all pending transactions in one write to the disk. Collects them for at most `MAX_BATCH_TIME`. If the write
   * fails, each transaction gets its own write. While another process is writing, all transactions wait.
   */
  private write(pending = this.waiting): void {
    const end = performance.now() + MAX_BATCH_TIME;
    const batch = [pending.shift()!];
    try {
      this.sqlite.exec('BEGIN IMMEDIATE');
      const completions = [batch[0].execute()];
      while (pending.length && performance.now() < end) {
        batch.push(pending.shift()!);
        completions.push(batch.at(-1)!.execute());
      }
      this.sqlite.exec('COMMIT');
      this.busySince = null;
      for (const resolve of completions) resolve();
    } catch (error) {
      if (this.sqlite.inTransaction) this.sqlite.exec('ROLLBACK');
      if ((error as { code?: string }).code === 'SQLITE_BUSY') {
        this.busySince ??= performance.now();
        if (performance.now() - this.busySince < MAX_BUSY_TIME) {
          pending.unshift(...batch);
          setTimeout(() => this.write(pending), BUSY_PAUSE);
          return;
        }
      }
      if (batch.length > 1) for (const work of batch) this.write([work]);
      else batch[0].fail(error);
    }
    if (pending.length) this.defer(() => this.write());
  }
}
