import { EVENTS } from '../../center/events/table';
import { enums } from '../../configs';
import { input, Label } from '../../engine';
import { countdown, node, pickTab, pill, popup, tabs } from '../../ui';
import { badge } from '../host/badge';
import { countDown } from '../host/countdown';
import { pop } from '../rewards/pop';
import { offerList, OfferScreen } from '../shop/offer';
import { ExchangeList, exchangeList } from './exchangeList';
import { TaskList, taskList } from './taskList';

const H = 780;
const TABS = [
  ['btn_tasks', '任务'],
  ['btn_shop', '兑换'],
  ['btn_gifts', '礼包'],
] as const;
const PAGES = ['n_tasks', 'n_goods', 'n_list'];

/** Ten days of tasks that pay cups, and what cups are good for. */
export class layer_carnival extends OfferScreen {
  static readonly prefab = popup({ name: 'layer_carnival', w: 672, title: '奖杯嘉年华' }, [
    [pill('lbl_cups', `img/item/img_item_${enums.topValueType.gift}`), countdown('lbl_time', '', { w: 420 })],
    tabs('n_tabs', TABS, { w: 616, red: true }),
    node('n_pages', { w: 616, h: H }, [
      taskList('n_tasks', { h: H, y: 0 }),
      exchangeList('n_goods', { h: H, y: 0 }),
      { ...offerList('n_list', 2, { h: H }), y: H / 2 },
    ]),
  ]);

  private readonly tabs = TABS.map(([name]) => this.find(name));

  override onLoad(): void {
    super.onLoad();
    input.multiTouch = false;
    this.on('onTopValueChange', (type) => {
      if (type === enums.topValueType.gift) this.gain();
    });
    this.on('upDateCarnivalInfo_cb', this.showTasks);
    this.on('onUpdateDayTime', this.showCups);
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.turnTo(i)));
  }

  override start(): void {
    const { gd } = this;
    this.sell(EVENTS.carnival.gifts, { paper: 1 });
    this.showTasks();
    this.find('n_goods', ExchangeList).show('carnival');
    this.turnTo(0);
    this.showCups();
    badge(this, this.tabs[0], 'carnival');
    countDown(this.find('lbl_time', Label), () => `活动剩余时间：${gd.countTimeDayHourMinuteSecond()}`);
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  private showTasks(): void {
    this.find('n_tasks', TaskList).show('carnival');
  }

  private turnTo(page: number): void {
    pickTab(this.tabs, page);
    PAGES.forEach((name, i) => (this.find(name).active = i === page));
  }

  private gain(): void {
    this.showCups();
    pop(this.find('lbl_cups'), 1.4);
  }
  private showCups(): void {
    this.find('lbl_cups', Label).text = `x${this.gd.netData.carnivalInfo.giftNum}`;
  }
}
