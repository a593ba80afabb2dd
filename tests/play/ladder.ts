import { expect } from 'vitest';
import { dice } from '../../content/world/chance';
import { saves } from '../../scripts/lib/look/saves';
import { createServices } from '../../services';
import { startOf } from '../../services/calendar';
import { Formation } from '../../src/center/actions/formation';
import { Label, type Node } from '../../src/engine';
import { Start } from '../start/launch';

const DAY = 86_400_000;
/** Between two visits. */
const AWAY = [0.4 * DAY, 1.1 * DAY, 2 * DAY];
const WON = 7;
const LOST = 2;

/** Somebody who comes back to the arena for weeks, on a bad line, and closes the page whenever he likes. */
export class Climber {
  /** "season round" of each reward that the kept record still knows. */
  readonly paid: string[] = [];
  readonly ranks: number[] = [];
  readonly seasons = new Set<number>();
  attacked = 0;
  fights = 0;
  private now = startOf(40) + 0.3 * DAY;
  private readonly kept = new Map<string, string>();
  private readonly services = createServices({ now: () => this.game?.now ?? this.now });
  private readonly roll;
  private game!: Start;
  private isShaky = false;

  constructor(seed: number) {
    this.roll = dice(seed);
  }

  async play(days: number): Promise<void> {
    for (const end = this.now + days * DAY; this.now < end;) {
      await this.visit();
      await this.game.settle();
      this.now = this.game.now + AWAY[Math.floor(this.roll() * AWAY.length)];
    }
  }

  private async launch(): Promise<void> {
    const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
      const luck = this.isShaky ? this.roll() : 0.5;
      if (luck < 0.1) throw new Error('not reached');
      const answer = await this.services.handle(url, init);
      if (luck > 0.93) throw new Error('the answer got lost');
      return answer;
    };
    this.isShaky = false;
    const isFirst = !this.kept.size;
    const game = (this.game = await new Start({ now: this.now, kept: this.kept, fetch }).enter());
    const { gd } = game;
    if (isFirst) {
      saves.rich(gd);
      gd.mgr_game.updateDay();
      gd.sendNetData();
    }
    await game.wait(3);
    if (game.find('layer_updateNotice')) game.tap('layer_updateNotice/btn_close');
    // What the camp has made meanwhile.
    if (game.find('layer_leaveTimeReward')) game.tap('layer_leaveTimeReward/btn_close');
    const ladder = gd.netData.pvpModeDt;
    const isKept = (key: string): boolean => {
      const [season, round] = key.split(' ').map(Number);
      return season !== ladder.curSeason || ladder.getRewardSeason.includes(round);
    };
    this.paid.splice(0, Infinity, ...this.paid.filter(isKept));
    const note = gd.setPvPModeGradeReward;
    gd.setPvPModeGradeReward = function (round) {
      paid.push(`${ladder.curSeason} ${round}`);
      note.call(this, round);
    };
    const { paid } = this;
    this.isShaky = true;
  }

  private async visit(): Promise<void> {
    await this.launch();
    const { game } = this;
    const { gd } = game;
    for (let fights = 1 + Math.floor(this.roll() * 3); fights > 0; fights--) {
      if (!(await this.openArena())) continue;
      await this.sendTeam();
      const rivals = this.rivals();
      // The list stands so that the nearest can be seen.
      const rival = rivals[rivals.length - 2] ?? rivals[0];
      if (!rival) continue;
      const before = gd.netData.pvpModeDt.curUseNum;
      game.tap(rival);
      await game.wait(4);
      if (!gd.mgr_game.isDuel() || gd.mgr_game.curUiWindow !== 6) continue;
      // Some never see the end of their duel.
      if (this.roll() < 0.15) return;
      this.fights++;
      gd.open('layer_dayEnd2', this.roll() < 0.75 ? WON : LOST);
      await game.until(() => game.find('layer_dayEnd2'));
      await game.wait(12);
      expect(gd.netData.pvpModeDt.curUseNum - before).toBeLessThanOrEqual(1);
      if (this.roll() < 0.1) return;
      game.tap('layer_dayEnd2/btn_close');
      await game.wait(4);
    }
    this.isShaky = false;
    await this.look();
    await game.wait(this.roll() < 0.3 ? 0 : 4);
  }

  /** Closes whatever he is shown, and goes there. */
  private async openArena(): Promise<boolean> {
    const { game } = this;
    for (let i = 0; i < 5 && game.find('layer_commonGet'); i++) {
      await game.wait(3);
      if (game.find('layer_commonGet')) game.tap('layer_commonGet/n_bg');
      await game.wait(0.5);
    }
    if (game.find('ui_pvp')) game.gd.emit('onCloseChallengeUi');
    await game.wait(0.2);
    game.gd.open('ui_pvp');
    await game.until(() => game.find('ui_pvp'));
    await game.wait(11);
    return !game.find('layer_commonGet');
  }

  private rivals(): Node[] {
    const rows = this.game.node('ui_pvp/n_rows').findDeep('n_content')!.children;
    return rows
      .map((row) => row.findDeep('btn_fight')!)
      .filter((button) => button.live && button.children[0].getComponent(Label)!.text === '挑战');
  }

  private async sendTeam(): Promise<void> {
    const { gd } = this.game;
    if (!this.game.node('ui_pvp/n_upLoad').active) return;
    const team = new Formation(gd, 2);
    for (const uid of gd.gameTool.getHeroUids().slice(0, 6)) if (!team.places.includes(uid)) team.toggle(uid);
    team.upload(() => {});
    await this.game.wait(11);
    gd.emit('onCloseChallengeUi');
    await this.openArena();
  }

  private async look(): Promise<void> {
    const { gd } = this.game;
    gd.getCurRankListPvPDt(false, (_, view) => {
      if (!view?.userRank) return;
      this.seasons.add(view.season);
      this.ranks.push(view.userRank.rank);
    });
    gd.getPvPbattleRecord(false, (_, log) => {
      const beaten = (log ?? []).filter(({ rank, targetRank }) => targetRank > rank);
      this.attacked += beaten.length;
    });
    await this.game.wait(1);
  }
}
