import { describe, expect, it } from 'vitest';
import { dice } from '../../content/world/chance';
import { resourceOf } from '../../src/center/hub/resourceTable';
import type { GD } from '../../src/center/GD';
import { loadSave } from '../../src/center/record/store';
import { setOut } from '../../src/center/sorties/depart';
import { endRun, type RunEnd } from '../../src/center/sorties/end';
import { bestOf, SIDE_MODES } from '../../src/center/sorties/modes';
import { sweep } from '../../src/center/sorties/sweep';
import { enums, modes, type GameMode, type TopValueType } from '../../src/configs';
import type { CommonGetDt } from '../../src/libs/payloads';
import { game as scene } from '../../src/scenes/game';
import { boot, type Options, type Play } from '../harness';

const { commonType: kind, gameMode, topValueType: item, uiWindowType } = enums;

/** In the camp, with all that a run can cost. */
async function camp(options: Options = {}): Promise<Play> {
  const game = await boot({
    scene,
    ...options,
    save: (gd) => {
      gd.doneAllGuide();
      Object.assign(gd.netData, { surviveDay: 120, oil: 100, food: 50_000 });
      options.save?.(gd);
    },
  });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  return game;
}

async function toStreets(game: Play, mode: GameMode, level?: number): Promise<void> {
  const { mgr_game } = game.gd;
  expect(setOut(game.gd, mode, level)).toEqual({ ok: true });
  await game.until(() => mgr_game.curUiWindow === uiWindowType.outMap, 'way out');
  await game.until(
    () => !game.find('layer_crossStage') && (mgr_game.isDuel() || mgr_game.playerTs?.isInitFinish),
    'streets',
  );
}

const TIMED = [...modes.challenges, ...modes.endless];

describe('a run', () => {
  it.each(TIMED)('of mode %i is paid when its result shows, and leads home', async (mode) => {
    const kept = new Map<string, string>();
    const game = await camp({ kept });
    const { gd } = game;
    const { mgr_game } = gd;
    const { tries, cost } = SIDE_MODES[mode]!;
    const before = [tries!.left(gd), gd.netData.oil];
    gd.sendNetData();
    game.step(3);
    // Others come first; here one sees what it pays.
    for (const card of [1, 2, 3, 4] as const) gd.netData[`gameMode${card}Dt`].maxRecordNum = 500;
    Object.assign(gd.netData.gameModeEndLessDt, { maxRecordNum: 79, maxRecordNum2: 79, maxRecordNum3: 79 });
    gd.sendNetData();
    game.step(3);
    await toStreets(game, mode);
    const stored = (): [number, number] => {
      const { oil, gameMode1Dt, gameModeEndLessDt } = loadSave(gd.cacheName)!.netData;
      return [oil!, gameMode1Dt!.curUseNum + gameModeEndLessDt!.curUseNum];
    };
    game.step(5);
    // Whoever closes the page now has spent nothing.
    expect(stored()).toEqual([100, 0]);
    while (game.find('layer_selectSkill')) {
      game.step(0.5);
      game.tap('layer_selectSkill/btn_close');
    }

    mgr_game.gameMode1Num = 499;
    mgr_game.curEndLessMonWave = 81;
    mgr_game.giveUp();
    await game.until(() => game.find('layer_gameModeEnd'), 'result');
    game.step(2);
    expect(game.texts()).toContain(modes.endless.includes(mode) ? '存活波数:80' : '击杀数量:499');
    expect([tries!.left(gd), gd.netData.oil]).toEqual([before[0] - 1, before[1] - cost.oil]);
    expect(bestOf(gd, mode)).toBeGreaterThanOrEqual(modes.endless.includes(mode) ? 80 : 499);
    expect(stored()[1]).toBe(1);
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

const balance = ({ netData }: GD, id: TopValueType): number => {
  const resource = resourceOf(id);
  return resource ? (resource.holder(netData) as Record<string, number>)[resource.field] : 0;
};

type Counts = Map<string, number>;
function add(all: Counts, cType: number, cId: number, n: number): void {
  const key = `${cType}_${cId}`;
  if (n) all.set(key, (all.get(key) ?? 0) + n);
}

/** All that a reward can add to, by kind and number; shards of all heroes together. */
function owned(gd: GD): Counts {
  const { weaponBag, armorBag, beltBag, helmetBag, ornamentsBag, slugsBag, roleSuiPianBag } = gd.netData;
  const all: Counts = new Map();
  for (const { type } of Object.values(weaponBag)) add(all, gd.gameTool.readGearCode(`w_${type}`).cType, type, 1);
  const bags = [armorBag, beltBag, helmetBag, ornamentsBag];
  bags.forEach((bag, i) => Object.values(bag).forEach(({ type }) => add(all, kind.armor + i, type, 1)));
  for (const { type } of Object.values(slugsBag)) add(all, kind.slug, type, 1);
  for (const n of Object.values(roleSuiPianBag)) add(all, kind.roleSP, 0, n);
  for (const id of Object.values(item)) add(all, kind.item, id, balance(gd, id));
  return all;
}
const PURSES: readonly number[] = [item.moneyBox1, item.moneyBox2, item.moneyBox3];
type Answer = (code: number) => void;

describe('a run that a service has to take', () => {
  it.each<[GameMode, string, taken: number, refused: number]>([
    [gameMode.bossTest, 'updateSaveRankDt_BossTest', 0, 1],
    [gameMode.newYearBossTest, 'upNewYearBossDamageDt', 0, 2],
    [gameMode.rank, 'VK_sendMyselfRankDt', 1, 3],
    [gameMode.pvp, 'VK_sendMyselfPvPDt', 1, 4],
    [gameMode.newPlayerPvp, 'VK_sendMyselfNewPvPDt', 1, 2],
  ])(
    'in mode %i pays when it is taken, however late; else the try comes back',
    async (mode, report, taken, refused) => {
      const game = await camp();
      const { gd } = game;
      const { mgr_game } = gd;
      let answer: Answer = () => {};
      Object.assign(gd, { [report]: (...told: unknown[]) => (answer = told.at(-1) as Answer) });
      const tries = SIDE_MODES[mode]!.tries!;
      const fight = async (): Promise<void> => {
        await toStreets(game, mode, 60001);
        mgr_game.bossTestPointNum = mgr_game.newYearbossTestPointNum = 5e6;
        mgr_game.gameRankScore = 200;
        mgr_game.endMode();
        await game.until(() => game.find('layer_dayEnd2'), 'result');
        game.step(1);
        game.tap('layer_dayEnd2/btn_close');
        expect(game.find('layer_dayEnd2')).not.toBeNull();
      };
      const left = tries.left(gd);
      await fight();
      const before = owned(gd);
      answer(refused);
      expect([owned(gd), tries.left(gd)]).toEqual([before, left]);
      game.step(0.2);
      expect(game.texts()).toContain('本次挑战无效，次数已退回');
      game.tap('layer_dayEnd2/btn_close');
      await game.until(() => mgr_game.curUiWindow === uiWindowType.camp, 'home');

      await fight();
      // After three seconds nobody has to wait.
      game.step(3);
      game.tap('layer_dayEnd2/btn_close');
      await game.until(() => mgr_game.curUiWindow === uiWindowType.camp, 'home');
      expect(owned(gd)).toEqual(before);
      answer(taken);
      expect(owned(gd)).not.toEqual(before);
      expect(tries.left(gd)).toBe(left - 1);
      await game.until(() => game.find('layer_commonGet'), 'what was received');
    },
  );
});

describe('a thousand runs and sweeps', () => {
  it('bring exactly what their results list', async () => {
    const game = await camp();
    const { gd } = game;
    const { mgr_game } = gd;
    const roll = dice(77);
    const all = Object.keys(SIDE_MODES).map(Number) as GameMode[];
    const answers = ['VK_sendMyselfPvPDt', 'VK_sendMyselfNewPvPDt', 'VK_sendMyselfRankDt'] as const;
    for (const name of answers) Object.assign(gd, { [name]: (...told: unknown[]) => (told.at(-1) as Answer)(1) });
    Object.assign(gd, { upNewYearBossDamageDt: (_: number, done: Answer) => done(0) });
    let paid = 0;
    for (let i = 0; i < 1000; i++) {
      const mode = all[Math.floor(roll() * all.length)];
      const far = roll() ** 2;
      Object.assign(gd.netData, { food: 5000, oil: 100 });
      const before = owned(gd);
      let listed: CommonGetDt[] = [];
      if (SIDE_MODES[mode]!.sweep && i % 2) {
        SIDE_MODES[mode]!.tries!.use(gd, -1);
        const swept = sweep(gd, mode);
        if (!swept.ok) continue;
        const { food = 0, oil } = SIDE_MODES[mode]!.sweep!.cost;
        before.set(`${kind.item}_${item.food}`, 5000 - food);
        expect(gd.netData.oil).toBe(100 - oil);
        listed = swept.received;
      } else {
        mgr_game.setGameModeType(mode);
        mgr_game.curLoadMapId = 1 + Math.floor(roll() * 60);
        mgr_game.curEndLessMonWave = 1 + Math.floor(far * 81);
        mgr_game.gameMode1Num = Math.floor(far * 520);
        mgr_game.gameRankScore = Math.floor(far * 400);
        mgr_game.bossTestPointNum = mgr_game.newYearbossTestPointNum = Math.floor(far ** 4 * 8e9);
        mgr_game.endLessSkillList =
          i % 3 ? {} : { 8: { id: 8, type: 1, cost: 0, pNum: 0, fNum: 2, desc: '', selectLimit: 1 } };
        mgr_game.resetGoOutItem();
        const drop = { cType: kind.meleeW, cId: 1, cNum: 2 };
        if (mode === gameMode.cataclysm) mgr_game.setGoOutItemNum_hard([drop, { cType: kind.slug, cId: 5, cNum: 1 }]);
        let end: RunEnd | null = null;
        endRun(gd, roll() < 0.7, (it) => (end = it));
        listed = end!.loot;
      }
      // A purse is worth what the day makes of it, and shards lie in a box unseen.
      const opened = listed.map((one): CommonGetDt => {
        if (one.cType !== kind.item) return one.cType === kind.roleSP ? { ...one, cId: 0 } : one;
        if (one.cId === item.rSuiPianBox) return { ...one, cType: kind.roleSP, cId: 0 };
        if (!PURSES.includes(one.cId)) return one;
        return { ...one, cId: item.gold, cNum: one.cNum * gd.gameTool.getMoneyBoxByDay(mgr_game.curDay, one.cId) };
      });
      for (const { cType, cId, cNum } of opened) add(before, cType, cId, cNum);
      const told = `${SIDE_MODES[mode]!.name}: ${JSON.stringify(listed)}`;
      expect(Object.fromEntries(owned(gd)), told).toEqual(Object.fromEntries(before));
      paid += listed.length ? 1 : 0;
    }
    expect(paid).toBeGreaterThan(600);
    expect(game.errors).toEqual([]);
  });
});
