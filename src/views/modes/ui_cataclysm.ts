/*
 * Lists the cataclysm chapters and opens at the one that holds the player's next level. Each
 * chapter is an array of level ids, which ChapterScreen hands to a pre_catMapPart to draw. Taps on
 * rewards arrive as events and open tips on this screen.
 */
import { cataclysmChapters } from '../../center/sorties/levels';
import { enums } from '../../configs';
import { roundButton } from '../../ui';
import { openRewardTip, openTip } from '../rewards/pre_rewardShow';
import { ChapterScreen, chapterScreen } from './chapterScreen';
import { PART_SIZE, pre_catMapPart } from './pre_catMapPart';

/**
 * The cataclysm: ten chapters with bad weather and few supplies. After a defeat, the player keeps the loot from
 * containers, but not what the zombies dropped.
 */
export class ui_cataclysm extends ChapterScreen<readonly number[]> {
  static readonly prefab = chapterScreen(
    'ui_cataclysm',
    '灾变区',
    '坏天气，少补给。活着回来，掉落才归你。',
    PART_SIZE,
    [roundButton('btn_showInfo', 'help', { right: 16, top: 46, zIndex: 1 })],
  );

  override onLoad(): void {
    super.onLoad();
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip, 'ui_cataclysm'));
    this.on('showRewardList', ([at, contents]) => openTip(this.node, at).show(contents));
    this.bindBtn(this.find('btn_showInfo'), () => this.gd.open('layer_normalRuler', enums.rulesPage.cataclysm));
  }

  override start(): void {
    const chapters = cataclysmChapters(this.gd);
    // curLevelId is the last level won, so a value of 5 makes the list look for the chapter that
    // contains 6.
    const next = this.gd.netData.gameModeCataclysmDt.curLevelId + 1;
    const current = chapters.findIndex((levels) => levels.includes(next));
    // When no chapter contains the next level, findIndex gives -1 and the last chapter is shown:
    // index 9 of ten.
    this.showChapters(chapters, current < 0 ? chapters.length - 1 : current, {
      size: PART_SIZE,
      prefab: pre_catMapPart.prefab,
      type: pre_catMapPart,
      show: (node, levels) => node.getComponent(pre_catMapPart)!.show(levels),
    });
  }
}
