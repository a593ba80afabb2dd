/*
 * Checks that the ranking screens show long, unusual and partly invalid lists correctly. The first
 * two tests use the helper open, which boots a new game, puts the player's own record into the
 * save and opens ui_rankBossTest. The last test passes the same mixed list to four screens. The
 * checks read the texts below named nodes such as n_podium, n_rows and n_own.
 */
import { expect, it } from 'vitest';
import type { ShowArgs } from '../../src/configs';
import { boot, type TestGame } from '../../headless/harness';

type Entry = ShowArgs<'ui_rankBossTest'>[0]['rankList'][number];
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
/**
 * Damage falls by one per place, so the list is already sorted: the first player has 1000, the
 * third 998 and the fourth 997.
 */
const board = (...ids: number[]): Entry[] => ids.map((id, i) => entry(id, 1000 - i));

async function open(userRank: number, damage: number, rankList: Entry[]): Promise<TestGame> {
  const game = await boot();
  // The player's own damage comes from the save, while the rank is passed to the screen.
  game.gd.netData.bossTestDt.maxRecordNum = damage;
  await game.open('ui_rankBossTest', { userRank, rankList });
  game.step(0.2);
  return game;
}

it('a board with a hundred players shows the best three as figures and creates only the visible rows', async () => {
  const game = await open(37, 5, board(...Array.from({ length: 100 }, (_, i) => i + 2000)));
  expect(game.texts(game.node('n_podium'))).toEqual(expect.arrayContaining(['n2000', 'n2001', 'n2002', 'x998']));
  const rows = (): string[] => game.texts(game.node('n_rows'));
  expect(rows()).toEqual(expect.arrayContaining(['4', 'n2003', 'id:2003', 'x997']));
  // This is the hundredth player, whose row is far outside the visible part and must not exist
  // yet.
  expect(rows()).not.toContain('n2099');
  expect(game.texts(game.node('n_own'))).toEqual(expect.arrayContaining(['37', 'x5']));
});

// An exact rank needs some damage and a rank from 1 to 100. A rank of 101, no damage, or a rank of
// 0 gives 100+.
it.each([
  [101, 5, '100+'],
  [4, 0, '100+'],
  [0, 5, '100+'],
  [100, 5, '100'],
])(
  'rank %i with %i damage is shown as %s, and player ids below 1000 are shown as longer numbers',
  async (rank, damage, text) => {
    const game = await open(rank, damage, board(1, 2, 4, 5, 8, 3, 1000));
    expect(game.texts(game.node('n_own'))).toContain(text);
    // The first three players stand on the podium, so the rows begin with ids 5, 8 and 3. Id 1000
    // is shown unchanged.
    const ids = game.texts(game.node('n_rows')).filter((line) => line.startsWith('id:'));
    expect(ids).toEqual(['id:10006', 'id:156169', 'id:48931', 'id:1000']);
  },
);

/** Invalid entries that another player's game or a faulty service could leave on a board. */
const BROKEN: readonly unknown[] = [
  null,
  undefined,
  7,
  'who',
  [],
  {},
  { userId: null, nickname: null, headicon: 'x', headpic: {}, avatarFrame: -1, roleTitle: 99999, data: 'null' },
  { userId: 'x', nickname: { a: 1 }, roleSkinId: 99999, meleeWid: 99999, damage: null, score: {}, maxLevel: 'x' },
  { userId: -5, nickname: '', data: '{"roleSkinId":"none","meleeWId":[]}', roleSkinId: {}, damage: NaN, maxLevel: -3 },
];

it.each([
  ['ui_rankList', { season: 1, period: 1, userRank: { rank: 4, score: 5, lastGrade: 0, lastRank: 0 } }],
  ['ui_rankList2', { userRank: 4 }],
  ['ui_rankList3', { userRank: 4, userDamage: 5 }],
  ['ui_rankBossTest', { userRank: 4 }],
] as const)('%s shows all other players, even between invalid entries', async (name, own) => {
  const good = (i: number): object => ({ ...entry(2000 + i, 9), headpic: 1, score: 9, maxLevel: 9, data: '{}' });
  // Puts a valid entry after each invalid one. With nine invalid entries, the valid players are
  // n2000 to n2008.
  const rankList = BROKEN.flatMap((one, i) => [one, good(i)]);
  const game = await boot();
  await game.open(name, ...([{ ...own, rankList }] as never));
  // Scrolls down in steps, because rows are created only when they become visible. The texts are
  // checked at each position.
  for (let i = 0; i < 12; i++) {
    game.drag({ x: 0, y: -200 }, { x: 0, y: 100 }, 0.2);
    await game.wait(0.3);
    expect(game.texts(game.node(name)).join()).not.toMatch(/undefined|null|NaN|object/);
  }
  // The last valid player is also the last entry, so finding him shows that the list could be
  // scrolled to its end.
  expect(game.texts(game.node(name))).toContain(`n${2000 + BROKEN.length - 1}`);
  expect(game.errors).toEqual([]);
});
