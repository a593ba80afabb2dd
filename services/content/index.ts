import operator from './operator.json';

/** What the operator writes: the newest notice, exchange codes, words that no name may hold. */
export interface OperatorContent {
  notice: { id: number; lines: string[] };
  /** Rewards are kind, id and count, "7_5_200". */
  codes: Record<string, { note: string; rewards: string[] }>;
  sensitive: string[];
}

export const content: OperatorContent = operator;
