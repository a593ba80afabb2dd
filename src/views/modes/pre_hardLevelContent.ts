/*
 * Draws one item of the hard mode's chapter list, either as a full card for an open chapter or as
 * a stack of short rows for locked ones. Both shapes exist in the prefab from the start, and
 * `show` switches between them, so the same view can be filled repeatedly. Levels are numbered
 * through all chapters, `DIFFICULTY_COUNT` to a chapter, and the code converts between chapter,
 * level and difficulty by arithmetic. `whyHardLevelLocked` decides every lock here: its result is
 * both the condition and the text for the player.
 */
import { DIFFICULTY_COUNT, whyHardLevelLocked } from '../../center/sorties/levels';
import { component, Label, Sprite, type NodeSpec } from '../../engine';
import { button, card, COLOR, image, label, node, setAvailableLook, type Tone } from '../../ui';
import { BaseView } from '../host/baseView';

export const CHAPTER_CARD_SIZE = { w: 684, h: 400 };
/** Number of locked chapters that fit into the space of an open one. Locked chapters are short rows. */
export const MAX_LOCKED_CHAPTERS = 4;
/**
 * Four rows of 88 with three gaps of 16 make 400, exactly the height of an open chapter's card.
 * Change the height, the gap and `MAX_LOCKED_CHAPTERS` together.
 */
const LOCKED_CHAPTER_CARD_SIZE = { w: CHAPTER_CARD_SIZE.w, h: 88 };

/**
 * The order matters: the index is added to the chapter's first level. There must be as many
 * entries as `DIFFICULTY_COUNT`.
 */
const DIFFICULTY_LABELS: readonly (readonly [word: string, tone: Tone])[] = [
  ['普通', 'green'],
  ['困难', 'blue'],
  ['噩梦', 'red'],
];

/**
 * One level of a chapter. A tap opens the briefing. If the level is locked, a note below the button says how to unlock
 * it.
 */
class HardLevel extends BaseView {
  /**
   * Read while the component is being constructed, so the button has to be the first child in
   * `levelButton` and must exist by then.
   */
  private readonly button = this.node.children[0];
  private level = 0;

  override onLoad(): void {
    this.bindBtn(this.button, this.openHardLevel);
  }

  show(level: number): void {
    this.level = level;
    const lock = whyHardLevelLocked(this.gd, level);
    setAvailableLook(this.button, !lock);
    this.find('lbl_lock', Label).text = lock ?? '';
    // Levels count from 1, hence the shift before and after the remainder. With three
    // difficulties, level 8 gives 7 % 3 + 1 = 2, the middle one.
    const difficulty = ((level - 1) % DIFFICULTY_COUNT) + 1;
    this.gd.gameTool.getHardLevelQualityIcon(difficulty, this.find('img_difficulty', Sprite));
    this.find('img_done').active = this.gd.netData.rewardHardLevelID.includes(level);
  }

  /**
   * Checks the lock again at the tap, so a change since `show` is respected.
   */
  private openHardLevel(): void {
    if (!whyHardLevelLocked(this.gd, this.level)) this.gd.open('layer_goOutHardMap', this.level);
  }
}

/**
 * The middle button sits at x = 0 and the others 214 to either side, which leaves 10 between
 * buttons of width 204.
 */
const levelButton = ([word, tone]: (typeof DIFFICULTY_LABELS)[number], i: number): NodeSpec =>
  node(`n_level${i}`, { x: (i - 1) * 214, y: -118, components: [component(HardLevel)] }, [
    button(`btn_level${i}`, word, { tone, w: 204, h: 80, children: [image('img_difficulty', null, { x: -66, y: 4 })] }),
    image('img_done', 'img/ui/img_dagou', { x: 84, y: 30, active: false }),
    label('lbl_lock', '', { style: 'note', y: -56, w: 204 }),
  ]);

/**
 * Stacks the rows around the middle of the card: the offsets for i = 0 to 3 are 156, 52, -52 and
 * -156.
 */
const lockedChapter = (i: number): NodeSpec =>
  card(
    `n_line${i}`,
    {
      ...LOCKED_CHAPTER_CARD_SIZE,
      y: (CHAPTER_CARD_SIZE.h - LOCKED_CHAPTER_CARD_SIZE.h) / 2 - i * (LOCKED_CHAPTER_CARD_SIZE.h + 16),
      color: COLOR.muted,
    },
    [
      image('img', 'lock', { x: -304, w: 36, h: 36, color: COLOR.soft }),
      label('lbl_name', '', { x: -270, align: 'left', color: COLOR.soft, w: 320 }),
      label('lbl_when', '', { style: 'note', x: 316, align: 'right', w: 260 }),
    ],
  );

/** A chapter of the hard mode with its three difficulties, or up to `MAX_LOCKED_CHAPTERS` locked chapters. */
export class pre_hardLevelContent extends BaseView {
  static readonly prefab = node('pre_hardLevelContent', CHAPTER_CARD_SIZE, [
    card('n_open', CHAPTER_CARD_SIZE, [
      label('lbl_part', '', { style: 'heading', y: 168, w: 600 }),
      image('img_chapter', null, { y: 38 }),
      ...DIFFICULTY_LABELS.map(levelButton),
    ]),
    ...Array.from({ length: MAX_LOCKED_CHAPTERS }, (_, i) => lockedChapter(i)),
  ]);

  /**
   * Expects at least one chapter. If the first is open, the others are ignored, so an open chapter
   * should be passed alone; of locked ones, only the first `MAX_LOCKED_CHAPTERS` are shown.
   */
  show([chapter, ...more]: readonly number[]): void {
    // With three difficulties, chapter 4 starts at 3 * 3 + 1 = 10 and has levels 10 to 12.
    const first = (chapter - 1) * DIFFICULTY_COUNT + 1;
    // The easiest level decides for the whole chapter. Harder ones may still be locked and then
    // show their own note.
    const isOpen = !whyHardLevelLocked(this.gd, first);
    this.find('n_open').active = isOpen;
    if (isOpen) {
      this.find('lbl_part', Label).text = this.nameOf(chapter);
      const { imgId } = this.gd.mgr_table.getT_mapHardConfig()[first];
      this.gd.gameTool.getHardLevelIcon(imgId, this.find('img_chapter', Sprite));
      DIFFICULTY_LABELS.forEach((_, i) => this.find(`n_level${i}`, HardLevel).show(first + i));
    }
    const lockedChapters = isOpen ? [] : [chapter, ...more];
    // Runs over all rows, not just the needed ones. An index past the end yields `undefined`,
    // which hides rows left over from an earlier call.
    for (let i = 0; i < MAX_LOCKED_CHAPTERS; i++) this.showLocked(i, lockedChapters[i]);
  }

  /**
   * Takes the part of `partName` after the first underscore; the number comes from the argument.
   * For chapter 2, "x_Harbour" would become "第2章  Harbour".
   */
  private nameOf(chapter: number): string {
    const [, name] = this.gd.mgr_table.getT_mapHardConfig()[(chapter - 1) * DIFFICULTY_COUNT + 1].partName.split('_');
    return `第${chapter}章  ${name}`;
  }

  private showLocked(i: number, chapter?: number): void {
    const row = this.find(`n_line${i}`);
    row.active = chapter !== undefined;
    // Without a chapter there is no table row to read, so `nameOf` must not be reached.
    if (chapter === undefined) return;
    // Every row has children with these names, so the search has to start at the row instead of
    // the whole view.
    row.getChildByName('lbl_name')!.getComponent(Label)!.text = this.nameOf(chapter);
    const lock = whyHardLevelLocked(this.gd, (chapter - 1) * DIFFICULTY_COUNT + 1);
    row.getChildByName('lbl_when')!.getComponent(Label)!.text = lock ?? '';
  }
}
