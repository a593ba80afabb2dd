/*
 * Taps at random through the shop screens and checks after each tap that the game charged the
 * displayed price and delivered what was offered. Before a tap, the test reads the texts and
 * balances that belong to the target. Afterwards it compares them with the new balances and lets
 * `Books` look for faults. Payments are replaced by immediate delivery, so the result can be
 * checked right after the tap. The random choices come from a seeded generator, which makes it
 * possible to repeat a run.
 */
import { expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { balanceOf } from '../../src/center/actions/result';
import { resourceOf } from '../../src/center/hub/resources';
import { enums, type UiName } from '../../src/configs';
import { input, ScrollView, viewport, type Node } from '../../src/engine';
import type { CommonGetDt } from '../../src/libs/payloads';
import { OfferCard } from '../../src/views/shop/offer';
import { boot, type TestGame } from '../../headless/harness';
import { Books } from '../play/books';

/** Number of taps. Set `TAPS=100000 SEED=7` for a much longer run. Fewer than 1200 taps would reach too few offers. */
const TAPS = Math.max(1200, Number(process.env.TAPS ?? 0));
/**
 * The same seed leads to the same random numbers, so keep it when repeating a failed run.
 */
const SEED = Number(process.env.SEED ?? 1);

const SCREENS: readonly UiName[] = [
  'ui_shop',
  'ui_monthCard',
  'ui_passCheck',
  'ui_growthFund',
  'ui_discountGift',
  'ui_firstGift',
  'layer_newPlayerGift',
  'layer_showChapter',
  'layer_threeDayGift',
  'layer_snakeGift',
  'layer_dailyDeal',
  'layer_selfChooseGift',
  'layer_cardGift',
  'layer_refineGift',
  'layer_crystalGift',
];
/** Number of taps before the player opens another screen. */
const TAPS_PER_SCREEN = 40;
const DAY = 86_400_000;
const { commonType, topValueType } = enums;

/**
 * A node counts as being in itself. The search goes up through the parents and ends with false at
 * the top.
 */
const isIn = (node: Node | null, of: Node): boolean => node === of || (!!node?.parent && isIn(node.parent, of));

/** Returns the nodes that a finger can tap. */
function reachableNodes(game: TestGame, node: Node, found: Node[] = []): Node[] {
  // A node that is dead or fully transparent hides its children too, so the whole branch is
  // skipped.
  if (!node.live || !node.opacity) return found;
  if (node.hasListener('touchend') && !node.isTouchThrough) {
    const { x, y } = game.screenPosition(node);
    // Positions are measured from the center of the screen, so half of its size is the limit in
    // each direction.
    const isOnScreen = Math.abs(x) < viewport.width / 2 && Math.abs(y) < viewport.height / 2;
    // A node counts only if a touch at its position would really hit it or something inside it.
    // This leaves out buttons that are covered by another window.
    if (isOnScreen && input['findTouchTargets'](x, y).some(({ node: hit }) => isIn(hit, node))) found.push(node);
  }
  for (const child of node.children) reachableNodes(game, child, found);
  return found;
}

/**
 * Nodes without a list contribute an empty array, which `flat` removes.
 */
const listsIn = (node: Node): ScrollView[] =>
  node.live ? [node.getComponent(ScrollView) ?? [], node.children.flatMap(listsIn)].flat() : [];

/**
 * Goes up from the tapped node to the nearest offer card, or returns null if there is none.
 */
function offerAbove(node: Node | null): OfferCard | null {
  return node && (node.getComponent(OfferCard) ?? offerAbove(node.parent));
}

it.each(['new', 'middle', 'rich'])(
  'random taps in the shop always charge the displayed price and deliver the offered goods (save: %s)',
  async (save) => {
    // The names of the saves have different lengths, so each save gets its own sequence: 34, 37
    // and 35 for seed 1.
    const random = randomGenerator(SEED * 31 + save.length);
    const pick = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];
    const game = await boot({
      prepare(gd) {
        prepareSave[save](gd);
        // The gems let even the new player afford things, so that taps lead to purchases instead
        // of refusals.
        gd.addTopValue(50_000, topValueType.gem);
        Object.assign(gd.ad, {
          hasServices: true,
          // One video in five fails, so the screens also have to cope with a missing reward.
          showVideo: (_: string, __: string, done: (ok: boolean) => void) => done(random() < 0.8),
        });
      },
    });
    const { gd } = game;
    const books = new Books(gd);
    const paid: string[] = [];
    gd.ad.channel.startPayItem = (id) => {
      paid.push(String(id));
      // The growing count makes each order id unique, so no purchase is taken for a repeated
      // delivery of an earlier one.
      gd.sendPayRewards(id, `order ${paid.length} ${gd.serverTime}`);
    };
    const sold = new Set<string>();
    for (let tap = 0; tap < TAPS; tap++) {
      // With 1200 taps this happens 30 times. All screens are closed first, so the next one isn't
      // covered by the last.
      if (tap % TAPS_PER_SCREEN === 0) {
        for (const name of SCREENS) gd.emit('onShowUI', { name, isShow: false });
        // A day passes at about every fifth change of screen, which renews daily offers and lets
        // others expire.
        if (random() < 0.2) {
          game.now += DAY;
          gd.updateOffersForToday();
        }
        gd.mgr_game.curUiWindow = enums.uiWindowType.shop;
        // The screen closes again by itself if it has nothing left to sell.
        gd.emit('onShowUI', { name: pick(SCREENS) });
        await game.wait(0.3);
      }
      // Scrolling brings offers into reach that would otherwise stay outside the visible part of a
      // list.
      if (random() < 0.1) for (const list of listsIn(game.node('layer_uis'))) list.scrollTo(random() * list.maxOffset);
      game.step(0.1);
      const targets = reachableNodes(game, game.node('layer_uis'));
      if (!targets.length) {
        await game.wait(0.3);
        continue;
      }
      const target = pick(targets);
      const texts = game.texts(target);
      // The texts have to be read before the tap, because the tap may change or close the screen
      // that shows the price.
      books.readTexts(game.texts());
      const info = offerAbove(target)?.['info'];
      // A card that shows a picture doesn't list its contents, so there are no amounts to compare.
      const contents: readonly CommonGetDt[] = info?.pictureInsteadOfContents ? [] : (info?.contents ?? []);
      // Only resources with a balance can be compared by subtraction. Other contents, such as
      // gear, are left out.
      const counted = contents.filter(({ cType, cId }) => cType === commonType.item && resourceOf(cId as 5));
      const before = new Map(counted.map(({ cId }) => [cId, balanceOf(gd, cId as 5)]));
      const known = paid.length;
      game.tap(target);
      const [product] = paid.slice(known);
      if (product) {
        sold.add(product);
        // The price must stand on the tapped node itself: a price of 600 requires the text 6元.
        expect([
          product,
          texts.some((text) => text.includes(`${gd.productIdToReward[product].price / 100}元`)),
        ]).toEqual([product, true]);
        // The amounts are compared only if the card's own product was bought and its goods don't
        // have to be claimed separately.
        if (info?.product === product && !info.claim) {
          const came = counted.map(({ cId }) => [cId, balanceOf(gd, cId as 5) - before.get(cId)!]);
          expect([product, came]).toEqual([product, counted.map(({ cId, cNum }) => [cId, cNum])]);
        }
      }
      // `splice` empties the list of errors, so each error is blamed on the tap that caused it.
      // Messages about a missing connection are ignored.
      const fault = books.check() ?? game.errors.splice(0).find((text) => !/offline|Request failed/.test(text));
      if (fault) throw new Error(`${target.parent?.name}/${target.name}: ${fault}`);
      // Most taps follow each other without a pause. Now and then the test waits, so that pending
      // answers arrive between two taps on the same screen.
      if (random() < 0.02) await game.waitForAnswers();
    }
    // Without this, a run whose taps hardly ever reach an offer would pass.
    expect(sold.size).toBeGreaterThan(10);
  },
  600_000 + TAPS * 60,
);
