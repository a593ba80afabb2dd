import { rules } from './rules';
import { rulesPopup, RulesView } from './rulesView';

/** The rules of one mode, or of battle props, refining or crystals. */
export class layer_normalRuler extends RulesView {
  static readonly prefab = rulesPopup('layer_normalRuler');
  protected readonly pages = rules.layer_normalRuler;
}
