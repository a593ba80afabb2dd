import type { GD } from '../../../center/GD';
import type { RoleStats } from '../../../center/gameTool/heroRules';
import { Label, type NodeSpec } from '../../../engine';
import { COLOR, glass, label, type Place } from '../../../ui';
import type { BaseView } from '../../host/baseView';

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

/** Which value raises both attacks, by kind of skill. */
const ATTACK: Partial<Record<number, number>> = { 11: 3, 17: 3, 21: 3, 22: 3, 12: 4, 14: 4, 20: 4 };

/** Melee, ranged, defence, health: what a hero is worth with the skills that work. Gear doesn't count here. */
export function worthOf(gd: GD, stats: RoleStats, traits: readonly Trait[]): number[] {
  const percent = [0, 0, 0, 0];
  const flat = [0, 0, 0, 0];
  const add = (places: readonly number[], share: number, more = 0): void => {
    for (const place of places) {
      percent[place] += share;
      flat[place] += more;
    }
  };
  for (const { type, values, lock } of traits) {
    if (lock) continue;
    const [, s1, s2, s3] = values;
    if (type === 1) add([2], s1, s2);
    else if (type === 2) add([0, 1], s1, s2);
    else if (type === 3) add([1], s1, s2);
    else if (type === 7) add([0, 1, 3], gd.gameTool.getBuffNumByDay(s1, s2, s3));
    else if (ATTACK[type]) add([0, 1], values[ATTACK[type]]);
  }
  const { atk1, atk2, def, hp } = stats;
  return [atk1, atk2, def, hp].map((value, i) =>
    Math.ceil((value + flat[i]) * (percent[i] > 0 ? 1 + percent[i] / 100 : 1)),
  );
}

/** Both skills, one below the other. */
export const traitPanel = (place: Place, heading = '特性:'): NodeSpec =>
  glass('n_traits', { w: 704, h: 132, ...place }, [
    label('lbl_traits', heading, { style: 'light', size: 24, x: -336, y: 30, align: 'left', color: COLOR.gold }),
    ...LINES.flatMap((i) => [
      label(`lbl_skill${i}`, '', { style: 'light', size: 23, x: -256, y: 94 - i * 63, w: 470, h: 62, align: 'left' }),
      label(`lbl_skill${i}Limit`, '', { style: 'light', size: 22, x: 338, y: 94 - i * 63, align: 'right' }),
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
