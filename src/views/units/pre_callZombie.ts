import type { Area } from '../../center/gameMgr/area';
import { defines, enums, type Dir, type MapType, type NumTipType } from '../../configs';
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
import type { HealInfo, HurtInfo } from '../../libs/payloads';
import { BaseView } from '../host/baseView';
import { FixedStep } from './shared/fixedStep';
import { Clips } from './shared/clips';
import { foesOf, livingFoe, sides, type Foes, type Side } from './shared/foes';
import { ZombieVisuals, healthBarAndAlarm } from './shared/zombieVisuals';
import { Steer, BLOCKING_RULES } from './shared/steer';
import { detachEffects } from './shared/attachedEffects';

const { audioType, dir, hurtFromId, hurtType, mapType, monState, numTipType } = enums;

/** Row of the monster table that defines the defence and size of a summoned zombie. */
const MONSTER_ROW = 1;
const SPEED = 5;
const SIGHT_RANGE = 1000;
/** Maximum distance to the random point that a zombie without a target walks to. */
const STROLL_RANGE = 800;
const ARRIVAL_DISTANCE = 5;
/**
 * The zombie starts to bite when its target is within `BITE_START_DISTANCE`. The bite hits if the target is still
 * within `BITE_REACH`, which is randomly increased by up to 20%. `BITE_INTERVAL` is in seconds.
 */
const BITE_START_DISTANCE = 50;
const BITE_REACH = 70;
const BITE_INTERVAL = 0.5;
const BURST_RADIUS = 150;
/** When a bite hits or the body explodes, as a fraction of the clip. */
const HIT_AT = 0.8;
/** Minimum number of seconds between two turns. */
const TURN_INTERVAL = 0.1;

/** A zombie summoned by a hero. It lives for a few seconds and then explodes. */
export class pre_callZombie extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_callZombie',
    components: [component(CircleCollider, { radius: 18, offsetY: 12 })],
    children: [{ name: 'sp_body', components: [component(Skeleton)] }, ...healthBarAndAlarm],
  };

  private readonly sp_body = this.find('sp_body', Skeleton);
  private readonly circle = this.find('pre_callZombie', CircleCollider);
  private readonly clips = new Clips(this, this.sp_body);
  private readonly visuals = new ZombieVisuals(this, this.sp_body);
  private readonly steer = new Steer(this.circle, BLOCKING_RULES.summoned);
  private readonly fixedStep = new FixedStep();

  id = '';
  /** The side for which the zombie fights. */
  isType: Side = sides.player;
  curMapType: MapType = mapType.outMap;
  isInitFinish = false;
  roleState: number = monState.standby;
  private foes: Foes = foesOf(sides.player);

  private maxHp = 1;
  private hp = 1;
  private atk = 0;
  private def = 0;
  /** Seconds until the zombie explodes. */
  private runTime = 0;

  /**
   * `circlePos` is the centre of the figure, used to measure distances. `bodyPos` is the point near the feet that shots
   * aim at.
   */
  readonly circlePos: Point = { x: 0, y: 0 };
  readonly bodyPos: Point = { x: 0, y: 0 };
  readonly curSpeedDir: Point = { x: 0, y: 0 };
  private circleOffY = 0;
  private spDir: Dir = dir.left;
  /** Seconds until the zombie can turn around again. */
  private isChangeSpeedTime = 0;

  private atkTarget: string | null = null;
  /** Seconds until the zombie gives up a target that it no longer sees. */
  private fireTime = 0;
  private readonly followTargetPos: Point = { x: 0, y: 0 };
  private isPlayAtkIng = false;
  /** Seconds until the next bite is possible, and until the next check for a target in reach. */
  private curAtkTimeCount = 0;
  private isCanAtkCount = 0;
  /** Remaining seconds of a stun, of the immunity to further stuns, and of blindness. */
  private curGiddyTime = 0;
  private curGiddyLimitTime = 0;
  private curBlindTime = 0;

  /** Add the zombie to its layer before you call this method, and to its side's list of units afterwards. */
  initInfo(
    skeleton: number,
    id: string,
    map: MapType,
    [health, attack]: readonly number[],
    side: Side = sides.player,
  ): void {
    const { gd, node, sp_body } = this;
    const { def, scale } = gd.mgr_table.getT_monConfig()[MONSTER_ROW];
    this.id = id;
    this.isType = side;
    this.foes = foesOf(side);
    this.curMapType = map;
    this.maxHp = this.hp = health;
    this.atk = attack;
    this.def = def;
    this.runTime = defines.callMonRunTime;
    this.roleState = monState.standby;
    this.atkTarget = null;
    this.isPlayAtkIng = this.isInitFinish = false;
    this.fireTime = this.curAtkTimeCount = this.isCanAtkCount = this.isChangeSpeedTime = 0;
    this.curGiddyTime = this.curGiddyLimitTime = this.curBlindTime = 0;
    this.circle.enabled = true;
    this.steer.reset();
    this.stop();
    this.stroll();
    this.visuals.setBodyScale(scale);
    this.spDir = dir.left;
    this.resetCirclePos();

    this.on(`onGameAtk${id}`, this.injured);
    this.on('onAllTimeCall', this.lookAround);
    this.on('onUpdateMonHp', this.onUpdateMonHp);
    this.on('onGamePause', this.updateFigurePaused);
    this.on('onTransmitDoor', this.clearMySelf);
    this.on('onClearMapNode', this.clearMySelf);
    if (map === mapType.camp) this.on('onCampMonWaveEnd', this.clearMySelf);

    gd.gameTool.getSpineByPlayerMon_cb(skeleton, (body) => {
      // The zombie may have left the field in the meantime, or its node may have been reused.
      if (!body || this.id !== id || !node.valid) return;
      if (sp_body.data !== body) sp_body.data = body;
      this.circleOffY = (sp_body.node.height / 3) * scale;
      this.visuals.placeBarAndAlarm();
      this.updateFigurePaused();
      this.clips.once('show', { done: () => (this.isInitFinish = true) });
    });
  }

  override update(frameTime: number): void {
    const { fixedStep, gd } = this;
    if (!fixedStep.next(frameTime) || !this.isInitFinish || gd.mgr_game.isPause) return;
    const { dt } = fixedStep;
    gd.mgr_game.setGameIndexInMainLand(this.node);
    if (this.isDead) return;
    this.visuals.update(dt);
    this.walk(fixedStep.framesAt60);
    if (this.curGiddyTime > 0 && (this.curGiddyTime -= dt) <= 0) this.updateGiddy();
    if (this.curBlindTime > 0) this.curBlindTime -= dt;
    if (this.fireTime > 0) this.fireTime -= dt;
    if (this.curGiddyTime <= 0) this.updateStep(dt);
    this.updtState();
    if ((this.runTime -= dt) <= 0) this.death();
  }

  private get isDead(): boolean {
    return this.roleState === monState.die;
  }

  private updateStep(dt: number): void {
    if (this.curGiddyLimitTime > 0) this.curGiddyLimitTime -= dt;
    if (this.curAtkTimeCount > 0) this.curAtkTimeCount -= dt;
    if (this.isChangeSpeedTime > 0) this.isChangeSpeedTime -= dt;
    if ((this.isCanAtkCount -= dt) <= 0) {
      this.isCanAtkCount = defines.canAtkFrame;
      this.isCanAtk();
    }
    if (!this.isPlayAtkIng && this.roleState !== monState.atk) this.moveToTarget();
  }

  private updtState(): void {
    if (this.roleState === monState.standby) this.clips.loop('idle');
    else if (this.roleState === monState.move) this.clips.loop('move');
    else if (this.roleState === monState.atk && !this.isPlayAtkIng) this.atk_normal();
  }

  // Target

  /** Looks for enemies. Called once a second, and when the target is gone. */
  private lookAround(): void {
    if (!this.isInitFinish || this.isDead || this.curGiddyTime > 0) return;
    // Only the zombies of the rival need a clear line of sight.
    const seen = this.foes.nearest(SIGHT_RANGE, this.circlePos, this.isType === sides.rival);
    if (seen !== null) {
      if (this.atkTarget === null) this.visuals.updateWarnTip();
      this.atkTarget = seen;
      this.fireTime = defines.monfireTime;
    } else if (this.fireTime <= 0) this.atkTarget = null;
  }

  private moveToTarget(): void {
    const { circlePos, followTargetPos: goal } = this;
    if (this.atkTarget !== null) {
      if (!livingFoe(this.foes, this.atkTarget)) {
        this.atkTarget = null;
        this.lookAround();
      }
      const at = livingFoe(this.foes, this.atkTarget)?.circlePos;
      if (at) {
        goal.x = at.x;
        goal.y = at.y;
      }
    }
    if (distance(circlePos, goal) <= ARRIVAL_DISTANCE) {
      this.stop();
      this.roleState = monState.standby;
      return;
    }
    const { x, y } = this.steer.steerTowards(goal.x - circlePos.x, goal.y - circlePos.y, this.bounds());
    this.curSpeedDir.x = x * SPEED;
    this.curSpeedDir.y = y * SPEED;
    this.roleState = monState.move;
    if (x && this.isChangeSpeedTime <= 0) {
      this.isChangeSpeedTime = TURN_INTERVAL;
      this.faceTo(x < 0 ? dir.left : dir.right);
    }
  }

  /** Chooses a random point for the zombie to walk to until it sees an enemy. */
  private stroll(): void {
    const { x, y } = this.gd.mgr_game.getRanPosInPlayer(this.node, STROLL_RANGE);
    this.followTargetPos.x = x;
    this.followTargetPos.y = y;
  }

  private bounds(): Area {
    const { maplimitPos, limitPos } = this.gd.mgr_game;
    return this.curMapType === mapType.outMap ? maplimitPos : limitPos;
  }

  private walk(framesAt60: number): void {
    const { x, y } = this.curSpeedDir;
    if (x || y) this.steer.walk(x * framesAt60, y * framesAt60, this.bounds());
    this.resetCirclePos();
  }

  private stop(): void {
    this.curSpeedDir.x = this.curSpeedDir.y = 0;
  }

  private faceTo(direction: Dir | 0): void {
    if (!direction || direction === this.spDir) return;
    this.spDir = direction;
    this.sp_body.node.scaleX = -this.sp_body.node.scaleX;
    this.visuals.placeBarAndAlarm();
  }

  private resetCirclePos(): void {
    const { node, circlePos, bodyPos } = this;
    circlePos.x = bodyPos.x = node.x;
    circlePos.y = node.y + this.circleOffY;
    bodyPos.y = node.y + this.circle.offsetY / 2;
  }

  onCollisionEnter(other: Collider): void {
    this.steer.toInResponseList(other);
  }
  onCollisionExit(other: Collider): void {
    this.steer.outInResponseList(other);
  }

  // Biting

  /** Starts a bite if the target is close enough. */
  private isCanAtk(): void {
    if (this.isPlayAtkIng || this.curAtkTimeCount > 0) return;
    const at = livingFoe(this.foes, this.atkTarget)?.circlePos;
    if (!at || distance(this.circlePos, at) > BITE_START_DISTANCE) return;
    this.stop();
    this.faceTo(this.gd.mgr_game.getDirForCurPos(this.circlePos, at));
    this.roleState = monState.atk;
  }

  private atk_normal(): void {
    const id = this.atkTarget;
    this.isPlayAtkIng = true;
    this.curAtkTimeCount = BITE_INTERVAL;
    this.clips.once('atk', {
      hitAt: HIT_AT,
      hit: () => {
        const at = livingFoe(this.foes, id)?.circlePos;
        const reach = BITE_REACH * (1 + 0.2 * env.random());
        if (!at || distance(this.circlePos, at) > reach) return;
        this.strike(id!, { audioType: audioType.dunqi, isNoMiss: false });
      },
      done: () => this.endAtk(),
    });
  }

  private endAtk(): void {
    this.isPlayAtkIng = false;
    this.stop();
    if (!this.isDead) this.roleState = monState.standby;
  }

  private strike(id: string, how: Pick<HurtInfo, 'audioType' | 'isNoMiss'>): void {
    this.emit(`onGameAtk${id}`, {
      fromID: this.id,
      from: hurtFromId.monster,
      atkNum: this.atk,
      hurtType: hurtType.normal,
      level: 1,
      isCrit: false,
      isBlind: this.curBlindTime > 0,
      ...how,
    });
  }

  // Damage taken

  private injured(hurt: Readonly<HurtInfo>): void {
    const { gd, hp } = this;

    if (this.isDead || !hurt.from) return;
    const { atkNum, blindTime = 0, giddyTime = 0, suckBloodRatio = 0 } = hurt;
    if (blindTime > 0) this.curBlindTime = blindTime;
    const kills = hurt.hurtType === hurtType.secKill;
    const defence = hurt.hurtType === hurtType.trueHurt ? 0 : this.def;
    const damage = kills ? hp : gd.gameTool.getFinalDamage(atkNum, defence);
    this.hp -= damage;
    if (this.hp > 0 && giddyTime > 0 && this.curGiddyTime <= 0 && this.curGiddyLimitTime <= 0) {
      this.curGiddyLimitTime = defines.giddyLimitTime1;
      this.curGiddyTime = giddyTime;
      this.updateGiddy();
    }
    // Life steal heals the attacker.
    if (suckBloodRatio > 0 && !kills) gd.getSuckBloodRatioByMon(damage * suckBloodRatio, hurt.fromID);
    if (hurt.audioType) gd.mgr_game.playAudio(hurt.audioType);
    const type = hurt.hurtType === hurtType.thorns ? numTipType.thorns : numTipType.damage;
    this.showNumber(kills ? 0 : -damage, type, hurt.isCrit, kills);
    this.visuals.updateHp(this.hp / this.maxHp);
    this.visuals.setInjuredRed();
    if (this.hp <= 0) this.death();
  }

  private onUpdateMonHp({ targeId, treatNum }: HealInfo): void {
    if (targeId !== this.id || this.isDead) return;
    this.hp = Math.min(this.hp + treatNum, this.maxHp);
    this.visuals.updateHp(this.hp / this.maxHp);
    this.showNumber(treatNum, numTipType.monAddHp);
  }

  private showNumber(num: number, type: NumTipType, isCrit = false, isInstantKill = false): void {
    const pos = this.node.toWorld(60 * env.random() - 30, this.sp_body.node.height / 2);
    this.emit('onShowDamage', {
      pos,
      num,
      type,
      isCrit,
      isDodge: false,
      isSecSkill: isInstantKill,
      mapType: this.curMapType,
    });
  }

  /** Called when a stun begins or ends. Cancels a bite that hasn't hit yet. */
  private updateGiddy(): void {
    const isStunned = this.curGiddyTime > 0;
    this.visuals.showGiddy(isStunned);
    if (isStunned) {
      this.stop();
      this.clips.cancelHit();
    } else this.endAtk();
    this.updateFigurePaused();
  }

  /** Pauses the figure while the game is paused or the zombie is stunned. */
  private updateFigurePaused(): void {
    this.sp_body.paused = this.gd.mgr_game.isPause || this.curGiddyTime > 0;
  }

  // Death

  /** Called when the zombie's time is up or it has been killed. It explodes and hits all enemies nearby. */
  death(): void {
    if (this.isDead) return;
    const { mgr_game } = this.gd;
    this.leave();
    if (this.isType === sides.playerInDuel) mgr_game.callMonNum--;
    else if (this.isType === sides.rival) mgr_game.pvpEnemycallMonNum--;
    this.curGiddyTime = 0;
    this.visuals.showGiddy(false);
    this.updateFigurePaused();
    const { inMapType } = mgr_game;
    const burst = (): void => {
      const victims = this.foes.within(BURST_RADIUS, this.circlePos, inMapType);
      for (const id of victims) this.strike(id, { audioType: '', isNoMiss: true });
    };
    this.clips.once('die', { hitAt: HIT_AT, hit: burst, done: () => this.toPool() });
  }

  /** Removes the zombie without an explosion. */
  clearMySelf(): void {
    if (this.isDead) return;
    this.leave();
    this.emit('onGameFriendsDie', this.id);
    this.toPool();
  }

  private leave(): void {
    const { allloadMon, allloadFriend, allloadCallMon } = this.gd.mgr_game;
    this.roleState = monState.die;
    this.stop();
    this.circle.enabled = false;
    [allloadCallMon, allloadFriend, allloadMon][this.isType].delete(this.id);
  }

  private toPool(): void {
    const { gd, node } = this;
    this.id = '';
    this.isInitFinish = false;
    this.clips.cancelCallbacks();
    this.visuals.reset();
    detachEffects(node);
    gd.mgr_event.targetOff(this);
    gd.mgr_pool.delCallZombieToPool(node);
  }
}
