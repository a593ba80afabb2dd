import { expect } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { createServices } from '../../services';
import { seasonStart } from '../../services/calendar';
import { Formation } from '../../src/center/actions/formation';
import type { GD } from '../../src/center/GD';
import { DUEL_MODES } from '../../src/center/ladders/duelModes';
import { SIDE_MODES } from '../../src/center/sorties/sideModes';
import { enums } from '../../src/configs';
import { settings } from '../../src/configs/settings';
import { Label, type Node } from '../../src/engine';
import { LaunchedGame } from '../start/launch';

const DAY = 86_400_000;
/** Possible times between two visits, in milliseconds. */
const PAUSES = [0.4 * DAY, 1.1 * DAY, 2 * DAY];
const DUEL_TIME = 35_000;
const LOST_RESULT = 2;

/**
 * `team` is the number of the team for this ladder. `pays` is the name of the method that marks a reward as paid, and
 * `isKept` checks whether the save contains this mark. The arena's ladder pays a reward for each round, and the
 * newcomers' ladder only one per season.
 */
const LADDERS = {
  duels: {
    screen: 'ui_pvp',
    team: 2,
    pays: 'setPvPModeGradeReward',
    isKept({ netData: { pvpModeDt } }: GD, season: number, round: number): boolean {
      return season !== pvpModeDt.curSeason || pvpModeDt.getRewardSeason.includes(round);
    },
  },
  newcomers: {
    screen: 'ui_newPlayerPvp',
    team: 3,
    pays: 'setNewPvPModeGradeReward',
    isKept: ({ netData }: GD) => netData.newPvpModeDt.isGetReward,
  },
} as const;
export type LadderName = keyof typeof LADDERS;

/**
 * Simulates a player who visits the arena for weeks. He has a bad connection, and sometimes closes the page during a
 * duel or before a reward is saved.
 */
export class Climber {
  /** The rewards that are marked as paid in the save, in the format "season round". */
  readonly paid: string[] = [];
  readonly owed = new Set<string>();
  readonly ranks: number[] = [];
  readonly seasons = new Set<number>();
  timesAttacked = 0;
  fights = 0;
  private now = seasonStart(40) + 0.3 * DAY;
  private readonly storage = new Map<string, string>();
  private readonly services = createServices({ now: () => this.game?.now ?? this.now });
  private readonly random;
  private game!: LaunchedGame;
  private isShaky = false;

  constructor(
    seed: number,
    private readonly which: LadderName = 'duels',
  ) {
    this.random = randomGenerator(seed);
    settings.newcomersLadder = which === 'newcomers';
  }
  private get duelMode(): (typeof DUEL_MODES)[LadderName] {
    return DUEL_MODES[this.which];
  }

  async play(days: number): Promise<void> {
    for (const end = this.now + days * DAY; this.now < end;) {
      await this.visit();
      await this.game.waitForAnswers();
      this.now = this.game.now + PAUSES[Math.floor(this.random() * PAUSES.length)];
    }
  }

  private async launch(): Promise<void> {
    const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
      const luck = this.isShaky ? this.random() : 0.5;
      if (luck < 0.1) throw new Error('not reached');
      const answer = await this.services.handle(url, init);
      if (luck > 0.93) throw new Error('the answer got lost');
      return answer;
    };
    this.isShaky = false;
    const isFirst = !this.storage.size;
    // Assigned before the game starts, because the services use its clock from the first request on.
    const game = (this.game = new LaunchedGame({ now: this.now, storage: this.storage, fetch }));
    await game.enter();
    const { gd } = game;
    if (isFirst) {
      prepareSave.rich(gd);
      gd.mgr_game.updateDay();
      gd.sendNetData();
    }
    await game.wait(3);
    if (game.find('layer_updateNotice')) game.tap('layer_updateNotice/btn_close');
    // Close the summary of what the camp has produced in the player's absence.
    if (game.find('layer_leaveTimeReward')) game.tap('layer_leaveTimeReward/btn_close');
    const { paid, duelMode } = this;
    const { pays, isKept } = LADDERS[this.which];
    const known = paid.filter((key) => {
      const [season, round] = key.split(' ').map(Number);
      return isKept(gd, season, round);
    });
    paid.splice(0, Infinity, ...known);
    const original = gd[pays] as (round: number) => void;
    gd[pays] = function (this: GD, ...[round = 0]: [round?: number]) {
      paid.push(`${duelMode.record(gd).curSeason} ${round}`);
      original.call(this, round);
    };
    this.isShaky = true;
  }

  private async visit(): Promise<void> {
    await this.launch();
    const { game } = this;
    const { gd } = game;
    for (let fights = 1 + Math.floor(this.random() * 3); fights > 0; fights--) {
      if (!(await this.openArena())) continue;
      await this.sendTeam();
      const rivals = this.rivals();
      // The rivals are sorted by rank, so the last ones are closest to the player's own rank.
      const rival = rivals[rivals.length - 2] ?? rivals[0];
      if (!rival) continue;
      const before = this.duelMode.record(gd).curUseNum;
      game.tap(rival);
      await game.wait(4);
      if (!gd.mgr_game.isDuel() || gd.mgr_game.curUiWindow !== enums.uiWindowType.outMap) continue;
      // Sometimes, the page is closed during the duel.
      if (this.random() < 0.15) return;
      this.fights++;
      game.now += DUEL_TIME;
      gd.open(
        'layer_dayEnd2',
        this.random() < 0.75 ? SIDE_MODES[this.duelMode.gameMode]!.winScreenVariant! : LOST_RESULT,
      );
      await game.until(() => game.find('layer_dayEnd2'));
      await game.wait(12);
      expect(this.duelMode.record(gd).curUseNum - before).toBeLessThanOrEqual(1);
      if (this.random() < 0.1) return;
      game.tap('layer_dayEnd2/btn_close');
      await game.wait(4);
    }
    this.isShaky = false;
    await this.openArena();
    const owed = await this.readLadder();
    // If the page is closed immediately, the reward may not have been saved yet.
    if (this.random() < 0.3) return;
    await game.wait(4);
    if (owed) this.owed.add(owed);
  }

  /** Closes reward screens and opens the arena. Returns false if a reward screen is still open. */
  private async openArena(): Promise<boolean> {
    const { game } = this;
    for (let i = 0; i < 5 && game.find('layer_commonGet'); i++) {
      await game.wait(3);
      if (game.find('layer_commonGet')) game.tap('layer_commonGet/n_bg');
      await game.wait(0.5);
    }
    const { screen } = LADDERS[this.which];
    if (game.find(screen)) game.gd.emit('onCloseChallengeUi');
    await game.wait(0.2);
    game.gd.open(screen);
    await game.until(() => game.find(screen));
    await game.wait(11);
    for (let i = 0; i < 3 && game.node(`${screen}/n_retry`).active; i++) {
      game.tap(`${screen}/btn_retry`);
      await game.wait(11);
    }
    return !game.find('layer_commonGet');
  }

  private rivals(): Node[] {
    const rows = this.game.node(`${LADDERS[this.which].screen}/n_rows`).findDeep('n_content')!.children;
    return rows
      .map((row) => row.findDeep('btn_fight')!)
      .filter((button) => button.live && button.children[0].getComponent(Label)!.text === '挑战');
  }

  private async sendTeam(): Promise<void> {
    const { gd } = this.game;
    const { screen, team: teamNumber } = LADDERS[this.which];
    if (!this.game.node(`${screen}/n_upLoad`).active) return;
    const team = new Formation(gd, teamNumber);
    for (const uid of gd.gameTool.getHeroUids().slice(0, 6)) if (!team.members.includes(uid)) team.toggle(uid);
    team.upload(() => {});
    await this.game.wait(11);
    gd.emit('onCloseChallengeUi');
    await this.openArena();
  }

  /**
   * Returns the last finished round in the format "season round", or null if the player gets no reward for it. The
   * reward may already have been paid.
   */
  private async readLadder(): Promise<string | null> {
    const { gd } = this.game;
    let owed: string | null = null;
    this.duelMode.fetchLadder(gd, false, (_, ladder) => {
      if (!ladder?.userRank) return;
      this.seasons.add(ladder.season);
      this.ranks.push(ladder.userRank.rank);
      if (this.duelMode.dueReward(gd, ladder)?.rewards.length) owed = `${ladder.season} ${(ladder.period ?? 1) - 1}`;
    });
    this.duelMode.log(gd, (_, log) => {
      const attacksOnHim = (log ?? []).filter(({ rank, targetRank }) => targetRank > rank);
      this.timesAttacked += attacksOnHim.length;
    });
    await this.game.wait(1);
    return owed;
  }
}
