/*
 * Leaves all behaviour to Workshop and names only its analytics event.
 */
import { Workshop } from './workshop';

/** Produces material. */
export class pre_campBuild_6 extends Workshop {
  protected override readonly analyticsName = 'Material_Crafting';
}
