import { toggleCard, upgradeCard } from '../../../src/center/actions/cards';
import { unequipChips } from '../../../src/center/actions/gear';
import { clearLoadout } from '../../../src/center/actions/props';
import { PROP_KEYS } from '../../../src/center/gameTool/propCrates';
import { computeHeroStats, statSourcesOf, type StatSources } from '../../../src/center/heroBuild';
import { MAX_CARRIED_CARDS } from '../../../src/center/hub/cards';
import { MERGE_COUNT } from '../../../src/center/hub/gear';
import { LOADOUT_SIZE } from '../../../src/center/hub/props';
import { defines, enums } from '../../../src/configs';
import { propRank } from '../../../src/views/gear/props/pre_propInfoBtn';
import type { TestGame } from '../../../headless/harness';
import { arrangeCrystals } from './crystalBoards';
import type { Diary } from './diary';
import { isSkipped, type Feature, type PlayVariant } from './variants';

const { equipType, topValueType: item } = enums;

const CHIP_SLOTS = [1, 2] as const;
/** Added to a card's value for each step of its quality, as a fraction of the hero's strength. */
const RARITY_BONUS = 0.01;

/**
 * Equips and improves all sources of bonuses other than gear: chips, props, crystals, and the cards found in the lab.
 * Using their screens would take dozens of taps, and the screens have their own tests, so this class calls the methods
 * behind them directly.
 */
export class ChipsAndCardsRoutine {
  constructor(
    private readonly game: TestGame,
    private readonly diary: Diary,
    private readonly variant: PlayVariant,
  ) {}

  private skips(feature: Feature): boolean {
    return isSkipped(this.game, this.variant, feature);
  }

  improveAll(party: readonly number[]): void {
    const { gd } = this.game;
    const { curDay } = gd.mgr_game;
    const everybody = [0, ...party];
    // Unequip the items of skipped features, because the snapshot may come from a player who used every feature.
    if (this.skips('chips')) for (const uid of everybody) unequipChips(gd, uid);
    else if (curDay >= defines.endLessModeUnLockDay) this.equipChips(everybody);
    if (this.skips('props')) clearLoadout(gd);
    else if (curDay >= defines.propUnLockDay) this.equipProps();
    if (gd.labLevel() && !this.skips('lab')) this.research();
    if (this.skips('cards')) for (const card of [...gd.netData.zombCardUseList]) toggleCard(gd, card);
    else this.equipCards();
    if (this.skips('crystals'))
      for (const uid of everybody) gd.clearEquipCrystal(gd.heroOf(uid).curSelectCrystalBag, uid);
    else this.equipCrystals(everybody);
  }

  /** Merges chips, then equips the player's hero first and the companions after him. */
  private equipChips(uids: readonly number[]): void {
    const { gd } = this.game;
    const isChips = true;
    // Count the unworn chips, as the game does when the chip screen opens.
    gd.gameTool.updateEquipSlugTypeNum();
    const merges = gd.composeAll(isChips).merges + this.mergeChipsByHand();
    if (merges) this.diary.logRoutineAction('chip merge', merges);
    for (const uid of uids) {
      for (const slot of CHIP_SLOTS) {
        const { chips } = statSourcesOf(gd, uid);
        const strengthWith = (type: number): number =>
          this.strength(uid, { chips: chips.map((other, i) => (i === slot - 1 ? type : other)) });
        // Only one chip of each type needs to be compared.
        const free = new Map(
          gd.gameTool.getUnwornPieces(equipType.slug).map(({ key }) => [gd.netData.slugsBag[key].type, key]),
        );
        const familyOf = (type: number): number => gd.mgr_table.getT_slugInfoConfig()[type].eMode;
        const other = familyOf(chips[2 - slot]);
        const fitting = [...free.keys()].filter((type) => familyOf(type) !== other);
        const [best] = fitting.sort((a, b) => strengthWith(b) - strengthWith(a));
        if (!best || strengthWith(best) <= strengthWith(chips[slot - 1])) continue;
        gd.useSlug(free.get(best)!, slot, uid);
        this.diary.logRoutineAction('chip');
      }
    }
  }

  /** Merges chips of purple or better quality, which the merge button skips. */
  private mergeChipsByHand(): number {
    const { gd } = this.game;
    const { gameTool, netData } = gd;
    let merges = 0;
    for (let type = gameTool.getMergeable(equipType.slug)[0]; type; type = gameTool.getMergeable(equipType.slug)[0]) {
      const alike = gameTool.getUnwornPieces(equipType.slug).filter(({ key }) => netData.slugsBag[key].type === type);
      if (
        !gd.composePieces(
          equipType.slug,
          alike.slice(0, MERGE_COUNT).map(({ key }) => key),
        )
      )
        break;
      gameTool.updateEquipSlugTypeNum();
      merges++;
    }
    return merges;
  }

  private equipProps(): void {
    const { gd } = this.game;
    const { gameTool, netData, mgr_table } = gd;
    for (const crate of [1, 2] as const) {
      const keys = gameTool.getPropKeys(crate);
      if (!keys) continue;
      gd.costTopValue(keys, PROP_KEYS[crate]);
      gameTool.drawProps(crate, keys);
      this.diary.logRoutineAction('prop crate', keys);
    }
    const quality = (prop: number): number => mgr_table.getT_propInfoConfig()[prop].quality;
    const owned = Object.values(netData.propBag).map(({ id }) => id);
    const best = owned
      .sort((a, b) => quality(b) - quality(a) || propRank(gd, b) - propRank(gd, a))
      .slice(0, LOADOUT_SIZE);
    if (!best.length) return;
    netData.propList[netData.curPropListId] = best;
    for (const prop of best) {
      while (gameTool.isCanUpStar(prop)) {
        const record = netData.propBag[prop];
        record.debris -= defines.propUpStarCost[record.star - 1];
        record.star++;
        this.diary.logRoutineAction('prop star');
      }
    }
    const plan = gameTool.planLevels(best.flatMap((prop) => gameTool.levelInfoOf(equipType.prop, prop) ?? []));
    gd.levelUpGear(plan);
    const levels = plan.gains.reduce((sum, gain) => sum + gain.levels, 0);
    if (levels) this.diary.logRoutineAction('prop level', levels);
    gameTool.initAllSelfPropInfo();
  }

  /** Equips the cards that make the hero strongest, and levels up only those. */
  private equipCards(): void {
    const { gd } = this.game;
    const { netData } = gd;
    const owned = Object.keys(netData.zombCardBag).map(Number);
    const values = new Map(owned.map((card) => [card, this.cardValue(card)]));
    owned.sort((a, b) => values.get(b)! - values.get(a)!);
    const best = owned.slice(0, MAX_CARRIED_CARDS);
    for (const card of best) while (upgradeCard(gd, card).ok) this.diary.logRoutineAction('card level');
    for (const card of netData.zombCardUseList.filter((card) => !best.includes(card))) toggleCard(gd, card);
    for (const card of best.filter((card) => !netData.zombCardUseList.includes(card))) {
      toggleCard(gd, card);
      this.diary.logRoutineAction('card');
    }
  }

  /**
   * Returns the factor by which this card alone increases the hero's strength, plus a bonus for rare cards, whose real
   * effect is greater than the calculated one.
   */
  private cardValue(card: number): number {
    const { netData, gameTool, mgr_table } = this.game.gd;
    const [, ...others] = statSourcesOf(this.game.gd, 0).teamBonuses;
    const strengthWith = (cards: Parameters<typeof gameTool.sumCards>[0]): number =>
      this.strength(0, { teamBonuses: [gameTool.sumCards(cards), ...others] });
    const gain = strengthWith([[card, netData.zombCardBag[card].level]]) / strengthWith([]);
    return gain + RARITY_BONUS * mgr_table.getT_cardConfig()[card].quality;
  }

  /**
   * Returns a hero's attack multiplied by his health, including critical hits and defence. `change` replaces some of
   * the sources of his stats.
   */
  private strength(uid: number, change: Partial<StatSources>): number {
    const { gd } = this.game;
    const { stats } = computeHeroStats(gd, { ...statSourcesOf(gd, uid), ...change });
    const attack =
      (this.variant.meleeOnly ? stats.atk1 : stats.atk2) * (1 + (stats.crit / 100) * (stats.critDamage - 1));
    return attack * stats.hp * (1 + stats.def / defines.halvingDefence);
  }

  /**
   * Researches until there is no serum left or the daily limit is reached. First adds the serum that was restored while
   * the game was closed.
   */
  private research(): void {
    const { gd } = this.game;
    gd.recoverInstitutePower();
    if (!gd.hasSerum() || gd.isResearchLimitReached()) return;
    gd.countResearchForTasks();
    while (gd.hasSerum() && !gd.isResearchLimitReached()) {
      gd.research();
      this.diary.logRoutineAction('research');
    }
    gd.gameTool.initAllGetCardInfo();
  }

  /**
   * Draws all available crystals. Then rearranges all boards if there were any new crystals, or if a board is empty.
   */
  private equipCrystals(uids: readonly number[]): void {
    const { gd } = this.game;
    const tickets = gd.netData.crystalGacha.gachaPoint;
    const isFilled = uids.every(
      (uid) => gd.crystalBoardOf(gd.heroOf(uid).curSelectCrystalBag, uid)!.equipCrystal.length,
    );
    if (tickets > 0) {
      gd.costTopValue(tickets, item.crystalGachaPoint);
      gd.drawCrystals(tickets);
      this.diary.logRoutineAction('crystal', tickets);
    }
    if (tickets > 0 || !isFilled) arrangeCrystals(gd, uids, this.diary);
  }
}
