/*
 * These tests follow a reward that makes the player pick a weapon or item, from the grant until
 * the result is credited and shown. Most of them boot a new game, grant rewards written as short
 * texts, work the chooser with `pick` and compare what `readRewards` finds in the pop-up. The
 * order matters: the reward pop-up appears only after the last choice, so each `pick` has to
 * finish before `readRewards` is called. The log returned by `grant` shows when the two callbacks
 * ran in relation to crediting and closing.
 */
import { describe, expect, it, vi } from 'vitest';
import { parseReward } from '../../src/center/gameTool/rewards';
import type { CommonGetDt } from '../../src/libs/payloads';
import { pre_commonGet } from '../../src/views/rewards/pre_commonGet';
import { boot, type TestGame } from '../../headless/harness';

/**
 * Writes a reward in the same form that `list` reads, so `7_5_100` passes through both unchanged
 * and results can be compared as plain strings.
 */
const format = ({ cType, cId, cNum }: CommonGetDt): string => `${cType}_${cId}_${cNum}`;
const list = (...texts: string[]): CommonGetDt[] => texts.map(parseReward);

/** Waits for a chooser and confirms the choice at index `place`. If `place` is null, closes the chooser instead. */
async function pick(game: TestGame, screen: 'layer_selectWeapon' | 'layer_selectItem', place: number | null) {
  // The children are undefined until the screen exists, which keeps the wait going. Their order
  // matches `getChoices`, so `place` is a zero-based index into the offers.
  const cells = await game.until(() => game.find(`${screen}/n_context`)?.children, screen);
  game.step(0.1);
  if (place === null) game.tap(`${screen}/btn_close`);
  else {
    game.tap(cells[place]);
    game.tap(`${screen}/btn_yes`);
  }
}

/** Returns the rewards in the pop-up, and closes it. */
async function readRewards(game: TestGame): Promise<string[]> {
  await game.until(() => game.texts().includes('点击继续'), 'received rewards');
  const cells = game.node('layer_commonGet/n_list').children;
  // Compares the data attached to each cell, not its visible labels. It must be read before the
  // tap below closes the pop-up.
  const shown = cells.map((cell) => format(cell.getComponent(pre_commonGet)!.commonGetDt!));
  game.tap('layer_commonGet/n_bg');
  return shown;
}

/** Grants rewards. Returns a list to which each callback adds an entry when it runs. */
function grant(game: TestGame, rewards: CommonGetDt[], cannotCloseChooser = false): string[] {
  const calls: string[] = [];
  const { gd } = game;
  // Recording the gems at the moment of the call shows whether crediting came first: `got with 100
  // gems` means that the balance had already changed.
  const got = (): void => void calls.push(`got with ${gd.netData.gem} gems`);
  gd.gameTool.getCommonReward(rewards, got, () => calls.push('done'), { cannotCloseChooser });
  return calls;
}

describe('a reward that lets the player choose', () => {
  it('opens its chooser before any reward in the list is credited or shown', async () => {
    const game = await boot();
    const { gd } = game;
    // The gaps skip indexes 0 and 2, so these two offers match the picks at 1 and 3 below.
    const [, second, , fourth] = gd.gameTool.getChoices(22);
    // A count of 2 on a choice means two choosers in a row. Their results take the place of
    // `7_22_2`, between the gems and `7_4_50`, so the pop-up shows four rewards.
    const calls = grant(game, list('7_5_100', '7_22_2', '7_4_50'));
    await pick(game, 'layer_selectWeapon', 1);
    expect([gd.netData.gem, calls]).toEqual([0, []]);
    await pick(game, 'layer_selectWeapon', 3);
    expect(calls).toEqual(['got with 100 gems']);
    expect(await readRewards(game)).toEqual(['7_5_100', format(second), format(fourth), '7_4_50']);
    expect(calls).toEqual(['got with 100 gems', 'done']);
    const types = Object.values(gd.netData.weaponBag).map(({ type }) => type);
    expect(types).toEqual([second.cId, fourth.cId]);

    // The chooser shows how many of the selected weapon the player already owns.
    grant(game, list('7_22_1'));
    const cells = await game.until(() => game.find('layer_selectWeapon/n_context')?.children, 'another choice');
    expect(game.text('lbl_pickName')).not.toContain('已有');
    game.tap(cells[1]);
    expect(game.text('lbl_pickName')).toContain('已有1件');
  });

  it('leaves the whole list unclaimed if the player closes the chooser', async () => {
    const game = await boot();
    const calls = grant(game, list('7_5_100', '7_65_1'));
    await pick(game, 'layer_selectWeapon', null);
    game.step(0.5);
    // The 100 gems need no choice, yet they are held back too. `done` therefore signals the end of
    // the process, not success, and only the first callback implies that something was credited.
    expect([game.gd.netData.gem, calls, game.find('layer_commonGet')]).toEqual([0, ['done'], null]);
  });

  it("stays unclaimed if the chooser can't be loaded, but the final callback still runs", async () => {
    const game = await boot();
    // Only the next load fails, and it answers at once. That is why the result can be checked
    // without waiting.
    vi.spyOn(game.gd.mgr_res, 'loadResPb').mockImplementationOnce((_, done) => done(null));
    expect([grant(game, list('7_5_100', '7_65_1')), game.gd.netData.gem]).toEqual([['done'], 0]);
  });

  it('can open a second chooser, and closing that one returns to the first', async () => {
    const game = await boot();
    const { gd } = game;
    const offers = gd.gameTool.getChoices(39);
    // Finds an offer of the first chooser that is itself a choice, so confirming it leads to a
    // second chooser.
    const box = offers.findIndex((offer) => gd.gameTool.isChoice(offer));
    const calls = grant(game, list('7_39_1'), true);
    await pick(game, 'layer_selectItem', box);
    await pick(game, 'layer_selectWeapon', null);
    await game.until(() => game.find('layer_selectItem'));
    // `cannotCloseChooser` hides the close button. Gift codes need this option, because a code can't be entered again.
    expect(game.node('layer_selectItem/btn_close').live).toBe(false);
    await pick(game, 'layer_selectItem', box);
    await pick(game, 'layer_selectWeapon', 0);
    // Only the final weapon is granted. The box that led to it doesn't appear among the rewards.
    expect(await readRewards(game)).toEqual([format(gd.gameTool.getChoices(offers[box].cId)[0])]);
    expect(calls).toHaveLength(2);
  });

  it('refuses an item that the player already owns, and lets him choose again', async () => {
    const game = await boot();
    const { gd } = game;
    const offers = gd.gameTool.getChoices(39);
    // Crediting the first offer in advance makes index 0 the one that is refused below, while
    // index 1 can still be chosen.
    gd.gameTool.creditRewards([offers[0]]);
    grant(game, list('7_39_1'));
    await pick(game, 'layer_selectItem', 0);
    await game.until(() => game.texts().includes('已经拥有无需兑换!'));
    await pick(game, 'layer_selectItem', 1);
    expect(await readRewards(game)).toEqual([format(offers[1])]);
  });

  it('arrives only once if its gift code was sent twice on a slow connection', async () => {
    const game = await boot();
    const { gd } = game;
    // Both grants are made before any choice. Each opens a chooser, so two picks are needed, but
    // only one weapon arrives.
    for (let i = 0; i < 2; i++) gd.grantCode('YEYING', list('7_22_1'));
    await pick(game, 'layer_selectWeapon', 0);
    await pick(game, 'layer_selectWeapon', 0);
    expect(await readRewards(game)).toHaveLength(1);
    expect(Object.keys(gd.netData.weaponBag)).toHaveLength(1);
  });

  it('also opens its chooser if it is credited directly, and several choosers open one after another', async () => {
    const game = await boot();
    // The returned list holds just what was credited immediately. The two choices are missing from
    // it because they wait for the player.
    expect(game.gd.gameTool.creditRewards(list('7_66_1', '7_67_1', '7_5_1')).map(format)).toEqual(['7_5_1']);
    await pick(game, 'layer_selectWeapon', 2);
    await pick(game, 'layer_selectWeapon', 0);
    // Array elements are evaluated in order, so the second read starts after the first pop-up was
    // closed. Each choice gets its own pop-up here.
    expect([await readRewards(game), await readRewards(game)].flat()).toEqual(['16_15_1', '14_37_1']);
  });
});

it("a reward that can't be credited shows only a toast and stays unclaimed", async () => {
  const game = await boot();
  const { gd } = game;
  // Owning the skin beforehand is what makes `11_1001_1` impossible to credit.
  gd.addRoleSkin(1001);
  const tip = vi.spyOn(gd.gameTool, 'showTip');
  expect(grant(game, list('11_1001_1'))).toEqual(['done']);
  // Gives a pop-up time to appear. Without this step, its absence would prove little.
  game.step(0.5);
  expect([tip.mock.calls.length, game.find('layer_commonGet')]).toEqual([1, null]);
});
