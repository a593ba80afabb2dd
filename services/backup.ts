import { closeSync, fsyncSync, openSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Db } from './database';

const MAX_BACKUPS = 7;
const NAME = /^backup-\d{4}-\d\d-\d\d\.db$/;
/** A day's backup is due when hardly anybody plays: four hours after midnight. */
const BACKUP_TIME_OF_DAY = 4 * 3_600_000;

/** Writes the day's backup into the folder unless it exists, and deletes the oldest. Returns the file, or null. */
export function backUp(database: Db, folder: string, now = Date.now()): string | null {
  const day = new Date(now - BACKUP_TIME_OF_DAY);
  const date = [day.getFullYear(), day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0'));
  const name = `backup-${date.join('-')}.db`;
  if (readdirSync(folder).includes(name)) return null;
  const file = join(folder, name);
  // Under another name until it is complete.
  const tempFile = `${file}.new`;
  try {
    rmSync(tempFile, { force: true });
    database.copyTo(tempFile);
    const written = openSync(tempFile, 'r+');
    fsyncSync(written);
    closeSync(written);
    renameSync(tempFile, file);
  } catch (error) {
    rmSync(tempFile, { force: true });
    throw error;
  }
  const all = readdirSync(folder).filter((one) => NAME.test(one));
  for (const old of all.sort().slice(0, -MAX_BACKUPS)) rmSync(join(folder, old));
  return file;
}
