import { enums } from '../../../src/configs';
import type { Node, Point } from '../../../src/engine';
import type { gamePlayer } from '../../../src/views/units/gamePlayer';
import type { pre_mon } from '../../../src/views/units/zombie/pre_mon';
import type { pre_door } from '../../../src/views/world/pre_door';
import type { Play } from '../../../tests/harness';
import type { Diary } from './diary';
import { isCurrentMainTask, isSeen } from './visibleUi';
import { WalkGrid, isAt } from './pathfinding';
import type { Habit } from './habits';
import type { Hand } from './hand';
import type { PlayVariant } from './variants';

const { mapType, roleState, task } = enums;

/** Seconds between two thoughts, and how many pass between something happening and the thumb. */
const TICK = 0.05;
const REACTION_TICKS = 5;
/** What he sees around the hero: a phone's screen without its bars. */
const VIEW = { x: 340, y: 520 };
/** From here a container can be searched. */
const REACH = 90;
/** He looks at the ground in squares of this size. */
const SQUARE = 120;
/** Who runs looks so far ahead. */
const AHEAD = 90;
const WAYS = 16;
const BOSS = 2;
/** Whoever is nearer than this is struck, and as far as that he goes on striking. */
const TO_BLADE = 170;
const OFF_BLADE = 260;
/** Shots for which it is worth taking the gun. */
const MAGAZINE = 20;
/** Milliseconds for which he stands and shoots before he runs again. */
const AIMING = 1200;
/** Milliseconds without a zombie after which he leaves his post to look for them. */
const CALM = 4000;
/** Milliseconds for which he shoots at somebody without hurting him. */
const IN_VAIN = 8000;
/** Whoever is nearer can have bitten him. */
const BITE = 170;
/** So little must be missing before a bandage is of use. */
const LIGHTLY = 0.9;
/** So many must stand so near to each other that they are worth a bomb. */
const CROWD = { least: 3, wide: 90 };
/** Seconds for which he tries to get somewhere. */
const GOAL_TIMEOUT = 12;

const LAYERS: Partial<Record<number, string>> = {
  [mapType.outMap]: 'pre_map',
  [mapType.room]: 'pre_room',
  [mapType.camp]: 'pre_camp',
};

interface Foe extends Point {
  id: string;
  away: number;
}
interface Goal {
  kind: 'search' | 'door' | 'home' | 'look' | 'leave' | 'roam';
  way: Point[];
  until: number;
  id: string;
  node?: Node;
}

const away = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);

/** On foot: fights as his habit is, searches what he sees, looks into houses and finds the way home. */
export class Field {
  private ground: WalkGrid | null = null;
  private map = '';
  private readonly seen = new Map<string, Set<number>>();
  /** What he has been at, or couldn't get to. */
  private readonly done = new Set<string>();
  private goal: Goal | null = null;
  private memory: Foe[][] = [];
  /** Health of those whom he has seen. */
  private readonly foeHp = new Map<string, number>();
  private lastHp = 1;
  private runUntil = 0;
  private isBackingOff = false;
  /** Of whom he had to go nearer to, and how near: there was something in the way. */
  private readonly nearer = new Map<string, number>();
  /** How near he has come to the next step, and where he turns when he comes no nearer. */
  private pushes = { goal: '', least: 0, since: 0 };
  private aside = { x: 0, y: 0, until: 0 };
  private nextBandage = 0;
  private nextArm = 0;
  private nextBomb = 0;
  private wantsSearch = false;
  /** He has looked everywhere on this map and looks again. */
  private isSearched = false;
  /** When he last saw a zombie. */
  private metAt = 0;

  constructor(
    private readonly game: Play,
    private readonly hand: Hand,
    private habit: Habit,
    private readonly variant: PlayVariant,
    private readonly diary: Diary,
  ) {}

  /** A new sortie: nothing of the old streets is left. */
  reset(habit = this.habit): void {
    this.habit = habit;
    this.ground = this.goal = null;
    this.map = '';
    this.seen.clear();
    this.done.clear();
    this.nearer.clear();
    this.foeHp.clear();
    this.memory = [];
    this.lastHp = 1;
    this.runUntil = 0;
  }

  private get hero(): gamePlayer | null {
    return this.game.gd.mgr_game.playerTs as gamePlayer | null;
  }

  get isOn(): boolean {
    return !!this.hero?.isInitFinish && !this.hero.isDead && !this.game.gd.mgr_game.isPause;
  }

  get health(): number {
    const { hero } = this;
    return hero ? hero.curRoleDt.hp / hero.maxRoleHp : 0;
  }

  /** One thought, and what the thumbs make of it. */
  async act(): Promise<void> {
    const hero = this.hero!;
    this.look(hero);
    const foes = this.foes(hero);
    const { health } = this;
    const isReady = this.game.now > this.runUntil + AIMING;
    // From what is thrown nobody gets away by running.
    const isBitten = health < this.lastHp - 0.001 && foes[0]?.away < BITE;
    if (isBitten && isReady) this.runUntil = this.game.now + this.habit.dodgeTime * 1000;
    this.lastHp = health;
    if (!(await this.arm(hero, foes)) && !(await this.heal(health, foes)) && !(await this.bomb(hero, foes)))
      this.move(hero, foes, health);
    if (this.wantsSearch) await this.hand.tap('btn_jiaohu');
    this.wantsSearch = false;
    await this.hand.pass(TICK);
  }

  // What he sees

  private look(hero: gamePlayer): void {
    const { inMapType, curMapType } = this.game.gd.mgr_game;
    const { x, y } = hero.node;
    if (this.map !== inMapType || !this.ground) {
      this.map = inMapType;
      this.goal = null;
      this.memory = [];
      this.ground = new WalkGrid(this.game, this.game.node(LAYERS[curMapType] ?? 'pre_map'));
      if (!this.seen.has(inMapType)) this.seen.set(inMapType, new Set());
      if (curMapType === mapType.outMap) this.diary.meet(`street ${inMapType.slice('map_'.length)}`);
      this.isSearched = false;
      this.metAt = this.game.now;
      if (curMapType === mapType.room) this.entered(inMapType.slice('room_'.length));
    }
    const seen = this.seen.get(this.map)!;
    const before = seen.size;
    this.mark(x, y, seen);
    if (seen.size > before && !this.isSearched) this.diary.progress();
  }

  private mark(x: number, y: number, seen: Set<number>): void {
    for (let i = Math.ceil((x - VIEW.x) / SQUARE); i * SQUARE <= x + VIEW.x; i++) {
      for (let j = Math.ceil((y - VIEW.y) / SQUARE); j * SQUARE <= y + VIEW.y; j++) seen.add(i * 1000 + j);
    }
  }

  private isInView(at: Point, hero: Point): boolean {
    return Math.abs(at.x - hero.x) < VIEW.x && Math.abs(at.y - hero.y) < VIEW.y;
  }

  /** Zombies on the screen, as they stood a moment ago. */
  private foes(hero: gamePlayer): Foe[] {
    const now: Foe[] = [];
    const kinds = this.game.gd.mgr_table.getT_monConfig();
    let hasBoss = false;
    for (const { Id, ts, mapId, type } of this.game.gd.mgr_game.allloadMon.values()) {
      if (mapId !== this.map || ts.roleState === roleState.die || !ts.isInitFinish) continue;
      const { x, y } = ts.node;
      if (!this.isInView({ x, y }, hero.node)) continue;
      now.push({ id: Id, x, y, away: 0 });
      const { hp } = (ts as pre_mon).curRoleDt;
      if (hp < (this.foeHp.get(Id) ?? hp)) this.diary.progress();
      this.foeHp.set(Id, hp);
      this.diary.meet(kinds[type].name);
      hasBoss ||= kinds[type].isBoss === BOSS;
    }
    if (hasBoss) this.diary.day.boss += TICK;
    this.memory.push(now);
    const then = this.memory.length > REACTION_TICKS ? this.memory.shift()! : [];
    for (const foe of then) foe.away = away(foe, hero.node);
    return then.sort((a, b) => a.away - b.away);
  }

  // Health

  /** With a gun and bullets nobody goes near them; who spares them strikes those who come near. */
  private async arm(hero: gamePlayer, [nearest]: Foe[]): Promise<boolean> {
    const { gd, now } = this.game;
    const { lrWeaponInfo, hasBlade } = hero;
    const { bullet } = gd.netData;
    const isEmpty = !lrWeaponInfo.id || bullet < lrWeaponInfo.cost * (hasBlade ? MAGAZINE : 1);
    const isNear = !!nearest && nearest.away < (hasBlade ? OFF_BLADE : TO_BLADE);
    const isBlade = this.variant.meleeOnly && !isCurrentMainTask(this.game, task.killMon);
    const wantsBlade = isBlade || isEmpty || (isNear && bullet < this.variant.meleeBelowBullets);
    if (hasBlade === wantsBlade || now < this.nextArm) return false;
    this.nextArm = now + 1500;
    return this.hand.tap('btn_changeWeapon');
  }

  private async heal(health: number, foes: Foe[]): Promise<boolean> {
    const { gd, now } = this.game;
    const isFree = gd.netData.bandage > this.habit.spareBandages || isCurrentMainTask(this.game, task.useBandage);
    const treatsAt = isFree ? LIGHTLY : this.habit.healsAt;
    if (health < treatsAt && gd.netData.bandage > 0 && now > this.nextBandage) {
      this.nextBandage = now + 1500;
      const had = gd.netData.bandage;
      if (!(await this.hand.tap('btn_treat'))) return false;
      this.diary.day.bandages += had - gd.netData.bandage;
      return true;
    }
    if (health < this.habit.givesUpAt && foes.length && gd.netData.bandage < 1 && !gd.mgr_game.mapDoorPos) {
      return this.giveUp();
    }
    return false;
  }

  async giveUp(): Promise<boolean> {
    this.hand.steer(0, 0);
    if (!(await this.hand.tap('btn_pause'))) return false;
    await this.hand.pass(0.5);
    if (await this.hand.tap('layer_pause/btn_return')) this.diary.day.givenUp++;
    return true;
  }

  /** Some gear brings bombs: they are for crowds, or for whoever holds out. */
  private async bomb(hero: gamePlayer, foes: Foe[]): Promise<boolean> {
    const { game, hand } = this;
    if (this.health > this.habit.throwsAt || game.gd.mgr_game.roleSkillDt2 <= 0 || game.now < this.nextBomb)
      return false;
    const range = (game.find('pre_roleSkillRange')?.width ?? 0) / 2;
    const around = (foe: Foe): number => foes.filter((other) => away(foe, other) < CROWD.wide).length;
    const target = foes.find((foe) => foe.away < range && around(foe) >= CROWD.least);
    if (!target) return false;
    this.nextBomb = game.now + 3000;
    const { x, y } = hero.node;
    const isThrown = await hand.aim('btn_rSkill', { x: (target.x - x) / range, y: (target.y - y) / range });
    if (isThrown) this.diary.did('bomb');
    return isThrown;
  }

  // Feet

  private move(hero: gamePlayer, foes: Foe[], health: number): void {
    const { mgr_game } = this.game.gd;
    // As long as there is no way home, a house is as good as the street.
    const isHurt = health < this.habit.goesHomeAt && mgr_game.curMapType !== mapType.camp;
    if (isHurt && mgr_game.mapDoorPos) {
      if (this.goal?.kind !== 'home' && this.goal?.kind !== 'leave') this.goal = null;
      this.walk(hero, true);
      return;
    }
    const [nearest] = foes;
    // Whom he couldn't get at keeps him from nothing: from elsewhere he may.
    if (foes.some(({ id }) => !this.done.has(id))) this.metAt = this.game.now;
    const range = this.rangeOf(hero) * 0.85;
    // Who can't be shot at stands behind a wall and is no danger yet. Who has backed off goes on until there is room.
    if (!nearest || nearest.away > range || hero.atkTarget === null) this.isBackingOff = false;
    else if (nearest.away < this.habit.keepsAway * range) this.isBackingOff = true;
    // Before a door there is no room to run: he would be in the house again.
    const isAtDoor = this.ground!.doors.some((door) => isAt(door, hero.node));
    const isPressed = nearest && !isAtDoor && (this.game.now < this.runUntil || this.isBackingOff);
    if (isPressed && (!hero.hasBlade || this.game.now < this.runUntil)) this.run(hero.node, foes);
    else if (nearest && nearest.away < range && (hero.hasBlade || hero.atkTarget !== null)) {
      // Whom he can't hit from here, he may from there.
      if (this.game.now - this.diary.lastProgressAt > IN_VAIN) this.wander();
      else this.hand.steer(0, 0);
    } else if (nearest && this.approach(hero, foes)) return;
    else if (mgr_game.curMapType === mapType.camp && this.game.now - this.metAt < CALM) this.hand.steer(0, 0);
    else this.walk(hero, false);
  }

  /** With a blade everybody must go near. */
  private rangeOf({ curWeaponInfo, hasBlade }: gamePlayer): number {
    return Math.max(curWeaponInfo.atkRange * (hasBlade ? 1 : this.habit.stopsAt), 40);
  }

  /** Away from all of them, where there is room. */
  private run(from: Point, foes: Foe[]): void {
    let best = { x: from.x - foes[0].x, y: from.y - foes[0].y };
    let max = -Infinity;
    for (let i = 0; i < WAYS; i++) {
      const angle = (i / WAYS) * 2 * Math.PI;
      const way = { x: Math.cos(angle), y: Math.sin(angle) };
      const at = { x: from.x + way.x * AHEAD, y: from.y + way.y * AHEAD };
      if (!this.ground!.isStraight(from, at) || !this.ground!.isFree(at)) continue;
      let worth = 0;
      for (const foe of foes.slice(0, 8)) worth -= 1e4 / Math.max(away(foe, at), 20);
      if (worth > max) [max, best] = [worth, way];
    }
    this.hand.steer(best.x, best.y);
  }

  /** Goes for the first that he can get at. */
  private approach(hero: gamePlayer, foes: Foe[]): boolean {
    const ground = this.ground!;
    const open = foes.filter(({ id }) => !this.done.has(id));
    // Whom he has set out for stays his aim: between two he would never arrive.
    const foe = open.find(({ id }) => id === this.goal?.id) ?? open[0];
    if (!foe) return false;
    const ratio = this.nearer.get(foe.id) ?? 0.8;
    const range = this.rangeOf(hero) * ratio;
    if (this.goal?.id !== foe.id || this.goal.until < this.game.now) {
      if (this.goal?.id === foe.id) {
        this.done.add(foe.id);
        this.goal = null;
        return false;
      }
      const isNear = (at: Point): boolean => away(at, foe) < range && (hero.hasBlade || ground.isStraight(at, foe));
      const way = ground.way(hero.node, isNear) ?? ground.way(hero.node, (at) => away(at, foe) < range / 2);
      if (!way) {
        this.done.add(foe.id);
        return false;
      }
      this.goal = { kind: 'look', way, until: this.game.now + GOAL_TIMEOUT * 1000, id: foe.id };
    }
    if (!this.follow(hero.node)) {
      this.goal = null;
      if (hero.atkTarget === null) this.nearer.set(foe.id, Math.max(ratio * 0.7, 0.1));
    }
    return true;
  }

  /** Along the way of the goal, cutting corners; false at its end. */
  private follow(from: Point): boolean {
    const { way } = this.goal!;
    while (way.length > 1 && this.ground!.isStraight(from, way[1])) way.shift();
    while (way.length && away(from, way[0]) < 8) way.shift();
    if (!way.length) return false;
    this.push(way[0].x - from.x, way[0].y - from.y, from);
    return true;
  }

  /** Who gets no nearer to where he wants to be takes a step aside and tries again. */
  private push(x: number, y: number, from: Point): void {
    const { now } = this.game;
    if (now < this.aside.until) {
      this.diary.day.stuckTime += TICK;
      this.hand.steer(this.aside.x, this.aside.y);
      return;
    }
    const far = Math.hypot(x, y);
    const goal = `${Math.round(from.x + x)},${Math.round(from.y + y)}`;
    if (goal !== this.pushes.goal || far < this.pushes.least - 2) this.pushes = { goal, least: far, since: now };
    if (now - this.pushes.since > 400) {
      this.turnAside(250);
      this.pushes.goal = '';
    }
    this.hand.steer(x, y);
  }

  private wander(): void {
    if (this.game.now > this.aside.until) this.turnAside(800);
    this.hand.steer(this.aside.x, this.aside.y);
  }

  private turnAside(milliseconds: number): void {
    const angle = this.diary.random() * 2 * Math.PI;
    this.aside = { x: Math.cos(angle), y: Math.sin(angle), until: this.game.now + milliseconds };
  }

  // Errands

  private walk(hero: gamePlayer, isHurt: boolean): void {
    const { now } = this.game;
    if (this.goal && this.goal.until < now) {
      this.done.add(this.goal.id);
      this.diary.day.failed.push(`${this.goal.kind} ${this.goal.id}`);
      this.goal = null;
    }
    this.goal ??= this.choose(hero, isHurt);
    const { goal } = this;
    if (!goal) {
      // Between two walls that look too narrow to him: he tries all sides.
      this.wander();
      return;
    }
    if (goal.kind === 'roam') this.diary.day.aimless += TICK;
    if (this.follow(hero.node)) return;
    if (goal.kind === 'search') this.search(goal);
    else if (goal.node) {
      // Into the door, until it lets him through.
      const { x, y } = goal.node;
      if (away(hero.node, goal.node) < 8) goal.way = [{ x, y: y + 110 }];
      else this.push(x - hero.node.x, y - hero.node.y, hero.node);
    } else this.goal = null;
  }

  private search(goal: Goal): void {
    this.hand.steer(0, 0);
    const button = this.game.find('btn_jiaohu');
    if (!this.game.gd.mgr_game.allloadCol.has(goal.id)) {
      this.diary.day.searched++;
      this.diary.progress();
      this.goal = null;
    } else if (button && button.opacity === 255) this.wantsSearch = true;
  }

  private goTo(
    kind: Goal['kind'],
    id: string,
    hero: gamePlayer,
    isThere: (at: Point) => boolean,
    node?: Node,
  ): Goal | null {
    if (this.done.has(id)) return null;
    const way = this.ground!.way(hero.node, isThere, !!node);
    if (!way) {
      this.done.add(id);
      return null;
    }
    const far = way.length * 16;
    return { kind, id, way, node, until: this.game.now + 1000 * (GOAL_TIMEOUT + far / 60) };
  }

  private intoDoor(kind: Goal['kind'], id: string, hero: gamePlayer, door: Node): Goal | null {
    const goal = this.goTo(kind, id, hero, (at) => isAt(door, at), door);
    if (goal || kind === 'door') return goal;
    // He came through there, however narrow it looks.
    return { kind, id, way: [], node: door, until: this.game.now + GOAL_TIMEOUT * 1000 };
  }

  private choose(hero: gamePlayer, isHurt: boolean): Goal | null {
    const { mgr_game } = this.game.gd;
    const inRoom = mgr_game.curMapType === mapType.room;
    if (!isHurt) {
      const goal = this.nearestThing(hero) ?? (inRoom ? null : this.nearestDoor(hero)) ?? this.unseen(hero);
      if (goal) return goal;
    }
    const doors = this.ground!.doors.filter((door) => door.opacity && isSeen(door));
    if (inRoom) return doors[0] ? this.intoDoor('leave', `leave ${this.game.now}`, hero, doors[0]) : null;
    const home = mgr_game.mapDoorPos;
    if (home) {
      const door = this.ground!.doors.find(({ x, y }) => x === home.x && y === home.y);
      if (door) return this.intoDoor('home', `home ${this.game.now}`, hero, door);
    }
    return this.roam(hero);
  }

  private nearestThing(hero: gamePlayer): Goal | null {
    const things = [...this.game.gd.mgr_game.allloadCol.values()].filter(
      ({ Id, mapId, ts }) => mapId === this.map && !this.done.has(Id) && this.wasSeen(ts.node),
    );
    things.sort((a, b) => away(a.ts.node, hero.node) - away(b.ts.node, hero.node));
    for (const { Id, ts } of things) {
      const goal = this.goTo('search', Id, hero, (at) => away(at, ts.node) < REACH);
      if (goal) return goal;
    }
    return null;
  }

  private nearestDoor(hero: gamePlayer): Goal | null {
    const doors = this.ground!.doors.filter((node) => {
      const door = node.getComponent<pre_door>('pre_door')!;
      return door.toMapType === mapType.room && node.opacity && this.wasSeen(node) && !this.done.has(door.buildId);
    });
    doors.sort((a, b) => away(a, hero.node) - away(b, hero.node));
    for (const node of doors) {
      const { buildId } = node.getComponent<pre_door>('pre_door')!;
      const goal = this.intoDoor('door', buildId, hero, node);
      if (goal) return goal;
    }
    return null;
  }

  private wasSeen({ x, y }: Point): boolean {
    return this.seen.get(this.map)!.has(Math.round(x / SQUARE) * 1000 + Math.round(y / SQUARE));
  }

  /** On to where he hasn't looked yet; once the way home is open only what lies on his way. */
  private unseen(hero: gamePlayer): Goal | null {
    if (this.game.gd.mgr_game.mapDoorPos) return null;
    const kind = this.isSearched ? 'roam' : 'look';
    return this.goTo(kind, `${kind} ${this.game.now}`, hero, (at) => !this.wasSeen(at));
  }

  /** Nothing to be seen and no way home yet: who is left walks about somewhere. */
  private roam(hero: gamePlayer): Goal | null {
    const seen = this.seen.get(this.map)!;
    this.isSearched = true;
    seen.clear();
    this.mark(hero.node.x, hero.node.y, seen);
    this.done.clear();
    return this.unseen(hero);
  }

  /** Marks a house as visited once he is in it. */
  private entered(slot: string): void {
    if (!this.done.has(slot)) this.diary.day.rooms++;
    this.done.add(slot);
    if (this.goal?.kind === 'door') this.goal = null;
  }

  /** What he is up to, for the story of a run that got stuck. */
  get aim(): string {
    return this.goal ? `${this.goal.kind} ${this.goal.id}, ${this.goal.way.length} steps` : '-';
  }
}
