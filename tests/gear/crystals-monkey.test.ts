import { expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import { prepareSave } from '../../scripts/lib/shots/saves';
import type { CrystalPiece } from '../../src/center/record/heroes';
import type { UiName } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import type { layer_commonGet } from '../../src/views/rewards/layer_commonGet';
import type { layer_gachaEffect } from '../../src/views/heroes/reveals/layer_gachaEffect';
import { boot, type TestGame } from '../../headless/harness';

/**
 * Number of tap pairs. Both taps of a pair happen within one frame, and are followed by a drag if the crystal board is
 * open. For a much longer run, set `TAPS=20000`.
 */
const PAIRS = Math.max(2000, Number(process.env.TAPS ?? 0));
const SCREENS = ['ui_crystal', 'ui_prop', 'ui_refine', 'ui_propDraw'] as const;
const LAYERS: readonly UiName[] = [
  'layer_crystalCompose',
  'layer_crystalGacha',
  'layer_crystalPlanChange',
  'layer_refineDetails',
  'layer_normalTip',
  'layer_propBattleChange',
  'layer_equipDetails',
  'layer_gachaEffect',
  'layer_commonGet',
];

const buttons = (node: Node, found: Node[] = []): Node[] => {
  if (!node.live || !node.opacity) return found;
  const isButton = /^(btn_|pre_(propInfoBtn|crystalInfo|refine|roleHead)$|n_lockbg)/.test(node.name);
  if (isButton && !/btn_(gift|Gift|card|propPass|handBook|ruler|help|buff)/.test(node.name)) found.push(node);
  for (const child of node.children) buttons(child, found);
  return found;
};

/** Returns the total value of crystals. Three crystals of one quality are worth one crystal of the next. */
const valueOf = (pieces: readonly Pick<CrystalPiece, 'quality'>[]): number =>
  pieces.reduce((sum, { quality }) => sum + 3 ** (quality - 1), 0);

/**
 * Checks that every worn crystal covers all its cells on exactly one board, and that the data of each board matches its
 * cells.
 */
function checkBoards({ gd }: TestGame): void {
  const { crystalDt } = gd.netData;
  const placed: number[] = [];
  for (const uid of gd.gameTool.getHeroUids()) {
    for (const boardNumber of [1, 2, 3]) {
      const { embedDt, equipCrystal, level, isFullCharge } = gd.crystalBoardOf(boardNumber, uid)!;
      const cells = embedDt.flat();
      const keys = [...new Set(cells)].filter(Boolean);
      placed.push(...keys);
      expect(equipCrystal.map(({ id }) => id).sort()).toEqual([...keys].sort());
      for (const key of keys)
        expect(cells.filter((cell) => cell === key)).toHaveLength(crystalDt[key].crystalDt.length);
      expect(level).toBe(keys.reduce((sum, key) => sum + crystalDt[key].quality * crystalDt[key].crystalDt.length, 0));
      expect(isFullCharge).toBe(!cells.includes(0));
    }
  }
  const worn = Object.values(crystalDt).flatMap(({ id, isEquip }) => (isEquip ? id : []));
  expect(placed.sort()).toEqual(worn.sort());
}

it('random taps and drags on the crystal, prop and refining screens neither lose nor duplicate anything', async () => {
  const random = randomGenerator(11);
  const game = await boot({ prepare: prepareSave.middle });
  const { gd } = game;
  const { netData } = gd;
  Object.assign(netData, { propPurpleKey: 4000, propGoldKey: 4000, refineItem: 9000, refineLockItem: 900 });
  netData.crystalGacha.gachaPoint = 600;
  for (let i = 0; i < 60; i++) gd.addCrystal(1 + (i % 6));
  for (const prop of [1, 2, 3, 4, 5, 6, 7]) gd.addProp(prop);
  Object.values(netData.propBag).forEach((prop) => (prop.debris = 100));
  // Give each stat a rare skill, so that refining asks for confirmation.
  for (const { slotInfo } of Object.values(netData.refineInfo)) {
    slotInfo[1] = { skillId: 1, skillNum: 1.5, raity: 5, status: 0 };
  }

  // The expected totals, updated with every draw.
  let crystals = valueOf(Object.values(netData.crystalDt));
  let tickets = netData.crystalGacha.gachaPoint;
  const draw = gd.drawCrystals.bind(gd);
  gd.drawCrystals = (n) => {
    const keys = draw(n);
    tickets -= n;
    crystals += valueOf(keys.map((key) => netData.crystalDt[key]));
    return keys;
  };
  const keys = { 1: netData.propPurpleKey, 2: netData.propGoldKey };
  const { gameTool } = gd;
  const drawProps = gameTool.drawProps.bind(gameTool);
  gameTool.drawProps = (crate, n) => {
    const before = netData.propGoldKey;
    const drawn = drawProps(crate, n);
    keys[2] += netData.propGoldKey - before;
    keys[crate] -= n;
    return drawn;
  };
  let refinements = 0;
  let refiningAgents = netData.refineItem;
  const refine = gd.refine.bind(gd);
  gd.refine = (refineId) => {
    const result = refine(refineId);
    if (result) {
      refinements++;
      refiningAgents -= 10;
    }
    return result;
  };

  let opened = 0;
  const seen = new Set<string>();
  for (let i = 0; i < PAIRS; i++) {
    for (const layer of LAYERS) if (game.find(layer)) seen.add(layer);
    game.find('layer_commonGet')?.getComponent<layer_commonGet>('layer_commonGet')!.closeMySelf();
    game.find('layer_gachaEffect')?.getComponent<layer_gachaEffect>('layer_gachaEffect')!.closeSelf();
    if (!SCREENS.some((screen) => game.find(screen))) await game.open(SCREENS[opened++ % SCREENS.length]);
    // Only the top screen can be tapped.
    const shown = ['nodeLayerParent', 'ui'].flatMap((host) => game.node(host).children.filter((node) => node.live));
    const front = shown.filter(({ parent }) => parent === shown[0].parent).at(-1)!;
    const found = buttons(front);
    // Lists contain many more cells than there are buttons, so half of the time, only buttons are tapped.
    const all = random() < 0.5 ? found.filter(({ name }) => name.startsWith('btn_')) : found;
    if (!all.length) continue;
    for (let tap = 0; tap < 2; tap++) {
      const { x, y } = game.screenPosition(all[Math.floor(random() * all.length)]);
      input.down(1, x, y);
      input.up(1, x, y);
    }
    game.step();
    if (game.find('ui_crystal')) {
      const cell = game.node('ui_crystal/content').children[Math.floor(random() * 10)];
      const board = game.node('n_inlay');
      const place = (): { x: number; y: number } => board.toWorld(random() * 400 - 200, random() * 500 - 300);
      const from = cell && random() < 0.6 ? game.screenPosition(cell) : place();
      const to = place();
      input.down(1, from.x, from.y);
      game.step(0.22);
      input.move(1, to.x, to.y);
      if (random() < 0.5) game.step();
      input.up(1, to.x, to.y);
    }
    await game.until(() => !game.node('nodeTouchLimit').active, 'the requested screen');
  }

  checkBoards(game);
  expect(valueOf(Object.values(netData.crystalDt))).toBe(crystals);
  expect(netData.crystalGacha.gachaPoint).toBe(tickets);
  expect([netData.propPurpleKey, netData.propGoldKey]).toEqual([keys[1], keys[2]]);
  expect(netData.refineItem).toBe(refiningAgents);
  for (const loadout of Object.values(netData.propList)) expect(new Set(loadout).size).toBe(loadout.length);
  expect(refinements).toBeGreaterThan(0);
  expect([...seen].sort()).toEqual([...LAYERS].sort());
  // A screen that is requested twice opens only once, and logs this message.
  expect(game.errors.filter((text) => !text.startsWith('错误的进入2次界面加载'))).toEqual([]);
});
