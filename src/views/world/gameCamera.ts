import { CAMERA_FOLLOW, CAMERA_ROAM, type FieldUnit } from '../../center/gameMgr/state';
import { enums, type ResponseGuideStep } from '../../configs';
import { Camera, component, distance, tween, viewport } from '../../engine';
import type { Node, NodeSpec, Point, Tween } from '../../engine';
import { BaseView } from '../host/baseView';
import { shakeOffset } from './shake';

/** Change of the zoom factor per step, and maximum zoom factor in the camp. */
const ZOOM_STEP = 0.05;
const MAX_ZOOM = 1.5;
/** Duration of a zoom step and of the reset to the normal zoom, in seconds. */
const ZOOM_STEP_TIME = 0.05;
const ZOOM_RESET_TIME = 0.1;
/**
 * Seconds between updates of the visible area while the camera doesn't move. They are necessary because the screen size
 * can change.
 */
const VIEW_UPDATE_INTERVAL = 0.1;
/**
 * Distance by which the camera looks ahead of a walking hero, as a multiple of the distance that he walks in 1/60 s.
 * `FOLLOW_SPEED` determines how fast the camera adapts to a new direction.
 */
const LOOK_AHEAD = { x: 24, y: 16 };
const FOLLOW_SPEED = 2.2;
/**
 * Minimum distance between the middle of the screen and the lower edge of a street or room (`low`), or the upper wall
 * of a room (`high`).
 */
const EDGE_DISTANCE = { low: 330, high: 400 };
/**
 * Near the lower edge of a street, the camera moves by only this fraction of the hero's vertical movement. This keeps
 * the roofs beyond the edge off the screen.
 */
const EDGE_LOOK_UP = 0.45;
/**
 * Y coordinate of the highest sign in the middle of the camp. The camera moves up if the bars at the top of the screen
 * would otherwise cover the sign.
 */
const HIGHEST_SIGN_Y = 570;
/** Returns the height of the camera above the centre of the camp. `campUiTopY` is the lower edge of the upper bars. */
export const campCameraY = (campUiTopY: number): number => Math.max(HIGHEST_SIGN_Y - campUiTopY, 0);
/** Seconds for moving to a building in the camp. */
const GLIDE_TIME = 0.45;
/** Camera position for the first step of the tutorial. */
const FIRST_STEP: Point = { x: -120, y: 0 };

/**
 * When the first zombies of a night arrive, the camera glances towards the nearest one, but moves no farther than
 * `far`. While a hint is open, it moves less, because the hint would otherwise cover the hero. The other values are the
 * seconds to move there, stay and return.
 */
const GLANCE = { far: 230, farWithHint: 60, there: 0.6, stay: 0.5, back: 0.5 };
const GLANCE_TIME = GLANCE.there + GLANCE.stay + GLANCE.back;

/**
 * After a won night, the camera stays with the hero for `stay` seconds and then returns to the centre of the camp
 * within `back` seconds.
 */
const DAWN = { stay: 0.8, back: 0.9 };

/**
 * Near a boss, the camera moves towards him by `share` of his distance, but no farther than `max`. When the boss dies,
 * the camera moves closer to him, so that the player sees his death.
 */
const BOSS_RANGE = 640;
const FIGHTING_BOSS = { share: 0.35, max: { x: 110, y: 150 }, speed: 2.2 };
const FALLEN_BOSS = { share: 0.8, max: { x: 300, y: 360 }, speed: 6 };

const limit = (value: number, max: number): number => Math.max(Math.min(value, max), -max);

/** Roams over the camp, follows the hero or stays still, depending on `cameraType`. */
export class gameCamera extends BaseView {
  static readonly prefab: NodeSpec = { name: 'gameCamera', components: [component(Camera)] };

  private readonly camera = this.find(this.node.name, Camera);
  private target: Node | null = null;
  /** Position without the shake offset. */
  private readonly position: Point = { x: this.node.x, y: this.node.y };
  /** Whether the camera shows the centre of the camp and the player hasn't moved it since. */
  private isCentered = false;
  private glide: Tween<Point> | null = null;
  private readonly ahead: Point = { x: 0, y: 0 };
  private readonly glance: Point = { x: 0, y: 0 };
  /** The boss in view, and the camera's offset towards him. */
  private boss: FieldUnit | null = null;
  private readonly towardsBoss: Point = { x: 0, y: 0 };
  private sinceGlance = Infinity;
  private sinceNight = Infinity;
  private readonly shakeOffset: Point = { x: 0, y: 0 };
  /** Whether a zoom step is running. Further steps are ignored until it ends. */
  private isZooming = false;
  private sinceViewUpdate = VIEW_UPDATE_INTERVAL;

  override onLoad(): void {
    this.publish();
    this.on('onGameCameraInit', this.center);
    this.on('onGameCameraFollow', this.follow);
    this.on('onGameCameraMove', this.pan);
    this.on('onGameCameraRatio', this.zoomStep);
    this.on('onGameCameraPos', this.moveTo);
    this.on('onInGuide', this.onInGuide);
    this.on('onInResponseGuide', this.onInResponseGuide);
    this.on('onCampMonWave', () => (this.sinceGlance = 0));
    this.on('onNightHeld', () => (this.sinceNight = 0));
    // Follow the hero through a door immediately. Otherwise, the void between streets and rooms would be visible.
    this.on('onTransmitNewMapDt', ({ roleId, type }) => {
      if (type !== enums.mover.hero || roleId) return;
      this.towardsBoss.x = this.towardsBoss.y = 0;
      this.lateUpdate(0);
    });
  }

  private center(): void {
    if (this.isZooming) return;
    this.zoomTo(1, ZOOM_RESET_TIME);
    this.moveTo({ x: 0, y: 0 });
    this.isCentered = true;
    this.sinceNight = Infinity;
  }

  private follow(target: Node): void {
    const isThere = target.valid && target.active;
    this.target = isThere ? target : null;
    this.ahead.x = this.ahead.y = 0;
    this.towardsBoss.x = this.towardsBoss.y = 0;
    if (isThere) this.camera.zoom = 1;
  }

  private lookAhead(dt: number): void {
    const { ahead, position } = this;
    const direction = this.gd.mgr_game.playerTs?.curSpeedDir;
    const blend = 1 - Math.exp(-FOLLOW_SPEED * dt);
    ahead.x += ((direction?.x ?? 0) * LOOK_AHEAD.x - ahead.x) * blend;
    ahead.y += ((direction?.y ?? 0) * LOOK_AHEAD.y - ahead.y) * blend;
    position.x += ahead.x;
    position.y += ahead.y;
  }

  private keepBossInView(dt: number, hero: Node): void {
    const { position, towardsBoss } = this;
    const fighting = this.findBoss(hero);
    const { boss } = this;
    const isFallen = boss?.roleState === enums.monState.die && boss.node.parent === hero.parent;
    this.boss = fighting ?? (isFallen ? boss : null);
    const { share, max, speed } = this.boss === fighting ? FIGHTING_BOSS : FALLEN_BOSS;
    const x = this.boss ? limit((this.boss.node.x - hero.x) * share, max.x) : 0;
    const y = this.boss ? limit((this.boss.node.y - hero.y) * share, max.y) : 0;
    const blend = 1 - Math.exp(-speed * dt);
    towardsBoss.x += (x - towardsBoss.x) * blend;
    towardsBoss.y += (y - towardsBoss.y) * blend;
    position.x += towardsBoss.x;
    position.y += towardsBoss.y;
  }

  private findBoss(hero: Node): FieldUnit | null {
    const { mgr_game, mgr_table } = this.gd;
    const kinds = mgr_table.getT_monConfig();
    for (const { ts, type } of mgr_game.allloadMon.values()) {
      const isBoss = kinds[type]?.isBoss === enums.monRank.boss;
      if (isBoss && ts.node.parent === hero.parent && distance(ts.node, hero) < BOSS_RANGE) return ts;
    }
    return null;
  }

  private glanceAtFoes(dt: number, hero: Node): void {
    const { glance, position } = this;
    if (this.sinceGlance >= GLANCE_TIME) return;
    if (!this.sinceGlance && !this.findFoe(hero)) return;
    this.sinceGlance += dt;
    const { there, stay, back } = GLANCE;
    const left = this.sinceGlance - there - stay;
    const progress = left > 0 ? 1 - left / back : Math.min(this.sinceGlance / there, 1);
    const eased = progress > 0 ? progress * progress * (3 - 2 * progress) : 0;
    position.x += glance.x * eased;
    position.y += glance.y * eased;
  }

  private returnToCamp(dt: number): void {
    if (this.sinceNight === Infinity) return;
    this.sinceNight += dt;
    const progress = Math.min(Math.max(this.sinceNight - DAWN.stay, 0) / DAWN.back, 1);
    const eased = progress * progress * (3 - 2 * progress);
    const { position } = this;
    position.x -= position.x * eased;
    position.y += (campCameraY(this.gd.mgr_game.campUiTopY) - position.y) * eased;
  }

  /** Stores the camera's offset towards the nearest zombie in `glance`. Returns false if there is no zombie. */
  private findFoe(hero: Node): boolean {
    const { mgr_game } = this.gd;
    const { allloadMon, inMapType } = mgr_game;
    const found = mgr_game.getMonByNearest(Infinity, hero, inMapType);
    const foe = found === null ? undefined : allloadMon.get(found)?.ts.node;
    if (!foe) return false;
    const foeDistance = distance(foe, hero);
    const far = mgr_game.curResponseGuideIndex === null ? GLANCE.far : GLANCE.farWithHint;
    const ratio = Math.min(far, foeDistance) / (foeDistance || 1);
    this.glance.x = (foe.x - hero.x) * ratio;
    this.glance.y = (foe.y - hero.y) * ratio;
    return true;
  }

  /** Keeps the darkness around a room off the screen. Narrow rooms are centred. */
  private stayInRoom({ worldX, worldY }: Node): void {
    const { minX, maxX, maxY } = this.gd.mgr_game.limitPos;
    const { position } = this;
    const centerX = worldX + (minX + maxX) / 2;
    const margin = Math.max((maxX - minX - viewport.width) / 2, 0);
    position.x = Math.max(Math.min(position.x, centerX + margin), centerX - margin);
    position.y = Math.min(position.y, worldY + maxY - EDGE_DISTANCE.high);
  }

  /** Moves the view of the camp when the player drags it. */
  private pan({ x, y }: Point): void {
    if (this.gd.mgr_game.cameraType !== CAMERA_ROAM) return;
    this.isCentered = false;
    this.glide?.stop();
    this.position.x -= x / this.camera.zoom;
    this.position.y -= y / this.camera.zoom;
  }

  private zoomStep(closer: boolean): void {
    if (this.isZooming || this.gd.mgr_game.cameraType !== CAMERA_ROAM) return;
    const zoom = this.camera.zoom + (closer ? ZOOM_STEP : -ZOOM_STEP);
    this.zoomTo(Math.min(Math.max(zoom, 1), MAX_ZOOM), ZOOM_STEP_TIME);
  }

  private zoomTo(zoom: number, seconds: number): void {
    this.isZooming = true;
    tween(this.camera, this.node)
      .to(seconds, { zoom })
      .call(() => (this.isZooming = false))
      .start();
  }

  private moveTo({ x, y }: Point): void {
    this.isCentered = false;
    this.glide?.stop();
    this.position.x = x;
    this.position.y = y;
  }

  private glideTo({ x, y }: Point): void {
    this.isCentered = false;
    this.glide?.stop();
    // With these control points, the movement starts and ends slowly.
    this.glide = tween(this.position, this.node)
      .curve(GLIDE_TIME, { ...this.position }, { x, y }, x, y)
      .start();
  }

  private onInGuide(): void {
    if (this.gd.mgr_game.curGuideIndex === enums.guide.game1) this.moveTo(FIRST_STEP);
  }

  /** Moves the camera to the clinic when the hint about it starts. Otherwise, the bars might cover the clinic. */
  private onInResponseGuide(step: ResponseGuideStep): void {
    const room = this.gd.mgr_game.guideMaskPos[step];
    if (step === enums.responseGuide.addHp && room) this.glideTo(room);
  }

  override lateUpdate(dt: number): void {
    const { mgr_game } = this.gd;
    const { node, position, target } = this;
    if (mgr_game.cameraType === CAMERA_ROAM) this.clampToBounds();
    else if (mgr_game.cameraType === CAMERA_FOLLOW) {
      if (!target?.valid || !target.active) return;
      target.toWorld(0, 0, position);
      node.parent?.toLocal(position.x, position.y, position);
      this.lookAhead(dt);
      this.keepBossInView(dt, target);
      this.glanceAtFoes(dt, target);
      this.returnToCamp(dt);
      const { worldY } = target.parent!;
      if (mgr_game.curMapType === enums.mapType.room) this.stayInRoom(target.parent!);
      if (mgr_game.curMapType !== enums.mapType.camp) {
        const edge = worldY + mgr_game.limitPos.minY;
        const rise = mgr_game.curMapType === enums.mapType.outMap ? EDGE_LOOK_UP * (position.y - edge) : 0;
        position.y = Math.max(position.y, edge + EDGE_DISTANCE.low + rise);
      }
    }
    this.sinceViewUpdate += dt;
    const { x, y } = shakeOffset(this.shakeOffset);
    const hasMoved = node.x !== position.x + x || node.y !== position.y + y;
    if (hasMoved) {
      node.setPosition(position.x + x, position.y + y);
      this.publish();
    }
    if (!hasMoved && this.sinceViewUpdate <= VIEW_UPDATE_INTERVAL) return;
    mgr_game.upViewLimitPos();
    this.sinceViewUpdate = 0;
  }

  /**
   * Limits the camera so that the area between the bars shows only the camp. If the camp is smaller than this area, it
   * is aligned with the left and lower edges.
   */
  private clampToBounds(): void {
    const { limitPos, campUiTopY, campUiBottomY } = this.gd.mgr_game;
    const { minX, maxX, minY, maxY } = limitPos;
    const { zoom } = this.camera;
    // The bars appear slightly later than the camp, so the position has to be corrected here.
    if (this.isCentered && campUiTopY) this.position.y = campCameraY(campUiTopY);
    const halfW = viewport.width / 2 / zoom;
    this.position.x = Math.max(Math.min(this.position.x, maxX - halfW), minX + halfW);
    this.position.y = Math.max(Math.min(this.position.y, maxY - campUiTopY / zoom), minY - campUiBottomY / zoom);
  }

  private publish(): void {
    const { cameraPos } = this.gd.mgr_game;
    cameraPos.x = this.node.x;
    cameraPos.y = this.node.y;
  }
}
