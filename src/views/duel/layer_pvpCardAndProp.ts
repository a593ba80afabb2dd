/*
 * Fills two lists, props and cards, from the line-up in gd.gameTool.pvpRivalInfo. That value must
 * be set before the popup opens, because start reads it without a check. The popup takes no
 * parameters and changes nothing in the line-up; on closing it emits an event for other views.
 */
import { component, instantiate, type Node } from '../../engine';
import { list, emptyState, popup, section } from '../../ui';
import { pre_propInfoBtn } from '../gear/props/pre_propInfoBtn';
import { CARD_SIZE, pre_zombCard } from '../heroes/cards/pre_zombCard';
import { BaseView } from '../host/baseView';
import { centerSingleRow } from '../hud/day/pre_hardReward';

const LIST_WIDTH = 628;
/**
 * Used both for the list's layout and for centering its cells, so the two always agree.
 */
const PROP_COLUMNS = 5;

/** Shows the props and cards of another player's team. */
export class layer_pvpCardAndProp extends BaseView {
  static readonly prefab = popup({ name: 'layer_pvpCardAndProp', w: 688, title: '查看信息' }, [
    section('lbl_props', '道具'),
    list('n_props', { w: LIST_WIDTH, h: 170, y: -85, columns: PROP_COLUMNS, content: 'n_content' }),
    section('lbl_cards', '卡牌'),
    list('n_cards', {
      w: LIST_WIDTH,
      h: 400,
      y: -200,
      columns: 3,
      cell: CARD_SIZE.w,
      gap: 24,
      content: 'n_contentCard',
    }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  override start(): void {
    const { propUseList, zombCardUseList } = this.gd.gameTool.pvpRivalInfo!.data;
    // Adds the finished cells to a list. For an empty list the note goes into the content's
    // parent, so it is not laid out as a cell.
    const add = (to: string, cells: readonly Node[]): void => {
      const content = this.find(to);
      for (const cell of cells) content.addChild(cell);
      if (!cells.length)
        content.parent!.addChild(instantiate(emptyState('n_none', '没有携带', { y: -78, scale: 0.85 })));
    };
    add(
      'n_content',
      propUseList.map(([prop, level, star]) => {
        // The prefab is copied with its component attached, so that getComponent finds it on the
        // new node. Note the order: the line-up stores level before star, while initShowPvPInfo
        // takes star first.
        const cell = instantiate({ ...pre_propInfoBtn.prefab, components: [component(pre_propInfoBtn)] });
        cell.getComponent(pre_propInfoBtn)!.initShowPvPInfo(prop, star, level);
        return cell;
      }),
    );
    // Needs the number of props as well as the column count to tell whether they fit in a single
    // row.
    centerSingleRow(this.find('n_content'), propUseList.length, PROP_COLUMNS);
    add(
      'n_contentCard',
      zombCardUseList.map(([card, level]) => {
        const cell = instantiate({ ...pre_zombCard.prefab, components: [component(pre_zombCard)] });
        cell.getComponent(pre_zombCard)!.show(card, level, true);
        return cell;
      }),
    );
  }

  override onDestroy(): void {
    // Sent on every way of closing, since it hangs on the destruction of the view rather than on
    // the close button.
    this.emit('onResetRolePropInfo');
    super.onDestroy();
  }
}
