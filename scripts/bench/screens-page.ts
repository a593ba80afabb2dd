/** The running game, and a hand that opens its screens and rolls their lists. */
import '../lib/film/page';
import type { Film } from '../lib/film/page';
import type { GD } from '../../src/center/GD';
import type { UiName } from '../../src/configs';
import { ScrollView, preloadTextures, type Node } from '../../src/engine';
import { fetchScreens } from '../../src/views/host/registry';
import { RewardPreloader } from '../../src/views/rewards/rewardPreloader';
import { openFilled } from '../lib/shots/filled';

const { film } = window as unknown as { film: Film };
const { gd, director, input } = film;

/** Of gear and chips. */
const CELLS = 300;
/** Frames without a change after which a screen is whole, and for which one is waited for at most. */
const STABLE_FRAMES = 12;
const MAX_FRAMES = 240;

function crowd(): void {
  const { mgr_table: tables, netData } = gd as GD;
  const some = (rows: object, have: object, add: (id: number) => void): void => {
    const ids = Object.keys(rows).map(Number).filter(Boolean);
    for (let i = Object.keys(have).length; i < CELLS; i++) add(ids[(i * 7) % ids.length]);
  };
  some(tables.getT_weaponConfig(), netData.weaponBag, (id) => gd.addWeapon(id, 1 + (id % 9)));
  some(tables.getT_slugInfoConfig(), netData.slugsBag, (id) => gd.addSlug(id));
  for (const id of Object.keys(tables.getT_roleConfig()).map(Number)) if (id) gd.addFriend(id, 1 + (id % 40));
  for (const id of Object.keys(tables.getT_cardConfig()).map(Number)) if (id) gd.addZombCardToBag(id);
  for (const id of Object.keys(tables.getT_propInfoConfig()).map(Number)) if (id) gd.addProp(id);
}

const count = (node: Node): number => node.children.reduce((sum, child) => sum + count(child), 1);

/** Frames from the tap until the screen stands, and until its last picture has come and nothing changes any more. */
interface Opening {
  stands: number;
  whole: number;
}

/** Opens a screen and marks these moments. */
async function open(name: UiName, mark: string): Promise<Opening & { node: Node }> {
  await film.run(2);
  performance.mark(`tap ${mark}`);
  let node: Node | null = null;
  void openFilled(gd, name).then((opened) => (node = opened));
  let size = 0;
  let stands = 0;
  let whole = 0;
  for (let frame = 1; frame < whole + STABLE_FRAMES && frame < MAX_FRAMES; frame++) {
    await film.run(1);
    const screen = node as Node | null;
    if (screen && !stands) {
      stands = frame;
      performance.mark(`stands ${mark}`);
    }
    const now = screen?.valid && preloadTextures(screen) ? count(screen) : -1;
    if (now === size && now > 0) continue;
    size = now;
    whole = frame;
    performance.mark(`whole ${mark}`);
  }
  if (!node) throw new Error(`${name} doesn't open`);
  return { node, stands, whole };
}

async function close(node: Node): Promise<void> {
  gd.emit('onShowUI', { name: node.name as UiName, isShow: false });
  await film.run(2);
}

async function openAll(names: UiName[]): Promise<Record<string, Opening>> {
  const all: Record<string, Opening> = {};
  for (const time of ['first', 'again']) {
    for (const name of names) {
      const { node, stands, whole } = await open(name, `${name} ${time}`);
      all[`${name} ${time}`] = { stands, whole };
      await close(node);
    }
  }
  return all;
}

const listsIn = (node: Node): ScrollView[] => {
  const own = node.getComponent(ScrollView);
  return [...(own && node.live && own.maxOffset > 200 ? [own] : []), ...node.children.flatMap(listsIn)];
};

/** Pulls once, so far in so many frames, and lets it roll out for so many more. */
async function swipe(list: ScrollView, way: number, frames: number, rest: number): Promise<void> {
  const { view, horizontal } = list;
  const { x, y } = view.toWorld((0.5 - view.anchorX) * view.width, (0.5 - view.anchorY) * view.height);
  const at = (ratio: number): [number, number] =>
    horizontal ? [x - way * (ratio - 0.5), y] : [x, y + way * (ratio - 0.5)];
  input.down(1, ...at(0));
  for (let i = 1; i <= frames; i++) {
    input.move(1, ...at(i / frames));
    await film.run(1);
  }
  input.up(1, ...at(1));
  await film.run(rest);
}

/** The longest list of each screen: slowly down, hard to the end, and back. */
async function scrollAll(names: UiName[]): Promise<string[]> {
  const rolled: string[] = [];
  for (const name of names) {
    const { node } = await open(name, `${name} to roll`);
    const [list] = listsIn(node).sort((a, b) => b.maxOffset - a.maxOffset);
    if (list) {
      const way = Math.min(300, (list.horizontal ? list.view.width : list.view.height) * 0.8);
      // What the machine and the game around the list take: the same frames with nothing to roll.
      performance.mark(`still ${name}`);
      await film.run(120);
      performance.mark(`roll ${name}`);
      for (let i = 0; i < 4; i++) await swipe(list, way, 24, 10);
      for (let i = 0; i < 4; i++) await swipe(list, way, 4, 30);
      for (let i = 0; i < 2; i++) await swipe(list, -way, 4, 30);
      performance.mark(`rest ${name}`);
      rolled.push(name);
    }
    await close(node);
  }
  return rolled;
}

/** What the game does by itself while the player looks around his camp. */
async function makeReady(): Promise<void> {
  let isReady = false;
  void fetchScreens(() => true).then(() => (isReady = true));
  while (!isReady || director.scene!.getComponent(RewardPreloader)!.enabled) await film.run(1);
}

Object.assign(film, { crowd, openAll, scrollAll, makeReady });
