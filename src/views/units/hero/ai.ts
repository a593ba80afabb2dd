import { defines, enums, modeGroups, type GameMode } from '../../../configs';
import { distance, type Point } from '../../../engine';
import { livingFoe } from '../shared/foes';
import type { Steer } from '../shared/steer';
import type { HeroUnit } from './heroUnit';
import { KnownFires } from './knownFires';

const { friendAiMode, gameMode, roleState, weaponType } = enums;
const { normal, fire, follow } = friendAiMode;

/** A companion who accompanies the player's hero. */
export const AI_ESCORT = 1;
/** A companion who holds a position on one of the camp's defence lines. */
export const AI_HOLD_LINE = 2;
/** A hero in a duel. He does nothing but hunt enemies, and walks only while he uses a blade. */
export const AI_DUEL = 3;

/** Modes in which companions may move farther away from the hero than usual. */
const WIDE_RANGE_MODES = [...modeGroups.challenges, ...modeGroups.endless, gameMode.rank, ...modeGroups.trials];
/** Returns the maximum distance from the hero at which companions fight. */
export const leashOf = (mode: GameMode): number =>
  WIDE_RANGE_MODES.includes(mode) ? defines.followRange1 : defines.followRange;

/** Interval in seconds at which a fighting companion checks whether he is too far from the hero. */
const REGROUP_AFTER = 5;
/** Positions of companions relative to the hero, chosen so that no figure hides another one's face. */
const PLACES: readonly Point[] = [
  { x: -72, y: 4 },
  { x: 72, y: 4 },
  { x: -40, y: 62 },
  { x: 40, y: 62 },
  { x: -112, y: 44 },
  { x: 112, y: 44 },
];
/** Companions run to the hero if they are farther away than this. */
const HURRY_DISTANCE = 125;
/** A standing companion starts to walk if he is farther than this from his place. */
const LEAVE_PLACE_DISTANCE = 20;
/** A companion slows down if he is closer to his place than this. */
const SLOW_DOWN_DISTANCE = 24;
/** A companion has arrived if he is closer to his place than this. */
const ARRIVAL_DISTANCE = 5;
/**
 * A companion who is closer to the hero than this walks on to his place, even if he is almost there, so that the two
 * don't overlap.
 */
const OVERLAP_DISTANCE = 34;
/** Companions with guns approach their target until the distance is this fraction of the gun's range. */
const GUN_APPROACH_RATIO = 0.5;
/** A returning companion counts as making progress only if he gets closer to the hero by more than this. */
const MIN_PROGRESS = 8;

/**
 * The AI of all heroes except the player's own. Companions stay near the hero, fight enemies nearby, and return before
 * they are too far away.
 */
export class HeroAi {
  aiMode: number = normal;
  /** Id of the enemy that the unit hunts. */
  target: string | null = null;
  readonly fires: KnownFires;
  /** Play time in seconds at which this fight began, or at which the distance to the hero was last checked. */
  private followTime = 0;
  /** Seconds without progress towards the hero, and the shortest distance to him so far. */
  private flashTime = 0;
  private nearest = Infinity;
  private readonly lastHeroPosition: Point = { x: 0, y: 0 };
  /** The position that a defender of the camp returns to. Null for other units. */
  private post: Point | null = null;
  /** The unit's place beside the hero, as last computed by `distanceToPlace`. */
  private readonly ownPlace: Point = { x: 0, y: 0 };

  constructor(
    private readonly unit: HeroUnit,
    private readonly steer: Steer,
    private readonly aiKind: number,
  ) {
    this.fires = new KnownFires(unit, steer);
  }

  private get heroPosition(): Point | null {
    return this.unit.gd.mgr_game.playerTs?.circlePos ?? null;
  }

  private get leash(): number {
    return leashOf(this.unit.gd.mgr_game.gameModeType);
  }

  private isFar(range: number): boolean {
    const { heroPosition } = this;
    return !!heroPosition && distance(this.unit.circlePos!, heroPosition) > range;
  }

  /** Returns the distance to the unit's place beside the hero. Also updates `ownPlace`. */
  private distanceToPlace({ x, y }: Point): number {
    const { unit, ownPlace } = this;
    const own = PLACES[unit.gd.mgr_game.allRoleCurUpList.indexOf(unit.id) % PLACES.length] ?? PLACES[0];
    ownPlace.x = x + own.x;
    ownPlace.y = y + own.y;
    return distance(unit.circlePos!, ownPlace);
  }

  /** Whether the unit is far from both the hero and its place beside him. */
  private get isAway(): boolean {
    return this.isFar(this.leash) && this.distanceToPlace(this.heroPosition!) > SLOW_DOWN_DISTANCE;
  }

  /** Called once a second. Looks for enemies, unless the unit is returning to the hero. */
  lookAround(): void {
    const { unit, aiKind } = this;
    const now = unit.gd.mgr_game.allTimeCallNum;
    if (this.aiMode !== follow || aiKind !== AI_ESCORT) {
      const sight = aiKind === AI_DUEL ? Infinity : defines.fireRange;
      this.target = unit.fighterRules.foes.nearest(sight, unit.circlePos!);
      if (this.target === null) this.aiMode = this.aiMode === fire ? follow : normal;
      else if (this.aiMode !== fire) {
        this.aiMode = fire;
        this.followTime = now;
      }
    }
    if (aiKind !== AI_ESCORT || this.aiMode !== fire || now - this.followTime < REGROUP_AFTER) return;
    this.followTime = now;
    if (this.isAway) this.aiMode = follow;
  }

  update(dt: number): void {
    const { unit, aiKind } = this;
    this.fires.update(dt);
    if (unit.isPlayAtk || unit.curGiddyTime > 0) return;
    if (unit.gd.mgr_game.gameModeType === gameMode.brokenBridge) return;
    if (aiKind === AI_DUEL) {
      if (unit.gd.mgr_game.pvpWeapon_atkType === weaponType.melee) this.chase();
      return;
    }
    if (aiKind !== AI_ESCORT) this.post ??= { ...unit.circlePos! };
    // A swing is about to begin. Walking would cancel it.
    if (unit.roleState === roleState.atk) return;
    const exit = this.fires.findExit(this.heroPosition);
    if (exit) this.goTo(exit);
    else if (this.aiMode === fire) this.fight();
    else if (this.post) this.holdPost(this.post);
    else if (this.aiMode === follow) {
      if (this.isAway) this.comeBack(dt);
      else {
        this.aiMode = normal;
        this.stopWalking();
      }
    } else this.followHero(dt);
  }

  /** Hunts the current target. If it is gone, looks for another enemy immediately. */
  private chase(): void {
    if (!livingFoe(this.unit.fighterRules.foes, this.target)) this.lookAround();
    if (this.target === null) this.stopWalking();
    else this.fight();
  }

  /** Returns to the post after a fight. */
  private holdPost(post: Point): void {
    const distanceToPost = distance(this.unit.circlePos!, post);
    if (
      distanceToPost < ARRIVAL_DISTANCE ||
      (this.unit.roleState === roleState.standby && distanceToPost < SLOW_DOWN_DISTANCE)
    )
      this.stopWalking();
    else this.goTo(post, Math.min(distanceToPost / SLOW_DOWN_DISTANCE, 1));
  }

  /** Walks to the unit's place beside the hero. */
  private followHero(dt: number): void {
    const { unit, heroPosition, ownPlace, steer } = this;
    if (!heroPosition) {
      this.stopWalking();
      return;
    }
    const distanceLeft = this.distanceToPlace(heroPosition);
    const isNear = !this.isFar(HURRY_DISTANCE);
    const mayStay =
      unit.roleState === roleState.standby && distanceLeft < LEAVE_PLACE_DISTANCE && this.isFar(OVERLAP_DISTANCE);
    if (distanceLeft < ARRIVAL_DISTANCE || mayStay) this.stopWalking();
    // Another unit may be in the way or occupy the place.
    else if (isNear && steer.isTouch) this.stopWalking();
    else if (isNear) this.goTo(ownPlace, Math.min(distanceLeft / SLOW_DOWN_DISTANCE, 1));
    else this.comeBack(dt);
  }

  private fight(): void {
    const { unit } = this;
    const target = this.target === null ? undefined : unit.fighterRules.foes.get(this.target)?.ts;
    const isGunner = !unit.holdsBlade;
    // Despite its name, `netData.friendAiMode` isn't a value of the enumeration `friendAiMode`, but a setting of the
    // player. If it is 1, companions with guns stay close to the hero while they fire.
    if (isGunner && unit.gd.netData.friendAiMode === 1 && unit.atkTarget !== null) {
      if (this.isAway) this.goTo(this.ownPlace);
      else this.stopWalking();
      return;
    }
    const at = target?.circlePos;
    const isThere = isGunner && at && distance(unit.circlePos!, at) < unit.curWeaponInfo.atkRange * GUN_APPROACH_RATIO;
    if (at && !isThere && (isGunner || unit.atkTarget === null)) this.goTo(at);
    else this.stopWalking();
  }

  /**
   * Runs to the hero. If the unit doesn't get closer for a while, it asks to be teleported to him. The hero's own
   * movement doesn't count.
   */
  private comeBack(dt: number): void {
    const { unit, lastHeroPosition, steer, ownPlace } = this;
    const hero = this.heroPosition!;
    const distanceToHero = distance(unit.circlePos!, hero);
    this.nearest += distance(hero, lastHeroPosition);
    lastHeroPosition.x = hero.x;
    lastHeroPosition.y = hero.y;
    if (distanceToHero < this.nearest - MIN_PROGRESS) {
      this.nearest = distanceToHero;
      this.flashTime = 0;
    } else if ((this.flashTime += dt) >= defines.flashLimitTime) {
      this.stopWalking();
      unit.emit('onGetRanSafePosInPlayer', unit.uId);
      return;
    }
    this.goTo(steer.isTouch ? hero : ownPlace);
  }

  private goTo(at: Point, speedFactor = 1): void {
    const { unit, steer } = this;
    const from = unit.circlePos!;
    const { x, y } = steer.steerTowards(at.x - from.x, at.y - from.y, unit.gd.mgr_game.limitPos);
    if (!x && !y) {
      this.stopWalking();
      return;
    }
    unit.roleState = roleState.move;
    unit.changeSpeed(x * speedFactor, y * speedFactor);
  }

  private stopWalking(): void {
    this.nearest = Infinity;
    this.flashTime = 0;
    const { unit } = this;
    if (unit.roleState !== roleState.move) return;
    unit.roleState = roleState.standby;
    unit.changeSpeed(0, 0);
  }
}
