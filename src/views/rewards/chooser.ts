import { enums } from '../../configs';
import { input, Label, ScrollView, type NodeSpec } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { button, CELL, label, list, popup, showName, well } from '../../ui';
import { BaseView } from '../host/baseView';
import { cellMode, pre_commonGet } from './pre_commonGet';

interface Question {
  box: number;
  /** Whether the player may close the pop-up without a choice. */
  canClose: boolean;
  done(choice: CommonGetDt | null): void;
}

const COLUMNS = 5;
const GAP = 12;
const WIDTH = 640;
const heightOf = (rows: number): number => rows * (CELL + GAP) + GAP;
/** Number of rows that fit on the panel. If there are more, the list scrolls. */
const ROWS = 4;

/** Lets the player pick one of several rewards. It doesn't credit anything. */
export class Chooser extends BaseView {
  override readonly canShowAgainWhileOpen = true;
  private readonly lab_title = this.find('lab_title', Label);
  private readonly lbl_name = this.find('lbl_pickName', Label);
  private readonly lbl_intro = this.find('lbl_pickIntro', Label);
  private readonly btn_yes = this.find('btn_yes');
  private readonly btn_close = this.find('btn_close');
  private readonly n_context = this.find('n_context');
  private readonly scroll = this.find('n_choices', ScrollView);

  /** Questions that haven't been answered yet. The first one is on the screen. */
  private readonly questions: Question[] = [];
  private cells: pre_commonGet[] = [];
  private lastSelectNode: pre_commonGet | null = null;

  override onLoad(): void {
    this.bindBtn(this.btn_yes, this.btn_yes_cb);
    this.bindBtn(this.btn_close, () => this.answer(null));
  }

  /** `done` receives null if the player closes the pop-up, which is possible only with `canClose`. */
  show(box: number, canClose: boolean, done: (choice: CommonGetDt | null) => void): void {
    this.questions.push({ box, canClose, done });
    if (this.questions.length === 1) this.showQuestion();
  }

  private showQuestion(): void {
    const { box, canClose } = this.questions[0];
    const { gameTool, mgr_pool, mgr_table } = this.gd;
    this.lab_title.text = mgr_table.getT_itemConfig()[box]?.name ?? '';
    this.btn_close.active = canClose;
    this.cells = gameTool.getChoices(box).map((choice) => {
      const node = mgr_pool.createN_commonGet();
      const cell = node.getComponent(pre_commonGet)!;
      this.n_context.addChild(node);
      cell.show(choice, cellMode.greyedWhenTaken, false, gameTool.isOwnedReward(choice));
      this.bindBtn(node, () => this.btn_select_cb(cell), undefined, { noScale: true });
      return cell;
    });
    this.fitRows(Math.min(Math.ceil(this.cells.length / COLUMNS), ROWS));
    const first = this.cells.find(({ commonGetDt }) => !gameTool.isOwnedReward(commonGetDt!)) ?? this.cells[0];
    if (first) this.btn_select_cb(first);
  }

  /** Fits the panel to the number of rows. */
  private fitRows(rows: number): void {
    const { node: window, view } = this.scroll;
    const inset = (window.height - heightOf(rows)) / 2;
    window.height = view.height = heightOf(rows);
    this.find('n_panel').height -= 2 * inset;
    for (const above of [this.lab_title.node, this.btn_close, this.find('lbl_hint'), window]) above.y -= inset;
    for (const below of [this.find('n_pick'), this.btn_yes]) below.y += inset;
  }

  private btn_select_cb(cell: pre_commonGet): void {
    if (this.lastSelectNode) this.lastSelectNode.img_select.opacity = 0;
    this.lastSelectNode = cell;
    cell.img_select.opacity = 255;
    const { cType, cId } = cell.commonGetDt!;
    const { gameTool } = this.gd;
    const { name, nameColorQuality } = gameTool.getRewardInfo(cType, cId);
    // Show how many the player owns, because a merge takes three identical pieces.
    const owned = gameTool.countPieces(cType, cId);
    showName(this.lbl_name, owned ? `${name}（已有${owned}件）` : name, nameColorQuality);
    this.lbl_intro.text = gameTool.getRewardIntro(cType, cId);
  }

  private btn_yes_cb(): void {
    // A tap right after a screen change was meant for the previous screen.
    if (input.hasScreenJustChanged) return;
    const choice = this.lastSelectNode?.commonGetDt ?? null;
    if (choice && this.gd.gameTool.isOwnedReward(choice)) this.showTip(enums.tipStr.cantGet);
    else this.answer(choice);
  }

  /**
   * Shows the next question, or closes the pop-up. `done` is called only after that, because it may open the same
   * pop-up again.
   */
  private answer(choice: CommonGetDt | null): void {
    const question = this.questions.shift();
    this.lastSelectNode = null;
    for (const cell of this.cells.splice(0)) cell.closeMySelf();
    if (this.questions.length) {
      this.showQuestion();
      // The second of two quick taps was meant for the previous question.
      input.ignoreDoubleTap();
    } else this.closeSelf();
    question?.done(choice);
  }
}

const LIST = heightOf(ROWS);

export const chooser = (name: string, confirmText: string): NodeSpec =>
  popup({ name, w: 680, title: '', titleName: 'lab_title' }, [
    label('lbl_hint', '请选择一个奖励'),
    list('n_choices', { w: WIDTH, h: LIST, y: -LIST / 2, columns: COLUMNS, gap: GAP, content: 'n_context' }),
    well('n_pick', { w: WIDTH - 16, h: 128 }, [
      label('lbl_pickName', '', { style: 'outlined', size: 28, y: 34, w: WIDTH - 60 }),
      label('lbl_pickIntro', '', { y: -22, w: WIDTH - 60, h: 70 }),
    ]),
    button('btn_yes', confirmText, { size: 'large' }),
  ]);
