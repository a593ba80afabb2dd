/*
 * Drives runs and sweeps of the side modes through a headless game and checks what they cost, pay
 * and tell the player. Most tests boot into the camp, start a run, write its score straight into
 * mgr_game instead of fighting, end it, and compare the save with what it held before. Where a
 * service must accept the result, the test replaces the reporting method on gd and calls the
 * captured callback itself. The last test stays out of the streets: it feeds seeded random scores
 * to endRun and sweep, and compares the player's holdings with the listed rewards.
 */
import { describe, expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import { UnorderedTeam } from '../../src/center/actions/unorderedTeam';
import { GOLD_PACKS } from '../../src/center/gameTool/formulas';
import { loadSave } from '../../src/center/record/store';
import { startRun } from '../../src/center/sorties/start';
import { endRun, type RunEnd } from '../../src/center/sorties/end';
import { bestScore, SIDE_MODES } from '../../src/center/sorties/sideModes';
import { sweep } from '../../src/center/sorties/sweep';
import { CHALLENGE_NUMBERS, enums, modeGroups, type GameMode } from '../../src/configs';
import type { CommonGetDt } from '../../src/libs/payloads';
import { getBigNumString } from '../../src/libs/tool/values';
import { game as scene } from '../../src/scenes/game';
import { COLOR } from '../../src/ui';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';
import { addTo, owned } from './owned';

const { commonType: kind, gameMode, topValueType: item, uiWindowType } = enums;

/** Starts the game in the camp, with enough resources for every kind of run. */
async function startInCamp(options: GameOptions = {}): Promise<TestGame> {
  const game = await boot({
    scene,
    ...options,
    // This replaces the prepare that the spread above has copied, so it has to call the caller's
    // function itself. It does so last, which lets a test overrule the defaults, for example by
    // setting the food to 0.
    prepare: (gd) => {
      gd.doneAllGuide();
      Object.assign(gd.netData, { surviveDay: 120, oil: 100, food: 50_000 });
      options.prepare?.(gd);
    },
  });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  return game;
}

/**
 * Starts a run without the team screen and returns once it can be manipulated. The window is
 * awaited first, because the absence of the transition layer proves nothing until the player has
 * left the camp. Duels don't wait for playerTs; the other modes wait until it has finished its
 * setup.
 */
async function toStreets(game: TestGame, mode: GameMode, level?: number): Promise<void> {
  const { mgr_game } = game.gd;
  expect(startRun(game.gd, mode, level)).toEqual({ ok: true });
  await game.until(() => mgr_game.curUiWindow === uiWindowType.outMap, 'way out');
  await game.until(
    () => !game.find('layer_crossStage') && (mgr_game.isDuel() || mgr_game.playerTs?.isInitFinish),
    'streets',
  );
}

const TIMED = [...modeGroups.challenges, ...modeGroups.endless];

describe('a run', () => {
  it.each(TIMED)('of mode %i is paid when its result appears, and then leads back to the camp', async (mode) => {
    const storage = new Map<string, string>();
    const game = await startInCamp({ storage });
    const { gd } = game;
    const { mgr_game } = gd;
    const { attempts, cost } = SIDE_MODES[mode]!;
    const before = [attempts!.left(gd), gd.netData.oil];
    gd.sendNetData();
    game.step(3);
    // High scores unlock the later challenges and endless defences.
    for (const card of CHALLENGE_NUMBERS) gd.netData[`gameMode${card}Dt`].maxRecordNum = 500;
    // One less than the 80 waves that the run will report, so in an endless mode the check of
    // bestScore below needs the new result. The challenges already have a record of 500, which is
    // above their 499.
    Object.assign(gd.netData.gameModeEndLessDt, { maxRecordNum: 79, maxRecordNum2: 79, maxRecordNum3: 79 });
    gd.sendNetData();
    game.step(3);
    await toStreets(game, mode);
    // Loads the stored save instead of looking at gd.netData, so it shows what a reload would
    // find. The two counters can be added because a run uses only one of them.
    const stored = (): [number, number] => {
      const { oil, gameMode1Dt, gameModeEndLessDt } = loadSave(gd.cacheName)!.netData;
      return [oil!, gameMode1Dt!.curUseNum + gameModeEndLessDt!.curUseNum];
    };
    game.step(5);
    // If the player closed the page now, the run would cost nothing.
    expect(stored()).toEqual([100, 0]);
    // Closing an offer can bring up another one, so this goes on until none is left.
    while (game.find('layer_selectSkill')) {
      game.step(0.5);
      game.tap('layer_selectSkill/btn_close');
    }

    // Both scores are set in every mode, but the result shows only the one that belongs to the
    // mode. The wave in progress doesn't count as survived, so 81 becomes 80 in the text, while
    // the kills are shown unchanged.
    mgr_game.gameMode1Num = 499;
    mgr_game.curEndLessMonWave = 81;
    mgr_game.endInDefeat();
    await game.until(() => game.find('layer_gameModeEnd'), 'result');
    game.step(2);
    expect(game.texts()).toContain(modeGroups.endless.includes(mode) ? '存活波数:80' : '击杀数量:499');
    expect([attempts!.left(gd), gd.netData.oil]).toEqual([before[0] - 1, before[1] - cost.oil]);
    expect(bestScore(gd, mode)).toBeGreaterThanOrEqual(modeGroups.endless.includes(mode) ? 80 : 499);
    // The attempt must be in the stored save while the result is still open, not only after the
    // player has closed it.
    expect(stored()[1]).toBe(1);
    // Noted after the payment, so the comparison in the camp proves that the way home doesn't pay
    // a second time.
    const { gold, material } = gd.netData;

    game.tap('layer_gameModeEnd/btn_close');
    await game.until(() => game.find('layer_commonGet') && mgr_game.curUiWindow === uiWindowType.camp, 'home');
    expect([mgr_game.isPause, mgr_game.curUiWindow, gd.netData.gold, gd.netData.material]).toEqual([
      false,
      uiWindowType.camp,
      gold,
      material,
    ]);
    expect(game.errors).toEqual([]);
  });
});

it('an endless defence offers skills before its first wave is announced', async () => {
  // With a record of 10, the defence skips the early waves: the counter stands at 9 during the
  // offer and moves to 10 when the first wave is announced.
  const game = await startInCamp({ prepare: (gd) => (gd.netData.gameModeEndLessDt.maxRecordNum = 10) });
  const { mgr_game } = game.gd;
  // Listening begins before the run does, so an announcement that came too early would be counted.
  // The array keeps filling as events arrive.
  const warned = game.hear('onShowMonWaveWarn');
  await toStreets(game, gameMode.endLessDef);
  await game.until(() => game.find('layer_selectSkill'));
  // Five seconds with the offer open show that the first wave waits for the player, however long
  // he takes.
  game.step(5);
  expect([warned.length, mgr_game.curEndLessMonWave]).toEqual([0, 9]);
  while (game.find('layer_selectSkill')) {
    game.step(0.5);
    game.tap('layer_selectSkill/btn_close');
  }
  game.step(0.2);
  expect([warned.length, mgr_game.curEndLessMonWave]).toEqual([1, 10]);
});

it('an endless defence ends if a wave takes too long, and the result says why', async () => {
  const game = await startInCamp();
  const { mgr_game } = game.gd;
  await toStreets(game, gameMode.endLessDef);
  game.step(4);
  // Shows the label as it looks with the given number of seconds left. The countdown takes one
  // second off before it draws, hence the + 1: for 10, the field is set to 11. The label keeps its
  // normal colour at 11 seconds and turns rose at 10.
  const colorAt = (seconds: number): number => {
    mgr_game.gameModeTimeNum = seconds + 1;
    mgr_game.countDown();
    return game.node('lbl_timeLimit').color;
  };
  const calm = colorAt(60);
  expect([colorAt(11), colorAt(10)]).toEqual([calm, COLOR.rose]);
  // Called only for its effect: the time reaches 0, which ends the run.
  colorAt(0);
  await game.until(() => game.find('layer_gameModeEnd'), 'result');
  expect(game.texts()).toContain('无尽防守·普通·时间到');
});

it('gear bought during an endless defence is added to its reward', async () => {
  const game = await startInCamp();
  const { gd } = game;
  const { mgr_game, netData } = gd;
  const { weaponBag, armorBag, beltBag, helmetBag, ornamentsBag } = netData;
  const pieces = (): number =>
    [weaponBag, armorBag, beltBag, helmetBag, ornamentsBag].reduce((sum, bag) => sum + Object.keys(bag).length, 0);
  // Plays one defence with the given skills and returns how many pieces of gear it brought. The
  // wave is fixed at 9, so that two calls differ only in their skills. The count is taken after
  // the skills are added, so the extra pieces must come with the result and not at the moment of
  // purchase.
  const earn = async (...skills: number[]): Promise<number> => {
    await toStreets(game, gameMode.endLessDef);
    for (const id of skills) mgr_game.addEndLessSkill(mgr_game.endLessAllSkillList[id]);
    mgr_game.curEndLessMonWave = 9;
    const before = pieces();
    mgr_game.endInDefeat();
    await game.until(() => game.find('layer_gameModeEnd'), 'result');
    game.step(2);
    game.tap('layer_gameModeEnd/btn_close');
    await game.until(() => mgr_game.curUiWindow === uiWindowType.camp && !mgr_game.isPause, 'home');
    return pieces() - before;
  };
  const [WHITE_GEAR, GREEN_GEAR] = [8, 9];
  const usual = await earn();
  // GREEN_GEAR is passed twice to show that a repeated purchase counts twice: one white and two
  // green pieces make three more than usual. The check that usual is above 0 shows that the bought
  // gear comes on top of other gear.
  expect([usual > 0, await earn(WHITE_GEAR, GREEN_GEAR, GREEN_GEAR)]).toEqual([true, usual + 3]);
});

it('the result of a challenge lists the gold from its gold packs', async () => {
  const game = await startInCamp();
  const { gd } = game;
  await toStreets(game, gameMode.challenge);
  gd.mgr_game.gameMode1Num = 500;
  const { gold } = gd.netData;
  gd.mgr_game.endInDefeat();
  await game.until(() => game.find('layer_gameModeEnd'), 'result');
  game.step(1);
  expect(gd.netData.gold).toBeGreaterThan(gold);
  // The expected text is built from the real increase of the player's gold. Only the result layer
  // is searched, so an equal number elsewhere on the screen can't satisfy the check.
  expect(game.texts(game.node('layer_gameModeEnd'))).toContain(`x${getBigNumString(gd.netData.gold - gold)}`);
});

// The challenge rows lie on both sides of the smallest score that pays. With 49 kills the player
// gets neither a reward nor his attempt back, and with 50 he is paid. A boss run without points
// returns the attempt instead.
it.each([
  [gameMode.challenge, 'gameMode1Num', 49, '成绩还不够领奖，现在回去也不退次数'],
  [gameMode.challenge, 'gameMode1Num', 50, '现在回去，按已有成绩领奖'],
  [gameMode.bossTest, 'bossTestPointNum', 0, '还没有积分，现在回去退还次数'],
  [gameMode.bossTest, 'bossTestPointNum', 1e9, '现在回去，按已有积分领奖'],
] as const)('a player who leaves mode %i with %s at %i sees the message: %s', async (mode, score, points, text) => {
  const game = await startInCamp();
  await toStreets(game, mode);
  Object.assign(game.gd.mgr_game, { [score]: points });
  game.gd.open('layer_pause');
  await game.waitForText(text);
});

/**
 * Receives the verdict of a service. The same number can mean opposite things: 0 accepts a boss
 * result, but 1 accepts a rank or duel result.
 */
type Answer = (code: number) => void;

describe('the daily challenges', () => {
  /** Opens the challenges through the chapter view. */
  async function enter(game: TestGame): Promise<void> {
    game.gd.mgr_game.setCurUiWindow(uiWindowType.map);
    await game.until(() => game.find('ui_map'), 'chapter view');
    game.step(0.3);
    game.tap('ui_map/btn_challenge');
    await game.until(() => game.find('ui_challenge'), 'challenges');
    game.step(0.3);
  }
  const confirmTeam = async (game: TestGame): Promise<void> => {
    await game.until(() => game.find('layer_roleFollow'), 'team');
    game.step(0.5);
    game.tap('layer_roleFollow/btn_ok');
    game.step(0.3);
  };

  it("show the new day's attempts if their screen stays open past midnight", async () => {
    const game = await startInCamp();
    const { gd } = game;
    await enter(game);
    SIDE_MODES[gameMode.challenge]!.attempts!.use(gd, 1);
    expect(game.text('pre_gameMode1/lbl_challengeNum')).toBe('剩余次数:1');
    // A step of 24 hours crosses midnight whatever the starting time was. Nothing reopens the
    // screen afterwards, so the label has to follow the new day by itself.
    game.now += 86_400_000;
    gd.beginDayIfDue();
    expect(game.text('pre_gameMode1/lbl_challengeNum')).toBe('剩余次数:2');
  });

  it('start after the player has confirmed his team, and cost nothing if he goes back instead', async () => {
    const game = await startInCamp();
    const { gd } = game;
    await enter(game);
    game.tap('pre_gameMode1/btn_play');
    await game.until(() => game.find('layer_roleFollow'), 'team');
    game.step(0.5);
    game.tap('layer_roleFollow/btn_close');
    game.step(0.5);
    expect([gd.netData.gameMode1Dt.curUseNum, gd.isSaveCache]).toEqual([0, true]);
    game.tap('pre_gameMode1/btn_play');
    await confirmTeam(game);
    await game.until(() => gd.mgr_game.curUiWindow === uiWindowType.outMap, 'way out');
    await game.until(() => !game.find('layer_crossStage'), 'streets');
    // In memory, the attempt is already used when the player reaches the streets. The stored save
    // follows only with the result, as the first test shows.
    expect([game.find('ui_challenge'), gd.netData.gameMode1Dt.curUseNum, gd.mgr_game.gameModeTargetNum]).toEqual([
      null,
      1,
      500,
    ]);
    expect(game.errors).toEqual([]);
  });

  it('warn the player about dead and missing companions before an attempt is used', async () => {
    const game = await startInCamp({
      prepare: (gd) => [2, 4].forEach((role) => gd.addFollowFriend(gd.addFriend(role))),
    });
    const { gd } = game;
    await enter(game);
    // Opens the team screen, collects its warnings and leaves again without starting, so no
    // attempt is used between the calls. The three seconds at the end give the messages time to go
    // away, or the next call could collect them again.
    const warnings = async (): Promise<string[]> => {
      game.tap('pre_gameMode1/btn_play');
      await game.until(() => game.find('layer_roleFollow'), 'team');
      await game.wait(0.5);
      const shown = game.texts().filter((text) => /没上场|不会上场/.test(text));
      game.tap('layer_roleFollow/btn_close');
      game.step(3);
      return shown;
    };
    // By default, the team is the party of the main line.
    expect(await warnings()).toEqual([]);
    const [first, second] = gd.netData.followFriends;
    // This changes only the challenge team. The companion stays in followFriends, which is why the
    // game can notice that he is missing.
    new UnorderedTeam(gd, enums.team.challenge).remove(first);
    expect(await warnings()).toEqual(['探索阵容里有伙伴没上场，要不要换上？']);
    // The first companion is still missing from the team, but now only the warning about the dead
    // one is expected.
    gd.heroOf(second).hp = 0;
    expect(await warnings()).toEqual(['阵亡的伙伴不会上场，先去医务室治疗']);
  });

  it('show why a card is locked, and share their attempts with sweeps', async () => {
    const game = await startInCamp({ prepare: ({ netData }) => void (netData.gameMode1Dt.maxRecordNum = 500) });
    const { gd } = game;
    await enter(game);
    // The record in the first challenge unlocks the second. The third is shown with the condition
    // for unlocking it, and the last two stay hidden.
    const cards = [1, 2, 3, 4, 5].map((i) => game.find(`pre_gameMode${i}`)!.active);
    expect(cards).toEqual([true, true, true, false, false]);
    expect(game.texts()).toContain('超级挑战最大击杀超过400后解锁!');
    // The hardest unlocked card is in the middle. The first card is one swipe away.
    expect(game.node('pre_gameMode2').toWorld(0, 0).x).toBeCloseTo(0, 0);
    game.drag({ x: -250, y: 0 }, { x: 250, y: 0 });
    game.step(1);
    const { gold } = gd.netData;
    // The sweeps are started on the first card, but the counter is read from the second, which
    // proves that the cards share their attempts.
    for (const left of [1, 0]) {
      game.tap('pre_gameMode1/btn_quick');
      await game.until(() => game.find('layer_commonGet'), 'sweep');
      game.step(3);
      game.tap('layer_commonGet/n_bg');
      game.step(1);
      expect(game.text('pre_gameMode2/lbl_challengeNum')).toBe(`剩余次数:${left}`);
    }
    // The amount is fixed before the third tap. That tap finds no attempts left, so the gold must
    // not grow beyond what the two sweeps gave.
    const paid = gd.netData.gold - gold;
    game.tap('pre_gameMode1/btn_quick');
    game.step(0.2);
    expect([gd.netData.gold - gold, gd.netData.gameMode1Dt.maxRecordNum]).toEqual([paid, 500]);
    expect(paid).toBeGreaterThan(0);
    expect(game.texts()).toContain('挑战次数不足!');
    // Without attempts, the player must not be asked to choose a team.
    game.tap('pre_gameMode1/btn_play');
    game.step(0.5);
    expect(game.find('layer_roleFollow')).toBeNull();
  });
});

it("a mode's card highlights the part of its price that the player can't pay", async () => {
  const game = await startInCamp({
    prepare: ({ netData }) => {
      netData.food = 0;
      netData.gameModeEndLessDt.maxRecordNum = 30;
    },
  });
  await game.open('ui_endLess');
  const colours = (): number[] =>
    [item.food, item.oil].map((type) => game.node(`pre_endless1/btn_quick/lbl_cost${type}`).color);
  expect(colours()).toEqual([COLOR.unaffordable, COLOR.light]);
  // The screen stays open during these changes, so the labels have to react to each new balance
  // without being rebuilt by the test.
  game.gd.addTopValue(50_000, item.food);
  expect(colours()).toEqual([COLOR.light, COLOR.light]);
  // This spends all of the 100 oil from startInCamp, so the other half of the price becomes the
  // highlighted one.
  game.gd.costPower(100);
  expect(colours()).toEqual([COLOR.light, COLOR.unaffordable]);
});

it("sweeping an endless defence gives the rewards for the player's best result, and costs food and fuel", async () => {
  const game = await startInCamp({ prepare: ({ netData }) => void (netData.gameModeEndLessDt.maxRecordNum = 42) });
  const { gd } = game;
  // One less than the price in food, which is 1000, as the balance of 0 after the successful sweep
  // shows.
  gd.netData.food = 999;
  expect(sweep(gd, gameMode.endLessDef)).toMatchObject({ ok: false, why: '食物不足' });
  // Only the first defence has a record here. A record of 42 there doesn't allow the player to
  // sweep the second one.
  expect(sweep(gd, gameMode.endLessDef2)).toMatchObject({ ok: false, why: '当前最高波数太少，不能扫荡！' });
  gd.netData.food = 1000;
  expect(sweep(gd, gameMode.endLessDef)).toMatchObject({ ok: true });
  // The refused calls must not have cost anything: the oil has dropped once, from 100 to 90, and
  // one attempt is used.
  expect([gd.netData.food, gd.netData.oil, gd.netData.gameModeEndLessDt.curUseNum]).toEqual([0, 90, 1]);
});

it('food buys skills before and between waves, and an accidental tap on a new offer buys nothing', async () => {
  const game = await startInCamp();
  const { gd } = game;
  const { mgr_game } = gd;
  // No run is started here, so the test sets up by hand what the offer needs. The 2 allows two
  // purchases, which the loop below counts down to 0.
  mgr_game.setGameModeType(gameMode.endLessDef);
  mgr_game.resetResponMonNum();
  mgr_game.endLessSelectSkillNum = 2;
  gd.open('layer_selectSkill', enums.skillOffer.skippedWaves);
  await game.until(() => game.find('layer_selectSkill'), 'offer');
  game.step(0.1);
  const { food } = gd.netData;
  // A tenth of a second after the offer appeared is too early, so this tap is ignored. The loop
  // waits 0.6 seconds before each tap, because the next offer after a purchase is protected in the
  // same way.
  game.tap('btn_skill0');
  expect(gd.netData.food).toBe(food);
  for (const left of [1, 0]) {
    game.step(0.6);
    game.tap('btn_skill1');
    expect(mgr_game.endLessSelectSkillNum).toBe(left);
  }
  expect(Object.keys(mgr_game.endLessSkillList).length).toBeGreaterThan(0);
  expect(gd.netData.food).toBeLessThan(food);
  game.step(0.1);
  // The last permitted purchase closes the offer and lets the game go on without a tap on the
  // close button.
  expect([game.find('layer_selectSkill'), mgr_game.isPause]).toEqual([null, false]);

  // Only the skill that heals immediately is left. It isn't added to the chosen skills.
  for (const skill of Object.values(mgr_game.endLessAllSkillList)) skill.selectLimit = skill.id === 7 ? 1 : 0;
  gd.open('layer_selectSkill');
  await game.until(() => game.find('layer_selectSkill'), 'last offer');
  game.step(1.1);
  // With one skill to offer, the other two buttons are hidden and not filled with repetitions.
  expect([0, 1, 2].map((i) => game.node(`btn_skill${i}`).active)).toEqual([true, false, false]);
  game.tap('btn_skill0');
  game.step(0.1);
  expect([game.find('layer_selectSkill'), mgr_game.isPause, mgr_game.endLessSkillList[7]]).toEqual([
    null,
    false,
    undefined,
  ]);
});

describe('a run that must be accepted by a service', () => {
  // Each row names the method on gd that reports the result, followed by the code that accepts it
  // and a code that refuses it.
  it.each<[GameMode, string, taken: number, refused: number]>([
    [gameMode.bossTest, 'updateSaveRankDt_BossTest', 0, 1],
    [gameMode.newYearBossTest, 'upNewYearBossDamageDt', 0, 1],
    [gameMode.rank, 'VK_sendMyselfRankDt', 1, 2],
    [gameMode.pvp, 'VK_sendMyselfPvPDt', 1, 4],
    [gameMode.newPlayerPvp, 'VK_sendMyselfNewPvPDt', 1, 2],
  ])(
    'in mode %i is paid once it is accepted, even late, and returns the attempt if it is refused',
    async (mode, report, taken, refused) => {
      const game = await startInCamp();
      const { gd } = game;
      const { mgr_game } = gd;
      // Make a boss of the spring trial available.
      gd.ad.disanfang.headInfo.NianTwoStartTime = gd.serverTime;
      Object.assign(mgr_game, { curNewYearBossHP: 1e9, curNewYearBossSelectNum: 1 });
      let answer: Answer = () => {};
      Object.assign(gd, {
        // Sends nothing and keeps the callback, so the test decides when the answer arrives. The
        // callback is found by its type, because the methods don't all take it at the same
        // position.
        [report]: (...told: unknown[]) => (answer = told.find((one) => one instanceof Function) as Answer),
      });
      const tries = SIDE_MODES[mode]!.attempts!;
      const fight = async (): Promise<void> => {
        await toStreets(game, mode, 60001);
        // Each mode reads its own score, so all of them are set and the same fight serves every
        // row.
        mgr_game.bossTestPointNum = mgr_game.newYearbossTestPointNum = 5e6;
        mgr_game.gameRankScore = 200;
        mgr_game.finishRun();
        await game.until(() => game.find('layer_dayEnd2'), 'result');
        game.step(1);
        // Only one second has passed and there is no answer yet, so this tap must not close the
        // result.
        game.tap('layer_dayEnd2/btn_close');
        expect(game.find('layer_dayEnd2')).not.toBeNull();
      };
      const left = tries.left(gd);
      await fight();
      // Taken while the answer is still open. The refusal must leave these holdings alone and
      // restore the attempt. After the second fight, the same snapshot shows that nothing is paid
      // before the service accepts.
      const before = owned(gd);
      answer(refused);
      expect([owned(gd), tries.left(gd)]).toEqual([before, left]);
      game.step(0.2);
      expect(game.texts()).toContain('本次挑战无效，次数已退回');
      game.tap('layer_dayEnd2/btn_close');
      await game.until(() => mgr_game.curUiWindow === uiWindowType.camp, 'home');

      await fight();
      // After three seconds, the player can leave without waiting for the answer.
      game.step(3);
      game.tap('layer_dayEnd2/btn_close');
      await game.until(() => mgr_game.curUiWindow === uiWindowType.camp, 'home');
      expect(owned(gd)).toEqual(before);
      // The player is already back in the camp, so the reward has to be granted and shown there.
      answer(taken);
      expect(owned(gd)).not.toEqual(before);
      expect(tries.left(gd)).toBe(left - 1);
      await game.until(() => game.find('layer_commonGet'), 'the rewards');
    },
  );
});

it('a sweep that the service refuses pays nothing and costs no attempt', async () => {
  const game = await startInCamp({ prepare: ({ netData }) => void (netData.newYearBossTest.maxRecordNum = 5e6) });
  const { gd } = game;
  gd.ad.disanfang.headInfo.NianTwoStartTime = gd.serverTime;
  Object.assign(gd.mgr_game, { curNewYearBossHP: 1e9, curNewYearBossSelectNum: 1 });
  let answer: Answer = () => {};
  gd.upNewYearBossDamageDt = (_, done) => void (answer = done);
  const trial = gd.netData.newYearBossTest;
  // In this mode, curUseNum holds the attempts that are left, not those used: a sweep lowers it
  // from 3 to 2, and a refusal raises it to 3 again.
  trial.curUseNum = 3;
  const before = owned(gd);
  // The refusal comes first. It gives the attempt back, so the accepted sweep starts from 3 as
  // well and ends at 2.
  for (const [result, left] of [
    [1, 3],
    [0, 2],
  ]) {
    // Here ok means only that the sweep has begun. The attempt is taken at once, but the rewards
    // wait for the answer.
    expect(sweep(gd, gameMode.newYearBossTest)).toEqual({ ok: true });
    expect([trial.curUseNum, owned(gd)]).toEqual([2, before]);
    answer(result);
    expect(trial.curUseNum).toBe(left);
  }
  expect(owned(gd)).not.toEqual(before);
});

describe('a thousand runs and sweeps', () => {
  it('give exactly what their results list', async () => {
    const game = await startInCamp();
    const { gd } = game;
    const { mgr_game } = gd;
    // The seed is fixed unless SEED is set, so a failing sequence can be repeated. An added or
    // removed call of random changes everything that follows it.
    const random = randomGenerator(Number(process.env.SEED ?? 77));
    const all = Object.keys(SIDE_MODES).map(Number) as GameMode[];
    const answers = ['VK_sendMyselfPvPDt', 'VK_sendMyselfNewPvPDt', 'VK_sendMyselfRankDt'] as const;
    // These replacements accept at once, so the rewards are granted before endRun or sweep
    // returns, and the holdings can be compared in the same pass.
    for (const name of answers)
      Object.assign(gd, { [name]: (...told: unknown[]) => (told.find((one) => one instanceof Function) as Answer)(1) });
    Object.assign(gd, { upNewYearBossDamageDt: (_: number, done: Answer) => done(0) });
    let paid = 0;
    for (let i = 0; i < 1000; i++) {
      const mode = all[Math.floor(random() * all.length)];
      // Squaring favours low scores but still reaches high ones. A random value of 0.5 gives 0.25,
      // and from that wave 21, 130 kills and 31,250,000 boss points.
      const progress = random() ** 2;
      Object.assign(gd.netData, { food: 5000, oil: 100 });
      const before = owned(gd);
      let listed: CommonGetDt[] = [];
      if (SIDE_MODES[mode]!.sweep && i % 2) {
        const { attempts, sweep: quick } = SIDE_MODES[mode]!;
        // Using -1 attempts gives one back, so a thousand passes don't run out. A sweep with its
        // own counter takes precedence over the counter of the mode.
        (quick!.attempts ?? attempts)!.use(gd, -1);
        const { ok } = sweep(gd, mode, ({ granted }) => (listed = granted), 1 + Math.floor(random() * 60));
        // A sweep can be refused, for example because the record is still too low. Such a pass is
        // neither compared nor counted.
        if (!ok) continue;
        const { food = 0, oil } = SIDE_MODES[mode]!.sweep!.cost;
        // The price is taken off before the rewards are added below, so food among the rewards
        // comes on top of the remainder.
        before.set(`${kind.item}_${item.food}`, 5000 - food);
        expect(gd.netData.oil).toBe(100 - oil);
      } else {
        mgr_game.setGameModeType(mode);
        mgr_game.curLoadMapId = 1 + Math.floor(random() * 60);
        mgr_game.curEndLessMonWave = 1 + Math.floor(progress * 81);
        mgr_game.gameMode1Num = Math.floor(progress * 520);
        mgr_game.gameRankScore = Math.floor(progress * 400);
        mgr_game.bossTestPointNum = mgr_game.newYearbossTestPointNum = Math.floor(progress ** 4 * 8e9);
        // Every third pass carries the skill that the gear test calls WHITE_GEAR, so bought gear
        // is covered too.
        mgr_game.endLessSkillList =
          i % 3 ? {} : { 8: { id: 8, type: 1, cost: 0, pNum: 0, fNum: 2, desc: '', selectLimit: 1 } };
        mgr_game.resetGoOutItem();
        const drop = { cType: kind.meleeW, cId: 1, cNum: 2 };
        if (mode === gameMode.cataclysm) mgr_game.setGoOutItemNum_hard([drop, { cType: kind.slug, cId: 5, cNum: 1 }]);
        let end: RunEnd | null = null;
        // The callback has to run before endRun returns, because the next line reads its result.
        endRun(gd, random() < 0.7, (it) => (end = it));
        listed = end!.foundAndGranted;
      }
      // The gold in a pack depends on the day. Boxes of shards contain shards of random heroes, so all shards are
      // counted together.
      const opened = listed.map((one): CommonGetDt => {
        if (one.cType !== kind.item) return one.cType === kind.roleSP ? { ...one, cId: 0 } : one;
        if (one.cId === item.rSuiPianBox) return { ...one, cType: kind.roleSP, cId: 0 };
        if (!GOLD_PACKS.includes(one.cId)) return one;
        return { ...one, cId: item.gold, cNum: one.cNum * gd.gameTool.getMoneyBoxByDay(mgr_game.curDay, one.cId) };
      });
      for (const { cType, cId, cNum } of opened) addTo(before, cType, cId, cNum);
      const told = `${SIDE_MODES[mode]!.name}: ${JSON.stringify(listed)}`;
      // The second argument appears when the check fails and names the mode and its rewards.
      expect(Object.fromEntries(owned(gd)), told).toEqual(Object.fromEntries(before));
      paid += listed.length ? 1 : 0;
    }
    // Without this, the test could pass on refused sweeps and empty lists alone.
    expect(paid).toBeGreaterThan(600);
    expect(game.errors).toEqual([]);
  });
});
