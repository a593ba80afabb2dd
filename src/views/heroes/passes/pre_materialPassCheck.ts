import { passKind } from '../../../center/hub/passes';
import { node } from '../../../ui';
import { TABS_BELOW_HEADER } from '../../shop/passTabs';
import { passParts, SmallPass } from './smallPass';

/** The pass of the kills: a page of the pass screen, which shows and closes it. */
export class pre_materialPassCheck extends SmallPass {
  static readonly prefab = node('pre_materialPassCheck', {}, passParts(TABS_BELOW_HEADER));
  protected readonly kind = passKind.material;
}
