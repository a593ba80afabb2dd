/*
 * Follows rewards from `showRewards` or `creditRewards` to what the player sees: the list
 * `layer_commonGet`, its `pre_commonGet` cells and the tooltip for a single reward. A list fills
 * up over time, so tests first wait for a cell or for the prompt to continue, and only then tap or
 * measure. Cells are pooled, so several tests keep a copy of them, close the view and check that
 * the pool hands one of them out again.
 */
import { describe, expect, it, vi } from 'vitest';
import { parseReward } from '../../src/center/gameTool/rewards';
import { EditBox, Label, Sprite, type Node } from '../../src/engine';
import { NAME_COLOR } from '../../src/ui';
import type { layer_setting } from '../../src/views/settings/layer_setting';
import { cellMode, pre_commonGet } from '../../src/views/rewards/pre_commonGet';
import { openRewardTip, openTip, type pre_rewardShow } from '../../src/views/rewards/pre_rewardShow';
import { boot, type TestGame } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';

const cells = (game: TestGame): Node[] => game.node('layer_commonGet/n_list').children;
/**
 * The prompt appears after the last reward, so tests use it as the sign that a list is complete
 * and can be closed.
 */
const isPromptShown = (game: TestGame): boolean => game.texts().includes('点击继续');
/**
 * The amounts count up from 0, so `gems(3)` consists of x0, x1 and x2, and the cells of a list
 * differ in their text.
 */
const gems = (n: number): ReturnType<typeof parseReward>[] =>
  Array.from({ length: n }, (_, i) => parseReward(`7_5_${i}`));

/** Waits until the first reward is visible. */
async function untilRewardsShow(game: TestGame): Promise<void> {
  // The layer can exist before it has any cells, so both conditions are needed. A length of 0
  // keeps the wait going.
  await game.until(() => game.find('layer_commonGet') && cells(game).length, 'rewards');
}

describe('received rewards', () => {
  it('appear one by one with a sound, and can be closed only after the last one', async () => {
    const game = await boot();
    const done = vi.fn();
    const landed: number[] = [];
    // Records the game time of each chest sound, which stands for one reward landing.
    game.gd.mgr_event.on('onPlayAudio', ({ type }) => void (type === 'baoxiang' && landed.push(game.now)), {});
    game.gd.gameTool.showRewards(gems(3), done);
    await untilRewardsShow(game);
    // With one of three rewards on the screen, this tap must have no effect. If it closed the
    // list, the prompt awaited below would never appear.
    game.tap('layer_commonGet');
    expect([cells(game).length, isPromptShown(game)]).toEqual([1, false]);
    await game.until(() => isPromptShown(game));
    expect(landed).toHaveLength(3);
    // Three sounds have two gaps, and times are in milliseconds, hence 2000. Sounds at 1000, 1150
    // and 1300 give 300 / 2000 = 0.15 seconds per gap. The precision of 1 accepts a deviation of
    // less than 0.05.
    expect((landed[2] - landed[0]) / 2000).toBeCloseTo(0.15, 1);
    expect(done).not.toHaveBeenCalled();

    const used = [...cells(game)];
    // A tap on a reward also closes the list, because the cells aren't buttons here.
    game.tap(used[1]);
    game.step(0.1);
    expect(game.find('layer_commonGet')).toBeNull();
    expect(done).toHaveBeenCalledOnce();
    expect(used).toContain(game.gd.mgr_pool.createN_commonGet());
  });

  it.each([
    [1, [1]],
    [5, [5]],
    [6, [5, 1]],
    [40, Array(8).fill(5)],
  ])('are shown in rows of five that fit on the screen (number of rewards: %i)', async (count, rows) => {
    const game = await boot();
    game.gd.gameTool.showRewards(gems(count));
    await game.until(() => game.find('layer_commonGet') && isPromptShown(game));
    game.step(0.5);
    // Cells with the same y form a row. A `Map` keeps the order of insertion, so the row lengths
    // come out in the order of the rewards: 6 rewards give [5, 1].
    const lines = new Map<number, Node[]>();
    for (const cell of cells(game)) lines.set(cell.y, [...(lines.get(cell.y) ?? []), cell]);
    expect([...lines.values()].map((line) => line.length)).toEqual(rows);
    // The centre of a cell may be at most 302 from the middle, which leaves 58 for half of the
    // cell before 360 on either side.
    for (const cell of cells(game)) expect(Math.abs(game.screenPosition(cell).x)).toBeLessThan(360 - 58);
    if (count <= 12) return;

    // The list has scrolled to the last rewards, but the player can scroll back to the first ones.
    const [first, last] = [cells(game)[0], cells(game).at(-1)!];
    expect([first.opacity, last.opacity]).toEqual([0, 255]);
    // The last row needs room for names that take two lines.
    const lowerEdge = (node: Node): number => node.toWorld(0, -node.anchorY * node.height).y;
    expect(lowerEdge(last) - lowerEdge(game.node('layer_commonGet/n_view'))).toBeGreaterThan(70);
    // Each drag moves 450 down, and six of them are enough to get from the last of the eight rows
    // back to the first. The prompt must still be there afterwards, so dragging doesn't count as a
    // tap that closes the list.
    for (let i = 0; i < 6; i++) game.drag({ x: 0, y: 200 }, { x: 0, y: -250 });
    game.step(1);
    expect([first.opacity, last.opacity]).toEqual([255, 0]);
    expect(isPromptShown(game)).toBe(true);
  });

  it('show how much gold a gold pack contains on the current day', async () => {
    const game = await boot();
    const { gd } = game;
    // The day has to be set before the rewards are shown, because the value of a pack depends on
    // it.
    gd.mgr_game.curDay = 25;
    gd.gameTool.showRewards([parseReward('7_13_2')]);
    await untilRewardsShow(game);
    const [shown] = cells(game).map((cell) => cell.getComponent(pre_commonGet)!.commonGetDt);
    // The list shows the gold itself (item 4) and not the pack (item 13), and the amount covers
    // both packs.
    expect(shown).toEqual({ cType: 7, cId: 4, cNum: 2 * gd.gameTool.getMoneyBoxByDay(25, 13) });
  });

  it('can contain several gold packs instead of one on later days', async () => {
    const { gd } = await boot();
    gd.mgr_game.curDay = 135;
    const n = gd.gameTool.getGoldPackNumByDay(135);
    // Destructuring copies the number, so it still holds the old balance after the rewards have
    // been credited.
    const { gold } = gd.netData;
    // The credited reward keeps the ID of the pack, and only the number grows. With n = 6, two
    // packs become 12, and the balance rises by 12 times the value of one pack on that day.
    expect(gd.gameTool.creditRewards([parseReward('7_15_2')])).toEqual([{ cType: 7, cId: 15, cNum: 2 * n }]);
    expect(gd.netData.gold - gold).toBe(2 * n * gd.gameTool.getMoneyBoxByDay(135, 15));
    // Early days give exactly one pack, and a very late day such as 9999 must still give more than
    // one.
    expect([n > 5, gd.gameTool.getGoldPackNumByDay(5), gd.gameTool.getGoldPackNumByDay(9999) > 1]).toEqual([
      true,
      1,
      true,
    ]);
  });

  it('wait until the previous list is closed', async () => {
    const game = await boot();
    const order: string[] = [];
    game.gd.gameTool.showRewards(gems(2), () => order.push('first'));
    // Requested while the first list is still pending. The different lengths, 2 and 7, tell the
    // loop below which list is on the screen.
    game.gd.gameTool.showRewards(gems(7), () => order.push('second'));
    for (const count of [2, 7]) {
      await game.until(() => game.find('layer_commonGet') && isPromptShown(game));
      expect(cells(game)).toHaveLength(count);
      game.tap('layer_commonGet/n_bg');
    }
    expect([order, game.find('layer_commonGet'), game.errors]).toEqual([['first', 'second'], null, []]);
  });

  it('are shown for a gift code and a purchase', async () => {
    const game = await new LaunchedGame().enter();
    const { gd } = game;
    gd.doneAllGuide();
    await game.open('layer_setting');
    game.tap('btn_giftCode');
    game.view('editBox_code', EditBox).text = 'YEYING666';
    game.tap('btn_codeSend');
    await untilRewardsShow(game);
    await game.until(() => isPromptShown(game));
    // `arrayContaining` ignores order and further texts such as the names of the rewards.
    expect(game.texts(game.node('layer_commonGet'))).toEqual(
      expect.arrayContaining(['恭喜获得', 'x200', 'x2000', 'x5']),
    );
    game.tap('layer_commonGet/n_bg');
    game.tap('btn_codeClose');
    game.tap('btn_setClose');

    // Read before the purchase, so that the difference is what the player gained. The comparison
    // with the plain number works as long as the gain isn't large enough to be shortened, as 12000
    // is to x12K.
    const before = gd.netData.gem;
    gd.ad.channel.startPayItem('1', false);
    await untilRewardsShow(game);
    await game.until(() => isPromptShown(game));
    expect(game.texts(game.node('layer_commonGet'))).toContain(`x${gd.netData.gem - before}`);
  });
});

describe('a reward cell', () => {
  const gold = NAME_COLOR.onLight[5];
  // `frame` is only the beginning of a picture's path, so `ui_frame/frame_` accepts any number
  // after it. Columns that a row leaves out mean no reinforced mark and no check of the colour. An
  // amount of 0 is still shown, as x0.
  it.each([
    ['16_2_1', { frame: 'prop/daojFrame_', count: 'x1' }],
    ['1_106_1', { frame: 'ui_frame/frame_5_2', count: 'x1', reinforcedMark: 255, color: gold }],
    ['1_102_1', { frame: 'ui_frame/frame_5_1', count: 'x1', color: gold }],
    ['10_1_12000', { frame: 'ui_frame/xinpFrame_1', count: 'x12K' }],
    ['7_5_0', { frame: 'ui_frame/frame_5', count: 'x0', color: gold }],
    ['13_2_1', { frame: 'ui_frame/frame_', count: 'x1' }],
  ])(
    'shows the right frame, amount and colour for %s',
    async (text, { frame, count, reinforcedMark = 0, color, name }: Record<string, string | number>) => {
      const game = await boot();
      const node = game.gd.mgr_pool.createN_commonGet();
      game.node('Canvas').addChild(node);
      const cell = node.getComponent(pre_commonGet)!;
      const sprite = (part: string): string => node.findDeep(part)!.getComponent(Sprite)!.picture;
      const label = (part: string): string => node.findDeep(part)!.getComponent(Label)!.text;
      const reward = parseReward(text);
      cell.show(reward);
      // Pictures arrive asynchronously, so the test waits for the icon and the expected frame
      // before it checks the rest.
      await game.until(() => sprite('img_icon') && sprite('img_bg').startsWith(`img/${frame}`));
      expect(label('lbl_num')).toBe(count);
      expect(node.findDeep('img_stub')!.opacity).toBe(reinforcedMark);
      if (color) expect(node.findDeep('lbl_name')!.color).toBe(color);
      // No row sets `name`, so the right side is false and each of these rewards must have a name.
      expect(label('lbl_name') === '').toBe(name === '');

      const [isLocked, isTaken] = [true, true];
      // Showing the reward again on the same cell must remove the name that the first call wrote.
      cell.show(reward, cellMode.greyedWhenTaken, isLocked, isTaken);
      expect([label('lbl_name'), node.findDeep('img_lock')!.opacity]).toEqual(['', 255]);
      expect(sprite('img_mask')).toBe('img/ui_frame/frame_0');
      cell.closeMySelf();
      // Closing has to clear the pictures as well as detach the node. Otherwise, the next user of
      // the pooled cell could start with an old icon or mask.
      expect([sprite('img_mask'), sprite('img_icon'), node.parent]).toEqual(['', '', null]);
    },
  );
});

describe('a tooltip', () => {
  it('opens above the tapped cell, and stays until the next tap', async () => {
    const game = await boot();
    const { gd } = game;
    const screen = (await game.open('layer_setting')).getComponent<layer_setting>('layer_setting')!;
    screen.on('showGiftRewardDesc', (tip) => openRewardTip(screen, tip));
    const node = gd.mgr_pool.createN_commonGet();
    // Close to the left edge, so that a panel centred on the cell would stick out if it were wider
    // than 120.
    node.setPosition(-300, 100);
    screen.node.addChild(node);
    const cell = node.getComponent(pre_commonGet)!;
    cell.initShowRewardInfo(parseReward('7_5_1'), cellMode.plain);
    game.tap(node);
    game.step();
    expect(game.texts()).toContain(gd.mgr_table.getT_itemConfig()[5].intro);
    const tip = game.node('pre_rewardShow');
    expect([tip.x, tip.y]).toEqual([-300, 150]);
    const panel = game.node('pre_rewardShow/n_panel');
    // The tooltip itself stays at the x of the cell, and only its panel moves to the right until
    // its left edge is at -360.
    expect(panel.worldX - panel.width / 2).toBeCloseTo(-360);
    // The second tap hits the same cell, and must close the tooltip without opening it again.
    game.tap(node);
    expect(game.find('pre_rewardShow')).toBeNull();

    cell.show(parseReward('14_1_1'), cellMode.plain);
    game.tap(node);
    expect(game.find('pre_rewardShow')).toBeNull();
  });

  it.each<[string, (tip: pre_rewardShow) => void, string[]]>([
    ['the contents of a chest', (tip) => tip.show(['5_100', '4_20000']), ['x100', 'x20K']],
    ['one reward', (tip) => tip.initShowReward(7, 24, 60), ['x60']],
  ])('shows %s, and returns its cells to the pool', async (_, show, texts) => {
    const game = await boot();
    const tip = openTip(game.node('Canvas'), { x: 0, y: 0 });
    show(tip);
    game.step();
    expect(game.texts(tip.node)).toEqual(texts);
    // Copied before the tooltip closes, because its cells then go back to the pool.
    const used = [...game.node('n_list').children];
    game.tap('btn_close');
    expect(used).toContain(game.gd.mgr_pool.createN_commonGet());
  });
});
