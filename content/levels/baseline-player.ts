/**
 * Simulates how a player who never pays progresses through the main line, based on the rewards in the tables. On each
 * calendar day, he wins some game days, completes the daily tasks and opens all boxes. He merges gear, wears the best
 * pieces, and spends his gold where it has the most effect. Gear is drawn at random from the game's own pools. For all
 * other rewards, the average is used.
 * Cards, props, refining, crystals, titles and pets are ignored, so players who use them are stronger.
 */
import { defines, weaponFamily } from '../../src/configs';
import { CHAPTER_DAYS } from '../curve';
import { CAMP_HOURS, countIn, goldIn, mainTaskIncome, incomeBySource, type Income } from '../economy/income';
import { ITEM, type Item } from '../economy/items';
import { crateOdds, gachaInfo } from '../gear/crates';
import { equipLevelInfo, equipLevelUpCostInfo } from '../gear/growth';
import { itemInfo } from '../gear/items';
import { equipSkillInfo } from '../gear/skills';
import { rowOf, statOf } from '../gear/piece-stats';
import { weaponInfo } from '../gear/weapons';
import { playerInfo, roleGachaInfo, roleQualityInfo } from '../heroes/heroes';
import { LEVELS } from '../heroes/levels';
import { campBuildInfo, workshopLevel } from '../world/camp-buildings';
import { seededRandom, type SeededRandom } from '../world/random';
import { ATTACK_KINDS } from '../zombies/monsters';
import { addItem, expectedZombies, levelFactor, KILLED_SHARE, monster, dayYield, type ItemCounts } from './day-yield';

/** Fraction of the gold that is spent on companions. */
const SHARED_GOLD_PART = 0.25;
/**
 * Number of companions that are levelled up. `PARTY_PRIORITY` is the factor by which the levels of the three party
 * members stay ahead of the others.
 */
const COMPANIONS = 12;
const PARTY_PRIORITY = [1.5, 1.5, 1.5];
/** A common hero whose stats are used for all companions. */
const COMPANION_ID = 4;
/** Bullets per effective volley. The party has four guns, and some shots miss. */
const BULLETS_PER_VOLLEY = 4.8;

const SLOTS = ['weapon', 'armour', 'belt', 'helmet', 'ornament'] as const;
type Slot = (typeof SLOTS)[number];
interface EquippedPiece {
  ref: string;
  level: number;
}
const SLOT_OF = { w: 'weapon', a: 'armour', b: 'belt', h: 'helmet', o: 'ornament' } as const;
const slotOf = (ref: string): Slot => SLOT_OF[ref[0] as keyof typeof SLOT_OF];

/** Replaces a weapon with the rifle of the same quality, as if all weapons dealt the same damage. */
const asRifle = (ref: string): string => {
  const { quality, firmLevel } = rowOf(ref);
  const rifle = Object.values(weaponInfo.rows).find(
    (r) => r.eMode === weaponFamily.rifle && r.quality === quality && r.firmLevel === firmLevel,
  );
  return `w_${rifle!.id}`;
};

/** Columns of a gear family's skills, in the order in which they unlock. */
const FAMILY_SKILLS = ['super', 'epic', 'legend', 'myth', 'inherit'] as const;
/**
 * Sums the skill bonuses of all equipped pieces by stat. The results are percentages, except for `critDamage`, which is
 * a fraction.
 */
function skillPercents(equipped: Iterable<EquippedPiece>): Record<string, number> {
  const sum: Record<string, number> = {};
  for (const { ref } of equipped) {
    const { eMode, quality } = rowOf(ref);
    FAMILY_SKILLS.slice(0, Math.max(0, quality - 2)).forEach((key) => {
      const [id, percent, flat] = (equipSkillInfo.rows[eMode][key] ?? '').split('_');
      sum[id] = (sum[id] ?? 0) + Number(id.startsWith('crit') ? flat : percent);
    });
  }
  return sum;
}

const { roleLevelCostRatio, roleLevelBreakCostRatio } = defines;
/** The price of a hero's next level. From level 50 on, it includes manuals, and every fifth level also costs badges. */
export function heroLevelPrice(level: number): { gold: number; manuals: number; badges: number } {
  const tenLevels = Math.floor(level / 10);
  const gold = Math.ceil(level * (roleLevelCostRatio[tenLevels] ?? roleLevelCostRatio[0]) * 500);
  const isBreakthrough = level % 5 === 0;
  return {
    gold: isBreakthrough && level < 50 ? gold * 2 : gold,
    manuals: level < 50 ? 0 : Math.ceil(level * (roleLevelBreakCostRatio[tenLevels - 5] ?? roleLevelBreakCostRatio[0])),
    badges: isBreakthrough && level >= 50 ? 100 * Math.ceil(level / 5 / 2) : 0,
  };
}

/** The player's state before a game day, and the difficulty of that day. */
export interface DayState {
  day: number;
  /** The calendar day on which he plays this game day, starting at 1. */
  calendarDay: number;
  /** Averages for the day's common zombies: how many volleys kill one, and how many of their bites kill the player. */
  volleysPerZombie: number;
  bitesToDie: number;
  /** Seconds of continuous fire needed to kill the boss of the day. */
  bossSeconds?: number;
  level: number;
  weaponQuality: number;
  /** Totals since the start of the simulation. */
  earned: { gold: number; material: number; bullets: number };
  spent: { gold: number; material: number; bullets: number };
  /** Levels bought since the previous game day. */
  levelsBought: number;
}

class BaselinePlayer {
  constructor(private readonly random: SeededRandom) {}

  readonly items: ItemCounts = { [ITEM.material]: 50, [ITEM.bullet]: 10 };
  /** He starts with the gun from the tutorial's crates. */
  private readonly equipped = new Map<Slot, EquippedPiece>([['weapon', { ref: 'w_12', level: 1 }]]);
  private readonly bag = new Map<string, number>();
  level = 1;
  private stars = 1;
  private shards = 0;
  private companionGold = 0;
  private readonly companions = Array.from({ length: COMPANIONS }, () => 1);
  private readonly workshops: Record<string, number> = {};
  levelsBought = 0;
  readonly earned = { gold: 0, material: 0, bullets: 0 };
  readonly spent = { gold: 0, material: 0, bullets: 0 };

  private countOf = (item: Item): number => this.items[ITEM[item]] ?? 0;

  get weaponQuality(): number {
    return rowOf(this.equipped.get('weapon')!.ref).quality;
  }

  addItems(got: ItemCounts): void {
    for (const [item, n] of Object.entries(got)) addItem(this.items, Number(item), n!);
    this.earned.gold += got[ITEM.gold] ?? 0;
    this.earned.material += got[ITEM.material] ?? 0;
    this.earned.bullets += got[ITEM.bullet] ?? 0;
  }

  addIncome(income: Income, day: number): void {
    const got: ItemCounts = {
      [ITEM.gold]: goldIn(income, day),
      [ITEM.moneyBox1]: 0,
      [ITEM.moneyBox2]: 0,
      [ITEM.moneyBox3]: 0,
    };
    for (const name of Object.keys(ITEM) as Item[]) got[ITEM[name]] ??= countIn(income, name);
    this.addItems(got);
  }

  private addPiece(ref: string): void {
    const n = (this.bag.get(ref) ?? 0) + 1;
    this.bag.set(ref, n);
    const { nextEquip } = rowOf(ref);
    if (n < 3 || !nextEquip) return;
    this.bag.set(ref, n - 3);
    this.addPiece(`${ref[0]}_${nextEquip}`);
  }

  /**
   * Opens boxes of one kind until less than a whole one is left. Rewards are averages, so he can own fractions of a
   * box.
   */
  private openBoxes(box: Item, pool: readonly string[]): void {
    for (; this.countOf(box) >= 1; addItem(this.items, ITEM[box], -1)) this.addPiece(this.random.pick(pool));
  }

  /** Opens all boxes and crates, and spends gems on gold keys and recruiting. */
  private openEverything(): void {
    const crate = (id: number): (readonly string[])[] => {
      const { normal, well, super: blue, epic, legend, myth } = gachaInfo.rows[id];
      return [normal, well, blue, epic, legend, myth].map((pool) => pool ?? []);
    };
    const gems = Math.floor(this.countOf('gem') / 300);
    addItem(this.items, ITEM.gem, -300 * gems);
    addItem(this.items, ITEM.goldKey, gems * 0.6);
    addItem(this.items, ITEM.talkPhone, gems * 0.4);
    // Until all his gear is at least purple, he opens the crate with the most purple gear.
    const wearsPurple = SLOTS.every(
      (slot) => this.equipped.has(slot) && rowOf(this.equipped.get(slot)!.ref).quality > 3,
    );
    for (const [key, id] of [
      ['blueKey', 1],
      ['purpleKey', 2],
      ['goldKey', wearsPurple ? 4 : 3],
    ] as const) {
      const odds = crateOdds(id);
      for (; this.countOf(key) >= 1; addItem(this.items, ITEM[key], -1)) {
        let left = this.random() * odds.reduce((a, b) => a + b);
        const tier = odds.findIndex((o) => (left -= o) < 0);
        this.addPiece(this.random.pick(crate(id)[tier]));
      }
    }
    const [white, green] = crate(1);
    const [, , blue, purple, top, gold] = crate(4);
    this.openBoxes('randomGreenWhiteWeapon', this.random() < 0.7 ? white : green);
    this.openBoxes('randomWhiteWeapon', white);
    this.openBoxes('randomGreenWeapon', green);
    this.openBoxes('randomBlueWeapon', blue);
    this.openBoxes('randomPurpleWeapon', purple);
    this.openBoxes('randomZhiZhenPurpleWeapon', top);
    this.openBoxes('randomGoldWeapon', gold);
    // If a box offers a choice, he takes a piece for his worst slot.
    for (const box of ['selectEpic', 'selectZhiZhen', 'selectLegend', 'seletJinSEZhizhen'] as const) {
      const choices = itemInfo.rows[ITEM[box]].gradeNum as string[];
      for (; this.countOf(box) >= 1; addItem(this.items, ITEM[box], -1)) {
        const quality = (slot: Slot): number =>
          this.equipped.has(slot) ? rowOf(this.equipped.get(slot)!.ref).quality : 0;
        const worst = [...SLOTS].sort((a, b) => quality(a) - quality(b))[0];
        this.addPiece(choices.find((ref) => slotOf(ref) === worst) ?? choices[0]);
      }
    }
    this.recruit();
    this.equipBest();
  }

  /**
   * Recruits heroes and opens boxes of shards. Only the main hero's shards are counted, because they unlock his stars.
   */
  private recruit(): void {
    const { pool1, probability } = roleGachaInfo.rows[1];
    const ownRatio = pool1.filter((id) => id === 1).length / pool1.length;
    const shardChance = (probability[0] / 100) * ownRatio;
    this.shards += this.countOf('talkPhone') * shardChance * 5 + this.countOf('rSuiPianBox') * 0.7 * ownRatio;
    this.items[ITEM.talkPhone] = 0;
    this.items[ITEM.rSuiPianBox] = 0;
    for (;;) {
      const price = roleQualityInfo.rows[3].cost[this.stars - 1];
      if (price === undefined || this.shards < price) return;
      this.shards -= price;
      this.stars++;
    }
  }

  private equipBest(): void {
    for (const [ref, n] of this.bag) {
      if (n < 1) continue;
      const slot = slotOf(ref);
      const current = this.equipped.get(slot);
      const [old, fresh] = [current && rowOf(current.ref), rowOf(ref)];
      const isBetter =
        !old ||
        fresh.quality > old.quality ||
        (fresh.quality === old.quality && fresh.firmLevel % 2 > old.firmLevel % 2);
      if (!isBetter) continue;
      // Resetting the old piece refunds its levels.
      if (current) {
        for (let level = 1; level < current.level; level++) {
          const [gold, material] = equipLevelUpCostInfo.rows[level].costNum[rowOf(current.ref).quality - 1];
          this.pay({ gold: -gold, material: -material });
        }
      }
      this.equipped.set(slot, { ref: slot === 'weapon' ? asRifle(ref) : ref, level: 1 });
    }
  }

  private sumOfStat(key: string): number {
    return [...this.equipped.values()].reduce((sum, { ref, level }) => sum + statOf(ref, level, key), 0);
  }

  stats(level = this.level): { attack: number; life: number; def: number; crit: number } {
    const hero = playerInfo.rows[1];
    const qualityRow = roleQualityInfo.rows[3];
    const star = this.stars - 1;
    const percents = skillPercents(this.equipped.values());
    const factorOf = (...ids: string[]): number => 1 + ids.reduce((sum, id) => sum + (percents[id] ?? 0), 0) / 100;
    return {
      attack:
        (hero.atk2[level - 1] * qualityRow.lrAtk[0][star] + this.sumOfStat('atk') + this.sumOfStat('lrAtk')) *
        factorOf('lrAtk', 'allAtk'),
      life: (hero.hp[level - 1] * qualityRow.hp[0][star] + this.sumOfStat('hp')) * factorOf('hp'),
      def: (hero.def[level - 1] * qualityRow.def[0][star] + this.sumOfStat('def')) * factorOf('def'),
      crit:
        1 +
        ((hero.crit[level - 1] + this.sumOfStat('crit') + (percents.crit ?? 0)) / 100) *
          (hero.critDamage[level - 1] - 1 + (percents.critDamage ?? 0)),
    };
  }

  /** The value that he maximises when he buys levels. Attack counts most, then health and defence. */
  private power(level = this.level): number {
    const { attack, life, def } = this.stats(level);
    return Math.log(attack) + 0.6 * Math.log(life * (1 + def / defines.halvingDefence));
  }

  /**
   * Opens all boxes and spends part of the income on companions. Then buys the levels that add the most power per gold,
   * until he can't afford any more.
   */
  buyLevels(income: number): void {
    this.openEverything();
    this.companionGold += income * SHARED_GOLD_PART;
    this.pay({ gold: income * SHARED_GOLD_PART, material: 0 });
    this.levelCompanions();
    for (;;) {
      const now = this.power();
      const offers: { gain: number; gold: number; material: number; buy: () => void }[] = [];
      const hero = heroLevelPrice(this.level);
      if (
        this.level < LEVELS &&
        this.countOf('breakUpLevelItem') >= hero.manuals &&
        this.countOf('breakItem') >= hero.badges
      ) {
        const buy = (): void => {
          this.level++;
          addItem(this.items, ITEM.breakUpLevelItem, -hero.manuals);
          addItem(this.items, ITEM.breakItem, -hero.badges);
        };
        offers.push({ gain: this.power(this.level + 1) - now, gold: hero.gold, material: 0, buy });
      }
      for (const piece of this.equipped.values()) {
        const { quality } = rowOf(piece.ref);
        if (piece.level >= equipLevelInfo.rows[quality].maxLevel) continue;
        const [gold, material] = equipLevelUpCostInfo.rows[piece.level].costNum[quality - 1];
        piece.level++;
        const gain = this.power() - now;
        piece.level--;
        offers.push({ gain, gold, material, buy: () => void piece.level++ });
      }
      const [best] = offers
        .filter((o) => o.gold <= this.countOf('gold') && o.material <= this.countOf('material'))
        .sort((a, b) => b.gain / b.gold - a.gain / a.gold);
      if (!best) {
        if (this.levelsBought === 0) this.levelLowestCompanion();
        return;
      }
      best.buy();
      this.pay(best);
      this.levelsBought++;
    }
  }

  /**
   * Adds the workshops' production of a calendar day to his items, and returns it. Also upgrades the workshops, which
   * counts as buying levels.
   */
  collectWorkshops(day: number): ItemCounts {
    const made: ItemCounts = {};
    for (const [building, item] of Object.entries(WORKSHOPS)) {
      const { unLockDay = 0, work = [], cost = [] } = campBuildInfo.rows[building];
      if (day < unLockDay) continue;
      const level = Math.min(work.length, workshopLevel(day));
      for (let from = this.workshops[building] ?? 1; from < level; from++) {
        this.pay({ gold: 0, material: cost[from - 1] });
        this.levelsBought++;
      }
      this.workshops[building] = level;
      addItem(made, item, work[level - 1] * CAMP_HOURS);
    }
    this.addItems(made);
    return made;
  }

  private pay({ gold, material }: { gold: number; material: number }): void {
    addItem(this.items, ITEM.gold, -gold);
    addItem(this.items, ITEM.material, -material);
    this.spent.gold += gold;
    this.spent.material += material;
  }

  /** Spends the companions' gold. Each level goes to the companion who is furthest behind. */
  private levelCompanions(): void {
    for (;;) {
      const rank = this.companions.map((level, i) => level / (PARTY_PRIORITY[i] ?? 1));
      const lowest = rank.indexOf(Math.min(...rank));
      const price = heroLevelPrice(this.companions[lowest]).gold;
      if (price > this.companionGold) return;
      this.companionGold -= price;
      this.companions[lowest]++;
      this.levelsBought++;
    }
  }

  /**
   * Levels up the companion with the lowest level. Called if the player hasn't bought any levels since the previous
   * game day.
   */
  private levelLowestCompanion(): void {
    const lowest = this.companions.indexOf(Math.min(...this.companions));
    const { gold } = heroLevelPrice(this.companions[lowest]);
    if (gold > this.countOf('gold')) return;
    this.pay({ gold, material: 0 });
    this.companions[lowest]++;
    this.levelsBought++;
  }

  /** The companions' damage as a fraction of the player's own. They use his old guns. */
  companionPower(): number {
    const starFactor = roleQualityInfo.rows[1].lrAtk[0][2];
    const shots = this.companions
      .slice(0, PARTY_PRIORITY.length)
      .reduce(
        (sum, level) => sum + playerInfo.rows[COMPANION_ID].atk2[level - 1] * starFactor + this.sumOfStat('atk') * 0.45,
        0,
      );
    return shots / this.stats().attack;
  }
}

const WORKSHOPS = { 3: ITEM.food, 4: ITEM.gold, 5: ITEM.bullet, 6: ITEM.material };

/** The player loses a day if he needs more volleys per zombie than this, or dies after fewer bites. */
const LIMITS = { volleysPerZombie: 6, bitesToDie: 2.5 };

/** The difficulty of a game day for this player. */
function measureDay(
  player: BaselinePlayer,
  day: number,
): Pick<DayState, 'volleysPerZombie' | 'bitesToDie' | 'bossSeconds'> & { bulletsNeeded: number } {
  const zombies = expectedZombies(day);
  const { attack, life, def, crit } = player.stats();
  const partyFactor = 1 + player.companionPower();
  const volleysFor = (id: string): number =>
    (monster(id).hp * levelFactor(id, day) * (1 + monster(id).def / defines.halvingDefence)) /
    (attack * crit * partyFactor);
  const mean = (all: [id: string, n: number][], of: (id: string) => number): number =>
    all.reduce((sum, [id, n]) => sum + n * of(id), 0) / all.reduce((sum, [, n]) => sum + n, 0);
  const commons = [...zombies].filter(([id]) => monster(id).quality === 1);
  const biters = commons.filter(([id]) => !monster(id).atkType[0].startsWith(`${ATTACK_KINDS.blast}_`));
  const boss = [...zombies.keys()].find((id) => monster(id).quality === 3);
  return {
    volleysPerZombie: mean(commons, volleysFor),
    bitesToDie: mean(
      biters,
      (id) =>
        (life * (1 + def / defines.halvingDefence)) /
        (Number(monster(id).atkType[0].split('_')[1]) * levelFactor(id, day)),
    ),
    ...(boss && { bossSeconds: volleysFor(boss) * weaponInfo.rows[12].atkSpeed }),
    bulletsNeeded: [...zombies].reduce(
      (sum, [id, n]) => sum + n * KILLED_SHARE * volleysFor(id) * BULLETS_PER_VOLLEY,
      0,
    ),
  };
}

/**
 * `daysOn` returns the number of game days that the player plays on a calendar day. He stops earlier if he loses one.
 */
export function simulate(daysOn: (calendarDay: number) => number, seed: number): DayState[] {
  const last = CHAPTER_DAYS[CHAPTER_DAYS.length - 1][1];
  const player = new BaselinePlayer(seededRandom(seed));
  const states: DayState[] = [];
  for (let [day, calendarDay] = [1, 1]; day <= last && calendarDay < 2000; calendarDay++) {
    const daily = Object.entries(incomeBySource(day)).flatMap(([name, income]) =>
      name === 'main tasks' ? [] : income,
    );
    player.addIncome(daily, day);
    player.buyLevels(goldIn(daily, day) + (player.collectWorkshops(day)[ITEM.gold] ?? 0));
    for (let left = daysOn(calendarDay); left > 0 && day <= last; left--, day++) {
      const { bulletsNeeded, ...difficulty } = measureDay(player, day);
      if (difficulty.volleysPerZombie > LIMITS.volleysPerZombie || difficulty.bitesToDie < LIMITS.bitesToDie) break;
      const { level, earned, spent, levelsBought } = player;
      states.push({
        day,
        calendarDay,
        ...difficulty,
        level,
        weaponQuality: player.weaponQuality,
        earned: { ...earned },
        spent: { ...spent },
        levelsBought,
      });
      player.levelsBought = 0;
      player.spent.bullets += bulletsNeeded;
      const won = dayYield(day);
      const tasks = mainTaskIncome(day);
      player.addItems(won);
      player.addIncome(tasks, day);
      player.buyLevels((won[ITEM.gold] ?? 0) + goldIn(tasks, day));
    }
  }
  return states;
}
