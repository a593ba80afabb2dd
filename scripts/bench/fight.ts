import type { Page } from 'playwright-core';
import { openFilm } from '../lib/film';
import { FIELDS, type RecordedFrames } from './recorded-frames';

/** Frames that are measured, and those whose pictures the bare renderer draws. */
export const FRAMES = 168;
const KEPT = 40;

/** A small one: the script has as much to do, and a machine without a graphics card less. */
export const SCREEN = { width: 360, height: 640 };

/** Runs in the game: everybody on one street, nobody falls, everything that can fly or burn does. */
export const FIGHT = `
  const { gd } = film;
  const g = gd.mgr_game;
  gd.mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: 3 });
  await film.step(1.5);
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
    const far = 90 + i * 8;
    const type = [1, 2, 3, 6, 9, 12, 15, 18, 19, 21][i % 10];
    const ts = add(gd.mgr_pool.createN_mon(), Math.cos(angle) * far, Math.sin(angle) * far).getComponent('pre_mon');
    const Id = 'map_1_m' + i + '_' + type;
    ts.initInfo(type, Id);
    immortal(ts);
    g.allloadMon.set(Id, { Id, mapId: g.inMapType, type, ts, mapType: 1 });
    ts.initSetResponMon();
  }
  gd.netData.weaponBag[9001] = { type: 12, level: 1 };
  const arm = (unit, isBurning) => {
    gd.heroOf(unit.id).weapon_lr = 9001;
    unit.updateRoleDt();
    immortal(unit);
    // Some of his shots set the ground on fire.
    if (isBurning) unit.curAllRoleSkillDt = [{ skillType: 18, sB: 0.2, sG: 0.6, sO: 0 }];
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
  // Browsers make quick what runs often: half a minute of fight, most of which nobody has to see.
  await film.step(30);
  await film.run(300);
`;

/** Wave 60 of an endless defence, as players begin it, by people who stand it. */
export const ENDLESS = `
  const { gd } = film;
  const g = gd.mgr_game;
  const { showSortie } = await import('/scripts/lib/shots/sortie.ts');
  showSortie(gd, 'endLessDef', 60);
  await film.until(() => film.find('layer_selectSkill'), 600_000);
  // What the waves behind them have earned.
  while (film.find('layer_selectSkill')) {
    await film.step(0.6);
    await film.tap('layer_selectSkill/btn_skill0');
  }
  await film.until(() => g.playerTs && !g.isPause, 600_000);
  g.playerTs.curRoleDt.hp = g.playerTs.maxRoleHp = 1e12;
  for (const { ts } of g.allloadFriend.values()) ts.curRoleDt.hp = ts.maxHp = 1e12;
  await film.step(12);
  await film.run(300);
`;

/** Twelve heroes with guns, pets and all that heroes can do, two skills each; nobody falls, so nobody draws a blade. */
export const DUEL = `
  const { gd } = film;
  const { showDuel } = await import('/scripts/lib/shots/duel.ts');
  for (const uid of gd.gameTool.getHeroUids()) Object.assign(gd.heroOf(uid), { weapon_lr: 9001 });
  gd.netData.weaponBag[9001] = { type: 12, level: 1 };
  gd.netData.followPets = Object.keys(gd.netData.petBag).slice(0, 3).map(Number);
  showDuel(gd);
  await film.until(() => gd.mgr_game.pvpIsInit, 600_000);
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
  await film.step(15);
  await film.run(300);
`;

/** Milliseconds of script in a frame by the processor's clock, which stands while others use it. */
export async function scriptTime(page: Page, run: () => Promise<unknown>): Promise<number> {
  const phone = await page.context().newCDPSession(page);
  await phone.send('Performance.enable', { timeDomain: 'threadTicks' });
  const spent = async (): Promise<number> => {
    const { metrics } = await phone.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ScriptDuration')!.value * 1000;
  };
  const before = await spent();
  await run();
  const time = ((await spent()) - before) / FRAMES;
  await phone.detach();
  return time;
}

/** Pictures in a frame, on average. */
export const picturesOf = ({ frames }: RecordedFrames): number =>
  frames.reduce((sum, frame) => sum + frame.length / FIELDS, 0) / frames.length;

export interface BenchFight {
  page: Page;
  /** What some of its frames show. */
  drawn: RecordedFrames;
  time(): Promise<number>;
  /** What a frame shows now: the fight goes on. */
  pictures(): Promise<number>;
  close(): Promise<void>;
}

export async function openFight(scene: string): Promise<BenchFight> {
  const film = await openFilm({ save: 'rich', day: 20, ...SCREEN });
  const { page } = film;
  await page.evaluate(`(async () => { ${scene} })()`);
  const note = (count: number): Promise<RecordedFrames> =>
    page.evaluate(
      `import('/scripts/bench/recorded-frames.ts').then(({ recordFrames }) => recordFrames(${count}, film.step))`,
    );
  const drawn = await note(KEPT);
  return {
    page,
    drawn,
    time: () => scriptTime(page, () => page.evaluate(`film.run(${FRAMES})`)),
    pictures: async () => picturesOf(await note(8)),
    close: () => film.close(),
  };
}
