import { passKind } from '../../../center/hub/passes';
import { node } from '../../../ui';
import { PASS_PAGES_TOP } from '../../shop/passLayout';
import { passParts, SmallPass } from './passPage';

/** The material pass, which awards points for kills. It is a page of `ui_passCheck`. */
export class pre_materialPassCheck extends SmallPass {
  static readonly prefab = node('pre_materialPassCheck', {}, passParts(PASS_PAGES_TOP));
  protected readonly kind = passKind.material;
}
