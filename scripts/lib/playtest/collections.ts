import { upgradeCard, toggleCard } from '../../../src/center/actions/cards';
import { unequipChips } from '../../../src/center/actions/gear';
import { clearLoadout } from '../../../src/center/actions/props';
import { PROP_KEYS } from '../../../src/center/gameTool/propCrates';
import { buildHero, heroBuildInput, type HeroBuildInput } from '../../../src/center/heroBuild';
import { MAX_CARRIED_CARDS } from '../../../src/center/hub/cards';
import { LOADOUT_SIZE } from '../../../src/center/hub/props';
import { defines, enums } from '../../../src/configs';
import { propRank } from '../../../src/views/gear/props/pre_propInfoBtn';
import { SIDES } from '../../../src/views/units/hero/side';
import type { Play } from '../../../tests/harness';
import { layCrystals } from './boards';
import type { Diary } from './diary';
import { isSkipped, type Feature, type PlayVariant } from './variants';

const { equipType, topValueType: item } = enums;

const CHIP_SLOTS = [1, 2] as const;
/** Part of his strength that a card is worth more with each step of rarity. */
const RARE = 0.01;

/**
 * Chips, props, cards and crystals: what everybody does with them sooner or later. It takes dozens of taps in lists
 * whose screens have tests of their own, so he does it by the hub's methods that those screens call.
 */
export class Collections {
  constructor(
    private readonly game: Play,
    private readonly diary: Diary,
    private readonly variant: PlayVariant,
  ) {}

  private leaves(chore: Feature): boolean {
    return isSkipped(this.game, this.variant, chore);
  }

  tend(party: readonly number[]): void {
    const { gd } = this.game;
    const { curDay } = gd.mgr_game;
    const everybody = [0, ...party];
    // Who leaves something alone from some morning on lays aside what he has of it.
    if (this.leaves('chips')) for (const uid of everybody) unequipChips(gd, uid);
    else if (curDay >= defines.endLessModeUnLockDay) this.chips(everybody);
    if (this.leaves('props')) clearLoadout(gd);
    else if (curDay >= defines.propUnLockDay) this.props();
    if (gd.labLevel() && !this.leaves('lab')) this.research();
    if (this.leaves('cards')) for (const card of [...gd.netData.zombCardUseList]) toggleCard(gd, card);
    else this.cards();
    if (this.leaves('crystals'))
      for (const uid of everybody) gd.clearEquipCrystal(gd.heroOf(uid).curSelectCrystalBag, uid);
    else this.crystals(everybody);
  }

  /** Three of a kind are merged; then the hero has the first choice, and his companions the next. */
  private chips(uids: readonly number[]): void {
    const { gd } = this.game;
    const { merges } = gd.composeAll(true);
    if (merges) this.diary.bought('chip merge', merges);
    for (const uid of uids) {
      for (const slot of CHIP_SLOTS) {
        const { chips } = heroBuildInput(gd, uid);
        const strengthWith = (type: number): number =>
          this.strength(uid, { chips: chips.map((other, i) => (i === slot - 1 ? type : other)) });
        // Of each sort he has many.
        const free = new Map(
          gd.gameTool.getFreePieces(equipType.slug).map(({ key }) => [gd.netData.slugsBag[key].type, key]),
        );
        const familyOf = (type: number): number => gd.mgr_table.getT_slugInfoConfig()[type].eMode;
        const other = familyOf(chips[2 - slot]);
        const fitting = [...free.keys()].filter((type) => familyOf(type) !== other);
        const [best] = fitting.sort((a, b) => strengthWith(b) - strengthWith(a));
        if (!best || strengthWith(best) <= strengthWith(chips[slot - 1])) continue;
        gd.useSlug(free.get(best)!, slot, uid);
        this.diary.bought('chip');
      }
    }
  }

  private props(): void {
    const { gd } = this.game;
    const { gameTool, netData, mgr_table } = gd;
    for (const crate of [1, 2] as const) {
      const keys = gameTool.getPropKeys(crate);
      if (!keys) continue;
      gd.costTopValue(keys, PROP_KEYS[crate]);
      gameTool.drawProps(crate, keys);
      this.diary.bought('prop crate', keys);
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
        this.diary.bought('prop star');
      }
    }
    const plan = gameTool.planLevels(best.flatMap((prop) => gameTool.levelInfoOf(equipType.prop, prop) ?? []));
    gd.levelUpGear(plan);
    const levels = plan.gains.reduce((sum, gain) => sum + gain.levels, 0);
    if (levels) this.diary.bought('prop level', levels);
    gameTool.initAllSelfPropInfo();
  }

  /** He carries what makes him stronger, and DNA goes into that first. */
  private cards(): void {
    const { gd } = this.game;
    const { gameTool, netData } = gd;
    const owned = Object.keys(netData.zombCardBag).map(Number);
    const worth = new Map(owned.map((card) => [card, this.worthOf(card)]));
    owned.sort((a, b) => worth.get(b)! - worth.get(a)!);
    const best = owned.slice(0, MAX_CARRIED_CARDS);
    for (const card of best) while (upgradeCard(gd, card).ok) this.diary.bought('card level');
    for (const card of netData.zombCardUseList.filter((card) => !best.includes(card))) gd.delCardUseList(card);
    for (const card of best.filter((card) => !netData.zombCardUseList.includes(card))) {
      gd.addCardUseList(card);
      this.diary.bought('card');
    }
    gameTool.initAllSelfCardInfo();
  }

  /** What the hero would gain by this card alone. Rare ones can do more than their numbers say. */
  private worthOf(card: number): number {
    const { netData, gameTool, mgr_table } = this.game.gd;
    const [, ...others] = heroBuildInput(this.game.gd, 0).collections;
    const strengthWith = (cards: Parameters<typeof gameTool.sumCards>[0]): number =>
      this.strength(0, { collections: [gameTool.sumCards(cards), ...others] });
    const gain = strengthWith([[card, netData.zombCardBag[card].level]]) / strengthWith([]);
    return gain + RARE * mgr_table.getT_cardConfig()[card].quality;
  }

  /** Attack and staying power of a hero, if something about him were different. */
  private strength(uid: number, change: Partial<HeroBuildInput>): number {
    const { gd } = this.game;
    const { role } = buildHero(gd, { ...heroBuildInput(gd, uid), ...change }, SIDES.hero.attackBonusIndex);
    const attack = (this.variant.meleeOnly ? role.atk1 : role.atk2) * (1 + (role.crit / 100) * (role.critDamage - 1));
    return attack * role.hp * (1 + role.def / defines.halvingDefence);
  }

  /** As long as there is serum; the machine does that by itself while he is away. */
  private research(): void {
    const { gd } = this.game;
    gd.recoverInstitutePower();
    if (!gd.hasSerum() || gd.isResearchDone()) return;
    gd.countResearch();
    while (gd.hasSerum() && !gd.isResearchDone()) {
      gd.research();
      this.diary.bought('research');
    }
    gd.gameTool.initAllGetCardInfo();
  }

  /** He draws what he can, and lays all boards anew. */
  private crystals(uids: readonly number[]): void {
    const { gd } = this.game;
    const tickets = gd.netData.crystalGacha.gachaPoint;
    const isLaid = uids.every((uid) => gd.crystalPlanOf(gd.heroOf(uid).curSelectCrystalBag, uid)!.equipCrystal.length);
    if (tickets > 0) {
      gd.costTopValue(tickets, item.crystalGachaPoint);
      gd.drawCrystals(tickets);
      this.diary.bought('crystal', tickets);
    }
    if (tickets > 0 || !isLaid) layCrystals(gd, uids, this.diary);
  }
}
