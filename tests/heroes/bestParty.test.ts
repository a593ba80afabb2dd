import { expect, it } from 'vitest';
import { bestCompanions } from '../../src/center/bestParty';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

it('nobody is worth more to the party for what he wears, not even for a suit of masterpieces', () => {
  const gd = loadTables(new FakeDevice().hubBeforeInit());
  const { gameTool, mgr_table } = gd;
  const [first, second] = [gd.addFriend(2), gd.addFriend(2)];
  const [armor, belt] = [mgr_table.getT_armorConfig(), mgr_table.getT_beltConfig()].map(
    (rows) => Object.values(rows).find((row) => gameTool.isSuitPiece(row))!.id,
  );
  gd.useArmor(gd.addArmor(armor), second);
  gd.useBelt(gd.addBelt(belt), second);
  const [noTier, firstTier] = [-1, 0];
  expect(gameTool.getSuitTiers(second)).toEqual({ gold: firstTier, red: noTier });
  expect(bestCompanions(gd)).toEqual([first, second]);
});
