/*
 * Lays out five places for carried cards, a row of bonus sums and a scrolling list of the cards in
 * the bag. The state lives in `gd.netData`: `refresh` reads it anew and redraws places and list,
 * at the start and after either of the two card events. Card number 0 stands for an empty place.
 * Taps on places and on list cells meet in `open`, which shows the card's details or a tip.
 */
import { enums } from '../../../configs';
import { component, instantiate, Label, ScrollView, type Node, type NodeSpec } from '../../../engine';
import { getPreciseNumString } from '../../../libs/tool/values';
import {
  button,
  COLOR,
  HEADER,
  image,
  label,
  list,
  virtualList,
  node,
  emptyState,
  screen,
  section,
  well,
  type StatIcon,
} from '../../../ui';
import { BaseView } from '../../host/baseView';
import { CARD_SIZE, pre_zombCard } from './pre_zombCard';

const PLACES = [0, 1, 2, 3, 4];
const CARD_SCALE = 0.86;
/** Icons of the total bonuses, in display order. */
const SUM_ICONS: readonly StatIcon[] = ['stat_melee', 'stat_gun', 'stat_def', 'stat_hp'];
/** Added to the rank of carried cards, so that they come first. */
const CARRIED_RANK = 10_000;

/**
 * The places are centred on the middle one: x runs -276, -138, 0, 138, 276. `onLoad` and `refresh`
 * look the nodes up by these names, so all must change together.
 */
const slotNode = (i: number): NodeSpec =>
  well(`n_place${i}`, { x: (i - 2) * 138, w: CARD_SIZE.w * CARD_SCALE, h: CARD_SIZE.h * CARD_SCALE }, [
    image('img_plus', 'plus', { w: 40, h: 40, color: COLOR.soft, opacity: 90 }),
    { ...pre_zombCard.prefab, name: `n_card${i}`, scale: CARD_SCALE, components: [component(pre_zombCard)] },
  ]);

/** Shows the player's zombie cards and their total bonus. The player can carry up to five cards. */
export class ui_zombCard extends BaseView {
  static readonly prefab = screen({ name: 'ui_zombCard', title: '丧尸卡牌' }, [
    section('lbl_carried', '携带卡牌', { top: HEADER + 16 }),
    button('btn_changeBattle', '阵容切换', { size: 'small', top: HEADER + 10, x: 269 }),
    node('n_places', { top: HEADER + 84, w: 700, h: CARD_SIZE.h * CARD_SCALE }, PLACES.map(slotNode)),
    node('n_sums', { top: HEADER + 254, w: 700, h: 50 }, [
      label('lbl_sums', '收集总加成', { x: -340, align: 'left' }),
      ...SUM_ICONS.flatMap((icon, i) => [
        image('img_symbol', icon, { x: -172 + i * 130, w: 34, h: 34 }),
        label(`lbl_sum${i}`, '', { x: -150 + i * 130, align: 'left', w: 84, color: COLOR.strong }),
      ]),
    ]),
    section('lbl_list', '卡牌列表', { top: HEADER + 318 }),
    list('n_scroll', { w: 720, top: HEADER + 364, bottom: 0, columns: 4, cell: CARD_SIZE.w, gap: 20, pad: 16 }),
    emptyState('n_nothing', '还没有卡牌，去研究所研究一下吧', { top: HEADER + 420, active: false }),
  ]);

  private readonly cells = virtualList<number>(this.find('n_scroll', ScrollView), {
    ...CARD_SIZE,
    make: () => this.createCell(),
    fill: (node, card) => node.getComponent(pre_zombCard)!.show(card, this.gd.netData.zombCardBag[card].level),
  });

  override onLoad(): void {
    this.on('onCardUseListChange', this.refresh);
    this.on('onCardUseResShowRed', this.refresh);
    this.bindBtn(this.find('btn_close'), this.closeSelf);
    this.bindBtn(this.find('btn_changeBattle'), () => this.gd.open('layer_cardBattleChange'));
    for (const i of PLACES) {
      // The card is looked up at the moment of the tap, so one binding stays right however often
      // `refresh` changes the place.
      this.bindBtn(this.find(`n_place${i}`), () => this.open(this.find(`n_card${i}`, pre_zombCard).cardId));
    }
  }

  override start(): void {
    this.gd.gameTool.zombCardGetInfo.forEach(
      (sum, i) => (this.find(`lbl_sum${i}`, Label).text = `+${getPreciseNumString(sum)}`),
    );
    this.refresh();
  }

  private createCell(): Node {
    const node = instantiate(pre_zombCard.prefab, pre_zombCard);
    this.bindBtn(node, () => this.open(node.getComponent(pre_zombCard)!.cardId));
    return node;
  }

  private refresh(): void {
    const { zombCardUseList, zombCardBag } = this.gd.netData;
    for (const i of PLACES) {
      // All five places are redrawn even if the use list is shorter. A missing entry becomes card
      // 0 with level 0, so a place doesn't keep a card that was taken off.
      const card = zombCardUseList[i] ?? 0;
      this.find(`n_card${i}`, pre_zombCard).show(card, zombCardBag[card]?.level ?? 0, true);
    }
    const cards = Object.keys(zombCardBag).map(Number);
    // Ranks are worked out once per card, not in each comparison. Cards of equal rank stay in
    // ascending order of their number.
    const ranks = new Map(cards.map((card) => [card, this.rankOf(card)]));
    this.cells.refill(cards.sort((a, b) => ranks.get(b)! - ranks.get(a)!));
    this.find('n_nothing').active = !cards.length;
  }

  private rankOf(card: number): number {
    const { zombCardUseList, zombCardBag } = this.gd.netData;
    const { sort } = this.gd.mgr_table.getT_cardConfig()[card];
    const carried = zombCardUseList.includes(card) ? CARRIED_RANK : 0;
    // A lower `sort` comes first; the level counts in steps of ten. With `sort` 3 and level 25,
    // the rank is -30 + 3 = -27, or 9973 if carried. One step of `sort` weighs as much as 100
    // levels.
    return carried - 10 * sort + Math.ceil(zombCardBag[card].level / 10);
  }

  private open(card: number): void {
    if (card) this.gd.open('layer_cardDetails', card, enums.cardDetails.own);
    else this.showTip('点击下面的卡牌，选择装备');
  }
}
