import { startRun } from '../../center/sorties/start';
import type { RunRefusal } from '../../center/sorties/cost';
import { enums, type GameMode } from '../../configs';
import { instantiate, Layout, ScrollView, type NodeSpec } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { CELL, image, list, refreshLayout } from '../../ui';
import { BaseView } from '../host/baseView';
import type { pre_monShow } from '../hud/sortie/pre_monShow';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { pre_rewardInfo } from '../rewards/pre_rewardInfo';
import { showFailure } from '../shop/showFailure';

const WIDTH = 616;
/** Indicates that the list can be scrolled further. */
const MORE_ARROW = image('img_more', 'arrow', { x: WIDTH + 12, w: 24, h: 24, color: 0xf59a23, active: false });
const NOTE_HEIGHT = 30;

/** Returns a row that lists the zombies of a level. */
export const monsterList = (): NodeSpec =>
  list('n_monsters', { x: WIDTH / 2, w: WIDTH, h: 164, horizontal: true, gap: 8, pad: 0, children: [MORE_ARROW] });
/** Returns a row that lists the rewards of a level. `hasNotes` leaves room for a note below each reward. */
export const rewardList = (name: string, hasNotes = false): NodeSpec =>
  list(name, {
    x: WIDTH / 2,
    w: WIDTH,
    h: CELL + (hasNotes ? NOTE_HEIGHT + 8 : 0),
    horizontal: true,
    gap: 8,
    pad: 0,
    children: [MORE_ARROW],
  });

/** Explains why a run or a sweep was refused. If fuel is missing, lets the player buy some instead. */
export function offerFuelOrShowFailure(view: BaseView, result: { ok: true } | RunRefusal): void {
  if (result.ok) return;
  if (result.needsOil) view.gd.open('layer_addRes', enums.topValueType.oil);
  else showFailure(view, result);
}

/** Base class of the screens that describe and start a level. */
export abstract class LevelView extends BaseView {
  /**
   * Lets the player close the screen and tap a reward for its description. The screen also closes when a run starts.
   */
  protected bindEvents(): void {
    this.on('onCloseChallengeUi', this.closeSelf);
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.bindBtn(this.find('btn_close'), this.leave);
  }
  protected leave(): void {
    this.closeSelf();
  }

  protected goOut(mode: GameMode, level?: number): void {
    offerFuelOrShowFailure(this, startRun(this.gd, mode, level));
  }

  protected showMonsters(monsters: readonly number[], levelOf: (quality: number) => number): void {
    const { gameTool, mgr_table } = this.gd;
    const content = this.find('n_monsters').findDeep('n_content')!;
    for (const monster of monsters) {
      const cell = gameTool.getMonShowNode();
      content.addChild(cell);
      const { quality } = mgr_table.getT_monConfig()[monster];
      cell.getComponent<pre_monShow>('pre_monShow')!.show(monster, levelOf(quality));
    }
    this.centerCells('n_monsters');
  }

  protected showRewards(
    name: string,
    rewards: readonly CommonGetDt[],
    { isGot = false, noteOf = () => '' }: { isGot?: boolean; noteOf?: (i: number) => string } = {},
  ): void {
    const content = this.find(name).findDeep('n_content')!;
    rewards.forEach((reward, i) => {
      const cell = instantiate(pre_rewardInfo.prefab, pre_rewardInfo);
      content.addChild(cell);
      const note = noteOf(i);
      if (note) cell.y = NOTE_HEIGHT / 2;
      cell.getComponent(pre_rewardInfo)!.show(reward, isGot, note);
    });
    this.centerCells(name);
  }

  /** Centres the cells if they all fit. Otherwise, an arrow shows that the list can be scrolled. */
  private centerCells(name: string): void {
    const content = this.find(name).findDeep('n_content')!;
    const layout = content.getComponent(Layout)!;
    layout.set({ left: 0 });
    refreshLayout(content);
    layout.set({ left: Math.max(0, (WIDTH - content.width) / 2) });
    const scroll = this.find(name, ScrollView);
    const more = scroll.node.getChildByName('img_more')!;
    const updateArrow = (): void => void (more.active = scroll.offset < scroll.maxOffset - 1);
    scroll.node.on('scrolling', updateArrow);
    updateArrow();
  }
}
