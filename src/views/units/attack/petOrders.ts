import type { Point } from '../../../engine';
import { env } from '../../../engine';
import { SIDE_KEYS } from '../shared/sideKeys';
import type { HeroUnit } from '../hero/heroUnit';

/** One kind of pet attacks once for so many attacks of its owner. */
const ATTACKS_PER_SPECIAL = 5;
const NOWHERE: Point = { x: 0, y: 0 };

/** The hero's pets attack with him: one with every fifth attack, one with each, the others when they are lucky. */
export function orderPets(hero: HeroUnit, target: Point, monId: string, isGun: boolean): void {
  const { rules, petSkill, petSkill2, petSkill3, curRoleDt } = hero;
  const { attacks, orderAttack, orderSpecial, orderSandThrow } = SIDE_KEYS[rules.owner];
  const { mgr_game } = hero.gd;
  const pos = { x: target.x, y: target.y };
  if (petSkill2.length && ++mgr_game[attacks] >= ATTACKS_PER_SPECIAL) {
    mgr_game[attacks] = 0;
    hero.emit(orderSpecial, { atkNum: curRoleDt.atk2, pos: NOWHERE, monId: '' });
  }
  if (petSkill3.length) hero.emit(orderSandThrow, { atkNum: curRoleDt.atk1, pos, monId });
  if (petSkill.length && env.random() < petSkill[isGun ? 1 : 0]) {
    hero.emit(orderAttack, { atkNum: isGun ? curRoleDt.atk2 : curRoleDt.atk1, pos, monId });
  }
}
