/*
 * Checks rewards laid out in steps: the daily track of an event, with a free and a paid side, and
 * the milestones for a number of draws. Both events are initialised in `prepare`, so their data
 * exists before a screen is opened. Claimed steps are recorded by number in lists such as
 * `freeReward`, and the tests compare these lists after taps that should and shouldn't count.
 */
import { beforeEach, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import type { Node } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

let game: TestGame;
beforeEach(async () => {
  game = await boot({
    prepare: (gd) => {
      gd.initOpenBoxTwo();
      gd.initOpenBlindBox();
    },
  });
});

/** Returns the reward cells of a step: first the free reward, then those of the paid track. */
const cells = (step: number): Node[] => {
  const rows = game.node('n_context').children;
  // Compares whole labels, so step 1 doesn't match the row of step 10.
  return rows.find((row) => game.texts(row.getChildByName('lab')!).includes(String(step)))!.getChildByName('n_cells')!
    .children as Node[];
};
async function closeRewards(): Promise<void> {
  await game.until(() => game.texts().includes('点击继续'));
  game.tap('layer_commonGet/n_bg');
  game.step(0.1);
}

it("an event's free daily rewards can be claimed only once, and its paid ones as soon as the track is bought", async () => {
  const { gd } = game;
  const { openBoxTwoInfo: info } = gd.netData;
  gd.netData.gem = 100;
  await game.open('layer_openBoxTwoSign');
  game.tap(cells(1)[0]);
  game.tap(cells(1)[0]);
  await closeRewards();
  // Neither tap may count: the paid side isn't bought yet, and the second day hasn't been reached.
  game.tap(cells(1)[1]);
  game.tap(cells(2)[0]);
  expect([info.freeReward, info.moneyReward]).toEqual([[1], []]);

  // Read only after the first reward has been claimed, so that the difference below is the price
  // of the extra day alone.
  const { gem } = gd.netData;
  game.tap('btn_day');
  await game.until(() => game.find('layer_celebrateTips'));
  game.step(0.1);
  game.tap('layer_celebrateTips/btn_yes');
  expect([info.signDay, gd.netData.gem]).toEqual([2, gem - 100]);
  gd.mgr_game.drawEventStates.keyDraw.isInTime = true;
  gd.sendPayRewards('142');
  game.step(0.1);
  game.tap(cells(1)[2]);
  expect(info.moneyReward).toEqual([1]);
});

it('milestones can be claimed only after they are reached', async () => {
  const { gd } = game;
  // 12 draws reach the milestone at 10 but not the one at 20.
  gd.netData.openBlindBoxDt.drawNum = 12;
  gd.open('layer_floorReward', enums.milestones.draws);
  await game.until(() => game.find('layer_floorReward'));
  game.step(0.1);
  const { gem } = gd.netData;
  game.tap(cells(20)[0]);
  game.tap(cells(10)[0]);
  await closeRewards();
  game.tap(cells(10)[0]);
  expect(gd.netData.openBlindBoxDt.getBigReward).toEqual([10]);
  expect(gd.netData.gem).toBe(gem + 100);
});
