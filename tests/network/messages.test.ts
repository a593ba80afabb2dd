/*
 * Checks the message queue of NetworkMgr against a scripted service. The fake `fetch` records each
 * message in `sent` with its time, and takes its reply from `answers`. Time passes only through
 * `wait`, which steps the game's clock, so that retries and timeouts happen at exact seconds.
 */
import { createHmac } from 'node:crypto';
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { settings } from '../../src/configs';
import { env } from '../../src/engine';
import { LoginMgr } from '../../src/libs/LoginMgr';
import { NO_ANSWER, NetworkMgr } from '../../src/libs/network/NetworkMgr';
import { TestGame } from '../../headless/harness';

/**
 * A text that is easy to find, so that the first test can search messages, errors and logs for it.
 */
const KEY = 'a key of the test';

/**
 * `at` is in whole seconds of game time since the start of the test, and `text` is the body
 * exactly as it was sent.
 */
interface SentMessage {
  at: number;
  text: string;
  head: { route: string; mid: string; uid: number; token: string; mi: string };
}

let game: TestGame;
let network: NetworkMgr;
let sent: SentMessage[];
/** The service's answers to the next messages, in order. The last answer repeats. */
let answers: (object | string | null)[];

beforeEach(() => {
  settings.signingKey = KEY;
  sent = [];
  answers = [{}];
  const start = Date.parse('2026-03-02T12:00+08:00');
  const fetch = async (_: string, init?: RequestInit): Promise<Response> => {
    const text = init!.body as string;
    const { head } = JSON.parse(text);
    sent.push({ at: Math.round((game.now - start) / 1000), text, head });
    // With `[null, {}]` the first message gets null and every later one gets `{}`.
    const answer = answers.length > 1 ? answers.shift()! : answers[0];
    // This promise never settles, so the attempt can end only by the queue's own timeout.
    if (answer === null) return new Promise(() => {});
    if (typeof answer === 'string') return new Response(answer);
    // The body names the message that it answers, so a test notices if a callback gets another
    // message's answer.
    return Response.json({ head: { mid: head.mid, ...answer }, body: { of: head.mid } });
  };
  game = new TestGame({ now: start, fetch });
  network = new NetworkMgr();
  // The queue is checked every second. This timeout ends between two checks, so that rounding doesn't matter.
  network.overTime = 4500;
});
afterEach(() => void (settings.signingKey = ''));

/**
 * Moves the clock in steps of a quarter second. Before each step, and after the last, pending
 * promises settle, so an answer is handled before more time passes.
 */
async function wait(seconds: number): Promise<void> {
  for (let i = 0; i < seconds * 4; i++) {
    await new Promise(setImmediate);
    game.step(0.25);
  }
  await new Promise(setImmediate);
}

test('a message is signed over its number, player and body, in the format that the service expects', async () => {
  const log = vi.spyOn(env, 'log');
  answers = [{ token: 'proof', uid: 7, servertime: 5, code: 3 }];
  // JavaScript puts integer-like keys first, in ascending order, so this body is written as
  // `{"2":"夜","10":1,"b":[]}`. The signature must cover that order.
  network.xhrPost('http.a', { '10': 1, '2': '夜', b: [] });
  await wait(1);
  network.xhrPost('http.b', { a: 1 });
  await wait(1);
  // HMAC-SHA1 gives 40 hex digits, and the first 5 are dropped, which leaves 35.
  const sign = (text: string): string => createHmac('sha1', KEY).update(text).digest('hex').slice(5);
  // The first message still has uid 0 and no token. Its answer supplies both, and the second
  // message must use them, in its signature too.
  expect(sent.map(({ head }) => head)).toEqual([
    {
      route: 'http.a',
      mid: '1',
      uid: 0,
      token: '',
      mi: sign(`mid:1&uid:0&key:${KEY}&data:{"2":"夜","10":1,"b":[]}`),
    },
    { route: 'http.b', mid: '2', uid: 7, token: 'proof', mi: sign(`mid:2&uid:7&key:${KEY}&data:{"a":1}`) },
  ]);
  expect([...sent.map(({ text }) => text), ...game.errors, ...log.mock.calls.flat()].join()).not.toContain(KEY);
});

describe('each message calls back exactly once', () => {
  const body = { of: '1' };
  // The columns are the answers, the limit of attempts, the seconds at which the message is sent,
  // and the callback's arguments. A timeout of 4.5 s is noticed at the check at 5 s, and the third
  // attempt follows at the next check, at 6 s. After an unreadable answer the message is repeated
  // at 3 s.
  it.each<[string, typeof answers, number, number[], unknown[]]>([
    ['answered', [{}], 1, [0], [body, 0]],
    ['refused', [{ code: 12 }], 1, [0], [body, 12]],
    ['never answered', [null], 1, [0], [null, NO_ANSWER]],
    ['answered with invalid data', ['<html>'], 1, [0], [null, NO_ANSWER]],
    ['answered at the last attempt', [null, null, {}], 3, [0, 5, 6], [body, 0]],
    ['sent again after a failure', ['', {}], 2, [0, 3], [body, 0]],
    ['abandoned after three attempts', [null], 3, [0, 5, 6], [null, NO_ANSWER]],
  ])('when it is %s', async (_, given, limit, times, end) => {
    answers = given;
    network.limitMessageNum = limit;
    const done = vi.fn();
    network.xhrPost('http.a', {}, done);
    // Longer than any case needs, so that an extra attempt or a second callback would show up.
    await wait(20);
    expect(sent.map(({ at }) => at)).toEqual(times);
    expect(done.mock.calls).toEqual([end]);
  });

  it('even if another message is answered first', async () => {
    // Message 1 gets no answer and message 2 does. If the queue matched answers by order instead
    // of number, the first callback would receive the second body.
    answers = [null, {}];
    const done = vi.fn();
    network.xhrPost('http.a', {}, done);
    network.xhrPost('http.b', {});
    await wait(7);
    expect(done.mock.calls).toEqual([[null, NO_ANSWER]]);
  });
});

test('messages in a locked queue wait for the next answer, and are then sent in order', async () => {
  answers = [null, {}];
  network.xhrPost('http.first', {});
  // Set after the first message has left, so that it holds back just the three that follow.
  network.isLock = true;
  for (const route of ['http.a', 'http.b', 'http.c']) network.xhrPost(route, {});
  await wait(1);
  expect(sent).toHaveLength(1);
  // The first message is never answered, so it is the end of its wait, about 5 s after sending,
  // that must release the others.
  await wait(7);
  expect(sent.map(({ head }) => head.route)).toEqual(['http.first', 'http.a', 'http.b', 'http.c']);
});

test("a guest keeps his id at the next login, and his name doesn't reveal the id", async () => {
  const login = new LoginMgr(network);
  const body = await new Promise((done) => {
    login.doLogin(done);
    // The clock has to run while the login is pending, or this promise would not resolve.
    void wait(1);
  });
  expect(body).toEqual({ of: '1' });
  login.doLogin(() => {});
  // The second login is already in `sent` without any waiting, because an idle queue sends at
  // once.
  const [first, second] = sent.map(({ text }) => JSON.parse(text).body);
  expect(first).toMatchObject({ type: 'web', share_id: 2, channel: 7 });
  expect(second).toEqual(first);
  expect(first.openid.length).toBeGreaterThan(30);
  expect(first.name).not.toBe(first.openid);

  answers = [{ code: 9 }];
  const kept = vi.fn();
  login.setInfo({ value1: '' }, kept);
  await wait(1);
  // Code 9 is a refusal, which `setInfo` reduces to false.
  expect(kept.mock.calls).toEqual([[false]]);
});
