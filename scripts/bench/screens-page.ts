/** The running game, with functions that open its screens and scroll their lists. */
import '../lib/game-page/page';
import type { GameApi } from '../lib/game-page/page';
import type { GD } from '../../src/center/GD';
import type { UiName } from '../../src/configs';
import { ScrollView, preloadTextures, type Node } from '../../src/engine';
import { fetchScreens } from '../../src/views/host/registry';
import { RewardPreloader } from '../../src/views/rewards/rewardPreloader';
import { openWithSamples } from '../lib/shots/sample-screens';

const { game } = window as unknown as { game: GameApi };
const { gd, director, input } = game;

/** Minimum number of weapons and of chips in the save. */
const ITEMS_PER_BAG = 300;
/** A screen counts as complete after `STABLE_FRAMES` without a change, or after `MAX_FRAMES`. */
const STABLE_FRAMES = 12;
const MAX_FRAMES = 240;

function fillBags(): void {
  const { mgr_table: tables, netData } = gd as GD;
  const fillUp = (rows: object, have: object, add: (id: number) => void): void => {
    const ids = Object.keys(rows).map(Number).filter(Boolean);
    for (let i = Object.keys(have).length; i < ITEMS_PER_BAG; i++) add(ids[(i * 7) % ids.length]);
  };
  fillUp(tables.getT_weaponConfig(), netData.weaponBag, (id) => gd.addWeapon(id, 1 + (id % 9)));
  fillUp(tables.getT_slugInfoConfig(), netData.slugsBag, (id) => gd.addSlug(id));
  for (const id of Object.keys(tables.getT_roleConfig()).map(Number)) if (id) gd.addFriend(id, 1 + (id % 40));
  for (const id of Object.keys(tables.getT_cardConfig()).map(Number)) if (id) gd.addZombCardToBag(id);
  for (const id of Object.keys(tables.getT_propInfoConfig()).map(Number)) if (id) gd.addProp(id);
}

const countNodes = (node: Node): number => node.children.reduce((sum, child) => sum + countNodes(child), 1);

/**
 * Number of frames from the tap until the screen appears, and until all its pictures are loaded and nothing changes.
 */
interface Opening {
  shownFrames: number;
  completeFrames: number;
}

/** Opens a screen. Sets performance marks at the tap, when the screen appears, and when it is complete. */
async function openScreen(name: UiName, mark: string): Promise<Opening & { node: Node }> {
  await game.runFrames(2);
  performance.mark(`tap ${mark}`);
  let node: Node | null = null;
  void openWithSamples(gd, name).then((opened) => (node = opened));
  let size = 0;
  let shownFrames = 0;
  let completeFrames = 0;
  for (let frame = 1; frame < completeFrames + STABLE_FRAMES && frame < MAX_FRAMES; frame++) {
    await game.runFrames(1);
    const screen = node as Node | null;
    if (screen && !shownFrames) {
      shownFrames = frame;
      performance.mark(`shown ${mark}`);
    }
    const now = screen?.valid && preloadTextures(screen) ? countNodes(screen) : -1;
    if (now === size && now > 0) continue;
    size = now;
    completeFrames = frame;
    performance.mark(`complete ${mark}`);
  }
  if (!node) throw new Error(`${name} doesn't open`);
  return { node, shownFrames, completeFrames };
}

async function closeScreen(node: Node): Promise<void> {
  gd.emit('onShowUI', { name: node.name as UiName, isShow: false });
  await game.runFrames(2);
}

async function openAll(names: UiName[]): Promise<Record<string, Opening>> {
  const all: Record<string, Opening> = {};
  for (const time of ['first', 'again']) {
    for (const name of names) {
      const { node, shownFrames, completeFrames } = await openScreen(name, `${name} ${time}`);
      all[`${name} ${time}`] = { shownFrames, completeFrames };
      await closeScreen(node);
    }
  }
  return all;
}

const listsIn = (node: Node): ScrollView[] => {
  const own = node.getComponent(ScrollView);
  return [...(own && node.live && own.maxOffset > 200 ? [own] : []), ...node.children.flatMap(listsIn)];
};

/** Drags a list by `distance` over `frames` frames, then waits `rest` frames while it keeps scrolling. */
async function swipe(list: ScrollView, distance: number, frames: number, rest: number): Promise<void> {
  const { view, horizontal } = list;
  const { x, y } = view.toWorld((0.5 - view.anchorX) * view.width, (0.5 - view.anchorY) * view.height);
  const at = (ratio: number): [number, number] =>
    horizontal ? [x - distance * (ratio - 0.5), y] : [x, y + distance * (ratio - 0.5)];
  input.down(1, ...at(0));
  for (let i = 1; i <= frames; i++) {
    input.move(1, ...at(i / frames));
    await game.runFrames(1);
  }
  input.up(1, ...at(1));
  await game.runFrames(rest);
}

/** For each screen with a long list, scrolls the longest one: down slowly, then fast, then part of the way back. */
async function scrollAll(names: UiName[]): Promise<string[]> {
  const scrolled: string[] = [];
  for (const name of names) {
    const { node } = await openScreen(name, `${name} to scroll`);
    const [list] = listsIn(node).sort((a, b) => b.maxOffset - a.maxOffset);
    if (list) {
      const distance = Math.min(300, (list.horizontal ? list.view.width : list.view.height) * 0.8);
      // Measure some frames without scrolling first, for comparison.
      performance.mark(`still ${name}`);
      await game.runFrames(120);
      performance.mark(`scroll ${name}`);
      for (let i = 0; i < 4; i++) await swipe(list, distance, 24, 10);
      for (let i = 0; i < 4; i++) await swipe(list, distance, 4, 30);
      for (let i = 0; i < 2; i++) await swipe(list, -distance, 4, 30);
      performance.mark(`rest ${name}`);
      scrolled.push(name);
    }
    await closeScreen(node);
  }
  return scrolled;
}

/** Lets the game preload screens and rewards, as it does in the camp. */
async function finishPreloading(): Promise<void> {
  let isReady = false;
  void fetchScreens(() => true).then(() => (isReady = true));
  while (!isReady || director.scene!.getComponent(RewardPreloader)!.enabled) await game.runFrames(1);
}

Object.assign(game, { fillBags, openAll, scrollAll, finishPreloading });
