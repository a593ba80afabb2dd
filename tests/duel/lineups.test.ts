/*
 * Checks how the game turns the player's lineup into data for the ladder, and how it reads such
 * data back. The first tests fill the save, call one of the `init…` methods and inspect the copy
 * left on `gameTool`. The later ones pass that copy, intact or with absurd values, to
 * `readUploadedTeam`, which returns either a usable team or null. The last test gives teams as
 * JSON to `nextRankToFightFor`. All of them work on `gd`, which is booted again before each test,
 * so changes to the save don't carry over.
 */
import { beforeEach, expect, it } from 'vitest';
import { botTeam } from '../../services/ladder/bots';
import { nextRankToFightFor } from '../../src/center/actions/duels';
import type { GD } from '../../src/center/GD';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import { fighterStatSources } from '../../src/center/heroBuild';
import { DUEL_MODES } from '../../src/center/ladders/duelModes';
import { simpleCopyObj } from '../../src/libs/tool/values';
import { boot } from '../../headless/harness';

let gd: GD;
beforeEach(async () => {
  ({ gd } = await boot());
});

/** Fills three of the six places: with companion 4, the player's own hero, and companion 2. */
function setUpTeam(): void {
  // In `followList`, -1 is an empty place and 0 is the player's own hero. Other numbers are keys
  // of `friendInfo`, as returned by `addFriend`, and not table ids.
  const { netData } = gd;
  const [four, two] = [gd.addFriend(4, 12), gd.addFriend(2, 3)];
  netData.pvpModeDt.followList = [-1, four, 0, -1, two, -1];
  // The spread gives the second mode its own array, so a change to one lineup can't alter the
  // other.
  netData.newPvpModeDt.followList = [...netData.pvpModeDt.followList];
  // The bag key (3) differs from the table id (`type` 5), and so does the armor's below. A copy
  // that contained keys instead of table ids would therefore fail the test.
  netData.slugsBag[3] = { id: 3, type: 5, level: 1 };
  netData.armorBag[8] = { id: 8, type: 4, level: 7 };
  Object.assign(netData.friendInfo[four], { slug2: 3, armor: 8, curSelectCrystalBag: 2 });
  netData.friendInfo[four].crystalBag2.level = 40;
  netData.roleSkinBag = [1007];
}

it('a copy of a team contains the table ids of its heroes, and the table ids and levels of their gear', () => {
  setUpTeam();
  gd.netData.zombCardBag = { 7: { level: 3 } };
  gd.netData.zombCardUseList = [7];
  gd.gameTool.initPvPDate();
  const copy = gd.gameTool.pvpUpLoadInfo!;
  // The key in `four` becomes 4, 0 becomes 1, the key in `two` becomes 2, and empty places stay
  // -1.
  expect(copy.pvpList).toEqual([-1, 4, 1, -1, 2, -1]);
  expect(copy.pvpPlayerInfoList.map(({ id, level }) => [id, level])).toEqual([
    [4, 12],
    [1, gd.netData.playerInfo.level],
    [2, 3],
  ]);
  // Armor 8 in the bag has type 4 and level 7, which gives [4, 7]. Gear that isn't worn is written
  // as zeros, not left out.
  expect(copy.pvpPlayerInfoList[0]).toMatchObject({ armor: [4, 7], belt: [0, 0], slug1: 0, slug2: 5 });
  expect(copy.pvpPlayerInfoList[0]).toMatchObject({ curSelectCrystalBag: 2, crystalBag2: { level: 40 } });
  expect(copy.zombCardUseList).toEqual([[7, 3]]);

  // Changes the save after the copy was made. The copy must still say 40, so it can't share the
  // crystal bag object with the save.
  gd.netData.friendInfo[gd.netData.pvpModeDt.followList[1]].crystalBag2.level = 50;
  expect(copy.pvpPlayerInfoList[0].crystalBag2.level).toBe(40);
  // The other mode has the same heroes, but its copy doesn't take over the crystal bag chosen in
  // `friendInfo`: it has bag 1 selected and level 0, although the save now says bag 2 and level
  // 50.
  gd.gameTool.initNewPvPDate();
  const [newcomer] = gd.gameTool.newPvpUpLoadInfo!.pvpPlayerInfoList;
  expect(newcomer).toMatchObject({ id: 4, curSelectCrystalBag: 1, crystalBag2: { level: 0 } });
});

it('refined skills of the same kind are added up, and slots after the first empty one are ignored', () => {
  const slot = (skillId: number, skillNum: number) => ({ skillId, skillNum, raity: 1, status: 0 });
  // Slots get keys from 1 upwards, in the order of the arguments.
  const line = (id: number, ...slots: ReturnType<typeof slot>[]) => ({
    id,
    refineSuccessNum: id,
    refineNum: 0,
    slotInfo: Object.fromEntries(slots.map((one, i) => [i + 1, one])),
  });
  gd.netData.refineInfo = { 1: line(1, slot(3, 2), slot(0, 0), slot(3, 9)), 2: line(2, slot(3, 4), slot(5, 1)) };
  gd.gameTool.initPvPDate();
  expect(gd.gameTool.pvpUpLoadInfo).toMatchObject({
    refineInfo: [1, 2],
    refineSkillInfo: [
      [3, 6],
      [5, 1],
    ],
  });
});

it("a team's strength depends on the title in its data, or on the displayed title if older data has none", () => {
  setUpTeam();
  const { gameTool } = gd;
  gameTool.initPvPDate();
  const { title: _, ...older } = gameTool.pvpUpLoadInfo!;
  // The title isn't passed to `fighterStatSources`, so the rival has to be stored in
  // `pvpRivalInfo` first. His displayed title is 2, which differs from the 3 in the data and shows
  // which one was used.
  const titleOf = (data: PvpLineup): number => {
    gameTool.pvpRivalInfo = { userId: 7, nickname: '', headpic: 1, avatarFrame: 1, roleTitle: 2, rank: 3, data };
    return fighterStatSources(gd, data.pvpPlayerInfoList[0], 'rival').title;
  };
  expect([titleOf({ ...older, title: 3 }), titleOf(older)]).toEqual([3, 2]);
});

it('a team comes back from the ladder unchanged', () => {
  setUpTeam();
  const { gameTool } = gd;
  gameTool.initPvPDate();
  gameTool.initCopyRoleDt();
  gameTool.initNewPvpCopyRoleDt();
  for (const sent of [gameTool.pvpUpLoadInfo, gameTool.pvpCopyRole, gameTool.newPvpCopyRole]) {
    expect(gameTool.readUploadedTeam(JSON.stringify(sent))).toEqual(sent);
    // `toEqual` ignores the order of keys and keys that are undefined, so the keys are compared
    // separately.
    expect(Object.keys(gameTool.readUploadedTeam(sent)!)).toEqual(Object.keys(sent!));
  }
});

// Covers missing values, broken JSON, JSON of the wrong shape, and fields that are absent or have
// the wrong type. The reader must return null for these and not throw.
it.each([undefined, null, '', '{', 'null', '[]', '{}', '{"pvpList":[1]}', '{"pvpList":5,"pvpPlayerInfoList":{}}', 7])(
  "%j isn't a valid team",
  (data) => expect(gd.gameTool.readUploadedTeam(data)).toBeNull(),
);

it('values in a team are limited to what a player can reach, and duplicates are removed', () => {
  gd.gameTool.initCopyRoleDt();
  const { gameTool, mgr_table } = gd;
  const sent = simpleCopyObj(gameTool.pvpCopyRole) as unknown as PvpLineup;
  const allProps = Object.keys(mgr_table.getT_propInfoConfig()).map(Number);
  const cell = { id: 1, attribute: 1, x: 0.5, y: 0.5 };
  Object.assign(sent, {
    petList: [1, 1, 1],
    zombCardUseList: [...Array(9).fill([7, 1e9]), [8, -1]],
    zombCardGetInfo: [1e9, -5, 1e9, Infinity],
    propUseList: allProps.map((prop) => [prop, 1e9, 1e9]),
    refineInfo: Array(99).fill(1e300),
    refineSkillInfo: [
      [9, 1e9],
      [9, 1e9],
    ],
  });
  const piece = { id: 1, quality: 6, isEquip: true, crystalDt: Array(5).fill(cell) };
  const crystalBag = { isFullCharge: true, equipCrystal: Array(99).fill(piece), embedDt: [], level: 150 };
  Object.assign(sent.pvpPlayerInfoList[0], { curSkinAdd: 1e9, crystalBag });
  const team = gameTool.readUploadedTeam(sent)!;
  // The list has one entry per card level, so its length is the highest level. Card 7 is sent nine
  // times with level 1e9 and remains once with that level, while card 8 goes up from -1 to 1.
  const [, top] = mgr_table.getT_cardConfig()[7].selfAdd;
  expect([team.petList, team.zombCardUseList, team.propUseList.length]).toEqual([
    [1],
    [
      [7, top.length],
      [8, 1],
    ],
    5,
  ]);
  expect([...team.zombCardGetInfo, ...team.refineInfo].every((n) => n >= 0 && n <= 10_000)).toBe(true);
  expect(team.refineInfo).toHaveLength(10);
  // Both entries for skill 9 end up as one, limited to ten times the highest value of a single
  // slot. Ten is also the number of refine lines that were kept.
  expect(team.refineSkillInfo).toEqual([[9, 10 * mgr_table.getT_refineSkillConfig()[9].maxRate]]);
  const [hero] = team.pvpPlayerInfoList;
  expect([hero.crystalBag.equipCrystal.length, hero.curSkinAdd < 1000]).toEqual([5, true]);
});

it("an unknown hero becomes an empty place, gear that a hero can't wear is removed, and levels are capped", () => {
  gd.gameTool.initCopyRoleDt();
  const sent = simpleCopyObj(gd.gameTool.pvpCopyRole) as unknown as PvpLineup;
  // 999 is unknown and the second 4 is a duplicate, so both places become -1. The others keep
  // their positions.
  sent.pvpList = [1, 999, 4, 4, 10, 11];
  sent.petList = [1, 999];
  sent.propUseList = [[999, 1, 1]];
  // The list of heroes has no gaps. When 999 is dropped, its entry goes too, so the third hero
  // sent is the second one in the result.
  const [hero, , third] = sent.pvpPlayerInfoList;
  Object.assign(hero, { level: 1e9, curStar: 99, curQuality: 'x', slug1: 999, curUseSkin: 999, weapon_lr: [7, 1] });
  Object.assign(third, { armor: [4, 1e300], crystalBag: { equipCrystal: [{ quality: 77, crystalDt: [] }, null] } });
  const team = gd.gameTool.readUploadedTeam(sent)!;
  expect(team).toMatchObject({ pvpList: [1, -1, 4, -1, 10, 11], petList: [1], propUseList: [] });
  const { hp } = gd.mgr_table.getT_roleConfig()[1];
  expect(team.pvpPlayerInfoList[0]).toMatchObject({
    level: hp.length,
    curQuality: 1,
    slug1: 0,
    curUseSkin: 0,
    weapon_lr: [0, 0],
  });
  expect(team.pvpPlayerInfoList[1].crystalBag.equipCrystal).toEqual([]);
  expect(team.pvpPlayerInfoList[1].armor[1]).toBeLessThan(1000);
});

// The player's own team has strength 40, and rank 4 is out of reach. In the first row, ranks 5 and
// 6 (90 and 70) are too strong, so rank 7 (30) is chosen over rank 9, which is equally weak. In
// the second row, the weak team at rank 4 doesn't help, so the answer is 9. In the third row, the
// empty rank 6 comes before the weak rank 7.
it.each([
  ["the best rank within reach whose player isn't stronger", [20, 90, 70, 30, 50, 30], 7],
  ['the next rank if all players are stronger', [20, 90, 80, 70, 60, 60], 9],
  ['an empty place', [20, 90, null, 30, 30, 30], 6],
])('the arena suggests %s', (_, days, expected) => {
  // These teams have ranks 4 to 9. The player has rank 10, and can challenge players up to five ranks higher.
  const teamOf = (day: number | null): string => (day ? JSON.stringify(botTeam(1, day)) : '');
  const rankList = days.map((day, i) => ({
    ...{ rank: 4 + i, userId: day ? 1 : 0, nickname: '', headpic: 1, avatarFrame: 1, roleTitle: 0 },
    data: teamOf(day),
  }));
  const ladder = { season: 1, userRank: { rank: 10, lastRank: 0, data: teamOf(40) }, rankList };
  expect(nextRankToFightFor(gd, DUEL_MODES.duels, ladder)).toBe(expected);
});
