import { rules } from '../settings/rules';
import { rulesPopup, RulesView } from '../settings/rulesView';

/** Shows the rules of a pass. Page 0 covers the battle pass, and the other pages cover the four smaller passes. */
export class ui_passCheckHelp extends RulesView {
  static readonly prefab = rulesPopup('ui_passCheckHelp', '通行证规则');
  protected readonly pages = rules.ui_passCheckHelp;
}
