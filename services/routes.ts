import type { Player } from './accounts';
import type { OperatorContent } from './content';
import type { Db } from './database';

/** What every group of routes works with. */
export interface ServiceContext {
  now(): number;
  operator: OperatorContent;
  /** Whether another new account may be made now, asked for from this address. */
  admitsNewcomer(client?: string): boolean;
  /** Whether the disk has room for saves. Logins and payments need little, and go on without it. */
  hasDiskSpace(): boolean;
  /** Proves the host application's own server; without one the page stands in for it. */
  hostAppKey?: string;
}

type Route = `${'GET' | 'POST'} /${string}`;

/** Data of a response. No promise: the transaction would end before the handler does. */
export type ResponseData = string | number | boolean | void | null | (object & { then?: never });

/**
 * Routes that belong together. A handler returns the data of the response, or refuses the request: it throws an `ApiError`, and
 * nothing is written; or it returns one, and what it has written stays.
 */
export interface RouteGroup {
  /** For everybody. `client`: the address of whoever asks, where it is known. */
  public?: Record<Route, (body: unknown, db: Db, client?: string) => ResponseData>;
  /** For the host application's own server. */
  host?: Record<Route, (body: unknown, db: Db) => ResponseData>;
  /** For a player who is logged in: the handler gets him, and nobody else. */
  personal?: Record<Route, (player: Player, body: unknown, db: Db) => ResponseData>;
}

/** Codes that mean the same on every route. The ladders and the spring trial have more. */
export const errorCode = {
  badRequest: 1,
  unknownPlayer: 2,
  playsElsewhere: 3,
  banned: 5,
  alreadyPaid: 6,
  broken: 99,
} as const;

/** A request is refused, with the reason for the player. */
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

/** The request's own number: a game that got no answer sends the same one again. 0 where it has none. */
export function requestIdOf(body: unknown): number {
  const { id } = Object(body) as { id?: unknown };
  return typeof id === 'number' ? id : 0;
}

/** Lists and objects in one text: far more than a save has, and few enough to be parsed quickly. */
const MAX_PARTS = 100_000;

/** Parses JSON from strangers. Undefined for what is no JSON, or would take long. */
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

/** A text of the body, neither empty nor longer than that. */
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
