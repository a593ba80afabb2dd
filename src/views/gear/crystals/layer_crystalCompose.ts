/*
 * Lets the player fill three slots with crystals and merge them, or merge everything possible at
 * once. A tap on a list cell arrives as an event that changes `picks`, and `showPicks` then brings
 * the slots, the preview frame and the ticks in the list into line with it. Both merge buttons end
 * in `onMerged`, which empties `picks`, rebuilds the list, plays the animation and then shows the
 * rewards. `isMerging` keeps both buttons locked until those rewards are closed.
 */
import { mergeCrystals, mergeAllCrystals } from '../../../center/actions/crystals';
import type { CrystalPiece } from '../../../center/record/heroes';
import { ScrollView, Sprite } from '../../../engine';
import type { CommonGetDt, CrystalComposePick } from '../../../libs/payloads';
import { button, cell, image, label, list, virtualList, emptyState, popup, setAvailableLook } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { filterButton, filterTabs, ListFilter } from '../shared/listFilter';
import { mergeAnimationParts, MergeAnimation } from '../shared/mergeAnimation';
import { showFailure } from '../../shop/showFailure';
import { pre_crystalInfo } from './pre_crystalInfo';
import { QUALITIES } from './qualities';

/**
 * Crystals of this quality are left out of the list because there is nothing to merge them into.
 * The limit also keeps `bonus[quality]` within its array in `showList`.
 */
const BEST_QUALITY = 6;

/** Slots for the main crystal and the two that are merged with it. The main crystal is in the middle. */
const SLOTS = [
  { name: 'btn_mainEquip', x: -134 },
  { name: 'btn_otherE1', x: -262 },
  { name: 'btn_otherE2', x: -6 },
];

/** Position of the merged crystal. */
const RESULT_POSITION = { x: 222, y: 316 };

/** Merges three crystals of the same quality into one of the next quality. The new crystal has a random shape. */
export class layer_crystalCompose extends BaseView {
  static readonly prefab = popup({ name: 'layer_crystalCompose', w: 688, h: 1000, title: '晶块合成' }, [
    ...SLOTS.map(({ name, x }) =>
      cell(name, { x, y: 316, children: [image('img_jiahao', 'plus', { w: 44, h: 44, opacity: 150 })] }),
    ),
    image('img_to', 'arrow', { x: 104, y: 316, w: 54, h: 54, color: 0xf59a23 }),
    ...mergeAnimationParts(
      cell('n_next', { ...RESULT_POSITION, size: 132, frame: 'img_nextFrame', random: 'img_random' }),
      RESULT_POSITION,
    ),
    filterButton(QUALITIES, { x: -245, y: 192 }),
    label('lbl_listTitle', '晶块列表', { style: 'heading', size: 28, x: -92, y: 192 }),
    list('n_list', { w: 648, h: 516, y: -108, columns: 5, gap: 12, pad: 6, content: 'n_eListContent' }),
    emptyState('n_empty', '没有可以合成的', { y: -80, active: false }),
    filterTabs(QUALITIES, { x: -245, y: -40 }),
    button('btn_composeAuto', '一键合成', { x: -150, y: -422, w: 270 }),
    button('btn_compose', '合成', { x: 150, y: -422, w: 270 }),
  ]);

  private readonly scroll = this.find('n_list', ScrollView);
  private readonly filter = new ListFilter(this, QUALITIES, () => this.btn_changeList_cb());
  private readonly crystals = virtualList<CrystalPiece>(this.scroll, {
    create: (piece) => {
      const cell = this.gd.mgr_pool.createN_crystalInfo();
      const view = cell.getComponent(pre_crystalInfo)!;
      view.showForMerge(piece);
      // `showPicks` updates the ticks of cells that are in the list at that moment. A cell created
      // later has to set its own tick here.
      this.markPicked(view);
      return cell;
    },
    release: (cell) => cell.getComponent(pre_crystalInfo)!.clearMyself(),
  });

  private readonly mergeAnimation = new MergeAnimation(
    this,
    SLOTS.map(({ name }) => this.find(name)),
    this.find('n_next'),
  );

  /**
   * The crystals as last listed. A pick is looked up here, so a crystal that the filter hides
   * can't be picked.
   */
  private pieces: CrystalPiece[] = [];
  /** The main crystal and the two others. Empty slots are null. */
  private readonly picks: (CrystalPiece | null)[] = [null, null, null];
  /**
   * The cells now in the slots, by the same index as `picks`. They may lag behind `picks` until
   * `showPicks` runs, which `onMerged` relies on.
   */
  private readonly pickedCells: (pre_crystalInfo | null)[] = [null, null, null];
  /** True from a merge until the player has seen the result. */
  private isMerging = false;

  override onLoad(): void {
    this.on('onSendCrystalComposeDt', this.onSendCrystalComposeDt);
    SLOTS.forEach(({ name }, i) => this.bindBtn(this.find(name), () => this.unpick(i)));
    this.bindBtn(this.find('btn_compose'), this.btn_compose_cb);
    this.bindBtn(this.find('btn_composeAuto'), this.btn_composeAuto_cb);
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  override start(): void {
    this.showPicks();
    this.showList();
  }

  /**
   * Lists the crystals that can be merged now, followed by all others. Each group is in descending order of quality.
   */
  private showList(): void {
    const { picked } = this.filter;
    const { gameTool, netData } = this.gd;
    // One bonus for each quality from 0 to 5, worked out before sorting so that the comparisons
    // don't repeat the call.
    const bonus = Array.from({ length: BEST_QUALITY }, (_, quality) => gameTool.addSortNumByComposeCyrstal(quality));
    const rank = ({ quality, id }: CrystalPiece): number => gameTool.getSortNumByCrystal(quality, id) + bonus[quality];
    this.pieces = Object.values(netData.crystalDt)
      .filter(({ isEquip, quality }) => !isEquip && quality < BEST_QUALITY && (!picked || quality === picked))
      .sort((a, b) => rank(b) - rank(a));
    this.crystals.show(this.pieces);
    this.find('n_empty').active = !this.pieces.length;
    setAvailableLook(this.find('btn_composeAuto'), gameTool.getAllComposeCrystalAuto().isCanAutoCompose);
  }

  private btn_changeList_cb(): void {
    // Emptying the main slot empties all three, so no crystal stays picked that the new filter
    // would hide.
    this.unpick(0);
    this.showList();
    this.scroll.scrollToTop();
  }

  /**
   * Compares ids, so a reused cell gets the right state for the crystal it shows now. Without a
   * main crystal nothing is greyed out.
   */
  private markPicked(cell: pre_crystalInfo): void {
    const [main] = this.picks;
    const isPicked = this.picks.some((pick) => pick?.id === cell.curUId);
    cell.isShowGou(isPicked, !!main && main.quality !== cell.curQuality);
  }

  // Picked crystals

  private onSendCrystalComposeDt({ UID, isChoose }: CrystalComposePick): void {
    const { picks } = this;
    const index = picks.findIndex((pick) => pick?.id === UID);
    if (!isChoose) {
      if (index >= 0) this.unpick(index);
      return;
    }
    const piece = this.pieces.find(({ id }) => id === UID);
    const free = picks.indexOf(null);
    const [main] = picks;
    if (!piece || index >= 0 || free < 0 || (main && main.quality !== piece.quality)) return;
    picks[free] = piece;
    this.showPicks();
  }

  /** Removing the main crystal also removes the other two. */
  private unpick(index: number): void {
    if (!this.picks[index]) return;
    // With the main slot emptied last or together with the others, an empty main slot means that
    // all slots are empty.
    if (index) this.picks[index] = null;
    else this.picks.fill(null);
    this.showPicks();
  }

  private showPicks(): void {
    this.picks.forEach((pick, i) => {
      const slot = this.find(SLOTS[i].name);
      slot.getChildByName('img_jiahao')!.active = !pick;
      // Both sides are undefined for a slot that stays empty, and equal for one that keeps its
      // crystal. Such slots need no new cell.
      if (this.pickedCells[i]?.curUId === pick?.id) return;
      this.pickedCells[i]?.clearMyself();
      this.pickedCells[i] = null;
      if (!pick) return;
      const cell = this.gd.mgr_pool.createN_crystalInfo();
      slot.addChild(cell);
      this.pickedCells[i] = cell.getComponent(pre_crystalInfo)!;
      // Unlike `showForMerge`, this binds no tap to the cell. Removal is bound to the slot in
      // `onLoad`.
      this.pickedCells[i].initShowInfo(pick);
    });
    setAvailableLook(this.find('btn_compose'), this.picks.every(Boolean));
    const [main] = this.picks;
    // Previews the quality of the result: a main crystal of quality 3 shows frame 4. Empty slots
    // fall back to frame 1.
    this.gd.gameTool.getCrystalImg_ui(main ? main.quality + 1 : 1, this.find('img_nextFrame', Sprite));
    this.find('img_random').opacity = main ? 255 : 0;
    for (const cell of this.scroll.content.children) this.markPicked(cell.getComponent(pre_crystalInfo)!);
  }

  // Merging

  private btn_compose_cb(): void {
    if (this.isMerging) return;
    this.onMerged(
      mergeCrystals(
        this.gd,
        this.picks.flatMap((pick) => (pick ? [pick.id] : [])),
      ),
    );
  }

  private btn_composeAuto_cb(): void {
    if (this.isMerging) return;
    // Taken before the merge, because the crystals used up are needed afterwards to fill the
    // slots.
    const before = Object.values(this.gd.netData.crystalDt).filter(({ isEquip }) => !isEquip);
    const result = mergeAllCrystals(this.gd);
    if (result.ok) this.showBestMerge(this.bestOf(result.crystals), before);
    this.onMerged(result);
  }

  /**
   * Needs the merge to be done already, since the new crystals are looked up in `crystalDt` by
   * `cId`.
   */
  private bestOf(made: readonly CommonGetDt[]): number {
    return Math.max(...made.map(({ cId }) => this.gd.netData.crystalDt[cId].quality));
  }

  /**
   * Fills the slots for the animation after all possible merges have been made at once. The animation shows only the
   * best one.
   */
  private showBestMerge(best: number, before: readonly CrystalPiece[]): void {
    // Takes the highest qualities below the result. If the best result is 4 and the player had 5,
    // 3, 2, 2 and 2, the slots show 3, 2 and 2.
    const sources = before.filter(({ quality }) => quality < best).sort((a, b) => b.quality - a.quality);
    this.picks.fill(null);
    this.showPicks();
    SLOTS.forEach((_, i) => (this.picks[i] = sources[i] ?? null));
    this.showPicks();
  }

  private onMerged(merged: ReturnType<typeof mergeCrystals>): void {
    if (!merged.ok) {
      showFailure(this, merged);
      return;
    }
    // Emptied before `showList` so that new list cells get no tick. The slots aren't redrawn yet:
    // their cells stay for the animation, and `showPicks` removes them when it ends.
    this.picks.fill(null);
    this.showList();
    this.isMerging = true;
    this.mergeAnimation.play(this.bestOf(merged.crystals), () => {
      this.showPicks();
      this.gd.gameTool.showRewards(merged.crystals, () => (this.isMerging = false));
    });
  }

  /**
   * Ends the animation before the slot and list cells are cleared into the pool. The crystal
   * screen answers `onResetRoleCrystalInfo` by rebuilding its list.
   */
  private btn_close_cb(): void {
    this.mergeAnimation.end();
    this.picks.fill(null);
    this.showPicks();
    this.crystals.clear();
    this.gd.gameTool.updateEquipCrystalTypeNum();
    this.emit('onResetRoleCrystalInfo');
    this.emit('onShowCrystalComposeRedPoint');
    this.closeSelf();
  }
}
