import { createHash, randomBytes } from 'node:crypto';
import type { Db } from './database';
import { errorCode, numberOf, ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

export interface Player {
  id: number;
  username: string;
}

export const digest = (secret: string | null): string =>
  createHash('sha256')
    .update(secret ?? '')
    .digest('hex');

/** The host application refers to player 12 as "host12". */
export const hostUidOf = (id: number): string => `host${id}`;
export const idOfHostUid = (uid: string | null): number => Number(/^host([1-9]\d{0,14})$/.exec(uid ?? '')?.[1] ?? 0);

const unknownPlayer = (): ApiError => new ApiError(errorCode.unknownPlayer, '请重新登录!');

/** Player ids have ten digits. Only the ids of the earliest players are shorter. */
const FIRST_ID = 1e9;
const ID_COUNT = 9e9;

/**
 * Returns the id for a new player. Phones store saves under this id. It is derived from the device's key, so that a
 * player who is missing from a restored backup gets the same id again. Players who delete their account and return get
 * a new id.
 */
function newId(db: Db, device: string): number {
  for (let seed = device; ; seed = digest(seed)) {
    const id = FIRST_ID + (parseInt(seed.slice(0, 12), 16) % ID_COUNT);
    if (!db.one('SELECT id FROM accounts WHERE id = ? UNION SELECT id FROM deleted WHERE id = ?', id, id)) return id;
  }
}

/**
 * Logs in with a device key and returns the player. The first login creates the account. The token authenticates all
 * further requests.
 */
export function logIn(
  db: Db,
  deviceKey: string,
  { now, admitsNewcomer }: ServiceContext,
  client?: string,
): { player: Player; token: string } {
  const device = digest(deviceKey);
  const token = randomBytes(24).toString('base64url');
  if (!db.one('SELECT 1 FROM accounts WHERE device = ?', device)) {
    if (!admitsNewcomer(client)) throw new ApiError(errorCode.badRequest, '新玩家太多，请稍后再试！');
    const id = newId(db, device);
    db.put('accounts', { id, device, username: `玩家${id}`, created: now() });
  }
  const player = db.one<Player>(
    'UPDATE accounts SET session = ? WHERE device = ? RETURNING id, username',
    digest(token),
    device,
  );
  return { player: player!, token };
}

export function identify(db: Db, uid: string | null, token: string | null): Player {
  const found = db.one<Player & { session: string; banned: number }>(
    'SELECT id, username, session, banned FROM accounts WHERE id = ?',
    idOfHostUid(uid),
  );
  if (!found || !token) throw unknownPlayer();
  const { session, banned, ...player } = found;
  if (session !== digest(token)) throw new ApiError(errorCode.playsElsewhere, '账号已在其他设备登录！');
  if (banned) throw new ApiError(errorCode.banned, '账号已被封禁！', { user_id: player.id });
  return player;
}

/** Returns the player identified by the headers of a request. */
export function playerOf(db: Db, headers: Headers): Player {
  const token = /^Bearer (\S+)$/.exec(headers.get('Authorization') ?? '')?.[1];
  const player = identify(db, headers.get('uid'), token ?? null);
  if (headers.get('userId') !== String(player.id)) throw unknownPlayer();
  return player;
}

const PROFILE = ['avatar_id', 'avatar_frame_id', 'title_id'];

export const accounts = ({ now }: ServiceContext): RouteGroup => ({
  public: {
    'POST /api/checkUserInfo': (body, db) => {
      const { id } = identify(db, textOf(body, 'uid', 100), textOf(body, 'token', 100));
      const save = db.one<{ text: string }>('SELECT text FROM saves WHERE player = ?', id);
      return { user_id: id, service_time: now(), resource: save?.text ?? '' };
    },
  },
  personal: {
    'GET /api/checkLoginStatus': () => null,
    'POST /api/updateUserInfo': ({ id }, body, db) => {
      const username = textOf(body, 'username', 40);
      const profile = JSON.stringify(Object.fromEntries(PROFILE.map((name) => [name, numberOf(body, name)])));
      db.run('UPDATE accounts SET username = ?, profile = ? WHERE id = ?', username, profile, id);
    },
  },
});
