import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { tables as gearTables } from '../../content/gear';
import { tables as heroTables } from '../../content/heroes';
import { codeFaults } from '../../content/build/codes';

/** Content written by the operator: the latest notice, exchange codes, and words that are forbidden in names. */
export interface OperatorContent {
  /** A notice with the id 0 isn't shown. */
  notice: { id: number; lines: string[] };
  /** Exchange codes with their rewards. A reward consists of kind, id and count, for example "7_5_200". */
  codes: Record<string, { note?: string; rewards: string[] }>;
  sensitive: string[];
}

type Report = (fault: string) => void;

const isObject = (value: unknown): value is Record<string, unknown> => value instanceof Object && !Array.isArray(value);
const areTexts = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every((text) => typeof text === 'string');

/** The format of each part: a description for the operator, and a check. */
const FORMATS = new Map<string, [description: string, isValid: (value: unknown) => boolean]>([
  [
    'notice',
    [
      'needs "id", a whole number, and "lines", a list of texts without a lowercase x, which the game shows as a line break',
      (value) =>
        isObject(value) && Number.isSafeInteger(value.id) && areTexts(value.lines) && !value.lines.join().includes('x'),
    ],
  ],
  [
    'codes',
    [
      'needs "rewards", a list of texts, for each code',
      (value) => isObject(value) && Object.values(value).every((code) => isObject(code) && areTexts(code.rewards)),
    ],
  ],
  ['sensitive', ['must be a list of texts', areTexts]],
]);

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    const { message } = error as Error;
    const position = /position (\d+)/.exec(message)?.[1] ?? text.length;
    throw new Error(`line ${text.slice(0, Number(position)).split('\n').length} is not valid JSON`, { cause: error });
  }
}

/** Returns the valid parts of a file. Never throws, because a typo must not keep players out. */
export function readContent(file: string, report: Report): Partial<OperatorContent> {
  if (!existsSync(file)) return {};
  let all: unknown;
  try {
    // Some editors add a byte order mark.
    all = parse(readFileSync(file, 'utf8').replace(/^\uFEFF/, ''));
    if (!isObject(all)) throw new Error('it must begin with { and end with }');
  } catch (error) {
    report(`${file} is ignored: ${(error as Error).message}`);
    return {};
  }
  const parts = Object.entries(all).filter(([name, value]) => {
    const [description, isValid] = FORMATS.get(name) ?? [`must be one of ${[...FORMATS.keys()].join(', ')}`];
    if (isValid?.(value)) return true;
    report(`${file}: "${name}" is ignored. It ${description}.`);
    return false;
  });
  const content: Partial<OperatorContent> = Object.fromEntries(parts);
  for (const [code, { rewards }] of Object.entries(content.codes ?? {})) {
    const faults = codeFaults(code, rewards, [...gearTables, ...heroTables]);
    for (const fault of faults) report(`${file}: ${fault}`);
    if (faults.length) delete content.codes![code];
  }
  return content;
}

export const CONTENT_FILE = fileURLToPath(new URL('operator.json', import.meta.url));

/** The content that comes with the game. */
export const content: OperatorContent = {
  notice: { id: 0, lines: [] },
  codes: {},
  sensitive: [],
  ...readContent(CONTENT_FILE, console.error),
};

/**
 * Returns the content that comes with the game, with parts replaced by the operator's own file. That file is in the
 * data folder, where updates don't change it.
 */
export const operatorContent = (folder: string, report: Report): OperatorContent => ({
  ...content,
  ...readContent(join(folder, 'operator.json'), report),
});
