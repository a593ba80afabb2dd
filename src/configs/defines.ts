import { activities } from './defines/activities';
import { battle } from './defines/battle';
import { crystal } from './defines/crystal';
import { economy } from './defines/economy';
import { modes } from './defines/modes';
import { products } from './defines/products';
import { busEvents } from './busEvents';
import { settings } from './settings';

/** Makes constants read-only, because they are shared. Copy a list before you change it. */
type DeepReadonly<T> = T extends readonly (infer Item)[]
  ? readonly DeepReadonly<Item>[]
  : T extends object
    ? { readonly [Key in keyof T]: DeepReadonly<T[Key]> }
    : T;

const constants = {
  /** Distance by which the upper parts of a screen move down if there is a status bar or a notch. */
  liuHaiPosY: 40,
  /** Currently unused, because the service determines the newest notice. */
  updateNoticeVersion: 47,
  ...economy,
  ...modes,
  ...activities,
  ...battle,
  ...crystal,
  ...products,
};

/** The game's constants and names, available as `gd.defines`. */
export const defines = {
  events: busEvents,
  /** URL of the account service. By default, the service is in the same folder as the page. */
  get netUrl(): string {
    return settings.accountUrl || '.';
  },
  ...(constants as DeepReadonly<typeof constants>),
};

export type GDef = typeof defines;
export type BusEventName = (typeof busEvents)[keyof typeof busEvents];
