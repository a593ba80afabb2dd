import { enums } from '../../configs';
import { gameMixin } from './mixin';
import type { FieldHero, LoadedUnit } from './state';

const { audioType, hurtFromId, weaponType } = enums;

/** A hero as the referee sees him. What heroes call fights along and counts for nothing. */
export interface FieldDuelist extends FieldHero {
  readonly isPlayer: boolean;
  readonly curRoleDt: { readonly hp: number };
  readonly lrWeaponInfo: { readonly id: number };
}

const OWN = 0;
const RIVAL = 1;
/** Bars of both teams. */
const HEALTH_BAR_IDS = [1000, 1001];
/** Side as heals name it. */
const RIVAL_HEAL_SIDE = 2;
/** A team that has lost this share of its health brings everybody to blades. */
const MELEE_HEALTH_RATIO = 0.5;

/** Watches both teams of a duel as wholes: shots first, then blades, until one of them is gone. */
export const duel = gameMixin({
  /** Nobody stands there yet. */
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

  /** The curtain is up. */
  fightDuel(): void {
    this.isPassTime = this.pvpIsInit = true;
    this.canSwitchToMelee();
  },

  duelists(side: number): FieldDuelist[] {
    const team: ReadonlyMap<string, LoadedUnit> = side === OWN ? this.allloadFriend : this.allloadMon;
    return [...team.values()].map(({ ts }) => ts as FieldDuelist).filter(({ isPlayer }) => isPlayer !== undefined);
  },

  /** Who has done most for a side, and which part of all that it has done. */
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

  /** Where nobody can shoot there is nothing to wait for. */
  canSwitchToMelee(): void {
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

  /** The rival's pet gives all that it has carried. */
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

  /** The first team without a hero has lost: returns whether this was its last one. Whoever falls after that counts no more. */
  isDeathRole(side: number): boolean {
    if (!this.pvpIsInit) return false;
    if (--this.pvpRoleList[side] > 0) {
      this.canSwitchToMelee();
      return false;
    }
    this.pvpIsInit = false;
    this.emit('onShowJiaoHuUi', false);
    return true;
  },
  /** Neither team can bring down the other: whoever has kept more of his health has won, and a challenger only then. */
  judgeDuel(): void {
    if (!this.pvpIsInit) return;
    this.pvpIsInit = false;
    this.emit('onShowJiaoHuUi', false);
    const [own, rival] = [this.AllMaxHp, this.pvpAllMaxHp].map((maxHp, side) => this.healthOf(side) / maxHp);
    this.endDuel(own > rival ? RIVAL : OWN);
  },
  /** The last one of that side has been seen to fall. */
  endDuel(loser: number): void {
    if (loser === OWN) this.loseMode();
    else this.endMode();
  },
});
