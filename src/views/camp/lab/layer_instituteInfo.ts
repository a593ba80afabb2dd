import { rules } from '../../settings/rules';
import { rulesPopup, RulesView } from '../../settings/rulesView';

/** How the lab works, and what its levels are for. */
export class layer_instituteInfo extends RulesView {
  static readonly prefab = rulesPopup('layer_instituteInfo');
  protected readonly pages = rules.layer_instituteInfo;
}
