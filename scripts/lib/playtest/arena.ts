import { createServices } from '../../../services';
import { seasonAt } from '../../../services/calendar';
import { buyForPoints, challenge, fetchLadder, pointOffers, sweepRival } from '../../../src/center/actions/duels';
import { Formation } from '../../../src/center/actions/formation';
import type { LadderEntry, LadderState } from '../../../src/center/hub/ladders';
import { ARENAS } from '../../../src/center/ladders/arenas';
import { defines, enums } from '../../../src/configs';
import type { Play } from '../../../tests/harness';
import type { Diary } from './diary';
import { FRAME, type Hand } from './hand';

const { commonType, uiWindowType } = enums;
const ARENA = ARENAS.duels;
/** Of the line-up that others fight. */
const TEAM = 2;
const PLACES = 6;
/** More than all that the shop sells. */
const MAX_PURCHASES = 50;

/** The ladder of duels and whom everybody meets there, on a line that never fails. It lasts from one start of the game to the next. */
export class Ladder {
  private readonly services;
  /** What the login gave. */
  private user: { uid: string; username: string; token: string; channel_id: string } | null = null;

  constructor(private readonly now: () => number) {
    this.services = createServices({ now });
  }

  private async request<Data>(route: string, body: object): Promise<Data> {
    const headers = { 'Content-Type': 'application/json' };
    const reply = await this.services.handle(route, { method: 'POST', headers, body: JSON.stringify(body) });
    return ((await reply.json()) as { data: Data }).data;
  }

  /** Only the ladder answers: a page without an account keeps its save to itself. */
  readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (!/Competition|Challenge|LineUp|UpgradeLevel|ServerTime/.test(url)) throw new Error('offline');
    return this.services.handle(url, init);
  };

  /** A start of the game knows who plays, and which season is on. */
  async welcome({ gd }: Play): Promise<void> {
    this.user ??= await this.request('/host/login', { device_key: 'somebody who plays' });
    const { uid, username, token, channel_id: channelId } = this.user!;
    const { user_id: userId } = await this.request<{ user_id: number }>('/api/checkUserInfo', { uid, token });
    Object.assign(gd.ad.channel, { userId, userInfo: { uid, username, token, channelId } });
    const { number: rankNumber, start: rankNumberTime } = seasonAt(this.now());
    Object.assign(gd.ad.disanfang.headInfo, { isOpenPeopleGame: true, pvpMode: 2, rankNumber, rankNumberTime });
    gd.updatePvPModeDt();
  }
}

/** He climbs as long as he wins, sweeps with the tries that are left, and spends his points. */
export class Duels {
  constructor(
    private readonly game: Play,
    private readonly hand: Hand,
    private readonly diary: Diary,
    private readonly clear: () => Promise<void>,
  ) {}

  /** Until this date's tries are used up. */
  async visit(): Promise<void> {
    const { gd } = this.game;
    const tries = ARENA.dailyAttempts - ARENA.record(gd).curUseNum;
    if (gd.mgr_game.curDay < defines.pvpModeUnlockDay || !ARENA.isOpen(gd) || tries <= 0) return;
    await this.sendTeam();
    let isWinning = true;
    for (let left = tries; left > 0; left--) {
      const view = await this.look();
      if (!view?.userRank) break;
      const own = view.userRank.rank || view.rankList.length + 1;
      const above = view.rankList.find(({ rank }) => rank >= own - ARENA.challengeReach && rank < own);
      const below = view.rankList.find(({ rank }) => rank > own);
      if (above && isWinning) isWinning = await this.fight(above, own);
      else if (below) await this.sweep(below);
      else break;
    }
    // What a fight brings is seen at the next look.
    await this.look();
    this.spend();
    await this.clear();
  }

  private async sendTeam(): Promise<void> {
    const team = new Formation(this.game.gd, TEAM);
    const best = this.game.gd.gameTool.getHeroUids().sort((a, b) => team.sortKeyOf(b) - team.sortKeyOf(a));
    for (const uid of [...team.members]) if (uid >= 0) team.remove(uid);
    for (const uid of [0, ...best.filter(Boolean)].slice(0, PLACES)) team.toggle(uid);
    team.upload(() => {});
    await this.hand.pass(1);
  }

  private async look(): Promise<LadderState | undefined> {
    let seen: LadderState | undefined;
    fetchLadder(this.game.gd, ARENA, (_, view) => (seen = view));
    await this.hand.pass(1);
    await this.clear();
    return seen;
  }

  private async fight(rival: LadderEntry, own: number): Promise<boolean> {
    const { game, hand } = this;
    const { gd } = game;
    challenge(
      gd,
      ARENA,
      rival,
      () => true,
      () => {},
    );
    await hand.pass(1);
    if (gd.mgr_game.curUiWindow !== uiWindowType.outMap) return false;
    game.frame = FRAME;
    await game.until(() => game.find('layer_dayEnd2'), 'the end of a duel');
    await hand.pass(1);
    this.diary.progress();
    this.diary.did('duel');
    await this.clear();
    const rank = (await this.look())?.userRank?.rank;
    return !!rank && rank < own;
  }

  private async sweep(rival: LadderEntry): Promise<void> {
    sweepRival(this.game.gd, ARENA, rival, () => {});
    this.diary.did('duel swept');
    await this.hand.pass(1);
    await this.clear();
  }

  /** The dearest that he can pay, but for titles. */
  private spend(): void {
    const { gd } = this.game;
    const things = pointOffers(gd).filter(({ reward }) => reward.cType !== commonType.roleTitle);
    for (const { id } of things.sort((a, b) => b.price - a.price))
      for (let i = 0; i < MAX_PURCHASES && buyForPoints(gd, id).ok; i++) this.diary.did('point shop');
  }
}
