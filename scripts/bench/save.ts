import { boot } from '../../tests/harness';
import { saves } from '../lib/shots/saves';

/** The record of one of the players whose screens are looked at, as text. */
export async function recordOf(player: string): Promise<string> {
  const game = await boot({ save: saves[player] });
  return JSON.stringify(game.gd.netData);
}
