import { DIFFICULTIES, hardLock } from '../../center/sorties/levels';
import { ChapterScreen, chapterScreen } from './chapterScreen';
import { CHAPTER, pre_hardLevelContent } from './pre_hardLevelContent';

/** The chapters again, by those who were worse: three levels each, one after the other. */
export class ui_hardMode extends ChapterScreen<number> {
  static readonly prefab = chapterScreen('ui_hardMode', '困难模式', '老地方，更狠的丧尸。首次通关有重奖。', CHAPTER);

  override start(): void {
    const levels = Object.keys(this.gd.mgr_table.getT_mapHardConfig()).map(Number);
    const chapters = levels.filter((level) => level % DIFFICULTIES === 0).map((level) => level / DIFFICULTIES);
    const furthest = Math.max(1, ...levels.filter((level) => !hardLock(this.gd, level)));
    this.showChapters(chapters, Math.floor((furthest - 1) / DIFFICULTIES), {
      size: CHAPTER,
      prefab: pre_hardLevelContent.prefab,
      type: pre_hardLevelContent,
      show: (node, chapter) => node.getComponent(pre_hardLevelContent)!.show(chapter),
    });
  }
}
