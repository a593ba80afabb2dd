import { rules } from './rules';
import { rulesPopup, RulesView } from './rulesView';

/** Explains the chain of daily gifts. */
export class layer_activeHelp extends RulesView {
  static readonly prefab = rulesPopup('layer_activeHelp');
  protected readonly pages = rules.layer_activeHelp;
}
