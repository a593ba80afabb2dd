import { DAY_TEMPLATES } from '../../../content/levels/day-templates';
import { DAYS } from '../../../content/levels/story';
import { balanceOf } from '../../../src/center/actions/result';
import { taskState } from '../../../src/center/events/table';
import { CHESTS, tasksOf } from '../../../src/center/events/taskLists';
import { PARTY_SIZE } from '../../../src/center/gameTool/heroRules';
import { computeHeroStats, statSourcesOf } from '../../../src/center/heroBuild';
import { defines, enums, type GameMode, type TopValueType } from '../../../src/configs';
import type { gamePlayer } from '../../../src/views/units/gamePlayer';
import { pelletsOf } from '../../../src/views/units/attack/gun';
import { MODE_ENTRIES } from '../../../src/views/modes/map/entries';
import type { TestGame } from '../../../headless/harness';

/** A fight ends this many seconds after the hero last had a target or was hit. */
const FIGHT_GRACE = 1.5;
/** Ids of the resources whose income and balance are recorded. */
const LOGGED_ITEMS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 44, 45, 46, 47, 48, 54, 55, 56, 57, 58, 59, 75] as const;

/** The player uses these up while collecting more, so their income is counted every frame. */
const CONSUMABLES = [enums.topValueType.food, enums.topValueType.bullet, enums.topValueType.bandage] as const;

export interface DayLog {
  day: number;
  /**
   * `lost` is the number of lost sorties. `givenUp` is the number of fights that the player gave up, including nights
   * and side modes.
   */
  lost: number;
  givenUp: number;
  /** A description of each lost try: its duration, the number of kills, the attackers, and the remaining supplies. */
  defeats: string[];
  /** The hero's health and damage per second at the start of a sortie. */
  maxHealth: number;
  attack: number;
  /** Factors by which the evening's upgrades increased the party's attack, and the hero's health including defence. */
  attackGrowthFactor: number;
  effectiveHealthGrowthFactor: number;
  /** Seconds with a boss on the screen. */
  bossTime: number;
  /** Seconds spent in the last try: in total, in fights, and searching the map again for the last zombies. */
  time: number;
  fightTime: number;
  aimlessTime: number;
  /** Seconds that the player waited for screens to close by themselves, in all tries. */
  waited: number;
  /** Seconds spent sidestepping, because the hero was blocked on the way to a goal. */
  blockedTime: number;
  kills: number;
  zombies: number;
  /** The hero's health at the end of the last try, and his lowest health during it, as fractions of the maximum. */
  health: number;
  lowestHealth: number;
  hits: number;
  bandages: number;
  /** Number of bullets used in all tries. */
  bullets: number;
  /** Containers searched and houses entered during the last try. */
  searched: number;
  rooms: number;
  /** Duration of the night in seconds, and whether the player lost it. */
  nightTime: number;
  isNightLost: boolean;
  /** Gold earned during the night. */
  nightGold: number;
  /** First encounters: zombies, streets, themed days, items, buildings, modes. */
  news: string[];
  earned: Record<string, number>;
  /** Balances at the end of the day. */
  purse: Record<string, number>;
  /** How often the player did each action. Routine actions are claims, purchases and upgrades. */
  routineActions: Record<string, number>;
  otherActions: Record<string, number>;
  /** Goals that the player couldn't reach. */
  unreached: string[];
  /** The unfinished main task, and the day on which it last made progress. */
  stalledTask: { task: string; since: number } | null;
  /** State of the daily tasks on each date: number of opened chests, unfinished tasks, and number of sorties so far. */
  tasksByDate: Record<string, { chests: number; left: string[]; sorties: number }>;
}

const clock = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;
const percent = (ratio: number): string => `${Math.round(100 * ratio)}%`;
const list = (counts: Record<string, number>): string =>
  Object.entries(counts)
    .filter(([, n]) => n)
    .map(([name, n]) => (n === 1 ? name : `${name} ${n > 0 ? '' : '-'}${Math.abs(Math.round(n))}`))
    .join(', ') || '-';

/** Records the events of a playthrough. */
export class Diary {
  day!: DayLog;
  readonly days: DayLog[] = [];
  /** Names of everything that the player has encountered so far, so that each thing only counts as news once. */
  private readonly met: Set<string>;
  /** Number of sorties by date. */
  private readonly sorties: Record<string, number> = {};
  /** The last date on which the player opened all chests of the daily tasks. */
  private allChestsOn = '';
  /** The side modes played on each date. Entries have the form "date mode". */
  private readonly playedModes = new Set<string>();
  /** Time of the last progress. If there is no further progress for too long, the player counts as stuck. */
  stuckTimerStart = 0;
  private lastFightAt = 0;
  private lastHp = 0;
  private lastBullets = 0;
  private goldAtDusk = 0;
  private balances: Record<number, number> = {};
  /** Source of all random decisions of the player, so that the same seed always gives the same playthrough. */
  playerRandom: () => number = Math.random;
  /** The main task's id and progress, and the day on which they last changed. */
  private mainTask = { progress: '', since: 0 };
  /** Number of days won when the player last bought upgrades. */
  upgradedOn = 0;
  /**
   * Whether the player currently spends gold on heroes instead of gear, and the amount reserved for a hero's next
   * level.
   */
  isGoldForHeroes = false;
  reservedGold = 0;

  constructor(
    private readonly game: () => TestGame,
    met: readonly string[] = [],
  ) {
    this.met = new Set(met);
  }

  get allMet(): string[] {
    return [...this.met];
  }

  resetStuckTimer(): void {
    this.stuckTimerStart = this.game().now;
  }

  beginDay(day: number): void {
    this.day = {
      ...{
        day,
        lost: 0,
        givenUp: 0,
        time: 0,
        fightTime: 0,
        aimlessTime: 0,
        blockedTime: 0,
        kills: 0,
        zombies: 0,
        health: 1,
        lowestHealth: 1,
      },
      ...{
        waited: 0,
        maxHealth: 0,
        attack: 0,
        attackGrowthFactor: 1,
        effectiveHealthGrowthFactor: 1,
        bossTime: 0,
        bullets: 0,
        hits: 0,
        bandages: 0,
        searched: 0,
        rooms: 0,
        nightTime: 0,
        isNightLost: false,
        nightGold: 0,
      },
      ...{
        defeats: [],
        news: [],
        earned: {},
        purse: {},
        otherActions: {},
        routineActions: {},
        unreached: [],
        tasksByDate: {},
        stalledTask: null,
      },
    };
    this.skipIncome();
    const { gd } = this.game();
    for (const { name, unLockDay } of Object.values(gd.mgr_table.getT_campBuildConfig())) {
      if ((unLockDay ?? 1) <= day) this.noteMet(name);
    }
    for (const mode of MODE_ENTRIES) if (mode.fromDay <= day && (mode.isShown?.(gd) ?? true)) this.noteMet(mode.name);
    const { template, name } = DAYS[day - 1];
    if (DAY_TEMPLATES[template].themeZombies) this.noteMet(name!);
  }

  private get date(): string {
    return new Date(this.game().gd.serverTime).toDateString();
  }
  get sortiesToday(): number {
    return this.sorties[this.date] ?? 0;
  }

  /** Called at the start of every sortie. Clears the values that describe the last try. */
  beginSortie(): void {
    this.sorties[this.date] = this.sortiesToday + 1;
    Object.assign(this.day, {
      time: 0,
      fightTime: 0,
      aimlessTime: 0,
      blockedTime: 0,
      kills: 0,
      lowestHealth: 1,
      searched: 0,
      rooms: 0,
      nightTime: 0,
    });
    Object.assign(this.day, { hits: 0, bandages: 0, unreached: [] });
    this.lastFightAt = this.lastHp = this.lastBullets = 0;
    this.skipIncome();
  }

  /**
   * Returns the damage per second of the best possible party, including wounded heroes, and the effective health of the
   * player's own hero. For heroes with a gun, only the gun's damage counts. A shotgun's attack value applies to each
   * pellet.
   */
  strength(): { attack: number; effectiveHealth: number } {
    const { gd } = this.game();
    const heroes = gd.gameTool.getHeroUids().map((uid) => computeHeroStats(gd, statSourcesOf(gd, uid)));
    const attack = ({ stats, mWeaponInfo, lrWeaponInfo: gun }: (typeof heroes)[number]): number =>
      gun.id ? (stats.atk2 * pelletsOf(gun)) / gun.atkSpeed : stats.atk1 / mWeaponInfo.atkSpeed;
    const [{ stats, reduceInjuries }] = heroes;
    const [own, ...others] = heroes.map(attack);
    const best = others.sort((a, b) => b - a).slice(0, PARTY_SIZE);
    return {
      attack: best.reduce((sum, one) => sum + one, own),
      effectiveHealth: (stats.hp * (1 + stats.def / defines.halvingDefence)) / (1 - reduceInjuries),
    };
  }

  noteGrowth(before: ReturnType<Diary['strength']>): void {
    const now = this.strength();
    this.day.attackGrowthFactor *= now.attack / before.attack;
    this.day.effectiveHealthGrowthFactor *= now.effectiveHealth / before.effectiveHealth;
  }

  logOtherAction(what: string): void {
    this.day.otherActions[what] = (this.day.otherActions[what] ?? 0) + 1;
  }

  /** Records that the player has played this mode today. */
  notePlayed(mode: GameMode): void {
    this.playedModes.add(`${this.date} ${mode}`);
  }
  hasPlayed(mode: GameMode): boolean {
    return this.playedModes.has(`${this.date} ${mode}`);
  }

  /**
   * Whether the player is in a side mode. Zombies of later days appear there, but only count as news when the player
   * meets them in the main game.
   */
  get isInSideMode(): boolean {
    return this.game().gd.mgr_game.gameModeType !== enums.gameMode.normal;
  }

  /** Records an encounter. The first encounter with something counts as news. */
  noteMet(what: string): void {
    if (this.met.has(what) || this.isInSideMode) return;
    this.met.add(what);
    this.day.news.push(what);
  }

  logRoutineAction(what: string, n = 1): void {
    this.day.routineActions[what] = (this.day.routineActions[what] ?? 0) + n;
  }

  noteDailyTasks(): void {
    const { gd } = this.game();
    const { liveness, dayilyGetRecord } = gd.netData;
    const left = tasksOf(gd, 'daily').filter(({ state }) => state === taskState.running);
    const date = new Date(liveness.lastDayRecord).toDateString();
    const chests = dayilyGetRecord.length;
    if (this.allChestsOn === date) return;
    if (chests === CHESTS.daily.goals.length) this.allChestsOn = date;
    this.day.tasksByDate[date] = { chests, left: left.map(({ text }) => text), sorties: this.sorties[date] ?? 0 };
  }

  /**
   * Called when the player has done everything possible in the camp. A main task without progress then counts as
   * stalled, unless it only needs something that is restored over time.
   */
  noteMainTask(isOnHold: boolean): void {
    const { gd } = this.game();
    const { id, state, type } = gd.netData.taskRecord;
    const progress = `${id} ${gd.getTaskNum()}`;
    if (progress !== this.mainTask.progress || isOnHold) this.mainTask = { progress, since: this.day.day };
    const isWaiting = state === 1 && type !== enums.task.stageClear;
    this.day.stalledTask = isWaiting
      ? { task: gd.mgr_table.getT_taskConfig()[id].des, since: this.mainTask.since }
      : null;
  }

  private balanceNow(type: number): number {
    return balanceOf(this.game().gd, type as TopValueType) || 0;
  }

  /** Adds everything received since the last call of `countIncome` or `skipIncome` to the day's earnings. */
  countIncome(types: readonly number[] = LOGGED_ITEMS): void {
    const items = this.game().gd.mgr_table.getT_itemConfig();
    for (const type of types) {
      const now = this.balanceNow(type);
      const gain = now - (this.balances[type] ?? now);
      this.balances[type] = now;
      if (gain <= 0) continue;
      const name = items[type]?.name ?? String(type);
      this.noteMet(name);
      this.day.earned[name] = (this.day.earned[name] ?? 0) + gain;
    }
  }
  /** Ignores everything received since the last count, so that it doesn't become part of the day's earnings. */
  skipIncome(): void {
    for (const type of LOGGED_ITEMS) this.balances[type] = this.balanceNow(type);
  }

  /** Called every frame. */
  update(seconds: number): void {
    this.countIncome(CONSUMABLES);
    const { mgr_game } = this.game().gd;
    const hero = mgr_game.playerTs as gamePlayer | null;
    if (!hero?.isInitFinish || mgr_game.isPause || hero.isDead || this.isInSideMode) return;
    const { now } = this.game();
    const { hp } = hero.curRoleDt;
    const { day } = this;
    if (!day.time) {
      const { atk1, atk2 } = hero.curRoleDt;
      const { curWeaponInfo: weapon } = hero;
      day.maxHealth = hero.maxRoleHp;
      day.attack = (hero.holdsBlade ? atk1 : atk2 * pelletsOf(weapon)) / weapon.atkSpeed;
    }
    const { bullet } = this.game().gd.netData;
    day.bullets += Math.max(0, this.lastBullets - bullet);
    this.lastBullets = bullet;
    const isHit = hp < this.lastHp;
    if (isHit) day.hits++;
    this.lastHp = hp;
    if (isHit || hero.atkTarget !== null) this.lastFightAt = now;
    if (mgr_game.isNight) {
      const { gold } = this.game().gd.netData;
      if (!day.nightTime) this.goldAtDusk = gold;
      day.nightGold = gold - this.goldAtDusk;
      day.nightTime += seconds;
      return;
    }
    // The night is over, but the hero is still on the camp's map.
    if (mgr_game.curMapType === enums.mapType.camp) return;
    day.health = Math.max(hp, 0) / hero.maxRoleHp;
    day.lowestHealth = Math.min(day.lowestHealth, day.health);
    day.time += seconds;
    if (now - this.lastFightAt < FIGHT_GRACE * 1000) day.fightTime += seconds;
    if (mgr_game.killOutMapLoadMonNum > day.kills) this.resetStuckTimer();
    day.kills = mgr_game.killOutMapLoadMonNum;
    day.zombies = mgr_game.outMapLoadMonMaxNum;
  }

  /** `cause` describes who killed the hero. */
  endLostTry(cause: string): void {
    const { day } = this;
    day.lost++;
    const { bandage, bullet } = this.game().gd.netData;
    day.defeats.push(`${clock(day.time)} ${day.kills}/${day.zombies} ${cause}, bandages ${bandage} bullets ${bullet}`);
  }

  endDay(): DayLog {
    const { gd } = this.game();
    const items = gd.mgr_table.getT_itemConfig();
    for (const type of LOGGED_ITEMS) this.day.purse[items[type]?.name ?? type] = Math.round(this.balances[type]);
    this.days.push(this.day);
    return this.day;
  }

  static describe(d: DayLog): string {
    return [
      `day ${d.day}`,
      clock(d.time),
      `fight ${percent(d.fightTime / Math.max(d.time, 1))}`,
      `zombies ${d.kills}/${d.zombies}`,
      `health ${percent(d.health)} (at worst ${percent(d.lowestHealth)}, hits ${d.hits}, bandages ${d.bandages}), bullets ${d.bullets}`,
      `full health ${Math.round(d.maxHealth)}, attack ${Math.round(d.attack)}/s, then +${percent(d.attackGrowthFactor - 1)} attack, +${percent(d.effectiveHealthGrowthFactor - 1)} effective health${d.bossTime ? `, boss ${clock(d.bossTime)}` : ''}`,
      `lost ${d.lost}${d.lost ? ` (${d.givenUp ? `${d.givenUp} given up, ` : ''}${d.defeats.slice(-4).join(', ')})` : ''}`,
      ...(d.nightTime ? [`night ${clock(d.nightTime)}${d.isNightLost ? ' lost' : ''}`] : []),
      `rooms ${d.rooms}, searched ${d.searched}${d.aimlessTime > 5 ? `, aimless ${Math.round(d.aimlessTime)} s` : ''}${d.blockedTime > 1 ? `, blocked ${Math.round(d.blockedTime)} s` : ''}`,
      `waited ${Math.round(d.waited)} s`,
      `new: ${d.news.join(', ') || '-'}`,
      `earned: ${list(d.earned)}`,
      `bought: ${list(d.routineActions)}`,
      ...(Object.keys(d.otherActions).length ? [`did: ${list(d.otherActions)}`] : []),
      ...(d.unreached.length ? [`failed: ${d.unreached.join(', ')}`] : []),
    ].join(' | ');
  }
}
