/*
 * Upgrades cards and changes which ones the player carries. The actions change the save through
 * `GD` methods, then call `gameTool` and emit events. Refused upgrades and toggles return a
 * failure before any of this happens.
 */
import { enums } from '../../configs';
import type { GD } from '../GD';
import { CARRY_LOADOUT, MAX_CARRIED_CARDS, STORE_LOADOUT } from '../hub/cards';
import { spend, failure, type ActionResult } from './result';

const { tipStr, topValueType: item } = enums;

/** Price of a card's next level in shards and DNA. Null at the maximum level or if the player doesn't own the card. */
export function cardPrice({ netData, mgr_table }: GD, card: number): readonly [shards: number, dna: number] | null {
  const owned = netData.zombCardBag[card];
  const { selfAdd, upLevelDt } = mgr_table.getT_cardConfig()[card];
  if (!owned || owned.level >= selfAdd[1].length) return null;
  const [shards, dna] = upLevelDt;
  // The price lists start at level 1, so a card at level 3 pays the entries at index 2 to reach
  // level 4.
  return [shards[owned.level - 1], dna[owned.level - 1]];
}

export function upgradeCard(gd: GD, card: number): ActionResult {
  const price = cardPrice(gd, card);
  if (!price) return failure();
  const [shards, dna] = price;
  const isShort = (gd.netData.zombCardDebrisBag[card] ?? 0) < shards;
  // The shard check must come first: `spend` deducts the DNA at once, so a player short of shards
  // would otherwise lose it without an upgrade.
  if (isShort || !spend(gd, [[item.instituteDNA, dna]])) return failure(tipStr.costNotEnough);
  gd.costZombCardSPToBag(card, shards);
  gd.upZombCardLevel(card, gd.netData.zombCardBag[card].level + 1);
  gd.gameTool.isHaveCardUpLevelRed();
  gd.emit('onCardUseResShowRed');
  return { ok: true };
}

/** Adds a card to the active loadout or removes it. */
export function toggleCard(gd: GD, card: number): ActionResult {
  const { zombCardBag, zombCardUseList, curZombCardBattleId } = gd.netData;
  // Removal is tested before the limit, so a full loadout can still be reduced.
  if (zombCardUseList.includes(card)) gd.delCardUseList(card);
  else if (!zombCardBag[card]) return failure();
  else if (zombCardUseList.length >= MAX_CARRIED_CARDS) return failure(tipStr.cardNoSpare);
  else gd.addCardUseList(card);
  gd.changeZombCardBattle(curZombCardBattleId, STORE_LOADOUT);
  gd.gameTool.initAllSelfCardInfo();
  gd.emit('onCardUseListChange', card);
  return { ok: true };
}

export function selectCardLoadout(gd: GD, loadout: number): void {
  gd.changeZombCardBattle(loadout, CARRY_LOADOUT);
  gd.gameTool.initAllSelfCardInfo();
  gd.emit('onCardUseListChange', undefined);
  gd.emit('onCardUseListChanges');
}
