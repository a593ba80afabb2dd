/** The zombies, their cards, and the skills of the endless defence. */
import { zombiePower } from '../../src/configs';
import { table, type Check, type Table } from '../table';
import { BOSSES, isOfTrials } from './bosses';
import { cards } from './cards';
import { COMMON } from './cast';
import { DECK } from './deck';
import { endlessSkills } from './endless';
import { ATTACK_KINDS, monster, type MonsterRow } from './monsters';

/** Everybody by id. */
export const ZOMBIES = { ...COMMON, ...BOSSES };

export const monsters: Record<number, MonsterRow> = Object.fromEntries(
  Object.entries(ZOMBIES).map(([id, z]) => [id, monster(z)]),
);

/** Effects that burst once, lie on the ground for a while, or hang on a body. */
const IMPACTS = [3, 9, 10, 12, 14, 16, 17, 18, 20, 21, 22, 23, 24];
const AREAS = [1, 2, 4, 5, 8, 13, 15];
const AURAS = [6, 7, 11, ...AREAS];

/** Whoever is met in the streets has one; those of the trials haven't. */
const onCards = new Set(Object.values(DECK).map(({ monster }) => monster));

function checkMonster(m: MonsterRow, at: Check, id: number): void {
  at.that(onCards.has(id) || isOfTrials(id), 'has no card in deck.ts');
  at.skeleton('resRemote', `mon/mon_${id}`);
  at.picture('resRemote', `ui_monHead/monHead_${id}`);
  at.picture('resRemote', `ui_monHead/img_monkg_${m.quality}`);
  if (m.isBoss === 2) at.picture('async', `ui_bossHp/img_bossHp_${id}`);

  const power = zombiePower(m.powerType);
  const ways = m.atkType.map((text) => +text.split('_')[0]);
  const does = (...of: number[]): boolean => of.some((way) => ways.includes(way));
  const throws = does(ATTACK_KINDS.shot, ATTACK_KINDS.bomb, ATTACK_KINDS.volley, ATTACK_KINDS.fan);
  at.that(new Set(ways).size === ways.length, 'has two attacks of one way; only the later one would count');
  at.that(does(ATTACK_KINDS.blast) === (power.blast !== undefined), 'needs the blast both as a way and as an ability');
  at.that(!does(ATTACK_KINDS.slam) || power.slam !== undefined, 'slams without an area');
  at.that(throws === (m.bulletName !== undefined), 'needs a picture for its shots, and only then');
  if (m.bulletName) at.picture('async', `bullet/${m.bulletName}`);

  const effects = m.bulletEffect ?? [];
  effects.forEach((n, i) => {
    const area = power.ground && i === effects.length - 1;
    at.that((area ? AREAS : IMPACTS).includes(n), `shows effect ${n} where it doesn't belong`);
    at.skeleton('resRemote', `bulletEffect/skillEffect_${n}`);
  });
  if (power.aura !== undefined) {
    const look = power.aura + 3;
    at.that(AURAS.includes(m.powerNum[look]), `has no aura ${m.powerNum[look]}`);
    at.skeleton('resRemote', `bulletEffect/skillEffect_${m.powerNum[look]}`);
  }
  if (power.call !== undefined) at.row('gameCfg_monsterInfo', m.powerNum[power.call]);

  at.that(m.crit + 3 * m.upLevelDtParam[2] < 60 && m.dodge + 3 * m.upLevelDtParam[3] < 60, 'crits or dodges too often');
  at.that(m.moveRange > 20, 'has no room to wander');
  for (const [item] of m.reward.map((text) => text.split('_'))) at.row('gameCfg_itemInfo', item);
  for (const text of m.reward2) at.reward(text.slice(text.indexOf('_') + 1));
  if (m.isBoss === 2) {
    at.that(m.reward.length <= 3, 'drops more than its chest holds');
    at.that(
      m.reward.some((text) => text.split('_')[1] === '1000'),
      'may drop nothing',
    );
  }
}

export const tables: Table[] = [
  table('gameCfg_monsterInfo', monsters, checkMonster),
  table('gameCfg_cardInfo', cards, (card, at, id) => {
    at.row('gameCfg_monsterInfo', DECK[id].monster);
    at.picture('resRemote', `card/card_${card.icon}`);
    at.picture('resRemote', `cardSp/cardSuiPian_${card.icon}`);
    at.picture('resRemote', `cardUi/cardUi_${card.icon}`);
    const top = card.selfAdd[1].length;
    at.length(card.upLevelDt[0], top - 1, 'shard costs');
    at.length(card.upLevelDt[1], top - 1, 'DNA costs');
    for (const [level, skill] of card.skill) {
      at.that(level <= top, `promises a skill for level ${level}, and ends at ${top}`);
      at.skill(skill);
    }
  }),
  table('gameCfg_endLessSkill', endlessSkills, (skill, at, id) => {
    at.picture('async', `skill/fbSkill_${id}`);
    at.that((skill.type === 0) === (id === 7), 'only the heal acts at once');
  }),
];
