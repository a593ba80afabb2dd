import type { SkillEntry } from '../../libs/payloads';
import { simpleCopyObj } from '../../libs/tool/values';
import { GEAR_FIELDS } from '../hub/gear';
import type { CrystalBoard } from '../record';
import type { BonusTotals } from './bonuses';
import { GEAR_KINDS } from './gearPieces';
import { suitTiersOf } from './gearRules';
import { toolMixin } from './mixin';

/** Type and level of an equipped piece. [0, 0] is an empty slot. */
export type Piece = [type: number, level: number];

/** A hero of an uploaded line-up. */
export interface LineupFighter {
  /** Id in the hero table. 1 is the player's own hero. */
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
  /** Ids of the equipped chips, or 0 for an empty slot. */
  slug1: number;
  slug2: number;
  curUseSkin: number;
  /** Attack bonus in percent from the skins that the player owns for this hero. */
  curSkinAdd: number;
  crystalBag: CrystalBoard;
  crystalBag2: CrystalBoard;
  crystalBag3: CrystalBoard;
  curSelectCrystalBag: number;
}

/** An uploaded team, with the player's collections at the time of the upload. */
export interface PvpLineup {
  survivalDay: number;
  /**
   * The player's title, which adds stats. Undefined in older line-ups, which use the title from the ranking instead.
   */
  title?: number;
  petList: number[];
  /** The hero's id for each of the six places, or -1 for an empty place. */
  pvpList: number[];
  /** The heroes, in the order of their places. */
  pvpPlayerInfoList: LineupFighter[];
  zombCardUseList: [card: number, level: number][];
  /** Bonuses for owning cards: melee attack, ranged attack, defence, health. */
  zombCardGetInfo: number[];
  propUseList: [prop: number, level: number, star: number][];
  /** Number of successful refinings for each stat. */
  refineInfo: number[];
  /** Refined skills, each with the sum of its values. */
  refineSkillInfo: [skill: number, sum: number][];
}

/** The player's opponent in a duel. */
export interface PvpRival {
  /** The rival's user id. 0 for a dummy team. */
  userId: number;
  nickname: string;
  headpic: number;
  avatarFrame: number;
  roleTitle: number;
  rank: number;
  data: PvpLineup;
}

/** In duels, both sides use the collections from their uploaded line-ups, not the current ones. */
export const lineups = toolMixin({
  /** Calculates the bonuses from the rival's collections, if a rival is selected. */
  initPvPAll(): void {
    if (!this.pvpRivalInfo) return;
    const { cards, props, refining } = this.sumLineup(this.pvpRivalInfo.data);
    this.allPvPCardEquipInfo = cards;
    this.allPvPPropEquipInfo = props;
    this.allPvPRefineInfo = refining;
  },
  /** Calculates the bonuses from the player's collections, as uploaded to the ladder. */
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

  /** Gives the rival a dummy team. Used for empty places on the ladder. */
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
