/*
 * Sets only the analytics name; ring, worker and payouts are inherited.
 */
import { Workshop } from './workshop';

/** Produces food. */
export class pre_campBuild_3 extends Workshop {
  protected override readonly analyticsName = 'Food_Crafting';
}
