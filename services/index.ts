import { accounts, playerOf } from './accounts';
import { bosses } from './bosses';
import { codes } from './codes';
import { content, type Operator } from './content';
import { Db } from './database';
import { duels, newcomers as newcomersLadder } from './duels';
import { host } from './host';
import { notices } from './notices';
import { orders } from './orders';
import { reports } from './reports';
import { saves } from './saves';
import { scores } from './scores';
import { switches } from './switches';
import { code, readJson, Refusal, type House, type Topic } from './topic';
import { words } from './words';

/** One file each. A new topic needs only its name here. */
const topics: ((house: House) => Topic)[] = [
  accounts,
  saves,
  switches,
  notices,
  codes,
  words,
  reports,
  orders,
  duels,
  newcomersLadder,
  bosses,
  scores,
  host,
];

/** Longest body in bytes: a save, written as a text within a text. */
export const LONGEST_BODY = 8_000_000;
const LONGEST_FROM_STRANGERS = 10_000;

export interface Services {
  /** Is that the path of a route? */
  knows(path: string): boolean;
  /** Answers like `fetch`, for text bodies. Never throws. */
  handle(url: string, init?: RequestInit): Promise<Response>;
}

interface Options {
  database?: Db;
  now?: () => number;
  operator?: Operator;
  /** Pages besides the game's own that may call: "https://play.example.com". */
  origins?: readonly string[];
  /** New accounts a minute. */
  newcomers?: number;
}

/** The operator's services, all in one process: give `handle` to the game instead of a network, or to a web server. */
export function createServices({
  database = new Db(),
  now = Date.now,
  operator = content,
  origins = [],
  newcomers = 60,
}: Options = {}): Services {
  const parts = topics.map((topic) => topic({ now, operator, newcomers }));
  const open = new Map(parts.flatMap((part) => Object.entries(part.open ?? {})));
  const personal = new Map(parts.flatMap((part) => Object.entries(part.personal ?? {})));
  const paths = new Set([...open.keys(), ...personal.keys()].map((route) => route.split(' ')[1]));

  function answer(db: Db, method: string, path: string, init: RequestInit): unknown {
    const refuse = (status: number, why: string): Refusal => new Refusal(code.badRequest, why, undefined, status);
    const route = `${method} ${path}`;
    const forAll = open.get(route);
    const forOne = personal.get(route);
    if (!forAll && !forOne) throw paths.has(path) ? refuse(405, 'method') : refuse(404, 'path');

    const heads = new Headers(init.headers);
    // Before his words are read: strangers get little time.
    const player = forAll ? null : playerOf(db, heads);
    let body: unknown;
    if (method === 'POST') {
      if (!/^application\/json\b/i.test(heads.get('Content-Type') ?? '')) throw refuse(415, 'content type');
      if (typeof init.body !== 'string') throw refuse(400, 'body');
      if (init.body.length > (player ? LONGEST_BODY : LONGEST_FROM_STRANGERS)) throw refuse(413, 'body');
      body = readJson(init.body);
      if (body === undefined) throw refuse(400, 'json');
    }
    return player ? forOne!(player, body, db) : forAll!(body, db);
  }

  /** A page that calls names where it comes from. Its own server has the same address. */
  function isWelcome(heads: Headers): boolean {
    const origin = heads.get('Origin');
    const own = ['http', 'https'].map((scheme) => `${scheme}://${heads.get('Host')}`);
    return origin === null || [...own, ...origins].includes(origin);
  }

  return {
    knows: (path) => paths.has(path),
    async handle(url, init = {}) {
      const heads = new Headers(init.headers);
      const origin = heads.get('Origin') ?? '';
      const page: Record<string, string> = origins.includes(origin) ? { 'Access-Control-Allow-Origin': origin } : {};
      const reply = (status: number, json: object): Response =>
        new Response(JSON.stringify(json), {
          status,
          headers: {
            'Content-Type': 'application/json; charset=utf-8',
            'Cache-Control': 'no-store',
            Vary: 'Origin',
            ...page,
          },
        });
      const method = init.method ?? 'GET';
      try {
        const { pathname } = new URL(url, 'http://game');
        if (!isWelcome(heads)) throw new Refusal(code.badRequest, 'origin', undefined, 403);
        if (method === 'OPTIONS') return new Response(null, { status: 204, headers: { ...page, ...PREFLIGHT } });
        const data = await database.change((db) => answer(db, method, pathname, init));
        return reply(200, { code: 0, data: data ?? null });
      } catch (error) {
        if (error instanceof Refusal) {
          return reply(error.status, { code: error.code, data: error.data, msg: error.message });
        }
        console.error(method, url, error);
        return reply(500, { code: code.broken, msg: '服务器系统异常!' });
      }
    },
  };
}

const PREFLIGHT = {
  'Access-Control-Allow-Headers': 'content-type, uid, channelid, userid, authorization',
  'Access-Control-Max-Age': '86400',
};
