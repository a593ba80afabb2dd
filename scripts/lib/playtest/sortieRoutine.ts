import { enums } from '../../../src/configs';
import { distance, type Node, type Point } from '../../../src/engine';
import type { gamePlayer } from '../../../src/views/units/gamePlayer';
import type { pre_mon } from '../../../src/views/units/zombie/pre_mon';
import type { pre_door } from '../../../src/views/world/pre_door';
import type { TestGame } from '../../../headless/harness';
import type { Diary } from './diary';
import { isCurrentMainTask, isVisible } from './visibleUi';
import { CELL, WalkGrid, touchesDoor } from './pathfinding';
import type { Habit } from './habits';
import { FRAME_TIME, type Hand } from './hand';
import type { PlayVariant } from './variants';

const { mapType, roleState, task } = enums;

/** Seconds between two decisions, and the player's reaction time as a number of decisions. */
const TICK = 2 * FRAME_TIME;
const REACTION_TICKS = 5;
/**
 * Distance from the hero to the edges of the visible area, which is the screen without the bars at the top and bottom.
 */
const VIEW = { x: 340, y: 520 };
/** Maximum distance from which the hero can search a container. */
const SEARCH_RADIUS = 90;
/** Parts of the map that the player has seen are stored as squares of this size. */
const SEEN_CELL = 120;
/** When the hero escapes, the player compares `ESCAPE_DIRECTIONS` points at a distance of `ESCAPE_STEP`. */
const ESCAPE_STEP = 90;
const ESCAPE_DIRECTIONS = 16;
const BOSS_TYPE = 2;
/**
 * When bullets are low, the player switches to the blade if a zombie is closer than `TAKE_BLADE_BELOW`. He switches
 * back when no zombie is closer than `KEEP_BLADE_BELOW`.
 */
const TAKE_BLADE_BELOW = 170;
const KEEP_BLADE_BELOW = 260;
/** With bullets for fewer shots than this, the player doesn't switch back to the gun. */
const MIN_SHOTS = 20;
/** After an escape, the player shoots for at least this long before he escapes again, in milliseconds. */
const SHOOTING_TIME = 1200;
/** After this many milliseconds without a zombie, the player leaves his position to look for one. */
const CALM_TIME = 4000;
/** After this many milliseconds of shooting without effect, the player changes his position. */
const FUTILE_TIME = 8000;
/** Only a zombie closer than this can have bitten the hero. */
const BITE_RANGE = 170;
/** Below this fraction of health, using a bandage is worthwhile if there are enough of them. */
const LIGHTLY_HURT = 0.9;
/** Minimum time between two pauses in fights, for the variant `distracted`. In milliseconds. */
const PAUSE_INTERVAL = 20_000;
/** A bomb is worthwhile if at least `minCount` zombies are within `radius`. */
const CROWD = { minCount: 3, radius: 90 };
/** The player gives up a goal after this many seconds, plus the time that he needs to get there. */
const GOAL_TIMEOUT = 12;

const NODE_OF_MAP: Partial<Record<number, string>> = {
  [mapType.outMap]: 'pre_map',
  [mapType.room]: 'pre_room',
  [mapType.camp]: 'pre_camp',
};

interface Foe extends Point {
  id: string;
  distance: number;
}
interface Goal {
  kind: 'search' | 'door' | 'home' | 'look' | 'leave' | 'roam' | 'zombie';
  path: Point[];
  deadline: number;
  id: string;
  node?: Node;
}

/**
 * The player's behaviour on a sortie and in all other fights. He shoots, strikes, escapes, searches, and finds the way
 * home.
 */
export class SortieRoutine {
  private grid: WalkGrid | null = null;
  private mapId = '';
  private readonly seenCells = new Map<string, Set<number>>();
  /** Containers, houses and zombies that the player has finished with or can't reach. */
  private readonly doneIds = new Set<string>();
  private goal: Goal | null = null;
  private recentFoes: Foe[][] = [];
  /** Last known health of each zombie that the player has seen, by id. */
  private readonly foeHp = new Map<string, number>();
  private lastHp = 1;
  private fleeUntil = 0;
  /**
   * The distance from which the player attacks a zombie, by its id, as a fraction of the weapon's range. Only contains
   * zombies that he couldn't hit from farther away.
   */
  private readonly approachRatios = new Map<string, number>();
  /** The next point of the path, the smallest distance to it so far, and the time when the hero was that close. */
  private nextPoint = { key: '', minDistance: 0, since: 0 };
  /** The direction in which the hero steps aside when he is blocked, and the time when he stops. */
  private sidestep = { x: 0, y: 0, until: 0 };
  private nextBandageAt = 0;
  private nextWeaponSwitchAt = 0;
  private nextBombAt = 0;
  private nextPauseAt = 0;
  private wantsSearch = false;
  /** Whether the player has seen the whole map and is searching it again. */
  private isExplored = false;
  /** Time when the player last saw a zombie that he can reach. */
  private lastFoeAt = 0;

  constructor(
    private readonly game: TestGame,
    private readonly hand: Hand,
    private habit: Habit,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
  ) {}

  /** Called at the start of a sortie. Clears everything known about the previous streets. */
  reset(habit = this.habit): void {
    this.habit = habit;
    this.grid = this.goal = null;
    this.mapId = '';
    this.seenCells.clear();
    this.doneIds.clear();
    this.approachRatios.clear();
    this.foeHp.clear();
    this.recentFoes = [];
    this.lastHp = 1;
    this.fleeUntil = 0;
  }

  private get hero(): gamePlayer | null {
    return this.game.gd.mgr_game.playerTs as gamePlayer | null;
  }

  get canAct(): boolean {
    return !!this.hero?.isInitFinish && !this.hero.isDead && !this.game.gd.mgr_game.isPause;
  }

  get health(): number {
    const { hero } = this;
    return hero ? hero.curRoleDt.hp / hero.maxRoleHp : 0;
  }

  /** Makes one decision and moves the thumbs. */
  async act(): Promise<void> {
    const hero = this.hero!;
    this.updateSeen(hero);
    const foes = this.visibleFoes(hero);
    if (this.variant.pauseInFight && foes[0]?.distance < BITE_RANGE && this.game.now > this.nextPauseAt) {
      this.hand.steer(0, 0);
      await this.hand.wait(this.variant.pauseInFight);
      this.nextPauseAt = this.game.now + PAUSE_INTERVAL;
      return;
    }
    const { health } = this;
    const isReady = this.game.now > this.fleeUntil + SHOOTING_TIME;
    // Escaping only helps against bites, because projectiles hit the hero anyway.
    const isBitten = health < this.lastHp - 0.001 && foes[0]?.distance < BITE_RANGE;
    if (isBitten && isReady) this.fleeUntil = this.game.now + this.habit.dodgeTime * 1000;
    this.lastHp = health;
    if (!(await this.switchWeapon(hero, foes)) && !(await this.heal(health)) && !(await this.throwBomb(hero, foes)))
      this.move(hero, foes, health);
    if (this.wantsSearch) await this.hand.tap('btn_jiaohu');
    this.wantsSearch = false;
    await this.hand.wait(TICK);
  }

  // Vision

  private updateSeen(hero: gamePlayer): void {
    const { inMapType, curMapType } = this.game.gd.mgr_game;
    const { x, y } = hero.node;
    if (this.mapId !== inMapType || !this.grid) {
      this.mapId = inMapType;
      this.goal = null;
      this.recentFoes = [];
      this.grid = new WalkGrid(this.game, this.game.node(NODE_OF_MAP[curMapType] ?? 'pre_map'));
      if (!this.seenCells.has(inMapType)) this.seenCells.set(inMapType, new Set());
      if (curMapType === mapType.outMap) this.diary.noteMet(`street ${inMapType.slice('map_'.length)}`);
      this.isExplored = false;
      this.lastFoeAt = this.game.now;
      if (curMapType === mapType.room) this.markEntered(inMapType.slice('room_'.length));
    }
    const seen = this.seenCells.get(this.mapId)!;
    const before = seen.size;
    this.markSeen(x, y, seen);
    if (seen.size > before && !this.isExplored) this.diary.resetStuckTimer();
  }

  private markSeen(x: number, y: number, seen: Set<number>): void {
    for (let i = Math.ceil((x - VIEW.x) / SEEN_CELL); i * SEEN_CELL <= x + VIEW.x; i++) {
      for (let j = Math.ceil((y - VIEW.y) / SEEN_CELL); j * SEEN_CELL <= y + VIEW.y; j++) seen.add(i * 1000 + j);
    }
  }

  private isInView(at: Point, hero: Point): boolean {
    return Math.abs(at.x - hero.x) < VIEW.x && Math.abs(at.y - hero.y) < VIEW.y;
  }

  /**
   * Returns the visible zombies, the nearest first. Their positions are slightly outdated, to simulate the player's
   * reaction time.
   */
  private visibleFoes(hero: gamePlayer): Foe[] {
    const now: Foe[] = [];
    const kinds = this.game.gd.mgr_table.getT_monConfig();
    let hasBoss = false;
    for (const { Id, ts, mapId, type } of this.game.gd.mgr_game.allloadMon.values()) {
      if (mapId !== this.mapId || ts.roleState === roleState.die || !ts.isInitFinish) continue;
      const { x, y } = ts.node;
      if (!this.isInView({ x, y }, hero.node)) continue;
      now.push({ id: Id, x, y, distance: 0 });
      const { hp } = (ts as pre_mon).curRoleDt;
      if (hp < (this.foeHp.get(Id) ?? hp)) this.diary.resetStuckTimer();
      this.foeHp.set(Id, hp);
      this.diary.noteMet(kinds[type].name);
      hasBoss ||= kinds[type].isBoss === BOSS_TYPE;
    }
    if (hasBoss && !this.diary.isInSideMode) this.diary.day.bossTime += TICK;
    this.recentFoes.push(now);
    const noticed = this.recentFoes.length > REACTION_TICKS ? this.recentFoes.shift()! : [];
    for (const foe of noticed) foe.distance = distance(foe, hero.node);
    return noticed.sort((a, b) => a.distance - b.distance);
  }

  // Weapons, bandages, bombs

  /**
   * Switches between gun and blade. Normally uses the gun. When bullets are low, uses the blade against zombies that
   * come close.
   */
  private async switchWeapon(hero: gamePlayer, [nearest]: Foe[]): Promise<boolean> {
    const { gd, now } = this.game;
    const { lrWeaponInfo, holdsBlade } = hero;
    const { bullet } = gd.netData;
    const isEmpty = !lrWeaponInfo.id || bullet < lrWeaponInfo.cost * (holdsBlade ? MIN_SHOTS : 1);
    const isNear = !!nearest && nearest.distance < (holdsBlade ? KEEP_BLADE_BELOW : TAKE_BLADE_BELOW);
    const isMeleeOnly = this.variant.meleeOnly && !isCurrentMainTask(this.game, task.killMon);
    const wantsBlade = isMeleeOnly || isEmpty || (isNear && bullet < this.variant.meleeBelowBullets);
    if (holdsBlade === wantsBlade || now < this.nextWeaponSwitchAt) return false;
    this.nextWeaponSwitchAt = now + 1500;
    return this.hand.tap('btn_changeWeapon');
  }

  private async heal(health: number): Promise<boolean> {
    const { gd, now } = this.game;
    const canSpare = gd.netData.bandage > this.habit.spareBandages || isCurrentMainTask(this.game, task.useBandage);
    const healsBelow = canSpare ? LIGHTLY_HURT : this.habit.healsBelow;
    if (health < healsBelow && gd.netData.bandage > 0 && now > this.nextBandageAt) {
      this.nextBandageAt = now + this.habit.bandageInterval * 1000;
      const before = gd.netData.bandage;
      if (!(await this.hand.tap('btn_treat'))) return false;
      this.diary.day.bandages += before - gd.netData.bandage;
      return true;
    }
    return false;
  }

  async giveUp(): Promise<boolean> {
    this.hand.steer(0, 0);
    if (!(await this.hand.tap('btn_pause'))) return false;
    await this.hand.wait(0.5);
    if (await this.hand.tap('layer_pause/btn_return')) this.diary.day.givenUp++;
    return true;
  }

  /** Throws a bomb at a crowd, if the hero's gear provides any bombs. */
  private async throwBomb(hero: gamePlayer, foes: Foe[]): Promise<boolean> {
    const { game, hand } = this;
    if (this.health > this.habit.throwsBelow || game.gd.mgr_game.roleSkillDt2 <= 0 || game.now < this.nextBombAt)
      return false;
    const range = (game.find('pre_roleSkillRange')?.width ?? 0) / 2;
    const countAround = (foe: Foe): number => foes.filter((other) => distance(foe, other) < CROWD.radius).length;
    const target = foes.find((foe) => foe.distance < range && countAround(foe) >= CROWD.minCount);
    if (!target) return false;
    this.nextBombAt = game.now + 3000;
    const { x, y } = hero.node;
    const isThrown = await hand.aimSkill('btn_rSkill', { x: (target.x - x) / range, y: (target.y - y) / range });
    if (isThrown) this.diary.logOtherAction('bomb');
    return isThrown;
  }

  // Movement

  private move(hero: gamePlayer, foes: Foe[], health: number): void {
    const { mgr_game } = this.game.gd;
    // If the way home is still closed, a hurt hero continues as usual.
    const isHurt = health < this.habit.goesHomeBelow && mgr_game.curMapType !== mapType.camp;
    if (isHurt && mgr_game.mapDoorPos) {
      if (this.goal?.kind !== 'home' && this.goal?.kind !== 'leave') this.goal = null;
      this.pursueGoal(hero, true);
      return;
    }
    const [nearest] = foes;
    // Unreachable zombies don't keep the hero in place.
    if (foes.some(({ id }) => !this.doneIds.has(id))) this.lastFoeAt = this.game.now;
    const range = this.rangeOf(hero) * 0.85;
    // In front of a door, the hero doesn't escape, because he would enter the house again.
    const isAtDoor = this.grid!.doors.some((door) => touchesDoor(door, hero.node));
    if (nearest && !isAtDoor && this.game.now < this.fleeUntil) this.flee(hero.node, foes);
    // If the hero has no target, all zombies are behind walls and aren't a danger yet.
    else if (nearest && nearest.distance < range && (hero.holdsBlade || hero.atkTarget !== null)) {
      // The hero may be able to hit the zombie from another position.
      if (this.game.now - this.diary.stuckTimerStart > FUTILE_TIME) this.wander();
      else this.hand.steer(0, 0);
    } else if (nearest && this.approach(hero, foes)) return;
    else if (mgr_game.curMapType === mapType.camp && this.game.now - this.lastFoeAt < CALM_TIME) this.hand.steer(0, 0);
    else this.pursueGoal(hero, false);
  }

  /**
   * Distance from which the hero attacks. A blade uses its whole range. For a gun, the habit defines the fraction of
   * the range.
   */
  private rangeOf({ curWeaponInfo, holdsBlade }: gamePlayer): number {
    return Math.max(curWeaponInfo.atkRange * (holdsBlade ? 1 : this.habit.shootingDistance), 40);
  }

  /** Runs in the free direction that is safest from the zombies. */
  private flee(from: Point, foes: Foe[]): void {
    let best = { x: from.x - foes[0].x, y: from.y - foes[0].y };
    let max = -Infinity;
    for (let i = 0; i < ESCAPE_DIRECTIONS; i++) {
      const angle = (i / ESCAPE_DIRECTIONS) * 2 * Math.PI;
      const direction = { x: Math.cos(angle), y: Math.sin(angle) };
      const to = { x: from.x + direction.x * ESCAPE_STEP, y: from.y + direction.y * ESCAPE_STEP };
      if (!this.grid!.isLineFree(from, to) || !this.grid!.isFree(to)) continue;
      let score = 0;
      for (const foe of foes.slice(0, 8)) score -= 1e4 / Math.max(distance(foe, to), 20);
      if (score > max) [max, best] = [score, direction];
    }
    this.hand.steer(best.x, best.y);
  }

  /** Approaches the nearest reachable zombie. Returns false if there is none. */
  private approach(hero: gamePlayer, foes: Foe[]): boolean {
    const grid = this.grid!;
    const reachable = foes.filter(({ id }) => !this.doneIds.has(id));
    // Keep the previous target if possible. If the target changed all the time, the hero would never arrive.
    const foe = reachable.find(({ id }) => id === this.goal?.id) ?? reachable[0];
    if (!foe) return false;
    const ratio = this.approachRatios.get(foe.id) ?? 0.8;
    const range = this.rangeOf(hero) * ratio;
    if (this.goal?.id !== foe.id || this.goal.deadline < this.game.now) {
      if (this.goal?.id === foe.id) {
        this.doneIds.add(foe.id);
        this.goal = null;
        return false;
      }
      const isNear = (at: Point): boolean => distance(at, foe) < range && (hero.holdsBlade || grid.isLineFree(at, foe));
      const path = grid.findPath(hero.node, isNear) ?? grid.findPath(hero.node, (at) => distance(at, foe) < range / 2);
      if (!path) {
        this.doneIds.add(foe.id);
        return false;
      }
      this.goal = { kind: 'zombie', path, deadline: this.game.now + GOAL_TIMEOUT * 1000, id: foe.id };
    }
    if (!this.followPath(hero.node)) {
      this.goal = null;
      if (hero.atkTarget === null) this.approachRatios.set(foe.id, Math.max(ratio * 0.7, 0.1));
    }
    return true;
  }

  /** Walks along the path to the goal and takes shortcuts. Returns false at the end of the path. */
  private followPath(from: Point): boolean {
    const { path } = this.goal!;
    while (path.length > 1 && this.grid!.isLineFree(from, path[1])) path.shift();
    while (path.length && distance(from, path[0]) < 8) path.shift();
    if (!path.length) return false;
    this.steerTo(path[0].x - from.x, path[0].y - from.y, from);
    return true;
  }

  /**
   * Steers from the point `from` in the direction (x, y). If the hero doesn't get closer, he steps aside and tries
   * again.
   */
  private steerTo(x: number, y: number, from: Point): void {
    const { now } = this.game;
    if (now < this.sidestep.until) {
      this.diary.day.blockedTime += TICK;
      this.hand.steer(this.sidestep.x, this.sidestep.y);
      return;
    }
    const distanceLeft = Math.hypot(x, y);
    const key = `${Math.round(from.x + x)},${Math.round(from.y + y)}`;
    if (key !== this.nextPoint.key || distanceLeft < this.nextPoint.minDistance - 2)
      this.nextPoint = { key, minDistance: distanceLeft, since: now };
    if (now - this.nextPoint.since > 400) {
      this.startSidestep(250);
      this.nextPoint.key = '';
    }
    this.hand.steer(x, y);
  }

  private wander(): void {
    if (this.game.now > this.sidestep.until) this.startSidestep(800);
    this.hand.steer(this.sidestep.x, this.sidestep.y);
  }

  private startSidestep(milliseconds: number): void {
    const angle = this.diary.playerRandom() * 2 * Math.PI;
    this.sidestep = { x: Math.cos(angle), y: Math.sin(angle), until: this.game.now + milliseconds };
  }

  // Goals

  private pursueGoal(hero: gamePlayer, isHurt: boolean): void {
    const { now } = this.game;
    if (this.goal && this.goal.deadline < now) {
      this.doneIds.add(this.goal.id);
      this.diary.day.unreached.push(`${this.goal.kind} ${this.goal.id}`);
      this.goal = null;
    }
    this.goal ??= this.chooseGoal(hero, isHurt);
    const { goal } = this;
    if (!goal) {
      // The grid has no way out from the hero's position, for example because he is between two walls. He tries random
      // directions.
      this.wander();
      return;
    }
    if (goal.kind === 'roam') this.diary.day.aimlessTime += TICK;
    if (this.followPath(hero.node)) return;
    if (goal.kind === 'search') this.search(goal);
    else if (goal.node) {
      // The hero keeps walking towards the door until he passes through.
      const { x, y } = goal.node;
      if (distance(hero.node, goal.node) < 8) goal.path = [{ x, y: y + 110 }];
      else this.steerTo(x - hero.node.x, y - hero.node.y, hero.node);
    } else this.goal = null;
  }

  private search(goal: Goal): void {
    this.hand.steer(0, 0);
    const button = this.game.find('btn_jiaohu');
    if (!this.game.gd.mgr_game.allloadCol.has(goal.id)) {
      this.diary.day.searched++;
      this.diary.resetStuckTimer();
      this.goal = null;
    } else if (button && button.opacity === 255) this.wantsSearch = true;
  }

  private goalAt(
    kind: Goal['kind'],
    id: string,
    hero: gamePlayer,
    isThere: (at: Point) => boolean,
    node?: Node,
  ): Goal | null {
    if (this.doneIds.has(id)) return null;
    const path = this.grid!.findPath(hero.node, isThere, !!node);
    if (!path) {
      this.doneIds.add(id);
      return null;
    }
    const length = path.length * CELL;
    return { kind, id, path, node, deadline: this.game.now + 1000 * (GOAL_TIMEOUT + length / 60) };
  }

  private goalThroughDoor(kind: Goal['kind'], id: string, hero: gamePlayer, door: Node): Goal | null {
    const goal = this.goalAt(kind, id, hero, (at) => touchesDoor(door, at), door);
    if (goal || kind === 'door') return goal;
    // The exit of a room and the way home are always passable, even if the grid has no path to them.
    return { kind, id, path: [], node: door, deadline: this.game.now + GOAL_TIMEOUT * 1000 };
  }

  private chooseGoal(hero: gamePlayer, isHurt: boolean): Goal | null {
    const { mgr_game } = this.game.gd;
    const inRoom = mgr_game.curMapType === mapType.room;
    if (!isHurt) {
      const goal = this.nearestContainer(hero) ?? (inRoom ? null : this.nearestDoor(hero)) ?? this.nearestUnseen(hero);
      if (goal) return goal;
    }
    const doors = this.grid!.doors.filter((door) => door.opacity && isVisible(door));
    if (inRoom) return doors[0] ? this.goalThroughDoor('leave', `leave ${this.game.now}`, hero, doors[0]) : null;
    const home = mgr_game.mapDoorPos;
    if (home) {
      const door = this.grid!.doors.find(({ x, y }) => x === home.x && y === home.y);
      if (door) return this.goalThroughDoor('home', `home ${this.game.now}`, hero, door);
    }
    return this.roam(hero);
  }

  private nearestContainer(hero: gamePlayer): Goal | null {
    const containers = [...this.game.gd.mgr_game.allloadCol.values()].filter(
      ({ Id, mapId, ts }) => mapId === this.mapId && !this.doneIds.has(Id) && this.wasSeen(ts.node),
    );
    containers.sort((a, b) => distance(a.ts.node, hero.node) - distance(b.ts.node, hero.node));
    for (const { Id, ts } of containers) {
      const goal = this.goalAt('search', Id, hero, (at) => distance(at, ts.node) < SEARCH_RADIUS);
      if (goal) return goal;
    }
    return null;
  }

  private nearestDoor(hero: gamePlayer): Goal | null {
    const doors = this.grid!.doors.filter((node) => {
      const door = node.getComponent<pre_door>('pre_door')!;
      return door.toMapType === mapType.room && node.opacity && this.wasSeen(node) && !this.doneIds.has(door.buildId);
    });
    doors.sort((a, b) => distance(a, hero.node) - distance(b, hero.node));
    for (const node of doors) {
      const { buildId } = node.getComponent<pre_door>('pre_door')!;
      const goal = this.goalThroughDoor('door', buildId, hero, node);
      if (goal) return goal;
    }
    return null;
  }

  private wasSeen({ x, y }: Point): boolean {
    return this.seenCells.get(this.mapId)!.has(Math.round(x / SEEN_CELL) * 1000 + Math.round(y / SEEN_CELL));
  }

  /**
   * Returns the nearest place that the player hasn't seen. Null if the way home is open, because he stops exploring
   * then.
   */
  private nearestUnseen(hero: gamePlayer): Goal | null {
    if (this.game.gd.mgr_game.mapDoorPos) return null;
    const kind = this.isExplored ? 'roam' : 'look';
    return this.goalAt(kind, `${kind} ${this.game.now}`, hero, (at) => !this.wasSeen(at));
  }

  /**
   * The player has seen the whole map, but the way home is still closed. The remaining zombies move around, so he
   * searches the map again.
   */
  private roam(hero: gamePlayer): Goal | null {
    const seen = this.seenCells.get(this.mapId)!;
    this.isExplored = true;
    seen.clear();
    this.markSeen(hero.node.x, hero.node.y, seen);
    this.doneIds.clear();
    return this.nearestUnseen(hero);
  }

  /** Marks a house as visited when the hero enters it. */
  private markEntered(buildId: string): void {
    if (!this.doneIds.has(buildId)) this.diary.day.rooms++;
    this.doneIds.add(buildId);
    if (this.goal?.kind === 'door') this.goal = null;
  }

  /** Describes the goal for the report of a failed run. */
  get goalText(): string {
    return this.goal ? `${this.goal.kind} ${this.goal.id}, ${this.goal.path.length} steps` : '-';
  }
}
