/** Fights that happen in the same way every time, frame by frame. */
import { randomNumbers } from '../../content/world/random';
import { enums } from '../../src/configs';
import { director, env, preloadTextures } from '../../src/engine';
import { pre_mon } from '../../src/views/units/zombie/pre_mon';
import type { gamePlayer } from '../../src/views/units/gamePlayer';
import type { Film } from '../lib/film/page';
import '../lib/film/page';

const { film } = window as unknown as { film: Film };
const { gd } = film;
const { mgr_game, mgr_pool, mgr_event } = gd;
const { gameMode, mapType, uiWindowType } = enums;

const KINDS = [1, 2, 3, 6, 9, 12, 15, 18, 19, 21];
const MOST = 45;
/** Health with which they come: they fall as fast as others follow. */
const WEAK = 60;
/** Frames between two that come. */
const PACE = 6;

/** From now on chance falls as it always does. */
async function begin(): Promise<void> {
  await film.until(() => preloadTextures(director.scene), 60_000);
  env.random = randomNumbers(1);
}

function heal(): void {
  const hero = mgr_game.playerTs as gamePlayer | null;
  if (hero?.node) hero.curRoleDt.hp = hero.maxRoleHp = 1e12;
}

const fights = {
  /** A street that never gets empty. */
  async street(): Promise<void> {
    gd.setIsSaveCache(false);
    mgr_game.setCurUiWindow(uiWindowType.outMap);
    mgr_game.setGameModeType(gameMode.normal);
    mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: mapType.camp });
    await film.until(() => mgr_game.playerTs);
    await film.step(1);
    mgr_event.emit('onMapLoadCancel');
    gd.netData.bullet = 1e9;
    gd.setWeapomAtkType(2);
    let frame = 0;
    director.on('layout', () => {
      heal();
      const hero = mgr_game.playerTs;
      if (!hero?.node || ++frame % (2 * PACE) || mgr_game.allloadMon.size >= MOST) return;
      const type = KINDS[(frame / PACE / 2) % KINDS.length];
      const node = mgr_pool.createN_mon();
      hero.node.parent!.addChild(node);
      node.setPosition(hero.node.x + 330 * Math.cos(frame), hero.node.y + 420 * Math.sin(frame));
      const ts = node.getComponent(pre_mon)!;
      const Id = `map_1_f${frame}_${type}`;
      ts.initInfo(type, Id, WEAK);
      mgr_game.allloadMon.set(Id, { Id, mapId: mgr_game.inMapType, type, ts, mapType: mapType.outMap });
      ts.initSetResponMon();
    });
    await film.step(2);
    await begin();
  },

  async night(): Promise<void> {
    gd.setIsSaveCache(false);
    mgr_game.toNight();
    gd.netData.northLines = Object.keys(gd.netData.friendInfo).slice(0, 3).map(Number);
    mgr_event.emit('onInitShowMap', { targeMapId: 0, fromId: mapType.outMap });
    await film.until(() => mgr_game.isNightWave && mgr_game.playerTs);
    await film.step(0.5);
    await begin();
    mgr_event.emit('onCampMonWave');
    director.on('layout', heal);
  },
};
Object.assign(window, { fights });
