import type { MonsterRow } from '../../../../content/zombies/monsters';
import { area, type Area } from '../../../center/gameMgr/area';
import type { FieldUnit } from '../../../center/gameMgr/state';
import { mapTypeOf } from '../../../center/gameMgr/visibility';
import { defines, enums, modeGroups, type Dir, type MapType } from '../../../configs';
import { CircleCollider, component, Skeleton, type Collider, type NodeSpec, type Point } from '../../../engine';
import type { Mutable } from '../../../libs/tool/values';
import { BaseView } from '../../host/baseView';
import { FixedStep } from '../shared/fixedStep';
import { Clips } from '../shared/clips';
import { ZOMBIE_TINT, ZombieVisuals, healthBarAndAlarm } from '../shared/zombieVisuals';
import { BlackHoleGrip, Bleeding } from '../shared/debuffs';
import { Steer, BLOCKING_RULES } from '../shared/steer';
import { detachEffects, attachEffect } from '../shared/attachedEffects';
import { attacks, type MonsterAttack } from './attacks';
import { death, type Fall } from './death';
import { damageTaken } from './damage';
import { ai } from './ai';
import { abilityOf } from './abilities';
import { shots } from './shots';

const { dir, gameMode, gameWeatherType, mapType, monAiMode, monRank, monState } = enums;

/** Possible origins of a zombie: placed with the map, created by a spawner, or called by another zombie. */
const FROM_MAP = 1;
const FROM_SPAWNER = 2;
const SUMMONED = 3;
/** Range of sight of zombies that see the party from anywhere. */
const UNLIMITED_SIGHT = 10_000;
/** Modes in which zombies see only as far as their table row specifies, so that players can sneak past them. */
const MODES_WITH_LIMITED_SIGHT = [...modeGroups.exploration, gameMode.pvp, gameMode.newPlayerPvp];
/** Minimum number of seconds between two turns of a walking zombie. */
const TURN_INTERVAL = 0.1;
/** Margin around a figure in pixels, so that it doesn't disappear before it has left the screen. */
const CULL_MARGIN = 20;
/** How many out of five zombies limp. */
const LIMPING_OF_FIVE = 2;
/** Speed at which a black hole drags a zombie, as a fraction of the zombie's own speed. */
const BLACK_HOLE_SPEED_FACTOR = 0.7;

const subjects = { ...ai, ...attacks, ...shots, ...damageTaken, ...death };
type Subjects = typeof subjects;

/** A zombie. Most of its methods are in other files of this folder, grouped by subject. */
export class pre_mon extends BaseView implements FieldUnit {
  static readonly prefab: NodeSpec = {
    name: 'pre_mon',
    components: [component(CircleCollider, { radius: 24, offsetY: 14 })],
    children: [{ name: 'sp_body', color: ZOMBIE_TINT, components: [component(Skeleton)] }, ...healthBarAndAlarm],
  };

  readonly sp_body = this.find('sp_body', Skeleton);
  readonly circle = this.getComponent(CircleCollider)!;
  readonly clips = new Clips(this, this.sp_body);
  readonly visuals = new ZombieVisuals(this, this.sp_body);
  readonly steer = new Steer(this.circle, BLOCKING_RULES.zombie);
  private readonly fixedStep = new FixedStep();

  /** Id of the zombie's row in the monster table, and unit id of the zombie. */
  type = 0;
  id = '';
  level = 1;
  curMapType: MapType = mapType.outMap;
  curMonCreType = FROM_MAP;
  /** Whether the figure has loaded. The zombie can't act before that. */
  isInitFinish = false;
  roleState: number = monState.standby;

  /** The zombie's table row, and its stats adjusted to its level. `curRoleDt.hp` is the current health. */
  initRoleDt!: Readonly<MonsterRow>;
  curRoleDt!: Mutable<MonsterRow>;
  maxHp = 1;

  // Position
  /**
   * `circlePos` is the centre of the figure, used to measure distances. `bodyPos` is the point near the feet that shots
   * aim at.
   */
  readonly circlePos: Point = { x: 0, y: 0 };
  readonly bodyPos: Point = { x: 0, y: 0 };
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  /** Position at which the zombie appeared. */
  readonly creInitPos: Point = { x: 0, y: 0 };
  /** The zombie is drawn if the camera sees any part of this area. */
  private readonly limitPos: Area = area();
  private circleOffY = 0;
  private limitPosOffX = 0;
  private spDir: Dir = dir.left;
  /** Seconds until a walking zombie can turn around again. To attack, it turns immediately. */
  private isChangeSpeedTime = 0;

  // AI
  aiMode: number = monAiMode.normal;
  atkTarget: string | null = null;
  /** Whether the zombie has already reached a building of the camp. From then on, it only hunts people. */
  ignoresBuildings = false;
  /** The point that the zombie walks to. */
  readonly followTargetPos: Point = { x: 0, y: 0 };
  hasGoal = false;
  /** Seconds until the zombie gives up a target that it no longer sees. */
  fireTime = 0;
  /** Play time in seconds at which the last rest began. */
  dazeTime = 0;
  /** Seconds until the next decision, in modes with a decision interval. */
  aiTime1 = 0;

  // Attacks
  curMonAtkType: readonly MonsterAttack[] = [];
  /** The chosen attack. It stays set until the next attack is due, and the zombie doesn't walk during this time. */
  curAtkWay: MonsterAttack | null = null;
  /** Whether an attack or a shout is playing. */
  isPlayAtkIng = false;
  /** Seconds until the next attack, until the next check for an attack, and until the aura deals damage again. */
  curAtkTimeCount = 0;
  isCanAtkCount = 0;
  poisonAtkTime = 0;
  /** Number of calls so far, used for the ids of called zombies. */
  callNum = 0;
  deathFall: Fall = 'back';
  /** Name of the walking clip. Some zombies limp. */
  private walkClip = 'move';
  /** Seconds until the zombie can call others again. */
  summonCooldown = 0;
  /** Number of warnings on the ground so far, used for their ids. */
  curHurtWarnTipNum = 0;
  /** Ids of the marks on the ground that the zombie still has to remove. */
  readonly allHurtWarnTipIdList = new Set<string>();

  // Hits and debuffs. `…Time` is the remaining time of a state in seconds, and `…LimitTime` the remaining cooldown of
  // stuns.
  curGiddyTime = 0;
  curGiddyLimitTime = 0;
  /** Whether the zombie is about to explode. It can't be stunned during this time. */
  isAboutToExplode = false;
  curBlindTime = 0;
  readonly bleeding = new Bleeding();
  readonly blackHoleGrip = new BlackHoleGrip();
  /** Loot bonus from the killer's skills, in percent. */
  killRewardBuff = 0;

  // Lifecycle

  /**
   * Add the zombie to its layer before you call this method, and to `allloadMon` afterwards. In rooms, `hp` is the
   * remaining health.
   */
  initInfo(type: number, id: string, hp = 0, level = 0): void {
    const { gd, node } = this;
    const { mgr_game, gameTool } = gd;
    mgr_game.addTrueMonList(1);
    this.type = type;
    this.id = id;
    this.curMapType = mapTypeOf(id) ?? mapType.outMap;
    this.level = level || gameTool.getMonLevelByDay(mgr_game.curDay);
    this.applyLevel(gd.mgr_table.getT_monConfig()[type]);
    this.curRoleDt.hp = hp || this.maxHp;
    this.circle.enabled = true;
    this.steer.reset();
    mgr_game.setGameIndexInMainLand(node);
    this.creInitPos.x = node.x;
    this.creInitPos.y = node.y;
    this.updtAtkType();
    this.initSpine();
    this.resetCirclePos();
    this.initListener();
    if (this.isBoss) {
      mgr_game.countBoss(id);
      this.emit('onLoadBossHpInList', this.bossHpInfo());
    }
  }

  /** Called for zombies from a spawner. They see the party from any distance. */
  initSetResponMon(): void {
    this.startHunting(FROM_SPAWNER);
  }
  /** Called for zombies that another zombie has called. They also see the party from any distance. */
  initSetCallMon(): void {
    this.startHunting(SUMMONED);
  }
  private startHunting(origin: number): void {
    this.curMonCreType = origin;
    this.curRoleDt.followRange = UNLIMITED_SIGHT;
    this.isCanFollowPlayer();
    this.visuals.fadeInBody();
  }
  get isSummoned(): boolean {
    return this.curMonCreType === SUMMONED;
  }
  /** Whether the zombie was placed with the map. Only the deaths of these zombies count towards opening the exit. */
  get cameWithMap(): boolean {
    return this.curMonCreType === FROM_MAP;
  }

  private applyLevel(row: Readonly<MonsterRow>): void {
    const { gameTool, mgr_game } = this.gd;
    const { level } = this;
    const [healthGrowth, ...statGrowth] = row.upLevelDtParam;
    const [def, crit, dodge] = [row.def, row.crit, row.dodge].map((n, i) =>
      gameTool.getLevelUpDt2(level, statGrowth[i], n),
    );
    this.initRoleDt = row;
    this.curRoleDt = { ...(row as Mutable<MonsterRow>), def, crit, dodge, powerNum: [...row.powerNum] };
    this.maxHp = gameTool.getLevelUpDt(level, healthGrowth, row.hp);
    if (mgr_game.gameModeType === gameMode.bossTest) this.maxHp = defines.bossInitHp;
    if (mgr_game.gameModeType === gameMode.newYearBossTest) this.maxHp = mgr_game.curNewYearBossHP;
    const aura = abilityOf(row).auraParamsStart;
    if (aura !== undefined) {
      this.curRoleDt.powerNum[aura + 2] = gameTool.getLevelUpDt(level, healthGrowth, row.powerNum[aura + 2]);
    }
    if (!MODES_WITH_LIMITED_SIGHT.includes(mgr_game.gameModeType)) this.curRoleDt.followRange = UNLIMITED_SIGHT;
    else if (this.hasWeather(gameWeatherType.bloodMoon)) this.curRoleDt.followRange *= defines.weatherDt[3][0];
    this.changeSpeedNum(row.speed);
  }

  /** Whether this weather affects the zombie. Weather only has an effect in cataclysms. */
  hasWeather(weather: number): boolean {
    const { gameModeType, curWeatherType } = this.gd.mgr_game;
    return gameModeType === gameMode.cataclysm && curWeatherType === weather;
  }

  private initSpine(): void {
    const { gd, sp_body, id } = this;
    const { scale } = this.initRoleDt;
    sp_body.data = null;
    this.visuals.setLook(scale, this.isBoss ? null : id);
    this.spDir = dir.left;
    gd.gameTool.getSpineByMon_cb(this.type, (figure) => {
      // The zombie may have died in the meantime, or its node may have been reused.
      if (!figure || !this.valid || this.id !== id || this.isDead) return;
      sp_body.data = figure;
      const limps = Math.abs(Math.round(this.creInitPos.x)) % 5 < LIMPING_OF_FIVE;
      this.walkClip = limps && sp_body.clipLength('move2') ? 'move2' : 'move';
      const { width, height } = sp_body.node;
      this.circleOffY = (height / 3) * scale;
      this.limitPosOffX = (width * Math.abs(scale)) / 2 + CULL_MARGIN;
      this.visuals.placeBarAndAlarm();
      if (this.curGiddyTime > 0) this.visuals.showGiddy(true);
      this.updateFigurePaused();
      const { auraParamsStart } = abilityOf(this.initRoleDt);
      if (auraParamsStart !== undefined) {
        const [radius, , , look] = this.curRoleDt.powerNum.slice(auraParamsStart);
        attachEffect(this.node, `skillEffect_${look}`, this.circleOffY, radius);
      }
      this.resetCirclePos();
      this.isInitFinish = true;
    });
  }

  private initListener(): void {
    const { id } = this;
    this.on(`onGameAtk${id}`, this.injured);
    this.on(`onGameAtkSelect${id}`, this.selectAtkByPlayer);
    this.on(`onGameBlackHoleAtk${id}`, this.blackHoleAtk);
    this.on('onAllTimeCall', this.onAllTimeCall_cb);
    this.on('onTransmitDoor', this.onTransmitDoor_cb);
    this.on('onClearMapNode', this.onClearMapNode_cb);
    this.on('onGameToFindPlayer', this.onGameToFindPlayer_cb);
    this.on('onGameFriendsDie', this.onGameFriendsDie_cb);
    this.on('onUpdateMonHp', this.onUpdateMonHp);
    this.on('upDateDebuff', this.upDateDebuff);
    this.on('onGamePause', this.updateFigurePaused);
    if (this.curMapType === mapType.camp) this.on('onCampMonWaveEnd', this.clearMySelf);
    if (modeGroups.trials.includes(this.gd.mgr_game.gameModeType))
      this.on('onBossTestAtkBuff', this.onBossTestAtkBuff_cb);
  }

  private onClearMapNode_cb({ curInMap }: { curInMap: MapType }): void {
    if (curInMap !== this.curMapType) return;
    // The zombie has been killed but hasn't exploded yet. Its death must still be counted.
    if (this.isDead && this.isAboutToExplode) this.death('explosion');
    else this.clearMySelf();
  }

  get isBoss(): boolean {
    return this.initRoleDt.isBoss === monRank.boss;
  }
  get isDead(): boolean {
    return this.roleState === monState.die;
  }
  get isInBlackHole(): boolean {
    return this.blackHoleGrip.isHeld;
  }
  /** Whether the zombie is stunned or held by a black hole. It can't act then, but its aura still deals damage. */
  get isHelpless(): boolean {
    return this.curGiddyTime > 0 || this.isInBlackHole;
  }
  /** Key of the zombie's map, or "" after it has left the field. */
  get mapId(): string {
    return this.gd.mgr_game.allloadMon.get(this.id)?.mapId ?? '';
  }

  /** Pauses the figure while the game is paused or the zombie is stunned. A dead zombie continues to fall. */
  updateFigurePaused(): void {
    this.sp_body.paused = !this.isDead && (this.gd.mgr_game.isPause || this.curGiddyTime > 0);
  }

  /** Resets all state before the zombie returns to the pool. */
  dieRefresh(): void {
    const { node } = this;
    this.clips.cancelCallbacks();
    this.visuals.reset();
    detachEffects(node);
    node.opacity = 255;
    this.id = '';
    this.isInitFinish = this.isPlayAtkIng = this.isAboutToExplode = this.hasGoal = this.ignoresBuildings = false;
    this.deathFall = 'back';
    this.roleState = monState.standby;
    this.aiMode = monAiMode.normal;
    this.curMonCreType = FROM_MAP;
    this.atkTarget = this.curAtkWay = null;
    this.bleeding.stop();
    this.blackHoleGrip.reset();
    this.fireTime = this.dazeTime = this.aiTime1 = 0;
    this.curAtkTimeCount = this.isCanAtkCount = this.poisonAtkTime = this.isChangeSpeedTime = 0;
    this.curGiddyTime = this.curGiddyLimitTime = this.curBlindTime = 0;
    this.summonCooldown = this.callNum = this.curHurtWarnTipNum = this.killRewardBuff = 0;
    this.allHurtWarnTipIdList.clear();
    this.stop();
  }

  // Update

  override update(frameTime: number): void {
    const { fixedStep, gd } = this;
    if (!fixedStep.next(frameTime) || gd.mgr_game.isPause || !this.isInitFinish) return;
    const { dt, framesAt60 } = fixedStep;
    gd.mgr_game.setGameIndexInMainLand(this.node);
    if (this.isDead) {
      this.visuals.hitReaction.update(dt);
      return;
    }
    gd.mgr_game.setGameOpacity(this.limitPos, this.node);
    this.visuals.update(dt);
    this.walk(framesAt60);
    this.updateStatus(dt);
    if (!this.isHelpless) this.act(dt);
    if (this.fireTime > 0) this.fireTime = Math.max(this.fireTime - dt, 0);
    if (abilityOf(this.initRoleDt).auraParamsStart !== undefined) this.updateAura(dt);
    if (!this.isDead) this.updtState();
  }

  private act(dt: number): void {
    if (this.curGiddyLimitTime > 0) this.curGiddyLimitTime -= dt;
    if (this.curAtkTimeCount > 0) this.curAtkTimeCount -= dt;
    if (this.summonCooldown > 0) this.summonCooldown -= dt;
    if (this.isChangeSpeedTime > 0) this.isChangeSpeedTime -= dt;
    if (this.roleState === monState.shout) return;
    if ((this.isCanAtkCount -= dt) <= 0) {
      this.isCanAtkCount = Math.max(this.isCanAtkCount + defines.canAtkFrame, 0);
      this.isCanAtk();
    }
    this.think(dt);
  }

  private updtState(): void {
    if (this.roleState === monState.standby) this.playLoop(this.isWaiting ? 'threat' : 'idle');
    else if (this.roleState === monState.move)
      this.playLoop(!this.isWalking ? 'idle' : this.isSprinting ? 'run' : this.walkClip);
    else if (this.roleState === monState.atk) this.toAtk();
    else if (this.roleState === monState.shout) this.toShout();
  }
  /** Whether the zombie plays its threat clip between attacks. Only bosses do this. */
  private get isWaiting(): boolean {
    return this.isBoss && this.aiMode === monAiMode.fire && this.sp_body.clipLength('threat') > 0;
  }
  /** Whether the zombie is moving. It sometimes stands still before it has reached its goal. */
  private get isWalking(): boolean {
    return this.curSpeedDir.x !== 0 || this.curSpeedDir.y !== 0;
  }
  private get isSprinting(): boolean {
    return this.aiMode === monAiMode.fire && abilityOf(this.initRoleDt).sprintParamsStart !== undefined;
  }

  /** Starts each loop at a random position, so that zombies don't walk in step. */
  private playLoop(clip: string): void {
    const { sp_body, clips, gd } = this;
    if (sp_body.clip === clip) return;
    clips.loop(clip);
    sp_body.update(gd.mgr_tool.randomAreaNum(0, 99) * 0.01 * sp_body.clipLength(clip));
  }

  // Movement

  private get bounds(): Area | null {
    const { maplimitPos, limitPos } = this.gd.mgr_game;
    if (!this.cameWithMap) return null;
    return this.curMapType === mapType.outMap ? maplimitPos : limitPos;
  }

  /**
   * Walks around obstacles towards the goal. While a black hole holds the zombie, it is dragged to the centre of the
   * hole instead.
   */
  private walk(framesAt60: number): void {
    const { node, steer, followTargetPos: goal, blackHoleGrip, curSpeedDir, bounds } = this;
    if (blackHoleGrip.isHeld) this.changeSpeed(blackHoleGrip.center.x - node.x, blackHoleGrip.center.y - node.y);
    else if (this.curGiddyTime > 0) return;
    else if (this.roleState === monState.move && this.hasGoal) {
      const isHunting = this.aiMode === monAiMode.fire;
      const from = isHunting ? this.circlePos : node;
      const { x, y } = steer.steerTowards(goal.x - from.x, goal.y - from.y, bounds);
      this.changeSpeed(x, y);
      // A strolling zombie chooses another goal instead of taking a detour.
      if (!isHunting && steer.isDetour) this.hasGoal = false;
    }
    if (curSpeedDir.x || curSpeedDir.y) steer.walk(curSpeedDir.x * framesAt60, curSpeedDir.y * framesAt60, bounds);
    else if (steer.isCrowded) steer.makeRoom(framesAt60, bounds);
    else return;
    this.resetCirclePos();
  }

  /** Sets the velocity for moving in this direction at the current speed. */
  changeSpeed(x: number, y: number): void {
    const { curSpeedDir, curRoleDt, isInBlackHole } = this;
    const length = Math.sqrt(x * x + y * y);
    const speed = length ? (curRoleDt.speed * (isInBlackHole ? BLACK_HOLE_SPEED_FACTOR : 1)) / length : 0;
    curSpeedDir.x = x * speed;
    curSpeedDir.y = y * speed;
    if (isInBlackHole || !x || this.isChangeSpeedTime > 0) return;
    this.isChangeSpeedTime = TURN_INTERVAL;
    this.updtRoleDir(x < 0 ? dir.left : dir.right);
  }

  stop(): void {
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
  }
  /** Stops walking. The state of a dead zombie doesn't change. */
  toStandby(): void {
    this.stop();
    if (!this.isDead) this.roleState = monState.standby;
  }

  changeSpeedNum(speed: number): void {
    const isNight = this.hasWeather(gameWeatherType.night);
    this.curRoleDt.speed = isNight ? speed * (1 + defines.weatherDt[2][0]) : speed;
  }

  /** Turns the figure to face this direction. Unmirrored figures face left. */
  updtRoleDir(direction: Dir | 0): void {
    if (!direction || direction === this.spDir) return;
    this.spDir = direction;
    this.sp_body.node.scaleX = -this.sp_body.node.scaleX;
    this.visuals.placeBarAndAlarm();
  }

  /** Called after every change of position. */
  resetCirclePos(): void {
    const { node, circlePos, bodyPos, circle, limitPos, limitPosOffX } = this;
    circlePos.x = bodyPos.x = node.x;
    circlePos.y = node.y + this.circleOffY;
    bodyPos.y = node.y + circle.offsetY / 2;
    // The layer of a room has its own position in the world.
    const layer = this.curMapType === mapType.room ? node.parent?.parent : null;
    const x = node.x + (layer?.x ?? 0);
    const y = node.y + (layer?.y ?? 0);
    limitPos.minX = x - limitPosOffX;
    limitPos.maxX = x + limitPosOffX;
    limitPos.minY = y - CULL_MARGIN;
    limitPos.maxY = y + this.sp_body.node.height * this.initRoleDt.scale + CULL_MARGIN;
  }

  onCollisionEnter(other: Collider): void {
    this.steer.toInResponseList(other);
  }
  onCollisionExit(other: Collider): void {
    this.steer.outInResponseList(other);
  }
}

export interface pre_mon extends Subjects {}
Object.assign(pre_mon.prototype, subjects);
