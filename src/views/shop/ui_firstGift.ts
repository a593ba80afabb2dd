/*
 * Shows one gift at a time, as chosen by `firstGift`, with a button either to pay for it or to
 * collect it. Payment starts in the checkout, and the `onFirstGiftReward` event then redraws the
 * pop-up. Collecting ends in another redraw, which moves on to the next gift or closes the pop-up
 * when none is left. No gift is stored here: each redraw and each payment asks `firstGift` again.
 */
import { claimFirstGift, firstGift } from '../../center/actions/offers';
import { defines, enums } from '../../configs';
import { Label, Sprite } from '../../engine';
import { button, CELL, image, label, node, popup, row, well } from '../../ui';
import { pictureVariants, labelVariants } from '../../ui/picture-variants';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { BaseView } from '../host/baseView';
import { CellRow } from '../rewards/cellRow';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { ClaimGuard } from './claimGuard';
import { priceOf, Checkout } from './checkout';

const BOXES = pictureVariants.ui_firstGift.res_boxReward;
const TEXTS = labelVariants.ui_firstGift.res_desc;
const NEW_HERO_TYPE = 1;

/** Sells seven gifts one after another. Each is better than the previous one. */
export class ui_firstGift extends BaseView {
  /**
   * The two buttons share one place, and `refresh` makes just one of them active.
   */
  static readonly prefab = popup({ name: 'ui_firstGift', w: 620, title: '首充礼包' }, [
    label('img_desc', '', { style: 'heading', w: 540 }),
    well('n_stage', { w: 540, h: 320 }, [
      image('img_ground', 'img/screens/stage', { y: -104 }),
      image('img_boxIcon', null, { y: 6 }),
      heroFigure('sp_body', { y: -96, scale: 1.1 }),
      label('lbl_tier', '', { style: 'name', x: -252, y: 136, align: 'left' }),
    ]),
    label('lbl_now', '立即获得奖励'),
    row('n_item', [], { h: CELL, gap: 26 }),
    node('n_buttons', { w: 300, h: 104 }, [
      button('btn_get', '', { size: 'large', price: { text: '' } }),
      button('btn_getReward', '领取', { size: 'large', badge: true }),
    ]),
  ]);

  private readonly cells = new CellRow(this, this.find('n_item'));
  private readonly checkout = new Checkout(this);
  private readonly claims = new ClaimGuard(this);

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onFirstGiftReward', this.refresh);
    // Looks up the gift at the moment of the tap, because the same button serves one gift after
    // another.
    this.bindBtn(this.find('btn_get'), () => this.checkout.pay(firstGift(this.gd)?.product));
    this.bindBtn(this.find('btn_getReward'), this.btn_getReward_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.refresh();
  }

  /** Shows the next gift, or closes the pop-up if all gifts have been claimed. */
  private refresh(): void {
    const { gd } = this;
    const gift = firstGift(gd);
    // `start` also comes through here, so the pop-up closes at once if it is opened with nothing
    // left.
    if (!gift) {
      this.btn_close_cb();
      return;
    }
    const { tier, product, rewards, isBought } = gift;
    this.find('btn_get').active = !isBought;
    this.find('btn_getReward').active = isBought;
    this.find('lbl_cost', Label).text = priceOf(gd, product);
    this.find('img_desc', Label).text = TEXTS[tier];
    // Tiers count from 0: with seven gifts, tier 0 reads 第1份，共7份.
    this.find('lbl_tier', Label).text = `第${tier + 1}份，共${defines.firstGiftIDList.length}份`;
    this.cells.show(rewards);

    // The first reward alone decides what stands on the stage, so a gift must contain at least
    // one.
    const [first] = rewards;
    const isHero = first.cType === enums.commonType.role;
    // Hero and box are both updated on each redraw, since the previous gift may have shown the
    // other one. A gift that doesn't start with a hero passes 0.
    this.find('sp_body', HeroFigure).show(isHero ? first.cId : 0);
    this.find('img_ground').active = isHero;
    this.find('img_boxIcon').active = !isHero;
    // Tiers 0 and 1 both use the first picture and tier 2 the second; `Math.max` keeps tier 0 from
    // asking for index -1.
    if (!isHero) this.find('img_boxIcon', Sprite).picture = BOXES[Math.max(tier - 1, 0)];
  }

  private btn_getReward_cb(): void {
    const { gd } = this;
    this.claims.run((done) =>
      claimFirstGift(gd, (heroes) => {
        // The hero animation opens only if the claim brought heroes, with one entry of amount 1
        // for each id.
        if (heroes.length) {
          const results = heroes.map((rId) => ({ rType: NEW_HERO_TYPE, rId, rNum: 1 }) as const);
          gd.open('layer_roleGachaEffect', results);
        }
        done();
        // The pop-up may be gone by the time the claim completes, so it is redrawn only if it
        // still exists. `done` is called in either case.
        if (this.valid) this.refresh();
      }),
    );
  }

  /** Closing this pop-up may open the three-day gift. */
  private btn_close_cb(): void {
    // Used both by the close button and by `refresh` after the last gift, so the cells are cleared
    // and `upDateFirstBtnShow` is emitted either way.
    const { gd } = this;
    this.cells.clear();
    this.emit('upDateFirstBtnShow');
    this.closeSelf();
    gd.mgr_game.isShowThreeDayGift();
  }
}
