import { createHash, randomBytes } from 'node:crypto';
import type { Db } from './database';
import { errorCode, numberOf, ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

export interface Player {
  id: number;
  username: string;
}

const MINUTE = 60_000;

export const digest = (secret: string | null): string =>
  createHash('sha256')
    .update(secret ?? '')
    .digest('hex');

/** The host application knows player 12 as "host12". */
export const hostUidOf = (id: number): string => `host${id}`;
export const idOfHostUid = (uid: string | null): number => Number(/^host([1-9]\d{0,14})$/.exec(uid ?? '')?.[1] ?? 0);

const unknownPlayer = (): ApiError => new ApiError(errorCode.unknownPlayer, '请重新登录!');

/** The account of the device that knows this key; a new one at first. The token proves the login from now on. */
export function logIn(db: Db, deviceKey: string, context: ServiceContext): { player: Player; token: string } {
  const device = digest(deviceKey);
  const token = randomBytes(24).toString('base64url');
  if (!db.one('SELECT 1 FROM accounts WHERE device = ?', device)) {
    const now = context.now();
    const newAccounts = db.one<{ count: number }>(
      'SELECT count(*) AS count FROM accounts WHERE created > ?',
      now - MINUTE,
    );
    if (newAccounts!.count >= context.newAccountsPerMinute)
      throw new ApiError(errorCode.badRequest, '新玩家太多，请稍后再试！');
    db.run('INSERT INTO accounts (device, created) VALUES (?, ?)', device, now);
    db.run(`UPDATE accounts SET username = '玩家' || id WHERE device = ?`, device);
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

/** The player whom the headers of a request name. */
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
