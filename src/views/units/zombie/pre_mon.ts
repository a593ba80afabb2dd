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

/** How it came: it stood on the map, a spawner let it in, another zombie called it. */
const FROM_MAP = 1;
const FROM_SPAWNER = 2;
const SUMMONED = 3;
/** Range of sight of zombies that come to fight. */
const UNLIMITED_SIGHT = 10_000;
/** Modes in which zombies see no farther than their table says, so that one can sneak past. */
const MODES_WITH_LIMITED_SIGHT = [...modeGroups.exploration, gameMode.pvp, gameMode.newPlayerPvp];
/** Seconds between two turns of its body while it walks, at least. */
const TURN_INTERVAL = 0.1;
/** Room around a figure, so that it doesn't vanish at the edge of the screen. */
const CULL_MARGIN = 20;
/** So many of five zombies limp. */
const LIMPING_OF_FIVE = 2;
/** Share of its speed at which a black hole drags it. */
const BLACK_HOLE_SPEED_FACTOR = 0.7;

const subjects = { ...ai, ...attacks, ...shots, ...damageTaken, ...death };
type Subjects = typeof subjects;

/** A zombie. Each subject of its life is a file of this folder. */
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

  /** Row of the monster table, and the unit's own id. */
  type = 0;
  id = '';
  level = 1;
  curMapType: MapType = mapType.outMap;
  curMonCreType = FROM_MAP;
  /** Its figure is loaded: from then on it acts. */
  isInitFinish = false;
  roleState: number = monState.standby;

  /** Its row of the table, and the same for its level: `hp` is the current health. */
  initRoleDt!: Readonly<MonsterRow>;
  curRoleDt!: Mutable<MonsterRow>;
  maxHp = 1;

  // Place
  /** The point of its body from which distances are measured, and the one near its feet that shots aim at. */
  readonly circlePos: Point = { x: 0, y: 0 };
  readonly bodyPos: Point = { x: 0, y: 0 };
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  /** Where it appeared. */
  readonly creInitPos: Point = { x: 0, y: 0 };
  /** What the camera must see for it to be drawn. */
  private readonly limitPos: Area = area();
  private circleOffY = 0;
  private limitPosOffX = 0;
  private spDir: Dir = dir.left;
  /** Seconds until it may turn around again on its way; to attack it turns at once. */
  private isChangeSpeedTime = 0;

  // Mind
  aiMode: number = monAiMode.normal;
  atkTarget: string | null = null;
  /** It has reached a building of the camp, and hunts only people from then on. */
  ignoresBuildings = false;
  /** Where it goes. */
  readonly followTargetPos: Point = { x: 0, y: 0 };
  hasGoal = false;
  /** Seconds of hunting that are left without a sight of the target. */
  fireTime = 0;
  /** Second of play at which it last stopped to stand about. */
  dazeTime = 0;
  /** Seconds until it decides again, in modes in which it does so only at intervals. */
  aiTime1 = 0;

  // Attacks
  /** All its ways to attack. */
  curMonAtkType: readonly MonsterAttack[] = [];
  /** Chosen for the next attack. The last one stays here until the next is due, and it doesn't walk meanwhile. */
  curAtkWay: MonsterAttack | null = null;
  /** An attack or a shout plays. */
  isPlayAtkIng = false;
  /** Seconds until the next attack, until it looks whether it can attack, and until its aura hurts again. */
  curAtkTimeCount = 0;
  isCanAtkCount = 0;
  poisonAtkTime = 0;
  /** Calls so far: numbers the ids of those who come. */
  callNum = 0;
  /** How it falls when it dies. */
  deathFall: Fall = 'back';
  /** Some zombies limp. */
  private walkClip = 'move';
  /** Seconds until it may call others again. */
  summonCooldown = 0;
  /** Marks on the ground so far: numbers their ids. */
  curHurtWarnTipNum = 0;
  /** Ids of marks on the ground that it has to remove itself. */
  readonly allHurtWarnTipIdList = new Set<string>();

  // Hits and debuffs; times are seconds that are left, `…LimitTime` those until the next stun is possible
  curGiddyTime = 0;
  curGiddyLimitTime = 0;
  /** It is about to explode, and can't be stunned. */
  isAboutToExplode = false;
  curBlindTime = 0;
  readonly bleeding = new Bleeding();
  readonly blackHoleGrip = new BlackHoleGrip();
  /** Percent that a skill of its killer adds to what it drops. */
  killRewardBuff = 0;

  // Life

  /** The caller has placed it on its layer, and registers it next. In rooms `hp` is the health that is left. */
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

  /** For zombies from a spawner: they see the party from anywhere. */
  initSetResponMon(): void {
    this.startHunting(FROM_SPAWNER);
  }
  /** For zombies that another one has called. */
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
  /** It stood there from the start, and counts for the exit of the map. */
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

  /** Weather counts in cataclysms only. */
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
      // It may have died meanwhile, and its node may serve as another zombie.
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
    // It was killed, and would have exploded after the party left.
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
  /** Stunned, or in a black hole: it can do nothing, but its aura still hurts. */
  get isHelpless(): boolean {
    return this.curGiddyTime > 0 || this.isInBlackHole;
  }
  /** Key of the map that it belongs to; none once it has left the field. */
  get mapId(): string {
    return this.gd.mgr_game.allloadMon.get(this.id)?.mapId ?? '';
  }

  /** The figure stands still while the game is paused or the zombie is stunned. A dead one falls all the same. */
  updateFigurePaused(): void {
    this.sp_body.paused = !this.isDead && (this.gd.mgr_game.isPause || this.curGiddyTime > 0);
  }

  /** Resets everything before it goes back to the pool. */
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

  // Step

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
  /** A boss doesn't stand about between two hits. */
  private get isWaiting(): boolean {
    return this.isBoss && this.aiMode === monAiMode.fire && this.sp_body.clipLength('threat') > 0;
  }
  /** It may stand still before its goal. */
  private get isWalking(): boolean {
    return this.curSpeedDir.x !== 0 || this.curSpeedDir.y !== 0;
  }
  private get isSprinting(): boolean {
    return this.aiMode === monAiMode.fire && abilityOf(this.initRoleDt).sprintParamsStart !== undefined;
  }

  /** Starts each loop at a random place, so that zombies don't walk in step. */
  private playLoop(clip: string): void {
    const { sp_body, clips, gd } = this;
    if (sp_body.clip === clip) return;
    clips.loop(clip);
    sp_body.update(gd.mgr_tool.randomAreaNum(0, 99) * 0.01 * sp_body.clipLength(clip));
  }

  // Place

  private get bounds(): Area | null {
    const { maplimitPos, limitPos } = this.gd.mgr_game;
    if (!this.cameWithMap) return null;
    return this.curMapType === mapType.outMap ? maplimitPos : limitPos;
  }

  /** Towards its goal around what is in the way, or where a black hole drags it. */
  private walk(framesAt60: number): void {
    const { node, steer, followTargetPos: goal, blackHoleGrip, curSpeedDir, bounds } = this;
    if (blackHoleGrip.isHeld) this.changeSpeed(blackHoleGrip.center.x - node.x, blackHoleGrip.center.y - node.y);
    else if (this.curGiddyTime > 0) return;
    else if (this.roleState === monState.move && this.hasGoal) {
      const isHunting = this.aiMode === monAiMode.fire;
      const from = isHunting ? this.circlePos : node;
      const { x, y } = steer.steerTowards(goal.x - from.x, goal.y - from.y, bounds);
      this.changeSpeed(x, y);
      // On a stroll it chooses another goal.
      if (!isHunting && steer.isDetour) this.hasGoal = false;
    }
    if (curSpeedDir.x || curSpeedDir.y) steer.walk(curSpeedDir.x * framesAt60, curSpeedDir.y * framesAt60, bounds);
    else if (steer.isCrowded) steer.makeRoom(framesAt60, bounds);
    else return;
    this.resetCirclePos();
  }

  /** Walks on in this direction. */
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
  /** Stands, unless it is dead. */
  toStandby(): void {
    this.stop();
    if (!this.isDead) this.roleState = monState.standby;
  }

  changeSpeedNum(speed: number): void {
    const isNight = this.hasWeather(gameWeatherType.night);
    this.curRoleDt.speed = isNight ? speed * (1 + defines.weatherDt[2][0]) : speed;
  }

  /** Figures are drawn facing left. */
  updtRoleDir(direction: Dir | 0): void {
    if (!direction || direction === this.spDir) return;
    this.spDir = direction;
    this.sp_body.node.scaleX = -this.sp_body.node.scaleX;
    this.visuals.placeBarAndAlarm();
  }

  /** After every change of place. */
  resetCirclePos(): void {
    const { node, circlePos, bodyPos, circle, limitPos, limitPosOffX } = this;
    circlePos.x = bodyPos.x = node.x;
    circlePos.y = node.y + this.circleOffY;
    bodyPos.y = node.y + circle.offsetY / 2;
    // A room's layer has its own place in the world.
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
