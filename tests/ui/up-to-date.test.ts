/*
 * Checks that a screen left open stays correct when the data behind it changes, either because
 * midnight passes or because a purchase is delivered. Each case boots its own game from a rich
 * save, uses up the daily supplies, and reads the screen's texts before the change, after it, and
 * once more after closing and reopening the screen. The reopened screen is the reference, so no
 * expected texts are written down here.
 */
import { beforeAll, expect, it } from 'vitest';
import { openWithSamples } from '../../scripts/lib/shots/sample-screens';
import { prepareSave } from '../../scripts/lib/shots/saves';
import type { GD } from '../../src/center/GD';
import { EVENT_IDS } from '../../src/center/events/table';
import type { UiName } from '../../src/configs';
import { applySettings } from '../../src/configs/settings';
import type { Node } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { boot, type TestGame } from '../../headless/harness';

// Vitest runs the function returned from beforeAll as its teardown, so the events are on only for
// the tests in this file.
beforeAll(() => {
  applySettings({ events: EVENT_IDS });
  return () => applySettings({ events: [] });
});

/** Uses up supplies and attempts that are renewed at midnight. */
function useUp({ netData, serverTime: now }: GD): void {
  for (const supply of Object.values(netData.addResRecord)) supply.gemUseNum = 3;
  for (const mode of ['gameMode1Dt', 'gameModeEndLessDt'] as const) netData[mode].curUseNum = 1;
  const card = { getState: true, isGet: true, getRecord: now, lastRecord: now };
  for (const one of ['normalMonthCard', 'superMonthCard'] as const) Object.assign(netData[one], card);
  Object.assign(netData, { hardQuickNum: 3, refineGfitLimit: [1, 1], propEquityCard: { num: 3, isCanGet: false } });
  netData.dailyDealInfo.getOverReward = [0];
  Object.assign(netData.snakeGiftInfo, { getNum: 2, lastLoginTime: now });
  netData.turnTableInfo.freeGiftNum = 0;
  netData.newYearBossTest.curUseNum = 1;
}

/** Opens a screen, and returns a function that reads its texts, except for running clocks. */
async function openAndRead(game: TestGame, name: UiName): Promise<() => string[]> {
  let screen: Node | undefined;
  void openWithSamples(game.gd, name).then((node) => (screen = node));
  await game.until(() => screen, name);
  game.step(0.6);
  // Dropping texts such as 12:34 keeps a countdown from passing for a change. The filter runs at
  // each call, on the same screen node.
  return () => game.texts(screen).filter((text) => !/\d:\d\d/.test(text));
}

/**
 * Returns the texts of an open screen before and after `happen`, and the texts of the same screen after reopening it.
 */
async function compare(name: UiName, now: string, happen: (game: TestGame) => Promise<void>) {
  const game = await boot({ scene, prepare: prepareSave.rich, now: Date.parse(now) });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause);
  useUp(game.gd);
  const read = await openAndRead(game, name);
  const before = read();
  await happen(game);
  const after = read();
  game.gd.emit('onShowUI', { name, isShow: false });
  game.step(0.1);
  return { before, after, anew: (await openAndRead(game, name))() };
}

it.each<UiName>([
  'layer_addRes',
  'layer_dailyDeal',
  'layer_goOutHardMap',
  'layer_propEquityCard',
  'layer_refineGift',
  'layer_snakeGift',
  'layer_turnTableGIft',
  'layer_turnTableTask',
  'ui_challenge',
  'ui_endLess',
  'ui_monthCard',
  'ui_newYearBossTest',
])('%s shows the new day if it stays open past midnight', async (name) => {
  // The clock starts ten seconds before midnight, so after 20 seconds it is about 00:00:10 on the
  // next day.
  const { before, after, anew } = await compare(name, '2026-03-02T23:59:50+08:00', (game) => game.wait(20));
  expect(after).toEqual(anew);
  // Without this, a screen that shows nothing of the renewed data would pass too.
  expect(after).not.toEqual(before);
});

it.each<[UiName, product: string]>([
  ['ui_monthCard', '14'],
  ['ui_propDraw', '165'],
  ['ui_refine', '166'],
  ['ui_role', '152'],
  ['ui_weaponWorkshop', '59'],
])('%s shows a purchase as soon as it is delivered (product %s)', async (name, product) => {
  const { before, after, anew } = await compare(name, '2026-03-02T12:00+08:00', async (game) => {
    game.gd.sendPayRewards(product, 'order');
    // Reward windows wait for a tap, and more than one may follow, so the loop looks once a
    // second, eight times.
    for (let i = 0; i < 8; i++) {
      await game.wait(1);
      if (game.texts().includes('点击继续')) game.tap('layer_commonGet/n_bg');
    }
  });
  expect(after).toEqual(anew);
  expect(after).not.toEqual(before);
});
