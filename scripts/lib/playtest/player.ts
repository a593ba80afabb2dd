import { dice } from '../../../content/world/chance';
import { Formation } from '../../../src/center/actions/formation';
import { Lineup } from '../../../src/center/actions/lineup';
import { setOut } from '../../../src/center/sorties/depart';
import { hardLock } from '../../../src/center/sorties/levels';
import { bestOf, SIDE_MODES } from '../../../src/center/sorties/modes';
import { enums, type GameMode } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { game as scene } from '../../../src/scenes/game';
import { boot, type Play } from '../../../tests/harness';
import { Diary, type Day } from './diary';
import { Evening } from './evening';
import { isSeen, pointer, topScreen } from './eyes';
import { Field } from './field';
import { HABITS, soberedBy } from './habits';
import { Hand } from './hand';
import { WAYS } from './ways';

const { gameMode, uiWindowType } = enums;

/** Seconds without anything coming of what he does. */
const STUCK = 60;
/** Tries at one day after which nobody goes on. */
const TRIES = 20;
const HOUR = 3_600_000;
/** Seconds from one picture to the next: his phone is no fast one, and in the camp nothing hangs on it. */
const FRAME = 1 / 30;
const CALM_FRAME = 1 / 10;
/** So many hours he sleeps on his wounds, and so many times. */
const NIGHT = 8;
const NAPS = 3;
/** After so many lost tries in a row he has enough for today, and comes back tomorrow. */
const ENOUGH = 4;
const TOMORROW = 20;
/** Days from one kept morning to the next. */
const KEPT = 10;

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

/** End every run of a mode beside the main line. */
const RESULTS = ['layer_gameModeEnd', 'layer_dayEnd2'];

/** The game can't go on, or he can't. */
export class Trouble extends Error {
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
  private evening!: Evening;
  private launches = 0;
  private naps = 0;
  /** Lost tries of this day that he has slept on. */
  private sleptOn = 0;
  private now = Date.parse('2026-03-02T08:00+08:00');
  /** He has done what there is to do in the camp. */
  private isRested = false;
  /** What he was worth when he came home: lessons make him stronger, too. */
  private before: ReturnType<Diary['strength']> | null = null;
  /** When he is called away, whatever he is doing. */
  private calledAt = Infinity;
  private readonly habit;
  private readonly way;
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
    private readonly most = Infinity,
  ) {
    this.habit = HABITS[name];
    this.way = WAYS[way];
    this.kept = new Map(from?.kept);
    this.now = from?.now ?? this.now;
    this.launches = from?.launches ?? 0;
    this.diary = new Diary(() => this.game, from?.met);
  }

  /** Opens the game, for the first time or again. */
  private async launch(): Promise<void> {
    const seed = this.seed * 1000 + ++this.launches;
    this.diary.random = dice(seed * 7919);
    const { kept, now } = this;
    this.game = await boot({ scene, isNew: true, kept, now, seed });
    this.hand = new Hand(this.game, (seconds) => this.diary.passed(seconds));
    this.field = new Field(this.game, this.hand, this.habit, this.way, this.diary);
    this.evening = new Evening(this.game, this.hand, this.habit, this.way, this.diary, () => this.clear());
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
      this.check();
      if (this.game.now < this.calledAt) continue;
      this.now = this.game.now + HOUR / 60;
      await this.launch();
    }
  }

  /** Out of a kept morning into a mode of its own: tells how long it took and how far he came. */
  async playMode(mode: GameMode): Promise<string> {
    await this.launch();
    await this.clear();
    const { game, field, hand } = this;
    const { gd } = game;
    const { curDay } = gd.mgr_game;
    const team = this.gather(mode);
    const went = setOut(gd, mode, this.nextLevel(mode));
    if (!went.ok) return `day ${curDay}: ${went.why}`;
    await game.until(() => gd.mgr_game.curUiWindow === uiWindowType.outMap, 'the way out');
    this.field.reset(this.habit);
    game.frame = FRAME;
    let seconds = 0;
    let least = 1;
    const skills: number[] = [];
    for (let screen = topScreen(game); !RESULTS.includes(screen?.name ?? ''); screen = topScreen(game)) {
      const from = game.now;
      if (field.isOn) {
        await field.act();
        seconds += (game.now - from) / 1000;
        least = Math.min(least, field.health);
      } else if (screen?.name === 'layer_selectSkill') {
        await hand.pass(0.6);
        // He takes what he knows: damage first.
        if (!(await hand.tap(`btn_skill${Math.floor(this.diary.random() * 3)}`)))
          await hand.tap('layer_selectSkill/btn_close');
        skills.push(gd.netData.food);
      } else await hand.pass(WAIT);
      const [error] = game.errors;
      if (error) throw new Trouble('error', error);
    }
    await hand.pass(1);
    const result = game.texts(topScreen(game)!);
    const paid = result.filter((text) => /^x\d/.test(text));
    return `day ${curDay}, ${SIDE_MODES[mode]!.name} with ${team}: ${Math.round(seconds)} s, health ${Math.round(100 * least)} % at worst, ${skills.length} skills, ${result[0]}, best ${bestOf(gd, mode)}, got ${paid.join(' ')}`;
  }

  /** The best go along. Answers how many. */
  private gather(mode: GameMode): number {
    const { gd } = this.game;
    const heroes = gd.gameTool.getHeroUids().slice(1);
    heroes.sort((a, b) => gd.gameTool.getHeroRank(b) - gd.gameTool.getHeroRank(a));
    if (mode === gameMode.brokenBridge) {
      const bridge = new Formation(gd, 1);
      for (const uid of [0, ...heroes]) if (!bridge.places.includes(uid)) bridge.toggle(uid);
      return bridge.places.filter((uid) => uid > 0).length;
    }
    const team = new Lineup(gd, SIDE_MODES[mode]!.team ?? (mode === gameMode.cataclysm ? 7 : 1));
    for (const uid of heroes) if (!team.members.includes(uid) && team.members.length < team.limit) team.toggle(uid);
    return team.members.length;
  }

  /** Of the modes that go from level to level: the hardest that is open. */
  private nextLevel(mode: GameMode): number {
    const { gd } = this.game;
    if (mode === gameMode.cataclysm) return gd.netData.gameModeCataclysmDt.curLevelId + 1;
    if (mode !== gameMode.hard) return 0;
    const levels = Object.keys(gd.mgr_table.getT_mapHardConfig()).map(Number);
    return Math.max(1, ...levels.filter((level) => !hardLock(gd, level)));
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
      throw new Trouble('stuck', `day ${today} lost ${TRIES} times: ${Diary.tell(diary.day)}`);
    if (diary.day.lost - this.sleptOn >= ENOUGH) {
      this.sleptOn = diary.day.lost;
      await this.leave(TOMORROW);
      return;
    }
    // Hurt, or his company is, and no food for it: the workshops make some until he comes back.
    if (this.evening.isWeak && this.naps < NAPS) {
      this.naps++;
      await this.leave(NIGHT);
      return;
    }
    if (diary.outings >= this.most) {
      await this.leave(TOMORROW);
      return;
    }
    if (await this.evening.goOut()) {
      if (this.game.gd.mgr_game.curUiWindow !== uiWindowType.outMap) return;
      diary.progress();
      diary.setOut();
      this.naps = 0;
      if (diary.random() < CALLS) this.calledAt = this.game.now + diary.random() * CALL_TIME * 1000;
      this.field.reset(soberedBy(diary.day.lost, this.name));
      this.isRested = false;
    } else await this.leave(2);
  }

  private async spend(): Promise<void> {
    const { diary } = this;
    this.isRested = true;
    diary.count(true);
    const before = this.before ?? diary.strength();
    this.before = null;
    await this.evening.spend();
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
      this.check();
    }
  }

  private check(): void {
    const { game, diary } = this;
    const [error] = game.errors;
    if (error) throw new Trouble('error', error);
    if (game.now - diary.movedAt > STUCK * 1000)
      throw new Trouble('stuck', `nothing he does brings him on for ${STUCK} seconds`);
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
