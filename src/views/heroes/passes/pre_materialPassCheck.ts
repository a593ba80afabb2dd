import { passKind } from '../../../center/hub/passes';
import { node } from '../../../ui';
import { PASS_PAGES_TOP } from '../../shop/passLayout';
import { passParts, SmallPass } from './passPage';

/** The material pass, for kills: a page of the pass screen, which shows and closes it. */
export class pre_materialPassCheck extends SmallPass {
  static readonly prefab = node('pre_materialPassCheck', {}, passParts(PASS_PAGES_TOP));
  protected readonly kind = passKind.material;
}
