/** The zombies, their cards, and the skills of endless defence. */
import { zombieAbility } from '../../src/configs';
import { table, type Check, type Table } from '../table';
import { BOSSES, isTrialBoss } from './bosses';
import { cards } from './cards';
import { NON_BOSSES } from './cast';
import { CARDS } from './deck';
import { endlessSkills } from './endless';
import { ATTACK_KINDS, monsterRow, type MonsterRow } from './monsters';

/**
 * The two lists must not share an id: the boss would silently replace the other zombie.
 */
export const ZOMBIES = { ...NON_BOSSES, ...BOSSES };

export const zombieRows: Record<number, MonsterRow> = Object.fromEntries(
  Object.entries(ZOMBIES).map(([id, z]) => [id, monsterRow(z)]),
);

/**
 * Numbers of the effects (`skillEffect_…`) that can be used for impacts, for burning or slowing ground, and for auras.
 */
const BURST_EFFECTS = [3, 9, 10, 12, 14, 16, 17, 18, 20, 21, 22, 23, 24];
const AREA_EFFECTS = [1, 2, 4, 5, 8, 13, 15];
/**
 * Auras may also use the effects for the ground, but not those for impacts.
 */
const AURA_EFFECTS = [6, 7, 11, ...AREA_EFFECTS];

/** Every zombie has a card, except the bosses of the trials. */
const onCards = new Set(Object.values(CARDS).map(({ zombie }) => zombie));

/**
 * Checks the finished row, not the `Zombie` it came from, so attacks and loot are split back out
 * of their strings.
 */
function checkMonster(m: MonsterRow, check: Check, id: number): void {
  check.assert(onCards.has(id) || isTrialBoss(id), 'has no card in deck.ts');
  check.skeleton('resRemote', `mon/mon_${id}`);
  check.picture('resRemote', `ui_monHead/monHead_${id}`);
  check.picture('resRemote', `ui_monHead/img_monkg_${m.quality}`);
  if (m.isBoss === 2) check.picture('async', `ui_bossHp/img_bossHp_${id}`);

  // The `…ParamsStart` fields are indexes into `powerNum`, and undefined means that the ability
  // lacks that part. Compare them with undefined, because an index of 0 would count as false.
  const ability = zombieAbility(m.powerType);
  const attackKinds = m.atkType.map((text) => +text.split('_')[0]);
  const does = (...of: number[]): boolean => of.some((kind) => attackKinds.includes(kind));
  const throws = does(ATTACK_KINDS.shot, ATTACK_KINDS.bomb, ATTACK_KINDS.bombRain, ATTACK_KINDS.fan);
  check.assert(
    new Set(attackKinds).size === attackKinds.length,
    'has two attacks of the same kind, but only the second one would be used',
  );
  check.assert(
    does(ATTACK_KINDS.blast) === (ability.blastParamsStart !== undefined),
    'must have the blast as both an attack and an ability, or neither',
  );
  check.assert(
    !does(ATTACK_KINDS.slam) || ability.slamParamsStart !== undefined,
    'has a slam attack, but no ability that defines its area',
  );
  check.assert(throws === (m.bulletName !== undefined), 'must have bulletName if and only if it throws or shoots');
  if (m.bulletName) check.picture('async', `bullet/${m.bulletName}`);

  const effects = m.bulletEffect ?? [];
  effects.forEach((n, i) => {
    // Only the last effect can lie on the ground. With a ground hazard, [3, 4] passes: 3 is for
    // the impact and 4 for the ground. Without one, 4 fails. A single effect counts as the
    // ground's if there is a hazard.
    const area = ability.groundHazard && i === effects.length - 1;
    check.assert((area ? AREA_EFFECTS : BURST_EFFECTS).includes(n), `bulletEffect ${n} is in the wrong position`);
    check.skeleton('resRemote', `bulletEffect/skillEffect_${n}`);
  });
  if (ability.auraParamsStart !== undefined) {
    // The effect's number comes right after the aura's damage, which `monsterRow` scales at offset
    // 2. The two offsets must stay in step.
    const look = ability.auraParamsStart + 3;
    check.assert(AURA_EFFECTS.includes(m.powerNum[look]), `effect ${m.powerNum[look]} can't be used for an aura`);
    check.skeleton('resRemote', `bulletEffect/skillEffect_${m.powerNum[look]}`);
  }
  if (ability.summonParamsStart !== undefined) check.row('gameCfg_monsterInfo', m.powerNum[ability.summonParamsStart]);

  // Each bonus is added at most three times, at levels 1000, 1500 and 2000. With the default crit
  // of 5 and a bonus of 2, the highest value is 11.
  check.assert(
    m.crit + 3 * m.upLevelDtParam[2] < 60 && m.dodge + 3 * m.upLevelDtParam[3] < 60,
    'crit or dodge becomes too high at high levels',
  );
  check.assert(m.moveRange > 20, 'moveRange must be above 20');
  for (const [item] of m.reward.map((text) => text.split('_'))) check.row('gameCfg_itemInfo', item);
  // Cuts off the chance, so "300_kind_id_3" is checked as "kind_id_3".
  for (const text of m.reward2) check.reward(text.slice(text.indexOf('_') + 1));
  if (m.isBoss === 2) {
    check.assert(m.reward.length <= 3, 'has more than three kinds of loot, but its chest holds only three');
    // Chances are in thousandths, so 1000 is certain.
    check.assert(
      m.reward.some((text) => text.split('_')[1] === '1000'),
      'needs at least one item that always drops',
    );
  }
}

export const tables: Table[] = [
  table('gameCfg_monsterInfo', zombieRows, checkMonster),
  table('gameCfg_cardInfo', cards, (card, check, id) => {
    check.row('gameCfg_monsterInfo', CARDS[id].zombie);
    check.picture('resRemote', `card/card_${card.icon}`);
    check.picture('resRemote', `cardSp/cardSuiPian_${card.icon}`);
    check.picture('resRemote', `cardUi/cardUi_${card.icon}`);
    // There is one value per level, so this is the maximum level. Upgrades lie between levels, so
    // their costs are one fewer: 10 values need 9 costs.
    const top = card.selfAdd[1].length;
    check.length(card.upLevelDt[0], top - 1, 'shard costs');
    check.length(card.upLevelDt[1], top - 1, 'DNA costs');
    for (const [level, skill] of card.skill) {
      check.assert(level <= top, `has a skill for level ${level}, but the maximum level is ${top}`);
      check.skill(skill);
    }
  }),
  table('gameCfg_endLessSkill', endlessSkills, (skill, check, id) => {
    check.picture('async', `skill/fbSkill_${id}`);
    // Ids come from the order in `SKILLS`, so inserting a skill before the heal would move it away
    // from 7 and fail here.
    check.assert((skill.type === 0) === (id === 7), 'type must be 0 for the heal (skill 7), and 1 for all others');
  }),
];
