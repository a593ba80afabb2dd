/*
 * Runs the hub's account requests against an OnlineDevice, whose own services answer in the same
 * process. Before each test a new device logs in and its hub is kept in `gd`. Tests then replace
 * `env.fetch` to stage failures or fixed answers, and read the results from callbacks and from the
 * hub's state. A restart of the game is another `logIn`, which returns a new hub for the same
 * device, so what has to survive must come from storage or from the services.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { Order } from '../../src/center/hub/orders';
import { env } from '../../src/engine';
import { saveOf } from '../center/fakeDevice';
import { OnlineDevice } from './online';

/**
 * The code that a failed request for an exchange code or a notice passes on. Other requests in
 * `calls` report false, 0 or nothing.
 */
const NO_ANSWER = 3;

/**
 * A request with a callback, which receives `failure` if the request fails. `calls` contains all such requests except
 * those for ladders and trials.
 */
type Call = [name: string, failure: unknown, start: (gd: GD, done: (...answer: unknown[]) => void) => void];
/**
 * The login gets its callback through `gd.loginFunc`, not as an argument. A failed login check
 * reports 0, which is also the answer for a valid session, so it can't be told from success. For
 * `switches`, undefined means that the callback runs without arguments.
 */
const calls: Call[] = [
  ['login', false, (gd, done) => ((gd.loginFunc = done), gd.checkUserInfo_req())],
  ['login check', 0, (gd, done) => gd.VKServerToken((code) => done(code))],
  ['upload', false, (gd, done) => gd.vornRequsetDt_req('{}', done)],
  ['profile', false, (gd, done) => gd.upDateUserInfo_req(done)],
  ['a table', false, (gd, done) => gd.vornGetConfigsByKey_req('controlSwCfg', done)],
  ['exception', false, (gd, done) => gd.commitUserExceptionInfo_req('{}', done)],
  ['exchange code', NO_ANSWER, (gd, done) => gd.vornGiftCodeCheck_req('YEYING', done)],
  ['notice', NO_ANSWER, (gd, done) => gd.vornGetNewNotice_req(done)],
  ['switches', undefined, (gd, done) => gd.vornGetConfigsList_req(done)],
  ['clock', false, (gd, done) => gd.VKServerTime(done)],
  ['name', false, (gd, done) => gd.VK_saveNickName('阿守', done)],
  ['new order', false, (gd, done) => gd.vorn_sendPayInfo('1', done)],
  ['open orders', false, (gd, done) => gd.vorn_queryPendingOrder(done)],
  ['delivery', false, (gd, done) => gd.vorn_queryLunXun(done)],
  ['confirmation', false, (gd, done) => gd.vorn_confirmPurchase('a1', done)],
  ['another player’s save', false, (gd, done) => gd.VKGetUserInfo('7', done)],
];

/** A connection that loses all data, so that a request ends only when it is aborted. */
const neverAnswers: typeof env.fetch = (_, init) =>
  new Promise((_go, fail) => init!.signal!.addEventListener('abort', () => fail(init!.signal!.reason)));
/**
 * These fail at different stages: before a promise exists, while connecting, by status, while the
 * body is read, and in the shape of the parsed data.
 */
const failures: [name: string, fetch: typeof env.fetch][] = [
  ['no answer', neverAnswers],
  ['no connection', () => Promise.reject(new TypeError('Failed to fetch'))],
  [
    'an invalid address',
    () => {
      // Thrown by the call itself, not as a rejection, so a handler attached to the returned
      // promise would miss it.
      throw new TypeError('Invalid URL');
    },
  ],
  ['a server error', async () => new Response('{"code":0,"data":[]}', { status: 500 })],
  ['an HTML page', async () => new Response('<html>')],
  ['an empty response', async () => new Response('')],
  ['unexpected JSON', async () => new Response('[0]')],
  [
    'an interrupted response',
    async () => new Response(new ReadableStream({ pull: (stream) => stream.error(new Error('reset')) })),
  ],
];

let device: OnlineDevice;
let gd: GD;
beforeEach(async () => {
  // The constructor installs its own `env.fetch` and timers, which also replaces whatever
  // `env.fetch` the previous test left behind.
  device = new OnlineDevice();
  gd = await device.logIn();
  gd.isNewGuide = false;
});

// Takes the requests one at a time, so that a late second callback or a shared timer can't be
// credited to another request.
it.each(failures)('with %s, each request reports its failure once, and asynchronously', async (_, fetch) => {
  // Replaced only now, because the login in `beforeEach` needs services that answer.
  env.fetch = fetch;
  for (const [name, failure, start] of calls) {
    const done = vi.fn();
    start(gd, done);
    expect(done, name).not.toHaveBeenCalled();
    // Lets pending promises settle. Requests that have failed by now have reported it; one without
    // an answer still waits for its timer.
    await new Promise(setImmediate);
    // Runs the timers of 10 s or more. With `neverAnswers` this is what aborts the request, and so
    // the step that ends it.
    device.runLongTimers();
    await new Promise(setImmediate);
    // Comparing the whole list of calls checks both the arguments and that there was exactly one
    // call.
    expect(done.mock.calls, name).toEqual([failure === undefined ? [] : [failure]]);
    // The login leaves its callback in the hub, where it would still be set while the later
    // requests run.
    gd.loginFunc = null;
  }
});

// The answers are compared without waiting, so here the callbacks run synchronously, unlike those
// of failed requests.
test('a game without services sends no save, name, order or report', async () => {
  gd.ad = { ...gd.ad, hasServices: false };
  const sent = vi.spyOn(env, 'fetch');
  const answers: unknown[] = [];
  const record = (...answer: unknown[]): void => void answers.push(answer[0]);
  gd.vornRequsetDt_req('{}', record);
  gd.vornGetConfigsList_req(record);
  gd.VK_saveNickName('阿守', record);
  gd.vorn_sendPayInfo('1', record);
  gd.vorn_queryLunXun(record);
  gd.VKRiskReport('Gem', 5, 10);
  gd.vornRiskReset_req();
  // In the order of the calls above: the upload counts as done (true), the switches come without a
  // value, and the name, order and delivery are refused. The two risk calls take no callback.
  expect(answers).toEqual([true, undefined, false, false, false]);
  expect(sent).not.toHaveBeenCalled();
});

// JSON leaves out an undefined field, so the first case is an answer without `data`. Converted
// carelessly to a number, null and '' would become 0 and move the clock to 1970.
test.each([undefined, null, '', 'soon', {}, { time: 5 }])('a server time of %j is ignored', async (data) => {
  const { serverTimeOff } = gd;
  env.fetch = async () => Response.json({ code: 0, data });
  await new Promise((done) => gd.VKServerTime(done));
  expect(gd.serverTimeOff).toBe(serverTimeOff);
});

describe('a login', () => {
  // The first hub uploads a save, and a second login must bring the same save back from the
  // services.
  it("sets the save's name and the clock, and loads the server's copy of the save", async () => {
    const text = JSON.stringify(saveOf(gd, { playerName: '阿守', netDataDtTime: 5 }));
    const taken = await new Promise((done) => gd.vornRequsetDt_req(text, done));
    expect(taken).toBe(true);

    gd = await device.logIn();
    expect(gd.cacheName).toBe(`brel_${gd.ad.channel.userId}`);
    // The services' clock is fixed at 12:05, five minutes ahead of the device's, and the login
    // must take over this difference.
    expect(gd.serverTime).toBe(device.now + 5 * 60_000);
    expect(gd.severDate).toEqual(JSON.parse(text));
  });

  // The same save is offered as plain JSON and as Base64, and both must give an equal object. The
  // text 'null' parses without an error but is no save, so `severDate` must stay null.
  const save = { v: 1, netData: { playerName: '阿守' }, hm: '' };
  const text = JSON.stringify(save);
  it.each([
    ['text', text, save],
    ['Base64', Buffer.from(text).toString('base64'), save],
    ['an empty string', '', null],
    ['invalid data', 'null', null],
  ])('handles a server copy that arrives as %s', async (_, resource, expected) => {
    env.fetch = async () => Response.json({ code: 0, data: { user_id: 77, resource } });
    gd.checkUserInfo_req();
    // `logIn` has reset `loginFunc` to null, so no callback announces the end of this login. The
    // new `cacheName`, built from user id 77, shows that the answer was handled.
    await vi.waitFor(() => expect(gd.cacheName).toBe('brel_77'));
    expect(gd.severDate).toEqual(expected);
  });

  // Both logins use the same device key and so the same account. The second one makes the first
  // hub's token invalid: its check changes from 0 to 51, and its upload reports false.
  it('on another device ends the session on this one, and further requests are refused', async () => {
    const status = (hub: GD) => new Promise((done) => hub.VKServerToken(done));
    expect(await status(gd)).toBe(0);
    const other = await device.logIn();
    expect([await status(gd), await status(other)]).toEqual([51, 0]);
    expect(await new Promise((done) => gd.vornRequsetDt_req(JSON.stringify(saveOf(gd)), done))).toBe(false);
  });
});

// A risk report passes no callback, so the ban has to reach the player through the `onShowUI`
// event. The hub also takes over the user id in the answer.
test('a ban is shown even if the request had no callback', async () => {
  const shown: string[] = [];
  gd.on('onShowUI', ({ name }) => void shown.push(name));
  env.fetch = async () => Response.json({ code: 5, data: { user_id: 77 } });
  gd.VKRiskReport('Gem', 5, 10);
  await vi.waitFor(() => expect(shown).toEqual(['layer_ban']));
  expect(gd.ad.channel.userId).toBe(77);
});

test('the profile is stored, and the game can check whether a table exists', async () => {
  expect(await new Promise((done) => gd.upDateUserInfo_req(done))).toBe(true);
  const has = (key: string) => new Promise((done) => gd.vornGetConfigsByKey_req(key, done));
  expect([await has('controlSwCfg'), await has('nothing')]).toEqual([true, false]);
});

// The callback gets two values: whether the request succeeded, and whether the name is accepted.
// The second name has a space and a hyphen between its characters, so separators must not hide the
// words.
test('a name that poses as customer service is rejected', async () => {
  const checkName = (name: string) => new Promise((done) => gd.VK_saveNickName(name, (...answer) => done(answer)));
  expect(await checkName('阿守')).toEqual([true, true]);
  expect(await checkName('官 方-客服')).toEqual([true, false]);
});

test("a tester can continue with another player's save", async () => {
  const data = JSON.stringify(saveOf(gd, { gold: 7, isNew: false }));
  env.fetch = async () => Response.json({ code: 0, data: { data } });
  expect(await new Promise((done) => gd.VKGetUserInfo('1002', done))).toBe(true);
  expect(gd.netData.gold).toBe(7);
});

describe('a paid order is delivered exactly once', () => {
  const CONFIRM = '/api/distributeReward';
  const restart = async (): Promise<void> => {
    gd = await device.logIn();
    gd.sendPayRewards = (product, gameOrder) => {
      gd.netData.gold += 60;
      gd.noteDelivered(product, gameOrder!);
    };
    // Must come before the query for paid orders: the save holds both the gold that a delivery
    // adds to and the list of orders already delivered.
    gd.loadNewerSave();
    await new Promise((done) => gd.vorn_queryLunXun(done));
    await new Promise(setImmediate);
  };
  /** Orders a product, restarts the game, and only then pays. */
  async function buy(): Promise<void> {
    const order = await new Promise<Order | false>((done) => gd.vorn_sendPayInfo('1', done));
    expect(order).toMatchObject({ product_id: '1', status: 0, pay_status: 0 });
    // The order exists but isn't paid, so this start must deliver nothing.
    await restart();
    expect(gd.netData.deliveredOrders).toEqual([]);
    // Pays directly at the services, as the host application would, without going through the
    // game's `env.fetch`.
    await device.services.handle('/host/pay', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...gd.identity() },
      body: JSON.stringify({ game_order: (order as Order).game_order }),
    });
  }
  const openOrders = () => new Promise((done) => gd.vorn_queryPendingOrder(done));

  // Each case installs a disturbance and returns the function that removes it.
  it.each<[string, () => () => void]>([
    ['when there are no errors', () => () => {}],
    [
      'when the confirmation is lost',
      () => {
        const { fetch } = env;
        env.fetch = (url, init) => (url.endsWith(CONFIRM) ? Promise.reject(new Error('lost')) : fetch(url, init));
        return () => void (env.fetch = fetch);
      },
    ],
    [
      'when only the answer to the confirmation is lost',
      () => {
        const { fetch } = env;
        // The services handle the request before the error is raised, so the order is confirmed
        // there while the game believes that it isn't.
        env.fetch = async (url, init) => {
          const answer = await fetch(url, init);
          return url.endsWith(CONFIRM) ? Promise.reject(new Error('lost')) : answer;
        };
        return () => void (env.fetch = fetch);
      },
    ],
    [
      "when the device can't save the delivered goods",
      () => {
        // Neither the gold nor the note of the delivery reaches the device's storage, so a later
        // start must still arrive at 160 with the old save on the device.
        const set = vi.spyOn(device.storage, 'set').mockImplementation(() => {
          throw new Error('full');
        });
        return () => set.mockRestore();
      },
    ],
  ])('%s', async (_, disturb) => {
    device.storage.set(gd.cacheName, JSON.stringify(saveOf(gd, { gold: 100 })));
    await buy();
    // Starts after the purchase, so that ordering and paying work and just the delivery is
    // disturbed.
    const calm = disturb();
    await restart();
    // 100 gold from the save plus 60 for the order. A second delivery in one of the later starts
    // would give 220.
    expect(gd.netData.gold).toBe(160);
    calm();
    for (let i = 0; i < 3; i++) {
      await restart();
      expect(gd.netData.gold).toBe(160);
    }
    // The list is empty once the services know of the delivery, so a lost confirmation must have
    // been repeated by now.
    expect(await openOrders()).toEqual([]);
  });

  it('to a new player after the tutorial, although his save is discarded each time he leaves the tutorial early', async () => {
    // Another key logs in another account, which doesn't have the save of the one from
    // `beforeEach`.
    device.deviceKey = 'the key of another phone';
    await restart();
    await buy();
    for (let i = 0; i < 2; i++) {
      await restart();
      // The order is paid, but goods added now would vanish with the discarded save, so it has to
      // stay open.
      expect(gd.netData.gold).toBe(0);
      gd.writeLocalSave();
    }
    // From here on the save is kept, so the next start may deliver: 0 + 60 = 60 gold.
    gd.doneAllGuide();
    gd.writeLocalSave();
    await restart();
    expect(gd.netData.gold).toBe(60);
    expect(await openOrders()).toEqual([]);
  });
});
