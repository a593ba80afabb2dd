/*
 * Supplies `ListFilter` and its button and tabs with the kinds of gear.
 */
import { enums, type EquipType } from '../../../configs';
import type { NodeSpec } from '../../../engine';
import type { LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { filterButton, filterTabs, ListFilter } from './listFilter';

const { all, meleeW, lrW, armor, belt, helmet, ornament } = enums.equipType;

/**
 * `all` must stay first, because `ListFilter` starts with the first choice and the button shows
 * its text.
 */
const KINDS = [
  [all, '所有'],
  [meleeW, '近战'],
  [lrW, '枪械'],
  [armor, '防具'],
  [belt, '腰带'],
  [helmet, '头盔'],
  [ornament, '特殊'],
] as const;

/**
 * The button, the tabs and the filter share one table, so the filter finds a tab for each kind.
 */
export const kindButton = (layout?: LayoutProps): NodeSpec => filterButton(KINDS, layout);
export const kindTabs = (layout?: LayoutProps): NodeSpec => filterTabs(KINDS, layout);

/** Filters a list by kind of gear. */
export class KindFilter extends ListFilter<EquipType> {
  constructor(view: BaseView, onChange: () => void) {
    super(view, KINDS, onChange);
  }

  get curEquipType(): EquipType {
    return this.picked;
  }
}
