import { accounts, digest, playerOf } from './accounts';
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
import { errorCode, readJson, ApiError, type ResponseData, type ServiceContext, type RouteGroup } from './routes';
import { words } from './words';

/** One file each. A new group of routes needs only its name here. */
const routeGroups: ((context: ServiceContext) => RouteGroup)[] = [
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
export const MAX_BODY_LENGTH = 8_000_000;
const MAX_ANONYMOUS_LENGTH = 10_000;

export interface Services {
  /** Is that the path of a route? */
  knows(path: string): boolean;
  /** Answers a question whose body is a text. Never throws. */
  request(url: string, init?: RequestInit): Promise<Reply>;
  /** The same like `fetch`. */
  handle(url: string, init?: RequestInit): Promise<Response>;
}

interface Reply {
  status: number;
  headers: Record<string, string>;
  /** Undefined: there is nothing to say. */
  json?: object;
}

interface Options {
  database?: Db;
  now?: () => number;
  operator?: Operator;
  /** Pages besides the game's own that may call: "https://play.example.com". */
  origins?: readonly string[];
  /** New accounts a minute. */
  newAccountsPerMinute?: number;
  hasDiskSpace?: () => boolean;
  /** With it only the host application's own server logs players in and says what is paid. */
  hostKey?: string;
  /** Gets a line for every login, payment and leave, and one for each kind of refusal. */
  log?: (line: string) => void;
}

/** This machine or one beside it. Any other name could lead here from a page of somebody else. */
const LOCAL_ORIGIN = /^https?:\/\/([^.]+|[\d.]+|[^/]+\.local)(:\d+)?$/i;
/** So many kinds of refusal are told before the first may be told again. */
const MAX_LOGGED = 10_000;

/** The operator's services, all in one process: give `handle` to the game instead of a network, or to a web server. */
export function createServices({
  database = new Db(),
  now = Date.now,
  operator = content,
  origins = [],
  newAccountsPerMinute: newAccountsPerMinute = 60,
  hasDiskSpace: hasDiskSpace = () => true,
  hostKey,
  log = () => {},
}: Options = {}): Services {
  const groups = routeGroups.map((topic) => topic({ now, operator, newAccountsPerMinute, hasDiskSpace, hostKey }));
  const publicRoutes = new Map(groups.flatMap((part) => Object.entries({ ...part.public, ...part.host })));
  const forHost = new Set(groups.flatMap((part) => Object.keys(part.host ?? {})));
  const personal = new Map(groups.flatMap((part) => Object.entries(part.personal ?? {})));
  const paths = new Set([...publicRoutes.keys(), ...personal.keys()].map((route) => route.split(' ')[1]));
  const logged = new Set<string>();
  function logOnce(line: string): void {
    if (logged.size >= MAX_LOGGED) logged.clear();
    if (!logged.has(line)) log(line);
    logged.add(line);
  }

  function dispatch(db: Db, method: string, path: string, init: RequestInit): ResponseData {
    const refuse = (status: number, why: string): ApiError =>
      new ApiError(errorCode.badRequest, why, undefined, status);
    const route = `${method} ${path}`;
    const forAll = publicRoutes.get(route);
    const forOne = personal.get(route);
    if (!forAll && !forOne) throw paths.has(path) ? refuse(405, 'method') : refuse(404, 'path');

    const heads = new Headers(init.headers);
    if (forHost.has(route) && digest(heads.get('Authorization')) !== digest(`Bearer ${hostKey}`))
      throw refuse(403, 'HOST_KEY');
    // Before his words are read: strangers get little time.
    const player = forAll ? null : playerOf(db, heads);
    let body: unknown;
    if (method === 'POST') {
      if (!/^application\/json\b/i.test(heads.get('Content-Type') ?? '')) throw refuse(415, 'content type');
      if (typeof init.body !== 'string') throw refuse(400, 'body');
      if (init.body.length > (player ? MAX_BODY_LENGTH : MAX_ANONYMOUS_LENGTH)) throw refuse(413, 'body');
      body = readJson(init.body);
      if (body === undefined) throw refuse(400, 'json');
    }
    return player ? forOne!(player, body, db) : forAll!(body, db);
  }

  /** A page that calls names where it comes from. Its own server has the same address. */
  function isWelcome(heads: Headers): boolean {
    const origin = heads.get('Origin');
    if (origin === null || origins.includes(origin)) return true;
    return LOCAL_ORIGIN.test(origin) && /^https?:\/\/(.*)/.exec(origin)![1] === heads.get('Host');
  }

  const services: Services = {
    knows: (path) => paths.has(path),
    async handle(url, init) {
      const { json, ...heads } = await services.request(url, init);
      return new Response(json && JSON.stringify(json), heads);
    },
    async request(url, init = {}) {
      const heads = new Headers(init.headers);
      const origin = heads.get('Origin') ?? '';
      const who = heads.get('uid') ?? '';
      const page: Record<string, string> = origins.includes(origin) ? { 'Access-Control-Allow-Origin': origin } : {};
      const reply = (status: number, json: object): Reply => ({
        status,
        headers: {
          'Content-Type': 'application/json; charset=utf-8',
          'Cache-Control': 'no-store',
          Vary: 'Origin',
          ...page,
        },
        json,
      });
      const method = init.method ?? 'GET';
      try {
        const { pathname } = new URL(url, 'http://game');
        if (!isWelcome(heads)) {
          throw new ApiError(errorCode.badRequest, `${origin.slice(0, 100)} isn't named in ORIGINS`, undefined, 403);
        }
        if (method === 'OPTIONS') return { status: 204, headers: { ...page, ...PREFLIGHT } };
        const data = await database.transaction((db) => dispatch(db, method, pathname, init));
        if (pathname.startsWith('/host/')) log(`${pathname} ${(data as { uid?: string } | null)?.uid ?? who}`);
        return reply(200, { code: 0, data: data ?? null });
      } catch (error) {
        if (error instanceof ApiError) {
          logOnce(
            `refused ${method} ${url.split('?')[0].slice(0, 100)} ${who.slice(0, 20)}: ${error.code} ${error.message}`,
          );
          return reply(error.status, { code: error.code, data: error.data, msg: error.message });
        }
        console.error(new Date().toLocaleString('sv'), method, url, error);
        return reply(500, { code: errorCode.broken, msg: '服务器系统异常!' });
      }
    },
  };
  return services;
}

const PREFLIGHT = {
  'Access-Control-Allow-Headers': 'content-type, uid, channelid, userid, authorization',
  'Access-Control-Max-Age': '86400',
};
