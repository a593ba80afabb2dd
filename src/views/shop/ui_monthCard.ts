/*
 * Draws one panel for each entry in `KINDS` and keeps its button in step with the state of the
 * card. The card's index ties everything together: products, rewards, pictures and `monthCards()`
 * are all read with it, so their orders must match. `start` writes the texts that stay the same
 * and then calls `refresh` for those that depend on the card's state. A purchase triggers
 * `refresh` again. Each panel has a single button, and `buyOrClaim` decides on each tap whether it
 * pays or claims.
 */
import { claimMonthCard } from '../../center/actions/offers';
import { CARD_DAYS } from '../../center/offers/funds';
import { OFFERS } from '../../center/offers/table';
import { defines } from '../../configs';
import { Label, Sprite, type Node, type NodeSpec } from '../../engine';
import { button, card, COLOR, HEADER, image, label, list, node, screen, setButtonText } from '../../ui';
import { pictureVariants, labelVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { showButtonBadge } from '../hud/top/badges';
import { ClaimGuard } from './claimGuard';
import { priceOf, Checkout } from './checkout';

const { img_cardList: CARDS, img_list: PICTURES } = pictureVariants.ui_monthCard;
const TEXTS = labelVariants.ui_monthCard.img_list;
/**
 * Entries 4 and 5 of the list are the two seals, with the one for an inactive card first.
 */
const [SEAL_OFF, SEAL_ON] = PICTURES.slice(4, 6);
/**
 * Index in `TEXTS` of the button text for an active card with gems left to claim today.
 */
const CLAIM_TEXT = 2;
const CLAIMED_TEXT = 3;
const GEM = 'img/item/img_item_5';

/**
 * Gains are stored as fractions, so 0.5 becomes "+50%". The order of the table decides which card
 * gets which text.
 */
const [normal, great, eternal] = defines.monthCardGain.map((gain) => `工坊产出与击杀收益 +${gain * 100}%`);
const CARD_PERKS = `燃料上限 +${defines.monthCardOil}，每日挑战共多1次`;
/** The 7-day card, the 30-day card and the permanent card, in the same order as in the save and in the tables. */
const KINDS = [
  { button: 'btn_getNormal', days: CARD_DAYS.normal, perks: normal },
  { button: 'btn_getSuper', days: CARD_DAYS.super, perks: `${great}\n${CARD_PERKS}` },
  { button: 'btn_getEntrnal', days: 0, perks: `${eternal}，另送头像框\n${CARD_PERKS}` },
];

/**
 * Returns three sibling nodes to spread into a panel. The last one, called `name`, is empty until
 * `start` fills in the amount.
 */
const gemRow = (name: string, text: string, y: number): readonly NodeSpec[] => [
  label(`${name}_text`, text, { x: -60, y, align: 'left', color: COLOR.strong }),
  image('img_item', GEM, { x: 90, y, w: 40, h: 40 }),
  label(name, '', { style: 'heading', x: 116, y, align: 'left' }),
];

/**
 * The inner names repeat in every panel, so `n_card` plus the index is what tells the panels
 * apart. The button is different: its name comes from `KINDS` and is unique on the screen.
 */
const cardPanel = ({ button: name, perks }: (typeof KINDS)[number], i: number): NodeSpec =>
  card(`n_card${i}`, { w: 688, h: 350 }, [
    image('img_card', CARDS[i], { x: -206, y: 66 }),
    image('img_target', SEAL_OFF, { x: 290, y: 96, scale: 0.8 }),
    label('lbl_name', '', { style: 'heading', size: 36, x: -60, y: 128, align: 'left' }),
    ...gemRow('lab_num1', '购买立得', 76),
    ...gemRow('lab_num2', '每天领取', 30),
    label('lbl_perks', perks, { style: 'note', x: -60, y: -28, w: 388, h: 62, align: 'left' }),
    label('lab_time', '', { style: 'body', x: -206, y: -40, color: COLOR.good }),
    button(name, '', { x: 150, y: -112, w: 320, h: 88, badge: true }),
    node('n_left', { x: -206, y: -112 }, [label('lbl_term', '', { style: 'note' })]),
  ]);

/** Sells three cards. Each gives the player gems immediately and every day. */
export class ui_monthCard extends BaseView {
  static readonly prefab = screen({ name: 'ui_monthCard', title: '月卡', background: 'n_ditu' }, [
    list('n_scrMap', { w: 720, top: HEADER, bottom: 0, gap: 14, pad: 22, fillHeight: true }, KINDS.map(cardPanel)),
  ]);

  private readonly checkout = new Checkout(this);
  private readonly claims = new ClaimGuard(this);

  override onLoad(): void {
    this.on('onPurchasesChange', this.refresh);
    KINDS.forEach(({ button }, i) => this.bindBtn(this.find(button), () => this.buyOrClaim(i)));
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  override start(): void {
    const { gd } = this;
    // Must come before `refresh`, which shows whether today's gems have been claimed.
    gd.updateOffersForToday();
    KINDS.forEach(({ days }, i) => {
      // Each entry is a pair: the gems given on purchase, then the gems per day.
      const [atOnce, daily] = defines.monthCardRewardList[i];
      this.setText(i, 'lbl_name', gd.productIdToReward[this.product(i)]?.productName ?? '');
      this.setText(i, 'lab_num1', `x${atOnce}`);
      this.setText(i, 'lab_num2', `x${daily}`);
      // A value of 0 days stands for the permanent card. The 30-day card shows "有效期30天", and the
      // day of purchase counts as one of them.
      this.setText(i, 'lbl_term', days ? `有效期${days}天，含购买当天` : '永久有效');
    });
    this.refresh();
  }

  private product(index: number): string {
    return OFFERS.monthCards.products[index];
  }
  /**
   * Searches within one panel, because a search of the whole screen by a name such as `lab_num1`
   * couldn't tell the cards apart.
   */
  private part(index: number, name: string): Node {
    return this.find(`n_card${index}`).findDeep(name)!;
  }
  private setText(index: number, name: string, text: string): void {
    this.part(index, name).getComponent(Label)!.text = text;
  }

  private refresh(): void {
    const { gd } = this;
    // `getState` means that the card is active. `isGet` means that today's gems have been claimed.
    gd.monthCards().forEach(({ getState, isGet }, i) => {
      const { button: name, days } = KINDS[i];
      const button = this.find(name);
      // There are three cases: an inactive card shows its price, an active one offers today's
      // claim, and after the claim it shows the text for claimed gems.
      setButtonText(
        button,
        getState ? TEXTS[isGet ? CLAIMED_TEXT : CLAIM_TEXT] : `${priceOf(gd, this.product(i))} 购买`,
        'green',
      );
      showButtonBadge(button, getState && !isGet);
      this.part(i, 'img_target').getComponent(Sprite)!.picture = getState ? SEAL_ON : SEAL_OFF;
      // Stays empty for an inactive card and for the permanent one, which has no days to count
      // down.
      this.setText(i, 'lab_time', getState && days ? `剩余天数: ${gd.cardDaysLeft(i)}天` : '');
    });
  }

  /**
   * Reads the state again at the time of the tap instead of relying on the last `refresh`. An
   * active card never reaches the checkout, and a tap after today's claim does nothing.
   */
  private buyOrClaim(index: number): void {
    const { gd } = this;
    const { getState, isGet } = gd.monthCards()[index];
    if (!getState) this.checkout.pay(this.product(index));
    else if (!isGet) this.claims.run((done) => claimMonthCard(gd, index, done));
  }
}
