/** Turns the zombies of `cast.ts` and `bosses.ts` into rows of the monster table. Their numbers follow the curve of their day. */
import {
  CHAPTER_DAYS,
  HITS_TO_DIE,
  SHOTS_PER_ZOMBIE,
  heroAttack,
  heroDefence,
  heroHealth,
  partyFactor,
} from '../curve';
import { defines, enums, ZOMBIE_ABILITIES, type ZombieAbility, type ZombieAbilityName } from '../../src/configs';
import { goldOf } from '../economy/budget';

export interface MonsterRow {
  name: string;
  /** 1 common, 2 elite, 3 boss. */
  quality: number;
  /** 2 = boss. */
  isBoss: number;
  hp: number;
  def: number;
  crit: number;
  dodge: number;
  critDamage: number;
  /** Growth per level, then steps of def, crit and dodge above levels 1000, 1500, 2000. */
  upLevelDtParam: [number, number, number, number];
  speed: number;
  scale: number;
  /** Pixels by which attacks reach it from farther away, since it is large. */
  hitRange?: number;
  moveRange: number;
  followRange: number;
  /** kind_damage_range_interval_sound */
  atkType: string[];
  /** Shares of the range from which it bites, then attacks otherwise: [min, max, min, max]. No zombie has its own. */
  atkRandomRange?: number[];
  /** Its special ability, and the numbers of that: `src/configs/zombieAbilities.ts` says what each means. */
  powerType: number;
  powerNum: number[];
  bulletName?: string;
  /** Numbers of `skillEffect_…`: where its shot lands, and on the ground that it leaves burning or slow. */
  bulletEffect?: number[];
  /** 2: its shot spins. */
  bulletSport?: number;
  /** On the main line: itemId_chance_base, chance in thousandths; the base grows with the level. */
  reward: string[];
  /** On hard levels: chance_kind_id_amount */
  reward2: string[];
}

const { atkWay, topValueType: item } = enums;
/** What `content/zombies/` calls each kind of attack. */
export const ATTACK_KINDS = {
  bite: atkWay.melee,
  shot: atkWay.long_range,
  bomb: atkWay.throw,
  blast: atkWay.explosion,
  slam: atkWay.thump,
  bombRain: atkWay.throwMore,
  call: atkWay.call,
  fan: atkWay.throwRadio,
} as const;
export type AttackKind = keyof typeof ATTACK_KINDS;

export interface Attack {
  kind: AttackKind;
  /** A multiple of an ordinary hit on the zombie's day; that of bosses is half a common zombie's. */
  damage: number;
  range: number;
  /** Seconds until its next attack, whichever that is. A call holds up only the next call. */
  interval: number;
  sound?: 'blunt' | 'blade';
}

export interface Zombie {
  name: string;
  chapter: number;
  /** The day by whose baseline player its numbers are calculated; the middle of the chapter unless given. */
  day?: number;
  quality: 1 | 2 | 3;
  /** How long it withstands fire: 1 is a common zombie; for bosses in seconds. */
  endurance: number;
  /** Pixels per 1/60 s; the hero walks 2.4. */
  speed: number;
  /** Belongs to the fast ones on days and nights. Changing it changes the zombies of many days. */
  isFast?: true;
  attacks: Attack[];
  /** The damage of auras is a multiple of an ordinary hit, too. */
  ability?: [ZombieAbilityName, ...number[]];
  def?: number;
  crit?: number;
  dodge?: number;
  scale?: number;
  sight?: number;
  /** Pixels by which attacks reach it from farther away, since it is large. */
  hitRange?: number;
  /** `impactEffects`: the effect where it hits, then that of the ground it leaves; a single one is the ground's if it leaves any. */
  shot?: { picture: string; impactEffects?: number[]; spins?: boolean };
  /** What it drops besides gold. */
  loot: Loot;
}

/** Shots a second that hit a boss: the party also has to run from him. */
const SHOTS_PER_SECOND = 9;
/** Zombies on a day's map, among whom their part of the day's gold is split. */
const ZOMBIES_PER_DAY = 32;

const middleDay = (chapter: number): number =>
  Math.round((CHAPTER_DAYS[chapter - 1][0] + CHAPTER_DAYS[chapter - 1][1]) / 2);
const balanceDay = (z: Zombie): number => z.day ?? middleDay(z.chapter);

/**
 * Values grow by this part of their base with each level. The base fits the curve if the level is the zombie's day;
 * mostly levels have run ahead of it (`zombieLevel`). In the first chapter players are weaker than the curve, so
 * zombies start lower there and grow faster.
 */
const growthPerLevel = (z: Zombie): number => (z.chapter === 1 ? 2 : 1);
const growthByDay = (z: Zombie, day: number): number => 1 + (day - 1) * growthPerLevel(z);

/**
 * Pixels from which zombies notice people. Those of the first chapter can be picked off one by one, and so can all who
 * shoot. Later whoever comes to bite sees you from the other end of the screen, and others with him.
 */
const sightOf = ({ sight, quality, chapter, attacks: [first] }: Zombie): number =>
  sight ?? (quality === 3 || (chapter > 1 && first.kind !== 'shot') ? 520 : 420);

const round = (n: number): number => (n < 100 ? Math.round(n * 10) / 10 : Math.round(n));

/** Elites and bosses have stronger attacks, so their hits are reduced here. */
const DAMAGE_BY_QUALITY = [1, 0.95, 0.5];

/**
 * Factor on all damage. The first days are easy, then players are stronger than the curve. After the third chapter it
 * falls: by then the zombies' levels have run ahead of the days.
 */
const DAMAGE_BY_CHAPTER = [0.41, 1.6, 1.8];
const damageFactor = (z: Zombie): number =>
  DAMAGE_BY_CHAPTER[z.chapter - 1] ?? 0.68 + 3.1 * Math.exp(-balanceDay(z) / 130);

/** Damage of an ordinary hit on the zombie's day, for its quality. */
const hitDamage = (z: Zombie): number => {
  const day = balanceDay(z);
  return (
    (heroHealth(day) / HITS_TO_DIE) *
    (1 + heroDefence(day) / defines.halvingDefence) *
    DAMAGE_BY_QUALITY[z.quality - 1] *
    damageFactor(z)
  );
};

/** Loot: item, chance in thousandths, and how many when the chapter begins. */
const LOOT = {
  food: [item.food, 90, 1],
  material: [item.material, 90, 1],
  bullets: [item.bullet, 100, 2],
  bandage: [item.bandage, 40, 1],
  fuel: [item.oil, 20, 1],
} as const satisfies Record<string, readonly [number, number, number]>;
export type Loot = keyof typeof LOOT | 'boss' | 'treasure';

/** Later zombies drop more gold, also at night. */
export const dropFactor = (day: number): number => Math.min(4, 1 + day / 60 + Math.max(0, day - 70) / 30);

function drops(z: Zombie): string[] {
  const day = balanceDay(z);
  const goldShare = (goldOf('zombies', day) / ZOMBIES_PER_DAY) * dropFactor(day);
  // Amounts are rounded down after growing, so the base is rounded up.
  const drop = (id: number, chance: number, amount: number, onDay: number): string =>
    `${id}_${chance}_${Math.ceil((amount / growthByDay(z, onDay)) * 10000 - 1e-6) / 10000}`;
  if (z.loot === 'boss') {
    const key = z.chapter < 4 ? item.blueKey : item.purpleKey;
    return [
      drop(item.gold, 1000, goldShare * 15, day),
      drop(item.gem, 1000, 30 + 5 * z.chapter, day),
      drop(key, 500, 1, day),
    ];
  }
  // The reward of a night: gold, material, and from the second chapter on phones, which call new companions.
  if (z.loot === 'treasure') {
    const phones = z.chapter > 1 ? [drop(item.talkPhone, 1000, 1, 25)] : [];
    return [drop(item.gold, 1000, goldShare * 25, day), drop(item.material, 1000, 500, day), ...phones];
  }
  const [id, chance, amount] = LOOT[z.loot];
  const more = z.quality === 2 ? 2.5 : 1;
  return [
    drop(item.gold, 600, (goldShare / 0.6) * more, day),
    // In the first chapter it grows twice as fast, so it begins with half; a single piece comes half as often instead.
    drop(
      id,
      (chance * more) / (amount < growthPerLevel(z) ? growthPerLevel(z) : 1),
      Math.max(1, amount / growthPerLevel(z)),
      Math.min(day, CHAPTER_DAYS[z.chapter - 1][0]),
    ),
  ];
}

/** What zombies of hard mode may drop: gold, boxes of gear and of chips, and shards of heroes. */
function hardDrops(z: Zombie): string[] {
  const day = Math.max(40, balanceDay(z));
  const coins = Math.round(goldOf('zombies', day) / ZOMBIES_PER_DAY);
  const drop = (chance: number, id: number, amount = 1): string => `${chance}_${enums.commonType.item}_${id}_${amount}`;
  const isLate = z.chapter >= 8;
  if (z.quality === 3) {
    return [
      drop(1000, item.gold, coins * 15),
      drop(1000, isLate ? item.randomPurpleWeapon : item.randomBlueWeapon),
      drop(300, item.rSuiPianBox, 3),
      drop(250, item.randomSlug_blue),
    ];
  }
  if (z.quality === 2) {
    return [
      drop(700, item.gold, coins * 3),
      drop(80, isLate ? item.randomBlueWeapon : item.randomGreenWeapon),
      drop(20, item.rSuiPianBox),
    ];
  }
  return [
    drop(500, item.gold, coins * 2),
    drop(30, isLate ? item.randomGreenWeapon : item.randomWhiteWeapon),
    drop(10, item.randomSlug),
  ];
}

export function monsterRow(z: Zombie): MonsterRow {
  const day = balanceDay(z);
  const growth = growthPerLevel(z);
  const isBoss = z.quality === 3;
  const def = z.def ?? 0;
  const shots = isBoss ? z.endurance * SHOTS_PER_SECOND : z.endurance * SHOTS_PER_ZOMBIE;
  const baseDamage = hitDamage(z) / growthByDay(z, day);
  const [kind, ...numbers] = z.ability ?? ['none'];
  const ability: ZombieAbility = ZOMBIE_ABILITIES[kind];
  /** Index of the aura's damage among the ability's numbers. */
  const aura = ability.auraParamsStart === undefined ? -1 : ability.auraParamsStart + 2;
  return {
    name: z.name,
    quality: z.quality,
    isBoss: isBoss ? 2 : 1,
    hp: Math.round(
      (shots * heroAttack(day) * partyFactor(day)) / (1 + def / defines.halvingDefence) / growthByDay(z, day),
    ),
    def,
    crit: z.crit ?? (isBoss ? 10 : 5),
    dodge: z.dodge ?? 0,
    critDamage: 1.5,
    upLevelDtParam: [growth, 150, 2, 2],
    speed: z.speed,
    scale: z.scale ?? 1,
    ...(z.hitRange ? { hitRange: z.hitRange } : {}),
    moveRange: isBoss ? 60 : 160,
    followRange: sightOf(z),
    atkType: z.attacks.map((a) => {
      const sound = a.sound === 'blunt' ? 1 : a.sound === 'blade' ? 2 : 0;
      return [ATTACK_KINDS[a.kind], round(a.damage * baseDamage), a.range, a.interval, sound].join('_');
    }),
    powerType: ability.type,
    powerNum: numbers.map((n, i) => (i === aura ? round(n * baseDamage) : n)),
    ...(z.shot ? { bulletName: z.shot.picture } : {}),
    ...(z.shot?.impactEffects ? { bulletEffect: z.shot.impactEffects } : {}),
    ...(z.shot?.spins ? { bulletSport: 2 } : {}),
    reward: drops(z),
    reward2: hardDrops(z),
  };
}
