import { defines, enums, HERO_SKILLS, type Dir, type MapType } from '../../configs';
import {
  CircleCollider,
  component,
  distance,
  env,
  Skeleton,
  type Collider,
  type NodeSpec,
  type Point,
} from '../../engine';
import type { MemberMove } from '../../libs/payloads';
import { BaseView } from '../host/baseView';
import { HERO_SCALE, heroBody } from './heroBody';
import { leashOf } from './hero/ai';
import { FixedStep } from './shared/fixedStep';
import { Clips } from './shared/clips';
import { foesOf, leaderOf, livingFoe, sides, type Foes, type Side } from './shared/foes';
import { Steer, BLOCKING_RULES } from './shared/steer';
import { detachEffects } from './shared/attachedEffects';

const { dir, friendAiMode, hurtFromId, hurtType, mapType, mover, roleState } = enums;
const { normal, fire, follow } = friendAiMode;

/** Height of a familiar's centre above its feet. */
const CENTER_HEIGHT = 33;
/** Bats heal the leader of their side by this fraction of their damage. In a duel, their owner may be another hero. */
const BAT_HEAL_RATIO = 0.01;
/** When a strike hits and when a dash starts, as fractions of their clips. */
const HIT_AT = 0.8;
const DASH_HIT_AT = 0.01;
/** A dash takes `DASH_TIME` seconds and hits all enemies within `DASH_REACH`. */
const DASH_REACH = 90;
const DASH_TIME = 0.11;
/**
 * A teleporting familiar is invisible for `BLINK_TIME` seconds. If it follows an enemy, it reappears at most
 * `BLINK_DISTANCE` away from it.
 */
const BLINK_TIME = 0.1;
const BLINK_DISTANCE = 70;
/** Interval in seconds at which a fighting familiar checks whether it is too far from its owner. */
const REGROUP_AFTER = 5;
/** Minimum time in seconds for which a familiar keeps walking after catching up with its owner. */
const OVERRUN_TIME = 0.15;
const WALK_SPEED = 1.2;

/**
 * A familiar that comes with a hero's skin: a phantom of the hero, or one of his bats. It fights near its owner and is
 * invulnerable.
 */
export class pre_otherOne extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_otherOne',
    components: [component(CircleCollider, { radius: 16, offsetY: 10 })],
    children: [heroBody],
  };

  private readonly sp_body = this.find('sp_body', Skeleton);
  private readonly circle = this.find('pre_otherOne', CircleCollider);
  private readonly clips = new Clips(this, this.sp_body);
  private readonly steer = new Steer(this.circle, BLOCKING_RULES.familiar);
  private readonly fixedStep = new FixedStep();

  /** Id of the familiar, such as "otherOne_1". */
  uId = '';
  /** Unit id of the familiar's owner. */
  playerUid = '';
  /** The side for which the familiar fights. */
  isType: Side = sides.player;
  isInitFinish = false;
  private foes: Foes = foesOf(sides.player);
  private isBat = false;
  private followRange: number = defines.followRange;
  private atkNum = 0;
  /** Chance that the familiar dashes instead of striking. */
  private skillRandom = 0;

  readonly circlePos: Point = { x: 0, y: 0 };
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  private spDir: Dir = dir.left;

  roleState: number = roleState.standby;
  aiMode: number = normal;
  private atkTarget: string | null = null;
  /** Play time in seconds at which the fight began, or at which the distance to the owner was last checked. */
  private followTime = 0;
  private overrunTime = 0;
  /** Seconds until the next strike is possible, and until the next check for a target in reach. */
  private curAtkTimeCount = 0;
  private isCanAtkCount = 0;
  /** Whether the familiar can reach an enemy. */
  private isCanAtk = false;
  private isPlayAtk = false;
  /** Whether the familiar is dashing or teleporting. */
  private isInSkill = false;
  private skillTime = 0;
  private readonly skillHurtList: string[] = [];

  /** `atkNum` is the damage of each hit, `dashChance` the chance of a dash. */
  initInfo(uId: string, atkNum: number, dashChance: number, leader = '', side: Side = sides.player): void {
    const { mgr_game, gameTool } = this.gd;
    this.uId = uId;
    this.playerUid = leader;
    this.isType = side;
    this.foes = foesOf(side);
    this.atkNum = atkNum;
    this.skillRandom = dashChance;
    const [name, index] = uId.split('_');
    // In a duel, one side may have bats and the other a phantom. Phantoms have other names there, so the name is enough
    // to recognise bats.
    this.isBat = mgr_game.curSkill === HERO_SKILLS.bats.autoCast.skillId && name === 'otherOne';
    this.followRange = defines.followRangeBianfu[Number(index)] ?? defines.followRange;
    this.followTime = mgr_game.allTimeCallNum;
    this.resetCirclePos();

    this.on('onAllTimeCall', this.onAllTimeCall);
    this.on('onGamePause', (isPause) => (this.sp_body.paused = isPause));
    this.on('onTransmitNewMapDt', this.onTransmitNewMapDt);
    this.on('onClearMapNode', this.onClearMapNode);
    this.on('otherOneDeath', this.otherOnedeath);
    if (mgr_game.curMapType === mapType.camp) this.on('onCampMonWaveEnd', this.clearMySelf);
    gameTool.getSpineByRole_cb(this.isBat ? '10121' : '10071', (body) => {
      if (!body || !this.node.valid) return;
      this.sp_body.data = body;
      this.isInitFinish = true;
    });
  }

  override update(frameTime: number): void {
    const { fixedStep, gd } = this;
    if (!fixedStep.next(frameTime) || !this.isInitFinish || gd.mgr_game.isPause) return;
    const { dt } = fixedStep;
    gd.mgr_game.setGameIndexInMainLand(this.node);
    this.walk(fixedStep.framesAt60);
    if (this.skillTime > 0) this.dashOn(dt);
    if (this.isInSkill) return;
    if (this.curAtkTimeCount > 0) this.curAtkTimeCount -= dt;
    if ((this.isCanAtkCount -= dt) <= 0) {
      this.isCanAtkCount = defines.canAtkFrame;
      if (!this.isPlayAtk) this.updtAtk();
    }
    if (!this.isPlayAtk && this.roleState !== roleState.atk) this.act(dt);
    this.updtState();
  }

  private updtState(): void {
    if (this.isInSkill || this.isPlayAtk) return;
    if (this.roleState === roleState.standby) this.clips.loop('idle');
    else if (this.roleState === roleState.move) this.clips.loop(this.isBat ? 'idle' : 'move', WALK_SPEED);
    else this.attack();
  }

  // Movement

  private isFar(range: number): boolean {
    const leader = leaderOf(this.isType, this.playerUid);
    return !!leader && distance(this.circlePos, leader) > range;
  }

  /** Called once a second. Looks for enemies, and checks whether the familiar is too far from its owner. */
  private onAllTimeCall(): void {
    if (this.isInSkill || this.aiMode === follow) return;
    const { allTimeCallNum, gameModeType } = this.gd.mgr_game;
    const seen = this.foes.nearest(defines.otherOneFindMonRange, this.circlePos);
    if (seen === null) {
      this.aiMode = this.aiMode === fire ? follow : normal;
      this.atkTarget = null;
      return;
    }
    if (this.aiMode !== fire) this.followTime = allTimeCallNum;
    this.aiMode = fire;
    this.atkTarget = seen;
    if (allTimeCallNum - this.followTime < REGROUP_AFTER) return;
    this.followTime = allTimeCallNum;
    if (this.isFar(leashOf(gameModeType))) this.aiMode = follow;
  }

  private act(dt: number): void {
    const leader = leaderOf(this.isType, this.playerUid);
    if (this.aiMode === fire) this.hunt();
    else if (!leader) return;
    else if (this.aiMode === follow) {
      this.aiMode = normal;
      this.blink(leader);
    } else if (this.isFar(this.followRange)) {
      this.overrunTime = OVERRUN_TIME * (1 + env.random());
      this.goTo(leader);
    } else if ((this.overrunTime -= dt) <= 0) this.stopWalking();
  }

  private hunt(): void {
    const at = livingFoe(this.foes, this.atkTarget)?.circlePos;
    if (!at || this.isCanAtk) return;
    if (distance(this.circlePos, at) > defines.otherMoveTypeRange) {
      this.blink(this.gd.mgr_game.getRanPosInPlayer(at, BLINK_DISTANCE));
    } else this.goTo(at);
  }

  private goTo(at: Point): void {
    const { circlePos, steer, curSpeedDir } = this;
    const { x, y } = steer.steerTowards(at.x - circlePos.x, at.y - circlePos.y, this.gd.mgr_game.limitPos);
    curSpeedDir.x = x * defines.otherOneSpeed;
    curSpeedDir.y = y * defines.otherOneSpeed;
    if (x) this.faceTo(x < 0 ? dir.left : dir.right);
    this.roleState = roleState.move;
  }

  private stopWalking(): void {
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
    this.roleState = roleState.standby;
  }

  private faceTo(direction: Dir | 0): void {
    if (!direction) return;
    this.spDir = direction;
    this.sp_body.node.scaleX = direction === dir.left ? HERO_SCALE : -HERO_SCALE;
  }

  private walk(framesAt60: number): void {
    const { x, y } = this.curSpeedDir;
    if (!x && !y) return;
    this.steer.walk(x * framesAt60, y * framesAt60, this.gd.mgr_game.limitPos);
    this.resetCirclePos();
  }

  private resetCirclePos(): void {
    this.circlePos.x = this.node.x;
    this.circlePos.y = this.node.y + CENTER_HEIGHT;
  }

  onCollisionEnter(other: Collider): void {
    this.steer.toInResponseList(other);
  }
  onCollisionExit(other: Collider): void {
    this.steer.outInResponseList(other);
  }

  /** Teleports to this point. */
  private blink({ x, y }: Point): void {
    const { node, clips } = this;
    this.stopWalking();
    this.isInSkill = true;
    const appear = (): void => {
      node.opacity = 255;
      clips.once('transmit2', { done: () => this.endSkill() });
    };
    const arrive = (): void => {
      node.opacity = 0;
      node.setPosition(x, y - CENTER_HEIGHT);
      this.resetCirclePos();
      this.scheduleOnce(appear, BLINK_TIME);
    };
    clips.once('transmit1', { done: arrive });
  }

  private endSkill(): void {
    this.isInSkill = false;
    this.stopWalking();
  }

  // Fighting

  private updtAtk(): void {
    const near = this.foes.nearest(this.reach, this.circlePos);
    this.isCanAtk = near !== null;
    if (near === null) return;
    this.atkTarget = near;
    if (this.curAtkTimeCount > 0) return;
    this.stopWalking();
    this.faceTarget();
    this.roleState = roleState.atk;
  }

  private get reach(): number {
    return this.isBat ? defines.bianfuAtkRange : defines.otherOneAtkRange;
  }

  private faceTarget(): void {
    this.faceTo(this.gd.mgr_game.getDirForCurPos(this.circlePos, livingFoe(this.foes, this.atkTarget)?.circlePos));
  }

  private attack(): void {
    this.curAtkTimeCount = defines.otherOneAtkCount;
    if (!livingFoe(this.foes, this.atkTarget)) this.stopWalking();
    else if (!this.isBat && this.skillRandom > 0 && this.skillRandom >= env.random()) this.chong();
    else this.atkOfMelee();
  }

  private atkOfMelee(): void {
    const id = this.atkTarget!;
    this.isPlayAtk = true;
    const end = (): void => {
      this.isPlayAtk = false;
      this.atkTarget = null;
      this.stopWalking();
    };
    const land = (): void => {
      if (livingFoe(this.foes, id) && this.foes.isInReach(this.circlePos, this.reach, id)) this.strike(id);
    };
    this.clips.once('atk', { hitAt: HIT_AT, hit: land, done: end });
  }

  /** Dashes through the enemies and hits them. */
  private chong(): void {
    this.isInSkill = true;
    this.skillHurtList.length = 0;
    this.faceTarget();
    const start = (): void => {
      this.skillTime = DASH_TIME;
      this.curSpeedDir.x = this.spDir === dir.left ? -defines.otherSkillSpeed : defines.otherSkillSpeed;
    };
    this.clips.once('atk2', { hitAt: DASH_HIT_AT, hit: start, done: () => this.endSkill() });
  }

  private dashOn(dt: number): void {
    for (const id of this.foes.within(DASH_REACH, this.circlePos)) {
      if (this.skillHurtList.includes(id)) continue;
      this.skillHurtList.push(id);
      this.strike(id);
    }
    if ((this.skillTime -= dt) <= 0) this.curSpeedDir.x = 0;
  }

  private strike(id: string): void {
    const { mgr_game } = this.gd;
    const leaders = [hurtFromId.gamePlayer, mgr_game.pvpGamePlayerUId, mgr_game.pvpEnemyPlayerUId];
    this.emit(`onGameAtk${id}`, {
      fromID: this.isBat ? leaders[this.isType] : hurtFromId.gamePlayer,
      from: this.isType === sides.rival ? hurtFromId.pvpEnemy : hurtFromId.gamePlayer,
      atkNum: this.atkNum,
      audioType: '',
      hurtType: hurtType.normal,
      level: 0,
      isCrit: false,
      isNoMiss: true,
      suckBloodRatio: this.isBat ? BAT_HEAL_RATIO : 0,
    });
  }

  // Arrival and departure

  /**
   * Called when a member of the party goes through a door. The familiar moves to each hero in turn, so it ends up next
   * to the last one.
   */
  private onTransmitNewMapDt({ type, n_parent, initPos }: MemberMove): void {
    if (type !== mover.hero) return;
    if (n_parent) n_parent.addChild(this.node);
    this.node.setPosition(initPos.x, initPos.y);
    this.resetCirclePos();
    this.resetDt();
  }

  /** Stops all current actions. */
  private resetDt(): void {
    this.unscheduleAll();
    this.clips.cancelCallbacks();
    this.node.opacity = 255;
    this.atkTarget = null;
    this.isPlayAtk = this.isInSkill = this.isCanAtk = false;
    this.skillTime = this.curAtkTimeCount = 0;
    this.stopWalking();
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap === mapType.outMap) this.clearMySelf();
  }

  private otherOnedeath(id: string): void {
    if (id === this.uId) this.clearMySelf();
  }

  clearMySelf(): void {
    this.isInitFinish = false;
    this.roleState = roleState.die;
    this.clips.cancelCallbacks();
    detachEffects(this.node);
    this.node.destroy();
  }
}
