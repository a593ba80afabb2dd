import { DIFFICULTIES, hardLockReason } from '../../center/sorties/levels';
import { ChapterScreen, chapterScreen } from './chapterScreen';
import { CHAPTER, LINES, pre_hardLevelContent } from './pre_hardLevelContent';

/** The chapters again, by those who were worse: three levels each, one after the other. */
export class ui_hardMode extends ChapterScreen<readonly number[]> {
  static readonly prefab = chapterScreen('ui_hardMode', '困难模式', '老地方，更狠的丧尸。首次通关有重奖。', CHAPTER);

  override start(): void {
    const levels = Object.keys(this.gd.mgr_table.getT_mapHardConfig()).map(Number);
    const count = levels.length / DIFFICULTIES;
    const isOpen = (chapter: number): boolean => !hardLockReason(this.gd, (chapter - 1) * DIFFICULTIES + 1);
    const rows: number[][] = [];
    for (let chapter = 1; chapter <= count; chapter++) {
      const last = rows.at(-1);
      if (isOpen(chapter) || !last || isOpen(last[0]) || last.length === LINES) rows.push([chapter]);
      else last.push(chapter);
    }
    const open = rows.filter(([chapter]) => isOpen(chapter)).length;
    this.showChapters(rows, Math.max(0, open - 1), {
      size: CHAPTER,
      prefab: pre_hardLevelContent.prefab,
      type: pre_hardLevelContent,
      show: (node, chapters) => node.getComponent(pre_hardLevelContent)!.show(chapters),
    });
  }
}
