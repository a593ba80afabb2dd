import { Component, instantiate, ScrollView, type Node, type Prefab } from '../../engine';

interface Item extends Component {
  setData(entry: unknown): void;
}

/**
 * Shows lists of thousands of entries with only a few nodes. Nodes that scroll out of view are reused for the next
 * entries. Add this component to a node with a scroll view. The content of the scroll view must not have a layout.
 */
export class com_scroll extends Component {
  /** Prefab of an item. It must have a component of the same name, which receives entries through `setData`. */
  pbTempItem: Prefab | null = null;
  /** Number of items that are visible at the same time. */
  onPageNum = 4;

  private readonly scroll = this.find(this.node.name, ScrollView);
  private readonly items: Node[] = [];
  /** Index of the entry that each item currently shows. */
  private readonly shown: number[] = [];
  private list: readonly unknown[] = [];

  override onLoad(): void {
    this.node.on('scrolling', () => this.fill());
  }

  setData(list: readonly unknown[]): void {
    const { items, scroll, pbTempItem } = this;
    if (!pbTempItem) throw new Error(`${this.node.name}: pbTempItem is not set`);
    while (items.length <= this.onPageNum) {
      const item = instantiate(pbTempItem.spec, pbTempItem.type);
      scroll.content.addChild(item);
      items.push(item);
    }
    this.list = list;
    this.shown.length = 0;
    const [{ width, height }] = items;
    if (scroll.horizontal) scroll.content.width = width * list.length;
    else scroll.content.height = height * list.length;
    scroll.scrollToTop();
    this.fill();
  }

  private fill(): void {
    const { items, list, scroll } = this;
    const [{ width, height }] = items;
    const size = scroll.horizontal ? width : height;
    const last = Math.max(list.length - items.length, 0);
    const first = Math.min(Math.max(Math.floor(scroll.offset / size), 0), last);
    for (let entry = first; entry < first + items.length; entry++) {
      const slot = entry % items.length;
      const item = items[slot];
      item.active = entry < list.length;
      if (!item.active || this.shown[slot] === entry) continue;
      this.shown[slot] = entry;
      this.placeItem(item, entry * size);
      item.getComponent<Item>(this.pbTempItem!.name)?.setData(list[entry]);
    }
  }

  /** Places an item at the given distance from the start of the content. */
  private placeItem(item: Node, from: number): void {
    const { content, horizontal } = this.scroll;
    if (horizontal) item.x = from - content.anchorX * content.width + item.anchorX * item.width;
    else item.y = (1 - content.anchorY) * content.height - from - (1 - item.anchorY) * item.height;
  }
}
