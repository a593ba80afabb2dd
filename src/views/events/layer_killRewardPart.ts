import { EVENTS } from '../../center/events/table';
import { defines, enums } from '../../configs';
import { input, Label } from '../../engine';
import { countdown, label, node, pickTab, pill, popup, tabs } from '../../ui';
import { countDown } from '../host/countdown';
import { offerList, OfferScreen } from '../shop/offer';
import { ExchangeList, exchangeList } from './exchangeList';

const { topValueType } = enums;

const H = 720;
const TABS = [
  ['btn_goods', '任务'],
  ['btn_gifts', '礼包'],
] as const;
const PAGES = ['n_goods', 'n_list'];

/** Zombies drop paper cuts: what they are good for, and some more of them. */
export class layer_killRewardPart extends OfferScreen {
  static readonly prefab = popup({ name: 'layer_killRewardPart', w: 672, title: EVENTS.killDrop.title }, [
    countdown('lbl_time', '', { w: 460 }),
    [pill('lbl_money', `img/item/img_item_${topValueType.partKillReward}`), label('lbl_today', '', { w: 380 })],
    tabs('n_tabs', TABS, { w: 616 }),
    node('n_pages', { w: 616, h: H }, [
      exchangeList('n_goods', { h: H, y: 0 }),
      { ...offerList('n_list', 2, { h: H }), y: H / 2 },
    ]),
  ]);

  private readonly tabs = TABS.map(([name]) => this.find(name));

  override onLoad(): void {
    super.onLoad();
    input.multiTouch = false;
    this.on('onUpdtKillRewardInfo', this.showMoney);
    this.on('onTopValueChange', this.showMoney);
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.turnTo(i)));
  }

  override start(): void {
    const { gd } = this;
    this.sell(EVENTS.killDrop.gifts, { paper: 2 });
    this.find('n_goods', ExchangeList).show('killDrop');
    this.turnTo(0);
    this.showMoney();
    const { endTime1 } = gd.mgr_game.killRewardActivityInfo;
    countDown(
      this.find('lbl_time', Label),
      () => `活动剩余时间：${gd.mgr_tool.setContinuedTime3(endTime1 - gd.serverTime)}`,
    );
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  private turnTo(page: number): void {
    pickTab(this.tabs, page);
    PAGES.forEach((name, i) => (this.find(name).active = i === page));
  }

  private showMoney(): void {
    const { partMoney, moneyNumOneDay } = this.gd.netData.killRewardInfo;
    this.find('lbl_money', Label).text = `x${partMoney}`;
    this.find('lbl_today', Label).text = `今日获得数:  (${moneyNumOneDay}/${defines.killRewardMaxMoneyOneDay})`;
  }
}
