import { beforeEach, describe, expect, it } from 'vitest';
import { saves } from '../../scripts/lib/look/saves';
import { defines, enums } from '../../src/configs';
import { env } from '../../src/engine';
import type { layer_gachaEffect } from '../../src/views/heroes/reveals/layer_gachaEffect';
import { boot, type Play } from '../harness';

const { commonType } = enums;
let game: Play;
beforeEach(async () => {
  game = await boot({ save: saves.middle });
});

describe('the props screen', () => {
  it('carries what is put on, adds it up and changes loadouts', async () => {
    const { gd } = game;
    const { netData } = gd;
    for (const prop of [1, 5, 6, 4]) gd.addProp(prop);
    await game.open('ui_prop');
    expect(game.node('n_eListContent').children).toHaveLength(4);
    expect(['mAtk', 'lrAtk', 'def', 'hp'].map((stat) => game.text(`lbl_${stat}`))).toEqual([':0', ':0', ':0', ':0']);

    game.tap(game.node('n_eListContent').children[0]);
    await game.until(() => game.find('layer_equipDetails'));
    game.step(0.1);
    game.tap('btn_changeEquip');
    game.step(0.1);
    const [carried] = netData.propList[1];
    const { selfAdd } = gd.mgr_table.getT_propInfoConfig()[carried];
    expect(game.text(`lbl_${selfAdd[0]}`)).toBe(`:${selfAdd[1][0]}`);
    expect(gd.gameTool.allPropEquipInfo[selfAdd[0]]).toBe(selfAdd[1][0]);

    game.tap('btn_change');
    await game.until(() => game.find('layer_propBattleChange'));
    game.step(0.1);
    game.tap('n_loadout2/btn_use');
    game.step(0.1);
    expect([netData.curPropListId, game.find('layer_propBattleChange')]).toEqual([2, null]);
    expect(game.text(`lbl_${selfAdd[0]}`)).toBe(':0');
    expect(gd.gameTool.allPropEquipInfo[selfAdd[0]]).toBe(0);
    netData.curPropListId = 1;
    game.tap('btn_allRemove');
    expect([netData.propList[1], game.errors]).toEqual([[], []]);
  });

  it('sells the card for keys, which pays once a day', async () => {
    const { gd } = game;
    const { netData } = gd;
    const paid: unknown[] = [];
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
    const [purple, gold] = keys();
    game.tap('btn_get');
    expect([keys(), netData.propEquityCard]).toEqual([[purple + 1, gold + 1], { isCanGet: false, num: 6 }]);
    expect(game.text('lab_num')).toBe('剩余天数：6');
  });
});

describe('prop crates', () => {
  const draw = async (button: string): Promise<void> => {
    game.tap(button);
    const reveal = await game.until(() => game.find('layer_gachaEffect'));
    game.step(0.2);
    reveal.getComponent<layer_gachaEffect>('layer_gachaEffect')!.closeSelf();
  };

  it('take a key for each draw, and no tap while something is revealed', async () => {
    const { gd } = game;
    const { netData } = gd;
    Object.assign(netData, { propPurpleKey: 11, propGoldKey: 9 });
    await game.open('ui_propDraw');
    await game.until(() => gd.mgr_res.getLayer('layer_gachaEffect'));
    game.tap('btn_gacha_perfect10');
    expect(netData.propGoldKey).toBe(9);
    await draw('btn_gacha_super10');
    // The tenth also brings a golden key.
    expect([netData.propPurpleKey, netData.propGoldKey, netData.gachaPropNum]).toEqual([1, 10, [0, 0]]);
    expect(game.text('lbl_gachaTip_super')).toBe('10');
    game.tap('btn_close');
    expect([gd.mgr_game.isPause, game.errors]).toEqual([false, []]);
  });

  it('turn what is owned into debris by its quality; the tenth golden one is always of the finest', () => {
    const { gd } = game;
    const rows = gd.mgr_table.getT_propInfoConfig();
    env.random = () => 0;
    const first = gd.gameTool.drawProps(1, 2);
    const [{ eID: prop }] = first;
    expect(first.map(({ eType, eUID }) => [eType, eUID])).toEqual([
      [commonType.prop, 1],
      [commonType.propSP, defines.propGetSP[rows[prop].quality - 1]],
    ]);
    expect(gd.netData.propBag[prop]).toMatchObject({ level: 1, debris: 10 });
    const golden = gd.gameTool.drawProps(2, 10);
    expect(rows[golden[9].eID].quality).toBe(3);
    expect(gd.netData.gachaPropNum).toEqual([2, 0]);
  });
});
