/*
 * Tests two kinds of helpers of the hero, summoned zombies and familiars, against dummies that
 * only record hits. Before each test, a new street opens, the hero's own attack is put off and
 * random numbers become constant, so that the recorded hits come from the helper. `summon` and
 * `addFamiliar` take a node from the pool, initialise its component and wait until it is ready.
 * The tests then let game time pass and compare hits, positions and states.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { distance, env } from '../../src/engine';
import type { pre_callZombie } from '../../src/views/units/pre_callZombie';
import type { pre_otherOne } from '../../src/views/units/pre_otherOne';
import { openStreet, type TestStreet } from './street';

const { mapType } = enums;

let street: TestStreet;
let randomValue = 0.5;
beforeEach(async () => {
  street = await openStreet();
  // Prevent the hero from attacking.
  street.hero.curAtkTimeCount = 1000;
  randomValue = 0.5;
  env.random = () => randomValue;
});
const wait = (seconds: number): Promise<void> => street.game.wait(seconds);
const damages = (t: { hits: { atkNum: number }[] }): number[] => t.hits.map(({ atkNum }) => atkNum);

describe('a summoned zombie', () => {
  async function summon(x: number, y: number): Promise<pre_callZombie> {
    const { gd, hero, game } = street;
    const node = gd.mgr_pool.createN_callZombie();
    hero.node.parent!.addChild(node);
    node.setPosition(x, y);
    const ts = node.getComponent<pre_callZombie>('pre_callZombie')!;
    // The 40 is the damage that the bites and the final burst have to show in the first test.
    ts.initInfo(1, 'callMon_1', mapType.outMap, [500, 40]);
    // The id is constant, so a second zombie would replace the first one in this map.
    gd.mgr_game.allloadCallMon.set('callMon_1', { Id: 'callMon_1', ts, mapId: 'map_1', type: 1, mapType: 1 });
    await game.until(() => ts.isInitFinish, 'the zombie');
    return ts;
  }

  it('runs to the nearest enemy, bites until its time is over, and then bursts', async () => {
    const near = street.addDummyEnemy(400, 0);
    // Too far from the first dummy to be bitten along with it, but close enough for the burst.
    const beside = street.addDummyEnemy(400, 130);
    await summon(0, 0);
    // The burst must not have happened by now, but it must happen within the two seconds that
    // follow the first checks.
    await wait(4.9);
    const bites = near.hits.length;
    expect(bites).toBeGreaterThan(1);
    expect(beside.hits).toEqual([]);
    await wait(2);
    expect(near.hits.length).toBeGreaterThan(bites);
    expect([...new Set(damages(near))]).toEqual([40]);
    expect(beside.hits).toMatchObject([{ atkNum: 40, isNoMiss: true }]);
    expect(street.gd.mgr_game.allloadCallMon.size).toBe(0);
  });

  it("doesn't age during a pause, and disappears without bursting when the party leaves", async () => {
    const near = street.addDummyEnemy(60, 0);
    const ts = await summon(0, 0);
    const { gd } = street;
    gd.mgr_game.pauseGame();
    // The harness keeps stepping during the pause, so the zombie itself has to ignore this time.
    await wait(6);
    gd.mgr_game.resumeGame();
    expect(ts.roleState).not.toBe(enums.monState.die);
    // The dummy is close enough for a burst, so an unchanged count rules out a burst as well as
    // further bites.
    const before = near.hits.length;
    gd.mgr_event.emit('onTransmitDoor', { targetType: mapType.room, targetId: 1, buildId: 'b1' });
    await wait(2);
    expect(near.hits.length).toBe(before);
    expect([gd.mgr_game.allloadCallMon.size, ts.node.parent]).toEqual([0, null]);
  });

  it('cancels its bite if it is stunned while biting', async () => {
    const near = street.addDummyEnemy(40, 0);
    const ts = await summon(0, 0);
    await street.game.until(() => ts.roleState === enums.monState.atk, 'the bite');
    street.hit({ uId: 'callMon_1' }, 1, { giddyTime: 1 });
    // Just longer than the stun. The empty list shows that the bite was dropped, and the hits
    // after another second come from a new one.
    await wait(1.1);
    expect(near.hits).toEqual([]);
    await wait(1);
    expect(near.hits.length).toBeGreaterThan(0);
  });

  it('can be killed, and its node is reused', async () => {
    const ts = await summon(0, 0);
    street.hit({ uId: 'callMon_1' }, 1e5);
    expect(street.shownDamage.at(-1)!.num).toBeLessThan(0);
    await wait(2);
    expect(ts.node.parent).toBe(null);
    // The same object comes back from the pool, so its state must have been reset: after the fatal
    // hit of 1e5, a hit of 100 must not kill it.
    const again = await summon(0, 0);
    expect(again).toBe(ts);
    street.hit({ uId: 'callMon_1' }, 100);
    expect(again.roleState).not.toBe(enums.monState.die);
  });
});

describe('a familiar', () => {
  async function addFamiliar(id: string, dashChance: number, x = 10, y = 10): Promise<pre_otherOne> {
    const { gd, hero } = street;
    const node = gd.mgr_pool.createN_otherOne();
    node.setPosition(x, y);
    hero.node.parent!.addChild(node);
    const ts = node.getComponent<pre_otherOne>('pre_otherOne')!;
    ts.initInfo(id, 50, dashChance);
    await street.game.until(() => ts.isInitFinish, 'the familiar');
    return ts;
  }

  it('attacks nearby enemies, and teleports to distant ones', async () => {
    const phantom = await addFamiliar('otherOne_1', 0);
    const far = street.addDummyEnemy(400, 0);
    await wait(2.5);
    expect(distance(phantom.node, far.node)).toBeLessThan(110);
    expect(far.hits[0]).toMatchObject({ atkNum: 50, fromID: 'gamePlayer', isNoMiss: true });
  });

  it('dashes through a row of enemies and hits each of them once', async () => {
    const row = [60, 130, 200].map((x) => street.addDummyEnemy(x, 0));
    await addFamiliar('otherOne_1', 1, 0, 0);
    await street.game.until(() => row[2].hits.length, 'the end of the row');
    // A second hit on the same enemy would show up as [50, 50].
    expect(row.map(damages)).toEqual([[50], [50], [50]]);
  });

  it('returns to its hero after a fight', async () => {
    const phantom = await addFamiliar('otherOne_1', 0);
    const bait = street.addDummyEnemy(300, 0);
    await wait(8);
    // Nothing removes a dummy's entry when its node is destroyed, so both have to go.
    street.gd.mgr_game.allloadMon.clear();
    bait.node.destroy();
    await wait(3);
    expect(distance(phantom.node, street.hero.node)).toBeLessThan(90);
  });

  it('heals its hero if it is a bat', async () => {
    street.gd.mgr_game.curSkill = 60;
    const target = street.addDummyEnemy(80, 0);
    const bat = await addFamiliar('otherOne_2', 1);
    await wait(1);
    // Checks only the ratio that the hit carries, not the hero's health.
    expect(target.hits[0]).toMatchObject({ atkNum: 50, suckBloodRatio: 0.01 });
    street.gd.mgr_event.emit('onClearMapNode', { curInMap: mapType.outMap });
    expect(bat.node.valid).toBe(false);
  });
});
