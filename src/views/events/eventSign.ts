/*
 * Shows an event's check-in track, sells its paid upgrade and lets the player buy days ahead. The
 * owner must call `show` first, because it sets the event that refresh and the button handlers
 * look up in EVENTS. After that, refresh redraws everything from the save, both on `show` and
 * whenever the sign status message arrives. The two factories at the end lay out the same four
 * named parts, for a full screen or a pop-up, and attach the class as a component.
 */
import { buyEventDay, claimEventDay } from '../../center/actions/events';
import { EVENTS, type SignEventId } from '../../center/events/table';
import { rewardState } from '../../center/record';
import type { TrackKind } from '../../center/rewardTracks';
import { enums } from '../../configs';
import { component, Label, type NodeSpec } from '../../engine';
import { button, column, label, node, setButtonTone } from '../../ui';
import { BaseView } from '../host/baseView';
import { TrackList, trackList } from '../rewards/track';
import { ClaimGuard } from '../shop/claimGuard';
import { showFailure } from '../shop/showFailure';
import { Checkout } from '../shop/checkout';

const { tipStr, topValueType } = enums;

/**
 * An event's check-in rewards, with one step for each day on which the player logs in. Usage:
 * `this.find('n_sign', EventSign).show('blindBox')`.
 */
export class EventSign extends BaseView {
  private readonly btn_buy = this.find('btn_buy');
  private readonly btn_day = this.find('btn_day');
  private readonly days = this.find('n_days', TrackList);
  private readonly checkout = new Checkout(this);
  private event!: SignEventId;
  /**
   * Claims go through this guard, which passes claimEventDay the `done` callback that ends the
   * claim.
   */
  private readonly claims = new ClaimGuard(this);

  override onLoad(): void {
    this.on('upDateOpenBoxTwoSignStatus', this.refresh);
    this.bindBtn(this.btn_buy, () => this.checkout.pay(EVENTS[this.event].sign.product));
    this.bindBtn(this.btn_day, this.btn_day_cb);
  }

  show(event: SignEventId): void {
    this.event = event;
    // The track has to be filled before scrollToStep can move to one of its steps.
    this.refresh();
    const steps = this.gd.eventSignInDays(event);
    // Finds the first day with a claimable reward on either track. If days 1 and 2 are claimed and
    // day 3 has only a claimable paid reward, the list scrolls to day 3. With nothing to claim it
    // scrolls to 0.
    const firstClaimable = steps.find(({ free, paid }) =>
      [...free, ...paid].some(({ state }) => state === rewardState.claimable),
    );
    this.days.scrollToStep(firstClaimable?.goal ?? 0);
  }

  private refresh(): void {
    const { gd, event, btn_buy } = this;
    const { sign } = EVENTS[event];
    const { superGift, signDay } = sign.state(gd.netData);
    const product = gd.productIdToReward[sign.product];
    this.days.show(gd.eventSignInDays(event), (track, day) => this.claim(track, day));
    this.find('lab_dayNum', Label).text = `已签到天数 ${signDay}`;
    // Prices are stored in hundredths of a yuan, so 1800 is shown as 18元. The fallback of 0 never
    // reaches the player, because the button is hidden when there is no product.
    this.find('lbl_price', Label).text = superGift ? '已激活' : `${(product?.price ?? 0) / 100}元 激活豪礼`;
    btn_buy.active = !!product;
    setButtonTone(btn_buy, superGift ? 'on' : 'green');
    // Once the upgrade is owned, the button stays visible as a status display but can't be
    // pressed.
    this.setBtnCanClick(btn_buy, !superGift, false);
    // Unlocking ahead is offered only while days remain: with 7 days in total, the button is there
    // at `signDay` 6 and gone at 7.
    this.btn_day.active = signDay < sign.days(gd);
  }

  private claim(track: TrackKind, day: number): void {
    this.claims.run((done) => claimEventDay(this.gd, this.event, track, day, done));
  }

  /** Lets the player unlock the next day early for gems. */
  private btn_day_cb(): void {
    const { gd, event } = this;
    const { dayPrice } = EVENTS[event].sign;
    // Checked before the confirmation opens, so a player who is short of gems gets a tip and no
    // question. Exactly `dayPrice` gems is enough.
    if (gd.netData.gem < dayPrice) {
      this.showTip(tipStr.gemNotEnough);
      return;
    }
    gd.open('layer_celebrateTips', topValueType.gem, dayPrice, () => {
      const result = buyEventDay(gd, event);
      // The callback runs after the player has answered another layer, and this view may be gone
      // by then, so a failure is shown only if it still exists.
      if (!result.ok && this.valid) showFailure(this, result);
    });
  }
}

/** Creates the check-in as a page of a full screen. */
export const eventSignPage = (name: string, top: number): NodeSpec =>
  node(
    name,
    { active: false },
    [
      label('lab_dayNum', '', { style: 'heading', x: -330, align: 'left', w: 320, h: 40, top: top + 12 }),
      button('btn_day', '提前解锁', { size: 'small', tone: 'blue', x: 235, w: 200, top }),
      trackList('n_days', { top: top + 76, bottom: 132 }),
      button('btn_buy', '', { size: 'large', w: 420, bottom: 18, price: { text: '', name: 'lbl_price' } }),
    ],
    [component(EventSign)],
  );

/** Creates the check-in as part of a pop-up. */
export const eventSign = (name: string, h: number): NodeSpec =>
  column(
    name,
    [
      [
        label('lab_dayNum', '', { style: 'heading', w: 320, h: 40 }),
        button('btn_day', '提前解锁', { size: 'small', w: 200 }),
      ],
      trackList('n_days', { w: 700, h, y: -h / 2 }),
      button('btn_buy', '', { size: 'large', w: 420, price: { text: '', name: 'lbl_price' } }),
    ],
    { components: [component(EventSign)] },
  );
