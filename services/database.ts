import { closeSync, existsSync, openSync } from 'node:fs';
import { join } from 'node:path';
import Sqlite from 'libsql';
import { schemaSteps } from './schema';

type Value = string | number | null;

/** No promise: the transaction would end before the work does. */
type NotAPromise<T> = T extends PromiseLike<unknown> ? never : T;

/**
 * Other users of this machine can't read the file. One that exists isn't touched: whoever opens and closes a database by other
 * means releases all locks that this process has on it, and the next to close it would delete what isn't checkpointed yet.
 */
function makePrivate(file: string): void {
  if (!existsSync(file)) closeSync(openSync(file, 'wx', 0o600));
}

/** The players' file in the server's folder. */
export const DATABASE = 'camp.db';

/** Held as long as this process lives. */
const claims: Sqlite.Database[] = [];

/**
 * Lets only one server work with a folder; throws when another one does. Others may read and write the database beside it: the
 * operator, and the daily backup. The lock is the system's own, which ends with the process, however that ends.
 */
export function claimFolder(folder: string): void {
  const lock = new Sqlite(join(folder, 'server.lock'), { timeout: 1000 });
  lock.exec('PRAGMA journal_mode = OFF; BEGIN EXCLUSIVE');
  claims.push(lock);
}

interface PendingWrite {
  /** Does the work, and returns a function that tells the caller, once it is on the disk. */
  execute(): () => void;
  fail(error: unknown): void;
}
/** Milliseconds. */
const MAX_BATCH_TIME = 20;
/** Milliseconds for which writes wait for somebody else's, such as the operator's, and how often they try. */
const MAX_BUSY_TIME = 10_000;
const BUSY_PAUSE = 20;

/**
 * How often the process looks for requests before it writes. A write takes milliseconds, and each look takes in only one new
 * connection: with a single look, players who open the game at the same time would wait for a second.
 */
const LOOKS_BEFORE_WRITE = 10;
function afterNextRequests(work: () => void, looks = LOOKS_BEFORE_WRITE): void {
  setImmediate(() => (looks > 1 ? afterNextRequests(work, looks - 1) : work()));
}

/** Where players are kept: a file, or the memory. */
export class Db {
  private readonly sqlite: Sqlite.Database;
  private readonly waiting: PendingWrite[] = [];
  private readonly statements = new Map<string, Sqlite.Statement<Value[]>>();
  /** Since when somebody else has kept this one from writing. */
  private busySince: number | null = null;

  /** Runs the next batch soon: for a file after all requests that have come by now, so that they share one write. */
  private readonly defer: (work: () => void) => void;

  /** Without `upgrades` an older file stays as it is until `upgrade` is called. */
  constructor(file = ':memory:', { upgrades = true } = {}) {
    this.defer = file === ':memory:' ? queueMicrotask : afterNextRequests;
    if (file !== ':memory:') makePrivate(file);
    this.sqlite = new Sqlite(file, { timeout: 1000 });
    this.sqlite.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL');
    if (upgrades) this.upgrade();
  }

  /** Steps that the file has taken. */
  private stepsTaken(): number {
    return this.one<{ user_version: number }>('PRAGMA user_version')!.user_version;
  }

  /** Whether it holds tables of an earlier version. */
  isOutdated(): boolean {
    return this.stepsTaken() < schemaSteps.length && this.one('SELECT 1 FROM sqlite_schema') !== undefined;
  }

  /** Brings the tables up to date, a step at a time. Foreign keys are off meanwhile, so that a step can replace a table. */
  upgrade(): void {
    this.sqlite.exec('PRAGMA foreign_keys = OFF');
    for (let step = this.stepsTaken(); step < schemaSteps.length; step++)
      this.sqlite.exec(`BEGIN IMMEDIATE; ${schemaSteps[step]}; PRAGMA user_version = ${step + 1}; COMMIT`);
    this.sqlite.exec('PRAGMA foreign_keys = ON');
    // From now on the process has others to serve while it waits.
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
  /** Returns how many rows it has changed. */
  run(sql: string, ...args: Value[]): number {
    return this.statement(sql).run(...args).changes;
  }
  /** A new row, or these columns of the one with the same key. */
  put(table: string, row: Record<string, Value>): void {
    const names = Object.keys(row);
    this.run(
      `INSERT INTO ${table} (${names.join()}) VALUES (${names.map(() => '?').join()})
       ON CONFLICT DO UPDATE SET ${names.map((name) => `${name} = excluded.${name}`).join()}`,
      ...Object.values(row),
    );
  }

  /** Leaves all in one file. */
  close(): void {
    this.sqlite.exec('PRAGMA journal_mode = DELETE');
    this.sqlite.close();
  }

  /** Runs work that is undone when it throws. Resolves when it is on the disk. */
  transaction<T>(work: (db: Db) => NotAPromise<T>): Promise<T> {
    return new Promise((done, fail) => {
      const execute = (): (() => void) => {
        this.sqlite.exec('SAVEPOINT one');
        try {
          const result = work(this);
          this.sqlite.exec('RELEASE one');
          return () => done(result);
        } catch (error) {
          // A full disk has ended the whole batch.
          if (!this.sqlite.inTransaction) throw error;
          this.sqlite.exec('ROLLBACK TO one; RELEASE one');
          return () => fail(error);
        }
      };
      if (this.waiting.push({ execute, fail }) === 1) this.defer(() => this.write());
    });
  }

  /**
   * Commits all that has come meanwhile in one write to the disk, for `MAX_BATCH_TIME` at most. When that fails, each gets a
   * write of its own. While somebody else writes, all wait.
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
