import { enums } from '../../configs';
import { distance, type Node, type Point } from '../../engine';
import { heroPrefab } from './hero/heroPrefab';
import { CORPSE_TIME, HeroUnit } from './hero/heroUnit';
import { AI_ESCORT, HeroAi } from './hero/ai';
import { FIGHTER_RULES } from './hero/fighterRules';

/**
 * A companion in front of the hero fades to `OCCLUDING_OPACITY` if he is closer than `OCCLUDING_DISTANCE`. `FADE_SPEED`
 * is the change of opacity per second.
 */
const OCCLUDING_DISTANCE = 60;
const OCCLUDING_OPACITY = 140;
const FADE_SPEED = 900;

/** One of the player's other heroes, controlled by the AI. */
export class pre_friend extends HeroUnit {
  static readonly prefab = heroPrefab('pre_friend');

  private ai!: HeroAi;

  constructor(node: Node) {
    super(node, FIGHTER_RULES.companion);
  }

  /** `aiKind` is `AI_ESCORT` or `AI_HOLD_LINE`. */
  initInfo(unitId: string, uid: number, aiKind: number = AI_ESCORT): void {
    this.uId = unitId;
    this.id = uid;
    this.ai = new HeroAi(this, this.steer, aiKind);
    this.steer.reset();
    this.listen();
    this.on('onAllTimeCall', this.onAllTimeCall);
    this.on('onSendRanSafePosInPlayer', this.onSendRanSafePosInPlayer);
    this.on('onGroundBurns', (fire) => this.ai.fires.add(fire));
    this.initRoleInfo();
    this.sp_body.node.opacity = 0;
  }

  override onNewStats(): void {
    const { allRoleCurUpList } = this.gd.mgr_game;
    if (!allRoleCurUpList.includes(this.id)) allRoleCurUpList.push(this.id);
  }

  /**
   * Clears the target and the fires, which are still on the other side of the door. The companion fades in, because he
   * arrives at the same point as the hero.
   */
  override resetDt(): void {
    super.resetDt();
    this.ai.target = null;
    this.ai.fires.clear();
    this.sp_body.node.opacity = 0;
  }

  private onAllTimeCall(): void {
    if (this.isInitFinish && !this.isDead) this.ai.lookAround();
  }
  protected override updateAi(dt: number): void {
    this.ai.update(dt);
    this.fadeWhenInFront(dt);
  }

  private fadeWhenInFront(dt: number): void {
    const { node } = this;
    const figure = this.sp_body.node;
    const hero = this.gd.mgr_game.playerTs?.node;
    const isInFront = !!hero && node.y < hero.y && distance(node, hero) < OCCLUDING_DISTANCE;
    const change = (isInFront ? OCCLUDING_OPACITY : 255) - figure.opacity;
    const step = FADE_SPEED * dt;
    figure.opacity += Math.max(Math.min(change, step), -step);
  }

  /** Hides the health bar while the companion is unhurt. */
  override updateHp(): void {
    super.updateHp();
    this.pre_hp.node.active = !this.isUnhurt();
  }

  private onSendRanSafePosInPlayer({ fID, safePos }: { fID: string; safePos: Point }): void {
    if (fID !== this.uId) return;
    this.changeSpeed(0, 0);
    this.teleport(safePos);
  }

  /**
   * In modes that save health, a dead companion leaves the party, the mode's team and the camp's defence lines. After
   * he has been healed, he rejoins the party if there is still room.
   */
  override death(): void {
    const { gd, id, node } = this;
    gd.mgr_res.showTip(`${this.curRoleDt.name}已经阵亡!`);
    if (this.modeSavesHealth()) {
      gd.delLineFriends(id);
      gd.delFollowFriend(id);
      gd.delGameModeList(gd.mgr_game.gameModeType, id);
    }
    this.leave();
    this.fallAndFade();
    this.scheduleOnce(() => node.destroy(), CORPSE_TIME);
  }

  override clearMySelf(): void {
    this.leave();
    this.node.destroy();
  }

  /** Removes the companion from the field. His body can stay. */
  private leave(): void {
    const { gd, uId } = this;
    const { mgr_game } = gd;
    mgr_game.allRoleCurUpList = mgr_game.allRoleCurUpList.filter((uid) => uid !== this.id);
    mgr_game.delFriInAllloadFri(uId);
    this.isInitFinish = false;
    this.roleState = enums.roleState.die;
    this.circle.enabled = false;
    this.emit('onGameFriendsDie', uId);
    this.spineEffect.resetEffect();
    gd.mgr_event.targetOff(this);
  }
}
