/*
 * Drives the clinic screen with taps and compares food, hit points, task progress and tutorial
 * step before and after. `openClinic` builds the starting state and must run first, since it fills
 * the shared `game` that `health` and `choose` read. The last test uses the same setup for another
 * purpose: it changes cards, props and crystals through `gd` and checks each hero's stored maximum
 * against a fresh calculation.
 */
import { describe, expect, it } from 'vitest';
import { toggleCard } from '../../src/center/actions/cards';
import { equipProp } from '../../src/center/actions/props';
import { computeHeroStats, statSourcesOf } from '../../src/center/heroBuild';
import { enums } from '../../src/configs';
import { Sprite } from '../../src/engine';
import { pre_roleHead } from '../../src/views/heroes/cells/pre_roleHead';
import { boot, type TestGame } from '../../headless/harness';

const { responseGuide, task } = enums;
const { addHp, addHp2, autoTreat, getTaskReward } = responseGuide;

let game: TestGame;
/**
 * Opens the clinic. `health` contains the hit points of the player's own hero and of two companions. Their maximum is
 * 200.
 */
const openClinic = async (food: number, health: readonly number[], prepare?: () => void): Promise<void> => {
  // Everything is set before the screen opens, and `prepare` runs last of all, so a test can
  // override the defaults or enter a tutorial step that the opening screen then reacts to.
  game = await boot();
  const { gd } = game;
  gd.doneAllGuide();
  [3, 5].forEach((hero) => gd.addFriend(hero));
  // The position in the list is the hero's uid: 0 is the player's own hero, and 1 and 2 are the
  // companions added one line earlier.
  health.forEach((hp, uid) => Object.assign(gd.heroOf(uid), { hp, maxHp: 200 }));
  gd.netData.food = food;
  // Makes healing the current task, so that a successful treatment raises `taskRecord.num`.
  Object.assign(gd.netData.taskRecord, { type: task.treatRole, state: 1 });
  prepare?.();
  await game.open('layer_clinic');
  game.step(0.1);
};
const health = (): number[] => [0, 1, 2].map((uid) => Math.round(game.gd.heroOf(uid).hp));
/**
 * Finds the head by the uid that its component holds, so the order of the list doesn't matter.
 */
const choose = (uid: number): void =>
  game.tap(
    game.node('n_roleListContent').children.find((head) => head.getComponent(pre_roleHead)?.curRoleUId === uid)!,
  );

describe('the clinic', () => {
  // The columns are the button, food, health before, food left, health after, and whether the task
  // advanced. One unit of food restores 2 points: 30 food lifts 50 to 110, and a missing 150 costs
  // 75 of 90, leaving 15. Healing all needs (150 + 200) / 2 = 175. With 174 nothing is healed at
  // all, whereas a single hero is healed as far as the food goes.
  it.each([
    ['one hero until the food runs out', 'btn_treat', 30, [50, 0, 200], 0, [110, 0, 200], 1],
    ['one hero, and charges only for the missing health', 'btn_treat', 90, [50, 0, 200], 15, [200, 0, 200], 1],
    ['no hero without food', 'btn_treat', 0, [50, 0, 200], 0, [50, 0, 200], 0],
    ['no hero who has full health', 'btn_treat', 90, [200, 0, 200], 90, [200, 0, 200], 0],
    ['all heroes with one tap', 'btn_treatAll', 175, [50, 0, 200], 0, [200, 200, 200], 1],
    ["no hero if there isn't enough food for all", 'btn_treatAll', 174, [50, 0, 200], 174, [50, 0, 200], 0],
  ])('heals %s', async (_, button, food, before, left, after, counted) => {
    await openClinic(food, before);
    const { netData } = game.gd;
    const had = netData.taskRecord.num;
    // Disabled buttons use a flat picture.
    expect(game.node(button).getComponent(Sprite)!.picture.includes('flat')).toBe(!counted);
    game.tap(button);
    expect([netData.food, health(), netData.taskRecord.num - had]).toEqual([left, after, counted]);
  });

  it('shows a player without food where to get some', async () => {
    await openClinic(0, [50, 200, 200]);
    const { netData } = game.gd;
    netData.gem = 100;
    expect(game.node('btn_food').active).toBe(true);
    game.tap('btn_food');
    await game.until(() => game.find('layer_addRes'), 'food for gems');
    game.tap('layer_addRes/btn_get');
    game.step(0.1);
    expect(netData.food).toBe(500);
    expect(game.node('btn_food').active).toBe(false);
  });

  it('revives a companion for one unit of food and returns him to the party', async () => {
    // The dead companion is in the chosen line-up but not yet in the active party. One unit of
    // food gives him 2 points, which is enough to put him back into `followFriends`.
    await openClinic(1, [200, 0, 200], () => (game.gd.netData.loadfollowFriends = [1]));
    const { netData } = game.gd;
    choose(1);
    expect(game.text('lbl_hpNum')).toBe('0/200');
    game.tap('btn_treat');
    expect([netData.friendInfo[1].hp, netData.followFriends]).toEqual([2, [1]]);
  });

  it('saves the setting for automatic healing', async () => {
    await openClinic(0, [200, 200, 200]);
    const { gd } = game;
    // Clears the flag first, so that a true value afterwards can only come from the tap.
    gd.isWaitSave = false;
    game.tap('btn_isAuto');
    expect([gd.netData.isAutoTreatment, gd.isWaitSave]).toEqual([true, true]);
  });

  it("wounds a hero in its tutorial so that the player can heal him, and then points to the task's reward", async () => {
    // Opening the screen in step `addHp` lowers the hero from 200 to 190 and moves the tutorial on
    // to `addHp2`. From there each tap has to advance it by one step, and closing the screen
    // announces the reward once.
    await openClinic(20, [200, 200, 200], () => game.gd.mgr_game.inResponseGuide(addHp));
    const { mgr_game, mgr_event, netData } = game.gd;
    expect([netData.playerInfo.hp, mgr_game.curResponseGuideIndex]).toEqual([190, addHp2]);
    game.tap('btn_treat');
    expect([netData.playerInfo.hp, mgr_game.curResponseGuideIndex]).toEqual([200, autoTreat]);
    game.tap('btn_isAuto');
    expect([netData.isAutoTreatment, mgr_game.curResponseGuideIndex]).toEqual([true, getTaskReward]);
    let told = 0;
    mgr_event.on('onGuideGetTaskReward', () => void told++, {});
    game.tap('btn_close');
    expect([told, game.find('layer_clinic')]).toEqual([1, null]);
  });
});

it('cards, props and crystals immediately change the maximum health of all heroes', async () => {
  await openClinic(0, [200, 200, 200]);
  const { gd } = game;
  const { gameTool, netData, mgr_table } = gd;
  // Compares with a calculation from the hero's current sources, so the test needs no fixed
  // numbers and fails if a change leaves any hero's stored `maxHp` stale.
  const expectMaxHealth = (): void => {
    for (const uid of gameTool.getHeroUids()) {
      expect(gd.heroOf(uid).maxHp).toBe(computeHeroStats(gd, statSourcesOf(gd, uid)).stats.hp);
    }
  };
  // Picks the first table row whose bonus starts with 'hp'. If the table had none, the result
  // would be NaN.
  const withHealth = (rows: Record<string, { selfAdd: readonly unknown[] }>): number =>
    Number(Object.keys(rows).find((id) => rows[id].selfAdd[0] === 'hp'));
  const card = withHealth(mgr_table.getT_cardConfig());
  netData.zombCardBag[card] = { level: 5 } as never;
  toggleCard(gd, card);
  expectMaxHealth();
  const prop = withHealth(mgr_table.getT_propInfoConfig());
  netData.propBag[prop] = { level: 5, star: 1, debris: 0 } as never;
  equipProp(gd, prop);
  expectMaxHealth();
  gd.heroOf(1).crystalBag.level = 25;
  // Writing the crystal level changes the saved data directly, so this call is what has to bring
  // `maxHp` up to date.
  gd.applyCrystalChange(1);
  expectMaxHealth();
});
