import { enums } from '../../configs';
import { env } from '../../engine';
import { pay, refuse, type Outcome } from '../actions/outcome';
import type { GD } from '../GD';
import type { EndlessSkillEntry } from '../gameMgr/state';

const { hurtFromId, tipStr, topValueType } = enums;

/** Of a skill that acts at once and isn't kept. */
const AT_ONCE = 0;
const OFFERS = 3;

/** Different skills, three as long as there are so many. Before the first wave nobody needs to be healed. */
export function offerSkills({ mgr_game }: GD, isBefore: boolean): EndlessSkillEntry[] {
  const ids = mgr_game.getCanSelectList(isBefore ? AT_ONCE : undefined);
  return Array.from({ length: Math.min(OFFERS, ids.length) }, () => {
    const [id] = ids.splice(Math.floor(env.random() * ids.length), 1);
    return { ...mgr_game.endLessAllSkillList[id] };
  });
}

/** Buys a skill for the rest of the run. */
export function takeSkill(gd: GD, skill: EndlessSkillEntry): Outcome {
  const { mgr_game } = gd;
  if (!pay(gd, [[topValueType.food, skill.cost]])) return refuse(tipStr.foodEnough);
  mgr_game.endLessSelectSkillNum = Math.max(mgr_game.endLessSelectSkillNum - 1, 0);
  mgr_game.upDateSkillLimit(skill.id);
  if (skill.type !== AT_ONCE) mgr_game.addEndLessSkill(skill);
  else gd.emit('onUpdateRoleHp', { targeId: 0, type: hurtFromId.endLessSkillAddHp, treatNum: skill.pNum });
  return { ok: true };
}
