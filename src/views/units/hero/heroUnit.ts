import type { Weapon } from '../../../center/heroBuild';
import type { CrystalBoard, HeroRecord } from '../../../center/record';
import type { BonusTotals } from '../../../center/gameTool/bonuses';
import type { RoleStats } from '../../../center/gameTool/heroRules';
import type { PropSkills, NumbersBySkill, LaserAndWaveBonuses } from '../../../center/gameTool/skills';
import type { FieldHero } from '../../../center/gameMgr/state';
import { enums, type AudioType, type Dir, type MapType } from '../../../configs';
import { CircleCollider, ProgressBar, Skeleton, type Collider, type Node, type Point } from '../../../engine';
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

/** Hits and aims are measured from here, above the feet. */
const CENTER_HEIGHT = 33;

const subjects = { ...stats, ...skin, ...status, ...damageTaken, ...weapon, ...aim, ...melee, ...gun, ...bomb };
type Subjects = typeof subjects;

/**
 * Everybody who fights as a hero: the player's own, companions, both sides of a duel. Each subject is a file of this
 * folder or of "attack"; what differs between them stands in one table, `FIGHTER_RULES`.
 */
export abstract class HeroUnit extends BaseView implements FieldHero {
  readonly sp_body = this.find('sp_body', Skeleton);
  readonly circle = this.getComponent(CircleCollider)!;
  /** His figure: stances, swings, and the effects on him. */
  readonly spineEffect = new HeroAnimator(this);
  protected readonly pre_hp = this.find('pre_hp', ProgressBar);
  protected readonly pre_shield = this.find('pre_shield', ProgressBar);

  /** Uid of the hero, 0 for the player's own, in a duel a running number; and the id by which hits find him. */
  id = 0;
  uId = '';
  level = 1;
  /** He leads his side: its pets, bandages and thunderbolts work through him. */
  isPlayer = false;
  roleState: number = roleState.standby;
  /** Its figure is loaded: from then on it acts. */
  isInitFinish = false;

  // Statistics
  /** `hp` is the current health. */
  curRoleDt!: RoleStats;
  /** As last computed, before the fight changed them. */
  initRoleDt!: RoleStats;
  maxRoleHp = 1;
  initSpeed = 1;
  /** Share of every hit that armour takes off. */
  reduceInjuries = 0;
  mWeaponInfo!: Weapon;
  lrWeaponInfo!: Weapon;
  /** The one in hand. */
  curWeaponInfo!: Weapon;

  // Skills
  /** Those of gear, cards, props and refining, equal ones combined. */
  curAllSkillDt: SkillEntry[] = [];
  /** What strengthens his laser beam and his sword's wave further. */
  curAllSkillBuffDt: LaserAndWaveBonuses = {};
  /** The numbers of the same skills, by skill. */
  curNeedAllSkillDt: NumbersBySkill = {};
  /** Only those that props give. */
  curNeedPropSkillDt: PropSkills = {};
  /** Of the hero's own two those that he has unlocked. */
  curAllRoleSkillDt: RoleSkillEntry[] = [];
  /** The crystal board in use. */
  crystalBoard!: CrystalBoard;
  /** Bonuses of the side's props. */
  propBonuses!: BonusTotals;
  /** His gun wants more bullets than there are. */
  lacksBullets = false;
  /** His robotic arm fights along. */
  isCombAtk = false;
  /** He is of the player's side and has bombs, which the player throws by a button. */
  hasBombButton = false;

  // Place and motion
  /** The middle of his figure, from which distances are measured, and the point near his feet that shots aim at. */
  circlePos: Point | null = null;
  bodyPos: Point | null = null;
  readonly prePos: Point = { x: 0, y: 0 };
  /** Pixels in a sixtieth of a second. */
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  spDir: Dir = dir.left;

  // Attack
  atkTarget: string | null = null;
  /** Where he aims; null without a target. */
  specialBTargetPos: Point | null = null;
  readonly aimPos: Point = { x: 0, y: 0 };
  /** A beam plays: he aims at the same point until it ends. */
  isShowSpecialB = false;
  /** A blade is being swung. */
  isPlayAtk = false;
  /** Seconds until the next attack, and until the next look around. */
  curAtkTimeCount = 0;
  isCanAtkCount = 0;
  /** Where the gun points: 1 level, 2 up, 3 down. */
  bodyDir = 1;
  /** The gun in his hands, and the robotic arm; null until they are first shown. */
  n_lrWeapon: Node | null = null;
  n_lrWeapon2: Node | null = null;
  /** Muzzle of the robotic arm. */
  gunPos: Point | null = null;
  /** Seconds since the shot whose recoil still pushes him. */
  recoilTime: number | null = null;
  /** Where that shot was aimed at: he is pushed away from there. */
  readonly targetGunPos: Point = { x: 0, y: 0 };
  /** Seconds until he can throw the lightning gun, and open a black hole, again. */
  leiqiangTime = 0;
  blackHoleCd = 0;
  /** Not empty when a pet attacks with him: with luck (chances for blade and gun), with every fifth attack, with each. */
  petSkill: readonly number[] = [];
  petSkill2: readonly number[] = [];
  petSkill3: readonly number[] = [];

  // Temporary states; times are seconds that are left, `…LimitTime` those until a state can come again
  shieldCurNum = 0;
  shieldMaxNum = 0;
  invincibleTime = 0;
  invincibleLimitTime = 0;
  /** Of the healing that a hit can set off. */
  hotAddHpLimitTime = 0;
  rageBuffTime = 0;
  /** How much stronger rage makes. */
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

  /** All others are quieter than the player's own hero. */
  sound(clip: AudioType, pitch = 1): void {
    this.gd.mgr_game.playAudio(clip, false, this.fighterRules.volume, pitch);
  }

  // Life

  /** Listens to the events that all heroes share. */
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
    // Defenders of the camp leave when the night's waves are over.
    if (this.gd.mgr_game.curMapType === mapType.camp) this.on('onCampMonWaveEnd', this.clearMySelf);
  }

  /** His entry in the save, or in a duel's line-up. */
  get record(): Pick<HeroRecord, 'id' | 'level' | 'curUseSkin' | 'breakNum'> {
    return this.gd.heroOf(this.id);
  }

  /** Computes everything from the hero's record and loads his figure. */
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
      // It may have left meanwhile.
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

  /** Whether an event means this hero. One that names nobody means the player's own. */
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

  /** Called when the stats have been computed. */
  onNewStats(): void {}
  /** Called when a hit has cost so much shield and health together. */
  onDamaged(_damage: number, _from: string): void {}

  /** Leaves the field for good. */
  abstract clearMySelf(): void;
  /** Its health is gone. */
  abstract death(): void;

  private onGamePause(): void {
    this.spineEffect.updateFigurePaused();
  }

  // Place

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

  /** After every change of place. */
  resetCirclePos(): void {
    const { node, circle } = this;
    const center = (this.circlePos ??= { x: 0, y: 0 });
    const body = (this.bodyPos ??= { x: 0, y: 0 });
    center.x = node.x;
    center.y = node.y + CENTER_HEIGHT;
    body.x = node.x + circle.offsetX;
    body.y = node.y + circle.offsetY / 2;
  }

  /** Stops whatever the hero was doing. */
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

  /** Figures are drawn facing left. */
  updtRoleDir(direction: Dir | 0): void {
    if (!direction || direction === this.spDir) return;
    this.spDir = direction;
    const { normalScale } = this.spineEffect.hitReaction;
    this.sp_body.node.scaleX = direction === dir.left ? normalScale : -normalScale;
  }

  /** Walks on in this direction, or stops. While a recoil pushes him, it is his velocity. */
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

  // Step

  override update(frameTime: number): void {
    if (!this.fixedStep.next(frameTime) || !this.isInitFinish || this.gd.mgr_game.isPause || this.isDead) return;
    const { dt, framesAt60 } = this.fixedStep;
    this.gd.mgr_game.setGameIndexInMainLand(this.node);
    this.spineEffect.hitReaction.update(dt);
    this.updateRecoil(this.fixedStep);
    this.walk(framesAt60);
    this.updateStatus(dt);
    if (!this.isHelpless) this.updateAim(dt);
    // Thorns may have killed him.
    if (!this.isDead) this.updateAi(dt);
    if (!this.isDead) this.updtState();
  }

  /** Whether a blade is in hand, not a gun. */
  get holdsBlade(): boolean {
    return this.curWeaponInfo.type === weaponType.melee;
  }

  get isHelpless(): boolean {
    return this.curGiddyTime > 0 || this.blackHoleGrip.isHeld;
  }

  get isDead(): boolean {
    return this.roleState === roleState.die;
  }

  /** Moves by one step, as far as nothing is in the way. On the bridge everybody keeps his place. */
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

  /** What the AI decides in a step. */
  protected abstract updateAi(dt: number): void;

  private updtState(): void {
    if (this.roleState === roleState.standby) this.spineEffect.playStandby();
    else if (this.roleState === roleState.move) {
      this.spineEffect.playMove();
      this.stopRecoil();
    } else if (this.roleState === roleState.atk) this.toAtkByOneWay();
  }

  /** Attacks with what is in hand. */
  toAtkByOneWay(): void {
    if (this.holdsBlade) this.atkOfMelee();
    else this.atkOfLr();
  }
}

export interface HeroUnit extends Subjects {}
Object.assign(HeroUnit.prototype, subjects);
