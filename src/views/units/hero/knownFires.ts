import type { Area } from '../../../center/gameMgr/area';
import { defines } from '../../../configs';
import { distance, type Point } from '../../../engine';
import type { Fire } from '../../../libs/payloads';
import { getDestination } from '../../../libs/tool/geometry';
import type { Obstacle, Steer } from '../shared/steer';
import type { HeroUnit } from './heroUnit';

/** A unit that leaves a fire runs until it is this far outside. After that, the fire is an obstacle. */
const SAFE_DISTANCE = 12;
/** Distance from the fire at which a unit walks around it. */
const PASSING_DISTANCE = 5;
/** Directions in which a unit looks for an exit, the distance between two checks, and the maximum distance. */
const EXIT_DIRECTIONS = 16;
const EXIT_INTERVAL = 15;
const MAX_EXIT_DISTANCE = 240;
/** Seconds between two searches. In a crowd, there may be no exit for a while. */
const SEARCH_INTERVAL = 0.2;
/** Weight of the distance between the exit and the hero, relative to the unit's own way to the exit. */
const PULL_TO_HERO = 0.3;

/** The burning ground that a unit leaves and then walks around. */
export class KnownFires {
  private readonly fires: (Fire & { readonly obstacle: Obstacle })[] = [];
  private exit: Point | null = null;
  /** Seconds until the unit may look for an exit again. */
  private searchDelay = 0;

  constructor(
    private readonly unit: HeroUnit,
    private readonly steer: Steer,
  ) {}

  add({ center, radius, seconds }: Fire): void {
    const bodyRadius = this.unit.circle.radius - defines.circleBodyErrorNum;
    const world = { center: { x: 0, y: 0 }, radius: radius + PASSING_DISTANCE - bodyRadius, points: [] };
    this.fires.push({ center, radius, seconds, obstacle: { node: { name: 'fire' }, world } });
  }

  clear(): void {
    this.update(Infinity);
  }

  /** Removes the fires that have gone out. */
  update(dt: number): void {
    this.searchDelay -= dt;
    for (let i = this.fires.length - 1; i >= 0; i--) {
      const fire = this.fires[i];
      if ((fire.seconds -= dt) > 0) continue;
      this.steer.outInResponseList(fire.obstacle);
      this.fires.splice(i, 1);
    }
  }

  /** Returns the point to which the unit has to run, or null if it doesn't stand in a fire. */
  findExit(hero: Point | null): Point | null {
    const at = this.unit.circlePos!;
    if (!this.isBurning(at, this.exit ? SAFE_DISTANCE : 0)) this.exit = null;
    else if (this.searchDelay <= 0 && !this.isExitFree()) {
      this.exit = this.nearestExit(hero);
      this.searchDelay = SEARCH_INTERVAL;
    }
    this.updateObstacles(at);
    return this.exit;
  }

  private isExitFree(): boolean {
    return !!this.exit && !this.isBurning(this.exit) && this.canReach(this.exit);
  }

  private isBurning(at: Point, margin = 0): boolean {
    for (const { center, radius } of this.fires) if (distance(at, center) <= radius + margin) return true;
    return false;
  }

  /** Returns the nearest point outside all fires, preferably on the hero's side. */
  private nearestExit(hero: Point | null): Point | null {
    const at = this.unit.circlePos!;
    let nearest: Point | null = null;
    let shortest = Infinity;
    for (let i = 0; i < EXIT_DIRECTIONS; i++) {
      let length = 0;
      let to = at;
      while (length < MAX_EXIT_DISTANCE && this.isBurning(to, SAFE_DISTANCE)) {
        length += EXIT_INTERVAL;
        to = getDestination(at, (i * 360) / EXIT_DIRECTIONS, length);
      }
      const effort = length + (hero ? PULL_TO_HERO * distance(to, hero) : 0);
      if (effort >= shortest || !this.canReach(to)) continue;
      nearest = to;
      shortest = effort;
    }
    return nearest;
  }

  private canReach(to: Point): boolean {
    const { circlePos, bodyPos, node, gd } = this.unit;
    const { limitPos, curMapType } = gd.mgr_game;
    const dx = to.x - circlePos!.x;
    const dy = to.y - circlePos!.y;
    return (
      isInArea(limitPos, node.x + dx, node.y + dy) &&
      !this.steer.isBarred(dx, dy) &&
      !gd.mgr_body.isWallBetween(bodyPos!, { x: bodyPos!.x + dx, y: bodyPos!.y + dy }, curMapType)
    );
  }

  /** Makes the fires beside the unit obstacles, except while it leaves one. */
  private updateObstacles(at: Point): void {
    const { steer, unit } = this;
    for (const { center, radius, obstacle } of this.fires) {
      const gap = distance(at, center) - radius;
      if (this.exit || gap <= 0 || gap > SAFE_DISTANCE) {
        steer.outInResponseList(obstacle);
        continue;
      }
      const body = unit.circle.world.center;
      obstacle.world.center.x = body.x + center.x - at.x;
      obstacle.world.center.y = body.y + center.y - at.y;
      steer.addObstacle(obstacle);
    }
  }
}

const isInArea = ({ minX, maxX, minY, maxY }: Area, x: number, y: number): boolean =>
  x >= minX && x <= maxX && y >= minY && y <= maxY;
