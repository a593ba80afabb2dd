/*
 * Tests the services from login to payment, mostly through a Player that sends requests to them in
 * this process. The first group keeps its database in a temporary folder, so that it can restart
 * the services, restore backups, import old saves and let a second process or connection write to
 * the same file. The later tests create their own services, with a controlled clock, operator
 * content or host key where the rule under test depends on it. Several also read the tables
 * directly, because answers alone don't show what is stored.
 */
import { spawnSync } from 'node:child_process';
import { copyFileSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Sqlite from 'libsql';
import { afterEach, beforeEach, describe, expect, it, test } from 'vitest';
import { createServices } from '../../services';
import { digest } from '../../services/accounts';
import { backUp } from '../../services/backup';
import { seasonStart } from '../../services/calendar';
import { content } from '../../services/content';
import { claimFolder, Db } from '../../services/database';
import { botTeam } from '../../services/ladder/bots';
import { products } from '../../services/orders';
import { switchesAt } from '../../services/switches';
import { importOldSaves } from '../../services/importOldSaves';
import { Player, saveMadeAt } from './player';

const KEY = 'the key of one device';
const DAY = 86_400_000;

describe('the stored data', () => {
  let folder: string;
  let database: Db | undefined;
  // Acts as a restart: the previous connection is closed, and new services open the same file. The
  // returned player has no headers or id yet, and players from before the restart belong to
  // services whose database is closed.
  const start = (): Player => {
    database?.close();
    database = new Db(join(folder, 'camp.db'));
    return new Player(createServices({ database }));
  };
  beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'night-camp-'))));
  // The database is closed before its folder is removed, because some systems refuse to delete
  // open files. Clearing the variable keeps the next start() from closing it a second time.
  afterEach(() => {
    database?.close();
    database = undefined;
    rmSync(folder, { recursive: true });
  });

  it('survives a restart', async () => {
    let player = start();
    expect(await player.logIn(KEY)).toBe('');
    const { id, headers } = player;
    await player.uploadSaveMadeAt(5, ['YEYING666']);
    const { data: order } = await player.call<{ game_order: string }>('/api/createRecharge', { product_id: 7 });
    await player.call('/host/pay', order);

    player = start();
    // Uses the headers from before the restart without a new login, so the session itself must
    // have been stored.
    const open = await player.call('/api/getRechargeNotDistributeRewards', {}, headers);
    expect(open.data).toMatchObject([{ ...order, product_id: '7', status: 0, pay_status: 1 }]);
    expect(await player.logIn(KEY)).toBe(saveMadeAt(5, ['YEYING666']));
    expect(player.id).toBe(id);
    // The player never redeemed this code through the route. It is refused because the uploaded
    // save lists it as used, and lower case makes no difference.
    expect((await player.call('/api/exchangeByCode', { code: 'yeying666' })).code).not.toBe(0);

    await player.call('/host/cancelAccount');
    expect((await player.uploadSaveMadeAt(6)).code).toBe(2);
    expect(await start().logIn(KEY)).toBe('');
  });

  it('is backed up daily, and each backup is kept for a week and can be restored', async () => {
    const player = start();
    await player.logIn(KEY);
    await player.uploadSaveMadeAt(5);
    // An incomplete backup, as if the server had been killed while writing it.
    writeFileSync(join(folder, 'backup-2027-01-01.db.new'), 'half');
    // Each round asks twice. At noon a backup is due and is named after that day. Twelve hours
    // later it is midnight, already the next date, but no backup is due yet and the answer is
    // null.
    for (let day = 1; day <= 9; day++) {
      const noon = Date.parse('2027-01-01T12:00') + (day - 1) * DAY;
      expect(await backUp(folder, noon)).toBe(join(folder, `backup-2027-01-0${day}.db`));
      expect(await backUp(folder, noon + DAY / 2)).toBe(null);
    }
    const kept = readdirSync(folder).filter((name) => name.startsWith('backup'));
    // After the ninth day the files of days 3 to 9 remain, which is seven. The incomplete file
    // also starts with "backup", so this proves that it was removed too.
    expect(kept.sort()).toEqual([3, 4, 5, 6, 7, 8, 9].map((day) => `backup-2027-01-0${day}.db`));
    // This save is newer than the last backup, so the restored database must return the save made
    // at 5, not at 6.
    await player.uploadSaveMadeAt(6);
    // Closing the last connection makes SQLite merge its write-ahead log into the database file. A
    // log left behind could be applied to the restored copy.
    database!.close();
    database = undefined;
    // The sort in the check above reordered this array in place, so index 6 is the backup of day
    // 9.
    copyFileSync(join(folder, kept[6]), join(folder, 'camp.db'));
    expect(await start().logIn(KEY)).toBe(saveMadeAt(5));
  });

  it('is kept when a database without a version number is upgraded', async () => {
    copyFileSync(join(import.meta.dirname, 'camp-of-2027-01-03.db'), join(folder, 'camp.db'));
    const player = start();
    expect(await player.logIn(KEY)).toBe(saveMadeAt(5, ['YEYING666']));
    const { data: open } = await player.call<object[]>('/api/getRechargeNotDistributeRewards');
    expect(open).toMatchObject([{ product_id: '8', status: 0, pay_status: 1 }]);
    // This order is already paid. Paying it again is answered with code 0, not with an error.
    expect((await player.call('/host/pay', open[0])).code).toBe(0);
    expect((await player.call('/api/distributeReward', open[0])).code).toBe(0);
    const resources = await database!.transaction((db) => db.all('SELECT key, remain FROM resources'));
    expect(resources).toEqual([{ key: 'Gem', remain: 9 }]);
    expect(await start().logIn(KEY)).toBe(saveMadeAt(5, ['YEYING666']));
  });

  it('can be changed by the operator and by players at the same time', async () => {
    const player = start();
    await player.logIn(KEY);
    // Runs the operator's script in its own process while the services keep the same database
    // open. The exit status isn't checked, so a failed command shows only in the expectation that
    // follows. The relative path requires the tests to run from the project's main folder.
    const run = (command: string): string =>
      spawnSync('npx', ['tsx', 'scripts/operator.ts', command, String(player.id)], {
        env: { ...process.env, DATA: folder },
        encoding: 'utf8',
      }).stdout;
    run('ban');
    // The running services must notice a ban that another process wrote, without a restart.
    expect((await player.uploadSaveMadeAt(5)).code).toBe(5);
    run('unban');
    expect((await player.uploadSaveMadeAt(5)).code).toBe(0);
    expect(run('player')).toContain(player.id);
    // Copy the files as if the server had been killed.
    copyFileSync(join(folder, 'camp.db'), join(folder, 'killed.db'));
    // Recent writes may still be only in the write-ahead log, so both files are needed. SQLite
    // finds the log by its name, which must be that of the database plus "-wal".
    copyFileSync(join(folder, 'camp.db-wal'), join(folder, 'killed.db-wal'));
    const killed = new Db(join(folder, 'killed.db'));
    expect(killed.one('SELECT stamp FROM saves')).toEqual({ stamp: 5 });
    killed.close();
  });

  it('is written later if another process is currently writing', async () => {
    const player = start();
    await player.logIn(KEY);
    const other = new Sqlite(join(folder, 'camp.db'));
    // IMMEDIATE takes the write lock at once, although this transaction writes nothing, so both
    // uploads have to wait.
    other.exec('BEGIN IMMEDIATE');
    let isSaved = false;
    const saves = Promise.all([player.uploadSaveMadeAt(5), player.uploadSaveMadeAt(6)]).then((answers) => {
      isSaved = true;
      return answers;
    });
    // The services must not block the process while they wait.
    await new Promise((done) => setTimeout(done, 100));
    expect(isSaved).toBe(false);
    other.exec('COMMIT');
    other.close();
    expect(await saves).toMatchObject([{ code: 0 }, { code: 0 }]);
  });

  it("can't be used by two servers at once", () => {
    // The first claim stays in force, so a second one fails even within the same process.
    claimFolder(folder);
    expect(() => claimFolder(folder)).toThrow('locked');
  });

  it("isn't served if the host key is empty", () => {
    const server = new URL('../../services/server.ts', import.meta.url);
    // The callback would end the process with status 0. Status 1 therefore shows that the start
    // was refused before the callback could do so.
    const start = `import('${server}').then(({ startServer }) => startServer(async () => process.exit(0)))`;
    const { status, stderr } = spawnSync(process.execPath, ['--import', 'tsx', '-e', start], {
      env: { ...process.env, HOST_KEY: '', PORT: '0', DATA: folder },
      encoding: 'utf8',
    });
    expect([status, stderr]).toEqual([1, expect.stringContaining('HOST_KEY is empty')]);
  });

  it('is imported from the old save files only once, and either completely or not at all', async () => {
    const write = (name: string, document: object): void => {
      mkdirSync(join(folder, name, '..'), { recursive: true });
      writeFileSync(join(folder, `${name}.json`), JSON.stringify(document));
    };
    const order = { game_order: 'a', product_id: '7', status: 0, pay_status: 1, created: 1 };
    const account = {
      session: '',
      banned: false,
      profile: {},
      savedAt: 5,
      save: saveMadeAt(5),
      usedCodes: ['YEYING666'],
    };
    const face = { nickname: '阿守', headicon: 1, avatar_frame: 1, role_title: 0, role_skin_id: 0 };
    const duelist = {
      face,
      data: JSON.stringify(botTeam(1, 20)),
      past: '',
      uploads: 1,
      uploadDay: 1,
      grade: 2,
      group: 1,
    };
    // The id 1003 was given out but has no account file, and lastId is higher than both listed
    // ids. New players must get ids above 1007, so that no old id is used again.
    write('devices', { lastId: 1007, ids: { [digest(KEY)]: 1002, [digest('a lost one')]: 1003 } });
    write('accounts/1002', { ...account, id: 1002, device: digest(KEY), username: '阿守', orders: [order] });
    // The name of this file isn't a plain id and its document is empty. The import must succeed in
    // spite of it.
    write('accounts/1002 copy', {});
    // This player is missing from the list of his group's members.
    write('duels/players/1002', { ...duelist, season: 3 });
    // The name 3-2-1 matches the season 3, grade 2 and group 1 of the player above, while members
    // is empty.
    write('duels/3-2-1', { seats: [1, 2], members: {}, shadows: {}, rounds: 0, time: 0, lastFight: 0 });
    write('scores/players/1002', { season: 3, grade: 4 });

    let player = start();
    const take = (): Promise<number> => database!.transaction((db) => importOldSaves(db, folder));
    // A truncated document makes the whole import fail with the file's name in the error. The
    // accounts table must then be empty, although 1002 is valid: the import runs in one
    // transaction, which is rolled back.
    writeFileSync(join(folder, 'accounts/1003.json'), '{');
    await expect(take()).rejects.toThrow('1003.json');
    expect(await database!.transaction((db) => db.all('SELECT * FROM accounts'))).toEqual([]);
    rmSync(join(folder, 'accounts/1003.json'));
    // The elements are awaited in order, so the second import starts after the first has finished,
    // and finds nothing left to do.
    expect([await take(), await take()]).toEqual([2, 0]);

    player = start();
    expect(await player.logIn(KEY)).toBe(saveMadeAt(5));
    expect(player.id).toBe(1002);
    expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toMatchObject([order]);
    expect((await player.call('/api/exchangeByCode', { code: 'yeying666' })).code).toBe(1);
    // Player.call always sends a POST request with a body, so this request goes to the services
    // directly.
    const arena = await player.services.handle('/api/getUserCompetitionDetail', { headers: player.headers });
    expect((await arena.json()).data).toMatchObject({ grade: 2, userRank: { rank: 51 } });
    const newcomer = new Player(player.services);
    await newcomer.logIn('the key of another device');
    expect(newcomer.id).toBeGreaterThan(1007);
  });
});

test('a player who deletes his account and returns gets a new id, because his phone still has a save under the old one', async () => {
  const player = new Player(createServices());
  const ids = new Set<number>();
  // The device key is the same in each round, so three different ids show that a deleted account's
  // id isn't given to the returning player.
  for (let i = 0; i < 3; i++) {
    await player.logIn(KEY);
    ids.add(player.id);
    await player.call('/host/cancelAccount');
  }
  expect(ids.size).toBe(3);
});

it('a deleted account leaves no data, even if other requests are pending', async () => {
  const database = new Db();
  const player = new Player(createServices({ database }));
  await player.logIn(KEY);
  // Array.from starts all six uploads before the deletion is sent, so they are in progress when it
  // arrives. Their answers don't matter: whichever are accepted, no save may remain.
  const calls = Array.from({ length: 6 }, (_, n) => player.uploadSaveMadeAt(n));
  await Promise.all([player.call('/host/cancelAccount'), ...calls]);
  expect(await database.transaction((db) => db.all('SELECT * FROM saves'))).toEqual([]);
});

test('requests that are designed to overload the services are rejected', async () => {
  const player = new Player(createServices());
  await player.logIn(KEY);
  // Two million opening brackets are both very long and, for a parser that recurses, very deeply
  // nested.
  const lists = '['.repeat(2_000_000);
  const post = (route: string, body: string, headers = {}): Promise<Response> =>
    player.services.handle(route, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body,
    });
  // The same text meets two different limits. Without a login, checkUserInfo refuses its length
  // with 413. The upload route, called with a player's headers, lets the length pass and refuses
  // the malformed JSON with 400.
  expect((await post('/api/checkUserInfo', lists)).status).toBe(413);
  expect((await post('/api/updateUserResource', lists, player.headers)).status).toBe(400);
  // Here the brackets are inside a string, so the request itself is valid JSON and the check of
  // the save has to refuse them.
  expect(await player.call('/api/updateUserResource', { resource: `${'[]'.repeat(9)}${lists}` })).toMatchObject({
    code: 1,
  });
  // Converting this object to a string throws a TypeError, because its toString isn't a function.
  // The answer must still be an ordinary refusal.
  expect((await player.call('/api/createRecharge', { product_id: { toString: 1 } })).code).toBe(1);
});

test('constant uploads of very large saves are refused, but the player can upload again after a pause', async () => {
  let now = Date.parse('2027-01-01');
  const player = new Player(createServices({ now: () => now }));
  await player.logIn(KEY);
  const upload = async (): Promise<number> => {
    // Each save is dated one millisecond after the last, so none is refused as older. The clock
    // moves only 10 ms during ten uploads of at least 450,000 characters each, 4.5 million in all.
    const resource = JSON.stringify({ netData: { netDataDtTime: now++, playerName: 'x'.repeat(450_000) } });
    return (await player.call('/api/updateUserResource', { resource })).code;
  };
  const codes = [];
  for (let i = 0; i < 10; i++) codes.push(await upload());
  // Only the first and the last answer are checked, which leaves open at which upload the refusals
  // begin.
  expect([codes[0], codes[9]]).toEqual([0, 1]);
  now += 60_000;
  expect(await upload()).toBe(0);
});

test('an older save replaces a newer one only if the newer one is dated in the future', async () => {
  const now = 1000;
  const player = new Player(createServices({ now: () => now }));
  await player.logIn(KEY);
  // The uploads are awaited one after the other, so 20 is stored when 10 arrives. Both lie before
  // the current time of 1000, so the older save is refused.
  expect([await player.uploadSaveMadeAt(20), await player.uploadSaveMadeAt(10)]).toMatchObject([
    { code: 0 },
    { code: 1 },
  ]);
  expect(await player.logIn(KEY)).toBe(saveMadeAt(20));
  // Removes the save dated 20, so that the next pair of uploads starts without one. There, the
  // first save is dated a day ahead of the clock, and the second may replace it although it is
  // older.
  await player.call('/api/resetResource');
  expect(await player.logIn(KEY)).toBe('');
  // The clock of this device was temporarily wrong.
  expect([await player.uploadSaveMadeAt(now + DAY), await player.uploadSaveMadeAt(now)]).toMatchObject([
    { code: 0 },
    { code: 0 },
  ]);
});

test("an order can be delivered only after it is paid, and an unpaid order isn't listed", async () => {
  const player = new Player(createServices());
  await player.logIn(KEY);
  const { data: order } = await player.call('/api/createRecharge', { product_id: '7' });
  expect((await player.call('/api/distributeReward', order)).code).toBe(1);
  expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toEqual([]);
  await player.call('/host/pay', order);
  expect((await player.call('/api/distributeReward', order)).code).toBe(0);
  // Delivery takes the order off the list, so the game can't find it there and hand out the reward
  // again.
  expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toEqual([]);
});

test('every route that identifies the player tells him about a ban', async () => {
  const database = new Db();
  const player = new Player(createServices({ database }));
  await player.logIn(KEY);
  // The ban is written directly to the table while the player's session stays as it was, so the
  // next request must already notice it.
  await database.transaction((db) => db.run('UPDATE accounts SET banned = 1 WHERE id = ?', player.id));
  // The two routes report the ban differently: this one with code 1, the next with code 5 and the
  // player's id.
  expect(await player.call('/api/isSensitive', {}, player.headers)).toMatchObject({ code: 1 });
  expect(await player.call('/api/reportResource', [], player.headers)).toMatchObject({
    code: 5,
    data: { user_id: player.id },
  });
});

it('one or two draw events are active at any time of the year, and each run has a unique number', () => {
  const events = ['turnTable', 'NewcartonTwo', 'openBlindBox'];
  const runs = events.map(() => new Map<unknown, unknown>());
  const from = Date.parse('2026-12-31T06:00+08:00');
  // Three samples a day for 366 days cover a whole year, including its turn.
  for (let now = from; now < from + 366 * DAY; now += DAY / 3) {
    const live = switchesAt(now);
    const on = events.filter((event) => {
      const passed = now - Number(live[`${event}StartTime`]);
      expect(passed).toBeGreaterThan(0);
      // The run time is in days and the clock in milliseconds. With a run time of 7, for example,
      // an event is on until 604,800,000 ms after its start.
      return passed <= Number(live[`${event}RunTime`]) * DAY;
    });
    expect([1, 2]).toContain(on.length);
    events.forEach((event, i) => {
      const number = live[`${event}Num`];
      // A number seen before must still belong to the same start time. For a new number the
      // fallback compares the start time with itself, which passes.
      expect(runs[i].get(number) ?? live[`${event}StartTime`]).toBe(live[`${event}StartTime`]);
      runs[i].set(number, live[`${event}StartTime`]);
    });
    const season = now - Number(live.rankNumberTime);
    expect(season > 0 && season <= 16 * DAY).toBe(true);
  }
  // This is the opposite direction: if two numbers shared a start time, the set would be smaller
  // than the map. Together with the check in the loop, numbers and runs match one to one.
  expect(runs.map((run) => new Set(run.values()).size)).toEqual(runs.map((run) => run.size));
});

test('gift codes and forbidden words ignore case and punctuation, and ladders hide forbidden names', async () => {
  // The entry '…' consists only of punctuation. When punctuation is ignored, nothing of it remains
  // to compare, and it must not match every text. The result false for '阿守' checks this.
  const operator = { ...content, codes: { Hello: { note: '', rewards: ['7_5_1'] } }, sensitive: ['Bad Word', '…'] };
  const player = new Player(createServices({ operator, now: () => seasonStart(40) + DAY }));
  await player.logIn(KEY);
  expect((await player.call('/api/exchangeByCode', { code: ' hELLO ' })).data).toBe('["7_5_1"]');
  const isSensitive = async (monitor_str: string): Promise<unknown> =>
    (await player.call('/api/isSensitive', { monitor_str })).data;
  expect([await isSensitive('a BAD-word'), await isSensitive('阿守')]).toEqual([true, false]);

  const looks = { headicon: 1, avatarFrame: 1, roleTitle: 0 };
  // A forbidden name doesn't cost the player his place: the score is still listed, but under 玩家
  // and his id. A line break inside a name has the same effect as a forbidden word.
  for (const [nickname, shown] of [
    ['阿守', '阿守'],
    ['badword', `玩家${player.id}`],
    ['阿\n守', `玩家${player.id}`],
  ]) {
    await player.call('/default/qorvGradeChallenge/saveRank', { ...looks, nickname, score: 100, data: '{}' });
    const { data } = await player.call<{ rankList: { userId: number }[] }>('/default/qorvGradeChallenge/reqRank');
    expect(data.rankList.find(({ userId }) => userId === player.id)).toMatchObject({ nickname: shown });
  }
});

test('with a host key, only the host application can log players in and confirm payments', async () => {
  const lines: string[] = [];
  const services = createServices({ hostAppKey: 'the secret of the shop', log: (line) => lines.push(line) });
  const player = new Player(services);
  const host = { Authorization: 'Bearer the secret of the shop' };
  // Passes the headers explicitly, so a login never falls back on those the player already has.
  const login = (headers: object): ReturnType<typeof player.call> =>
    player.call('/host/login', { device_key: KEY }, { ...headers });
  expect((await login({})).code).toBe(1);
  expect((await login({ Authorization: 'Bearer' })).code).toBe(1);
  const { uid, token } = (await login(host)).data as Record<string, string>;
  // Player.logIn can't be used here, because it doesn't send the host key. The user id is the part
  // of uid after "host", so "host1002" would give "1002".
  player.headers = { uid, userId: uid.slice('host'.length), Authorization: `Bearer ${token}` };
  const { data: order } = await player.call<{ game_order: string }>('/api/createRecharge', { product_id: 7 });
  // The player's own session isn't enough to confirm a payment; the same order succeeds with the
  // host's header.
  expect((await player.call('/host/pay', order)).code).toBe(1);
  expect((await player.call('/host/pay', order, host)).code).toBe(0);
  expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toHaveLength(1);

  // A restored backup doesn't contain the order, but the host application's server knows about the payment.
  const lost = { game_order: 'an order since the backup', product_id: '7' };
  // Without a uid nobody can be credited, so the unknown order is refused. With a uid it is
  // accepted, and repeating it gives the same code. The same order with another product is
  // refused. The list then holds two orders, so the repetition added none.
  for (const [body, code] of [
    [lost, 1],
    [{ ...lost, uid }, 0],
    [{ ...lost, uid }, 0],
    [{ ...lost, uid, product_id: '1' }, 1],
  ] as const)
    expect((await player.call('/host/pay', body, host)).code).toBe(code);
  expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toHaveLength(2);

  // The host names the account by uid, since its own header doesn't identify a player. Afterwards
  // the player's session is answered with code 2.
  await player.call('/host/cancelAccount', { uid }, host);
  expect((await player.uploadSaveMadeAt(1)).code).toBe(2);

  // Repeated refusals are logged only once, and the log contains no secrets.
  expect(lines.filter((line) => line.includes('HOST_KEY') && line.includes('/host/login'))).toHaveLength(1);
  expect(lines).toContain(`/host/login ${uid}`);
  for (const secret of ['the secret', token, KEY]) expect(lines.join()).not.toContain(secret);
});

test("each payment is recorded, and can't be used twice", async () => {
  const lines: string[] = [];
  const database = new Db();
  const services = createServices({ database, hostAppKey: 'the secret of the shop', log: (line) => lines.push(line) });
  const player = new Player(services);
  const host = { Authorization: 'Bearer the secret of the shop' };
  const { uid, token } = (await player.call<Record<string, string>>('/host/login', { device_key: KEY }, host)).data;
  player.headers = { uid, userId: uid.slice('host'.length), Authorization: `Bearer ${token}` };
  const order = async (product_id: number): Promise<string> =>
    (await player.call<{ game_order: string }>('/api/createRecharge', { product_id })).data.game_order;
  // Returns the code if the payment is refused, and otherwise the payment's receipt. A number
  // therefore means refusal and a string means success.
  const pay = async (game_order: string, product_id: string | number, transaction_id?: string): Promise<unknown> => {
    const { code, data } = await player.call('/host/pay', { game_order, product_id, transaction_id }, host);
    return code || (data as { pay_order: string }).pay_order;
  };
  const [first, second] = [await order(7), await order(8)];
  const { name, price } = products.get('7')!;
  expect((await player.call('/host/order', { game_order: first }, host)).data).toEqual({
    ...{ uid, game_order: first, product_id: '7', product_name: name, price, pay_status: 0, status: 0 },
  });

  // Product 8 doesn't match the order, which is for product 7. The refusal doesn't use up T1,
  // because the next payment succeeds with it.
  expect(await pay(first, 8, 'T1')).toBe(1);
  const receipt = await pay(first, 7, 'T1');
  expect(receipt).toEqual(expect.any(String));
  // The host application repeats a request if it didn't receive the answer.
  expect(await pay(first, '7', 'T1')).toBe(receipt);
  // An order that is already paid refuses another transaction, and a used transaction can't pay
  // another order: both give 6. An unknown order gives 1.
  expect([await pay(first, 7, 'T2'), await pay(second, 8, 'T1'), await pay('none', 7, 'T3')]).toEqual([6, 6, 1]);
  expect(lines).toContain(`/host/pay ${uid} game_order=${first} product_id=7 price=${price} transaction_id=T1`);
  expect(lines).toContain(
    `refused POST /host/pay ${uid} game_order=${first} product_id=7 transaction_id=T2: 6 订单已支付！`,
  );

  // The payments of a deleted account are kept.
  await player.call('/host/cancelAccount', { uid }, host);
  const rows = (sql: string): Promise<unknown[]> => database.transaction((db) => db.all(sql));
  // Only the paid order outlives the account; the second one, which was never paid, is gone.
  expect(await rows('SELECT game_order, player, paid, transaction_id FROM orders')).toEqual([
    { game_order: first, player: Number(player.headers.userId), paid: price, transaction_id: 'T1' },
  ]);
  // The four refusals appear in the order in which they were made, starting with the wrong
  // product. The repeated T1 for the first order isn't among them, because it was accepted.
  expect(await rows('SELECT game_order, transaction_id FROM refused_payments')).toMatchObject([
    { transaction_id: 'T1' },
    { game_order: first, transaction_id: 'T2' },
    { game_order: second, transaction_id: 'T1' },
    { game_order: 'none', transaction_id: 'T3' },
  ]);
});

test('the number of new accounts per minute is limited, but existing players can always log in', async () => {
  let now = Date.parse('2026-03-02T12:00+08:00');
  const services = createServices({ now: () => now, newAccountsPerMinute: 3 });
  // Each attempt uses a new Player without headers, so only the device key decides whether the
  // account already exists.
  const canLogIn = async (device: number): Promise<boolean> =>
    (await new Player(services).call('/host/login', { device_key: `the key of device ${device}` })).code === 0;
  // The attempts run in order within one minute. Devices 1 to 3 use up the limit of 3, device 4 is
  // refused, and device 1 still gets in because it needs no new account.
  expect([await canLogIn(1), await canLogIn(2), await canLogIn(3), await canLogIn(4), await canLogIn(1)]).toEqual([
    true,
    true,
    true,
    false,
    true,
  ]);
  // After a minute the limit allows new accounts again, so the refused device can register.
  now += 60_000;
  expect(await canLogIn(4)).toBe(true);
});

test("only the game's own page and configured origins can send requests", async () => {
  const services = createServices({ origins: ['https://play.example.com'] });
  const from = async (origin?: string, host = '192.168.1.5:7280'): Promise<[number, string | null]> => {
    // Spreading undefined adds nothing, so a call without an origin sends no Origin header at all.
    const headers: Record<string, string> = { Host: host, ...(origin && { Origin: origin }) };
    const { status, headers: responseHeaders } = await services.handle('/api/getServerTime', { headers });
    return [status, responseHeaders.get('Access-Control-Allow-Origin')];
  };
  expect(await from()).toEqual([200, null]);
  // The origin matches the Host header, so the page belongs to this server. Such a page needs no
  // Access-Control-Allow-Origin header, and none is sent.
  expect(await from('http://192.168.1.5:7280')).toEqual([200, null]);
  expect(await from('http://localhost:7280', 'localhost:7280')).toEqual([200, null]);
  expect(await from('https://play.example.com')).toEqual([200, 'https://play.example.com']);
  // The first origin has the right address but lacks the port, which makes it a different origin.
  // Browsers send the text "null" for pages without an origin of their own, such as sandboxed
  // frames.
  for (const page of ['http://192.168.1.5', 'https://other.example.com', 'null']) {
    expect(await from(page)).toEqual([403, null]);
  }
  // Somebody else's domain can also point to this server's address (DNS rebinding).
  expect(await from('http://other.example.com:7280', 'other.example.com:7280')).toEqual([403, null]);
});
