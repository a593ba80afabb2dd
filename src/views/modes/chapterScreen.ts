/*
 * Lays out a screen with an intro above a scrolling chapter list, and provides the base class that
 * fills the list. A subclass hands its chapters and a row description to `showChapters`, which
 * finds the list by its node name `n_chapters` and recycles rows through a pool.
 */
import { instantiate, NodePool, ScrollView, type ComponentClass, type Node, type NodeSpec } from '../../engine';
import { HEADER, label, list, virtualList, screen } from '../../ui';
import { BaseView } from '../host/baseView';

const GAP = 14;
/**
 * The intro starts 18 below the header, which leaves it 56 before the list begins.
 */
const INTRO_HEIGHT = 74;

/** A full screen with a list of chapters. `w` is the width of the chapter cards. */
export const chapterScreen = (
  name: string,
  title: string,
  intro: string,
  { w }: { w: number },
  more: readonly NodeSpec[] = [],
): NodeSpec =>
  screen({ name, title }, [
    label('lbl_intro', intro, { top: HEADER + 18, w: 660 }),
    list('n_chapters', { w: 720, top: HEADER + INTRO_HEIGHT, bottom: 0, columns: 1, cell: w, gap: GAP, pad: 8 }),
    ...more,
  ]);

interface ChapterRow<Chapter> {
  size: { w: number; h: number };
  prefab: NodeSpec;
  type: ComponentClass;
  /**
   * Called without `this`. It must reset everything that depends on the chapter, because a
   * recycled row still shows its previous one.
   */
  show(node: Node, chapter: Chapter): void;
}

/** A list of chapters that are played in order. It opens at the current chapter. */
export abstract class ChapterScreen<Chapter> extends BaseView {
  private readonly rowPool = new NodePool();

  override onLoad(): void {
    this.on('onCloseChallengeUi', this.closeSelf);
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  protected showChapters(
    chapters: readonly Chapter[],
    current: number,
    { size, prefab, type, show }: ChapterRow<Chapter>,
  ): void {
    const { rowPool } = this;
    const scroll = this.find('n_chapters', ScrollView);
    const rows = virtualList<Chapter>(scroll, {
      ...size,
      create: (chapter) => {
        const node = rowPool.get() ?? instantiate(prefab, type);
        show(node, chapter);
        return node;
      },
      release: (node) => rowPool.put(node),
    });
    rows.show(chapters);
    // `GAP` must match the list's gap: with rows 200 high, index 3 gives 3 * (200 + 14) = 642.
    scroll.offset = current * (size.h + GAP);
  }

  override onDestroy(): void {
    this.rowPool.clear();
    super.onDestroy();
  }
}
