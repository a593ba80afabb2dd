import type { BusEventName } from '../configs';
import type { EventPayloads, UnitEventPayloads } from './payloads';

type UnitEventName = keyof UnitEventPayloads;

/** A unit's own channel, written `${busEvents.onGameAtk}${unitId}`: only that unit hears it. */
export type UnitEvent = `${UnitEventName}${string}`;

export type BusEvent = Exclude<BusEventName, UnitEventName> | UnitEvent;

/** The longer names first: "onGameAtkSelect…" also begins with "onGameAtk". */
type UnitPayload<Event> = Event extends `onGameAtkSelect${string}`
  ? UnitEventPayloads['onGameAtkSelect']
  : Event extends `onGameBlackHoleAtk${string}`
    ? UnitEventPayloads['onGameBlackHoleAtk']
    : Event extends `onGameDebuff${string}`
      ? UnitEventPayloads['onGameDebuff']
      : Event extends `onGameAtk${string}`
        ? UnitEventPayloads['onGameAtk']
        : void;

export type EventPayload<Event> = Event extends keyof EventPayloads ? EventPayloads[Event] : UnitPayload<Event>;

/** What follows the event's name: one payload, or nothing. */
export type EventArgs<Event> = [EventPayload<Event>] extends [void]
  ? []
  : undefined extends EventPayload<Event>
    ? [payload?: EventPayload<Event>]
    : [payload: EventPayload<Event>];

type Handler<Event, Listener> = (this: Listener, ...args: EventArgs<Event>) => void;

interface Registration {
  callback: Handler<never, object>;
  listener: object;
  once: boolean;
  /** False once it is removed: an emission may still be walking the list. */
  live: boolean;
}

interface Channel {
  all: Registration[];
  /** How many of them are live. */
  count: number;
}

/**
 * The one channel by which hub, managers, screens and units signal each other. The newest handler runs first, each
 * with its listener as receiver.
 *
 * Handlers may register, remove and emit during an emission: it reaches all that were registered at its start and still
 * are, once. So a list only grows at its end, and is replaced when half of it is removed. Hundreds leave at once when
 * a map is cleared.
 */
export class Emitter {
  private readonly channels = new Map<string, Channel>();
  /** What each listener has registered for since it last left altogether. */
  private readonly events = new WeakMap<object, string[]>();
  /** What `registerRoute` has added. */
  readonly routes: object[] = [];

  /** Returns how many handlers the event has now. */
  on<Event extends BusEvent, Listener extends object>(
    event: Event,
    callback: Handler<Event, Listener>,
    listener: Listener,
  ): number {
    return this.add(event, callback as unknown as Registration['callback'], listener, false);
  }

  /** Like `on`, for the next emission only. */
  once<Event extends BusEvent, Listener extends object>(
    event: Event,
    callback: Handler<Event, Listener>,
    listener: Listener,
  ): number {
    return this.add(event, callback as unknown as Registration['callback'], listener, true);
  }

  private add(event: string, callback: Registration['callback'], listener: object, once: boolean): number {
    const events = this.events.get(listener);
    if (!events) this.events.set(listener, [event]);
    else if (!events.includes(event)) events.push(event);
    let channel = this.channels.get(event);
    if (!channel) this.channels.set(event, (channel = { all: [], count: 0 }));
    channel.all.push({ callback, listener, once, live: true });
    return ++channel.count;
  }

  /** Returns whether anybody was registered. */
  emit<Event extends BusEvent>(event: Event, ...args: EventArgs<Event>): boolean {
    const channel = this.channels.get(event);
    if (!channel) return false;
    const { all } = channel;
    for (let i = all.length - 1; i >= 0; i--) {
      const registration = all[i];
      if (!registration.live) continue;
      if (registration.once) {
        this.end(channel, registration);
        this.tidy(event, channel);
      }
      registration.callback.apply(registration.listener, args as never);
    }
    return true;
  }

  /** Removes every handler that the listener has on the event. */
  off(event: BusEvent, listener: object): void {
    this.remove(event, listener);
  }

  /** Removes every handler of the listener. */
  targetOff(listener: object): void {
    const events = this.events.get(listener);
    if (!events) return;
    this.events.delete(listener);
    for (const event of events) this.remove(event, listener);
  }

  private remove(event: string, listener?: object): void {
    const channel = this.channels.get(event);
    if (!channel) return;
    const { all } = channel;
    for (let i = 0; i < all.length; i++) {
      if (all[i].live && (!listener || all[i].listener === listener)) this.end(channel, all[i]);
    }
    this.tidy(event, channel);
  }

  private end(channel: Channel, registration: Registration): void {
    registration.live = false;
    channel.count--;
  }

  private tidy(event: string, channel: Channel): void {
    if (!channel.count) this.channels.delete(event);
    else if (channel.count * 2 < channel.all.length) channel.all = channel.all.filter(({ live }) => live);
  }

  // Nobody in the game calls these, and nothing reads the routes: they are there for whoever needs them

  /** Removes every handler of the event; without an event, every handler. */
  removeListener(event?: BusEvent): void {
    for (const name of event ? [event] : this.channels.keys()) this.remove(name);
  }
  registerRoute(route: object): void {
    this.routes.push(route);
  }
  unregisterRoute(route: object): void {
    const at = this.routes.indexOf(route);
    if (at >= 0) this.routes.splice(at, 1);
  }
}
