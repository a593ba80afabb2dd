/**
 * A free player, from his first day to the last, on what the tables really pay: he plays so many days of the main line
 * on a day of play, does the day's tasks, opens what he gets, merges three into one, wears the best and spends his gold
 * where it helps most. Chance deals out gear from the game's own pools; everything else counts with its average.
 * Left out: cards, props, refining, crystals, titles, pets. Whoever cares for them is stronger than this.
 */
import { defines, weaponKind } from '../../src/configs';
import { CHAPTER_DAYS } from '../curve';
import { CAMP_HOURS, countIn, goldIn, mainTasks, sources, type Source } from '../economy/income';
import { ITEM, type Item } from '../economy/items';
import { crateOdds, gachaInfo } from '../gear/crates';
import { equipLevelInfo, equipLevelUpCostInfo } from '../gear/growth';
import { itemInfo } from '../gear/items';
import { equipSkillInfo } from '../gear/skills';
import { rowOf, statOf } from '../gear/piece-stats';
import { weaponInfo } from '../gear/weapons';
import { playerInfo, roleGachaInfo, roleQualityInfo } from '../heroes/heroes';
import { campBuildInfo, workshopLevel } from '../world/camp-buildings';
import { seededRandom, type SeededRandom } from '../world/random';
import { ATTACK_KINDS } from '../zombies/monsters';
import { addItem, expectedZombies, levelFactor, KILLED, monster, dayYield, type ItemCounts } from './day-yield';

/** Gold that goes to companions and to the shop. */
const FOR_OTHERS = 0.25;
/** Companions who grow with him. Three of them go out, and are kept ahead of the others. */
const COMPANIONS = 12;
const AHEAD = [1.5, 1.5, 1.5];
/** One of the plain people. */
const COMPANION = 4;
/** Bullets that fly for each volley of his party: four guns, and not every shot hits. */
const BULLETS = 4.8;

const SLOTS = ['weapon', 'armour', 'belt', 'helmet', 'ornament'] as const;
type Slot = (typeof SLOTS)[number];
interface Worn {
  code: string;
  level: number;
}
const SLOT_OF = { w: 'weapon', a: 'armour', b: 'belt', h: 'helmet', o: 'ornament' } as const;
const slotOf = (code: string): Slot => SLOT_OF[code[0] as keyof typeof SLOT_OF];

/** All kinds of weapons deal alike over time, so each counts as the rifle of its quality. */
const asRifle = (code: string): string => {
  const { quality, firmLevel } = rowOf(code);
  const rifle = Object.values(weaponInfo.rows).find(
    (r) => r.eMode === weaponKind.rifle && r.quality === quality && r.firmLevel === firmLevel,
  );
  return `w_${rifle!.id}`;
};

const SKILL_FROM = ['super', 'epic', 'legend', 'myth', 'inherit'] as const;
/** Percents that the worn pieces' families give, by stat. */
function percents(equipped: Iterable<Worn>): Record<string, number> {
  const sum: Record<string, number> = {};
  for (const { code } of equipped) {
    const { eMode, quality } = rowOf(code);
    SKILL_FROM.slice(0, Math.max(0, quality - 2)).forEach((key) => {
      const [id, percent, flat] = (equipSkillInfo.rows[eMode][key] ?? '').split('_');
      sum[id] = (sum[id] ?? 0) + Number(id.startsWith('crit') ? flat : percent);
    });
  }
  return sum;
}

const { roleLevelCostRatio, roleLevelBreakCostRatio } = defines;
/** Gold for a hero's next level; from level 50 on manuals too, and badges for every fifth. */
export function heroPrice(level: number): { gold: number; manuals: number; badges: number } {
  const ten = Math.floor(level / 10);
  const gold = Math.ceil(level * (roleLevelCostRatio[ten] ?? roleLevelCostRatio[0]) * 500);
  const broke = level % 5 === 0;
  return {
    gold: broke && level < 50 ? gold * 2 : gold,
    manuals: level < 50 ? 0 : Math.ceil(level * (roleLevelBreakCostRatio[ten - 5] ?? roleLevelBreakCostRatio[0])),
    badges: broke && level >= 50 ? 100 * Math.ceil(level / 5 / 2) : 0,
  };
}

export interface Moment {
  day: number;
  /** Day of play on which he stands before this one. */
  play: number;
  /** Volleys of his party that a common zombie takes, and bites that he takes himself, on the day's average. */
  shots: number;
  hits: number;
  /** Seconds of steady fire for the day's boss. */
  boss?: number;
  level: number;
  /** Quality of his weapon. */
  weapon: number;
  /** So far. */
  earned: { gold: number; material: number; bullets: number };
  spent: { gold: number; material: number; bullets: number };
  /** Levels bought before this day. */
  raised: number;
}

class Player {
  constructor(private readonly random: SeededRandom) {}

  readonly stock: ItemCounts = { [ITEM.material]: 50, [ITEM.bullet]: 10 };
  /** The tutorial's crates hold a knife and a gun. */
  private readonly equipped = new Map<Slot, Worn>([['weapon', { code: 'w_12', level: 1 }]]);
  private readonly bag = new Map<string, number>();
  level = 1;
  private stars = 1;
  private shards = 0;
  private companionGold = 0;
  private readonly companions = Array.from({ length: COMPANIONS }, () => 1);
  private readonly workshops: Record<string, number> = {};
  raised = 0;
  readonly earned = { gold: 0, material: 0, bullets: 0 };
  readonly spent = { gold: 0, material: 0, bullets: 0 };

  private has = (item: Item): number => this.stock[ITEM[item]] ?? 0;

  get weapon(): number {
    return rowOf(this.equipped.get('weapon')!.code).quality;
  }

  take(got: ItemCounts): void {
    for (const [item, n] of Object.entries(got)) addItem(this.stock, Number(item), n!);
    this.earned.gold += got[ITEM.gold] ?? 0;
    this.earned.material += got[ITEM.material] ?? 0;
    this.earned.bullets += got[ITEM.bullet] ?? 0;
  }

  receive(source: Source, day: number): void {
    const got: ItemCounts = {
      [ITEM.gold]: goldIn(source, day),
      [ITEM.moneyBox1]: 0,
      [ITEM.moneyBox2]: 0,
      [ITEM.moneyBox3]: 0,
    };
    for (const name of Object.keys(ITEM) as Item[]) got[ITEM[name]] ??= countIn(source, name);
    this.take(got);
  }

  private piece(code: string): void {
    const n = (this.bag.get(code) ?? 0) + 1;
    this.bag.set(code, n);
    const { nextEquip } = rowOf(code);
    if (n < 3 || !nextEquip) return;
    this.bag.set(code, n - 3);
    this.piece(`${code[0]}_${nextEquip}`);
  }

  /** Whole pieces out of what has gathered, from the pool of their box. */
  private open(box: Item, pool: readonly string[]): void {
    for (; this.has(box) >= 1; addItem(this.stock, ITEM[box], -1)) this.piece(this.random.pick(pool));
  }

  /** Opens everything; gems become gold keys and calls by turns. */
  private unpack(): void {
    const crate = (id: number): (readonly string[])[] => {
      const { normal, well, super: blue, epic, legend, myth } = gachaInfo.rows[id];
      return [normal, well, blue, epic, legend, myth].map((pool) => pool ?? []);
    };
    const gems = Math.floor(this.has('gem') / 300);
    addItem(this.stock, ITEM.gem, -300 * gems);
    addItem(this.stock, ITEM.goldKey, gems * 0.6);
    addItem(this.stock, ITEM.talkPhone, gems * 0.4);
    for (const [key, id] of [
      ['blueKey', 1],
      ['purpleKey', 2],
      ['goldKey', 3],
    ] as const) {
      const odds = crateOdds(id);
      for (; this.has(key) >= 1; addItem(this.stock, ITEM[key], -1)) {
        let left = this.random() * odds.reduce((a, b) => a + b);
        const tier = odds.findIndex((o) => (left -= o) < 0);
        this.piece(this.random.pick(crate(id)[tier]));
      }
    }
    const [white, green] = crate(1);
    const [, , blue, purple, top, gold] = crate(4);
    this.open('randomGreenWhiteWeapon', this.random() < 0.7 ? white : green);
    this.open('randomWhiteWeapon', white);
    this.open('randomGreenWeapon', green);
    this.open('randomBlueWeapon', blue);
    this.open('randomPurpleWeapon', purple);
    this.open('randomZhiZhenPurpleWeapon', top);
    this.open('randomGoldWeapon', gold);
    // Who may choose takes what his oldest slot lacks.
    for (const box of ['selectEpic', 'selectZhiZhen', 'selectLegend', 'seletJinSEZhizhen'] as const) {
      const choices = itemInfo.rows[ITEM[box]].gradeNum as string[];
      for (; this.has(box) >= 1; addItem(this.stock, ITEM[box], -1)) {
        const quality = (slot: Slot): number =>
          this.equipped.has(slot) ? rowOf(this.equipped.get(slot)!.code).quality : 0;
        const worst = [...SLOTS].sort((a, b) => quality(a) - quality(b))[0];
        this.piece(choices.find((code) => slotOf(code) === worst) ?? choices[0]);
      }
    }
    this.recruit();
    this.wear();
  }

  /** His own shards come with calls for heroes and with boxes of shards. */
  private recruit(): void {
    const { pool1, probability } = roleGachaInfo.rows[1];
    const mine = pool1.filter((id) => id === 1).length / pool1.length;
    const luck = (probability[0] / 100) * mine;
    this.shards += this.has('talkPhone') * luck * 5 + this.has('rSuiPianBox') * 0.7 * (1 / (pool1.length - 1));
    this.stock[ITEM.talkPhone] = 0;
    this.stock[ITEM.rSuiPianBox] = 0;
    for (;;) {
      const price = roleQualityInfo.rows[3].cost[this.stars - 1];
      if (price === undefined || this.shards < price) return;
      this.shards -= price;
      this.stars++;
    }
  }

  private wear(): void {
    for (const [code, n] of this.bag) {
      if (n < 1) continue;
      const slot = slotOf(code);
      const now = this.equipped.get(slot);
      const [old, fresh] = [now && rowOf(now.code), rowOf(code)];
      const better =
        !old ||
        fresh.quality > old.quality ||
        (fresh.quality === old.quality && fresh.firmLevel % 2 > old.firmLevel % 2);
      if (!better) continue;
      // A merge or a reset pays the levels back.
      if (now) {
        for (let level = 1; level < now.level; level++) {
          const [gold, material] = equipLevelUpCostInfo.rows[level].costNum[rowOf(now.code).quality - 1];
          this.pay({ gold: -gold, material: -material });
        }
      }
      this.equipped.set(slot, { code: slot === 'weapon' ? asRifle(code) : code, level: 1 });
    }
  }

  private sum(key: string): number {
    return [...this.equipped.values()].reduce((sum, { code, level }) => sum + statOf(code, level, key), 0);
  }

  strength(level = this.level): { attack: number; life: number; def: number; crit: number } {
    const hero = playerInfo.rows[1];
    const born = roleQualityInfo.rows[3];
    const star = this.stars - 1;
    const more = percents(this.equipped.values());
    const up = (...ids: string[]): number => 1 + ids.reduce((sum, id) => sum + (more[id] ?? 0), 0) / 100;
    return {
      attack:
        (hero.atk2[level - 1] * born.lrAtk[0][star] + this.sum('atk') + this.sum('lrAtk')) * up('lrAtk', 'allAtk'),
      life: (hero.hp[level - 1] * born.hp[0][star] + this.sum('hp')) * up('hp'),
      def: (hero.def[level - 1] * born.def[0][star] + this.sum('def')) * up('def'),
      crit:
        1 +
        ((hero.crit[level - 1] + this.sum('crit') + (more.crit ?? 0)) / 100) *
          (hero.critDamage[level - 1] - 1 + (more.critDamage ?? 0)),
    };
  }

  /** Attack counts most; who lives longer shoots longer. */
  private worth(level = this.level): number {
    const { attack, life, def } = this.strength(level);
    return Math.log(attack) + 0.6 * Math.log(life * (1 + def / defines.halvingDefence));
  }

  /** Buys levels as long as the purse pays for the best of them. */
  spend(income: number): void {
    this.unpack();
    this.companionGold += income * FOR_OTHERS;
    this.pay({ gold: income * FOR_OTHERS, material: 0 });
    this.train();
    for (;;) {
      const now = this.worth();
      const offers: { gain: number; gold: number; material: number; buy: () => void }[] = [];
      const hero = heroPrice(this.level);
      if (this.level < 150 && this.has('breakUpLevelItem') >= hero.manuals && this.has('breakItem') >= hero.badges) {
        const buy = (): void => {
          this.level++;
          addItem(this.stock, ITEM.breakUpLevelItem, -hero.manuals);
          addItem(this.stock, ITEM.breakItem, -hero.badges);
        };
        offers.push({ gain: this.worth(this.level + 1) - now, gold: hero.gold, material: 0, buy });
      }
      for (const piece of this.equipped.values()) {
        const { quality } = rowOf(piece.code);
        if (piece.level >= equipLevelInfo.rows[quality].maxLevel) continue;
        const [gold, material] = equipLevelUpCostInfo.rows[piece.level].costNum[quality - 1];
        piece.level++;
        const gain = this.worth() - now;
        piece.level--;
        offers.push({ gain, gold, material, buy: () => void piece.level++ });
      }
      const [best] = offers
        .filter((o) => o.gold <= this.has('gold') && o.material <= this.has('material'))
        .sort((a, b) => b.gain / b.gold - a.gain / a.gold);
      if (!best) {
        if (this.raised === 0) this.trainLowest();
        return;
      }
      best.buy();
      this.pay(best);
      this.raised++;
    }
  }

  /** What the workshops make on a day of play; a new level of theirs counts like any other. */
  work(day: number): ItemCounts {
    const made: ItemCounts = {};
    for (const [building, item] of Object.entries(WORKSHOPS)) {
      const { unLockDay = 0, work = [], cost = [] } = campBuildInfo.rows[building];
      if (day < unLockDay) continue;
      const level = Math.min(work.length, workshopLevel(day));
      for (let from = this.workshops[building] ?? 1; from < level; from++) {
        this.pay({ gold: 0, material: cost[from - 1] });
        this.raised++;
      }
      this.workshops[building] = level;
      addItem(made, item, work[level - 1] * CAMP_HOURS);
    }
    this.take(made);
    return made;
  }

  private pay({ gold, material }: { gold: number; material: number }): void {
    addItem(this.stock, ITEM.gold, -gold);
    addItem(this.stock, ITEM.material, -material);
    this.spent.gold += gold;
    this.spent.material += material;
  }

  /** Companions share what is set aside for them, whoever lags behind first. */
  private train(): void {
    for (;;) {
      const rank = this.companions.map((level, i) => level / (AHEAD[i] ?? 1));
      const lowest = rank.indexOf(Math.min(...rank));
      const price = heroPrice(this.companions[lowest]).gold;
      if (price > this.companionGold) return;
      this.companionGold -= price;
      this.companions[lowest]++;
      this.raised++;
    }
  }

  /** Who can't afford a level for himself gives one to whoever has the lowest. */
  private trainLowest(): void {
    const lowest = this.companions.indexOf(Math.min(...this.companions));
    const { gold } = heroPrice(this.companions[lowest]);
    if (gold > this.has('gold')) return;
    this.pay({ gold, material: 0 });
    this.companions[lowest]++;
    this.raised++;
  }

  /** What those who go out with him deal, as a part of his own shots: their guns are his old ones. */
  companionPower(): number {
    const born = roleQualityInfo.rows[1].lrAtk[0][2];
    const shots = this.companions
      .slice(0, AHEAD.length)
      .reduce((sum, level) => sum + playerInfo.rows[COMPANION].atk2[level - 1] * born + this.sum('atk') * 0.45, 0);
    return shots / this.strength().attack;
  }
}

const WORKSHOPS = { 3: ITEM.food, 4: ITEM.gold, 5: ITEM.bullet, 6: ITEM.material };

/** Somebody who needs more volleys than this, or falls after fewer hits, comes home without having won. */
const HARDEST = { shots: 6, hits: 2.5 };

/** How hard a day is for him. */
function measure(player: Player, day: number): Pick<Moment, 'shots' | 'hits' | 'boss'> & { needed: number } {
  const people = expectedZombies(day);
  const { attack, life, def, crit } = player.strength();
  const party = 1 + player.companionPower();
  const shots = (id: string): number =>
    (monster(id).hp * levelFactor(id, day) * (1 + monster(id).def / defines.halvingDefence)) / (attack * crit * party);
  const mean = (all: [id: string, n: number][], of: (id: string) => number): number =>
    all.reduce((sum, [id, n]) => sum + n * of(id), 0) / all.reduce((sum, [, n]) => sum + n, 0);
  const commons = [...people].filter(([id]) => monster(id).quality === 1);
  const biters = commons.filter(([id]) => !monster(id).atkType[0].startsWith(`${ATTACK_KINDS.blast}_`));
  const boss = [...people.keys()].find((id) => monster(id).quality === 3);
  return {
    shots: mean(commons, shots),
    hits: mean(
      biters,
      (id) =>
        (life * (1 + def / defines.halvingDefence)) /
        (Number(monster(id).atkType[0].split('_')[1]) * levelFactor(id, day)),
    ),
    ...(boss && { boss: shots(boss) * weaponInfo.rows[12].atkSpeed }),
    needed: [...people].reduce((sum, [id, n]) => sum + n * KILLED * shots(id) * BULLETS, 0),
  };
}

/** `pace`: days of the main line on a day of play, by its number, as long as he wins them. */
export function simulate(pace: (play: number) => number, luck: number): Moment[] {
  const last = CHAPTER_DAYS[CHAPTER_DAYS.length - 1][1];
  const player = new Player(seededRandom(luck));
  const moments: Moment[] = [];
  for (let [day, play] = [1, 1]; day <= last && play < 2000; play++) {
    const daily = Object.entries(sources(day)).flatMap(([name, source]) => (name === 'main tasks' ? [] : source));
    player.receive(daily, day);
    player.spend(goldIn(daily, day) + (player.work(day)[ITEM.gold] ?? 0));
    for (let left = pace(play); left > 0 && day <= last; left--, day++) {
      const { needed, ...hard } = measure(player, day);
      if (hard.shots > HARDEST.shots || hard.hits < HARDEST.hits) break;
      const { level, earned, spent, raised } = player;
      moments.push({
        day,
        play,
        ...hard,
        level,
        weapon: player.weapon,
        earned: { ...earned },
        spent: { ...spent },
        raised,
      });
      player.raised = 0;
      player.spent.bullets += needed;
      const won = dayYield(day);
      const tasks = mainTasks(day);
      player.take(won);
      player.receive(tasks, day);
      player.spend((won[ITEM.gold] ?? 0) + goldIn(tasks, day));
    }
  }
  return moments;
}
