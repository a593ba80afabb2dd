/*
 * Tests props from the player's side: equipping them and switching loadouts, the daily key card,
 * the two crates, and the passes for props and materials. Each test starts from a freshly booted
 * game with the middle save, then edits the save data directly to reach the state it needs. Most
 * steps go through real screens, with waits for layers that open asynchronously, and the results
 * are read from both the labels and the save data.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { passKind } from '../../src/center/hub/passes';
import { defines, enums } from '../../src/configs';
import { env, instantiate } from '../../src/engine';
import { pre_propInfoBtn } from '../../src/views/gear/props/pre_propInfoBtn';
import type { layer_gachaEffect } from '../../src/views/heroes/reveals/layer_gachaEffect';
import { pre_materialPassCheck } from '../../src/views/heroes/passes/pre_materialPassCheck';
import { boot, type TestGame } from '../../headless/harness';

const { commonType } = enums;
let game: TestGame;
beforeEach(async () => {
  game = await boot({ prepare: prepareSave.middle });
});

describe('the props screen', () => {
  it('equips props, adds up their bonuses and switches loadouts', async () => {
    const { gd } = game;
    const { netData } = gd;
    for (const prop of [1, 5, 6, 4]) gd.addProp(prop);
    // The day is moved to the unlock day before the gear screen opens, so that the button to the
    // props is available.
    netData.surviveDay = defines.propUnLockDay;
    gd.mgr_game.updateDay();
    const gear = await game.open('ui_equip');
    game.tap('btn_openProp');
    await game.until(() => game.find('ui_prop'));
    game.step(0.1);
    // The gear screen is switched off while the props screen covers it, and comes back at the end
    // of the test.
    expect([gear.active, game.node('ui_prop/n_eListContent').children.length]).toEqual([false, 4]);
    expect(['mAtk', 'lrAtk', 'def', 'hp'].map((stat) => game.text(`ui_prop/lbl_${stat}`))).toEqual([
      ':0',
      ':0',
      ':0',
      ':0',
    ]);

    game.tap(game.node('ui_prop/n_eListContent').children[0]);
    await game.until(() => game.find('layer_equipDetails'));
    game.step(0.1);
    game.tap('btn_changeEquip');
    game.step(0.1);
    const [carried] = netData.propList[1];
    // `selfAdd` holds a stat name and a list of values. The name selects both the label and the
    // entry in the bonus totals, and the first value is the expected bonus.
    const { selfAdd } = gd.mgr_table.getT_propInfoConfig()[carried];
    expect(game.text(`ui_prop/lbl_${selfAdd[0]}`)).toBe(`:${selfAdd[1][0]}`);
    expect(gd.gameTool.allPropEquipInfo[selfAdd[0]]).toBe(selfAdd[1][0]);

    game.tap('btn_change');
    await game.until(() => game.find('layer_propBattleChange'));
    game.step(0.1);
    game.tap('n_loadout2/btn_use');
    game.step(0.1);
    // Choosing the second loadout also closes the dialog. That loadout is empty, so the bonus of
    // the prop in the first one must fall back to 0.
    expect([netData.curPropListId, game.find('layer_propBattleChange')]).toEqual([2, null]);
    expect(game.text(`ui_prop/lbl_${selfAdd[0]}`)).toBe(':0');
    expect(gd.gameTool.allPropEquipInfo[selfAdd[0]]).toBe(0);
    // Goes back to the first loadout, which still holds the prop. Otherwise the button would have
    // nothing to remove there.
    netData.curPropListId = 1;
    game.tap('btn_allRemove');
    expect(netData.propList[1]).toEqual([]);
    game.tap('ui_prop/btn_close');
    expect([gear.active, game.errors]).toEqual([true, []]);
  });

  it('marks equipped props in the bag, but not in the catalogue', async () => {
    for (const prop of [1, 5]) game.gd.addProp(prop);
    game.gd.useProp(1);
    // Returns the ids of the cells whose tick is visible. Returning an empty array from `flatMap`
    // drops a cell.
    const ticked = (list: string): number[] =>
      game
        .node(list)
        .children.map((cell) => cell.getComponent(pre_propInfoBtn)!)
        .flatMap(({ node, propId }) => (node.findDeep('n_gou')!.opacity ? [propId] : []));
    await game.open('ui_prop');
    expect(ticked('ui_prop/n_eListContent')).toEqual([1]);
    game.tap('btn_handBook');
    await game.until(() => game.find('layer_atlas'));
    game.step(0.1);
    expect(ticked('layer_atlas/n_list')).toEqual([]);
  });

  it('sells a card that gives keys once a day', async () => {
    const { gd } = game;
    const { netData } = gd;
    const paid: unknown[] = [];
    // Only records the product, so no payment takes place. The rewards are then delivered by hand
    // with `sendPayRewards`.
    gd.ad.channel.startPayItem = (product) => void paid.push(product);
    await game.open('ui_prop');
    game.tap('btn_card');
    await game.until(() => game.find('layer_propEquityCard'));
    game.step(0.1);
    game.tap('btn_buy');
    expect(paid).toEqual([defines.propEquityCard]);
    gd.sendPayRewards(defines.propEquityCard);
    game.step(3);
    await game.until(() => game.find('layer_commonGet'));
    game.step(5);
    game.tap('layer_commonGet/n_bg');
    const keys = (): number[] => [netData.propPurpleKey, netData.propGoldKey];
    // The counts are read after the purchase has been paid out, so the expected difference of one
    // key each comes from the daily claim alone.
    const [purple, gold] = keys();
    game.tap('btn_get');
    expect([keys(), netData.propEquityCard]).toEqual([[purple + 1, gold + 1], { isCanGet: false, num: 6 }]);
    expect(game.text('lab_num')).toBe('剩余天数：6');
  });
});

describe('prop crates', () => {
  // The reveal is closed through its component after a short step, so that the next tap reaches
  // the screen below.
  const draw = async (button: string): Promise<void> => {
    game.tap(button);
    const reveal = await game.until(() => game.find('layer_gachaEffect'));
    game.step(0.2);
    reveal.getComponent<layer_gachaEffect>('layer_gachaEffect')!.closeSelf();
  };

  it('take a key for each draw, and stay closed if there are too few keys', async () => {
    const { gd } = game;
    const { netData } = gd;
    // Ten draws cost ten keys. 11 purple keys are enough and leave 1, while 9 golden keys are one
    // short, so that crate must refuse and keep them.
    Object.assign(netData, { propPurpleKey: 11, propGoldKey: 9 });
    await game.open('ui_propDraw');
    await game.until(() => gd.mgr_res.getLayer('layer_gachaEffect'));
    game.tap('btn_gacha_perfect10');
    expect(netData.propGoldKey).toBe(9);
    await draw('btn_gacha_super10');
    // The tenth draw also gives a golden key.
    expect([netData.propPurpleKey, netData.propGoldKey, netData.gachaPropNum]).toEqual([1, 10, [0, 0]]);
    // Ten draws bring the counter back to 0, and the label shows the full ten again.
    expect(game.text('lbl_gachaTip_super')).toBe('10');
    game.tap('btn_close');
    expect([gd.mgr_game.isPause, game.errors]).toEqual([false, []]);
  });

  it('turn duplicates into shards, and guarantee the highest quality on every tenth draw from the golden crate', () => {
    const { gd } = game;
    const rows = gd.mgr_table.getT_propInfoConfig();
    // A constant random number makes both draws pick the same prop, so the second one is a
    // duplicate.
    env.random = () => 0;
    const first = gd.gameTool.drawProps(1, 2);
    const [{ eID: prop }] = first;
    // The first draw gives the prop itself, and the second gives shards. Qualities start at 1 but
    // the list of shard amounts starts at index 0, hence the subtraction.
    expect(first.map(({ eType, eUID }) => [eType, eUID])).toEqual([
      [commonType.prop, 1],
      [commonType.propSP, defines.propGetSP[rows[prop].quality - 1]],
    ]);
    expect(gd.netData.propBag[prop]).toMatchObject({ level: 1, debris: 10 });
    const golden = gd.gameTool.drawProps(2, 10);
    expect(rows[golden[9].eID].quality).toBe(3);
    // Each crate has its own counter. Two draws leave the first at 2, and ten draws take the
    // second back to 0.
    expect(gd.netData.gachaPropNum).toEqual([2, 0]);
  });
});

describe('passes', () => {
  it('for props advance with every draw once they are unlocked, and restart after everything is claimed', async () => {
    const { gd } = game;
    const { propPassCheck } = gd.netData;
    // Points that are earned before the unlock day are discarded, not saved up.
    gd.addPropPassCheckPoint(10);
    expect(propPassCheck.pointNum).toBe(0);
    gd.netData.surviveDay = defines.propPassCehckUnLockDay;
    const levels = gd.passPoints(passKind.prop).length;
    // Exactly the points of all levels together, so the pass ends on its last level with 0 points
    // left over.
    gd.addPropPassCheckPoint(gd.passPoints(passKind.prop).reduce((sum, points) => sum + points, 0));
    expect([propPassCheck.level, propPassCheck.pointNum, gd.mgr_game.isShowPropPassCheckRed]).toEqual([
      levels,
      0,
      true,
    ]);
    // Marks each level from 1 to the last as claimed. The pass was not bought, so the free rewards
    // alone are enough for the restart, which has happened once the screen has been opened and
    // closed.
    propPassCheck.getFreeList = Array.from({ length: levels }, (_, i) => i + 1);
    await game.open('ui_propPassCheck');
    game.tap('btn_close');
    expect(propPassCheck).toMatchObject({ level: 0, getFreeList: [], isBuySpecial: false });
    expect(gd.mgr_game.isShowPropPassCheckRed).toBe(false);
  });

  it('for materials have a page on the pass screen', async () => {
    const { gd } = game;
    gd.netData.surviveDay = defines.materialUnLockDay;
    // Exactly the points of the first level, so that the first cell can be claimed.
    gd.addMaterialPassCheckPoint(gd.passPoints(passKind.material)[0]);
    const page = instantiate(pre_materialPassCheck.prefab, pre_materialPassCheck);
    // The page is attached while inactive and switched on a step later, so it is already part of
    // the tree when it becomes active.
    page.active = false;
    game.node('layer_uis').addChild(page);
    game.step();
    page.active = true;
    game.step(0.1);
    const claim = game.node('n_cells').children[0];
    game.tap(claim);
    expect(gd.netData.materialPassCheck.getFreeList).toEqual([1]);
    expect(game.errors).toEqual([]);
  });
});
