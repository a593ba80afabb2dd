/*
 * Runs purchases and code redemptions in a launched game against in-process services, while
 * `FlakyNetwork` loses requests or answers on chosen routes. Each test then checks that the goods
 * arrive exactly once, wherever the connection broke. The `storage` map plays the part of a phone:
 * `open` restarts the game on it, or on another map that stands for a second phone of the same
 * account. The services live on through such a restart, so they keep the orders and uploaded saves
 * that the next launch gets to see.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { createServices, type Services } from '../../services';
import { startRun } from '../../src/center/sorties/start';
import { sheets } from '../../src/ad/host/sheet';
import { SIDE_MODES } from '../../src/center/sorties/sideModes';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { neverAnswer } from '../../headless/harness';
import { Player } from '../services/player';
import { LaunchedGame } from '../start/launch';
import { FlakyNetwork } from './flakyNetwork';

/**
 * A second phone gets only this storage entry, so it uses the same account but has no local save
 * of its own.
 */
const ACCOUNTS = 'hostAccounts';
const { gameMode, tipStr, uiWindowType } = enums;
const DAY = 86_400_000;

let services: Services;
let storage: Map<string, string>;
let now: number;
let network: FlakyNetwork;
let game: LaunchedGame;

/**
 * Closes the books on the running game and launches a new one on the given phone. The services are
 * kept, so only local state that isn't in `phone` is lost.
 */
async function open(phone = storage): Promise<LaunchedGame> {
  // Wait for requests of the previous game before starting the next one.
  await game?.waitForAnswers();
  // Time must not jump back to the start of the test, or the saves made so far would lie in the
  // future for the new game.
  if (game) now = game.now + 60_000;
  game = await new LaunchedGame({ now, storage: phone, fetch: network.fetch }).enter();
  return game;
}
/**
 * A query without a list yields `['no answer']`, so a failed query can't pass for an empty list of
 * orders.
 */
const openOrders = async (): Promise<unknown[]> =>
  new Promise((done) => game.gd.vorn_queryPendingOrder((list) => done(list || ['no answer'])));
const buy = (product: string): void => game.gd.ad.channel.startPayItem(product, false);

beforeEach(async () => {
  // The clock reads `game` at each call, so the services follow the time of whichever game is
  // current, even after a restart.
  services = createServices({ now: () => game.now });
  storage = new Map();
  now = Date.parse('2026-03-02T12:00+08:00');
  network = new FlakyNetwork(services);
  game = undefined as never;
  // The game is assigned before `enter()` runs, because the clock of the services reads `game.now`
  // and would fail on undefined if a request came in during the login.
  game = new LaunchedGame({ now, storage, fetch: network.fetch });
  await game.enter();
  game.gd.doneAllGuide();
  await game.wait(31);
});

it("an order whose delivery is saved only on this phone stays open for the player's other phone", async () => {
  // The purchase itself works, but the save with the gems never reaches the services. Closing the
  // order now would lose the gems on every other phone.
  network.lostRequests = ['/api/updateUserResource'];
  buy('6');
  await game.until(() => game.gd.netData.gem === 12_960);
  await game.wait(15);
  network.lostRequests = [];
  const tablet = new Map([[ACCOUNTS, storage.get(ACCOUNTS)!]]);
  await open(tablet);
  // The tablet has no local save, so these gems can come only from the order that was still open.
  expect(game.gd.netData.gem).toBe(12_960);
  await game.wait(5);
  expect(await openOrders()).toEqual([]);
  await open();
  // The first phone has already credited the order in its own save. A second delivery would show
  // here as 25,920 gems.
  expect(game.gd.netData.gem).toBe(12_960);
});

it('a phone that was used offline gets purchases that were delivered on another phone', async () => {
  const { gd } = game;
  const other = new Player(services);
  const save = JSON.parse(await other.logIn(JSON.parse(storage.get(ACCOUNTS)!).current));
  save.netData.netDataDtTime = game.now + 1;
  // The other phone's save lists a delivered order that this phone doesn't know. The 6 vouchers
  // expected below can come only from this entry, as nothing else in the save is changed for them.
  save.netData.deliveredOrders.push('183_order');
  await other.call('/api/updateUserResource', { resource: JSON.stringify(save) });
  // Without these routes the phone can neither compare its save with the services nor upload it,
  // so the 777 gold exists only in its local save.
  network.lostRequests = ['/api/checkLoginStatus', '/api/updateUserResource', '/api/getServerTime'];
  gd.netData.gold = 777;
  gd.sendNetData();
  await game.wait(3);
  network.lostRequests = [];
  // The first launch must add the vouchers and keep the local gold. The second launch shows that
  // the vouchers aren't added again.
  for (let i = 0; i < 2; i++) {
    await open();
    expect(game.gd.netData).toMatchObject({ gold: 777, djq: 6 });
  }
});

it("a purchase that is delivered during a fight is credited immediately, but the unfinished run isn't saved with it", async () => {
  const { gd } = game;
  const { attempts, cost } = SIDE_MODES[gameMode.endLessDef]!;
  Object.assign(gd.netData, { surviveDay: 30, oil: 30, food: 0 });
  // The payment succeeds, but the game can't learn which orders await delivery, so the purchase is
  // still open when the fight begins.
  network.lostRequests = ['/api/getRechargeNotDistributeRewards'];
  buy('6');
  await game.wait(3);
  // These values are taken before the run starts, because starting it uses up an attempt and oil.
  const [left, { oil }] = [attempts!.left(gd), gd.netData];
  expect(startRun(gd, gameMode.endLessDef)).toEqual({ ok: true });
  await game.until(() => gd.mgr_game.isInBattle() && !gd.mgr_game.isPause);
  network.lostRequests = [];
  gd.grantCode('gift', [{ cType: enums.commonType.item, cId: enums.topValueType.food, cNum: 700 }]);
  // Returning to the game makes it ask for open orders again, so the test needn't wait for the
  // next regular query.
  game.hide();
  game.show();
  await game.wait(2);
  // In memory the run has used its attempt and its oil, and the goods are added on top. No reward
  // window may cover the fight.
  expect([gd.netData.gem, gd.netData.food, attempts!.left(gd)]).toEqual([12_960, 700, left - 1]);
  expect([gd.netData.oil, game.find('layer_commonGet')]).toEqual([oil - cost.oil, null]);

  // The player closes the page during the fight.
  await open();
  await game.wait(5);
  // The gems survive, but attempts and oil are back at their values from before the run. The save
  // written on delivery must therefore hold the state without the fight.
  expect([game.gd.netData.gem, attempts!.left(game.gd), game.gd.netData.oil]).toEqual([12_960, left, oil]);
  expect(await openOrders()).toEqual([]);
});

it('a phone that was used offline gets the rewards of a code that was redeemed on another phone, but only once', async () => {
  const tablet = new Map([[ACCOUNTS, storage.get(ACCOUNTS)!]]);
  await open(tablet);
  await game.wait(3);
  const { gem } = game.gd.netData;
  game.gd.grantCode('yeying666', [{ cType: enums.commonType.item, cId: enums.topValueType.gem, cNum: 200 }]);
  await game.wait(3);
  // Meanwhile, the player has continued on the first phone, so its save is newer and the game uses it.
  const { cacheName } = game.gd;
  const save = JSON.parse(storage.get(cacheName)!);
  // The save has to be newer than the tablet's to win. `open` moves the clock on by 60 seconds, so
  // a stamp 50 seconds ahead is already in the past at the next launch.
  save.netData.netDataDtTime = game.now + 50_000;
  storage.set(cacheName, JSON.stringify(save));
  for (let i = 0; i < 2; i++) {
    // The newer save knows nothing of the code, so the first launch has to add the 200 gems. The
    // second must leave the total alone.
    await open();
    expect(game.gd.netData.gem).toBe(gem + 200);
  }
});

it('if the answer to a payment was lost, buying the product again delivers it instead of charging twice', async () => {
  network.lostAnswers = ['/host/pay'];
  buy('32');
  await game.wait(20);
  // Answers to payments are still being lost here, so the delivery can't be the result of a second
  // payment that was confirmed. It has to come from the first order.
  buy('32');
  await game.waitForText(tipStr.cantGet);
  expect(game.gd.isFundTrackBought(2)).toBe(true);
});

it('a track that was bought for a finished pass is unlocked for that pass, not for the next one', async () => {
  const { netData } = game.gd;
  const levels = game.gd.passPoints(0).length;
  const all = Array.from({ length: levels }, (_, i) => i + 1);
  // Both passes are put at their last level with all free rewards claimed, which makes them
  // finished. In the battle pass, status 3 marks a claimed cell.
  Object.assign(netData.cardPassCheckInfo, { level: levels, getFreeList: all });
  const battle = netData.passCheckInfo!;
  battle.level = battle.pointInfo.length;
  for (const cell of Object.values(battle.passList[1].reward)) cell.status = 3;
  game.gd.sendNetData();
  await game.wait(3);
  network.lostAnswers = ['/host/pay'];
  for (const product of ['129', '17']) {
    buy(product);
    await game.wait(1);
  }
  network.lostAnswers = [];
  // Nine days pass while the paid orders are still undelivered, so the next launch has to settle
  // them before it may replace the finished passes.
  game.now += 9 * DAY;
  await open();
  // The old levels prove that the passes are still the finished ones. A fresh pass with the bought
  // track would fail this check.
  expect(game.gd.netData.cardPassCheckInfo).toMatchObject({ level: levels, isBuySpecial: true });
  expect(game.gd.netData.passCheckInfo).toMatchObject({ level: battle.level, passList: { 3: { status: 1 } } });
});

// The first case only lets time pass. The second waits just one second after the return, which is
// too short for the first way, so the return itself must trigger the delivery.
it.each<[string, () => Promise<void>]>([
  ['a minute later', () => game.wait(61)],
  [
    'when the player returns to the game',
    async () => {
      game.hide();
      game.show();
      await game.wait(1);
    },
  ],
])('a purchase that was delayed by the network is delivered %s', async (_, wait) => {
  network.lostRequests = ['/api/getRechargeNotDistributeRewards'];
  buy('6');
  await game.waitForText(tipStr.paidLater);
  await game.wait(12);
  network.lostRequests = [];
  await wait();
  expect(game.gd.netData.gem).toBe(12_960);
});

it('the contents of a purchase that is delivered during a fight are shown after the fight', async () => {
  const { gd } = game;
  gd.mgr_game.curUiWindow = uiWindowType.outMap;
  buy('133');
  // The length is 0 until the delivery, which `until` takes as not yet fulfilled.
  await game.until(() => gd.netData.deliveredOrders.length);
  await game.wait(2);
  expect(game.find('layer_commonGet')).toBeNull();
  // Leaving the fight is what releases the waiting reward window. It must then list the whole
  // contents of the product.
  gd.mgr_game.setCurUiWindow(uiWindowType.camp);
  await game.waitForText('点击继续');
  expect(game.node('layer_commonGet/n_list').children).toHaveLength(gd.productIdToReward['133'].itemList.length);
});

it("vouchers can't buy vouchers", async () => {
  game.gd.netData.djq = 648;
  // Without the second argument, vouchers may be used for payment. The expected 1348 is 648 + 700,
  // so none of the old vouchers were spent.
  game.gd.ad.channel.startPayItem('194');
  await game.until(() => game.gd.netData.deliveredOrders.length);
  expect(game.gd.netData.djq).toBe(1348);
});

it('if a payment gets no answer, the game either delivers the product or says that the result is unknown', async () => {
  const ask = vi.spyOn(sheets, 'ask');
  network.lostAnswers = ['/host/pay'];
  buy('6');
  await game.wait(3);
  // Here the payment reached the service and only its answer was lost, so the game can find the
  // order and deliver it. The payment sheet is the single question asked.
  expect([game.gd.netData.gem, ask.mock.calls.length]).toEqual([12_960, 1]);
  // Now the payment itself never arrives. No order is paid, the gems stay the same, and the player
  // must be told that the result isn't known.
  network.lostRequests = ['/host/pay'];
  buy('6');
  await game.wait(3);
  expect(game.gd.netData.gem).toBe(12_960);
  expect(ask.mock.lastCall![0].title).toBe('没有收到付款结果');
});

it("an order that this version can't deliver stays open, and is reported to the operator only once", async () => {
  const reports: string[] = [];
  const { commitUserExceptionInfo_req } = game.gd;
  // The wrapper records each report and passes it on with the same `this`, so the game goes on as
  // usual.
  game.gd.commitUserExceptionInfo_req = function (info, done) {
    reports.push(info);
    commitUserExceptionInfo_req.call(this, info, done);
  };
  network.lostAnswers = ['/host/pay', '/api/getRechargeNotDistributeRewards'];
  buy('1');
  await game.wait(1);
  // The entry is removed after the order was placed but before any delivery, so the services hold
  // a paid order whose contents the game can't look up.
  delete game.gd.productIdToReward['1'];
  network.lostAnswers = [];
  // More than three minutes leave room for repeated queries, as delayed purchases are delivered
  // within about a minute. Still, only one report may be sent.
  await game.wait(190);
  expect([game.gd.netData.gem, reports.length, (await openOrders()).length]).toEqual([0, 1, 1]);
});

it('a payment without a connection shows a waiting message, then an error, and can be retried', async () => {
  const { gd } = game;
  const { fetch } = env;
  // This replaces the network for every request until the original function is put back below.
  env.fetch = (_, init) => neverAnswer(init!.signal!);
  for (const product of ['14', '6']) {
    buy(product);
    await game.waitForText(tipStr.waitNetwork);
    // The product is bought again while the first attempt is still waiting. This must not keep the
    // error from appearing or block later purchases.
    buy(product);
    await game.waitForText(tipStr.networkError);
    await game.wait(3);
  }
  env.fetch = fetch;
  buy('6');
  // This purchase starts while the previous one is in progress. The test waits for exactly the
  // 12,960 gems of product 6, and then buys product 14 once more.
  buy('14');
  await game.until(() => gd.netData.gem === 12_960);
  await game.wait(2);
  buy('14');
  await game.until(() => gd.monthCards()[0].getState);
  await game.wait(3);
  expect(game.texts()).not.toContain(tipStr.waitNetwork);
});
