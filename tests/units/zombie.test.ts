/*
 * Runs real zombies against a passive hero and checks how they move, notice, attack, take hits,
 * die and drop items in several game modes. Before each test, a street opens whose hero doesn't
 * attack, and `hits` collects what he receives; tests for another mode open a second street, which
 * replaces both. Zombies come from `addZombie`, and most tests wait for them to load before they
 * act. Time then moves only when a test steps the game, often through `playUntil`. Many tests
 * overwrite health, timers or random numbers to exclude chance.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type GameMode, type MapType, type WeatherType } from '../../src/configs';
import { CircleCollider, env } from '../../src/engine';
import type { HurtInfo, MaterialTipInfo, SoundRequest } from '../../src/libs/payloads';
import { pre_bullet } from '../../src/views/effects/pre_bullet';
import type { pre_mon } from '../../src/views/units/zombie/pre_mon';
import { copyTables } from '../../headless/harness';
import { openStreet, type TestStreet } from './street';

const { gameMode, hurtFromId, hurtType, mapType, monAiMode, monRank, monState, numTipType } = enums;

let street: TestStreet;
/** All hits that the hero has received. */
let hits: HurtInfo[];

/** Opens a street with a hero who stands still, doesn't attack and can't die. */
async function openStreetWithPassiveHero(mode: GameMode = gameMode.normal): Promise<void> {
  street = await openStreet(undefined, mode);
  // However much time is subtracted, Infinity stays Infinity, so the wait for the next attack
  // never ends.
  street.hero.curAtkTimeCount = Infinity;
  street.hero.curRoleDt.hp = street.hero.maxRoleHp = 1e12;
  // Some tests make every random number 0. A negative chance stays below even that roll.
  street.hero.curRoleDt.dodge = -1;
  hits = [];
  // The listener looks up the variable `hits` at each event, so it works with a new array as well
  // as with one that was emptied through its length.
  street.gd.mgr_event.on('onGameAtkgamePlayer', (hurt) => void hits.push({ ...hurt }), street);
}
// The arrow function matters: Vitest passes a context to its hooks, which would otherwise arrive
// as `mode`.
beforeEach(() => openStreetWithPassiveHero());

/** Level of the zombies, high enough for every drop to contain at least one item. */
const LEVEL = 1000;
/**
 * Goes on counting across tests, so ids don't repeat unless a test sets it back on purpose.
 */
let count = 0;
/** Adds a zombie in the same way as maps do, without waiting for its skeleton to load. */
function addZombie(type: number, x: number, y = 0, map: 'map' | 'room' | 'camp' = 'map', hp?: number): pre_mon {
  const { mgr_pool, mgr_game } = street.gd;
  const node = mgr_pool.createN_mon();
  street.hero.node.parent!.addChild(node);
  node.setPosition(x, y);
  const ts = node.getComponent<pre_mon>('pre_mon')!;
  const kind: MapType = { map: mapType.outMap, room: mapType.room, camp: mapType.camp }[map];
  // The first zombie of type 1 in the street becomes `map_1_m1_1`. Hits are addressed to this id,
  // and `allloadMon` uses it as its key.
  const Id = `${map}_1_m${++count}_${type}`;
  ts.initInfo(type, Id, hp, LEVEL);
  mgr_game.allloadMon.set(Id, { Id, mapId: map === 'map' ? 'map_1' : `${map}_1`, type, ts, mapType: kind });
  return ts;
}
async function addLoadedZombie(type: number, x: number, y = 0): Promise<pre_mon> {
  const zombie = addZombie(type, x, y);
  // Tests that look at the figure, the animation or attacks need this wait, because `addZombie`
  // returns earlier.
  await street.game.until(() => zombie.isInitFinish, `zombie ${type}`);
  return zombie;
}
function hit(zombie: pre_mon, atkNum: number, more: Partial<HurtInfo> = {}): void {
  // The hero is the sender by default, so a zombie that is hit gets him as its target.
  street.hit({ uId: zombie.id }, atkNum, { from: hurtFromId.gamePlayer, fromID: hurtFromId.gamePlayer, ...more });
}
/** Runs the game until `test` returns a truthy value. Returns false if this takes longer than `seconds`. */
function playUntil(test: () => unknown, seconds = 20): boolean {
  // Three seconds are 30 steps of 0.1 seconds. The test runs before each step, so a condition that
  // already holds costs no game time. The loop never awaits, so promises can't settle in it; wait
  // for loading with `game.until` instead.
  for (let s = 0; s < seconds * 10; s++) {
    if (test()) return true;
    street.game.step(0.1);
  }
  return false;
}

it('in a cataclysm, zombies are more dangerous at night and under a blood moon', async () => {
  const { clearDay, night, bloodMoon } = enums.gameWeatherType;
  // Replaces the normal street that `beforeEach` has opened.
  await openStreetWithPassiveHero(gameMode.cataclysm);
  const { mgr_game } = street.gd;
  /**
   * Returns how far a zombie walks towards the hero in a second, how much damage it causes in twenty seconds next to
   * him, and whether it has healed.
   */
  const watch = async (
    weather: WeatherType,
    from: number,
  ): Promise<[walk: number, damage: number, healed: boolean]> => {
    mgr_game.setCurWeatherType(weather);
    const zombie = await addLoadedZombie(1, from);
    // The same roll for all zombies makes their walks and damage comparable.
    env.random = () => 0.5;
    // The result is ignored on purpose: at a distance of 700 on a clear day, the zombie isn't
    // supposed to find a target.
    playUntil(() => zombie.atkTarget, 3);
    const { x } = zombie.node;
    street.game.step(1);
    // The zombie starts to the right of the hero, so a falling x means that it approaches. Without
    // a target it may still wander, which must not count as a walk towards him.
    const walk = zombie.atkTarget ? x - zombie.node.x : 0;
    zombie.node.setPosition(40, 0);
    // The node was moved by hand, so the zombie's own circle position has to be brought up to
    // date.
    zombie.resetCirclePos();
    // With one health point left and nobody attacking, any value above 1 afterwards is healing.
    zombie.curRoleDt.hp = 1;
    hits.length = 0;
    street.game.step(20);
    const result: [number, number, boolean] = [
      walk,
      hits.reduce((sum, { atkNum }) => sum + atkNum, 0),
      zombie.curRoleDt.hp > 1,
    ];
    // The next zombie must be the only one that hurts the hero, or the sums couldn't be compared.
    mgr_game.allloadMon.delete(zombie.id);
    zombie.node.destroy();
    return result;
  };
  const [walk, damage, healed] = await watch(clearDay, 300);
  const [walkAtNight, damageAtNight] = await watch(night, 300);
  const [, damageUnderMoon, healedUnderMoon] = await watch(bloodMoon, 300);
  // The factors are lower limits. If a zombie walks 50 on a clear day, it has to walk more than 70
  // at night.
  expect([walkAtNight > 1.4 * walk, damageAtNight > 1.6 * damage, damageUnderMoon > 1.3 * damage]).toEqual([
    true,
    true,
    true,
  ]);
  expect([healed, healedUnderMoon]).toEqual([false, true]);
  // From 700 away, a zombie notices the hero only under a blood moon, so its walk is exactly 0 on
  // a clear day.
  expect([(await watch(clearDay, 700))[0], (await watch(bloodMoon, 700))[0] > 0]).toEqual([0, true]);
});

it('all types of zombies walk around, notice the hero, use each of their attacks, die and drop items', async () => {
  const { gd } = street;
  const rows = gd.mgr_table.getT_monConfig();
  // Faults are collected instead of thrown, so that one run reports the problems of all types.
  const faults: string[] = [];
  for (const type of Object.keys(rows).map(Number)) {
    const addFault = (fault: string): void => void faults.push(`${type} ${rows[type].name}: ${fault}`);
    // Far enough away that the zombie should walk around without noticing the hero.
    const zombie = await addLoadedZombie(type, 900);
    const { x, y } = zombie.node;
    if (!playUntil(() => Math.hypot(zombie.node.x - x, zombie.node.y - y) > 15)) addFault("doesn't walk around");
    if (zombie.atkTarget) addFault('notices the hero from too far away');
    zombie.node.setPosition(150, 0);
    zombie.resetCirclePos();
    if (!playUntil(() => zombie.aiMode === monAiMode.fire, 3)) addFault("doesn't notice the hero");
    // Keeps the whole list, because the loop replaces it with a single attack at a time. This way,
    // each attack has to prove itself instead of being covered by another.
    const ways = zombie.curMonAtkType;
    for (const way of ways) {
      zombie.curMonAtkType = [way];
      // Ends the wait for the next attack and forgets the hits of the previous one.
      zombie.curAtkTimeCount = hits.length = 0;
      const before = gd.mgr_game.allloadMon.size;
      // An attack that summons zombies doesn't need to hurt the hero, so a new entry in
      // `allloadMon` counts as a success too.
      const lands = (): boolean => hits.length > 0 || gd.mgr_game.allloadMon.size > before;
      if (!playUntil(lands, 30)) addFault(`never hits with attack ${way.atkType}`);
    }
    const dropped: MaterialTipInfo[] = [];
    // An object of its own identifies this listener, so that `targetOff` removes it before the
    // next type adds another one.
    const listener = {};
    gd.mgr_event.on('onShowGetMaterial', (tip) => void dropped.push(tip), listener);
    const { random } = env;
    // The lowest roll makes the drops certain. The old function is put back below, because the
    // next type needs varying numbers to walk around.
    env.random = () => 0;
    if (zombie.node.parent) hit(zombie, 1, { hurtType: hurtType.secKill });
    const isBoss = rows[type].isBoss === monRank.boss;
    // The chest of a boss takes real loading time, so this wait has to be asynchronous, unlike
    // `playUntil`.
    if (isBoss) await street.game.until(() => street.game.find('layer_bossBox'), `chest of ${type}`);
    else if (!playUntil(() => dropped.length > 1, 2)) addFault('drops nothing');
    street.game.find('layer_bossBox')?.destroy();
    // A single call may not be enough to end the pause, and a paused game would hold up the
    // removal of the zombie.
    while (gd.mgr_game.isPause) gd.mgr_game.resumeGame();
    if (!playUntil(() => !zombie.node.parent, 5)) addFault("isn't removed after its death");
    gd.mgr_event.targetOff(listener);
    env.random = random;
    // Works on a copy of the values, because clearing a zombie changes the map. Zombies left over
    // from a summoning attack would disturb the next type.
    for (const { ts } of [...gd.mgr_game.allloadMon.values()]) (ts as pre_mon).clearMySelf();
    street.game.step(2);
    if (gd.mgr_game.trueMonNodeNum || gd.mgr_game.allloadMon.size) addFault('leaves other zombies behind');
  }
  expect(faults).toEqual([]);
});

it('zombies of the same type look different, and keep their appearance after a hit', async () => {
  // The zombies stand 40 apart, from 300 to 740.
  const crowd = await Promise.all(Array.from({ length: 12 }, (_, i) => addLoadedZombie(1, 300 + 40 * i)));
  // A zombie that turns around may mirror its figure, so the sign of the scale is left out of the
  // comparison.
  const looks = (): string[] =>
    crowd.map(({ sp_body: { node } }) => `${node.color} ${Math.abs(node.scaleX).toFixed(3)}`);
  const before = looks();
  // Looks are random and may coincide, so five different ones among twelve zombies are enough.
  expect(new Set(before).size).toBeGreaterThan(4);
  // Only the figure may vary in size. The collider has to be the same for all, or some zombies
  // would be easier to hit.
  expect(new Set(crowd.map(({ node }) => node.getComponent(CircleCollider)!.radius)).size).toBe(1);
  for (const zombie of crowd) hit(zombie, 1);
  street.game.step(1);
  expect(looks()).toEqual(before);
});

it('a critical hit sounds different from a normal one', async () => {
  const zombie = await addLoadedZombie(1, 300);
  const heard: SoundRequest[] = [];
  // Groans are left out because they aren't caused by the hits and could come in between.
  street.gd.mgr_event.on('onPlayAudio', (sound) => void (sound.type === 'groan' || heard.push(sound)), street);
  for (const isCrit of [false, true]) hit(zombie, 1, { audioType: enums.audioType.dunqi, isCrit });
  // The critical hit plays the weapon's sound again, at a lower pitch, and adds a second one. If
  // the normal pitch is 1, the lower one has to be below 0.9.
  expect(heard.map(({ type }) => type)).toEqual(['dunqi', 'dunqi', 'crit']);
  expect(heard[1].pitch).toBeLessThan(0.9 * heard[0].pitch!);
});

describe('a zombie with a special ability', () => {
  // Counts the bullets in use at this moment, not all that were ever fired, so the rows that
  // expect 3 need three bullets in the air at once.
  const shots = (): number =>
    street.hero.node.parent!.children.filter((node) => node.getComponent(pre_bullet)?.isUse).length;
  /** Each row: the ability, the type of the zombie, its position, and a check of the result. */
  it.each<[ability: string, type: number, x: number, test: (zombie: pre_mon) => unknown]>([
    ['runs while it chases a hero', 3, 200, (z) => z.sp_body.clip === 'run' && z.curRoleDt.speed > z.initRoleDt.speed],
    ['slams the ground', 12, 120, () => hits.some(({ atkType }) => atkType === undefined)],
    ['sets the ground on fire with its bomb', 18, 250, () => hits.some(({ isNoMiss }) => isNoMiss)],
    ['throws several bombs at once', 25, 250, () => shots() === 3],
    ['summons other zombies', 11, 350, () => street.gd.mgr_game.allloadMon.size === 3],
    ['slows the hero', 19, 250, () => street.hero.debuffSpeedTime > 0],
    [
      'hurts the hero with a toxic cloud',
      21,
      100,
      () => hits.some(({ isNoMiss, audioType }) => isNoMiss && !audioType),
    ],
    ['fires several shots at different angles', 23, 250, () => shots() === 3],
    ['sets the ground on fire with its shot', 30, 250, () => hits.some(({ isNoMiss }) => isNoMiss)],
    ['heals itself with its bites', 27, 60, () => hits.some(({ suckBloodRatio }) => suckBloodRatio)],
    ['stuns the hero', 9, 200, () => hits.some(({ giddyTime }) => giddyTime)],
  ])('%s', async (_, type, x, test) => {
    const zombie = await addLoadedZombie(type, x);
    // The limit is generous because a zombie may use other attacks first. The test runs every 0.1
    // seconds, so it also catches states that soon pass, such as bullets in flight. For the
    // summoner, the expected 3 entries are itself and two others.
    expect(playUntil(() => test(zombie), 120)).toBe(true);
  });

  it('alerts other zombies nearby when it sees a hero', async () => {
    const shouter = await addLoadedZombie(5, 300);
    // One zombie stands 200 behind the shouter and the other 600, so only the first is close
    // enough to be alerted.
    const [near, away] = [await addLoadedZombie(1, 500), await addLoadedZombie(1, 900)];
    expect(playUntil(() => near.atkTarget === hurtFromId.gamePlayer, 3)).toBe(true);
    expect([shouter, near, away].map(({ atkTarget }) => atkTarget)).toEqual(['gamePlayer', 'gamePlayer', null]);
  });

  it('can explode when it is killed, and then hurts everyone next to it', async () => {
    const zombie = await addLoadedZombie(7, 80);
    // Rules out an ordinary attack, so that a hit on the hero can only come from the explosion.
    zombie.curAtkTimeCount = Infinity;
    hit(zombie, 1e9);
    // Death comes at once but the explosion follows later, so the hero must not be hurt yet.
    expect([zombie.isDead, hits.length]).toEqual([true, 0]);
    street.game.step(3);
    // The list has to match in length too, so the explosion hits the hero exactly once.
    expect(hits).toMatchObject([{ isNoMiss: true }]);
    expect(zombie.node.parent).toBeNull();
  });
});

it("a zombie's figure recoils when it is hit, falls away from the last hit, and is reset before it is reused", async () => {
  const zombie = await addLoadedZombie(1, 100);
  const { node: figure } = zombie.sp_body;
  const upright = figure.scaleY;
  // A zombie that is stunned forever stays at 100, so any movement that shows up belongs to the
  // figure alone.
  zombie.curGiddyTime = Infinity;
  hit(zombie, 1);
  street.game.step();
  // The hero is on the left, so the figure is pushed to the right and squashed while the node
  // itself stays in place.
  expect([figure.x > 2, figure.scaleY < upright, zombie.node.x]).toEqual([true, true, 100]);
  street.game.step(0.3);
  expect([figure.x, figure.scaleY]).toEqual([0, upright]);
  // The explosion is to the right of the zombie, so the body has to fall to the left, opposite to
  // the earlier recoil.
  hit(zombie, 1e9, { explosionPoint: { x: 200, y: 0 } });
  street.game.step(0.5);
  expect(figure.x).toBeLessThan(-50);
  expect(playUntil(() => !zombie.node.parent, 5)).toBe(true);
  // The node goes back to the pool, so an offset left over from the fall would appear on the next
  // zombie that uses it. The scale may be mirrored, hence the absolute value.
  expect([figure.x, figure.y, Math.abs(figure.scaleX)]).toEqual([0, 0, upright]);
});

describe('a hit', () => {
  /** Adds a zombie with 1000 health and 500 defence that never dodges. */
  async function victim(type = 1): Promise<pre_mon> {
    const zombie = await addLoadedZombie(type, 200);
    // With this defence, a hit of 100 costs 75 health points. The costs in the table below build
    // on that.
    Object.assign(zombie.curRoleDt, { hp: 1000, def: 500, dodge: -1 });
    zombie.maxHp = 1000;
    return zombie;
  }
  // The number is a percentage for most types. BREAK with 100 cancels the whole defence, so a hit
  // of 100 costs 100. BANE with 100 doubles the damage to a boss, so the same hit costs 2 * 75 =
  // 150.
  const withDebuff = (debuffType: number, debuffNum: number, debuffTimeNum = 0): Partial<HurtInfo> => ({
    deBuff: [{ fromID: 'gamePlayer', from: hurtFromId.gamePlayer, debuffType, debuffNum, debuffTimeNum }],
  });
  const [BLEEDING, HARVEST, BANE, BREAK, STUN_BANE] = [2, 3, 4, 5, 6];
  const boss = 101;

  it.each<[what: string, atk: number, how: Partial<HurtInfo>, costs: number, type?: number, stunned?: boolean]>([
    ['is reduced by defence', 100, {}, 75],
    ['takes at least one health point', 0.4, {}, 1],
    ['ignores defence if it causes true damage', 100, { hurtType: hurtType.trueHurt }, 100],
    ['can ignore defence', 100, withDebuff(BREAK, 100), 100],
    ['can kill zombies whose health is below a limit', 1, withDebuff(HARVEST, 100), 1000],
    ["doesn't kill bosses whose health is below the limit", 1, withDebuff(HARVEST, 100), 1, boss],
    ['kills even bosses if it is an instant kill', 1, { hurtType: hurtType.secKill }, 1000, boss],
    ['can cause more damage to bosses', 100, withDebuff(BANE, 100), 150, boss],
    ['causes normal damage to other zombies despite a bonus against bosses', 100, withDebuff(BANE, 100), 75],
    ['can cause more damage to stunned zombies', 100, withDebuff(STUN_BANE, 100), 150, 1, true],
    ['causes normal damage to other zombies despite a bonus against stunned ones', 100, withDebuff(STUN_BANE, 100), 75],
  ])('%s', async (_, atk, how, costs, type, stunned) => {
    // Rows without a type pass undefined, which selects the default type 1.
    const zombie = await victim(type);
    if (stunned) zombie.curGiddyTime = 1;
    hit(zombie, atk, how);
    // A fatal hit has to cost exactly 1000, so health must stop at 0 instead of becoming negative.
    expect(1000 - zombie.curRoleDt.hp).toBe(costs);
  });

  it('can be blocked by a shield if it comes from a distance, but still stuns', async () => {
    const zombie = await victim(17);
    // Makes the block certain, so the test doesn't depend on a roll.
    zombie.curRoleDt.powerNum = [1];
    hit(zombie, 100, { atkType: 1, giddyTime: 1 });
    expect([zombie.curRoleDt.hp, zombie.curGiddyTime]).toEqual([1000, 1]);
    // The amount is a negated loss of nothing, and the matcher distinguishes -0 from 0.
    expect(street.shownDamage.at(-1)).toMatchObject({ type: numTipType.remoteBlocking, num: -0 });
    // Without an `atkType`, the hit doesn't count as coming from a distance. The shield doesn't
    // help, and the usual 75 points are lost.
    hit(zombie, 100);
    expect(zombie.curRoleDt.hp).toBe(925);
  });

  it("interrupts the current attack if it stuns, and can't stun again immediately", async () => {
    const zombie = await addLoadedZombie(25, 250);
    zombie.curRoleDt.hp = zombie.maxHp = 1e9;
    // Three warnings on the ground mean that the attack has begun but hasn't landed, which is the
    // moment to interrupt it.
    expect(playUntil(() => zombie.allHurtWarnTipIdList.size === 3)).toBe(true);
    hit(zombie, 1, { giddyTime: 1, isNoMiss: true });
    expect([zombie.allHurtWarnTipIdList.size, zombie.sp_body.paused]).toEqual([0, true]);
    street.game.step(1.1);
    // The stun is over and the animation runs again, but the bombs that were announced must not
    // have arrived.
    expect([hits, zombie.sp_body.paused]).toEqual([[], false]);
    // This stun comes right after the first one, so it must have no effect. After another 1.1
    // seconds, the same hit has to stun again for the full second.
    hit(zombie, 1, { giddyTime: 1 });
    expect(zombie.curGiddyTime).toBeLessThanOrEqual(0);
    street.game.step(1.1);
    hit(zombie, 1, { giddyTime: 1 });
    expect(zombie.curGiddyTime).toBe(1);
  });

  it("can cause bleeding, which hurts once per second and doesn't add up", async () => {
    const zombie = await victim();
    const before = street.shownDamage.length;
    for (let i = 0; i < 2; i++) hit(zombie, 0, withDebuff(BLEEDING, 100, 3));
    // Twice as long as the bleeding, so that any surplus wounds would show.
    street.game.step(6);
    // Both hits have a strength of 0 but cost the minimum of one point each. The three wounds of
    // 100 are reduced by defence to 75 each, which leaves 1000 - 2 - 225 = 773. Bleeding that
    // added up would cost more.
    expect(zombie.curRoleDt.hp).toBe(1000 - 2 - 3 * 75);
    const wounds = street.shownDamage.slice(before).filter(({ type }) => type === numTipType.bleeding);
    expect(wounds).toHaveLength(3);
  });

  it('alerts the zombie from any distance', async () => {
    const zombie = await addLoadedZombie(1, 950);
    // Makes sure that the zombie hasn't noticed the hero by itself, which would make the next
    // check worthless.
    expect(zombie.aiMode).not.toBe(monAiMode.fire);
    hit(zombie, 1);
    // No step lies in between, so the zombie has to react during the hit itself.
    expect([zombie.aiMode, zombie.atkTarget]).toEqual([monAiMode.fire, 'gamePlayer']);
  });
});

it('a zombie in a black hole is dragged along, and is immune to other black holes for a while afterwards', async () => {
  const zombie = await addLoadedZombie(1, 200);
  // The payload holds whether the hole pulls or lets go, its centre and its id.
  const pull = (isPulling: boolean, hole: string): void => {
    street.gd.mgr_event.emit(`onGameBlackHoleAtk${zombie.id}`, [isPulling, { x: 200, y: 150 }, hole]);
  };
  pull(true, 'a');
  street.game.step(1);
  // The centre is straight above the zombie, so only y may change.
  expect([zombie.node.x, zombie.node.y > 30]).toEqual([200, true]);
  // Hole b never held the zombie, so its release has to be ignored. Only a can let go.
  pull(false, 'b');
  expect(zombie.isInBlackHole).toBe(true);
  pull(false, 'a');
  // Comes immediately after the release, when the zombie is still immune. After 5.1 seconds, the
  // next hole must be able to catch it.
  pull(true, 'c');
  expect(zombie.isInBlackHole).toBe(false);
  street.game.step(5.1);
  pull(true, 'd');
  expect(zombie.isInBlackHole).toBe(true);
});

describe('a killed zombie', () => {
  it("is removed immediately if its skeleton hasn't loaded yet", () => {
    const { mgr_game } = street.gd;
    const zombie = addZombie(33, 300);
    // Puts the zombie back into the state before loading, whatever it has reached by now.
    zombie.isInitFinish = false;
    zombie.sp_body.data = null;
    // Read before the hit, because the zombie is removed by it and its fields may be reset.
    const { id } = zombie;
    hit(zombie, 1, { hurtType: hurtType.secKill });
    expect([zombie.node.parent, mgr_game.allloadMon.has(id), mgr_game.trueMonNodeNum]).toEqual([null, false, 0]);
  });

  it('opens the exit if it was the last boss, even if its room was entered twice', () => {
    const { mgr_game } = street.gd;
    let opened = 0;
    street.gd.mgr_event.on('onShowGoCampDoor', () => void opened++, street);
    // No ordinary zombies are required, so the exit depends on the boss alone.
    mgr_game.setOutMapLoadMonMaxNum(0);
    const enter = (): pre_mon => {
      // Sets the counter back so that both calls create `room_1_m71_101`, as if the same room were
      // entered again.
      count = 70;
      return addZombie(101, 300, 0, 'room');
    };
    // Leaves the room without a kill. The boss is removed, but its id has already been counted
    // once.
    enter().clearMySelf();
    const boss = enter();
    // A second count for the same id would give 2, and killing one boss could then never open the
    // exit.
    expect([mgr_game.outMapLoadBossNum, opened]).toEqual([1, 0]);
    hit(boss, 1, { hurtType: hurtType.secKill });
    expect([mgr_game.outMapLoadBossNum, opened > 0]).toEqual([0, true]);
  });

  it('counts towards opening the exit only if it was on the map from the start', async () => {
    const { mgr_game } = street.gd;
    const [own, spawned, called] = [
      await addLoadedZombie(1, 300),
      await addLoadedZombie(1, 400),
      await addLoadedZombie(1, 500),
    ];
    spawned.initSetResponMon();
    called.initSetCallMon();
    const killed = street.gd.netData.roleTitleRecordDt.killNum;
    const rewards: MaterialTipInfo[] = [];
    street.gd.mgr_event.on('onShowGetMaterial', (tip) => void rewards.push(tip), street);
    env.random = () => 0;
    // The zombies die one after the other, so the first number is a running total. It reaches 1
    // with the first kill and must stay there. Drops are cleared each time, because only the
    // called zombie must leave nothing.
    const counts = [own, spawned, called].map((zombie) => {
      rewards.length = 0;
      hit(zombie, 1, { hurtType: hurtType.secKill });
      return [mgr_game.killOutMapLoadMonNum, rewards.length > 0];
    });
    expect(counts).toEqual([
      [1, true],
      [1, true],
      [1, false],
    ]);
    // The player's record treats all three kills alike, unlike the count for the exit.
    expect(street.gd.netData.roleTitleRecordDt.killNum - killed).toBe(3);
  });

  // With three cards, 100 items become 126. For a single item, the roll decides: 0.5 leaves it at
  // 1, and 0.01 raises it to 4.
  it.each([
    ['each bonus is rounded down', 100, 0.5, 126],
    ['a single item without luck', 1, 0.5, 1],
    ['a single item with luck', 1, 0.01, 4],
  ])('drops the right amount with month cards (%s)', async (_, amount, roll, expected) => {
    const { netData, mgr_game } = street.gd;
    const zombie = await addLoadedZombie(1, 300);
    for (const card of ['normalMonthCard', 'superMonthCard', 'eternityCard'] as const) netData[card].getState = true;
    // Replaces the whole object instead of changing it, in case other zombies share it. The zeros
    // switch off the growth by level, so that the amount from the row is what the bonuses start
    // from.
    zombie.initRoleDt = { ...zombie.initRoleDt, upLevelDtParam: [0, 0, 0, 0], reward: [`1_1000_${amount}`, '2_0_5'] };
    const before = netData.food;
    // Empties the list of collected items, so that it has to contain exactly this drop at the end.
    mgr_game.resetGoOutItem();
    env.random = () => roll;
    hit(zombie, 1, { hurtType: hurtType.secKill });
    expect([netData.food - before, mgr_game.goOutItemList_hard]).toEqual([expected, { 7: { 1: expected } }]);
  });

  it('gives the contents of its boxes immediately in a hard level, but not in a cataclysm', async () => {
    for (const [mode, isPaid] of [
      [gameMode.hard, true],
      [gameMode.cataclysm, false],
    ] as const) {
      await openStreetWithPassiveHero(mode);
      const { gd } = street;
      const zombie = await addLoadedZombie(1, 300);
      zombie.initRoleDt = { ...zombie.initRoleDt, reward2: ['1000_7_19_2'] };
      // Has to come before the row is read, because `Object.assign` changes the row in place. The
      // copy keeps the change out of the tables of other tests.
      copyTables(gd);
      const levels = gd.mgr_table.getT_cataclysmConfig();
      // Selects the level whose reward is replaced on the next line.
      gd.mgr_game.curLoadMapId = Number(Object.keys(levels)[0]);
      Object.assign(levels[gd.mgr_game.curLoadMapId], { levelReward: [['1000_7_19_2']] });
      // A box may contain any kind of gear, so the entries of all five bags are added up.
      const gear = (): number =>
        ['weaponBag', 'armorBag', 'beltBag', 'helmetBag', 'ornamentsBag']
          .map((bag) => Object.keys(gd.netData[bag as 'weaponBag']).length)
          .reduce((a, b) => a + b);
      const before = gear();
      hit(zombie, 1, { hurtType: hurtType.secKill });
      const found = Object.values(gd.mgr_game.goOutItemList_hard).flatMap((kind) => Object.values(kind));
      // Both modes list two items as found. In a hard level they are also in the bags at once,
      // while in a cataclysm the bags stay as they were.
      expect([gear() - before, found.reduce((a, b) => a + b)], `mode ${mode}`).toEqual([isPaid ? 2 : 0, 2]);
    }
  });
});

it('a trial counts the damage to its boss until the trial is over', async () => {
  await openStreetWithPassiveHero(gameMode.bossTest);
  const { mgr_game } = street.gd;
  const boss = await addLoadedZombie(169, 300);
  // Without defence or dodging, each strike counts with its full 100 points.
  boss.curRoleDt.def = 0;
  boss.curRoleDt.dodge = -1;
  const strike = (): number => {
    hit(boss, 100);
    return mgr_game.bossTestPointNum;
  };
  expect([boss.maxHp, strike()]).toEqual([8_000_000_000, 100]);
  // Ends the trial, so the next two strikes must leave the total at 100. Once `bossTestOver` is
  // false again, one more strike raises it to 200.
  mgr_game.resetGameModeTimeNum();
  expect([strike(), strike()]).toEqual([100, 100]);
  mgr_game.bossTestOver = false;
  expect(strike()).toBe(200);
});

it('zombies summoned in the camp are removed when the night ends', async () => {
  const { mgr_game } = street.gd;
  mgr_game.setPlayerInMapType('camp_1');
  // `addLoadedZombie` works only for the street, so the camp needs both steps here.
  const caller = addZombie(11, 350, 0, 'camp');
  await street.game.until(() => caller.isInitFinish, 'the caller');
  expect(playUntil(() => mgr_game.allloadMon.size === 3, 30)).toBe(true);
  // A map keeps the order of insertion, so the first entry is the caller and the rest are the
  // zombies it summoned.
  const called = [...mgr_game.allloadMon.values()].slice(1).map(({ ts }) => ts as pre_mon);
  expect(called.map(({ curMapType, isSummoned }) => [curMapType, isSummoned])).toEqual([
    [mapType.camp, true],
    [mapType.camp, true],
  ]);
  street.gd.emit('onCampMonWaveEnd');
  // The caller has to disappear as well, and the count of nodes must agree with the map.
  expect([mgr_game.allloadMon.size, mgr_game.trueMonNodeNum]).toEqual([0, 0]);
});

it('after a fight in the camp, a zombie goes to the building that attracts it, and then attacks people again', async () => {
  const { mgr_game } = street.gd;
  mgr_game.setPlayerInMapType('camp_1');
  const zombie = addZombie(1, 60, 0, 'camp');
  await street.game.until(() => zombie.isInitFinish, 'the zombie');
  // The zombie has to be in the middle of a fight first, since the test is about what it does
  // afterwards.
  expect(playUntil(() => zombie.isPlayAtkIng)).toBe(true);
  // Gives the corners (320, -30) and (380, 30), a square around the centre of the building.
  const body = [-30, 30].map((x) => ({ x: 350 + x, y: x }));
  const ts = { curHp: 1, circlePos: { x: 350, y: 0 } };
  mgr_game.allloadCampBuild.set('campBuild_1', { Id: 'campBuild_1', body, ts });
  const hero = mgr_game.playerTs;
  // Without a player to hunt, the building is the only goal left. The hero's node stays in place,
  // and his component is put back later.
  mgr_game.playerTs = null;
  expect(playUntil(() => zombie.node.x > 200)).toBe(true);
  // The building lures zombies, but they don't attack it. Now that the hero is back, the zombie must hunt people again.
  mgr_game.playerTs = hero;
  expect(playUntil(() => zombie.atkTarget === hurtFromId.gamePlayer)).toBe(true);
  // Forgets the hits from the first fight, so that the last check needs a new one.
  hits.length = 0;
  expect(playUntil(() => hits.length)).toBe(true);
});

it('zombies in a street lose interest in a hero who enters a house', async () => {
  const zombie = await addLoadedZombie(1, 300);
  expect(playUntil(() => zombie.atkTarget)).toBe(true);
  // The hero's location changes before the event goes out, so a zombie that looks for him at that
  // moment already finds him gone.
  street.gd.mgr_game.setPlayerInMapType('room_b1');
  street.gd.emit('onTransmitDoor', { targetType: mapType.room, targetId: 1, buildId: 'b1' });
  street.game.step(1.1);
  // Losing interest takes two stages: the zombie first returns, and only later behaves normally
  // again.
  expect([zombie.atkTarget, zombie.aiMode, zombie.roleState]).toEqual([null, monAiMode.back, monState.standby]);
  street.game.step(6);
  expect(zombie.aiMode).toBe(monAiMode.normal);
});
