import type { AttackShares } from '../../../center/heroBuild';
import type { GD } from '../../../center/GD';
import type { RoleStats } from '../../../center/gameTool/heroRules';
import { raisedBySkill } from '../../../center/heroBuild';
import { Label, type NodeSpec } from '../../../engine';
import { roundUp } from '../../../libs/tool/values';
import { COLOR, glass, label, type Place } from '../../../ui';
import type { BaseView } from '../../host/baseView';
import { SIDES } from '../../units/hero/side';

const SLEEPING = 0xa5a5a5;
/** From which quality of the hero a skill works. */
const LOCKS = ['', '', '(SR解锁)', '(SSR解锁)'];
const LINES = [1, 2];

/** One of a hero's two skills, at his breakthrough. */
export interface Trait {
  type: number;
  text: string;
  /** s1 to s4; 0 is its number. */
  values: readonly number[];
  /** Why it sleeps; nothing when it works. */
  lock: string;
}

export function traitsOf(gd: GD, skills: readonly number[], quality: number, breakNum: number): Trait[] {
  const rows = gd.mgr_table.getT_roleSkillConfig();
  return skills.slice(0, LINES.length).map((id) => {
    const { type, unLockQua, skillStr } = rows[id];
    const values = skillStr[breakNum].split('_').map(Number);
    const text = gd.gameTool.getRoleSkillIntroStr(id, values[1], values[2], values[3]);
    return { type, text, values, lock: unLockQua <= quality ? '' : LOCKS[unLockQua] };
  });
}

const STATS = ['mAtk', 'lrAtk', 'def', 'hp'] as const;

/** The player's own hero makes more of some skills than his companions do. */
export const sharesOf = (uid: number): AttackShares => SIDES[uid ? 'companion' : 'hero'].attackShares;

/** Melee, ranged, defence, health: what a hero is worth with the skills that work. Gear doesn't count here. */
export function worthOf(gd: GD, uid: number, { atk1, atk2, def, hp }: RoleStats, traits: readonly Trait[]): number[] {
  const day = Math.floor(gd.netData.surviveDay);
  const raises = traits.flatMap(({ type, values, lock }, place) =>
    lock ? [] : [raisedBySkill(gd, type, values, day, place ? {} : sharesOf(uid))],
  );
  return [atk1, atk2, def, hp].map((value, i) => {
    let more = 0;
    let all = value;
    for (const [stats, percent, points] of raises) {
      if (!stats.includes(STATS[i])) continue;
      more += percent;
      all += points;
    }
    return roundUp(all * (1 + more / 100));
  });
}

/** Both skills, one below the other. */
export const traitPanel = (place: Place, heading = '特性:'): NodeSpec =>
  glass('n_traits', { w: 704, h: 132, ...place }, [
    label('lbl_traits', heading, { style: 'light', size: 24, x: -336, y: 30, align: 'left', color: COLOR.gold }),
    ...LINES.flatMap((i) => [
      label(`lbl_skill${i}`, '', { style: 'light', size: 23, x: -256, y: 92 - i * 60, w: 470, h: 62, align: 'left' }),
      label(`lbl_skill${i}Limit`, '', { style: 'light', size: 22, x: 338, y: 92 - i * 60, align: 'right' }),
    ]),
  ]);

export function showTraits(view: BaseView, traits: readonly Trait[]): void {
  traits.forEach(({ text, lock }, i) => {
    const line = view.find(`lbl_skill${i + 1}`, Label);
    line.text = text;
    line.node.color = lock ? SLEEPING : COLOR.light;
    line.node.width = lock ? 470 : 592;
    view.find(`lbl_skill${i + 1}Limit`, Label).text = lock;
  });
}
