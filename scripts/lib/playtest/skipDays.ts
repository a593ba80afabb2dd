/*
 * Raises the levels and worn gear of the strongest heroes in place, then moves the game's day
 * forward. Each hero's goal is his own earlier strength times the growth of the curve between the
 * two days, so a hero who was ahead of the curve stays ahead. Levels are added first, and gear
 * only makes up what is still lacking.
 */
import { heroAttack, heroDefence, heroLevel, heroHealth } from '../../../content/curve';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { PARTY_SIZE } from '../../../src/center/gameTool/heroRules';
import { computeHeroStats, statSourcesOf } from '../../../src/center/heroBuild';
import type { GD } from '../../../src/center/GD';
import { defines, enums } from '../../../src/configs';

const { armor, belt, helmet } = enums.equipType;
/** Number of levels that a piece of gear gains at a time. */
const LEVELS_AT_ONCE = 3;

/**
 * Defence equal to `halvingDefence` doubles the health: 100 hp count as 200.
 */
const effectiveHealth = (hp: number, def: number): number => hp * (1 + def / defines.halvingDefence);
const expectedHealth = (day: number): number => effectiveHealth(heroHealth(day), heroDefence(day));

/**
 * Skips to a later day without playing. The best heroes get stronger by the same factor as the baseline player in
 * content/curve.ts.
 */
export function skipToDay(gd: GD, day: number): void {
  const { gameTool, mgr_game, netData } = gd;
  const from = mgr_game.curDay;
  const best = gameTool
    .getHeroUids()
    .sort((a, b) => gameTool.getHeroSortKeyWithoutFavourites(b) - gameTool.getHeroSortKeyWithoutFavourites(a));
  for (const uid of best.slice(0, 1 + 2 * PARTY_SIZE)) {
    const hero = gd.heroOf(uid);
    const strength = (): { attack: number; effectiveHealth: number } => {
      const { stats } = computeHeroStats(gd, statSourcesOf(gd, uid));
      return { attack: Math.max(stats.atk1, stats.atk2), effectiveHealth: effectiveHealth(stats.hp, stats.def) };
    };
    // Must be measured before the level rises, or the level's gain would come on top of the
    // factor.
    const before = strength();
    hero.level += heroLevel(day) - heroLevel(from);
    const growGear = (goal: keyof typeof before, factor: number, isPart: (kind: number) => boolean): void => {
      const kinds = GEAR_KINDS.filter(isPart);
      let isGrowing = true;
      // Checked once per round, so all pieces of the group grow evenly and the last round may
      // overshoot the goal.
      while (isGrowing && strength()[goal] < before[goal] * factor) {
        // Stays false if no worn piece can grow, which ends the loop even if the goal is out of
        // reach.
        isGrowing = false;
        for (const kind of kinds) {
          const equipped = gameTool.getWornPieces(hero)[GEAR_KINDS.indexOf(kind)];
          if (!equipped) continue;
          const { cap } = gameTool.levelInfoOf(kind, equipped.id)!;
          const next = gameTool.getMergedType(kind, equipped.type);
          // With a cap of 10, level 8 becomes 10, not 11. Only a piece at its cap changes its
          // type.
          if (equipped.level < cap) equipped.level = Math.min(equipped.level + LEVELS_AT_ONCE, cap);
          else if (next) equipped.type = next;
          else continue;
          isGrowing = true;
        }
      }
    };
    const armourKinds: readonly number[] = [armor, belt, helmet];
    growGear('effectiveHealth', expectedHealth(day) / expectedHealth(from), (kind) => armourKinds.includes(kind));
    growGear('attack', heroAttack(day) / heroAttack(from), (kind) => !armourKinds.includes(kind));
    // Comes after the gear has grown, because gear counts towards maximum health. Also heals the
    // hero fully.
    hero.maxHp = hero.hp = computeHeroStats(gd, statSourcesOf(gd, uid)).stats.hp;
  }
  netData.surviveDay = day;
  mgr_game.curDay = day;
}
