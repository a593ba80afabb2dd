/*
 * Plays days and nights in a headless game and checks what the player sees, owns and has saved. A
 * test boots into the camp with `startDay`, usually leaves with `startSortie`, forces a result
 * with `showResult`, and goes back with `returnHome`. The second group covers the step from one
 * day to the next: the night attack, the rolling day counter and the news of the morning. Screens
 * appear over game time, so the tests wait for a node with `until` before they look at it. Where
 * closing the game matters, two boots share one `storage`.
 */
import { describe, expect, it, vi } from 'vitest';
import { ZOMBIE_DIED } from '../../src/center/gameMgr/day';
import { loadSave } from '../../src/center/record/store';
import { enums } from '../../src/configs';
import { game as scene } from '../../src/scenes/game';
import { digitColumns } from '../../src/views/hud/day/ui_dayRun';
import { pre_response } from '../../src/views/world/pre_response';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';
import { showResult, startSortie, returnHome } from './sortie';

const { commonType, topValueType, uiWindowType } = enums;

/** Starts the game in the camp on the morning of the given day, after the tutorial. */
async function startDay(day: number, options: GameOptions = {}): Promise<TestGame> {
  const game = await boot({
    scene,
    ...options,
    // Stands after `...options`, so it replaces the caller's `prepare` and then calls it last.
    // That lets a test override the defaults set here, such as the oil.
    prepare: (gd) => {
      gd.doneAllGuide();
      gd.netData.surviveDay = day;
      gd.netData.oil = 30;
      options.prepare?.(gd);
    },
  });
  // The top bar alone isn't enough: the game must also have left its pause before a test acts.
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  game.step(0.3);
  return game;
}

describe('a day in the streets', () => {
  it('when won, pays its reward once and starts the next day', async () => {
    const game = await startDay(3);
    const { gd } = game;
    await startSortie(game);
    // Saving is off while the player is out. The checks below expect it to be on again as soon as
    // the result is shown.
    expect(gd.isSaveCache).toBe(false);
    // The same two keys are entered as the boss's reward and as loot. The player must end up with
    // 2 more, not 4.
    gd.mgr_game.bossRewardItemList = { [topValueType.goldKey]: 2 };
    gd.mgr_game.setGoOutItemNum_hard([{ cType: commonType.item, cId: topValueType.goldKey, cNum: 2 }]);
    // A shallow copy is enough, because only plain numbers are compared with it.
    const before = { ...gd.netData };
    const shown = await showResult(game, 1);
    expect(shown).toEqual(expect.arrayContaining(['平安归来', '过关奖励', '关卡获得', 'x2']));
    const panel = game.node('layer_dayEnd/n_panel');
    const lines = ['n_rewardList', 'n_rewardList2'].map((name) => game.node(`layer_dayEnd/${name}`));
    for (const { width } of lines) expect(width).toBeLessThan(panel.width);
    const { dayReward } = gd.mgr_table.getT_mapLoadConfig()[3];
    // The rewards may be spread over both lines, so their icons are counted together.
    expect(lines.flatMap(({ children }) => children)).toHaveLength(dayReward.length);
    for (const text of dayReward) {
      const [type, count] = text.split('_').map(Number);
      // Finds the name that belongs to the number in `topValueType`; `netData` uses the same name
      // for its field. The cast to 'gold' only gives the compiler a key that exists in both.
      const field = Object.keys(topValueType).find((name) => topValueType[name as 'gold'] === type) as 'gold';
      expect(gd.netData[field] - before[field], text).toBe(count);
    }
    expect(gd.netData.goldKey - before.goldKey).toBe(2);
    expect([gd.netData.surviveDay, gd.isSaveCache]).toEqual([4, true]);

    // Taken after the payment, so the check after the return home notices if the reward is paid a
    // second time.
    const after = gd.netData.gold;
    await returnHome(game);
    expect([gd.netData.surviveDay, gd.isSaveCache, gd.netData.gold]).toEqual([4, true, after]);
    // The roll has to be seen first. Waiting only for its absence would succeed at once, before it
    // has even started.
    await game.until(() => game.find('ui_dayRun'), 'day roll');
    await game.until(() => !game.find('ui_dayRun'), 'new morning');
    expect(gd.mgr_game.curUiWindow).toBe(uiWindowType.camp);

    // The player can start the next day.
    await startSortie(game);
    expect(game.errors).toEqual([]);
  });

  it("when lost, leaves the player the loot but not the boss's drops, and has to be repeated", async () => {
    const game = await startDay(3);
    const { gd } = game;
    await startSortie(game);
    const { mgr_game } = gd;
    mgr_game.bossRewardItemList = { [topValueType.goldKey]: 2 };
    const found = { cType: commonType.item, cId: topValueType.food, cNum: 7 };
    // The amounts differ so that the labels can be told apart: 'x7' is the food, which is kept,
    // and 'x2' would be the boss's keys.
    mgr_game.setGoOutItemNum_hard([found, { ...found, cId: topValueType.goldKey, cNum: 2 }]);
    const { goldKey, gold } = gd.netData;
    const shown = await showResult(game, 2);
    expect(shown).toEqual(expect.arrayContaining(['探索失败', '关卡获得', 'x7']));
    expect(shown).not.toContain('x2');
    expect(shown).not.toContain('过关奖励');
    await returnHome(game);
    expect([gd.netData.surviveDay, gd.isSaveCache, gd.netData.goldKey, gd.netData.gold]).toEqual([
      3,
      true,
      goldKey,
      gold,
    ]);
    // Both lists must be empty, or the loot of the lost attempt would still be there when the day
    // is repeated.
    expect([mgr_game.goOutItemList_hard, mgr_game.bossRewardItemList]).toEqual([{}, {}]);
  });

  it('when lost, suggests what the player left unused: first crates, then healing, then gear', async () => {
    const game = await startDay(3, {
      prepare: (gd) => {
        // Provides a reason for each hint: keys for three crates, food for healing, and worn
        // armour with gold and material for the gear.
        gd.useArmor(gd.addArmor(1));
        Object.assign(gd.netData, { blueKey: 3, food: 50, gold: 5000, material: 50 });
      },
    });
    const { gd } = game;
    await startSortie(game);
    // The wound is set only after the sortie has started, and makes healing useful.
    gd.netData.playerInfo.hp = 1;
    const shown = await showResult(game, 2);
    expect(shown).toEqual(expect.arrayContaining(['开箱 x3', '治疗', '强化装备']));
    // `arrayContaining` above ignores the order. The first button leading to the crates shows that
    // they come first.
    game.tap('layer_dayEnd/btn_help0');
    await game.until(() => game.find('ui_weaponWorkshop'), 'crates');
    // The link to the screen must be used up once it has opened, and the day still has to be
    // repeated.
    expect([gd.netData.surviveDay, gd.isSaveCache, gd.mgr_game.linkToOpenAtHome]).toEqual([3, true, null]);
    expect(game.errors).toEqual([]);
  });

  it('when lost without bandages, suggests the shop, which sells them', async () => {
    const game = await startDay(3, { prepare: ({ netData }) => void (netData.bandage = 0) });
    await startSortie(game);
    expect(await showResult(game, 2)).toContain('补绷带');
    game.tap('layer_dayEnd/btn_help0');
    await game.until(() => game.find('ui_shop'), 'shop');
  });

  it('when lost, suggests a stronger companion from the camp, or levelling him up first', async () => {
    const legend = { id: 9, name: '沈墨' };
    for (const [level, text, screen] of [
      [5, `带上${legend.name}`, 'layer_roleFollow'],
      [1, `培养${legend.name}`, 'ui_role'],
    ] as const) {
      const game = await startDay(3, {
        prepare: (gd) => {
          // Three companions on level 5 already follow the player, while the fourth is only in the
          // camp. His level decides the hint: on level 5 he should come along, on level 1 he
          // should be trained first.
          for (const plain of [2, 3, 4]) gd.addFollowFriend(gd.addFriend(plain, 5));
          gd.addFriend(legend.id, level);
          gd.netData.gold = 5000;
        },
      });
      await startSortie(game);
      expect(await showResult(game, 2)).toContain(text);
      // Looks for the button by its text, so the test doesn't depend on the position of the hint.
      game.tap(game.node('layer_dayEnd/n_hints').children.find((button) => game.texts(button).includes(text))!);
      await game.until(() => game.find(screen), screen);
      expect(game.errors).toEqual([]);
    }
  });

  it('when won before a night attack, continues at night, and is saved in the morning', async () => {
    const game = await startDay(2);
    const { gd } = game;
    await startSortie(game);
    await showResult(game, 1);
    await returnHome(game);
    // The half stands for the night: 2.5 is the night after day 2. Saving stays off until that
    // night is over.
    expect([gd.netData.surviveDay, gd.isSaveCache, gd.mgr_game.curUiWindow]).toEqual([
      2.5,
      false,
      uiWindowType.campMonWave,
    ]);
    // The pattern rejects 0, so at least one zombie must be left to fight.
    expect(game.text('lbl_monNum')).toMatch(/^剩[1-9]\d*只$/);
    gd.mgr_game.isCampMonWaveEnd(2);
    await game.until(() => game.find('layer_dayEnd'), 'lost night');
    game.step(0.3);
    expect(game.texts(game.node('layer_dayEnd'))).toContain('营地失守');
    await returnHome(game);
    // Unlike a lost day, a lost night isn't repeated: the game goes on with day 3.
    expect([gd.netData.surviveDay, gd.isSaveCache, gd.mgr_game.curUiWindow]).toEqual([3, true, uiWindowType.camp]);
    expect(game.node('n_showMonNum').opacity).toBe(0);
    await game.until(() => game.find('ui_dayRun'), 'day roll');
    expect(game.errors).toEqual([]);
  });

  it.each([
    ['before a quiet evening', 3, 4],
    ['before a night with zombies', 2, 2.5],
  ])('%s counts as won as soon as its result is shown', async (_, day, next) => {
    const storage = new Map<string, string>();
    const game = await startDay(day, { storage });
    const { gd } = game;
    await startSortie(game);
    game.step(3);
    // Without a save, the day counts as 1, which is also below `next`. Before the result, the
    // stored progress mustn't include the victory.
    expect(loadSave(gd.cacheName)?.netData.surviveDay ?? 1).toBeLessThan(next);
    await showResult(game, 1);
    const { gold } = gd.netData;
    const stored = (): unknown[] => {
      const { netData } = loadSave(gd.cacheName)!;
      return [netData.surviveDay, netData.gold];
    };
    // Read from the storage instead of the running game, and before the return home, so the result
    // screen itself must have saved.
    expect(stored()).toEqual([next, gold]);

    await returnHome(game);
    game.step(3);
    expect(stored()).toEqual([next, gold]);
    // If the player closes the game during the night, the night counts as lost, and nothing is paid twice.
    const later = await boot({ scene, storage });
    await later.until(() => later.find('ui_gameTop') && !later.gd.mgr_game.isPause, 'camp');
    // Both cases continue on the next morning. A save from the night, at 2.5, becomes day 3, and
    // the gold stays as it was stored.
    expect([later.gd.netData.surviveDay, later.gd.netData.gold]).toEqual([day + 1, gold]);
  });

  it.each([
    ['day', 3, 2, 3],
    ['night', 2, 3, 3],
  ] as const)(
    'after a lost %s, the player keeps the loot even if he closes the game on the result screen',
    async (_, day, result, next) => {
      const storage = new Map<string, string>();
      const game = await startDay(day, { storage });
      const { gd } = game;
      await startSortie(game);
      // A night can only be lost after its day was won, so this case first plays through the
      // victory and the return to the camp.
      if (result === 3) {
        await showResult(game, 1);
        await returnHome(game);
      }
      gd.addTopValue(9614, topValueType.gold);
      // Noted before the result appears. The second boot must find exactly this amount, although
      // the first game never left the result screen.
      const { gold } = gd.netData;
      if (result === 3) gd.mgr_game.isCampMonWaveEnd(2);
      else gd.open('layer_dayEnd', result);
      await game.until(() => game.find('layer_dayEnd'), 'result');
      game.step(0.3);
      const later = await boot({ scene, storage });
      await later.until(() => later.find('ui_gameTop') && !later.gd.mgr_game.isPause, 'camp');
      expect([later.gd.netData.surviveDay, later.gd.netData.gold]).toEqual([next, gold]);
    },
  );

  it('records which offers to show the next morning', async () => {
    const game = await startDay(14);
    const { gd } = game;
    // The limits lie around the day that is won: 14 is reached, 15 isn't yet, and 99 is far away.
    // With the new day 15 in place of 14, the second offer would be due too.
    Object.assign(gd.ad.disanfang.headInfo, { openShouDay: 14, showThreeDayGift: 15, opencharacterday: 99 });
    await showResult(game, 1);
    // The fund's flag is also set, but its screen opens automatically only if `isDebug` is set.
    const { isShowFirstGiftUi, isShowThreeDayGiftUi, isShowSelfChooseGiftUi, isShowGrowthFundUi } = gd.mgr_game;
    expect([isShowFirstGiftUi, isShowThreeDayGiftUi, isShowSelfChooseGiftUi, isShowGrowthFundUi]).toEqual([
      true,
      false,
      false,
      true,
    ]);
  });
});

describe('the change of day', () => {
  it.each([
    [7, ['7>8']],
    [12, ['1>1', '2>3']],
    [19, ['1>2', '9>0']],
    [9, ['>1', '9>0']],
    [99, ['>1', '9>0', '9>0']],
  ])('advances the day counter from %i', (day, columns) => {
    // Each column shows the old and the new digit. From 19 to 20, they are '1>2' and '9>0'; from 9
    // to 10, the new column in front has no old digit.
    expect(digitColumns(day).map(({ old, next }) => `${old}>${next}`)).toEqual(columns);
  });

  it('announces unlocks, and after the first day shows where to heal', async () => {
    const game = await startDay(2);
    const { gd } = game;
    gd.mgr_game.setPassDayTipStr('食品厂已经解锁了!');
    // The empty replacement keeps offers from covering the screen, and still records when they
    // would have opened.
    const openOffers = vi.spyOn(gd.mgr_game, 'isShowFirstGift').mockImplementation(() => {});
    gd.open('ui_dayRun', 1);
    await game.until(() => game.find('ui_dayRun'), 'day roll');
    // After 2.5 seconds, the news must be readable and no offer may have opened. The further 0.6
    // seconds below reach the end of the roll, which clears the news, sets the hint about healing
    // and opens the offers once.
    game.step(2.5);
    expect(game.texts()).toContain('食品厂已经解锁了!');
    expect(openOffers).not.toHaveBeenCalled();
    game.step(0.6);
    expect([gd.mgr_game.passDayTipStr, gd.mgr_game.curResponseGuideIndex]).toEqual(['', enums.responseGuide.addHp]);
    expect(openOffers).toHaveBeenCalledOnce();
  });

  it.each([
    [14, '每日挑战已经解锁了!'],
    [15, undefined],
    [49, '灾变区、Boss试炼已经解锁了!'],
  ])('announces the modes that unlock after day %i: %s', async (day, news) => {
    const game = await startDay(day + 1);
    // Clears other news first, so that a text about unlocking can only come from the modes.
    game.gd.mgr_game.setPassDayTipStr('');
    game.gd.open('ui_dayRun', day);
    await game.until(() => game.find('ui_dayRun'), 'day roll');
    game.step(2.5);
    // `find` gives undefined if nothing is announced, which is what day 15 expects.
    expect(game.texts().find((text) => text.includes('解锁了'))).toBe(news);
  });

  it.each([
    [2, 1, '伙伴们守着屋子，院子靠你了！'],
    [2, 0, undefined],
    [5, 1, '边退边打，别被围住！'],
    [8, 0, '边退边打，别被围住！'],
  ])('a night attack on day %i with %i companions starts with this hint: %s', async (day, companions, said) => {
    const game = await startDay(day);
    const { gd } = game;
    if (companions) gd.addFriend(2);
    // Skips the first hero in the list and takes as many as the case asks for. With 0 companions,
    // the list is empty.
    gd.netData.followFriends = gd.gameTool.getHeroUids().slice(1, 1 + companions);
    // On day 8, this hint is already marked as done, yet it is expected to appear again.
    if (day === 8) gd.doneResponseGuide(enums.responseGuide.backOff);
    gd.mgr_game.toNight();
    // The map is requested only once the loading screen is open. The other tests that start a
    // night directly use the same sequence.
    gd.open('layer_crossStage', 2).onOpen(() => gd.emit('onInitShowMap', { targeMapId: 0, fromId: 1 }));
    await game.until(() => gd.mgr_game.isNightWave && !game.find('layer_crossStage'), 'night');
    await game.wait(0.5);
    expect(game.find('ui_guide') ? game.text('ui_guide/lbl_talk') : undefined).toBe(said);
    // If the hint stayed active, the player couldn't move the view of the camp.
    expect(gd.mgr_game.curResponseGuideIndex).toBeNull();
  });

  it('begins shortly after the last zombie of a night dies, and leaves time to read rewards and news', async () => {
    const game = await startDay(5);
    const { gd } = game;
    const { mgr_game } = gd;
    mgr_game.toNight();
    gd.open('layer_crossStage', 2).onOpen(() => gd.emit('onInitShowMap', { targeMapId: 0, fromId: 1 }));
    await game.until(() => mgr_game.isNightWave && !game.find('layer_crossStage'), 'night');
    const loot = [topValueType.gold, topValueType.material].map((cId) => ({ cType: commonType.item, cId, cNum: 526 }));
    mgr_game.setGoOutItemNum_hard(loot);
    // The night is over only if no zombies are still to come and none are alive, so both are
    // cleared before the last death is reported.
    mgr_game.zombiesToCome = 0;
    mgr_game.allloadMon.clear();
    mgr_game.isCampMonWaveEnd(ZOMBIE_DIED);
    // The new day is saved at once, while the labels checked next still show the evening of day 5.
    // The display follows later.
    expect([gd.netData.surviveDay, gd.isSaveCache]).toEqual([6, true]);
    expect([game.text('lbl_dayNum'), game.text('lbl_timeSlot')]).toEqual(['5', '夜晚']);
    const seconds: Record<string, number> = {};
    // Samples the screen every 0.1 seconds and adds up how long each text is visible. A text seen
    // in 20 samples gets about 2 seconds.
    for (let time = 0; time < 6; time += 0.1) {
      await game.wait(0.1);
      for (const text of game.texts()) seconds[text] = (seconds[text] ?? 0) + 0.1;
      // For the first second, the night must stay on screen, without the roll.
      if (time < 1) expect([game.find('ui_dayRun'), mgr_game.curUiWindow]).toEqual([null, uiWindowType.campMonWave]);
    }
    // A text that never appeared has no entry, so it fails here as well.
    expect(seconds['营地守住了！金钱+526 材料+526']).toBeGreaterThan(1.5);
    expect(seconds['交易所已经解锁了!']).toBeGreaterThan(1.5);
    expect(mgr_game.curUiWindow).toBe(uiWindowType.camp);
    expect([game.text('lbl_dayNum'), game.text('lbl_timeSlot')]).toEqual(['6', '白天']);
  });

  it('a night attack shows where the next group of zombies will come from', async () => {
    const game = await startDay(2);
    const { gd } = game;
    const { mgr_game } = gd;
    mgr_game.toNight();
    gd.open('layer_crossStage', 2).onOpen(() => gd.emit('onInitShowMap', { targeMapId: 0, fromId: 1 }));
    // Searches again on each call, because the markers next to the player change as groups arrive.
    const sides = (): pre_response[] =>
      mgr_game
        .playerTs!.node.parent!.children.filter(({ name }) => name === 'pre_response')
        .map((piece) => piece.getComponent(pre_response)!);
    await game.until(() => mgr_game.playerTs && !mgr_game.isPause && sides().length < 3, 'the first group');
    mgr_game.allloadMon.clear();
    game.step(0.3);
    // The marker with the earliest start belongs to the group that comes next.
    const [{ node: next }] = sides().sort((a, b) => a.startsAt - b.startsAt);
    const hero = mgr_game.playerTs!.node;
    const mark = game.node('n_zombieArrows').children[0];
    // Only the side is compared. With the hero at 100 and the group at 40, the difference is
    // negative, so the arrow must lie at a negative x too.
    expect([mark.live, Math.sign(mark.x), sides().length]).toEqual([true, Math.sign(next.x - hero.x), 2]);
  });

  it('after a lost night, suggests how to get stronger before it shows any offers', async () => {
    const game = await startDay(5);
    const { gd } = game;
    const openOffers = vi.spyOn(gd.mgr_game, 'isShowFirstGift').mockImplementation(() => {});
    // Three keys give the hint about three crates something to offer.
    gd.addTopValue(3, enums.topValueType.blueKey);
    gd.open('layer_dayEnd', 3);
    await game.until(() => game.texts().includes('开箱 x3'), 'what helps');
    game.tap('btn_help0');
    await game.until(() => game.find('ui_weaponWorkshop'), 'the crates');
    // Checked at the very end, so that neither the result screen nor the way to the crates may
    // open an offer.
    expect(openOffers).not.toHaveBeenCalled();
  });

  it.each([
    ['heals wounds from the night', 100, 1, '自动治疗成功！'],
    ['reports that there is too little food to heal all wounds', 5, 0.5, '食物不足，自动治疗失败！'],
  ])('%s if automatic treatment is on', async (_, food, health, said) => {
    const game = await startDay(2);
    const { gd } = game;
    const hero = gd.heroOf();
    Object.assign(gd.netData, { isAutoTreatment: true, food });
    // Starts at half health. With too little food, the expected share is still 0.5: there is no
    // partial healing.
    hero.hp = hero.maxHp / 2;
    gd.mgr_game.endNight();
    await game.until(() => game.find('ui_dayRun'), 'day roll');
    await game.until(() => !game.find('ui_dayRun'), 'morning');
    await game.until(() => game.texts().includes(said), said);
    expect(hero.hp / hero.maxHp).toBeCloseTo(health);
  });

  it('can be skipped with a tap, and so can the loading screen once the map is built', async () => {
    const game = await startDay(2);
    const { gd } = game;
    gd.open('ui_dayRun', 1);
    await game.until(() => game.find('ui_dayRun'), 'day roll');
    game.step(0.5);
    game.tap('ui_dayRun/n_colorBg');
    // Checked without another step, so the tap has to close the roll immediately.
    expect(game.find('ui_dayRun')).toBeNull();

    gd.open('layer_crossStage', 2);
    await game.until(() => game.find('layer_crossStage'), 'loading screen');
    game.step(0.5);
    // This tap comes before the map is ready. The screen must stay open for now, but remember the
    // tap.
    game.tap('layer_crossStage/n_colorBg');
    game.step(0.5);
    expect(game.find('layer_crossStage')).not.toBeNull();
    const ready = game.now;
    // Reports that the map is ready. There is no second tap, so the short time measured below
    // depends on the earlier one.
    gd.emit('onClearCrossStage');
    await game.until(() => !game.find('layer_crossStage'), 'home');
    expect(game.now - ready).toBeLessThan(900);
  });
});
