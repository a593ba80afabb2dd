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

/** A fight lasts until so many seconds after he last had a target or was hit. */
const FIGHT_GRACE = 1.5;
/** Ids of the resources whose income and balance are written down. */
const LOGGED_ITEMS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 44, 45, 46, 47, 48, 54, 55, 56, 57, 58, 59, 75] as const;

/** These are used up while they come in, so their income is counted every frame. */
const CONSUMABLES = [enums.topValueType.food, enums.topValueType.bullet, enums.topValueType.bandage] as const;

/** What happened on one game day. */
export interface DayLog {
  day: number;
  /** Tries that were lost, and how often he gave up, also at night and in other modes. */
  lost: number;
  givenUp: number;
  /** For each lost try: how long it took, how many zombies fell, and what he had left. */
  defeats: string[];
  /** The hero when he sets out: health, and damage a second. */
  maxHealth: number;
  attack: number;
  /** By which factors the evening after his sorties raised the party's attack, and the hero's health with defence. */
  attackGrowthFactor: number;
  effectiveHealthGrowthFactor: number;
  /** Seconds in which a boss was on the screen. */
  bossTime: number;
  /** Of the last try: seconds, those in a fight, and those in which he went round again for the last zombies. */
  time: number;
  fightTime: number;
  aimlessTime: number;
  /** Seconds of waiting for screens that close by themselves, all tries together. */
  waited: number;
  /** Seconds in which he came no nearer to his goal and stepped aside. */
  blockedTime: number;
  kills: number;
  zombies: number;
  /** Part of the health that was left at the end, and at its worst. */
  health: number;
  lowestHealth: number;
  hits: number;
  bandages: number;
  /** All tries together. */
  bullets: number;
  /** Containers and houses of the last try. */
  searched: number;
  rooms: number;
  /** Seconds of the night, and how it ended. */
  nightTime: number;
  isNightLost: boolean;
  /** Gold that came in while it lasted. */
  nightGold: number;
  /** What he met for the first time: zombies, streets, days of one kind of people, items, buildings, modes. */
  news: string[];
  earned: Record<string, number>;
  /** What the purse holds when the day is over. */
  purse: Record<string, number>;
  /** How often he claimed, bought and upgraded things in his daily routine, and did anything else. */
  routineActions: Record<string, number>;
  otherActions: Record<string, number>;
  /** Goals that he couldn't get to. */
  unreached: string[];
  /** The main task, when it has made no progress since that day, though he has done all that he can in the camp. */
  stalledTask: { task: string; since: number } | null;
  /** The daily tasks by date: chests that he has opened, tasks that were left then, and his sorties up to then. */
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

/** Writes down what happens to the player. */
export class Diary {
  day!: DayLog;
  readonly days: DayLog[] = [];
  /** Everything that he has come across so far, by name: none of it is news again. */
  private readonly met: Set<string>;
  /** By date. */
  private readonly sorties: Record<string, number> = {};
  /** The last date on which he has opened all chests of the daily tasks. */
  private allChestsOn = '';
  /** "date mode" */
  private readonly playedModes = new Set<string>();
  /** When he last got any further, or something ended: long after it he counts as stuck. */
  stuckTimerStart = 0;
  private lastFightAt = 0;
  private lastHp = 0;
  private lastBullets = 0;
  private goldAtDusk = 0;
  private balances: Record<number, number> = {};
  /** All that the player decides by chance comes from here, so that a seed always plays the same. */
  playerRandom: () => number = Math.random;
  /** The main task's id and count, and the day since which they stand. */
  private mainTask = { progress: '', since: 0 };
  /** Days that he had won when he last did all his upgrades. */
  upgradedOn = 0;
  /** His gold is for heroes now, not for gear; so much of it is reserved for a hero's next level. */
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
  /** Sorties of this date. */
  get sortiesToday(): number {
    return this.sorties[this.date] ?? 0;
  }

  /** The day's first sortie, or another try. */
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
   * Damage a second of the best party that he can choose, healthy or not, and the hero's health with his defence.
   * Whoever has a gun counts with it; a shotgun's attack is that of each pellet.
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

  /** He has played this mode on this date. */
  notePlayed(mode: GameMode): void {
    this.playedModes.add(`${this.date} ${mode}`);
  }
  hasPlayed(mode: GameMode): boolean {
    return this.playedModes.has(`${this.date} ${mode}`);
  }

  /** In a mode beside the main line, where he meets zombies of later days: they aren't news yet. */
  get isInSideMode(): boolean {
    return this.game().gd.mgr_game.gameModeType !== enums.gameMode.normal;
  }

  /** He comes across something: the first time it is news of the day. */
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
   * Called when he has done all that he can in the camp. A main task that he can't go on with then stands still, unless
   * it only waits for what comes back with time.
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

  /** Counts as earned on this day whatever came in since income was last counted or skipped. */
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
  /** What came in up to now isn't counted. */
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
    // The night is held, and he still stands there.
    if (mgr_game.curMapType === enums.mapType.camp) return;
    day.health = Math.max(hp, 0) / hero.maxRoleHp;
    day.lowestHealth = Math.min(day.lowestHealth, day.health);
    day.time += seconds;
    if (now - this.lastFightAt < FIGHT_GRACE * 1000) day.fightTime += seconds;
    if (mgr_game.killOutMapLoadMonNum > day.kills) this.resetStuckTimer();
    day.kills = mgr_game.killOutMapLoadMonNum;
    day.zombies = mgr_game.outMapLoadMonMaxNum;
  }

  endLostTry(): void {
    const { day } = this;
    day.lost++;
    const { bandage, bullet } = this.game().gd.netData;
    day.defeats.push(`${clock(day.time)} ${day.kills}/${day.zombies}, ${bandage} bandages ${bullet} bullets`);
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
      `health ${percent(d.health)} (at worst ${percent(d.lowestHealth)}, ${d.hits} hits, ${d.bandages} bandages), ${d.bullets} bullets`,
      `full health ${Math.round(d.maxHealth)}, attack ${Math.round(d.attack)}/s, then +${percent(d.attackGrowthFactor - 1)} attack, +${percent(d.effectiveHealthGrowthFactor - 1)} effective health${d.bossTime ? `, boss ${clock(d.bossTime)}` : ''}`,
      `lost ${d.lost}${d.lost ? ` (${d.givenUp ? `${d.givenUp} given up, ` : ''}${d.defeats.slice(-4).join(', ')})` : ''}`,
      ...(d.nightTime ? [`night ${clock(d.nightTime)}${d.isNightLost ? ' lost' : ''}`] : []),
      `rooms ${d.rooms}, searched ${d.searched}${d.aimlessTime > 5 ? `, aimless ${Math.round(d.aimlessTime)} s` : ''}${d.blockedTime > 1 ? `, caught ${Math.round(d.blockedTime)} s` : ''}`,
      `waited ${Math.round(d.waited)} s`,
      `new: ${d.news.join(', ') || '-'}`,
      `earned: ${list(d.earned)}`,
      `bought: ${list(d.routineActions)}`,
      ...(Object.keys(d.otherActions).length ? [`did: ${list(d.otherActions)}`] : []),
      ...(d.unreached.length ? [`failed: ${d.unreached.join(', ')}`] : []),
    ].join(' | ');
  }
}
