/*
 * Plays sorties, duels, room visits and camp nights in a booted game, and checks what must be
 * kept, undone or counted once between their stages. The variable game is shared and replaced by
 * start, so a test calls start before it uses another helper. Changes to table rows come after
 * start and before openMap, because the map is built from them. Time passes only through game.step
 * and game.until, and results are read from the managers or from events recorded with game.hear.
 */
import { describe, expect, it } from 'vitest';
import { enums, type GameMode } from '../../src/configs';
import type { PvpRival } from '../../src/center/gameTool/lineups';
import { game as scene } from '../../src/scenes/game';
import { distance, input } from '../../src/engine';
import { playEffect, pre_effect } from '../../src/views/effects/pre_effect';
import type { HurtInfo } from '../../src/libs/payloads';
import type { pre_col } from '../../src/views/world/pre_col';
import { plainTeam } from '../duel/teams';
import { boot, copyTables, type GameOptions, type TestGame } from '../../headless/harness';

const { camp, outMap, room } = enums.mapType;
const { gameMode, responseType, uiWindowType } = enums;

let game: TestGame;
async function start(options: GameOptions = {}): Promise<void> {
  const { prepare, ...more } = options;
  const prepareSave: GameOptions['prepare'] = (gd) => {
    // The guides are completed first, so that the preparation of a test can still change the save
    // afterwards.
    gd.doneAllGuide();
    prepare?.(gd);
  };
  game = await boot({ scene, ...more, prepare: prepareSave });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  copyTables(game.gd);
  game.step(0.2);
}

/** Opens the map of a mode without its loading screen, and starts play. */
async function openMap(mode: GameMode, targeMapId: number): Promise<void> {
  const { mgr_game, mgr_event } = game.gd;
  const ready = game.hear('onClearCrossStage');
  mgr_game.setGameModeType(mode);
  mgr_event.emit('onInitShowMap', { targeMapId, fromId: camp });
  await game.until(() => ready.length, `map ${targeMapId}`);
  // The list of recorded events is also the owner of its listener. Without this line, each opened
  // map would leave a listener behind, and the leak test below would count it.
  mgr_event.targetOff(ready);
  // No loading screen is open that could close, so the event that follows onClearCrossStage in a
  // normal sortie is sent by hand.
  mgr_event.emit('onMapLoadCancel');
}
const goHome = (): void => {
  game.gd.mgr_event.emit('onInitShowMap', { targeMapId: 0, fromId: outMap });
  game.step(0.5);
};
/** A hit that kills any unit. */
const KILL: HurtInfo = {
  ...{ fromID: enums.hurtFromId.gamePlayer, from: enums.hurtFromId.gamePlayer, atkNum: 1e9, audioType: '' },
  ...{ hurtType: enums.hurtType.normal, level: 1, isCrit: false, isNoMiss: true },
};
const pieces = (layer: string, name: string) =>
  game.node(`${layer}/layer_content`).children.filter((piece) => piece.name === name);

describe('the briefing', () => {
  it.each([
    [4, 4, null],
    [5, 0, 'layer_crossStage'],
  ])('starts a sortie only with enough fuel (%i units before, %i after)', async (oil, left, opens) => {
    await start({ prepare: (gd) => (gd.netData.oil = oil) });
    await game.open('layer_goOutMap');
    const asked = game.hear('onShowUI');
    game.tap('btn_goOut');
    const { gd } = game;
    // With too little fuel, layer_addRes is opened instead of the loading screen.
    await game.until(() => asked.some(({ name }) => name === (opens ?? 'layer_addRes')));
    // A sortie costs 5 units: 4 units stay untouched and saving stays on, while 5 units drop to 0
    // and saving is switched off.
    expect([gd.netData.oil, gd.isSaveCache]).toEqual([left, !opens]);
  });

  it('starts the sortie behind a loading screen, and pauses the game until this screen closes', async () => {
    await start();
    await game.open('layer_goOutMap');
    const { mgr_game } = game.gd;
    const order: string[] = [];
    for (const event of ['onSetOutMapMonNum', 'onMapLoadCancel', 'onClearCrossStage'] as const) {
      // The list is both the log and the owner of the listeners.
      game.gd.mgr_event.on(event, () => void order.push(event), order);
    }
    game.tap('btn_goOut');
    const from = game.now;
    await game.until(() => game.find('layer_crossStage'));
    expect([mgr_game.isPause, mgr_game.curUiWindow]).toEqual([true, uiWindowType.outMap]);
    await game.until(() => !game.find('layer_crossStage'));
    // Times are in milliseconds, so the loading screen takes at least about two seconds, even if
    // the map is ready earlier.
    expect(game.now - from).toBeGreaterThan(2050);
    expect(mgr_game.isPause).toBe(false);
    // The map has to be ready before the screen closes, or the player would see it being built.
    expect(order.indexOf('onClearCrossStage')).toBeLessThan(order.indexOf('onMapLoadCancel'));
    expect(order.filter((event) => event === 'onMapLoadCancel')).toHaveLength(1);
    expect(game.find('layer_goOutMap')).toBeNull();
    expect(game.gd.netData.dayTaskLoad[enums.dayTaskType.goOut].targetNum).toBe(1);
    expect(pieces('pre_map', 'pre_mon').length).toBeGreaterThan(0);
  });
});

it('the game is saved before the first sortie costs fuel, and stops saving only afterwards', async () => {
  await start();
  const { gd } = game;
  await game.open('layer_goOutMap');
  // start has marked all guides as done, so this step is taken out again to make the sortie the
  // first one.
  gd.netData.guides = gd.netData.guides.filter((step) => step !== enums.guide.game10);
  gd.mgr_game.inGuide(enums.guide.game10);
  gd.isNewGuide = true;
  const { oil } = gd.netData;
  const saved: number[] = [];
  // Records the fuel at the moment of each save. The expected list [oil] means exactly one save,
  // made before the 5 units were taken.
  gd.mgr_event.on('autoServerDt', () => void saved.push(gd.netData.oil), saved);
  game.tap('btn_goOut');
  await game.until(() => game.find('layer_crossStage'));
  expect([saved, gd.netData.oil, gd.isSaveCache]).toEqual([[oil], oil - 5, true]);
  game.step(2.1);
  expect([gd.isSaveCache, game.find('layer_goOutMap')]).toEqual([false, null]);
});

describe('a street', () => {
  it('is reported if its table rows are missing, and the player returns home', async () => {
    await start();
    const asked = game.hear('onShowUI');
    // openMap waits for onClearCrossStage, so this event has to arrive even though there are no
    // rows for 9999.
    await openMap(gameMode.hard, 9999);
    expect(game.errors.join('\n')).toMatch(/困难关卡.*9999/);
    expect(asked.map(({ name }) => name)).toContain('layer_dayEnd2');
  });

  it('is complete even if the player pauses in its first frame', async () => {
    await start();
    await openMap(gameMode.normal, 1);
    const { mgr_game } = game.gd;
    // Lists the pieces in all layers of the map that are hidden at the moment, with their
    // positions.
    const hidden = (): string[] =>
      game
        .node('pre_map')
        .children.flatMap((layer) => layer.children)
        .filter(({ name, opacity }) => /^pre_(floor|dec|build|col)$/.test(name) && !opacity)
        .map(({ name, x, y }) => `${name} ${x} ${y}`);
    // No step lies between the opening of the map and the pause. The visibility of the pieces must
    // therefore be settled while the game is paused.
    mgr_game.pauseGame();
    game.step(0.3);
    const paused = hidden();
    mgr_game.resumeGame();
    game.step(0.1);
    expect(paused).toEqual(hidden());
    // Two empty lists would also be equal, so at least one piece has to be hidden.
    expect(paused.length).toBeGreaterThan(0);
  });

  it('leaks neither nodes nor listeners, even if the party enters and leaves repeatedly', async () => {
    await start();
    const { mgr_game, mgr_event } = game.gd;
    const listeners = (): number =>
      [...(mgr_event as unknown as { channels: Map<string, { count: number }> }).channels.values()].reduce(
        (n, { count }) => n + count,
        0,
      );
    // Counts a node together with everything below it: the sum starts at 1 for the node itself.
    const count = (node = game.node('Canvas')): number => node.children.reduce((n, child) => n + count(child), 1);
    const trip = async (): Promise<number[]> => {
      await openMap(gameMode.normal, 1);
      await game.until(() => mgr_game.playerTs?.isInitFinish);
      game.step(1);
      goHome();
      // The number of people in the camp varies, so don't count them.
      for (const { ts } of mgr_game.allloadNpc.values()) ts.node.destroy();
      return [count(), listeners(), mgr_game.allloadMon.size, mgr_game.allloadCol.size, mgr_game.trueMonNodeNum];
    };
    await trip();
    // The second trip is the reference, so that nodes and listeners which are created once and
    // then kept don't count as leaks. Nine trips follow, so a single node lost per trip would show
    // up as a difference of 9.
    const once = await trip();
    for (let i = 0; i < 8; i++) await trip();
    expect(await trip()).toEqual(once);
  });

  it('opens its exit even if the party is already standing there when enough zombies are dead', async () => {
    await start();
    await openMap(gameMode.normal, 1);
    const { mgr_game } = game.gd;
    await game.until(() => mgr_game.playerTs?.isInitFinish);
    const asked = game.hear('onShowUI');
    // The exit is the door that is still invisible.
    const home = pieces('pre_map', 'pre_door').find((door) => !door.opacity)!;
    // The party stands on the exit before it opens, so no later movement can trigger it.
    mgr_game.playerTs!.node.setPosition(home.x, home.y);
    game.step(0.2);
    expect(asked).toEqual([]);
    const all = mgr_game.outMapLoadMonMaxNum;
    expect(all).toBeGreaterThan(0);
    // Raises the counter directly instead of killing zombies. 80 percent, rounded down, are
    // enough: 26 of 33, for example.
    for (let i = 0; i < Math.floor(all * 0.8); i++) mgr_game.setKillOutMapLoadMonNum();
    game.step(0.2);
    expect(asked.map(({ name }) => name)).toEqual(['layer_dayEnd']);
  });

  it('gives no more rewards after the day is over, even if attacks continue', async () => {
    await start();
    const { mgr_game, mgr_event } = game.gd;
    await openMap(gameMode.normal, 1);
    await game.until(() => mgr_game.playerTs?.isInitFinish);
    // The ids are collected now, because the strikes must still address these zombies after the
    // party has left.
    const zombies = [...mgr_game.allloadMon.keys()];
    expect(zombies.length).toBeGreaterThan(0);
    const found = game.hear('onShowGetMaterial');
    const strike = (): void => zombies.forEach((id) => mgr_event.emit(`onGameAtk${id}`, KILL));
    const layer = game.node('pre_map/layer_content');
    for (let i = 0; i < 20; i++) {
      playEffect(layer, layer, enums.effectType.thunderBoom, { mapType: outMap, isInWorld: true, callback: strike });
    }
    // No time passes between the start of the effects and the return home. A strike that lands in
    // the half second that goHome steps must not bring a reward.
    mgr_game.pauseGame();
    goHome();
    expect(found).toEqual([]);
  });

  it('has weather outdoors, limited supplies and no zombies in its rooms during a cataclysm', async () => {
    await start();
    const { mgr_table, mgr_game } = game.gd;
    const [id, row] = Object.entries(mgr_table.getT_cataclysmConfig()).find(([, { weather }]) => weather === 1)!;
    const weather = game.hear('onShowWeather');
    const limits = game.hear('onShowResLimitNum');
    game.gd.netData.bandage = 2;
    mgr_game.setCurResLimit(5, 300);
    await openMap(gameMode.cataclysm, Number(id));
    // The display shows the player's bandages or the remaining limit, whichever is smaller.
    expect(game.text('lbl_bandageLeft')).toBe('2');
    // The player now owns 12 bandages, more than the limit of 5, so the display changes from 2 to
    // 5.
    game.gd.addTopValue(10, enums.topValueType.bandage);
    expect(game.text('lbl_bandageLeft')).toBe('5');
    expect([weather, limits, mgr_game.curLoadMapId]).toEqual([[1], [true], Number(id)]);
    // The id of a cataclysm isn't the id of its map: the manager keeps the former, while the
    // scenery comes from the row's mapId.
    expect(game.node('pre_map').getComponent<never>('pre_map')).toMatchObject({ mapId: row.mapId });
    expect([mgr_game.allloadMon_room.size, mgr_game.allloadCol.size]).toEqual([0, 0]);
    // The rooms are empty, so the number of zombies to kill must match those that stand outdoors.
    expect(pieces('pre_map', 'pre_mon')).toHaveLength(mgr_game.outMapLoadMonMaxNum);

    const sky = game
      .node('ui_gameTop')
      .parent!.children.find((node) => node.getComponent(pre_effect)?.curEffect === enums.effectType.weather1)!;
    // A house is written as kind, slot and layout. Houses with layout 0 have no room and are
    // skipped.
    const [kind, slot, layout] = row.builds.find((text) => !text.endsWith('_0'))!.split('_');
    for (const [targetType, opacity] of [
      [room, 0],
      [outMap, 255],
    ] as const) {
      const passage = { targetType, targetId: Number(kind), buildId: slot, editID: Number(layout) };
      game.gd.mgr_event.emit('onTransmitDoor', passage);
      // There is no step before this check, so the weather has to disappear and return during the
      // passage itself.
      expect(sky.opacity).toBe(opacity);
    }
  });

  it('the bridge has towers that can be destroyed', async () => {
    await start({ prepare: (gd) => (gd.netData.brokenBridge.followList = [-1, 0, -1, -1, -1, -1]) });
    const { mgr_game, mgr_event } = game.gd;
    await openMap(gameMode.brokenBridge, 80001);
    const towers = [...mgr_game.allloadDefBulid.values()];
    expect(towers.length).toBeGreaterThan(0);
    expect(pieces('pre_map', 'gamePlayer')).toHaveLength(1);
    const asked = game.hear('onShowUI');
    const { Id, ts } = towers[0];
    const full = ts.buildHp;
    const hit = (atkNum: number): boolean => mgr_event.emit(`onGameAtk${Id}`, { atkNum, isCrit: false } as never);
    hit(0.2);
    // A hit of 0.2 still costs one whole point.
    expect(ts.buildHp).toBe(full - 1);
    // The tower has one point less than this hit takes, and the next hit strikes a tower that has
    // already fallen. Its health must stop at 0, and the end of the day must be shown just once.
    hit(full);
    hit(1);
    expect([ts.buildHp, mgr_game.allloadDefBulid.has(Id)]).toEqual([0, false]);
    expect(asked.map(({ name }) => name)).toEqual(['layer_dayEnd2']);
  });

  it('on the bridge, a hero with a rifle can reach zombies on every side of a tower', async () => {
    await start({ prepare: (gd) => (gd.netData.brokenBridge.followList = [0, -1, -1, -1, -1, -1]) });
    await openMap(gameMode.brokenBridge, 80001);
    const { mgr_game, mgr_table } = game.gd;
    const [hero] = mgr_table.getT_editerConfig().allMap![80001].brokenBridge;
    // The point of a tower that is farthest from the hero is one of its corners, so checking the
    // corners is enough.
    const corners = [...mgr_game.allloadDefBulid.values()].flatMap(({ body }) => body);
    const farthest = Math.max(...corners.map((corner) => distance(corner, hero)));
    const biteRange = 70;
    const rifleReach = 420 + 200;
    // A zombie can stand 70 beyond the tower and the rifle reaches 620, so the farthest corner
    // must be less than 550 away from the hero.
    expect(farthest + biteRange).toBeLessThan(rifleReach);
  });

  it('the bridge is attacked on a wide front', async () => {
    await start({ prepare: (gd) => (gd.netData.brokenBridge.followList = [0, -1, -1, -1, -1, -1]) });
    await openMap(gameMode.brokenBridge, 80001);
    const from = new Map<string, number>();
    // Watches for up to 30 seconds, or until 12 zombies have been seen.
    for (let i = 0; i < 300 && from.size < 12; i++) {
      game.step(0.1);
      // Only the first position of a zombie is kept, because it moves afterwards.
      for (const { Id, ts } of game.gd.mgr_game.allloadMon.values()) if (!from.has(Id)) from.set(Id, ts.node.y);
    }
    expect(Math.max(...from.values()) - Math.min(...from.values())).toBeGreaterThan(300);
  });
});

it('a duel has up to six heroes on each side, who have consecutive numbers and fixed positions', async () => {
  await start();
  const { gd } = game;
  gd.gameTool.pvpOwnInfo = plainTeam(gd, 2, 1, 4, 5, 10, 11);
  // The value -1 leaves the second slot empty. The two rivals are therefore numbered 7 and 8
  // without a gap, but they stand on places 6 and 8, the first and the third of their side.
  gd.gameTool.pvpRivalInfo = { data: plainTeam(gd, 2, -1, 1) } as PvpRival;
  await openMap(gameMode.pvp, 90001);
  const { mgr_game } = gd;
  const places = gd.mgr_table.getT_editerConfig().allMap![90001].brokenBridge;
  expect([...mgr_game.allloadFriend.keys()]).toEqual([1, 2, 3, 4, 5, 6].map((k) => `pvpRole_${k}`));
  const rivals = [...mgr_game.allloadMon.values()].map(({ Id, ts }) => [Id, ts.node.x, ts.node.y]);
  expect(rivals).toEqual([
    ['pvpEnemy_7', places[6].x, places[6].y],
    ['pvpEnemy_8', places[8].x, places[8].y],
  ]);
  expect([mgr_game.pvpRoleList, mgr_game.pvpGamePlayerUId, mgr_game.pvpEnemyPlayerUId]).toEqual([
    [6, 2],
    'pvpRole_2',
    'pvpEnemy_8',
  ]);
});

/** Returns the slot of the first house that can be entered in the first street, and the id of its room. */
function firstHouse(): [slot: string, layout: number] {
  const { builds } = game.gd.mgr_table.getT_mapLoadConfig()[1];
  // The kind isn't needed here. If no house had a room, find would return undefined and the test
  // would stop with an error.
  const [, slot, layout] = builds.find((text) => !text.endsWith('_0'))!.split('_');
  return [slot, Number(layout)];
}

describe('a room', () => {
  const enter = (buildId: string, editID: number): void => {
    // Doors don't work while this is false, so the door beside the arriving hero can't send him
    // back. The tests don't set it to true again: those that leave through the door rely on the
    // passage to do so.
    game.gd.mgr_game.isCanTransmit = false;
    game.gd.mgr_event.emit('onTransmitDoor', { targetType: room, targetId: 1, buildId, editID });
    game.step(0.1);
  };
  const leave = (buildId: string): void => {
    game.gd.mgr_event.emit('onTransmitDoor', { targetType: outMap, targetId: 1, buildId });
    game.step(0.1);
  };

  it('remembers which containers were searched, and which zombies were killed or wounded', async () => {
    await start();
    const { mgr_game, mgr_table, mgr_event } = game.gd;
    const { allRoom } = mgr_table.getT_editerConfig();
    const [, slot, layout] = mgr_table
      .getT_mapLoadConfig()[1]
      .builds.map((text) => text.split('_'))
      .find(([, , id]) => Object.keys(allRoom![id]?.allMonCre ?? {}).length > 1)!;
    const rows = mgr_table.getT_roomConfig()[1];
    // A chance of 1000 fills each free point, and a list with a single type fixes the choice, so
    // the test doesn't depend on random numbers.
    rows.monsters = rows.editId.map(() => [1000]);
    rows.monstersRate = rows.editId.map(() => ['1_1']);
    await openMap(gameMode.normal, 1);
    const saved = [...mgr_game.allloadMon_room.get(`room_${slot}`)!.values()];
    expect(saved.length).toBeGreaterThan(1);
    // The zombies of a room exist as data before anyone enters it. Changing their health here has
    // the same effect as a fight during an earlier visit.
    saved[0].hp = 0;
    saved[1].hp = 7;

    enter(slot, Number(layout));
    const inside = [...mgr_game.allloadMon.values()].filter(({ mapId }) => mapId === `room_${slot}`);
    // The dead zombie isn't created again, and the others keep their ids and their order.
    expect(inside.map(({ Id }) => Id)).toEqual(saved.slice(1).map(({ Id }) => Id));
    expect((inside[0].ts as unknown as { curRoleDt: { hp: number } }).curRoleDt.hp).toBe(7);
    const cols = pieces('pre_room', 'pre_col').map((node) => node.getComponent<pre_col>('pre_col')!);
    const ids = cols.map(({ curId }) => curId);
    mgr_event.emit('onSendCollection', ids[0]);
    leave(slot);
    expect(pieces('pre_room', 'pre_col')).toEqual([]);

    enter(slot, Number(layout));
    const again = pieces('pre_room', 'pre_col').map((node) => node.getComponent<pre_col>('pre_col')!);
    // The containers return with the same ids. The searched one has 0 left, and the others still
    // have 100.
    expect(again.map((col) => [col.curId, col.curHp])).toEqual(ids.map((id, i) => [id, i === 0 ? 0 : 100]));
    goHome();
    // What happened in the rooms is remembered for one sortie and forgotten at home.
    expect([mgr_game.allloadCol_room.size, mgr_game.allloadMon_room.size]).toEqual([0, 0]);
  });

  it('counts zombies that were killed there, even if the party leaves before they explode', async () => {
    await start();
    const { mgr_game, mgr_table } = game.gd;
    // The test needs a zombie that explodes after its death, because its kill is counted with a
    // delay.
    const [burster] = Object.entries(mgr_table.getT_monConfig()).find(([, { powerType }]) => powerType === 4)!;
    const { allRoom } = mgr_table.getT_editerConfig();
    const [, slot, layout] = mgr_table
      .getT_mapLoadConfig()[1]
      .builds.map((text) => text.split('_'))
      .find(([, , id]) => Object.keys(allRoom![id]?.allMonCre ?? {}).length)!;
    const rows = mgr_table.getT_roomConfig()[1];
    rows.monsters = rows.editId.map(() => [1000]);
    rows.monstersRate = rows.editId.map(() => [`${burster}_1`]);
    await openMap(gameMode.normal, 1);
    enter(slot, Number(layout));
    const inside = [...mgr_game.allloadMon.values()].filter(({ mapId }) => mapId === `room_${slot}`);
    // A zombie that isn't fully set up yet might miss the hit.
    await game.until(() => inside.every(({ ts }) => ts.isInitFinish));
    game.gd.mgr_event.emit(`onGameAtk${inside[0].Id}`, KILL);
    game.step(0.1);
    // The zombie has been hit, but it hasn't exploded yet, so the kill doesn't count so far.
    expect(mgr_game.killOutMapLoadMonNum).toBe(0);
    leave(slot);
    // Leaving removes the zombie before it explodes. The kill has to be counted at that moment, or
    // the street could end up with too few kills to open its exit.
    expect(mgr_game.killOutMapLoadMonNum).toBe(1);
  });

  it('has an exit that ignores a party that has just arrived, until the party walks away and comes back', async () => {
    await start();
    const { mgr_game } = game.gd;
    const [slot, layout] = firstHouse();
    await openMap(gameMode.normal, 1);
    enter(slot, layout);
    const hero = mgr_game.playerTs!.node;
    const at = { x: hero.x, y: hero.y };
    // Standing at the door after arriving doesn't lead out, however long it takes.
    game.step(3);
    expect(mgr_game.curMapType).toBe(room);
    leave(slot);
    enter(slot, layout);
    // Walking 150 away ends the grace period of the arrival, so the door takes notice of the hero
    // when he returns.
    hero.setPosition(at.x, at.y + 150);
    game.step(0.1);
    hero.setPosition(at.x, at.y);
    // The door reacts with a delay: after 0.3 seconds the hero is still inside, and 2 seconds
    // later he is out.
    game.step(0.3);
    expect(mgr_game.curMapType).toBe(room);
    game.step(2);
    expect(mgr_game.curMapType).toBe(outMap);
  });

  it('lets the hero keep walking while a key is held', async () => {
    await start();
    await openMap(gameMode.normal, 1);
    await game.until(() => game.gd.mgr_game.playerTs?.isInitFinish);
    // The key goes down before the passage and isn't pressed again, so the room has to take over
    // the direction that is already held.
    input.key('w', true);
    game.step(0.1);
    enter(...firstHouse());
    const { y } = game.gd.mgr_game.playerTs!.node;
    game.step(0.5);
    expect(game.gd.mgr_game.playerTs!.node.y).toBeGreaterThan(y + 40);
    // The input is shared by the whole module, so a key that stays down would move the hero in the
    // tests that follow.
    input.key('w', false);
  });

  /**
   * Each row: the case, two keys, each followed by how many seconds it is held (an empty key is a pause), and the map
   * on which the hero must be afterwards. S leads back to the door.
   */
  it.each([
    ['waits and then walks back to the door', '', 1.5, 's', 0.3, outMap],
    ['turns back immediately and keeps walking', 'd', 0.05, 's', 1.2, outMap],
    ['keeps walking towards the door from the start', 's', 3, '', 0, room],
    ['turns back only for a moment', 'd', 0.05, 's', 0.3, room],
    ['walks along the wall', '', 1.5, 'a', 0.2, room],
  ])('is left only on purpose (case: a hero who %s)', async (_, first, wait, then, hold, place) => {
    await start();
    const { mgr_game } = game.gd;
    await openMap(gameMode.normal, 1);
    await game.until(() => mgr_game.playerTs?.isInitFinish);
    enter(...firstHouse());
    // The same 0.3 seconds of S lead out after a pause of 1.5 seconds, but not after a step of
    // 0.05 seconds to the side. In that case S has to be held longer, as in the row with 1.2
    // seconds.
    for (const [key, seconds] of [
      [first, wait],
      [then, hold],
    ] as const) {
      input.key(key, true);
      game.step(seconds);
      input.key(key, false);
    }
    // Gives an exit that reacts late time to work, so a hero who is still inside now really stays
    // there.
    game.step(1);
    expect(mgr_game.curMapType).toBe(place);
  });
});

describe('a container', () => {
  it.each([
    [gameMode.normal, 1],
    [gameMode.cataclysm, 0],
  ])("gives its loot only once (mode: %i, entries in the sortie's loot list: %i)", async (mode, listed) => {
    await start();
    const { gd } = game;
    await openMap(gameMode.normal, 1);
    // The mode is changed after the map has opened, because a cataclysm map has no containers to
    // search.
    gd.mgr_game.setGameModeType(mode);
    const [{ Id }] = [...gd.mgr_game.allloadCol.values()];
    const tips = game.hear('onShowGetMaterial');
    const owned = (id: number): number => gd.getTopValueNumByType(id as never);
    // Notes the stock of the items 0 to 12 before the search.
    const before = Object.fromEntries(Array.from({ length: 13 }, (_, id) => [id, owned(id)]));
    gd.mgr_event.emit('onSendCollection', Id);
    // The second search must change nothing. If it gave loot again, the stock would rise by more
    // than the number in the tip.
    gd.mgr_event.emit('onSendCollection', Id);
    game.step(2);
    expect(tips.length).toBeGreaterThan(0);
    for (const { ID, num } of tips) expect(owned(ID)).toBe(before[ID] + num);
    expect(Object.keys(gd.mgr_game.goOutItemList_hard)).toHaveLength(listed);
  });
});

describe('a spawner', () => {
  const born = (): number[] => [...game.gd.mgr_game.allloadMon.values()].map(({ type }) => type);
  /** Opens a street whose zombies all come from the given spawners. All spawners use the first spawn area. */
  const withSpawners = async (mode: GameMode, mapId: number, rows: object[]): Promise<void> => {
    await start();
    const { mgr_table } = game.gd;
    // A spawner is written as its area and the id of its row, for example r1_90000 for the first
    // one.
    const ids = rows.map((row, i) => {
      Object.assign(mgr_table.getT_responseConfig(), { [90_000 + i]: row });
      return `r1_${90_000 + i}`;
    });
    // Normal streets and challenges read their spawners from different tables, so both are filled
    // and the helper works for either mode.
    Object.assign(mgr_table.getT_mapLoadConfig()[1], { response: ids, monsters: [0], monstersRate: [] });
    Object.assign(mgr_table.getT_gameModeMapInfoConfig()[10001], { response: ids });
    const inside = mgr_table.getT_roomConfig()[1];
    // Zombies in rooms would also be counted by born, so the rooms are emptied.
    inside.monsters = inside.editId.map(() => [0]);
    await openMap(mode, mapId);
  };

  it('sends the zombies of its wave one by one, and pauses while there are too many on the map', async () => {
    await withSpawners(gameMode.normal, 1, [
      { type: responseType.setTimeMonWave, otherDt1: 3, monWave: ['7_3', '2_1'] },
    ]);
    const { mgr_game } = game.gd;
    game.step(2.5);
    // The spawner waits for 3 seconds, so nothing may appear after 2.5.
    expect(born()).toEqual([]);
    game.step(1);
    // Pretends that 48 more zombies are on the map, which is enough to stop the spawner without
    // creating them.
    mgr_game.trueMonNodeNum += 48;
    const before = born().length;
    game.step(1);
    expect(born()).toHaveLength(before);
    mgr_game.trueMonNodeNum -= 48;
    game.step(0.23);
    // The zombies held back during the pause must not appear all at once: at most two may come in
    // 0.23 seconds.
    expect(born().length).toBeLessThanOrEqual(before + 2);
    game.step(1);
    // The wave follows the order of its list: three of type 7, then one of type 2.
    expect(born()).toEqual([7, 7, 7, 2]);
    expect(pieces('pre_map', 'pre_response')).toEqual([]);
  });

  it.each([1, 4])(
    'shares its clock with the other spawners of a challenge, so that together they send ten zombies per second (spawners: %i)',
    async (count) => {
      // At ten zombies per second, 2.2 seconds use up 22, so even a single wave of 30 doesn't run
      // out during the test.
      const row = { type: responseType.setTimeMonWave, otherDt1: 0, monWave: ['7_30'] };
      await withSpawners(gameMode.challenge, 10001, Array(count).fill(row));
      game.step(1.2);
      const before = game.gd.mgr_game.responMonNum;
      game.step(1);
      const { responMonNum } = game.gd.mgr_game;
      // The lower limit leaves room for the rounding of the clock to frames. Four spawners with
      // clocks of their own would send far more than ten.
      expect(responMonNum - before).toBeGreaterThanOrEqual(8);
      expect(responMonNum - before).toBeLessThanOrEqual(10);
    },
  );

  it('waits for the party to leave a house, and sends its wave only once', async () => {
    await withSpawners(gameMode.normal, 1, [{ type: responseType.roomOutMonWave, monWave: ['7_1'] }]);
    const { mgr_event } = game.gd;
    const [slot, editID] = firstHouse();
    const through = (targetType: typeof room | typeof outMap): void => {
      game.gd.mgr_game.isCanTransmit = false;
      mgr_event.emit('onTransmitDoor', { targetType, targetId: 1, buildId: slot, editID });
      game.step(0.5);
    };
    const warned = game.hear('onShowMonWaveWarn');
    // Entering the house must not start the wave. It starts when the party comes out, and a second
    // visit doesn't repeat it.
    through(room);
    expect(born()).toEqual([]);
    through(outMap);
    expect([born(), warned.length]).toEqual([[7], 1]);
    through(room);
    through(outMap);
    expect([born(), warned.length]).toEqual([[7], 1]);
  });
});

describe('a night', () => {
  /**
   * Returns to the camp in the evening. The first wave has three zombies. Each number in `later` adds a wave of one
   * zombie, which starts that many seconds after nightfall.
   */
  async function nightfall(...later: number[]): Promise<void> {
    await start();
    const { mgr_table, mgr_game, mgr_event } = game.gd;
    const areaIds = Object.keys(mgr_table.getT_editerConfig().allCamp![1].allResponse);
    const type = responseType.campMonWave;
    const waves = [{ type, monWave: ['1_3'] }, ...later.map((otherDt1) => ({ type, otherDt1, monWave: ['1_1'] }))];
    // The waves get the ids 90000, 90001 and so on, and each one uses a spawn area of its own, so
    // there can't be more waves than areas.
    Object.assign(mgr_table.getT_responseConfig(), Object.fromEntries(waves.map((wave, i) => [90_000 + i, wave])));
    Object.assign(mgr_table.getT_campMonConfig(), {
      1: { response: waves.map((_, i) => `${areaIds[i]}_${90_000 + i}`) },
    });
    await openMap(gameMode.normal, 1);
    // Saving is switched off as during a real sortie, so the test of a won night can see that it
    // is switched on again.
    game.gd.setIsSaveCache(false);
    // Night has to fall before the party returns, so that the camp opens in its night state.
    mgr_game.toNight();
    goHome();
    await game.until(() => mgr_game.playerTs?.isInitFinish);
    mgr_event.emit('onCampMonWave');
  }
  const kill = (): void => {
    const { mgr_game } = game.gd;
    for (const [id, { ts }] of mgr_game.allloadMon) {
      // Removes the zombies without a fight. The node, the list entry and the counter must change
      // together, or the check below would still find zombies. Deleting entries of a Map while
      // looping over it is allowed.
      ts.node.destroy();
      mgr_game.delMonInAllloadMon(id);
      mgr_game.subTrueMonList(1);
    }
    // A night isn't checked by the removal itself, so the question whether it is over follows
    // after the loop.
    mgr_game.isCampMonWaveEnd(1);
  };

  it("is won only when all its zombies are dead, including those that haven't appeared yet", async () => {
    await nightfall();
    const { mgr_game, netData } = game.gd;
    mgr_game.setBossRewardItem(enums.topValueType.gem, 5);
    const { gem } = netData;
    // The three zombies appear one by one. Killing the first leaves the map empty, but two are
    // still to come, so the night must go on.
    await game.until(() => mgr_game.allloadMon.size === 1);
    kill();
    expect([mgr_game.isNight, mgr_game.zombiesToCome]).toEqual([true, 2]);
    await game.until(() => mgr_game.zombiesToCome === 0);
    kill();
    expect([netData.surviveDay, game.gd.isSaveCache, netData.gem]).toEqual([2, true, gem + 5]);
    // No zombie is left, so this only repeats the check. The day and the reward must not be
    // counted again.
    kill();
    expect(netData.surviveDay).toBe(2);
  });

  it('starts the next wave early if no zombie is left, and ends after the last wave', async () => {
    await nightfall(10, 30);
    const { mgr_game } = game.gd;
    game.step(7);
    expect(mgr_game.allloadMon.size).toBe(3);
    kill();
    // This is about 8.5 seconds after nightfall. The second wave, planned for 10 seconds, is
    // already there because the map was empty.
    game.step(1.5);
    expect([mgr_game.allloadMon.size, mgr_game.zombiesToCome]).toEqual([1, 1]);
    // At about 28.5 seconds, the planned time of the second wave has passed without a repetition,
    // and the third wave isn't due before 30.
    game.step(20);
    expect(mgr_game.allloadMon.size).toBe(1);
    kill();
    // The map is empty, but the last wave is still missing.
    expect(mgr_game.isNight).toBe(true);
    game.step(3);
    expect(mgr_game.allloadMon.size).toBe(1);
    kill();
    expect(mgr_game.isNight).toBe(false);
  });

  it('ends only once, even if the camp falls while the last zombie dies', async () => {
    await nightfall();
    const asked = game.hear('onShowUI');
    const { mgr_game, netData } = game.gd;
    mgr_game.endInDefeat();
    // Together with the removal of the zombies, this meets the conditions of a victory, although
    // the defeat has already ended the night.
    mgr_game.zombiesToCome = 0;
    kill();
    // A victory would have raised the day to 2. It stays at 1.5, and only one closing window is
    // requested.
    expect(netData.surviveDay).toBe(1.5);
    expect(asked.map(({ name }) => name)).toEqual(['layer_dayEnd']);
  });
});
