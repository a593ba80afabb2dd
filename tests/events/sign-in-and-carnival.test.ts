/*
 * Plays the check-in, the newcomers' six-day tasks and the carnival through their screens, and
 * compares the saved data in `gd.netData` with the labels and red dots on display. A fresh game is
 * booted into the shared `game` before each test, so progress can't leak from one test to the
 * next. To reach another day, a test first adds to `game.now` and then calls `gd.beginDayIfDue()`,
 * which works from the new time. Double taps run through these tests: the second must change
 * neither the data nor the totals.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { levelUpPiece, resetPiece } from '../../src/center/actions/gear';
import { DAY } from '../../src/center/record';
import { enums } from '../../src/configs';
import { ScrollView, type Node } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

const { carnivalTaskType, equipType, sixDayTaskType, topValueType: item } = enums;

let game: TestGame;
beforeEach(async () => {
  game = await boot();
});

/**
 * Has to be awaited after a claim that shows its rewards. The popup can be tapped only once its
 * text is there, and the short step afterwards lets the game handle the tap before the test goes
 * on.
 */
async function closeRewards(): Promise<void> {
  await game.until(() => game.texts().includes('点击继续'));
  game.tap('layer_commonGet/n_bg');
  game.step(0.2);
}
/**
 * Sets the offset directly instead of dragging. The step lets the list take up its new position
 * before an offer in it is tapped.
 */
const scrollGoods = (): void => {
  game.view('n_goods', ScrollView).offset = 200;
  game.step();
};
/**
 * The text has to equal a whole label, because `game.texts` gives a list of texts. If no row has
 * it, the result is undefined in spite of the `!`, and the caller fails when it uses it.
 */
const row = (text: string): Node => game.node('n_content').children.find((node) => game.texts(node).includes(text))!;

describe('the check-in', () => {
  const waiting = (): boolean[] =>
    Array.from({ length: 7 }, (_, day) => game.node(`btn_day${day}/img_hongdian`).active);
  // `only(0)` is true for the first day alone. `only(-1)` matches no index, so it means that no
  // gift is waiting.
  const only = (day: number): boolean[] => Array.from({ length: 7 }, (_, i) => i === day);

  it('gives the next gift on each new day, even after missed days, and starts another week after the first', async () => {
    const { gd } = game;
    await game.open('layer_signIn');
    expect(waiting()).toEqual(only(0));
    const { talkPhone } = gd.netData;
    // The second day isn't due yet, so this tap must give nothing. Together with the repeated tap
    // on the first day, three taps may add only one phone.
    game.tap('btn_day1');
    game.tap('btn_day0');
    await closeRewards();
    game.tap('btn_day0');
    expect([gd.netData.talkPhone, waiting()]).toEqual([talkPhone + 1, only(-1)]);

    // The screen stays open past midnight. Four days pass between the second and the third gift.
    for (const [day, after] of [1, 4, 1, 1, 1, 1].entries()) {
      game.now += after * DAY;
      gd.beginDayIfDue();
      // The next gift depends on the gifts already taken, not on the days passed: in the second
      // round `after` is 4, yet the dot is on index 2 and not on index 5.
      expect(waiting()).toEqual(only(day + 1));
      game.tap(`btn_day${day + 1}`);
      await closeRewards();
    }
    expect(waiting()).toEqual(only(-1));
    game.now += DAY;
    gd.beginDayIfDue();
    expect([waiting(), gd.netData.isFirstSignWeek]).toEqual([only(0), false]);
  });
});

describe('the newcomers’ six days', () => {
  // Runs after the outer hook, so `game` already exists. The counted login completes the login
  // task that is claimed along with the kills below.
  beforeEach(() => game.gd.countLogin());

  it('unlock one by one, and reward each task only once', async () => {
    const { gd } = game;
    const { netData } = gd;
    // 200 kills are enough for the tasks of 60 and of 180. The latter belongs to the second day,
    // so it is complete before it can be claimed.
    gd.addSixDayTask(sixDayTaskType.kill, 200);
    await game.open('layer_sixDayActivity');
    game.tap('btn_day2');
    await game.waitForText('天数未解锁');
    const { gem } = netData;
    const claim = (text: string): void => game.tap(row(text).findDeep('btn_claim')!);
    claim('累积击杀60个敌人');
    claim('累积击杀60个敌人');
    // One tap claims all finished tasks, including the one for the first login.
    expect([netData.gem - gem, game.text('lbl_points')]).toEqual([20, '25']);

    game.now += DAY;
    gd.beginDayIfDue();
    expect(game.node('btn_day2/img_hongdian').active).toBe(true);
    game.tap('btn_day2');
    claim('累积击杀180个敌人');
    expect(netData.sixDayLiveness).toBe(50);

    // Adds the points directly, so that the last chest is within reach without finishing more
    // tasks.
    gd.addLiveness(800, 2);
    const weapons = Object.keys(netData.weaponBag).length;
    game.tap('btn_chest5');
    await closeRewards();
    game.tap('btn_chest5');
    expect([Object.keys(netData.weaponBag).length - weapons, netData.sixDayGetRecord]).toEqual([1, [5]]);
  });

  it('count gold and levels only once, even if gear is reset repeatedly', () => {
    const { gd } = game;
    const { sixDayActivityDt } = gd.netData;
    // Plenty of gold and material, so that no level-up fails for lack of them.
    gd.addTopValue(1e6, item.gold);
    gd.addTopValue(1e6, item.material);
    const kind = equipType.meleeW;
    const key = gd.addWeapon(1);
    // Returns the totals of the task progress after the level-ups, not the increase.
    const levelUp = (levels: number): number[] => {
      for (let i = 0; i < levels; i++) levelUpPiece(gd, kind, key);
      return [sixDayActivityDt[sixDayTaskType.costGold], sixDayActivityDt[sixDayTaskType.upWeapon]];
    };
    const [gold, levels] = levelUp(5);
    expect(levels).toBe(5);
    for (let i = 0; i < 3; i++) {
      expect(resetPiece(gd, kind, key).ok).toBe(true);
      expect(levelUp(5)).toEqual([gold, levels]);
    }
    // The last round left the weapon at level 5 again, so this is the first level beyond the
    // earlier peak, and only now does the progress rise from 5 to 6.
    expect(levelUp(1)[1]).toBe(6);
  });
});

describe('the carnival', () => {
  it('shows a description of its goods', async () => {
    await game.open('layer_carnival');
    game.tap('btn_goods');
    game.tap('n_goods/n_reward');
    expect(game.find('pre_rewardShow')).not.toBeNull();
  });

  it('pays cups for tasks, sells goods for cups, and restarts after ten days', async () => {
    const { gd } = game;
    const { carnivalInfo } = gd.netData;
    gd.addCarnivalTask(carnivalTaskType.kill, 200);
    await game.open('layer_carnival');
    const claim = (text: string): void => game.tap(row(text).findDeep('btn_claim')!);
    claim('击杀丧尸200只');
    claim('击杀丧尸200只');
    expect([carnivalInfo.giftNum, game.text('lbl_cups')]).toEqual([20, 'x20']);

    // Together with the 20 cups from the task this makes 1000, the number from which the price is
    // subtracted below.
    gd.addTopValue(980, item.gift);
    game.tap('btn_goods');
    const phone = gd.eventShopGoods('carnival').find(({ reward }) => reward.cId === item.talkPhone)!;
    const goods = game.node('n_goods').findDeep('n_content')!;
    const offer = goods.children.find((node) => game.texts(node).includes('对讲电话'))!;
    const { talkPhone } = gd.netData;
    scrollGoods();
    game.tap(offer.findDeep('btn_buy')!);
    await closeRewards();
    expect([gd.netData.talkPhone - talkPhone, game.text('lbl_cups')]).toEqual([1, `x${1000 - phone.price}`]);

    // After ten days, the rewards of completed tasks can still be claimed, but unfinished tasks can no longer be
    // completed.
    gd.addCarnivalTask(carnivalTaskType.kill, 800);
    game.tap('btn_tasks');
    // The kills now add up to 200 + 800 = 1000, so the task for 800 is complete but unclaimed at
    // the moment when the time runs out.
    game.now += gd.carnivalTimeLeft();
    gd.isCanDoTaskTime();
    await game.until(() => game.texts().includes('已结束'));
    game.step(1);
    expect([gd.mgr_game.isCanCarnivalTask, game.text('lbl_time')]).toEqual([true, '活动剩余时间：0天 00:00:00']);
    claim('击杀丧尸800只');
    // The flag was still true after the end because a reward was left to claim. Claiming it turns
    // the flag off.
    expect([carnivalInfo.task[6].isGet, gd.mgr_game.isCanCarnivalTask]).toEqual([true, false]);

    gd.beginDayIfDue();
    // Reads `carnivalInfo` through `gd.netData` again, so that the check doesn't depend on the
    // restart keeping the old object.
    expect(gd.netData.carnivalInfo).toMatchObject({ giftNum: 0, exchangeReward: {} });
    expect(game.text('lbl_cups')).toBe('x0');
  });
});
