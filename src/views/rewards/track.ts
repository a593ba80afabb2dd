import { trackKind, type TrackKind, type TrackReward, type TrackStep } from '../../center/rewardTracks';
import { enums } from '../../configs';
import { component, instantiate, Label, ScrollView, type Node, type NodeSpec } from '../../engine';
import { card, image, label, list, virtualList, node, type ListOptions, type PictureName } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { TRACK_CELL, TrackCell } from './trackCell';

const { lockOfReward } = enums.tipStr;
const CELL_BACKGROUNDS = pictureVariants.pre_cardPassCheck.sp_equipBtn as readonly PictureName[];
const ROW = { w: 672, h: 199 };
const GAP = 14;
/** Horizontal positions of the columns: the free rewards, the line with the steps, and the paid rewards. */
export const TRACK_X = { free: -236, step: -84, paid: 150 };
/** Layout of tracks without paid rewards. */
const FREE_ONLY_LAYOUT = { w: 560, step: -130, free: 90 };
/** Available width for paid rewards. If there are more than two, they are scaled down. */
const PAID_WIDTH = 328;
/** Number of steps that are visible without scrolling. */
const VISIBLE_STEPS = 3;

const STEP_NODES = ['img_line', 'img_reached', 'img_point', 'lab'];
const stepRow: NodeSpec = card('n_row', ROW, [
  node('n_cells'),
  image('img_line', 'img/ui/color_default', { x: TRACK_X.step, w: 10, h: ROW.h + GAP, color: 0xd9c6a3 }),
  image('img_reached', 'img/ui/color_default', { x: TRACK_X.step, w: 10, h: ROW.h + GAP, color: 0xf59a23 }),
  image('img_point', 'round', { x: TRACK_X.step, w: 64, h: 64 }),
  label('lab', '', { style: 'outlined', size: 30, x: TRACK_X.step, y: 3, w: 58 }),
]);

/**
 * A list of steps with the free and the paid rewards of each. Steps are days, levels, or numbers of draws or sorties.
 * Funds have no free rewards, so the rewards of the cheaper fund are shown in their place. Call `this.find('n_levels',
 * TrackList).show(steps, (track, goal) => …)` at the start and after every change.
 */
export class TrackList extends BaseView {
  private readonly scroll = this.node.getComponent(ScrollView)!;
  private steps = new Map<number, TrackStep>();
  private claim: (track: TrackKind, goal: number) => void = () => {};
  private buy: (track: TrackKind, index: number) => void = () => {};
  private lockedTip: string = lockOfReward;
  private background = CELL_BACKGROUNDS[0];
  private readonly rows = virtualList<number>(this.scroll, {
    ...ROW,
    make: () => instantiate(stepRow),
    fill: (row, goal) => this.fill(row, goal),
  });

  /**
   * `background` selects the background of the cells, from 0 to 2.
   * `buy` is called when the player taps a reward that hasn't been bought. `index` is the reward's index within its
   * step and track.
   * `lockedTip` is shown when the player taps a reward of a step that hasn't been reached.
   */
  show(
    steps: readonly TrackStep[],
    claim: (track: TrackKind, goal: number) => void,
    background = 0,
    buy: (track: TrackKind, index: number) => void = () => {},
    lockedTip: string = lockOfReward,
  ): void {
    this.lockedTip = lockedTip;
    this.claim = claim;
    this.buy = buy;
    this.background = CELL_BACKGROUNDS[Math.min(background, CELL_BACKGROUNDS.length - 1)];
    this.steps = new Map(steps.map((one) => [one.goal, one]));
    this.rows.refill([...this.steps.keys()]);
  }

  /** Scrolls to a step. `index` starts at 1. The first steps are visible without scrolling. */
  scrollToStep(index: number): void {
    if (index <= VISIBLE_STEPS) return;
    const { y } = this.rows.placeOf(index - 1);
    this.scroll.offset = Math.min(-y - (ROW.h + GAP) / 2, this.scroll.maxOffset);
  }

  /** Fills a row with the rewards of a step. A reused row keeps its cells. */
  private fill(row: Node, goal: number): void {
    const { free, paid, isReached } = this.steps.get(goal)!;
    const x = paid.length ? TRACK_X : { ...TRACK_X, ...FREE_ONLY_LAYOUT };
    const cells = row.getChildByName('n_cells')!;
    const all = [...free, ...paid];
    while (cells.children.length < all.length) cells.addChild(instantiate(TrackCell.prefab, TrackCell));
    cells.children.forEach((cell, i) => (cell.active = i < all.length));
    this.fillTrack(cells.children.slice(0, free.length), free, x.free, trackKind.free, goal);
    this.fillTrack(cells.children.slice(free.length, all.length), paid, x.paid, trackKind.paid, goal);
    row.width = paid.length ? ROW.w : FREE_ONLY_LAYOUT.w;
    for (const name of STEP_NODES) row.getChildByName(name)!.x = x.step;
    row.getChildByName('lab')!.getComponent(Label)!.text = String(goal);
    row.getChildByName('img_reached')!.active = isReached;
  }

  private fillTrack(
    cells: readonly Node[],
    rewards: readonly TrackReward[],
    centerX: number,
    track: TrackKind,
    goal: number,
  ): void {
    const pitch = TRACK_CELL.w + GAP;
    const scale = Math.min(PAID_WIDTH / (rewards.length * pitch), 1);
    cells.forEach((cell, i) => {
      cell.x = centerX + (i - (rewards.length - 1) / 2) * pitch * scale;
      const view = cell.getComponent(TrackCell)!;
      view.setScale(scale);
      view.show(
        rewards[i],
        this.background,
        () => this.claim(track, goal),
        () => this.buy(track, i),
        this.lockedTip,
      );
    });
  }
}

/** `layout` must set the height: `top` and `bottom` on a screen, or `h` in a pop-up. */
export const trackList = (name: string, layout: Partial<ListOptions>): NodeSpec =>
  list(name, {
    w: 720,
    columns: 1,
    cell: ROW.w,
    gap: GAP,
    pad: 8,
    content: 'n_context',
    ...layout,
    components: [component(TrackList)],
  });
