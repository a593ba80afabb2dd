/*
 * Draws the prop screen from the player's data: the current loadout on a stage, the sums of its
 * bonuses and a virtual list of the bag. A redraw is always a full one: `clearAllProp` gives the
 * cells back, then `showAllPropList` reads the data afresh and fills all three parts. Both the
 * `onResetRolePropInfo` event and the button that empties the loadout take this path. Closing also
 * clears the cells before it signals the gear screen.
 */
import { clearLoadout } from '../../../center/actions/props';
import { enums } from '../../../configs';
import { Label, ScrollView, type NodeSpec } from '../../../engine';
import { roundUp } from '../../../libs/tool/values';
import {
  button,
  card,
  glass,
  HEADER,
  image,
  label,
  list,
  virtualList,
  node,
  emptyState,
  redDot,
  roundButton,
  screen,
  setButtonTone,
  type ColorIcon,
} from '../../../ui';
import { bindBadge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { statLabelName, statCell, STATS } from '../shared/stats';
import { pre_propInfoBtn, propRank } from './pre_propInfoBtn';

const { equipBtnType, showEquipRoleType } = enums;

/** The stats that props can raise. */
const PROP_STATS = STATS.slice(0, 4);

const STAGE_HEIGHT = 336;
/**
 * Tops of the rows below the stage, which ends at `HEADER` + 340. The stats start at `HEADER` +
 * 348 and end at 402, the buttons run from 412 to 476, and the list starts at 484. A change to
 * `STAGE_HEIGHT` moves all three together, but a change to a row's height needs new offsets here.
 */
const ROW_TOP = {
  stats: HEADER + STAGE_HEIGHT + 12,
  buttons: HEADER + STAGE_HEIGHT + 76,
  list: HEADER + STAGE_HEIGHT + 148,
};
/** Positions of the carried props. */
const PLACES: readonly (readonly [x: number, y: number])[] = [
  [-167, 373],
  [-79, 210],
  [1, 375],
  [87, 210],
  [168, 374],
];
/** Distance from the middle of the stage down to the origin of `PLACES`. */
const SLOTS_OFFSET = 292;

const entryButton = (name: string, text: string, icon: ColorIcon, x: number, y: number): NodeSpec =>
  node(name, { w: 100, h: 100, x, y }, [
    glass('n_ground', { w: 100, h: 100, opacity: 110 }),
    image('img', icon, { y: 14, w: 62, h: 62 }),
    label('lbl', text, { style: 'name', size: 24, w: 94, y: -33 }),
    redDot({ x: 40, y: 40 }),
  ]);

const bulkButton = (name: string, text: string, x: number, tone?: 'amber'): NodeSpec =>
  button(name, text, { size: 'small', w: 226, x, tone });

/** Shows all battle props that the player owns. The player can carry up to five of them. */
export class ui_prop extends BaseView {
  /**
   * The four stat cells are centred at x = -261, -87, 87 and 261, which leaves 6 between cells
   * that are 168 wide.
   */
  static readonly prefab = screen({ name: 'ui_prop', title: '战斗道具' }, [
    card('n_stage', { top: HEADER + 4, w: 704, h: STAGE_HEIGHT }, [
      node(
        'n_upList',
        { y: -SLOTS_OFFSET },
        PLACES.map(([x, y]) =>
          image('img_place', 'img/ui_frame/frame_1', {
            x,
            y,
            opacity: 110,
            children: [image('img', 'plus', { w: 44, h: 44, color: 0x8a94a0 })],
          }),
        ),
      ),
      entryButton('btn_Gift', '礼包', 'gift', -288, 92),
      entryButton('btn_propPassCheck', '通行证', 'pass', -288, -36),
      entryButton('btn_card', '特权卡', 'month', 288, 92),
      entryButton('btn_handBook', '图鉴', 'cards', 288, -36),
    ]),
    card(
      'n_addDate',
      { top: ROW_TOP.stats, w: 704, h: 54 },
      PROP_STATS.map((stat, i) => statCell(stat, { x: (i - 1.5) * 174, w: 168 })),
    ),
    node('n_buttons', { top: ROW_TOP.buttons, w: 704, h: 64 }, [
      bulkButton('btn_compose', '抽取道具', -236, 'amber'),
      bulkButton('btn_change', '切换方案', 0),
      bulkButton('btn_allRemove', '一键卸下', 236),
    ]),
    list('n_equipList', { w: 720, top: ROW_TOP.list, bottom: 0, columns: 5, gap: 16, content: 'n_eListContent' }),
    emptyState('n_empty', '还没有道具，先去抽取吧', { top: ROW_TOP.list + 40, active: false }),
    roundButton('btn_ruler', 'help', { right: 16, top: 46, zIndex: 1 }),
  ]);

  private readonly n_upList = this.find('n_upList');
  private readonly scroll = this.find('n_equipList', ScrollView);
  /**
   * These cells lie outside the virtual list, so this class must return them to the pool itself.
   */
  private readonly carried: pre_propInfoBtn[] = [];
  /**
   * The list asks for a cell when it needs one and gives it back through `release`, so bag cells
   * must not be cleared anywhere else.
   */
  private readonly bag = virtualList<{ id: number }>(this.scroll, {
    create: ({ id }) => this.createCell(id, false).node,
    release: (cell) => cell.getComponent(pre_propInfoBtn)!.clearMySelf(),
  });

  override onLoad(): void {
    // The loadout popup sends this each time it closes, even if the player changed nothing.
    this.on('onResetRolePropInfo', this.onResetRolePropInfo);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.bindBtn(this.find('btn_allRemove'), this.btn_allRemove_cb);
    this.bindBtn(this.find('btn_compose'), () => this.gd.open('ui_propDraw'));
    this.bindBtn(this.find('btn_change'), () => this.gd.open('layer_propBattleChange'));
    this.bindBtn(this.find('btn_Gift'), () => this.gd.open('layer_breakGift', enums.packs.props));
    this.bindBtn(this.find('btn_propPassCheck'), () => this.gd.open('ui_propPassCheck'));
    this.bindBtn(this.find('btn_card'), () => this.gd.open('layer_propEquityCard'));
    this.bindBtn(this.find('btn_ruler'), () => this.gd.open('layer_normalRuler', enums.rulesPage.props));
    this.bindBtn(this.find('btn_handBook'), () => this.gd.open('layer_atlas', 'props'));
  }

  override start(): void {
    bindBadge(this, this.find('btn_card'), 'propCard');
    bindBadge(this, this.find('btn_propPassCheck'), 'propPass');
    this.showAllPropList();
  }

  // Lists

  private get loadout(): readonly number[] {
    const { propList, curPropListId, propBag } = this.gd.netData;
    // `initUpDate` reads the level and star of each of these props from the bag, so a prop that
    // isn't there has to be dropped here.
    return (propList[curPropListId] ?? []).filter((prop) => propBag[prop]);
  }

  /**
   * `isInLoadout` turns off the tick, which only bag cells show.
   */
  private createCell(prop: number, isInLoadout: boolean): pre_propInfoBtn {
    const cell = this.gd.mgr_pool.createN_propInfoBtn().getComponent(pre_propInfoBtn)!;
    cell.show(prop, equipBtnType.showRoleEquip, isInLoadout);
    return cell;
  }

  private showAllPropList(): void {
    const { gd, loadout } = this;
    // Create new objects, so that the list updates every cell.
    const props = Object.values(gd.netData.propBag).map(({ id }) => ({ id }));
    // Carried props get 1000 added to their rank, so a carried prop with `sort` 20 ranks 1020 and
    // comes before an uncarried one with 300. This holds as long as `sort` values differ by less
    // than 1000.
    this.bag.show(props.sort((a, b) => propRank(gd, b.id) - propRank(gd, a.id)));
    this.find('n_empty').active = !props.length;
    setButtonTone(this.find('btn_allRemove'), loadout.length ? 'cream' : 'grey');
    this.showUpProp(loadout);
    this.initUpDate(loadout);
  }

  /** Shows the carried props on the stage. */
  private showUpProp(loadout: readonly number[]): void {
    loadout.forEach((prop, i) => {
      const cell = this.createCell(prop, true);
      // The cells share a parent with the place images, so the same coordinates put each cell on
      // its place. A y of 373 ends up 81 above the middle of the stage, because the parent sits
      // 292 below it. The loadout must not hold more than five owned props, as there is no sixth
      // place to spread.
      cell.node.setPosition(...PLACES[i]);
      this.n_upList.addChild(cell.node);
      this.carried.push(cell);
    });
  }

  /** Shows the total bonuses of the carried props. Only the totals are rounded. */
  private initUpDate(loadout: readonly number[]): void {
    const { gameTool, netData, mgr_table } = this.gd;
    for (const { key } of PROP_STATS) {
      // A prop counts towards one stat only, the one named first in its `selfAdd`. For a stat that
      // no carried prop raises, the sum stays 0.
      const adding = loadout.filter((prop) => mgr_table.getT_propInfoConfig()[prop].selfAdd[0] === key);
      const sum = adding.reduce((sum, prop) => {
        const { level, star } = netData.propBag[prop];
        return sum + gameTool.getPropBonus(prop, level, star);
      }, 0);
      this.find(statLabelName(key), Label).text = `:${roundUp(sum)}`;
    }
  }

  private clearAllProp(): void {
    this.bag.clear();
    // Emptying `carried` here matters because `showUpProp` only appends to it.
    for (const cell of this.carried.splice(0)) cell.clearMySelf();
  }

  /**
   * The old cells must go first, or a second set would be added on top of the carried props.
   */
  private onResetRolePropInfo(): void {
    this.node.active = true;
    this.clearAllProp();
    this.showAllPropList();
  }

  private btn_allRemove_cb(): void {
    // The data has to change before the redraw, which reads the loadout from it again.
    clearLoadout(this.gd);
    this.onResetRolePropInfo();
  }

  /** Closes this screen and shows the gear screen below again. */
  private btn_close_cb(): void {
    // The cells go back to the pool while the screen still exists, and `initAllSelfPropInfo` runs
    // before the event goes out to the gear screen.
    this.clearAllProp();
    this.gd.gameTool.initAllSelfPropInfo();
    this.emit('onResetRoleEquipInfo', showEquipRoleType.role);
    this.closeSelf();
  }
}
