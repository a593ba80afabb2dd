import type { SkillEntry } from '../../libs/payloads';
import { simpleCopyObj } from '../../libs/tool/values';
import { GEAR_FIELDS } from '../hub/gear';
import type { CrystalPlan } from '../record';
import type { BonusTotals } from './bonuses';
import { GEAR_KINDS } from './gearPieces';
import { tiersOf } from './gearRules';
import { toolMixin } from './mixin';

/** Row and level; [0, 0] is an empty place. */
export type Piece = [type: number, level: number];

/** A hero as he is sent to others. */
export interface PvpPlayerInfo {
  /** Row of the hero table; 1 is the player's own. */
  id: number;
  level: number;
  weapon_melee: Piece;
  weapon_lr: Piece;
  armor: Piece;
  belt: Piece;
  helmet: Piece;
  ornaments: Piece;
  breakNum: number;
  curStar: number;
  curQuality: number;
  /** Rows of the chip table. */
  slug1: number;
  slug2: number;
  curUseSkin: number;
  /** Percent of attack that his changes of clothes are worth. */
  curSkinAdd: number;
  crystalBag: CrystalPlan;
  crystalBag2: CrystalPlan;
  crystalBag3: CrystalPlan;
  curSelectCrystalBag: number;
}

/** A team as it stood when it was sent, with all that its side has collected. */
export interface PvpLineup {
  survivalDay: number;
  /** Adds to his strength. Older line-ups lack it: there it is the one that the board shows. */
  title?: number;
  petList: number[];
  /** Six places: a hero, or -1. */
  pvpList: number[];
  /** Heroes in the order of their places. */
  pvpPlayerInfoList: PvpPlayerInfo[];
  zombCardUseList: [card: number, level: number][];
  zombCardGetInfo: number[];
  propUseList: [prop: number, level: number, star: number][];
  /** Successes, line by line. */
  refineInfo: number[];
  refineSkillInfo: [skill: number, sum: number][];
}

/** Whom the player fights. */
export interface PvpRival {
  /** 0: nobody real. */
  userId: number;
  nickname: string;
  headpic: number;
  avatarFrame: number;
  roleTitle: number;
  rank: number;
  data: PvpLineup;
}

/** Both sides of a duel fight with what their line-ups have collected, not with what their players own by now. */
export const lineups = toolMixin({
  /** The rival has been chosen. */
  initPvPAll(): void {
    if (!this.pvpRivalInfo) return;
    const { cards, props, refining } = this.sumLineup(this.pvpRivalInfo.data);
    this.allPvPCardEquipInfo = cards;
    this.allPvPPropEquipInfo = props;
    this.allPvPRefineInfo = refining;
  },
  /** The player's own line-up has come back from the ladder. */
  initPvPOwnAll(): void {
    if (!this.pvpOwnInfo) return;
    const { cards, props, refining } = this.sumLineup(this.pvpOwnInfo);
    this.allPvPOwnCardEquipInfo = cards;
    this.allPvPOwnPropEquipInfo = props;
    this.allPvPOwnRefineInfo = refining;
  },
  sumLineup({
    zombCardUseList,
    propUseList,
    refineInfo,
    refineSkillInfo,
  }: PvpLineup): Record<'cards' | 'props' | 'refining', BonusTotals> {
    return {
      cards: this.sumCards(zombCardUseList),
      props: this.sumProps(propUseList),
      refining: this.sumRefining(
        refineInfo.map((successes, i) => [i + 1, successes]),
        refineSkillInfo,
      ),
    };
  },

  getPvPSuitSkillByRole(hero: PvpPlayerInfo): SkillEntry[] {
    return this.getSuitSkills(tiersOf(GEAR_KINDS.map((kind) => this.getGearRow(kind, hero[GEAR_FIELDS[kind]][0])!)));
  },

  /** Places of the ladders that nobody holds have a rival, too. */
  pvpPushCopyRoleDt(): void {
    this.fightDummy(this.pvpCopyRole);
  },
  newPlayerPvpPushCopyRoleDt(): void {
    this.fightDummy(this.newPvpCopyRole);
  },
  fightDummy(lineup: PvpLineup | null): void {
    if (!this.pvpRivalInfo || !lineup) return;
    const profile = { avatarFrame: 1, headpic: 1, roleTitle: 1, nickname: '假人' };
    Object.assign(this.pvpRivalInfo, { ...profile, data: simpleCopyObj(lineup) });
  },
});
