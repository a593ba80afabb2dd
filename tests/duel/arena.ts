/*
 * Runs duels between given line-ups in a headless game and reports how they ended. TestArena.open
 * boots the game and loads the arena map once. After that, begin puts two teams on the field and
 * finish steps through the fight until the result is set, while fight does both. The duels share
 * one scene, one result and env.random, so each must be finished before the next begins.
 */
import { randomGenerator } from '../../content/world/random';
import type { GD } from '../../src/center/GD';
import type { FieldDuelist } from '../../src/center/gameMgr/duel';
import type { PvpLineup, PvpRival } from '../../src/center/gameTool/lineups';
import { enums } from '../../src/configs';
import { env } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import type { Duelist } from '../../src/views/units/hero/duelist';
import { prepareDuel } from '../../src/views/world/duel';
import { boot, type TestGame } from '../../headless/harness';

const { gameMode, mapType } = enums;
const ARENA_MAP = 90001;
/** Maximum length of a duel in seconds. A longer duel counts as endless. */
const MAX_DUEL_TIME = 600;

export interface DuelResult {
  isWon: boolean;
  /**
   * Counts whole steps of one second, because finish looks at the result only after each step.
   */
  seconds: number;
  /** Seconds until both teams switched to blades, or the length of the duel if they never did. */
  meleeSince: number;
  /** All damage numbers of the duel. Tests use them to check whether two duels are identical. */
  log: string;
}

export const rivalOf = (data: PvpLineup, roleTitle = 0): PvpRival => ({
  ...{ userId: 7, nickname: '对手', headpic: 1, avatarFrame: 1, rank: 3, roleTitle },
  data,
});

/** An arena in which tests run many duels, one after another. */
export class TestArena {
  /** Whether the player's side has won. Null during the fight. */
  result: boolean | null = null;

  /**
   * Private, because an instance is usable only once open has loaded the arena map.
   */
  private constructor(readonly game: TestGame) {
    const { mgr_game } = this.gd;
    // Don't open the result screens.
    mgr_game.finishRun = () => void (this.result = true);
    mgr_game.loseRun = () => void (this.result = false);
  }

  static async open(): Promise<TestArena> {
    const game = await boot({ scene, prepare: (gd) => gd.doneAllGuide() });
    await game.until(() => game.find('ui_gameTop'), 'start of play');
    const { gd } = game;
    // Listens before the map is requested, so the event can't be missed.
    const ready = game.hear('onClearCrossStage');
    gd.mgr_game.setGameModeType(gameMode.pvp);
    gd.mgr_event.emit('onInitShowMap', { targeMapId: ARENA_MAP, fromId: mapType.camp });
    await game.until(() => ready.length, 'the arena');
    return new TestArena(game);
  }

  get gd(): GD {
    return this.game.gd;
  }

  /** All heroes on the field, starting with the player's side. */
  get duelists(): Duelist[] {
    const { mgr_game } = this.gd;
    return [0, 1].flatMap((side) => mgr_game.duelists(side)) as (FieldDuelist & Duelist)[];
  }

  async begin(own: PvpLineup, rival: PvpLineup, seed: number, titles: [number, number] = [0, 0]): Promise<void> {
    const { gd, game } = this;
    const { mgr_game, mgr_event, mgr_table, gameTool, netData } = gd;
    // The first seed covers what is drawn while the teams are set up. The same seed is set again
    // once they are ready, so the number of draws during loading doesn't change the course of the
    // fight.
    env.random = randomGenerator(seed);
    mgr_event.emit('onClearMapNode', { curInMap: mapType.outMap });
    // Without this reset, finish would see the result of the previous duel and return at once.
    this.result = null;
    gameTool.pvpOwnInfo = own;
    gameTool.pvpRivalInfo = rivalOf(rival, titles[1]);
    netData.curUseRoleTitle = titles[0];
    const { start, brokenBridge } = mgr_table.getT_editerConfig().allMap![ARENA_MAP];
    const layer = game.node('pre_map/layer_content');
    for (const job of prepareDuel(gd, layer, ARENA_MAP, start, brokenBridge)) job();
    await game.until(() => this.duelists.every(({ isInitFinish }) => isInitFinish), 'both teams');
    env.random = randomGenerator(seed);
    mgr_game.beginRun();
    mgr_event.emit('onMapLoadCancel');
  }

  async fight(...who: Parameters<TestArena['begin']>): Promise<DuelResult> {
    await this.begin(...who);
    return this.finish();
  }

  async finish(): Promise<DuelResult> {
    const { game, gd } = this;
    const { mgr_event, mgr_game } = gd;
    const numbers: number[] = [];
    const listener = {};
    mgr_event.on('onShowDamage', ({ num }) => void numbers.push(num), listener);
    let seconds = 0;
    let meleeSince = 0;
    for (; this.result === null && seconds < MAX_DUEL_TIME; seconds++) {
      game.step(1);
      await game.waitForAnswers();
      // Moves along until the weapons change. If the change is first seen after step 41, the value
      // stays at 40.
      if (!mgr_game.pvpIsChangeWeapon) meleeSince = seconds + 1;
      for (const { curRoleDt, node, uId } of this.duelists) {
        const all = [curRoleDt.hp, curRoleDt.atk1, curRoleDt.atk2, curRoleDt.speed, node.x, node.y];
        // Checks after every second, so the error names the hero soon after a value such as NaN
        // appears.
        if (!all.every(Number.isFinite)) throw new Error(`hero ${uId} has an invalid value: ${all.join(' ')}`);
      }
    }
    // Otherwise the damage of later duels in this arena would also be added to this list.
    mgr_event.targetOff(listener);
    if (!numbers.every(Number.isFinite)) throw new Error(`invalid damage numbers: ${numbers.join(' ')}`);
    if (this.result === null) {
      // Lists who is still standing, with health and position, because a stalemate can't be
      // understood from the time alone.
      const left = this.duelists.map(({ uId, curRoleDt, node }) => `${uId} ${curRoleDt.hp} at ${node.x},${node.y}`);
      throw new Error(`the duel hasn't ended after ${MAX_DUEL_TIME} s: ${left.join('; ')}`);
    }
    return { isWon: this.result, seconds, meleeSince, log: numbers.join(' ') };
  }
}
