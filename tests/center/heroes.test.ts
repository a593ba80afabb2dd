/*
 * Checks how the hub creates, improves, heals and employs heroes, and what the player unlocks
 * along the way. Each test starts with a new hub, so companions get ids from 1 upwards, while id 0
 * stands for the player's own hero. Most methods take such an id and change either `playerInfo` or
 * an entry of `friendInfo`. Healing also depends on the current game mode, and the tests follow it
 * through the `onUpdateRoleHp` event.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { enums } from '../../src/configs';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

let gd: GD;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
});

test('companions get the first free id, which can be the id of a dismissed companion', () => {
  // The heroes get the ids 1, 2 and 3. After 2 is deleted, the next companion takes it over, the
  // one after that gets 4, and hero 0 is refused with the result 0.
  for (const hero of [2, 3, 4]) gd.addFriend(hero);
  delete gd.netData.friendInfo[2];
  expect([gd.addFriend(5), gd.addFriend(6, 7), gd.addFriend(0)]).toEqual([2, 4, 0]);
  const { friendInfo } = gd.netData;
  const row = gd.mgr_table.getT_roleConfig()[6];
  const grown = gd.mgr_table.getT_roleQualityConfig()[row.quality];
  expect(friendInfo[2]).toMatchObject({ id: 5, level: 1, star: 1, workBuildId: null });
  expect(friendInfo[4]).toMatchObject({ level: 7, curQuality: row.quality });
  // His health includes the bonus of his own skill.
  const { hp } = friendInfo[4];
  // The right side is the health at level 7, which is entry 6 of the row, times the factor for his
  // quality at one star. The skill must lift him above it.
  expect(hp).toBeGreaterThan(row.hp[6] * grown.hp[row.quality - 1][0]);
  // Calculating the values again must give the same health. If the bonus were added to the stored
  // value, it would grow with each call.
  gd.gameTool.updateRoleEquipDt(4);
  expect(friendInfo[4]).toMatchObject({ hp, maxHp: hp });
});

describe('growth', () => {
  // Of these steps, only 94 + 1 = 95 sets the flag. Reaching 100 or 105 doesn't.
  it.each([
    [93, false],
    [94, true],
    [98, false],
    [99, false],
    [104, false],
  ])('levelling up from level %i sets `isCanBreak` to %s', (level, isSet) => {
    gd.netData.playerInfo.level = level;
    gd.upLevelRole(0);
    expect(gd.netData.playerInfo).toMatchObject({ level: level + 1, isCanBreak: isSet });
  });

  // At five stars, qualities 1 and 2 move up to the next quality and start again at one star.
  // Quality 3 stays and gets a sixth star.
  it.each([
    [1, 5, { curQuality: 2, star: 1 }],
    [2, 5, { curQuality: 3, star: 1 }],
    [3, 5, { curQuality: 3, star: 6 }],
  ])('by one star leads from quality %i, star %i to %j', (curQuality, star, expected) => {
    const uid = gd.addFriend(2);
    Object.assign(gd.netData.friendInfo[uid], { curQuality, star });
    gd.upStarRole(uid);
    expect(gd.netData.friendInfo[uid]).toMatchObject(expected);
    expect(gd.netData.playerInfo.star).toBe(1);
  });
});

describe('health', () => {
  it('keeps its percentage when the maximum changes, and never exceeds the maximum', () => {
    const hero = gd.netData.playerInfo;
    Object.assign(hero, { hp: 50, maxHp: 100 });
    // The argument is the new maximum, not an increase. Half of 100 becomes half of 300, which is
    // 150.
    gd.addMaxHpByFriend(300);
    expect(hero).toMatchObject({ hp: 150, maxHp: 300 });
    gd.addHpByFriend(999);
    expect(hero.hp).toBe(300);
    // Despite its name, `addHpByFriend` sets the health to the given value within 0 and the
    // maximum. So 999 became 300, and -5 gives 0 rather than 295.
    gd.addHpByFriend(-5);
    expect(hero.hp).toBe(0);
    gd.revivePlayer(1);
    // Reviving restores half of the maximum: 300 / 2 = 150.
    expect(hero.hp).toBe(150);
  });

  it("is restored by bandages only for heroes in the field, and a duel doesn't change the saved health", () => {
    const [out, home] = [gd.addFriend(2), gd.addFriend(3)];
    gd.addFollowFriend(out);
    const { playerInfo, friendInfo } = gd.netData;
    const listener = vi.fn();
    gd.on('onUpdateRoleHp', listener);
    for (const hero of [playerInfo, friendInfo[out], friendInfo[home]]) Object.assign(hero, { hp: 95, maxHp: 100 });

    gd.mgr_game.gameModeType = enums.gameMode.pvp;
    gd.useBandage(0.2);
    // In a duel the event still carries the amount, so listeners learn of the healing, but the
    // save keeps 95.
    expect([playerInfo.hp, listener.mock.lastCall![0].treatNum]).toEqual([95, 0.2]);

    gd.mgr_game.gameModeType = enums.gameMode.normal;
    gd.useBandage();
    expect([playerInfo.hp, friendInfo[out].hp, friendInfo[home].hp]).toEqual([100, 100, 95]);

    gd.mgr_game.gameModeType = enums.gameMode.cataclysm;
    // This mode has its own team list. The companion at home is healed because he is in it,
    // although he isn't in `followFriends`.
    gd.netData.gameModeCataclysmDt.followList = [home];
    gd.useBandage();
    expect(friendInfo[home].hp).toBe(100);
  });

  it("is restored by life steal for the attacker, or for the whole party if the player's hero died while wearing the bat skin", () => {
    const uid = gd.addFriend(2);
    const { playerInfo, friendInfo } = gd.netData;
    const healed: unknown[] = [];
    gd.on('onUpdateRoleHp', (heal) => void healed.push(heal!.targeId));
    gd.getSuckBloodRatio(5, 0);
    gd.getSuckBloodRatio(5, uid);
    playerInfo.hp = 0;
    // The player's hero is at 0 health and can't be healed by his own attack, and no hero has the
    // id 99. Neither call may report a healing.
    gd.getSuckBloodRatio(5, 0);
    gd.getKillAddHpRatio(0.1, 99);
    expect(healed).toEqual([0, uid]);

    // With this skill and the player's hero at 0 health, healing goes to the ids in
    // `allRoleCurUpList` instead of to the attacker alone.
    gd.mgr_game.curSkill = 60;
    gd.mgr_game.allRoleCurUpList = [uid, 7];
    gd.getSuckBloodRatio(5, uid);
    // The two calls around this line add only one report for each id in the list. Taking one point
    // away makes sure that the companion has health to regain in the second call.
    friendInfo[uid].hp--;
    gd.getSuckBloodRatio(5, uid);
    expect(healed).toEqual([0, uid, uid, 7]);
  });
});

test('a companion returns to the team only if he was a member and there is room', () => {
  const uids = [2, 3, 4, 5].map((hero) => gd.addFriend(hero));
  gd.setLoadfollowFriends(uids);
  // This call lets the companion join if he is in the remembered list. The team has room for
  // three, so the fourth is left out.
  for (const uid of uids) gd.isAutoLoadFollow(uid);
  expect(gd.netData.followFriends).toEqual(uids.slice(0, 3));
  gd.delFollowFriend(uids[0]);
  // There is room again now, but the remembered list is empty, so the fourth companion must still
  // stay out.
  gd.setLoadfollowFriends([]);
  gd.isAutoLoadFollow(uids[3]);
  expect(gd.netData.followFriends).toEqual(uids.slice(1, 3));
});

test('shards that are used up leave no entry in the save', () => {
  gd.addRoleSuiPianBag(5, 5);
  gd.costRoleSuiPianBag(5, 5);
  // Nothing is left to pay with here. The call must not create an entry with zero or a negative
  // number.
  gd.costRoleSuiPianBag(5, 5);
  expect(gd.netData.roleSuiPianBag).toEqual({});
});

describe('a workshop', () => {
  const output = () => gd.netData.campBuilds.campBuild_3.workBuff;
  let cook: number;
  let percent: number;
  let other: number;
  beforeEach(() => {
    const skills = gd.mgr_table.getT_roleSkillConfig();
    // The skill text consists of numbers joined by `_`. The second is compared with 3, the number
    // of the workshop, and the third is the bonus in percent.
    const skillOf = (hero: { skillList: number[] }) => skills[hero.skillList[0]].skillStr[0].split('_').map(Number);
    const heroes = Object.values(gd.mgr_table.getT_roleConfig());
    const cookRow = heroes.find((hero) => skills[hero.skillList[0]].type === 5 && skillOf(hero)[1] === 3)!;
    percent = skillOf(cookRow)[2];
    cook = gd.addFriend(cookRow.id);
    other = gd.addFriend(2);
    // Fixed output values make the expected results independent of the game's tables. The tests
    // below start from the second one, 150.
    loadTables(gd, { gameCfg_campBuildInfo: { 3: { work: [100, 150] } } });
    gd.addCampBuild('campBuild_3', 2, 0, 3, 0);
  });

  it('produces more at a higher level, with a worker, and with a skilled worker', () => {
    gd.setCurBuildWorkBuff('campBuild_3');
    expect(output()).toBe(150);

    const { work } = gd.gameTool.getRoleInfoByLevelAndStar(2, 1, gd.netData.friendInfo[other].curQuality, 1);
    gd.setFriendWork(other, 'campBuild_3');
    expect(output()).toBe(150 + Math.ceil(0.5 * work));

    gd.setFriendWork(cook, 'campBuild_3');
    const hero = gd.netData.friendInfo[cook];
    const strength = gd.gameTool.getRoleInfoByLevelAndStar(hero.id, 1, hero.curQuality, 1).work;
    // Rounding up happens twice: first for half of the worker's strength, then for the total with
    // the bonus. For example, strength 21 and a bonus of 10% give 150 + 11 = 161, then 177.1, so
    // 178.
    expect(output()).toBe(Math.ceil((150 + Math.ceil(0.5 * strength)) * (1 + percent / 100)));
    // The workshop has one place, so assigning the cook must also release the previous worker.
    expect([gd.netData.friendInfo[other].workBuildId, hero.workBuildId]).toEqual([null, 'campBuild_3']);
    expect(gd.netData.specialTaskRecord.foodWork).toBe(2);

    gd.upLevelRole(cook);
    expect(output()).toBeGreaterThanOrEqual(150);
    gd.exitFriendWork(cook, 'campBuild_3');
    expect([output(), hero.workBuildId]).toEqual([150, null]);
  });
});

test('new heroes, pets and skins unlock their avatars', () => {
  const heads = Object.entries(gd.mgr_table.getT_playerHeadConfig());
  const headOf = (kind: number, target: number) =>
    Number(heads.find(([, row]) => row.unlockType === kind && row.unlockTarget === target)![0]);
  const [, hero] = heads.find(([, row]) => row.unlockType === 1 && row.unlockTarget !== 1)!;
  const [, skin] = heads.find(([, row]) => row.unlockType === 2)!;
  const [, pet] = heads.find(([, row]) => row.unlockType === 3)!;
  // Avatars that are available from the start must be added before counting, so that the slice
  // below contains only the three new ones.
  gd.initAddPlayerHead();
  const before = gd.netData.playerHeadIdBag.length;
  gd.addFriend(hero.unlockTarget);
  gd.addRoleSkin(skin.unlockTarget);
  gd.addPet(pet.unlockTarget);
  const expected = [headOf(1, hero.unlockTarget), headOf(2, skin.unlockTarget), headOf(3, pet.unlockTarget)];
  expect(gd.netData.playerHeadIdBag.slice(before)).toEqual(expected);
});

test('titles for survived days are unlocked immediately, and stay claimed', () => {
  const rows = Object.entries(gd.mgr_table.getT_roleTitleConfig());
  gd.setPassDay(10);
  const reached = rows.filter(([, row]) => row.unlockType === 1 && row.unlockTarget <= 10).map(([id]) => id);
  expect(Object.keys(gd.netData.roleTitleBag)).toEqual(reached);
  // Without this check, the comparison above would also pass if no title were reached at all.
  expect(reached).not.toEqual([]);
  gd.getRoleTitleReward(Number(reached[0]));
  // Checking the titles again must not make a claimed one claimable again.
  gd.unLockRoleTitle();
  expect(gd.netData.roleTitleBag[reached[0]].unLockType).toBe(2);
});
