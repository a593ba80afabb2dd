/** What food buys in the middle of the endless defence. */

export interface EndlessSkillRow {
  id: number;
  /** 0 acts at once and is not kept. */
  type: 0 | 1;
  /** Food for one pick. */
  cost: number;
  pNum: number;
  fNum: number;
  desc: string;
  selectLimit: number;
}

const skill = (cost: number, pNum: number, selectLimit: number, desc: string, fNum = 0) => ({
  type: 1 as const,
  cost,
  pNum,
  fNum,
  desc,
  selectLimit,
});

const SKILLS: Omit<EndlessSkillRow, 'id'>[] = [
  skill(60, 25, 6, '所有伤害增加25%'),
  skill(50, 10, 5, '暴击率增加10%'),
  skill(50, 0.5, 5, '暴击伤害增加50%'),
  skill(50, 27, 2, '闪避率增加27%'),
  skill(60, 36, 2, '受到的伤害减少36%'),
  skill(40, 150, 5, '近战伤害增加150%'),
  { ...skill(30, 0.8, 10, '立即恢复80%生命'), type: 0 },
  skill(40, 0, 4, '每份随机装备奖励多1件白色装备', 1),
  skill(80, 0, 3, '每份随机装备奖励多1件绿色装备', 1),
  skill(40, 100, 5, '步枪伤害增加100%'),
  skill(40, 30, 5, '狙击枪伤害增加30%'),
  skill(40, 150, 5, '霰弹枪伤害增加150%'),
  skill(40, 300, 5, '钝器伤害增加300%'),
  skill(40, 220, 5, '刀类伤害增加220%'),
  skill(50, 25, 4, '刀类秒杀概率增加25%'),
  skill(40, 300, 5, '斧头伤害增加300%'),
  skill(50, 20, 3, '斧头吸血概率增加20%'),
];

export const endlessSkills: Record<number, EndlessSkillRow> = Object.fromEntries(
  SKILLS.map((s, i) => [i + 1, { id: i + 1, ...s }]),
);
