import { DIFFICULTY_COUNT, whyHardLevelLocked } from '../../center/sorties/levels';
import { ChapterScreen, chapterScreen } from './chapterScreen';
import { CHAPTER_CARD_SIZE, MAX_LOCKED_CHAPTERS, pre_hardLevelContent } from './pre_hardLevelContent';

/** The hard mode: the chapters of the main line with stronger zombies and three levels each. */
export class ui_hardMode extends ChapterScreen<readonly number[]> {
  static readonly prefab = chapterScreen(
    'ui_hardMode',
    '困难模式',
    '老地方，更狠的丧尸。首次通关有重奖。',
    CHAPTER_CARD_SIZE,
  );

  override start(): void {
    const levels = Object.keys(this.gd.mgr_table.getT_mapHardConfig()).map(Number);
    const count = levels.length / DIFFICULTY_COUNT;
    const isOpen = (chapter: number): boolean => !whyHardLevelLocked(this.gd, (chapter - 1) * DIFFICULTY_COUNT + 1);
    // Each open chapter has its own row. Up to `MAX_LOCKED_CHAPTERS` locked chapters share a row.
    const rows: number[][] = [];
    for (let chapter = 1; chapter <= count; chapter++) {
      const last = rows.at(-1);
      if (isOpen(chapter) || !last || isOpen(last[0]) || last.length === MAX_LOCKED_CHAPTERS) rows.push([chapter]);
      else last.push(chapter);
    }
    const open = rows.filter(([chapter]) => isOpen(chapter)).length;
    this.showChapters(rows, Math.max(0, open - 1), {
      size: CHAPTER_CARD_SIZE,
      prefab: pre_hardLevelContent.prefab,
      type: pre_hardLevelContent,
      show: (node, chapters) => node.getComponent(pre_hardLevelContent)!.show(chapters),
    });
  }
}
