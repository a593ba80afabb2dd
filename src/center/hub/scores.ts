import { hubPart } from './part';

/** An answer of the game service that tells of a broken connection. */
const UNREACHED = 3;

/** The score ladders. */
export const scores = hubPart({
  /** The score of the rank mode: 1 taken, 2 refused, 3 not reached. */
  VK_sendMyselfRankDt(_score: number, done: (code: number) => void): void {
    done(UNREACHED);
  },
  /** Damage done to the boss of the spring trial: 0 taken, 1 refused, 2 not reached. */
  upNewYearBossDamageDt(_damage: number, done: (code: number) => void): void {
    done(2);
  },
});
