/*
 * Lets the player pick three matching pieces and merge them, or merge everything possible at once.
 * `picks` is the shared state: tapping a cell in the list or a slot changes it, and the slots,
 * result, preview and list order are then derived from it. Both merge buttons end in `onMerged`,
 * which clears the picks, refreshes this list and the screen below, and plays the animation before
 * the rewards appear. `show` has to run before `start`, because the first fill of the list depends
 * on the chosen tab.
 */
import { MERGE_BELOW, mergeAll, mergePieces, toggleMergeLimit } from '../../center/actions/gear';
import { defines, enums, type EnumValue, type EquipType } from '../../configs';
import type { GearPiece } from '../../center/gameTool/gearPieces';
import { Label, ScrollView } from '../../engine';
import type { CommonGetDt, ComposePick } from '../../libs/payloads';
import { button, image, label, list, emptyState, popup, setAvailableLook, checkbox } from '../../ui';
import { BaseView } from '../host/baseView';
import { showFailure } from '../shop/showFailure';
import { Preview, preview } from './compose/preview';
import { mergeAnimationParts, MergeAnimation } from './shared/mergeAnimation';
import { KindFilter, kindButton, kindTabs } from './shared/kindFilter';
import type { PieceButton } from './shared/pieceButton';
import { pieceCell, PieceCellView } from './shared/pieceCell';
import { PieceList } from './shared/pieceList';

const { equipBtnType, equipType, showEquipRoleType } = enums;

/** Slots for the main piece and its two copies. The main piece is in the middle. */
const SLOTS = [
  { name: 'btn_mainEquip', x: -134 },
  { name: 'btn_otherE1', x: -262 },
  { name: 'btn_otherE2', x: -6 },
];

/** Position of the merged piece. */
const RESULT_POSITION = { x: 222, y: 326 };

/** Merges three identical pieces of gear or chips into a better one. */
export class layer_compose extends BaseView {
  static readonly prefab = popup({ name: 'layer_compose', w: 688, h: 1008, title: ' ' }, [
    ...SLOTS.map(({ name, x }) =>
      pieceCell(name, { x, y: 326, children: [image('img_jiahao', 'plus', { w: 44, h: 44, opacity: 150 })] }),
    ),
    image('img_to', 'arrow', { x: 104, y: 326, w: 54, h: 54, color: 0xf59a23 }),
    ...mergeAnimationParts(pieceCell('n_nextEquip', { ...RESULT_POSITION, size: 132 }), RESULT_POSITION),
    preview({ y: 130, h: 242 }),
    kindButton({ x: -245, y: -36 }),
    label('lbl_listTitle', '', { style: 'heading', size: 28, x: -92, y: -36 }),
    checkbox('btn_composeAutoLimit', '一键合成紫色', { x: 94, y: -36 }),
    list('n_list', { w: 648, h: 292, y: -222, columns: 5, gap: 12, pad: 6, content: 'n_eListContent' }),
    emptyState('n_empty', '没有可以合成的', { y: -220, active: false }),
    kindTabs({ x: -245, y: -268 }),
    button('btn_composeAuto', '一键合成', { x: -150, y: -426, w: 270 }),
    button('btn_compose', '合成', { x: 150, y: -426, w: 270 }),
  ]);

  /**
   * Has the same order as `SLOTS` and `picks`, so one index addresses the slot, its view and its
   * piece.
   */
  private readonly cellViews = SLOTS.map(({ name }) => new PieceCellView(this.gd, this.find(name)));
  private readonly resultView = new PieceCellView(this.gd, this.find('n_nextEquip'));
  private readonly mergeAnimation = new MergeAnimation(
    this,
    SLOTS.map(({ name }) => this.find(name)),
    this.find('n_nextEquip'),
  );
  private readonly preview = new Preview(this);
  private readonly filter = new KindFilter(this, () => this.btn_changeList_cb());
  private readonly bag = new PieceList(this.gd, this.find('n_list', ScrollView), equipBtnType.showHeCheng, (cell) =>
    this.markPicked(cell),
  );

  private isChips = false;
  private pieces: GearPiece[] = [];
  /** The main piece and its copies. Empty slots are null. */
  private picks: (GearPiece | null)[] = [null, null, null];

  override onLoad(): void {
    this.on('onSendComposeDt', this.onSendComposeDt);
    SLOTS.forEach(({ name }, i) => this.bindBtn(this.find(name), () => this.unpick(i)));
    this.bindBtn(this.find('btn_compose'), this.btn_compose_cb);
    this.bindBtn(this.find('btn_composeAuto'), this.btn_composeAuto_cb);
    this.bindBtn(this.find('btn_composeAutoLimit'), this.btn_composeAutoLimit_cb, undefined, { silent: true });
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  show(tab: EnumValue<'mergeTab'>): void {
    this.isChips = tab === enums.mergeTab.chips;
    const { isChips } = this;
    this.find('lbl_title', Label).text = isChips ? '芯片合成' : '装备合成';
    this.find('lbl_listTitle', Label).text = isChips ? '芯片列表' : '装备列表';
    // Chips are a single kind, so the kind filter is hidden for them, along with the limit for
    // automatic merging.
    this.find('btn_equipList').active = this.find('btn_composeAutoLimit').active = !isChips;
    this.initAutoComposeLimitGou();
  }

  override start(): void {
    this.showPicks();
    this.showList();
  }

  // List

  private showList(): void {
    const { gameTool } = this.gd;
    const free = gameTool.getUnwornPieces(this.isChips ? equipType.slug : this.filter.curEquipType);
    // Pieces that can't be merged any further have no merged type and are left out of the list.
    this.pieces = free.filter(({ kind, rowId }) => gameTool.getMergedType(kind, rowId) > 0);
    this.find('n_empty').active = !this.pieces.length;
    // Depends on all automatic merges for this tab, not on the filtered list, so the button can
    // look available while the list is empty.
    setAvailableLook(this.find('btn_composeAuto'), gameTool.getAutoMerges(this.isChips).isCanAutoCompose);
    this.sortList();
  }

  /** Sorts the list. Pieces that match the main piece come first, followed by pieces with enough copies for a merge. */
  private sortList(): void {
    const { gameTool } = this.gd;
    // Ranks are calculated once per piece before sorting, so the comparison below only has to look
    // them up.
    const rank = new Map(
      this.pieces.map((piece) => {
        const { kind, rowId, sort } = piece;
        // `matches` accepts every piece while there is no main piece. Without the second check,
        // all pieces would get the bonus.
        const isMatch = this.matches(piece) && !!this.picks[0];
        return [piece, sort + gameTool.addSortNumByCompose(kind, rowId) + (isMatch ? defines.equipSortNum[4] : 0)];
      }),
    );
    // Sorts a copy, highest rank first, so `pieces` keeps the order in which it was loaded.
    this.bag.show([...this.pieces].sort((a, b) => rank.get(b)! - rank.get(a)!));
    this.bag.refillAll();
  }

  private btn_changeList_cb(): void {
    this.showList();
    this.bag.scroll.scrollToTop();
  }

  /** Whether a piece can be merged with the main piece. Without a main piece, every piece matches. */
  private matches({ kind, rowId }: { kind: number; rowId: number }): boolean {
    const [main] = this.picks;
    return !main || (main.kind === kind && main.rowId === rowId);
  }

  /**
   * Marks a cell in the list as picked. The second flag is set for pieces that don't fit the main
   * piece, and is false for every cell while no main piece is picked.
   */
  private markPicked(cell: PieceButton): void {
    const { curEType: kind, curUId: key, curEId: rowId } = cell;
    const isPicked = this.picks.some((pick) => pick?.kind === kind && pick.key === key);
    cell.isShowGou(isPicked, !this.matches({ kind, rowId }));
  }

  // Picked pieces

  private onSendComposeDt({ eUID, eType, isChoose }: ComposePick): void {
    // A key is compared together with its kind, here and in `markPicked`, so equal keys of two
    // kinds are not confused.
    const isTapped = (piece: GearPiece | null): boolean => piece?.kind === eType && piece.key === eUID;
    const index = this.picks.findIndex(isTapped);
    if (!isChoose) {
      if (index >= 0) this.unpick(index);
      return;
    }
    const piece = this.pieces.find(isTapped);
    // The first empty slot is filled, so the first piece picked becomes the main piece. If slot 1
    // is emptied while slot 2 is still filled, the next pick goes into slot 1.
    const free = this.picks.indexOf(null);
    // Ignores a piece that is no longer in the list, is already picked, finds all three slots full
    // or differs from the main piece.
    if (!piece || index >= 0 || free < 0 || !this.matches(piece)) return;
    this.picks[free] = piece;
    this.onPicksChanged();
  }

  /** Removing the main piece also removes its copies. */
  private unpick(index: number): void {
    if (!this.picks[index]) return;
    // The copies were accepted only because they match the main piece at index 0, so they can't
    // stay without it.
    if (index) this.picks[index] = null;
    else this.picks.fill(null);
    this.onPicksChanged();
  }

  private onPicksChanged(): void {
    this.showPicks();
    this.sortList();
  }

  private showPicks(): void {
    const { gameTool } = this.gd;
    this.picks.forEach((pick, i) => {
      const cellView = this.cellViews[i];
      // Chips are shown with level 0 instead of a level of their own.
      if (pick) cellView.show(pick.kind, pick.rowId, this.isChips ? 0 : pick.level);
      else cellView.clear();
      cellView.cell.findDeep('img_jiahao')!.active = !pick;
    });
    setAvailableLook(this.find('btn_compose'), this.picks.every(Boolean));
    const [main] = this.picks;
    // 0 stands for "no result", either because no main piece is picked or because it can't be
    // merged. Both cases clear the result and hide the preview.
    const merged = main ? gameTool.getMergedType(main.kind, main.rowId) : 0;
    if (main && merged) {
      this.resultView.show(main.kind, merged);
      this.preview.show(main.kind, main.rowId, merged);
    } else {
      this.resultView.clear();
      this.preview.hide(this.isChips);
    }
  }

  // Merging

  private btn_compose_cb(): void {
    // An incomplete selection is passed on as well. If `mergePieces` refuses it, `onMerged` shows
    // the reason and the picks stay as they are.
    const picks = this.picks.filter((pick) => pick !== null);
    this.onMerged(
      mergePieces(
        this.gd,
        picks[0]?.kind ?? equipType.all,
        picks.map(({ key }) => key),
      ),
    );
  }

  private btn_composeAuto_cb(): void {
    // Must be read before merging, because the merged pieces are gone from the bag afterwards and
    // the animation still needs them.
    const before = this.gd.gameTool.getUnwornPieces(this.isChips ? equipType.slug : equipType.all);
    const result = mergeAll(this.gd, this.isChips);
    if (result.ok) this.showBestMerge(result.made, before);
    this.onMerged(result);
  }

  private qualityOf({ cType, cId }: CommonGetDt): number {
    return this.gd.gameTool.getRewardInfo(cType, cId).quality;
  }

  /**
   * Fills the slots for the animation after several merges. The animation shows only the merge with the best result.
   */
  private showBestMerge(made: readonly CommonGetDt[], before: readonly GearPiece[]): void {
    const { gameTool } = this.gd;
    // Sorts a copy by quality, so `made` keeps its order for the rewards list.
    const [best] = [...made].sort((a, b) => this.qualityOf(b) - this.qualityOf(a));
    /** Number of merges needed to turn a piece into the best result; `Infinity` if this is impossible. */
    const stepsTo = ({ kind, rowId }: GearPiece): number => {
      if (kind !== best.cType) return Infinity;
      // Follows the chain of merges until it reaches the best result or ends at 0. If row 1 merges
      // into 2 and 2 into 3, and 3 is the best result, row 1 needs two steps and row 2 needs one.
      for (let steps = 0, next = rowId; next; steps++, next = gameTool.getMergedType(kind, next)) {
        // A piece that already equals the best result has 0 steps. It wasn't a source of the
        // merge, so it counts as `Infinity` and is filtered out.
        if (next === best.cId) return steps || Infinity;
      }
      return Infinity;
    };
    // The closest sources come first, so the slots prefer pieces that are one merge away from the
    // result. With fewer than three sources, the remaining slots stay empty.
    const sources = before.filter((piece) => stepsTo(piece) < Infinity).sort((a, b) => stepsTo(a) - stepsTo(b));
    this.picks = SLOTS.map((_, i) => sources[i] ?? null);
    this.showPicks();
    // Must follow `showPicks`, which shows the next merge of the main piece. After a chain of
    // merges, that can be several steps below the best result.
    this.resultView.show(best.cType as EquipType, best.cId);
  }

  /** Shows the results, then the refund for the levels of the merged pieces. */
  private onMerged(merged: ReturnType<typeof mergePieces>): void {
    if (!merged.ok) {
      showFailure(this, merged);
      return;
    }
    const { gameTool } = this.gd;
    const quality = Math.max(...merged.made.map((piece) => this.qualityOf(piece)));
    // The picks are cleared before the list is rebuilt, so no cell is ticked or ranked by pieces
    // that have been used up. The slots themselves still show the old pieces for the animation,
    // and are emptied only in its callback.
    this.picks.fill(null);
    this.showList();
    this.updateParentScreen();
    this.mergeAnimation.play(quality, () => {
      this.showPicks();
      gameTool.showRewards(merged.made, () =>
        gameTool.showRewards(merged.refund, undefined, enums.rewardsTitle.refunded),
      );
    });
  }

  /**
   * Updates the list on the screen below immediately, because it may still be scrolling and the merged pieces no longer
   * exist.
   */
  private updateParentScreen(): void {
    this.emit(this.isChips ? 'onResetRoleSlugInfo' : 'onResetRoleEquipInfo', showEquipRoleType.equip);
  }

  private btn_composeAutoLimit_cb(): void {
    toggleMergeLimit(this.gd);
    this.initAutoComposeLimitGou();
    this.showList();
  }
  private initAutoComposeLimitGou(): void {
    // The tick is hidden through its opacity while the limit equals `MERGE_BELOW.purple`, and
    // visible for any other limit.
    this.find('img_gou').opacity = this.gd.netData.autoComposeNum === MERGE_BELOW.purple ? 0 : 255;
  }

  private btn_close_cb(): void {
    this.mergeAnimation.end();
    this.bag.clear();
    this.updateParentScreen();
    this.closeSelf();
  }
}
