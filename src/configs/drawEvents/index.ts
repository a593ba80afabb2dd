import type { Item } from '../../../content/economy/items';
import type { ItemName } from '../items';
import { keyDraw } from './keyDraw';

type Bundle = Partial<Record<Item, number>>;
type Chance = readonly [weight: number, what: Item, n?: number];

/**
 * An event of the usual kind: tickets are drawn for things, and every draw brings a coin for its shop. It has ten tasks a
 * day, a chest for many draws, and a reward for every day. A new one is a file beside this one, a line in `DRAW_EVENTS`,
 * and its screen, `views/events/layer_fishing.ts`.
 */
export interface DrawEventConfig {
  title: string;
  /** Its button in the camp: the text, and the emoji on it. */
  button: string;
  emoji: string;
  screen: `layer_${string}`;
  /** What it is called in the save, in tables and by screens: `fishingInfo`, `gameCfg_fishingShop`, `layer_fishingShop`. */
  name: string;
  /** The same for its tasks, `fishingTaskRecord`, and for the operator's switches, `fishingNum`: older ones differ. */
  tasks: string;
  switches: string;
  /** Days of a run, and how late in the common turn it begins. */
  run: readonly [days: number, late: number];

  ticket: ItemName;
  /** One comes with every draw, and a better one with every 35th. */
  coins: readonly ItemName[];
  /** What its tasks pay: 300 are a ticket. */
  point: ItemName;
  /** Draws of one press that makes several. */
  atOnce: number;
  /** Each serves up to so many draws. `great` comes with that chance, 0 to 1. */
  draws: readonly { upTo: number; common: readonly Chance[]; great: readonly Chance[]; chance: number }[];
  /** What a day gives to everybody, and what to whoever has bought `track`. */
  days: readonly (readonly [free: Bundle, paid: Bundle])[];
  track: readonly string[];
  /** Other products that are for sale while it is on. */
  gifts: readonly string[];
  /** A thing, or a [kind, id]; how often it can be had; and its price, where it isn't what the thing is worth. */
  shop: readonly (readonly [coin: ItemName, what: Item | readonly [number, number], times: number, price?: number])[];
}

export const DRAW_EVENTS = { keyDraw } satisfies Record<string, DrawEventConfig>;

export type DrawEventId = keyof typeof DRAW_EVENTS;
export const DRAW_EVENT_IDS = Object.keys(DRAW_EVENTS) as DrawEventId[];

/** All that take turns. These two have rules and boards of their own. */
export const DRAWS = {
  turnTable: { name: 'turnTable', tasks: 'turnTable', switches: 'turnTable', run: [20, 0] },
  blindBox: { name: 'openBlindBox', tasks: 'blindBox', switches: 'openBlindBox', run: [6, 20] },
  ...DRAW_EVENTS,
} as const;
/** Whose shop and tasks are screens that differ in nothing but their event: `layer_openBlindBoxShop`, `layer_blindBoxTask`. */
export const PANELS = { celebration: { name: 'celebration', tasks: 'celebration' }, ...DRAWS } as const;

type Draws = keyof typeof DRAWS;
/** Names of the operator's switches: the run that is on, when it has begun, and its days. */
export function switchesOf(id: Draws) {
  const { switches: name } = DRAWS[id];
  return [`${name}Num`, `${name}StartTime`, `${name}RunTime`] as const;
}
export const SWITCHES = (Object.keys(DRAWS) as Draws[]).flatMap(switchesOf);
