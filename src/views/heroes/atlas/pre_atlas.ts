import { component, Label, Layout, Sprite, type Node } from '../../../engine';
import { CELL, image, label, node, well, type PictureName } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Things of one rarity. */
export interface Section {
  title: PictureName;
  /** Percent of draws that bring one of them, as the table states it; only for crates and recruitment. */
  odds?: number;
  /** Makes a cell for each of them. */
  cells: readonly (() => Node)[];
  /** Gives one back to its pool. */
  release(cell: Node): void;
}

export const WIDTH = 656;
const COLUMNS = 5;
const GAP = 10;
const HEAD_HEIGHT = 74;
const PADDING = (WIDTH - COLUMNS * (CELL + GAP) + GAP) / 2;

/** One rarity in the catalogue: its name, its odds if it has any, and all that belongs to it. */
export class pre_atlas extends BaseView {
  static readonly prefab = node('pre_atlas', { w: WIDTH, h: HEAD_HEIGHT, anchorY: 1 }, [
    well('n_ground', { w: WIDTH, h: HEAD_HEIGHT, anchorY: 1 }),
    image('img_title', null, { x: 0, y: -40 }),
    label('lbl_odds', '', { style: 'note', x: WIDTH / 2 - 18, y: -40, align: 'right', w: 220 }),
    node(
      'n_list',
      { w: WIDTH, y: -HEAD_HEIGHT, anchorY: 1 },
      [],
      [
        component(Layout, {
          type: 'grid',
          spacingX: GAP,
          spacingY: GAP,
          left: PADDING,
          right: PADDING,
          bottom: PADDING,
        }),
      ],
    ),
  ]);

  private readonly n_list = this.find('n_list');
  private section!: Section;

  /** Sets the final height; the cells come when the section is in sight. */
  show(section: Section): void {
    const { title, odds, cells } = section;
    const rows = Math.ceil(cells.length / COLUMNS);
    this.section = section;
    this.node.height = this.find('n_ground').height = HEAD_HEIGHT + rows * (CELL + GAP) - GAP + PADDING;
    const titleSprite = this.find('img_title', Sprite);
    titleSprite.picture = title.includes('/') ? title : `img/ui/${title}`;
    // Odds stand to its right: it begins where the cells do.
    if (odds !== undefined) {
      titleSprite.node.anchorX = 0;
      titleSprite.node.x = PADDING - WIDTH / 2;
      this.find('lbl_odds', Label).text = `含保底概率${odds}%`;
    }
  }

  setInView(isInView: boolean): void {
    const { n_list, section } = this;
    if (isInView === n_list.children.length > 0) return;
    if (isInView) for (const make of section.cells) n_list.addChild(make());
    else this.close_cb();
  }

  /** Gives all cells back to their pools; the section stays. */
  close_cb(): void {
    for (const cell of [...this.n_list.children].reverse()) this.section.release(cell);
  }
}
