import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, test } from 'vitest';
import { tables as gear } from '../../content/gear';
import { tables as heroes } from '../../content/heroes';
import { createServices } from '../../services';
import { content } from '../../services/content';
import { Db } from '../../services/database';
import { switchesAt } from '../../services/switches';
import { enums } from '../../src/configs';
import { Player, saveOf } from './player';

const KEY = 'the key of one device';
const DAY = 86_400_000;

describe('on the disk', () => {
  let folder: string;
  let database: Db | undefined;
  const start = (): Player => {
    database?.close();
    database = new Db(join(folder, 'camp.db'));
    return new Player(createServices({ database }));
  };
  beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'night-camp-'))));
  afterEach(() => {
    database?.close();
    database = undefined;
    rmSync(folder, { recursive: true });
  });

  it('what players did survives a restart', async () => {
    let player = start();
    expect(await player.logIn(KEY)).toBe('');
    const { id, heads } = player;
    await player.save(5, ['YEYING666']);
    const { data: order } = await player.call<{ game_order: string }>('/api/createRecharge', { product_id: 7 });
    await player.call('/host/pay', order);

    player = start();
    const open = await player.call('/api/getRechargeNotDistributeRewards', {}, heads);
    expect(open.data).toMatchObject([{ ...order, product_id: '7', status: 0, pay_status: 1 }]);
    expect(await player.logIn(KEY)).toBe(saveOf(5, ['YEYING666']));
    expect(player.id).toBe(id);
    expect((await player.call('/api/exchangeByCode', { code: 'yeying666' })).code).not.toBe(0);

    await player.call('/host/cancelAccount');
    expect((await player.save(6)).code).toBe(2);
    expect(await start().logIn(KEY)).toBe('');
  });
});

it('a cancelled account leaves nothing, whatever is on its way', async () => {
  const database = new Db();
  const player = new Player(createServices({ database }));
  await player.logIn(KEY);
  const calls = Array.from({ length: 6 }, (_, n) => player.save(n));
  await Promise.all([player.call('/host/cancelAccount'), ...calls]);
  expect(await database.change((db) => db.all('SELECT * FROM saves'))).toEqual([]);
});

test('what is made to keep the services busy is not read', async () => {
  const player = new Player(createServices());
  await player.logIn(KEY);
  const lists = '['.repeat(2_000_000);
  const post = (route: string, body: string, headers = {}): Promise<Response> =>
    player.services.handle(route, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body,
    });
  expect((await post('/api/checkUserInfo', lists)).status).toBe(413);
  expect((await post('/api/updateUserResource', lists, player.heads)).status).toBe(400);
  expect(await player.call('/api/updateUserResource', { resource: `${'[]'.repeat(9)}${lists}` })).toMatchObject({
    code: 1,
  });
  expect((await player.call('/api/createRecharge', { product_id: { toString: 1 } })).code).toBe(1);
});

test('of two uploads that overtake each other the newer stays; after a reset any is taken', async () => {
  const now = 1000;
  const player = new Player(createServices({ now: () => now }));
  await player.logIn(KEY);
  expect([await player.save(20), await player.save(10)]).toMatchObject([{ code: 0 }, { code: 1 }]);
  expect(await player.logIn(KEY)).toBe(saveOf(20));
  await player.call('/api/resetResource');
  expect(await player.logIn(KEY)).toBe('');
  // A device whose clock was wrong for a while.
  expect([await player.save(now + DAY), await player.save(now)]).toMatchObject([{ code: 0 }, { code: 0 }]);
});

test('an order is delivered only when it is paid, and an unpaid one isn’t listed', async () => {
  const player = new Player(createServices());
  await player.logIn(KEY);
  const { data: order } = await player.call('/api/createRecharge', { product_id: '7' });
  expect((await player.call('/api/distributeReward', order)).code).toBe(1);
  expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toEqual([]);
  await player.call('/host/pay', order);
  expect((await player.call('/api/distributeReward', order)).code).toBe(0);
  expect((await player.call('/api/getRechargeNotDistributeRewards')).data).toEqual([]);
});

test('a banned player hears it on every route', async () => {
  const database = new Db();
  const player = new Player(createServices({ database }));
  await player.logIn(KEY);
  await database.change((db) => db.run('UPDATE accounts SET banned = 1 WHERE id = ?', player.id));
  expect(await player.call('/api/isSensitive', {}, player.heads)).toMatchObject({ code: 1 });
  expect(await player.call('/api/reportResource', [], player.heads)).toMatchObject({
    code: 5,
    data: { user_id: player.id },
  });
});

it('has one or two draw events on at every hour of a year, each run with its own number', () => {
  const events = ['turnTable', 'NewcartonTwo', 'openBlindBox'];
  const runs = events.map(() => new Map<unknown, unknown>());
  const from = Date.parse('2026-12-31T06:00+08:00');
  for (let now = from; now < from + 366 * DAY; now += DAY / 3) {
    const live = switchesAt(now);
    const on = events.filter((event) => {
      const passed = now - Number(live[`${event}StartTime`]);
      expect(passed).toBeGreaterThan(0);
      return passed <= Number(live[`${event}RunTime`]) * DAY;
    });
    expect([1, 2]).toContain(on.length);
    events.forEach((event, i) => {
      const number = live[`${event}Num`];
      expect(runs[i].get(number) ?? live[`${event}StartTime`]).toBe(live[`${event}StartTime`]);
      runs[i].set(number, live[`${event}StartTime`]);
    });
    const season = now - Number(live.rankNumberTime);
    expect(season > 0 && season <= 16 * DAY).toBe(true);
  }
  expect(runs.map((run) => new Set(run.values()).size)).toEqual(runs.map((run) => run.size));
});

test('exchange codes give things that exist, and a notice keeps its letters', () => {
  const rows = Object.fromEntries([...gear, ...heroes].map((table) => [table.key, table.rows as object]));
  const tableOf = ['', 'weapon', 'weapon', 'armor', 'belt', 'helmet', 'ornament', '', 'player', 'player'];
  for (const [code, { rewards }] of Object.entries(content.codes)) {
    expect(code).toBe(code.toUpperCase());
    for (const reward of rewards) {
      const [kind, id, count] = reward.split('_').map(Number);
      expect(count, reward).toBeGreaterThan(0);
      if (kind === 7) expect(Object.values<number>(enums.topValueType), reward).toContain(id);
      else expect(rows[`gameCfg_${tableOf[kind]}Info`], reward).toHaveProperty(String(id));
    }
  }
  expect(content.notice.lines.join()).not.toContain('x');
});

test('new accounts come at a measured pace, and who has one always gets in', async () => {
  let now = Date.parse('2026-03-02T12:00+08:00');
  const services = createServices({ now: () => now, newcomers: 3 });
  const come = async (device: number): Promise<boolean> =>
    (await new Player(services).call('/host/login', { device_key: `the key of device ${device}` })).code === 0;
  expect([await come(1), await come(2), await come(3), await come(4), await come(1)]).toEqual([
    true,
    true,
    true,
    false,
    true,
  ]);
  now += 60_000;
  expect(await come(4)).toBe(true);
});

test('only the game’s own page may call, and those that are named', async () => {
  const services = createServices({ origins: ['https://play.example.com'] });
  const from = async (origin?: string): Promise<[number, string | null]> => {
    const headers: Record<string, string> = { Host: 'camp.example.com:7280', ...(origin && { Origin: origin }) };
    const { status, headers: heads } = await services.handle('/api/getServerTime', { headers });
    return [status, heads.get('Access-Control-Allow-Origin')];
  };
  expect(await from()).toEqual([200, null]);
  expect(await from('http://camp.example.com:7280')).toEqual([200, null]);
  expect(await from('https://play.example.com')).toEqual([200, 'https://play.example.com']);
  for (const page of ['http://camp.example.com', 'https://other.example.com', 'null']) {
    expect(await from(page)).toEqual([403, null]);
  }
});
