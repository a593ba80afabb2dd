import { GD } from '../../center/GD';
import type { LoadedUnit } from '../../center/gameMgr/state';
import { defines, enums } from '../../configs';
import type { Component, Node, Point } from '../../engine';
import type { BulletDt, DebuffInfo, FireBlastEntry, HurtInfo } from '../../libs/payloads';
import { shake } from '../world/shake';
import { playEffect } from './pre_effect';

/* What a shot does to whom it meets and where it ends. Who has left the field meanwhile hears nothing of it. */

const { audioType, debuffType, dotType, effectType, gameMode, gameZIndex } = enums;
const { hurtFromId, hurtReach, hurtType, roleState } = enums;

/** Effects that lie over everybody, at the first hit and as burning ground; the others lie on the ground. */
const EFFECTS_ABOVE_UNITS = [1, 8, 10, 12, 14, 15, 16, 17, 18, 21, 22, 23, 24];
const GROUND_ABOVE_UNITS = EFFECTS_ABOVE_UNITS.filter((n) => n !== 18 && n !== 21);
/** Fire, unless the shot says otherwise. */
const DEFAULT_FIRE = 2;

/** How hard the hero's bomb shakes the picture. */
const BOMB_SHAKE = 13;
/** How loud a shell bursts: it has been heard leaving. */
const SHELL_VOLUME = 0.6;

const skillEffect = (n: number): string => `skillEffect_${n}`;
const depth = (n: number, over: readonly number[]): number =>
  over.includes(n) ? gameZIndex.poison : gameZIndex.fireBullet;

const isZombies = ({ from }: BulletDt): boolean => from === hurtFromId.monster;
const isRivals = ({ from }: BulletDt): boolean => from === hurtFromId.pvpEnemy;

/** What everybody gets whom the shot hits. A sword's wave counts as a hit from near by. */
export function hitOfShot(dt: BulletDt): HurtInfo {
  return {
    fromID: dt.fromID,
    from: dt.from,
    atkNum: dt.atkNum,
    audioType: dt.audioType,
    hurtType: hurtType.normal,
    level: dt.level,
    isCrit: dt.isCrit,
    isNoMiss: dt.isNoMiss,
    giddyTime: dt.giddyTime,
    atkType: dt.bodyType === 1 && !isZombies(dt) ? hurtReach.melee : hurtReach.ranged,
    canCallMon: dt.canCallMon,
    suckBloodRatio: dt.suckBloodRatio,
    killAddHp: dt.killAddHp,
    deBuff: dt.deBuff ?? [],
    isAtkBoss: dt.isAtkBoss ?? 1,
    blindTime: dt.blindTime,
    isBlind: dt.isBlind,
  };
}

export function strike(id: string, hit: HurtInfo, times = 1): void {
  for (let i = 0; i < times; i++) GD.instance.mgr_event.emit(`onGameAtk${id}`, hit);
}

// Whom it meets

/** A unit as shots know it: heroes by `uId`, zombies by `id`. */
type Target = LoadedUnit['ts'] & Component & { readonly id: string; readonly uId?: string };

export interface ShotTarget {
  /** Unit or piece of the map. */
  id: string;
  /** It can be hurt; otherwise it is a wall. */
  isTarget: boolean;
  /** Where a unit is hit. */
  body: Point | null;
  /** Shots that can go through one do so. */
  isPierced: boolean;
}

const MAP_PIECES = ['pre_build', 'pre_col', 'pre_dec'];
/** Whom the zombies' and the rival's shots hit, and whom all others do. In a duel raised zombies are on both sides. */
const HEROES = ['gamePlayer', 'pre_friend', 'pre_pvpRole'];
const ZOMBIES = ['pre_mon', 'pre_pvpEnemy'];
const SUMMONED_ZOMBIE = 'pre_callZombie';

/** What the shot has run into. Friends, the dead and the unfinished are air, and so is a wall that stops no shots. */
export function targetOfShot(dt: BulletDt, node: Node): ShotTarget | null {
  const { mgr_game, mgr_body } = GD.instance;
  const isHostile = isZombies(dt) || isRivals(dt);
  const isDuel = mgr_game.isDuel();
  const { name } = node;
  const unit = node.getComponent<Target>(name);
  const isRaised = name === SUMMONED_ZOMBIE && (isDuel || isHostile);
  if (isRaised || (isHostile ? HEROES : ZOMBIES).includes(name)) {
    if (!unit?.isInitFinish || unit.roleState === roleState.die) return null;
    const id = name === hurtFromId.gamePlayer ? name : (unit.uId ?? unit.id);
    if (isRaised && isDuel && !(isHostile ? mgr_game.allloadFriend : mgr_game.allloadMon).has(id)) return null;
    return { id, isTarget: true, body: unit.bodyPos, isPierced: !isHostile || isDuel };
  }
  if (!MAP_PIECES.includes(name) || dt.bodyType === 1) return null;
  const id = node.getComponent<Component & { curId: string }>(name)!.curId;
  if (mgr_game.gameModeType === gameMode.brokenBridge) {
    if (!isHostile) return null;
    if (name === 'pre_build') return { id, isTarget: true, body: null, isPierced: false };
  }
  return mgr_body.isCollisionBody(id, dt.mapType) ? { id, isTarget: false, body: null, isPierced: false } : null;
}

/** Everybody whom the shot's side strikes around a point. */
function within(dt: BulletDt, range: number, at: Point): string[] {
  const { mgr_game } = GD.instance;
  if (isZombies(dt)) return mgr_game.getAllPlayerByRange(range, at, dt.mapId);
  return isRivals(dt) ? mgr_game.getPvPAllMonByRange(range, at) : mgr_game.getAllMonByRange(range, at, dt.mapId);
}

// Where it ends

/** A shell bursts. */
export function splash(dt: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const burst = { ...hit, burst: at };
  GD.instance.mgr_game.playAudio(audioType.baozha, false, SHELL_VOLUME);
  for (const id of within(dt, defines.shellRange, at)) strike(id, burst, dt.doubleHitNum);
  showImpact(dt, layer, at);
}

/** The hero's bomb. */
export function blast(dt: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const { mgr_game } = GD.instance;
  const outline = defines.thumpPoints[1].map(([x, y]) => ({ x: at.x + x, y: at.y + y }));
  const victims = isRivals(dt)
    ? mgr_game.getPvPAllMonByPointList(outline, true)
    : mgr_game.getAllMonByPointList(outline, dt.mapId, true);
  playEffect(layer, at, effectType.liangziboom, { mapType: dt.mapType, zIndex: gameZIndex.bomb });
  mgr_game.playAudio(audioType.boom);
  shake(BOMB_SHAKE);
  const burst = { ...hit, burst: at };
  for (const id of victims) strike(id, burst);
}

/** What a zombie has thrown comes down: one of those who stand close to it is hit. */
export function hitNearTarget(dt: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const id = GD.instance.mgr_game.getNearestPlayerNodeByPos(at, defines.throwDt[1], dt.mapId);
  showImpact(dt, layer, at);
  if (id) strike(id, { ...hit, isNoMiss: false });
}

function showImpact({ effectList = [], fireBList, mapType }: BulletDt, layer: Node, at: Point): void {
  // A single one is how the ground burns.
  if (!effectList.length || (fireBList.length && effectList.length < 2)) return;
  const [n] = effectList;
  playEffect(layer, at, skillEffect(n), { mapType, zIndex: depth(n, EFFECTS_ABOVE_UNITS) });
}

/** Leaves ground that burns or slows, and goes on doing so when the shot and who has fired it are gone. */
export function burn(dt: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const n = dt.effectList?.at(-1) ?? DEFAULT_FIRE;
  for (const area of dt.fireBList) {
    playEffect(layer, at, skillEffect(n), {
      mapType: dt.mapType,
      zIndex: depth(n, GROUND_ABOVE_UNITS),
      extra: area.fireBTime,
      done: tickOf(dt, hit, area, { x: at.x, y: at.y }),
    });
  }
}

function tickOf(dt: BulletDt, hit: HurtInfo, area: FireBlastEntry, at: Point): () => void {
  const { fireBRange, dotRatioNum } = area;
  if (area.dotType === dotType.slow) {
    const { fromID, from } = dt;
    const slow: DebuffInfo = {
      ...{ fromID, from, debuffType: debuffType.slow },
      debuffNum: dotRatioNum,
      debuffTimeNum: defines.fireBHurtTime + defines.dotUseTime / 3,
    };
    return () => {
      for (const id of within(dt, fireBRange, at)) GD.instance.mgr_event.emit(`onGameDebuff${id}`, slow);
    };
  }
  const burnt: HurtInfo = { ...hit, atkNum: hit.atkNum * dotRatioNum, audioType: '', isNoMiss: true, isTick: true };
  // There the shot alone stuns: nobody can leave the ground that would go on doing so to a whole team.
  if (GD.instance.mgr_game.isDuel()) burnt.giddyTime = 0;
  return () => {
    for (const id of within(dt, fireBRange, at)) strike(id, burnt);
  };
}
