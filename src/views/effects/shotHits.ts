import { GD } from '../../center/GD';
import type { LoadedUnit } from '../../center/gameMgr/state';
import { defines, enums } from '../../configs';
import type { Component, Node, Point } from '../../engine';
import type { BulletDt, DebuffInfo, FireBlastEntry, HurtInfo } from '../../libs/payloads';
import { shake } from '../world/shake';
import { playEffect } from './pre_effect';

/* Finds the targets of projectiles and applies hits to them. Units that have left the field aren't affected. */

const { audioType, debuffType, dotType, effectType, gameMode, gameZIndex } = enums;
const { hurtFromId, hurtReach, hurtType, roleState } = enums;

/**
 * Numbers of the effects that are drawn above units: first those for hits, then those for burning ground. All other
 * effects are drawn on the ground.
 */
const EFFECTS_ABOVE_UNITS = [1, 8, 10, 12, 14, 15, 16, 17, 18, 21, 22, 23, 24];
const GROUND_ABOVE_UNITS = EFFECTS_ABOVE_UNITS.filter((n) => n !== 18 && n !== 21);
/** Number of the default effect for burning ground. */
const DEFAULT_FIRE = 2;

/** Strength of the screen shake for a hero's bomb. */
const BOMB_SHAKE = 13;
/** Volume of a shell's explosion, reduced because the player has already heard the shot. */
const SHELL_VOLUME = 0.6;

const skillEffect = (n: number): string => `skillEffect_${n}`;
const zIndexOf = (n: number, over: readonly number[]): number =>
  over.includes(n) ? gameZIndex.poison : gameZIndex.fireBullet;

const isFromZombie = ({ from }: BulletDt): boolean => from === hurtFromId.monster;
const isFromRival = ({ from }: BulletDt): boolean => from === hurtFromId.pvpEnemy;

/** Creates the hit that a shot deals to its targets. A sword's wave counts as a melee attack. */
export function hitOfShot(shot: BulletDt): HurtInfo {
  return {
    fromID: shot.fromID,
    from: shot.from,
    atkNum: shot.atkNum,
    audioType: shot.audioType,
    hurtType: hurtType.normal,
    level: shot.level,
    isCrit: shot.isCrit,
    isNoMiss: shot.isNoMiss,
    giddyTime: shot.giddyTime,
    atkType: shot.bodyType === 1 && !isFromZombie(shot) ? hurtReach.melee : hurtReach.ranged,
    canCallMon: shot.canCallMon,
    suckBloodRatio: shot.suckBloodRatio,
    killAddHp: shot.killAddHp,
    deBuff: shot.deBuff ?? [],
    isAtkBoss: shot.isAtkBoss ?? 1,
    blindTime: shot.blindTime,
    isBlind: shot.isBlind,
  };
}

export function strike(id: string, hit: HurtInfo, times = 1): void {
  for (let i = 0; i < times; i++) GD.instance.mgr_event.emit(`onGameAtk${id}`, hit);
}

// Targets

/** A unit as a target of shots. Heroes are identified by `uId`, zombies by `id`. */
type Target = LoadedUnit['ts'] & Component & { readonly id: string; readonly uId?: string };

export interface ShotTarget {
  /** Id of a unit or a map object. */
  id: string;
  /** If false, the target is a wall. */
  canBeHurt: boolean;
  /** The point at which a unit is hit. Null for other targets. */
  body: Point | null;
  /** Whether piercing shots fly through the target. */
  canBePierced: boolean;
}

const MAP_PIECES = ['pre_build', 'pre_col', 'pre_dec'];
/**
 * Names of the nodes that shots can hit. Zombies and the rival hit `PLAYER_SIDE`, and all others hit `ENEMIES`.
 * Summoned zombies fight for the player or, in a duel, for either side.
 */
const PLAYER_SIDE = ['gamePlayer', 'pre_friend', 'pre_pvpRole'];
const ENEMIES = ['pre_mon', 'pre_pvpEnemy'];
const SUMMONED_ZOMBIE = 'pre_callZombie';

/**
 * Returns the target that the shot has touched. Returns null for allies, dead units, units whose figure hasn't loaded,
 * and walls that don't stop the shot.
 */
export function targetOfShot(shot: BulletDt, node: Node): ShotTarget | null {
  const { mgr_game, mgr_body } = GD.instance;
  const isHostile = isFromZombie(shot) || isFromRival(shot);
  const isDuel = mgr_game.isDuel();
  const { name } = node;
  const unit = node.getComponent<Target>(name);
  const isSummoned = name === SUMMONED_ZOMBIE && (isDuel || isHostile);
  if (isSummoned || (isHostile ? PLAYER_SIDE : ENEMIES).includes(name)) {
    if (!unit?.isInitFinish || unit.roleState === roleState.die) return null;
    const id = name === hurtFromId.gamePlayer ? name : (unit.uId ?? unit.id);
    if (isSummoned && isDuel && !(isHostile ? mgr_game.allloadFriend : mgr_game.allloadMon).has(id)) return null;
    return { id, canBeHurt: true, body: unit.bodyPos, canBePierced: !isHostile || isDuel };
  }
  if (!MAP_PIECES.includes(name) || shot.bodyType === 1) return null;
  const id = node.getComponent<Component & { curId: string }>(name)!.curId;
  if (mgr_game.gameModeType === gameMode.brokenBridge) {
    if (!isHostile) return null;
    if (name === 'pre_build') return { id, canBeHurt: true, body: null, canBePierced: false };
  }
  return mgr_body.isCollisionBody(id, shot.mapType) ? { id, canBeHurt: false, body: null, canBePierced: false } : null;
}

/** Returns the ids of the shot's enemies around a point. */
function within(shot: BulletDt, range: number, at: Point): string[] {
  const { mgr_game } = GD.instance;
  if (isFromZombie(shot)) return mgr_game.getAllPlayerByRange(range, at, shot.mapId);
  return isFromRival(shot) ? mgr_game.getPvPAllMonByRange(range, at) : mgr_game.getAllMonByRange(range, at, shot.mapId);
}

// Explosions and burning ground

export function explodeShell(shot: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const explosion = { ...hit, explosionPoint: at };
  GD.instance.mgr_game.playAudio(audioType.baozha, false, SHELL_VOLUME);
  for (const id of within(shot, defines.shellRange, at)) strike(id, explosion, shot.doubleHitNum);
  showImpact(shot, layer, at);
}

export function explodeBomb(shot: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const { mgr_game } = GD.instance;
  const outline = defines.thumpPoints[1].map(([x, y]) => ({ x: at.x + x, y: at.y + y }));
  const victims = isFromRival(shot)
    ? mgr_game.getPvPAllMonByPointList(outline, true)
    : mgr_game.getAllMonByPointList(outline, shot.mapId, true);
  playEffect(layer, at, effectType.liangziboom, { mapType: shot.mapType, zIndex: gameZIndex.bomb });
  mgr_game.playAudio(audioType.boom);
  shake(BOMB_SHAKE);
  const explosion = { ...hit, explosionPoint: at };
  for (const id of victims) strike(id, explosion);
}

/** Called when an object thrown by a zombie lands. It hits only the nearest target. */
export function hitOneNearby(shot: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const id = GD.instance.mgr_game.getNearestPlayerNodeByPos(at, defines.throwDt[1], shot.mapId);
  showImpact(shot, layer, at);
  if (id) strike(id, { ...hit, isNoMiss: false });
}

function showImpact({ effectList = [], fireBList, mapType }: BulletDt, layer: Node, at: Point): void {
  // If the shot leaves burning ground and has only one effect, that effect is for the ground.
  if (!effectList.length || (fireBList.length && effectList.length < 2)) return;
  const [n] = effectList;
  playEffect(layer, at, skillEffect(n), { mapType, zIndex: zIndexOf(n, EFFECTS_ABOVE_UNITS) });
}

/** Creates burning or slowing ground. It remains even if the attacker has left the field. */
export function createHazard(shot: BulletDt, hit: HurtInfo, layer: Node, at: Point): void {
  const { mgr_event, mgr_game } = GD.instance;
  const n = shot.effectList?.at(-1) ?? DEFAULT_FIRE;
  const isNearHeroes = isFromZombie(shot) && shot.mapId === mgr_game.inMapType;
  for (const area of shot.fireBList) {
    if (isNearHeroes && area.dotType === dotType.burn) {
      const { fireBRange: radius, fireBTime: seconds } = area;
      mgr_event.emit('onGroundBurns', { center: { x: at.x, y: at.y }, radius, seconds });
    }
    playEffect(layer, at, skillEffect(n), {
      mapType: shot.mapType,
      zIndex: zIndexOf(n, GROUND_ABOVE_UNITS),
      seconds: area.fireBTime,
      reach: area.fireBRange,
      callback: tickOf(shot, hit, area, { x: at.x, y: at.y }),
    });
  }
}

function tickOf(shot: BulletDt, hit: HurtInfo, area: FireBlastEntry, at: Point): () => void {
  const { fireBRange, dotRatioNum } = area;
  if (area.dotType === dotType.slow) {
    const { fromID, from } = shot;
    const slow: DebuffInfo = {
      ...{ fromID, from, debuffType: debuffType.slow },
      debuffNum: dotRatioNum,
      debuffTimeNum: defines.fireBHurtTime + defines.dotUseTime / 3,
    };
    return () => {
      for (const id of within(shot, fireBRange, at)) GD.instance.mgr_event.emit(`onGameDebuff${id}`, slow);
    };
  }
  const burnHit: HurtInfo = { ...hit, atkNum: hit.atkNum * dotRatioNum, audioType: '', isNoMiss: true, isTick: true };
  // In duels, burning ground doesn't stun. Teams can't walk out of it, so they would be stunned permanently.
  if (GD.instance.mgr_game.isDuel()) burnHit.giddyTime = 0;
  return () => {
    for (const id of within(shot, fireBRange, at)) strike(id, burnHit);
  };
}
