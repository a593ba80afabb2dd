import { GD } from '../../center/GD';
import { enums, type UiName } from '../../configs';
import { Component, director, type FingerEvent, type Node } from '../../engine';
import type { BusEvent, EventArgs } from '../../libs/Emitter';
import { isTab } from '../../ui';

/** How a button differs from the usual one. */
interface ButtonOptions {
  /** Does not shrink under the finger. */
  noScale?: boolean;
  /** Makes no click. */
  silent?: boolean;
}

const CLOSING_PITCH = 0.85;
const TAB_PITCH = 1.12;
/** What closes a screen sounds lower than other buttons, and tabs higher. */
const clickPitch = (button: Node): number =>
  isTab(button) ? TAB_PITCH : /close$/i.test(button.name) ? CLOSING_PITCH : 1;

/** What every screen, pop-up, cell and unit shares: the hub, the bus, buttons, other screens, toasts. */
export class BaseView extends Component {
  /** Gone once the view is destroyed. */
  gd: GD = GD.instance;
  /** Its `show` may be called again while it is open. Others refuse a second caller. */
  readonly canShowAgainWhileOpen: boolean = false;
  /** It shows what was won, and is tapped away without a look: taps buy nothing for longer after it has closed. */
  readonly guardsTapsLongerAfterClosing: boolean = false;
  /** Engine time from which on a toast may be shown. */
  private nextTip = 0;

  override onDestroy(): void {
    const { gd } = this;
    gd.mgr_action.destroyTargetAct(this.node);
    gd.mgr_event.targetOff(this);
    this.gd = null as unknown as GD;
  }

  /** Closes the view. Code that runs after it can't use the hub. */
  closeSelf(): void {
    const { gd, node } = this;
    gd.emit('onShowUI', { name: node.name as UiName, isShow: false, screen: node });
    node.destroy();
    gd.mgr_res.releasePb(node.name);
  }

  /** A tap on the node clicks and calls back, with the view as `this`. */
  bindBtn<Data = undefined>(
    node: Node,
    callback: (this: this, event: FingerEvent, data: Data) => void,
    data?: Data,
    { noScale, silent }: ButtonOptions = {},
  ): void {
    const tapped = function (this: BaseView, event: FingerEvent, value: Data): void {
      // Of two quick taps the second was not meant for the screen that the first has opened.
      if (!this._started) return;
      if (!silent) this.gd.mgr_game.playAudio(enums.audioType.btnVoice, false, 1, clickPitch(node));
      callback.call(this as never, event, value);
    };
    this.gd.mgr_ui.registerButton(node, tapped, this as BaseView, data, noScale);
  }

  addCloseBtn(node: Node): void {
    this.bindBtn(node, this.closeSelf);
  }

  /** Calls back as soon as the node is touched, also while its button is off. */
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

  /** The callback's `this` is the view, or another listener, who must then take it back himself. */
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

  /** Nobody calls it. */
  destroyNode(node: Node | null | undefined): void {
    node?.destroy();
  }

  /** One toast a second from this view; the others are dropped. */
  showTip(text: string): void {
    if (director.time < this.nextTip) return;
    this.nextTip = director.time + 1;
    this.gd.mgr_res.showTip(text);
  }
}
