import { randomGenerator } from '../../../content/world/random';
import { defines, enums, modeGroups, type GameMode } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { game as scene } from '../../../src/scenes/game';
import { boot, type TestGame } from '../../../headless/harness';
import { DuelRoutine, LocalLadder, type DatedLineup } from './arena';
import { chooseReward } from './rewardChoice';
import { Diary, type DayLog } from './diary';
import { FightWatch, type FightCounts } from './fightWatch';
import { BridgeWatch, type BridgeRun } from './bridgeRoutine';
import { CampRoutine } from './campRoutine';
import { isVisible, tutorialPointer, topScreen } from './visibleUi';
import { SortieRoutine } from './sortieRoutine';
import { HABITS, habitAfterDefeats } from './habits';
import { CALM_FRAME_TIME, FRAME_TIME, Hand } from './hand';
import { beginNight, fightNight, type NightRun } from './nightRoutine';
import { skipToDay } from './skipDays';
import type { ModeRun } from './modeRuns';
import { giveWeapons, tacticOf, makeModePlayable } from './tactics';
import { SideModeRoutine } from './sideModeRoutine';
import { VARIANTS } from './variants';

const { uiWindowType } = enums;

/** After this many seconds without progress, the player counts as stuck. */
const STUCK_AFTER = 60;
/** After this many seconds, the player gives up a sortie. He can give up at most `MAX_GIVE_UPS` times per day. */
const MAX_SORTIE_TIME = 900;
const MAX_GIVE_UPS = 3;
const GAVE_UP = 'gave up without progress';
/** After this many lost tries on one day, the player counts as stuck. */
const MAX_TRIES = 20;
const HOUR = 3_600_000;
/**
 * When the player runs out of food for healing, he closes the game for `SLEEP_HOURS` while the workshops produce more.
 * He does this at most `MAX_NAPS` times before a sortie.
 */
const SLEEP_HOURS = 8;
const MAX_NAPS = 3;
const HOURS_TO_TOMORROW = 20;
/**
 * The shop gets new goods every half hour. The player waits for new goods at most `MAX_SHOP_WAITS` times before a
 * sortie.
 */
const HOURS_TO_NEW_GOODS = 0.5;
const MAX_SHOP_WAITS = 3;
/** Sorties per calendar day, which is about an hour of play. */
export const SORTIES_PER_DATE = 6;
/**
 * There is a snapshot every `MORNING_INTERVAL` days. The days in `KEPT_NIGHTS` also have one, so that their nights can
 * be played on their own.
 */
const MORNING_INTERVAL = 10;
const KEPT_NIGHTS = [2, 5, 8, 14, 17, 20, 23, 32, 60];

/** Number of consecutive runs of an endless mode with the option `--mode`. */
const ENDLESS_RUNS = 3;

/**
 * Fraction of sorties during which the page closes unexpectedly, and the maximum number of seconds until that happens.
 */
const INTERRUPT_CHANCE = 0.1;
const INTERRUPT_WITHIN = 200;
/** For some players, the page is also closed within this many seconds of the very first start. */
const FIRST_STEPS_TIME = 40;

/** Buttons that close a screen, in the order in which the player tries them. */
const CLOSE_BUTTONS = ['btn_continue', 'btn_close', 'btn_yes', 'btn_ok', 'n_bg'];
const WAIT_TIME = 0.2;
/** Seconds until the tutorial's hand appears. */
const TUTORIAL_DELAY = 1.5;
/** Screens that close by themselves. */
const SELF_CLOSING = new Set(['layer_crossStage', 'ui_dayRun']);

/** Thrown when the player is stuck or the game has reported an error. */
export class PlaytestError extends Error {
  constructor(
    readonly kind: 'stuck' | 'error',
    message: string,
  ) {
    super(message);
  }
}

/** Snapshot of a player's state while the game is closed. A later run can resume from it. */
export interface Morning {
  day: number;
  /** Contents of the phone's storage. */
  kept: [string, string][];
  now: number;
  launches: number;
  /** Names of everything encountered so far: zombies, streets, themed days, items, buildings, modes. */
  met: string[];
}

/**
 * A simulated player who plays the game day after day. He reacts to what he sees on the screen and uses two thumbs.
 * Chores that would take dozens of taps are the exception. For these, the actions behind the screens are called
 * directly.
 */
export class Player {
  private readonly storage: Map<string, string>;
  private readonly diary: Diary;
  private game!: TestGame;
  private hand!: Hand;
  private fightWatch!: FightWatch;
  private sortieRoutine!: SortieRoutine;
  private campRoutine!: CampRoutine;
  private sideModeRoutine!: SideModeRoutine;
  private duelRoutine!: DuelRoutine;
  private readonly ladder;
  /** Statistics on all of the player's fights. */
  readonly fights: FightCounts = {};
  private launches = 0;
  private naps = 0;
  private shopWaits = 0;
  /** Value of `diary.day.lost` when the player last took a break after defeats. */
  private defeatsSleptOn = 0;
  private now = Date.parse('2026-03-02T08:00+08:00');
  /** Whether the player has finished his errands in the camp. */
  private isCampDone = false;
  /** Whether the player's last activity was a side mode. */
  private wasInSideMode = false;
  /** The player's strength when he returned home, before the tutorial and his errands make him stronger. */
  private strengthBefore: ReturnType<Diary['strength']> | null = null;
  /** The time at which the page will close unexpectedly. */
  private interruptedAt = Infinity;
  private lastDay = Infinity;
  private readonly habit;
  private readonly variant;
  /** The last screen that the player tried to close, and the number of attempts. */
  private lastScreen: Node | null = null;
  private closeTries = 0;
  private bridgeWatch: BridgeWatch | null = null;

  constructor(
    private readonly habitName: string,
    variantName: string,
    private readonly seed: number,
    private readonly onDayEnd: (day: DayLog) => void,
    /** Called with a snapshot on some mornings and after the last day. A later run can resume from it. */
    private readonly onMorning: (morning: Morning) => void,
    private readonly startMorning?: Morning,
    private readonly sortiesPerDate = SORTIES_PER_DATE,
    onLineup: (lineup: DatedLineup) => void = () => {},
  ) {
    this.habit = HABITS[habitName];
    this.variant = VARIANTS[variantName];
    this.ladder = new LocalLadder(() => Math.max(this.now, this.game?.now ?? 0), onLineup);
    this.storage = new Map(startMorning?.kept);
    this.now = startMorning?.now ?? this.now;
    this.launches = startMorning?.launches ?? 0;
    this.diary = new Diary(() => this.game, startMorning?.met);
  }

  /** Starts or restarts the game. */
  private async launch(): Promise<void> {
    const seed = this.seed * 1000 + ++this.launches;
    this.diary.playerRandom = randomGenerator(seed * 7919);
    const { storage, now } = this;
    this.game = await boot({ scene, isNew: true, storage, now, seed, fetch: this.ladder.fetch });
    await this.ladder.login(this.game);
    this.fightWatch = new FightWatch(this.game, this.fights);
    this.hand = new Hand(this.game, (seconds) => {
      this.diary.update(seconds);
      this.fightWatch.update(seconds);
      this.bridgeWatch?.update(seconds);
    });
    this.sortieRoutine = new SortieRoutine(this.game, this.hand, this.habit, this.variant, this.diary);
    this.campRoutine = new CampRoutine(this.game, this.hand, this.habit, this.variant, this.diary, () =>
      this.closeScreens(),
    );
    this.sideModeRoutine = new SideModeRoutine(this.game, this.hand, this.sortieRoutine, this.diary);
    this.duelRoutine = new DuelRoutine(this.game, this.hand, this.diary, () => this.closeScreens());
    if (!this.diary.day) this.diary.beginDay(this.startMorning?.day ?? 1);
    await this.game.until(() => this.game.find('ui_gameTop'), 'the main screen');
    this.diary.resetStuckTimer();
    // For every third player, the page is closed during the first steps.
    const isFirst = this.launches === 1 && this.seed % 3 === 0;
    this.interruptedAt = isFirst ? this.game.now + this.diary.playerRandom() * FIRST_STEPS_TIME * 1000 : Infinity;
    // Count everything that the workshops produced while the game was closed.
    this.diary.countIncome();
    await this.hand.wait(1);
    this.isCampDone = false;
  }

  /** Closes the game and reopens it after `hours`. */
  private async closeGame(hours: number, keepsMorning = false): Promise<void> {
    await this.hand.wait(3);
    this.game.hide();
    await this.hand.wait(1);
    this.now = this.game.now + hours * HOUR;
    if (keepsMorning) this.keepMorning();
    await this.launch();
  }

  private keepMorning(): void {
    this.game.gd.writeLocalSave();
    const { launches, diary } = this;
    const now = Math.max(this.now, this.game.now);
    this.onMorning({ day: this.today, kept: [...this.storage], now, launches, met: diary.allMet });
  }

  /** Plays up to and including the day `last`. */
  async play(last: number): Promise<void> {
    this.lastDay = last;
    await this.launch();
    while (this.diary.day.day <= last) {
      await this.step();
      await this.checkProgress();
      if (this.game.now < this.interruptedAt) continue;
      this.now = this.game.now + HOUR / 60;
      await this.launch();
    }
  }

  /** Plays one side mode, and unlocks it first if necessary. `level` is a level of the cataclysm. */
  async playMode(mode: GameMode, day: number, tactic?: string, level = 0): Promise<ModeRun[]> {
    await this.launch();
    await this.closeScreens();
    const { gd } = this.game;
    if (day > this.today) skipToDay(gd, day);
    if (tactic) giveWeapons(gd, tacticOf(tactic));
    if (level) gd.netData.gameModeCataclysmDt.curLevelId = level - 1;
    await this.campRoutine.recover();
    const runs: ModeRun[] = [];
    // Each run of an endless mode starts at the best wave so far, so several runs are played.
    for (let left = modeGroups.endless.includes(mode) ? ENDLESS_RUNS : 1; left > 0; left--) {
      makeModePlayable(gd, mode);
      const run = await this.sideModeRoutine.play(mode, tactic);
      const [error] = this.game.errors;
      if (error || !run) throw new PlaytestError('error', error ?? `day ${this.today}: the mode can't be started`);
      runs.push(run);
      while (left > 1 && gd.mgr_game.curUiWindow >= uiWindowType.outMap) {
        await this.closeScreens();
        await this.hand.wait(WAIT_TIME);
      }
      await this.closeScreens();
    }
    return runs;
  }

  /** Plays one level of the broken bridge. Returns null if the level doesn't exist. */
  async playBridge(level: number): Promise<BridgeRun | null> {
    await this.launch();
    await this.closeScreens();
    const { netData, mgr_table } = this.game.gd;
    if (!mgr_table.getT_brokenBridgeConfig()[level]) return null;
    netData.brokenBridge.curBrokenBridgeId = level;
    netData.brokenBridgeGameSpeed = 1;
    netData.oil = Math.max(netData.oil, defines.costOil);
    this.bridgeWatch = new BridgeWatch(this.game);
    const run = await this.sideModeRoutine.play(enums.gameMode.brokenBridge);
    const [error] = this.game.errors;
    if (error || !run) throw new PlaytestError('error', error ?? `level ${level} can't be started`);
    const { longestCalm, towerHealth } = this.bridgeWatch;
    return { day: this.today, level, isWon: run.score > 0, seconds: run.seconds, longestCalm, towerHealth };
  }

  /**
   * Plays only the night of this day or, if it has none, the last night before it. `hands` names a way to fight from
   * nightRoutine.ts. With any other name, the player fights according to his habit.
   */
  async playNight(day: number, hands: string): Promise<NightRun> {
    await this.launch();
    await this.closeScreens();
    if (day > this.today) skipToDay(this.game.gd, day);
    const nights = Object.keys(this.game.gd.mgr_table.getT_campMonConfig()).map(Number);
    await beginNight(this.game, this.hand, Math.max(...nights.filter((night) => night <= day)));
    const run = await fightNight(this.game, this.hand, hands, () => this.step());
    const [error] = this.game.errors;
    if (error) throw new PlaytestError('error', error);
    return run;
  }

  get day(): DayLog {
    return this.diary.day;
  }
  private get today(): number {
    return Math.floor(this.game.gd.netData.surviveDay);
  }

  private async step(): Promise<void> {
    const { game, hand, sortieRoutine } = this;
    const { mgr_game } = game.gd;
    game.frameTime = sortieRoutine.canAct ? FRAME_TIME : CALM_FRAME_TIME;
    const finger = tutorialPointer(game);
    if (finger) {
      await hand.wait(0.5);
      if (!finger.valid || !isVisible(finger)) return;
      const { x, y } = game.screenPosition(finger);
      await hand.touch(x, y, `hand ${mgr_game.curGuideIndex ?? mgr_game.curResponseGuideIndex}`);
      await hand.wait(0.3);
      return;
    }
    const screen = topScreen(game);
    if (screen) await this.handleScreen(screen);
    else if (sortieRoutine.canAct) await sortieRoutine.act();
    else if (mgr_game.isPause || mgr_game.curUiWindow >= uiWindowType.outMap || mgr_game.curGuideIndex)
      await hand.wait(WAIT_TIME);
    else await this.actInCamp();
  }

  private async actInCamp(): Promise<void> {
    const { diary, today } = this;
    if (!this.isCampDone) {
      await this.hand.wait(TUTORIAL_DELAY);
      if (tutorialPointer(this.game)) return;
    }
    if (!this.isCampDone && this.shopWaits < MAX_SHOP_WAITS && !(await this.campRoutine.packBandages())) {
      this.shopWaits++;
      await this.closeGame(HOURS_TO_NEW_GOODS);
      return;
    }
    if (diary.day.day < today) {
      diary.countIncome();
      if (!this.isCampDone) await this.runErrands();
      this.onDayEnd(diary.endDay());
      diary.beginDay(today);
      this.defeatsSleptOn = 0;
      if (today % MORNING_INTERVAL === 1) await this.closeGame(SLEEP_HOURS, true);
      else if (KEPT_NIGHTS.includes(today) || today > this.lastDay) this.keepMorning();
      return;
    }
    if (!this.isCampDone) await this.runErrands();
    if (diary.day.lost >= MAX_TRIES)
      throw new PlaytestError('stuck', `day ${today} lost ${MAX_TRIES} times: ${Diary.describe(diary.day)}`);
    if (diary.day.lost - this.defeatsSleptOn >= this.habit.stopsAfter) {
      this.defeatsSleptOn = diary.day.lost;
      await this.closeGame(HOURS_TO_TOMORROW);
      return;
    }
    await this.duelRoutine.playToday();
    if (await this.sideModeRoutine.playNext()) {
      this.wasInSideMode = true;
      return;
    }
    if (this.wasInSideMode) await this.campRoutine.recover();
    this.wasInSideMode = false;
    // The team is hurt and there is no food for healing. The player closes the game until the workshops have produced
    // some.
    if (this.campRoutine.isWeak && this.naps < MAX_NAPS) {
      this.naps++;
      await this.closeGame(SLEEP_HOURS);
      return;
    }
    if (diary.sortiesToday >= this.sortiesPerDate) {
      await this.closeGame(HOURS_TO_TOMORROW);
      return;
    }
    if (await this.campRoutine.startSortie()) {
      if (this.game.gd.mgr_game.curUiWindow !== uiWindowType.outMap) return;
      diary.resetStuckTimer();
      diary.beginSortie();
      this.naps = this.shopWaits = 0;
      if (diary.playerRandom() < INTERRUPT_CHANCE)
        this.interruptedAt = this.game.now + diary.playerRandom() * INTERRUPT_WITHIN * 1000;
      this.sortieRoutine.reset(habitAfterDefeats(diary.day.lost, this.habitName));
      this.isCampDone = false;
    } else await this.closeGame(2);
  }

  private async runErrands(): Promise<void> {
    const { diary } = this;
    this.isCampDone = true;
    diary.countIncome();
    const before = this.strengthBefore ?? diary.strength();
    this.strengthBefore = null;
    await this.campRoutine.runErrands();
    diary.noteGrowth(before);
    diary.skipIncome();
    diary.resetStuckTimer();
  }

  /** Handles an open screen: chooses a reward if it offers any, and closes it. */
  private async handleScreen(screen: Node): Promise<void> {
    const { game, hand, diary } = this;
    hand.steer(0, 0);
    if (SELF_CLOSING.has(screen.name)) {
      await hand.wait(WAIT_TIME);
      diary.day.waited += WAIT_TIME;
      return;
    }
    await hand.wait(0.4);
    if (!screen.valid) return;
    if (this.lastScreen !== screen && (await chooseReward(game, hand, this.variant, screen))) {
      this.lastScreen = screen;
      return;
    }
    const isEnd = screen.name === 'layer_dayEnd';
    const isWon = isEnd && isVisible(screen.findDeep('n_dayReward'));
    const { isNight } = game.gd.mgr_game;
    const buttons = CLOSE_BUTTONS.map((name) => screen.findDeep(name)).filter(isVisible);
    // If a button had no effect, the next attempt uses another button.
    if (this.lastScreen !== screen) this.closeTries = 0;
    this.lastScreen = screen;
    for (let i = 0; i < buttons.length && !(await hand.tap(buttons[this.closeTries++ % buttons.length])); i++);
    await hand.wait(0.4);
    if (!isEnd || screen.valid) return;
    diary.resetStuckTimer();
    if (isWon) this.strengthBefore = diary.strength();
    else if (isNight) diary.day.isNightLost = true;
    else diary.endLostTry(this.fightWatch.describeDefeat());
  }

  /** Closes screens until nothing covers the camp or the open tab. */
  private async closeScreens(): Promise<void> {
    for (let screen = topScreen(this.game); screen; screen = topScreen(this.game)) {
      await this.handleScreen(screen);
      await this.checkProgress();
    }
  }

  private async checkProgress(): Promise<void> {
    const { game, diary } = this;
    const [error] = game.errors;
    if (error) throw new PlaytestError('error', error);
    const isTooLong = this.sortieRoutine.canAct && diary.day.time > MAX_SORTIE_TIME;
    if (game.now - diary.stuckTimerStart <= STUCK_AFTER * 1000 && !isTooLong) return;
    // If the player makes no progress on a sortie, he gives up and tries again.
    if (
      this.sortieRoutine.canAct &&
      (diary.day.otherActions[GAVE_UP] ?? 0) < MAX_GIVE_UPS &&
      (await this.sortieRoutine.giveUp())
    ) {
      diary.logOtherAction(GAVE_UP);
      diary.resetStuckTimer();
    } else throw new PlaytestError('stuck', `no progress for ${STUCK_AFTER} seconds`);
  }

  /** Describes the player's situation for the report of a failed run. */
  describeState(): string {
    const { game, hand } = this;
    const { mgr_game, netData } = game.gd;
    const { x, y } = mgr_game.playerTs?.node ?? { x: 0, y: 0 };
    return [
      `day ${netData.surviveDay}, window ${mgr_game.curUiWindow}, map ${mgr_game.inMapType} of ${mgr_game.curLoadMapId}`,
      `hero ${Math.round(x)}, ${Math.round(y)}, kills ${mgr_game.killOutMapLoadMonNum}/${mgr_game.showDoorNum}/${mgr_game.outMapLoadMonMaxNum}, paused ${mgr_game.pauseGameNum}`,
      `steps ${mgr_game.curGuideIndex}, ${mgr_game.curResponseGuideIndex}, screen ${topScreen(game)?.name}`,
      `goal ${this.sortieRoutine.goalText}`,
      `zombies ${[...mgr_game.allloadMon.values()]
        .slice(0, 8)
        .map(({ Id, ts }) => `${Id} ${Math.round(ts.node.x)}, ${Math.round(ts.node.y)} state ${ts.roleState}`)
        .join('; ')}, to come ${mgr_game.zombiesToCome}`,
      `taps ${hand.recentTaps.join(' ')}`,
      `texts ${game.texts().slice(-12).join(' / ')}`,
    ].join('\n  ');
  }
}
