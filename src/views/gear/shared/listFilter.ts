import { Label, type NodeSpec } from '../../../engine';
import { image, label, node, selectTab, slideIn, sprite, tabs, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';

/** The choices of a filter. The first one shows the whole list. */
export type FilterChoices<Kind extends number> = readonly (readonly [kind: Kind, text: string])[];

/** A button that shows the selected kind. A tap opens or closes the list of kinds. */
export const filterButton = (kinds: FilterChoices<number>, layout: LayoutProps = {}): NodeSpec =>
  node(
    'btn_equipList',
    { w: 150, h: 64, ...layout },
    [
      label('lbl_equipList', kinds[0][1], { style: 'outlined', x: -18, y: 3 }),
      image('img_arrow', 'arrowDown', { x: 46, y: 3, w: 30, h: 30 }),
    ],
    [sprite('small_blue')],
  );

/** The list of kinds. It opens on top of the filtered list. */
export const filterTabs = (kinds: FilterChoices<number>, layout: LayoutProps = {}): NodeSpec =>
  tabs(
    'n_kinds',
    kinds.map(([kind, text]) => [`btn_kind${kind}`, text]),
    { vertical: true, w: 150, h: 392, zIndex: 1, active: false, ...layout },
  );

/** Connects the button and the list of kinds. `picked` is the selected kind. */
export class ListFilter<Kind extends number> {
  picked: Kind;

  constructor(view: BaseView, items: FilterChoices<Kind>, onChange: () => void) {
    [[this.picked]] = items;
    const kinds = view.find('n_kinds');
    const arrow = view.find('img_arrow');
    const name = view.find('lbl_equipList', Label);
    const setOpen = (isOpen: boolean): void => {
      kinds.active = isOpen;
      if (isOpen) slideIn([kinds], kinds);
      arrow.scaleY = isOpen ? -1 : 1;
    };
    view.bindBtn(view.find('btn_equipList'), () => setOpen(!kinds.active));
    items.forEach(([kind, text], i) =>
      view.bindBtn(view.find(`btn_kind${kind}`), () => {
        setOpen(false);
        if (kind === this.picked) return;
        this.picked = kind;
        name.text = text;
        selectTab(kinds.children, i);
        onChange();
      }),
    );
  }
}
