/*
 * Fills an offer popup with the gift products of one event, chosen by the `kind` passed to `show`.
 * Closing it emits `upDateTurnTableTicket` for either kind.
 */
import { takeTurntableGift } from '../../center/actions/shop';
import { EVENTS } from '../../center/events/table';
import { enums, type EnumValue } from '../../configs';
import { offerPopup, OfferScreen } from '../shop/offer';

const { commonType, topValueType } = enums;
/**
 * Used both for display and for the claim, so the player gets what the offer shows.
 */
const DAILY_GIFT = [
  { cType: commonType.item, cId: topValueType.gem, cNum: 20 },
  { cType: commonType.item, cId: topValueType.turnTabelCoin, cNum: 1 },
];

/** Sells the gifts of the turntable or of the key draw. The turntable also has a free gift every day. */
export class layer_turnTableGIft extends OfferScreen {
  static readonly prefab = offerPopup('layer_turnTableGIft', 3, '礼包');

  show(kind: EnumValue<'eventGifts'> = enums.eventGifts.turntable): void {
    // Returns early, so the key draw gets no daily gift.
    if (kind === enums.eventGifts.keyDraw) {
      this.addProducts(EVENTS.keyDraw.gifts);
      return;
    }
    // A function, so that the price text and the button state follow `freeGiftNum` after a claim.
    const isClaimable = (): boolean => this.gd.netData.turnTableInfo.freeGiftNum > 0;
    this.addOffer({
      name: '每日星币礼包',
      contents: DAILY_GIFT,
      price: () => (isClaimable() ? '免费' : '已领取'),
      isClaimable,
      claim: (done) => takeTurntableGift(this.gd, DAILY_GIFT, done),
    });
    this.addProducts(EVENTS.turnTable.gifts);
  }

  protected override btn_close_cb(): void {
    this.emit('upDateTurnTableTicket');
    super.btn_close_cb();
  }
}
