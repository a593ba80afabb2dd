/*
 * Shows a row of heroes, the skills of the selected one and the extra rewards, and sells them as a
 * single product. The selection lives in `gd.netData.curSelfChooseeRoleID`: `start` restores it,
 * and `choose` updates both it and the display. The close button, the reward event and the end of
 * the countdown all leave through `btn_close_cb`.
 */
import { chooseHero } from '../../center/actions/offers';
import { OFFERS } from '../../center/offers/table';
import { defines, enums } from '../../configs';
import { instantiate, Label, type Node } from '../../engine';
import { button, CELL, countdown, image, label, popup, row, showName, well } from '../../ui';
import { pre_roleHead2 } from '../heroes/cells/pre_roleHead2';
import { HeroFigure, heroFigure } from '../heroes/heroFigure';
import { showSkills, skillPanel, skillInfosOf } from '../heroes/role/skills';
import { BaseView } from '../host/baseView';
import { startCountdown } from '../host/countdown';
import { CellRow } from '../rewards/cellRow';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { priceOf, Checkout } from './checkout';

/**
 * Passed to `showName` for whichever hero is selected, in place of the hero's own quality, which
 * is used only for the skills.
 */
const SSR_NAME_COLOR_QUALITY = 5;

/** An offer that is available for a few hours. The player chooses one of five heroes, and also gets gems and gold. */
export class layer_selfChooseGift extends BaseView {
  static readonly prefab = popup({ name: 'layer_selfChooseGift', w: 680, title: '自选伙伴', gap: 12 }, [
    countdown('lbl_time'),
    row('n_roleHead', [], { h: CELL, gap: 10 }),
    well('n_stage', { w: 630, h: 220 }, [
      image('img_ground', 'img/screens/stage', { y: -74, scale: 0.8 }),
      heroFigure('sp_role', { y: -68, scale: 0.78 }),
      label('img_name', '', { style: 'heading', x: -290, y: 80, align: 'left' }),
    ]),
    skillPanel({ w: 630, size: 27 }),
    row('n_reward', [], { h: CELL, gap: 26 }),
    label('lbl_note', '已拥有的伙伴会变为30个碎片', { style: 'note' }),
    button('btn_buy', '', { size: 'large', price: { text: '' } }),
  ]);

  private readonly cells = new CellRow(this, this.find('n_reward'));
  private readonly checkout = new Checkout(this);
  private readonly heads: Node[] = [];
  /**
   * A single marker is shared by all heads and moves to the selected one.
   */
  private readonly selection = instantiate(image('img_select', 'select'));
  private readonly product = OFFERS.chosenHero.products[0];

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.on('onSelfChooseGiftReward', this.btn_close_cb);
    // The checkout receives only the product, not the hero, so the choice has to be recorded by
    // `chooseHero` before the player pays.
    this.bindBtn(this.find('btn_buy'), () => this.checkout.pay(this.product));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    const { gd } = this;
    const { item } = enums.commonType;
    // Heads are pushed in the order of `selfChooseRoleId`, so one index addresses both the hero
    // and its head. This must be finished before `choose` runs, which attaches the marker to a
    // head.
    defines.selfChooseRoleId.forEach((hero, index) => {
      const head = instantiate(pre_roleHead2.prefab, pre_roleHead2);
      this.find('n_roleHead').addChild(head);
      head.getComponent(pre_roleHead2)!.show(hero, index);
      this.bindBtn(head, () => this.choose(index));
      this.heads.push(head);
    });
    // Item ids and amounts are paired by index, so the two lists must stay in the same order.
    this.cells.show(
      defines.selfChooseItemId.map((cId, i) => ({ cType: item, cId, cNum: defines.selfChooseItemNum[i] })),
    );
    this.find('lbl_cost', Label).text = priceOf(gd, this.product);
    // A saved hero in third place gives index 2. If the saved id isn't in the list, `indexOf`
    // gives -1 and the first hero is selected.
    this.choose(Math.max(defines.selfChooseRoleId.indexOf(gd.netData.curSelfChooseeRoleID as 18), 0));
    // If the offer has already expired, this closes the pop-up immediately.
    startCountdown(
      this.find('lbl_time', Label),
      () => gd.heroOfferTimeLeft(),
      () => this.btn_close_cb(),
    );
  }

  private choose(index: number): void {
    const { gd } = this;
    const hero = defines.selfChooseRoleId[index];
    // The check avoids recording the same hero again, for example when `start` restores the saved
    // choice.
    if (gd.netData.curSelfChooseeRoleID !== hero) chooseHero(gd, hero);
    this.selection.removeFromParent();
    this.heads[index].addChild(this.selection);
    const { name, quality, skillList } = gd.mgr_table.getT_roleConfig()[hero];
    showName(this.find('img_name', Label), name, SSR_NAME_COLOR_QUALITY);
    this.find('sp_role', HeroFigure).show(hero);
    // The skills are shown as they are for a hero without breakthroughs.
    const breakthroughs = 0;
    showSkills(this, skillInfosOf(gd, skillList, quality, breakthroughs));
  }

  private btn_close_cb(): void {
    this.cells.clear();
    this.emit('upDateSelfChooseGiftBtnShow');
    this.closeSelf();
  }
}
