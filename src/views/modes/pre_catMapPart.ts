/*
 * Fills a card for one chapter of the cataclysm and handles its play button and chests. `show` has
 * to run before a tap can do anything useful, since it stores the levels that the handlers work
 * with. It fills the parts that depend only on the tables, then `showProgress` derives the rest
 * from the player's data. `showProgress` also runs alone after a chest has been claimed. Chests
 * are addressed by index, which `chestLevels` translates into a level.
 */
import { parseReward } from '../../center/gameTool/rewards';
import { claimLevelChest, isLevelChestReady } from '../../center/sorties/levels';
import { component, instantiate, Label, Layout, ProgressBar, Sprite, type NodeSpec } from '../../engine';
import { bar, button, card, CELL, BAR_COLOR, image, label, node, pill, redDot } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { showBadge } from '../hud/top/badges';
import { pre_rewardInfo } from '../rewards/pre_rewardInfo';

export const PART_SIZE = { w: 684, h: 404 };
/**
 * In `img_boxList`, index 0 is a chest that hasn't been taken and index 1 a taken one. In
 * `img_limitList`, index 0 belongs to the bandages and index 1 to the bullets.
 */
const { img_boxList, img_limitList } = pictureVariants.pre_catMapPart;
/**
 * `showProgress` pairs these indexes with the levels that have a `reward`, so the table must
 * provide three such levels per chapter.
 */
const CHESTS = [0, 1, 2];
/**
 * Shared by the progress bar and the chests, so that each chest stays at its level's place on the
 * bar if the bar is moved or resized.
 */
const CHEST_ROW = { x: 108, w: 400 };
const DROP_SCALE = 0.72;

/**
 * Has no `x`, because `showProgress` computes it from the chapter's levels. The red dot must
 * remain the first child of the button, where `showProgress` looks for it.
 */
const chest = (i: number): NodeSpec =>
  node(`n_chest${i}`, { y: -76 }, [
    image(`btn_box${i}`, img_boxList[0], { y: 44, scale: 0.62, children: [redDot({ x: 50, y: 46 })] }),
    label(`lbl_box${i}`, '', { style: 'note', y: -34 }),
  ]);

/** A chapter of the cataclysm: its supply limits and drops, and the player's progress and chests. */
export class pre_catMapPart extends BaseView {
  /**
   * `btn_play` and `lbl_state` occupy the same spot. `showProgress` empties the label whenever the
   * button is visible, so they don't overlap.
   */
  static readonly prefab = card('pre_catMapPart', PART_SIZE, [
    label('lbl_part', '', { style: 'heading', x: -314, y: 162, align: 'left', w: 250 }),
    image('img_boss', null, { x: -216, y: 24, scale: 0.86 }),
    pill('lbl_bandage', img_limitList[0], { x: 68, y: 162, w: 150 }),
    pill('lbl_bullet', img_limitList[1], { x: 240, y: 162, w: 150 }),
    node(
      'n_drops',
      { x: CHEST_ROW.x, y: 82, h: CELL * DROP_SCALE },
      [],
      [component(Layout, { type: 'row', spacingX: -18 })],
    ),
    bar('img_progress', { ...CHEST_ROW, h: 26, y: -82, color: BAR_COLOR.exp, label: 'lbl_progress' }),
    ...CHESTS.map(chest),
    button('btn_play', '进入关卡', { x: -216, y: -140, w: 216, h: 88 }),
    label('lbl_state', '', { style: 'note', x: -216, y: -140, w: 216 }),
  ]);

  /**
   * Ids in ascending order without gaps. Positions on the bar and the test for the current level
   * depend on that.
   */
  private levels: readonly number[] = [];

  /**
   * The handlers capture the chest's index, not a level, because the levels are known only after
   * `show`.
   */
  override onLoad(): void {
    this.bindBtn(this.find('btn_play'), this.btn_play_cb);
    for (const i of CHESTS) this.bindBtn(this.find(`btn_box${i}`), () => this.getBoxReward_cb(i));
  }

  /**
   * Keeps the order of `levels`, so index i belongs to `n_chest` i. With levels 6 to 10 and
   * rewards on 7, 9 and 10, chest 1 stands for level 9.
   */
  private get chestLevels(): number[] {
    const table = this.gd.mgr_table.getT_cataclysmConfig();
    return this.levels.filter((level) => table[level].reward);
  }

  /** Shows the chapter that consists of these levels. */
  show(levels: readonly number[]): void {
    this.levels = levels;
    const { gd } = this;
    // The first level's row supplies the data of the whole chapter, so `levels` must not be empty.
    const { partName, partLimit, partBossId, partReward } = gd.mgr_table.getT_cataclysmConfig()[levels[0]];
    this.find('lbl_part', Label).text = partName;
    gd.gameTool.getCataclysmImg_boss(partBossId, this.find('img_boss', Sprite));
    this.find('lbl_bandage', Label).text = partLimit[0];
    this.find('lbl_bullet', Label).text = partLimit[1];
    const drops = this.find('n_drops');
    // Removes the cells of an earlier call, which would otherwise pile up when the card is shown
    // again.
    drops.destroyAllChildren();
    for (const drop of partReward) {
      const cell = instantiate(pre_rewardInfo.prefab, pre_rewardInfo);
      cell.scale = DROP_SCALE;
      drops.addChild(cell);
      const view = cell.getComponent(pre_rewardInfo)!;
      view.initShowRewardDec('ui_cataclysm');
      view.show(parseReward(`${drop}_0`), false);
    }
    this.showProgress();
  }

  /**
   * Takes `curLevelId` as the last level passed. With levels 6 to 10 and `curLevelId` 7, two
   * levels are passed: the label says 3/5, counting the level to play next, while the bar stands
   * at 0.4. With 10, `Math.min` holds the label at 5/5.
   */
  private showProgress(): void {
    const { levels, gd } = this;
    const { curLevelId, allGetRewardId } = gd.netData.gameModeCataclysmDt;
    const passed = levels.filter((level) => level <= curLevelId).length;
    const isCurrent = levels.includes(curLevelId + 1);
    this.find('lbl_progress', Label).text = `进度:${Math.min(passed + 1, levels.length)}/${levels.length}`;
    this.find('img_progress', ProgressBar).progress = passed / levels.length;
    this.find('btn_play').active = isCurrent;
    // If the next level is elsewhere, the chapter is either finished (some levels passed) or not
    // reached yet (none passed).
    this.find('lbl_state', Label).text = isCurrent ? '' : passed ? '已通关' : '通关上一章解锁';
    this.chestLevels.forEach((level, i) => {
      const isTaken = allGetRewardId.includes(level);
      const position = (levels.indexOf(level) + 1) / levels.length;
      // Converts the level's share of the chapter into an offset from the middle of the bar. The
      // third of five levels gives 0.6, so x = 108 + 0.1 * 400 - 16 = 132.
      this.find(`n_chest${i}`).x = CHEST_ROW.x + (position - 0.5) * CHEST_ROW.w - 16;
      this.find(`lbl_box${i}`, Label).text = `第${levels.indexOf(level) + 1}关`;
      const box = this.find(`btn_box${i}`);
      box.getComponent(Sprite)!.picture = img_boxList[isTaken ? 1 : 0];
      showBadge(box.children[0], isLevelChestReady(gd, level));
    });
  }

  /**
   * Needs no check of its own, because the button is active only while the next level belongs to
   * this chapter.
   */
  private btn_play_cb(): void {
    this.gd.open('layer_goOutCataclysm', this.gd.netData.gameModeCataclysmDt.curLevelId + 1);
  }

  /**
   * Claims the chest if it is ready. Otherwise, whether it is still locked or already taken, the
   * tap just shows its contents.
   */
  private getBoxReward_cb(i: number): void {
    const level = this.chestLevels[i];
    if (isLevelChestReady(this.gd, level)) {
      // The card may be gone by the time the callback runs, hence the test of `valid` before its
      // nodes are touched.
      claimLevelChest(this.gd, level, () => this.valid && this.showProgress());
      return;
    }
    const box = this.find(`btn_box${i}`);
    const contents = this.gd.mgr_table.getT_cataclysmConfig()[level].reward ?? [];
    // `box.x` and `box.y` are relative to the parent, so the parent has to convert them to world
    // coordinates.
    this.emit('showRewardList', [box.parent!.toWorld(box.x, box.y + 40), contents]);
  }
}
