import type { Table } from '../table';
import { TableChecker } from './check';

/** Gift codes can give rewards of kinds 1 to 9: gear, items, heroes and their shards. */
const LAST_CODE_KIND = 9;

/** Lists what is wrong with a gift code's rewards, such as items that don't exist. */
export function codeFaults(code: string, rewards: readonly string[], tables: readonly Table[]): string[] {
  const faults: string[] = [];
  const checker = new TableChecker(tables, { pictures: {}, skeletons: {} }, (fault) => faults.push(fault));
  const check = checker.checkFor(`code ${code}`);
  for (const reward of rewards) {
    check.reward(reward);
    check.assert(Number(reward.split('_')[0]) <= LAST_CODE_KIND, `a code can't give "${reward}"`);
  }
  return faults;
}
