/*
 * Buys products in a launched game and compares the gems and vouchers that arrive with what the
 * configuration tables promise. `promised` works out the amounts independently of the delivery
 * code, and `sold` decides which products take part. One test buys everything over a working
 * network, one pays with vouchers, and the last loses each request or answer of a purchase in
 * turn. The services write to a database that the tests can read, so the last test learns from the
 * orders themselves what was paid.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { createServices, type Services } from '../../services';
import { Db } from '../../services/database';
import { balanceOf } from '../../src/center/actions/result';
import { EVENT_IDS, EVENTS } from '../../src/center/events/table';
import { findInOffers } from '../../src/center/offers/table';
import { defines, enums, type TopValueType } from '../../src/configs';
import { settings } from '../../src/configs/settings';
import { LaunchedGame } from '../start/launch';
import { FlakyNetwork } from './flakyNetwork';

const ACCOUNTS = 'hostAccounts';
const MINUTE = 60_000;
const { topValueType: item } = enums;

/** Products that don't give gems or vouchers immediately. Most of their rewards are claimed later. */
const DELIVERED_LATER = [
  ...defines.firstGiftIDList,
  ...defines.threeDayGiftList,
  ...defines.snakeGiftList,
  ...defines.dailyDealGiftList.slice(1),
  ...defines.growthFundList,
  ...defines.passCheckList,
  defines.cardPassCheck,
  defines.roleBreakPassCheck,
  defines.materialPassCheck,
  defines.propPassCheck,
  defines.robotPet,
  ...EVENT_IDS.flatMap((id) => EVENTS[id].sign?.product ?? []),
];
/** Products that aren't sold on any screen. They belong to events that are off by default, or have been replaced. */
const NOT_SOLD = [
  '177',
  ...defines.openBoxTwoGiftList,
  ...EVENT_IDS.filter((id) => EVENTS[id].offByDefault).flatMap((id) => [
    ...EVENTS[id].gifts,
    ...(EVENTS[id].sign ? [EVENTS[id].sign.product] : []),
  ]),
];

let services: Services;
/**
 * Kept apart from the services so that `paid` can read the orders directly, without relying on
 * what the game knows of them.
 */
let database: Db;
let storage: Map<string, string>;
let now: number;
let network: FlakyNetwork;
let game: LaunchedGame;

async function open(phone = storage): Promise<void> {
  await game?.waitForAnswers();
  if (game) now = game.now + MINUTE;
  game = await new LaunchedGame({ now, storage: phone, fetch: network.fetch }).enter();
  // The mock belongs to a single `gd` object. Each launch creates a new one, so the events have to
  // be switched on again.
  vi.spyOn(game.gd, 'isEventOn').mockReturnValue(true);
}

beforeEach(async () => {
  // Keep all events active, even after a restart, because some products are sold only in events.
  settings.events = EVENT_IDS;
  database = new Db();
  services = createServices({ database, now: () => game.now });
  storage = new Map();
  now = Date.parse('2026-03-02T12:00+08:00');
  network = new FlakyNetwork(services);
  game = undefined as never;
  game = new LaunchedGame({ now, storage, fetch: network.fetch });
  await game.enter();
  const { gd } = game;
  gd.doneAllGuide();
  vi.spyOn(gd, 'isEventOn').mockReturnValue(true);
  gd.netData.surviveDay = 300;
  gd.changeSelfChooseGiftTime();
  // Uploads the prepared state, because another phone has no local save and starts from what the
  // services hold.
  gd.sendNetData();
  await game.wait(31);
});

/**
 * Returns all products on sale except the bundle of the three-day gifts, which is no longer sold once the player has
 * bought one of them.
 */
const sold = (): string[] =>
  Object.keys(game.gd.productIdToReward).filter((id) => !NOT_SOLD.includes(id) && id !== defines.threeDayGiftList[0]);

/** Returns the gems and vouchers that a product should give immediately. */
function promised(product: string): { gem: number; djq: number } {
  // The checks below run from special to general, and the first that fits decides. The sum of the
  // diamonds is right only for products that none of them catches.
  const { itemList, rewardNum } = game.gd.productIdToReward[product];
  const place = defines.monthCardList.indexOf(product);
  // A month card gives the first amount in its reward row at once.
  if (place >= 0) return { gem: defines.monthCardRewardList[place][0], djq: 0 };
  if (defines.daiJinQuanList.includes(product)) return { gem: 0, djq: rewardNum };
  if (product === defines.selfChooseGiftId) return { gem: defines.selfChooseItemNum[0], djq: 0 };
  // This has to come before the sum, because diamonds in the contents of these products aren't
  // paid out at the time of purchase.
  if (DELIVERED_LATER.includes(product)) return { gem: 0, djq: 0 };
  const gem = itemList.filter(({ itemId }) => itemId === 'diamond').reduce((sum, { itemNum }) => sum + itemNum, 0);
  // Contents with 100 and 50 diamonds give 150 gems, or 300 if the product is in the list of
  // doubled ones.
  return { gem: defines.shopDoubleList.includes(product) ? 2 * gem : gem, djq: 0 };
}

const balance = (type: TopValueType): number => balanceOf(game.gd, type);
const gemsAndVouchers = (): number[] => [balance(item.gem), balance(item.daiJinQuan)];
const promisedTotal = (products: readonly string[]): number[] => {
  const all = products.map(promised);
  return [all.reduce((sum, { gem }) => sum + gem, 0), all.reduce((sum, { djq }) => sum + djq, 0)];
};

/** Returns the product ids of all paid orders. */
async function paid(): Promise<string[]> {
  // The query also returns paid orders that are still undelivered, and a product appears twice if
  // it was paid twice.
  const orders = await database.transaction((db) =>
    db.all<{ product_id: string }>('SELECT * FROM orders WHERE pay_status'),
  );
  return orders.map(({ product_id }) => product_id);
}
/**
 * A failed query gives -1, so it can't be mistaken for having no open orders.
 */
const openOrders = async (): Promise<number> =>
  new Promise((done) => game.gd.vorn_queryPendingOrder((list) => done(list ? list.length : -1)));

/**
 * Does nothing if no reward window is open, so it can be called after any purchase.
 */
async function closeRewards(): Promise<void> {
  if (!game.find('layer_commonGet')) return;
  await game.wait(2);
  // The window is looked up again because it may have closed during the wait.
  if (game.find('layer_commonGet/n_bg')) game.tap('layer_commonGet/n_bg');
  await game.wait(0.2);
}

it('every product on sale is delivered exactly once, even if the player then continues on another phone', async () => {
  const products = sold();
  // Protects against a filter in `sold` that removes too much, which would let the loop pass
  // without testing anything.
  expect(products.length).toBeGreaterThan(130);
  const before = gemsAndVouchers();
  // The list keeps growing while the test runs, so each purchase remembers its length and looks
  // only at later entries.
  const openedScreens = game.hear('onShowUI');
  for (const product of products) {
    const lastOrder = game.gd.netData.deliveredOrders.at(-1);
    const openedBefore = openedScreens.length;
    const [gem, djq] = gemsAndVouchers();
    game.gd.ad.channel.startPayItem(product, false);
    // A new last entry marks the delivery. Before the first purchase the last entry is undefined,
    // which works just as well for the comparison.
    await game.until(() => game.gd.netData.deliveredOrders.at(-1) !== lastOrder, `delivery of ${product}`);
    const due = promised(product);
    // The product id is part of both lists so that a failure names the product.
    expect([product, ...gemsAndVouchers()]).toEqual([product, gem + due.gem, djq + due.djq]);
    // Only products that give something at once have to open the reward window, and it has to be
    // the first screen to appear.
    if (due.gem + due.djq)
      expect([product, openedScreens.slice(openedBefore).map(({ name }) => name)[0]]).toEqual([
        product,
        'layer_commonGet',
      ]);
    await closeRewards();
  }
  await game.until(() => !game.gd.isQueryPendingOrder, 'orders');
  expect(await openOrders()).toBe(0);
  const after = gemsAndVouchers();
  // The checks in the loop run right at each delivery. This total also catches gems or vouchers
  // that were credited later, for example by a second delivery.
  expect(after.map((n, i) => n - before[i])).toEqual(promisedTotal(products));
  // The player must have the same balance on another phone.
  await open(new Map([[ACCOUNTS, storage.get(ACCOUNTS)!]]));
  expect(gemsAndVouchers()).toEqual(after);
});

it('vouchers can pay for everything except vouchers, at one voucher per yuan', async () => {
  const { gd } = game;
  const products = sold().filter((id) => !defines.daiJinQuanList.includes(id));
  for (const product of products) {
    // Prices are stored in hundredths of a yuan, so a price of 600 costs 6 vouchers.
    const price = gd.productIdToReward[product].price / 100;
    // The player gets exactly the price, so a balance of 0 afterwards proves that neither more nor
    // less was taken.
    gd.netData.djq = price;
    const gem = balance(item.gem);
    gd.ad.channel.startPayItem(product);
    await game.until(() => game.find('layer_useDjq'), `the voucher dialog for ${product}`);
    // From here to the check nothing is awaited, so no answer from the network can arrive in
    // between. The goods must be credited by the tap itself.
    game.step(0.2);
    game.tap('layer_useDjq/btn_ok');
    game.step(0.1);
    expect([product, ...gemsAndVouchers()]).toEqual([product, gem + promised(product).gem, 0]);
    await closeRewards();
  }
  expect(gd.netData.isFirstCharge).toBe(false);
});

/** Returns one product of each offer. */
const samples = (): string[] => {
  const seen = new Set<unknown>();
  return sold().filter((id) => {
    const { offer } = findInOffers(id);
    const isNew = !seen.has(offer);
    seen.add(offer);
    return isNew;
  });
};

const ROUTES = [
  '/api/createRecharge',
  '/host/pay',
  '/api/getRechargeNotDistributeRewards',
  '/api/updateUserResource',
  '/api/distributeReward',
];
/**
 * Five routes with two kinds of loss give ten entries. Each is combined with two endings below,
 * which makes 20 cases.
 */
const LOSSES = ROUTES.flatMap((route) => (['request', 'answer'] as const).map((lost) => ({ route, lost })));

it.each(LOSSES.flatMap((loss) => ['the connection returns', 'the page is killed'].map((end) => ({ ...loss, end }))))(
  'every paid order is delivered exactly once if the $lost for $route is lost and $end',
  async ({ route, lost, end }) => {
    const lostRoutes = lost === 'request' ? 'lostRequests' : 'lostAnswers';
    const before = gemsAndVouchers();
    network[lostRoutes] = [route];
    // The route stays broken during all purchases, so several orders can be stuck at the same
    // time.
    for (const product of samples()) {
      game.gd.ad.channel.startPayItem(product, false);
      await game.wait(0.3);
      await closeRewards();
    }
    network[lostRoutes] = [];
    if (end === 'the page is killed') await open();
    // Six rounds make 90 seconds, enough for the regular query for open orders. Reward windows are
    // closed in between, as several may come one after another.
    for (let i = 0; i < 6; i++) {
      await game.wait(15);
      await closeRewards();
    }
    const products = await paid();
    // If the game got no order, or the payment didn't reach the service, there is nothing to deliver.
    const isPaid = route !== '/api/createRecharge' && (route !== '/host/pay' || lost === 'answer');
    // Where payments got through, more than eight orders must be paid. Where none did, the
    // promised total of an empty list is 0, so the checks below hold there too.
    expect(products.length > 8).toBe(isPaid);
    // A repeated id would mean that the player was charged twice for one product.
    expect(new Set(products).size).toBe(products.length);
    expect(gemsAndVouchers().map((n, i) => n - before[i])).toEqual(promisedTotal(products));
    expect(await openOrders()).toBe(0);
  },
);
