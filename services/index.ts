import { accounts, digest, playerOf } from './accounts';
import { springTrial } from './springTrial';
import { codes } from './codes';
import { content, type OperatorContent } from './content';
import { Db } from './database';
import { duels, newcomersLadder } from './duels';
import { host } from './host';
import { limitLetters } from './limits';
import { limitNewcomers } from './newcomers';
import { notices } from './notices';
import { orders } from './orders';
import { reports } from './reports';
import { saves } from './saves';
import { scores } from './scores';
import { switches } from './switches';
import { errorCode, readJson, ApiError, type ResponseData, type ServiceContext, type RouteGroup } from './routes';
import { wordFilter } from './wordFilter';

const routeGroups: ((context: ServiceContext) => RouteGroup)[] = [
  accounts,
  saves,
  switches,
  notices,
  codes,
  wordFilter,
  reports,
  orders,
  duels,
  newcomersLadder,
  springTrial,
  scores,
  host,
];

/** Maximum length of a request body in bytes. The longest requests contain a save as a JSON string within JSON. */
export const MAX_BODY_LENGTH = 8_000_000;
const MAX_ANONYMOUS_LENGTH = 10_000;

export interface Services {
  /** Whether a route has this path. */
  knows(path: string): boolean;
  /** Handles a request. The body must be a string. Never throws. `client` is the address of the sender. */
  request(url: string, init?: RequestInit, client?: string): Promise<Reply>;
  /** Handles a request like `request`, but has the signature of `fetch`. */
  handle(url: string, init?: RequestInit): Promise<Response>;
}

interface Reply {
  status: number;
  headers: Record<string, string>;
  /** Undefined for responses without a body. */
  json?: object;
}

interface Options {
  database?: Db;
  now?: () => number;
  operator?: OperatorContent;
  /** Origins that may call the services in addition to the game's own page, for example "https://play.example.com". */
  origins?: readonly string[];
  newAccountsPerMinute?: number;
  hasDiskSpace?: () => boolean;
  /**
   * The key of the host application's server. If it is set, only that server can log players in and confirm payments.
   */
  hostAppKey?: string;
  /**
   * Called with a line for every login, order, payment and deleted account. Refusals of the same kind are logged only
   * once an hour.
   */
  log?: (line: string) => void;
}

/**
 * Matches origins in the local network. Any other name could be the domain of a foreign page that now points to this
 * machine (DNS rebinding).
 */
const LOCAL_ORIGIN = /^https?:\/\/([^.]+|[\d.]+|[^/]+\.local)(:\d+)?$/i;
/**
 * Maximum number of different orders and refusals that are logged per hour. Otherwise, strangers could fill the disk.
 */
const MAX_LOGGED = 10_000;
const HOUR = 3_600_000;

/** The fields of an order that are logged. Other fields aren't, because they may contain secrets. */
const ORDER_FIELDS = ['game_order', 'product_id', 'price', 'transaction_id'];
function describeForLog(data: unknown, uid: string): string {
  const fields = Object(data) as Record<string, unknown>;
  const known = ORDER_FIELDS.filter((name) => fields[name] !== undefined && fields[name] !== null);
  return [fields.uid ?? uid, ...known.map((name) => `${name}=${fields[name]}`)].join(' ');
}

/**
 * Creates all services in one process. A web server can use them, or the game itself can call them without a network.
 */
export function createServices({
  database = new Db(),
  now = Date.now,
  operator = content,
  origins = [],
  newAccountsPerMinute = 60,
  hasDiskSpace = () => true,
  hostAppKey,
  log = () => {},
}: Options = {}): Services {
  const admitsNewcomer = limitNewcomers(newAccountsPerMinute, now);
  const mayRead = limitLetters(now);
  const groups = routeGroups.map((createGroup) =>
    createGroup({ now, operator, admitsNewcomer, hasDiskSpace, hostAppKey }),
  );
  const publicRoutes = new Map(groups.flatMap((part) => Object.entries({ ...part.public, ...part.host })));
  const hostRoutes = new Set(groups.flatMap((part) => Object.keys(part.host ?? {})));
  const personalRoutes = new Map(groups.flatMap((part) => Object.entries(part.personal ?? {})));
  const paths = new Set([...publicRoutes.keys(), ...personalRoutes.keys()].map((route) => route.split(' ')[1]));
  const logged = new Set<string>();
  let loggedSince = 0;
  function logOnce(line: string): void {
    if (Math.abs(now() - loggedSince) >= HOUR) {
      logged.clear();
      loggedSince = now();
    }
    if (logged.has(line) || logged.size >= MAX_LOGGED) return;
    logged.add(line);
    log(line);
  }

  function dispatch(db: Db, method: string, path: string, init: RequestInit, client?: string): ResponseData {
    const refuse = (status: number, why: string): ApiError =>
      new ApiError(errorCode.badRequest, why, undefined, status);
    const route = `${method} ${path}`;
    const publicHandler = publicRoutes.get(route);
    const personalHandler = personalRoutes.get(route);
    if (!publicHandler && !personalHandler) throw paths.has(path) ? refuse(405, 'method') : refuse(404, 'path');

    const headers = new Headers(init.headers);
    if (hostRoutes.has(route) && digest(headers.get('Authorization')) !== digest(`Bearer ${hostAppKey}`))
      throw refuse(403, 'HOST_KEY');
    // Authenticate the player before parsing the body, so that requests from strangers take little time.
    const player = publicHandler ? null : playerOf(db, headers);
    let body: unknown;
    if (method === 'POST') {
      if (!/^application\/json\b/i.test(headers.get('Content-Type') ?? '')) throw refuse(415, 'content type');
      if (typeof init.body !== 'string') throw refuse(400, 'body');
      if (init.body.length > (player ? MAX_BODY_LENGTH : MAX_ANONYMOUS_LENGTH)) throw refuse(413, 'body');
      if (player && !mayRead(player.id, init.body.length))
        throw new ApiError(errorCode.badRequest, '操作太频繁，请稍后再试！');
      body = readJson(init.body);
      if (body === undefined) throw refuse(400, 'json');
    }
    return player ? personalHandler!(player, body, db) : publicHandler!(body, db, client);
  }

  /**
   * Whether the calling page may use the services. The browser sends the page's origin, which for the game's own page
   * is the address of this server.
   */
  function isAllowedOrigin(headers: Headers): boolean {
    const origin = headers.get('Origin');
    if (origin === null || origins.includes(origin)) return true;
    return LOCAL_ORIGIN.test(origin) && /^https?:\/\/(.*)/.exec(origin)![1] === headers.get('Host');
  }

  const services: Services = {
    knows: (path) => paths.has(path),
    async handle(url, init) {
      const { json, ...response } = await services.request(url, init);
      return new Response(json && JSON.stringify(json), response);
    },
    async request(url, init = {}, client) {
      const requestHeaders = new Headers(init.headers);
      const origin = requestHeaders.get('Origin') ?? '';
      const uid = requestHeaders.get('uid') ?? '';
      const corsHeaders: Record<string, string> = origins.includes(origin)
        ? { 'Access-Control-Allow-Origin': origin }
        : {};
      const reply = (status: number, json: object): Reply => ({
        status,
        headers: {
          'Content-Type': 'application/json; charset=utf-8',
          'Cache-Control': 'no-store',
          Vary: 'Origin',
          ...corsHeaders,
        },
        json,
      });
      const method = init.method ?? 'GET';
      const [path] = url.split('?');
      try {
        const { pathname } = new URL(url, 'http://game');
        if (!isAllowedOrigin(requestHeaders)) {
          throw new ApiError(errorCode.badRequest, `${origin.slice(0, 100)} isn't named in ORIGINS`, undefined, 403);
        }
        if (method === 'OPTIONS') return { status: 204, headers: { ...corsHeaders, ...PREFLIGHT } };
        const data = await database.transaction((db) => dispatch(db, method, pathname, init, client));
        if (data instanceof ApiError) throw data;
        if (pathname.startsWith('/host/')) log(`${pathname} ${describeForLog(data, uid)}`);
        else if (pathname === '/api/createRecharge') logOnce(`${pathname} ${describeForLog(data, uid)}`);
        return reply(200, { code: 0, data: data ?? null });
      } catch (error) {
        if (error instanceof ApiError) {
          const subject = describeForLog(error.data, uid.slice(0, 20));
          // Refused calls from the operator's own server are always logged.
          const write = hostRoutes.has(`${method} ${path}`) && error.status === 200 ? log : logOnce;
          write(`refused ${method} ${path.slice(0, 100)} ${subject}: ${error.code} ${error.message}`);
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
