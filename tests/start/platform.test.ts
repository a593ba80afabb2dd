/*
 * Checks what the game takes from its surroundings: settings from the service, the stored sound
 * switch, purchases, and logins that arrive while it runs. Some tests call `AD.instance.init` on a
 * game that was never started, which is enough for switches and order queries. Others launch the
 * whole game, because delivery and restarts depend on the account and the save. Host events are
 * imitated by calling the `androidSDK` singleton directly, as a host application would.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AD } from '../../src/ad/AD';
import { androidSDK } from '../../src/ad/androidSDK';
import { Switches } from '../../src/ad/switches';
import { env } from '../../src/engine';
import { createServices } from '../../services';
import { boot } from '../../headless/harness';
import { LaunchedGame } from './launch';

beforeEach(() => void (env.log = () => {}));

describe('remote settings', () => {
  const live = { version: '1.1.0', startOil: '5', rankNumber: '7', turnTableRunTime: 9, isOpenPeopleGame: '1' };
  // Each row has a title, the service's answer and the expected settings. In the reviewers' row
  // the version is 1.0.0, so `s_rankNumber` 3 wins over `rankNumber` 7, and `turnTableRunTime`
  // keeps its default 20 although the answer says 9. In the row of pairs, `2_` and `x` are invalid
  // and become 1 and 1, and the list is filled up to ten pairs.
  it.each<[string, Record<string, unknown>, object]>([
    ['can contain numbers as text', live, { startOil: 5, rankNumber: 7, turnTableRunTime: 9, isOpenPeopleGame: true }],
    [
      'can have separate values for reviewers',
      { ...live, version: '1.0.0', s_rankNumber: 3, s_isOpenPeopleGame: 0 },
      { startOil: 5, rankNumber: 3, turnTableRunTime: 20, isOpenPeopleGame: false },
    ],
    [
      'keep their defaults if they are missing or invalid',
      { version: '1.1.0', rankNumber: 'x', openShouDay: null, turnTableNum: '', isOpenPeopleGame: 'true' },
      { startOil: 0, rankNumber: 1, openShouDay: 5, turnTableNum: 1, isOpenPeopleGame: false },
    ],
    [
      'keep the defaults for invalid pairs',
      { version: '1.1.0', daysControl: '1_3,2_,x,2_5' },
      { daysControl: [[1, 3], [1, 1], [1, 1], [2, 5], ...Array(6).fill([1, 1])] },
    ],
    ['hide events that have ended', live, { qingdTime: 0, openBoxRunTime: 0, pvpMode: 2, isOpenNianGame: false }],
  ])('%s', (_, answer, expected) => {
    const switches = new Switches();
    // The events must be running before the answer arrives. Otherwise the row that hides them
    // would pass without proving anything.
    expect(switches.headInfo).toMatchObject({ qingdTime: 1680969600000, openBoxRunTime: 5, pvpMode: 1 });
    switches.dealVaxSwitch(answer);
    expect(switches.headInfo).toMatchObject(expected);
  });
});

describe('the sound switch', () => {
  // The cases are a missing entry, text that is cut off, valid JSON without an object, and a value
  // of the wrong type.
  it.each([[null], ['{"effect":'], ['null'], ['{"effect":"off"}']])(
    'is on if the stored value is %s, and remembers a change',
    (stored) => {
      const storage = new Map(stored === null ? [] : [['audioSwitchEx', stored]]);
      const { gd } = new LaunchedGame({ storage });
      AD.instance.init(gd);
      expect(gd.ad.isOpenAudio()).toBe(true);
      expect(gd.ad.changeAudioSwitch()).toBe(false);
      expect(storage.get('audioSwitchEx')).toBe('{"effect":0,"bg":1}');
      // The second `init` reads the storage again, so the switch is off because it was stored and
      // not because it was remembered in memory.
      AD.instance.init(gd);
      expect(gd.ad.isOpenAudio()).toBe(false);
    },
  );
});

describe('purchases', () => {
  // A voucher covers 100 fen, and a started hundred costs a whole one: 600 fen take 6 vouchers,
  // 150 take 2 and 99 take 1. With 5 vouchers for 600 fen the player isn't asked at all and pays
  // with money. If he closes the question, he also pays with money and keeps his vouchers.
  it.each([
    { price: 600, djq: 6, done: ['是否消耗6代金券？', 'goods 1'], left: 0 },
    { price: 600, djq: 5, done: ['order 1'], left: 5 },
    { price: 99, djq: 1, done: ['是否消耗1代金券？', 'goods 1'], left: 0 },
    { price: 150, djq: 5, done: ['是否消耗2代金券？', 'goods 1'], left: 3 },
    { price: 600, djq: 9, answer: 'btn_close', done: ['是否消耗6代金券？', 'order 1'], left: 9 },
    { price: 600, djq: 9, allowVoucher: false, done: ['order 1'], left: 9 },
  ])(
    'a player with $djq vouchers buys a product for $price fen in these steps: $done',
    async ({ price, djq, done, left, allowVoucher, answer = 'btn_ok' }) => {
      const game = await boot();
      const { gd } = game;
      AD.instance.init(gd);
      gd.productIdToReward['1'] = { ...gd.productIdToReward['1'], price };
      gd.netData.djq = djq;
      const steps: string[] = [];
      // An `order` step stands for a payment with money, a `goods` step for a direct delivery in
      // exchange for vouchers.
      vi.spyOn(gd, 'vorn_sendPayInfo').mockImplementation((id) => void steps.push(`order ${id}`));
      vi.spyOn(gd, 'sendPayRewards').mockImplementation((id) => void steps.push(`goods ${id}`));
      gd.ad.channel.startPayItem('1', allowVoucher);
      // Either the order is sent straight away, or the question about vouchers opens first.
      await game.until(() => steps.length || game.find('layer_useDjq'));
      if (!steps.length) {
        game.step();
        steps.push(game.text('lbl_tip'));
        game.tap(`layer_useDjq/${answer}`);
      }
      expect([steps, game.find('layer_useDjq'), gd.netData.djq]).toEqual([done, null, left]);
    },
  );

  it('a paid order is delivered even before the player enters the camp', async () => {
    const game = await new LaunchedGame().ready();
    const { gd } = game;
    gd.doneAllGuide();
    const before = gd.netData.gem;
    gd.ad.channel.startPayItem('1', false);
    await game.until(() => gd.netData.gem > before);
    await game.until(() => gd.netData.deliveredOrders.length === 1);
    // The rewards are shown immediately, too.
    await game.until(() => game.texts().includes('点击继续'));
  });

  it("a product that can be owned only once can't be bought again while its order is being delivered", async () => {
    const services = createServices();
    const orders: string[] = [];
    // A service that doesn't list paid orders yet.
    const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
      // An empty list keeps every order undelivered, so the purchases below stay pending.
      if (url.endsWith('/api/getRechargeNotDistributeRewards')) return Response.json({ code: 0, data: [] });
      if (url.endsWith('/api/createRecharge')) orders.push(JSON.parse(String(init!.body)).product_id);
      return services.handle(url, init);
    };
    const game = await new LaunchedGame({ fetch }).ready();
    const buy = async (product: string): Promise<void> => {
      game.gd.ad.channel.startPayItem(product, false);
      await game.wait(1);
    };
    // Product 63 is the first of three tiers. Product 66 contains all three.
    for (const product of ['129', '129', '1', '1', '129', '63', '66']) await buy(product);
    // The repeated 129 is refused both times, while product 1 can be bought as often as the player
    // likes. 66 is refused because it contains 63, whose order is still pending.
    expect(orders).toEqual(['129', '1', '1', '63']);
    // The order still hasn't been delivered after a minute, so the product can be bought again.
    game.now += 60_000;
    await buy('129');
    expect(orders).toHaveLength(5);
  });

  /** Returns the times at which the game asks for paid orders, in seconds after the first payment. */
  async function queries(payments: number[], answerAfter = 0): Promise<number[]> {
    const game = new LaunchedGame();
    const { gd } = game;
    AD.instance.init(gd);
    const from = game.now;
    const sent: number[] = [];
    gd.vorn_queryLunXun = () => {
      if (gd.isQueryPendingOrder) return;
      sent.push(Math.round((game.now - from) / 1000));
      gd.ad.setQueryOrderTime(true);
      env.setTimeout(() => gd.ad.setQueryOrderTime(false), answerAfter * 1000);
    };
    for (let second = 0; second < 16; second++) {
      // The payment is reported before the clock moves, so its first query belongs to the same
      // second.
      if (payments.includes(second)) androidSDK.getInstance().sendPayRward('', '');
      game.step(1);
    }
    return sent;
  }
  // A payment causes queries after 0, 3, 5, 6 and 10 seconds. A second payment at 2 starts this
  // series anew, which gives 2, 5, 7, 8 and 12. If the answer takes 7 seconds, the queries at 3, 5
  // and 6 are skipped. If it takes 100, the one at 10 must be sent nevertheless, so a missing
  // answer may not block the queries that long.
  it.each([
    { payments: [0], answer: 0.1, sent: [0, 3, 5, 6, 10] },
    { payments: [0, 2], answer: 0.1, sent: [0, 2, 5, 7, 8, 12] },
    { payments: [0], answer: 7, sent: [0, 10] },
    { payments: [0], answer: 100, sent: [0, 10] },
  ])(
    'after payments at $payments s with answers after $answer s, the game asks for paid orders at $sent s',
    async ({ payments, answer, sent }) => {
      expect(await queries(payments, answer)).toEqual(sent);
    },
  );
});

describe('a second login while the game runs', () => {
  // Without an account of its own, the second row repeats the login with the same `uid`, and only
  // the `user_id` in the service's answer differs.
  it.each([
    ['by another account', 'host9999'],
    ['by the same account with a different player id', undefined],
  ])('restarts the game if it is made %s, and the save stays with its owner', async (_, account) => {
    const storage = new Map<string, string>();
    const services = createServices();
    // The body of a response can be read only once, so this one serves a single request.
    const other = new Response(JSON.stringify({ code: 0, data: { user_id: 99, resource: '' } }));
    let isOther = false;
    const fetch = async (url: string, init?: RequestInit): Promise<Response> =>
      isOther && url.endsWith('/api/checkUserInfo') ? other : services.handle(url, init);
    const game = await new LaunchedGame({ storage, fetch }).enter();
    const { gd } = game;
    gd.doneAllGuide();
    game.step(3);
    gd.netData.gold = 777;
    gd.sendNetData();
    const { cacheName } = gd;
    const { uid, username, token, channelId } = androidSDK.getInstance().userInfo!;
    isOther = true;
    androidSDK.getInstance().sendLogin(account ?? uid, username, token, channelId);
    await game.until(() => game.restarts === 1);
    // The old game is still running after it has asked for the restart. Nothing it does from now
    // on may reach the storage, neither under its own key nor under that of the new player.
    gd.netData.gold = 0;
    gd.sendNetData();
    game.step(5);
    expect([...storage.keys()].filter((key) => key.startsWith('brel_') && !key.startsWith(cacheName))).toEqual([]);
    expect(JSON.parse(storage.get(cacheName)!).netData.gold).toBe(777);
  });

  it("doesn't interrupt the game if it is made by the same player", async () => {
    const game = await new LaunchedGame().enter();
    const host = androidSDK.getInstance();
    const { userInfo } = host;
    host.sendLogin(userInfo!.uid, userInfo!.username, userInfo!.token, userInfo!.channelId);
    // The login has been dealt with once `loginFunc` is null. Checking the restarts earlier would
    // prove nothing.
    await game.until(() => game.gd.loginFunc === null);
    expect(game.restarts).toBe(0);
  });
});
