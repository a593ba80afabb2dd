/*
 * Shows the daily and the weekly tasks in one pop-up with two tabs. Both pages share a single
 * chest bar and a single task list, so openPage changes tabs by giving these the other page's id
 * and replacing the title. The game is paused on load and resumed on close. Badges come from flags
 * on `mgr_game` and are redrawn independently of the open page.
 */
import { Label } from '../../engine';
import { selectTab, popup, tabs } from '../../ui';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { TaskChests, taskChests } from './taskChests';
import { TaskList, taskList } from './taskList';

/**
 * The order matters: a page's index is also its tab's index, and showBadges relies on daily being
 * 0 and weekly being 1.
 */
const PAGES = [
  { id: 'daily', tab: 'btn_daily', title: '日常' },
  { id: 'weekly', tab: 'btn_weekly', title: '周常' },
] as const;

/** Shows daily and weekly tasks. Tasks award points, and the points open chests. */
export class layer_achievement extends BaseView {
  static readonly prefab = popup({ name: 'layer_achievement', w: 672, title: PAGES[0].title }, [
    tabs(
      'n_tabs',
      PAGES.map(({ tab, title }) => [tab, title]),
      { w: 616, badge: true },
    ),
    taskChests('n_chests', 'daily'),
    taskList('n_tasks', { h: 610 }),
  ]);

  private readonly tabs = PAGES.map(({ tab }) => this.find(tab));

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    this.on('onUpdateAllDaliyRed', this.showBadges);
    this.on('onUpdateAllCanGetDayTaskReward_cb', this.showBadges);
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.openPage(i)));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    // Opening page 0 also fills the chests and the list, which have no tasks to show until their
    // `show` is called.
    this.openPage(0);
    this.showBadges();
  }

  private openPage(page: number): void {
    const { id, title } = PAGES[page];
    this.find('lbl_title', Label).text = title;
    selectTab(this.tabs, page);
    this.find('n_chests', TaskChests).show(id);
    this.find('n_tasks', TaskList).show(id);
  }

  private showBadges(): void {
    const { isDayRed, isWeekRed } = this.gd.mgr_game;
    showButtonBadge(this.tabs[0], isDayRed);
    showButtonBadge(this.tabs[1], isWeekRed);
  }

  private btn_close_cb(): void {
    this.gd.mgr_game.resumeGame();
    this.closeSelf();
  }
}
