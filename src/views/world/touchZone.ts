import { CAMERA_FOLLOW, CAMERA_ROAM } from '../../center/gameMgr/state';
import type { FingerEvent, Point } from '../../engine';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';

/** While the steering finger rests, its position is reported again at this interval, in seconds. */
const REPORT_INTERVAL = 0.05;
/** Movements of the view that are smaller than this are added up before they are reported. */
const MIN_PULL = 1;
/**
 * A finger that has moved farther than this keeps control of the hero. Until then, the next touch takes over, because
 * the first one may be a palm.
 */
const TAP_DISTANCE = 16;

/**
 * Receives touches on the world, below all screens. In a fight, one finger steers the hero. Once it has moved, other
 * touches don't interfere. In the camp, one finger moves the view and two fingers zoom. Taps also reach the nodes
 * below. If a screen opens while the player is steering, the same finger can continue after the screen closes.
 */
export class touchZone extends BaseView {
  static readonly prefab = node('touchZone', { group: 'ui', left: 0, right: 0, top: 0, bottom: 0 });

  /** The finger that steers the hero, and whether it has moved farther than `TAP_DISTANCE`. */
  private steeringFinger: number | null = null;
  private hasPulled = false;
  /** Last position of the steering finger. */
  private readonly last: Point = { x: 0, y: 0 };
  /** Movement of the view that hasn't been reported yet. */
  private readonly pulled: Point = { x: 0, y: 0 };
  /** Horizontal movement of the first two fingers since the last frame, and whether the first finger is on the left. */
  private readonly pinch = { first: 0, second: 0, isFirstLeft: true };

  override start(): void {
    const { node } = this;
    node.isTouchThrough = node.takesRestingFingers = true;
    node.on('touchstart', this.onStart, this);
    node.on('touchmove', this.onMove, this);
    node.on('touchend', this.onEnd, this);
    node.on('touchcancel', this.onEnd, this);
    node.on('wheel', this.onWheel, this);
  }

  /** Whether the player can move and zoom the view of the camp. This isn't possible during tutorial steps. */
  private get isFree(): boolean {
    const { isPause, cameraType, curGuideIndex, curResponseGuideIndex } = this.gd.mgr_game;
    return !isPause && cameraType === CAMERA_ROAM && !curGuideIndex && !curResponseGuideIndex;
  }

  private get canSteer(): boolean {
    const { isPause, cameraType } = this.gd.mgr_game;
    return !isPause && cameraType === CAMERA_FOLLOW;
  }

  private onStart(event: FingerEvent): void {
    this.pulled.x = this.pulled.y = 0;
    if (this.canSteer && (this.steeringFinger === null || !this.hasPulled)) this.beginSteering(event);
  }

  private beginSteering({ id, x, y }: FingerEvent): void {
    this.steeringFinger = id;
    this.hasPulled = false;
    this.unschedule(this.repeat);
    this.emit('onGameTouchStart', { x, y });
  }

  private onMove(event: FingerEvent): void {
    if (this.canSteer) this.steer(event);
    else if (this.isFree) this.pull(event);
  }

  private onEnd({ id, x, y }: FingerEvent): void {
    if (this.steeringFinger !== null && this.steeringFinger !== id) return;
    this.steeringFinger = null;
    this.unschedule(this.repeat);
    if (this.gd.mgr_game.cameraType === CAMERA_FOLLOW) this.emit('onGameTouchEnd', { x, y });
  }

  private steer(event: FingerEvent): void {
    // After the first finger is lifted, another one can continue to steer.
    if (this.steeringFinger === null) this.beginSteering(event);
    if (this.steeringFinger !== event.id) return;
    const { x, y, startX, startY } = event;
    this.hasPulled ||= Math.hypot(x - startX, y - startY) > TAP_DISTANCE;
    this.last.x = x;
    this.last.y = y;
    this.unschedule(this.repeat);
    this.emit('onGameTouchMove', { x, y });
    this.schedule(this.repeat, REPORT_INTERVAL);
  }

  private repeat(): void {
    this.emit('onGameTouchMove', { ...this.last });
  }

  private pull({ dx, dy, fingers }: FingerEvent): void {
    const { pulled, pinch } = this;
    if (fingers.length > 1) {
      const [first, second] = fingers;
      pinch.first += first.dx;
      pinch.second += second.dx;
      pinch.isFirstLeft = first.startX < second.startX;
      return;
    }
    pulled.x += dx;
    pulled.y += dy;
    if (Math.abs(pulled.x) < MIN_PULL && Math.abs(pulled.y) < MIN_PULL) return;
    this.emit('onGameCameraMove', { ...pulled });
    pulled.x = pulled.y = 0;
  }

  /**
   * Zooms the view of the camp. The movements of the two fingers are reported separately, so they are compared here,
   * once per frame.
   */
  override update(): void {
    const { pinch } = this;
    if (!pinch.first && !pinch.second) return;
    const [left, right] = pinch.isFirstLeft ? [pinch.first, pinch.second] : [pinch.second, pinch.first];
    pinch.first = pinch.second = 0;
    if (left >= 0 && right <= 0) this.emit('onGameCameraRatio', false);
    else if (left <= 0 && right >= 0) this.emit('onGameCameraRatio', true);
  }

  private onWheel({ dy }: { dy: number }): void {
    if (dy && this.isFree) this.emit('onGameCameraRatio', dy < 0);
  }
}
