import { GD } from '../../center/GD';
import { enums, type UiName } from '../../configs';
import { Component, director, type FingerEvent, type Node } from '../../engine';
import type { BusEvent, EventArgs } from '../../libs/Emitter';
import { isTab } from '../../ui';

interface ButtonOptions {
  /** If true, the button doesn't shrink when touched. */
  noScale?: boolean;
  /** If true, the button makes no click sound. */
  silent?: boolean;
}

const CLOSING_PITCH = 0.85;
const TAB_PITCH = 1.12;
/** Close buttons have a lower click sound than other buttons, and tabs a higher one. */
const clickPitch = (button: Node): number =>
  isTab(button) ? TAB_PITCH : /close$/i.test(button.name) ? CLOSING_PITCH : 1;

/**
 * Base class of all screens, pop-ups, cells and units. It gives them access to the hub and the event bus, and handles
 * buttons and toasts.
 */
export class BaseView extends Component {
  /** The game's hub; null after the view has been destroyed. */
  gd: GD = GD.instance;
  /** Whether opening the view while it is already open calls `show` again. By default, such a request is refused. */
  readonly canShowAgainWhileOpen: boolean = false;
  /**
   * True for views with rewards, which players often close without looking. After such a view closes, the game waits
   * longer than usual before a tap can buy anything.
   */
  readonly guardsTapsLongerAfterClosing: boolean = false;
  /** Earliest engine time for the next toast. */
  private nextTip = 0;

  override onDestroy(): void {
    const { gd } = this;
    gd.mgr_action.destroyTargetAct(this.node);
    gd.mgr_event.targetOff(this);
    this.gd = null as unknown as GD;
  }

  /** Closes the view. Code that runs after this call can't use the hub. */
  closeSelf(): void {
    const { gd, node } = this;
    gd.emit('onShowUI', { name: node.name as UiName, isShow: false, screen: node });
    node.destroy();
    gd.mgr_res.releasePb(node.name);
  }

  /** Calls `callback` when the node is tapped, and plays a click sound. In the callback, `this` is the view. */
  bindBtn<Data = undefined>(
    node: Node,
    callback: (this: this, event: FingerEvent, data: Data) => void,
    data?: Data,
    { noScale, silent }: ButtonOptions = {},
  ): void {
    const tapped = function (this: BaseView, event: FingerEvent, value: Data): void {
      // The first tap of a double tap may have opened this view. Ignore the second one.
      if (!this._started) return;
      if (!silent) this.gd.mgr_game.playAudio(enums.audioType.btnVoice, false, 1, clickPitch(node));
      callback.call(this as never, event, value);
    };
    this.gd.mgr_ui.registerButton(node, tapped, this as BaseView, data, noScale);
  }

  addCloseBtn(node: Node): void {
    this.bindBtn(node, this.closeSelf);
  }

  /** Calls `callback` as soon as the node is touched, even if its button is disabled. */
  bindBtnStart<Data = undefined>(node: Node, callback: (this: this, data: Data) => void, data?: Data): void {
    node.on('touchstart', () => callback.call(this, data as Data));
  }

  clearBindBtn(node: Node): void {
    this.gd.mgr_ui.clearCbButton(node);
  }

  setBtnCanClick(node: Node, clickable: boolean, grey = true): void {
    this.gd.mgr_ui.setBtnCanClick(node, clickable, grey);
  }

  setNodeIsGray(node: Node, grey = false, withSelf = true): void {
    this.gd.mgr_ui.setNodeIsGray(node, grey, withSelf);
  }

  /**
   * Subscribes to an event. In the callback, `this` is `listener`, which is the view by default. Other listeners must
   * unsubscribe themselves.
   */
  on<Event extends BusEvent, Listener extends object = this>(
    event: Event,
    callback: (this: Listener, ...args: EventArgs<Event>) => void,
    listener?: Listener,
  ): void {
    this.gd.mgr_event.on(event, callback, listener ?? (this as object as Listener));
  }

  emit<Event extends BusEvent>(event: Event, ...args: EventArgs<Event>): void {
    this.gd.mgr_event.emit(event, ...args);
  }

  /** Currently unused. */
  destroyNode(node: Node | null | undefined): void {
    node?.destroy();
  }

  /** Shows a toast. Each view can show one toast per second, and any others are dropped. */
  showTip(text: string): void {
    if (director.time < this.nextTip) return;
    this.nextTip = director.time + 1;
    this.gd.mgr_res.showTip(text);
  }
}
