import { env, Sprite, type Node } from '../engine';
import type { FingerEvent } from '../engine';

/** How small a button gets under the finger. */
const PRESSED = 0.9;

interface Button {
  clickable: boolean;
  /** Scale at the first press; the button always returns to it. */
  restX: number | null;
  restY: number;
}

const TOUCHES = ['touchstart', 'touchend', 'touchcancel'] as const;

/** Makes buttons of nodes and shows what can't be used in grey. */
export class UIMgr {
  private readonly buttons = new WeakMap<Node, Button>();

  /** A tap calls back with the view as `this`. Touches go no further, also while the button is off. */
  registerButton<View extends object, Data>(
    node: Node | null | undefined,
    callback: (this: View, event: FingerEvent, data: Data) => void,
    view: View,
    data?: Data,
    noScale = false,
  ): void {
    if (!node) {
      env.error('bindbtn no this node');
      return;
    }
    const button = this.button(node);
    button.clickable = true;
    const rest = (): void => {
      if (button.restX === null) return;
      node.scaleX = button.restX;
      node.scaleY = button.restY;
    };
    node.on('touchstart', (event: FingerEvent) => {
      event.stop();
      if (!button.clickable || noScale) return;
      if (button.restX === null) {
        button.restX = node.scaleX;
        button.restY = node.scaleY;
      }
      node.scaleX = button.restX * PRESSED;
      node.scaleY = button.restY * PRESSED;
    });
    node.on('touchend', (event: FingerEvent) => {
      event.stop();
      rest();
      if (button.clickable) callback.call(view, event, data as Data);
    });
    node.on('touchcancel', (event: FingerEvent) => {
      event.stop();
      rest();
    });
  }

  private button(node: Node): Button {
    let button = this.buttons.get(node);
    if (!button) this.buttons.set(node, (button = { clickable: true, restX: null, restY: 1 }));
    return button;
  }

  /** Whoever bound them. */
  clearCbButton(node: Node): void {
    for (const type of TOUCHES) node.off(type);
  }

  /** Without `grey` a button that is switched off keeps its look. */
  setBtnCanClick(node: Node, clickable: boolean, grey = true): void {
    this.button(node).clickable = clickable;
    if (clickable || grey) this.setNodeIsGray(node, grey);
  }

  /** Pictures turn grey, texts and skeletons don't. */
  setNodeIsGray(node: Node, grey = false, withSelf = true): void {
    const sprite = withSelf ? node.getComponent(Sprite) : null;
    if (sprite) sprite.grey = grey;
    for (const child of node.children) this.setNodeIsGray(child, grey);
  }
}
