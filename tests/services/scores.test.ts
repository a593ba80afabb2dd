/*
 * Checks the rankings by playing through the public routes: progress boards fed by uploaded saves,
 * the seasonal score ladder, and the bosses of the spring trial. Each test creates its own
 * services, logs players in, sends valid and forged results, and reads the ranking back. Where
 * seasons or events matter, the services get a clock that the test controls.
 */
import { expect, it } from 'vitest';
import { cataclysmTable } from '../../content/levels/cataclysm';
import { createServices } from '../../services';
import { seasonStart, springTrialAt } from '../../services/calendar';
import { Player } from './player';

/**
 * The number of rows is the highest level a save can truthfully report, so LEVELS + 1 is the
 * smallest forged value.
 */
const LEVELS = Object.keys(cataclysmTable.rows).length;

interface Board {
  userRank: number;
  rankList: { userId: number; nickname: string; damage?: number; maxLevel?: number }[];
}

it.each([
  ['reqBossHellRank', 'damage', { bossTestDt: { maxRecordNum: 1e10 } }, { bossTestDt: { maxRecordNum: 1e300 } }],
  [
    'reqRank2',
    'maxLevel',
    { gameModeCataclysmDt: { curLevelId: LEVELS } },
    { gameModeCataclysmDt: { curLevelId: LEVELS + 1 } },
  ],
] as const)(
  '`%s` ranks players by the progress in their saves, and ignores impossible progress',
  async (route, field, record, forged) => {
    const player = new Player(createServices());
    await player.logIn('the key of one device');
    const getBoard = async (): Promise<Board> =>
      (await player.call<Board>(`/default/qorvGradeChallenge/${route}`, { openid: '1', start: 1, size: 100 })).data;
    const others = await getBoard();
    // A player without a record has rank 0, yet the list already holds more than 50 others.
    expect([others.userRank, others.rankList.length > 50]).toEqual([0, true]);

    // The times 1, 2 and 3 make each save newer than the one before. All three uploads succeed
    // with code 0, but only the first gives a rank: a name that isn't text or an impossible record
    // removes the player from the board again.
    for (const netData of [
      { playerName: '阿守', netDataDtTime: 1, ...record },
      { playerName: {}, netDataDtTime: 2 },
      { playerName: '阿守', netDataDtTime: 3, ...forged },
    ]) {
      expect((await player.call('/api/updateUserResource', { resource: JSON.stringify({ netData }) })).code).toBe(0);
      const { userRank, rankList } = await getBoard();
      const isFirst = field in (rankList[0] ?? {}) && rankList[0].userId === player.id;
      expect([userRank, isFirst]).toEqual(netData.netDataDtTime === 1 ? [1, true] : [0, false]);
    }
  },
);

it('on the score ladder, clearing a map earns the next grade but not the top rank, and a lost run earns neither', async () => {
  const SEASON = 40;
  const DAY = 86_400_000;
  // The services read this variable through a closure, so assigning to it later moves their clock
  // into another season.
  let now = seasonStart(SEASON) + 13.5 * DAY;
  const services = createServices({ now: () => now });
  const looks = { nickname: '阿守', headicon: 1, avatarFrame: 1, roleTitle: 0, data: '{}' };
  const players: Player[] = [];
  // No run, a run that ended before the boss, a win, and a forged score.
  for (const score of [0, 27, 299, 1e300]) {
    const player = new Player(services);
    await player.logIn(`the key of device ${score}`);
    // A score of 0 sends no report, which makes this the player without a run.
    if (score) await player.call('/default/qorvGradeChallenge/saveRank', { ...looks, score });
    players.push(player);
  }
  type Place = { userRank: { rank: number; lastGrade: number } };
  const places = (): Promise<Place['userRank'][]> =>
    Promise.all(
      players.map(async (player) => (await player.call<Place>('/default/qorvGradeChallenge/reqRank')).data.userRank),
    );
  const [none, lost, won, forged] = (await places()).map(({ rank }) => rank);
  // A win lands between rank 2 and rank 20, a lost run below rank 20. Both the missing and the
  // forged score give 0.
  expect([none, lost > 20, won > 1 && won <= 20, forged]).toEqual([0, true, true, 0]);
  // Nobody plays in the next season.
  for (const season of [SEASON + 1, SEASON + 2]) {
    now = seasonStart(season) + 1000;
    // In the second round the season just ended had no runs, yet the winner's lastGrade is still
    // 1, so an idle season doesn't erase it.
    expect((await places()).map(({ lastGrade }) => lastGrade)).toEqual([0, 0, 1, 0]);
  }
});

it('damage to a boss of the spring trial counts only if the report is valid', async () => {
  const { start } = springTrialAt(Date.parse('2026-03-02T12:00+08:00'));
  const player = new Player(createServices({ now: () => start + 1000 }));
  await player.logIn('the key of one device');
  type Bosses = { bossInfos: { day: string; hps: number[] }[] };
  const getFirstDay = async (): Promise<Bosses['bossInfos'][0]> =>
    (await player.call<Bosses>('/default/qorvNian/reqNianBoss')).data.bossInfos[0];
  const { day, hps } = await getFirstDay();
  const looks = { nickname: '阿守', headicon: 1, avatarFrame: 1, roleTitle: 0, roleSkinId: 0, meleeWid: 1 };
  // Bosses are numbered from 1 but hps is indexed from 0, so boss 5 is hps[4], which must drop by
  // exactly 1000.
  const strike = { day, boss: 5, damage: 1000, ...looks };
  expect((await player.call('/default/qorvNian/saveNian', { ...strike, nickname: '' })).code).toBe(1);
  expect((await player.call('/default/qorvNian/saveNian', { ...strike, damage: 1e308 })).code).toBe(1);
  expect((await getFirstDay()).hps).toEqual(hps);
  expect((await player.call('/default/qorvNian/saveNian', strike)).code).toBe(0);
  expect((await getFirstDay()).hps[4]).toBe(hps[4] - 1000);

  // If a player deletes his account, his name is no longer shown.
  const other = new Player(player.services);
  await other.logIn('the key of another device');
  const names = async (): Promise<string[]> =>
    (await other.call<Board>('/default/qorvNian/reqNianRank')).data.rankList.map(({ nickname }) => nickname);
  // This much damage brings the name into the list. Seeing it there first gives its absence after
  // the deletion a meaning.
  await player.call('/default/qorvNian/saveNian', { ...strike, damage: 1e10 });
  expect(await names()).toContain('阿守');
  await player.call('/host/cancelAccount');
  expect(await names()).not.toContain('阿守');
});
