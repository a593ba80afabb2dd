import { rules } from '../../settings/rules';
import { rulesPopup, RulesView } from '../../settings/rulesView';

/** Explains how the lab works, and the benefits of its levels. */
export class layer_instituteInfo extends RulesView {
  static readonly prefab = rulesPopup('layer_instituteInfo');
  protected readonly pages = rules.layer_instituteInfo;
}
