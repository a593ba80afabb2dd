/*
 * Drives the health bars of bosses and the chest with their drops through game events and taps on
 * named nodes, then reads the results back from the node tree. A new street is opened before each
 * test, and the list of bars must exist before a test may use it.
 */
import { beforeEach, expect, it } from 'vitest';
import { Label, ProgressBar } from '../../src/engine';
import { openStreet, type TestStreet } from './street';

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet();
  await street.game.until(() => street.game.find('ui_bossHpList'), 'the bars');
});

const bars = (): { text: string; share: number; isShown: boolean }[] =>
  street.game.node('ui_bossHpList/n_bars').children.map((bar) => ({
    text: bar.findDeep('lbl_hpNum')!.getComponent(Label)!.text,
    share: bar.findDeep('n_life')!.getComponent(ProgressBar)!.progress,
    isShown: bar.active,
  }));

it('at most three bosses have health bars, and a fourth boss gets one when another has died', () => {
  const { gd } = street;
  [20000, 500, 9999.5, 7].forEach((hp, i) =>
    gd.emit('onLoadBossHpInList', { curId: `b${i}`, curType: 101 + i, curHp: hp, maxHp: hp }),
  );
  expect(bars().map(({ isShown }) => isShown)).toEqual([true, true, true, false]);
  gd.emit('onUpdateBossHp', { curId: 'b0', curType: 101, curHp: 12345.2, maxHp: 20000 });
  // An id that has no bar must leave the list unchanged.
  gd.emit('onUpdateBossHp', { curId: 'nobody', curType: 101, curHp: 1, maxHp: 2 });
  // This leaves b0, b2 and b3, so the bar of b3, which was hidden as the fourth, becomes the third
  // and is shown.
  gd.emit('onDelBossHpInList', 'b1');
  expect(bars()).toEqual([
    { text: '12.3K/20K', share: 12345.2 / 20000, isShown: true },
    { text: '10K/10K', share: 1, isShown: true },
    { text: '7/7', share: 1, isShown: true },
  ]);
});

it.each([0, 4])(
  'the chest of a boss with %i drops can be opened, shows all drops, and then lets the game continue',
  async (count) => {
    const { game, gd } = street;
    const drops = Array.from({ length: count }, (_, i) => ({ cType: 7, cId: i + 1, cNum: 5 }));
    gd.open('layer_bossBox', drops);
    await game.until(() => game.find('layer_bossBox'), 'the chest');
    await game.until(() => game.node('layer_bossBox').opacity, 'the chest to fade in');
    game.tap('layer_bossBox/btn_close');
    // The tap on btn_close must not dismiss a chest that hasn't been opened yet: the game stays
    // paused and the prompt is still there.
    expect([gd.mgr_game.isPause, game.texts()]).toEqual([true, expect.arrayContaining(['点击开启'])]);
    game.tap('layer_bossBox/btn_continue');
    game.step(5);
    const places = game.node('layer_bossBox/n_list').children.map(({ x, y }) => `${x} ${y}`);
    // Equal positions collapse into one entry, so a smaller set means that drops cover each other.
    expect(new Set(places).size).toBe(count);
    game.tap('layer_bossBox/btn_continue');
    expect([game.find('layer_bossBox'), gd.mgr_game.isPause]).toEqual([null, false]);
  },
);
