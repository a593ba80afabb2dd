import { parseItem, parseReward } from '../../center/gameTool/rewards';
import { enums } from '../../configs';
import { component, instantiate, Label, Layout, viewport, type Node } from '../../engine';
import type { CommonGetDt, RewardTip } from '../../libs/payloads';
import { CELL, COLOR, image, label, node, sprite, slideIn } from '../../ui';
import { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from './pre_commonGet';
import { tipPosition } from './tipPosition';

/**
 * Scale of the cells, large enough for their counts to be easy to read. If there are more than `MAX_LARGE_CELLS` cells,
 * `SMALLER_SCALE` is used instead.
 */
const SMALL_SCALE = 0.85;
const MAX_LARGE_CELLS = 6;
const SMALLER_SCALE = 0.7;
const PADDING = 24;
const WIDTH = 380;

/** A tooltip that describes a reward or lists the contents of a chest. The next tap closes it. */
export class pre_rewardShow extends BaseView {
  static readonly prefab = node('pre_rewardShow', {}, [
    // Large enough to cover the whole screen, wherever the tooltip opens.
    node('btn_close', { w: 1600, h: 3600 }),
    node(
      'n_panel',
      { w: WIDTH, h: 80, y: 14, anchorY: 0, color: COLOR.card },
      [
        node('n_list', { active: false }, [], [component(Layout, { type: 'row' })]),
        label('lab_desc', '', { w: WIDTH - 2 * PADDING, wrap: true, color: COLOR.strong }),
      ],
      [sprite('card'), component(Layout, { type: 'column', top: 18, bottom: 24 })],
    ),
    image('img_tail', 'tail', { y: 9, color: COLOR.card }),
  ]);

  private readonly n_panel = this.find('n_panel');
  private readonly n_list = this.find('n_list');
  private readonly lab_desc = this.find('lab_desc', Label);
  private readonly cells: pre_commonGet[] = [];

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.close_cb, undefined, { noScale: true });
  }

  /** Describes one reward. */
  initShowRwardDesc(cType: number, cId: number): void {
    this.lab_desc.text = this.gd.gameTool.getRewardIntro(cType, cId);
    this.keepInside();
  }

  /**
   * Lists the contents of a chest. In mode 1, the contents are items, such as "5_100". In mode 2, they are rewards of
   * any type, such as "7_5_100".
   */
  show(contents: readonly string[], mode: 1 | 2 = 1): void {
    this.showRewards(contents.map(mode === 1 ? parseItem : parseReward));
  }

  /** Currently unused. */
  initShowReward(cType: number, cId: number, cNum: number): void {
    this.showRewards([{ cType, cId, cNum }]);
  }

  showRewards(rewards: readonly CommonGetDt[]): void {
    this.n_list.active = true;
    this.lab_desc.node.active = false;
    const scale = rewards.length > MAX_LARGE_CELLS ? SMALLER_SCALE : SMALL_SCALE;
    // A scaled cell still takes up the space of a full one.
    const shrinkage = CELL * (1 - scale);
    const gap = 10 - shrinkage;
    this.n_list.height = CELL - shrinkage;
    this.n_list.getComponent(Layout)!.set({ spacingX: gap });
    for (const reward of rewards) {
      const cell = this.gd.mgr_pool.createN_commonGet();
      const view = cell.getComponent(pre_commonGet)!;
      view.setScale(scale);
      this.n_list.addChild(cell);
      view.show(reward, cellMode.plain);
      this.cells.push(view);
    }
    this.n_panel.width = rewards.length * (CELL + gap) - gap - shrinkage + 2 * PADDING;
    this.keepInside();
  }

  /** Keeps the panel on the screen, while the tail still points at the target. */
  private keepInside(): void {
    const { node: tip, n_panel } = this;
    const overflow = Math.max(0, Math.abs(tip.x) + n_panel.width / 2 - viewport.width / 2);
    n_panel.x = tip.x < 0 ? overflow : -overflow;
  }

  private close_cb(): void {
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
    this.node.destroy();
  }
}

/** Opens an empty tooltip on a screen, above a point in the world. */
export function openTip(screen: Node, at: RewardTip[0]): pre_rewardShow {
  const tip = instantiate(pre_rewardShow.prefab, pre_rewardShow);
  const { x, y } = screen.toLocal(at.x, at.y);
  tip.setPosition(x, y);
  screen.addChild(tip);
  slideIn([tip], tip);
  return tip.getComponent(pre_rewardShow)!;
}

/**
 * Opens the description of a tapped reward if it has one: `this.on('showGiftRewardDesc', (tip) => openRewardTip(this,
 * tip))`. If `ownScreen` is set, only cells that name this screen get a description.
 */
export function openRewardTip(view: BaseView, [at, cType, cId, targetScreen]: RewardTip, ownScreen?: string): void {
  if (ownScreen !== undefined && targetScreen !== ownScreen) return;
  if (view.gd.gameTool.getRewardIntro(cType, cId)) openTip(view.node, at).initShowRwardDesc(cType, cId);
}

/** Makes a tap on a price or counter open a tooltip that describes the item and where to get more of it. */
export function bindItemTip(view: BaseView, target: Node, item: () => number): void {
  view.bindBtn(target, () => openRewardTip(view, [tipPosition(target), enums.commonType.item, item()]));
}
