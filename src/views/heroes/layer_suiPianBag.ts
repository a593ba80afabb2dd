/*
 * Fills a grid with one cell per entry of the shard bag, plus the two upgrade items if the player
 * has any of them. The cells are created and filled first, then sorted and added to the list, and
 * finally the pop-up is sized to the number of rows.
 */
import { enums } from '../../configs';
import { ScrollView } from '../../engine';
import { CELL, fitPopup, list, node, emptyState, popup } from '../../ui';
import { BaseView } from '../host/baseView';
import type { pre_roleSuiPian } from './cells/pre_roleSuiPian';

const { breakItem, breakUpLevelItem } = enums.topValueType;
const COLUMNS = 5;
const GAP = 44;
const PAD = 14;
/** Minimum and maximum number of visible rows. The list scrolls if there are more. */
const ROWS = { min: 2, max: 4 };
/**
 * Each row counts with its gap, the last one too. Two rows take 2 * `CELL` + 88 + 28, four rows 4
 * * `CELL` + 176 + 28.
 */
const heightOf = (rows: number): number => rows * (CELL + GAP) + 2 * PAD;

/** Shows all hero shards, and the items that upgrades require from level 50 on. */
export class layer_suiPianBag extends BaseView {
  static readonly prefab = popup({ name: 'layer_suiPianBag', w: 688, title: '背包' }, [
    node('n_body', {}, [
      emptyState('n_nothing', '还没有碎片，去招募伙伴吧', { active: false }),
      list('n_scroll', { w: 648, h: heightOf(ROWS.max), columns: COLUMNS, gapY: GAP, pad: PAD }),
    ]),
  ]);

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  override start(): void {
    const { gameTool, netData } = this.gd;
    // Fills the cell before returning it, because the sort below reads `sortNum` from finished
    // cells.
    const createCell = (fill: (cell: pre_roleSuiPian) => void): pre_roleSuiPian => {
      const cell = gameTool.getRoleSuiPianNode().getComponent<pre_roleSuiPian>('pre_roleSuiPian')!;
      fill(cell);
      return cell;
    };
    // Object keys are strings, hence `Number`. The shard entries aren't filtered by amount,
    // whereas the two items need more than 0.
    const cells = [
      ...Object.keys(netData.roleSuiPianBag).map((hero) => createCell((cell) => cell.show(Number(hero)))),
      ...[breakItem, breakUpLevelItem]
        .filter((type) => this.gd.getTopValueNumByType(type) > 0)
        .map((type) => createCell((cell) => cell.initItem(type))),
    ];
    const content = this.find('n_content');
    // Highest `sortNum` first. Cells with equal numbers keep their order, shards before items.
    for (const { node } of cells.sort((a, b) => b.sortNum - a.sortNum)) content.addChild(node);
    this.find('n_nothing').active = !cells.length;
    // 11 cells need 3 rows. An empty bag still gets 2, which leaves space for the hint, and 23
    // cells would need 5 but get 4 and scroll.
    this.fitRows(Math.min(Math.max(Math.ceil(cells.length / COLUMNS), ROWS.min), ROWS.max));
  }

  /**
   * Body, scroll window and view must share one height. `fitPopup` comes last because it works
   * with the body's new height.
   */
  private fitRows(rows: number): void {
    const { node: window, view } = this.find('n_scroll', ScrollView);
    const height = heightOf(rows);
    for (const part of [this.find('n_body'), window, view]) part.height = height;
    window.y = height / 2;
    fitPopup(this.node, this.find('n_body'));
  }
}
