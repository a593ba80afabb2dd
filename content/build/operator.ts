import type { OperatorContent } from '../../services/content';
import type { Table } from '../table';
import { TableChecker } from './check';

const FILE = 'services/content/operator.json';
/** Kinds of rewards that a code can give: gear, items, heroes and their shards. */
const LAST_CODE_KIND = 9;

/** Checks what the operator writes, so that no player gets a code whose rewards don't exist. */
export function checkOperator(
  { codes, notice }: OperatorContent,
  tables: readonly Table[],
  fault: (text: string) => void,
): void {
  const checker = new TableChecker(tables, { pictures: {}, skeletons: {} }, fault);
  for (const [code, { rewards }] of Object.entries(codes)) {
    const check = checker.checkFor(`${FILE}: code ${code}`);
    for (const reward of rewards) {
      check.reward(reward);
      check.assert(Number(reward.split('_')[0]) <= LAST_CODE_KIND, `a code can't give "${reward}"`);
    }
  }
  if (notice.lines.join().includes('x')) fault(`${FILE}: the game turns each "x" of the notice into a line break`);
}
