/** Simulates many draws in each event, and compares the results with the weights in the event's tables. */
import type { GD } from '../../src/center/GD';
import { weightOf } from '../../src/center/gameTool/random';

/** Maximum difference between the actual and the expected count, in standard deviations. */
const MAX_SIGMAS = 5;

/** Counts how often each reward is drawn, and how often it should be. */
class DrawTally {
  private readonly expected = new Map<string, number>();
  private readonly counted = new Map<string, number>();

  /**
   * Call this before each draw. `ratio` is the probability that the reward comes from `pool`. Each text in `pool` ends
   * with its weight.
   */
  expect(pool: readonly string[], ratio = 1): void {
    const all = pool.reduce((sum, text) => sum + weightOf(text), 0);
    for (const text of pool) this.expected.set(text, (this.expected.get(text) ?? 0) + (ratio * weightOf(text)) / all);
  }
  count(text: string): void {
    this.counted.set(text, (this.counted.get(text) ?? 0) + 1);
  }

  /** Returns the rewards that were drawn too often or too rarely. */
  wrong(): string[] {
    return [...new Set([...this.expected.keys(), ...this.counted.keys()])].flatMap((text) => {
      const [due, came] = [this.expected.get(text) ?? 0, this.counted.get(text) ?? 0];
      return Math.abs(came - due) <= MAX_SIGMAS * Math.sqrt(due)
        ? []
        : [`${text}: number of draws ${came}, expected ${due.toFixed(1)}`];
    });
  }
}

/** Prefixes each reward with the list it comes from, because several lists may contain the same reward. */
const withList = (pool: readonly string[], which: string | number): string[] => pool.map((text) => `${which}:${text}`);
/** The key to the next floor in the pots event. */
const KEY = '7_32_1_1';

const DRAWS: Record<string, (gd: GD, tally: DrawTally, i: number) => void> = {
  turnTable(gd, tally, i) {
    const info = gd.netData.turnTableInfo;
    info.allDrawNum = i % 400;
    if (!info.curRewardList.length) gd.initTurnTable();
    gd.nextTurnTable();
    const { reward, supperCfg } = gd.mgr_game.turnTableInfo;
    const [chance, max] = supperCfg;
    const textOf = (slot: string): string => {
      const [tier, at] = slot.split('_').map(Number);
      return withList([reward[tier][at]], tier)[0];
    };
    const left = info.curRewardList.filter((_, place) => !info.curGetList.includes(place));
    const greatChance = info.superRewardNum <= max ? chance / 100 : 0;
    tally.expect(left.filter((slot) => slot.startsWith('1_')).map(textOf), greatChance);
    tally.expect(left.filter((slot) => slot.startsWith('0_')).map(textOf), 1 - greatChance);
    tally.count(textOf(info.curRewardList[gd.selectTurnTableReward()]));
    gd.addTurnTableDrawNum(1);
  },

  // The event with the lucky bags.
  keyDraw(gd, tally, i) {
    gd.netData.openBoxTwoInfo.drawNum = i % 200;
    gd.initDrawEvent('keyDraw');
    const { reward, supperConfig } = gd.mgr_game.openBoxTwoActiveDt;
    tally.expect(withList(reward[0], 0), 1 - supperConfig);
    tally.expect(withList(reward[1], 1), supperConfig);
    const { type, id, num, rewardType } = gd.drawFromEvent('keyDraw');
    const text = reward[rewardType].find((one) => one.startsWith(`${type}_${id}_${num}_`))!;
    tally.count(withList([text], rewardType)[0]);
  },

  blindBox(gd, tally, i) {
    const info = gd.netData.openBlindBoxDt;
    info.getAll = i % 5;
    gd.initOpenBlindBoxReward();
    // Zero-based here, but one-based in the hub.
    const floor = i % 3;
    const pool = gd.mgr_game.blindBoxInfo.reward[floor];
    tally.expect(withList(pool, floor));
    gd.selectBlindBoxReward(floor + 1, 1);
    const { type, id, num } = info.getReward[1];
    tally.count(withList([pool.find((one) => one.startsWith(`${type}_${id}_${num}_`))!], floor)[0]);
  },

  openBox(gd, tally) {
    const info = gd.netData.openBoxInfo;
    if (info.isGetKey || !gd.mgr_game.activeInfo.reward[0]) {
      gd.nextOpenBox();
      if (info.floorNum > 60) info.floorNum = 0;
    }
    const { reward, keyConfig, supperConfig } = gd.mgr_game.activeInfo;
    const keyChance = info.drawNum + 1 >= 20 ? 1 : info.drawNum >= keyConfig[0] ? keyConfig[1] / 100 : 0;
    const [from, chance, max] = supperConfig;
    const greatChance = info.drawNum >= from && info.superRewardNum < max ? chance / 100 : 0;
    tally.expect([KEY], keyChance);
    tally.expect(withList(reward[1], 1), (1 - keyChance) * greatChance);
    tally.expect(withList(reward[0], 0), (1 - keyChance) * (1 - greatChance));
    const { type, id, num, rewardType } = gd.selectReward();
    info.drawNum++;
    info.isGetKey = rewardType === 2;
    if (rewardType === 2) tally.count(KEY);
    else
      tally.count(
        withList([reward[rewardType].find((one) => one.startsWith(`${type}_${id}_${num}_`))!], rewardType)[0],
      );
  },

  celebration(gd, tally, i) {
    const rows = Object.keys(gd.mgr_table.getT_celebrationConfig());
    gd.netData.celebrationInfo.id = Number(rows[i % rows.length]);
    gd.mgr_game.initCommonReward();
    const write = ({ type, id, num, sort }: { type: number; id: number; num: number; sort: number }): string =>
      [type, id, num, sort].join('_');
    tally.expect(gd.mgr_game.allNormalReward.map(write));
    tally.count(write(gd.selectCommonRewardBySort()));
  },
};

/** Returns, by event, the rewards whose frequency doesn't match their weights. */
export function wrongOdds(gd: GD, draws: number): Record<string, string[]> {
  gd.netData.surviveDay = 99;
  return Object.fromEntries(
    Object.entries(DRAWS).map(([event, draw]) => {
      const tally = new DrawTally();
      for (let i = 0; i < draws; i++) draw(gd, tally, i);
      return [event, tally.wrong()];
    }),
  );
}
