import type { Point } from '../../../engine';
import { env } from '../../../engine';
import { SIDE_EVENTS, SIDE_FIELDS } from '../shared/sideNames';
import type { HeroUnit } from '../hero/heroUnit';

/** A pet with quills fires a ring of them after this many attacks by its owner. */
const ATTACKS_PER_QUILL_RING = 5;
const NOWHERE: Point = { x: 0, y: 0 };

/**
 * Orders the hero's pets to join an attack. Depending on its skill, a pet joins every fifth attack, every attack, or
 * random attacks.
 */
export function orderPets(hero: HeroUnit, target: Point, monId: string, isGun: boolean): void {
  const { fighterRules, petSkill, petSkill2, petSkill3, curRoleDt } = hero;
  const { orderAttack, orderQuills, orderSandThrow } = SIDE_EVENTS[fighterRules.side];
  const { attacksSinceQuills } = SIDE_FIELDS[fighterRules.side];
  const { mgr_game } = hero.gd;
  const pos = { x: target.x, y: target.y };
  if (petSkill2.length && ++mgr_game[attacksSinceQuills] >= ATTACKS_PER_QUILL_RING) {
    mgr_game[attacksSinceQuills] = 0;
    hero.emit(orderQuills, { atkNum: curRoleDt.atk2, pos: NOWHERE, monId: '' });
  }
  if (petSkill3.length) hero.emit(orderSandThrow, { atkNum: curRoleDt.atk1, pos, monId });
  if (petSkill.length && env.random() < petSkill[isGun ? 1 : 0]) {
    hero.emit(orderAttack, { atkNum: isGun ? curRoleDt.atk2 : curRoleDt.atk1, pos, monId });
  }
}
