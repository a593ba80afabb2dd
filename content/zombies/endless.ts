/** The skills that players can buy for food during endless defence. */

export interface EndlessSkillRow {
  id: number;
  /** 0: heals immediately, without a lasting bonus. 1: adds a bonus. */
  type: 0 | 1;
  /** Price in food. */
  cost: number;
  /** Bonus per purchase: a fraction for critical damage and healing, and a percentage for everything else. */
  pNum: number;
  /** How many pieces of gear each purchase adds to every random gear reward. */
  fNum: number;
  desc: string;
  /** Maximum number of purchases. */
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
  skill(40, 20, 6, '所有伤害增加20%'),
  skill(30, 10, 5, '暴击率增加10%'),
  skill(30, 0.5, 5, '暴击伤害增加50%'),
  skill(30, 45, 1, '闪避率增加45%'),
  skill(40, 65, 1, '受到的伤害减少65%'),
  skill(30, 150, 2, '近战伤害增加150%'),
  { ...skill(20, 0.8, 10, '立即恢复80%生命'), type: 0 },
  skill(20, 0, 4, '每份随机装备奖励多1件白色装备', 1),
  skill(40, 0, 3, '每份随机装备奖励多1件绿色装备', 1),
  skill(30, 120, 2, '步枪伤害增加120%'),
  skill(30, 90, 2, '狙击枪伤害增加90%'),
  skill(30, 120, 2, '霰弹枪伤害增加120%'),
  skill(30, 500, 1, '钝器伤害增加500%'),
  skill(30, 400, 1, '刀类伤害增加400%'),
  skill(30, 60, 1, '刀类秒杀概率增加60%'),
  skill(30, 350, 1, '斧头伤害增加350%'),
  skill(30, 60, 1, '斧头吸血概率增加60%'),
];

export const endlessSkills: Record<number, EndlessSkillRow> = Object.fromEntries(
  SKILLS.map((s, i) => [i + 1, { id: i + 1, ...s }]),
);
