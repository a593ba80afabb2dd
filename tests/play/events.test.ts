/*
 * Lets a `Guest` tap at random while one draw event is switched on, and relies on the checks
 * inherited from `Bookkeeper` to throw when a balance changes wrongly. The settings are shared by
 * the tests, so they are cleared after each one.
 */
import { afterEach, expect, it } from 'vitest';
import { EVENTS } from '../../src/center/events/table';
import { applySettings } from '../../src/configs/settings';
import { Bookkeeper } from './bookkeeper';

/** Number of steps for each event. Set `STEPS=100000 SEED=7` for a much longer run. */
const STEPS = Number(process.env.STEPS ?? 120);
const SEED = Number(process.env.SEED ?? 1);

const DRAWS = ['turnTable', 'keyDraw', 'blindBox', 'celebration', 'openBox'] as const;

/** Reopens the event's screen whenever all screens are closed. */
class Guest extends Bookkeeper {
  visits = 0;

  constructor(
    seed: number,
    private readonly event: (typeof DRAWS)[number],
  ) {
    super(seed, 'rich');
  }

  protected override async step(): Promise<void> {
    const { game, event } = this;
    // Opens the screen before the inherited step, which records the visible texts. The event's
    // prices are then known before the tap.
    if (!this.isOutsideCamp && !game.node('nodeLayerParent').children.length && game.gd.isEventOn(event)) {
      this.visits++;
      game.gd.open(EVENTS[event].entry.opens);
      await game.waitForAnswers();
    }
    await super.step();
  }
}

afterEach(() => applySettings({ events: [] }));

it.each(DRAWS)(
  'random taps in the %s event change balances only by prices and promised rewards',
  async (event) => {
    applySettings({ events: [event] });
    const guest = new Guest(SEED, event);
    await guest.playSteps(STEPS);
    // Without a visit and a payment, the run would pass without having tested anything.
    expect([guest.visits > 0, guest.transactionCounts.paid > 0]).toEqual([true, true]);
  },
  600_000 + STEPS * 100,
);
