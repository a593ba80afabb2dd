/*
 * Lays out a panel with two alternative contents, a hint and a before-and-after comparison, and
 * provides the class that fills it. `hide` and `show` each switch both parts, so exactly one is
 * visible after either call. The comparison has one line per entry of `STATS`, and the layout and
 * the class derive the same node names from the keys, so a new entry needs no extra code here.
 */
import type { EquipType } from '../../../configs';
import { component, Label, Layout, type NodeSpec } from '../../../engine';
import { COLOR, image, label, node, row, well, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { statsOf, STATS, statText } from '../shared/stats';

const WIDTH = 640;
const LINE_HEIGHT = 32;

/** Shows a value before and after the merge. */
const valueChange = (name: string, icons: readonly NodeSpec[] = [], x = 0): NodeSpec =>
  row(name, [...icons, label('lbl_cur', '', { size: 24 }), label('lbl_next', '', { size: 24, color: COLOR.good })], {
    x,
    align: 'left',
    h: LINE_HEIGHT,
    gap: 6,
  });

/**
 * The effects grid is anchored at its top edge, so it grows downwards from y 42. The hint is the
 * part visible at first.
 */
export const preview = (layout: LayoutProps): NodeSpec =>
  well('n_preview', { w: WIDTH, ...layout }, [
    node('n_hint', { w: WIDTH }, [
      label('lbl_hint', '点选三件相同的，合成更好的一件', { color: COLOR.soft }),
      label('lbl_worn', '', { y: -44, w: WIDTH - 40, color: COLOR.good, active: false }),
    ]),
    node('n_result', { w: WIDTH, active: false }, [
      label('lbl_nextName', '', { style: 'heading', size: 28, y: 96, w: 400 }),
      label('lbl_basis', '按1级比较', { size: 22, x: 306, y: 96, align: 'right', color: COLOR.soft }),
      row('n_limit', [valueChange('n_level')], { y: 62 }),
      node(
        'n_effects',
        { w: WIDTH - 40, y: 42, anchorY: 1 },
        STATS.map(({ key, icon }) =>
          node(`n_${key}`, { w: 292, h: LINE_HEIGHT }, [
            valueChange('n_change', [image('img', icon, { w: 28, h: 28 })], -146),
          ]),
        ),
        [component(Layout, { type: 'grid', spacingX: 8 })],
      ),
      label('lbl_skill', '', { size: 24, y: -100, w: WIDTH - 40, color: COLOR.good }),
    ]),
  ]);

/** Compares a piece with the result of a merge. */
export class Preview {
  /**
   * The view must contain the node built by `preview`, since everything here is looked up in it by
   * name.
   */
  constructor(private readonly view: BaseView) {}

  /**
   * Shows a hint instead of the comparison. It also mentions pieces that could be merged if heroes weren't wearing
   * them.
   */
  hide(isChips: boolean): void {
    const { gameTool } = this.view.gd;
    const merge = gameTool.getMergeOfWorn(isChips);
    const text = this.view.find('lbl_worn', Label);
    // The text is filled in only when such a merge exists, so an old text may remain in the hidden
    // label.
    text.node.active = !!merge;
    if (merge) {
      const names = merge.wearers.map((hero) => gameTool.getHeroStats(hero).name).join('、');
      text.text = `卸下${names}身上的${gameTool.getGearOrChipRow(merge.kind, merge.type)!.name}，就能凑齐三件`;
    }
    this.view.find('n_hint').active = true;
    this.view.find('n_result').active = false;
  }

  /** Compares both pieces at level 1. `rowId` and `nextRowId` are rows in the table for this kind of gear. */
  show(kind: EquipType, rowId: number, nextRowId: number): void {
    const { view } = this;
    const { gameTool } = view.gd;
    // Both ids must exist in the table for this kind, because the rows are used below without a
    // check.
    const [now, then] = [rowId, nextRowId].map((id) => gameTool.getGearOrChipRow(kind, id)!);
    view.find('n_hint').active = false;
    view.find('n_result').active = true;
    // Kinds without a row in the gear table have no levels, so the note about level 1 and the
    // level limit are hidden for them.
    const hasLevels = gameTool.getGearRow(kind, rowId) !== undefined;
    view.find('lbl_nextName', Label).text = then.name;
    view.find('lbl_basis').active = hasLevels;
    view.find('n_limit').active = hasLevels;
    if (hasLevels) {
      const [from, to] = [now, then].map((row) => gameTool.getMaxLevelByQuality(row.quality));
      this.setRow('n_level', `等级上限  ${from}`, `>> ${to}`);
    }

    const [before, after] = [now, then].map((row) => statsOf(kind, row));
    for (const { key, title } of STATS) {
      // A missing stat becomes an empty string, while a value of 0 still goes through `statText`.
      const [a, b] = [before[key], after[key]].map((value) => (value === undefined ? '' : statText(key, value)));
      view.find(`n_${key}`).active = !!(a || b);
      // If the texts are 10 and 12, the line reads the title with 10, then `>> 12`. Equal texts
      // leave the second label empty. A stat that only the result has leaves the first label empty
      // and puts the title in the second. One that only the current piece has is shown without a
      // successor.
      this.setRow(`n_${key}`, a && `${title} ${a}`, a === b ? '' : b && (a ? `>> ${b}` : `${title} ${b}`));
    }
    // A skill is mentioned only if the merge raises the quality. Otherwise the label is cleared,
    // so no text from an earlier comparison remains.
    const skill = then.quality > now.quality && gameTool.getGearSkill(then.eMode, then.quality);
    view.find('lbl_skill', Label).text = skill ? gameTool.getESkillStr(skill) : '';
  }

  private setRow(name: string, now: string, next: string): void {
    const line = this.view.find(name);
    // The search must be deep, because the stat lines hold their labels inside a nested `n_change`
    // row, while `n_level` holds them directly.
    const part = (child: string): Label => line.findDeep(child)!.getComponent(Label)!;
    part('lbl_cur').text = now;
    part('lbl_next').text = next;
  }
}
