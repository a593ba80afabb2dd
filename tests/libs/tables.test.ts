/*
 * Checks what the getters of TableMgr return before loading, after loading and after an empty
 * load, which replaces the earlier tables and still calls the callback.
 */
import { expect, test, vi } from 'vitest';
import { env } from '../../src/engine';
import { TableMgr } from '../../src/libs/TableMgr';

test('tables are read from their files, and a missing table is empty', () => {
  vi.spyOn(env, 'log').mockImplementation(() => {});
  const tables = new TableMgr();
  const done = vi.fn();
  expect(tables.getT_monConfig()).toEqual({});

  const cards = { 1: { name: '普通僵尸' } };
  const pass = { gameTongxCfg_tongxingInfo: {} };
  tables.loadAll(
    [
      { name: 'gameCfg', json: { gameCfg_cardInfo: cards } },
      { name: 'tongxingInfo', json: pass },
    ],
    done,
  );
  // toBe compares identity, so the getters must hand out the loaded object itself, and both card
  // getters the same one.
  expect(tables.getT_cardConfig()).toBe(cards);
  expect(tables.getT_cardInfoConfig()).toBe(cards);
  expect(tables.getT_tongxingConfig()).toBe(pass);
  expect(tables.getT_monConfig()[7]).toBeUndefined();

  tables.loadAll([], done);
  expect(tables.getT_cardConfig()).toEqual({});
  expect(done).toHaveBeenCalledTimes(2);
});
