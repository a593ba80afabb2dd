import { enums } from '../../../src/configs';
import { distance, type Point } from '../../../src/engine';
import type { gamePlayer } from '../../../src/views/units/gamePlayer';
import type { TestGame } from '../../../headless/harness';
import type { Hand } from './hand';
import { WalkGrid } from './pathfinding';
import { topScreen } from './visibleUi';

/** A way to fight at night. */
interface NightHands {
  /** Seconds until the player reacts to what he sees. */
  reaction: number;
  /** Whether the player retreats from crowds and shoots from a distance. Otherwise, he never retreats. */
  backsOff: boolean;
  /** The player uses a bandage below this fraction of health. */
  healsBelow: number;
}
const HANDS: Readonly<Partial<Record<string, NightHands>>> = {
  backsOff: { reaction: 0.25, backsOff: true, healsBelow: 0.6 },
  slow: { reaction: 0.8, backsOff: false, healsBelow: 0.3 },
};

/** The result of one night. The player fights with the gear that he had in the morning. */
export interface NightRun {
  day: number;
  hands: string;
  isHeld: boolean;
  seconds: number;
  /** Lowest health during the night, as a fraction. */
  lowestHealth: number;
  bandages: number;
  /** Number of zombies that are left at the end. */
  left: number;
}

const medianOf = (values: number[]): number => values.sort((a, b) => a - b)[values.length >> 1] ?? 0;

/** Returns one line for each combination of a day and a way to fight. */
export function describeNights(runs: readonly NightRun[]): string[] {
  const groups = new Map<string, NightRun[]>();
  for (const run of runs) {
    const key = `night ${String(run.day).padStart(3)}, ${run.hands.padEnd(8)}`;
    groups.set(key, [...(groups.get(key) ?? []), run]);
  }
  return [...groups]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([key, all]) => {
      const held = all.filter(({ isHeld }) => isHeld);
      const health = medianOf(all.map(({ lowestHealth }) => lowestHealth));
      const toOne = all.filter(({ left }) => left === 1).length;
      return (
        `${key} held ${held.length} of ${all.length} in ${medianOf(held.map(({ seconds }) => seconds)).toFixed(0)} s, ` +
        `health ${Math.round(100 * health)}% at worst, bandages ${medianOf(all.map(({ bandages }) => bandages))}` +
        (toOne ? `, ${toOne} lost to a single zombie` : '')
      );
    });
}

/** Fraction of the hero's health at the start of the night, after the fights in the streets. */
const HEALTH_AT_DUSK = 0.8;
/** Seconds after which a night counts as stuck. */
const MAX_TIME = 240;
const BANDAGE_INTERVAL = 0.9;
/** Minimum distance from zombies while the hero uses a gun, and while he uses a blade. */
const ROOM_TO_SHOOT = 190;
const ROOM_TO_STRIKE = 90;
const ESCAPE_STEP = 90;
const ESCAPE_DIRECTIONS = 16;
/** Weight of the distance from the centre of the camp, relative to the distance from the zombies. */
const PULL_TO_MIDDLE = 0.05;

/** Starts the night of this day, as if the player had just won the day's sortie. */
export async function beginNight(game: TestGame, hand: Hand, day: number): Promise<void> {
  const { gd } = game;
  const { mgr_game, netData } = gd;
  netData.surviveDay = day;
  mgr_game.updateDay();
  mgr_game.toNight();
  netData.playerInfo.hp = Math.round(netData.playerInfo.maxHp * HEALTH_AT_DUSK);
  gd.open('layer_crossStage', enums.drive.home).onOpen(() =>
    gd.emit('onInitShowMap', { targeMapId: 0, fromId: enums.mapType.outMap }),
  );
  await game.until(() => mgr_game.isNightWave && !mgr_game.isPause && mgr_game.playerTs, `night ${day}`);
  await hand.wait(0.2);
}

/** Fights until morning or until the hero dies. */
export async function fightNight(
  game: TestGame,
  hand: Hand,
  name: string,
  actByHabit: () => Promise<void>,
): Promise<NightRun> {
  const { mgr_game, netData } = game.gd;
  const hands = HANDS[name];
  const grid = new WalkGrid(game, game.node('pre_camp'));
  const { curDay: day } = mgr_game;
  const [from, bandages] = [game.now, netData.bandage];
  let [lowestHealth, healedAt] = [1, 0];
  while (mgr_game.isNightWave && topScreen(game)?.name !== 'layer_dayEnd' && game.now < from + MAX_TIME * 1000) {
    const hero = mgr_game.playerTs as gamePlayer;
    const health = hero.curRoleDt.hp / hero.maxRoleHp;
    lowestHealth = Math.min(lowestHealth, health);
    if (!hands) {
      await actByHabit();
      continue;
    }
    const { reaction, backsOff, healsBelow } = hands;
    const foes = [...mgr_game.allloadMon.values()].map(({ ts: { node } }) => node);
    foes.sort((a, b) => distance(a, hero.node) - distance(b, hero.node));
    if (health < healsBelow && netData.bandage && game.now > healedAt + BANDAGE_INTERVAL * 1000) {
      hand.steer(0, 0);
      healedAt = game.now;
      await hand.tap('btn_treat');
      continue;
    }
    const way = (backsOff && wayOut(grid, hero, foes)) || wayIn(grid, hero, foes[0]);
    hand.steer(way?.x ?? 0, way?.y ?? 0);
    await hand.wait(reaction);
  }
  hand.steer(0, 0);
  const left = mgr_game.zombiesToCome + mgr_game.allloadMon.size;
  return {
    ...{ day, hands: name, isHeld: !left, left, lowestHealth: left ? 0 : lowestHealth },
    ...{ seconds: (game.now - from) / 1000, bandages: bandages - netData.bandage },
  };
}

/**
 * Returns the direction in which the hero escapes from zombies that are too close, or null if he doesn't need to escape
 * or can't.
 */
function wayOut(grid: WalkGrid, { node: hero, holdsBlade }: gamePlayer, foes: readonly Point[]): Point | null {
  const room = holdsBlade ? ROOM_TO_STRIKE : ROOM_TO_SHOOT;
  const near = foes.filter((foe) => distance(foe, hero) < room);
  if (near.length < (holdsBlade ? 2 : 1) || foes.length < 2) return null;
  let best: Point | null = null;
  let max = -Infinity;
  for (let i = 0; i < ESCAPE_DIRECTIONS; i++) {
    const angle = (i / ESCAPE_DIRECTIONS) * 2 * Math.PI;
    const way = { x: Math.cos(angle), y: Math.sin(angle) };
    const to = { x: hero.x + way.x * ESCAPE_STEP, y: hero.y + way.y * ESCAPE_STEP };
    if (!grid.isLineFree(hero, to) || !grid.isFree(to)) continue;
    const score = Math.min(...foes.map((foe) => distance(foe, to))) - PULL_TO_MIDDLE * Math.hypot(to.x, to.y);
    if (score > max) [max, best] = [score, way];
  }
  return best;
}

/** Returns the direction to the nearest zombie, or null if it is within range. */
function wayIn(grid: WalkGrid, { node: hero, curWeaponInfo: weapon }: gamePlayer, foe?: Point): Point | null {
  const range = weapon.atkRange * 0.8;
  if (!foe || distance(foe, hero) < range) return null;
  const next = grid.findPath(hero, (at) => distance(at, foe) < range)?.[3];
  return next ? { x: next.x - hero.x, y: next.y - hero.y } : { x: foe.x - hero.x, y: foe.y - hero.y };
}
