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
/** The tutorial's hand, once its target can be touched. */
const visibleHand = (): Node | null => {
  const finger = game.find('ui_guide/n_finger');
  return isShown(finger) && !game.node('nodeTouchLimit').live ? finger : null;
};

/** Taps where the hand points. The reveal of a crate is tapped away, since no hand points there. */
async function tapHand(what: string): Promise<void> {
  const finger = await game.until(() => {
    if (isShown(game.find('btn_continue'))) game.tap('layer_gachaEffect/n_bg');
    return visibleHand();
  }, what);
  game.step(0.4);
  const { x, y } = game.screenPosition(finger);
  game.drag({ x, y }, { x, y }, 0.05);
  await game.wait(0.3);
  // Nobody taps faster than screens can come.
  await game.waitForAnswers();
}

/** Follows a hint, and waits until it has been understood. */
async function follow(hint: ResponseGuideStep): Promise<void> {
  const { mgr_game } = game.gd;
  await game.until(() => mgr_game.curResponseGuideIndex === hint, `hint ${hint}`);
  await tapHand(`hand of hint ${hint}`);
  await game.until(() => mgr_game.curResponseGuideIndex !== hint, `end of hint ${hint}`);
}

/** A copy of what the browser has stored when the page is closed now. This game goes on. */
const closePage = (kept: Map<string, string>): Map<string, string> => {
  game.gd.emit('onReturnHide');
  return new Map(kept);
};

it('the hand leads a new player into the streets, also when he leaves and comes back at any moment', async () => {
  const kept = new Map<string, string>();
  const begin = async (from: Map<string, string>): Promise<void> => {
    game = await boot({ scene, storage: from, isNew: true });
    await game.until(visibleHand, 'the first hand');
  };
  const isThrough = (): boolean => game.gd.mgr_game.isDoneGuide(guide.game10);
  const playTutorial = async (): Promise<Map<string, string>[]> => {
    const moments: Map<string, string>[] = [];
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
  expect(moments.length).toBeGreaterThan(6);
  // The tutorial is one step: whoever leaves it begins it again, with nothing from the time before.
  for (const moment of moments) {
    await begin(moment);
    const { guides, blueKey, weaponBag } = game.gd.netData;
    expect([JSON.stringify(guides), blueKey, Object.keys(weaponBag).length]).toEqual([fresh, 0, 0]);
  }
  await playTutorial();
});

it('whoever closes the page on his first days comes back to the last step, with each reward once', async () => {
  const storage = new Map<string, string>();
  game = await boot({ scene, storage, prepare: (gd) => void (gd.netData.surviveDay = 1) });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');

  /** Some of what the player owns, and how far he is. A night that he leaves is over. */
  const state = (): string => {
    const { surviveDay, gold, gem, food, bullet, talkPhone, taskRecord } = game.gd.netData;
    return JSON.stringify({ day: Math.ceil(surviveDay), gold, gem, food, bullet, talkPhone, taskRecord });
  };
  const moments: { name: string; kept: Map<string, string>; owns: string }[] = [];
  /** `isKept`: all that was won so far must still be there when he comes back. */
  const leave = (name: string, isKept: boolean): void => {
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
    game.tap('btn_map');
    await game.until(() => game.find('ui_map/btn_goOut')?.live, `${name}: a way out`);
  }
});

it('whoever leaves the hand and goes his own way is locked in nowhere, and keeps what he wins', async () => {
  const storage = new Map<string, string>();
  game = await boot({ scene, storage, isNew: true });
  await game.until(visibleHand, 'the first hand');
  const { gd } = game;
  const { mgr_game } = gd;
  for (let taps = 0; mgr_game.curGuideIndex !== guide.game5; taps++) {
    expect(taps).toBeLessThan(8);
    await tapHand('a hand');
  }
  // Four touches beside the target, and the overlay lets him go.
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

it('whoever never takes the hand finds the first key all the same, and is not led back to the beginning', async () => {
  game = await boot({ scene, isNew: true });
  await game.until(visibleHand, 'the first hand');
  const { gd } = game;
  for (let i = 0; i < 5; i++) game.tap('btn_shop');
  await startSortie(game);
  await showResult(game, 1);
  await returnHome(game);
  await game.until(() => gd.mgr_game.curResponseGuideIndex === responseGuide.addHp, 'the first hint');
  expect([gd.mgr_game.curGuideIndex, gd.netData.blueKey]).toEqual([null, 0]);
  for (const keys of [1, 1]) {
    gd.open('ui_weaponWorkshop');
    await game.until(() => game.find('ui_weaponWorkshop'), 'the workshop');
    game.step(0.2);
    expect(gd.netData.blueKey).toBe(keys);
    game.view('ui_weaponWorkshop', ui_weaponWorkshop).closeSelf();
    game.step();
  }
});
