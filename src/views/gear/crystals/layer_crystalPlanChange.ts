/*
 * Draws a hero's three boards in miniature, each with a button to use it. A tap saves the choice
 * immediately through `selectBoard`, while the crystal screen behind hears of it when the pop-up
 * closes.
 */
import { selectBoard } from '../../../center/actions/crystals';
import { defines } from '../../../configs';
import { button, node, popup, setButtonText, well } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { clearCrystals, showCrystals, PITCH, CELLS_PER_SIDE } from './grid';
import type { pre_crystal } from './pre_crystal';

const BOARDS = [1, 2, 3];
const SCALE = 0.58;
const GRID_SIZE = CELLS_PER_SIDE * PITCH * SCALE;

/** Lets the player switch between a hero's three crystal boards. */
export class layer_crystalPlanChange extends BaseView {
  static readonly prefab = popup({ name: 'layer_crystalPlanChange', w: 704, title: '方案切换', gap: 14 }, [
    BOARDS.map((boardNumber) =>
      well(`n_board${boardNumber}`, { w: GRID_SIZE + 12, h: GRID_SIZE + 12 }, [
        node(`n_content${boardNumber}`, { scale: SCALE, y: 2 }),
      ]),
    ),
    BOARDS.map((boardNumber) => button(`btn_plan${boardNumber}`, '使用', { size: 'small', w: GRID_SIZE + 12 })),
  ]);

  private curRoleId = 0;
  private curSelectId = 1;
  /** The board that was in use when the pop-up opened. */
  private lastSelectId = 1;
  /**
   * The crystal cells drawn for each board, kept so that closing can clear them.
   */
  private readonly shown: Map<number, pre_crystal[]>[] = [];

  override onLoad(): void {
    for (const boardNumber of BOARDS)
      this.bindBtn(this.find(`btn_plan${boardNumber}`), () => this.btn_plan_cb(boardNumber));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  /**
   * Meant to run once per opening, as it adds three more boards to `shown` each time.
   */
  show(uid = 0, boardNumber = 1): void {
    this.curRoleId = uid;
    this.curSelectId = this.lastSelectId = boardNumber;
    for (const boardNumber of BOARDS) {
      this.shown.push(
        showCrystals(this.gd, this.gd.crystalBoardOf(boardNumber, uid)!, this.find(`n_content${boardNumber}`)),
      );
    }
    this.showChoice();
  }

  private showChoice(): void {
    for (const boardNumber of BOARDS) {
      setButtonText(this.find(`btn_plan${boardNumber}`), boardNumber === this.curSelectId ? '使用中' : '使用');
    }
  }

  private btn_plan_cb(boardNumber: number): void {
    if (boardNumber === this.curSelectId) return;
    selectBoard(this.gd, this.curRoleId, boardNumber);
    this.curSelectId = boardNumber;
    this.showChoice();
  }

  private btn_close_cb(): void {
    // `splice(0)` empties `shown` and returns its contents, so no board can be cleared twice.
    for (const board of this.shown.splice(0)) clearCrystals(board);
    // Compares the first and last choice: going from 1 to 2 and back to 1 emits nothing. Otherwise
    // the crystal screen redraws its board.
    if (this.curSelectId !== this.lastSelectId) this.emit(defines.events.onUpdateCrystalPlan);
    this.closeSelf();
  }
}
