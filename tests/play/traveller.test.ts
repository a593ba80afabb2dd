/*
 * Plays random stories with consecutive seeds until enough steps are done, and adds up their
 * interruptions.
 */
import { expect, it } from 'vitest';
import { createTraveller } from './traveller';

/** Total number of steps in all random stories. Set `STEPS=100000 SEED=7` for a much longer run. */
const STEPS = Number(process.env.STEPS ?? 300);
const SEED = Number(process.env.SEED ?? 1);
const STEPS_PER_STORY = 100;

it(
  'a player who is interrupted at any moment gets exactly what he has won, bought or been promised',
  async () => {
    const interruptions: Record<string, number> = {};
    let steps = 0;
    for (let seed = SEED; steps < STEPS; seed++) {
      const traveller = createTraveller(seed);
      // A story takes more steps than requested, because the final checks add their own. After two
      // stories of 100, at least 202 are done, so a third gets at most 98 of the default 300.
      await traveller.play(Math.min(STEPS_PER_STORY, STEPS - steps));
      steps += traveller.steps;
      for (const [what, n] of Object.entries(traveller.interruptions))
        interruptions[what] = (interruptions[what] ?? 0) + n;
    }
    if (process.env.STEPS) console.log(steps, 'steps', interruptions);
    expect(Object.keys(interruptions).length).toBeGreaterThan(5);
  },
  600_000 + STEPS * 500,
);
