import { enums } from '../../../configs';
import { Workshop } from './workshop';

/** Bullets. */
export class pre_campBuild_5 extends Workshop {
  protected readonly product = enums.topValueType.bullet;
  protected override readonly visit = 'Ammunition_Workshop';
}
