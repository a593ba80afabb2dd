import type { Weapon } from '../../../center/heroBuild';
import type { CrystalBoard, HeroRecord } from '../../../center/record';
import type { BonusTotals } from '../../../center/gameTool/bonuses';
import type { RoleStats } from '../../../center/gameTool/heroRules';
import type { PropSkills, NumbersBySkill, LaserAndWaveBonuses } from '../../../center/gameTool/skills';
import type { FieldHero } from '../../../center/gameMgr/state';
import { enums, type AudioType, type Dir, type MapType } from '../../../configs';
import { CircleCollider, ProgressBar, Skeleton, tween, type Collider, type Node, type Point } from '../../../engine';
import type { MemberMove, RoleSkillEntry, SkillEntry } from '../../../libs/payloads';
import { BaseView } from '../../host/baseView';
import { bomb } from '../attack/bomb';
import { gun } from '../attack/gun';
import { melee } from '../attack/melee';
import { FixedStep } from '../shared/fixedStep';
import { BlackHoleGrip, Bleeding } from '../shared/debuffs';
import { Steer } from '../shared/steer';
import { SIDE_EVENTS } from '../shared/sideNames';
import { aim } from './aim';
import { HeroAnimator } from './heroAnimator';
import { damageTaken } from './damage';
import type { FighterRules } from './fighterRules';
import { skin } from './skin';
import { stats } from './stats';
import { status } from './status';
import { weapon } from './weapon';

const { dir, gameMode, mapType, mover, roleState, weaponType } = enums;

/** Seconds for which a dead hero stays on the field. He fades during the last `FADE_TIME` seconds. */
export const CORPSE_TIME = 0.9;
const FADE_TIME = 0.2;
/** Height of a hero's centre above his feet. */
const CENTER_HEIGHT = 33;

const subjects = { ...stats, ...skin, ...status, ...damageTaken, ...weapon, ...aim, ...melee, ...gun, ...bomb };
type Subjects = typeof subjects;

/**
 * Base class of all heroes: the player's own, companions, and both sides of a duel. Most methods are grouped by subject
 * in other files of this folder and in the "attack" folder. `FIGHTER_RULES` contains the differences between these
 * kinds of heroes.
 */
export abstract class HeroUnit extends BaseView implements FieldHero {
  readonly sp_body = this.find('sp_body', Skeleton);
  readonly circle = this.getComponent(CircleCollider)!;
  readonly spineEffect = new HeroAnimator(this);
  protected readonly pre_hp = this.find('pre_hp', ProgressBar);
  protected readonly pre_shield = this.find('pre_shield', ProgressBar);

  /**
   * 0 for the player's own hero, the hero's key in the save for a companion, or a sequential number in a duel. Hits are
   * addressed to `uId` instead.
   */
  id = 0;
  uId = '';
  level = 1;
  /** Whether the hero leads his side. The side's pets, bandages and thunderbolts depend on him. */
  isPlayer = false;
  roleState: number = roleState.standby;
  /** Whether the figure has loaded. The hero can't act before that. */
  isInitFinish = false;

  // Stats
  /** The current stats. `hp` is the current health. */
  curRoleDt!: RoleStats;
  /** The stats before any changes during the fight. */
  initRoleDt!: RoleStats;
  maxRoleHp = 1;
  initSpeed = 1;
  /** Fraction of each hit's damage that armour absorbs. */
  reduceInjuries = 0;
  mWeaponInfo!: Weapon;
  lrWeaponInfo!: Weapon;
  curWeaponInfo!: Weapon;

  // Skills
  /** Skills from gear, cards, props and refining. Identical skills are merged. */
  curAllSkillDt: SkillEntry[] = [];
  /** Additional bonuses for the hero's laser beam and sword wave. */
  curAllSkillBuffDt: LaserAndWaveBonuses = {};
  /** The values of `curAllSkillDt`, by skill. */
  curNeedAllSkillDt: NumbersBySkill = {};
  /** The skills that come from props. */
  curNeedPropSkillDt: PropSkills = {};
  /** The hero's own skills that are unlocked. He has at most two. */
  curAllRoleSkillDt: RoleSkillEntry[] = [];
  crystalBoard!: CrystalBoard;
  /** Bonuses from the side's props. */
  propBonuses!: BonusTotals;
  /** Whether the hero's gun needs more bullets than the party has. */
  lacksBullets = false;
  /** Whether the hero has a robotic arm that attacks with him. */
  isCombAtk = false;
  /** Whether the player can throw this hero's bombs with a button. */
  hasBombButton = false;

  // Position and movement
  /**
   * `circlePos` is the centre of the figure, used to measure distances. `bodyPos` is the point near the feet that shots
   * aim at.
   */
  circlePos: Point | null = null;
  bodyPos: Point | null = null;
  readonly prePos: Point = { x: 0, y: 0 };
  /** Velocity in pixels per 1/60 second. */
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  spDir: Dir = dir.left;

  // Attack
  atkTarget: string | null = null;
  /** The point that the hero aims at, or null if he has no target. */
  specialBTargetPos: Point | null = null;
  readonly aimPos: Point = { x: 0, y: 0 };
  /** Whether the hero is firing a beam. He aims at the same point until it ends. */
  isShowSpecialB = false;
  /** Whether the hero is swinging a blade. */
  isPlayAtk = false;
  /** Seconds until the next attack is possible, and until the next search for a target. */
  curAtkTimeCount = 0;
  isCanAtkCount = 0;
  /** Direction in which the gun points: 1 ahead, 2 up, 3 down. */
  bodyDir = 1;
  /** The nodes of the gun and the robotic arm. They are null until they are first shown. */
  n_lrWeapon: Node | null = null;
  n_lrWeapon2: Node | null = null;
  /** Position of the robotic arm's muzzle, or null if the hero has no robotic arm. */
  gunPos: Point | null = null;
  /** Seconds since the shot whose recoil is pushing the hero, or null if he isn't being pushed. */
  recoilTime: number | null = null;
  /** The target point of the hero's last shot. Recoil pushes him away from it. */
  readonly targetGunPos: Point = { x: 0, y: 0 };
  /** Cooldowns of the lightning gun and the black hole, in seconds. */
  leiqiangTime = 0;
  blackHoleCd = 0;
  /**
   * Attack skills of the hero's pets. Each list is empty if no pet has the skill. `petSkill` contains the chances that
   * a pet joins an attack with a blade and with a gun. With `petSkill2`, a pet joins every fifth attack, and with
   * `petSkill3`, every attack.
   */
  petSkill: readonly number[] = [];
  petSkill2: readonly number[] = [];
  petSkill3: readonly number[] = [];

  // Temporary states. `…Time` is the remaining time of a state in seconds, and `…LimitTime` its remaining cooldown.
  shieldCurNum = 0;
  shieldMaxNum = 0;
  invincibleTime = 0;
  invincibleLimitTime = 0;
  /** Remaining cooldown of the healing that a hit can trigger, in seconds. */
  hotAddHpLimitTime = 0;
  rageBuffTime = 0;
  /** Attack bonus from rage, as a fraction. */
  rageBuffDt = 0;
  curGiddyTime = 0;
  curGiddyLimitTime = 0;
  curBlindTime = 0;
  readonly bleeding = new Bleeding();
  readonly blackHoleGrip = new BlackHoleGrip();
  debuffSpeedTime = 0;
  debuffSpeedNum = 0;
  buffSpeedTime = 0;
  buffSpeedNum = 0;

  protected readonly steer: Steer;
  private readonly fixedStep = new FixedStep();

  constructor(
    node: Node,
    readonly fighterRules: FighterRules,
  ) {
    super(node);
    this.steer = new Steer(this.circle, fighterRules.blocking);
  }

  /** Plays a sound. Heroes other than the player's own are quieter. */
  sound(clip: AudioType, pitch = 1): void {
    this.gd.mgr_game.playAudio(clip, false, this.fighterRules.volume, pitch);
  }

  // Lifecycle

  /** Subscribes to the events that all kinds of heroes handle. */
  protected listen(): void {
    const { uId } = this;
    this.on(`onGameAtk${uId}`, this.onInjured);
    this.on('onTransmitNewMapDt', this.onTransmitNewMapDt);
    this.on('onWeaponChange', this.onWeaponChange_cb);
    this.on('onWeaponEquip', this.onEquipChange_cb);
    this.on('onEquipChange', this.onEquipChange_cb);
    this.on('onTopValueChange', this.onTopValueChange);
    this.on('onUpdateRoleHp', this.onUpdateRoleHp_cb);
    const events = SIDE_EVENTS[this.fighterRules.side];
    this.on(events.shield, this.addShield);
    this.on(events.petBuff, this.upDatePetSkillBuff);
    if (this.isPlayer) {
      this.on(events.petAttackSkill, this.addPetAtkSkill);
      this.on(events.petQuillSkill, this.addPetSpecialAtkSkill);
      this.on(events.petSandSkill, this.addPetSandAtkSkill);
    }
    this.on('upDateSkillBuff', this.upDateSkillBuff);
    this.on('onClearMapNode', this.onClearMapNode);
    this.on('onGamePause', this.onGamePause);
    // Defenders of the camp leave after the last wave of the night.
    if (this.gd.mgr_game.curMapType === mapType.camp) this.on('onCampMonWaveEnd', this.clearMySelf);
  }

  /** The hero's entry in the save or in a duel's line-up. */
  get record(): Pick<HeroRecord, 'id' | 'level' | 'curUseSkin' | 'breakNum'> {
    return this.gd.heroOf(this.id);
  }

  /** Computes all stats from the hero's record and loads the figure. */
  protected initRoleInfo(): void {
    const { gd, node, record } = this;
    this.level = record.level;
    this.prePos.x = node.x;
    this.prePos.y = node.y;
    this.resetCirclePos();
    this.updateRoleDt(0);
    this.curRoleDt.hp = this.startingHp();
    this.updateHp();
    gd.gameTool.getSpineByRole_cb(record.curUseSkin || record.id, (body) => {
      // The hero may have left the field in the meantime.
      if (!body || !this.valid) return;
      this.sp_body.data = body;
      this.chooseGunOrBlade();
      this.isInitFinish = true;
    });
    this.initSkill();
    if (gd.mgr_game.gameModeType === gameMode.brokenBridge) this.updtRoleDir(dir.right);
  }

  protected startingHp(): number {
    return this.gd.heroOf(this.id).hp;
  }

  /** Whether an event refers to this hero. An event without a uid refers to the player's own hero. */
  protected isThisHero(uid: unknown): boolean {
    return (uid ?? 0) === this.id;
  }

  private onEquipChange_cb(uid?: number): void {
    if (!this.isThisHero(uid)) return;
    this.updateRoleDt();
    if (this.isInitFinish) this.chooseGunOrBlade();
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap === mapType.outMap) this.clearMySelf();
  }

  /** Called after the stats have been computed. */
  onNewStats(): void {}
  /** Called after a hit. `_damage` is the loss of shield and health combined, and `_from` is the attacker's id. */
  onDamaged(_damage: number, _from: string): void {}

  /** Removes the hero from the field permanently. */
  abstract clearMySelf(): void;
  /** Called when the hero's health reaches 0. */
  abstract death(): void;
  protected fall(): void {
    this.pre_hp.node.active = this.pre_shield.node.active = false;
    this.spineEffect.fall();
  }
  /** Makes the hero fall. His body is invisible after `CORPSE_TIME`. */
  protected fallAndFade(): void {
    this.fall();
    tween(this.node)
      .delay(CORPSE_TIME - FADE_TIME)
      .to(FADE_TIME, { opacity: 0 })
      .start();
  }

  private onGamePause(): void {
    this.spineEffect.updateFigurePaused();
  }

  // Position

  protected onTransmitNewMapDt({ type, roleId, initPos, n_parent }: MemberMove): void {
    if (type !== mover.hero || roleId !== this.id) return;
    if (n_parent) n_parent.addChild(this.node);
    this.teleport(initPos);
    this.resetDt();
  }

  teleport({ x, y }: Point): void {
    this.node.setPosition(x, y);
    this.prePos.x = x;
    this.prePos.y = y;
    this.resetCirclePos();
  }

  /** Called after every change of position. */
  resetCirclePos(): void {
    const { node, circle } = this;
    const center = (this.circlePos ??= { x: 0, y: 0 });
    const body = (this.bodyPos ??= { x: 0, y: 0 });
    center.x = node.x;
    center.y = node.y + CENTER_HEIGHT;
    body.x = node.x + circle.offsetX;
    body.y = node.y + circle.offsetY / 2;
  }

  /** Stops all current actions. */
  resetDt(): void {
    this.atkTarget = null;
    this.roleState = roleState.standby;
    this.isPlayAtk = false;
    this.stopRecoil();
    this.curAtkTimeCount = 0;
    this.bodyDir = 1;
    this.targetGunPos.x = this.targetGunPos.y = 0;
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
  }

  /** Turns the figure to face this direction. Unmirrored figures face left. */
  updtRoleDir(direction: Dir | 0): void {
    if (!direction || direction === this.spDir) return;
    this.spDir = direction;
    const { normalScale } = this.spineEffect.hitReaction;
    this.sp_body.node.scaleX = direction === dir.left ? normalScale : -normalScale;
  }

  /**
   * Makes the hero walk in a direction, or stops him if both are 0. During a recoil, `x` and `y` are the velocity of
   * the push instead.
   */
  changeSpeed(x: number, y: number): void {
    if (this.curGiddyTime > 0) return;
    const { curSpeedDir } = this;
    if (this.recoilTime !== null) {
      if (!x && !y) return;
      curSpeedDir.x = x;
      curSpeedDir.y = y;
      return;
    }
    const looksAhead = !this.isShowSpecialB && (this.holdsBlade || !this.atkTarget);
    if (x && looksAhead) this.updtRoleDir(x < 0 ? dir.left : dir.right);
    const { speed } = this.curRoleDt;
    curSpeedDir.x = x * speed;
    curSpeedDir.y = y * speed;
  }

  // Update

  override update(frameTime: number): void {
    if (!this.fixedStep.next(frameTime) || !this.isInitFinish || this.gd.mgr_game.isPause || this.isDead) return;
    const { dt, framesAt60 } = this.fixedStep;
    this.gd.mgr_game.setGameIndexInMainLand(this.node);
    this.spineEffect.hitReaction.update(dt);
    this.updateRecoil(this.fixedStep);
    this.walk(framesAt60);
    this.updateStatus(dt);
    if (!this.isHelpless) this.updateAim(dt);
    // The target's thorns may have killed the hero.
    if (!this.isDead) this.updateAi(dt);
    if (!this.isDead) this.updtState();
  }

  /** Whether the hero is using a blade rather than a gun. */
  get holdsBlade(): boolean {
    return this.curWeaponInfo.type === weaponType.melee;
  }

  get isHelpless(): boolean {
    return this.curGiddyTime > 0 || this.blackHoleGrip.isHeld;
  }

  get isDead(): boolean {
    return this.roleState === roleState.die;
  }

  /** Moves the hero by one step, unless something blocks him. On the bridge, heroes can't walk. */
  protected walk(framesAt60: number): void {
    const { mgr_game } = this.gd;
    const { node, prePos, curSpeedDir } = this;
    if (this.curGiddyTime > 0 || (!curSpeedDir.x && !curSpeedDir.y)) return;
    if (mgr_game.gameModeType === gameMode.brokenBridge) return;
    prePos.x = node.x;
    prePos.y = node.y;
    this.steer.walk(curSpeedDir.x * framesAt60, curSpeedDir.y * framesAt60, mgr_game.limitPos);
    this.resetCirclePos();
  }

  onCollisionEnter(other: Collider): void {
    this.steer.toInResponseList(other);
  }
  onCollisionExit(other: Collider): void {
    this.steer.outInResponseList(other);
  }

  /** Runs the AI for one step. */
  protected abstract updateAi(dt: number): void;

  private updtState(): void {
    if (this.roleState === roleState.standby) this.spineEffect.playStandby();
    else if (this.roleState === roleState.move) {
      this.spineEffect.playMove();
      this.stopRecoil();
    } else if (this.roleState === roleState.atk) this.toAtkByOneWay();
  }

  /** Attacks with the weapon in use. */
  toAtkByOneWay(): void {
    if (this.holdsBlade) this.atkOfMelee();
    else this.atkOfLr();
  }
}

export interface HeroUnit extends Subjects {}
Object.assign(HeroUnit.prototype, subjects);
