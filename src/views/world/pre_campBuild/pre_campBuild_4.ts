import { Workshop } from './workshop';

/** Workshop for gold. */
export class pre_campBuild_4 extends Workshop {
  protected override readonly analyticsName = 'Exchange_Market';
}
