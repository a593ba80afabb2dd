/*
 * Boots the game with a FakeSdk in place of the global `VK`, and checks what the game asks of the
 * SDK and how it uses the answers. The SDK is present from the start, but the game may use it only
 * after `switchOn` has set `settings.wechat` and initialised AD. Most tests pass a request to
 * `answerOf`, which steps the game until the callback has run, and then look at the hub's state or
 * at `sdk.calls`.
 */
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { AD } from '../../src/ad/AD';
import type { GD } from '../../src/center/GD';
import { settings } from '../../src/configs';
import type { SdkProduct } from '../../src/libs/network/publisherSdk';
import { saveOf } from '../center/fakeDevice';
import { boot, type TestGame } from '../../headless/harness';
import { wechatSettings, FakeSdk } from './fakeSdk';

/**
 * What a game service request or an exchange code reports if there is no answer.
 */
const NO_ANSWER = 3;

let game: TestGame;
let gd: GD;
let sdk: FakeSdk;
const world = globalThis as { VK?: unknown; wx?: unknown };

beforeEach(async () => {
  sdk = new FakeSdk();
  // Present even while WeChat is off, so that the first test can notice any use of it.
  world.VK = sdk;
  game = await boot();
  gd = game.gd;
});
// Settings and globals outlive a test, so they are reset to keep WeChat off for the next boot.
afterEach(() => {
  settings.wechat = null;
  delete world.VK;
  delete world.wx;
});

/**
 * Requires `gd` from the outer `beforeEach`. The settings must be in place before `init`, and
 * `gd.ad.wechat` appears only some time later, hence the wait.
 */
async function switchOn(): Promise<void> {
  settings.wechat = wechatSettings;
  AD.instance.init(gd);
  await game.until(() => gd.ad.wechat);
}

/** Returns what the call passes to its callback, and checks that the callback is called only once. */
async function answerOf(start: (done: (...answer: unknown[]) => void) => void): Promise<unknown> {
  const done = vi.fn();
  start(done);
  await game.until(() => done.mock.calls.length);
  // Gives a wrong second callback time to happen before the count is checked.
  game.step(20);
  expect(done).toHaveBeenCalledOnce();
  return done.mock.calls[0][0];
}

test('if WeChat is off, no part of its SDK is loaded or called', async () => {
  const touched = vi.fn();
  // Any property that is read from `wx` calls `touched`, so even a look at it fails the test.
  world.wx = new Proxy({}, { get: touched });
  AD.instance.init(gd);
  const ad = AD.instance;
  ad.toStats('开始');
  ad.toUMain('开始');
  ad.initStatsDynamicProperties();
  ad.initGameClubButton({ x: 0, y: 0 }, 10, 10);
  ad.changeShakeSwitch();
  // Without WeChat there is no video to show, and the reward is granted straight away.
  expect(await answerOf((done) => ad.showVideo('', '', done))).toBe(true);
  expect(await answerOf((done) => gd.askGameService('/default/any', {}, done))).toBe(NO_ANSWER);
  await game.open('layer_setting');
  game.tap('btn_kefu');
  game.tap('btn_giftCode');
  // The hub's WeChat methods are missing until WeChat is switched on, which is why the tests below
  // call them with `!`.
  expect([gd.VKInit, gd.ad.wechat, ad.isOpenShake()]).toEqual([undefined, null, true]);
  expect(sdk.calls).toEqual([]);
  expect(touched).not.toHaveBeenCalled();
});

describe('the game in WeChat', () => {
  beforeEach(switchOn);

  it('starts the SDK, its analytics and its shop', async () => {
    expect(await answerOf((done) => gd.VKInit!(done))).toBe(true);
    expect(await answerOf((done) => gd.VKInitSdk!(done))).toBe(true);
    // The array must match in length and order, so an extra or misplaced SDK call fails here.
    // Within each call, unlisted properties are ignored.
    expect(sdk.calls).toMatchObject([
      ['init', { platform: 'mini', engine: 'own', appId: 'app', sharePath: 'channel=001' }],
      ['setPayment', { offerId: 'offer' }],
      ['setShare', { title: '来守营地' }],
      ['addTracker', { options: { appId: 'events', secretKey: { publicKey: 'public', version: 0 } } }],
      ['addTracker', { accessToken: 'growth' }],
      ['preregist', 'app', 'channel'],
    ]);
  });

  it("loads the server's copy of the save at login, and uploads saves to the server", async () => {
    const save = saveOf(gd, { gold: 7 });
    const data = Buffer.from(JSON.stringify(save)).toString('base64');
    // The login answer carries the token in its header, not in its data, and it must end up in
    // `sdk.Info`.
    sdk.header = { dax_token: 'proof' };
    sdk.replies['/default/login/reqLogin'] = {
      code: 0,
      data: { userId: 77, timestamp: game.now + 60_000, data },
    };
    expect(await answerOf((done) => gd.VKLogin!(done))).toBe(true);
    expect(gd.severDate).toEqual(save);
    expect(sdk.Info).toMatchObject({ uid: 77, token: 'proof' });
    // The answer's timestamp was 60,000 ms ahead of the game's clock, and that difference is
    // stored as the offset.
    expect(gd.serverTimeOff).toBe(60_000);

    sdk.replies['/default/game/reqSaveUser'] = { code: 0 };
    expect(await answerOf((done) => gd.VKRequsetDt!('{}', done))).toBe(true);
    // The upload uses the user id that the login returned, so a login has to come first.
    expect(sdk.calls.at(-1)).toEqual([
      '/default/game/reqSaveUser',
      { userId: 77, data: '{}', guanqia: gd.netData.surviveDay, dataQm: 1 },
    ]);
  });

  it('rejects banned players and players without a WeChat id', async () => {
    // For a banned player `data` is the user id itself instead of an object, and the ban layer
    // shows it.
    sdk.replies['/default/login/reqLogin'] = { code: 98, data: 77 };
    expect(await answerOf((done) => gd.VKLogin!(done))).toBe(false);
    await game.until(() => game.find('layer_ban'));
    expect(game.text('lbl_uuid')).toBe('uid:77');

    // Cleared so that the check below covers the second login alone: without an id it must end
    // before any request is sent.
    sdk.calls.length = 0;
    sdk.Info.openId = '';
    expect(await answerOf((done) => gd.VKLogin!(done))).toBe(false);
    expect(sdk.calls).toEqual([]);
  });

  it("applies the operator's settings", async () => {
    const route = '/default/extra/getNewConfigs';
    // The first row holds the keys, the second their titles and the third the values. Quotes
    // protect the commas inside a cell: "1_3,2_5" becomes [[1, 3], [2, 5]], so entry 1 is [2, 5].
    const controlSwCfg = 'version,rankNumber,daysControl\r\n版本,赛季,"开放, 天"\r\n1.1.0,7,"1_3,2_5"\r\n';
    sdk.replies[route] = { code: 0, data: { controlSwCfg } };
    expect(await answerOf((done) => gd.VKgetConfigsByVersion!(done))).toBe(true);
    const { headInfo } = gd.ad.disanfang;
    expect([headInfo.version, headInfo.rankNumber, headInfo.daysControl[1]]).toEqual(['1.1.0', 7, [2, 5]]);

    // The reward list is keyed by number, while the game keeps it keyed by the code itself.
    const ExchangeCode_rewardList = { 1: { code: 'YEYING', rewards: '7_5_100' } };
    sdk.replies[route] = { code: 0, data: { ExchangeCode: { ExchangeCode_rewardList } } };
    expect(await answerOf((done) => gd.VKgetConfigsCdk!(done))).toBe(true);
    expect(gd.mgr_game.allCdkReward).toEqual({ YEYING: '7_5_100' });

    // Copied first, so that the edit changes just the server's answer. Otherwise the game's own
    // table would hold the new reward already, and the test would prove nothing.
    const rows = structuredClone(gd.mgr_table.getT_tongxingConfig().gameTongxCfg_tongxingInfo!);
    // The second part is the item's id and the third its number, so the pass must show id 5 and
    // 999 pieces.
    rows[1].reward_1_1[0] = '1_5_999_0';
    sdk.replies[route] = { code: 0, data: { gameTongxCfg: { gameTongxCfg_tongxingInfo: rows } } };
    expect(await answerOf((done) => gd.VKgetConfigsPassCheck!(done))).toBe(true);
    expect(gd.netData.passCheckInfo!.passList[1].reward[1]).toMatchObject({ id: 5, num: 999 });
  });

  it('sells products, and reports when they have been delivered', async () => {
    const [product] = (await answerOf((done) => gd.VKShowShopProducts!(done))) as SdkProduct[];
    expect(gd.productIdToReward['900']).toMatchObject({ rewardNum: 60 });
    const onDelivered = vi.fn();
    gd.VKBuyItem!(product, onDelivered);
    // The SDK gets its own product id, 900, and the price from its product list.
    expect(sdk.calls.at(-1)).toEqual(['pay', { product: '900', amount: 1, description: '60钻石', price: 600 }]);
    // Starting a payment isn't a delivery, so the callback has to wait for `sendPayRewards`.
    expect(onDelivered).not.toHaveBeenCalled();
    gd.sendPayRewards('1');
    // A repeated delivery must not report again, so the callback has to be dropped after its first
    // use.
    gd.sendPayRewards('1');
    expect(onDelivered).toHaveBeenCalledOnce();
  });

  it('reports every failure exactly once', async () => {
    // Fails the calls that return promises. The game service's requests fail as well, because
    // `replies` is empty.
    sdk.isBroken = true;
    const calls: [name: string, failure: unknown, start: (done: () => void) => void][] = [
      ['start', false, (done) => gd.VKInit!(done)],
      ['statistics', false, (done) => gd.VKInitSdk!(done)],
      ['login', false, (done) => gd.VKLogin!(done)],
      ['save', false, (done) => gd.VKRequsetDt!('{}', done)],
      ['switches', false, (done) => gd.VKgetConfigsByVersion!(done)],
      ['codes', false, (done) => gd.VKgetConfigsCdk!(done)],
      ['pass', false, (done) => gd.VKgetConfigsPassCheck!(done)],
      ['a code', NO_ANSWER, (done) => gd.VKgiftCodeSend!('YEYING', done)],
      ['shop', null, (done) => gd.VKShowShopProducts!(done)],
      ['purchase', null, (done) => gd.VK_getUserPurchase!(done)],
      ['video', false, (done) => gd.ad.showVideo('', '', done)],
    ];
    // `toBe` tells false from null, so each call must report precisely its own kind of failure.
    for (const [name, failure, start] of calls) expect(await answerOf(start), name).toBe(failure);
  });

  it('shows a video unless the player owns the permanent card', async () => {
    const watch = () => answerOf((done) => gd.ad.showVideo('ui_shop', 'gacha', done));
    expect(await watch()).toBe(true);
    expect(sdk.calls).toEqual([['showRewardVideoAd', { tag: 'gacha', byVideo: true, page: 'ui_shop' }]]);
    // A video that ends without a reward. This replaces the fake's recording function, so from
    // here on the mock's own count is used.
    sdk.showRewardVideoAd.mockResolvedValue({ reward: undefined });
    expect(await watch()).toBe(false);
    gd.netData.eternityCard.getState = true;
    expect(await watch()).toBe(true);
    // Two videos for three requests: the third is granted by the card without showing one.
    expect(sdk.showRewardVideoAd).toHaveBeenCalledTimes(2);
  });

  it("adds the player's progress to analytics events", () => {
    AD.instance.initStatsDynamicProperties();
    // The fake reads the properties on registration, so these are the values of a game that has
    // just started.
    expect(sdk.calls.at(-1)).toMatchObject([
      'setDynamicProperties',
      { Food_Quantity: gd.netData.food, Food_Workshop_Level: 0, Cycle_Event_Count: 1, versions: '1.0.0' },
    ]);
  });
});
