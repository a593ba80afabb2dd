/*
 * Holds two complete pass views as pages of one screen and shows one at a time. `start` connects
 * the badges and decides by the game day whether the player gets tabs or just a hint. After that,
 * taps on the tabs go to `pick`, which switches the pages. Each page brings its own component, so
 * this class handles only switching and closing.
 */
import { renewFinishedPasses } from '../../center/actions/passes';
import { defines } from '../../configs';
import { component } from '../../engine';
import { HEADER, label, selectTab, screen, tabs } from '../../ui';
import { bindBadge } from '../host/badge';
import { BaseView } from '../host/baseView';
import { pre_materialPassCheck } from '../heroes/passes/pre_materialPassCheck';
import { pre_passCheck } from './pre_passCheck';

/**
 * Pages have the same numbers as the tabs.
 */
const BATTLE_PAGE = 0;

/** Shows the battle pass. From a certain day on, it also has a tab for the material pass. */
export class ui_passCheck extends BaseView {
  /**
   * The battle page starts active and the material page inactive, so the right page is visible
   * without a call to `pick`.
   */
  static readonly prefab = screen({ name: 'ui_passCheck', title: '通行证' }, [
    { ...pre_passCheck.prefab, name: 'n_passCheck', components: [component(pre_passCheck)] },
    {
      ...pre_materialPassCheck.prefab,
      name: 'n_material',
      active: false,
      components: [component(pre_materialPassCheck)],
    },
    label('lbl_hint', '出行消耗燃料得积分，升级领奖励', { top: HEADER + 34, style: 'heading', size: 28 }),
    tabs(
      'n_tabs',
      [
        ['btn_showGrow1', '战斗通行证'],
        ['btn_showGrow2', '材料通行证'],
      ],
      { top: HEADER + 14, w: 620, badge: true },
    ),
  ]);

  private readonly tabs = this.find('n_tabs').children;

  override onLoad(): void {
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.pick(i)));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    bindBadge(this, this.tabs[0], 'battlePass');
    bindBadge(this, this.tabs[1], 'materialPass');
    // The unlock day itself already counts. Tabs and hint overlap, so only one of them may be
    // active.
    const isChoice = this.gd.mgr_game.curDay >= defines.materialUnLockDay;
    this.find('n_tabs').active = isChoice;
    this.find('lbl_hint').active = !isChoice;
  }

  private pick(page: number): void {
    selectTab(this.tabs, page);
    this.find('n_passCheck').active = page === BATTLE_PAGE;
    this.find('n_material').active = page !== BATTLE_PAGE;
  }

  private btn_close_cb(): void {
    // Renewing on the way out means that this view doesn't replace a finished pass while the
    // player is still looking at it.
    renewFinishedPasses(this.gd);
    this.closeSelf();
  }
}
