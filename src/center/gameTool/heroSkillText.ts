/*
 * Produces the Chinese description of a hero skill. `heroSkillText` uses the skill's type to pick
 * a function from `TEXTS`, which places up to three values into its sentence. The meaning of a
 * value depends on the type: it can be a number of days, the id of a weapon kind or workshop, a
 * percentage, or a share from 0 to 1 that `chance` converts.
 */
import type { TableMgr } from '../../libs/TableMgr';
import { WEAPON_KINDS } from './skillTable';

type SkillRow = ReturnType<TableMgr['getT_roleSkillConfig']>[string];
type Text = (sB: number, sG: number, sO: number) => string;

const BUILDINGS: Record<number, string> = { 3: '食品工坊', 4: '交易所', 5: '弹药工坊', 6: '材料工坊' };

/**
 * Zero and negative numbers give an empty text, which is falsy, so `either` then moves on to the
 * flat value.
 */
const percent = (n: number): string => (n > 0 ? `${n}%` : '');
/** Without a percent the flat value is shown. */
const either = (sB: number, sG: number): string => percent(sB) || (sG > 0 ? String(sG) : '');

/** By kind of skill from 1. */
const TEXTS: Text[] = [
  (sB, sG) => `防御增加${either(sB, sG)}`,
  (sB, sG) => `近战和远程攻击力提升${either(sB, sG)}`,
  (sB, sG) => `远程攻击力提升${either(sB, sG)}`,
  (sB, sG) => `${WEAPON_KINDS[sB] ?? ''}武器伤害提升${percent(sG)}`,
  (sB, sG) => `在${BUILDINGS[sB] ?? ''}工作时,产出增加${percent(sG)}`,
  () => '探索有概率获得更多资源',
  (sB, sG, sO) => `每生存${sB}天,生命和攻击提升${sG}%(最多提升${sO}%)`,
  (sB, sG) => `战斗伤害降低${either(sB, sG)}`,
  (sB) => `拥有技能后商人商品价格减少${sB}%`,
  (sB) => `击杀奖励增加${sB}%`,
  () => '主动技，发射爆弹造成范围伤害(近战攻击力加成)',
  (_, sG) => `机甲会协同攻击,有${sG}%概率触发机甲的特殊攻击`,
  (_, sG) => `攻击有${sG}%概率造成爆炸范围伤害`,
  () => '攻击有25%概率召唤奴仆(持续5秒、上限5只、死亡爆炸)',
  (sB) => `使用狙击枪${chance(sB)}概率射出黑炎弹，穿透所有敌人`,
  () => '进入关卡，所有角色获得护盾（机器人防御加成）',
  () => '释放幻影，会瞬移、近战、拔刀斩（近战攻击力加成）',
  (sB) => `使用步枪${chance(sB)}概率射出燃烧弹，造成范围伤害`,
  (sB) => `攻击${chance(sB / 2)}概率产生风沙，造成伤害且眩晕丧尸`,
  (_, sG) => `攻击${chance(sG)}概率发动雷枪，从天上落下造成范围伤害`,
  (sB) => `近战攻击${chance(sB)}(远程${chance(sB / 5)})概率生成黑洞，吸住敌人造成持续范围伤害`,
  () => '召唤免控的蝙蝠群，攻击主角回血（近战攻击力加成）',
];

/** A chance from 0 to 1. */
function chance(share: number): string {
  // Keeps one decimal place: a share of 0.0333 becomes 33.3, is rounded to 33 and shown as 3.3%.
  return `${Math.round(share * 1000) / 10}%`;
}

/** What the hero screens say about a skill with these values. */
export function heroSkillText({ name, type }: SkillRow, sB: number, sG: number, sO: number): string {
  // Types count from 1, list positions from 0. A type without an entry gives an empty text,
  // without the skill's name.
  const text = TEXTS[type - 1];
  return text ? `${name}:${text(sB, sG, sO)}` : '';
}
