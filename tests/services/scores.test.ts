import { expect, it } from 'vitest';
import { createServices } from '../../services';
import { Player } from './player';

interface Board {
  userRank: number;
  rankList: { userId: number; nickname: string; damage?: number; maxLevel?: number }[];
}

it.each([
  ['reqBossHellRank', 'damage', { bossTestDt: { maxRecordNum: 1e12 } }],
  ['reqRank2', 'maxLevel', { gameModeCataclysmDt: { curLevelId: 120 } }],
] as const)('on %s the player stands where his save has brought him', async (route, field, record) => {
  const player = new Player(createServices());
  await player.logIn('the key of one device');
  const look = async (): Promise<Board> =>
    (await player.call<Board>(`/default/qorvGradeChallenge/${route}`, { openid: '1', start: 1, size: 100 })).data;
  const others = await look();
  expect([others.userRank, others.rankList.length > 50]).toEqual([0, true]);

  for (const netData of [
    { playerName: '阿守', netDataDtTime: 1, ...record },
    { playerName: {}, netDataDtTime: 2 },
  ]) {
    expect((await player.call('/api/updateUserResource', { resource: JSON.stringify({ netData }) })).code).toBe(0);
    const { userRank, rankList } = await look();
    const isFirst = field in (rankList[0] ?? {}) && rankList[0].userId === player.id;
    expect([userRank, isFirst]).toEqual(
      'bossTestDt' in netData || 'gameModeCataclysmDt' in netData ? [1, true] : [0, false],
    );
  }
});
