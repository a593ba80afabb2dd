import { GD } from '../../center/GD';
import { defines, enums, type MapType } from '../../configs';
import { component, Skeleton, type AssetKinds, type Node, type NodeSpec, type Point } from '../../engine';
import type { HurtInfo } from '../../libs/payloads';
import { BaseView } from '../host/baseView';
import { PAUSE_CHECK_INTERVAL } from '../units/shared/gameTime';
import { lightFlash } from '../world/lighting';
import { BEAM, EFFECTS, LOADERS, MUZZLE, type EffectKind } from './effectKinds';

const { fireGun, specialBullet, skillEffect_19: HOLE } = enums.effectType;

/** Muzzle flashes and beams. Each weapon has its own. */
type WeaponEffect = typeof fireGun | typeof specialBullet;

/** Tolerance in seconds for ticks, because frame times don't add up exactly. */
const EPSILON = 1e-6;

/** Called when an effect hits or ends, and at every tick. Black holes pass their id and whether they are pulling. */
export type EffectCallback = (isPulling: boolean, hole: string) => void;

/** Data of a black hole in a duel. `side` is 2 for the rival. */
export type BlackHoleData = readonly [side: number, radius: number, center: Point, map: string, hit: HurtInfo];

/**
 * A visual effect, such as a flash, an explosion or burning ground. It can also be attached to a unit while a skill is
 * active.
 */
export class pre_effect extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_effect',
    children: [{ name: 'sp_effect', components: [component(Skeleton)] }],
  };

  private readonly sp_effect = this.find('sp_effect', Skeleton);

  /** Name of the effect, used to find it on a unit. "" while nothing is playing. */
  curEffect = '';
  mapType: MapType = enums.mapType.gameOut;
  isUse = false;
  /** Whether the effect is sorted by depth among the units of a map. Such effects never tick. */
  isInWorld = false;
  /** Id of a black hole, which identifies it to its victims. */
  flagId = '';

  private kind: EffectKind | undefined;
  private nextFc: EffectCallback | null = null;
  /** Data of a black hole in a duel, or null for all other effects. */
  private pvpEffectDate: BlackHoleData | null = null;
  /** Duration in seconds of an effect that ticks. Unlimited by default. */
  private lifetime = Infinity;
  /** Radius in which the effect deals damage. If the art is smaller, it is enlarged to this radius. */
  reach = 0;
  /** Seconds since the effect started and since its last tick. */
  private aniTimeCount = 0;
  private curAniTime = 0;
  /** Incremented for each new effect. Art that finishes loading after the node has been reused is ignored. */
  private playId = 0;

  override onLoad(): void {
    this.sp_effect.onComplete = this.onComplete;
    this.on('onGamePause', this.onGamePause);
    this.on('onClearMapNode', this.onClearMapNode);
  }

  /**
   * Plays an effect. `secondsOrWeaponEffect` is the duration of an effect that ticks, `fireGun` for a muzzle flash, or
   * `specialBullet` for a beam.
   */
  playEffect(
    name: string,
    mapType: MapType,
    isInWorld = false,
    callback: EffectCallback | null = null,
    secondsOrWeaponEffect?: number | WeaponEffect,
  ): void {
    const kind =
      secondsOrWeaponEffect === fireGun ? MUZZLE : secondsOrWeaponEffect === specialBullet ? BEAM : EFFECTS[name];
    this.begin(name, kind, mapType, isInWorld);
    this.nextFc = callback;
    if (typeof secondsOrWeaponEffect === 'number') this.lifetime = secondsOrWeaponEffect;
    this.load();
  }

  /** Plays a black hole in a duel. It deals its own damage instead of using a callback. Currently unused. */
  playEffectPvP(name: string, mapType: MapType, isInWorld: boolean, data: BlackHoleData, seconds: number): void {
    this.begin(name, name === HOLE ? EFFECTS[name] : undefined, mapType, isInWorld);
    this.pvpEffectDate = data;
    this.lifetime = seconds;
    this.load();
  }

  private begin(name: string, kind: EffectKind | undefined, mapType: MapType, isInWorld: boolean): void {
    this.isUse = true;
    this.playId++;
    this.curEffect = name;
    this.kind = kind;
    this.mapType = mapType;
    this.isInWorld = isInWorld;
    this.node.opacity = 255;
    this.sp_effect.node.active = false;
    this.sp_effect.paused = false;
    if (kind?.end === 'asBlackHole') this.flagId = `blackHole_${++this.gd.mgr_game.blackHoleNum}`;
  }

  private load(): void {
    const { kind, curEffect, playId, gd } = this;
    if (!kind) return;
    const { source, name = curEffect } = kind;
    const show = (data: AssetKinds['skeleton'] | null): void => {
      if (playId === this.playId && this.isUse && this.valid) this.show(kind, data);
    };
    if (source === 'preloaded') show(gd.uiRes.getSpine(name));
    else gd.gameTool[LOADERS[source]](name, show);
  }

  private show(kind: EffectKind, data: AssetKinds['skeleton'] | null): void {
    const { sp_effect } = this;
    const { end, scale = 1, hitAt } = kind;
    if (!data) {
      // The callback must run even if the art is missing.
      if (end === 'afterAnimation') this.delMyself();
      return;
    }
    if (sp_effect.data !== data) sp_effect.data = data;
    sp_effect.node.active = true;
    sp_effect.node.scale = Math.max(scale, (2 * this.reach) / sp_effect.node.width);
    const { worldX, worldY } = this.node;
    if (kind === MUZZLE) lightFlash(worldX, worldY, 240, 0.12);
    else if (kind.source === 'bulletEffect') lightFlash(worldX, worldY, 340, 0.4);
    sp_effect.play('animation', end !== 'afterAnimation');
    if (hitAt !== undefined) this.scheduleOnce(this.strike, sp_effect.clipLength('animation') * hitAt);
  }

  private readonly strike = (): void => {
    const { nextFc } = this;
    if (this.gd.mgr_game.isPause) {
      this.scheduleOnce(this.strike, PAUSE_CHECK_INTERVAL);
      return;
    }
    this.nextFc = null;
    nextFc?.(false, '');
  };

  private readonly onComplete = (): void => {
    if (this.kind?.end === 'afterAnimation') this.delMyself(!this.isAfterDefeat);
  };

  /** Whether the hero has died and the game waits for the result screen. Effects can't hit anyone then. */
  private get isAfterDefeat(): boolean {
    const { isPause, playerTs } = this.gd.mgr_game;
    return isPause && playerTs?.roleState === enums.roleState.die;
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    if (!this.isUse || mgr_game.isPause) return;
    if (this.isInWorld) {
      mgr_game.setGameIndexInMainLand(this.node);
      return;
    }
    const ends = this.kind?.end;
    if (ends !== 'afterTime' && ends !== 'asBlackHole') return;
    this.aniTimeCount += dt;
    this.curAniTime += dt;
    if (this.curAniTime >= defines.fireBHurtTime - EPSILON) {
      this.curAniTime -= defines.fireBHurtTime;
      this.tick();
    }
    if (this.isUse && this.aniTimeCount >= this.lifetime - EPSILON)
      this.delMyself(ends === 'asBlackHole', ends === 'asBlackHole');
  }

  private tick(): void {
    const { flagId, pvpEffectDate } = this;
    if (pvpEffectDate) pullUnits(pvpEffectDate, true, flagId);
    else this.nextFc?.(this.kind?.end === 'asBlackHole', flagId);
  }

  /** Ends the effect. The callback only runs if `isDone` is true. With `isBurst`, a black hole releases its victims. */
  delMyself(isDone = true, isBurst = false): void {
    // The effect may already have been removed together with its unit.
    if (!this.isUse || !this.valid) return;
    const { node, sp_effect, nextFc, pvpEffectDate, flagId } = this;
    this.isUse = false;
    this.isInWorld = false;
    this.nextFc = null;
    this.pvpEffectDate = null;
    this.kind = undefined;
    this.curEffect = '';
    this.flagId = '';
    this.mapType = enums.mapType.gameOut;
    this.lifetime = Infinity;
    this.reach = 0;
    this.aniTimeCount = this.curAniTime = 0;
    this.unschedule(this.strike);
    sp_effect.node.active = false;
    sp_effect.node.angle = 0;
    node.scale = 1;
    node.angle = 0;
    node.zIndex = 0;
    this.gd.mgr_pool.delEffectToPool(node);
    // The callback runs last, when the effect has already been removed.
    if (!isDone) return;
    if (pvpEffectDate) {
      if (isBurst) pullUnits(pvpEffectDate, false, flagId);
    } else nextFc?.(false, isBurst ? flagId : '');
  }

  /**
   * Pauses the effect. Short effects without consequences still end. Otherwise, they would hang in the air while a hero
   * or a boss falls.
   */
  private onGamePause(isPause: boolean): void {
    const hasConsequences = !!this.nextFc && !this.isAfterDefeat;
    if (this.isUse) this.sp_effect.paused = isPause && (hasConsequences || this.kind?.end !== 'afterAnimation');
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (!this.isUse || curInMap !== this.mapType) return;
    const ends = this.kind?.end;
    this.delMyself(ends !== 'afterTime', ends === 'asBlackHole');
  }
}

/** Pulls or releases all enemies in range, and hits them. */
function pullUnits([side, radius, center, map, hit]: BlackHoleData, isPulling: boolean, hole: string): void {
  const { mgr_game, mgr_event } = GD.instance;
  const victims =
    side === 2 ? mgr_game.getPvPAllMonByRange(radius, center) : mgr_game.getAllMonByRange(radius, center, map);
  for (const id of victims) {
    mgr_event.emit(`onGameBlackHoleAtk${id}`, [isPulling, center, hole]);
    mgr_event.emit(`onGameAtk${id}`, hit);
  }
}

interface EffectOptions {
  mapType: MapType;
  zIndex?: number;
  scale?: number;
  isInWorld?: boolean;
  callback?: EffectCallback | null;
  /** Duration in seconds of an effect that ticks. */
  seconds?: number;
  /** Radius in which the effect deals damage. */
  reach?: number;
  /** The kind of effect, if it is a muzzle flash or a beam. */
  weaponEffect?: WeaponEffect;
}

/** Plays an effect at a position in `parent`, which is a layer or a unit. */
export function playEffect(
  parent: Node,
  { x, y }: Point,
  name: string,
  { mapType, zIndex = 0, scale = 1, isInWorld, callback, seconds, reach = 0, weaponEffect }: EffectOptions,
): pre_effect {
  const node = GD.instance.mgr_pool.createN_effect();
  const effect = node.getComponent(pre_effect)!;
  parent.addChild(node, zIndex);
  node.setPosition(x, y);
  node.scale = scale;
  effect.reach = reach;
  effect.playEffect(name, mapType, isInWorld, callback, weaponEffect ?? seconds);
  return effect;
}
