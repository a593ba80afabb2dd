import { EVENTS } from '../../center/events/table';
import { input, type Node, type NodeSpec } from '../../engine';
import { node, selectTab, popup, tabs, type Line } from '../../ui';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { offerList, OfferScreen } from '../shop/offer';
import { ExchangeList, exchangeList } from './exchangeList';
import { taskList } from './taskList';

/** What a page can hold. */
const LISTS = {
  tasks: (h: number) => taskList('n_tasks', { h, y: 0 }),
  goods: (h: number) => exchangeList('n_goods', { h, y: 0 }),
  gifts: (h: number) => ({ ...offerList('n_list', 2, { h }), y: h / 2 }),
};
type Page = keyof typeof LISTS;

/** `head` stands above the tabs; each page has the text of its tab, and all are so high. */
export const eventPages = (
  name: string,
  title: string,
  head: readonly Line[],
  texts: Partial<Record<Page, string>>,
  h: number,
): NodeSpec => {
  const pages = Object.keys(texts) as Page[];
  return popup({ name, w: 672, title }, [
    ...head,
    tabs(
      'n_tabs',
      pages.map((page) => [`btn_${page}`, texts[page]!] as const),
      { w: 616, badge: true },
    ),
    node(
      'n_pages',
      { w: 616, h },
      pages.map((page) => LISTS[page](h)),
    ),
  ]);
};

/** An event that is a pop-up: what its coins are good for, and gifts with more of them. */
export abstract class EventPages extends OfferScreen {
  protected abstract readonly event: 'carnival' | 'killDrop';
  /** Colour of its gifts. */
  protected abstract readonly background: number;
  protected readonly tabs: readonly Node[] = this.find('n_tabs').children;

  override onLoad(): void {
    super.onLoad();
    input.multiTouch = false;
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.openPage(i)));
  }

  /** What it gives for coins says what it is, as its gifts do. */
  protected override bindCellTips(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
  }

  override start(): void {
    const { event, background } = this;
    this.sell(EVENTS[event].gifts, { background: background });
    this.find('n_goods', ExchangeList).show(event);
    this.openPage(0);
  }

  override onDestroy(): void {
    input.multiTouch = true;
    super.onDestroy();
  }

  private openPage(page: number): void {
    selectTab(this.tabs, page);
    this.find('n_pages').children.forEach((list, i) => (list.active = i === page));
  }
}
