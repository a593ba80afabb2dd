/*
 * Boots the whole game headlessly, changes saved data or emits game events, and then reads the
 * resulting node state: whether badges and bars are live, the opacity and scale of work rings, and
 * the registries of spawned nodes. The tests share `game`, which `start` replaces, so a test has
 * to await `start` before it touches anything. Data flows one way in most steps: a write to
 * `gd.netData` or a `gd` method, then an event or a time step, then a look at the nodes.
 */
import { describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { Sprite } from '../../src/engine';
import type { HurtInfo } from '../../src/libs/payloads';
import { game as scene } from '../../src/scenes/game';
import { pre_campBuild_1 } from '../../src/views/world/pre_campBuild/pre_campBuild_1';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';

const { mapType, topValueType: item, uiWindowType } = enums;
const HOUR = 3_600_000;

let game: TestGame;
/**
 * Waits for the camp's nodes rather than just for the boot, because the tests look nodes up by
 * path immediately afterwards. `options` is spread last, so a test can add a `prepare` step or
 * replace the scene.
 */
async function start(options: GameOptions = {}): Promise<void> {
  game = await boot({ scene, ...options });
  await game.until(() => game.find('pre_workTime'), 'the camp');
  await game.wait(0.3);
}

describe('badges in the camp', () => {
  it('appear where something needs attention, and disappear afterwards', async () => {
    await start();
    const { gd } = game;
    const hasBadge = (type: number): boolean => game.node(`pre_campBuild_${type}/btn_click/img_hongdian`).live;
    // Reads the balances before spending them, so that the loop below brings these three items to
    // exactly zero whatever a new save starts with.
    const spent = (['talkPhone', 'blueKey', 'purpleKey'] as const).map(
      (name) => [item[name], gd.netData[name]] as const,
    );
    for (const [type, amount] of spent) gd.costTopValue(amount, type);
    expect([hasBadge(1), hasBadge(2)]).toEqual([false, false]);
    gd.addTopValue(1, item.talkPhone);
    expect([hasBadge(1), hasBadge(2)]).toEqual([true, false]);
    gd.addTopValue(1, item.purpleKey);
    // Moves the reason from one building to the other: the first badge has to go out in the same
    // step in which the second one lights up.
    gd.costTopValue(1, item.talkPhone);
    expect([hasBadge(1), hasBadge(2)]).toEqual([false, true]);
  });

  it('appear at the clinic when a companion has died', async () => {
    await start();
    const { gd } = game;
    const hasBadge = (): boolean => game.node('pre_campBuild_7/btn_click/img_hongdian').live;
    const uid = gd.addFriend(3);
    gd.netData.food = 200;
    gd.netData.loadfollowFriends = [uid];
    // The event comes before each reading, so the badge is judged on the state that was just set.
    gd.mgr_event.emit('onMainTime');
    const before = hasBadge();
    // A dead companion leaves the party but keeps his place in the chosen line-up.
    gd.heroOf(uid).hp = 0;
    gd.mgr_event.emit('onMainTime');
    expect([before, hasBadge()]).toEqual([false, true]);
  });
});

describe('the recruitment building', () => {
  it('attracts zombies but takes no damage from them', async () => {
    await start();
    const { gd } = game;
    const { mgr_game } = gd;
    const office = game.view('pre_campBuild_1', pre_campBuild_1);
    const bar = office.find('pre_hp');
    mgr_game.setCurUiWindow(uiWindowType.campMonWave);
    expect(bar.live).toBe(true);
    const { x, y } = office.node;
    const camp = mgr_game.inMapType;
    // Searches from a point 60 below the office with a radius of 500. Getting the building's key
    // back shows that it counts as a target for zombies.
    expect(mgr_game.getNearestPlayerNodeByPos({ x, y: y - 60 }, 500, camp)).toBe('campBuild_1');
    const shown = game.hear('onShowDamage');
    // `hp` is a plain number copied here, so the comparison after the hit would notice any loss.
    const { hp } = gd.netData.campBuilds.campBuild_1;
    gd.mgr_event.emit('onGameAtkcampBuild_1', { atkNum: 50, isCrit: true } as HurtInfo);
    expect([shown[0], gd.netData.campBuilds.campBuild_1.hp]).toMatchObject([{ num: 0, isCrit: true }, hp]);
    // With no hit points left, a further hit must not even report damage: the list of heard events
    // keeps its single entry.
    gd.netData.campBuilds.campBuild_1.hp = 0;
    gd.mgr_event.emit('onGameAtkcampBuild_1', { atkNum: 50 } as HurtInfo);
    expect(shown).toHaveLength(1);
    mgr_game.setCurUiWindow(uiWindowType.camp);
    expect(bar.live).toBe(false);
    gd.mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: mapType.camp });
    game.step(0.1);
    expect(mgr_game.allloadCampBuild.size).toBe(0);
  });
});

describe('a workshop', () => {
  it('shows its workers, the progress of the current hour, and its products', async () => {
    await start({
      prepare(gd) {
        gd.netData.surviveDay = 6;
        gd.netData.normalMonthCard.getState = true;
        [3, 5].forEach((hero) => gd.addFriend(hero));
      },
    });
    const { gd } = game;
    const ring = () => game.node('pre_campBuild_3/pre_workTime');
    const icon = () => ring().getChildByName('img_icon')!.scale;
    expect([ring().opacity, game.node('pre_campBuild_5/pre_workTime').opacity, icon()]).toEqual([255, 0, 0.7]);
    game.tap(ring());
    await game.until(() => game.find('layer_workBuild'), 'its screen');
    game.tap('layer_workBuild/btn_close');
    gd.setFriendWork(2, 'campBuild_3');
    // Friend 2 already works in campBuild_3, but an event that names another building must leave
    // this icon alone. It shrinks from 0.7 to 0.35 only after the event for its own building.
    gd.mgr_event.emit('onResetRoleBuildWork', 'campBuild_4');
    expect(icon()).toBe(0.7);
    gd.mgr_event.emit('onResetRoleBuildWork', 'campBuild_3');
    expect(icon()).toBe(0.35);
    game.step(40);
    const out = [...gd.mgr_game.allloadNpc.keys()];
    expect([out.includes('npc_1'), out.includes('npc_2')]).toEqual([true, false]);

    const brought = game.hear('onShowGetMaterial');
    gd.netData.campBuilds.campBuild_3.workBuff = 10;
    const { food } = gd.netData;
    // Puts the last payment 2.25 hours back. Two full hours are paid, and the remaining quarter
    // becomes the ring's fill of -0.25 checked below. Two hours at 10 would be 20, so the expected
    // 21 contains a bonus on top of `workBuff`.
    gd.setLastWorkRewardTime(gd.serverTime - 2.25 * HOUR);
    await game.until(() => gd.netData.food > food);
    // The player receives the output of two hours, but the animation shows the output of only one.
    expect([gd.netData.food - food, brought.find(({ ID }) => ID === item.food)]).toMatchObject([
      21,
      { num: 11, mapType: mapType.camp },
    ]);
    expect(ring().getChildByName('img_guajitiao')!.getComponent(Sprite)!.fillAmount).toBeCloseTo(-0.25, 2);
    gd.exitFriendWork(2, 'campBuild_3');
    expect(icon()).toBe(0.7);

    // During a zombie wave the ring is hidden through its opacity, so its node can still be looked
    // up.
    gd.mgr_game.setCurUiWindow(uiWindowType.campMonWave);
    expect(ring().opacity).toBe(0);
  });
});
