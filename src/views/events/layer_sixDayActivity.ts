import { newcomerDay, type SixDay } from '../../center/events/taskLists';
import { DAY } from '../../center/record';
import { Label, type NodeSpec } from '../../engine';
import { countdown, image, label, selectTab, popup, tabs } from '../../ui';
import { BaseView } from '../host/baseView';
import { startCountdown } from '../host/countdown';
import { showButtonBadge } from '../hud/top/badges';
import { TaskChests, taskChests } from './taskChests';
import { TaskList, taskList } from './taskList';

const DAYS: readonly SixDay[] = [1, 2, 3, 4, 5, 6];

const dayTabs = (): NodeSpec => {
  const all = tabs(
    'n_days',
    DAYS.map((day) => [`btn_day${day}`, `${day}天`]),
    { w: 616, badge: true },
  );
  const lock = image('n_lock', 'lock', { x: 35, y: 14, w: 22, h: 22, active: false });
  return { ...all, children: all.children!.map((tab) => ({ ...tab, children: [...tab.children!, lock] })) };
};

/** Formats the remaining time, such as "结束时间: 5天3:7:9". */
function timeLeft(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000);
  const [days, hours, minutes] = [86_400, 3600, 60].map((unit) => Math.floor(seconds / unit));
  return `结束时间: ${days}天${hours % 24}:${minutes % 60}:${seconds % 60}`;
}

/**
 * An event for a new player's first six days. Each day has its own tasks, which award points. The points open chests,
 * and the last reward is a weapon.
 */
export class layer_sixDayActivity extends BaseView {
  static readonly prefab = popup({ name: 'layer_sixDayActivity', w: 672, title: '新人活动', gap: 14 }, [
    [label('lbl_intro', '完成任务,获得武器', { w: 300, h: 42 }), countdown('lbl_time', '', { w: 300 })],
    taskChests('n_chests', 'sixDays'),
    dayTabs(),
    taskList('n_tasks', { h: 566 }),
  ]);

  private readonly tabs = DAYS.map((day) => this.find(`btn_day${day}`));
  private day: SixDay = 1;

  override onLoad(): void {
    this.on('onUpdateAllDaliyRed', this.showDays);
    this.on('onUpdateDayTime', this.showDays);
    this.on('onUpdateAllCanGetSixDayTaskReward_cb', this.showDays);
    DAYS.forEach((day, i) => this.bindBtn(this.tabs[i], () => this.btn_day_cb(day)));
    this.addCloseBtn(this.find('btn_close'));
  }

  override start(): void {
    const { gd } = this;
    gd.gameTool.isHaveRed_task();
    this.find('n_chests', TaskChests).show('sixDays');
    this.openDay(this.firstToClaim);
    startCountdown(this.find('lbl_time', Label), () => {
      const end = gd.mgr_tool.getZeroTimInDay(gd.netData.sixDayStartTime) + DAYS.length * DAY;
      return timeLeft(Math.max(end - gd.serverTime, 0));
    });
  }

  /** The first day with an unclaimed reward, or the current day if there is none. */
  private get firstToClaim(): SixDay {
    const [claimable] = this.gd.mgr_game.sixDayRed;
    return DAYS[claimable ?? Math.max(1, Math.min(newcomerDay(this.gd), DAYS.length)) - 1];
  }

  private btn_day_cb(day: SixDay): void {
    if (day > newcomerDay(this.gd)) this.showTip('天数未解锁');
    else if (day !== this.day) this.openDay(day);
  }

  private openDay(day: SixDay): void {
    this.day = day;
    selectTab(this.tabs, day - 1);
    this.showDays();
    this.find('n_tasks', TaskList).show(`newcomerDay${day}`);
  }

  /** Locks future days, and shows badges on days with unclaimed rewards. */
  private showDays(): void {
    this.tabs.forEach((tab, i) => {
      tab.getChildByName('n_lock')!.active = i >= newcomerDay(this.gd);
      showButtonBadge(tab, this.gd.mgr_game.sixDayRed.includes(i));
    });
  }
}
