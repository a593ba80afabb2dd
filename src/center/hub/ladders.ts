import { hubPart } from './part';

/** An answer of the game service that tells of a broken connection. */
const UNREACHED = 3;

/** The ladders' services are still to come: until then they answer as if they could not be reached. */
export const ladders = hubPart({
  /** Reports a promotion; then the arena may open. */
  upNextGroupPvPDt(_done: () => void): void {
    this.showTip('请稍后再试!');
  },
  /** The score of the rank mode: 1 taken, 2 refused, 3 not reached. */
  VK_sendMyselfRankDt(_score: number, done: (code: number) => void): void {
    done(UNREACHED);
  },
});
