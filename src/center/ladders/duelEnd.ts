import type { GD } from '../GD';
import type { SentDuel } from '../record/modes';
import type { Arena } from './arenas';
import { payLate, tell, unanswered } from './told';

/** Tells the ladder how the duel has ended. */
export function tellEnd(gd: GD, arena: Arena, isWon: boolean, done: (result: number) => void): void {
  const { userId = 0, rank = 0 } = gd.gameTool.pvpRivalInfo ?? {};
  const duel: SentDuel = { fight: gd.mgr_game.sendMyselfPvPDtId, userId, rank, isWon };
  tell(
    () => arena.record(gd),
    duel,
    (told) => arena.tellEnd(gd, duel, true, told),
    done,
  );
}

/** Pays for a duel whose answer came when the game was closed. */
export function payLastDuel(gd: GD, arena: Arena, done: () => void): void {
  const duel = unanswered(arena.record(gd));
  if (!duel) return done();
  arena.tellEnd(gd, duel, false, (result) => {
    const pay = gd.mgr_table.getT_otherConfig()[arena.pays].data;
    payLate(gd, arena.record(gd), duel, result, pay[Number(duel.isWon)]);
    done();
  });
}
