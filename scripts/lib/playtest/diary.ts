import { DAY_TEMPLATES } from '../../../content/levels/day-templates';
import { DAYS } from '../../../content/levels/story';
import { balanceOf } from '../../../src/center/actions/result';
import { taskState } from '../../../src/center/events/table';
import { CHESTS, tasksOf } from '../../../src/center/events/taskLists';
import { PARTY_SIZE } from '../../../src/center/gameTool/heroRules';
import { buildHero, heroBuildInput } from '../../../src/center/heroBuild';
import { defines, enums, type GameMode, type TopValueType } from '../../../src/configs';
import type { gamePlayer } from '../../../src/views/units/gamePlayer';
import { pelletsOf } from '../../../src/views/units/attack/gun';
import { SIDES } from '../../../src/views/units/hero/side';
import { MODES } from '../../../src/views/modes/map/entries';
import type { Play } from '../../../tests/harness';

/** Seconds after the last shot or blow for which it is still a fight. */
const FIGHT = 1.5;
/** Resources that the story tells of, by their number. */
const TOLD = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 44, 45, 46, 47, 48, 54, 55, 56, 57, 58, 59, 75] as const;

/** What is used up between two looks: seen at once, a day's find counts in full. */
const USED = [enums.topValueType.food, enums.topValueType.bullet, enums.topValueType.bandage] as const;

/** What one day was like. */
export interface Day {
  day: number;
  /** Tries that were lost, and those of them that he gave up. */
  lost: number;
  givenUp: number;
  /** How far they came. */
  defeats: string[];
  /** What he is worth when he sets out: health, and damage a second. */
  life: number;
  attack: number;
  /** By which factors the evenings after his sorties have raised the party's attack and the hero's staying power. */
  grownAttack: number;
  grownLife: number;
  /** Seconds in which a boss was on the screen. */
  boss: number;
  /** Of the last try: seconds, those in a fight, those without an aim. */
  time: number;
  fight: number;
  aimless: number;
  /** Seconds before curtains and counters, all tries together. */
  waited: number;
  /** Seconds in which he pushed against something. */
  stuckTime: number;
  kills: number;
  zombies: number;
  /** Share of the health that was left, and the least there was. */
  health: number;
  least: number;
  hits: number;
  bandages: number;
  /** All tries together. */
  bullets: number;
  searched: number;
  rooms: number;
  /** Seconds of the night, and how it ended. */
  night: number;
  isNightLost: boolean;
  /** Gold that came in while it lasted. */
  nightGold: number;
  fresh: string[];
  earned: Record<string, number>;
  /** What the purse holds when the day is over. */
  kept: Record<string, number>;
  bought: Record<string, number>;
  /** What else he did, and how often. */
  did: Record<string, number>;
  /** What he wanted to get to and couldn't. */
  failed: string[];
  /** What the main task asked for of which nothing has come since that day, though he had looked after everything. */
  stalledTask: { task: string; since: number } | null;
  /** By date: chests of its tasks that he has opened, tasks that were left then, and how often he had been out. */
  dates: Record<string, { chests: number; left: string[]; sorties: number }>;
}

const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
const percent = (ratio: number): string => `${Math.round(100 * ratio)}%`;
const list = (counts: Record<string, number>): string =>
  Object.entries(counts)
    .filter(([, n]) => n)
    .map(([name, n]) => (n === 1 ? name : `${name} ${n > 0 ? '' : '-'}${Math.abs(Math.round(n))}`))
    .join(', ') || '-';

/** Writes down what happens to the player. */
export class Diary {
  day!: Day;
  readonly days: Day[] = [];
  /** Everything that he has met so far. */
  private readonly met: Set<string>;
  /** By date, and the last date on which he has opened all chests of its tasks. */
  private readonly sorties: Record<string, number> = {};
  private fullOn = '';
  private readonly trips = new Set<string>();
  /** When something last came of what he did. */
  lastProgressAt = 0;
  private foughtAt = 0;
  private hp = 0;
  private bullets = 0;
  private goldAtDusk = 0;
  private purse: Record<number, number> = {};
  /** The player's own luck. */
  random: () => number = Math.random;
  /** How far the main task is, and since when. */
  private task = { at: '', since: 0 };
  /** Days that he had won when he last looked after everything. */
  tendedOn = 0;
  /** His gold is for heroes now, not for gear; so much of it is put aside. */
  isHeroNext = false;
  aside = 0;

  constructor(
    private readonly game: () => Play,
    met: readonly string[] = [],
  ) {
    this.met = new Set(met);
  }

  get known(): string[] {
    return [...this.met];
  }

  progress(): void {
    this.lastProgressAt = this.game().now;
  }

  begin(day: number): void {
    this.day = {
      ...{
        day,
        lost: 0,
        givenUp: 0,
        time: 0,
        fight: 0,
        aimless: 0,
        stuckTime: 0,
        kills: 0,
        zombies: 0,
        health: 1,
        least: 1,
      },
      ...{
        waited: 0,
        life: 0,
        attack: 0,
        grownAttack: 1,
        grownLife: 1,
        boss: 0,
        bullets: 0,
        hits: 0,
        bandages: 0,
        searched: 0,
        rooms: 0,
        night: 0,
        isNightLost: false,
        nightGold: 0,
      },
      ...{
        defeats: [],
        fresh: [],
        earned: {},
        kept: {},
        did: {},
        bought: {},
        failed: [],
        dates: {},
        stalledTask: null,
      },
    };
    this.count();
    const { gd } = this.game();
    for (const { name, unLockDay } of Object.values(gd.mgr_table.getT_campBuildConfig())) {
      if ((unLockDay ?? 1) <= day) this.meet(name);
    }
    for (const mode of MODES) if (mode.day <= day && (mode.isShown?.(gd) ?? true)) this.meet(mode.name);
    const { template, name } = DAYS[day - 1];
    if (DAY_TEMPLATES[template].spawnSet) this.meet(name!);
  }

  private get date(): string {
    return new Date(this.game().gd.serverTime).toDateString();
  }
  /** Sorties of this date. */
  get outings(): number {
    return this.sorties[this.date] ?? 0;
  }

  /** Another try at the same day. */
  setOut(): void {
    this.sorties[this.date] = this.outings + 1;
    Object.assign(this.day, {
      time: 0,
      fight: 0,
      aimless: 0,
      stuckTime: 0,
      kills: 0,
      least: 1,
      searched: 0,
      rooms: 0,
      night: 0,
    });
    Object.assign(this.day, { hits: 0, bandages: 0, failed: [] });
    this.foughtAt = this.hp = this.bullets = 0;
    this.count();
  }

  /**
   * Damage a second of the best party that he can gather, be they well or not, and what the hero can take. In the street
   * whoever has a gun shoots; a shotgun's attack is that of each pellet.
   */
  strength(): { attack: number; life: number } {
    const { gd } = this.game();
    const heroes = gd.gameTool
      .getHeroUids()
      .map((uid) => buildHero(gd, heroBuildInput(gd, uid), SIDES.hero.attackBonusIndex));
    const attack = ({ role, mWeaponInfo, lrWeaponInfo: gun }: (typeof heroes)[number]): number =>
      gun.id ? (role.atk2 * pelletsOf(gun)) / gun.atkSpeed : role.atk1 / mWeaponInfo.atkSpeed;
    const [{ role, reduceInjuries }] = heroes;
    const [own, ...others] = heroes.map(attack);
    const best = others.sort((a, b) => b - a).slice(0, PARTY_SIZE);
    return {
      attack: best.reduce((sum, one) => sum + one, own),
      life: (role.hp * (1 + role.def / defines.halvingDefence)) / (1 - reduceInjuries),
    };
  }

  grown(before: ReturnType<Diary['strength']>): void {
    const now = this.strength();
    this.day.grownAttack *= now.attack / before.attack;
    this.day.grownLife *= now.life / before.life;
  }

  did(what: string): void {
    this.day.did[what] = (this.day.did[what] ?? 0) + 1;
  }

  /** He has played that mode, on this date. */
  been(mode: GameMode): void {
    this.trips.add(`${this.date} ${mode}`);
  }
  hasBeen(mode: GameMode): boolean {
    return this.trips.has(`${this.date} ${mode}`);
  }

  /** In the modes beside the main line one meets those who are still to come. */
  private get isOnTrip(): boolean {
    return this.game().gd.mgr_game.gameModeType !== enums.gameMode.normal;
  }

  meet(what: string): void {
    if (this.met.has(what) || this.isOnTrip) return;
    this.met.add(what);
    this.day.fresh.push(what);
  }

  bought(what: string, n = 1): void {
    this.day.bought[what] = (this.day.bought[what] ?? 0) + n;
  }

  lookAtTasks(): void {
    const { gd } = this.game();
    const { liveness, dayilyGetRecord } = gd.netData;
    const left = tasksOf(gd, 'daily').filter(({ state }) => state === taskState.running);
    const date = new Date(liveness.lastDayRecord).toDateString();
    const chests = dayilyGetRecord.length;
    if (this.fullOn === date) return;
    if (chests === CHESTS.daily.goals.length) this.fullOn = date;
    this.day.dates[date] = { chests, left: left.map(({ text }) => text), sorties: this.sorties[date] ?? 0 };
  }

  /**
   * He has done all that he can in the camp: what the main task asks for now is to be had elsewhere, or not at all. What comes
   * back by the clock is worth waiting for.
   */
  lookAtMainTask(comesBack: boolean): void {
    const { gd } = this.game();
    const { id, state, type } = gd.netData.taskRecord;
    const at = `${id} ${gd.getTaskNum()}`;
    if (at !== this.task.at || comesBack) this.task = { at, since: this.day.day };
    const isWaiting = state === 1 && type !== enums.task.stageClear;
    this.day.stalledTask = isWaiting ? { task: gd.mgr_table.getT_taskConfig()[id].des, since: this.task.since } : null;
  }

  /** What came in since the last look belongs to the day. */
  count(earns = false, types: readonly number[] = TOLD): void {
    const { gd } = this.game();
    const items = gd.mgr_table.getT_itemConfig();
    for (const type of types) {
      const now = balanceOf(gd, type as TopValueType) || 0;
      const more = now - (this.purse[type] ?? now);
      const name = items[type]?.name ?? String(type);
      if (earns && more > 0) this.meet(name);
      if (earns && more > 0) this.day.earned[name] = (this.day.earned[name] ?? 0) + more;
      this.purse[type] = now;
    }
  }

  /** Every frame. */
  passed(seconds: number): void {
    this.count(true, USED);
    const { mgr_game } = this.game().gd;
    const hero = mgr_game.playerTs as gamePlayer | null;
    if (!hero?.isInitFinish || mgr_game.isPause || hero.isDead || this.isOnTrip) return;
    const { now } = this.game();
    const { hp } = hero.curRoleDt;
    const { day } = this;
    if (!day.time) {
      const { atk1, atk2 } = hero.curRoleDt;
      const { curWeaponInfo: weapon } = hero;
      day.life = hero.maxRoleHp;
      day.attack = (hero.hasBlade ? atk1 : atk2 * pelletsOf(weapon)) / weapon.atkSpeed;
    }
    const { bullet } = this.game().gd.netData;
    day.bullets += Math.max(0, this.bullets - bullet);
    this.bullets = bullet;
    const isHit = hp < this.hp;
    if (isHit) day.hits++;
    this.hp = hp;
    if (isHit || hero.atkTarget !== null) this.foughtAt = now;
    if (mgr_game.isNight) {
      const { gold } = this.game().gd.netData;
      if (!day.night) this.goldAtDusk = gold;
      day.nightGold = gold - this.goldAtDusk;
      day.night += seconds;
      return;
    }
    day.health = Math.max(hp, 0) / hero.maxRoleHp;
    day.least = Math.min(day.least, day.health);
    day.time += seconds;
    if (now - this.foughtAt < FIGHT * 1000) day.fight += seconds;
    if (mgr_game.killOutMapLoadMonNum > day.kills) this.progress();
    day.kills = mgr_game.killOutMapLoadMonNum;
    day.zombies = mgr_game.outMapLoadMonMaxNum;
  }

  lose(): void {
    const { day } = this;
    day.lost++;
    const { bandage, bullet } = this.game().gd.netData;
    day.defeats.push(`${clock(day.time)} ${day.kills}/${day.zombies}, ${bandage} bandages ${bullet} bullets`);
  }

  end(): Day {
    const { gd } = this.game();
    const items = gd.mgr_table.getT_itemConfig();
    for (const type of TOLD) this.day.kept[items[type]?.name ?? type] = Math.round(this.purse[type]);
    this.days.push(this.day);
    return this.day;
  }

  static tell(d: Day): string {
    return [
      `day ${d.day}`,
      clock(d.time),
      `fight ${percent(d.fight / Math.max(d.time, 1))}`,
      `zombies ${d.kills}/${d.zombies}`,
      `health ${percent(d.health)} (least ${percent(d.least)}, ${d.hits} hits, ${d.bandages} bandages), ${d.bullets} bullets`,
      `life ${Math.round(d.life)}, attack ${Math.round(d.attack)}/s, then +${percent(d.grownAttack - 1)} attack, +${percent(d.grownLife - 1)} life${d.boss ? `, boss ${clock(d.boss)}` : ''}`,
      `lost ${d.lost}${d.lost ? ` (${d.givenUp ? `${d.givenUp} given up, ` : ''}${d.defeats.slice(-4).join(', ')})` : ''}`,
      ...(d.night ? [`night ${clock(d.night)}${d.isNightLost ? ' lost' : ''}`] : []),
      `rooms ${d.rooms}, searched ${d.searched}${d.aimless > 5 ? `, aimless ${Math.round(d.aimless)} s` : ''}${d.stuckTime > 1 ? `, caught ${Math.round(d.stuckTime)} s` : ''}`,
      `waited ${Math.round(d.waited)} s`,
      `new: ${d.fresh.join(', ') || '-'}`,
      `earned: ${list(d.earned)}`,
      `bought: ${list(d.bought)}`,
      ...(Object.keys(d.did).length ? [`did: ${list(d.did)}`] : []),
      ...(d.failed.length ? [`failed: ${d.failed.join(', ')}`] : []),
    ].join(' | ');
  }
}
