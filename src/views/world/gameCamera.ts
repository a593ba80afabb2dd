import { enums, type ResponseGuideStep } from '../../configs';
import { Camera, component, distance, tween, viewport, type Node, type NodeSpec, type Point } from '../../engine';
import { BaseView } from '../host/baseView';
import { shaken } from './shake';

/** What the camera does, as the running game says; in any other mode it stands still. */
export const CAMERA_ROAM = 1;
export const CAMERA_FOLLOW = 2;

/** One step, and how close the camp may be looked at. */
const ZOOM_STEP = 0.05;
const MAX_ZOOM = 1.5;
/** Seconds that a step takes, and the way back to the whole view. */
const STEP_TIME = 0.05;
const BACK_TIME = 0.1;
/** The view for culling is also worked out anew when nothing has moved: the screen may have changed. */
const VIEW_TIME = 0.1;
/** How far it looks ahead of a hero who walks, for each pixel of his step, and how fast it turns to another way. */
const LOOK_AHEAD = { x: 24, y: 16 };
const FOLLOW_SPEED = 2.2;
/** One sees what lies ahead: the lower edge of a street or a room stays this far below the middle of the screen, a room's upper wall so far above. */
const EDGE_DISTANCE = { low: 330, high: 400 };
/** On a street it looks up by and by as he comes near that edge: nobody needs to see the roofs behind it. */
const EDGE_LOOK_UP = 0.45;
/** The highest sign of the camp's middle: where it would lie under the resources, the camera looks up a little. */
const HIGHEST_SIGN_Y = 570;
/** How high it stands over the camp's middle, below bars that begin there. */
export const homeHeight = (campUiTopY: number): number => Math.max(HIGHEST_SIGN_Y - campUiTopY, 0);
/** What the first step of the tutorial shows. */
const FIRST_STEP: Point = { x: -120, y: 0 };

/** A night begins with a look to where they come from: so far at most, and seconds there, to stay, and back. */
const GLANCE = { far: 230, there: 0.6, stay: 0.5, back: 0.5 };
const GLANCED = GLANCE.there + GLANCE.stay + GLANCE.back;

/** Roams over the camp, follows the hero, or stands still: as the running game says. */
export class gameCamera extends BaseView {
  static readonly prefab: NodeSpec = { name: 'gameCamera', components: [component(Camera)] };

  private readonly camera = this.find(this.node.name, Camera);
  private target: Node | null = null;
  /** Where it is to stand. */
  private readonly position: Point = { x: this.node.x, y: this.node.y };
  /** The camp's middle shows, and nobody has moved it. */
  private isCentred = false;
  private readonly ahead: Point = { x: 0, y: 0 };
  private readonly glance: Point = { x: 0, y: 0 };
  private sinceGlance = Infinity;
  private readonly shaken: Point = { x: 0, y: 0 };
  /** Between two steps; what is asked for meanwhile is dropped. */
  private isZooming = false;
  private sinceView = VIEW_TIME;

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
    // Through a door it goes with the hero, so that nobody sees the void between the streets and a room.
    this.on('onTransmitNewMapDt', ({ roleId, type }) => {
      if (type === enums.mover.hero && !roleId) this.lateUpdate(0);
    });
  }

  private center(): void {
    if (this.isZooming) return;
    this.zoomTo(1, BACK_TIME);
    this.moveTo({ x: 0, y: 0 });
    this.isCentred = true;
  }

  private follow(target: Node): void {
    const isThere = target.valid && target.active;
    this.target = isThere ? target : null;
    this.ahead.x = this.ahead.y = 0;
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

  private glanceAtFoes(dt: number, hero: Node): void {
    const { glance, position } = this;
    if (this.sinceGlance >= GLANCED) return;
    if (!this.sinceGlance && !this.findFoe(hero)) return;
    this.sinceGlance += dt;
    const { there, stay, back } = GLANCE;
    const left = this.sinceGlance - there - stay;
    const progress = left > 0 ? 1 - left / back : Math.min(this.sinceGlance / there, 1);
    const soft = progress > 0 ? progress * progress * (3 - 2 * progress) : 0;
    position.x += glance.x * soft;
    position.y += glance.y * soft;
  }

  /** Whoever is nearest leads the way for the others. */
  private findFoe(hero: Node): boolean {
    const { allloadMon, inMapType } = this.gd.mgr_game;
    const found = this.gd.mgr_game.getMonByNearest(Infinity, hero, inMapType);
    const foe = found === null ? undefined : allloadMon.get(found)?.ts.node;
    if (!foe) return false;
    const foeDistance = distance(foe, hero);
    const far = Math.min(GLANCE.far, foeDistance) / (foeDistance || 1);
    this.glance.x = (foe.x - hero.x) * far;
    this.glance.y = (foe.y - hero.y) * far;
    return true;
  }

  /** Nobody needs to see the dark around a room. */
  private stayInRoom({ worldX, worldY }: Node): void {
    const { minX, maxX, maxY } = this.gd.mgr_game.limitPos;
    const { position } = this;
    const middle = worldX + (minX + maxX) / 2;
    const free = Math.max((maxX - minX - viewport.width) / 2, 0);
    position.x = Math.max(Math.min(position.x, middle + free), middle - free);
    position.y = Math.min(position.y, worldY + maxY - EDGE_DISTANCE.high);
  }

  /** The ground stays under the finger. */
  private pan({ x, y }: Point): void {
    if (this.gd.mgr_game.cameraType !== CAMERA_ROAM) return;
    this.isCentred = false;
    this.position.x -= x / this.camera.zoom;
    this.position.y -= y / this.camera.zoom;
  }

  private zoomStep(closer: boolean): void {
    if (this.isZooming || this.gd.mgr_game.cameraType !== CAMERA_ROAM) return;
    const zoom = this.camera.zoom + (closer ? ZOOM_STEP : -ZOOM_STEP);
    this.zoomTo(Math.min(Math.max(zoom, 1), MAX_ZOOM), STEP_TIME);
  }

  private zoomTo(zoom: number, seconds: number): void {
    this.isZooming = true;
    tween(this.camera, this.node)
      .to(seconds, { zoom })
      .call(() => (this.isZooming = false))
      .start();
  }

  private moveTo({ x, y }: Point): void {
    this.isCentred = false;
    this.position.x = x;
    this.position.y = y;
  }

  private onInGuide(): void {
    if (this.gd.mgr_game.curGuideIndex === enums.guide.game1) this.moveTo(FIRST_STEP);
  }

  /** The medical room lies at the camp's edge, behind the bars. */
  private onInResponseGuide(step: ResponseGuideStep): void {
    const room = this.gd.mgr_game.guideMaskPos[step];
    if (step === enums.responseGuide.addHp && room) this.moveTo(room);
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
      this.glanceAtFoes(dt, target);
      const { worldY } = target.parent!;
      if (mgr_game.curMapType === enums.mapType.room) this.stayInRoom(target.parent!);
      if (mgr_game.curMapType !== enums.mapType.camp) {
        const edge = worldY + mgr_game.limitPos.minY;
        const rise = mgr_game.curMapType === enums.mapType.outMap ? EDGE_LOOK_UP * (position.y - edge) : 0;
        position.y = Math.max(position.y, edge + EDGE_DISTANCE.low + rise);
      }
    }
    this.sinceView += dt;
    const { x, y } = shaken(this.shaken);
    const hasMoved = node.x !== position.x + x || node.y !== position.y + y;
    if (hasMoved) {
      node.setPosition(position.x + x, position.y + y);
      this.publish();
    }
    if (!hasMoved && this.sinceView <= VIEW_TIME) return;
    mgr_game.upViewLimitPos();
    this.sinceView = 0;
  }

  /**
   * Nothing beyond the bounds shows between the bars, and all within them can be seen there; where they are narrower than
   * the screen, its left and lower edges lie on them.
   */
  private clampToBounds(): void {
    const { limitPos, campUiTopY, campUiBottomY } = this.gd.mgr_game;
    const { minX, maxX, minY, maxY } = limitPos;
    const { zoom } = this.camera;
    // The bars come a little later than the camp.
    if (this.isCentred && campUiTopY) this.position.y = homeHeight(campUiTopY);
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
