import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync, renameSync, rmSync } from 'node:fs';
import { constants, setPriority } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { fileURLToPath } from 'node:url';
import { DATABASE } from './database';

const MAX_BACKUPS = 7;
const NAME = /^backup-\d{4}-\d\d-\d\d\.db$/;
/** Time of day when the daily backup is due, in milliseconds after midnight. Few people play at that time. */
const BACKUP_TIME_OF_DAY = 4 * 3_600_000;
const COPY_PROGRAM = fileURLToPath(new URL('copy-database.mjs', import.meta.url));

/** Copies the database in a separate process with low priority, so that players don't notice. */
async function copyDatabase(from: string, to: string): Promise<void> {
  const copying = spawn(process.execPath, [COPY_PROGRAM, from, to], { stdio: ['ignore', 'ignore', 'pipe'] });
  if (copying.pid) setPriority(copying.pid, constants.priority.PRIORITY_LOW);
  const [complaints, [code]] = await Promise.all([text(copying.stderr), once(copying, 'close')]);
  if (code) throw new Error(complaints.trim());
}

/**
 * Writes the daily backup into the data folder and keeps only the latest `MAX_BACKUPS`. Returns the path of the file,
 * or null if today's backup already exists. If `again` is true, the existing backup is replaced.
 */
export async function backUp(folder: string, now = Date.now(), again = false): Promise<string | null> {
  const day = new Date(now - BACKUP_TIME_OF_DAY);
  const date = [day.getFullYear(), day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0'));
  const name = `backup-${date.join('-')}.db`;
  if (!again && readdirSync(folder).includes(name)) return null;
  const file = join(folder, name);
  // The file has a temporary name until it is complete.
  const tempFile = `${file}.new`;
  try {
    rmSync(tempFile, { force: true });
    await copyDatabase(join(folder, DATABASE), tempFile);
    renameSync(tempFile, file);
  } catch (error) {
    rmSync(tempFile, { force: true });
    throw error;
  }
  const all = readdirSync(folder).filter((one) => NAME.test(one));
  for (const old of all.sort().slice(0, -MAX_BACKUPS)) rmSync(join(folder, old));
  return file;
}
