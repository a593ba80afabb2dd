import { rules } from './rules';
import { rulesPopup, RulesView } from './rulesView';

/** How the chain of daily gifts works. */
export class layer_activeHelp extends RulesView {
  static readonly prefab = rulesPopup('layer_activeHelp');
  protected readonly pages = rules.layer_activeHelp;
}
