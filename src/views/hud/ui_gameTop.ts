import { markNewsRead } from '../../center/actions/profile';
import { uploadNewcomerTeam } from '../../center/actions/duels';
import { succeeded } from '../../center/hub/account';
import { enums, type GuideStep, type ScreenWithoutArgs, type UiWindowType } from '../../configs';
import { component, director, env, viewport } from '../../engine';
import { callResult } from '../../libs/network/http';
import { HUD, node, slideIn, sprite } from '../../ui';
import { BaseView } from '../host/baseView';
import { ui_gameTopEffect } from './boss/topEffect';
import { IdleIncome } from './day/idleIncome';
import { fightButtons } from './top/fightButtons';
import { BattleInfo, battleInfo } from './top/battleInfo';
import { resumeCountdown } from './top/resumeCountdown';
import { controls } from './top/controls';
import { doorFade } from './top/doorFade';
import { navBar, NavBar } from './top/navBar';
import { lowHealthVignette } from './top/lowHealthVignette';
import { zombieArrows } from './top/zombieArrows';
import { sidePanels, SidePanels } from './top/sidePanels';
import { taskBar, TaskBar } from './top/taskBar';
import { topBar } from './top/topBar';

const { gameZIndex, guide, uiWindowType: windowType } = enums;

/** The screen of each tab. The camp tab has none. */
const SCREENS: Partial<Record<UiWindowType, ScreenWithoutArgs>> = {
  [windowType.shop]: 'ui_shop',
  [windowType.equip]: 'ui_equip',
  [windowType.role]: 'ui_role',
  [windowType.map]: 'ui_map',
};

/** If the ladder service takes longer than this many seconds to answer after a duel, the arena isn't opened. */
const LADDER_TIMEOUT = 3;

const round = (n: number): number => Math.round(n * 100) / 100;

/** Darkens the world behind the upper bar, so that the numbers on the bar stay readable in front of signs and roofs. */
const shadow = node(
  'n_shadow',
  { left: 0, right: 0, top: 0, w: 720, h: 190, scaleY: -1, color: 0x10161c, opacity: 220 },
  [],
  [sprite('fade')],
);

/**
 * The main screen. It stays open for as long as the game runs, both in the camp and in fights. It opens the screens of
 * the tabs and keeps its bars above them. Most of its other parts are in the folder `top`, and each has its own node.
 */
export class ui_gameTop extends BaseView {
  static readonly prefab = node(
    'ui_gameTop',
    {},
    [
      doorFade,
      shadow,
      lowHealthVignette,
      zombieArrows,
      battleInfo,
      controls,
      fightButtons,
      sidePanels,
      taskBar,
      topBar,
      navBar,
      resumeCountdown,
    ],
    [component(ui_gameTopEffect), component(IdleIncome)],
  );

  private readonly n_uiTop = this.find('n_uiTop');
  private readonly n_windowList = this.find('n_windowList');
  private readonly navBar = this.find('n_windowList', NavBar);
  private readonly sides = this.find('n_sides', SidePanels);
  private readonly task = this.find('n_task', TaskBar);
  private readonly battle = this.find('n_battle', BattleInfo);
  /** Screen size for which the view was last updated. */
  private readonly screenSize = { width: 0, height: 0 };

  override onLoad(): void {
    this.on('onSetUiWindow', this.onSetUiWindow);
    this.on('openMainTab', this.changeWindow);
    this.on('onInGuide', this.onInGuide);
    this.on('showUiMap', this.showUiMap);
    this.on('goPVPlayer', () => {
      this.gd.gameTool.initPvPDate();
      this.backToArena('ui_pvp', (done) => this.gd.upNextGroupPvPDt(done));
    });
    this.on('goNewPVPlayer', () => this.backToArena('ui_newPlayerPvp', (done) => uploadNewcomerTeam(this.gd, done)));
  }

  override start(): void {
    const { gd } = this;
    this.updateView();
    this.showUpdateNotice();
    this.countLogin();
    gd.open('ui_bossHpList').onOpen((bars) => this.node.addChild(bars.node, gameZIndex.ui_bossHp));
    this.navBar.listen((window) => this.changeWindow(window));
    this.navBar.setTabOpen(gd.mgr_game.curUiWindow, true);
    this.setCurTopUi();
    this.checkBadges();
  }

  private countLogin(): void {
    this.gd.countLogin();
  }

  /** Updates all badges at the start of the game. After that, each change updates only the badges that it affects. */
  private checkBadges(): void {
    const { gameTool } = this.gd;
    gameTool.isHaveRoleCanUpStar();
    gameTool.changeMinLevelRole();
    gameTool.isHaveRoleCanbreak();
    gameTool.isHaveRed_monthCard();
    gameTool.checkAllEventBadges();
    gameTool.isHaveRed_task();
    gameTool.isHaveGrowthFundRed_point();
    gameTool.isHaveDiscountRed_point();
    gameTool.isHaveThreeDayGiftRed();
    gameTool.isHaveSnakeGiftRed();
    gameTool.isHaveDailyDealGiftRed();
    gameTool.isHaveRoleTitleRed();
    gameTool.isHaveMaterialPassRed();
    gameTool.updateEquipCrystalTypeNum();
    for (const window of [windowType.equip, windowType.camp, windowType.role]) this.emit('onUpdateRedPoint', window);
  }

  /** Shows news from the operator once, but not to new players. */
  private showUpdateNotice(): void {
    const { gd } = this;
    if (!gd.ad.hasServices) return;
    gd.vornGetNewNotice_req((answer) => {
      const notice = succeeded(answer) ? answer.data : null;
      if (!notice?.id || notice.id === gd.netData.updateNoticeVersion || gd.netData.isNew) return;
      gd.open('layer_updateNotice', notice.content.replaceAll('x', '\n')).onOpen(() => markNewsRead(gd, notice.id));
    });
  }

  /** Updates the view if the window size has changed. */
  override lateUpdate(): void {
    const { width, height } = viewport;
    if (width === this.screenSize.width && height === this.screenSize.height) return;
    Object.assign(this.screenSize, { width, height });
    this.updateView();
  }

  /** Sets the visible area of the camera, and the edge along which the arrow to the exit moves. */
  private updateView(): void {
    const { mgr_game } = this.gd;
    const half = this.battle.n_doorDir.height / 2;
    const { y, height } = this.n_uiTop;
    const [right, top] = [viewport.width / 2, viewport.height / 2];
    mgr_game.setGameWindow(round(y - height / 2 - half), round(half - top), round(right - half));
    // The bars are transparent, so the visible area extends behind them.
    mgr_game.setGameViewWindow(top, -top, right);
    mgr_game.campUiTopY = round(y - height / 2);
    mgr_game.campUiBottomY = round(this.n_windowList.y + this.n_windowList.height / 2);
    this.sides.updatePosition();
  }

  private changeWindow(window: UiWindowType): void {
    const { mgr_game } = this.gd;
    const screen = SCREENS[window];
    if (window === mgr_game.curUiWindow) {
      // Try again, because the screen may have failed to load the first time.
      this.openScreen(screen);
      return;
    }
    this.navBar.setTabOpen(mgr_game.curUiWindow, false);
    mgr_game.setCurUiWindow(window);
    this.navBar.setTabOpen(window, true);
    if (window === windowType.camp) this.emit('onShowCamp', true);
  }

  private onSetUiWindow(window: UiWindowType): void {
    const isInBattle = window === windowType.outMap || window === windowType.campMonWave;
    if (isInBattle === this.n_windowList.active) {
      this.n_windowList.active = !isInBattle;
      if (!isInBattle) slideIn([this.n_windowList, this.task.node], this.n_windowList, { x: 0, y: -HUD.bottom });
      this.navBar.setTabOpen(isInBattle ? windowType.map : window, !isInBattle);
    }
    this.setCurTopUi();
  }

  /** Shows the parts of the current window: its screen, the task bar and the side buttons. */
  private setCurTopUi(): void {
    const { curUiWindow } = this.gd.mgr_game;
    const screen = SCREENS[curUiWindow];
    const isCamp = curUiWindow === windowType.camp;
    if (screen) this.openScreen(screen);
    else if (isCamp || curUiWindow === windowType.outMap) this.emit('onClearUiWindow');
    else if (curUiWindow !== windowType.campMonWave) {
      env.error('设置uiWindow Error:', curUiWindow);
      return;
    }
    this.task.show(isCamp);
    // Kills count towards tasks, so the task badges are checked when the player returns to the camp.
    if (isCamp) this.gd.gameTool.isHaveRed_task();
    if (isCamp !== this.sides.isShown && this.gd.isDoneAllGuide()) {
      this.sides.show(isCamp);
      this.sides.refresh();
    }
    if (curUiWindow !== windowType.outMap) this.battle.clear();
  }

  /** Hides the side buttons during the tutorial. */
  private onInGuide(step: GuideStep): void {
    this.sides.show(false);
    if (step === guide.game2) this.storeTabPositions();
  }

  private storeTabPositions(): void {
    const { guideMaskPos } = this.gd.mgr_game;
    guideMaskPos[guide.game5] = this.navBar.tab(windowType.equip)!.toWorld(0, 0);
    guideMaskPos[guide.game8] = this.navBar.tab(windowType.map)!.toWorld(0, 0);
  }

  /**
   * Called after a duel. Queries the ladder service, then opens the arena, unless the player has left the camp in the
   * meantime.
   */
  private backToArena(arena: 'ui_pvp' | 'ui_newPlayerPvp', ask: (done: (result?: number) => void) => void): void {
    const { gd } = this;
    const deadline = director.time + LADDER_TIMEOUT;
    const closeResult = (): void => gd.emit('onBackFromDuel');
    ask((result) => {
      if (!this.valid) return;
      const isInCamp = gd.mgr_game.curUiWindow === windowType.camp && director.time <= deadline;
      if (isInCamp && result !== callResult.noAnswer) {
        gd.open(arena).onOpen(closeResult);
        return;
      }
      closeResult();
      if (isInCamp) this.showTip(enums.tipStr.checkNetwork);
    });
  }

  /** Called when the player leaves the arena. Returns to the map, because the arena was opened from there. */
  private showUiMap(): void {
    this.navBar.setTabOpen(this.gd.mgr_game.curUiWindow, false);
    this.gd.mgr_game.curUiWindow = windowType.map;
    this.navBar.setTabOpen(windowType.map, true);
    this.n_windowList.active = true;
    this.openScreen('ui_map');
  }

  /** Opens a tab's screen between the world and the bars. The previous screen closes when the new one has loaded. */
  private openScreen(name?: ScreenWithoutArgs): void {
    if (!name || this.node.getChildByName(name)) return;
    this.gd.open(name).onOpen(({ node: screen }) => {
      // The player may have opened another window in the meantime.
      if (SCREENS[this.gd.mgr_game.curUiWindow] !== name) {
        screen.destroy();
        return;
      }
      this.node.addChild(screen, gameZIndex.ui_window);
      this.emit('onClearUiWindow');
      this.emit('onShowCamp', false);
    });
  }
}
