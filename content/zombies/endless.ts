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
  skill(60, 15, 6, '所有伤害增加15%'),
  skill(50, 5, 5, '暴击率增加5%'),
  skill(50, 0.2, 5, '暴击伤害增加20%'),
  skill(50, 4, 4, '闪避率增加4%'),
  skill(60, 6, 5, '受到的伤害减少6%'),
  skill(40, 20, 5, '近战伤害增加20%'),
  { ...skill(30, 0.4, 10, '立即恢复40%生命'), type: 0 },
  skill(40, 0, 4, '每份随机装备奖励多1件白色装备', 1),
  skill(80, 0, 3, '每份随机装备奖励多1件绿色装备', 1),
  skill(40, 25, 5, '步枪伤害增加25%'),
  skill(40, 25, 5, '狙击枪伤害增加25%'),
  skill(40, 25, 5, '霰弹枪伤害增加25%'),
  skill(40, 25, 5, '钝器伤害增加25%'),
  skill(40, 25, 5, '刀类伤害增加25%'),
  skill(50, 3, 4, '刀类秒杀概率增加3%'),
  skill(40, 25, 5, '斧头伤害增加25%'),
  skill(50, 5, 4, '斧头吸血概率增加5%'),
];

export const endlessSkills: Record<number, EndlessSkillRow> = Object.fromEntries(
  SKILLS.map((s, i) => [i + 1, { id: i + 1, ...s }]),
);
