import type { BusEventName } from '../configs';
import type { EventPayloads, UnitEventPayloads } from './payloads';

type UnitEventName = keyof UnitEventPayloads;

/** An event for a single unit, whose id is appended to the event's name, as in `${busEvents.onGameAtk}${unitId}`. */
export type UnitEvent = `${UnitEventName}${string}`;

export type BusEvent = Exclude<BusEventName, UnitEventName> | UnitEvent;

/** "onGameAtkSelect" must be checked before "onGameAtk", because its events also start with "onGameAtk". */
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

/** The arguments that follow the event's name. There is at most one. */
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
  /** False once the handler has been removed. The entry may stay in the list until more handlers have been removed. */
  live: boolean;
}

interface Channel {
  all: Registration[];
  /** Number of handlers that haven't been removed. */
  count: number;
}

/**
 * The event bus that connects the hub, managers, screens and units. The newest handler runs first. In a handler, `this`
 * is the listener.
 *
 * Handlers may add and remove handlers and emit events. An event reaches every handler that existed when it was
 * emitted, unless the handler has been removed since. For this reason, new handlers are only added at the end of a
 * list. Removed handlers are only marked, and the list is replaced when more than half of it is marked. This also makes
 * it fast to remove hundreds of handlers when a map is cleared.
 */
export class Emitter {
  private readonly channels = new Map<string, Channel>();
  /** Names of the events for which a listener may have handlers. */
  private readonly events = new WeakMap<object, string[]>();
  /** Objects that were added with `registerRoute`. */
  readonly routes: object[] = [];

  /** Adds a handler. Returns the number of handlers for this event. */
  on<Event extends BusEvent, Listener extends object>(
    event: Event,
    callback: Handler<Event, Listener>,
    listener: Listener,
  ): number {
    return this.add(event, callback as unknown as Registration['callback'], listener, false);
  }

  /** Adds a handler that only runs once. */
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

  /** Emits an event. Returns whether there were any handlers. */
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

  /** Removes all handlers that this listener has for the event. */
  off(event: BusEvent, listener: object): void {
    this.remove(event, listener);
  }

  /** Removes all handlers of this listener. */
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

  // The following methods are currently unused, as are the routes

  /** Removes all handlers of an event. Without an argument, removes the handlers of all events. */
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
