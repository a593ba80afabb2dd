import { randomNumbers } from '../../../content/world/random';
import { enums, modeGroups, type GameMode } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { game as scene } from '../../../src/scenes/game';
import { boot, type Play } from '../../../tests/harness';
import { Duels, Ladder } from './arena';
import { choose } from './choice';
import { Diary, type Day } from './diary';
import { CampRoutine } from './campRoutine';
import { isSeen, pointer, topScreen } from './visibleUi';
import { Field } from './field';
import { HABITS, habitAfterDefeats } from './habits';
import { CALM_FRAME, FRAME, Hand } from './hand';
import { skipToDay } from './skipDays';
import type { ModeRun } from './modeRuns';
import { armAll, tasteOf, unlock } from './tastes';
import { Trips } from './trips';
import { VARIANTS } from './variants';

const { uiWindowType } = enums;

/** Seconds without anything coming of what he does. */
const STUCK = 60;
/** Seconds after which he has enough of a sortie, and how often a day he puts up with that. */
const MAX_SORTIE = 900;
const GIVES_UP = 3;
const NO_END = 'gave up as nothing went on';
/** Tries at one day after which nobody goes on. */
const TRIES = 20;
const HOUR = 3_600_000;
/** So many hours he sleeps on his wounds, and so many times. */
const NIGHT = 8;
const NAPS = 3;
const TOMORROW = 20;
/** Days from one kept morning to the next. */
const KEPT = 10;

/** Endless nights that somebody plays one after the other when he tries the mode. */
const NIGHTS = 3;

/** On so many days something takes him away, within so many seconds of his way out: the game is simply gone then. */
const CALLS = 0.1;
const CALL_TIME = 200;
const FIRST_STEPS = 40;

/** What takes a screen away, and those that go by themselves. */
const WAYS_OUT = ['btn_continue', 'btn_close', 'btn_yes', 'btn_ok', 'n_bg'];
const WAIT = 0.2;
/** A lesson needs a moment before its hand shows. */
const LESSON = 1.5;
const PASSING = new Set(['layer_crossStage', 'ui_dayRun']);

/** The game can't go on, or he can't. */
export class StuckError extends Error {
  constructor(
    readonly kind: 'stuck' | 'error',
    message: string,
  ) {
    super(message);
  }
}

/** All that is left of a player while his game is closed. */
export interface Morning {
  day: number;
  kept: [string, string][];
  now: number;
  launches: number;
  met: string[];
}

/** Somebody who plays the game day after day, by what he sees and with two thumbs. */
export class Player {
  private readonly kept: Map<string, string>;
  private readonly diary: Diary;
  private game!: Play;
  private hand!: Hand;
  private field!: Field;
  private campRoutine!: CampRoutine;
  private trips!: Trips;
  private duels!: Duels;
  private readonly ladder = new Ladder(() => Math.max(this.now, this.game?.now ?? 0));
  private launches = 0;
  private naps = 0;
  /** Lost tries of this day that he has slept on. */
  private sleptOn = 0;
  private now = Date.parse('2026-03-02T08:00+08:00');
  /** He has done what there is to do in the camp. */
  private isRested = false;
  /** He comes from a mode beside the main line. */
  private wasAway = false;
  /** What he was worth when he came home: lessons make him stronger, too. */
  private before: ReturnType<Diary['strength']> | null = null;
  /** When he is called away, whatever he is doing. */
  private calledAt = Infinity;
  private readonly habit;
  private readonly variant;
  /** The screen that he last tried to take away, and how often. */
  private answered: Node | null = null;
  private tries = 0;

  constructor(
    private readonly name: string,
    way: string,
    private readonly seed: number,
    private readonly tell: (day: Day) => void,
    /** Hears of every tenth morning: from there somebody else can go on. */
    private readonly keep: (morning: Morning) => void,
    private readonly from?: Morning,
    /** Sorties for which he has time on one date. */
    private readonly max = Infinity,
  ) {
    this.habit = HABITS[name];
    this.variant = VARIANTS[way];
    this.kept = new Map(from?.kept);
    this.now = from?.now ?? this.now;
    this.launches = from?.launches ?? 0;
    this.diary = new Diary(() => this.game, from?.met);
  }

  /** Opens the game, for the first time or again. */
  private async launch(): Promise<void> {
    const seed = this.seed * 1000 + ++this.launches;
    this.diary.random = randomNumbers(seed * 7919);
    const { kept: storage, now } = this;
    this.game = await boot({ scene, isNew: true, storage, now, seed, fetch: this.ladder.fetch });
    await this.ladder.welcome(this.game);
    this.hand = new Hand(this.game, (seconds) => this.diary.passed(seconds));
    this.field = new Field(this.game, this.hand, this.habit, this.variant, this.diary);
    this.campRoutine = new CampRoutine(this.game, this.hand, this.habit, this.variant, this.diary, () => this.clear());
    this.trips = new Trips(this.game, this.hand, this.field, this.diary);
    this.duels = new Duels(this.game, this.hand, this.diary, () => this.clear());
    if (!this.diary.day) this.diary.begin(this.from?.day ?? 1);
    await this.game.until(() => this.game.find('ui_gameTop'), 'the main screen');
    this.diary.progress();
    // Some lose the game in the middle of their first steps.
    const isFirst = this.launches === 1 && this.seed % 3 === 0;
    this.calledAt = isFirst ? this.game.now + this.diary.random() * FIRST_STEPS * 1000 : Infinity;
    // The workshops have gone on without him.
    this.diary.count(true);
    await this.hand.pass(1);
    this.isRested = false;
  }

  /** Closes the game and comes back later. */
  private async leave(hours: number, isKept = false): Promise<void> {
    await this.hand.pass(3);
    this.game.hide();
    await this.hand.pass(1);
    this.now = this.game.now + hours * HOUR;
    if (isKept) {
      const { now, launches, diary } = this;
      this.keep({ day: this.today, kept: [...this.kept], now, launches, met: diary.known });
    }
    await this.launch();
  }

  /** Up to the evening of this day. */
  async play(last: number): Promise<void> {
    await this.launch();
    while (this.diary.day.day <= last) {
      await this.turn();
      await this.check();
      if (this.game.now < this.calledAt) continue;
      this.now = this.game.now + HOUR / 60;
      await this.launch();
    }
  }

  /** Out of a kept morning into a mode of its own, as if it had been open for long. */
  async playMode(mode: GameMode, day: number, taste?: string): Promise<ModeRun[]> {
    await this.launch();
    await this.clear();
    const { gd } = this.game;
    if (day > this.today) skipToDay(gd, day);
    if (taste) armAll(gd, tasteOf(taste));
    const outings: ModeRun[] = [];
    // An endless night begins where the best one before it has got to.
    for (let left = modeGroups.endless.includes(mode) ? NIGHTS : 1; left > 0; left--) {
      unlock(gd, mode);
      const outing = await this.trips.play(mode, taste);
      const [error] = this.game.errors;
      if (error || !outing) throw new StuckError('error', error ?? `day ${this.today}: no way there`);
      outings.push(outing);
      while (left > 1 && gd.mgr_game.curUiWindow >= uiWindowType.outMap) {
        await this.clear();
        await this.hand.pass(WAIT);
      }
      await this.clear();
    }
    return outings;
  }

  get day(): Day {
    return this.diary.day;
  }
  private get today(): number {
    return Math.floor(this.game.gd.netData.surviveDay);
  }

  private async turn(): Promise<void> {
    const { game, hand, field } = this;
    const { mgr_game } = game.gd;
    game.frame = field.isOn ? FRAME : CALM_FRAME;
    const finger = pointer(game);
    if (finger) {
      await hand.pass(0.5);
      if (!finger.valid || !isSeen(finger)) return;
      const { x, y } = game.spot(finger);
      await hand.touch(x, y, `hand ${mgr_game.curGuideIndex ?? mgr_game.curResponseGuideIndex}`);
      await hand.pass(0.3);
      return;
    }
    const screen = topScreen(game);
    if (screen) await this.deal(screen);
    else if (field.isOn) await field.act();
    else if (mgr_game.isPause || mgr_game.curUiWindow >= uiWindowType.outMap || mgr_game.curGuideIndex)
      await hand.pass(WAIT);
    else await this.rest();
  }

  /** In the camp. */
  private async rest(): Promise<void> {
    const { diary, today } = this;
    if (!this.isRested) {
      await this.hand.pass(LESSON);
      if (pointer(this.game)) return;
    }
    if (diary.day.day < today) {
      diary.count(true);
      if (!this.isRested) await this.spend();
      this.tell(diary.end());
      diary.begin(today);
      this.sleptOn = 0;
      if (today % KEPT === 1) await this.leave(NIGHT, true);
      return;
    }
    if (!this.isRested) await this.spend();
    if (diary.day.lost >= TRIES)
      throw new StuckError('stuck', `day ${today} lost ${TRIES} times: ${Diary.tell(diary.day)}`);
    if (diary.day.lost - this.sleptOn >= this.habit.stopsAfter) {
      this.sleptOn = diary.day.lost;
      await this.leave(TOMORROW);
      return;
    }
    await this.duels.visit();
    if (await this.trips.go()) {
      this.wasAway = true;
      return;
    }
    if (this.wasAway) await this.campRoutine.recover();
    this.wasAway = false;
    // Hurt, or his company is, and no food for it: the workshops make some until he comes back.
    if (this.campRoutine.isWeak && this.naps < NAPS) {
      this.naps++;
      await this.leave(NIGHT);
      return;
    }
    if (diary.outings >= this.max) {
      await this.leave(TOMORROW);
      return;
    }
    if (await this.campRoutine.goOut()) {
      if (this.game.gd.mgr_game.curUiWindow !== uiWindowType.outMap) return;
      diary.progress();
      diary.setOut();
      this.naps = 0;
      if (diary.random() < CALLS) this.calledAt = this.game.now + diary.random() * CALL_TIME * 1000;
      this.field.reset(habitAfterDefeats(diary.day.lost, this.name));
      this.isRested = false;
    } else await this.leave(2);
  }

  private async spend(): Promise<void> {
    const { diary } = this;
    this.isRested = true;
    diary.count(true);
    const before = this.before ?? diary.strength();
    this.before = null;
    await this.campRoutine.spend();
    diary.grown(before);
    diary.count();
    diary.progress();
  }

  /** Looks at what has come up, and takes it away. */
  private async deal(screen: Node): Promise<void> {
    const { game, hand, diary } = this;
    hand.steer(0, 0);
    if (PASSING.has(screen.name)) {
      await hand.pass(WAIT);
      diary.day.waited += WAIT;
      return;
    }
    await hand.pass(0.4);
    if (!screen.valid) return;
    if (this.answered !== screen && (await choose(game, hand, this.variant, screen))) {
      this.answered = screen;
      return;
    }
    const isEnd = screen.name === 'layer_dayEnd';
    const isWon = isEnd && isSeen(screen.findDeep('n_dayReward'));
    const { isNight } = game.gd.mgr_game;
    const ways = WAYS_OUT.map((name) => screen.findDeep(name)).filter(isSeen);
    // What did nothing the last time isn't tried again at once.
    if (this.answered !== screen) this.tries = 0;
    this.answered = screen;
    for (let i = 0; i < ways.length && !(await hand.tap(ways[this.tries++ % ways.length])); i++);
    await hand.pass(0.4);
    if (!isEnd || screen.valid) return;
    diary.progress();
    // A won day is over as soon as its result shows.
    if (isWon) this.before = diary.strength();
    else if (isNight) diary.day.isNightLost = true;
    else diary.lose();
  }

  /** Until nothing lies over the camp any more. */
  private async clear(): Promise<void> {
    for (let screen = topScreen(this.game); screen; screen = topScreen(this.game)) {
      await this.deal(screen);
      await this.check();
    }
  }

  private async check(): Promise<void> {
    const { game, diary } = this;
    const [error] = game.errors;
    if (error) throw new StuckError('error', error);
    const isEndless = this.field.isOn && diary.day.time > MAX_SORTIE;
    if (game.now - diary.lastProgressAt <= STUCK * 1000 && !isEndless) return;
    // Out there whoever gets no further gives up, and tries again.
    if (this.field.isOn && (diary.day.did[NO_END] ?? 0) < GIVES_UP && (await this.field.giveUp())) {
      diary.did(NO_END);
      diary.progress();
    } else throw new StuckError('stuck', `nothing he does brings him on for ${STUCK} seconds`);
  }

  /** Where he stands when he knows no further. */
  situation(): string {
    const { game, hand } = this;
    const { mgr_game, netData } = game.gd;
    const { x, y } = mgr_game.playerTs?.node ?? { x: 0, y: 0 };
    return [
      `day ${netData.surviveDay}, window ${mgr_game.curUiWindow}, map ${mgr_game.inMapType} of ${mgr_game.curLoadMapId}`,
      `hero ${Math.round(x)}, ${Math.round(y)}, kills ${mgr_game.killOutMapLoadMonNum}/${mgr_game.showDoorNum}/${mgr_game.outMapLoadMonMaxNum}, paused ${mgr_game.pauseGameNum}`,
      `steps ${mgr_game.curGuideIndex}, ${mgr_game.curResponseGuideIndex}, screen ${topScreen(game)?.name}`,
      `goal ${this.field.aim}`,
      `zombies ${[...mgr_game.allloadMon.values()]
        .slice(0, 8)
        .map(({ Id, ts }) => `${Id} ${Math.round(ts.node.x)}, ${Math.round(ts.node.y)} state ${ts.roleState}`)
        .join('; ')}, to come ${mgr_game.campMonNum}`,
      `taps ${hand.taps.join(' ')}`,
      `texts ${game.texts().slice(-12).join(' / ')}`,
    ].join('\n  ');
  }
}
