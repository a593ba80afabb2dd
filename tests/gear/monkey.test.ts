/*
 * Boots the game with full gear bags, taps random pairs of buttons on the gear screen, and checks
 * that no piece, gold or material appears or vanishes. The expected totals are taken once before
 * the taps, and a wrapper around the merge method corrects the piece counts after each successful
 * merge. Money includes what the owned levels cost, so buying or refunding a level must leave the
 * total unchanged. The fixed seed makes the sequence of random numbers repeatable.
 */
import { expect, it, vi } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import { GEAR_BAG_BY_KIND, ONE_KIND_PER_GEAR_BAG, GEAR_FIELDS } from '../../src/center/hub/gear';
import { enums, type EquipType } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import type { layer_commonGet } from '../../src/views/rewards/layer_commonGet';
import { boot, type TestGame } from '../../headless/harness';

/**
 * Number of tap pairs. Both taps of a pair happen within one frame. Fewer pairs than the default would reach too few
 * screens. For a much longer run, set `TAPS=20000`.
 */
const PAIRS = Math.max(1500, Number(process.env.TAPS ?? 0));
const { gold, material } = enums.topValueType;

/**
 * Returns the number of pieces of each kind and type, and the player's gold and material plus the cost of all gear
 * levels.
 */
function wealth({ gd }: TestGame): { pieces: Record<string, number>; money: number[] } {
  const pieces: Record<string, number> = {};
  const money = [gold, material].map((item) => gd.getTopValueNumByType(item));
  for (const kind of ONE_KIND_PER_GEAR_BAG) {
    for (const { id, type, level } of Object.values(gd.netData[GEAR_BAG_BY_KIND[kind]!])) {
      pieces[`${kind}_${type}`] = (pieces[`${kind}_${type}`] ?? 0) + 1;
      const growth = gd.gameTool.levelInfoOf(kind, id)!;
      // A piece of level n has paid for steps 1 to n - 1, so level 3 adds the prices of steps 1
      // and 2, and level 1 adds nothing.
      for (let step = 1; step < level; step++) {
        for (const [item, amount] of gd.gameTool.getLevelUpPrice(growth, step)) money[item === gold ? 0 : 1] += amount;
      }
    }
  }
  return { pieces, money };
}

/**
 * Walks the tree depth first and passes the same array down. A dead or fully transparent node
 * hides its whole subtree.
 */
const buttons = (node: Node, found: Node[] = []): Node[] => {
  if (!node.live || !node.opacity) return found;
  const isButton = /^(btn_|pre_equipInfoBtn|pre_roleHead)/.test(node.name) && !/btn_open(Prop|Slug)/.test(node.name);
  if (isButton) found.push(node);
  for (const child of node.children) buttons(child, found);
  return found;
};

it('pairs of taps within one frame neither lose nor duplicate any gear or money', async () => {
  const random = randomGenerator(7);
  const game = await boot();
  const { gd } = game;
  gd.doneAllGuide();
  let merges = 0;
  const levels = vi.spyOn(gd, 'levelUpGear');
  for (const hero of [2, 4]) gd.addFriend(hero);
  gd.addTopValue(200_000, gold);
  gd.addTopValue(9_000, material);
  const add = { 1: 'addWeapon', 3: 'addArmor', 4: 'addBelt', 5: 'addHelmet', 6: 'addOrnaments' } as const;
  for (const kind of ONE_KIND_PER_GEAR_BAG) for (let i = 0; i < 40; i++) gd[add[kind]](i % 3 ? 1 : 2, 1 + (i % 4));

  const start = wealth(game);
  const merge = gd.composePieces.bind(gd);
  gd.composePieces = (kind: EquipType, keys: readonly number[]): number => {
    // The type must be read before the merge, because the merged pieces leave the bag.
    const type = gd.pieceOf(kind, keys[0])?.type ?? 0;
    const key = merge(kind, keys);
    if (!key) return 0;
    merges++;
    // Kinds that share a bag are counted under one of them in `wealth`, so the merged kind is
    // translated to that one first.
    const bag = ONE_KIND_PER_GEAR_BAG.find((one) => GEAR_BAG_BY_KIND[one] === GEAR_BAG_BY_KIND[kind])!;
    start.pieces[`${bag}_${type}`] -= 3;
    const next = `${bag}_${gd.gameTool.getMergedType(kind, type)}`;
    start.pieces[next] = (start.pieces[next] ?? 0) + 1;
    return key;
  };

  await game.open('ui_equip');
  for (const layer of ['layer_equipDetails', 'layer_compose', 'layer_roleChoose', 'layer_commonGet'] as const) {
    gd.mgr_res.loadResPb(layer, () => {});
    await game.until(() => gd.mgr_res.getLayer(layer));
  }
  const seen = new Set<string>();
  for (let i = 0; i < PAIRS; i++) {
    // The buttons are collected once per pair, so the second tap can aim at a button that the
    // first tap has just made useless.
    const all = buttons(game.node('layer_uis'));
    for (let tap = 0; tap < 2; tap++) {
      const { x, y } = game.screenPosition(all[Math.floor(random() * all.length)]);
      input.down(1, x, y);
      input.up(1, x, y);
    }
    game.step();
    for (const layer of ['layer_equipDetails', 'layer_compose', 'layer_commonGet'])
      if (game.find(layer)) seen.add(layer);
    game.find('layer_commonGet')?.getComponent<layer_commonGet>('layer_commonGet')!.closeMySelf();
    // Yields to the event loop on every twentieth pair, so that pending asynchronous work can run.
    if (i % 20 === 0) await new Promise((resolve) => setImmediate(resolve));
  }

  const { pieces, money } = wealth(game);
  // Merging can bring an expected count down to 0, while `wealth` has no entry for a type without
  // pieces. Zeros are dropped so that both sides compare equal.
  for (const list of [pieces, start.pieces]) for (const key of Object.keys(list)) if (!list[key]) delete list[key];
  expect(pieces).toEqual(start.pieces);
  expect(money).toEqual(start.money);
  for (const field of Object.values(GEAR_FIELDS)) {
    const worn = gd.gameTool.allHeroes().flatMap((hero) => hero[field] || []);
    expect(new Set(worn).size).toBe(worn.length);
  }
  // These two checks fail if the random taps never reached the layers, merges and level-ups that
  // the test is about.
  expect([...seen].sort()).toEqual(['layer_commonGet', 'layer_compose', 'layer_equipDetails']);
  expect([merges > 20, levels.mock.calls.length > 5]).toEqual([true, true]);
  expect(game.errors).toEqual([]);
});
