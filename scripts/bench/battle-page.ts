/** Fights that run identically every time, frame by frame. */
import { randomGenerator } from '../../content/world/random';
import { enums } from '../../src/configs';
import { director, env, preloadTextures } from '../../src/engine';
import { preloadFightArt } from '../../src/views/effects/fightArt';
import { pre_mon } from '../../src/views/units/zombie/pre_mon';
import type { gamePlayer } from '../../src/views/units/gamePlayer';
import type { GameApi } from '../lib/game-page/page';
import '../lib/game-page/page';

const { game } = window as unknown as { game: GameApi };
const { gd } = game;
const { mgr_game, mgr_pool, mgr_event } = gd;
const { gameMode, mapType, uiWindowType } = enums;

const ZOMBIE_IDS = [1, 2, 3, 6, 9, 12, 15, 18, 19, 21];
const MAX_ZOMBIES = 45;
/** Low enough that zombies die as fast as new ones spawn. */
const ZOMBIE_HEALTH = 60;
/** Number of layout passes between two new zombies. Each frame has two passes. */
const SPAWN_INTERVAL = 12;

/** Loads everything that the game loads before a fight, then makes random numbers repeatable. */
async function makeRepeatable(): Promise<void> {
  // The generator is replaced only after the wait, so random numbers drawn while loading can't
  // shift the sequence that starts from seed 1.
  await game.until(() => preloadFightArt() && preloadTextures(director.scene), 60_000);
  env.random = randomGenerator(1);
}

function heal(): void {
  const hero = mgr_game.playerTs as gamePlayer | null;
  // Runs on each layout event, so damage taken between two events doesn't add up. The maximum is
  // raised along with the current value. There may be no hero yet, or one without a node.
  if (hero?.node) hero.curRoleDt.hp = hero.maxRoleHp = 1e12;
}

const fights = {
  /** A street that never runs out of zombies. */
  async street(): Promise<void> {
    gd.setIsSaveCache(false);
    mgr_game.setCurUiWindow(uiWindowType.outMap);
    mgr_game.setGameModeType(gameMode.normal);
    mgr_event.emit('onInitShowMap', { targeMapId: 1, fromId: mapType.camp });
    await game.until(() => mgr_game.playerTs);
    await game.step(1);
    mgr_event.emit('onMapLoadCancel');
    gd.netData.bullet = 1e9;
    gd.setWeapomAtkType(2);
    let layouts = 0;
    director.on('layout', () => {
      heal();
      const hero = mgr_game.playerTs;
      // The counter goes up only while the hero has a node, because `||` stops at the first true
      // operand. Passes whose count isn't a multiple of 12 end here, and so do those with 45
      // zombies already registered.
      if (!hero?.node || ++layouts % SPAWN_INTERVAL || mgr_game.allloadMon.size >= MAX_ZOMBIES) return;
      // Pass 12 gives index 1, which is type 2. Pass 120 gives index 10 % 10 = 0, which is type 1.
      const type = ZOMBIE_IDS[(layouts / SPAWN_INTERVAL) % ZOMBIE_IDS.length];
      const node = mgr_pool.createN_mon();
      hero.node.parent!.addChild(node);
      // The pass count serves as an angle in radians, so zombies appear on an ellipse around the
      // hero, at offsets that depend on no random number.
      node.setPosition(hero.node.x + 330 * Math.cos(layouts), hero.node.y + 420 * Math.sin(layouts));
      const zombie = node.getComponent(pre_mon)!;
      // The count makes each Id unique: pass 12 gives `map_1_f12_2`.
      const Id = `map_1_f${layouts}_${type}`;
      zombie.initInfo(type, Id, ZOMBIE_HEALTH);
      mgr_game.allloadMon.set(Id, { Id, mapId: mgr_game.inMapType, type, ts: zombie, mapType: mapType.outMap });
      zombie.initSetResponMon();
    });
    await game.step(2);
    await makeRepeatable();
  },

  async night(): Promise<void> {
    gd.setIsSaveCache(false);
    mgr_game.toNight();
    gd.netData.northLines = Object.keys(gd.netData.friendInfo).slice(0, 3).map(Number);
    mgr_event.emit('onInitShowMap', { targeMapId: 0, fromId: mapType.outMap });
    await game.until(() => mgr_game.isNightWave && mgr_game.playerTs);
    await game.step(0.5);
    await makeRepeatable();
    // The wave is started after the generator has been replaced, so it begins with the seeded
    // sequence.
    mgr_event.emit('onCampMonWave');
    director.on('layout', heal);
  },
};
Object.assign(window, { fights });
