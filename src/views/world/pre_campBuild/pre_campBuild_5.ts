/*
 * Adds just an analytics name, while Workshop runs the hourly display.
 */
import { Workshop } from './workshop';

/** Produces bullets. */
export class pre_campBuild_5 extends Workshop {
  protected override readonly analyticsName = 'Ammunition_Workshop';
}
