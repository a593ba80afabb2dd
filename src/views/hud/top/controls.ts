import { CAMERA_FOLLOW } from '../../../center/gameMgr/state';
import { component, input, type Node, type Point } from '../../../engine';
import { image, node } from '../../../ui';
import { BaseView } from '../../host/baseView';

const NO_DIRECTION: Readonly<Point> = { x: 0, y: 0 };
/** Distance that the thumb must move before the hero starts to walk. */
const DEAD_ZONE = 10;
/** Seconds between two reports of the direction while keys are held. */
const REPORT_INTERVAL = 0.05;
const KEYS: Readonly<Record<string, Point>> = {
  a: { x: -1, y: 0 },
  d: { x: 1, y: 0 },
  w: { x: 0, y: 1 },
  s: { x: 0, y: -1 },
};

/** Moves the knob with the finger, but never beyond the ring. Returns the direction of the drag. */
export function moveKnob(at: Point, ring: Node, knob: Node): Point {
  const angle = Math.atan2(at.y, at.x);
  const direction = { x: Math.cos(angle), y: Math.sin(angle) };
  const radius = ring.width / 2;
  const isInside = Math.hypot(at.x, at.y) < radius;
  knob.setPosition(isInside ? at.x : direction.x * radius, isInside ? at.y : direction.y * radius);
  return direction;
}

/** Steers the hero with a joystick that appears under the thumb, or with the keys W, A, S and D. */
export class Controls extends BaseView {
  private readonly btn_control = this.find('btn_control');
  private readonly knob = this.find('img_knob');
  private readonly heldKeys = new Set<string>();
  private unbindKeys = (): void => {};

  override onLoad(): void {
    this.on('onGameTouchStart', this.touchStart_rock);
    this.on('onGameTouchMove', this.touchMove_rock);
    this.on('onGameTouchEnd', this.touchEnd_rock);
    this.on('onShowJiaoHuUi', (isShown) => {
      if (!isShown) this.release();
    });
    this.unbindKeys = input.onKey((key, isDown) => this.onKey(key, isDown));
  }

  override onDestroy(): void {
    this.unbindKeys();
    super.onDestroy();
  }

  private get canSteer(): boolean {
    return this.gd.mgr_game.cameraType === CAMERA_FOLLOW;
  }

  // Joystick handlers, whose names end in `_rock`

  private touchStart_rock({ x, y }: Point): void {
    if (!this.canSteer || this.gd.mgr_game.isPause) return;
    const at = this.node.toLocal(x, y);
    this.btn_control.setPosition(at.x, at.y);
    this.knob.setPosition(0, 0);
    this.btn_control.active = true;
  }

  private touchMove_rock({ x, y }: Point): void {
    const { btn_control, knob } = this;
    if (!this.canSteer || this.gd.mgr_game.isPause || !btn_control.active) return;
    const at = btn_control.toLocal(x, y);
    const distance = Math.hypot(at.x, at.y);
    if (distance < DEAD_ZONE) {
      knob.setPosition(at.x, at.y);
      this.emit('onGameControlAct', NO_DIRECTION);
      return;
    }
    this.emit('onGameControlAct', moveKnob(at, btn_control, knob));
    // If the thumb leaves the ring, the ring follows it, so that the thumb never has to move far to change direction.
    const overshoot = 1 - btn_control.width / 2 / distance;
    if (overshoot > 0) btn_control.setPosition(btn_control.x + at.x * overshoot, btn_control.y + at.y * overshoot);
  }

  /** Stops the hero, even during a pause. Otherwise, he would keep walking afterwards. */
  private touchEnd_rock(): void {
    if (!this.canSteer) return;
    this.release();
    this.emit('onGameControlAct', NO_DIRECTION);
  }

  private release(): void {
    this.btn_control.active = false;
    this.knob.setPosition(0, 0);
  }

  /**
   * Two keys together steer diagonally. If one of them is released, the hero continues in the direction of the other.
   */
  private onKey(key: string, isDown: boolean): void {
    if (!KEYS[key]) return;
    if (isDown) this.heldKeys.add(key);
    else this.heldKeys.delete(key);
    this.steerByKeys();
    if (this.heldKeys.size) this.schedule(this.repeatKeys, REPORT_INTERVAL);
    else this.unschedule(this.repeatKeys);
  }

  /** Repeats the direction while keys are held, so that the hero keeps walking after he has gone through a door. */
  private repeatKeys(): void {
    if (this.canSteer && !this.gd.mgr_game.isPause && !this.btn_control.active) this.steerByKeys();
  }

  private steerByKeys(): void {
    let [x, y] = [0, 0];
    for (const one of this.heldKeys) {
      x += KEYS[one].x;
      y += KEYS[one].y;
    }
    const length = Math.hypot(x, y) || 1;
    this.emit('onGameControlAct', { x: x / length, y: y / length });
  }
}

export const controls = node(
  'n_controls',
  {},
  [image('btn_control', 'stick', { w: 232, h: 232, active: false, children: [image('img_knob', 'stick_knob')] })],
  [component(Controls)],
);
