import type { PetRow, PetSkillRow } from '../../../../content/heroes/pets';
import { defines, enums, type Dir, type MapType } from '../../../configs';
import type { FieldContainer } from '../../../center/gameMgr/state';
import { distance, env, Skeleton, Sprite, type Node, type NodeSpec, type Point } from '../../../engine';
import type { MemberMove, PetAttackOrder } from '../../../libs/payloads';
import { getAngle2 } from '../../../libs/tool/geometry';
import { BaseView } from '../../host/baseView';
import { HERO_SCALE, heroBody } from '../heroBody';
import { FixedStep } from '../shared/fixedStep';
import { Clips } from '../shared/clips';
import { leaderOf, sides, type Side } from '../shared/foes';
import { attacksBySkillId } from './attacks';
import { activateSkills, orderEventOf } from './skills';

const { petAiMode, petState, dir, gameZIndex, mapType, mover } = enums;

/** How high above its owner a pet stays, in pixels. */
const FLY_HEIGHT = 50;
/** Number of steps between decisions about where the pet goes. */
const STEPS_PER_DECISION = 5;
/**
 * A pet speeds up by `SEARCH_SPEED_BONUS` on its way to a container, and searches it from at most `SEARCH_DISTANCE`
 * away.
 */
const SEARCH_SPEED_BONUS = 6;
const SEARCH_DISTANCE = 10;
/** Kinds of pets that walk and are sorted by depth. All others fly above the units. */
const WALKING_PETS = [3, 4];
/** Pets with this skill search containers. */
const SEARCH_SKILL = 1;
/**
 * Skills of pets that carry a gun. Only pets with the first of these skills fire it. The others throw quills or sand.
 */
const ARMED_PET_SKILLS = [6, 8, 11];
/** How long the gun keeps its direction after a shot, in seconds. */
const KEEP_AIM_TIME = 1;
/** Horizontal distance between the pet and the muzzle of its gun. */
const MUZZLE_DISTANCE = 10;

/** The point that a pet moves to. All pets reuse this object. */
const goal: Point = { x: 0, y: 0 };

/** A pet. One kind searches containers, and the others attack together with their owner. Pets are invulnerable. */
export class pre_pet extends BaseView {
  static readonly prefab: NodeSpec = { name: 'pre_pet', children: [heroBody] };

  private readonly sp_body = this.find('sp_body', Skeleton);
  readonly clips = new Clips(this, this.sp_body);
  private readonly fixedStep = new FixedStep();

  /** Unit id of the pet, which is also its key in `allloadPet`. */
  uId = '';
  /** Key of the pet in the bag or, in a duel, its position in the line-up. */
  id = 0;
  type = 1;
  /** Unit id of the hero that the pet follows. */
  playerUid = '';
  /** The side for which the pet fights. */
  isType: Side = sides.player;
  isInitFinish = false;

  curRoleDt!: Readonly<PetRow>;
  private speed = 0;
  /** `curSpeedDir` is the pet's velocity in pixels per 1/60 second. Distances are measured from `circlePos`. */
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  readonly circlePos: Point = { x: 0, y: 0 };
  spDir: Dir = dir.left;

  aiMode: number = petAiMode.normal;
  roleState: number = petState.standby;
  /** Steps until the next check of the owner's position, and until the next search for containers. */
  private followTime = 0;
  private isCanSearchTime = 0;
  /** Whether the pet keeps walking for a moment, even if it is already close enough to its owner. */
  private isMoveContinue = false;
  /** Id of the container that the pet is going to search. */
  private atkTarget: string | null = null;

  /** The pet's attack skill, and the current order from its owner. */
  atkSkillInfo: Readonly<PetSkillRow> | null = null;
  atkHurt: PetAttackOrder | null = null;
  /** Seconds until the pet can attack again. */
  atkLimitTime = 0;
  isPlayAni = false;
  /** Whether the pet's sand can blind a target. After blinding one, it can't blind another for a few seconds. */
  isCanBlind = true;
  private blindLimitTime = 0;
  /** Node of the pet's gun, or null if it carries none. */
  n_lrWeapon2: Node | null = null;
  /** Seconds until the gun returns to its normal direction. */
  private gunSetInitTime = 0;

  initInfo(uId: string, id: number, type: number, leader: string, side: Side = sides.player): void {
    const { gd, node } = this;
    this.uId = uId;
    this.id = id;
    this.type = type;
    this.playerUid = leader;
    this.isType = side;
    this.curRoleDt = gd.mgr_table.getT_petInfoConfig()[type];
    this.speed = this.curRoleDt.speed;
    this.blindLimitTime = defines.blinLimitTime;
    node.zIndex = gameZIndex.pet;
    this.resetCirclePos();
    this.faceTo(dir.left);
    this.atkSkillInfo = activateSkills(this, this.curRoleDt.skillList);
    if (this.atkSkillInfo) this.on(orderEventOf(this, this.atkSkillInfo), this.useSkillToAtk);
    this.on('onTransmitNewMapDt', this.onTransmitNewMapDt);
    this.on('petPvPDeath', this.petPvPDeath);
    this.on('onClearMapNode', this.onClearMapNode);
    this.on('onGamePause', (isPause) => (this.sp_body.paused = isPause));

    gd.gameTool.getSpineByPet_cb(type, (body) => {
      if (!body || !node.valid) return;
      this.sp_body.data = body;
      this.sp_body.paused = gd.mgr_game.isPause;
      this.isInitFinish = true;
      if (this.curRoleDt.skillList.some((skill) => ARMED_PET_SKILLS.includes(skill))) this.takeGun();
    });
  }

  /** Gives the pet its gun. All armed pets use the same picture, number 3. */
  private takeGun(): void {
    this.gd.gameTool.getPetHandImg2(3, (frame) => {
      if (!frame || !this.node.valid) return;
      const gun = this.gd.gameTool.getImgNode();
      gun.getComponent(Sprite)!.frame = frame;
      this.sp_body.boneNode('pao').addChild(gun, -100);
      this.n_lrWeapon2 = gun;
    });
  }

  override update(frameTime: number): void {
    const { fixedStep, gd, node } = this;
    if (!fixedStep.next(frameTime) || !this.isInitFinish || gd.mgr_game.isPause) return;
    const { dt } = fixedStep;
    if (WALKING_PETS.includes(this.type)) gd.mgr_game.setGameIndexInMainLand(node);
    const { x, y } = this.curSpeedDir;
    if (x || y) {
      node.setPosition(node.x + x * fixedStep.framesAt60, node.y + y * fixedStep.framesAt60);
      this.resetCirclePos();
    }
    if (--this.followTime <= 0) {
      this.followTime = STEPS_PER_DECISION;
      this.follow();
    }
    if (this.gunSetInitTime > 0 && (this.gunSetInitTime -= dt) <= 0) this.turnGun(0);
    if (--this.isCanSearchTime <= 0) {
      this.isCanSearchTime = STEPS_PER_DECISION;
      this.lookForTarget();
    }
    if (this.atkLimitTime > 0) {
      this.atkLimitTime -= dt;
      this.atkHurt = null;
    }
    if ((this.blindLimitTime -= dt) <= 0 && !this.isCanBlind) {
      this.isCanBlind = true;
      this.blindLimitTime = defines.blinLimitTime;
    }
    if (this.atkHurt) {
      this.roleState = petState.atk;
      if (this.atkHurt.monId) this.turnTo(this.atkHurt.pos);
    }
    this.goSearching();
    this.act();
  }

  /** Carries out the current action, unless a one-shot clip is playing. */
  private act(): void {
    const { roleState, atkHurt, atkSkillInfo } = this;
    if (this.isPlayAni) return;
    if (roleState === petState.standby) this.clips.loop('idle');
    else if (roleState === petState.move) this.clips.loop('move');
    else if (roleState === petState.search) this.search();
    else if (atkHurt && atkSkillInfo)
      attacksBySkillId[atkSkillInfo.id]?.(this, atkHurt, atkHurt.atkNum * (atkSkillInfo.p1 ?? 1));
  }

  /** Ends an attack. The next one is possible after `pause` seconds. */
  endAttack(pause: number): void {
    this.atkHurt = null;
    this.atkLimitTime = pause;
  }

  /** Plays a clip once and then calls `done`. `hit` is called earlier, after the fraction `hitAt` of the clip. */
  play(clip: string, done: () => void, hitAt = 0, hit: (() => void) | null = null): void {
    this.isPlayAni = true;
    this.clips.once(clip, { hitAt, hit, done: () => ((this.isPlayAni = false), done()) });
  }

  // Movement

  private follow(): void {
    if (this.aiMode !== petAiMode.normal || this.atkHurt || this.isPlayAni) return;
    const leader = leaderOf(this.isType, this.playerUid);
    if (!leader) return;
    goal.x = leader.x;
    goal.y = leader.y + FLY_HEIGHT;
    if (distance(this.circlePos, goal) > defines.petfollowRange[this.type - 1]) {
      this.walkTo(goal);
      if (this.isMoveContinue) return;
      this.isMoveContinue = true;
      this.scheduleOnce(this.endWalk, 0.5 + 0.15 * env.random());
    } else if (!this.isMoveContinue) this.stopWalking();
  }

  private endWalk(): void {
    this.isMoveContinue = false;
  }

  /** Walks to this point without overshooting it. */
  private walkTo(to: Point): void {
    const { circlePos, curSpeedDir, fixedStep } = this;
    const x = to.x - circlePos.x;
    const y = to.y - circlePos.y;
    const length = Math.hypot(x, y) || 1;
    const speedRatio = Math.min(this.speed, length / fixedStep.framesAt60) / length;
    curSpeedDir.x = x * speedRatio;
    curSpeedDir.y = y * speedRatio;
    this.turnTo(to);
    this.roleState = petState.move;
  }

  stop(): void {
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
  }

  stopWalking(): void {
    this.stop();
    this.roleState = petState.standby;
  }

  private turnTo({ x }: Point): void {
    if (x !== this.circlePos.x) this.faceTo(x < this.circlePos.x ? dir.left : dir.right);
  }

  private faceTo(direction: Dir): void {
    this.spDir = direction;
    this.sp_body.node.scaleX = direction === dir.left ? HERO_SCALE : -HERO_SCALE;
  }

  private resetCirclePos(): void {
    this.circlePos.x = this.node.x;
    this.circlePos.y = this.node.y;
  }

  // Containers

  private lookForTarget(): void {
    if (this.isPlayAni || !this.curRoleDt.skillList.includes(SEARCH_SKILL)) return;
    const { mgr_game } = this.gd;
    this.atkTarget = mgr_game.getColByNearest(this.circlePos, mgr_game.inMapType);
    this.aiMode = this.atkTarget === null ? petAiMode.normal : petAiMode.search;
    this.speed = this.curRoleDt.speed + (this.atkTarget === null ? 0 : SEARCH_SPEED_BONUS);
  }

  private container(): FieldContainer | null {
    return (this.atkTarget !== null && this.gd.mgr_game.allloadCol.get(this.atkTarget)?.ts) || null;
  }

  private goSearching(): void {
    if (this.aiMode !== petAiMode.search || this.isPlayAni || this.roleState === petState.search) return;
    const searchPos = this.container()?.searchPos;
    if (!searchPos) return;
    if (distance(this.circlePos, searchPos) > SEARCH_DISTANCE) this.walkTo(searchPos);
    else {
      this.roleState = petState.search;
      this.stop();
    }
  }

  private search(): void {
    const id = this.atkTarget;
    this.play(
      'search',
      () => this.stopWalking(),
      0.5,
      () => {
        if (id !== null && (this.gd.mgr_game.allloadCol.get(id)?.ts.curHp ?? 0) > 0) this.emit('onSendCollection', id);
      },
    );
  }

  // Orders

  /** Called when the owner orders an attack. The order is ignored if the pet is still busy with the previous one. */
  private useSkillToAtk(order: PetAttackOrder): void {
    this.atkHurt ??= order;
  }

  /** Aims the gun at this point for a while. Returns the starting point of the shot. */
  aimAt(pos: Point): Point {
    const { x, y } = this.node;
    const muzzle = { x: x + (this.spDir === dir.left ? -MUZZLE_DISTANCE : MUZZLE_DISTANCE), y };
    this.turnGun(-getAngle2(pos, muzzle));
    this.gunSetInitTime = KEEP_AIM_TIME;
    return muzzle;
  }

  private turnGun(angle: number): void {
    if (this.n_lrWeapon2) this.n_lrWeapon2.angle = angle;
  }

  // Arrival and departure

  private onTransmitNewMapDt({ type, roleId, n_parent, initPos }: MemberMove): void {
    if (type !== mover.pet || roleId !== this.id) return;
    n_parent?.addChild(this.node);
    this.node.setPosition(initPos.x, initPos.y);
    this.resetCirclePos();
    this.resetDt();
  }

  /** Stops all current actions. */
  private resetDt(): void {
    this.unscheduleAll();
    this.clips.cancelCallbacks();
    this.atkHurt = this.atkTarget = null;
    this.isPlayAni = this.isMoveContinue = false;
    this.isCanBlind = true;
    this.atkLimitTime = this.blindLimitTime = this.followTime = this.isCanSearchTime = 0;
    this.stopWalking();
  }

  private petPvPDeath(side: number): void {
    if (side === this.isType) this.clearMySelf();
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap === mapType.outMap) this.clearMySelf();
  }

  clearMySelf(): void {
    const { mgr_game } = this.gd;
    // The pet's bandages are removed together with it.
    if (this.isType === sides.rival) mgr_game.resetPvPBandageSkillList();
    else mgr_game.resetBandageSkillList();
    mgr_game.delPetInAllLoadPet(this.uId);
    this.isInitFinish = false;
    this.node.destroy();
  }
}
