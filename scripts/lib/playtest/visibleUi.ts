import { Label, type Node } from '../../../src/engine';
import type { TestGame } from '../../../headless/harness';

/** Screens that are always open or have nothing to tap. The player ignores them. */
const PASSIVE_SCREENS = new Set(['ui_gameTop', 'ui_bossHpList', 'ui_tip', 'ui_res', 'ui_audio', 'ui_guide']);
const TABS = ['ui_shop', 'ui_equip', 'ui_role', 'ui_map'];

export const isVisible = (node: Node | null): node is Node => {
  if (!node?.live) return false;
  for (let n: Node | null = node; n; n = n.parent) if (!n.opacity) return false;
  return true;
};

/**
 * The parent nodes of all screens, the frontmost first. They exist as long as the game does, so each game is only
 * searched once.
 */
const SCREEN_PARENTS = ['nodeLayerParent', 'layer_uis/ui'];
const screenParents = new WeakMap<TestGame, Node[]>();
function screenParentsOf(game: TestGame): Node[] {
  let cached = screenParents.get(game);
  if (!cached?.every(({ valid }) => valid)) {
    cached = SCREEN_PARENTS.flatMap((place) => game.find(place) ?? []);
    if (cached.length === SCREEN_PARENTS.length) screenParents.set(game, cached);
  }
  return cached;
}

/** Returns the frontmost screen. Ignores the screens of the tabs. */
export function topScreen(game: TestGame): Node | null {
  for (const { children } of screenParentsOf(game)) {
    for (let i = children.length - 1; i >= 0; i--) {
      if (!PASSIVE_SCREENS.has(children[i].name) && isVisible(children[i])) return children[i];
    }
  }
  return null;
}

/** Returns the screen of the open tab, or null if no tab is open. */
export const tabScreen = (game: TestGame): Node | null =>
  game.find('ui_gameTop')?.children.find((node) => TABS.includes(node.name)) ?? null;

/** Returns the tutorial's pointing hand, or null if there is none that the player can tap. */
export function tutorialPointer(game: TestGame): Node | null {
  const { curGuideIndex, curResponseGuideIndex } = game.gd.mgr_game;
  const finger = curGuideIndex || curResponseGuideIndex ? game.find('ui_guide/n_finger') : null;
  return isVisible(finger) && !game.node('nodeTouchLimit').live ? finger : null;
}

/** Returns all nodes with a badge (red dot) inside the node `under`. */
export function nodesWithBadge(under: Node): Node[] {
  if (!under.live || !under.opacity) return [];
  const own = under.children.some((n) => n.name === 'img_hongdian' && n.live && n.opacity > 0);
  return [...(own ? [under] : []), ...under.children.flatMap(nodesWithBadge)];
}

/** Returns all buttons with this text inside the node `under`. */
export function buttonsWithText(text: string, under: Node): Node[] {
  if (!under.live || !under.opacity) return [];
  const own = under.children.some((n) => textOn(n) === text && isVisible(n));
  return [...(own ? [under] : []), ...under.children.flatMap((node) => buttonsWithText(text, node))];
}

/** Parses amounts such as "12.5K". */
export const parseAmount = (text: string): number => parseFloat(text) * (/[^\d.]/.test(text) ? 1000 : 1);

/** Whether the current main task has this type and is unfinished. */
export function isCurrentMainTask({ gd }: TestGame, type: number): boolean {
  const { taskRecord } = gd.netData;
  return taskRecord.state === 1 && taskRecord.type === type;
}

export const textOn = (node: Node | null): string => node?.getComponent(Label)?.text ?? '';
