import type { Node } from '../../../src/engine';
import { pre_roleHead } from '../../../src/views/heroes/cells/pre_roleHead';
import type { Play } from '../../../tests/harness';
import { isSeen, redDots, tabScreen, topScreen } from './visibleUi';
import type { Hand } from './hand';

/** Seconds that a screen may take to open. */
const TIMEOUT = 3;

/** Finding one's way about the camp's houses, tabs and lists. */
export class Camp {
  constructor(
    readonly game: Play,
    readonly hand: Hand,
    /** Deals with whatever lies over the camp. */
    readonly clear: () => Promise<void>,
  ) {}

  /** Back in the camp, with nothing over it. */
  async home(): Promise<void> {
    await this.clear();
    if (tabScreen(this.game)) {
      await this.hand.tap('btn_camp');
      await this.hand.pass(0.3);
    }
  }

  /** Taps something and answers what it has opened. */
  async open(target: string | Node | null, name: string): Promise<Node | null> {
    if (!(await this.hand.tap(target))) return null;
    for (let waited = 0; waited < TIMEOUT; waited += 0.1) {
      const screen = topScreen(this.game) ?? tabScreen(this.game);
      if (screen?.name === name) {
        await this.hand.pass(0.3);
        return screen;
      }
      await this.hand.pass(0.1);
    }
    return null;
  }

  /** Pulls the camp along until a building's sign is in the middle of the screen. */
  async visit(kind: number, screen: string): Promise<Node | null> {
    const sign = this.game.find(`pre_campBuild_${kind}/btn_click`);
    // What is off the screen isn't drawn.
    if (!sign?.live) return null;
    for (let i = 0; i < 8; i++) {
      const { x, y } = this.game.spot(sign);
      if (Math.abs(x) < 250 && Math.abs(y) < 350 && this.hand.isFree(sign)) break;
      const by = { x: Math.max(-300, Math.min(300, -x)), y: Math.max(-300, Math.min(300, -y)) };
      this.game.drag({ x: -by.x / 2, y: -by.y / 2 }, { x: by.x / 2, y: by.y / 2 });
      await this.hand.pass(0.3);
    }
    return this.open(sign, screen);
  }

  isLit(node: Node | null): boolean {
    return !!node && redDots(node).length > 0;
  }

  /** What was drawn is shown until it is tapped away. */
  async reveal(): Promise<void> {
    for (let i = 0; i < 60; i++) {
      const top = topScreen(this.game);
      if (!top || !/Effect$|layer_happyGet|layer_commonGet/.test(top.name)) return;
      const skip = top.findDeep('btn_skip');
      if (
        !(await this.hand.tap(
          isSeen(skip) ? skip : top.name === 'layer_happyGet' ? 'btn_continue' : `${top.name}/n_bg`,
        ))
      )
        await this.hand.pass(0.3);
      await this.hand.pass(0.2);
    }
  }

  /** The head of a hero in whatever list is open. */
  headOf(uid: number): Node | null {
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
