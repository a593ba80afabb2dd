import { cpSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { tables as gear } from '../../content/gear';
import { tables as heroes } from '../../content/heroes';
import { createServices } from '../../services';
import { content } from '../../services/content';
import { claim } from '../../services/lock';
import { Shelf } from '../../services/shelf';
import { fileStore, memoryStore } from '../../services/store';
import { switchesAt } from '../../services/switches';
import { enums } from '../../src/configs';
import { Player, saveOf } from './player';

const KEY = 'the key of one device';
const DAY = 86_400_000;

/** Changes a document as somebody with an editor does. */
function spoil(file: string, change: (document: Record<string, unknown>) => void): void {
  const document = JSON.parse(readFileSync(file, 'utf8'));
  change(document);
  writeFileSync(file, JSON.stringify(document));
}

test('what players did survives a restart, and a cut while writing', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'night-camp-'));
  try {
    const start = (): Player => new Player(createServices({ store: fileStore(folder) }));
    let player = start();
    expect(await player.logIn(KEY)).toBe('');
    const { id, heads } = player;
    await player.save(5, ['YEYING666']);
    const { data: order } = await player.call<{ game_order: string }>('/api/createRecharge', { product_id: 7 });
    await player.call('/host/pay', order);
    writeFileSync(join(folder, 'accounts', `${id}.json.new`), '{"id":10');

    player = start();
    const open = await player.call('/api/getRechargeNotDistributeRewards', {}, heads);
    expect(open.data).toMatchObject([{ ...order, product_id: '7', status: 0, pay_status: 1 }]);
    expect(await player.logIn(KEY)).toBe(saveOf(5, ['YEYING666']));
    expect(player.id).toBe(id);
    expect((await player.call('/api/exchangeByCode', { code: 'yeying666' })).code).not.toBe(0);

    await new Player(player.services).logIn('the key of another device');
    expect(readdirSync(join(folder, 'accounts')).filter((name) => name.endsWith('.json'))).toHaveLength(2);
    await player.call('/api/commitUserExceptionInfo', { info: '…' });
    await player.call('/host/cancelAccount');
    expect(readdirSync(join(folder, 'reports'))).toEqual([]);
    expect((await player.save(6)).code).toBe(2);
    expect(await start().logIn(KEY)).toBe('');
  } finally {
    rmSync(folder, { recursive: true });
  }
});

describe('on the disk', () => {
  let folder: string;
  const start = (): Player => new Player(createServices({ store: fileStore(folder) }));
  const file = (name: string): string => join(folder, `${name}.json`);
  beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'night-camp-'))));
  afterEach(() => {
    vi.unstubAllEnvs();
    rmSync(folder, { recursive: true });
  });

  it('a cancelled account leaves nothing, whatever is on its way', async () => {
    const { services } = start();
    for (let i = 0; i < 20; i++) {
      const player = new Player(services);
      await player.logIn(`the key of device ${i}`);
      const calls = Array.from({ length: 6 }, async (_, n) => {
        await new Promise((go) => setTimeout(go, n / 2));
        await Promise.all([player.save(n), player.call('/api/commitUserExceptionInfo', { info: '…' })]);
      });
      await Promise.all([player.call('/host/cancelAccount'), ...calls]);
      expect((await player.save(9)).code).toBe(2);
    }
    expect(readdirSync(join(folder, 'accounts'))).toEqual([]);
    expect(existsSync(join(folder, 'reports')) ? readdirSync(join(folder, 'reports')) : []).toEqual([]);
  });

  it.each<[string, (own: string) => void]>([
    ['an empty account', (own) => writeFileSync(own, '')],
    ['an account that was cut', (own) => writeFileSync(own, readFileSync(own, 'utf8').slice(0, 40))],
    ['a list of devices that was cut', () => writeFileSync(file('devices'), '{"lastId":')],
    ['no list of devices', () => rmSync(file('devices'))],
    ['a list of devices without any', () => writeFileSync(file('devices'), '{}')],
    [
      'nonsense for the device of another',
      (own) => spoil(file('devices'), (list) => (list.ids = { x: null, [own]: 'y' })),
    ],
    ['a copy beside the accounts', (own) => (cpSync(own, file('accounts/backup of 1001')), rmSync(file('devices')))],
    ['a mark that an editor puts before the text', (own) => writeFileSync(own, `\uFEFF${readFileSync(own, 'utf8')}`)],
    [
      'an account without its lists',
      (own) => spoil(own, (account) => ((account.orders = null), delete account.usedCodes)),
    ],
  ])('%s shuts nobody out, and everybody keeps his id', async (_, damage) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const first = start();
    await first.logIn(KEY);
    const second = new Player(first.services);
    await second.logIn('the key of another device');
    await second.save(7);
    damage(file(`accounts/${first.id}`));

    const { services } = start();
    const [owner, other, fresh] = [new Player(services), new Player(services), new Player(services)];
    await fresh.logIn('the key of a new device');
    await owner.logIn(KEY);
    expect(await other.logIn('the key of another device')).toBe(saveOf(7));
    expect([owner.id, other.id]).toEqual([first.id, second.id]);
    expect([first.id, second.id]).not.toContain(fresh.id);
    expect((await owner.save(8)).code).toBe(0);
    expect((await owner.call('/api/createRecharge', { product_id: '1' })).code).toBe(0);
  });

  it('whoever comes while the disk is full is nobody until he is written down, and ends nobody’s game', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const store = fileStore(folder);
    const { write } = store;
    const full = async (): Promise<void> => {
      throw new Error('ENOSPC');
    };
    const own = createServices({ store });
    const old = new Player(own);
    await old.logIn(KEY);
    const { data: order } = await old.call<{ game_order: string }>('/api/createRecharge', { product_id: 7 });
    store.write = full;
    const [again, fresh] = [new Player(own), new Player(own)];
    await expect(again.logIn(KEY)).rejects.toThrow();
    await expect(fresh.logIn('the key of a new device')).rejects.toThrow();
    expect((await old.call('/host/pay', order)).code).not.toBe(0);
    store.write = write;
    expect((await old.save(3)).code).toBe(0);
    expect((await old.call('/api/getRechargeNotDistributeRewards')).data).toEqual([]);
    await fresh.logIn('the key of a new device');
    await fresh.save(5);

    const next = start();
    await next.logIn('the key of somebody else');
    const back = new Player(next.services);
    expect(await back.logIn('the key of a new device')).toBe(saveOf(5));
    expect([back.id, next.id]).toEqual([fresh.id, fresh.id + 1]);
  });

  it('a folder that can’t be read is not taken for an empty one', async () => {
    writeFileSync(join(folder, 'accounts'), '');
    await expect(fileStore(folder).names('accounts')).rejects.toThrow('ENOTDIR');
    expect(await fileStore(folder).names('reports')).toEqual([]);
  });

  it('only one server works with a folder', async () => {
    const free = await claim(folder);
    expect(await claim(folder)).toBeNull();
    free!();
    const again = await claim(folder);
    expect(again).toBeTypeOf('function');
    again!();
  });

  it('of many servers that start at one moment after a crash one gets the folder', async () => {
    // Where nobody else's servers answer.
    const doors = mkdtempSync(join(tmpdir(), 'n-'));
    vi.stubEnv('TMPDIR', doors);
    const free = await claim(folder);
    const left = readdirSync(doors);
    expect(left).toHaveLength(1);
    free!();
    for (let i = 0; i < 5; i++) {
      // What a process leaves that was killed.
      for (const name of left) writeFileSync(join(doors, name), '');
      const claims = await Promise.all(Array.from({ length: 6 }, () => claim(folder)));
      const owners = claims.filter((one) => one !== null);
      expect(owners).toHaveLength(1);
      owners[0]();
    }
    rmSync(doors, { recursive: true });
  });
});

test('documents that nobody uses leave the memory', async () => {
  setFlagsFromString('--expose-gc');
  const collect = runInNewContext('gc') as () => void;
  const shelf = new Shelf(memoryStore(new Map([['big', '{"n":1}']])));
  const used = (await shelf.find<{ n: number }>('big'))!;
  await new Promise((go) => setTimeout(go));
  collect();
  expect(await shelf.find('big')).toBe(used);
  const seen = await (async () => new WeakRef((await shelf.take('small', () => ({}))) as object))();
  await new Promise((go) => setTimeout(go));
  collect();
  expect(seen.deref()).toBeUndefined();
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
  const texts = new Map<string, string>();
  const store = (): Parameters<typeof createServices>[0] => ({ store: memoryStore(texts) });
  const player = new Player(createServices(store()));
  await player.logIn(KEY);
  texts.set(`accounts/${player.id}`, texts.get(`accounts/${player.id}`)!.replace('"banned":false', '"banned":true'));
  const later = new Player(createServices(store()));
  expect(await later.call('/api/isSensitive', {}, player.heads)).toMatchObject({ code: 1 });
  expect(await later.call('/api/reportResource', [], player.heads)).toMatchObject({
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
