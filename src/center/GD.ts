import { account } from './hub/account';
import { counters } from './hub/counters';
import { HubCore } from './hub/core';
import { days } from './hub/days';
import { guide } from './hub/guide';
import { kit } from './hub/kit';
import { later } from './hub/later';
import { orders } from './hub/orders';
import { products } from './hub/products';
import { runs } from './hub/runs';
import { save } from './hub/save';
import { start } from './hub/start';

/** Every subject of the hub; a name that stands in two of them is taken from the later one. */
const subjects = {
  ...later,
  ...start,
  ...save,
  ...guide,
  ...days,
  ...runs,
  ...products,
  ...counters,
  ...account,
  ...orders,
  ...kit,
};

type Subjects = typeof subjects;

/**
 * The one data hub: the player's record, the managers and everything that changes the record. Each subject is a file
 * of the folder `hub`.
 */
export class GD extends HubCore {
  private static hub: GD | null = null;

  static get instance(): GD {
    return (this.hub ??= new GD());
  }

  /** @internal For the harness: as if the program had just been started. */
  static _reset(): void {
    this.hub = null;
  }
}

export interface GD extends Subjects {}

Object.assign(GD.prototype, subjects);
