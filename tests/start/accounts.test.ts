/*
 * Checks that accounts and saves survive trouble: switching and deleting accounts, a service that
 * has lost its data, payments through a host application, cleared or full storage, and play
 * without services. Most tests go through `launch`, which puts a new game on the shared `storage`,
 * so progress passes from one game to the next through that map and through `services`. Both are
 * plain variables that `fetch` and `launch` read at the time of the call, so a test can swap the
 * service or cut the network between two steps. The value of `gold` serves as the mark by which a
 * save is recognised.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { createServices, type Services } from '../../services';
import { androidSDK } from '../../src/ad/androidSDK';
import { sheets as hostSheets, type ActionSheet } from '../../src/ad/host/sheet';
import { applySettings } from '../../src/configs';
import { env } from '../../src/engine';
import { boot } from '../../headless/harness';
import { LaunchedGame } from './launch';

const ACCOUNTS = 'hostAccounts';
const NOT_KEPT = /存不下进度/;

let services: Services;
let storage: Map<string, string>;
let isOffline: boolean;
/** Dialogs that the host application has shown. `choice` is the index of the button that the player taps. */
let sheets: ActionSheet[];
let choice: number | null;
let game: LaunchedGame;

const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
  if (isOffline) throw new Error('offline');
  return services.handle(url, init);
};
async function launch(phone = storage): Promise<LaunchedGame> {
  // Pending requests must not reach the next game.
  await game?.waitForAnswers();
  // Each further game starts a minute after the moment at which the previous one stopped, so time
  // never runs backwards for the service or for stored timestamps.
  game = await new LaunchedGame({ storage: phone, fetch, now: game ? game.now + 60_000 : undefined }).enter();
  return game;
}
/** Starts the game with the given amount of gold, and waits until the service has stored the save. */
async function playAndSave(gold: number): Promise<void> {
  await launch();
  game.gd.doneAllGuide();
  game.gd.netData.gold = gold;
  game.gd.sendNetData();
  // The wait is in game time. Tests that later read the save from the service rely on the upload
  // having happened here.
  await game.wait(31);
}
const names = (): string[] => Object.values(JSON.parse(storage.get(ACCOUNTS)!).names);
const goldOf = (): number => game.gd.netData.gold;

beforeEach(() => {
  // Without this reset, `launch` would wait for the last game of the previous test and continue
  // its clock.
  game = undefined as never;
  // The service reads the clock of whichever game is current, so both agree on the time. The fixed
  // date only counts until the first game exists.
  services = createServices({ now: () => game?.now ?? Date.parse('2026-03-02T12:00+08:00') });
  storage = new Map();
  isOffline = false;
  sheets = [];
  choice = 0;
  vi.spyOn(hostSheets, 'ask').mockImplementation(async (sheet) => {
    sheets.push(sheet);
    // A sheet without buttons is a mere message, so nothing can be chosen and the answer is null.
    return sheet.choices.length ? choice : null;
  });
});

describe('two accounts on one device', () => {
  beforeEach(async () => {
    await playAndSave(1111);
    // The first button leads to a new account here. The game saved with 1111 belongs to the first
    // account, the one with 2222 to the second, which stays the current one.
    game.gd.ad.channel.changeLogin();
    await game.until(() => game.restarts);
    await playAndSave(2222);
  });

  it('can be switched only after the service has accepted the login', async () => {
    isOffline = true;
    game.gd.ad.channel.changeLogin();
    await game.until(() => sheets.at(-1)!.lines[0].includes('没有切换'));
    isOffline = false;
    await launch();
    expect(goldOf()).toBe(2222);
    game.gd.ad.channel.changeLogin();
    await game.until(() => game.restarts);
    await launch();
    expect(goldOf()).toBe(1111);
  });

  it('are independent: deleting the current one leaves the other one unchanged', async () => {
    const [first, second] = names();
    // The failed switch comes first on purpose: the deletion afterwards must still hit the second
    // account, which is current, and not the one that was about to be opened.
    isOffline = true;
    game.gd.ad.channel.changeLogin();
    await game.wait(1);
    isOffline = false;
    game.gd.ad.channel.cancelAccount();
    await game.until(() => game.restarts);
    expect(sheets.at(-1)!.lines[0]).toContain(second);
    expect(names()).toEqual([first]);
    await launch();
    expect(goldOf()).toBe(1111);
  });

  it("leave no data after their deletion, even if the service's answer gets lost", async () => {
    const { handle } = services;
    services.handle = async (url, init) => {
      // The service does its work before the error is thrown. The account is therefore really
      // gone, while the game only sees a failed request.
      const answer = await handle(url, init);
      if (url.endsWith('/host/cancelAccount')) throw new Error('lost');
      return answer;
    };
    const { cacheName } = game.gd;
    game.gd.ad.channel.cancelAccount();
    await game.until(() => sheets.at(-1)!.lines[0].includes('没有注销'));
    services.handle = handle;
    await launch();
    // No gold and a different cache name together show that a new player has started, instead of
    // the old save being picked up from the device.
    expect([goldOf(), game.gd.cacheName === cacheName]).toEqual([0, false]);
  });
});

it('a phone restores its save after the service has lost all data, even if another player now has the same id', async () => {
  await playAndSave(1111);
  // The new service knows no accounts, while `storage` still holds the phone's account and save.
  services = createServices({ now: () => game.now });
  // An empty map acts as a second phone. Its player registers before the first phone returns, and
  // so can take the id that the first player had.
  await launch(new Map());
  await launch();
  expect(goldOf()).toBe(1111);
  await game.wait(31);
  // The tablet gets the account but none of the saves, so the 1111 below can only come from the
  // service. That is why the phone needs time to upload before this.
  const tablet = new Map([[ACCOUNTS, JSON.stringify({ ...JSON.parse(storage.get(ACCOUNTS)!), saves: {} })]]);
  await launch(tablet);
  expect(goldOf()).toBe(1111);
});

describe('with a host application, restoring a backup that lacks the players of this phone', () => {
  const hostAppKey = 'the secret of the shop';
  const players = { 'the key of the first player': 1111, 'the key of the second player': 2222 };
  /** Payments that the host application's server has received. */
  let payments: object[];

  /** Sends a request from the host application's server. */
  async function ask(route: string, body: object): Promise<Record<string, string>> {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${hostAppKey}` };
    return (await (await services.handle(route, { method: 'POST', headers, body: JSON.stringify(body) })).json()).data;
  }
  async function launchAs(device_key: string): Promise<void> {
    // A new host object is needed for each launch, because its `login` is tied to one
    // `device_key`.
    vi.stubGlobal('testHost', {
      upLoadRoleInfo() {},
      upLoadRoleInfoBegan() {},
      async login() {
        const { uid, username, token, channel_id } = await ask('/host/login', { device_key });
        androidSDK.getInstance().sendLogin(uid, username, token, channel_id);
      },
      Payment(_: string, goods: string) {
        const { cpOrderId: game_order, goodsId: product_id } = JSON.parse(goods);
        // This only notes the order. The service learns of the payment when a test posts the entry
        // to `/host/pay`.
        payments.push({ game_order, product_id, uid: androidSDK.getInstance().userInfo!.uid });
      },
    });
    await launch();
  }
  beforeEach(async () => {
    applySettings({ hostObject: 'testHost' });
    payments = [];
    services = createServices({ hostAppKey });
    for (const [key, gold] of Object.entries(players)) {
      await launchAs(key);
      game.gd.doneAllGuide();
      game.gd.netData.gold = gold;
      game.gd.sendNetData();
      await game.wait(31);
    }
    // Vitest runs a function returned by `beforeEach` after the test. Without it, the host object
    // would stay in place for the tests further down.
    return () => {
      vi.unstubAllGlobals();
      applySettings({ hostObject: 'campHost' });
    };
  });

  it('gives each player only his own save', async () => {
    services = createServices({ hostAppKey });
    // The players return in reverse order, so an id handed out by order of login would now belong
    // to the other player.
    for (const [key, gold] of Object.entries(players).reverse()) {
      await launchAs(key);
      expect(goldOf()).toBe(gold);
    }
  });

  it('loses no paid order, and delivers none twice', async () => {
    const [, key] = Object.keys(players);
    const buyVouchers = async (): Promise<void> => {
      const count = payments.length;
      game.gd.ad.channel.startPayItem('183', false);
      await game.until(() => payments.length > count);
    };
    await buyVouchers();
    await ask('/host/pay', payments[0]);
    androidSDK.getInstance().sendPayRward('', '');
    await game.until(() => game.gd.netData.djq === 6);
    // The second order is paid, but not delivered yet.
    await buyVouchers();

    // The first order was delivered by the old service, the second wasn't. Both payments are
    // reported again to the new one, and each is worth 6 vouchers: 6 would mean a lost order, 18 a
    // repeated one, and 12 is right.
    services = createServices({ hostAppKey });
    await launchAs(key);
    for (const payment of payments) await ask('/host/pay', payment);
    // The second round would reveal an order that is delivered again at the next start.
    for (let i = 0; i < 2; i++) {
      await launchAs(key);
      await game.wait(31);
      expect(game.gd.netData.djq).toBe(12);
    }
  });
});

it('a gift code whose answer arrives during a fight still grants its rewards if the page is closed before the fight ends', async () => {
  await playAndSave(500);
  const { gd } = game;
  gd.redeemCode('YEYING666', () => {});
  game.step(1);
  // During a fight, nothing is saved.
  gd.setIsSaveCache(false);
  // The reward has only been granted in memory at this point, so the next game has to obtain it
  // again from what was saved before the fight.
  await game.until(() => gd.netData.usedCodes.length > 0);
  await launch();
  await game.until(() => game.gd.netData.usedCodes.includes('YEYING666'));
  expect(game.gd.netData.askedCode).toBe('');
});

describe('a device', () => {
  it.each<[string, (texts: Map<string, string>) => void]>([
    ['with temporary storage', () => Object.assign(env.storage, { isTemporary: true })],
    [
      'with full storage',
      (texts) => {
        texts.set = () => {
          throw new Error('full');
        };
      },
    ],
  ])('%s warns the player before the game starts', async (_, spoil) => {
    game = new LaunchedGame({ storage, fetch });
    // The storage is spoiled after the game has been constructed but before its first scene runs,
    // so the start itself meets the problem.
    spoil(storage);
    await game.ready();
    await game.until(() => game.texts().some((text) => NOT_KEPT.test(text.replaceAll('\n', ''))));
  });

  it('keeps the account and the save if its data is cleared while the game is running', async () => {
    await playAndSave(500);
    storage.clear();
    // Hiding the page has to write both the account and the save back from memory. The save alone
    // wouldn't do, as the next game couldn't tell whose it is.
    game.hide();
    await launch();
    expect(goldOf()).toBe(500);
  });

  it('keeps the latest save even if there is room for only one copy', async () => {
    await playAndSave(500);
    // Suppose the save and its `_next` copy have 5000 characters each and the rest has 300. The
    // room is then 10300 - 5000 + 2000 = 7300, enough for one copy that grows a little, but not
    // for two.
    const room = [...storage.values()].join('').length - storage.get(game.gd.cacheName)!.length + 2000;
    const set = storage.set.bind(storage);
    storage.delete(`${game.gd.cacheName}_next`);
    storage.set = (key, text) => {
      // The old value under the same key doesn't count, because it is replaced by the new one.
      const others = [...storage].filter(([name]) => name !== key).map(([, value]) => value);
      if (others.join('').length + text.length > room) throw new Error('full');
      return set(key, text);
    };
    // Without a connection the 900 can't reach the service, so the next game must find it in the
    // storage.
    isOffline = true;
    game.gd.netData.gold = 900;
    game.gd.sendNetData();
    await game.wait(3);
    isOffline = false;
    await launch();
    expect(goldOf()).toBe(900);
    expect(game.texts().some((text) => NOT_KEPT.test(text))).toBe(false);
  });
});

describe('without services, the game', () => {
  beforeEach(() => {
    applySettings({ hasServices: false });
    isOffline = true;
    return () => applySettings({ hasServices: true });
  });

  it('can be played, closed and started over', async () => {
    await playAndSave(777);
    await game.wait(60);
    expect([game.gd.isGameBan, goldOf()]).toEqual([false, 777]);
    game.gd.ad.channel.quitGame();
    expect(game.restarts).toBe(1);
    await launch();
    expect(goldOf()).toBe(777);
    game.gd.clearCacheDB();
    // A change made after the save was cleared must not bring it back, so the next game starts
    // with 0 gold and not with 5.
    game.gd.netData.gold = 5;
    game.gd.sendNetData();
    game.gd.ad.channel.quitGame();
    await launch();
    expect([goldOf(), game.gd.netData.guides]).toEqual([0, []]);
  });
});

it("a ban doesn't erase the player's id if the service's answer lacks it", async () => {
  const { gd } = await boot();
  gd.ad.channel.userId = 77;
  gd.dealReturnCode({ code: 5 });
  expect(gd.ad.channel.userId).toBe(77);
});
