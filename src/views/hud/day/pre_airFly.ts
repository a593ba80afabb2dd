import { component, env, Skeleton, viewport, type Point } from '../../../engine';
import { node } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Speed in units per second. */
const SPEED = 60;
const ARRIVAL_DISTANCE = 5;
const PAUSE_TIME = 3;
/** Minimum and maximum distance of one flight. */
const MIN_FLIGHT = 150;
const MAX_FLIGHT = 250;
/** Minimum distance from the edges of the screen. */
const EDGE = { side: 138, top: 232, bottom: 180 };

/**
 * A crate on a parachute that drifts over the camp and opens when the player taps it. Currently unused, because nothing
 * schedules the first air drop.
 */
export class pre_airFly extends BaseView {
  static readonly prefab = node('pre_airFly', { w: 150, h: 200 }, [
    node('sp_body', { y: 100 }, [], [component(Skeleton)]),
  ]);

  private readonly sp_body = this.find('sp_body', Skeleton);
  /** Destination of the current flight. */
  private atkTarget: Point = { x: 0, y: 0 };
  /** Seconds until the next flight. */
  private flyTime = 0;
  private isFlying = true;

  override onLoad(): void {
    this.on('controlAirFly', this.controlAirFly);
    this.on('closeAirFlyNode', this.closeAirFlyNode);
    this.on('onGamePause', this.onGamePause);
    this.bindBtn(this.node, () => this.gd.open('layer_airFly'));
    this.gd.mgr_res.getSpineByCb(
      'airDrop',
      (data) => {
        if (!data || !this.valid) return;
        this.sp_body.data = data;
        this.sp_body.play('move', true);
      },
      'ui/',
    );
  }

  /** Called when the player enters or leaves the camp, because the crate is only visible there. */
  private controlAirFly(isShown: boolean): void {
    this.node.opacity = isShown ? 255 : 0;
    this.isFlying = isShown;
  }

  private onGamePause(isPause: boolean): void {
    this.sp_body.paused = isPause;
  }

  /** Called when the contents have been taken. Schedules the next air drop. */
  private closeAirFlyNode(): void {
    const { gd } = this;
    gd.mgr_game.airFlyTime = gd.ad.disanfang.headInfo.ktRunTime;
    this.node.destroy();
  }

  override update(dt: number): void {
    if (!this.isFlying || this.gd.mgr_game.isPause) return;
    if (this.flyTime > 0) {
      this.flyTime -= dt;
      return;
    }
    const { node, atkTarget } = this;
    const [dx, dy] = [atkTarget.x - node.x, atkTarget.y - node.y];
    const distance = Math.hypot(dx, dy);
    if (distance <= ARRIVAL_DISTANCE) {
      this.atkTarget = this.nextTarget();
      this.flyTime = PAUSE_TIME;
      return;
    }
    const step = Math.min(SPEED * dt, distance) / distance;
    node.setPosition(node.x + dx * step, node.y + dy * step);
    if (dx) this.sp_body.node.scaleX = Math.sign(dx);
  }

  private nextTarget(): Point {
    const { node } = this;
    const [right, top, bottom] = [
      viewport.width / 2 - EDGE.side,
      viewport.height / 2 - EDGE.top,
      EDGE.bottom - viewport.height / 2,
    ];
    for (let attempt = 0; attempt < 50; attempt++) {
      const angle = 2 * Math.PI * env.random();
      const length = MIN_FLIGHT + (MAX_FLIGHT - MIN_FLIGHT) * env.random();
      const [x, y] = [node.x + length * Math.cos(angle), node.y + length * Math.sin(angle)];
      if (Math.abs(x) < right && y > bottom && y < top) return { x, y };
    }
    return { x: 0, y: 0 };
  }
}
