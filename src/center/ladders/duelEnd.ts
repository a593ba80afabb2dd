import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import type { SentDuel } from '../record/modes';
import { payRewards } from '../sorties/tiers';
import type { Arena } from './arenas';

/** Told since the game was started: their answers are still on their way. */
const underWay = new WeakSet<SentDuel>();

/** Tells the ladder how the duel has ended. Until it answers the record knows of it: the player may close the game now. */
export function tellEnd(gd: GD, arena: Arena, isWon: boolean, done: (result: number) => void): void {
  const { userId = 0, rank = 0 } = gd.gameTool.pvpRivalInfo ?? {};
  const duel: SentDuel = { fight: gd.mgr_game.sendMyselfPvPDtId, userId, rank, isWon };
  arena.record(gd).sent = duel;
  underWay.add(duel);
  arena.tellEnd(gd, duel, true, (result) => {
    forget(gd, arena, duel);
    done(result);
  });
}

/** Answers whether it was still open. */
function forget(gd: GD, arena: Arena, duel: SentDuel): boolean {
  const record = arena.record(gd);
  if (record.sent !== duel) return false;
  record.sent = null;
  return true;
}

/** Pays for a duel whose answer came when the game was closed. The ladder is told once more, in case it has never heard. */
export function payLastDuel(gd: GD, arena: Arena, done: () => void): void {
  const duel = arena.record(gd).sent;
  if (!duel || underWay.has(duel)) return done();
  arena.tellEnd(gd, duel, false, (result) => {
    // Also when it refuses: a duel that it has heard of is none to it any more.
    if (result !== callResult.noAnswer && forget(gd, arena, duel)) {
      const pay = gd.mgr_table.getT_otherConfig()[arena.pays].data[Number(duel.isWon)];
      const { received } = payRewards(gd, pay.map(parseReward));
      gd.sendNetData();
      gd.gameTool.showRewards(received);
    }
    done();
  });
}
