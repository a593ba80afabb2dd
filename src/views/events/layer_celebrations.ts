import { openCelebrationCells } from '../../center/actions/draws';
import { Label, tween, type Node } from '../../engine';
import { image, node, well } from '../../ui';
import { pre_commonGet } from '../rewards/pre_commonGet';
import { showFailure } from '../shop/showFailure';
import { BELOW_TABS, clearCells, EventDrawScreen, eventDrawScreen, fittedArea } from './draws/eventDrawScreen';
import { spectator } from './draws/spectator';

const GRID_SIZE = 5;
const PITCH = 96;
const CELL_SCALE = 0.76;
const HEROES = [1004, 1001, 1002];
/** Number of closed cells that the light visits before it stops on the drawn cell. */
const DETOUR_CELLS = 4;
const FLIP_TIME = 0.14;

/** Returns the position of a cell. Cells are numbered from 1, row by row. */
const cellPosition = (id: number): [x: number, y: number] => [
  (((id - 1) % GRID_SIZE) - 2) * PITCH,
  (2.5 - Math.floor((id - 1) / GRID_SIZE)) * PITCH,
];
/**
 * Returns the position of a line's reward, which is at the end of the line. The first lines are the rows, followed by a
 * diagonal, the columns from right to left, and the other diagonal.
 */
const lineEnd = (line: number): [x: number, y: number] => {
  if (line < GRID_SIZE) return [3 * PITCH + 10, (2.5 - line) * PITCH];
  const bottomY = -2.5 * PITCH - 10;
  if (line === GRID_SIZE) return [3 * PITCH + 10, bottomY];
  return line < 11 ? [(GRID_SIZE + 3 - line) * PITCH, bottomY] : [-3 * PITCH - 10, bottomY];
};

/** A board of cells that the player turns over. Completing one of the three active lines earns that line's reward. */
export class layer_celebrations extends EventDrawScreen {
  static readonly prefab = eventDrawScreen(
    {
      name: 'layer_celebrations',
      event: 'celebration',
      title: '庆典活动',
      batch: '连抽5次',
      hasTabs: true,
      links: [{ name: 'btn_floorReward', text: '阶段奖励', icon: 'medal' }, 'btn_task', 'btn_shop'],
    },
    [
      fittedArea('n_stage', { w: 7 * PITCH + 30, h: 6 * PITCH + 40, top: BELOW_TABS, maxScale: 1.1 }, [
        well('n_ground', { y: PITCH / 2, w: GRID_SIZE * PITCH + 10, h: GRID_SIZE * PITCH + 10 }),
        spectator(HEROES, 0.8, { x: -3 * PITCH - 10, y: 24 - PITCH, w: PITCH, h: 2 * PITCH }),
        node('n_lines'),
        node('n_cells'),
        image('img_select', 'select', { opacity: 0, scale: CELL_SCALE + 0.08 }),
      ]),
    ],
  );

  protected readonly event = 'celebration';
  protected override readonly hasTabs = true;
  protected override readonly links = { btn_floorReward: 'layer_celebFloorReward' } as const;
  private readonly cells: pre_commonGet[] = [];
  private readonly lines: pre_commonGet[] = [];
  private readonly img_select = this.find('img_select');

  override onLoad(): void {
    super.onLoad();
    this.on('initCelerationReward', () => this.fill());
  }

  override start(): void {
    this.fill();
    super.start();
  }

  /** Shows the saved state of the board. */
  private fill(): void {
    this.clear();
    // `kind` is 0 for a cell of the board, and 1 for a line's reward.
    const addCell = (
      list: pre_commonGet[],
      parent: Node,
      [x, y]: [number, number],
      kind: 0 | 1,
      index: number,
    ): void => {
      const cell = this.gd.mgr_pool.createN_commonGet().getComponent(pre_commonGet)!;
      parent.addChild(cell.node);
      cell.setScale(CELL_SCALE);
      cell.node.setPosition(x, y);
      cell.initShowCelebrate(kind, index);
      list.push(cell);
    };
    for (let id = 1; id <= GRID_SIZE * GRID_SIZE; id++)
      addCell(this.cells, this.find('n_cells'), cellPosition(id), 0, id);
    this.gd.netData.celebrationInfo.allSuperReward.forEach((_, line) =>
      addCell(this.lines, this.find('n_lines'), lineEnd(line), 1, line),
    );
    this.img_select.opacity = 0;
  }
  private clear(): void {
    clearCells(this.cells);
    clearCells(this.lines);
  }

  protected override refresh(): void {
    super.refresh();
    this.find('lab_drawNum', Label).text = `累计抽奖次数：${this.gd.netData.celebrationInfo.drawNum}`;
  }

  protected override draw(): void {
    const result = openCelebrationCells(this.gd, this.isBatch);
    if (!result.ok) {
      showFailure(this, result);
      return;
    }
    const { cells, won } = result;
    this.playDraw(
      (done) => this.lightUp(cells, 0, done),
      () => this.fill(),
      won,
    );
  }

  private lightUp(drawn: readonly number[], i: number, done: () => void): void {
    const others = this.gd.getNumByOther1(GRID_SIZE * GRID_SIZE, DETOUR_CELLS);
    this.runLight(
      this.img_select,
      [...others, drawn[i]].map((id) => this.cells[id - 1].node),
      () => {
        this.flip(drawn[i]);
        this.scheduleOnce(
          () => (i < drawn.length - 1 ? this.lightUp(drawn, i + 1, done) : done()),
          i < drawn.length - 1 ? 0.3 : 0.8,
        );
      },
    );
  }

  private flip(id: number): void {
    const cell = this.cells[id - 1];
    tween(cell.node)
      .to(FLIP_TIME, { scaleX: 0 })
      .call(() => cell.initShowCelebrate(0, id))
      .to(FLIP_TIME, { scaleX: CELL_SCALE })
      .start();
  }

  protected override btn_close_cb(): void {
    if (!this.isBusy) this.clear();
    super.btn_close_cb();
  }
}
