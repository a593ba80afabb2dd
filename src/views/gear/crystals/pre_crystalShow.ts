import { crystalPoints } from '../../../center/heroBuild';
import type { CrystalPiece } from '../../../center/record/heroes';
import { instantiate, Label, viewport } from '../../../engine';
import { card, COLOR, image, label, node } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { pre_crystalInfo } from './pre_crystalInfo';

const PANEL = { w: 440, h: 178 };
/** Distance from the centre of a list cell up to the tip of the description's tail. */
const TAIL_Y = 44;

/** The attributes that crystals raise. In the save, they are numbered from 1 in this order. */
export const ATTRIBUTES = [
  { label: 'lab_Hp', title: '生命', icon: 'stat_hp' },
  { label: 'lab_def', title: '防御', icon: 'stat_def' },
  { label: 'lab_atkOfL', title: '远程', icon: 'stat_gun' },
  { label: 'lab_atkOfM', title: '近战', icon: 'stat_melee' },
] as const;

/** Formats thousandths as a percentage. */
export const pointsAsPercent = (points: number): string => `${points / 10}%`;

/** Describes the bonuses of a crystal. The next tap closes the description. */
export class pre_crystalShow extends BaseView {
  static readonly prefab = node('pre_crystalShow', {}, [
    // Covers the whole screen, regardless of the panel's position.
    node('btn_close', { w: 1600, h: 3600 }),
    card('n_panel', { ...PANEL, y: 14 + PANEL.h / 2 }, [
      node('n_content', { x: -146 }),
      label('lab_level', '', { style: 'heading', size: 28, x: -74, y: 54, align: 'left' }),
      label('lbl_title', '属性加成：', { style: 'note', x: 62, y: 54, align: 'left' }),
      ...ATTRIBUTES.map(({ label: name }, i) =>
        label(name, '', { size: 24, x: i % 2 ? 62 : -74, y: i > 1 ? -44 : 4, align: 'left', color: COLOR.strong }),
      ),
    ]),
    image('img_tail', 'tail', { y: 9, color: COLOR.card }),
  ]);

  private crystal: pre_crystalInfo | null = null;

  override onLoad(): void {
    this.bindBtn(this.find('btn_close'), this.btn_close_cb, undefined, { noScale: true });
  }

  show(piece: CrystalPiece): void {
    const crystal = this.gd.mgr_pool.createN_crystalInfo();
    this.find('n_content').addChild(crystal);
    this.crystal = crystal.getComponent(pre_crystalInfo)!;
    this.crystal.initShowInfo(piece);
    this.find('lab_level', Label).text = `${piece.quality}级晶块`;
    const points = crystalPoints({ equipCrystal: [piece], isFullCharge: false });
    ATTRIBUTES.forEach(({ label: name, title }, i) => {
      this.find(name, Label).text = `${title}+${pointsAsPercent(points[i])}`;
    });
    const { node: tip } = this;
    const overflow = Math.max(0, Math.abs(tip.x) + PANEL.w / 2 + 8 - viewport.width / 2);
    this.find('n_panel').x = tip.x < 0 ? overflow : -overflow;
  }

  private btn_close_cb(): void {
    this.crystal?.clearMyself();
    this.node.destroy();
  }
}

/** Opens the description of a crystal above its cell in the list. */
export function describeCrystal(view: BaseView, cell: pre_crystalInfo, piece: CrystalPiece): void {
  const at = cell.node.toWorld(0, TAIL_Y);
  const tip = instantiate(pre_crystalShow.prefab, pre_crystalShow);
  const { x, y } = view.node.toLocal(at.x, at.y);
  tip.setPosition(x, y);
  tip.zIndex = 2;
  view.node.addChild(tip);
  tip.getComponent(pre_crystalShow)!.show(piece);
}
