/*
 * Tests growing a hero through the real screens: levels, breakthroughs, stars, skills, skins and
 * pets. A typical test writes a state into the saved data, opens a screen, taps a button, and then
 * compares labels with data. The hero screen and its star pop-up must agree with the numbers
 * computed for a fight, so several expected values come from the game's own calculations instead
 * of constants. Where a test edits data behind an open screen, it emits the matching event before
 * it reads the labels again.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { computeHeroStats, statSourcesOf } from '../../src/center/heroBuild';
import { enums, type TopValueType } from '../../src/configs';
import { Sprite } from '../../src/engine';
import { pre_roleHead } from '../../src/views/heroes/cells/pre_roleHead';
import { ui_role } from '../../src/views/heroes/ui_role';
import { boot, type TestGame } from '../../headless/harness';

const { task, tipStr, topValueType: item, uiWindowType } = enums;

let game: TestGame;
beforeEach(async () => {
  game = await boot({ prepare: (gd) => gd.mgr_game.setCurUiWindow(uiWindowType.role) });
});
/**
 * Finds the list cell by hero uid, not by position, because the list is sorted. The non-null
 * assertion holds just for heroes whose cell exists, and cells aren't created for heroes outside
 * the visible part.
 */
const headOf = (uid: number): pre_roleHead =>
  game
    .node('n_roleListContent')
    .children.map((node) => node.getComponent(pre_roleHead)!)
    .find(({ curRoleUId }) => curRoleUId === uid)!;

describe('the hero screen', () => {
  it.each<{ level: number; breakNum: number; text: string; cost: Partial<Record<TopValueType, number>> }>([
    { level: 9, breakNum: 1, text: '升级', cost: { [item.gold]: 5400 } },
    { level: 20, breakNum: 3, text: '突破', cost: { [item.gold]: 60_000 } },
    { level: 50, breakNum: 10, text: '升级', cost: { [item.gold]: 500_000, [item.breakUpLevelItem]: 100 } },
    { level: 55, breakNum: 10, text: '突破', cost: { [item.breakItem]: 600 } },
  ])('charges the price that it shows: $text at level $level', async ({ level, breakNum, text, cost }) => {
    const { gd } = game;
    const { netData } = gd;
    const hero = netData.playerInfo;
    Object.assign(hero, { level, breakNum });
    // Plants a task that counts hero upgrades, so that the end of the test can see whether the tap
    // was recorded.
    netData.taskRecord = { id: 1, state: 1, type: task.upRoleLevel, num: 0 };
    await game.open('ui_role');
    expect(game.text('btn_upLevel')).toBe(text);
    game.tap('btn_upLevel');
    await game.waitForText(tipStr.costNotEnough);
    expect(hero).toMatchObject({ level, breakNum });
    // Object keys are strings, hence the conversion back to numbers. Integer keys come out in
    // ascending order, which is also the order of the cost slots: with two prices, `n_cost1` must
    // show the last entry.
    const prices = Object.entries(cost).map(([type, amount]) => [Number(type) as TopValueType, amount] as const);
    // Tapping a missing resource shows where to get it.
    game.tap(`n_cost${prices.length - 1}`);
    expect(game.text('lab_desc')).toBe(gd.mgr_table.getT_itemConfig()[prices.at(-1)![0]].intro);
    game.tap('pre_rewardShow/btn_close');
    // Gives exactly the price. The balances must therefore be 0 after the purchase, which would
    // expose both an overcharge and an undercharge.
    for (const [type, amount] of prices) gd.addTopValue(amount, type);
    gd.emit('onUpdateRoleUpStar');
    const isBreakthrough = text === '突破';
    expect(game.node('btn_upLevel/img_hongdian').active).toBe(true);
    game.tap('btn_upLevel');
    expect(hero).toMatchObject(isBreakthrough ? { level, breakNum: breakNum + 1 } : { level: level + 1, breakNum });
    expect(prices.map(([type]) => gd.getTopValueNumByType(type))).toEqual(prices.map(() => 0));
    expect(netData.taskRecord.num).toBe(1);
    // The task planted above counts breakthroughs too, but the daily task counts level-ups alone.
    expect(netData.dayTaskLoad[enums.dayTaskType.upRole].targetNum).toBe(isBreakthrough ? 0 : 1);
  });

  it('includes only active skills in the stats, and shows the requirements of the others', async () => {
    const { gd } = game;
    // This hero has two skills: one grows with the days survived, and the other increases attack once the hero has the
    // highest quality.
    const uid = gd.addFriend(20, 5);
    gd.netData.surviveDay = 400;
    gd.netData.friendInfo[uid].curQuality = 2;
    await game.open('ui_role');
    game.tap(headOf(uid).node);
    // The label has the form ": 123", so the first two characters are dropped before parsing.
    const read = (): number => Number(game.text('lbl_cur1').slice(2));
    const before = read();
    const { atk1, skillList } = gd.gameTool.getHeroStats(gd.heroOf(uid));
    // The skill string holds numbers joined by underscores. The first part is skipped, and the
    // other three set how the bonus grows with days.
    const [, days, step, most] = gd.mgr_table.getT_roleSkillConfig()[skillList[0]].skillStr[0].split('_').map(Number);
    // The bonus is a percentage and the result is rounded up: a base of 101 with a bonus of 25
    // gives 126.25, shown as 127.
    expect(before).toBe(Math.ceil(atk1 * (1 + gd.gameTool.getBuffNumByDay(days, step, most) / 100)));
    expect([game.text('lbl_skill1Limit'), game.text('lbl_skill2Limit')]).toEqual(['', '(SSR解锁)']);
    gd.netData.friendInfo[uid].curQuality = 3;
    gd.emit('onUpdateRoleUpStar');
    expect(game.text('lbl_skill2Limit')).toBe('');
    // The higher quality also raises the base attack, so a plain comparison with `before` would
    // prove nothing. Scaling removes that part: if 120 was shown and the base went from 100 to
    // 150, the base alone explains 180, and the second skill must push the value above that.
    expect(read()).toBeGreaterThan(Math.ceil((before * gd.gameTool.getHeroStats(gd.heroOf(uid)).atk1) / atk1));
  });

  it('shows the stats that the hero has in a fight, and so does the star pop-up', async () => {
    const { gd } = game;
    gd.netData.surviveDay = 130;
    // The skill of the first hero grows with the days survived. The skill of the second one increases the attack of
    // companions.
    for (const id of [20, 15]) {
      const uid = gd.addFriend(id, 40);
      gd.netData.friendInfo[uid].curQuality = 3;
      await game.open('ui_role');
      game.tap(headOf(uid).node);
      // The pop-up has labels with the same names, so the path names the layer. The screen numbers
      // these labels from 1, the pop-up from 0.
      const panel = [1, 2].map((i) => game.text(`ui_role/lbl_cur${i}`));
      const { stats } = computeHeroStats(gd, statSourcesOf(gd, uid));
      expect(panel).toEqual([stats.atk1, stats.atk2].map((value) => `: ${Math.ceil(value)}`));
      game.tap('ui_role/btn_upStar');
      await game.until(() => game.find('layer_roleUpStar'));
      game.step(0.1);
      expect([0, 1].map((i) => game.text(`layer_roleUpStar/lbl_cur${i}`))).toEqual(panel);
      game.tap('layer_roleUpStar/btn_close');
      // The screen must be closed here, because the next round adds another hero and opens it
      // again.
      game.view('ui_role', ui_role).closeSelf();
    }
  });

  it("lists the player's own hero first, then favourites", async () => {
    const { gd } = game;
    const uids = [2, 3, 4].map((hero) => gd.addFriend(hero));
    gd.netData.friendInfo[uids[0]].level = 5;
    gd.netData.concernRole = [uids[2]];
    await game.open('ui_role');
    const x = (uid: number): number => headOf(uid).node.x;
    // Uid 0 is the player's own hero. After the favourite comes the hero at level 5, ahead of the
    // one who was left at his initial level.
    const order = [0, uids[2], uids[0], uids[1]].map(x);
    expect(order).toEqual([...order].sort((a, b) => a - b));
  });

  it('creates cells only for visible heroes', async () => {
    // Cycles through hero ids 2 to 20, so the 300 companions include many duplicates, each with an
    // own uid.
    for (let i = 0; i < 300; i++) game.gd.addFriend(2 + (i % 19));
    await game.open('ui_role');
    expect(game.node('n_roleListContent').children.length).toBeLessThan(40);
  });
});

// With qualities 1 and 2, the star after the fifth becomes the first star of the next quality.
// Quality 3 has no successor, so its stars continue up to ten.
it.each([
  // Each row: quality, stars, price of the next star in shards, and quality and stars after buying it.
  [1, 5, 30, 2, 1],
  [2, 5, 60, 3, 1],
  [3, 6, 100, 3, 7],
  [3, 9, 200, 3, 10],
])(
  'a hero with quality %i and %i stars gets the next star for %i shards',
  async (curQuality, star, cost, nextQuality, nextStar) => {
    const { gd } = game;
    const uid = gd.addFriend(8);
    const hero = gd.netData.friendInfo[uid];
    Object.assign(hero, { curQuality, star });
    // One shard short, so the first tap must be refused. The single shard added later makes the
    // price exact.
    gd.addRoleSuiPianBag(8, cost - 1);
    let heard = 0;
    gd.mgr_event.on('onUpdateRoleUpStar', () => heard++, hero);
    gd.open('layer_roleUpStar', uid);
    await game.until(() => game.find('layer_roleUpStar'));
    game.step(0.1);
    expect(game.text('lbl_star1')).toBe(`${nextStar}星`);
    const shown = game.node('n_head1/n_starList').children.filter(({ active }) => active);
    // Stars above five are drawn as red ones that start again from one: 7 stars show as 2 red,
    // while 1 star shows as 1 gold.
    expect(shown).toHaveLength(nextStar > 5 ? nextStar - 5 : nextStar);
    expect(shown[0].getComponent(Sprite)!.picture).toContain(nextStar > 5 ? 'star_red' : 'star_gold');
    game.tap('layer_roleUpStar/btn_upStar');
    await game.waitForText(tipStr.spNotEnough);
    gd.addRoleSuiPianBag(8, 1);
    game.tap('layer_roleUpStar/btn_upStar');
    // The shard entry is removed when it is used up, so the bag holds undefined, not 0.
    expect([hero.curQuality, hero.star, gd.netData.roleSuiPianBag[8]]).toEqual([nextQuality, nextStar, undefined]);
    // The pop-up closes automatically after the last star.
    if (nextStar < 10) game.tap('layer_roleUpStar/btn_close');
    // The event fires once, for the purchase, and not for the refused tap.
    expect([heard, game.find('layer_roleUpStar')]).toEqual([1, null]);
  },
);

describe('skins and pets', () => {
  it('a skin can be worn if the player owns it, and otherwise says where to get it', async () => {
    const { gd } = game;
    const hero = gd.netData.playerInfo;
    const rows = Object.entries(gd.mgr_table.getT_roleSkinConfig()).filter(([, { roleId }]) => roleId === hero.id);
    const [own, other] = rows.map(([id]) => Number(id));
    gd.addRoleSkin(own);
    gd.open('layer_roleSkinChoose', 0);
    const cells = await game.until(() => game.find('n_rListContent')?.children);
    game.step(0.1);
    // The extra cell comes first and stands for wearing no skin, so the skin in row i sits in cell
    // i + 1.
    expect(cells).toHaveLength(rows.length + 1);
    game.tap(cells[1 + rows.findIndex(([id]) => Number(id) === other)]);
    expect([game.text('btn_chooseSkin'), game.text('lbl_getTip')]).toEqual(['未拥有', rows[1][1].from]);
    game.tap('btn_chooseSkin');
    // Tapping the button for a skin that isn't owned must leave the hero without a skin, which is
    // stored as 0.
    expect(hero.curUseSkin).toBe(0);
    game.tap(cells[1]);
    game.tap('btn_chooseSkin');
    expect([hero.curUseSkin, game.text('btn_chooseSkin')]).toEqual([own, '使用中']);
  });

  it('pets can join and leave the party, and the robot becomes available as soon as it is bought', async () => {
    const { gd } = game;
    const dog = gd.addPet(3);
    await game.open('layer_petChoose');
    const cells = game.node('n_rListContent').children;
    const state = (i: number): string => game.texts(cells[i])[0];
    // Cells follow the pet ids: pet 1, the robot, is in cell 0 and pet 3, the dog, is in cell 2.
    expect([game.node('btn_buy').live, state(0), state(2)]).toEqual([true, '未拥有', '未上阵']);
    game.tap(cells[2]);
    game.tap('btn_choosePet');
    expect([gd.netData.followPets, state(2)]).toEqual([[dog], '上阵中']);
    game.tap('btn_choosePet');
    expect(gd.netData.followPets).toEqual([]);
    // Stands in for the end of a purchase. The open pop-up has to refresh the robot's cell from
    // this event, without being reopened.
    gd.emit('onBuyPetReward', gd.addPet(1));
    expect([state(0), state(2), game.text('btn_choosePet')]).toEqual(['未上阵', '未上阵', '上阵']);
  });
});
