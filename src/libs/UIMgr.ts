import { enums } from '../configs';
import { assets, Blocker, director, env, instantiate, Node, NodePool, Sprite, viewport } from '../engine';
import type { Bundle, Component, FingerEvent, Frame } from '../engine';

/** Scale of a button under the finger. */
const PRESSED_SCALE = 0.9;

interface Button {
  clickable: boolean;
  /** What a tap does. */
  press?: () => void;
  isPressed: boolean;
  /** Scale at the first press; the button always returns to it. */
  scaleX: number | null;
  scaleY: number;
}

const TOUCHES = ['touchstart', 'touchend', 'touchcancel'] as const;

const buttons = new WeakMap<Node, Button>();

function buttonOf(node: Node): Button {
  let button = buttons.get(node);
  if (!button) buttons.set(node, (button = { clickable: true, isPressed: false, scaleX: null, scaleY: 1 }));
  return button;
}

function release(node: Node, button: Button): void {
  if (!button.isPressed) return;
  button.isPressed = false;
  node.scaleX = button.scaleX!;
  node.scaleY = button.scaleY;
}

// A cell out of the pool may have another size in its next list.
NodePool.onRecycle.push((node) => {
  const button = buttons.get(node);
  if (!button) return;
  release(node, button);
  button.scaleX = null;
});

/** Makes buttons of nodes and shows what can't be used in grey. */
export class UIMgr {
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
    const button = buttonOf(node);
    button.clickable = true;
    button.press = () => callback.call(view, { stop() {} } as FingerEvent, data as Data);
    node.on('touchstart', (event: FingerEvent) => {
      event.stop();
      if (!button.clickable || noScale) return;
      if (button.scaleX === null) {
        button.scaleX = node.scaleX;
        button.scaleY = node.scaleY;
      }
      button.isPressed = true;
      node.scaleX = button.scaleX * PRESSED_SCALE;
      node.scaleY = button.scaleY * PRESSED_SCALE;
    });
    node.on('touchend', (event: FingerEvent) => {
      event.stop();
      release(node, button);
      if (button.clickable) callback.call(view, event, data as Data);
    });
    node.on('touchcancel', (event: FingerEvent) => {
      event.stop();
      release(node, button);
    });
  }

  /** As if it had been tapped. */
  press(node: Node): void {
    const { clickable, press } = buttonOf(node);
    if (clickable) press?.();
  }

  /** Removes all handlers, whoever has bound them. */
  clearCbButton(node: Node): void {
    for (const type of TOUCHES) node.off(type);
    release(node, buttonOf(node));
  }

  /** `grey` is how it looks from now on; without it a button that is switched off keeps the look it has. */
  setBtnCanClick(node: Node, clickable: boolean, grey = true): void {
    buttonOf(node).clickable = clickable;
    if (clickable || grey) this.setNodeIsGray(node, grey);
  }

  /** Pictures turn grey, texts and skeletons don't. */
  setNodeIsGray(node: Node, grey = false, withSelf = true): void {
    const sprite = withSelf ? node.getComponent(Sprite) : null;
    if (sprite) sprite.grey = grey;
    this.resetChildMaterial(node, grey);
  }
  /** All pictures below the node, not its own. */
  resetChildMaterial(node: Node, grey: boolean): void {
    for (const child of node.children) this.setNodeIsGray(child, grey);
  }

  // Nobody calls these

  /** Darkens what lies below the parent's other children, and keeps touches from it. */
  addGrayLayer(parent: Node): void {
    const node = new Node('gray');
    node.setSize(viewport.width, viewport.height);
    node.color = 0x000411;
    node.opacity = 229;
    node.addComponent(Sprite).picture = 'img/ui/color_default';
    node.addComponent(Blocker);
    parent.addChild(node, -1);
  }

  // Nor these: prefabs by their path, past the host that opens screens by name, to try things out

  private sceneParent: Node | null = null;
  private mainResBundle: Bundle | null = null;

  /** Where they go; the scene's canvas unless given. */
  setSceneParent(parent: Node): void {
    this.sceneParent = parent;
  }
  setMainResBundle(bundle: Bundle): void {
    this.mainResBundle = bundle;
  }

  /** Every picture of a folder; null without a bundle. */
  loadMainDirImg(folder: string, done: (frames: Frame[] | null) => void): void {
    if (this.mainResBundle) this.mainResBundle.loadFolder('frame', folder, (_, frames) => done(frames));
    else done(null);
  }

  /** Hands over the component that is named like the prefab, or the node. */
  showUI(path: string, done?: (screen: Component | Node) => void): void {
    const name = path.slice(path.lastIndexOf('/') + 1);
    const parent = this.sceneParent ?? director.scene?.findDeep('Canvas') ?? director.scene;
    if (!name) return env.error('start_sub_module name== ');
    if (parent?.getChildByName(name)) return env.error('重复开启UI= ', name);
    assets.bundle(enums.packName.delay)?.load('prefab', path, (error, prefab) => {
      if (!prefab) return env.error('uiMgr load err', error);
      if (!parent?.valid) return;
      const node = instantiate(prefab.spec, prefab.type);
      node.name = name;
      parent.addChild(node);
      done?.(node.getComponent(name) ?? node);
    });
  }
}
