/*
 * Checks two guards on the save: the lint rules that keep screens from changing it, and the claim
 * of a day's chest. The first test lints one-line sources made from strings, and the second runs
 * the claim on a booted game.
 */
import { ESLint } from 'eslint';
import { expect, it } from 'vitest';
import { claimDayChest } from '../../src/center/actions/claims';
import { boot } from '../../headless/harness';

it('the linter rejects screens that change the save, even indirectly', async () => {
  const linter = new ESLint();
  const complains = async (call: string, file = 'src/views/modes/ui_map.ts'): Promise<boolean> => {
    // `filePath` tells the linter which path to apply its rules for. The code itself comes from
    // the string, not from that file.
    const [{ messages }] = await linter.lintText(`export const a = (gd) => ${call};\n`, { filePath: file });
    return messages.length > 0;
  };
  const calls = {
    'gd.setCrystalPlan(0, 1)': true,
    'gd.addCardPassCheckPoint(5)': true,
    'gd.gameTool.getCommonReward([])': true,
    '(gd.netData.gem += 5)': true,
    'gd.heroOf(0)': false,
    // This method changes the save only when a new day begins. Screens may call it, like all methods in `hub/days.ts`.
    'gd.updateOffersForToday()': false,
  };
  // Comparing the call along with the result makes a failure show which call it was.
  for (const [call, isRefused] of Object.entries(calls))
    expect([call, await complains(call)]).toEqual([call, isRefused]);
  expect(await complains('gd.setCrystalPlan(0, 1)', 'src/views/units/gamePlayer.ts')).toBe(false);
});

it("a day's chest can be claimed once, and only after the day is over", async () => {
  const { gd } = await boot();
  gd.mgr_game.curDay = 8;
  const pays = (): boolean => claimDayChest(gd, 8, () => {}).ok;
  expect(pays()).toBe(false);
  gd.mgr_game.curDay = 9;
  expect([pays(), pays(), gd.netData.rewardPartBoxList]).toEqual([true, false, [8]]);
});
