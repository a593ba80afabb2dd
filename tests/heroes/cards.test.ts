/*
 * Drives the zombie card pop-ups by tapping their buttons, then compares the saved data with what
 * the screens show. Every test starts from a fresh game whose bag already holds six cards.
 * Equipping writes to the list in use and to the numbered line-up that is active, and the attack
 * bonus follows from that list, so the first test has to fill one line-up before it switches to
 * another.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type EnumValue } from '../../src/configs';
import { pre_zombCard } from '../../src/views/heroes/cards/pre_zombCard';
import { boot, type TestGame } from '../../headless/harness';

const { cardDetails, tipStr } = enums;

let game: TestGame;
beforeEach(async () => {
  // Five cards fill a line-up, and the sixth is there to be refused.
  game = await boot({ prepare: (gd) => [1, 2, 3, 4, 5, 6].forEach((card) => gd.addZombCardToBag(card)) });
});

async function openCard(card: number, kind: EnumValue<'cardDetails'> = cardDetails.own): Promise<void> {
  await game.open('layer_cardDetails', card, kind);
  game.step(0.1);
}

describe('zombie cards', () => {
  it('are equipped in the active line-up, which has five places', async () => {
    const { gd } = game;
    const { netData } = gd;
    const before = gd.gameTool.allCardEquipInfo;
    for (const card of [1, 2, 3, 4, 5]) {
      await openCard(card);
      game.tap('btn_changeEquip');
    }
    expect(gd.gameTool.allCardEquipInfo.mAtk).toBeGreaterThan(before.mAtk);
    await openCard(6);
    game.tap('btn_changeEquip');
    await game.waitForText(tipStr.cardNoSpare);
    expect([netData.zombCardUseList, netData.zombCardBattle[1]]).toEqual([
      [1, 2, 3, 4, 5],
      [1, 2, 3, 4, 5],
    ]);
    game.tap('layer_cardDetails/btn_close');
    await game.open('ui_zombCard');
    await game.open('layer_cardBattleChange');
    game.tap('n_loadout2/btn_use');
    expect([netData.zombCardUseList, netData.curZombCardBattleId]).toEqual([[], 2]);
    // Line-up 2 is still empty, so the bonus falls to 0 although line-up 1 keeps its five cards.
    expect([gd.gameTool.allCardEquipInfo.mAtk, game.find('layer_cardBattleChange')]).toEqual([0, null]);
    expect(game.view('ui_zombCard/n_card0', pre_zombCard).cardId).toBe(0);
    await openCard(6);
    game.tap('btn_changeEquip');
    expect(netData.zombCardBattle).toMatchObject({ 1: [1, 2, 3, 4, 5], 2: [6] });
  });

  it('are levelled up with shards and DNA, up to their maximum level', async () => {
    const { gd } = game;
    const { zombCardBag, zombCardDebrisBag } = gd.netData;
    const [shards, dna] = gd.mgr_table.getT_cardConfig()[1].upLevelDt;
    // Costs are indexed by level minus one. A card at level `last` therefore pays the final entry
    // and ends at `last + 1`, its maximum, where no further price exists.
    const last = shards.length;
    zombCardBag[1].level = last;
    gd.addZombCardSPToBag(1, shards[last - 1]);
    // One DNA too few must block the upgrade even though the shards suffice.
    gd.netData.instituteDNA = dna[last - 1] - 1;
    await openCard(1);
    game.tap('btn_upLevel');
    await game.waitForText(tipStr.costNotEnough);
    game.tap('layer_cardDetails/btn_close');
    gd.netData.instituteDNA++;
    await openCard(1);
    game.tap('btn_upLevel');
    expect([zombCardBag[1].level, zombCardDebrisBag[1], gd.netData.instituteDNA]).toEqual([last + 1, 0, 0]);
    expect([game.node('btn_upLevel').live, game.node('btn_changeEquip').live]).toEqual([false, true]);
  });

  it("can be previewed at their maximum level by players who don't own them", async () => {
    const row = game.gd.mgr_table.getT_cardConfig()[40];
    await openCard(40, cardDetails.catalogue);
    expect(game.text('lbl_level')).toBe(`${row.selfAdd[1].length}级`);
    expect(['btn_upLevel', 'btn_changeEquip'].map((name) => game.node(name).live)).toEqual([false, false]);
  });
});
