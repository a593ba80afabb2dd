import type { PvpLineup } from '../gameTool/lineups';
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
  /** A duel with that player: `type` 0 begins, 1 has ended, 2 is swept. 1 taken, 2 refused, 3 not reached, 4 changed. */
  VK_sendMyselfPvPDt(
    _userId: number,
    _rank: number,
    _type: number,
    _result: number,
    _isTold: boolean,
    done: (code: number) => void,
  ): void {
    done(UNREACHED);
  },
  /** The same among newcomers. */
  VK_sendMyselfNewPvPDt(
    _rank: number,
    _result: number,
    _userId: number,
    _type: number,
    _target: number,
    _isTold: boolean,
    done: (code: number) => void,
  ): void {
    done(UNREACHED);
  },
  /** The player's team, for others to fight against: 1 taken, 2 refused, 3 not reached. */
  upLoadPvPDt(_team: PvpLineup | null, _isTold: boolean, done: (code: number) => void): void {
    done(UNREACHED);
  },
  /** The same among newcomers; `force` 1 also replaces one that is fighting. */
  upLoadNewPvPDt(_force: number, _team: PvpLineup | null, _isTold: boolean, done: (code: number) => void): void {
    done(UNREACHED);
  },
  /** Damage done to the boss of the spring trial: 0 taken, 1 refused, 2 not reached. */
  upNewYearBossDamageDt(_damage: number, done: (code: number) => void): void {
    done(2);
  },
});
