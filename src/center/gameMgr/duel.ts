import { enums } from '../../configs';
import { gameMixin } from './mixin';
import type { FieldHero, LoadedUnit } from './state';

const { audioType, hurtFromId, weaponType } = enums;

/** A hero in a duel. Summoned units aren't counted as fighters. */
export interface FieldDuelist extends FieldHero {
  /** He leads his team. Only heroes have this field. */
  readonly isPlayer: boolean;
  readonly curRoleDt: { readonly hp: number };
  readonly lrWeaponInfo: { readonly id: number };
}

const OWN = 0;
const RIVAL = 1;
/** Ids of both teams' health bars. */
const HEALTH_BAR_IDS = [1000, 1001];
/** The rival's side in events that heal. */
const RIVAL_HEAL_SIDE = 2;
/** When a team has lost this share of its health, everybody switches to melee. */
const MELEE_HEALTH_RATIO = 0.5;

/** Rules of a duel: both teams shoot first and then fight hand to hand, until one of them is down. */
export const duel = gameMixin({
  /** Resets everything before the teams are placed. */
  beginDuel(): void {
    this.pvpIsInit = this.pvpIsChangeWeapon = false;
    this.AllMaxHp = this.pvpAllMaxHp = 0;
    this.pvpWeapon_atkType = weaponType.ranged;
    this.pvpRoleList = [0, 0];
    this.pvpDamageDealt.clear();
    this.pvpGamePlayerUId = this.pvpEnemyPlayerUId = '';
    this.callMonNum = this.callMonNumGame = this.pvpEnemycallMonNum = 0;
    this.gamePlayerCurAtkNum = this.gamePvpEnemyCurAtkNum = 0;
    this.curSkill = 0;
    this.resetUseBandage();
    this.resetPvPUseBandage();
    this.resetPvPBandageSkillList();
    this.resetPvPRoleUseSkillDt();
  },

  /** The loading screen is gone: the fight begins. */
  startDuelFight(): void {
    this.isPassTime = this.pvpIsInit = true;
    this.switchToMeleeIfUnarmed();
  },

  duelists(side: number): FieldDuelist[] {
    const team: ReadonlyMap<string, LoadedUnit> = side === OWN ? this.allloadFriend : this.allloadMon;
    return [...team.values()].map(({ ts }) => ts as FieldDuelist).filter(({ isPlayer }) => isPlayer !== undefined);
  },

  /** The hero who has dealt the most damage for a side, and his share of it. */
  mvpOf(side: number): { name: string; share: number } | null {
    const team = [...this.pvpDamageDealt.values()].filter((one) => one.side === side);
    const all = team.reduce((sum, { damage }) => sum + damage, 0);
    if (!all) return null;
    const { name, damage } = team.reduce((best, one) => (one.damage > best.damage ? one : best));
    return { name, share: damage / all };
  },

  healthOf(side: number): number {
    return this.duelists(side).reduce((sum, { curRoleDt }) => sum + curRoleDt.hp, 0);
  },

  /** A team's health has changed. */
  pvpIsCanChangeWeapon(side = OWN): void {
    if (!this.pvpIsInit) return;
    const maxHp = side === OWN ? this.AllMaxHp : this.pvpAllMaxHp;
    const curHp = this.healthOf(side);
    this.emit('onUpdateBossHp', { curId: String(HEALTH_BAR_IDS[side]), curType: HEALTH_BAR_IDS[side], curHp, maxHp });
    if ((maxHp - curHp) / maxHp >= MELEE_HEALTH_RATIO) this.switchToMelee();
  },

  /** When nobody has a gun, melee begins at once. */
  switchToMeleeIfUnarmed(): void {
    const all = [OWN, RIVAL].flatMap((side) => this.duelists(side));
    if (!all.some(({ lrWeaponInfo }) => lrWeaponInfo.id)) this.switchToMelee();
  },

  /** Once in a duel. */
  switchToMelee(): void {
    if (this.pvpIsChangeWeapon) return;
    this.pvpIsChangeWeapon = true;
    this.gd.setPvPWeaponType();
    this.pvpUseBandageSkill();
  },

  /** The rival's pet uses up all its healing. */
  pvpUseBandageSkill(): void {
    const { id, num } = this.bandageSkillListPvP;
    if (!id || this.isPause) return;
    const treatNum = this.gd.mgr_table.getT_petSkillConfig()[id].p2 ?? 0;
    this.resetPvPBandageSkillList();
    for (let i = 0; i < num; i++) {
      this.emit('onUpdateRoleHp', { targeId: RIVAL_HEAL_SIDE, type: hurtFromId.bandage, treatNum });
      this.playAudio(audioType.eatFood);
    }
  },

  /**
   * A hero of that side has died. Returns whether he was its last one, which decides the duel; later deaths don't
   * count.
   */
  isDeathRole(side: number): boolean {
    if (!this.pvpIsInit) return false;
    if (--this.pvpRoleList[side] > 0) {
      this.switchToMeleeIfUnarmed();
      return false;
    }
    this.pvpIsInit = false;
    this.emit('onShowJiaoHuUi', false);
    return true;
  },
  /** Time is up: the team with the larger share of its health left wins; in a tie the challenged one. */
  judgeDuel(): void {
    if (!this.pvpIsInit) return;
    this.pvpIsInit = false;
    this.emit('onShowJiaoHuUi', false);
    const [own, rival] = [this.AllMaxHp, this.pvpAllMaxHp].map((maxHp, side) => this.healthOf(side) / maxHp);
    this.endDuel(own > rival ? RIVAL : OWN);
  },
  /** Called after the death animation of the losing side's last hero, or when time is up. */
  endDuel(loser: number): void {
    if (loser === OWN) this.loseRun();
    else this.finishRun();
  },
});
