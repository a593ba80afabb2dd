import { BRIDGE_FORMATION_ID, Formation } from '../../../src/center/actions/formation';
import type { GD } from '../../../src/center/GD';
import { goodsAt } from '../../../src/center/actions/goods';
import { startRun } from '../../../src/center/sorties/start';
import { SIDE_MODES } from '../../../src/center/sorties/sideModes';
import { canSweep, sweep } from '../../../src/center/sorties/sweep';
import { defines, enums, modeGroups, type GameMode } from '../../../src/configs';
import type { Node } from '../../../src/engine';
import { layer_selectSkill } from '../../../src/views/modes/layer_selectSkill';
import type { TestGame } from '../../../headless/harness';
import type { Diary } from './diary';
import { fillTeam, nextLevel } from './modeTeams';
import { isCurrentMainTask, topScreen } from './visibleUi';
import type { SortieRoutine } from './sortieRoutine';
import { FRAME_TIME, type Hand } from './hand';
import type { ModeRun } from './modeRuns';
import { tacticOf, type Tactic } from './tactics';

const { gameMode: mode, task, topValueType, uiWindowType } = enums;

const RESULT_SCREENS = ['layer_gameModeEnd', 'layer_dayEnd2'];
const WAIT_TIME = 0.2;
/** Seconds that the player needs to read an offer of skills. */
const READING_TIME = 0.6;
/** The skill that heals immediately. The player only buys it if his health is below `HURT_BELOW`. */
const HEALING_SKILL = 7;
const HURT_BELOW = 0.6;
/** After this many seconds, the player gives up a run. */
const MAX_RUN_TIME = 1500;

interface ModeKind {
  /** The modes of this kind, the hardest first. The player plays the first unlocked one. */
  modes: readonly GameMode[];
  day: number;
  /** The type of main task that requires this kind of mode, or 0. */
  task: number;
}

/** The side modes that the player plays. Excludes the spring trial, and the ladders, which need other players. */
const MODE_KINDS: readonly ModeKind[] = [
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

function hasGoodsForGold(gd: GD): boolean {
  const goods = gd.netData.refreshShopDt.map((_, slot) => goodsAt(gd, slot));
  return goods.some((one) => one && !one.isBought && one.coin === topValueType.gold);
}

/** Whether a main task of this type has to wait for new attempts, serum or shop goods. */
export function isMainTaskOnHold(gd: GD, type: number): boolean {
  if (type === task.buyShop) return !hasGoodsForGold(gd);
  if (type === task.studyCard) return !gd.hasSerum();
  const kind = MODE_KINDS.find((one) => one.task === type);
  return !!kind?.modes.every((which) => SIDE_MODES[which]!.attempts?.left(gd) === 0);
}

/**
 * Plays the side modes. Calls the screens' actions directly to choose the team and start the run, but fights with the
 * player's two thumbs.
 */
export class SideModeRoutine {
  constructor(
    private readonly game: TestGame,
    private readonly hand: Hand,
    private readonly sortieRoutine: SortieRoutine,
    private readonly diary: Diary,
  ) {}

  /**
   * Plays the next side mode. Each kind is played once per calendar day, and again while the main task requires it. Any
   * remaining attempts are used for sweeps. Returns false if there is nothing left to play.
   */
  async playNext(): Promise<boolean> {
    const { gd } = this.game;
    for (const kind of MODE_KINDS) {
      const which = gd.mgr_game.curDay < kind.day ? undefined : kind.modes.find((one) => this.isOpen(one));
      const isAsked = isCurrentMainTask(this.game, kind.task);
      if (which === undefined && isAsked && kind.task === task.hardMod) this.repeatLevel();
      if (which === undefined) continue;
      if (this.diary.hasPlayed(which) && !isAsked) this.sweep(which);
      else if (await this.play(which)) return true;
    }
    return false;
  }

  private isOpen(which: GameMode): boolean {
    const { gd } = this.game;
    const { isShown, whyLocked, attempts, cost } = SIDE_MODES[which]!;
    // Fill the team, as the game does when the mode's screen opens.
    if (which === mode.brokenBridge) new Formation(gd, BRIDGE_FORMATION_ID).fillIfEmpty();
    const level = nextLevel(gd, which);
    if ((attempts && !attempts.left(gd)) || gd.netData.oil < cost.oil || level === null) return false;
    return (isShown?.(gd) ?? true) && !whyLocked?.(gd, level);
  }

  /**
   * Called when the main task requires a hard level, but the player has already won all unlocked ones. Sweeps the last
   * one again, which also counts.
   */
  private repeatLevel(): void {
    const { gd } = this.game;
    const level = gd.netData.rewardHardLevelID.at(-1);
    while (level && isCurrentMainTask(this.game, task.hardMod) && sweep(gd, mode.hard, undefined, level).ok)
      this.diary.logOtherAction(`${SIDE_MODES[mode.hard]!.name} swept`);
  }

  private sweep(which: GameMode): void {
    const { gd } = this.game;
    const { name, attempts } = SIDE_MODES[which]!;
    while (attempts && canSweep(gd, which) && sweep(gd, which).ok) this.diary.logOtherAction(`${name} swept`);
  }

  /** Plays one run to its end. Returns null if the run can't be started. */
  async play(which: GameMode, tactic = 'any'): Promise<ModeRun | null> {
    const { game, sortieRoutine, hand } = this;
    const { gd } = game;
    const { curDay: day } = gd.mgr_game;
    const teamSize = fillTeam(gd, which);
    const level = nextLevel(gd, which);
    if (level === null || !startRun(gd, which, level).ok) return null;
    await game.until(() => gd.mgr_game.curUiWindow === uiWindowType.outMap, 'the start of the run');
    sortieRoutine.reset();
    game.frameTime = FRAME_TIME;
    const startedAt = game.now;
    let giveUpAt = startedAt + MAX_RUN_TIME * 1000;
    let seconds = 0;
    let lowestHealth = 1;
    const skills: number[] = [];
    const { food } = gd.netData;
    for (let screen = topScreen(game); !RESULT_SCREENS.includes(screen?.name ?? ''); screen = topScreen(game)) {
      const from = game.now;
      if (sortieRoutine.canAct) {
        await sortieRoutine.act();
        seconds += (game.now - from) / 1000;
        lowestHealth = Math.min(lowestHealth, sortieRoutine.health);
      } else if (screen?.name === 'layer_selectSkill')
        skills.push(...(await this.chooseSkill(screen, tacticOf(tactic))));
      else await hand.wait(WAIT_TIME);
      if (game.errors.length) break;
      if (game.now < giveUpAt) continue;
      // In an endless mode, the player gives up after a while. He still gets the rewards for the waves so far.
      if (giveUpAt > startedAt + 2 * MAX_RUN_TIME * 1000) throw new Error(`${SIDE_MODES[which]!.name} doesn't end`);
      await sortieRoutine.giveUp();
      giveUpAt += MAX_RUN_TIME * 500;
    }
    const score = SIDE_MODES[which]!.score?.(gd);
    await hand.wait(1);
    this.diary.resetStuckTimer();
    const { name } = SIDE_MODES[which]!;
    this.diary.logOtherAction(name);
    this.diary.notePlayed(which);
    const texts = game.texts(topScreen(game)!);
    return {
      ...{ mode: which, name, day, level, tactic, teamSize, seconds, lowestHealth, skills },
      score: score ?? Number(!texts.includes('挑战失败')),
      food: food - gd.netData.food,
      rewards: texts.filter((text) => /^x\d/.test(text)),
    };
  }

  /**
   * Buys the preferred skill if it is on offer. Otherwise, keeps the food. Returns the id of the purchased skill, if
   * any.
   */
  private async chooseSkill(screen: Node, { skills }: Tactic): Promise<number[]> {
    const { gd } = this.game;
    await this.hand.wait(READING_TIME);
    const ids = screen.getComponent(layer_selectSkill)!['skillList'].map(({ id }) => id);
    const isUseful = (id: number): boolean =>
      ids.includes(id) && (id !== HEALING_SKILL || this.sortieRoutine.health < HURT_BELOW);
    const liked = skills === 'any' ? ids[Math.floor(this.diary.playerRandom() * ids.length)] : skills.find(isUseful);
    const { food } = gd.netData;
    if (liked !== undefined) await this.hand.tap(`btn_skill${ids.indexOf(liked)}`);
    if (gd.netData.food < food) return [liked!];
    await this.hand.tap('layer_selectSkill/btn_close');
    return [];
  }
}
