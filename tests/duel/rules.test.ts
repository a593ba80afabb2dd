/*
 * Checks the rules of automatic duels by playing them in a `TestArena`. The arena is opened once,
 * and a new duel between two equal teams begins before each test. Tests then hit heroes directly
 * through `onInjured`, let time pass with `game.step` or `game.until`, or play to the end with
 * `arena.finish`. `own` and `rivals` belong to the duel from `beforeEach`, so a test that begins
 * another duel has to take its heroes from `arena.duelists` again.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { healParty } from '../../src/center/actions/sorties';
import { computeHeroStats } from '../../src/center/heroBuild';
import { enums, HERO_SKILLS } from '../../src/configs';
import { weaponFamily } from '../../src/configs/weaponFamilies';
import type { HurtInfo } from '../../src/libs/payloads';
import type { Duelist } from '../../src/views/units/hero/duelist';
import { effectOn } from '../../src/views/units/shared/attachedEffects';
import type { pre_otherOne } from '../../src/views/units/pre_otherOne';
import { TestArena } from './arena';
import { plainTeam } from './teams';

const { effectType, hurtFromId, hurtType, weaponType } = enums;

let arena: TestArena;
let own: Duelist[];
let rivals: Duelist[];
beforeAll(async () => {
  arena = await TestArena.open();
});
beforeEach(async () => {
  const team = plainTeam(arena.gd, 2, 4);
  await arena.begin(team, team, 1);
  // `duelists` lists the player's team first and the rivals after it. The split at 2 fits the two
  // heroes per side.
  [own, rivals] = [arena.duelists.slice(0, 2), arena.duelists.slice(2)];
});

/**
 * The hit can't miss and isn't critical, so tests can choose the damage through `atkNum`. `more`
 * comes last and can override any field.
 */
const hitFrom = (from: Duelist, atkNum: number, more: Partial<HurtInfo> = {}): HurtInfo => ({
  ...{ fromID: from.uId, from: from.fighterRules.hitSource, atkNum, audioType: '', hurtType: hurtType.trueHurt },
  ...{ level: 1, isCrit: false, isNoMiss: true, ...more },
});

it("when a team has lost half its health, all heroes switch to blades, and the rival's pet uses all its remaining heals at once", () => {
  const { mgr_game } = arena.gd;
  const [one, two] = rivals;
  mgr_game.setPvPBandageSkillList(2, 2);
  const totalHealth = one.maxRoleHp + two.maxRoleHp;
  // With 100 health per hero, this takes 80 of 200 and leaves 120, which is above half, so the
  // guns stay.
  two.onInjured(hitFrom(own[0], totalHealth * 0.4));
  expect([mgr_game.pvpWeapon_atkType, one.holdsBlade]).toEqual([weaponType.ranged, false]);
  // Setting the health directly isn't a hit, so the next hit is what brings the switch. In the
  // same example, 1 + 80 = 81 is left, which is below 100.
  two.curRoleDt.hp = 1;
  one.onInjured(hitFrom(own[0], one.maxRoleHp * 0.2));
  expect(arena.duelists.every(({ holdsBlade }) => holdsBlade)).toBe(true);
  const { p2 = 0 } = arena.gd.mgr_table.getT_petSkillConfig()[2];
  // Both remaining heals go to this hero, each worth the share `p2` of his full health. The sum is
  // capped at full health.
  expect(two.curRoleDt.hp).toBeCloseTo(Math.min(1 + 2 * p2 * two.maxRoleHp, two.maxRoleHp));
  expect(mgr_game.bandageSkillListPvP).toEqual({ id: 0, num: 0 });
});

it('the team whose last hero dies first loses, even if the other team dies before the duel ends', async () => {
  const { game, gd } = arena;
  const [first, last] = rivals;
  first.onInjured(hitFrom(own[0], 1e12));
  game.step(0.7);
  last.onInjured(hitFrom(own[0], 1e12));
  // The player's heroes are hit after the last rival, with no time passing in between. The winner
  // must already be settled by then.
  for (const one of own) one.onInjured(hitFrom(rivals[0], 1e12));
  game.step(0.7);
  expect(last.valid).toBe(true);
  // The duel is still running, but the count of living heroes stays at two against none: the later
  // hits on the player's team no longer change it.
  expect([arena.result, gd.mgr_game.pvpRoleList]).toEqual([null, [2, 0]]);
  expect((await arena.finish()).isWon).toBe(true);
});

it('after five minutes without a winner, the team with the larger share of its health left wins', async () => {
  // With this much dodge, the heroes' own attacks should miss. The hit below ignores dodging, so
  // it is what tips the balance: the player's team keeps all its health and the rivals don't.
  for (const one of arena.duelists) one.curRoleDt.dodge = 500;
  rivals[0].onInjured(hitFrom(own[0], rivals[0].maxRoleHp * 0.1));
  const { isWon, seconds } = await arena.finish();
  expect([isWon, seconds > 295 && seconds < 305]).toEqual([true, true]);
});

it('the duel status shows the factor by which attacks have grown', () => {
  const { game, gd } = arena;
  const { atk2 } = own[0].curRoleDt;
  // Calls the growth step directly, so 60 steps happen without any fighting that could end the
  // duel.
  for (let second = 0; second < 60; second++) gd.mgr_game.doublePvPAtk();
  const growth = own[0].curRoleDt.atk2 / atk2;
  // If the attack hadn't grown, the text would be compared with a factor of 1 and the test would
  // prove little.
  expect(growth).toBeGreaterThan(1);
  game.step(0.1);
  expect(game.texts()).toContain(`枪战 攻击×${growth}`);
});

it('a phantom disappears when its hero dies', async () => {
  const { game, gd } = arena;
  // Looks up a skin that has the phantom skill, so the test doesn't depend on a particular skin
  // id.
  const [skin] = Object.entries(gd.mgr_table.getT_roleSkinConfig()).find(([, { skillList }]) =>
    skillList.includes(HERO_SKILLS.phantom.autoCast.skillId),
  )!;
  const team = plainTeam(gd, 1, 4);
  team.pvpPlayerInfoList[0].curUseSkin = Number(skin);
  await arena.begin(team, team, 1);
  game.step(1.5);
  // Collects the ids of phantoms on the map. Nodes without the component contribute nothing, and
  // sorting makes the order irrelevant.
  const phantomIds = (): string[] =>
    game
      .node('pre_map/layer_content')
      .children.flatMap((node) => node.getComponent<pre_otherOne>('pre_otherOne')?.uId ?? [])
      .sort();
  expect(phantomIds()).toEqual(['pvpEnemyOtherOne', 'pvpRoleOtherOne']);
  // Both teams have two heroes, so index 2 is the rival's first hero, the one who wears the skin.
  const [hero, , rival] = arena.duelists;
  rival.onInjured(hitFrom(hero, 1e12));
  expect(phantomIds()).toEqual(['pvpRoleOtherOne']);
});

it('between equal teams with shotguns, both sides take about the same damage', async () => {
  const { gd } = arena;
  const { mgr_game, mgr_table } = gd;
  const [shotgun] = Object.entries(mgr_table.getT_weaponConfig()).find(
    ([, { eMode }]) => eMode === weaponFamily.shotgun,
  )!;
  const team = plainTeam(gd, 2, 3, 4, 5, 6, 7);
  for (const hero of team.pvpPlayerInfoList) hero.weapon_lr = [Number(shotgun), 1];
  await arena.begin(team, team, 1);
  arena.game.step(10);
  // Starts with a side's full health and subtracts what its heroes have left. If 450 of 600
  // remain, the side has lost 150.
  const [lost, theirs] = [mgr_game.AllMaxHp, mgr_game.pvpAllMaxHp].map((all, side) =>
    mgr_game.duelists(side).reduce((left, { curRoleDt }) => left - curRoleDt.hp, all),
  );
  // Losses of 150 and 160 give a ratio of about 0.94 and pass. Losses of 150 and 170 give 0.88 and
  // fail.
  expect(Math.abs(lost / theirs - 1)).toBeLessThan(0.1);
});

it('in a duel, a sniper rifle is stronger than in the streets, and a shotgun is weaker', async () => {
  const { gd } = arena;
  const attackFactor = async (family: number): Promise<number> => {
    const [gun] = Object.entries(gd.mgr_table.getT_weaponConfig()).find(([, { eMode }]) => eMode === family)!;
    const team = plainTeam(gd, 2);
    team.pvpPlayerInfoList[0].weapon_lr = [Number(gun), 1];
    await arena.begin(team, team, 1);
    const [hero] = arena.duelists;
    // Divides the attack in the duel by the attack computed from the same sources without it. The
    // gun's own strength cancels out, so different families can be compared.
    return hero.curRoleDt.atk2 / computeHeroStats(gd, hero.getStatSources()).stats.atk2;
  };
  const rifle = await attackFactor(weaponFamily.rifle);
  expect(await attackFactor(weaponFamily.sniper)).toBeGreaterThan(rifle);
  expect(await attackFactor(weaponFamily.shotgun)).toBeLessThan(rifle);
});

it("a kill heals the attacker, but doesn't change the health in the player's save", () => {
  const [killer] = own;
  const { playerInfo } = arena.gd.netData;
  const before = playerInfo.hp;
  killer.curRoleDt.hp = killer.maxRoleHp / 2;
  // A hit with an invalid attack value must leave the health as it was, and not turn it into NaN.
  rivals[0].onInjured(hitFrom(killer, NaN));
  expect(rivals[0].curRoleDt.hp).toBe(rivals[0].maxRoleHp);
  rivals[0].onInjured(hitFrom(killer, 1e12, { killAddHp: [[100, 0.1]] }));
  // The killer had half his health and gets a tenth of his maximum for the kill: 0.5 + 0.1 = 0.6.
  expect(killer.curRoleDt.hp).toBeCloseTo(killer.maxRoleHp * 0.6);
  expect(playerInfo.hp).toBe(before);
});

it.each([
  ['blade', 'suckBlood'],
  ['gun', 'lrSuckBlood'],
] as const)("with a %s, heroes don't steal more life when their attack increases", async (weapon, skill) => {
  const { game, gd } = arena;
  const [hero] = own;
  if (weapon === 'blade') gd.mgr_game.switchToMelee();
  const stolen = async (): Promise<number> => {
    const hits: HurtInfo[] = [];
    // Serves as the owner of the listeners, so that one `targetOff` call removes those of both
    // rivals.
    const listener = {};
    for (const { uId } of rivals) gd.mgr_event.on(`onGameAtk${uId}`, (hit) => void hits.push(hit), listener);
    Object.assign(hero.curNeedAllSkillDt, { [skill]: [[100, 0.1]] });
    const found = (): HurtInfo | undefined =>
      hits.find(({ fromID, suckBloodRatio }) => fromID === hero.uId && suckBloodRatio);
    // Nobody can fall while the test waits for a hit, and no team drops below half its health,
    // which would replace the guns with blades.
    for (const one of arena.duelists) one.curRoleDt.hp = 1e12;
    await game.until(found, 'a hit');
    gd.mgr_event.targetOff(listener);
    return found()!.suckBloodRatio!;
  };
  const attack = (): number => hero.curRoleDt.atk1;
  const [ratio, before] = [await stolen(), attack()];
  for (let second = 0; second < 90; second++) gd.mgr_game.doublePvPAtk();
  expect(attack()).toBeGreaterThan(before);
  // The stolen share has to shrink as the attack grows. For example, 0.1 of 1000 and 0.05 of 2000
  // both give 100.
  expect((await stolen()) * attack()).toBeCloseTo(ratio * before);
});

it('a hero who fires a beam takes his blade only when the beam has ended', async () => {
  const { game, gd } = arena;
  const [hero, other] = own;
  Object.assign(hero.curNeedAllSkillDt, { laserBullet: [[100, 1]] });
  await game.until(() => hero.isShowSpecialB, 'a beam');
  gd.mgr_game.switchToMelee();
  // The switch applies to the teammate at once, while the hero with the beam keeps his gun until
  // it ends.
  expect([hero.holdsBlade, other.holdsBlade]).toEqual([false, true]);
  await game.until(() => hero.holdsBlade, 'the blade');
  expect(hero.isShowSpecialB).toBe(false);
});

it("a hero's effects disappear when he falls, and a small toast shows his name", async () => {
  const { game } = arena;
  const [hero] = own;
  hero.spineEffect.attachEffect(effectType.giddy);
  hero.onInjured(hitFrom(rivals[0], 1e12));
  // The hero's node is still valid at this point, so the effect was removed by his fall and not
  // together with the node.
  expect([hero.valid, effectOn(hero.node, effectType.giddy)]).toEqual([true, null]);
  await game.until(() => game.find('ui_tip'), 'the toast');
  expect([game.node('ui_tip/n_inDuel').active, game.node('ui_tip/n_band').active]).toEqual([true, false]);
});

it("healing by a pet in a duel doesn't change the player's save", () => {
  const { gd } = arena;
  const [hurt] = own;
  gd.mgr_game.setBandageSkillList(2, 1);
  hurt.curRoleDt.hp = 1;
  // Compares the whole save as text, so a change in any stored field would be noticed, not just in
  // health.
  const before = JSON.stringify(gd.netData);
  expect(healParty(gd)).toEqual({ ok: true });
  expect(hurt.curRoleDt.hp).toBeGreaterThan(1);
  expect(JSON.stringify(gd.netData)).toBe(before);
});

it("a zombie summoned by a rival fights on his side, and the player's team can attack it", () => {
  const { mgr_game } = arena.gd;
  const [rival] = rivals;
  rival.curAllRoleSkillDt = [{ skillType: 14, sB: 1, sG: 0.5, sO: 0.4 }];
  // Tries for at most 60 steps of 0.1 seconds and stops as soon as a zombie has been summoned.
  for (let i = 0; i < 60 && !mgr_game.pvpEnemycallMonNum; i++) {
    rival.curAtkTimeCount = 0;
    arena.game.step(0.1);
  }
  expect(mgr_game.pvpEnemycallMonNum).toBe(1);
  const [id] = [...mgr_game.allloadMon.keys()].filter((one) => one.startsWith('pvpEnemyCallMon_'));
  expect(own[0].fighterRules.foes.within(5000, own[0].circlePos!)).toContain(id);
  // The zombie must not be listed among the player's friends, although it was summoned by a hero.
  expect([...mgr_game.allloadFriend.keys()]).toEqual(own.map(({ uId }) => uId));
  expect(rival.fighterRules.hitSource).toBe(hurtFromId.pvpEnemy);
});
