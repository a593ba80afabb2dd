/*
 * Shows one hero's crystal board with its bonuses, above a list of the crystals that are on no
 * board. `curRoleId` and the hero's selected board number decide what is shown, and the board is
 * looked up afresh whenever it is needed. Dragging runs through `CrystalDrag`, which reaches this
 * screen by callbacks; after a successful change both the list and the board are redrawn. The
 * merge, draw and plan pop-ups report back by events. Cells come from a pool, so they are cleared
 * before a redraw and on closing.
 */
import { giveCrystal } from '../../../center/actions/testers';
import { clearBoard, placeCrystal, removeCrystal } from '../../../center/actions/crystals';
import { crystalPoints, crystalTier } from '../../../center/heroBuild';
import type { CrystalPiece, CrystalBoard } from '../../../center/record/heroes';
import { defines, enums } from '../../../configs';
import { input, Label, ScrollView, type NodeSpec } from '../../../engine';
import {
  button,
  card,
  CELL,
  COLOR,
  HEADER,
  image,
  label,
  list,
  virtualList,
  node,
  emptyState,
  roundButton,
  screen,
  setButtonTone,
  well,
} from '../../../ui';
import { HeroList } from '../../heroes/heroList';
import { bindBadge } from '../../host/badge';
import { BaseView } from '../../host/baseView';
import { filterButton, filterTabs, ListFilter } from '../shared/listFilter';
import { clearCrystals, showCrystals, PITCH, pointOf, CELLS_PER_SIDE } from './grid';
import { CrystalDrag } from './drag';
import type { pre_crystal } from './pre_crystal';
import { pre_crystalInfo } from './pre_crystalInfo';
import { ATTRIBUTES, describeCrystal, pointsAsPercent } from './pre_crystalShow';
import { QUALITIES } from './qualities';

const GRID_SIZE = CELLS_PER_SIDE * PITCH + 28;
/**
 * Distances from the top of the screen. The list starts 84 below the board; its heading starts 76
 * above the list and is 64 high, which leaves gaps of 8 and 12.
 */
const ROW_TOP = { heads: HEADER + 4, board: HEADER + 132, list: HEADER + 132 + GRID_SIZE + 84 };
/**
 * The board and the panel share a row 704 wide, with 8 between them.
 */
const PANEL = { w: 704 - GRID_SIZE - 8, h: GRID_SIZE };
/**
 * Larger than the distance between two cells, so a glow reaches over the edges of its cell.
 */
const GLOW_SIZE = PITCH + 12;
/**
 * Number of glow images. The prefab creates them and the drag gets them by name, so both must use
 * the same count.
 */
const MAX_CELLS = 6;
const GREY = 0x5f5f5f;
const GREEN = 0x2f8f1a;

/** The three bonus tiers of a full board: required crystal level, additional damage, and damage reduction. */
const TIERS = [
  { name: 'lab_crystalLevel', title: '晶块等级:', values: ['100/', '120/', '142'] },
  { name: 'lab_finalAtk', title: '最终增伤+', values: ['6%/', '12%/', '25%'] },
  { name: 'lab_finalReduc', title: '最终减伤+', values: ['6%/', '12%/', '25%'] },
] as const;
/** Labels of the total bonuses, in display order. */
const TOTALS = [
  { name: 'lab_Me', attribute: 4 },
  { name: 'lab_long', attribute: 3 },
  { name: 'lab_Hp', attribute: 1 },
  { name: 'lab_Def', attribute: 2 },
] as const;

/**
 * Centres of all cells, row by row: index `CELLS_PER_SIDE + 2` is row 1, column 2.
 */
const cells = Array.from({ length: CELLS_PER_SIDE * CELLS_PER_SIDE }, (_, i) =>
  pointOf({ row: Math.floor(i / CELLS_PER_SIDE), column: i % CELLS_PER_SIDE }),
);

/**
 * Places the totals two by two: index 2 is on the left of the second row. Attributes count from 1,
 * hence the `- 1`.
 */
const total = ({ name, attribute }: (typeof TOTALS)[number], i: number): NodeSpec => {
  const { title, icon } = ATTRIBUTES[attribute - 1];
  return node('n_total', { x: i % 2 ? 82 : -76, y: i > 1 ? 78 : 115 }, [
    image('img', icon, { w: 30, h: 30, x: -64 }),
    label('lbl', title, { size: 22, x: -46, align: 'left' }),
    label(name, '', { size: 22, x: 0, align: 'left', w: 78, color: COLOR.strong }),
  ]);
};

/**
 * Puts the three values of one line side by side. Their names, `lbl0` to `lbl2`, are the tier
 * indexes that `showBoard` uses to colour them.
 */
const tier = ({ name, title, values }: (typeof TIERS)[number], i: number): NodeSpec =>
  node(name, { y: -23 - i * 27 }, [
    ...values.map((text, i) => label(`lbl${i}`, text, { size: 22, x: [-34, 32, 98][i], align: 'left', color: GREY })),
    label('lbl_title', title, { size: 22, x: -140, align: 'left' }),
  ]);

/** Shows the crystals on a hero's board. Every cell adds a bonus, and a full board doubles all bonuses. */
export class ui_crystal extends BaseView {
  static readonly prefab = screen({ name: 'ui_crystal', title: '晶块' }, [
    list('n_rList', { w: 704, h: CELL + 8, top: ROW_TOP.heads, horizontal: true, gap: 10, content: 'n_rListContent' }),
    node('n_boardLine', { top: ROW_TOP.board, w: 704, h: GRID_SIZE }, [
      well('n_boardBg', { w: GRID_SIZE, h: GRID_SIZE, x: (GRID_SIZE - 704) / 2, color: 0xcbb48c }, [
        node('n_inlay', { w: CELLS_PER_SIDE * PITCH, h: CELLS_PER_SIDE * PITCH }, [
          ...cells.map((at) =>
            image('img_cell', 'img/ui/color_default', { ...at, w: PITCH - 4, h: PITCH - 4, color: 0xefe0c0 }),
          ),
          ...Array.from({ length: MAX_CELLS }, (_, i) =>
            image(`img_glow${i}`, 'img/ui/color_default', {
              w: GLOW_SIZE,
              h: GLOW_SIZE,
              color: 0x7be33a,
              active: false,
            }),
          ),
          node('n_pieces'),
        ]),
      ]),
      card('n_info', { ...PANEL, x: (704 - PANEL.w) / 2 }, [
        label('lbl_level', '晶块等级：', { style: 'heading', size: 28, x: -140, y: 155, align: 'left' }),
        label('lab_level', '0', { style: 'heading', size: 28, x: -12, y: 155, align: 'left' }),
        ...TOTALS.map(total),
        label('lbl_double', '（铺满后属性加成翻倍）', { style: 'note', y: 44 }),
        label('lbl_full', '晶块方案铺满后', { size: 24, y: 8, color: COLOR.strong }),
        ...TIERS.map(tier),
        button('btn_plan', '方案', { size: 'small', w: 136, x: -76, y: -134 }),
        button('btn_allDisequip', '一键拆卸', { size: 'small', w: 148, x: 72, y: -134 }),
      ]),
    ]),
    node('n_listHead', { top: ROW_TOP.list - 76, w: 704, h: 64 }, [
      filterButton(QUALITIES, { x: -274 }),
      label('lbl_list', '晶块列表', { style: 'heading', size: 28, x: -124 }),
      button('btn_addCrystal', '+', { size: 'small', w: 64, x: -18, tone: 'grey', active: false }),
      button('btn_compose', '合成', { size: 'small', w: 138, x: 96, badge: true }),
      button('btn_gacha', '获取晶块', { size: 'small', w: 172, x: 264, badge: true }),
    ]),
    list('n_cView', { w: 720, top: ROW_TOP.list, bottom: 0, columns: 5, gap: 16, content: 'content' }),
    emptyState('n_empty', '没有多余的晶块', { top: ROW_TOP.list + 30, active: false }),
    filterTabs(QUALITIES, { top: ROW_TOP.list, x: -274 }),
    roundButton('btn_help', 'help', { right: 16, top: 46, zIndex: 1 }),
    node('window', { zIndex: 2 }),
  ]);

  /**
   * Has to come before the list and the drag below, which use it while the fields are being set up
   * in order.
   */
  private readonly scroll = this.find('n_cView', ScrollView);
  private readonly n_pieces = this.find('n_pieces');
  private readonly filter = new ListFilter(this, QUALITIES, () => this.btn_list_cb());
  private readonly crystals = virtualList<CrystalPiece>(this.scroll, {
    create: (piece) => {
      const cell = this.gd.mgr_pool.createN_crystalInfo();
      cell.getComponent(pre_crystalInfo)!.initShowInfo(piece);
      return cell;
    },
    release: (cell) => cell.getComponent(pre_crystalInfo)!.clearMyself(),
  });
  private readonly heads = new HeroList(this, this.find('n_rList', ScrollView), {
    fillCell: (cell) => cell.setSelected(cell.curRoleUId === this.curRoleId),
    onTap: ({ curRoleUId: uid }) => this.chooseRole(uid),
  });
  /**
   * The callbacks read the screen's current state, so the drag follows a change of hero or board
   * without being told. `curRoleId` and `shownCrystals` get their values further down, so no
   * callback may run before the fields are set up.
   */
  private readonly drag = new CrystalDrag(this, {
    n_inlay: this.find('n_inlay'),
    glow: Array.from({ length: MAX_CELLS }, (_, i) => this.find(`img_glow${i}`)),
    list: this.scroll,
    window: this.find('window'),
    // A function, because the board changes with the hero and the plan.
    board: () => this.board,
    cellAt: (x, y) =>
      this.scroll.content.children.find((cell) => cell.contains(x, y))?.getComponent(pre_crystalInfo) ?? null,
    // Hides a crystal by opacity and keeps its cells, so it can reappear without a redraw. An
    // unknown key does nothing.
    showPiece: (key, isShown) => {
      for (const { node } of this.shownCrystals.get(key) ?? []) node.opacity = isShown ? 255 : 0;
    },
    describe: (cell) => describeCrystal(this, cell, this.gd.netData.crystalDt[cell.curUId]),
    // Redraws after a success. A refused placement leaves the list and the board as they are.
    place: (piece, at) => placeCrystal(this.gd, this.curRoleId, this.boardNumber, piece, at).ok && this.showAll(),
    remove: (piece) => removeCrystal(this.gd, this.curRoleId, this.boardNumber, piece).ok && this.showAll(),
  });

  /** Uid of the hero whose board is shown; 0 for the player's own hero. */
  private curRoleId = 0;
  /**
   * The cells on the board, grouped by the key that `showPiece` looks up.
   */
  private shownCrystals = new Map<number, pre_crystal[]>();

  override onLoad(): void {
    const { gd } = this;
    // This setting is shared by the whole game, so `onDestroy` has to turn it on again.
    input.multiTouch = false;
    // Emitted by the merge and draw pop-ups when they close. They change which crystals are free,
    // so the list is enough.
    this.on('onResetRoleCrystalInfo', this.showList);
    this.on(defines.events.onUpdateCrystalPlan, this.showBoard);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
    this.bindBtn(this.find('btn_help'), () => gd.open('layer_normalRuler', enums.rulesPage.crystals));
    this.bindBtn(this.find('btn_gacha'), () => this.gd.open('layer_crystalGacha'));
    this.bindBtn(this.find('btn_compose'), () => this.gd.open('layer_crystalCompose'));
    // Hero and board number are read at the tap, so the pop-up opens with the current choice.
    this.bindBtn(this.find('btn_plan'), () =>
      gd.open('layer_crystalPlanChange', this.curRoleId, gd.heroOf(this.curRoleId).curSelectCrystalBag),
    );
    this.bindBtn(this.find('btn_allDisequip'), this.btn_allDisequip_cb);
    // Only testers see the button for adding crystals.
    this.find('btn_addCrystal').active = gd.isZB;
    this.bindBtn(this.find('btn_addCrystal'), () => giveCrystal(gd));
  }

  override start(): void {
    const { gameTool } = this.gd;
    // Uid 0 is the player's own hero. Its key is `Infinity`, which no other hero's key can exceed.
    this.heads.show(gameTool.getHeroUids(), (uid) => (uid ? gameTool.getHeroSortKeyWithoutFavourites(uid) : Infinity));
    this.showAll();
    bindBadge(this, this.find('btn_compose'), 'crystalMerge');
    bindBadge(this, this.find('btn_gacha'), 'crystalDraw');
  }

  override update(dt: number): void {
    this.drag.update(dt);
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  private get boardNumber(): number {
    return this.gd.heroOf(this.curRoleId).curSelectCrystalBag;
  }
  /**
   * Looked up on each use, so a board chosen in the plan pop-up needs no copying. The hero must
   * have a board with this number.
   */
  private get board(): CrystalBoard {
    return this.gd.crystalBoardOf(this.boardNumber, this.curRoleId)!;
  }

  private chooseRole(uid: number): void {
    if (uid === this.curRoleId) return;
    this.curRoleId = uid;
    // Fills the heads again so that the selection mark moves, which needs the new `curRoleId`. The
    // crystal list stays, as free crystals don't depend on the hero.
    this.heads.refillAll();
    this.showBoard();
  }

  // Display

  private showAll(): void {
    this.showList();
    this.showBoard();
  }

  /** Lists the crystals that aren't on any board, in descending order of quality. */
  private showList(): void {
    const { picked } = this.filter;
    const { gameTool, netData } = this.gd;
    const rank = ({ quality, id }: CrystalPiece): number => gameTool.getSortNumByCrystal(quality, id);
    // `filter` returns a new array, so the sort below doesn't reorder anything in `netData`.
    const free = Object.values(netData.crystalDt).filter(
      ({ isEquip, quality }) => !isEquip && (!picked || quality === picked),
    );
    this.crystals.show(free.sort((a, b) => rank(b) - rank(a)));
    this.find('n_empty').active = !free.length;
  }
  private btn_list_cb(): void {
    this.showList();
    this.scroll.scrollToTop();
  }

  /**
   * Clears the old cells first, while `shownCrystals` still refers to them; the new map then
   * replaces it.
   */
  private showBoard(): void {
    const { board } = this;
    clearCrystals(this.shownCrystals);
    this.shownCrystals = showCrystals(this.gd, board, this.n_pieces);
    setButtonTone(this.find('btn_allDisequip'), this.shownCrystals.size ? 'cream' : 'grey');
    // `points` is in attribute order, while the labels have their own: the first one shows
    // attribute 4, at index 3. A value of 125 appears as 12.5%.
    const points = crystalPoints(board);
    this.find('lab_level', Label).text = String(board.level);
    for (const { name, attribute } of TOTALS)
      this.find(name, Label).text = `：${pointsAsPercent(points[attribute - 1])}`;
    // Turns the tier into a column index. Tier 2 gives 1, so the middle value of each line turns
    // green; tier 0 gives -1, which leaves them all grey.
    const reached = crystalTier(board) - 1;
    for (const { name, values } of TIERS)
      values.forEach((_, i) => (this.find(name).getChildByName(`lbl${i}`)!.color = i === reached ? GREEN : GREY));
  }

  // Buttons

  private btn_allDisequip_cb(): void {
    clearBoard(this.gd, this.curRoleId, this.boardNumber);
    // The removed crystals are free again, so the list changes along with the board.
    this.showAll();
  }

  /**
   * Ends a drag before the cells that its callbacks work with are cleared, then clears the list
   * and the board before the screen closes.
   */
  private btn_close_cb(): void {
    this.emit('onUpdateCrystalBuildRed_crystal');
    this.drag.endDrag();
    this.crystals.clear();
    clearCrystals(this.shownCrystals);
    this.closeSelf();
  }
}
