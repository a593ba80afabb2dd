/*
 * Checks which targets the GameMgr picks for heroes, zombies and pets. Each case puts units
 * straight into the manager's collections, and then asks for the nearest target or for all targets
 * in an area. The two kinds of search follow different rules about dead, unfinished and large
 * units, so many cases ask both about the same field. The manager is new for each case, with the
 * player on the map that most units share.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { GameMgr } from '../../src/center/gameMgr/GameMgr';
import type { FieldHero, FieldUnit } from '../../src/center/gameMgr/state';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { createHub, createUnit } from './field';

const { gameMode, mapType, roleState } = enums;
const DEAD = { roleState: roleState.die };
const MAP = 'map_1';
const here = { x: 0, y: 0 };
const square = (x: number, y: number, half: number) => [
  { x: x - half, y: y - half },
  { x: x + half, y: y - half },
  { x: x + half, y: y + half },
  { x: x - half, y: y + half },
];

let game: GameMgr;
beforeEach(() => {
  // Only type 2 has a hit range, which the case with the large zombie needs.
  game = createHub({ gameCfg_monsterInfo: { 1: {}, 2: { hitRange: 30 } } }).mgr_game;
  game.setPlayerInMapType(MAP);
});
/**
 * The order of these calls matters, because the first registered zombie wins a tie.
 */
const zombie = (Id: string, ts: FieldUnit, type = 1, mapId = MAP): void =>
  void game.allloadMon.set(Id, { Id, ts, type, mapId, mapType: mapType.outMap });
const companion = (Id: string, ts: FieldHero): void => void game.allloadFriend.set(Id, { Id, ts });

describe("a hero's target", () => {
  // Both 'first' and 'second' are 50 away, so a range of 49 finds neither. The search for the
  // nearest skips 'coming', which isn't initialised yet, but the search for all includes it. That
  // search also includes 'far' at exactly 90, so the limit itself counts as in range. The check of
  // a single zombie accepts even a dead one.
  it('is the nearest zombie in range, and the first registered one if several are equally near', () => {
    zombie('far', createUnit(90, 0));
    zombie('first', createUnit(0, 50));
    zombie('second', createUnit(50, 0));
    zombie('dead', createUnit(10, 0, DEAD));
    zombie('coming', createUnit(10, 0, { isInitFinish: false }));
    zombie('elsewhere', createUnit(10, 0), 1, 'room_b5');
    expect(game.getMonByNearest(100, here, MAP)).toBe('first');
    expect(game.getMonByNearest(49, here, MAP)).toBeNull();
    expect(game.getAllMonByRange(90, here, MAP)).toEqual(['far', 'first', 'second', 'coming']);
    expect([game.isMonInAtkRange(here, 10, 'dead'), game.isMonInAtkRange(here, 10, 'nobody')]).toEqual([true, false]);
  });

  // The centre is 120 away, but a hit range of 30 brings the body within 90. In pvp the hit range
  // doesn't count, and 120 is more than 100.
  it('can be a large zombie whose body reaches into range, but not in a duel', () => {
    zombie('large', createUnit(120, 0), 2);
    expect(game.getMonByNearest(100, here, MAP)).toBe('large');
    expect(game.getAllMonByPointList(square(0, 0, 85), MAP)).toEqual(['large']);
    game.setGameModeType(gameMode.pvp);
    expect(game.getMonByNearest(100, here, MAP)).toBeNull();
    expect(game.getAllMonByPointList(square(0, 0, 85), MAP)).toEqual([]);
  });

  // Shots aim 50 above a unit, so both aim points lie at y 0. The wall covers x 20 to 30 there and
  // blocks only the way to (50, 0). Without the last argument walls are ignored, and 'hidden' wins
  // with a distance of about 71 against 94.
  it('is never behind a wall when the hero shoots', () => {
    zombie('hidden', createUnit(50, -50));
    zombie('open', createUnit(-80, -50));
    game.gd.mgr_body.addBodyBox('wall', square(25, 0, 5), mapType.outMap);
    expect(game.getMonByNearest(100, here, MAP)).toBe('hidden');
    expect(game.getMonByNearest(100, here, MAP, true)).toBe('open');
  });
});

// The hero is dead in these cases. The search for the nearest still returns 'gamePlayer', but the
// area searches leave the hero out. The dead companion is skipped although it is nearer than the
// living one.
describe("a zombie's target", () => {
  beforeEach(() => {
    game.playerTs = createUnit(0, 50, DEAD);
    companion('fri_1', createUnit(50, 0));
    companion('fri_2', createUnit(30, 0, DEAD));
  });

  it("is the player's hero rather than an equally near companion, but only on the hero's map", () => {
    expect(game.getNearestPlayerNodeByPos(here, 60, MAP)).toBe('gamePlayer');
    expect(game.getNearestPlayerNodeByPos(here, 60, 'room_b5')).toBeNull();
    expect(game.getAllPlayerByRange(60, here, MAP)).toEqual(['fri_1']);
    expect(game.getAllPlayerByPointList(square(0, 0, 60), MAP)).toEqual(['fri_1']);
  });

  // The building's near side is at x 40, so it is nearer than the hero and the companion at 50.
  // Area searches include it only if the last argument is true.
  it('can be a building in the camp', () => {
    const build = { Id: 'campBuild_1', body: square(100, 0, 60), ts: { curHp: 5 } };
    game.allloadCampBuild.set(build.Id, build);
    expect(game.getNearestPlayerNodeByPos(here, 60, MAP)).toBe('campBuild_1');
    expect(game.getAllPlayerByRange(45, here, MAP, true)).toEqual(['campBuild_1']);
    expect(game.getAllPlayerByRange(45, here, MAP)).toEqual([]);
  });

  // A companion in range isn't enough here: without a gate the result is null.
  it('can only be the defended target on the bridge, but area attacks also reach companions', () => {
    game.setGameModeType(gameMode.brokenBridge);
    expect(game.getNearestPlayerNodeByPos(here, 60, MAP)).toBeNull();
    const gate = { Id: 'defBuild_1', body: square(100, 0, 60), ts: { buildHp: 5 } };
    game.allloadDefBulid.set(gate.Id, gate);
    expect(game.getNearestPlayerNodeByPos(here, 60, MAP)).toBe('defBuild_1');
    // The manager holds this same object, so the change takes effect without registering the gate
    // again.
    gate.ts.buildHp = 0;
    expect(game.getNearestPlayerNodeByPos(here, 60, MAP)).toBeNull();
    expect(game.getAllPlayerByRange(60, here, MAP)).toEqual(['defBuild_1', 'fri_1']);
  });
});

it("a pet finds the nearest container that isn't empty", () => {
  // A container with curHp 0 counts as empty, and is skipped even if it is the nearest.
  const box = (Id: string, x: number, curHp: number): void => {
    const ts = { node: createUnit(x, 0).node, mapId: MAP, curHp, searchPos: { x, y: 0 } };
    game.allloadCol.set(Id, { Id, ts, mapId: MAP, type: 1 });
  };
  box('empty', 5, 0);
  box('far', 40, 100);
  box('near', 20, 100);
  expect(game.getColByNearest(here, MAP)).toBe('near');
  expect(game.getColByNearest(here, 'room_b5')).toBeNull();
});

it('a random position near a unit at the edge is always inside the map', () => {
  game.setMapLimitPosInCurMap([-100, 100, -100, 100]);
  env.random = () => 0.99;
  // The random direction is almost straight to the right.
  const place = game.getRanPosInPlayer({ x: 95, y: 0 }, 50);
  // From x 95, a move of more than 5 to the right would leave the map, so x ends on the limit.
  expect(place.x).toBe(100);
  expect(Math.abs(place.y)).toBeLessThan(5);
});

// Zombies follow the opposite rule: among them, the first one wins a tie. The check with toBe also
// demands the very object from the list, not a copy.
it('if two places are equally near, the one later in the list is chosen', () => {
  const places = [
    { x: 5, y: 0 },
    { x: 0, y: 5 },
    { x: 9, y: 0 },
  ];
  expect(game.findNearstPos(here, places)).toBe(places[1]);
});
