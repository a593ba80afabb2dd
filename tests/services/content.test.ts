/*
 * Writes an `operator.json` into a temporary folder and checks how `operatorContent` merges it
 * with the default `content`, and which faults it reports through its callback. The last test
 * starts the real server in a child process with a broken file.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { content, operatorContent } from '../../services/content';

/**
 * Replaced before each test, so `write` can be called only from inside a test.
 */
let folder: string;
const write = (text: string): void => writeFileSync(join(folder, 'operator.json'), text);
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'night-camp-'))));
afterEach(() => rmSync(folder, { recursive: true }));

const notice = { id: 9, lines: ['今晚维护'] };
const good = { rewards: ['7_5_200'] };

it.each<[name: string, text: string, own: object, faults: string[]]>([
  ['only a notice', JSON.stringify({ notice }), { notice }, []],
  ['a byte order mark from Notepad', `\uFEFF${JSON.stringify({ notice })}`, { notice }, []],
  ['a missing comma', '{\n  "notice": {}\n  "codes": {}\n}', {}, ['line 3 is not valid JSON']],
  ['no closing brackets', '{\n  "notice": {', {}, ['line 2 is not valid JSON']],
  ['a list instead of an object', '[]', {}, ['must begin with {']],
  [
    'a notice with a lowercase x',
    '{"notice":{"id":3,"lines":["Next"]},"sensitive":["a"]}',
    { sensitive: ['a'] },
    ['line break'],
  ],
  ['a misspelt name', JSON.stringify({ notice, code: {} }), { notice }, ['"code" is ignored']],
  [
    'codes whose rewards don’t exist',
    JSON.stringify({ codes: { GOOD: good, BAD: { rewards: ['7_9999_1', '10_1_1'] } } }),
    { codes: { GOOD: good } },
    ['code BAD names gameCfg_itemInfo[9999]', 'a code can\'t give "10_1_1"'],
  ],
])("if the operator's file has %s, its valid parts replace the defaults", (_, text, own, expected) => {
  write(text);
  const faults: string[] = [];
  expect(operatorContent(folder, (fault) => faults.push(fault))).toEqual({ ...content, ...own });
  // Comparing whole arrays also checks the number and order of the faults, so an additional report
  // fails the test.
  expect(faults).toEqual(expected.map((fault) => expect.stringContaining(fault)));
});

it("the server starts despite a syntax error in the operator's file, and reports it in one line", () => {
  write('{"notice":');
  const server = new URL('../../services/server.ts', import.meta.url);
  // The callback ends the process with 0, so the exit status proves that the start got that far.
  // Port 0 lets the system choose a free one.
  const start = `import('${server}').then(({ startServer }) => startServer(async () => process.exit(0)))`;
  const { status, stdout, stderr } = spawnSync(process.execPath, ['--import', 'tsx', '-e', start], {
    env: { ...process.env, PORT: '0', HOST: '127.0.0.1', DATA: folder },
    encoding: 'utf8',
  });
  expect([status, stderr]).toEqual([0, '']);
  expect(stdout).toContain('operator.json is ignored: line 1 is not valid JSON');
});
