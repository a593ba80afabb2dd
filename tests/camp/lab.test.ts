/*
 * Tests research runs at three levels: the draw itself through `gd.getAllCard`, the lab screen
 * through taps, and the background component that continues once the screen is closed. `bootLab`
 * prepares all of them by replacing the lab's table row, which lets a test make the outcome
 * certain with `only`. Time is simulated with `game.step`, so the tests depend on how long a run
 * lasts: serum is spent when a run completes, not when it is started.
 */
import { describe, expect, it, vi } from 'vitest';
import { labTable, type LabRow } from '../../content/economy/lab';
import { enums } from '../../src/configs';
import { Node } from '../../src/engine';
import { BackgroundResearch } from '../../src/views/camp/lab/backgroundResearch';
import { boot, type TestGame } from '../../headless/harness';

const MINUTE = 60_000;
const { commonType } = enums;
const { instituteDNA } = enums.topValueType;

let game: TestGame;
/** Starts a game with a level 1 lab and the given amount of serum. `row` replaces values in the lab's table row. */
async function bootLab(serum: number, row: Partial<LabRow> = {}): Promise<void> {
  game = await boot({
    prepare(gd) {
      gd.doneAllGuide();
      gd.addCampBuild('campBuild_8', 1, 100, 8, 0);
      // Setting the time of the last production to now means that no serum is owed at the start,
      // so the amount stays as given.
      Object.assign(gd.netData, { institutePower: serum, lastInstitutePowerTime: gd.serverTime });
      const rows = gd.mgr_table.getT_instituteConfig();
      // Builds a new table object instead of writing into the original rows. The getter below
      // hands out this same object on every call, so values that a test later assigns to
      // `gd.labRow()` remain in force for the next draw.
      const changed = { ...rows, 1: { ...rows[1], spineSpeed: 1, ...row } };
      Object.defineProperty(gd.mgr_table, 'getT_instituteConfig', { value: () => changed, configurable: true });
    },
  });
  const root = new Node('root');
  // The component sits on the canvas and not inside the lab screen, so it outlives that screen
  // when a test closes it.
  root.addComponent(BackgroundResearch);
  game.node('Canvas').addChild(root);
}
/**
 * Sets all tier weights to zero and then one of them to 1, so the tier of an ordinary draw no
 * longer depends on chance. The computed key has to come after the spread, or the zero would win.
 */
const only = (tier: 'n' | 'sr' | 'sp' | 'dna'): Partial<LabRow> => ({
  ...{ n: 0, r: 0, sr: 0, ssr: 0, sp: 0, dna: 0 },
  [tier]: 1,
});
const qualityOf = (card: number): number => game.gd.mgr_table.getT_cardConfig()[card].quality;

describe('a research run', () => {
  it('is guaranteed to find a top card after a fixed number of runs without one', async () => {
    // Ordinary draws can give only DNA here, so a card can come only from the guarantee. Finding
    // cards at positions 50 and 100 of 110 shows that the counter starts again after each one.
    await bootLab(0, { ...only('dna'), baodi: 50 });
    const { gd } = game;
    const isBest = gd.getAllCard(110).map(({ cType }) => cType !== commonType.item);
    expect(isBest.flatMap((best, i) => (best ? [i + 1] : []))).toEqual([50, 100]);
    // The second way to reset the counter: at 30 the guarantee isn't due yet, but a top card drawn
    // by chance must still bring it back to 0.
    gd.setZombCardGachaNum(30);
    Object.assign(gd.labRow()!, only('sp'));
    const [{ cId }] = gd.getAllCard(1);
    expect([qualityOf(cId), gd.netData.zombCardGachaNum]).toEqual([4, 0]);
  });

  it('can give DNA, or shards for a card that the player already owns', async () => {
    await bootLab(0, only('sr'));
    const { gd } = game;
    const cards = Object.keys(gd.mgr_table.getT_cardConfig()).filter((card) => qualityOf(+card) === 2);
    // Once the player owns every card of this tier, whichever one is drawn is a duplicate and
    // turns into 25 shards.
    cards.forEach((card) => gd.addZombCardToBag(+card));
    expect(gd.getAllCard(1)).toMatchObject([{ cType: commonType.zombCardSP, cNum: 25 }]);
    Object.assign(gd.labRow()!, only('dna'), { dnaNum: 7 });
    expect(gd.getAllCard(1)).toEqual([{ cType: commonType.item, cId: instituteDNA, cNum: 7 }]);
    expect(gd.netData.instituteDNA).toBe(7);
  });
});

describe('the lab', () => {
  it('draws one card at a time, and none after the daily limit is reached', async () => {
    await bootLab(2, only('dna'));
    const { gd } = game;
    await game.open('ui_institute');
    game.tap('btn_gacha');
    game.step(3);
    // A tap during a run must not start a second one. After 3 seconds the serum is still 2 and no
    // result is shown; after 7.5 seconds exactly one unit is gone.
    game.tap('btn_gacha');
    expect([gd.netData.institutePower, game.find('n_result')!.live]).toEqual([2, false]);
    game.step(4.5);
    expect([gd.netData.institutePower, game.find('n_result')!.live]).toEqual([1, true]);
    game.step(1);
    // Marks one draw as used out of a limit of one. The following tap must then cost nothing,
    // although a unit of serum is left.
    gd.setZombCardGachaInfo(1, 1);
    game.tap('btn_gacha');
    game.step(10);
    expect(gd.netData.institutePower).toBe(1);
  });

  it('uses up a full tank of serum in 90 seconds if the player keeps tapping', async () => {
    // Uses the table's own animation speed instead of the 1 that `bootLab` sets, because this test
    // is about the real pace. About 150 taps have to complete 60 runs, so a run may take 1.5
    // seconds on average.
    await bootLab(60, { spineSpeed: labTable.rows[1].spineSpeed });
    await game.open('ui_institute');
    for (let time = 0; time < 90; time += 0.6) {
      game.tap('btn_gacha');
      game.step(0.6);
    }
    expect(game.gd.netData.institutePower).toBe(0);
  });

  it.each([
    ['until the serum runs out', 3, 1000, 3],
    ['until the daily limit is reached', 10, 5, 5],
  ])('continues without the player %s, and reports the results later', async (_, serum, limit, draws) => {
    await bootLab(serum, { ...only('dna'), spineSpeed: 2 });
    const { gd } = game;
    gd.addAutoResearchDays();
    gd.setZombCardGachaInfo(0, limit);
    await game.open('ui_institute');
    game.tap('btn_auto');
    game.step(1);
    game.tap('ui_institute/btn_close');
    expect(game.find('ui_institute')).toBeNull();
    // Only 5.4 seconds have passed since the tap, and nothing is counted yet: closing the screen
    // doesn't credit the run that was being shown.
    game.step(4.4);
    expect(gd.netData.zombCardGachaInfo[0]).toBe(0);
    game.step(60);
    expect([gd.netData.zombCardGachaInfo[0], gd.netData.institutePower]).toEqual([draws, serum - draws]);
    const { dnaNum } = gd.labRow()!;
    // The background runs are merged into one entry. Three draws give a single item with three
    // times `dnaNum`, not three items.
    expect(gd.netData.lastInstituteGachaDt).toEqual([
      { cType: commonType.item, cId: instituteDNA, cNum: draws * dnaNum },
    ]);
    await game.open('ui_institute');
    await game.until(() => game.find('layer_commonGet'), 'what was found');
    // Showing the results empties the list, so the next visit doesn't report them again.
    expect(gd.netData.lastInstituteGachaDt).toEqual([]);
  });

  it('counts a run towards the tasks only once it is complete, even if the player is away', async () => {
    await bootLab(20, only('dna'));
    const { gd } = game;
    gd.addAutoResearchDays();
    const counted = vi.spyOn(gd, 'countResearchForTasks');
    // Leaves the screen three times after one second, once from automatic and twice from manual
    // research. None of these unfinished runs may cost serum or count for a task.
    for (let i = 0; i < 3; i++) {
      await game.open('ui_institute');
      game.tap(i ? 'btn_gacha' : 'btn_auto');
      game.step(1);
      game.tap('ui_institute/btn_close');
    }
    expect([counted.mock.calls.length, gd.netData.institutePower]).toEqual([0, 20]);
    await game.open('ui_institute');
    game.tap('btn_auto');
    game.step(1);
    game.tap('ui_institute/btn_close');
    game.step(30);
    expect([counted.mock.calls.length, gd.netData.institutePower < 19]).toEqual([1, true]);
  });

  it('stops automatic research as soon as the player returns', async () => {
    await bootLab(20, only('dna'));
    const { gd } = game;
    // Starts background research directly, without opening the screen first. One run is completed
    // in 9 seconds; opening the screen then has to prevent any further one during the next 30.
    gd.mgr_game.instituteGachaNum = 10;
    gd.mgr_event.emit('onInstituteGachaPlay');
    game.step(9);
    await game.open('ui_institute');
    game.step(30);
    expect(gd.netData.institutePower).toBe(19);
  });

  // The columns are the serum before, minutes away, serum after, and minutes left on the timer. A
  // unit takes 8 minutes: 25 minutes give 3 units and leave 1 minute. With 58 units only 2 fit
  // below the limit of 60, and the timer restarts. A negative absence puts the last production in
  // the future, which adds nothing and moves the timer to now.
  it.each([
    ['the serum produced in the meantime', 20, 25, 23, 1],
    ['the serum produced in the meantime, until storage is full', 58, 25, 60, 0],
    ['nothing if the clock was set back, and restarts the timer', 20, -60, 20, 0],
  ])('after an absence, adds %s', async (_, had, minutes, has, rest) => {
    await bootLab(had);
    const { gd } = game;
    gd.setLastInstitutePowerTime(gd.serverTime - minutes * MINUTE);
    await game.open('ui_institute');
    await game.wait(0.5);
    expect([gd.netData.institutePower, game.text('lbl_power')]).toEqual([has, `${has}/60`]);
    expect((gd.serverTime - gd.netData.lastInstitutePowerTime) / MINUTE).toBeCloseTo(rest, 0);
  });

  it('can be upgraded once the player has reached the required day and has enough gear and cores', async () => {
    // The three numbers are the required day, the required gear quality and the price in cores.
    await bootLab(0, { upLevelDt: [5, 3, 10] });
    const { gd } = game;
    await game.open('ui_institute');
    const { netData } = gd;
    const blue = Object.entries(gd.mgr_table.getT_armorConfig()).find(([, { quality }]) => quality === 3)![0];
    // Each entry pairs the message expected from a failed upgrade with the change that removes its
    // cause. The order matters, because the button reports one missing condition at a time: cores,
    // then the day, then gear.
    const steps: [said: string, then: () => void][] = [
      ['研究所核心不足!', () => gd.addTopValue(12, enums.topValueType.instituteCore)],
      ['升级条件不满足1!', () => void (netData.surviveDay = 6)],
      ['升级条件不满足2!', () => gd.addArmor(+blue)],
    ];
    for (const [said, then] of steps) {
      gd.emit('onTopValueChange', 0);
      game.tap('btn_upLevel');
      await game.until(() => game.texts().includes(said), said);
      game.step(1.1);
      then();
    }
    gd.emit('onTopValueChange', 0);
    game.tap('btn_upLevel');
    // 12 cores were added and 10 are charged, so 2 remain. The refused attempts before must not
    // have cost anything.
    expect([netData.campBuilds.campBuild_8.level, netData.instituteCore]).toEqual([2, 2]);
    expect(game.text('lbl_labLevel')).toBe('研究所等级: 2');
  });
});
