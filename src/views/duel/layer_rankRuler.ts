/*
 * Connects one set of rule pages to the general rules popup; RulesView does the rest.
 */
import { rules } from '../settings/rules';
import { rulesPopup, RulesView } from '../settings/rulesView';

/** Rules of the score ladder. */
export class layer_rankRuler extends RulesView {
  static readonly prefab = rulesPopup('layer_rankRuler');
  protected readonly pages = rules.layer_rankRuler;
}
