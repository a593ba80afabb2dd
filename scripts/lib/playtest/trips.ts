import type { GD } from '../../../src/center/GD';
import { startRun } from '../../../src/center/sorties/start';
import { SIDE_MODES } from '../../../src/center/sorties/sideModes';
import { canSweep, sweep } from '../../../src/center/sorties/sweep';
import { defines, enums, modeGroups, type GameMode } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { layer_selectSkill } from '../../../src/views/modes/layer_selectSkill';
import type { Play } from '../../../tests/harness';
import type { Diary } from './diary';
import { gather, nextLevel } from './company';
import { isCurrentMainTask, topScreen } from './visibleUi';
import type { Field } from './field';
import { FRAME, type Hand } from './hand';
import type { ModeRun } from './modeRuns';
import { tasteOf, type Taste } from './tastes';

const { gameMode: mode, task, uiWindowType } = enums;

/** End every run of a mode beside the main line. */
const RESULTS = ['layer_gameModeEnd', 'layer_dayEnd2'];
const WAIT = 0.2;
/** Over a new offer nobody is quicker. */
const READING = 0.6;
/** The skill that heals at once is for those who have less health than this. */
const HEALING = 7;
const HURT = 0.6;
/** Seconds after which he has had enough of a run. */
const MAX_RUN = 1500;

interface Kind {
  /** The hardest first: he plays what is open to him. */
  modes: readonly GameMode[];
  day: number;
  /** The main task that asks for it. */
  task: number;
}

/** What one does beside the main line. Ladders need other players. */
const KINDS: readonly Kind[] = [
  {
    modes: [...modeGroups.challenges].reverse(),
    day: defines.challengeUnLockDay,
    task: task.clearChallenge,
  },
  {
    modes: [mode.endLessDef4, mode.endLessDef3, mode.endLessDef2, mode.endLessDef],
    day: defines.endLessModeUnLockDay,
    task: task.endlessDefense,
  },
  { modes: [mode.bossTest], day: defines.bossTestModeUnlockDay, task: task.boos },
  { modes: [mode.hard], day: defines.hardModUnLockDay, task: task.hardMod },
  { modes: [mode.cataclysm], day: defines.cataclysmModeUnlockDay, task: task.cataclysm },
  { modes: [mode.brokenBridge], day: defines.brokenBrigdemModeUnlockDay, task: 0 },
];

/** He has to wait for the clock: tries come back overnight, and serum drop by drop. */
export function comesBack(gd: GD, type: number): boolean {
  if (type === task.studyCard) return !gd.hasSerum();
  const kind = KINDS.find((one) => one.task === type);
  return !!kind?.modes.every((which) => SIDE_MODES[which]!.attempts?.left(gd) === 0);
}

/** The modes beside the main line: he picks a team and sets out by the actions of their screens, then plays with his thumbs. */
export class Trips {
  constructor(
    private readonly game: Play,
    private readonly hand: Hand,
    private readonly field: Field,
    private readonly diary: Diary,
  ) {}

  /**
   * Each kind once a date, what the main task asks for as often as it takes; tries that are left then are swept. Returns
   * false when there is nothing left to set out for.
   */
  async go(): Promise<boolean> {
    const { gd } = this.game;
    for (const kind of KINDS) {
      const which = gd.mgr_game.curDay < kind.day ? undefined : kind.modes.find((one) => this.isOpen(one));
      const isAsked = isCurrentMainTask(this.game, kind.task);
      if (which === undefined && isAsked && kind.task === task.hardMod) this.repeatLevel();
      if (which === undefined) continue;
      if (this.diary.hasBeen(which) && !isAsked) this.sweep(which);
      else if (await this.play(which)) return true;
    }
    return false;
  }

  private isOpen(which: GameMode): boolean {
    const { gd } = this.game;
    const { isShown, locked, attempts, cost } = SIDE_MODES[which]!;
    const level = nextLevel(gd, which);
    if ((attempts && !attempts.left(gd)) || gd.netData.oil < cost.oil || level === null) return false;
    return (isShown?.(gd) ?? true) && !locked?.(gd, level);
  }

  /** Every level is won that is open: the main task counts it, too, when one is run through again. */
  private repeatLevel(): void {
    const { gd } = this.game;
    const level = gd.netData.rewardHardLevelID.at(-1);
    while (level && isCurrentMainTask(this.game, task.hardMod) && sweep(gd, mode.hard, undefined, level).ok)
      this.diary.did(`${SIDE_MODES[mode.hard]!.name} swept`);
  }

  private sweep(which: GameMode): void {
    const { gd } = this.game;
    const { name, attempts } = SIDE_MODES[which]!;
    while (attempts && canSweep(gd, which) && sweep(gd, which).ok) this.diary.did(`${name} swept`);
  }

  /** One run, up to its result. Returns how it was, or nothing when he can't set out. */
  async play(which: GameMode, taste = 'any'): Promise<ModeRun | null> {
    const { game, field, hand } = this;
    const { gd } = game;
    const { curDay: day } = gd.mgr_game;
    const company = gather(gd, which);
    if (!startRun(gd, which, nextLevel(gd, which) ?? 0).ok) return null;
    await game.until(() => gd.mgr_game.curUiWindow === uiWindowType.outMap, 'the way out');
    field.reset();
    game.frame = FRAME;
    const begun = game.now;
    let enough = begun + MAX_RUN * 1000;
    let seconds = 0;
    let least = 1;
    const skills: number[] = [];
    const { food } = gd.netData;
    for (let screen = topScreen(game); !RESULTS.includes(screen?.name ?? ''); screen = topScreen(game)) {
      const from = game.now;
      if (field.isOn) {
        await field.act();
        seconds += (game.now - from) / 1000;
        least = Math.min(least, field.health);
      } else if (screen?.name === 'layer_selectSkill') skills.push(...(await this.choose(screen, tasteOf(taste))));
      else await hand.pass(WAIT);
      if (game.errors.length) break;
      if (game.now < enough) continue;
      // A night without end: he stops it, and is paid for what he has held.
      if (enough > begun + 2 * MAX_RUN * 1000) throw new Error(`${SIDE_MODES[which]!.name} has no end`);
      await field.giveUp();
      enough += MAX_RUN * 500;
    }
    const score = SIDE_MODES[which]!.score?.(gd);
    await hand.pass(1);
    this.diary.progress();
    const { name } = SIDE_MODES[which]!;
    this.diary.did(name);
    this.diary.been(which);
    const texts = game.texts(topScreen(game)!);
    return {
      ...{ mode: which, name, day, taste, company, seconds, least, skills },
      score: score ?? Number(!texts.includes('挑战失败')),
      food: food - gd.netData.food,
      paid: texts.filter((text) => /^x\d/.test(text)),
    };
  }

  /** Takes the offer that he likes best; with nothing that he likes he keeps his food. */
  private async choose(screen: Node, { likes }: Taste): Promise<number[]> {
    const { gd } = this.game;
    await this.hand.pass(READING);
    const ids = screen.getComponent(layer_selectSkill)!['skillList'].map(({ id }) => id);
    const isUseful = (id: number): boolean => ids.includes(id) && (id !== HEALING || this.field.health < HURT);
    const liked = likes === 'any' ? ids[Math.floor(this.diary.random() * ids.length)] : likes.find(isUseful);
    const { food } = gd.netData;
    if (liked !== undefined) await this.hand.tap(`btn_skill${ids.indexOf(liked)}`);
    if (gd.netData.food < food) return [liked!];
    await this.hand.tap('layer_selectSkill/btn_close');
    return [];
  }
}
