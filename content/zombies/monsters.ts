/**
 * Turns the zombies in `cast.ts` and `bosses.ts` into rows of the monster table. Each zombie's stats are derived from
 * the difficulty curve on its day.
 */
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
  /** 2 for bosses, 1 for all others. */
  isBoss: number;
  hp: number;
  def: number;
  crit: number;
  dodge: number;
  critDamage: number;
  /**
   * The first number is the growth of health, damage and loot per level, as a multiple of their initial value. The
   * other three are added to defence, crit and dodge once for each of the levels 1000, 1500 and 2000 that the zombie
   * exceeds.
   */
  upLevelDtParam: [number, number, number, number];
  speed: number;
  scale: number;
  /** Extra range, in pixels, for attacks on this zombie. Only large zombies have it. */
  hitRange?: number;
  moveRange: number;
  followRange: number;
  /** Attacks in the format "kind_damage_range_interval_sound". */
  atkType: string[];
  /**
   * How close the zombie gets before it attacks, as fractions of the attack's range: [min, max] for bites, followed by
   * [min, max] for other attacks. No zombie uses this at present.
   */
  atkRandomRange?: number[];
  /** The zombie's special ability and its parameters (`powerNum`), explained in `src/configs/zombieAbilities.ts`. */
  powerType: number;
  powerNum: number[];
  bulletName?: string;
  /**
   * Numbers of the shot's effects (`skillEffect_…`): the one at the impact, then the one on the ground if the shot
   * keeps burning or slowing units there.
   */
  bulletEffect?: number[];
  /** 2 if the shot spins. */
  bulletSport?: number;
  /**
   * Loot on the main line, in the format "itemId_chance_base". The chance is in thousandths. The amount grows with the
   * zombie's level, starting from the base.
   */
  reward: string[];
  /** Loot on hard levels, in the format "chance_kind_id_amount". */
  reward2: string[];
}

const { atkWay, topValueType: item } = enums;
/** Names of the attack types in `content/zombies/`. */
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
  /**
   * Damage as a multiple of an ordinary hit on the zombie's day. For bosses, an ordinary hit is half a common zombie's.
   */
  damage: number;
  range: number;
  /** Seconds until the zombie's next attack of any type. After summoning, only the next summon is delayed. */
  interval: number;
  sound?: 'blunt' | 'blade';
}

export interface Zombie {
  name: string;
  chapter: number;
  /** The stats are balanced against the baseline player of this day. The default is the middle of the chapter. */
  day?: number;
  quality: 1 | 2 | 3;
  /**
   * How much gunfire the zombie withstands: in seconds for bosses, and relative to an average common zombie for all
   * others.
   */
  endurance: number;
  /** Speed in pixels per 1/60 s. The hero's speed is 2.4. */
  speed: number;
  /**
   * Whether the zombie counts as fast when a day's zombies are chosen. Changing this changes the zombies of many days.
   */
  isFast?: true;
  attacks: Attack[];
  /** The special ability and its parameters. The damage of auras is also a multiple of an ordinary hit. */
  ability?: [ZombieAbilityName, ...number[]];
  def?: number;
  crit?: number;
  dodge?: number;
  scale?: number;
  sight?: number;
  /** Extra range, in pixels, for attacks on this zombie. Only large zombies have it. */
  hitRange?: number;
  /**
   * `impactEffects` contains the effect at the impact, then the effect on the ground. If there is only one, shots that
   * burn or slow use it for the ground.
   */
  shot?: { picture: string; impactEffects?: number[]; spins?: boolean };
  /** What the zombie drops besides gold. */
  loot: Loot;
}

/** Shots per second that hit a boss. The party also has to run from him, so it can't shoot all the time. */
const SHOTS_PER_SECOND = 9;
/** Number of zombies among which a day's gold is divided. */
const ZOMBIES_PER_DAY = 32;

const middleDay = (chapter: number): number =>
  Math.round((CHAPTER_DAYS[chapter - 1][0] + CHAPTER_DAYS[chapter - 1][1]) / 2);
const balanceDay = (z: Zombie): number => z.day ?? middleDay(z.chapter);

/**
 * How much stats grow per level, as a multiple of their initial value. Stats match the curve if the level equals the
 * zombie's day, but most levels are higher (`zombieLevel`). Players are weaker than the curve in the first chapter, so
 * the stats of its zombies start lower and grow faster.
 */
const growthPerLevel = (z: Zombie): number => (z.chapter === 1 ? 2 : 1);
const growthByDay = (z: Zombie, day: number): number => 1 + (day - 1) * growthPerLevel(z);

/**
 * Distance in pixels from which a zombie notices people. Most zombies notice them from the opposite end of the screen.
 * Zombies that shoot and those of the first chapter don't see as far, unless they are bosses. So players can pick them
 * off one by one.
 */
const sightOf = ({ sight, quality, chapter, attacks: [first] }: Zombie): number =>
  sight ?? (quality === 3 || (chapter > 1 && first.kind !== 'shot') ? 520 : 420);

const round = (n: number): number => (n < 100 ? Math.round(n * 10) / 10 : Math.round(n));

/** Factors for the damage of an ordinary hit, by quality. They offset the stronger attacks of elites and bosses. */
const DAMAGE_BY_QUALITY = [1, 0.95, 0.5];

/**
 * Factors for all damage in the first three chapters. The first days are easy. After that, players are stronger than
 * the curve, so zombies hit harder. In later chapters, the factor falls because zombie levels rise faster than the
 * days.
 */
const DAMAGE_BY_CHAPTER = [0.41, 1.6, 1.8];
const damageFactor = (z: Zombie): number =>
  DAMAGE_BY_CHAPTER[z.chapter - 1] ?? 0.68 + 3.1 * Math.exp(-balanceDay(z) / 130);

/** Damage of an ordinary hit by this zombie on its day. */
const hitDamage = (z: Zombie): number => {
  const day = balanceDay(z);
  return (
    (heroHealth(day) / HITS_TO_DIE) *
    (1 + heroDefence(day) / defines.halvingDefence) *
    DAMAGE_BY_QUALITY[z.quality - 1] *
    damageFactor(z)
  );
};

/** Loot in the format [item, chance in thousandths, amount at the beginning of the chapter]. */
const LOOT = {
  food: [item.food, 90, 1],
  material: [item.material, 90, 1],
  bullets: [item.bullet, 100, 2],
  bandage: [item.bandage, 40, 1],
  fuel: [item.oil, 20, 1],
} as const satisfies Record<string, readonly [number, number, number]>;
export type Loot = keyof typeof LOOT | 'boss' | 'treasure';

/** How much gold zombies drop during a day and the following night, as a multiple of the planned amount (`goldOf`). */
export const dropFactor = (day: number): number => Math.min(4, 1 + day / 60 + Math.max(0, day - 70) / 30);

function drops(z: Zombie): string[] {
  const day = balanceDay(z);
  const goldShare = (goldOf('zombies', day) / ZOMBIES_PER_DAY) * dropFactor(day);
  // The base is rounded up because the game rounds amounts down after applying the growth.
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
  // The reward at the end of a night: gold and material. From the second chapter on, it also contains a phone to
  // recruit a new companion.
  if (z.loot === 'treasure') {
    const phones = z.chapter > 1 ? [drop(item.talkPhone, 1000, 1, 25)] : [];
    return [drop(item.gold, 1000, goldShare * 25, day), drop(item.material, 1000, 500, day), ...phones];
  }
  const [id, chance, amount] = LOOT[z.loot];
  const more = z.quality === 2 ? 2.5 : 1;
  return [
    drop(item.gold, 600, (goldShare / 0.6) * more, day),
    // In the first chapter, amounts grow twice as fast, so they start at half. An amount of 1 can't be halved, so its
    // chance is halved instead.
    drop(
      id,
      (chance * more) / (amount < growthPerLevel(z) ? growthPerLevel(z) : 1),
      Math.max(1, amount / growthPerLevel(z)),
      Math.min(day, CHAPTER_DAYS[z.chapter - 1][0]),
    ),
  ];
}

/** The possible loot in hard mode: gold, boxes of gear and chips, and hero shards. */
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
  /** Index of the aura's damage among the ability's parameters. */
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
