import { expect, it } from 'vitest';
import type { ShownBy } from '../../src/configs';
import { boot, type Play } from '../harness';

type Entry = ShownBy<'ui_rankBossTest'>[0]['rankList'][number];
const entry = (userId: number, damage: number): Entry => ({
  userId,
  nickname: `n${userId}`,
  headicon: 1,
  avatarFrame: 1,
  roleTitle: 1,
  damage,
  roleSkinId: 1,
  meleeWid: 1,
});
const board = (...ids: number[]): Entry[] => ids.map((id, i) => entry(id, 1000 - i));

async function open(userRank: number, damage: number, rankList: Entry[]): Promise<Play> {
  const game = await boot();
  game.gd.netData.bossTestDt.maxRecordNum = damage;
  await game.open('ui_rankBossTest', { userRank, rankList });
  game.step(0.2);
  return game;
}

it('a board of a hundred shows the best three in person and makes only rows that are in sight', async () => {
  const game = await open(37, 5, board(...Array.from({ length: 100 }, (_, i) => i + 2000)));
  expect(game.texts(game.node('n_podium'))).toEqual(expect.arrayContaining(['n2000', 'n2001', 'n2002', 'x998']));
  const rows = (): string[] => game.texts(game.node('n_rows'));
  expect(rows()).toEqual(expect.arrayContaining(['4', 'n2003', 'id:2003', 'x997']));
  expect(rows()).not.toContain('n2099');
  expect(game.texts(game.node('n_own'))).toEqual(expect.arrayContaining(['37', 'x5']));
});

it.each([
  [101, 5, '100+'],
  [4, 0, '100+'],
  [100, 5, '100'],
])('rank %i with %i damage reads %s; old numbers are shown as players know them', async (rank, damage, text) => {
  const game = await open(rank, damage, board(1, 2, 4, 5, 8, 3, 1000));
  expect(game.texts(game.node('n_own'))).toContain(text);
  const ids = game.texts(game.node('n_rows')).filter((line) => line.startsWith('id:'));
  expect(ids).toEqual(['id:10006', 'id:156169', 'id:48931', 'id:1000']);
});
