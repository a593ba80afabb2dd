import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { request, type IncomingMessage, type Server } from 'node:http';
import { connect, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterAll, beforeAll, describe, expect, it, test, vi } from 'vitest';
import { createServices, MAX_BODY_LENGTH } from '../../services';
import { Db } from '../../services/database';
import { createWebServer } from '../../services/web';
import { env } from '../../src/engine';
import { OnlineDevice } from '../network/online';
import { Player, saveMadeAt } from './player';

const folder = mkdtempSync(join(tmpdir(), 'night-camp-'));
const dist = join(folder, 'dist');
const database = new Db();
const services = createServices({ database });
const saveKept = (id: number): unknown =>
  database.transaction((db) => db.one('SELECT * FROM saves WHERE player = ?', id));
let server: Server;
let port: number;

beforeAll(async () => {
  mkdirSync(join(dist, 'assets'), { recursive: true });
  writeFileSync(join(folder, 'secret.json'), '{}');
  writeFileSync(join(dist, 'index.html'), '<!doctype html>');
  writeFileSync(join(dist, 'assets/index-BfK2x9_a.js'), '// game\n'.repeat(1000));
  writeFileSync(join(dist, 'assets/index-BfK2x9_a.js.gz'), gzipSync('// game\n'.repeat(1000)));
  writeFileSync(join(dist, 'assets/heads-0-120ed88f.webp'), Buffer.alloc(3000));
  server = createWebServer(services, dist);
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  port = (server.address() as AddressInfo).port;
});
afterAll(() => {
  server.close();
  server.closeAllConnections();
  rmSync(folder, { recursive: true });
});

interface Sent {
  method?: string;
  headers?: Record<string, string>;
  body?: string;
}

/**
 * Sends a request exactly as given, which `fetch` wouldn't always do. Returns null if the server closes the connection.
 */
const send = (path: string, { method = 'GET', headers = {}, body }: Sent = {}): Promise<IncomingMessage | null> =>
  new Promise((done) => {
    const sent = request({ port, host: '127.0.0.1', path, method, headers, agent: false }, (answer) => {
      answer.on('error', () => {}).resume();
      done(answer);
    });
    sent.on('error', () => done(null));
    // The server may answer and close the connection while the body is still being sent.
    sent.on('socket', (socket) => socket.on('error', () => {}));
    sent.end(body);
  });

describe('files', () => {
  it.each([
    ['/', 'text/html; charset=utf-8', 'no-cache', undefined],
    ['/index.html?v=2', 'text/html; charset=utf-8', 'no-cache', undefined],
    ['/assets/index-BfK2x9_a.js', 'text/javascript; charset=utf-8', 'public, max-age=31536000, immutable', 'gzip'],
    ['/assets/heads-0-120ed88f.webp', 'image/webp', 'public, max-age=31536000, immutable', undefined],
  ])('%s has the right type, caching and compression', async (path, type, cache, packing) => {
    const headers = { 'Accept-Encoding': 'gzip, deflate' };
    const first = (await send(path, { headers }))!.headers;
    expect(first).toMatchObject({ 'content-type': type, 'cache-control': cache });
    expect(first['content-encoding']).toBe(packing);
    expect((await send(path, { headers: { ...headers, 'If-None-Match': first.etag! } }))!.statusCode).toBe(304);
  });

  it('support resuming an interrupted download', async () => {
    const path = '/assets/heads-0-120ed88f.webp';
    const { etag } = (await send(path))!.headers;
    const rest = await send(path, { headers: { Range: 'bytes=1000-', 'If-Range': etag! } });
    expect([rest!.statusCode, rest!.headers['content-range']]).toEqual([206, 'bytes 1000-2999/3000']);
  });

  it.each([
    '/../secret.json',
    '/%2e%2e/secret.json',
    '/..%2fsecret.json',
    '/assets/../../secret.json',
    '/assets',
    '/%',
    '/%00',
  ])("%s isn't served", async (path) => expect((await send(path))!.statusCode).toBe(404));
});

test('a connection stays open between requests that are half a minute apart', async () => {
  const { headers } = (await send('/', { headers: { Connection: 'keep-alive' } }))!;
  expect(Number(/timeout=(\d+)/.exec(String(headers['keep-alive']))?.[1])).toBeGreaterThan(40);
});

test('pipelined requests on one connection are answered in order', async () => {
  const client = connect(port, '127.0.0.1');
  const paths = ['/assets/heads-0-120ed88f.webp', '/nothing', '/api/getServerTime', '/'];
  client.write(paths.map((path) => `GET ${path} HTTP/1.1\r\nHost: x\r\n\r\n`).join(''));
  let text = '';
  for await (const part of client) {
    text += part;
    if (text.endsWith('<!doctype html>')) break;
  }
  expect(text.match(/(?<=HTTP\/1.1 )\d+|(?<=Content-Type: )[\w/]+/g)).toEqual([
    '200',
    'image/webp',
    '404',
    '200',
    'application/json',
    '200',
    'text/html',
  ]);
});

test("a single address can't use up the limit for new accounts", async () => {
  const join = async (address: string, i: number): Promise<boolean> => {
    const headers = { 'Content-Type': 'application/json', 'X-Forwarded-For': `8.8.8.8, ${address}` };
    const body = JSON.stringify({ device_key: `the key of newcomer ${i} at ${address}` });
    const answer = await fetch(`http://127.0.0.1:${port}/host/login`, { method: 'POST', headers, body });
    return (await answer.json()).code === 0;
  };
  const joined = await Promise.all(Array.from({ length: 100 }, (_, i) => join('9.9.9.9', i)));
  expect(joined.filter(Boolean)).toHaveLength(15);
  expect(await join('7.7.7.7', 0)).toBe(true);
});

test("a client that never reads its answers is disconnected before they fill the server's memory", async () => {
  let answers = 0;
  const request: typeof services.request = async () => {
    answers++;
    return { status: 200, headers: {}, json: { data: 'x'.repeat(4_000_000) } };
  };
  const busy = createWebServer({ ...services, request }, dist);
  busy.timeout = 100;
  await new Promise<void>((done) => busy.listen(0, '127.0.0.1', done));
  const isCut = new Promise((done) => busy.once('connection', (socket) => socket.once('close', done)));
  const client = connect((busy.address() as AddressInfo).port, '127.0.0.1').on('error', () => {});
  client.write('GET /api/getServerTime HTTP/1.1\r\nHost: x\r\n\r\n'.repeat(50));
  await isCut;
  // The operating system buffers a few megabytes for the client.
  expect(answers).toBeLessThan(10);
  client.destroy();
  busy.close();
});

it.each(['gzip', 'br', 'identity'])(
  'answers of any length arrive unchanged with the encoding `%s`',
  async (packing) => {
    const headers = { 'Accept-Encoding': packing };
    const phone = new Player({
      handle: (url, init) =>
        fetch(`http://127.0.0.1:${port}${url}`, { ...init, headers: { ...headers, ...(init?.headers as object) } }),
    });
    const key = `the key of a player with ${packing}`;
    await phone.logIn(key);
    for (const [stamp, letters] of [10, 10_000, 120_000].entries()) {
      const resource = JSON.stringify({ netData: { netDataDtTime: stamp, playerName: '阿"守'.repeat(letters) } });
      expect((await phone.call('/api/updateUserResource', { resource })).code).toBe(0);
      expect((await phone.logIn(key)) === resource).toBe(true);
    }
  },
);

test("incomplete long requests don't block other clients, and are dropped when their memory is needed", async () => {
  const requestHead = `POST /api/getServerTime HTTP/1.1\r\nHost: x\r\nContent-Length: ${MAX_BODY_LENGTH}\r\n\r\n`;
  const half = Buffer.alloc(MAX_BODY_LENGTH / 2, 'x');
  const { timeout } = server;
  // Without a timeout, connections are closed only when their memory is needed.
  server.timeout = 0;
  const halves = Array.from({ length: 42 }, () => connect(port, '127.0.0.1').on('error', () => {}));
  await Promise.all(
    halves.map((one) => new Promise((sent) => one.write(Buffer.concat([Buffer.from(requestHead), half]), sent))),
  );
  const headers = { 'Content-Type': 'application/json' };
  for (let i = 0; i < 5; i++) {
    expect((await send('/api/checkUserInfo', { method: 'POST', headers, body: '{}' }))?.statusCode).toBe(200);
  }
  // The server must have dropped some of the long requests to make room for the others.
  await vi.waitFor(() => expect(halves.some(({ closed }) => closed)).toBe(true), 60_000);
  for (const one of halves) one.destroy();
  server.timeout = timeout;
});

test("a thousand malformed requests cause no server error, and don't affect other players", async () => {
  const victim = new Player(services);
  await victim.logIn('the key of a quiet player');
  await victim.uploadSaveMadeAt(5);
  const { data: order } = await victim.call<{ game_order: string }>('/api/createRecharge', { product_id: 1 });
  await victim.call('/host/pay', order);
  const rogue = new Player(services);
  await rogue.logIn('the key of somebody else');
  const before = await saveKept(victim.id);

  let seed = 1;
  const pick = <T>(...from: T[]): T => {
    seed = (seed * 48271) % 2147483647;
    return from[Math.floor((seed / 2147483647) * from.length)];
  };
  const routes = [
    'checkUserInfo checkLoginStatus updateUserInfo updateUserResource resetResource getServerTime getGameConfigList',
    'getNewConfigs getNoticeConfigs exchangeByCode isSensitive reportResource commitUserExceptionInfo createRecharge',
    'getRechargeNotDistributeRewards distributeReward nothing __proto__',
  ].flatMap((names) => names.split(' ').map((name) => `/api/${name}`));
  const paths = [
    ...routes,
    ...routes,
    '/host/login',
    '/host/pay',
    '/host/cancelAccount',
    '/api',
    '//',
    '/api/../data',
    '*',
  ];
  const values = (): unknown =>
    pick<unknown>(
      null,
      -1,
      1e308,
      '',
      '0',
      'x'.repeat(5000),
      [],
      {},
      [[]],
      true,
      victim.id,
      `host${victim.id}`,
      order,
      saveMadeAt(9),
    );
  const names = [
    'uid',
    'token',
    'resource',
    'code',
    'game_order',
    'product_id',
    'info',
    'key',
    'device_key',
    '__proto__',
  ];
  const bodies = (): string =>
    pick(
      () => JSON.stringify(values()),
      () => JSON.stringify(Object.fromEntries(names.map((name) => [name, values()]))),
      () => JSON.stringify([{ resource_key: values(), change_value: values(), remain: values() }]),
      () => JSON.stringify({ ...order, resource: saveMadeAt(9) }),
      () => JSON.stringify({ ...order, resource: saveMadeAt(9) }),
      () => pick('', '{', '"\\ud800', '\0\xff', '['.repeat(50_000), '{"__proto__":{"code":0}}'),
    )();

  const statusCodes = new Set<number>();
  const one = async (i: number): Promise<void> => {
    const headers: Record<string, string> = {
      ...rogue.headers,
      // The headers contain the attacker's own login, his token with another player's id, or no valid login.
      ...pick<object>(
        {},
        { uid: victim.headers.uid, userId: victim.headers.userId },
        { userId: victim.headers.userId },
        { uid: pick('host', '../../x', 'host99999999999999999'), userId: pick('0', '1e3', '../1001', '__proto__') },
        { Authorization: pick('Bearer ', 'Bearer null', 'Basic eDp5', '') },
      ),
      'Content-Type': pick('application/json', 'application/json', 'application/json', 'text/plain', ''),
    };
    const method = pick('POST', 'POST', 'POST', 'GET', 'PUT', 'DELETE', 'OPTIONS', 'TRACE', 'PROPFIND', 'HEAD');
    const body = i % 200 ? bodies() : JSON.stringify({ resource: 'x'.repeat(MAX_BODY_LENGTH) });
    const answer = await send(pick(...paths), { method, headers, body });
    statusCodes.add(answer?.statusCode ?? 0);
  };
  for (let i = 0; i < 1000; i += 20) {
    // One of the requests may have deleted the attacker's account.
    await rogue.logIn('the key of somebody else');
    await Promise.all(Array.from({ length: 20 }, (_, n) => one(i + n)));
  }
  // Finally, send something that isn't HTTP.
  await new Promise((done) =>
    connect(port, '127.0.0.1').on('close', done).on('error', done).resume().end('\x16\x03\x01 hello\r\n\r\n'),
  );

  expect([...statusCodes]).toEqual(expect.arrayContaining([200, 204, 400, 404, 405, 413, 415]));
  expect(statusCodes).not.toContain(500);
  expect(await saveKept(victim.id)).toEqual(before);
  expect(({} as { code?: number }).code).toBeUndefined();
  expect((await victim.call('/api/getRechargeNotDistributeRewards')).data).toHaveLength(1);
  expect(await victim.logIn('the key of a quiet player')).toBe(saveMadeAt(5));
});

test('if the server stops while the game is running, pending and later requests report a failure', async () => {
  const device = new OnlineDevice(services);
  const gd = await device.logIn();
  const stopping = createWebServer({ ...services, request: () => new Promise(() => {}) }, dist);
  await new Promise<void>((done) => stopping.listen(0, '127.0.0.1', done));
  const { port: address } = stopping.address() as AddressInfo;
  env.fetch = (url, init) => fetch(new URL(url, `http://127.0.0.1:${address}`), init);

  const play = (): Promise<unknown[]> =>
    Promise.all([
      new Promise((done) => gd.VKServerTime(done)),
      new Promise((done) => gd.vornRequsetDt_req('{}', done)),
      new Promise((done) => gd.vornGiftCodeCheck_req('YEYING666', done)),
      new Promise((done) => gd.VKServerToken(done)),
      new Promise((done) => gd.vorn_queryPendingOrder(done)),
    ]);
  const caught = play();
  await new Promise((done) => stopping.once('request', done));
  stopping.close();
  stopping.closeAllConnections();
  const failures = [false, false, 3, 0, false];
  expect(await caught).toEqual(failures);
  expect(await play()).toEqual(failures);
});
