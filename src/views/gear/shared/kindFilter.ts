import { enums, type EquipType } from '../../../configs';
import { Label, type NodeSpec } from '../../../engine';
import { image, label, node, pickTab, sprite, tabs, type Place } from '../../../ui';
import type { BaseView } from '../../host/baseView';

const { all, meleeW, lrW, armor, belt, helmet, ornament } = enums.equipType;

const TABS = [
  [all, '所有'],
  [meleeW, '近战'],
  [lrW, '枪械'],
  [armor, '防具'],
  [belt, '腰带'],
  [helmet, '头盔'],
  [ornament, '特殊'],
] as const satisfies readonly (readonly [EquipType, string])[];

/** Names the shown kind, and opens and shuts the kinds. */
export const kindButton = (place: Place = {}): NodeSpec =>
  node(
    'btn_equipList',
    { w: 150, h: 64, ...place },
    [
      label('lbl_equipList', TABS[0][1], { style: 'count', x: -18, y: 3 }),
      image('img_arrow', 'drop', { x: 46, y: 3, w: 30, h: 30 }),
    ],
    [sprite('small_blue')],
  );

/** The kinds, over the list that they choose from. */
export const kindTabs = (place: Place = {}): NodeSpec =>
  tabs(
    'n_kinds',
    TABS.map(([kind, text]) => [`btn_kind${kind}`, text]),
    { upright: true, w: 150, h: 392, zIndex: 1, active: false, ...place },
  );

/** Which kind of gear a list shows. */
export class KindFilter {
  curEquipType: EquipType = all;

  constructor(view: BaseView, changed: () => void) {
    const kinds = view.find('n_kinds');
    const arrow = view.find('img_arrow');
    const name = view.find('lbl_equipList', Label);
    const open = (isOpen: boolean): void => {
      kinds.active = isOpen;
      arrow.scaleY = isOpen ? -1 : 1;
    };
    view.bindBtn(view.find('btn_equipList'), () => open(!kinds.active));
    TABS.forEach(([kind, text], i) =>
      view.bindBtn(view.find(`btn_kind${kind}`), () => {
        // They lie over the list.
        open(false);
        if (kind === this.curEquipType) return;
        this.curEquipType = kind;
        name.text = text;
        pickTab(kinds.children, i);
        changed();
      }),
    );
  }
}
