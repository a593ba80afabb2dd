import { createHash, randomBytes } from 'node:crypto';
import type { Order } from './orders';
import { reportsOf } from './reports';
import { code, numberOf, Refusal, textOf, type House, type Topic } from './topic';

/** Everything about one player, in a file of its own. */
export interface Account {
  id: number;
  /** Digest of the key of the device that it belongs to. */
  device: string;
  /** Digest of the login token; the last login is the valid one. */
  session: string;
  /** An operator who sets this in the file shuts the player out, from the next start on. */
  banned: boolean;
  username: string;
  profile: Record<string, number>;
  /** The game's save as it sent it, and when it was stamped. */
  save: string;
  savedAt: number;
  orders: Order[];
  usedCodes: string[];
}

/** Which account belongs to which device. */
interface Devices {
  lastId: number;
  ids: Record<string, number>;
}

const FIRST_ID = 1001;

const newAccount = (id: number, device: string): Account => ({
  id,
  device,
  session: '',
  banned: false,
  username: `玩家${id}`,
  profile: {},
  save: '',
  savedAt: 0,
  orders: [],
  usedCodes: [],
});

const digest = (secret: string): string => createHash('sha256').update(secret).digest('hex');

export const fileOf = (id: number): string => `accounts/${id}`;
/** The host's name for a player, which is not the game's. */
export const uidOf = (id: number): string => `host${id}`;

const stranger = (): Refusal => new Refusal(code.unknownPlayer, '请重新登录!');

/** Finds players, and nobody for whoever can't prove who he is. */
export class Accounts {
  constructor(private readonly house: House) {}

  private devices(): Promise<Devices> {
    return this.house.shelf.take('devices', () => this.readDevices());
  }

  /** From the accounts themselves, when the list is lost: nobody may get an id that is another's. */
  private async readDevices(): Promise<Devices> {
    const { shelf } = this.house;
    const devices: Devices = { lastId: FIRST_ID - 1, ids: {} };
    for (const id of (await shelf.names('accounts')).map(Number)) {
      devices.lastId = Math.max(devices.lastId, id);
      const device = (await shelf.find<Account>(fileOf(id)))?.device;
      if (device) devices.ids[device] = id;
    }
    return devices;
  }

  /**
   * The account of the device that knows this key; a new one at first. The token proves the login from now on. Who has
   * lost his account begins one of the same id: under that his phone keeps his save.
   */
  async logIn(deviceKey: string): Promise<{ player: Account; token: string }> {
    const { shelf } = this.house;
    const devices = await this.devices();
    const device = digest(deviceKey);
    const isNew = !(device in devices.ids);
    if (isNew) devices.ids[device] = ++devices.lastId;
    const id = devices.ids[device];
    const player = isNew ? newAccount(id, device) : await shelf.take(fileOf(id), () => newAccount(id, device));
    if (isNew) shelf.put(fileOf(id), player);
    const token = randomBytes(24).toString('base64url');
    Object.assign(player, { device, session: digest(token) });
    await Promise.all([this.keep(player), isNew && shelf.keep('devices')]);
    return { player, token };
  }

  async identify(uid: string | null, token: string | null): Promise<Account> {
    const id = /^host([1-9]\d{0,14})$/.exec(uid ?? '')?.[1];
    const player = id ? await this.house.shelf.find<Account>(fileOf(Number(id))) : null;
    if (!player || !token) throw stranger();
    if (player.session !== digest(token)) throw new Refusal(code.playsElsewhere, '账号已在其他设备登录!');
    if (player.banned) throw new Refusal(code.banned, '账号已被封禁!', { user_id: player.id });
    return player;
  }

  /** The player whom the heads of a request name. */
  async playerOf(heads: Headers): Promise<Account> {
    const token = /^Bearer (\S+)$/.exec(heads.get('Authorization') ?? '')?.[1];
    const player = await this.identify(heads.get('uid'), token ?? null);
    if (heads.get('userId') !== String(player.id)) throw stranger();
    return player;
  }

  keep(player: Account): Promise<void> {
    return this.house.shelf.keep(fileOf(player.id));
  }

  async remove(player: Account): Promise<void> {
    const devices = await this.devices();
    const device = Object.keys(devices.ids).find((key) => devices.ids[key] === player.id);
    if (device) delete devices.ids[device];
    const { shelf } = this.house;
    await Promise.all([shelf.drop(fileOf(player.id)), shelf.keep('devices')]);
    await shelf.drop(reportsOf(player.id));
  }
}

const PROFILE = ['avatar_id', 'avatar_frame_id', 'title_id'];

export const accounts = ({ now }: House, all: Accounts): Topic => ({
  open: {
    'POST /api/checkUserInfo': async (body) => {
      const player = await all.identify(textOf(body, 'uid', 100), textOf(body, 'token', 100));
      return { user_id: player.id, service_time: now(), resource: player.save };
    },
  },
  personal: {
    'GET /api/checkLoginStatus': () => null,
    'POST /api/updateUserInfo': async (player, body) => {
      player.username = textOf(body, 'username', 40);
      for (const name of PROFILE) player.profile[name] = numberOf(body, name);
      await all.keep(player);
    },
  },
});
