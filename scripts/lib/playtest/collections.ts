import { toggleCard } from '../../../src/center/actions/cards';
import { takeOffChips } from '../../../src/center/actions/gear';
import { PROP_KEYS } from '../../../src/center/gameTool/propCrates';
import { CARRIED_CARDS } from '../../../src/center/hub/cards';
import { LOADOUT } from '../../../src/center/hub/props';
import { defines, enums } from '../../../src/configs';
import { propRank } from '../../../src/views/gear/props/pre_propInfoBtn';
import { SIDE, withPiece } from '../../../src/views/gear/crystals/board';
import type { Play } from '../../../tests/harness';
import type { Diary } from './diary';
import { leaves, type Chore, type Way } from './ways';

const { equipType, topValueType: item } = enums;

const CHIP_SLOTS = [1, 2] as const;

/**
 * Chips, props, cards and crystals: what everybody does with them sooner or later. It takes dozens of taps in lists
 * whose screens have tests of their own, so he does it by the hub's methods that those screens call.
 */
export class Collections {
  constructor(
    private readonly game: Play,
    private readonly diary: Diary,
    private readonly way: Way,
  ) {}

  private leaves(chore: Chore): boolean {
    return leaves(this.game, this.way, chore);
  }

  tend(party: readonly number[]): void {
    const { gd } = this.game;
    const { curDay } = gd.mgr_game;
    const everybody = [0, ...party];
    // Who leaves something alone from some morning on lays aside what he has of it.
    if (this.leaves('chips')) for (const uid of everybody) takeOffChips(gd, uid);
    else if (curDay >= defines.endLessModeUnLockDay) this.chips(everybody);
    if (this.leaves('props')) gd.emptyPropLoadout();
    else if (curDay >= defines.propUnLockDay) this.props();
    if (gd.labLevel() && !this.leaves('lab')) this.research();
    if (this.leaves('cards')) for (const card of [...gd.netData.zombCardUseList]) toggleCard(gd, card);
    else this.cards();
    if (this.leaves('crystals'))
      for (const uid of everybody) gd.clearEquipCrystal(gd.heroOf(uid).curSelectCrystalBag, uid);
    else this.crystals(everybody);
  }

  /** Three of a kind are merged; then the best ones go to the hero, the next to his companions. */
  private chips(uids: readonly number[]): void {
    const { gd } = this.game;
    const { merges } = gd.composeAll(true);
    if (merges) this.diary.bought('chip merge', merges);
    const sortOf = (key: number): number =>
      key ? gd.gameTool.getSortNumOf(equipType.slug, gd.netData.slugsBag[key].type, 1) : 0;
    for (const uid of uids) {
      for (const slot of CHIP_SLOTS) {
        const [best] = gd.gameTool.getFreePieces(equipType.slug);
        if (!best || best.sort <= sortOf(gd.getRoleSlugId(slot, uid))) continue;
        gd.useSlug(best.key, slot, uid);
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
    const best = owned.sort((a, b) => quality(b) - quality(a) || propRank(gd, b) - propRank(gd, a)).slice(0, LOADOUT);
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
    const plan = gameTool.planLevels(best.flatMap((prop) => gameTool.growthOf(equipType.prop, prop) ?? []));
    gd.levelGear(plan);
    const levels = plan.gains.reduce((sum, gain) => sum + gain.levels, 0);
    if (levels) this.diary.bought('prop level', levels);
    gameTool.initAllSelfPropInfo();
  }

  private cards(): void {
    const { gd } = this.game;
    const { gameTool, netData, mgr_table } = gd;
    const rows = mgr_table.getT_cardConfig();
    for (const card of Object.keys(netData.zombCardBag).map(Number)) {
      while (gameTool.isCanUpLevelCard(card)) {
        const { level } = netData.zombCardBag[card];
        const [shards, dna] = rows[card].upLevelDt;
        gd.costZombCardSPToBag(card, shards[level - 1]);
        gd.costTopValue(dna[level - 1], item.instituteDNA);
        gd.upZombCardLevel(card, level + 1);
        this.diary.bought('card level');
      }
    }
    const cards = Object.keys(netData.zombCardBag).map(Number);
    // The catalogue puts the best ones first.
    const best = cards.sort((a, b) => rows[a].sort - rows[b].sort).slice(0, CARRIED_CARDS);
    for (const card of netData.zombCardUseList.filter((card) => !best.includes(card))) gd.delCardUseList(card);
    for (const card of best.filter((card) => !netData.zombCardUseList.includes(card))) {
      gd.addCardUseList(card);
      this.diary.bought('card');
    }
    gameTool.initAllSelfCardInfo();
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

  /** Laid wherever there is room, the finest first. */
  private crystals(uids: readonly number[]): void {
    const { gd } = this.game;
    const { crystalGacha, crystalDt } = gd.netData;
    const tickets = crystalGacha.gachaPoint;
    if (tickets > 0) {
      gd.costTopValue(tickets, item.crystalGachaPoint);
      gd.drawCrystals(tickets);
      this.diary.bought('crystal', tickets);
    }
    gd.composeAllCrystals();
    for (const uid of uids) {
      const free = Object.values(crystalDt).filter(({ isEquip }) => !isEquip);
      for (const piece of free.sort((a, b) => b.quality - a.quality)) this.lay(piece.id, uid);
    }
  }

  private lay(key: number, uid: number): void {
    const { gd } = this.game;
    const piece = gd.netData.crystalDt[key];
    const plan = gd.heroOf(uid).curSelectCrystalBag;
    for (let place = 0; place < SIDE * SIDE; place++) {
      const at = { row: Math.floor(place / SIDE), column: place % SIDE };
      const grid = withPiece(gd.boardOf(plan, uid)!.embedDt, piece, at);
      if (!grid) continue;
      gd.useCrystal(piece, grid, plan, key, true, uid);
      this.diary.bought('crystal laid');
      return;
    }
  }
}
