import { callResult } from '../../libs/network/http';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { payRewards } from '../sorties/tiers';

/** A record that knows what its ladder was told, and has not answered yet. */
interface Telling<Sent> {
  sent: Sent | null;
}

/** Told since the game was started: their answers are still on their way. */
const underWay = new WeakSet<object>();

/** Tells a ladder how a fight has ended. Until it answers the record knows of it: the player may close the game now. */
export function tell<Sent extends object>(
  record: () => Telling<Sent>,
  sent: Sent,
  send: (done: (result: number) => void) => void,
  done: (result: number) => void,
): void {
  record().sent = sent;
  underWay.add(sent);
  send((result) => {
    forget(record(), sent);
    done(result);
  });
}

/** What the ladder was told before the game was closed, if its answer came too late. */
export const unanswered = <Sent extends object>({ sent }: Telling<Sent>): Sent | null =>
  sent && !underWay.has(sent) ? sent : null;

/** Answers whether it was still open. */
function forget<Sent>(record: Telling<Sent>, sent: Sent): boolean {
  if (record.sent !== sent) return false;
  record.sent = null;
  return true;
}

/** The ladder was told once more, in case it had never heard, and has answered: now the fight is paid, once. */
export function payLate<Sent>(gd: GD, record: Telling<Sent>, sent: Sent, result: number, pay: readonly string[]): void {
  // Also when it refuses: a duel that it has heard of is none to it any more, and a season may be over by now.
  if (result === callResult.noAnswer || !forget(record, sent)) return;
  const { received } = payRewards(gd, pay.map(parseReward));
  gd.sendNetData();
  gd.gameTool.showRewards(received);
}
