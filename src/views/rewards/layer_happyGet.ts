/*
 * Lays out the results of a draw as a grid of pooled cells and holds the game paused while the
 * player reads them. Loading pauses the game and `show` sizes the panel and fills the list. From
 * then on each scroll event moves the lights and hides distant cells through one handler. The
 * continue button resumes the game and closes the cells before the layer itself.
 */
import { component, Node, ScrollView } from '../../engine';
import type { DrawRevealEntry } from '../../libs/payloads';
import { button, CELL, image, list, node, OpeningAnimation, ribbon, dimmer } from '../../ui';
import { BaseView } from '../host/baseView';
import { cullCells } from './cullCells';
import { pre_happyGetEquip } from './pre_happyGetEquip';

const COLUMNS = 5;
const GAP = { x: 14, y: 72 };
const PAD = 54;
/** Number of rows that fit on the panel. If there are more, the list scrolls. */
const ROWS = 4;
const heightOf = (rows: number): number => 2 * PAD + rows * (CELL + GAP.y) - GAP.y + 20;

/** Lists all results of a draw from a crate, after they have been shown one by one or skipped. */
export class layer_happyGet extends BaseView {
  static readonly prefab = node(
    'layer_happyGet',
    {},
    [
      dimmer('n_bg', 120),
      image('img_panel', 'panel_plain', { w: 704, h: 400 }),
      list('n_scroll', {
        w: COLUMNS * (CELL + GAP.x) + 38,
        h: 400,
        columns: COLUMNS,
        gap: GAP.x,
        gapY: GAP.y,
        pad: PAD,
        content: 'n_getDtListContent',
      }),
      ribbon('img_title', '购买成功，获得:', { w: 500 }),
      button('btn_continue', '点击继续', { size: 'large' }),
    ],
    [component(OpeningAnimation, { isPanel: true, fixed: ['n_bg'] })],
  );

  override readonly guardsTapsLongerAfterClosing = true;
  private readonly scroll = this.find('n_scroll', ScrollView);
  /** Layer behind all cells that holds their lights. */
  private readonly lights = new Node('n_lights');

  override onLoad(): void {
    this.gd.mgr_game.pauseGame();
    // The lights lie in the view, not in the scrolled content, so `scrolled` has to move them
    // along with the cells.
    this.scroll.view.addChild(this.lights, -1);
    this.scroll.node.on('scrolling', this.scrolled, this);
    this.bindBtn(this.find('btn_continue'), this.btn_continue_cb);
  }

  show(entries: readonly DrawRevealEntry[]): void {
    // Twelve entries give 3 rows, 23 would need 5 but are held at 4, and an empty draw still gets
    // 1.
    this.fitRows(Math.min(Math.max(Math.ceil(entries.length / COLUMNS), 1), ROWS));
    for (const { eType, eID, eUID: count } of entries) {
      const cell = this.gd.mgr_pool.createN_happyGetEquip();
      this.scroll.content.addChild(cell);
      const view = cell.getComponent(pre_happyGetEquip)!;
      view.show(eType, eID, false, count);
      view.setShineParent(this.lights);
    }
  }

  private fitRows(rows: number): void {
    const { node: window, view } = this.scroll;
    const height = (window.height = view.height = heightOf(rows));
    window.y = height / 2 - 10;
    this.find('img_panel').height = height + 60;
    this.find('img_title').y = height / 2 + 30;
    this.find('btn_continue').y = -height / 2 - 110;
  }

  override start(): void {
    // No scroll event has come yet, so this first call hides the rows that start below the window.
    this.scrolled();
  }

  private scrolled(): void {
    this.lights.y = this.scroll.offset;
    cullCells(this.scroll, this.scroll.content.children);
  }

  private btn_continue_cb(): void {
    this.gd.mgr_game.resumeGame();
    // Iterates over a reversed copy, so a cell that leaves the list on closing can't make the loop
    // skip another.
    for (const cell of [...this.scroll.content.children].reverse()) cell.getComponent(pre_happyGetEquip)!.closeMySelf();
    this.closeSelf();
  }
}
