import { enums } from '../configs';
import { assets, Blocker, director, env, instantiate, Node, NodePool, Sprite, viewport } from '../engine';
import type { Bundle, Component, FingerEvent, Frame } from '../engine';

/** Scale of a button while it is pressed. */
const PRESSED_SCALE = 0.9;

interface Button {
  clickable: boolean;
  /** Runs the button's action. */
  press?: () => void;
  isPressed: boolean;
  /** Scale before the first press, restored after every press. */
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

// A recycled node may get another scale, so the stored one is deleted.
NodePool.onRecycle.push((node) => {
  const button = buttons.get(node);
  if (!button) return;
  release(node, button);
  button.scaleX = null;
});

/** Turns nodes into buttons, which can be disabled and greyed out. */
export class UIMgr {
  /**
   * Makes a node a button. `callback` runs on a tap, with `view` as `this`. The button prevents touches from reaching
   * the nodes behind it, even while it is disabled.
   */
  registerButton<View extends object, Data>(
    node: Node | null | undefined,
    callback: (this: View, event: FingerEvent, data: Data) => void,
    view: View,
    data?: Data,
    noScale = false,
  ): void {
    if (!node) {
      env.error('registerButton: the node is missing');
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

  /** Runs the button's action as if the player had tapped the button. Does nothing if the button is disabled. */
  press(node: Node): void {
    const { clickable, press } = buttonOf(node);
    if (clickable) press?.();
  }

  /** Removes all touch handlers from a button. */
  clearCbButton(node: Node): void {
    for (const type of TOUCHES) node.off(type);
    release(node, buttonOf(node));
  }

  /**
   * Enables or disables a button. `grey` turns it grey, even if it is enabled. If `grey` is false, an enabled button
   * gets its colours back, and a disabled one keeps its current look.
   */
  setBtnCanClick(node: Node, clickable: boolean, grey = true): void {
    buttonOf(node).clickable = clickable;
    if (clickable || grey) this.setNodeIsGray(node, grey);
  }

  /**
   * Turns the pictures of a node and its descendants grey, or restores their colours. Labels and skeletons don't
   * change.
   */
  setNodeIsGray(node: Node, grey = false, withSelf = true): void {
    const sprite = withSelf ? node.getComponent(Sprite) : null;
    if (sprite) sprite.grey = grey;
    this.resetChildMaterial(node, grey);
  }
  /** Like `setNodeIsGray`, but doesn't change the node's own picture. */
  resetChildMaterial(node: Node, grey: boolean): void {
    for (const child of node.children) this.setNodeIsGray(child, grey);
  }

  // The following methods are currently unused

  /** Adds a dark layer behind the parent's other children, which keeps touches from reaching the nodes behind it. */
  addGrayLayer(parent: Node): void {
    const node = new Node('gray');
    node.setSize(viewport.width, viewport.height);
    node.color = 0x000411;
    node.opacity = 229;
    node.addComponent(Sprite).picture = 'img/ui/color_default';
    node.addComponent(Blocker);
    parent.addChild(node, -1);
  }

  // These methods load prefabs and pictures by path, for testing. They are also unused

  private sceneParent: Node | null = null;
  private mainResBundle: Bundle | null = null;

  /** Sets the node to which `showUI` adds prefabs. By default, this is the scene's canvas. */
  setSceneParent(parent: Node): void {
    this.sceneParent = parent;
  }
  setMainResBundle(bundle: Bundle): void {
    this.mainResBundle = bundle;
  }

  /** Loads all pictures in a folder. `done` receives null if no bundle has been set. */
  loadMainDirImg(folder: string, done: (frames: Frame[] | null) => void): void {
    if (this.mainResBundle) this.mainResBundle.loadFolder('frame', folder, (_, frames) => done(frames));
    else done(null);
  }

  /** Opens a prefab. `done` receives the component with the prefab's name, or the node if there is none. */
  showUI(path: string, done?: (screen: Component | Node) => void): void {
    const name = path.slice(path.lastIndexOf('/') + 1);
    const parent = this.sceneParent ?? director.scene?.findDeep('Canvas') ?? director.scene;
    if (!name) return env.error('showUI: the path contains no name');
    if (parent?.getChildByName(name)) return env.error('重复开启UI= ', name);
    assets.bundle(enums.packName.delay)?.load('prefab', path, (error, prefab) => {
      if (!prefab) return env.error('showUI:', error);
      if (!parent?.valid) return;
      const node = instantiate(prefab.spec, prefab.type);
      node.name = name;
      parent.addChild(node);
      done?.(node.getComponent(name) ?? node);
    });
  }
}
