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

/** Seconds between two decisions, and how many decisions later he reacts to what he has seen. */
const TICK = 2 * FRAME_TIME;
const REACTION_TICKS = 5;
/** What he sees around the hero: a phone's screen without its bars. */
const VIEW = { x: 340, y: 520 };
/** From here a container can be searched. */
const SEARCH_RADIUS = 90;
/** What he has seen of a map is remembered in squares of this size. */
const SEEN_CELL = 120;
/** When he runs away he checks so many directions, so far ahead. */
const ESCAPE_STEP = 90;
const ESCAPE_DIRECTIONS = 16;
const BOSS_TYPE = 2;
/** Short of bullets he takes the blade for zombies nearer than the first, and keeps it for those within the second. */
const TAKE_BLADE_BELOW = 170;
const KEEP_BLADE_BELOW = 260;
/** With bullets for fewer shots he doesn't take the gun out again. */
const MIN_SHOTS = 20;
/** Milliseconds for which he stands and shoots before he runs away again. */
const SHOOTING_TIME = 1200;
/** Milliseconds without a zombie after which he leaves his post to look for them. */
const CALM_TIME = 4000;
/** Milliseconds of shooting without any effect after which he tries it from elsewhere. */
const FUTILE_TIME = 8000;
/** A zombie that is nearer than this may have bitten him. */
const BITE_RANGE = 170;
/** Below this part of his health a bandage is of use. */
const LIGHTLY_HURT = 0.9;
/** Zombies that are worth a bomb: so many within this radius. */
const CROWD = { minCount: 3, radius: 90 };
/** Seconds after which he gives up a goal, beside those for the way there. */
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

/** What he does on a sortie and in every other fight: shoots, strikes, runs away, searches, finds the way home. */
export class SortieRoutine {
  private grid: WalkGrid | null = null;
  private mapId = '';
  private readonly seenCells = new Map<string, Set<number>>();
  /** Containers, houses and zombies that he is done with, or couldn't get to. */
  private readonly doneIds = new Set<string>();
  private goal: Goal | null = null;
  private recentFoes: Foe[][] = [];
  /** Health of the zombies that he has seen, by id. */
  private readonly foeHp = new Map<string, number>();
  private lastHp = 1;
  private fleeUntil = 0;
  /** How near he goes to a zombie that he couldn't hit from farther away, as a part of his range. */
  private readonly approachRatios = new Map<string, number>();
  /** The next point of his path, how near he has come to it, and since when. */
  private nextPoint = { key: '', minDistance: 0, since: 0 };
  /** Where he turns when he comes no nearer. */
  private sidestep = { x: 0, y: 0, until: 0 };
  private nextBandageAt = 0;
  private nextWeaponSwitchAt = 0;
  private nextBombAt = 0;
  private wantsSearch = false;
  /** He has seen the whole map and goes round again. */
  private isExplored = false;
  /** When he last saw a zombie. */
  private lastFoeAt = 0;

  constructor(
    private readonly game: TestGame,
    private readonly hand: Hand,
    private habit: Habit,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
  ) {}

  /** A new sortie: nothing of the old streets is left. */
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

  /** One decision, and what his thumbs do about it. */
  async act(): Promise<void> {
    const hero = this.hero!;
    this.updateSeen(hero);
    const foes = this.visibleFoes(hero);
    const { health } = this;
    const isReady = this.game.now > this.fleeUntil + SHOOTING_TIME;
    // Running helps against bites only: what is thrown hits him anyway.
    const isBitten = health < this.lastHp - 0.001 && foes[0]?.distance < BITE_RANGE;
    if (isBitten && isReady) this.fleeUntil = this.game.now + this.habit.dodgeTime * 1000;
    this.lastHp = health;
    if (!(await this.switchWeapon(hero, foes)) && !(await this.heal(health)) && !(await this.throwBomb(hero, foes)))
      this.move(hero, foes, health);
    if (this.wantsSearch) await this.hand.tap('btn_jiaohu');
    this.wantsSearch = false;
    await this.hand.wait(TICK);
  }

  // What he sees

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

  /** Zombies on the screen, as they stood a moment ago. */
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

  /** The gun while there are bullets. With few left he saves them, and takes the blade for those who come near. */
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

  /** Some gear brings bombs. He throws them at crowds. */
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

  // Walking

  private move(hero: gamePlayer, foes: Foe[], health: number): void {
    const { mgr_game } = this.game.gd;
    // As long as the way home is closed, he goes on.
    const isHurt = health < this.habit.goesHomeBelow && mgr_game.curMapType !== mapType.camp;
    if (isHurt && mgr_game.mapDoorPos) {
      if (this.goal?.kind !== 'home' && this.goal?.kind !== 'leave') this.goal = null;
      this.pursueGoal(hero, true);
      return;
    }
    const [nearest] = foes;
    // Zombies that he couldn't get to don't keep him at his post.
    if (foes.some(({ id }) => !this.doneIds.has(id))) this.lastFoeAt = this.game.now;
    const range = this.rangeOf(hero) * 0.85;
    // In front of a door he doesn't run: he would end up in the house again.
    const isAtDoor = this.grid!.doors.some((door) => touchesDoor(door, hero.node));
    if (nearest && !isAtDoor && this.game.now < this.fleeUntil) this.flee(hero.node, foes);
    // Without a target they all stand behind walls and are no danger yet.
    else if (nearest && nearest.distance < range && (hero.holdsBlade || hero.atkTarget !== null)) {
      // He may hit them from elsewhere.
      if (this.game.now - this.diary.stuckTimerStart > FUTILE_TIME) this.wander();
      else this.hand.steer(0, 0);
    } else if (nearest && this.approach(hero, foes)) return;
    else if (mgr_game.curMapType === mapType.camp && this.game.now - this.lastFoeAt < CALM_TIME) this.hand.steer(0, 0);
    else this.pursueGoal(hero, false);
  }

  /** From where he attacks: a blade needs its whole range, a gun as much of it as his habit says. */
  private rangeOf({ curWeaponInfo, holdsBlade }: gamePlayer): number {
    return Math.max(curWeaponInfo.atkRange * (holdsBlade ? 1 : this.habit.shootingDistance), 40);
  }

  /** Runs where there is room and the zombies are farthest. */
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

  /** Goes up to the nearest zombie that he can get to; false when there is none. */
  private approach(hero: gamePlayer, foes: Foe[]): boolean {
    const grid = this.grid!;
    const reachable = foes.filter(({ id }) => !this.doneIds.has(id));
    // He stays with the one that he has chosen: changing his mind all the time he would never arrive.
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

  /** Walks along the goal's path, cutting corners; false at its end. */
  private followPath(from: Point): boolean {
    const { path } = this.goal!;
    while (path.length > 1 && this.grid!.isLineFree(from, path[1])) path.shift();
    while (path.length && distance(from, path[0]) < 8) path.shift();
    if (!path.length) return false;
    this.steerTo(path[0].x - from.x, path[0].y - from.y, from);
    return true;
  }

  /** Steers by (x, y) from here. When he comes no nearer, he takes a step aside and tries again. */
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
      // He stands where his grid sees no way out, between two walls: he tries all sides.
      this.wander();
      return;
    }
    if (goal.kind === 'roam') this.diary.day.aimlessTime += TICK;
    if (this.followPath(hero.node)) return;
    if (goal.kind === 'search') this.search(goal);
    else if (goal.node) {
      // He walks into the door until it lets him through.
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
    // A room's exit and the way home let him through, whatever the grid says.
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

  /** The nearest place that he hasn't seen yet. Once the way home is open, he looks no further. */
  private nearestUnseen(hero: gamePlayer): Goal | null {
    if (this.game.gd.mgr_game.mapDoorPos) return null;
    const kind = this.isExplored ? 'roam' : 'look';
    return this.goalAt(kind, `${kind} ${this.game.now}`, hero, (at) => !this.wasSeen(at));
  }

  /** All is seen, and the way home is still closed: the zombies that are left walk about, so he goes round again. */
  private roam(hero: gamePlayer): Goal | null {
    const seen = this.seenCells.get(this.mapId)!;
    this.isExplored = true;
    seen.clear();
    this.markSeen(hero.node.x, hero.node.y, seen);
    this.doneIds.clear();
    return this.nearestUnseen(hero);
  }

  /** Marks a house as visited once he is in it. */
  private markEntered(buildId: string): void {
    if (!this.doneIds.has(buildId)) this.diary.day.rooms++;
    this.doneIds.add(buildId);
    if (this.goal?.kind === 'door') this.goal = null;
  }

  /** His goal in words, for the report of a run that failed. */
  get goalText(): string {
    return this.goal ? `${this.goal.kind} ${this.goal.id}, ${this.goal.path.length} steps` : '-';
  }
}
