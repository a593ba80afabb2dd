import { attack, defence, heroLevel, health } from '../../../content/curve';
import { GEAR_KINDS } from '../../../src/center/gameTool/gearPieces';
import { PARTY_SIZE } from '../../../src/center/gameTool/heroRules';
import { buildHero, heroBuildInput } from '../../../src/center/heroBuild';
import type { GD } from '../../../src/center/GD';
import { defines, enums } from '../../../src/configs';
import { SIDES } from '../../../src/views/units/hero/side';

const { armor, belt, helmet } = enums.equipType;
/** Levels that a piece gains at once. */
const STEP = 3;

const tough = (hp: number, def: number): number => hp * (1 + def / defines.halvingDefence);
const sturdy = (day: number): number => tough(health(day), defence(day));

/** Days go by that nobody has played: he and whoever goes along become as much stronger as the curve does. */
export function skipToDay(gd: GD, day: number): void {
  const { gameTool, mgr_game, netData } = gd;
  const from = mgr_game.curDay;
  const best = gameTool.getHeroUids().sort((a, b) => gameTool.getHeroBaseSortKey(b) - gameTool.getHeroBaseSortKey(a));
  for (const uid of best.slice(0, 1 + 2 * PARTY_SIZE)) {
    const hero = gd.heroOf(uid);
    const worth = (): { attack: number; life: number } => {
      const { role } = buildHero(gd, heroBuildInput(gd, uid), SIDES.hero.attackBonusIndex);
      return { attack: Math.max(role.atk1, role.atk2), life: tough(role.hp, role.def) };
    };
    const before = worth();
    hero.level += heroLevel(day) - heroLevel(from);
    const grow = (goal: keyof typeof before, factor: number, isPart: (kind: number) => boolean): void => {
      const kinds = GEAR_KINDS.filter(isPart);
      let isGrowing = true;
      while (isGrowing && worth()[goal] < before[goal] * factor) {
        isGrowing = false;
        for (const kind of kinds) {
          const equipped = gameTool.getWornPieces(hero)[GEAR_KINDS.indexOf(kind)];
          if (!equipped) continue;
          const { cap } = gameTool.levelInfoOf(kind, equipped.id)!;
          const next = gameTool.getNextType(kind, equipped.type);
          if (equipped.level < cap) equipped.level = Math.min(equipped.level + STEP, cap);
          else if (next) equipped.type = next;
          else continue;
          isGrowing = true;
        }
      }
    };
    const guards: readonly number[] = [armor, belt, helmet];
    grow('life', sturdy(day) / sturdy(from), (kind) => guards.includes(kind));
    grow('attack', attack(day) / attack(from), (kind) => !guards.includes(kind));
    hero.maxHp = hero.hp = buildHero(gd, heroBuildInput(gd, uid), SIDES.hero.attackBonusIndex).role.hp;
  }
  netData.surviveDay = day;
  mgr_game.curDay = day;
}
