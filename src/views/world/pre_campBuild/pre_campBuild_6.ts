import { Workshop } from './workshop';

/** Workshop for material. */
export class pre_campBuild_6 extends Workshop {
  protected override readonly analyticsName = 'Material_Crafting';
}
