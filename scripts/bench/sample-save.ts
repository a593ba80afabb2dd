import { boot } from '../../headless/harness';
import { prepareSave } from '../lib/shots/saves';

/** Returns one of the sample saves as JSON. */
export async function sampleSave(name: string): Promise<string> {
  const game = await boot({ prepare: prepareSave[name] });
  return JSON.stringify(game.gd.netData);
}
