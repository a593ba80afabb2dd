/** The skills of each family of gear and chips. Only pieces of blue quality or better have skills. */
import { table } from '../table';

export interface EquipSkillRow {
  /** The five skills unlock at quality 3, 4, 5, 6 and 7. */
  super: string;
  epic: string;
  legend: string;
  myth: string;
  inherit?: string;
}

type Skills = [blue: string, purple: string, gold: string, red: string, cyan?: string];

const FAMILY_SKILLS: Record<number, Skills> = {
  0: ['', '', '', ''],
  // Blunt weapons stun.
  1: ['modAtkGiddy_1_40_1', 'modAtk_1_40', 'mDoubleHit_15_1', 'modAtk_1_15', 'skillAllBuff_29_4_0.5'],
  // Blades can kill with one blow.
  2: ['mSecKill_8_1', 'modAtk_2_40', 'modAtkSpeed_2_10', 'skillRatioBuff_4_15', 'swordQi_20_1.5'],
  // Rifles save bullets.
  3: ['subBullet_25_1', 'lrAtk_8', 'doubleHit_15_1', 'modAtkSpeed_3_12', 'skillRatioBuff_20_9'],
  // Sniper shots pierce their targets.
  4: ['passT_100_1', 'critDamage_0_0.3', 'noMiss_100_1', 'modAtk_4_15', 'powerBuff_11_2'],
  // Laser guns charge a beam.
  11: ['laserBullet_8_2', 'lrAtk_8', 'skillRatioBuff_6_17', 'modAtkSpeed_11_10', 'skillAllBuff_17_6_0.3'],
  // Tech blades release waves.
  12: ['swordQi_25_1', 'mAtk_8', 'crit_0_6', 'mDoubleHit_20_1', 'skillAllBuff_19_15_0.5'],
  // Axes heal their user.
  19: ['suckBlood_40_0.1', 'modAtk_19_40', 'killAddHp_20_0.03', 'modAtk_19_15', 'skillAllBuff_22_10_0.05'],
  // Shotguns fire extra pellets.
  20: ['shrapnelB_20_2', 'atkGiddy_6_0.6', 'lrAtk_10', 'powerBuff_23_1', 'skillRatioBuff_20_23'],

  // Armour: clothes help to dodge, plates reduce damage, and work clothes restore health.
  31: ['dodge_0_2', 'hp_8', 'invincible_5_1', 'hp_12', 'skillAllBuff_20_3_0.5'],
  32: ['def_8', 'hitInjuryReduction_15_0.3', 'thorns_15_0.5', 'def_15', 'skillAllBuff_30_10_0.5'],
  33: ['hp_8', 'hitAddHp_10_0.03', 'useBandage_30_1', 'hp_15', 'powerBuff_26_0.03'],

  // Belts: ordinary ones increase the attack, pouches help with guns and bandages, and support belts add health.
  41: ['allAtk_3', 'crit_0_2', 'rageBuff_8_0.2', 'allAtk_6', 'skillAllBuff_21_4_0.1'],
  42: ['lrAtk_4', 'useBandage_25_1', 'critDamage_0_0.15', 'lrSuckBlood_10_0.03', 'lrAtk_8'],
  43: ['hp_5', 'mAtk_4', 'killAddHp_15_0.02', 'hp_10', 'hitAddHp_10_0.04'],

  // Headgear: helmets absorb hits, goggles improve the aim, and hats increase the attack.
  51: ['hArmor_0_4', 'def_6', 'hArmor_0_4', 'hp_8', 'hitInjuryReduction_20_0.3'],
  52: ['lArmor_30_10', 'crit_0_2', 'noMiss_20_1', 'powerBuff_14_10', 'crit_0_5'],
  53: ['crit_0_2', 'allAtk_3', 'critDamage_0_0.15', 'allAtk_5', 'rageBuff_8_0.25'],

  // The three families of ornaments.
  61: ['lrAtk_4', 'subBullet_15_1', 'crit_0_3', 'passT_25_1', 'lrAtk_8'],
  62: ['mAtk_4', 'dodge_0_2', 'invincible_4_1.5', 'critDamage_0_0.2', 'mAtk_8'],
  63: ['work_5', 'allAtk_3', 'subBullet_20_1', 'allAtk_5', 'killAddHp_15_0.03'],

  // Chips, in the order of their families.
  101: ['mAtk_4', 'mAtk_0_20', 'modAtk_0_4', 'mDoubleHit_12_1'],
  102: ['lrAtk_4', 'lrAtk_0_20', 'modAtk_0_4', 'doubleHit_12_1'],
  103: ['def_5', 'hitInjuryReduction_10_0.25', 'def_8', 'skillRatioBuff_6_27'],
  104: ['hp_5', 'hitAddHp_6_0.03', 'hp_8', 'powerBuff_26_0.02'],
  105: ['crit_0_2', 'crit_0_2', 'critDamage_0_0.15', 'crit_0_4'],
  106: ['dodge_0_1.5', 'dodge_0_1.5', 'lArmor_30_8', 'powerBuff_14_8'],
  107: ['rageBuff_5_0.15', 'critDamage_0_0.1', 'rageBuff_5_0.15', 'skillAllBuff_21_4_0.1'],
  108: ['passT_20_1', 'shrapnelB_10_1', 'skillRatioBuff_10_11', 'powerBuff_11_1'],
  109: ['suckBlood_10_0.03', 'lrSuckBlood_6_0.03', 'killAddHp_10_0.02', 'skillAllBuff_22_6_0.03'],
  110: ['thorns_10_0.5', 'invincible_3_1', 'atkGiddy_3_0.5', 'skillAllBuff_20_2_0.5'],
};

export const equipSkillInfo = table<EquipSkillRow>(
  'gameCfg_equipSkillInfo',
  Object.fromEntries(
    Object.entries(FAMILY_SKILLS).map(([id, [blue, purple, gold, red, cyan]]) => [
      id,
      { super: blue, epic: purple, legend: gold, myth: red, ...(cyan === undefined ? {} : { inherit: cyan }) },
    ]),
  ),
  (row, check, id) => {
    for (const text of Object.values(row) as string[]) {
      check.skill(text);
      check.assert(id === 0 || text !== '', 'has no skill for one of the qualities');
    }
  },
);
