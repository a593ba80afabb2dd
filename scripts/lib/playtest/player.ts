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

/** Seconds without any progress after which he counts as stuck. */
const STUCK_AFTER = 60;
/** Seconds after which he gives up a sortie, and how often a day he may. */
const MAX_SORTIE_TIME = 900;
const MAX_GIVE_UPS = 3;
const GAVE_UP = 'gave up as nothing went on';
/** Lost tries of one day after which he counts as stuck. */
const MAX_TRIES = 20;
const HOUR = 3_600_000;
/** Hours for which he stays away until the workshops have made food for his wounds, and how often in a row. */
const SLEEP_HOURS = 8;
const MAX_NAPS = 3;
const HOURS_TO_TOMORROW = 20;
/** The shop has new goods every half an hour; so often he waits for them in a row. */
const HOURS_TO_NEW_GOODS = 0.5;
const MAX_SHOP_WAITS = 3;
/** Sorties for which he has time on one date: an hour of play. */
export const SORTIES_PER_DATE = 6;
/** Days from one snapshot to the next, and those of nights that can be fought again alone. */
const MORNING_INTERVAL = 10;
const KEPT_NIGHTS = [2, 5, 8, 14, 17, 20, 23, 32, 60];

/** With `--mode`: runs of an endless mode, one after the other. */
const ENDLESS_RUNS = 3;

/** Part of the sorties in which the page is closed on him, and within how many seconds. */
const INTERRUPT_CHANCE = 0.1;
const INTERRUPT_WITHIN = 200;
/** The same for some in their very first start. */
const FIRST_STEPS_TIME = 40;

/** Buttons that close a screen, in the order in which he tries them. */
const CLOSE_BUTTONS = ['btn_continue', 'btn_close', 'btn_yes', 'btn_ok', 'n_bg'];
const WAIT_TIME = 0.2;
/** The tutorial needs a moment before its hand shows. */
const TUTORIAL_DELAY = 1.5;
/** Screens that close by themselves. */
const SELF_CLOSING = new Set(['layer_crossStage', 'ui_dayRun']);

/** He gets no further, or the game has thrown an error. */
export class PlaytestError extends Error {
  constructor(
    readonly kind: 'stuck' | 'error',
    message: string,
  ) {
    super(message);
  }
}

/** A player while his game is closed: from here a later run goes on. */
export interface Morning {
  day: number;
  /** The phone's storage. */
  kept: [string, string][];
  now: number;
  launches: number;
  /** Everything that he has come across so far, by name: zombies, streets, parties, items, buildings, modes. */
  met: string[];
}

/**
 * A simulated player: plays the game day after day, by what is on the screen and with two thumbs. Only what takes
 * dozens of taps is done by the actions behind the screens.
 */
export class Player {
  private readonly storage: Map<string, string>;
  private readonly diary: Diary;
  private game!: TestGame;
  private hand!: Hand;
  private sortieRoutine!: SortieRoutine;
  private campRoutine!: CampRoutine;
  private sideModeRoutine!: SideModeRoutine;
  private duelRoutine!: DuelRoutine;
  private readonly ladder;
  /** All fights that he has been in. */
  readonly fights: FightCounts = {};
  private launches = 0;
  private naps = 0;
  private shopWaits = 0;
  /** Lost tries of this day that he has slept on. */
  private defeatsSleptOn = 0;
  private now = Date.parse('2026-03-02T08:00+08:00');
  /** He has done what there is to do in the camp. */
  private isCampDone = false;
  /** He comes from a mode beside the main line. */
  private wasInSideMode = false;
  /** His strength when he came home: the tutorial makes him stronger before he runs his errands. */
  private strengthBefore: ReturnType<Diary['strength']> | null = null;
  /** When the page is closed on him, whatever he is doing. */
  private interruptedAt = Infinity;
  private lastDay = Infinity;
  private readonly habit;
  private readonly variant;
  /** The screen that he last tried to close, and how often he has. */
  private lastScreen: Node | null = null;
  private closeTries = 0;
  private bridgeWatch: BridgeWatch | null = null;

  constructor(
    private readonly habitName: string,
    variantName: string,
    private readonly seed: number,
    private readonly onDayEnd: (day: DayLog) => void,
    /** Called with a snapshot every ten days and after the last day. Another run can resume from it. */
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

  /** Opens the game, for the first time or again. */
  private async launch(): Promise<void> {
    const seed = this.seed * 1000 + ++this.launches;
    this.diary.playerRandom = randomGenerator(seed * 7919);
    const { storage, now } = this;
    this.game = await boot({ scene, isNew: true, storage, now, seed, fetch: this.ladder.fetch });
    await this.ladder.login(this.game);
    const fightWatch = new FightWatch(this.game, this.fights);
    this.hand = new Hand(this.game, (seconds) => {
      this.diary.update(seconds);
      fightWatch.update(seconds);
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
    // For every third player the page is closed during his first steps.
    const isFirst = this.launches === 1 && this.seed % 3 === 0;
    this.interruptedAt = isFirst ? this.game.now + this.diary.playerRandom() * FIRST_STEPS_TIME * 1000 : Infinity;
    // The workshops have gone on without him.
    this.diary.countIncome();
    await this.hand.wait(1);
    this.isCampDone = false;
  }

  /** Closes the game and comes back later. */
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

  /** Plays until the evening of this day. */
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

  /** Plays one mode beside the main line, as if it had been open to him for long; of a cataclysm that level. */
  async playMode(mode: GameMode, day: number, tactic?: string, level = 0): Promise<ModeRun[]> {
    await this.launch();
    await this.closeScreens();
    const { gd } = this.game;
    if (day > this.today) skipToDay(gd, day);
    if (tactic) giveWeapons(gd, tacticOf(tactic));
    if (level) gd.netData.gameModeCataclysmDt.curLevelId = level - 1;
    await this.campRoutine.recover();
    const runs: ModeRun[] = [];
    // An endless night begins where the best one before it has got to.
    for (let left = modeGroups.endless.includes(mode) ? ENDLESS_RUNS : 1; left > 0; left--) {
      makeModePlayable(gd, mode);
      const run = await this.sideModeRoutine.play(mode, tactic);
      const [error] = this.game.errors;
      if (error || !run) throw new PlaytestError('error', error ?? `day ${this.today}: no way there`);
      runs.push(run);
      while (left > 1 && gd.mgr_game.curUiWindow >= uiWindowType.outMap) {
        await this.closeScreens();
        await this.hand.wait(WAIT_TIME);
      }
      await this.closeScreens();
    }
    return runs;
  }

  /** Plays that level of the broken bridge; null behind the last one. */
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
    if (error || !run) throw new PlaytestError('error', error ?? `level ${level}: no way there`);
    const { longestCalm, towerHealth } = this.bridgeWatch;
    return { day: this.today, level, isWon: run.score > 0, seconds: run.seconds, longestCalm, towerHealth };
  }

  /** Fights this day's night alone, or the last one before it, with these hands or by his habit. */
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
    // He or his companions are hurt and there is no food to heal them: the workshops make some until he comes back.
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

  /** Deals with a screen that has opened: takes what it offers and closes it. */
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
    // A button that did nothing the last time isn't tried again at once.
    if (this.lastScreen !== screen) this.closeTries = 0;
    this.lastScreen = screen;
    for (let i = 0; i < buttons.length && !(await hand.tap(buttons[this.closeTries++ % buttons.length])); i++);
    await hand.wait(0.4);
    if (!isEnd || screen.valid) return;
    diary.resetStuckTimer();
    if (isWon) this.strengthBefore = diary.strength();
    else if (isNight) diary.day.isNightLost = true;
    else diary.endLostTry();
  }

  /** Closes one after the other, until nothing lies over the camp or the open tab any more. */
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
    // On a sortie he gives up when he gets no further, and tries again.
    if (
      this.sortieRoutine.canAct &&
      (diary.day.otherActions[GAVE_UP] ?? 0) < MAX_GIVE_UPS &&
      (await this.sortieRoutine.giveUp())
    ) {
      diary.logOtherAction(GAVE_UP);
      diary.resetStuckTimer();
    } else throw new PlaytestError('stuck', `nothing he does brings him on for ${STUCK_AFTER} seconds`);
  }

  /** Where he stands, for the report of a run that failed. */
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
