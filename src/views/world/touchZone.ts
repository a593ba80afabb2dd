import { CAMERA_FOLLOW, CAMERA_ROAM } from '../../center/gameMgr/state';
import type { FingerEvent, Point } from '../../engine';
import { node } from '../../ui';
import { BaseView } from '../host/baseView';

/** Seconds between two reports of a finger that doesn't move. */
const REPORT_INTERVAL = 0.05;
/** Smaller movements wait until they add up. */
const MIN_PULL = 1;
/** A finger that has moved no farther than this gives way to the next one: it may be a palm. */
const TAP_DISTANCE = 16;

/**
 * Lies over the world and below the screens. In battle the finger that moves steers the hero, whatever else touches the
 * screen; in the camp one finger moves the ground and two zoom. Taps reach what lies below. A thumb that stays down while a
 * screen is open goes on afterwards.
 */
export class touchZone extends BaseView {
  static readonly prefab = node('touchZone', { group: 'ui', left: 0, right: 0, top: 0, bottom: 0 });

  /** The finger that steers, and whether it has moved yet. */
  private steeringFinger: number | null = null;
  private hasPulled = false;
  /** Its last position. */
  private readonly last: Point = { x: 0, y: 0 };
  /** Movement of the ground that hasn't been reported yet. */
  private readonly pulled: Point = { x: 0, y: 0 };
  /** How far each of two fingers has moved sideways since the last frame. */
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

  /** The camp can be moved and zoomed: no tutorial points at anything. */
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
    // After the first finger has left, another one can go on steering.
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

  /** Fingers report one by one: both are compared once a frame. */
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
