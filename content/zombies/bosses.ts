/**
 * The bosses of the chapters and of the trials. Chapter bosses mostly use attacks that players know from the chapter. A
 * `damage` of 1 is half the damage of a common zombie's hit.
 */
import { CHAPTER_DAYS } from '../curve';
import { bite } from './cast';
import type { Attack, Zombie } from './monsters';

/** `seconds` is how long the boss withstands continuous fire. */
type Boss = Omit<Zombie, 'quality' | 'loot' | 'chapter' | 'endurance'> & { seconds: number };

/**
 * Damage and interval are set per boss, while range falls back to 190 and no call in this module
 * overrides it. That is longer than the range of any bite here, the longest of which is 130, so a
 * slam also hits heroes who stay just outside biting distance. Damage uses the unit from the top
 * of the module: slam(1.1, 4) deals 0.55 of a common zombie's hit. Each boss with a slam attack
 * also has an ability with slam in its name, 'slam' or 'bombRainSlam', so change the two together.
 */
const slam = (damage: number, interval: number, range = 190): Attack => ({
  kind: 'slam',
  damage,
  range,
  interval,
  sound: 'blunt',
});

/**
 * The order of this list matters, because BOSSES derives everything from the index: entry i gets
 * the id 101 + i, the chapter i + 1 and the day CHAPTER_DAYS[i][1]. The first boss is therefore
 * 101 in chapter 1 and the nineteenth is 119 in chapter 19. Inserting an entry in the middle moves
 * all later bosses to other ids and chapters. An entry without a matching CHAPTER_DAYS row throws
 * while the module loads. Bosses that use a bomb, bombRain, fan or shot attack also define `shot`,
 * and those with a call attack have an ability that starts with 'call'.
 */
const CHAPTER_BOSSES: Boss[] = [
  {
    name: '肉铺老刘',
    seconds: 30,
    speed: 1,
    attacks: [{ ...bite(0.8, 2.2, 95), sound: 'blade' }, slam(1.1, 4)],
    ability: ['slam', 2],
    scale: 1.5,
    hitRange: 20,
  },
  {
    name: '物业经理',
    seconds: 28,
    speed: 1,
    attacks: [bite(1.3, 2, 90), { kind: 'call', damage: 0, range: 520, interval: 14 }],
    // His bites also heal him, so players should keep their distance.
    ability: ['callLifeSteal', 5, 2, 0.6, 8],
    scale: 1.5,
    hitRange: 20,
  },
  {
    name: '教导主任',
    seconds: 26,
    speed: 1.1,
    attacks: [bite(1.3, 2, 90), { kind: 'bomb', damage: 0.9, range: 420, interval: 3 }],
    // Her chalk stuns, but players can see where it is going to land.
    ability: ['stun', 0.7, 1],
    shot: { picture: 'monBullet_2', impactEffects: [3], spins: true },
    scale: 1.5,
    hitRange: 20,
  },
  {
    name: '外科主任',
    seconds: 26,
    speed: 1.25,
    attacks: [
      { ...bite(1.8, 1.8, 95), sound: 'blade' },
      { kind: 'bomb', damage: 1, range: 420, interval: 3 },
    ],
    // His ether slows heroes down.
    ability: ['slow', 4, 110, 0.4],
    shot: { picture: 'monBullet_28', impactEffects: [16, 4], spins: true },
    scale: 1.5,
    hitRange: 20,
  },
  {
    name: '领舞金姐',
    seconds: 27,
    speed: 1,
    attacks: [
      bite(1.5, 2, 90),
      { kind: 'call', damage: 0, range: 520, interval: 14 },
      { kind: 'fan', damage: 1.2, range: 360, interval: 3.4 },
    ],
    ability: ['callFan', 3, 2, 5, 520],
    shot: { picture: 'monBullet_15' },
    scale: 1.5,
    hitRange: 20,
  },
  {
    name: '塔吊老孙',
    seconds: 27,
    speed: 0.85,
    attacks: [bite(2, 2.4, 110), slam(2.2, 4.4), { kind: 'bombRain', damage: 1.3, range: 420, interval: 4.6 }],
    ability: ['bombRainSlam', 4, 180, 3],
    shot: { picture: 'monBullet_16', impactEffects: [17], spins: true },
    def: 300,
    scale: 1.65,
    hitRange: 30,
  },
  {
    name: '爆仓女王',
    seconds: 27,
    speed: 1.1,
    attacks: [bite(1.9, 2, 95), { kind: 'bombRain', damage: 1.3, range: 420, interval: 4.2 }],
    ability: ['bombRain', 5, 190],
    shot: { picture: 'monBullet_8', impactEffects: [17], spins: true },
    scale: 1.55,
    hitRange: 25,
  },
  {
    name: '马戏团老熊',
    seconds: 28,
    speed: 1.2,
    attacks: [{ ...bite(2.1, 1.8, 115), sound: 'blade' }, slam(2.4, 4.4)],
    ability: ['slam', 3],
    def: 250,
    scale: 1.6,
    hitRange: 35,
  },
  {
    name: '保安队长',
    seconds: 29,
    speed: 1.1,
    attacks: [bite(2, 1.9, 95), { kind: 'shot', damage: 1.5, range: 380, interval: 2.8 }],
    ability: ['block', 0.35],
    shot: { picture: 'monBullet_11' },
    def: 350,
    scale: 1.55,
    hitRange: 25,
  },
  {
    name: '烧烤老郭',
    seconds: 31,
    speed: 1.05,
    attacks: [
      { ...bite(2, 2, 95), sound: 'blade' },
      { kind: 'bombRain', damage: 1.3, range: 420, interval: 4.4 },
    ],
    ability: ['burningBombRain', 4, 180, 3, 75],
    shot: { picture: 'monBullet_17', impactEffects: [9, 2], spins: true },
    scale: 1.6,
    hitRange: 25,
  },
  {
    name: '老船长',
    seconds: 32,
    speed: 1,
    attacks: [bite(2.2, 2.1, 115), { kind: 'bomb', damage: 1.4, range: 420, interval: 3.6 }],
    ability: ['slow', 3, 110, 0.35],
    shot: { picture: 'monBullet_18', impactEffects: [16, 4], spins: true },
    scale: 1.6,
    hitRange: 25,
  },
  {
    name: '化工厂厂长',
    seconds: 33,
    speed: 1,
    attacks: [bite(2, 2, 95), { kind: 'bombRain', damage: 1.3, range: 420, interval: 4.4 }],
    ability: ['bombRainAura', 4, 180, 150, 1, 0.5, 6],
    shot: { picture: 'monBullet_14', impactEffects: [21], spins: true },
    scale: 1.6,
    hitRange: 25,
  },
  {
    name: '戏台霸王',
    seconds: 33,
    speed: 1.3,
    attacks: [
      { ...bite(2.1, 1.7, 115), sound: 'blade' },
      { kind: 'fan', damage: 1.3, range: 400, interval: 3.2 },
    ],
    ability: ['fan', 5, 640],
    shot: { picture: 'monBullet_19' },
    scale: 1.6,
    hitRange: 25,
  },
  {
    name: '末班列车长',
    seconds: 34,
    speed: 1.2,
    attacks: [bite(2.4, 1.8, 100), { kind: 'shot', damage: 1.5, range: 380, interval: 2.8 }],
    ability: ['sprint', 1.2],
    shot: { picture: 'monBullet_20' },
    crit: 20,
    scale: 1.6,
    hitRange: 25,
  },
  {
    name: '健美冠军',
    seconds: 34,
    speed: 1.2,
    attacks: [bite(2.3, 1.7, 105), { kind: 'bomb', damage: 1.7, range: 400, interval: 3.6 }],
    ability: ['lifeSteal', 0.5, 2],
    shot: { picture: 'monBullet_22', impactEffects: [17], spins: true },
    scale: 1.65,
    hitRange: 30,
  },
  {
    name: '被放生的鳄鱼',
    seconds: 34,
    speed: 1.2,
    attacks: [{ ...bite(2.5, 1.7, 125), sound: 'blade' }],
    ability: ['auraSprint', 150, 1, 0.5, 11, 1.1],
    def: 350,
    scale: 1.7,
    hitRange: 40,
  },
  {
    name: '礼炮班长',
    seconds: 34,
    speed: 1.05,
    attacks: [bite(2.2, 2, 95), { kind: 'fan', damage: 1.4, range: 420, interval: 3.4 }],
    ability: ['burningFan', 3, 85],
    shot: { picture: 'monBullet_10', impactEffects: [3, 2] },
    def: 300,
    scale: 1.6,
    hitRange: 25,
  },
  {
    name: '护林老人',
    seconds: 35,
    speed: 1.1,
    attacks: [
      { ...bite(2, 1.9, 115), sound: 'blade' },
      { kind: 'call', damage: 0, range: 520, interval: 14 },
    ],
    ability: ['callLifeSteal', 32, 2, 0.5, 1.5],
    scale: 1.7,
    hitRange: 30,
  },
  {
    name: '零号病人',
    seconds: 42,
    speed: 1.3,
    attacks: [
      bite(2.1, 1.7, 110),
      { kind: 'call', damage: 0, range: 520, interval: 14 },
      { kind: 'fan', damage: 1.5, range: 420, interval: 3.2 },
    ],
    ability: ['callFan', 35, 2, 7, 640],
    shot: { picture: 'monBullet_23' },
    crit: 20,
    scale: 1.75,
    hitRange: 30,
  },
];

/**
 * The bosses of the trials, which open on day 50. The trials determine the bosses' health, so `seconds` has no effect
 * here.
 */
const TRIAL: Record<number, Boss> = {
  169: {
    name: '从不下班的大老板',
    seconds: 60,
    speed: 1,
    attacks: [bite(1.6, 2, 110), slam(2, 4.2)],
    ability: ['slam', 3],
    scale: 1.8,
    hitRange: 35,
  },
  194: {
    name: '没人接班的舞狮',
    seconds: 40,
    speed: 1.4,
    attacks: [bite(1.5, 1.8, 110)],
    ability: ['sprint', 1.1],
    scale: 1.6,
    hitRange: 35,
  },
  195: {
    name: '商场请的财神',
    seconds: 45,
    speed: 1,
    attacks: [bite(1.5, 2, 95), { kind: 'fan', damage: 1.1, range: 380, interval: 3.2 }],
    ability: ['fan', 5, 560],
    shot: { picture: 'monBullet_24', spins: true },
    scale: 1.6,
    hitRange: 25,
  },
  196: {
    name: '不睡觉的门神',
    seconds: 50,
    speed: 1.1,
    attacks: [{ ...bite(1.8, 1.9, 110), sound: 'blade' }],
    ability: ['block', 0.3],
    def: 350,
    scale: 1.65,
    hitRange: 30,
  },
  197: {
    name: '鞭炮厂厂长',
    seconds: 55,
    speed: 1.1,
    attacks: [bite(1.6, 2, 95), { kind: 'bombRain', damage: 1.2, range: 420, interval: 4 }],
    ability: ['burningBombRain', 5, 200, 2.5, 75],
    shot: { picture: 'monBullet_25', impactEffects: [9, 2], spins: true },
    scale: 1.6,
    hitRange: 25,
  },
  198: {
    name: '年兽',
    seconds: 60,
    speed: 1.2,
    attacks: [
      { ...bite(2, 1.8, 130), sound: 'blade' },
      slam(2.2, 4.4),
      { kind: 'bombRain', damage: 1.3, range: 420, interval: 4.6 },
    ],
    ability: ['bombRainSlam', 5, 200, 3],
    shot: { picture: 'monBullet_25', impactEffects: [9], spins: true },
    scale: 1.8,
    hitRange: 45,
  },
};

/**
 * Looks the id up in the TRIAL table instead of comparing it with a range, because the trial ids
 * are not contiguous: 169 stands alone and the others run from 194 to 198. The `in` operator turns
 * the number into a string key, so 198 gives true, while 119, the last chapter boss, and 170 give
 * false. A boss added to TRIAL is recognised without a change here. Its id must stay clear of the
 * chapter ids, since BOSSES spreads the trials last and a trial would replace a chapter boss with
 * the same id.
 */
export const isTrialBoss = (id: number): boolean => id in TRIAL;
/** The damage of trial bosses is based on the baseline player of this day and on the damage factor of this chapter. */
const TRIAL_BALANCE = { day: 60, chapter: 2 };
/** The damage of a trial boss doubles every 30 seconds, so it starts low. */
const START_DAMAGE_FACTOR = 0.12;
/**
 * Multiplies the damage of every attack by the start factor and returns copies, so the numbers in
 * TRIAL stay as written. A slam listed with damage 2 starts at 0.24, and with a doubling every 30
 * seconds it is at 0.48 after 30 seconds and passes the listed 2 after roughly 92. The values in
 * TRIAL are thus not what players face at first. Only `attacks` is scaled; numbers inside
 * `ability` pass through unchanged. Apply this once per boss, because a second pass would shrink
 * the damage to 0.0144 of the listed value.
 */
const withLowStartDamage = (boss: Boss): Boss => ({
  ...boss,
  attacks: boss.attacks.map((attack) => ({ ...attack, damage: attack.damage * START_DAMAGE_FACTOR })),
});

/**
 * Turns a table entry into a full Zombie. Destructuring takes `seconds` out, so it survives only
 * under the name `endurance`: the first chapter boss gets endurance 30. The fixed fields come
 * after the spread and therefore win over anything of the same name in the entry, such as a `day`,
 * which the Boss type doesn't exclude. Chapter bosses get their own chapter and day, whereas all
 * trial bosses share chapter 2 and day 60 from TRIAL_BALANCE. The copy is shallow, so nested
 * values such as `ability` and `shot` are still the table's own objects and mustn't be modified
 * through the result.
 */
const asZombie = ({ seconds, ...boss }: Boss, chapter: number, day: number): Zombie => ({
  ...boss,
  chapter,
  day,
  quality: 3,
  endurance: seconds,
  loot: 'boss',
});

/** The boss of chapter n has the id 100 + n. */
export const BOSSES: Record<number, Zombie> = {
  ...Object.fromEntries(CHAPTER_BOSSES.map((b, i) => [101 + i, asZombie(b, i + 1, CHAPTER_DAYS[i][1])])),
  ...Object.fromEntries(
    Object.entries(TRIAL).map(([id, b]) => [
      id,
      asZombie(withLowStartDamage(b), TRIAL_BALANCE.chapter, TRIAL_BALANCE.day),
    ]),
  ),
};
