import { Label, Sprite, type Node, type NodeSpec } from '../../../engine';
import { card, COLOR, image, label, node, picturePath, type LayoutProps } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { STATS } from '../shared/stats';

export const REFINE_CELL = { w: 340, h: 148 };
const SLOTS = 5;
const EMPTY_STAR = 'star_off';

/** A row of stars, one for each slot of a refined stat. */
export const refineStars = (layout: LayoutProps = {}): NodeSpec =>
  node(
    'n_starList',
    layout,
    Array.from({ length: SLOTS }, (_, i) => image(`n_star${i}`, EMPTY_STAR, { x: 17 + i * 35, w: 32, h: 32 })),
  );

/** Colours each star by the rarity of the skill in its slot. Slots that aren't open yet have no star. */
export function showRefineStars({ gd }: BaseView, list: Node, refineId: number): void {
  const slots = gd.slotsOf(refineId);
  list.children.forEach((star, i) => {
    star.active = i < slots.length;
    if (slots[i]?.raity) gd.gameTool.getRefineFrameImg(slots[i].raity, star.getComponent(Sprite)!);
  });
}

/** A cell for a refined stat, with its value and a star for each slot. */
export class pre_refine extends BaseView {
  static readonly prefab = card('pre_refine', REFINE_CELL, [
    image('img_icon', null, { x: -106, y: 2 }),
    label('lbl_name', '', { style: 'heading', size: 28, x: -42, y: 44, align: 'left', w: 200 }),
    image('img_stat', 'stat_hp', { x: -26, y: 2, w: 32, h: 32 }),
    label('lbl_num', '', { x: -4, y: 2, align: 'left', color: COLOR.strong }),
    refineStars({ x: -44, y: -42 }),
  ]);

  refineId = 0;

  show(refineId: number): void {
    this.refineId = refineId;
    this.initDate();
  }

  initDate(): void {
    const { gd, refineId } = this;
    const { name, selfAdd } = gd.mgr_table.getT_refineConfig()[refineId];
    const stat = STATS.find(({ key }) => key === selfAdd[0])!;
    gd.gameTool.getRefineImg(refineId, this.find('img_icon', Sprite));
    this.find('lbl_name', Label).text = name;
    this.find('img_stat', Sprite).picture = picturePath(stat.icon);
    const bonus = gd.gameTool.getRefineBonus(refineId, gd.netData.refineInfo[refineId].refineSuccessNum);
    this.find('lbl_num', Label).text = `${stat.title}+${bonus}`;
    showRefineStars(this, this.find('n_starList'), refineId);
  }
}
