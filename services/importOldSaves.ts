import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Db } from './database';

/** Number of players in a full group, by ladder. */
const GROUP_SIZES = { duels: 55, newcomers: 110 };

/**
 * Imports players from the files that were used before the database existed, but only into an empty database. If a file
 * can't be read, no players are imported. The files stay unchanged. Returns the number of imported players.
 */
export function importOldSaves(db: Db, folder: string): number {
  // `seq` is the highest player id so far, even if that player has been deleted. All player ids are above 1000.
  const hasPlayers = db.one('SELECT 1 FROM sqlite_sequence WHERE seq > 1000');
  if (hasPlayers || !existsSync(join(folder, 'accounts'))) return 0;

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  function read(name: string): any {
    const file = join(folder, `${name}.json`);
    try {
      // Some editors add a byte order mark.
      return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8').replace(/^\uFEFF/, '')) : null;
    } catch (error) {
      throw new Error(`${file} can't be read. Repair or move this file. No players were imported.`, { cause: error });
    }
  }
  const names = (subfolder: string): string[] =>
    (existsSync(join(folder, subfolder)) ? readdirSync(join(folder, subfolder)) : [])
      .filter((file) => file.endsWith('.json'))
      .map((file) => file.slice(0, -'.json'.length));
  /**
   * Returns the ids of all players with a file in this folder. Skips files whose names aren't ids, such as copies made
   * by the operator.
   */
  const players = (subfolder: string): number[] => names(subfolder).map(Number).filter(Number.isSafeInteger);

  const { ids = {} } = (read('devices') ?? {}) as { ids?: Record<string, number> };
  const devices = new Map(Object.entries(ids).map(([device, id]) => [id, device]));
  // A device may have no account file. It then gets an empty account with the same id, because the phone stores its
  // save under that id.
  const known = new Set([...players('accounts'), ...devices.keys()]);
  for (const id of known) {
    const account = read(`accounts/${id}`) ?? {};
    const own = account.device in ids ? undefined : account.device;
    db.put('accounts', {
      id,
      device: devices.get(id) ?? own ?? `lost ${id}`,
      session: account.session ?? '',
      banned: Number(Boolean(account.banned)),
      username: account.username ?? `玩家${id}`,
      profile: JSON.stringify(account.profile ?? {}),
      created: 0,
    });
    if (account.save) db.put('saves', { player: id, stamp: account.savedAt ?? 0, text: account.save });
    for (const order of account.orders ?? []) db.put('orders', { player: id, ...order });
    for (const code of account.usedCodes ?? []) db.put('used_codes', { player: id, code });
    const { resources = [], exceptions = [] } = read(`reports/${id}`) ?? {};
    for (const one of resources) db.put('resources', { player: id, ...one });
    // Impossible values that the player's game has reported.
    for (const one of exceptions) db.put('exceptions', { player: id, ...one });
  }

  for (const [ladder, places] of Object.entries(GROUP_SIZES)) {
    const seats = new Map<string, number[]>();
    for (const name of names(ladder)) {
      const [season, grade, number] = name.split('-').map(Number);
      if (!number) continue;
      const record = read(`${ladder}/${name}`);
      seats.set(name, record.seats);
      const isFull = Number(record.seats.length >= places);
      db.put('groups', { ladder, season, grade, number, isFull, record: JSON.stringify(record) });
    }
    for (const player of players(`${ladder}/players`)) {
      if (!known.has(player)) continue;
      // `face` is the player's public profile.
      const { face, group: number, ...duelist } = read(`${ladder}/players/${player}`);
      const isSeated = seats.get(`${duelist.season}-${duelist.grade}-${number}`)?.includes(player);
      db.put('duelists', {
        ...duelist,
        ...{ ladder, player, number, face: JSON.stringify(face) },
        // If the player is missing from his group, season 0 makes the ladder assign him to a new group at his next
        // request.
        season: isSeated ? duelist.season : 0,
      });
    }
  }

  const boards = new Map(names('scores').map((name) => [name, read(`scores/${name}`)]));
  for (const [name, { rounds }] of boards) {
    const [season, grade] = name.split('-').map(Number);
    db.put('boards', { season, grade, rounds });
  }
  for (const player of players('scores/players')) {
    const { season, grade } = read(`scores/players/${player}`);
    const scorer = boards.get(`${season}-${grade}`)?.scorers[player];
    if (known.has(player)) db.put('scorers', { player, season, grade, ...scorer });
  }
  // The bosses of the spring trial, and the players who fight them.
  for (const season of players('bosses')) {
    const { days, hunters } = read(`bosses/${season}`);
    db.put('trials', { season, days: JSON.stringify(days) });
    for (const [id, hunter] of Object.entries<object>(hunters)) {
      if (known.has(Number(id))) db.put('hunters', { season, userId: Number(id), ...hunter });
    }
  }
  return known.size;
}
