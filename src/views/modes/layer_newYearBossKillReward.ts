/*
 * Shows one row per boss with its rewards and a claim button, and lets the player switch between
 * event days. The rows and rewards are built once, because only the claim states differ between
 * the tabs. `start` first draws the states that are known locally, then asks for the bosses and
 * draws again once the number of open days has arrived. Switching tabs and claiming lead back to
 * the same redraw.
 */
import { claimKillReward, killRewards, killRewardState, fetchBosses } from '../../center/sorties/springTrial';
import { parseReward } from '../../center/gameTool/rewards';
import { defines } from '../../configs';
import { component, instantiate, Label, Layout, type NodeSpec } from '../../engine';
import { button, card, CELL, label, node, selectTab, popup, setButtonTone, setButtonText, tabs } from '../../ui';
import { BaseView } from '../host/baseView';
import { showBadge } from '../hud/top/badges';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { pre_rewardInfo } from '../rewards/pre_rewardInfo';

/**
 * Days count from 0 in the code and from 1 on the tabs, so day 0 is labelled 第1天.
 */
const DAYS = Array.from({ length: defines.newYearBossTestDayNum }, (_, i) => i);
/**
 * The position in this list, not the monster id, identifies a boss in node names, reward states
 * and claims. The id serves only to look up the name.
 */
const BOSSES = defines.newYearbossTestIdList;
const ROW_SIZE = { w: 500, h: 150 };
const REWARD_SCALE = 0.8;
/**
 * These numbers have to match what `killRewardState` returns.
 */
const [NOT_YET, READY, CLAIMED] = [0, 1, 2];

const bossRow = (i: number): NodeSpec =>
  card(`n_boss${i}`, ROW_SIZE, [
    label('lab_name', '', { x: -228, y: 50, align: 'left', w: 440 }),
    node(
      'n_reward',
      { x: -122, y: -20, h: CELL * REWARD_SCALE },
      [],
      [component(Layout, { type: 'row', spacingX: -16 })],
    ),
    button('btn_get', '领取', { size: 'small', tone: 'green', x: 154, y: -20, w: 150 }),
  ]);

/** Rewards for the bosses of the spring trial, which all players kill together. Each day has its own tab. */
export class layer_newYearBossKillReward extends BaseView {
  /**
   * Tabs and rows share a height meant for five rows and four gaps: 5 * 150 + 4 * 12 = 798. It
   * doesn't follow the length of `BOSSES`.
   */
  static readonly prefab = popup({ name: 'layer_newYearBossKillReward', w: 688, title: '击杀奖励' }, [
    [
      tabs(
        'n_days',
        DAYS.map((day) => [`btn_day${day}`, `第${day + 1}天`] as const),
        { vertical: true, w: 118, h: 5 * ROW_SIZE.h + 4 * 12, badge: true },
      ),
      node(
        'n_bosses',
        { w: ROW_SIZE.w, h: 5 * ROW_SIZE.h + 4 * 12 },
        BOSSES.map((_, i) => bossRow(i)),
        [component(Layout, { type: 'column', spacingY: 12 })],
      ),
    ],
  ]);

  private readonly tabs = DAYS.map((day) => this.find(`btn_day${day}`));
  private day = 0;
  /** Number of event days that have begun. */
  private openDays = 0;

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onUpdateNianKillRewardDayBtnRed', this.showBadges);
    this.addCloseBtn(this.find('btn_close'));
    this.tabs.forEach((tab, day) => this.bindBtn(tab, () => this.btn_change_cb(day)));
    // Every row has a node called `btn_get`, so the search has to start at the row of the boss.
    BOSSES.forEach((_, boss) => this.bindBtn(this.find(`n_boss${boss}`).findDeep('btn_get')!, () => this.claim(boss)));
  }

  override start(): void {
    const { gd } = this;
    const names = gd.mgr_table.getT_monConfig();
    killRewards(gd).forEach((rewards, boss) => {
      const n_boss = this.find(`n_boss${boss}`);
      n_boss.findDeep('lab_name')!.getComponent(Label)!.text = `${names[BOSSES[boss]].name}奖励`;
      for (const reward of rewards) {
        const cell = instantiate(pre_rewardInfo.prefab, pre_rewardInfo);
        cell.scale = REWARD_SCALE;
        n_boss.findDeep('n_reward')!.addChild(cell);
        cell.getComponent(pre_rewardInfo)!.show(parseReward(reward), false);
      }
    });
    this.showStates();
    // The returned value isn't used. The badges are drawn only by `showBadges`, which runs on its
    // event and was registered in `onLoad`.
    gd.gameTool.isHaveNewYearBossKillRewardRed();
    fetchBosses(gd, (status) => {
      // The answer may come after the popup has closed. Without a status, `openDays` stays 0, so
      // the first day remains shown and every tab refuses to switch.
      if (!this.valid || !status) return;
      this.openDays = status.days;
      this.showStates();
    });
  }

  private showBadges(): void {
    const { newYearBossKillRedDay: waiting } = this.gd.mgr_game;
    this.tabs.forEach((tab, day) => showBadge(tab.getChildByName('img_hongdian')!, waiting.includes(day)));
  }

  private showStates(): void {
    BOSSES.forEach((_, boss) => {
      const state = killRewardState(this.gd, this.day, boss);
      const btn_get = this.find(`n_boss${boss}`).findDeep('btn_get')!;
      setButtonText(btn_get, state === CLAIMED ? '已领取' : '领取');
      if (state === NOT_YET) setButtonTone(btn_get, 'grey');
      // Only a reward that is ready can be tapped, which blocks both early and repeated claims.
      this.setBtnCanClick(btn_get, state === READY, false);
    });
  }

  private btn_change_cb(day: number): void {
    // Compares an index with a count: with 3 open days, tabs 0 to 2 pass and tab 3 is refused. A
    // refused tap leaves the selected tab and its rows unchanged.
    if (day >= this.openDays) {
      this.showTip('天数未解锁');
      return;
    }
    this.day = day;
    selectTab(this.tabs, day);
    this.showStates();
  }

  private claim(boss: number): void {
    // The day is fixed when the player taps, but the redraw uses the tab that is selected when the
    // callback runs. It is skipped if the popup has closed by then.
    claimKillReward(this.gd, this.day, boss, () => this.valid && this.showStates());
  }
}
