/*
 * Tests refining, which spends agents to reroll the skills in the slots of a stat. The first group
 * calls the rules directly with a known stock of agents and lock items, and fixes the random
 * numbers where exact results matter. The last test goes through the screens, from the warning
 * about a rare skill to the list of active bonuses. All of them work on stat 2 of a freshly booted
 * middle save.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import type { RefineEntry } from '../../src/center/record/gear';
import { env } from '../../src/engine';
import { boot, type TestGame } from '../../headless/harness';

let game: TestGame;
/**
 * Refers to the live entry in the save data, not to a copy. Tests change it to set up slots and
 * read it to see the result of a refinement.
 */
let stat: RefineEntry;
beforeEach(async () => {
  game = await boot({ prepare: prepareSave.middle });
  stat = game.gd.netData.refineInfo[2];
  Object.assign(game.gd.netData, { refineItem: 200, refineLockItem: 2 });
});
/**
 * Hands out the given numbers in order and starts again after the last one, so the order must
 * match the order in which the code asks for them.
 */
const setRandom = (...values: number[]): void => {
  let i = 0;
  env.random = () => values[i++ % values.length];
};

describe('refining a stat', () => {
  it("costs refining agents, replaces skills that aren't locked, and opens the next slot after ten attempts", () => {
    const { gd } = game;
    for (let i = 0; i < 10; i++) expect(gd.refine(2)).not.toBeNull();
    // Ten attempts at 10 agents each take the stock from 200 to 100. The attempt counter returns
    // to 0 when the second slot opens.
    expect([gd.netData.refineItem, stat.refineNum, Object.keys(stat.slotInfo)]).toEqual([100, 0, ['1', '2']]);
    expect(stat.slotInfo[2].skillId).toBe(0);
    gd.toggleRefineLock(2, 2);
    gd.toggleRefineLock(2, 1);
    // Slot 2 is still empty, so the attempt to lock it has no effect. Only the lock on slot 1
    // costs an item.
    expect(gd.getRefineLockCost(2)).toBe(1);
    const kept = { ...stat.slotInfo[1] };
    for (let i = 0; i < 2; i++) expect(gd.refine(2)!.rolled).toEqual([2]);
    expect([stat.slotInfo[1], gd.netData.refineLockItem]).toEqual([kept, 0]);
    const before = JSON.stringify(gd.netData.refineInfo);
    // Both lock items are gone after two attempts. The third is refused before anything is spent,
    // so the agents stay at 80.
    expect([gd.refine(2), gd.netData.refineItem, JSON.stringify(gd.netData.refineInfo)]).toEqual([null, 80, before]);
  });

  it.each([
    [0, 0, 0],
    [0.9999, 5, 1],
  ])('can give a skill the lowest or the highest possible value (random number: %d)', (value, rarity, end) => {
    // The random numbers determine the skill, its rarity, its value, and whether the refined stat grows.
    setRandom(0, rarity ? 0.9999 : 0, value, 0.2);
    expect(game.gd.refine(2)).toEqual({ rolled: [1], hasStatGrown: true });
    const [row] = Object.values(game.gd.mgr_table.getT_refineSkillConfig());
    // Each entry of `qualityRate` is a string with the lower and upper limit, joined by an
    // underscore. `end` picks one of them. Rarities count from 0 here but from 1 in the slot, so 5
    // is stored as 6.
    const most = Number(row.qualityRate[rarity].split('_')[end]);
    expect(stat.slotInfo[1]).toMatchObject({ skillId: row.id, raity: rarity + 1, skillNum: most });
  });

  it('never gives a stat the same skill twice, and keeps a skill that has no alternative', () => {
    const { gd } = game;
    const ids = Object.values(gd.mgr_table.getT_refineSkillConfig()).map(({ id }) => id);
    stat.slotInfo = Object.fromEntries(
      [1, 2, 3, 4, 5].map((slot) => [slot, { skillId: ids[slot], skillNum: 1, raity: 1, status: 0 }]),
    );
    for (let i = 0; i < 20; i++) {
      gd.refine(2);
      expect(new Set(gd.slotsOf(2).map(({ skillId }) => skillId)).size).toBe(5);
    }
    // Gives the stat one slot per existing skill. No unused skill is left to roll, so the
    // refinement must keep them all in place.
    stat.slotInfo = Object.fromEntries(ids.map((id, i) => [i + 1, { skillId: id, skillNum: 1, raity: 2, status: 0 }]));
    gd.netData.refineItem = 10;
    expect(gd.refine(2)!.rolled).toEqual([]);
    expect(gd.slotsOf(2).map(({ skillId }) => skillId)).toEqual(ids);
  });
});

it('the refining screen asks before a rare skill is lost, and shows the result', async () => {
  const { gd } = game;
  await game.open('ui_refine');
  expect(game.node('n_contentList').children).toHaveLength(10);
  game.tap(game.node('n_contentList').children[1]);
  await game.until(() => game.find('layer_refineDetails'));
  game.step(0.1);
  stat.slotInfo[1] = { skillId: 1, skillNum: 2.25, raity: 5, status: 0 };
  game.tap('btn_refine');
  const warning = await game.until(() => game.find('layer_normalTip'));
  game.step(0.1);
  // Nothing may be rerolled or paid until the player confirms the warning.
  expect([stat.slotInfo[1].skillId, gd.netData.refineItem]).toEqual([1, 200]);
  game.tap(warning.findDeep('btn_ok')!);
  game.step(0.1);
  expect([stat.slotInfo[1].skillId !== 1, gd.netData.refineItem]).toEqual([true, 190]);

  game.tap('n_skill1/n_lockbg');
  expect([stat.slotInfo[1].status, game.text('n_controls/lbl_maxNum')]).toEqual([1, '/1']);
  game.tap('layer_refineDetails/btn_close');
  expect(game.text('lbl_refineItem')).toBe('x190');
  game.tap('btn_buff');
  await game.until(() => game.find('layer_endLessSkillShow'));
  const { name } = gd.mgr_table.getT_refineSkillConfig()[stat.slotInfo[1].skillId];
  expect(game.texts(game.node('layer_endLessSkillShow'))).toContain(`${name}:${stat.slotInfo[1].skillNum.toFixed(2)}%`);
  game.tap('layer_endLessSkillShow/btn_close');
  game.tap('ui_refine/btn_close');
  expect(gd.gameTool.allRefineInfo.skillList).toHaveLength(1);
  expect([gd.mgr_game.isPause, game.errors]).toEqual([false, []]);
});
