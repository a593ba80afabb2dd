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
const MINUTE = 60_000;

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

/** Operators edit these files, and other hands do: what is missing or of another kind is as in a new account. */
function mend(player: Account, id: number): Account {
  const usual = newAccount(id, '') as unknown as Record<string, unknown>;
  const members = player as unknown as Record<string, unknown>;
  const kindOf = (value: unknown): string => (Array.isArray(value) ? 'list' : typeof value);
  for (const name of Object.keys(usual)) if (kindOf(members[name]) !== kindOf(usual[name])) members[name] = usual[name];
  player.profile ??= {};
  player.id = id;
  return player;
}

/** Nonsense for one device would shut out others, too. */
const isSound = ({ lastId, ids }: Devices): boolean =>
  ids instanceof Object &&
  [lastId, ...Object.values(ids)].every((id) => Number.isSafeInteger(id) && id >= FIRST_ID - 1);

/** Finds players, and nobody for whoever can't prove who he is. */
export class Accounts {
  /** The list of devices, once it was looked through. */
  private checked: Devices | null = null;
  /** Devices that the list on the disk doesn't hold yet. */
  private readonly unwritten = new Set<string>();
  /** Devices that get their account just now. */
  private readonly arriving = new Map<string, Promise<Account>>();
  /** When the latest new ones came. */
  private newcomers: number[] = [];
  /** Where else players are known: each is told who cancels his account. */
  readonly farewells: ((id: number) => Promise<void>)[] = [];

  constructor(
    private readonly house: House,
    private readonly mostNewcomers: number,
  ) {}

  private async devices(): Promise<Devices> {
    const devices = await this.house.shelf.take('devices', () => this.readDevices());
    if (this.checked !== devices && !isSound(devices)) Object.assign(devices, await this.readDevices());
    this.checked = devices;
    return devices;
  }

  /** From the accounts themselves, when the list is lost: nobody may get an id that is another's. */
  private async readDevices(): Promise<Devices> {
    const { shelf } = this.house;
    const devices: Devices = { lastId: FIRST_ID - 1, ids: {} };
    for (const name of await shelf.names('accounts')) {
      // An operator's copy is nobody's account.
      if (!/^[1-9]\d{0,14}$/.test(name)) continue;
      const id = Number(name);
      devices.lastId = Math.max(devices.lastId, id);
      const device = (await shelf.find<Account>(fileOf(id)))?.device;
      if (device) devices.ids[device] = id;
    }
    return devices;
  }

  private async find(id: number): Promise<Account | null> {
    const player = await this.house.shelf.find<Account>(fileOf(id));
    return player && mend(player, id);
  }

  /**
   * The account of the device that knows this key; a new one at first. The token proves the login from now on. Who has
   * lost his account begins one of the same id: under that his phone keeps his save.
   */
  async logIn(deviceKey: string): Promise<{ player: Account; token: string }> {
    const device = digest(deviceKey);
    const coming = this.arriving.get(device) ?? this.accountOf(device).finally(() => this.arriving.delete(device));
    this.arriving.set(device, coming);
    const player = await coming;
    const token = randomBytes(24).toString('base64url');
    await this.change(player, player, { device, session: digest(token) });
    return { player, token };
  }

  private async accountOf(device: string): Promise<Account> {
    const { shelf } = this.house;
    const devices = await this.devices();
    if (!(device in devices.ids)) {
      devices.ids[device] = await this.newId(devices);
      this.unwritten.add(device);
    }
    const id = devices.ids[device];
    const player = mend(await shelf.take(fileOf(id), () => newAccount(id, device)), id);
    // Known is who stands in the list on the disk: else his id would be free after the next start.
    if (this.unwritten.has(device)) {
      await shelf.keep('devices');
      this.unwritten.delete(device);
    }
    return player;
  }

  private async newId(devices: Devices): Promise<number> {
    const now = this.house.now();
    this.newcomers = this.newcomers.filter((time) => now - time < MINUTE);
    if (this.newcomers.length >= this.mostNewcomers) throw new Refusal(code.badRequest, '新玩家太多，请稍后再试!');
    this.newcomers.push(now);
    for (;;) {
      const id = ++devices.lastId;
      if (!(await this.house.shelf.exists(fileOf(id)))) return id;
    }
  }

  /** Changes a part of an account, and takes that back when it can't be written: nobody is told what isn't so. */
  async change<Part extends object>(player: Account, part: Part, changes: Partial<Part>): Promise<void> {
    const before = Object.fromEntries(Object.keys(changes).map((name) => [name, part[name as keyof Part]]));
    Object.assign(part, changes);
    try {
      await this.keep(player);
    } catch (error) {
      Object.assign(part, before);
      throw error;
    }
  }

  async identify(uid: string | null, token: string | null): Promise<Account> {
    const id = /^host([1-9]\d{0,14})$/.exec(uid ?? '')?.[1];
    const player = id ? await this.find(Number(id)) : null;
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
    for (const leave of this.farewells) await leave(player.id);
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
      const username = textOf(body, 'username', 40);
      const profile = Object.fromEntries(PROFILE.map((name) => [name, numberOf(body, name)]));
      await all.change(player, player, { username, profile });
    },
  },
});
