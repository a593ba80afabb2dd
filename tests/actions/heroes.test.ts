/*
 * Runs hero actions against a game state that is rebuilt before each test, so balances and levels
 * set by one test can't reach the next. The tests write balances straight into gd.netData, call an
 * action, then compare both its result and what is left.
 */
import { beforeEach, expect, it } from 'vitest';
import {
  levelUpHero,
  recruitHeroes,
  sendToWork,
  raiseHeroStar,
  togglePet,
  equipSkin,
} from '../../src/center/actions/heroes';
import type { GD } from '../../src/center/GD';
import { enums } from '../../src/configs';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

const { tipStr, topValueType: item } = enums;

let gd: GD;
beforeEach(() => {
  gd = loadTables(new FakeDevice().hubBeforeInit());
});

it('levelling up a hero costs gold, and nothing is charged once he has reached the maximum level', () => {
  const { playerInfo } = gd.netData;
  const price = gd.gameTool.getRoleUpLevelCost(playerInfo.level);
  // Exactly one level's price: the first call leaves 0 gold, so the second must be refused for
  // cost.
  gd.netData.gold = price;
  expect(levelUpHero(gd, 0)).toEqual({ ok: true, isBreakthrough: false });
  expect(levelUpHero(gd, 0)).toEqual({ ok: false, why: tipStr.costNotEnough });
  expect([playerInfo.level, gd.netData.gold]).toEqual([2, 0]);

  // The cap depends on the hero, so these fields must be set before getLevelCap reads them. Ample
  // gold and fragments rule out cost as the reason for refusal.
  Object.assign(playerInfo, { breakNum: gd.defines.roleBreakCost.length, curQuality: 3, star: 10 });
  playerInfo.level = gd.gameTool.getLevelCap(playerInfo);
  gd.netData.gold = 1e9;
  gd.netData.roleSuiPianBag[playerInfo.id] = 1000;
  expect([levelUpHero(gd, 0), raiseHeroStar(gd, 0)].map(({ ok }) => ok)).toEqual([false, false]);
  expect([gd.netData.gold, gd.netData.roleSuiPianBag[playerInfo.id]]).toEqual([1e9, 1000]);
});

it('recruiting costs either phones or gems, never a mix of both', () => {
  // Nine phones are one short of ten recruits, so gems pay and the phones stay at 9.
  Object.assign(gd.netData, { talkPhone: 9, gem: gd.defines.gachaRoleCost[1] });
  const recruited = recruitHeroes(gd, 10);
  expect(recruited.ok && recruited.results.length).toBe(10);
  expect(gd.getTopValueNumByType(item.talkPhone)).toBe(9);
  expect(recruitHeroes(gd, 10)).toMatchObject({ ok: false, needsGems: true });
});

it('refused requests for a job, a skin or a pet return the reason and change nothing', () => {
  const uid = gd.addFriend(2);
  gd.addFollowFriend(uid);
  const refused = [sendToWork(gd, uid, 'campBuild_3'), equipSkin(gd, uid, 1), togglePet(gd, 1)];
  expect(refused).toEqual(
    [tipStr.followOver, tipStr.noHaveRoleSkin, tipStr.noHavePet].map((why) => ({ ok: false, why })),
  );
  expect(gd.heroOf(uid)).toMatchObject({ workBuildId: null, curUseSkin: 0 });
});
