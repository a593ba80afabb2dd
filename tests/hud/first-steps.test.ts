/*
 * Plays the first days of a new player in a headless game and checks what survives when the page
 * is closed. The helpers tap wherever the tutorial's hand points, and read the shared variable
 * `game` at the moment of use, so after each boot they act on the newest game. Closing is
 * simulated by copying the storage map of a running game; the tests later boot games from such
 * copies and compare the progress with what was noted.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { CAMP_LOST } from '../../src/center/gameMgr/day';
import { enums, type ResponseGuideStep } from '../../src/configs';
import type { Node } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { ui_weaponWorkshop } from '../../src/views/gear/ui_weaponWorkshop';
import { showResult, startSortie, returnHome } from '../day/sortie';
import { boot, type TestGame } from '../../headless/harness';

const { guide, responseGuide } = enums;
const { camp, outMap } = enums.uiWindowType;

let game: TestGame;
afterEach(() => vi.restoreAllMocks());

const isShown = (node: Node | null): node is Node => !!node?.live && node.opacity > 0;
/** Returns the tutorial's hand if its target can be tapped. */
const visibleHand = (): Node | null => {
  const finger = game.find('ui_guide/n_finger');
  return isShown(finger) && !game.node('nodeTouchLimit').live ? finger : null;
};

/** Taps the target of the tutorial's hand. Skips the reveal of a crate, which has no hand. */
async function tapHand(what: string): Promise<void> {
  // The callback has a side effect: while the reveal of a crate is showing, every poll taps it
  // away, and the wait goes on until a hand is there.
  const finger = await game.until(() => {
    if (isShown(game.find('btn_continue'))) game.tap('layer_gachaEffect/n_bg');
    return visibleHand();
  }, what);
  game.step(0.4);
  const { x, y } = game.screenPosition(finger);
  // A drag that ends where it began is a tap on a screen position, not on a named node, so this
  // also tests where the hand points.
  game.drag({ x, y }, { x, y }, 0.05);
  await game.wait(0.3);
  // Wait until screens have loaded, as a real player would.
  await game.waitForAnswers();
}

/** Follows a hint, and waits until it is completed. */
async function follow(hint: ResponseGuideStep): Promise<void> {
  const { mgr_game } = game.gd;
  // The hint has to be current before the tap, because `tapHand` accepts any visible hand and
  // can't tell which hint it belongs to.
  await game.until(() => mgr_game.curResponseGuideIndex === hint, `hint ${hint}`);
  await tapHand(`hand of hint ${hint}`);
  await game.until(() => mgr_game.curResponseGuideIndex !== hint, `end of hint ${hint}`);
}

/** Returns a copy of the storage as it would be if the page were closed now. The current game continues. */
const closePage = (kept: Map<string, string>): Map<string, string> => {
  // Listeners of this event get their chance to write before the copy is made. The copy is
  // separate, so what the running game stores later doesn't leak into it.
  game.gd.emit('onReturnHide');
  return new Map(kept);
};

it("the tutorial's hand leads a new player into the streets, even if he closes the game at any point and returns", async () => {
  const kept = new Map<string, string>();
  const begin = async (from: Map<string, string>): Promise<void> => {
    game = await boot({ scene, storage: from, isNew: true });
    await game.until(visibleHand, 'the first hand');
  };
  const isThrough = (): boolean => game.gd.mgr_game.isDoneGuide(guide.game10);
  const playTutorial = async (): Promise<Map<string, string>[]> => {
    const moments: Map<string, string>[] = [];
    // A copy is taken before each tap, so the first one is from before any progress. At most 15
    // taps are made: with `n` at 15 the check fails, which ends a tutorial that is stuck.
    for (let n = 0; !isThrough(); n++) {
      moments.push(closePage(kept));
      expect(n).toBeLessThan(15);
      await tapHand(`a hand after ${n} taps`);
    }
    await game.until(() => game.gd.mgr_game.curUiWindow === outMap, 'the streets');
    await game.until(() => !game.find('layer_crossStage') && !game.gd.mgr_game.isPause, 'the street');
    expect([game.gd.isNewGuide, game.gd.netData.oil]).toEqual([false, 25]);
    return moments;
  };

  await begin(kept);
  const fresh = JSON.stringify(game.gd.netData.guides);
  const moments = await playTutorial();
  // Without a minimum of copies, the loop below could pass after checking next to nothing.
  expect(moments.length).toBeGreaterThan(6);
  // A player who leaves during the tutorial has to start from the beginning.
  for (const moment of moments) {
    await begin(moment);
    const { guides, blueKey, weaponBag } = game.gd.netData;
    expect([JSON.stringify(guides), blueKey, Object.keys(weaponBag).length]).toEqual([fresh, 0, 0]);
  }
  await playTutorial();
});

it('a player who closes the page on his first days continues at the last step, and gets each reward once', async () => {
  const storage = new Map<string, string>();
  game = await boot({ scene, storage, prepare: (gd) => void (gd.netData.surviveDay = 1) });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');

  /**
   * Returns the player's progress and some of his belongings. The day is rounded up, because a night counts as over if
   * the player leaves it.
   */
  const state = (): string => {
    // Reads the current `game`, so the same function serves the first run and the games booted
    // from copies. With the rounding, a `surviveDay` of 1.5 compares equal to 2.
    const { surviveDay, gold, gem, food, bullet, talkPhone, taskRecord } = game.gd.netData;
    return JSON.stringify({ day: Math.ceil(surviveDay), gold, gem, food, bullet, talkPhone, taskRecord });
  };
  const moments: { name: string; kept: Map<string, string>; owns: string }[] = [];
  /**
   * Adds a copy of the storage to `moments`, as if the player left now. If `isKept` is false, he loses what he has
   * gained since the previous call.
   */
  const leave = (name: string, isKept: boolean): void => {
    // `closePage` runs before `state`, so the belongings are noted after its event. With `isKept`
    // false the previous entry's belongings are expected again, so the first call must pass true.
    moments.push({ name, kept: closePage(storage), owns: isKept ? state() : moments.at(-1)!.owns });
  };

  leave('camp', true);
  await startSortie(game);
  leave('streets', false);
  await showResult(game, 1);
  leave('result', true);
  await returnHome(game);
  leave('home', true);
  await follow(responseGuide.addHp);
  leave('medical room', true);
  await follow(responseGuide.addHp2);
  await follow(responseGuide.autoTreat);
  expect(game.gd.netData.isAutoTreatment).toBe(true);
  leave('healed', true);
  await follow(responseGuide.getTaskReward);
  await follow(responseGuide.getTaskReward2);
  // Noted while the reward window is still open, so closing the page there must neither lose the
  // reward nor pay it twice.
  leave('reward', true);
  await game.until(() => isShown(game.find('layer_commonGet/btn_close')), 'reward');
  game.tap('layer_commonGet/n_bg');
  await game.wait(1);
  await startSortie(game);
  await showResult(game, 1);
  await returnHome(game);
  expect(game.gd.mgr_game.isNight).toBe(true);
  leave('night', true);
  game.gd.mgr_game.isCampMonWaveEnd(CAMP_LOST);
  await game.until(() => game.find('layer_dayEnd'), 'lost night');
  await returnHome(game);
  leave('morning', true);

  for (const { name, kept: left, owns } of moments) {
    game = await boot({ scene, storage: left });
    await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, name);
    expect([name, game.gd.mgr_game.curUiWindow, state()]).toEqual([name, camp, owns]);
    game.step(0.5);
    // Equal numbers aren't enough; the player must also be able to leave the camp again from this
    // point.
    game.tap('btn_map');
    await game.until(() => game.find('ui_map/btn_goOut')?.live, `${name}: a way out`);
  }
});

it('a player who ignores the hand can continue freely, and keeps his rewards', async () => {
  const storage = new Map<string, string>();
  game = await boot({ scene, storage, isNew: true });
  await game.until(visibleHand, 'the first hand');
  const { gd } = game;
  const { mgr_game } = gd;
  // Stops partway through the tutorial, at `game5`, and allows 8 taps at most to get there.
  for (let taps = 0; mgr_game.curGuideIndex !== guide.game5; taps++) {
    expect(taps).toBeLessThan(8);
    await tapHand('a hand');
  }
  // The overlay disappears after the player has tapped beside the target repeatedly.
  for (let i = 0; i < 5; i++) game.tap('btn_shop');
  gd.open('ui_weaponWorkshop');
  await game.until(() => game.find('ui_weaponWorkshop'), 'the workshop once more');
  game.step(0.2);
  game.tap('ui_weaponWorkshop/btn_close');
  expect([game.find('ui_weaponWorkshop'), mgr_game.isPause]).toEqual([null, false]);

  await startSortie(game);
  expect(gd.isNewGuide).toBe(false);
  await showResult(game, 1);
  await returnHome(game);
  const { surviveDay, weaponBag } = structuredClone(gd.netData);
  closePage(storage);
  game = await boot({ scene, storage });
  expect(game.gd.netData).toMatchObject({ surviveDay, weaponBag });
});

it("a player who never follows the hand still gets the first key, and doesn't have to restart the tutorial", async () => {
  game = await boot({ scene, isNew: true });
  await game.until(visibleHand, 'the first hand');
  const { gd } = game;
  for (let i = 0; i < 5; i++) game.tap('btn_shop');
  await startSortie(game);
  await showResult(game, 1);
  await returnHome(game);
  await game.until(() => gd.mgr_game.curResponseGuideIndex === responseGuide.addHp, 'the first hint');
  // No guide step is active any more, yet the key hasn't been given, so it must come from the
  // workshop below.
  expect([gd.mgr_game.curGuideIndex, gd.netData.blueKey]).toEqual([null, 0]);
  // The first opening raises the keys from 0 to 1, and the second must leave them at 1.
  for (const keys of [1, 1]) {
    gd.open('ui_weaponWorkshop');
    await game.until(() => game.find('ui_weaponWorkshop'), 'the workshop');
    game.step(0.2);
    expect(gd.netData.blueKey).toBe(keys);
    game.view('ui_weaponWorkshop', ui_weaponWorkshop).closeSelf();
    game.step();
  }
});
