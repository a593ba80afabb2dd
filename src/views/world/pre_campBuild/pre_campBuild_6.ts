import { Workshop } from './workshop';

/** Material. */
export class pre_campBuild_6 extends Workshop {
  protected override readonly statsName = 'Material_Crafting';
}
