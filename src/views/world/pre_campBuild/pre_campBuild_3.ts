import { enums } from '../../../configs';
import { Workshop } from './workshop';

/** Food. */
export class pre_campBuild_3 extends Workshop {
  protected readonly product = enums.topValueType.food;
  protected override readonly visit = 'Food_Crafting';
}
