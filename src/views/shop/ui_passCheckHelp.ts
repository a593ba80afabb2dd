import { rules } from '../settings/rules';
import { rulesPopup, RulesView } from '../settings/rulesView';

/** The rules of the battle pass (page 0) and the four small ones. */
export class ui_passCheckHelp extends RulesView {
  static readonly prefab = rulesPopup('ui_passCheckHelp', '通行证规则');
  protected readonly pages = rules.ui_passCheckHelp;
}
