import { enums } from '../../configs';
import { env } from '../../engine';
import { pay, refuse, type Outcome } from '../actions/outcome';
import type { GD } from '../GD';
import type { EndlessSkillEntry } from '../gameMgr/state';
import type { SkillChances } from '../gameTool/skills';

const { hurtFromId, tipStr, topValueType } = enums;

/** Of a skill that acts at once and isn't kept. */
const AT_ONCE = 0;
const OFFERS = 3;
/** Skills that only raise a chance: whoever has none gains nothing by them. */
const RAISES: Readonly<Record<number, 'mSecKill' | 'suckBlood' | undefined>> = { 15: 'mSecKill', 17: 'suckBlood' };

function isOfUse({ mgr_game }: GD, skill: number): boolean {
  const hero = mgr_game.playerTs as { curNeedAllSkillDt?: SkillChances } | null;
  const raised = RAISES[skill];
  return !raised || !hero?.curNeedAllSkillDt || !!hero.curNeedAllSkillDt[raised]?.length;
}

/** Different skills, three as long as there are so many. Before the first wave nobody needs to be healed. */
export function offerSkills(gd: GD, isBefore: boolean): EndlessSkillEntry[] {
  const { mgr_game } = gd;
  const ids = mgr_game.getCanSelectList(isBefore ? AT_ONCE : undefined).filter((id) => isOfUse(gd, id));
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
