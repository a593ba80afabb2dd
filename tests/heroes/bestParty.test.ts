/*
 * Checks the ranking of companions and the party recommendation built for the player, using a hub
 * with loaded tables and no running game. Each test adds companions straight to the hub, changes
 * their gear or level, and compares the returned uids, so the order of those changes matters.
 */
import { expect, it } from 'vitest';
import { bestCompanions, recommendedParty } from '../../src/center/bestParty';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

it('the ranking of companions ignores their gear, even masterpieces that give a suit bonus', () => {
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
  // Both companions are hero 2, so they tie without gear and the one added earlier stays in front.
  // If the suit counted, the second would lead.
  expect(bestCompanions(gd)).toEqual([first, second]);
});

it('the party changes by only one companion at a time, and only after the newcomer has become stronger than the one he replaces', () => {
  const gd = loadTables(new FakeDevice().hubBeforeInit());
  const common = Object.keys(gd.mgr_table.getT_roleConfig())
    .map(Number)
    .filter((id) => gd.mgr_table.getT_roleConfig()[id].quality === 1);
  const rare = Object.keys(gd.mgr_table.getT_roleConfig())
    .map(Number)
    .filter((id) => gd.mgr_table.getT_roleConfig()[id].quality === 3);
  const party = common.slice(1, 4).map((id) => gd.addFriend(id));
  gd.netData.followFriends = [...party];
  for (const uid of party) gd.heroOf(uid).level = 20;
  const newcomers = rare.slice(1, 4).map((id) => gd.addFriend(id));
  const joining = bestCompanions(gd).filter((uid) => !party.includes(uid));
  expect(joining).toHaveLength(1);
  expect(newcomers).toContain(joining[0]);
  // The ranking already wants the newcomer, but the level 20 party stays until he catches up.
  // Raising him to 20 as well is what triggers the swap.
  expect(recommendedParty(gd)).toEqual(party);
  gd.heroOf(joining[0]).level = 20;
  const next = recommendedParty(gd);
  expect(next.filter((uid) => !party.includes(uid))).toEqual(joining);
  expect(next).toHaveLength(party.length);
});
