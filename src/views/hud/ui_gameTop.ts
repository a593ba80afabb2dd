import { enums, type UiName, type UiWindowType } from '../../configs';
import { env, viewport } from '../../engine';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';
import { controls } from './top/controls';
import { navBar, NavBar } from './top/navBar';
import { topBar } from './top/topBar';

const { gameZIndex, uiWindowType: kind } = enums;

/** What each tab opens; the camp is there already. */
const SCREENS: Partial<Record<UiWindowType, UiName>> = {
  [kind.shop]: 'ui_shop',
  [kind.equip]: 'ui_equip',
  [kind.role]: 'ui_role',
  [kind.map]: 'ui_map',
};

/**
 * The main screen, over the camp and over every fight, for as long as the game runs. It opens the tabs' screens and keeps
 * its bars above them; what else it shows are parts of the folder `top`, each on a node of its own.
 */
export class ui_gameTop extends BaseView {
  static readonly prefab = node('ui_gameTop', {}, [controls, topBar, navBar]);

  private readonly n_windowList = this.find('n_windowList');
  private readonly navBar = this.find('n_windowList', NavBar);

  override onLoad(): void {
    this.on('onSetUiWindow', this.onSetUiWindow);
  }

  override start(): void {
    // Nobody can play the tutorial yet, and the record of somebody within it is thrown away at the next launch.
    if (this.gd.isNewGuide) this.gd.doneAllGuide();
    this.setView();
    this.navBar.listen((window) => this.changeWindow(window));
    this.navBar.pick(this.gd.mgr_game.curUiWindow, true);
    this.setCurTopUi();
  }

  /** How far the camera sees, and where the arrow to the exit runs along the screen's edge. */
  private setView(): void {
    const { mgr_game } = this.gd;
    const edges = [viewport.height / 2, -viewport.height / 2, viewport.width / 2] as const;
    mgr_game.setGameWindow(...edges);
    mgr_game.setGameViewWindow(...edges);
  }

  private changeWindow(window: UiWindowType): void {
    const { mgr_game } = this.gd;
    if (window === mgr_game.curUiWindow) {
      // Its screen may not have come the first time.
      this.openScreen(SCREENS[window]);
      return;
    }
    this.navBar.pick(mgr_game.curUiWindow, false);
    mgr_game.setCurUiWindow(window);
    this.navBar.pick(window, true);
    if (window === kind.camp) this.emit('onShowCamp', true);
  }

  private onSetUiWindow(window: UiWindowType): void {
    const isAway = window === kind.outMap || window === kind.campMonWave;
    if (isAway === this.n_windowList.active) {
      this.n_windowList.active = !isAway;
      this.navBar.pick(isAway ? kind.map : window, !isAway);
    }
    this.setCurTopUi();
  }

  private setCurTopUi(): void {
    const { curUiWindow } = this.gd.mgr_game;
    const screen = SCREENS[curUiWindow];
    if (screen) this.openScreen(screen);
    else if (curUiWindow === kind.camp || curUiWindow === kind.outMap) this.emit('onClearUiWindow');
    else if (curUiWindow !== kind.campMonWave) env.error('设置uiWindow Error:', curUiWindow);
  }

  /** Between the world and the bars. The screen of the tab before closes when this one is there. */
  private openScreen(name?: UiName): void {
    if (!name || this.node.getChildByName(name)) return;
    this.showUI(name, true, null, (screen) => {
      this.node.addChild(screen, gameZIndex.ui_window);
      this.emit('onClearUiWindow');
      this.emit('onShowCamp', false);
    });
  }
}
