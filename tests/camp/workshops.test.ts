/*
 * Tests what workshops produce, from payment over time to the formula behind it. The first test
 * relaunches the game on one shared storage and separates the phone's clock from the server's, so
 * that pay can be checked against real time. The others assign workers, levels and ornaments and
 * read the result from `workBuff`, the hourly output stored with the building, or from the texts
 * of the workshop's screen.
 */
import { describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { Node } from '../../src/engine';
import { IdleIncome } from '../../src/views/hud/day/idleIncome';
import { boot, type TestGame } from '../../headless/harness';

const HOUR = 3_600_000;
const FOOD = 'campBuild_3';
const { material } = enums.topValueType;

let game: TestGame;

describe('working hours', () => {
  it("are paid only once, even if the phone's clock is wrong", async () => {
    /** Milliseconds by which the phone's clock is ahead of the server's. */
    let ahead = 0;
    const storage = new Map<string, string>();
    const launch = async (): Promise<void> => {
      // Carries the simulated clock over to the next launch. On the first launch there is no game
      // yet, so the harness keeps its own default.
      const now = game?.now;
      game = await boot({
        ...(now && { now }),
        storage,
        // Answers just the time request and fails all others. Subtracting `ahead` gives the
        // server's time, whatever the phone shows.
        fetch: async (url) => {
          if (!url.endsWith('/api/getServerTime')) throw new Error('offline');
          return Response.json({ code: 0, data: game.now - ahead });
        },
        prepare: (gd) => gd.doneAllGuide(),
      });
      const hud = new Node('hud');
      hud.addComponent(IdleIncome);
      game.node('Canvas').addChild(hud);
      await game.wait(2);
    };
    // Shifts the phone's clock and `ahead` by the same amount, so the server's time stands still.
    // `pass` moves only `game.now`, which lets real time go by for both.
    const turnClock = (hours: number): void => {
      ahead += hours * HOUR;
      game.now += hours * HOUR;
    };
    const pass = async (hours: number): Promise<void> => {
      game.now += hours * HOUR;
      await game.wait(2);
    };
    const made = (): number => game.gd.netData.food - start;

    await launch();
    const start = game.gd.netData.food;
    game.gd.addCampBuild(FOOD, 1, 100, 3, 10);
    await game.wait(2);
    // The shifts add up to zero, but each one is observed on its own. Neither the jump forwards
    // nor the return may pay anything.
    for (const hours of [30, -60, 30]) {
      turnClock(hours);
      await game.wait(2);
    }
    expect(made()).toBe(0);
    await pass(1.5);
    expect(made()).toBe(10);
    // The half hour left over from the 1.5 hours survives the clock change: with one more hour,
    // 2.5 hours have passed and the second 10 is paid.
    turnClock(-5);
    await pass(1);
    expect(made()).toBe(20);

    // The player closes the game, changes the clock and reopens the game at once. Later, he stays away for longer than
    // the workshop can work on its own.
    turnClock(50);
    game.gd.writeLocalSave();
    await launch();
    expect(made()).toBe(20);
    game.gd.writeLocalSave();
    // Nine real hours pass while the game is closed, but a level 1 workshop is paid for only 4 of
    // them, giving 20 + 40 = 60. The relaunch after that must not pay them again.
    game.now += 9 * HOUR;
    await launch();
    expect(made()).toBe(20 + 4 * 10);
    game.gd.writeLocalSave();
    await launch();
    expect(made()).toBe(60);
  });
});

describe('a workshop', () => {
  it('lets the player assign a worker and buy the next level, and shows how the output changes', async () => {
    game = await boot({
      prepare(gd) {
        gd.doneAllGuide();
        [3, 5].forEach((hero) => gd.addFriend(hero));
        gd.addCampBuild(FOOD, 1, 100, 3, gd.gameTool.getWorkshopRow(3).work[0]);
      },
    });
    const { gd } = game;
    const { work, cost, leaveTime } = gd.gameTool.getWorkshopRow(3);
    gd.open('layer_workBuild', FOOD);
    await game.until(() => game.find('layer_workBuild'));
    game.step(0.1);
    expect([game.text('lbl_title'), game.text('n_now_num'), game.text('n_up_num')]).toEqual([
      '食品工坊',
      `${work[0]} / 小时`,
      `${work[1]} / 小时`,
    ]);
    game.tap('btn_choose');
    await game.until(() => game.find('layer_roleChoose'));
    game.step(0.1);
    game.tap(game.node('n_roleListContent').children[0]);
    game.step(0.1);
    // Reads the worker back from the building, because the test taps the first head in the list
    // without knowing whose it is.
    const worker = gd.workerOf(FOOD);
    const output = gd.gameTool.getWorkOutput(3, 1, worker);
    expect([output > work[0], gd.netData.campBuilds[FOOD].workBuff, game.text('n_now_num')]).toEqual([
      true,
      output,
      `${output} / 小时`,
    ]);

    // One unit short of the price, so the first tap must change nothing. Adding that unit makes
    // the balance exact, and the upgrade leaves 0.
    gd.netData.material = cost[0] - 1;
    game.tap('btn_upLevel');
    expect(gd.netData.campBuilds[FOOD].level).toBe(1);
    gd.addTopValue(1, material);
    game.tap('btn_upLevel');
    expect([gd.netData.campBuilds[FOOD].level, gd.netData.material]).toEqual([2, 0]);
    expect(gd.netData.campBuilds[FOOD].workBuff).toBe(gd.gameTool.getWorkOutput(3, 2, worker));
    game.tap('btn_down');
    expect([gd.workerOf(FOOD), game.text('n_now_num')]).toEqual([0, `${work[1]} / 小时`]);

    // Jumps straight to the last level, then recalculates the output and tells the open screen to
    // refresh, since the level was not changed through its button.
    gd.updateCampBuild(FOOD, work.length, 100);
    gd.setCurBuildWorkBuff(FOOD);
    gd.mgr_event.emit('onResetRoleBuildWork', FOOD);
    const longest = leaveTime.at(-1)!.split('_')[1];
    expect([game.text('btn_upLevel'), game.text('n_leave_num'), game.find('n_next')!.live]).toEqual([
      '已满级',
      `${longest} 小时`,
      false,
    ]);
  });

  // The columns are the worker's strength, his skill bonus, the level's base output and the
  // result. On a base of 20, strength alone adds 3 and the skill alone adds 2, but both together
  // add 6, so the two bonuses aren't simply summed.
  it.each([
    ['no worker', 0, 0, 10, 10],
    ['a worker', 50, 0, 20, 23],
    ['a worker with a matching skill', 50, 10, 20, 26],
    ['a worker with a matching skill but no strength', 0, 10, 20, 22],
  ])('calculates the output with %s', async (_, strength, skill, base, output) => {
    game = await boot({ prepare: (gd) => void gd.addFriend(3) });
    const { gameTool, netData } = game.gd;
    const hero = gameTool.getHeroStats(netData.friendInfo[1]);
    // Replaces the lookups on this game's tool object so that the result depends on the numbers in
    // the table above. Level 2 reads the second entry of `work`.
    Object.assign(gameTool, {
      getWorkshopRow: () => ({ work: [10, base] }),
      getRoleInfoByLevelAndStar: () => ({ ...hero, work: strength }),
      getWorkBuffBySkill: () => skill,
    });
    expect(gameTool.getWorkOutput(3, 2, strength || skill ? 1 : 0)).toBe(output);
  });

  it('produces more with a worker who has a matching ornament', async () => {
    game = await boot({ prepare: (gd) => void gd.addFriend(3) });
    const { gd } = game;
    gd.addCampBuild(FOOD, 1, 100, 3, 0);
    gd.setFriendWork(1, FOOD);
    const output = (): number => gd.netData.campBuilds[FOOD].workBuff;
    const plain = output();
    gd.netData.ornamentsBag[1] = { id: 1, type: 18, level: 1 };
    gd.useOrnaments(1, 1);
    // No recalculation is requested here: putting the ornament on, upgrading it and taking it off
    // (ornament 0) must each update the stored output by themselves.
    const helped = output();
    gd.upLevelEquip(enums.equipType.ornament, 1, 50);
    expect([helped > plain, output() > helped]).toEqual([true, true]);
    gd.useOrnaments(0, 1);
    expect(output()).toBe(plain);
  });
});
