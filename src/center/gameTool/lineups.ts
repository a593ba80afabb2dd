import type { SkillEntry } from '../../libs/payloads';
import { simpleCopyObj } from '../../libs/tool/values';
import { GEAR_FIELDS } from '../hub/gear';
import type { CrystalBoard } from '../record';
import type { BonusTotals } from './bonuses';
import { GEAR_KINDS } from './gearPieces';
import { suitTiersOf } from './gearRules';
import { toolMixin } from './mixin';

/** Type and level of a worn piece; [0, 0] is an empty slot. */
export type Piece = [type: number, level: number];

/** A hero of an uploaded line-up. */
export interface LineupFighter {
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
  /** Percent of attack that his player's skins for him add. */
  curSkinAdd: number;
  crystalBag: CrystalBoard;
  crystalBag2: CrystalBoard;
  crystalBag3: CrystalBoard;
  curSelectCrystalBag: number;
}

/** An uploaded team, with the collections of its player at that time. */
export interface PvpLineup {
  survivalDay: number;
  /** The player's title, which adds stats. Older line-ups lack it: for them the title of the ranking counts. */
  title?: number;
  petList: number[];
  /** Six places: a hero, or -1. */
  pvpList: number[];
  /** Heroes in the order of their places. */
  pvpPlayerInfoList: LineupFighter[];
  zombCardUseList: [card: number, level: number][];
  /** What the owned cards add: melee and ranged attack, defence, health. */
  zombCardGetInfo: number[];
  propUseList: [prop: number, level: number, star: number][];
  /** Successes of refining, one number for each stat. */
  refineInfo: number[];
  /** Refined skills, each with its values added up. */
  refineSkillInfo: [skill: number, sum: number][];
}

/** The player's opponent in a duel. */
export interface PvpRival {
  /** 0: a dummy. */
  userId: number;
  nickname: string;
  headpic: number;
  avatarFrame: number;
  roleTitle: number;
  rank: number;
  data: PvpLineup;
}

/** In duels both sides use the collections of their uploaded line-ups, not what their players own by now. */
export const lineups = toolMixin({
  /** Sums up the rival's collections, if one has been chosen. */
  initPvPAll(): void {
    if (!this.pvpRivalInfo) return;
    const { cards, props, refining } = this.sumLineup(this.pvpRivalInfo.data);
    this.allPvPCardEquipInfo = cards;
    this.allPvPPropEquipInfo = props;
    this.allPvPRefineInfo = refining;
  },
  /** The same for the player's own line-up, as the ladder has returned it. */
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

  getPvPSuitSkillByRole(hero: LineupFighter): SkillEntry[] {
    return this.getSuitSkills(
      suitTiersOf(GEAR_KINDS.map((kind) => this.getGearRow(kind, hero[GEAR_FIELDS[kind]][0])!)),
    );
  },

  /** Makes a dummy team the rival, for places on a ladder that nobody holds. */
  pvpPushCopyRoleDt(): void {
    this.setDummyRival(this.pvpCopyRole);
  },
  newPlayerPvpPushCopyRoleDt(): void {
    this.setDummyRival(this.newPvpCopyRole);
  },
  setDummyRival(lineup: PvpLineup | null): void {
    if (!this.pvpRivalInfo || !lineup) return;
    const profile = { avatarFrame: 1, headpic: 1, roleTitle: 1, nickname: '假人' };
    Object.assign(this.pvpRivalInfo, { ...profile, data: simpleCopyObj(lineup) });
  },
});
