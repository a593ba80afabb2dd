import type { Node } from '../../../src/engine';
import { pre_roleHead } from '../../../src/views/heroes/cells/pre_roleHead';
import type { TestGame } from '../../../headless/harness';
import { isVisible, nodesWithBadge, tabScreen, topScreen } from './visibleUi';
import type { Hand } from './hand';

/** Maximum time for a screen to open, in seconds. */
const TIMEOUT = 3;

/** Opens the camp's buildings, tabs and lists by tapping, as a player does. */
export class CampUi {
  constructor(
    readonly game: TestGame,
    readonly hand: Hand,
    /** Closes all screens that cover the camp or the open tab. The tab itself stays open. */
    readonly closeScreens: () => Promise<void>,
  ) {}

  /** Returns to the camp and closes all screens. */
  async backToCamp(): Promise<void> {
    await this.closeScreens();
    if (tabScreen(this.game)) {
      await this.hand.tap('btn_camp');
      await this.hand.wait(0.3);
    }
  }

  /** Taps a target and waits until the screen called `name` is open. Returns null if it doesn't open. */
  async open(target: string | Node | null, name: string): Promise<Node | null> {
    if (!(await this.hand.tap(target))) return null;
    for (let waited = 0; waited < TIMEOUT; waited += 0.1) {
      const screen = topScreen(this.game) ?? tabScreen(this.game);
      if (screen?.name === name) {
        await this.hand.wait(0.3);
        return screen;
      }
      await this.hand.wait(0.1);
    }
    return null;
  }

  /** Drags the camp until a building's sign is near the centre of the screen, then opens the building. */
  async openBuilding(kind: number, screen: string): Promise<Node | null> {
    const sign = this.game.find(`pre_campBuild_${kind}/btn_click`);
    // Signs outside the screen aren't drawn, so this only checks whether the sign is live.
    if (!sign?.live) return null;
    for (let i = 0; i < 8; i++) {
      const { x, y } = this.game.screenPosition(sign);
      if (Math.abs(x) < 250 && Math.abs(y) < 350 && this.hand.isTappable(sign)) break;
      const offset = { x: Math.max(-300, Math.min(300, -x)), y: Math.max(-300, Math.min(300, -y)) };
      this.game.drag({ x: -offset.x / 2, y: -offset.y / 2 }, { x: offset.x / 2, y: offset.y / 2 });
      await this.hand.wait(0.3);
    }
    return this.open(sign, screen);
  }

  hasBadge(node: Node | null): boolean {
    return !!node && nodesWithBadge(node).length > 0;
  }

  /** Taps until all screens that reveal rewards are closed. */
  async skipReveals(): Promise<void> {
    for (let i = 0; i < 60; i++) {
      const top = topScreen(this.game);
      if (!top || !/Effect$|layer_happyGet|layer_commonGet/.test(top.name)) return;
      const skip = top.findDeep('btn_skip');
      if (
        !(await this.hand.tap(
          isVisible(skip) ? skip : top.name === 'layer_happyGet' ? 'btn_continue' : `${top.name}/n_bg`,
        ))
      )
        await this.hand.wait(0.3);
      await this.hand.wait(0.2);
    }
  }

  /** Returns the portrait of a hero in the list that is open. */
  portraitOf(uid: number): Node | null {
    const isIt = (node: Node): boolean => node.getComponent(pre_roleHead)?.curRoleUId === uid;
    const search = (node: Node): Node | null => {
      if (isIt(node)) return node;
      for (const child of node.children) {
        const found = search(child);
        if (found) return found;
      }
      return null;
    };
    const screen = topScreen(this.game) ?? tabScreen(this.game);
    return screen && search(screen);
  }
}
