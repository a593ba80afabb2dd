/*
 * Plays a six-against-one duel to its end in a booted game, once as the larger team and once as
 * the smaller. Both teams come from `plainTeam` with equal levels and gear, so the number of
 * heroes is what should decide the result. The checks run after the result screen `layer_dayEnd2`
 * has appeared.
 */
import { expect, it } from 'vitest';
import { startDuel } from '../../src/center/sorties/duel';
import { enums } from '../../src/configs';
import { game as scene } from '../../src/scenes/game';
import { simpleCopyObj } from '../../src/libs/tool/values';
import { boot } from '../../headless/harness';
import { rivalOf } from './arena';
import { plainTeam } from './teams';

it.each([
  ['挑战成功', [1, 2, 4, 5, 10, 11], [2]],
  ['挑战失败', [2], [1, 2, 4, 5, 10, 11]],
])(
  "a duel that ends with %s is reported, and doesn't change the player's own hero or supplies",
  async (text, own, rival) => {
    const game = await boot({ scene, prepare: (gd) => gd.doneAllGuide() });
    await game.until(() => game.find('ui_gameTop'));
    const { gd } = game;
    const reports: unknown[][] = [];
    gd.VK_sendMyselfPvPDt = (...what) => void reports.push(what.slice(0, 4));
    // Copies are needed here: compared with its own live objects, `netData` would match whatever
    // the duel did.
    const { playerInfo, bandage, bullet, weapon_atkType } = simpleCopyObj(gd.netData);
    expect(startDuel(gd, plainTeam(gd, ...own), rivalOf(plainTeam(gd, ...rival)))).toEqual({ ok: true });
    await game.until(() => game.find('layer_dayEnd2'));
    await game.wait(1);
    expect(game.texts()).toContain(text);
    // Exactly one report goes out, and its fourth value is 1 for a win and 0 for a loss.
    expect(reports).toEqual([[7, 3, 1, text === '挑战成功' ? 1 : 0]]);
    expect(gd.netData).toMatchObject({ playerInfo, bandage, bullet, weapon_atkType });
    expect(gd.mgr_game.gameModeType).toBe(enums.gameMode.pvp);
    expect(game.errors).toEqual([]);
  },
);
