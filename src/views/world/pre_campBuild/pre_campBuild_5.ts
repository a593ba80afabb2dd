import { Workshop } from './workshop';

/** Bullets. */
export class pre_campBuild_5 extends Workshop {
  protected override readonly statsName = 'Ammunition_Workshop';
}
