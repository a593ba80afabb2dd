import { passKind } from '../../../center/hub/passes';
import { HEADER, node } from '../../../ui';
import { passParts, SmallPass } from './smallPass';

/** Tabs of the pass screen, below its header. */
const TABS = 84;

/** The pass of the kills: a page of the pass screen, which shows and closes it. */
export class pre_materialPassCheck extends SmallPass {
  static readonly prefab = node('pre_materialPassCheck', {}, passParts(HEADER + TABS));
  protected readonly kind = passKind.material;
}
