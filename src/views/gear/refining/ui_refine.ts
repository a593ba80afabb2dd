/*
 * Shows the player's refining items, the totals of four basic stats, and a grid with a cell for
 * each entry of `refineInfo`. `start` creates the cells, and `refresh` redraws them together with
 * the counts and totals. A tap on a cell opens `layer_refineDetails` for its stat. When that
 * pop-up closes, it emits `upDateRefineInfo_ui`, which brings control back to `refresh`; a change
 * in purchases does the same.
 */
import { enums } from '../../../configs';
import { instantiate, Label } from '../../../engine';
import { getBigNumString } from '../../../libs/tool/values';
import { button, card, footer, HEADER, label, list, pill, roundButton, row, screen } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { statLabelName, statCell, STATS } from '../shared/stats';
import { pre_refine, REFINE_CELL } from './pre_refine';

const { topValueType: item } = enums;
/**
 * Depends on the order of `STATS`: its first four entries get a cell in the prefab and a total in
 * `refresh`.
 */
const BASE_STATS = STATS.slice(0, 4);
const FOOTER_HEIGHT = 124;

/** Lists the ten bonuses that the player can refine. Each raises a basic stat of every hero. */
export class ui_refine extends BaseView {
  /**
   * The four totals are spread evenly around the centre: (i - 1.5) * 174 gives -261, -87, 87 and
   * 261.
   */
  static readonly prefab = screen({ name: 'ui_refine', title: '淬炼' }, [
    row(
      'n_items',
      [
        pill('lbl_refineItem', `img/item/img_item_${item.refineItem}`, { w: 190, iconName: 'img_refineItem' }),
        pill('lbl_refineLockItem', `img/item/img_item_${item.refineLockItem}`, {
          w: 190,
          iconName: 'img_refineLockItem',
        }),
      ],
      { top: HEADER + 12, h: 50, gap: 16 },
    ),
    card('n_addDate', { top: HEADER + 70, w: 704, h: 96 }, [
      label('lbl_total', '基础属性总加成', { style: 'heading', size: 26, y: 22 }),
      ...BASE_STATS.map((stat, i) => statCell(stat, { x: (i - 1.5) * 174, y: -20, w: 168 })),
    ]),
    list('n_lines', {
      w: 720,
      top: HEADER + 172,
      bottom: FOOTER_HEIGHT,
      columns: 2,
      cell: REFINE_CELL.w,
      gap: 12,
      fillHeight: true,
      content: 'n_contentList',
    }),
    footer('n_down', FOOTER_HEIGHT, [
      button('btn_buff', '词条总览', { w: 260, x: -150 }),
      button('btn_gift', '超值礼包', { w: 260, x: 150, icon: 'gift' }),
    ]),
    roundButton('btn_ruler', 'help', { right: 16, top: 46, zIndex: 1 }),
  ]);

  /**
   * Empty until `start` has run. A refresh before that updates just the counts and totals.
   */
  private cells: pre_refine[] = [];

  override onLoad(): void {
    const { gd } = this;
    this.on('upDateRefineInfo_ui', this.refresh);
    this.on('onPurchasesChange', this.refresh);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.bindBtn(this.find('btn_ruler'), () => gd.open('layer_normalRuler', enums.rulesPage.refining));
    this.bindBtn(this.find('btn_gift'), () => gd.open('layer_refineGift'));
    this.bindBtn(this.find('btn_buff'), () => gd.open('layer_endLessSkillShow', gd.gameTool.initRefineSkill()));
  }

  override start(): void {
    // Object keys are strings, so each id is converted to a number before it is passed to the
    // cell.
    this.cells = Object.keys(this.gd.netData.refineInfo).map((refineId) => {
      const node = instantiate(pre_refine.prefab, pre_refine);
      this.find('n_contentList').addChild(node);
      const cell = node.getComponent(pre_refine)!;
      cell.show(Number(refineId));
      this.bindBtn(node, () => this.gd.open('layer_refineDetails', cell.refineId), undefined, { silent: true });
      return cell;
    });
    // The cells have already drawn themselves in `show`, but the item counts and totals are still
    // missing.
    this.refresh();
  }

  private refresh(): void {
    const { netData, gameTool, mgr_table } = this.gd;
    for (const name of ['refineItem', 'refineLockItem'] as const)
      this.find(`lbl_${name}`, Label).text = `x${getBigNumString(netData[name])}`;
    for (const cell of this.cells) cell.initDate();
    for (const { key } of BASE_STATS) {
      // Several refined stats can raise the same basic stat. If two of them raise it by 30 and 50,
      // the label shows `:80`; if none does, it shows `:0`.
      const stats = Object.values(netData.refineInfo).filter(
        ({ id }) => mgr_table.getT_refineConfig()[id].selfAdd[0] === key,
      );
      const sum = stats.reduce((sum, stat) => sum + gameTool.getRefineBonus(stat.id, stat.refineSuccessNum), 0);
      this.find(statLabelName(key), Label).text = `:${sum}`;
    }
  }

  /** Also applies the new bonuses to all heroes. */
  private btn_close_cb(): void {
    // Refining in the pop-up doesn't make this call, so it has to happen before the screen closes.
    this.gd.gameTool.initAllRefineInfo();
    this.closeSelf();
  }
}
