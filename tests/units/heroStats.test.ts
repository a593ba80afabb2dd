import { expect, it } from 'vitest';
import { buildHero, originOf } from '../../src/center/heroBuild';
import { SIDES } from '../../src/views/units/hero/side';
import { rich } from '../../scripts/lib/look/rich';
import { boot } from '../harness';

it('has the same health in a fight as in the record', async () => {
  const { gd } = await boot({ save: rich });
  const uids = [0, ...Object.keys(gd.netData.friendInfo).map(Number)];
  for (const uid of uids) {
    gd.gameTool.updateRoleEquipDt(uid);
    const { role } = buildHero(gd, originOf(gd, uid), SIDES.hero.attackShares);
    expect(role.hp, String(uid)).toBeCloseTo(gd.heroOf(uid).maxHp);
  }
});
