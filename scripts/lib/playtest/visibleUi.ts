import { Label, type Node } from '../../../src/engine';
import type { Play } from '../../../tests/harness';

/** Always there, or nothing to tap on. */
const QUIET = new Set(['ui_gameTop', 'ui_bossHpList', 'ui_tip', 'ui_res', 'ui_audio', 'ui_guide']);
const TABS = ['ui_shop', 'ui_equip', 'ui_role', 'ui_map'];

export const isSeen = (node: Node | null): node is Node => {
  if (!node?.live) return false;
  for (let n: Node | null = node; n; n = n.parent) if (!n.opacity) return false;
  return true;
};

/** Where screens open, from the front. A game keeps these places; they are looked for once. */
const PLACES = ['nodeLayerParent', 'layer_uis/ui'];
const places = new WeakMap<Play, Node[]>();
function screensOf(game: Play): Node[] {
  let cached = places.get(game);
  if (!cached?.every(({ valid }) => valid)) {
    cached = PLACES.flatMap((place) => game.find(place) ?? []);
    if (cached.length === PLACES.length) places.set(game, cached);
  }
  return cached;
}

/** The screen in front of all others; a tab's screen is none. */
export function topScreen(game: Play): Node | null {
  for (const { children } of screensOf(game)) {
    for (let i = children.length - 1; i >= 0; i--) {
      if (!QUIET.has(children[i].name) && isSeen(children[i])) return children[i];
    }
  }
  return null;
}

/** The open tab's screen. */
export const tabScreen = (game: Play): Node | null =>
  game.find('ui_gameTop')?.children.find((node) => TABS.includes(node.name)) ?? null;

/** Where the tutorial's hand points, as soon as it can be touched. */
export function pointer(game: Play): Node | null {
  const { curGuideIndex, curResponseGuideIndex } = game.gd.mgr_game;
  const finger = curGuideIndex || curResponseGuideIndex ? game.find('ui_guide/n_finger') : null;
  return isSeen(finger) && !game.node('nodeTouchLimit').live ? finger : null;
}

/** What wears a red dot. */
export function redDots(under: Node): Node[] {
  if (!under.live || !under.opacity) return [];
  const own = under.children.some((n) => n.name === 'img_hongdian' && n.live && n.opacity > 0);
  return [...(own ? [under] : []), ...under.children.flatMap(redDots)];
}

/** Every button that says this. */
export function buttonsSaying(text: string, under: Node): Node[] {
  if (!under.live || !under.opacity) return [];
  const own = under.children.some((n) => textOn(n) === text && isSeen(n));
  return [...(own ? [under] : []), ...under.children.flatMap((node) => buttonsSaying(text, node))];
}

/** "12.5K" */
export const numberOf = (text: string): number => parseFloat(text) * (/[^\d.]/.test(text) ? 1000 : 1);

/** What the task at the camp's edge wants of him. */
export function isCurrentMainTask({ gd }: Play, type: number): boolean {
  const { taskRecord } = gd.netData;
  return taskRecord.state === 1 && taskRecord.type === type;
}

export const textOn = (node: Node | null): string => node?.getComponent(Label)?.text ?? '';
