import type { Player } from './accounts';
import type { OperatorContent } from './content';
import type { Db } from './database';

/** Settings and functions that every group of routes gets. */
export interface ServiceContext {
  now(): number;
  operator: OperatorContent;
  /** Whether this address may create another account now. */
  admitsNewcomer(client?: string): boolean;
  /**
   * Whether the disk has enough space for saves. If not, logins and payments still work, because they need little
   * space.
   */
  hasDiskSpace(): boolean;
  /**
   * The key that authenticates the host application's own server. If it is undefined, the page replaces the host
   * application.
   */
  hostAppKey?: string;
}

type Route = `${'GET' | 'POST'} /${string}`;

/** The data of a response. It must not be a promise, because the transaction would end before the promise resolves. */
export type ResponseData = string | number | boolean | void | null | (object & { then?: never });

/**
 * A group of related routes. A handler returns the data of the response. It can refuse a request in two ways: throwing
 * an `ApiError` rolls back all its changes, and returning one keeps them.
 */
export interface RouteGroup {
  /** Routes without authentication. `client` is the address of the sender, if known. */
  public?: Record<Route, (body: unknown, db: Db, client?: string) => ResponseData>;
  /** Routes for the host application's own server. */
  host?: Record<Route, (body: unknown, db: Db) => ResponseData>;
  /** Routes for authenticated players. */
  personal?: Record<Route, (player: Player, body: unknown, db: Db) => ResponseData>;
}

/** Error codes that have the same meaning on all routes. The ladders and the spring trial also have their own codes. */
export const errorCode = {
  badRequest: 1,
  unknownPlayer: 2,
  playsElsewhere: 3,
  banned: 5,
  alreadyPaid: 6,
  broken: 99,
} as const;

/** The refusal of a request. The game shows the message to the player. */
export class ApiError extends Error {
  constructor(
    readonly code: number,
    message: string,
    readonly data?: unknown,
    readonly status = 200,
  ) {
    super(message);
  }
}

const badRequest = (): ApiError => new ApiError(errorCode.badRequest, '接口body参数异常!');

export function fieldOf(body: unknown, name: string): unknown {
  if (!(body instanceof Object) || !Object.prototype.hasOwnProperty.call(body, name)) throw badRequest();
  return (body as Record<string, unknown>)[name];
}

/**
 * Returns the id of a request, or 0 if it has none. If the game gets no response, it repeats the request with the same
 * id.
 */
export function requestIdOf(body: unknown): number {
  const { id } = Object(body) as { id?: unknown };
  return typeof id === 'number' ? id : 0;
}

/**
 * Maximum number of arrays and objects in a JSON text. This is far more than a save contains, but can still be parsed
 * quickly.
 */
const MAX_PARTS = 100_000;

/** Parses JSON from an untrusted source. Returns undefined if it is invalid or too complex. */
export function readJson(text: string): unknown {
  let parts = 0;
  for (let i = 0; i < text.length; i++) {
    const letter = text.charCodeAt(i);
    if ((letter === 91 || letter === 123) && ++parts > MAX_PARTS) return undefined;
  }
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Returns a text field of the body. Throws if it is empty or longer than `maxLength`. */
export function textOf(body: unknown, name: string, maxLength: number): string {
  const text = fieldOf(body, name);
  if (typeof text !== 'string' || !text || text.length > maxLength) throw badRequest();
  return text;
}

export function numberOf(body: unknown, name: string): number {
  const value = fieldOf(body, name);
  if (typeof value !== 'number' || !Number.isFinite(value)) throw badRequest();
  return value;
}
