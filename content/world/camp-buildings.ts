/** The ten buildings of the camp, with their sizes, upgrade prices and production. */
import { heroAttack } from '../curve';
import { dayGold } from '../economy/budget';
import { table } from '../table';

export interface CampBuildingRow {
  name: string;
  unLockDay?: number;
  /** Health by level. Only set for the building that zombies attack at night. */
  hp?: number[];
  maxLevel?: number;
  /** Production per hour, by level. */
  work?: number[];
  /** Material for each upgrade, by level. */
  cost?: number[];
  leaveTime?: string[];
}

export const CAMP_BUILDINGS = {
  recruitment: { type: 1, w: 252, h: 246 },
  weapons: { type: 2, w: 256, h: 232 },
  food: { type: 3, w: 250, h: 232 },
  exchange: { type: 4, w: 248, h: 226 },
  ammunition: { type: 5, w: 254, h: 214 },
  material: { type: 6, w: 262, h: 228 },
  medical: { type: 7, w: 256, h: 216 },
  lab: { type: 8, w: 256, h: 236 },
  refine: { type: 9, w: 246, h: 244 },
  crystal: { type: 10, w: 248, h: 236 },
} as const;

export type CampBuildingName = keyof typeof CAMP_BUILDINGS;

const LEVELS = 30;
/** The day on which a workshop usually reaches a certain level. */
const dayOf = (level: number): number => 1 + 0.82 * (level - 1) ** 2;
export const workshopLevel = (day: number): number => Math.min(LEVELS, Math.floor(1 + Math.sqrt((day - 1) / 0.82)));
/** Hours that the exchange needs to produce as much gold as a player earns on one game day. */
const HOURS_PER_DAYS_GOLD = 70;
const levels = (make: (level: number) => number, n = LEVELS): number[] =>
  Array.from({ length: n }, (_, i) => Math.round(make(i + 1)));

/**
 * Hours for which a workshop keeps producing while the player is away. For example, "5_6" means 6 hours from level 5
 * on.
 */
const leaveTime = ['1_4', '5_6', '10_8', '16_10', '23_12'];

const workshop = (name: string, unLockDay: number, perHour: (level: number) => number): CampBuildingRow => ({
  name,
  unLockDay,
  maxLevel: LEVELS,
  work: levels(perHour),
  cost: levels((level) => 40 * level ** 1.35, LEVELS - 1),
  leaveTime,
});

export const campBuildInfo = table<CampBuildingRow>(
  'gameCfg_campBuildInfo',
  {
    1: { name: '招募处', hp: [Math.round(heroAttack(30) * 100)] },
    2: { name: '装备工坊' },
    3: workshop('食品工坊', 3, (level) => 24 + 3.4 * level ** 0.8),
    4: workshop('交易所', 6, (level) => dayGold(dayOf(level)) / HOURS_PER_DAYS_GOLD),
    5: workshop('弹药工坊', 8, (level) => 17 + 3 * level),
    6: workshop('材料工坊', 10, (level) => 4 + 3 * level),
    7: { name: '医务室' },
    8: { name: '研究所', unLockDay: 12 },
    9: { name: '淬炼坊', unLockDay: 30 },
    10: { name: '晶块工坊', unLockDay: 45 },
  },
  (r, check, id) => {
    check.picture('async', `campBuild/camp_build_${id}_1`);
    check.picture('async', `ui_world/img_yindibt_${id}`);
    if (!r.maxLevel) return;
    check.picture('async', `campBuild/img_gj_${id}`);
    check.length(r.work ?? [], r.maxLevel, 'work');
    check.assert(
      r.work!.every((n, i, work) => !i || n > work[i - 1]),
      'a level produces no more than the previous one',
    );
    check.length(r.cost ?? [], r.maxLevel - 1, 'cost');
  },
);
