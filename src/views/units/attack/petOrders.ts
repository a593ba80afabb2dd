import type { Point } from '../../../engine';
import { env } from '../../../engine';
import { SIDE_EVENTS, SIDE_FIELDS } from '../shared/sideNames';
import type { HeroUnit } from '../hero/heroUnit';

/** One kind of pet throws a ring of quills, once for so many attacks of its owner. */
const ATTACKS_PER_QUILL_RING = 5;
const NOWHERE: Point = { x: 0, y: 0 };

/** The hero's pets attack with him: one with every fifth attack, one with each, the others when they are lucky. */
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
