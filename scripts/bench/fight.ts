import type { Page } from 'playwright-core';
import { openGamePage } from '../lib/game-page';
import { VALUES_PER_QUAD, type RecordedFrames } from './recorded-frames';

/** Number of frames in each measurement. PixiJS repeats the recorded frames until it has drawn this many. */
export const FRAMES = 168;
const RECORDED_FRAMES = 40;

/** The script time doesn't depend on the screen size, but a small screen is faster to draw without a GPU. */
export const SCREEN = { width: 360, height: 640 };

/** Code that runs in the page. Sets up a crowded street with shots, fires and pets, where no unit dies. */
export const FIGHT = `
  const { gd } = game;
  const g = gd.mgr_game;
  gd.mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: 3 });
  await game.step(1.5);
  for (const { ts } of [...g.allloadMon.values()]) ts.clearMySelf();
  const hero = g.playerTs;
  const layer = hero.node.parent;
  const add = (node, x, y) => {
    layer.addChild(node);
    node.setPosition(hero.node.x + x, hero.node.y + y);
    node.active = true;
    return node;
  };
  const immortal = (unit) => {
    unit.curRoleDt.hp = 1e12;
    if ('maxRoleHp' in unit) unit.maxRoleHp = 1e12;
    else unit.maxHp = 1e12;
  };
  for (let i = 0; i < 47; i++) {
    const angle = i * 2.4;
    const radius = 90 + i * 8;
    const type = [1, 2, 3, 6, 9, 12, 15, 18, 19, 21][i % 10];
    const ts = add(gd.mgr_pool.createN_mon(), Math.cos(angle) * radius, Math.sin(angle) * radius).getComponent('pre_mon');
    const Id = 'map_1_m' + i + '_' + type;
    ts.initInfo(type, Id);
    immortal(ts);
    g.allloadMon.set(Id, { Id, mapId: g.inMapType, type, ts, mapType: 1 });
    ts.initSetResponMon();
  }
  gd.netData.weaponBag[9001] = { type: 12, level: 1 };
  const arm = (unit, setsFires) => {
    gd.heroOf(unit.id).weapon_lr = 9001;
    unit.updateRoleDt();
    immortal(unit);
    if (setsFires) unit.curAllRoleSkillDt = [{ skillType: 18, sB: 0.2, sG: 0.6, sO: 0 }];
  };
  arm(hero);
  for (const [i, uid] of Object.keys(gd.netData.friendInfo).slice(0, 3).map(Number).entries()) {
    const Id = 'fri_' + uid;
    if (g.allloadFriend.has(Id)) g.allloadFriend.get(Id).ts.clearMySelf();
    const ts = add(gd.mgr_pool.createN_friend(), 50 * (i - 1), 40).getComponent('pre_friend');
    ts.initInfo(Id, uid);
    g.allloadFriend.set(Id, { Id, ts });
    arm(ts, !i);
  }
  for (const type of [2, 3, 5]) {
    const ts = add(gd.gameTool.getPetNode(), 30 * type, -30).getComponent('pre_pet');
    ts.initInfo('pet_' + type, type, type, '');
    g.allloadPet.set('pet_' + type, { Id: 'pet_' + type, ts });
  }
  gd.netData.bullet = 1e9;
  gd.setWeapomAtkType(2);
  // Fight for half a minute first, so that the browser optimizes the code.
  await game.step(30);
  await game.runFrames(300);
`;

/** Code that runs in the page. Sets up wave 60 of an endless defence with an immortal team. */
export const ENDLESS = `
  const { gd } = game;
  const g = gd.mgr_game;
  const { showModeRun } = await import('/scripts/lib/shots/mode-run.ts');
  showModeRun(gd, 'endLessDef', 60);
  await game.until(() => game.find('layer_selectSkill'), 600_000);
  // Choose the skills earned in the previous waves.
  while (game.find('layer_selectSkill')) {
    await game.step(0.6);
    await game.tap('layer_selectSkill/btn_skill0');
  }
  await game.until(() => g.playerTs && !g.isPause, 600_000);
  g.playerTs.curRoleDt.hp = g.playerTs.maxRoleHp = 1e12;
  for (const { ts } of g.allloadFriend.values()) ts.curRoleDt.hp = ts.maxHp = 1e12;
  await game.step(12);
  await game.runFrames(300);
`;

/**
 * Code that runs in the page. Sets up a duel of twelve immortal heroes, each with a gun and two skills, and their pets.
 */
export const DUEL = `
  const { gd } = game;
  const { showDuel } = await import('/scripts/lib/shots/duel.ts');
  for (const uid of gd.gameTool.getHeroUids()) Object.assign(gd.heroOf(uid), { weapon_lr: 9001 });
  gd.netData.weaponBag[9001] = { type: 12, level: 1 };
  gd.netData.followPets = Object.keys(gd.netData.petBag).slice(0, 3).map(Number);
  showDuel(gd);
  await game.until(() => gd.mgr_game.pvpIsInit, 600_000);
  const all = [0, 1].flatMap((side) => gd.mgr_game.duelists(side));
  const skills = [[12, 0.5, 20, 2], [13, 1, 20, 0], [14, 0.3, 0.5, 0.4], [15, 0.2, 2, 0], [18, 0.2, 0.6, 0], [19, 0.3, 0.6, 0],
    [20, 1.5, 0.2, 3], [21, 0.3, 0.4, 0]];
  for (const [i, unit] of all.entries()) {
    unit.curRoleDt.hp = unit.maxRoleHp = 1e15;
    unit.curAllRoleSkillDt = [i, i + 3].map((n) => {
      const [skillType, sB, sG, sO] = skills[n % skills.length];
      return { skillType, sB, sG, sO };
    });
    unit.addShield(1e12);
  }
  await game.step(15);
  await game.runFrames(300);
`;

/**
 * Returns the script time per frame in milliseconds. Measures processor time, so other programs don't affect the
 * result.
 */
export async function scriptTime(page: Page, run: () => Promise<unknown>): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const spent = async (): Promise<number> => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ScriptDuration')!.value * 1000;
  };
  const before = await spent();
  await run();
  const time = ((await spent()) - before) / FRAMES;
  await session.detach();
  return time;
}

export const quadsPerFrame = ({ frames }: RecordedFrames): number =>
  frames.reduce((sum, frame) => sum + frame.length / VALUES_PER_QUAD, 0) / frames.length;

export interface BenchFight {
  page: Page;
  /** Sample frames of the fight. */
  recorded: RecordedFrames;
  time(): Promise<number>;
  /** Returns the current number of quads per frame. It changes as the fight continues. */
  countQuads(): Promise<number>;
  close(): Promise<void>;
}

export async function openFight(setupCode: string): Promise<BenchFight> {
  const gamePage = await openGamePage({ save: 'rich', day: 20, ...SCREEN });
  const { page } = gamePage;
  await page.evaluate(`(async () => { ${setupCode} })()`);
  const record = (count: number): Promise<RecordedFrames> =>
    page.evaluate(
      `import('/scripts/bench/recorded-frames.ts').then(({ recordFrames }) => recordFrames(${count}, game.step))`,
    );
  const recorded = await record(RECORDED_FRAMES);
  return {
    page,
    recorded,
    time: () => scriptTime(page, () => page.evaluate(`game.runFrames(${FRAMES})`)),
    countQuads: async () => quadsPerFrame(await record(8)),
    close: () => gamePage.close(),
  };
}
