import { passKind, type PassKind } from '../../../center/hub/passes';
import type { PayProduct } from '../../../center/offers/products';
import { defines } from '../../../configs';
import { instantiate, Label, NodePool, ProgressBar, ScrollView, type Node, type NodeSpec } from '../../../engine';
import {
  bar,
  button,
  card,
  FILL,
  footer,
  HEADER,
  image,
  label,
  list,
  longList,
  node,
  roundButton,
  screen,
  setTone,
} from '../../../ui';
import { BaseView } from '../../host/baseView';
import { makeRoom } from '../../hud/top/notch';
import { Till } from '../../shop/till';
import { PASS_CELL, pre_cardPassCheck, track } from './pre_cardPassCheck';

const ROW = { w: 688, h: 199 };
const GAP = 14;
const FOOTER = 150;
/** Columns: the free things, the level between the tracks, the paid things. */
const FREE_X = -236;
const LEVEL_X = -84;
const PAID_X = 150;
/** Levels that are seen without rolling the list. */
const IN_SIGHT = 3;

const PRODUCTS: Readonly<Record<PassKind, string>> = {
  [passKind.zombCard]: defines.cardPassCheck,
  [passKind.heroBreak]: defines.roleBreakPassCheck,
  [passKind.material]: defines.materialPassCheck,
  [passKind.prop]: defines.propPassCheck,
};

/** A level: its number on the line that all levels hang on, lit when it is reached. */
const levelRow: NodeSpec = card('n_row', ROW, [
  node('n_cells'),
  image('img_line', 'img/ui/color_default', { x: LEVEL_X, w: 10, h: ROW.h + GAP, color: 0xd9c6a3 }),
  image('img_reached', 'img/ui/color_default', { x: LEVEL_X, w: 10, h: ROW.h + GAP, color: 0xf59a23 }),
  image('img_point', 'round', { x: LEVEL_X, w: 64, h: 64 }),
  label('lab', '', { style: 'count', size: 30, x: LEVEL_X, y: 3 }),
]);

/** What shows and sells a small pass, from below `top` to the lower end of the screen. */
export const passParts = (top = HEADER): readonly NodeSpec[] => [
  card('n_state', { top: top + 12, w: 700, h: 104 }, [
    image('img_level', 'star_gold', { x: -298, w: 88, h: 88 }),
    label('lab_level', '', { style: 'count', size: 34, x: -298, y: -4 }),
    bar('pre_exp', { x: -10, w: 470, h: 40, color: FILL.exp, label: 'lbl_exp' }),
    roundButton('btn_help', 'help', { x: 296, w: 64, h: 64 }),
  ]),
  label('lbl_free', '免费奖励', { style: 'heading', size: 28, x: FREE_X, top: top + 128 }),
  label('lbl_paid', '高级奖励', { style: 'heading', size: 28, x: PAID_X, top: top + 128 }),
  list('n_levels', {
    w: 720,
    top: top + 168,
    bottom: FOOTER,
    columns: 1,
    cell: ROW.w,
    gap: GAP,
    pad: 8,
    content: 'n_context',
  }),
  footer('n_down', FOOTER, [button('btn_speical', '', { size: 'large', w: 420, h: 108, price: { text: '' } })]),
];

export const passScreen = (name: string, title: string): NodeSpec => screen({ name, title }, passParts());

/** A ladder of levels with a free track and one that is bought. */
export abstract class SmallPass extends BaseView {
  protected abstract readonly kind: PassKind;

  private readonly btn_speical = this.find('btn_speical');
  private readonly scroll = this.find('n_levels', ScrollView);
  private readonly free = new NodePool();
  private readonly rows = longList<number>(this.scroll, {
    ...ROW,
    take: (level) => this.fill(this.free.get() ?? instantiate(levelRow), level),
    give: (row) => this.free.put(row),
  });
  private rewards!: ReturnType<typeof this.gd.passRewards>;
  private readonly till = new Till(this);

  constructor() {
    super();
    makeRoom(this);
  }

  override onLoad(): void {
    this.on('initPassCheckbtn', this.initPassCheckbtn);
    this.bindBtn(this.btn_speical, this.btn_speical_cb);
    this.bindBtn(this.find('btn_help'), this.btn_help_cb);
  }

  override start(): void {
    const { gd, kind } = this;
    this.rewards = gd.passRewards(kind);
    this.initPassCheckbtn();
    this.upDateBar();
    this.rows.show(gd.passPoints(kind).map((_, i) => i + 1));
    const waiting = gd.passLevelToClaim(kind);
    if (waiting <= IN_SIGHT) return;
    const { y } = this.rows.placeOf(waiting - 1);
    this.scroll.offset = Math.min(-y - (ROW.h + GAP) / 2, this.scroll.surplus);
  }

  override onDestroy(): void {
    this.free.clear();
    super.onDestroy();
  }

  private get product(): PayProduct | undefined {
    return this.gd.productIdToReward[PRODUCTS[this.kind]];
  }

  /** A row that was used before has its cells already: all levels have as many. */
  private fill(row: Node, level: number): Node {
    const { kind, rewards, gd } = this;
    const [free, paid] = [rewards.free[level - 1], rewards.paid[level - 1]];
    const all = [...free, ...paid];
    const cells = row.getChildByName('n_cells')!;
    while (cells.children.length < all.length) cells.addChild(gd.mgr_pool.createN_cardPassCheck());
    all.forEach((reward, i) => {
      const isFree = i < free.length;
      const cell = cells.children[i];
      const place = isFree ? i - (free.length - 1) / 2 : i - free.length - (paid.length - 1) / 2;
      cell.x = (isFree ? FREE_X : PAID_X) + place * (PASS_CELL.w + GAP);
      const list = isFree ? free : paid;
      cell.getComponent(pre_cardPassCheck)!.show(isFree ? track.free : track.paid, level, reward, list, kind);
    });
    row.getChildByName('lab')!.getComponent(Label)!.text = String(level);
    row.getChildByName('img_reached')!.active = gd.passRecord(kind).level >= level;
    return row;
  }

  /** On the top level points go on above what that level took. */
  private upDateBar(): void {
    const { level, pointNum } = this.gd.passRecord(this.kind);
    const points = this.gd.passPoints(this.kind);
    const isTop = level >= points.length;
    const needed = points[isTop ? points.length - 1 : level];
    const held = isTop ? pointNum + needed : pointNum;
    this.find('lab_level', Label).text = String(isTop ? level : level + 1);
    this.find('lbl_exp', Label).text = `${held}/${needed}`;
    this.find('pre_exp', ProgressBar).progress = Math.min(held / needed, 1);
  }

  // Buying

  private initPassCheckbtn(): void {
    const { product, btn_speical } = this;
    const { isBuySpecial } = this.gd.passRecord(this.kind);
    const price = product ? `${product.price / 100}元 ` : '';
    this.find('lbl_cost', Label).text = isBuySpecial ? '已购买' : `${price}激活高级奖励`;
    setTone(btn_speical, isBuySpecial ? 'grey' : 'amber');
    this.setBtnCanClick(btn_speical, !isBuySpecial, false);
  }

  private btn_speical_cb(): void {
    this.till.pay(this.product?.productId);
  }

  private btn_help_cb(): void {
    this.gd.open('ui_passCheckHelp', this.kind + 1);
  }
}
