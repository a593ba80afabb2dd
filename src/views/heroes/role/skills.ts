import type { GD } from '../../../center/GD';
import type { RoleStats } from '../../../center/gameTool/heroRules';
import { raisedBySkill } from '../../../center/heroBuild';
import { Label, type NodeSpec } from '../../../engine';
import { roundUp } from '../../../libs/tool/values';
import { COLOR, glass, label, type LayoutProps } from '../../../ui';
import type { BaseView } from '../../host/baseView';

const LOCKED_COLOR = 0xa5a5a5;
/** Hints for locked skills, by the hero quality that unlocks them. */
const UNLOCK_HINTS = ['', '', '(SR解锁)', '(SSR解锁)'];
const LINES = [1, 2];

/** One of a hero's two skills. Breakthroughs improve its values. */
export interface SkillInfo {
  type: number;
  text: string;
  /** The skill's id and its four parameters, from `skillStr`. */
  values: readonly number[];
  /** Hint on how to unlock the skill; empty if it is already unlocked. */
  lockHint: string;
}

export function skillInfosOf(gd: GD, skills: readonly number[], quality: number, breakNum: number): SkillInfo[] {
  const rows = gd.mgr_table.getT_roleSkillConfig();
  return skills.slice(0, LINES.length).map((id) => {
    const { type, unLockQua, skillStr } = rows[id];
    const values = skillStr[breakNum].split('_').map(Number);
    const text = gd.gameTool.getRoleSkillIntroStr(id, values[1], values[2], values[3]);
    return { type, text, values, lockHint: unLockQua <= quality ? '' : UNLOCK_HINTS[unLockQua] };
  });
}

const STATS = ['mAtk', 'lrAtk', 'def', 'hp'] as const;

/**
 * Returns a hero's melee attack, ranged attack, defence and health. They include the bonuses of unlocked skills, but
 * not those of gear.
 */
export function statsWithSkills(
  gd: GD,
  uid: number,
  { atk1, atk2, def, hp }: RoleStats,
  skills: readonly SkillInfo[],
): number[] {
  const day = Math.floor(gd.netData.surviveDay);
  const bonuses = skills.flatMap(({ type, values, lockHint }, index) => {
    // Only the first skill can raise attack as a side effect.
    const fightsAs = index ? null : uid ? 'companion' : 'hero';
    return lockHint ? [] : [raisedBySkill(gd, type, values, day, fightsAs)];
  });
  return [atk1, atk2, def, hp].map((value, i) => {
    let percentSum = 0;
    let total = value;
    for (const [stats, percent, points] of bonuses) {
      if (!stats.includes(STATS[i])) continue;
      percentSum += percent;
      total += points;
    }
    return roundUp(total * (1 + percentSum / 100));
  });
}

interface PanelOptions extends LayoutProps {
  heading?: string;
  /** Font size. */
  size?: number;
}

/** Distance from the panel's left edge to the skill texts. */
const INDENT = 96;
const PAD = 16;
const LOCK_HINT_WIDTH = 122;

/** A panel with both skills of a hero, one below the other. Each has room for two lines of text. */
export function skillPanel({ heading = '特性:', size = 23, w = 704, ...layout }: PanelOptions): NodeSpec {
  const lineHeight = Math.round(size * 2.6);
  const text = { style: 'light', size } as const;
  return glass('n_skills', { w, h: 2 * lineHeight + 12, ...layout }, [
    label('lbl_skills', heading, {
      ...text,
      size: 24,
      x: PAD - w / 2,
      y: lineHeight / 2,
      align: 'left',
      color: COLOR.gold,
    }),
    ...LINES.flatMap((i) => {
      const y = (1.5 - i) * lineHeight;
      return [
        label(`lbl_skill${i}`, '', {
          ...text,
          x: INDENT - w / 2,
          y,
          w: w - INDENT - PAD,
          h: lineHeight + 2,
          align: 'left',
        }),
        label(`lbl_skill${i}Limit`, '', { ...text, size: 22, x: w / 2 - PAD, y, align: 'right' }),
      ];
    }),
  ]);
}

export function showSkills(view: BaseView, skills: readonly SkillInfo[]): void {
  const textWidth = view.find('n_skills').width - INDENT - PAD;
  skills.forEach(({ text, lockHint }, i) => {
    const line = view.find(`lbl_skill${i + 1}`, Label);
    line.text = text;
    line.node.color = lockHint ? LOCKED_COLOR : COLOR.light;
    line.node.width = lockHint ? textWidth - LOCK_HINT_WIDTH : textWidth;
    view.find(`lbl_skill${i + 1}Limit`, Label).text = lockHint;
  });
}
