import type { UiName } from '../../configs';
import {
  Blocker,
  component,
  director,
  input,
  instantiate,
  Label,
  requests,
  Mask,
  stopTweens,
  tween,
  preloadTextures,
} from '../../engine';
import type { Component, Node, NodeSpec, Prefab } from '../../engine';
import type { ShowUIRequest } from '../../libs/payloads';
import { DIM_TIME, OpeningAnimation, ClosingAnimation, CLOSING_TIME, node, sprite, toast } from '../../ui';
import { BaseView } from './baseView';
import { avoidNotch } from './notch';

/** Seconds after which a notice says that a screen is still loading. */
const WAIT_NOTICE_AFTER = 0.8;

/** Opacity of the dimmer behind pop-ups. */
const DIMMER_OPACITY = 95;

/**
 * Pop-ups that are always on top of others, regardless of the order in which they open. Higher numbers are drawn above
 * lower ones.
 */
const POPUP_PRIORITY: Partial<Record<UiName, number>> = { layer_leaveTimeReward: 1, layer_updateNotice: 2 };

type ShowableView = Component & { show?(...what: readonly unknown[]): void };

/** Hides a new screen until it can be drawn. The screen already receives touches and updates. */
class UndrawnScreen extends Mask {
  /** Whether the screen has started. Its content is only complete after that. */
  isMade = false;

  override start(): void {
    this.isMade = true;
  }
  override get visibleRectCount(): number {
    return 0;
  }
  override showsPoint(): boolean {
    return true;
  }
}

const FULL = { left: 0, right: 0, top: 0, bottom: 0 };

const isLayer = (name: string): boolean => name.includes('layer_');

/**
 * Opens and closes screens by name. Each screen can only be open once. An open pop-up blocks touches to everything
 * below it. While a screen is loading, only pop-ups respond to touches.
 */
export class layer_uis extends BaseView {
  static readonly prefab: NodeSpec = node('layer_uis', { group: 'ui' }, [
    node('ui'),
    node('n_dark', { ...FULL, w: 720, h: 1280, color: 0x10161c, opacity: 0 }, [], [sprite('img/ui/color_default')]),
    node('nodeBg', FULL, [], [component(Blocker)]),
    node('nodeTouchLimit', FULL, [], [component(Blocker)]),
    node('nodeLayerParent'),
    toast('n_wait', 'lbl_wait', { active: false }),
  ]);

  private readonly nodeUiParent = this.find('ui');
  private readonly n_dark = this.find('n_dark');
  private readonly nodeBg = this.find('nodeBg');
  private readonly nodeTouchLimit = this.find('nodeTouchLimit');
  private readonly nodeLayerParent = this.find('nodeLayerParent');
  private readonly n_wait = this.find('n_wait');

  /** Number of open pop-ups. */
  layerNum = 0;
  /** Whether the world behind the pop-ups is dark. */
  private isDark = false;
  /** Number of screens that are loading. */
  private loadingCount = 0;
  /** Open screens that haven't been drawn yet. */
  private readonly undrawn: UndrawnScreen[] = [];
  private entering: OpeningAnimation[] = [];
  private leaving: ClosingAnimation[] = [];
  private isShowingPostponed = false;

  override onLoad(): void {
    this.find('lbl_wait', Label).text = '正在打开……';
    this.on('onShowUI', this.onShowUI);
    this.on('onCloseLayers', this.closeLayers);
    this.updateBlock();
  }

  private parentOf(name: string): Node {
    return isLayer(name) ? this.nodeLayerParent : this.nodeUiParent;
  }

  private onShowUI(request: ShowUIRequest): void {
    const { name, isShow = true, screen } = request;
    const open = this.parentOf(name).getChildByName(name);
    if (!isShow) {
      if (open) this.close(request, open);
      // Screens inside a tab have a different parent.
      else if (screen?.live) this.exit(screen);
      return;
    }
    if (open) {
      this.showAgain(request, open);
      return;
    }
    this.loadingCount++;
    this.updateBlock();
    this.gd.mgr_res.loadResPb(name, (prefab) => {
      if (!this.valid) return;
      this.loadingCount--;
      this.updateBlock();
      if (prefab) this.open(request, prefab);
      else {
        this.showTip(requests.isPageOutdated ? '游戏已更新，请刷新页面' : '暂时打不开，请稍后再试');
        request.done?.(null);
      }
    });
    if (!this.loadingCount) return;
    // Cancel touches on the current screen. Otherwise, a second tap or another finger could buy something twice. A
    // thumb on the joystick isn't affected.
    input.cancelTouchesBelow(this.nodeTouchLimit, true);
    input.ignoreDoubleTap();
  }

  private showAgain(request: ShowUIRequest, open: Node): void {
    const view = open.getComponent(BaseView);
    if (view?.canShowAgainWhileOpen) this.callShow(request, view);
    else request.done?.(null);
  }

  private callShow({ args, done }: ShowUIRequest, view: ShowableView): void {
    if (args) view.show?.(...args);
    done?.(view);
  }

  private open(request: ShowUIRequest, prefab: Prefab): void {
    const { name } = request;
    const parent = this.parentOf(name);
    const open = parent.getChildByName(name);
    if (open) {
      // The screen was requested twice while it was loading.
      this.showAgain(request, open);
      return;
    }
    // Create the node before counting it. Otherwise, if a pop-up's constructor throws, the screen would ignore all
    // further touches.
    const node = instantiate(prefab.spec, prefab.type);
    avoidNotch(this.gd, node);
    node.enableSnapshot();
    if (!node.getComponent(Mask)) this.undrawn.push(node.addComponent(UndrawnScreen));
    if (isLayer(name)) this.layerNum++;
    this.updateBlock();
    this.emit('onShowAdUi', request);
    node.name = name;
    node.active = true;
    parent.addChild(node, POPUP_PRIORITY[name]);
    input.cancelTouchesBelow(isLayer(name) ? this.nodeBg : node);
    input.ignoreDoubleTap();
    this.guard(node);
    const view = node.getComponent(prefab.type ?? BaseView);
    if (view) this.callShow(request, view);
    // Request all pictures of the screen now, including those that are shown later.
    if (node.valid) preloadTextures(node);
  }

  /**
   * Ignores taps that are too early to be meant for the new screen. If it is a pop-up, this also applies to taps on
   * other pop-ups.
   */
  private guard(node: Node): void {
    input.guardFromTaps(isLayer(node.name) ? this.nodeLayerParent : node);
  }

  override lateUpdate(): void {
    this.updateDimmer();
    if (this.undrawn.length) this.showNewScreens();
    if (this.entering.length || this.leaving.length) this.stepTransitions();
  }

  /** Shows new screens. If it took longer than a frame to create them, they appear one frame later. */
  private showNewScreens(): void {
    const { undrawn } = this;
    for (const { node } of undrawn) if (node.valid) this.guard(node);
    if (undrawn.some(({ isMade, node: { live } }) => live && !isMade)) return;
    if (!this.isShowingPostponed && !director.hasTime()) {
      this.isShowingPostponed = true;
      return;
    }
    this.isShowingPostponed = false;
    for (const mask of undrawn.splice(0)) {
      mask.node.removeComponent(mask);
      const opening = mask.node.getComponent(OpeningAnimation);
      if (!opening?.valid) continue;
      opening.begin();
      this.entering.push(opening);
    }
  }

  /**
   * Advances the opening and closing animations. A screen that is being replaced remains until the new one covers it.
   * Otherwise, the camp would be visible for a moment.
   */
  private stepTransitions(): void {
    const { realDt } = director;
    this.entering = this.entering.filter((one) => one.step(realDt));
    const isCovered = this.undrawn.length > 0 || this.entering.some(({ isOpaque }) => isOpaque);
    this.leaving = this.leaving.filter((one) => (isCovered && one.isOpaque) || one.step(realDt));
  }

  /** Removes a screen. The closing animation uses a snapshot of it. */
  private exit(screen: Node): void {
    const parent = screen.parent!;
    const opening = screen.getComponent(OpeningAnimation);
    const snapshot = screen.destroyToSnapshot();
    if (snapshot) this.leaving.push(new ClosingAnimation(parent, snapshot, opening));
  }

  private close(request: ShowUIRequest, node: Node): void {
    if (isLayer(request.name)) this.layerNum = Math.max(0, this.layerNum - 1);
    this.updateBlock();
    this.emit('onShowAdUi', request);
    input.noteScreenChange(node.getComponent(BaseView)?.guardsTapsLongerAfterClosing);
    this.exit(node);
    input.ignoreDoubleTap();
  }

  /** Closes all pop-ups from top to bottom by pressing their close buttons. */
  private closeLayers(): void {
    for (const layer of [...this.nodeLayerParent.children].reverse()) {
      const button = layer.findDeep('btn_close');
      if (button) this.gd.mgr_ui.press(button);
    }
  }

  /** Reports whether a pop-up is open. Currently unused. */
  onIsOpenLayer(done: (isOpen: boolean) => void): void {
    done(this.layerNum > 0);
  }

  /**
   * Updates the nodes that block touches. `nodeBg` is active while a pop-up is open, and `nodeTouchLimit` while a
   * screen is loading.
   */
  private updateBlock(): void {
    this.nodeBg.active = this.layerNum > 0;
    const isWaiting = this.loadingCount > 0;
    if (isWaiting === this.nodeTouchLimit.active) return;
    this.nodeTouchLimit.active = isWaiting;
    this.n_wait.active = false;
    if (isWaiting) this.scheduleOnce(this.showWait, WAIT_NOTICE_AFTER);
    else this.unschedule(this.showWait);
  }

  /**
   * Darkens the world behind visible pop-ups. Some pop-ups are invisible at first, so that the player sees a hero or a
   * boss fall.
   */
  private updateDimmer(): void {
    const { nodeBg, n_dark, nodeLayerParent } = this;
    const isDark = nodeBg.active && nodeLayerParent.children.some(({ opacity }) => opacity > 0);
    if (isDark === this.isDark) return;
    this.isDark = isDark;
    stopTweens(n_dark);
    tween(n_dark)
      .to(isDark ? DIM_TIME : CLOSING_TIME, { opacity: isDark ? DIMMER_OPACITY : 0 })
      .start();
  }

  private showWait(): void {
    this.n_wait.active = true;
  }
}
