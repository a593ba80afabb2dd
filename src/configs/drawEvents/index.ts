import type { Item } from '../../../content/economy/items';
import type { ItemName } from '../items';
import { keyDraw } from './keyDraw';

type ItemAmounts = Partial<Record<Item, number>>;
type WeightedItem = readonly [weight: number, what: Item, n?: number];

/**
 * An event in which players buy draws with tickets. Each draw also gives a coin for the event's shop. There are ten
 * daily tasks, a chest after a certain number of draws, and daily rewards.
 *
 * To add an event, add a file to this folder, a line to `DRAW_EVENTS`, and a screen like
 * `views/events/layer_openBoxThree.ts`.
 */
export interface DrawEventConfig {
  title: string;
  /** Text and emoji of the event's button in the camp. */
  button: string;
  emoji: string;
  screen: `layer_${string}`;
  /**
   * Name of the event in the save, in tables and in screens. For example, `openBoxTwo` is used in `openBoxTwoInfo`,
   * `gameCfg_openBoxTwoShop` and `layer_openBoxTwoShop`.
   */
  name: string;
  /** Name of the event's tasks, as in `openBoxTaskRecord`. For new events, use the value of `name`. */
  tasksName: string;
  /**
   * Prefix of the operator's schedule values, as in `NewcartonTwoStartTime`. For new events, use the value of `name`.
   */
  schedulePrefix: string;
  /** Length of the event in days, and its first day in the rotation of all events, counted from 0. */
  run: readonly [days: number, startDay: number];

  ticket: ItemName;
  /** Two kinds of coins. Every draw gives the first kind, and every 35th draw also gives the second. */
  coins: readonly ItemName[];
  /** The currency that the event's tasks give. Every 300 points fill a box that contains a ticket. */
  point: ItemName;
  /** Number of draws that the second button makes at a time. */
  batchSize: number;
  /**
   * Possible rewards. Each entry applies until the player has made `upTo` draws. `chance` is the probability of a
   * `great` reward, from 0 to 1.
   */
  draws: readonly { upTo: number; common: readonly WeightedItem[]; great: readonly WeightedItem[]; chance: number }[];
  /** Daily rewards. `free` is for all players, and `paid` is for players who have bought one of the `trackProducts`. */
  days: readonly (readonly [free: ItemAmounts, paid: ItemAmounts])[];
  trackProducts: readonly [string] | readonly [string, string];
  /** Other products that are sold during the event. */
  gifts: readonly string[];
  /**
   * Goods in the event's shop. Each is an item or a pair of kind and id, with a purchase limit. If the price is
   * omitted, it is calculated from the item's value.
   */
  shop: readonly (readonly [coin: ItemName, what: Item | readonly [number, number], limit: number, price?: number])[];
}

export const DRAW_EVENTS = { keyDraw } satisfies Record<string, DrawEventConfig>;

export type DrawEventId = keyof typeof DRAW_EVENTS;
export const DRAW_EVENT_IDS = Object.keys(DRAW_EVENTS) as DrawEventId[];

/** All events that rotate. The first two have their own rules and screens. */
export const ROTATING_EVENTS = {
  turnTable: { name: 'turnTable', tasksName: 'turnTable', schedulePrefix: 'turnTable', run: [20, 0] },
  blindBox: { name: 'openBlindBox', tasksName: 'blindBox', schedulePrefix: 'openBlindBox', run: [6, 20] },
  ...DRAW_EVENTS,
} as const;
/**
 * The names that screens and the save use for events with daily tasks, as in `layer_openBlindBoxShop` and
 * `blindBoxTaskRecord`.
 */
export const TASK_EVENT_NAMES = {
  celebration: { name: 'celebration', tasksName: 'celebration' },
  ...ROTATING_EVENTS,
} as const;

type RotatingEvent = keyof typeof ROTATING_EVENTS;
/**
 * Names of the operator's values for an event's schedule: number of the current run, start time, and length in days.
 */
export function eventSwitchesOf(id: RotatingEvent) {
  const { schedulePrefix: name } = ROTATING_EVENTS[id];
  return [`${name}Num`, `${name}StartTime`, `${name}RunTime`] as const;
}
export const EVENT_SWITCHES = (Object.keys(ROTATING_EVENTS) as RotatingEvent[]).flatMap(eventSwitchesOf);
