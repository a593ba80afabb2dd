/** Takes over a folder of players from before the database, once: tsx scripts/takeOver.ts data */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { Db } from '../services/database';

/**
 * Without a second argument the database goes into the folder itself: "data" gives data/camp.db.
 */
const [folder, file = join(folder, 'camp.db')] = process.argv.slice(2);
if (existsSync(file)) throw new Error(`${file} has players already`);

/** Every document of a folder by its name, such as "1001" or "46-0-1". */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
function* documents(name: string): Generator<[string, any]> {
  const path = join(folder, name);
  // A folder that doesn't exist counts as empty, so an event that nobody has played yet doesn't
  // stop the run.
  for (const one of existsSync(path) ? readdirSync(path) : []) {
    // The suffix check also skips subfolders, such as `players` inside `duels`, which is read
    // separately.
    if (one.endsWith('.json')) yield [basename(one, '.json'), JSON.parse(readFileSync(join(path, one), 'utf8'))];
  }
}

await new Db(file).change((db) => {
  for (const [id, { device, session, banned, username, profile, save, savedAt, orders, usedCodes }] of documents(
    'accounts',
  )) {
    const player = Number(id);
    // An operator's copy is nobody's account.
    if (!player) continue;
    db.put('accounts', {
      id: player,
      device,
      session,
      banned: Number(banned),
      username,
      profile: JSON.stringify(profile),
      created: 0,
    });
    // A player without a save gets no row, and `checkUserInfo` then answers with an empty text.
    if (save) db.put('saves', { player, stamp: savedAt, text: save });
    for (const order of orders) db.put('orders', { player, ...order });
    for (const code of usedCodes) db.put('used_codes', { player, code });
  }
  // Accounts have to be stored first: the loops below drop entries of players whose id isn't in
  // this set.
  const known = new Set(db.all<{ id: number }>('SELECT id FROM accounts').map(({ id }) => id));

  for (const [id, { resources, exceptions }] of documents('reports')) {
    if (!known.has(Number(id))) continue;
    for (const one of resources) db.put('resources', { player: Number(id), ...one });
    for (const one of exceptions) db.put('exceptions', { player: Number(id), ...one });
  }
  for (const ladder of ['duels', 'newcomers']) {
    for (const [id, { face, group: number, ...duelist }] of documents(`${ladder}/players`)) {
      if (!known.has(Number(id))) continue;
      // The document's `group` becomes `number`, the same name that the rows of `groups` use for
      // it.
      db.put('duelists', { ladder, player: Number(id), number, face: JSON.stringify(face), ...duelist });
    }
    for (const [name, record] of documents(ladder)) {
      // "46-0-1" becomes season 46, grade 0, number 1.
      const [season, grade, number] = name.split('-').map(Number);
      const places = ladder === 'duels' ? 55 : 110;
      // In `duels`, 54 seats give 0 and 55 give 1; in `newcomers`, it takes 110.
      const isFull = Number(record.seats.length >= places);
      db.put('groups', { ladder, season, grade, number, isFull, record: JSON.stringify(record) });
    }
  }
  for (const [name, { rounds, scorers }] of documents('scores')) {
    const [season, grade] = name.split('-').map(Number);
    db.put('boards', { season, grade, rounds });
    for (const [id, scorer] of Object.entries<object>(scorers)) {
      // Every scorer needs this file, even one without an account; if it is missing, the read
      // throws and the run ends.
      const at = JSON.parse(readFileSync(join(folder, `scores/players/${id}.json`), 'utf8'));
      // A player whose file says season 46 is taken over from the board of season 46 but not from
      // that of 45. Both sides must be numbers, as the comparison is strict.
      if (known.has(Number(id)) && at.season === season)
        db.put('scorers', { player: Number(id), season, grade, ...scorer });
    }
  }
  for (const [season, { days, hunters }] of documents('bosses')) {
    db.put('trials', { season: Number(season), days: JSON.stringify(days) });
    for (const [id, hunter] of Object.entries<object>(hunters)) {
      if (known.has(Number(id))) db.put('hunters', { season: Number(season), userId: Number(id), ...hunter });
    }
  }
  console.log(`${known.size} players taken over into ${file}`);
});
