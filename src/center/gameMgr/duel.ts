import { enums } from '../../configs';
import { gameMixin } from './mixin';
import type { FieldHero, LoadedUnit } from './state';

const { audioType, hurtFromId, weaponType } = enums;

/** A hero in a duel. Summoned units have no `isPlayer` and aren't counted. */
export interface FieldDuelist extends FieldHero {
  /** Whether the hero leads the team. Only heroes have this field. */
  readonly isPlayer: boolean;
  readonly curRoleDt: { readonly hp: number };
  readonly lrWeaponInfo: { readonly id: number };
}

const OWN = 0;
const RIVAL = 1;
/** Ids of the health bars of both teams. */
const HEALTH_BAR_IDS = [1000, 1001];
/** Number of the rival's team in healing events. */
const RIVAL_HEAL_SIDE = 2;
/** When a team has lost this fraction of its health, all heroes switch to melee weapons. */
const MELEE_HEALTH_RATIO = 0.5;

/** Rules of a duel. Both teams first shoot, then fight hand to hand until one of them is defeated. */
export const duel = gameMixin({
  /** Resets the state of the previous duel. Called before the teams are placed. */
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

  /** Starts the fight. Called when the loading screen has closed. */
  startDuelFight(): void {
    this.isPassTime = this.pvpIsInit = true;
    this.switchToMeleeIfUnarmed();
  },

  /** Returns the product of all attack boosts so far. Each boost is twice as high as the previous one: 2, 4, 8 and so on. */
  duelAttackGrowth(): number {
    let growth = 1;
    for (let boost = this.pvpAtkBuffNum; boost > 1; boost /= 2) growth *= boost;
    return growth;
  },

  duelists(side: number): FieldDuelist[] {
    const team: ReadonlyMap<string, LoadedUnit> = side === OWN ? this.allloadFriend : this.allloadMon;
    return [...team.values()].map(({ ts }) => ts as FieldDuelist).filter(({ isPlayer }) => isPlayer !== undefined);
  },

  /** Returns the hero who has dealt the most damage on a side. `share` is his fraction of the side's total damage. */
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

  /** Called when a team's health has changed. If the team has lost enough, all heroes switch to melee weapons. */
  pvpIsCanChangeWeapon(side = OWN): void {
    if (!this.pvpIsInit) return;
    const maxHp = side === OWN ? this.AllMaxHp : this.pvpAllMaxHp;
    const curHp = this.healthOf(side);
    this.emit('onUpdateBossHp', { curId: String(HEALTH_BAR_IDS[side]), curType: HEALTH_BAR_IDS[side], curHp, maxHp });
    if ((maxHp - curHp) / maxHp >= MELEE_HEALTH_RATIO) this.switchToMelee();
  },

  /** Switches to melee weapons immediately if no hero has a gun. */
  switchToMeleeIfUnarmed(): void {
    const all = [OWN, RIVAL].flatMap((side) => this.duelists(side));
    if (!all.some(({ lrWeaponInfo }) => lrWeaponInfo.id)) this.switchToMelee();
  },

  /** Switches all heroes to melee weapons. Takes effect only once per duel. */
  switchToMelee(): void {
    if (this.pvpIsChangeWeapon) return;
    this.pvpIsChangeWeapon = true;
    this.gd.setPvPWeaponType();
    this.pvpUseBandageSkill();
  },

  /** Uses all remaining healing charges of the rival's pet at once. */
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
   * Counts the death of a hero. Returns true if it was the last hero on that side, which decides the duel. Deaths after
   * that don't count.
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
  /**
   * Decides the duel when time is up. The team that has kept the larger fraction of its health wins. In a tie, the
   * challenged team wins.
   */
  judgeDuel(): void {
    if (!this.pvpIsInit) return;
    this.pvpIsInit = false;
    this.emit('onShowJiaoHuUi', false);
    const [own, rival] = [this.AllMaxHp, this.pvpAllMaxHp].map((maxHp, side) => this.healthOf(side) / maxHp);
    this.endDuel(own > rival ? RIVAL : OWN);
  },
  /** Called after the death animation of the losing team's last hero, or when time is up. */
  endDuel(loser: number): void {
    if (loser === OWN) this.loseRun();
    else this.finishRun();
  },
});
