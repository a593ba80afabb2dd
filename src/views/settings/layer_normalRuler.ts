import { rules } from './rules';
import { rulesPopup, RulesView } from './rulesView';

/** The rules of one mode. */
export class layer_normalRuler extends RulesView {
  static readonly prefab = rulesPopup('layer_normalRuler');
  protected readonly pages = rules.layer_normalRuler;
}
