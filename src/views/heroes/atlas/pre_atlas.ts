import { component, Label, Layout, Sprite, type Node } from '../../../engine';
import { CELL, image, label, node, picturePath, well, type PictureName } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** The items of one rarity in the catalogue. */
export interface Section {
  title: PictureName;
  /** Probability of this rarity in percent. Only for crates and recruitment. */
  odds?: number;
  /** Functions that create the cells, one for each item. */
  cells: readonly (() => Node)[];
  /** Returns a cell to its pool. */
  release(cell: Node): void;
}

export const WIDTH = 656;
const COLUMNS = 5;
const GAP = 10;
const HEAD_HEIGHT = 74;
const PADDING = (WIDTH - COLUMNS * (CELL + GAP) + GAP) / 2;

/** A section of the catalogue with all items of one rarity. */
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

  /** Sets the section's full height. `setInView` creates the cells later. */
  show(section: Section): void {
    const { title, odds, cells } = section;
    const rows = Math.ceil(cells.length / COLUMNS);
    this.section = section;
    this.node.height = this.find('n_ground').height = HEAD_HEIGHT + rows * (CELL + GAP) - GAP + PADDING;
    const titleSprite = this.find('img_title', Sprite);
    titleSprite.picture = picturePath(title);
    // Make room for the odds on the right.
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

  /** Returns all cells to their pools. `setInView` can create them again. */
  close_cb(): void {
    for (const cell of [...this.n_list.children].reverse()) this.section.release(cell);
  }
}
