import { activities } from './defines/activities';
import { battle } from './defines/battle';
import { crystal } from './defines/crystal';
import { economy } from './defines/economy';
import { modes } from './defines/modes';
import { products } from './defines/products';
import { busEvents } from './busEvents';
import { settings } from './settings';

/** Constants are shared, so they can't be changed: copy a list first. */
type DeepReadonly<T> = T extends readonly (infer Item)[]
  ? readonly DeepReadonly<Item>[]
  : T extends object
    ? { readonly [Key in keyof T]: DeepReadonly<T[Key]> }
    : T;

const constants = {
  /** How far screens move their top parts down below a status bar or notch. */
  liuHaiPosY: 40,
  /** Nothing reads it: the service says which notice is the newest. */
  updateNoticeVersion: 47,
  ...economy,
  ...modes,
  ...activities,
  ...battle,
  ...crystal,
  ...products,
};

/** Names and constants of the game, reached as `gd.defines`. */
export const defines = {
  events: busEvents,
  /** Base address of the account service. The page's own lies beside it, in whatever folder that is. */
  get netUrl(): string {
    return settings.accountUrl || '.';
  },
  ...(constants as DeepReadonly<typeof constants>),
};

/** Type of `defines`, the game's constants and names. */
export type GDef = typeof defines;
export type BusEventName = (typeof busEvents)[keyof typeof busEvents];
