import { CAMERA_FIXED, CAMERA_FOLLOW } from '../../center/gameMgr/state';
import { enums } from '../../configs';
import { distance, type Collider, type Node, type Point } from '../../engine';
import type { DoorPassage, MemberMove } from '../../libs/payloads';
import { shake } from '../world/shake';
import { heroPrefab } from './hero/heroPrefab';
import { outline } from './hero/outline';
import { HeroUnit } from './hero/heroUnit';
import { gamePlayer_response } from './hero/sensor';
import { FIGHTER_RULES } from './hero/fighterRules';
import { pre_mon } from './zombie/pre_mon';

const { gameMode, hurtFromId, mapType, responseGuide, roleState } = enums;

/** Seconds between updates of the arrow that points to the exit. */
const EXIT_CHECK_INTERVAL = 0.05;
/**
 * If a wall shortens the hero's step, he slides along the wall: the distance that he did cover is multiplied by this
 * factor, up to the length of a full step.
 */
const WALL_SLIDE_FACTOR = 3;
/** Movements shorter than this, in pixels, are ignored. */
const MIN_STEP = 0.01;
const NO_DIRECTION: Point = { x: 0, y: 0 };
/**
 * If zombies block the hero for this long (in frames at 60 per second), he pushes through them. Meanwhile, his speed is
 * multiplied by `PUSH_SPEED_FACTOR`.
 */
const MAX_BLOCKED_TIME = 24;
const PUSH_SPEED_FACTOR = 0.5;
/** The hero counts as blocked if he moves by less than this fraction of a full step. */
const BLOCKED_STEP_RATIO = 0.3;
const ZOMBIE = 'pre_mon';
/**
 * Hits that take more than this fraction of the hero's maximum health shake the screen. The more damage, the stronger
 * the shake.
 */
const MIN_SHAKE_DAMAGE = 0.04;
const SHAKE_PER_DAMAGE = 70;
const DEATH_SHAKE = 14;

/** The player's own hero. */
export class gamePlayer extends HeroUnit {
  static readonly prefab = heroPrefab('gamePlayer', [outline, gamePlayer_response.prefab]);

  /** Direction of the on-screen joystick, or (0, 0) if it is released. */
  private readonly stick: Point = { x: 0, y: 0 };
  private showDoorDirTime = 0;
  /** Time for which zombies have blocked the hero, in frames at 60 per second. */
  private blockedTime = 0;

  constructor(node: Node) {
    super(node, FIGHTER_RULES.hero);
  }

  override onLoad(): void {
    this.uId = hurtFromId.gamePlayer;
    this.isPlayer = true;
    this.listen();
    this.on('onGameDebuffgamePlayer', this.onDebuff);
    this.on('onGameControlAct', this.onGameControlAct);
    this.on('onTransmitDoor', this.onTransmitDoor);
  }

  override start(): void {
    const { mgr_game } = this.gd;
    mgr_game.playerTs = this;
    this.emit('onGameCameraFollow', this.node);
    mgr_game.setCameraType(mgr_game.gameModeType === gameMode.brokenBridge ? CAMERA_FIXED : CAMERA_FOLLOW);
    this.emit('onShowJiaoHuUi', true);
    mgr_game.curSkill = 0;
    this.initRoleInfo();
  }

  override onDamaged(damage: number): void {
    const damageRatio = damage / this.maxRoleHp;
    if (damageRatio > MIN_SHAKE_DAMAGE) shake(damageRatio * SHAKE_PER_DAMAGE);
  }

  // Steering

  /** Called when the player moves the joystick. Ignored on the bridge, where heroes can't walk. */
  private onGameControlAct({ x, y }: Point): void {
    if (this.gd.mgr_game.gameModeType === gameMode.brokenBridge) return;
    this.stick.x = x;
    this.stick.y = y;
    if (this.isInitFinish && !this.isDead && this.curGiddyTime <= 0) this.followStick();
  }

  private get isStickHeld(): boolean {
    return this.stick.x !== 0 || this.stick.y !== 0;
  }

  /** Walks in the direction of the joystick, or stops if it is released. */
  private followStick(): void {
    if (this.isStickHeld) {
      this.stopRecoil();
      this.roleState = roleState.move;
    } else if (this.roleState === roleState.move) {
      this.roleState = roleState.standby;
      this.changeSpeed(0, 0);
    }
  }

  protected override walk(framesAt60: number): void {
    const isOnTheWay = this.roleState === roleState.move && this.curGiddyTime <= 0;
    const isPushing = this.steer.pushed !== '';
    if (isOnTheWay) {
      const speedFactor = isPushing ? PUSH_SPEED_FACTOR : 1;
      this.changeSpeed(this.stick.x * speedFactor, this.stick.y * speedFactor);
    }
    super.walk(framesAt60);
    if (isOnTheWay && !isPushing) this.slideAlongWall(framesAt60);
    this.pushThroughZombies(isOnTheWay, framesAt60);
  }

  /** Lets the hero push through zombies that have blocked him for too long. */
  private pushThroughZombies(isOnTheWay: boolean, framesAt60: number): void {
    const { steer, node, prePos, curRoleDt } = this;
    if (!isOnTheWay || !steer.isBlockedBy(ZOMBIE)) this.blockedTime = 0;
    else if (distance(node, prePos) < BLOCKED_STEP_RATIO * curRoleDt.speed * framesAt60) this.blockedTime += framesAt60;
    else if (!steer.pushed) this.blockedTime = 0;
    steer.pushed = this.blockedTime >= MAX_BLOCKED_TIME ? ZOMBIE : '';
  }

  /** Makes the hero slide along a wall instead of slowing down. */
  private slideAlongWall(framesAt60: number): void {
    const { node, prePos, curSpeedDir } = this;
    const fullStep = distance(curSpeedDir, NO_DIRECTION) * framesAt60;
    const x = node.x - prePos.x;
    const y = node.y - prePos.y;
    const moved = distance(node, prePos);
    const more = Math.min(fullStep, moved * WALL_SLIDE_FACTOR) - moved;
    if (moved > MIN_STEP && more > MIN_STEP) {
      this.steer.walk((x / moved) * more, (y / moved) * more, this.gd.mgr_game.limitPos);
      this.resetCirclePos();
    }
    // Zombies use this velocity to aim ahead of the hero, so it must match his actual movement.
    curSpeedDir.x = (node.x - prePos.x) / framesAt60;
    curSpeedDir.y = (node.y - prePos.y) / framesAt60;
  }

  /** Updates the contacts with zombies, because those in a black hole don't block the hero. */
  onCollisionStay(other: Collider): void {
    if (other.node.name !== 'pre_mon') return;
    if (other.node.getComponent(pre_mon)?.isInBlackHole) this.steer.outInResponseList(other);
    else this.steer.toInResponseList(other);
  }

  // Automatic actions

  protected override updateAi(dt: number): void {
    // The player may still be holding the joystick after a stun or a swing.
    if (this.roleState === roleState.standby && this.isStickHeld) this.followStick();
    if (!this.gd.mgr_game.mapDoorPos) return;
    this.showDoorDirTime += dt;
    if (this.showDoorDirTime <= EXIT_CHECK_INTERVAL) return;
    this.showDoorDirTime = 0;
    this.emit('onShowDoorDir', this.node);
  }

  /** Called when the hero goes through a door. He stands still until the player moves the joystick again. */
  override resetDt(): void {
    super.resetDt();
    this.stick.x = this.stick.y = 0;
  }

  protected override onTransmitNewMapDt(move: MemberMove): void {
    if (move.type === enums.mover.hero && move.roleId === 0) this.gd.mgr_game.setPlayerInMapType(move.mapId);
    super.onTransmitNewMapDt(move);
  }

  /** Starts the tutorial about searching when the hero first enters a room. */
  private onTransmitDoor({ targetType }: DoorPassage): void {
    const { gd } = this;
    if (gd.isDoneResponseGuide(responseGuide.collect)) return;
    if (targetType === mapType.room) {
      gd.mgr_game.inResponseGuide(responseGuide.collect);
      this.gd.open('ui_guide');
    } else if (targetType === mapType.outMap) this.emit('onClearCollectGuide');
  }

  // Death

  override death(): void {
    const { gd } = this;
    const { mgr_game } = gd;
    this.roleState = roleState.die;
    this.fall();
    shake(DEATH_SHAKE);
    this.emit('onGameFriendsDie', this.uId);
    // On the bridge, the run ends when the towers fall, not when the hero dies.
    if (mgr_game.gameModeType !== gameMode.brokenBridge) mgr_game.endInDefeat();
    if (this.modeSavesHealth()) gd.revivePlayer(1);
  }

  override clearMySelf(): void {
    const { gd, node } = this;
    const { mgr_game } = gd;
    mgr_game.resetRoleUseSkillDt();
    mgr_game.resetUseBandage();
    this.emit('onShowJiaoHuUi', false);
    this.emit('onShowRoleSkillBtn', false);
    this.spineEffect.resetEffect();
    this.isInitFinish = false;
    this.roleState = roleState.die;
    mgr_game.playerTs = null;
    node.destroy();
  }
}
