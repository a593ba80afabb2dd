/*
 * Tests the event bus: the order in which handlers run, and what happens when handlers are added
 * or removed while an event is being sent. The order tests use busOf, whose handlers record one
 * letter each, so that an order can be written as a string such as CBA. A handler belongs to a
 * listener object, which is passed as this and is also the key for removing it. The others use a
 * plain Emitter to check return values, payloads and types.
 */
import { describe, expect, test } from 'vitest';
import { defines } from '../../src/configs';
import { Emitter } from '../../src/libs/Emitter';
import type { HurtInfo } from '../../src/libs/payloads';

const { events } = defines;

/**
 * Creates a bus with one handler for each letter in `names`, registered in this order. `heard` collects the letters of
 * the handlers that run. `does` contains additional actions for some of the handlers.
 */
function busOf(names: string, does: Record<string, (bus: Emitter, listeners: Record<string, object>) => void> = {}) {
  const bus = new Emitter();
  const heard: string[] = [];
  const listeners = Object.fromEntries([...names].map((name) => [name, { name }]));
  const add = (name: string) => {
    listeners[name] ??= { name };
    bus.on(
      events.onMainTime,
      function (this: object) {
        // The letter comes from this, so it also proves that the bus calls a handler with its
        // listener as this. An arrow function couldn't show that.
        heard.push((this as { name: string }).name);
        does[name]?.(bus, listeners);
      },
      listeners[name],
    );
  };
  for (const name of names) add(name);
  return { bus, heard, add, listeners };
}

describe('Emitter', () => {
  test('counts handlers, and reports whether an event had any', () => {
    const bus = new Emitter();
    const [a, b] = [{}, {}];
    expect(bus.emit(events.onMainTime)).toBe(false);
    expect([a, a, b].map((listener) => bus.on(events.onMainTime, () => {}, listener))).toEqual([1, 2, 3]);
    bus.off(events.onMainTime, a);
    expect(bus.emit(events.onMainTime)).toBe(true);
    bus.off(events.onMainTime, b);
    // The listener a was registered twice. One off must have removed both of its handlers,
    // otherwise the event would still have one after b is gone.
    expect(bus.emit(events.onMainTime)).toBe(false);
  });

  const remove = (name: string) => (bus: Emitter, listeners: Record<string, object>) => bus.targetOff(listeners[name]);
  test.each([
    ['the newest handler runs first', 'ABC', {}, 'CBA'],
    ['a handler can remove itself', 'ABC', { B: remove('B') }, 'CBA'],
    ['a handler can remove one that has already run', 'ABC', { B: remove('C') }, 'CBA'],
    ["a handler that is removed before its turn doesn't run", 'ABCD', { C: remove('B') }, 'DCA'],
    [
      'a handler can remove all remaining ones',
      'ABCD',
      { D: (b, l) => [l.A, l.B, l.C].forEach((x) => b.targetOff(x)) },
      'D',
    ],
  ] satisfies [string, string, Parameters<typeof busOf>[1], string][])('%s', (_, names, does, order) => {
    const { bus, heard } = busOf(names, does);
    bus.emit(events.onMainTime);
    expect(heard.join('')).toBe(order);
  });

  test('a handler added during an emission first runs in the next one, even if others were removed', () => {
    const { bus, heard, add } = busOf('AB', {
      B: (b, l) => {
        if (l.C) return;
        b.targetOff(l.A);
        add('C');
      },
    });
    bus.emit(events.onMainTime);
    expect(heard.join('')).toBe('B');
    bus.emit(events.onMainTime);
    // The first emission gave B alone, as A was removed and C had to wait. The second adds C and
    // then B, newest first.
    expect(heard.join('')).toBe('BCB');
  });

  test('a handler added with `once` runs only once, even if it emits the event again', () => {
    const bus = new Emitter();
    let runs = 0;
    bus.once(
      events.onMainTime,
      () => {
        runs++;
        // The handler has to be gone before it is called, or this nested emission would call it
        // again without end.
        bus.emit(events.onMainTime);
      },
      {},
    );
    bus.emit(events.onMainTime);
    expect([runs, bus.emit(events.onMainTime)]).toEqual([1, false]);
  });

  test('`targetOff` removes a listener from all events, and keeps the other listeners', () => {
    const bus = new Emitter();
    const [gone, stays] = [{}, {}];
    const heard: unknown[] = [];
    for (const listener of [gone, stays]) {
      bus.on(events.onGamePause, (paused) => heard.push([listener === stays, paused]), listener);
      bus.on(events.onTopValueChange, (type) => heard.push([listener === stays, type]), listener);
    }
    bus.targetOff(gone);
    bus.emit(events.onGamePause, true);
    bus.emit(events.onTopValueChange, 4);
    expect(heard).toEqual([
      [true, true],
      [true, 4],
    ]);
  });

  test('the handlers of one event or of all events can be removed together, even during an emission', () => {
    const { bus, heard } = busOf('ABC', { B: (b) => b.removeListener(events.onMainTime) });
    bus.on(events.onOilChange, () => heard.push('oil'), {});
    bus.emit(events.onMainTime);
    // The letters are joined before the oil event is sent, since array elements are evaluated in
    // order. So oil isn't part of the string.
    expect([heard.join(''), bus.emit(events.onMainTime), bus.emit(events.onOilChange)]).toEqual(['CB', false, true]);
    bus.removeListener();
    expect(bus.emit(events.onOilChange)).toBe(false);
  });

  test('a hit is sent only to the unit with the given id', () => {
    const bus = new Emitter();
    const hurt: string[] = [];
    // map_1 is the beginning of map_12, so only a match of the whole event name keeps the two
    // units apart. The expected map_15 is the id map_1 followed by the damage 5.
    for (const id of ['map_1', 'map_12']) bus.on(`${events.onGameAtk}${id}`, (hit) => hurt.push(id + hit.atkNum), {});
    const hit = { atkNum: 5 } as HurtInfo;
    expect(bus.emit(`${events.onGameAtk}${'map_1'}`, hit)).toBe(true);
    expect(bus.emit(`${events.onGameAtk}${'map_2'}`, hit)).toBe(false);
    expect(hurt).toEqual(['map_15']);
  });

  // The type checker does the real work here: it reports each of these marks that has no error
  // below it. When the test runs, the calls are carried out all the same.
  test("handlers and payloads of the wrong type don't compile", () => {
    const bus = new Emitter();
    // @ts-expect-error this event doesn't exist
    bus.emit('onMainTimes');
    // @ts-expect-error the payload is missing
    bus.emit(events.onGamePause);
    // @ts-expect-error this event has no payload
    bus.emit(events.onMainTime, 1);
    // @ts-expect-error the handler expects another type
    bus.on(events.onGamePause, (paused: string) => paused, {});
    expect(bus.emit(events.onWeaponEquip)).toBe(false);
  });
});
