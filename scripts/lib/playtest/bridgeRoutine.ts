import { enums } from '../../../src/configs';
import { distance } from '../../../src/engine';
import type { gamePlayer } from '../../../src/views/units/gamePlayer';
import { EXTRA_GUN_REACH } from '../../../src/views/units/hero/aim';
import type { TestGame } from '../../../headless/harness';

const EXTRA_REACH = EXTRA_GUN_REACH[enums.gameMode.brokenBridge]!;

/** One attempt at a level of the broken bridge, by a player who has just reached that level. */
export interface BridgeRun {
  day: number;
  level: number;
  isWon: boolean;
  seconds: number;
  /** The longest time without a zombie within range of any gun, in seconds. */
  longestCalm: number;
  /** Lowest health of any tower during the run, as a fraction. */
  towerHealth: number;
}

/** Tracks the lowest health of the towers, and the longest time without a zombie within range. */
export class BridgeWatch {
  longestCalm = 0;
  towerHealth = 1;
  private calm = 0;
  private fullHealth = 1;

  constructor(private readonly game: TestGame) {}

  update(seconds: number): void {
    const { playerTs, allloadFriend, allloadMon, allloadDefBulid: towers } = this.game.gd.mgr_game;
    const heroes = [playerTs, ...[...allloadFriend.values()].map(({ ts }) => ts)] as (gamePlayer | null)[];
    if (!towers.size || !heroes[0]) return;
    for (const { ts } of towers.values()) {
      this.fullHealth = Math.max(this.fullHealth, ts.buildHp);
      this.towerHealth = Math.min(this.towerHealth, ts.buildHp / this.fullHealth);
    }
    const isInReach = [...allloadMon.values()].some(({ ts: zombie }) =>
      heroes.some((hero) => distance(hero!.node, zombie.node) < hero!.curWeaponInfo.atkRange + EXTRA_REACH),
    );
    this.calm = isInReach ? 0 : this.calm + seconds;
    this.longestCalm = Math.max(this.longestCalm, this.calm);
  }
}

const LEVELS_PER_LINE = 10;

/** Returns one line for every ten levels, or for each of the given levels. */
export function describeBridge(runs: readonly BridgeRun[], levels: readonly number[] = []): string[] {
  const bands = levels.length
    ? levels.map((level) => [level, level])
    : Array.from({ length: 10 }, (_, i) => [i * LEVELS_PER_LINE + 1, (i + 1) * LEVELS_PER_LINE]);
  return bands.flatMap(([from, to]) => {
    const tries = runs.filter(({ level }) => level >= from && level <= to);
    if (!tries.length) return [];
    const won = tries.filter(({ isWon }) => isWon);
    const span = (values: number[]): string => `${Math.min(...values).toFixed(0)} to ${Math.max(...values).toFixed(0)}`;
    return [
      `bridge ${from === to ? from : `${from}-${to}`}, days ${span(tries.map(({ day }) => day))}: ` +
        `won ${won.length} of ${tries.length}` +
        (won.length
          ? ` in ${span(won.map(({ seconds }) => seconds))} s, towers ${span(won.map(({ towerHealth }) => 100 * towerHealth))}%`
          : '') +
        `, at most ${Math.max(...tries.map(({ longestCalm }) => longestCalm)).toFixed(0)} s without a zombie within range`,
    ];
  });
}
