/*
 * Shows the blind box board, plays draws on it and collects the opened prizes. A draw is settled
 * by openBlindBoxes first, and the moving light then only acts out the cells it returned. `boxes`
 * maps cell numbers to their views and is rebuilt by showBoard, while `lastCell` lets the next
 * light go on from where the last one stopped. `isBusy` keeps the player from collecting or
 * opening the milestones in the meantime.
 */
import { collectBlindBoxes, openBlindBoxes } from '../../center/actions/draws';
import { BLIND_BOX_CELLS } from '../../center/events/blindBox';
import { enums } from '../../configs';
import { instantiate, Label } from '../../engine';
import { image, label, node, well } from '../../ui';
import { popScale } from '../rewards/popScale';
import { pre_showBoxReward } from '../rewards/pre_showBoxReward';
import { showFailure } from '../shop/showFailure';
import {
  BELOW_TABS,
  clearCells,
  EventDrawScreen,
  eventDrawScreen,
  FittedArea,
  fittedArea,
} from './draws/eventDrawScreen';
import { spectator } from './draws/spectator';
import { BOX_SIZE, pre_openBlindBox } from './pre_openBlindBox';

/**
 * The cell numbers of the first board and of all later boards, row by row. The hundreds digit is the ring, counted from
 * 0 for the outermost. The first board has no ring 0.
 */
const BOARDS = [
  ['104 105 106 107', '103 203 204 108', '102 202 201 109', '101 112 111 110'],
  [
    '6 7 8 9 10 11',
    '5 107 108 109 110 12',
    '4 106 203 204 111 13',
    '3 105 202 201 112 14',
    '2 104 103 102 101 15',
    '1 20 19 18 17 16',
  ],
].map((rows) => rows.map((row) => row.split(' ').map(Number)));
/**
 * Distance between the centres of neighbouring boxes, which leaves a gap of 6 between them.
 */
const PITCH = BOX_SIZE + 6;
/** Height of the area above the boxes, which shows the best prizes and a spectator. */
const SHOWCASE_HEIGHT = 92;
/** Height of the hint below the boxes. */
const HINT_HEIGHT = 40;

const { randomGoldWeapon, randomZhiZhenPurpleWeapon, randomPurpleWeapon, randomPurpleSlug, goldKey, gem } =
  enums.topValueType;
const PRIZES = [randomGoldWeapon, randomZhiZhenPurpleWeapon, randomPurpleWeapon, randomPurpleSlug, goldKey, gem];
const PRIZE_SCALE = 0.66;
const HEROES = [1011, 1007, 1010];

/**
 * A board of boxes, arranged in rings. Each draw opens a box. The last draw of a ring opens all its remaining boxes.
 */
export class layer_openBlindBox extends EventDrawScreen {
  static readonly prefab = eventDrawScreen(
    {
      name: 'layer_openBlindBox',
      event: 'blindBox',
      title: '盲盒庆典',
      batch: '连抽5次',
      hasTabs: true,
      links: [{ name: 'btn_floorReward', text: '抽数奖励', icon: 'medal' }, 'btn_task', 'btn_shop'],
    },
    [
      fittedArea(
        'n_stage',
        { w: 6 * PITCH + 12, h: 6 * PITCH + SHOWCASE_HEIGHT + HINT_HEIGHT, top: BELOW_TABS, maxScale: 1.5 },
        [
          node('n_show', {}, [
            label('lbl_show', '大奖', { style: 'heading', x: -268 }),
            node('n_prizes', { x: -190 }),
            spectator(HEROES, 0.42, { x: 268, y: -44, w: 90, h: SHOWCASE_HEIGHT }),
          ]),
          node('n_board', {}, [
            well('n_ground', { w: 100, h: 100 }),
            node('n_boxes'),
            image('n_choose', 'select', { opacity: 0, w: BOX_SIZE + 8, h: BOX_SIZE + 8 }),
          ]),
          label('lab_hint', '', { style: 'heading', size: 26 }),
        ],
      ),
    ],
  );

  protected readonly event = 'blindBox';
  protected override readonly hasTabs = true;
  private readonly n_choose = this.find('n_choose');
  private readonly boxes = new Map<number, pre_openBlindBox>();
  /** Number of the cell on which the light last stopped. */
  private lastCell = 0;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(
      this.find('btn_floorReward'),
      () => void (this.isBusy || this.gd.open('layer_floorReward', enums.milestones.draws)),
    );
    this.on('upDateOpenBlindBoxLayerRed', () => this.refresh());
  }

  override start(): void {
    PRIZES.forEach((cId, i) => {
      const cell = instantiate(pre_showBoxReward.prefab, pre_showBoxReward);
      cell.scale = PRIZE_SCALE;
      // The six prizes stand 80 apart, from 0 to 400. As `n_prizes` starts at -190, the last is
      // centred on 210, to the left of the spectator at 268.
      cell.x = i * 80;
      this.find('n_prizes').addChild(cell);
      cell.getComponent(pre_showBoxReward)!.show({ cType: enums.commonType.item, cId, cNum: 1 }, 1);
    });
    this.showBoard();
    super.start();
  }

  private get hasUncollected(): boolean {
    // A box has an entry in `getReward` once it is opened, and `isGet` tells whether its prize has
    // been collected. An empty record therefore gives false.
    return Object.values(this.gd.netData.openBlindBoxDt.getReward).some(({ isGet }) => !isGet);
  }

  /** Shows the saved state of the board. */
  private showBoard(): void {
    const { gd, boxes } = this;
    // The old boxes must go first, or the new ones would be added on top of them and replace them
    // in the map.
    this.clear();
    // `getAll` is the number of completed boards.
    const rows = BOARDS[gd.netData.openBlindBoxDt.getAll > 0 ? 1 : 0];
    const ringEnds = gd.blindBoxRingEnds();
    const side = rows.length;
    const center = (side - 1) / 2;
    // The first board has fewer boxes, so they are larger.
    const zoom = side < 6 ? 1.3 : 1;
    // The height as seen on screen, after zooming: 4 × 1.3 = 5.2 pitches for the first board, and
    // 6 for later ones. It is used for everything outside `n_board`.
    const boardHeight = side * PITCH * zoom;
    rows.forEach((row, y) =>
      row.forEach((cell, x) => {
        const box = gd.mgr_pool.createN_openBlindBox().getComponent(pre_openBlindBox)!;
        this.find('n_boxes').addChild(box.node);
        // Centres the board on the origin, with the first row at the top. With 4 boxes a side,
        // `center` is 1.5, so the columns lie at -1.5, -0.5, 0.5 and 1.5 pitches. The zoom is left
        // out here because the scale of `n_board` applies it.
        box.node.setPosition((x - center) * PITCH, (center - y) * PITCH);
        box.show(cell, ringEnds.includes(cell));
        // Every box has the same handler, so a tap on any of them collects all the prizes.
        this.bindBtn(box.node, this.collect, undefined, { silent: true });
        boxes.set(cell, box);
      }),
    );
    this.n_choose.opacity = 0;
    const board = this.find('n_board');
    board.scale = zoom;
    // Stacks showcase, board and hint around the centre of the stage. The board moves down by (92
    // - 40) / 2 = 26, so its top edge is at half its height minus 26. The showcase, 92 high and
    // centred at half the board height plus 20, begins exactly there, and the hint starts at the
    // board's lower edge.
    board.y = (HINT_HEIGHT - SHOWCASE_HEIGHT) / 2;
    this.find('n_ground').setSize(side * PITCH + 8, side * PITCH + 8);
    this.find('n_show').y = (boardHeight + HINT_HEIGHT) / 2;
    this.find('lab_hint').y = -(boardHeight + SHOWCASE_HEIGHT) / 2;
    this.find('n_stage', FittedArea).h = boardHeight + SHOWCASE_HEIGHT + HINT_HEIGHT;
  }
  private clear(): void {
    clearCells([...this.boxes.values()]);
    this.boxes.clear();
  }

  protected override refresh(): void {
    super.refresh();
    const { drawNum } = this.gd.netData.openBlindBoxDt;
    this.find('lab_drawNum', Label).text = `累计抽奖次数:${drawNum}`;
    // The hint is hidden while the screen is busy, since collect ignores taps then.
    this.find('lab_hint', Label).text = this.hasUncollected && !this.isBusy ? '点一下盒子，收下全部奖励' : '';
  }

  protected override draw(): void {
    const { gd } = this;
    const { floor, getAll, getReward } = gd.netData.openBlindBoxDt;
    // Must be worked out before openBlindBoxes changes the save, because the light has to pass
    // over the boxes that were closed before this draw. The old `getAll` is kept for the same
    // reason: the comparison below needs it to notice a new board.
    const closedCells = BLIND_BOX_CELLS[floor - 1].filter((cell) => !getReward[cell]);
    const result = openBlindBoxes(gd, this.isBatch);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    // If the previous board was complete, the save already contains the next one.
    if (getAll !== gd.netData.openBlindBoxDt.getAll) this.showBoard();
    const { cells } = result;
    const last = cells[cells.length - 1];
    this.playDraw(
      (done) => this.lightUp(closedCells, cells, 0, done),
      () => {
        // Sets the final state without relying on the light's path. Every box is checked, not just
        // the drawn ones, because the last draw of a ring also opens the boxes that the light
        // didn't stop on.
        const { x, y } = this.boxes.get(last)!.node;
        this.n_choose.setPosition(x, y);
        this.n_choose.opacity = 255;
        this.lastCell = last;
        for (const box of this.boxes.values()) box.revealIfOpened();
      },
    );
  }

  /**
   * Moves the light once around all closed boxes and on to the first drawn one, and then to each of the other drawn
   * boxes.
   */
  private lightUp(closedCells: readonly number[], drawnCells: readonly number[], i: number, done: () => void): void {
    const target = drawnCells[i];
    // Finds where to continue from the last stop. If no closed cell has a higher number, the
    // result is -1, which Math.max turns into a start at the first closed cell.
    const from = closedCells.findIndex((cell) => cell > this.lastCell);
    const round = [...closedCells.slice(Math.max(from, 0)), ...closedCells.slice(0, Math.max(from, 0))];
    // With 101 to 104 closed, the light last on 102 and 101 drawn, `round` is 103, 104, 101, 102.
    // The first target gets this full round and then 103, 104, 101. Later targets skip the full
    // round and get only the second part.
    const path = [...(i ? [] : round), ...round.slice(0, round.indexOf(target) + 1)];
    this.runLight(
      this.n_choose,
      path.map((cell) => this.boxes.get(cell)!.node),
      () => {
        const box = this.boxes.get(target)!;
        this.lastCell = target;
        // Earlier boxes are revealed as the light reaches them. The last one only pops here, and
        // is revealed by the closing step in draw.
        if (drawnCells.length - 1 > i) box.revealIfOpened();
        else popScale(box.node, 1.3);
        // The reached box leaves the list, so the light skips it on the way to the next target.
        const remaining = closedCells.filter((cell) => cell !== target);
        this.scheduleOnce(
          () => (i < drawnCells.length - 1 ? this.lightUp(remaining, drawnCells, i + 1, done) : done()),
          0.25,
        );
      },
    );
  }

  private collect(): void {
    if (this.isBusy) return;
    if (!this.hasUncollected) {
      this.showTip('点“抽奖”打开盒子');
      return;
    }
    // Set before collecting starts, so a second tap can't collect again while the prizes are being
    // shown.
    this.isBusy = true;
    const done = (): void => {
      this.isBusy = false;
      // The busy state is always released, but the view may have closed while the prizes were
      // shown, and then there is nothing to redraw.
      if (this.valid) this.refresh();
    };
    // On failure, `done` is called here. Otherwise the screen would stay busy and ignore further
    // taps.
    if (!collectBlindBoxes(this.gd, done).ok) done();
    this.showBoard();
    this.refresh();
  }

  protected override onRewardsSeen(): void {
    this.refresh();
  }

  protected override btn_close_cb(): void {
    // During a draw the boxes are kept, because lightUp and the closing step still look them up in
    // the map and expect to find them.
    if (!this.isBusy) this.clear();
    super.btn_close_cb();
  }
}
