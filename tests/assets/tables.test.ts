/*
 * Feeds small made-up tables to the content checks and compares the faults they report. The helper
 * faultsOf runs checkTables against a fake art list and collects the messages, so an empty list
 * means that the tables were accepted. Most cases contain one mistake and expect one message,
 * which also shows that the mistake sets off no further faults. The last tests cover the helpers
 * that build tables and load content folders, using a temporary folder on disk.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { checkTables } from '../../content/build/check';
import { loadFolders } from '../../content/build/folders';
import { productTable } from '../../content/economy/products';
import { byId, entryOf, table, type Table } from '../../content/table';

/**
 * The only picture that exists, and only in bundle async. Asking for it in another bundle must
 * give a different message from asking for one that exists nowhere.
 */
const art = { pictures: { async: new Set(['img/item/img_item_5']) }, skeletons: {} };
const faultsOf = (tables: Table[]): string[] => {
  const faults: string[] = [];
  checkTables(tables, art, (text) => faults.push(text));
  return faults;
};

test('a missing row, picture or skeleton is reported together with the row that refers to it', () => {
  const asks = table('gameCfg_x', { 12: {} }, (_row, check) => {
    check.row('gameCfg_y', 7);
    check.picture('async', 'item/img_item_5');
    check.picture('async', 'item/img_item_6');
    check.picture('resRemote', 'item/img_item_5');
    check.skeleton('resRemote', 'mon/mon_1');
  });
  const others = [
    'gameCfg_x[12] names picture img/item/img_item_6 of bundle async, which does not exist',
    'gameCfg_x[12] names picture img/item/img_item_5 of bundle resRemote, but it is in async',
    'gameCfg_x[12] names skeleton spine/mon/mon_1 of bundle resRemote, which does not exist',
  ];
  // Row 7 exists here, so only the art faults remain. In the second call the table has row 8
  // instead, and the missing row is reported first.
  expect(faultsOf([asks, table('gameCfg_y', { 7: {} })])).toEqual(others);
  expect(faultsOf([asks, table('gameCfg_y', { 8: {} })])).toEqual([
    'gameCfg_x[12] names gameCfg_y[7], which does not exist',
    ...others,
  ]);
});

// A reward reads kind_id_count, and the second column names the table that hands it out. Without a
// table only the reward itself is checked; with one, that table's own limits apply too. Item 28 is
// thus refused in gameCfg_shopInfo but accepted in gameCfg_turnTableShop.
test.each([
  ['7_5_20', 'gameCfg_shopInfo', null],
  ['2_3_1', 'gameCfg_shopInfo', null],
  ['7_5', undefined, null],
  ['7_99_1', undefined, 'gameCfg_itemInfo[99]'],
  ['1_3_1', undefined, 'a melee weapon'],
  ['2_0_1', undefined, 'empty slot'],
  ['7_5_0', undefined, 'gives nothing'],
  ['gems', undefined, 'kind_id_count'],
  ['7_28_1', 'gameCfg_shopInfo', "can't contain item 28"],
  ['7_28_3', 'gameCfg_turnTableShop', null],
  ['10_1_1', 'gameCfg_growthRewardInfo', "can't contain rewards of kind 10"],
  ['7_40_1', 'gameCfg_openBlindBoxSign.freeReward', "can't contain item 40"],
  ['7_40_1', 'gameCfg_openBlindBoxSign.spReward', null],
  ['7_5_1', 'gameCfg_nobody', 'no rules'],
])('checking reward %s for table %s reports: %s', (reward, rewardTable, expected) => {
  // These tables decide which ids exist: item 99 is missing, weapon 0 stands for an empty slot,
  // and weapon 3 has type 2, so it fails as a reward of kind 1, which must be melee.
  const faults = faultsOf([
    table('gameCfg_itemInfo', { 5: {}, 28: {}, 40: {} }),
    table('gameCfg_weaponInfo', { 0: { type: 1 }, 3: { type: 2 } }),
    table('gameCfg_slugInfo', { 1: {} }),
    table('gameCfg_giver', { 1: {} }, (_row, check) => check.reward(reward, rewardTable)),
  ]);
  if (expected === null) expect(faults).toEqual([]);
  else expect(faults).toEqual([expect.stringContaining(expected)]);
});

test.each([
  [1, 'bullet*子弹*5'],
  [7, 'extradiamond*钻石*5'],
])("product %i is rejected if it contains %s, which the buyer wouldn't receive", (id, item) => {
  const row = productTable.rows[id];
  // Copies the table with just this row and a longer item list, leaving the shared productTable
  // unchanged for other tests.
  const products = { ...productTable, rows: { [id]: { ...row, itemList: [...row.itemList, item] } } };
  expect(faultsOf([products as Table])).toEqual([expect.stringContaining(`${item} is never delivered`)]);
});

// Knowing the skill's name isn't enough, as its parameters are checked too: modAtkGiddy passes
// with 3 as its first number but fails with 5.
test.each([
  ['passT_30_1', true],
  ['mAtk_x_0', true],
  ['', true],
  ['modAtkGiddy_3_20_1', true],
  ['modAtkGiddy_5_20_1', false],
  ['skillRatioBuff_10_15', true],
  ['powerBuff_99_1', false],
  ['mSecKill_10', false],
  ['flying_1', false],
  ['mAtk_ten', false],
])('skill "%s" is recognised: %s', (skill, known) => {
  const faults = faultsOf([table('gameCfg_x', { 1: {} }, (_row, check) => check.skill(skill))]);
  expect(faults.length === 0).toBe(known);
});

const map = {
  start: {},
  exit: {},
  allBuild: { b1: {} },
  allMonCre: { m1: {}, m2: {} },
  allResponse: { r1: {} },
};
const room = { allMonCre: { m1: {} } };
/**
 * A valid level for the cases below to alter. '7_b1_29' puts room 29 in building slot b1, and
 * 'm1_1' puts monster 1 at spawn point m1.
 */
const day = { mapId: 1, builds: ['7_b1_29'], monsters: [300, 'm1_1'], monstersRate: [], monList: [1], response: [] };
const rooms = { editId: [29], monsters: [[0]], monstersRate: [[]] };

// Each case overrides fields of the valid level or of its room plan. The first number in monsters
// acts as a chance out of 1000: 1000 guarantees a zombie, while 999 leaves a level that might have
// none. A named monster, as in 'm1_1', is enough by itself, even if it is in a room.
test.each([
  ['a valid level', {}, {}, null],
  ['an unknown building slot', { builds: ['7_b9_29'] }, {}, 'slot b9 of editer_morvi2.allMap[1]'],
  ['an unknown spawn point', { monsters: [300, 'm1_1', 'm9_1'] }, {}, 'point m9'],
  ['an unknown spawn area', { response: ['r2_5'] }, {}, 'spawn area r2'],
  ['a room that is missing from the table of rooms', {}, { editId: [30] }, 'room 29'],
  ['a boss in a room', {}, { monsters: [[0, 'm1_2']] }, 'boss 2'],
  [
    'a level without a guaranteed zombie',
    { monsters: [999, 'm1_0'], monstersRate: ['1_10'] },
    {},
    'might be impossible to win',
  ],
  ['a guaranteed zombie at every point', { monsters: [1000], monstersRate: ['1_10'] }, {}, null],
  ['a level with zombies only in a room', { monsters: [0] }, { monsters: [[0, 'm1_1']] }, null],
])('the level check gives the right result for %s', (_name, level, plan, expected) => {
  // The overrides are spread last, so they replace the valid values. Faults about pictures are
  // dropped because the fake art list has none for maps.
  const faults = faultsOf([
    table('editer_morvi2', {
      allMap: { 1: map },
      allRoom: { 29: room },
      allRoomPolygon: { 7: { imgType: 5, exit: {} } },
    }),
    table('gameCfg_monsterInfo', { 1: { isBoss: 1 }, 2: { isBoss: 2 } }),
    table('gameCfg_responseInfo', { 5: {} }),
    table('gameCfg_mapLoad', { 1: { ...day, ...level } }),
    table('gameCfg_roomLoad', { 1: { ...rooms, ...plan } }),
  ]).filter((text) => !text.includes('picture'));
  if (expected === null) expect(faults).toEqual([]);
  else expect(faults).toEqual([expect.stringContaining(expected)]);
});

test('a merge chain that leads to a worse item, in a circle or to a missing item is reported', () => {
  // Belts 1 and 2 form a valid chain that ends at nextEquip 0. Belt 3 falls from quality 3 to 2.
  // Belts 4 and 5 lead to each other at equal quality, so only the circle is wrong, and it is
  // reported for both. Belt 6 points to a row that doesn't exist.
  const faults = faultsOf([
    table('gameCfg_beltInfo', {
      1: { quality: 1, nextEquip: 2 },
      2: { quality: 2, nextEquip: 0 },
      3: { quality: 3, nextEquip: 2 },
      4: { quality: 1, nextEquip: 5 },
      5: { quality: 1, nextEquip: 4 },
      6: { quality: 1, nextEquip: 60 },
    }),
  ]);
  expect(faults).toEqual([
    'gameCfg_beltInfo[3]: merges into gameCfg_beltInfo[2], which is of lower quality',
    'gameCfg_beltInfo[4]: is part of a circular merge chain',
    'gameCfg_beltInfo[5]: is part of a circular merge chain',
    'gameCfg_beltInfo[6] names gameCfg_beltInfo[60], which does not exist',
  ]);
});

test('duplicate ids and missing list entries are reported by name', () => {
  const [axe, spade] = [
    { id: 7, name: '斧' },
    { id: 7, name: '锹' },
  ];
  expect(() => byId([axe, spade])).toThrow('斧 and 锹 have the same id, 7');
  expect(byId([axe, { ...spade, id: 8 }])[8].name).toBe('锹');
  expect(() => entryOf({ 7: 'drawn' }, 8, '锹', 'guns.ts')).toThrow('guns.ts has no entry for 锹 (id 8)');
});

test('an error that affects several folders is reported once, and the other folders are still loaded', async () => {
  const root = mkdtempSync(join(tmpdir(), 'folders-'));
  // Registered before anything is written, so the folder is removed even if the test fails.
  onTestFinished(() => rmSync(root, { recursive: true }));
  // Both arms and hands import the module that throws, so the same error turns up twice but must
  // be reported once. Only towns can load. The package.json marks the files as ES modules.
  const files = {
    'package.json': '{"type":"module"}',
    'shared.ts': `throw new Error('nobody has drawn 锹');`,
    'arms/index.ts': `import '../shared.ts';`,
    'hands/index.ts': `import '../shared.ts';`,
    'towns/index.ts': `export const tables = [1];`,
  };
  for (const [name, text] of Object.entries(files)) {
    // Joining '..' to the file's path gives its parent folder, and recursive lets mkdirSync accept
    // one that already exists.
    mkdirSync(join(root, name, '..'), { recursive: true });
    writeFileSync(join(root, name), text);
  }
  const faults: string[] = [];
  const folders = await loadFolders<{ tables: number[] }>(root, (fault) => faults.push(fault));
  expect(faults).toEqual([expect.stringContaining('nobody has drawn 锹')]);
  expect(folders.map((folder) => folder.module.tables)).toEqual([[1]]);
});
