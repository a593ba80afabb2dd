/*
 * Differs from Workshop only in the event sent on a tap.
 */
import { Workshop } from './workshop';

/** Produces gold. */
export class pre_campBuild_4 extends Workshop {
  protected override readonly analyticsName = 'Exchange_Market';
}
