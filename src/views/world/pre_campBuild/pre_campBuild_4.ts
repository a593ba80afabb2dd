import { Workshop } from './workshop';

/** Gold. */
export class pre_campBuild_4 extends Workshop {
  protected override readonly statsName = 'Exchange_Market';
}
