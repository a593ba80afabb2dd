import { defines, enums, modeGroups, type GameMode } from '../../../configs';
import { distance, type Point } from '../../../engine';
import { livingFoe } from '../shared/foes';
import type { Steer } from '../shared/steer';
import type { HeroUnit } from './heroUnit';

const { friendAiMode, gameMode, roleState, weaponType } = enums;
const { normal, fire, follow } = friendAiMode;

/** Kinds of AI. This one accompanies the player's hero. */
export const AI_ESCORT = 1;
/** Holds a defence line of the camp. */
export const AI_HOLD_LINE = 2;
/** For duels: only hunts enemies, and walks only with a blade. */
export const AI_DUEL = 3;

/** Modes in which companions may go farther from the hero. */
const WIDE_RANGE_MODES = [...modeGroups.challenges, ...modeGroups.endless, gameMode.rank, ...modeGroups.trials];
/** How far from the hero companions may fight. */
export const leashOf = (mode: GameMode): number =>
  WIDE_RANGE_MODES.includes(mode) ? defines.followRange1 : defines.followRange;

/** Seconds of a fight after which a companion checks how far away the hero is. */
const REGROUP_AFTER = 5;
/** Companions' places relative to the hero. None of them hides him, and every face can be seen. */
const PLACES: readonly Point[] = [
  { x: -72, y: 4 },
  { x: 72, y: 4 },
  { x: -40, y: 62 },
  { x: 40, y: 62 },
  { x: -112, y: 44 },
  { x: 112, y: 44 },
];
/** A companion who is farther from the hero than this runs to him. */
const HURRY_DISTANCE = 125;
/** A companion who stands leaves for his place when it is this far away. */
const LEAVE_PLACE_DISTANCE = 20;
/** Nearer to his place than this he slows down. */
const SLOW_DOWN_DISTANCE = 24;
/** Nearer to his place than this he has arrived. */
const ARRIVAL_DISTANCE = 5;
/** Nearer to the hero than this he stands in his way. */
const OVERLAP_DISTANCE = 34;
/** Gunners approach to this share of their range. */
const GUN_APPROACH_RATIO = 0.5;
/** Coming nearer to the hero by less than this is no progress. */
const MIN_PROGRESS = 8;

/**
 * What a companion does without being told: keeps near the hero, fights what comes, runs back in time. Also moves
 * defenders of the camp and duelists.
 */
export class HeroAi {
  aiMode: number = normal;
  /** Id of the enemy that it hunts. */
  target: string | null = null;
  /** When this fight began, or when he last checked in it how far away the hero is. */
  private followTime = 0;
  /** Seconds for which it has not got nearer to the hero, and how near it was. */
  private flashTime = 0;
  private nearest = Infinity;
  private readonly lastHeroPosition: Point = { x: 0, y: 0 };
  /** Place of a companion who holds a defence line. */
  private post: Point | null = null;
  /** Beside the hero, as `distanceToPlace` has last worked it out. */
  private readonly ownPlace: Point = { x: 0, y: 0 };

  constructor(
    private readonly unit: HeroUnit,
    private readonly steer: Steer,
    private readonly aiKind: number,
  ) {}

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

  /** How far his own place beside the hero is. `ownPlace` is that place afterwards. */
  private distanceToPlace({ x, y }: Point): number {
    const { unit, ownPlace } = this;
    const own = PLACES[unit.gd.mgr_game.allRoleCurUpList.indexOf(unit.id) % PLACES.length] ?? PLACES[0];
    ownPlace.x = x + own.x;
    ownPlace.y = y + own.y;
    return distance(unit.circlePos!, ownPlace);
  }

  /** Neither near the hero nor in his place. */
  private get isAway(): boolean {
    return this.isFar(this.leash) && this.distanceToPlace(this.heroPosition!) > SLOW_DOWN_DISTANCE;
  }

  /** Looks for enemies once a second, but not on the way back to the hero. */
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
    if (unit.isPlayAtk || unit.curGiddyTime > 0) return;
    if (unit.gd.mgr_game.gameModeType === gameMode.brokenBridge) return;
    if (aiKind === AI_DUEL) {
      if (unit.gd.mgr_game.pvpWeapon_atkType === weaponType.melee) this.chase();
      return;
    }
    if (aiKind !== AI_ESCORT) this.post ??= { ...unit.circlePos! };
    if (this.aiMode === fire) this.fight();
    else if (this.post) this.holdPost(this.post);
    else if (this.aiMode === follow) {
      if (this.isAway) this.comeBack(dt);
      else {
        this.aiMode = normal;
        this.stopWalking();
      }
    } else this.followHero(dt);
  }

  /** Without an enemy it looks for the next one at once. */
  private chase(): void {
    if (!livingFoe(this.unit.fighterRules.foes, this.target)) this.lookAround();
    if (this.target === null) this.stopWalking();
    else this.fight();
  }

  /** Returns to its post after every fight. */
  private holdPost(post: Point): void {
    const distanceToPost = distance(this.unit.circlePos!, post);
    if (
      distanceToPost < ARRIVAL_DISTANCE ||
      (this.unit.roleState === roleState.standby && distanceToPost < SLOW_DOWN_DISTANCE)
    )
      this.stopWalking();
    else this.goTo(post, Math.min(distanceToPost / SLOW_DOWN_DISTANCE, 1));
  }

  /** Everybody has a place of his own beside the hero. */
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
    // Something may stand in his place.
    else if (isNear && steer.isTouch) this.stopWalking();
    else if (isNear) this.goTo(ownPlace, Math.min(distanceLeft / SLOW_DOWN_DISTANCE, 1));
    else this.comeBack(dt);
  }

  private fight(): void {
    const { unit } = this;
    const target = this.target === null ? undefined : unit.fighterRules.foes.get(this.target)?.ts;
    const isGunner = !unit.holdsBlade;
    // The player's setting, not the enumeration of that name: companions with guns stay close while they fire.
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
   * Runs to the hero. Without progress for a while it asks to be teleported to him; his own steps don't count against
   * it.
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
