import { enums } from '../../../configs';
import { Workshop } from './workshop';

/** Material. */
export class pre_campBuild_6 extends Workshop {
  protected readonly product = enums.topValueType.material;
  protected override readonly visit = 'Material_Crafting';
}
