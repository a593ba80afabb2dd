import { createServices } from '../../../services';
import { seasonAt } from '../../../services/calendar';
import { dayAt } from '../../../services/ladder/group';
import {
  buyForPoints,
  challengeRival,
  fetchLadderAndReward,
  pointShopGoods,
  sweepRival,
} from '../../../src/center/actions/duels';
import { DUELS_FORMATION_ID, Formation } from '../../../src/center/actions/formation';
import type { LadderEntry, LadderState } from '../../../src/center/hub/ladders';
import { DUEL_MODES } from '../../../src/center/ladders/duelModes';
import { defines, enums } from '../../../src/configs';
import type { TestGame } from '../../../headless/harness';
import type { Diary } from './diary';
import { FRAME_TIME, type Hand } from './hand';

const { commonType, uiWindowType } = enums;
const DUEL_MODE = DUEL_MODES.duels;
/** Safety limit for how often the same item is bought. The shop never sells this many. */
const MAX_PURCHASES = 50;

/** A team that was uploaded to the ladder, with the date of the upload. */
export interface DatedLineup {
  /** Days since 1970. */
  date: number;
  data: string;
}

/**
 * The services behind the duel ladder. They run in memory, are always online, and keep their data when the game
 * restarts.
 */
export class LocalLadder {
  private readonly services;
  /** The player's account. Null before the first login. */
  private user: { uid: string; username: string; token: string; channel_id: string } | null = null;

  constructor(
    private readonly now: () => number,
    private readonly onLineup: (lineup: DatedLineup) => void,
  ) {
    this.services = createServices({ now });
  }

  private async request<Data>(route: string, body: object): Promise<Data> {
    const headers = { 'Content-Type': 'application/json' };
    const reply = await this.services.handle(route, { method: 'POST', headers, body: JSON.stringify(body) });
    return ((await reply.json()) as { data: Data }).data;
  }

  /**
   * Replaces `fetch` for the game. Only responds to requests for the ladder and the server's time. All others fail, so
   * the save stays local.
   */
  readonly fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (!/Competition|Challenge|LineUp|UpgradeLevel|ServerTime/.test(url)) throw new Error('offline');
    if (url.endsWith('/reportLineUpData'))
      this.onLineup({ date: dayAt(this.now()), data: JSON.parse(String(init!.body)).data });
    return this.services.handle(url, init);
  };

  /** Logs the player in after the game has started, and sets the current season. */
  async login({ gd }: TestGame): Promise<void> {
    this.user ??= await this.request('/host/login', { device_key: 'somebody who plays' });
    const { uid, username, token, channel_id: channelId } = this.user!;
    const { user_id: userId } = await this.request<{ user_id: number }>('/api/checkUserInfo', { uid, token });
    Object.assign(gd.ad.channel, { userId, userInfo: { uid, username, token, channelId } });
    const { number: rankNumber, start: rankNumberTime } = seasonAt(this.now());
    Object.assign(gd.ad.disanfang.headInfo, { isOpenPeopleGame: true, pvpMode: 2, rankNumber, rankNumberTime });
    gd.updatePvPModeDt();
  }
}

/**
 * Plays duels: challenges higher-ranked players until the first defeat, sweeps lower-ranked players with the remaining
 * attempts, and spends the points.
 */
export class DuelRoutine {
  constructor(
    private readonly game: TestGame,
    private readonly hand: Hand,
    private readonly diary: Diary,
    private readonly closeScreens: () => Promise<void>,
  ) {}

  /** Uses up today's attempts. */
  async playToday(): Promise<void> {
    const { gd } = this.game;
    const tries = DUEL_MODE.dailyAttempts - DUEL_MODE.record(gd).curUseNum;
    if (gd.mgr_game.curDay < defines.pvpModeUnlockDay || !DUEL_MODE.isOpen(gd) || tries <= 0) return;
    await this.sendTeam();
    let isWinning = true;
    for (let left = tries; left > 0; left--) {
      const ladder = await this.loadLadder();
      if (!ladder?.userRank) break;
      const own = ladder.userRank.rank || ladder.rankList.length + 1;
      const above = ladder.rankList.find(({ rank }) => rank >= own - DUEL_MODE.maxChallengeDistance && rank < own);
      const below = ladder.rankList.find(({ rank }) => rank > own);
      if (above && isWinning) isWinning = await this.fight(above, own);
      else if (below) await this.sweep(below);
      else break;
    }
    // Only the ladder's next response includes the points of the last fight.
    await this.loadLadder();
    this.spendPoints();
    await this.closeScreens();
  }

  private async sendTeam(): Promise<void> {
    const team = new Formation(this.game.gd, DUELS_FORMATION_ID);
    for (const uid of [...team.members]) if (uid >= 0) team.remove(uid);
    team.fill();
    team.upload(() => {});
    await this.hand.wait(1);
  }

  private async loadLadder(): Promise<LadderState | undefined> {
    let seen: LadderState | undefined;
    fetchLadderAndReward(this.game.gd, DUEL_MODE, (_, ladder) => (seen = ladder));
    await this.hand.wait(1);
    await this.closeScreens();
    return seen;
  }

  private async fight(rival: LadderEntry, own: number): Promise<boolean> {
    const { game, hand } = this;
    const { gd } = game;
    challengeRival(
      gd,
      DUEL_MODE,
      rival,
      () => true,
      () => {},
    );
    await hand.wait(1);
    if (gd.mgr_game.curUiWindow !== uiWindowType.outMap) return false;
    game.frameTime = FRAME_TIME;
    await game.until(() => game.find('layer_dayEnd2'), 'the end of a duel');
    await hand.wait(1);
    this.diary.resetStuckTimer();
    this.diary.logOtherAction('duel');
    await this.closeScreens();
    const rank = (await this.loadLadder())?.userRank?.rank;
    return !!rank && rank < own;
  }

  private async sweep(rival: LadderEntry): Promise<void> {
    sweepRival(this.game.gd, DUEL_MODE, rival, () => {});
    this.diary.logOtherAction('duel swept');
    await this.hand.wait(1);
    await this.closeScreens();
  }

  /** Buys the most expensive goods that the player can afford, except titles. */
  private spendPoints(): void {
    const { gd } = this.game;
    const goods = pointShopGoods(gd).filter(({ reward }) => reward.cType !== commonType.roleTitle);
    for (const { id } of goods.sort((a, b) => b.price - a.price))
      for (let i = 0; i < MAX_PURCHASES && buyForPoints(gd, id).ok; i++) this.diary.logOtherAction('point shop');
  }
}
