import { enums } from '../../../configs';
import { Workshop } from './workshop';

/** Gold. */
export class pre_campBuild_4 extends Workshop {
  protected readonly product = enums.topValueType.gold;
  protected override readonly visit = 'Exchange_Market';
}
