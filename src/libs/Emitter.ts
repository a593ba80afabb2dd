import type { EventName } from '../configs';
import type { EventPayloads, UnitEventPayloads } from './payloads';

type UnitEventName = keyof UnitEventPayloads;

/** A unit's own channel, written `${events.onGameAtk}${unitId}`: only that unit hears it. */
export type UnitEvent = `${UnitEventName}${string}`;

export type BusEvent = Exclude<EventName, UnitEventName> | UnitEvent;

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
  /** Still wanted: an emission may be under way when it is taken back. */
  live: boolean;
}

/**
 * The one channel by which hub, managers, screens and units signal each other. The newest handler runs first, each
 * with its listener as receiver.
 *
 * A list only grows at its end and is replaced when it shrinks, so a handler may register, remove and emit while an
 * emission walks: who was there at its start and is still there hears it, once.
 */
export class Emitter {
  private readonly lists = new Map<string, Registration[]>();
  /** Kept for whoever wants to walk them. */
  readonly routes: object[] = [];

  /** Answers how many handlers the event has now. */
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
    const registration = { callback, listener, once, live: true };
    const list = this.lists.get(event);
    if (list) return list.push(registration);
    this.lists.set(event, [registration]);
    return 1;
  }

  /** Answers whether anybody was registered. */
  emit<Event extends BusEvent>(event: Event, ...args: EventArgs<Event>): boolean {
    const list = this.lists.get(event);
    if (!list) return false;
    for (let i = list.length - 1; i >= 0; i--) {
      const registration = list[i];
      if (!registration.live) continue;
      if (registration.once) this.remove(event, (r) => r === registration);
      registration.callback.apply(registration.listener, args as never);
    }
    return true;
  }

  /** Removes every handler that the listener has on the event. */
  off(event: BusEvent, listener: object): void {
    this.remove(event, (r) => r.listener === listener);
  }

  /** Removes every handler of the listener. */
  targetOff(listener: object): void {
    for (const event of this.lists.keys()) this.remove(event, (r) => r.listener === listener);
  }

  /** Removes every handler of the event; without an event, every handler. */
  removeListener(event?: BusEvent): void {
    for (const name of event ? [event] : this.lists.keys()) this.remove(name, () => true);
  }

  registerRoute(route: object): void {
    this.routes.push(route);
  }
  unregisterRoute(route: object): void {
    const at = this.routes.indexOf(route);
    if (at >= 0) this.routes.splice(at, 1);
  }

  private remove(event: string, goes: (registration: Registration) => boolean): void {
    const list = this.lists.get(event);
    if (!list?.some(goes)) return;
    for (const registration of list) if (goes(registration)) registration.live = false;
    const kept = list.filter((registration) => registration.live);
    if (kept.length) this.lists.set(event, kept);
    else this.lists.delete(event);
  }
}
