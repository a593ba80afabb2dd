import { EVENTS } from '../../center/events/table';
import { input, type Node, type NodeSpec } from '../../engine';
import { node, selectTab, popup, tabs, type LayoutLine } from '../../ui';
import { openRewardTip } from '../rewards/pre_rewardShow';
import { offerList, OfferScreen } from '../shop/offer';
import { ExchangeList, exchangeList } from './exchangeList';
import { taskList } from './taskList';

/** The lists that can be used as pages. */
const LISTS = {
  tasks: (h: number) => taskList('n_tasks', { h, y: 0 }),
  goods: (h: number) => exchangeList('n_goods', { h, y: 0 }),
  gifts: (h: number) => ({ ...offerList('n_list', 2, { h }), y: h / 2 }),
};
type Page = keyof typeof LISTS;

/**
 * Creates a pop-up with tabs. `head` is displayed above the tabs, and `texts` contains the title of each page's tab.
 */
export const eventPages = (
  name: string,
  title: string,
  head: readonly LayoutLine[],
  texts: Partial<Record<Page, string>>,
  pageHeight: number,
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
      { w: 616, h: pageHeight },
      pages.map((page) => LISTS[page](pageHeight)),
    ),
  ]);
};

/**
 * Base class of event pop-ups with tabs. They sell goods for the event's coins, and gifts that contain more coins. The
 * carnival also has a page with tasks.
 */
export abstract class EventPages extends OfferScreen {
  protected abstract readonly event: 'carnival' | 'killDrop';
  /** Index of the gifts' background colour, 0 to 3. */
  protected abstract readonly giftColor: number;
  protected readonly tabs: readonly Node[] = this.find('n_tabs').children;

  override onLoad(): void {
    super.onLoad();
    input.multiTouch = false;
    this.tabs.forEach((tab, i) => this.bindBtn(tab, () => this.openPage(i)));
  }

  /** Shows descriptions for the contents of goods as well as gifts. */
  protected override bindCellTips(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
  }

  override start(): void {
    const { event, giftColor } = this;
    this.addProducts(EVENTS[event].gifts, { background: giftColor });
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
