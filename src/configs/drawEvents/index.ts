import type { Item } from '../../../content/economy/items';
import type { ItemName } from '../items';
import { keyDraw } from './keyDraw';

type ItemAmounts = Partial<Record<Item, number>>;
type WeightedItem = readonly [weight: number, what: Item, n?: number];

/**
 * An event of the usual kind: tickets are drawn for things, and every draw brings a coin for its shop. It has ten tasks a
 * day, a chest for many draws, and a reward for every day. A new one is a file beside this one, a line in `DRAW_EVENTS`,
 * and its screen, like `views/events/layer_openBoxThree.ts`.
 */
export interface DrawEventConfig {
  title: string;
  /** Its button in the camp: the text, and the emoji on it. */
  button: string;
  emoji: string;
  screen: `layer_${string}`;
  /** What the save, tables and screens call it: `openBoxTwoInfo`, `gameCfg_openBoxTwoShop`, `layer_openBoxTwoShop`. */
  name: string;
  /** The same for its tasks, `openBoxTaskRecord`; new events repeat `name`. */
  tasksName: string;
  /** With it begin the operator's values that say when it runs, `NewcartonTwoStartTime`; new events repeat `name`. */
  schedulePrefix: string;
  /** Days that a run lasts, and the day of the common rotation on which it begins, from 0. */
  run: readonly [days: number, startDay: number];

  ticket: ItemName;
  /** One comes with every draw, and a better one with every 35th. */
  coins: readonly ItemName[];
  /** What its tasks pay: 300 are a ticket. */
  point: ItemName;
  /** Draws that the second button makes at once. */
  batchSize: number;
  /** What draws bring, until the player has made `upTo` of them. `chance` of something `great`: 0 to 1. */
  draws: readonly { upTo: number; common: readonly WeightedItem[]; great: readonly WeightedItem[]; chance: number }[];
  /** What each day gives to everybody, and to buyers of one of the `trackProducts`. */
  days: readonly (readonly [free: ItemAmounts, paid: ItemAmounts])[];
  trackProducts: readonly [string] | readonly [string, string];
  /** Other products that are for sale while it is on. */
  gifts: readonly string[];
  /** An item, or a [kind, id]; how often it can be bought; and its price, unless that follows from the item's value. */
  shop: readonly (readonly [coin: ItemName, what: Item | readonly [number, number], limit: number, price?: number])[];
}

export const DRAW_EVENTS = { keyDraw } satisfies Record<string, DrawEventConfig>;

export type DrawEventId = keyof typeof DRAW_EVENTS;
export const DRAW_EVENT_IDS = Object.keys(DRAW_EVENTS) as DrawEventId[];

/** All events of the rotation. The first two have rules and boards of their own. */
export const ROTATING_EVENTS = {
  turnTable: { name: 'turnTable', tasksName: 'turnTable', schedulePrefix: 'turnTable', run: [20, 0] },
  blindBox: { name: 'openBlindBox', tasksName: 'blindBox', schedulePrefix: 'openBlindBox', run: [6, 20] },
  ...DRAW_EVENTS,
} as const;
/**
 * What events with daily tasks are called in names of screens and in the save: `layer_openBlindBoxShop`,
 * `blindBoxTaskRecord`.
 */
export const TASK_EVENT_NAMES = {
  celebration: { name: 'celebration', tasksName: 'celebration' },
  ...ROTATING_EVENTS,
} as const;

type RotatingEvent = keyof typeof ROTATING_EVENTS;
/** Names of the operator's values that say when an event runs: the number of the current run, its start, and its days. */
export function eventSwitchesOf(id: RotatingEvent) {
  const { schedulePrefix: name } = ROTATING_EVENTS[id];
  return [`${name}Num`, `${name}StartTime`, `${name}RunTime`] as const;
}
export const EVENT_SWITCHES = (Object.keys(ROTATING_EVENTS) as RotatingEvent[]).flatMap(eventSwitchesOf);
