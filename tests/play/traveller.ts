/*
 * Plays random stories with the game and its services in one process, and compares the save with
 * what the player should have. After each random action, the books, the gold, the day and the
 * arena points are checked, as far as a running fight allows. Requests and answers can get lost or
 * delayed, and each launch replaces the game object, while the phones' storage and the database
 * live on. A story begins with a prepared save and ends on a restored connection, where the
 * balances must match the paid orders, the codes and the duels.
 */
import { randomGenerator } from '../../content/world/random';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { createServices, type Services } from '../../services';
import { seasonStart } from '../../services/calendar';
import type { OperatorContent } from '../../services/content';
import { Db } from '../../services/database';
import { openBlindBoxes } from '../../src/center/actions/draws';
import { challengeRival, fetchLadderAndReward, sweepRival } from '../../src/center/actions/duels';
import { Formation } from '../../src/center/actions/formation';
import { startDaySortie } from '../../src/center/actions/sorties';
import { EVENT_IDS, EVENT_BY_ITEM, EVENTS, type EventId, type SignEventId } from '../../src/center/events/table';
import type { GD } from '../../src/center/GD';
import { CAMP_LOST } from '../../src/center/gameMgr/day';
import { GOLD_PACKS } from '../../src/center/gameTool/formulas';
import { parseReward } from '../../src/center/gameTool/rewards';
import { DUEL_MODES } from '../../src/center/ladders/duelModes';
import type { NetData } from '../../src/center/record';
import { loadSave } from '../../src/center/record/store';
import { LOST, WON } from '../../src/center/sorties/day';
import { startRun } from '../../src/center/sorties/start';
import { SIDE_MODES } from '../../src/center/sorties/sideModes';
import { applySettings, enums, STACKABLE_ITEMS, type GameMode, type TopValueType } from '../../src/configs';
import { component, env, scenes, type Prefab } from '../../src/engine';
import { callResult } from '../../src/libs/network/http';
import type { CommonGetDt } from '../../src/libs/payloads';
import { BaseView } from '../../src/views/host/baseView';
import { layer_storage } from '../../src/views/host/layer_storage';
import { layer_uis } from '../../src/views/host/layer_uis';
import { layer_game } from '../../src/views/world/layer_game';
import { LaunchedGame } from '../start/launch';
import { Books } from './books';

const { commonType: kind, gameMode, mapType, topValueType: item, uiWindowType } = enums;
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Replaces the game world with empty maps that need no loading. */
class EmptyWorld extends BaseView {
  override onLoad(): void {
    this.on('onInitShowMap', ({ targeMapId }) => this.scheduleOnce(() => this.arrive(targeMapId), 0.2));
  }
  /**
   * Map 0 is the camp. Arriving there starts a night wave only if it is night and the table has an
   * entry for the current day; otherwise the normal camp opens. `fight` reads `isNightWave`
   * afterwards to decide whether there is a night to play.
   */
  private arrive(map: number): void {
    const { mgr_game, mgr_table } = this.gd;
    mgr_game.setPlayerInMapType(map ? `map_${map}` : 'camp_1');
    mgr_game.curLoadMapId = map;
    if (!map && mgr_game.isNight && mgr_table.getT_campMonConfig()[mgr_game.curDay]) {
      mgr_game.isNightWave = true;
      this.gd.setIsSaveCache(false);
      mgr_game.setCurUiWindow(uiWindowType.campMonWave);
    } else if (!map) mgr_game.setCurUiWindow(uiWindowType.camp);
    this.emit('onClearCrossStage');
  }
}
/**
 * `launch` registers this scene under the name of the game scene. The interface layers come from
 * the game itself, and only the node `world` runs `EmptyWorld`.
 */
const world: Prefab = {
  name: 'game',
  spec: {
    name: 'Canvas',
    children: [
      { ...layer_uis.prefab, components: [...(layer_uis.prefab.components ?? []), component(layer_uis)] },
      { ...layer_game.prefab, components: [component(layer_game)] },
      { name: 'world', components: [component(EmptyWorld)] },
      { name: 'layer_storage', components: [component(layer_storage)] },
    ],
  },
};

/** Gift codes, the only source of their item in this test. */
const CODES = Array.from({ length: 12 }, (_, i) => `GIFT${i}`);
/**
 * Number of items for each code. A code counts once, however often it is sent: two different
 * codes, one of them sent three times, must give 20 items.
 */
const GIFT_COUNT = 10;
const operator = {
  notice: { id: 1, lines: [] },
  sensitive: [],
  codes: Object.fromEntries(
    CODES.map((code) => [code, { note: '', rewards: [`${kind.item}_${item.refineLockItem}_${GIFT_COUNT}`] }]),
  ),
} as unknown as OperatorContent;

/** Products that contain vouchers, the only source of vouchers in this test. */
const VOUCHERS = ['183', '184', '185'] as const;
/** Arena points for winning or sweeping a duel. */
const POINTS_PER_DUEL = 10;

const SIDE_MODE_IDS: readonly GameMode[] = [
  gameMode.challenge,
  gameMode.endLessDef,
  gameMode.cataclysm,
  gameMode.hard,
  gameMode.bossTest,
];
/** Events that are off by default. If they are on, a new run begins immediately after the previous one. */
const DISABLED_EVENTS: readonly EventId[] = ['celebration', 'openBox', 'killDrop'];

/**
 * Maps an item's id to its worth in gems. `expectedRewards` multiplies by it, so 5 items worth 20
 * each become 100 gems.
 */
const GEM_VALUE = new Map<number, number>(Object.values(STACKABLE_ITEMS).map(([id, , , worth]) => [id, worth]));

/**
 * A player who is rarely in the camp. He goes on sorties, closes the page at any moment, continues on another phone,
 * and has a bad connection. Whenever he returns, he must have exactly what he has won, bought or been promised.
 */
export class Traveller {
  /**
   * One action can add several steps or none, so a story may pass the number given to `play`.
   */
  steps = 0;
  /** The number of interruptions of each kind. */
  readonly interruptions: Record<string, number> = {};
  /**
   * Choices, losses and delays all draw from this generator. An additional draw anywhere changes
   * the rest of the story for a given seed.
   */
  private readonly random;
  private readonly log: string[] = [];
  /**
   * Created here and handed to the services, so that `paidOrders` can read the same orders
   * directly.
   */
  private readonly database = new Db();
  private readonly services: Services;
  /**
   * The storage of each phone, which outlives the games. `begin` copies the account to the second
   * one, so both belong to the same player.
   */
  private readonly phones = [new Map<string, string>(), new Map<string, string>()];
  private phone = 0;
  private launches = 0;
  private game!: LaunchedGame;
  private books!: Books;
  /**
   * `loss` is the fraction of requests and answers that get lost. `delay` is the maximum delay of an answer in
   * milliseconds.
   */
  private loss = 0;
  private delay = 0;
  /** The gold that the player must have. Null if the amount is unknown. */
  private gold: number | null = 0;
  private readonly sentCodes = new Set<string>();
  private day = 0;
  /** Whether the next day has begun, which gives the player new attempts. */
  private isMorning = false;
  /** The time at which the event ends, in milliseconds. */
  private end = 0;

  constructor(
    private readonly seed: number,
    private now: number,
    private readonly event: EventId | null,
  ) {
    this.random = randomGenerator(seed * 104_729);
    // The clock is read at each call. Until the first game exists, the services use the start
    // time, and after that the clock of the current game, so both sides agree on the day.
    this.services = createServices({ database: this.database, now: () => this.game?.now ?? this.now, operator });
  }

  async play(steps: number): Promise<void> {
    try {
      await this.begin();
      while (this.steps < steps) await this.act();
      if (this.event) await this.checkEventEnd(this.event);
      await this.settleAll();
    } catch (error) {
      // The seed and the last 40 log entries go into the message, because they are needed to
      // repeat and understand a failed story.
      throw new Error([`traveller ${this.seed}: ${String(error)}`, ...this.log.slice(-40)].join('\n  '), {
        cause: error,
      });
    }
  }

  /**
   * Always taken from the current game. A `gd` that was stored in a constant before `close`
   * belongs to the closed page, and must not be used for checks afterwards.
   */
  private get gd(): GD {
    return this.game.gd;
  }
  private pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.random() * list.length)];
  }
  private countInterruption(what: string): void {
    this.interruptions[what] = (this.interruptions[what] ?? 0) + 1;
    this.log.push(`* ${what}`);
  }
  private step(what: string): void {
    this.steps++;
    this.log.push(what);
  }

  // Opening and closing the game

  private async begin(): Promise<void> {
    await this.launch(0);
    if (this.event) await this.goToEventEnd(this.event);
    // Read only now, because `goToEventEnd` replaces the game.
    const { gd, game } = this;
    prepareSave.middle(gd);
    // Vouchers, gift items and arena points start at zero, so `settleAll` can compare the balances
    // directly with the sums of orders, codes and attempts.
    Object.assign(gd.netData, { surviveDay: 30, oil: 30, food: 50_000, djq: 0, refineLockItem: 0, pvpPoint: 0 });
    gd.netData.pvpModeDt.followList = [0, -1, -1, -1, -1, -1];
    gd.netData.gameMode1Dt.maxRecordNum = 500;
    gd.mgr_game.updateDay();
    new Formation(gd, 2).upload(() => {});
    this.gold = gd.netData.gold;
    this.day = gd.netData.surviveDay;
    gd.sendNetData();
    await game.wait(31);
    // With the same account entry, the second phone opens the same player. The books are created
    // after this, when the prepared balances are in place.
    this.phones[1].set('hostAccounts', this.phones[0].get('hostAccounts')!);
    this.books = new Books(gd);
  }

  private async goToEventEnd(event: EventId): Promise<void> {
    const { gd } = this;
    // The first game is needed to ask for the dates of the event. A run of 7 days that starts at
    // midnight on the 1st ends at midnight after the 7th, so the second launch happens at 16:00 on
    // the 7th.
    if (event === 'carnival') this.end = gd.serverTime + gd.carnivalTimeLeft();
    else {
      const { start, days } = gd.eventRun(event);
      this.end = start + days * DAY;
    }
    this.now = this.end - 8 * HOUR;
    await this.launch(0);
  }

  private async launch(phone: number): Promise<void> {
    const { loss, delay } = this;
    // The game starts on a perfect connection, and the previous values return as soon as it can be
    // played. Otherwise, a launch could fail before there is anything to check.
    this.loss = this.delay = 0;
    if (this.launches) await this.game.waitForAnswers();
    const launch = ++this.launches;
    this.phone = phone;
    // Ties each request to the launch that sent it. A request from a closed game no longer reaches
    // the services, and if it was already being handled, its answer is dropped.
    const isMine = (): boolean => launch === this.launches;
    const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
      if (!isMine() || this.random() < this.loss) throw new Error('not reached');
      const answer = await this.services.handle(url, init);
      // Here the services have already done their work, but the game doesn't know it. With a loss
      // of 0.2, 20% of the requests don't arrive and another 16% lose their answer, so 36% fail in
      // total.
      if (!isMine() || this.random() < this.loss) throw new Error('the answer got lost');
      if (this.delay) await new Promise<void>((go) => env.setTimeout(go, this.random() * this.delay));
      return answer;
    };
    this.game = new LaunchedGame({
      now: this.now,
      storage: this.phones[phone],
      fetch,
      seed: this.seed * 1000 + launch,
    });
    scenes.register('game', async () => world);
    await this.game.enter();
    await this.game.until(() => !this.gd.mgr_game.isPause, 'play');
    this.loss = loss;
    this.delay = delay;
    this.listen();
  }

  /** Counts orders and codes that are delivered during a fight. */
  private listen(): void {
    const { gd } = this;
    const note = (what: string): void => {
      if (gd.mgr_game.isInBattle()) this.countInterruption(`${what} answered in a fight`);
    };
    // Taken off the object, these methods lose their `this`, so the wrappers pass `gd` explicitly.
    // Each launch brings a new `gd`, which must be wrapped again.
    const { sendPayRewards, grantCode } = gd;
    gd.sendPayRewards = (...order) => {
      note('order');
      sendPayRewards.apply(gd, order);
    };
    gd.grantCode = (...code) => {
      note('code');
      grantCode.apply(gd, code);
    };
    // For the first game, `begin` creates the books itself, after it has prepared the save.
    if (this.launches > 1) this.books = new Books(gd);
  }

  /** Closes the page, sometimes after hiding it, and opens the game later. */
  private async close(phone = this.phone, later = this.pick([1000, MINUTE, 10 * MINUTE])): Promise<void> {
    this.step(`closes the page${phone === this.phone ? '' : ', continues on the other phone'}`);
    if (this.random() < 0.3) this.game.hide();
    await this.game.waitForAnswers();
    this.now = this.game.now + later;
    await this.launch(phone);
    // Runs on the new game, so it compares the reloaded save with the expectations from before the
    // page was closed.
    this.check();
  }

  /** Compares balances, gold, day and arena points with the expected ones. */
  private check(): void {
    const { netData, mgr_game } = this.gd;
    const fault = this.books.check();
    if (fault) throw new Error(fault);
    // Gold found on a sortie is not in `this.gold` until the result opens, so the two differ
    // during a fight. If the page is closed before the result, the old amount must be back: a
    // player with 1000 gold who found 200 must have 1000 again.
    if (mgr_game.isInBattle()) return;
    // If gold packs made the amount unpredictable, the first check outside a fight adopts the
    // current amount, and later checks compare with it.
    this.gold ??= netData.gold;
    const has = [netData.gold, netData.surviveDay];
    const due = [this.gold, this.day];
    if (String(has) !== String(due)) throw new Error(`gold and day should be ${due.join()}, but are ${has.join()}`);
    const { curUseNum } = netData.pvpModeDt;
    // Only an upper limit, because an attempt may be counted before its points arrive: after 3
    // attempts, 30 points are the maximum. `settleAll` demands the exact number. On a new morning
    // the attempts start again while the points remain, so the comparison is left out.
    if (netData.pvpPoint > POINTS_PER_DUEL * curUseNum && !this.isMorning) {
      throw new Error(`${netData.pvpPoint} points for ${curUseNum} attempts`);
    }
  }

  private async act(): Promise<void> {
    // Half of the choices lose nothing, and two in five have no delay. The values stay in force
    // until they are set again, so they also affect answers to earlier actions.
    this.loss = this.pick([0, 0, 0.2, 0.6]);
    this.delay = this.pick([0, 0, 2000, 8000, 12_000]);
    // The limits below are cumulative. Fights, for example, lie between 0.42 and 0.7 and make up
    // 28% of the actions. Without an event, its 14% go to waiting, which then takes 24% instead of
    // 10%.
    const what = this.random();
    // Payments and codes aren't awaited, so their answers can arrive during a later action, even
    // in the middle of a fight.
    if (what < 0.2) this.pay(this.pick(VOUCHERS));
    else if (what < 0.32) this.sendCode(this.pick(CODES));
    else if (what < 0.42) await this.visitArena();
    else if (what < 0.7) await this.fight();
    else if (what < 0.73) await this.changePhone();
    else if (what < 0.76) await this.close();
    else if (what < 0.9 && this.event) this.useEvent(this.event);
    else await this.wait();
    this.check();
  }

  private async wait(): Promise<void> {
    const seconds = this.pick([0.1, 0.5, 2, 5]);
    this.step(`waits ${seconds} s`);
    await this.game.wait(seconds);
  }

  private async changePhone(): Promise<void> {
    // Wait for the upload, because the other phone gets its save from the service.
    this.loss = this.delay = 0;
    await this.game.wait(35);
    // If the save is still on its way, the other phone would start from an older one, and the
    // checks would report a loss. The player then stays on his phone.
    if (this.gd.isWaitServerSave || this.gd.isWaitSave) return;
    this.countInterruption('second phone');
    await this.close(1 - this.phone);
  }

  // In the camp

  private pay(product: string): void {
    this.step(`pays for ${product}`);
    this.gd.ad.channel.startPayItem(product, false);
  }

  private sendCode(code: string): void {
    this.step(`sends ${code}`);
    // Noted before the answer is known. Even if it gets lost, the gift is due in the end, because
    // `settleAll` sends each noted code again.
    this.sentCodes.add(code);
    const { gd } = this;
    gd.vornGiftCodeCheck_req(code, (answer) => {
      if (answer instanceof Object && answer.code === 0) gd.grantCode(code, JSON.parse(answer.data!).map(parseReward));
    });
  }

  /** Sweeps a lower-ranked rival, or fights a higher-ranked one. */
  private async visitArena(): Promise<void> {
    const { gd, game } = this;
    const duelMode = DUEL_MODES.duels;
    this.step('visits the arena');
    let seen: Parameters<Parameters<typeof fetchLadderAndReward>[2]>[1];
    fetchLadderAndReward(gd, duelMode, (_, ladder) => (seen = ladder));
    // A delayed answer can take up to 12 seconds, so the ladder may still be missing after 11. The
    // visit then ends without a duel.
    await game.wait(this.delay ? 11 : 0.2);
    if (!seen?.userRank || gd.mgr_game.isInBattle()) return;
    const { rankList, userRank } = seen;
    if (this.delay || this.loss) this.countInterruption('slow ladder');
    // Ranks count from 1 but the list from 0, so the player's own rank is the index of the rival
    // just below him. For rank 20, this is index 20, which is rank 21.
    const below = rankList[userRank.rank];
    if (below && this.random() < 0.6) {
      this.step('sweeps');
      sweepRival(gd, duelMode, below, (result) => {
        if (result !== callResult.noAnswer && gd.mgr_game.isInBattle())
          this.countInterruption('sweep answered in a fight');
      });
      return;
    }
    // Chooses one of the three rivals directly above: for rank 20, index 18, 17 or 16, which are
    // the ranks 19 to 17. Near the top the index can be negative; there is no rival then, and the
    // visit ends.
    const above = rankList[userRank.rank - 2 - Math.floor(this.random() * 3)];
    if (!above) return;
    this.step('challenges');
    let isAnswered = false;
    const told = (): void => void (isAnswered = true);
    if (!challengeRival(gd, duelMode, above, () => true, told).ok) return;
    await game.wait(this.delay ? 22 : 0.5);
    // The duel is only played on if the challenge was answered and the player really is in a
    // battle. A lost or late answer ends the visit here.
    if (!isAnswered || !gd.mgr_game.isInBattle()) return;
    await this.fightOn(
      () => gd.open('layer_dayEnd2', SIDE_MODES[duelMode.gameMode]!.winScreenVariant!),
      'layer_dayEnd2',
      'duel',
    );
  }

  // Fights

  private async fight(): Promise<void> {
    const { gd } = this;
    const { mgr_game, netData } = gd;
    // Fills up to 30 before each sortie: with 12 left, 18 are added, and with 40 left, none.
    gd.addPower(Math.max(0, 30 - netData.oil));
    const isMain = this.random() < 0.5;
    const mode = isMain ? gameMode.normal : this.pick(SIDE_MODE_IDS);
    // The next level after those already done: with 3 rewarded hard levels, level 4. The other
    // modes have no use for it and get 0 below.
    const level =
      mode === gameMode.hard ? netData.rewardHardLevelID.length + 1 : netData.gameModeCataclysmDt.curLevelId + 1;
    const isLevel = mode === gameMode.hard || mode === gameMode.cataclysm;
    const out = isMain ? startDaySortie(gd) : startRun(gd, mode, isLevel ? level : 0);
    this.step(`sets out for mode ${mode}: ${out.ok}`);
    if (!out.ok) return;
    // `EmptyWorld` answers this event by moving the player to map 1.
    if (isMain) this.gd.emit('onInitShowMap', { targeMapId: 1, fromId: mapType.camp });
    await this.game.wait(3);
    // A game that has just been opened may have put the player back into the camp.
    if (!mgr_game.isInBattle()) return;
    if (!isMain) {
      const isTimed = [gameMode.challenge, gameMode.endLessDef].includes(mode as 1);
      const screen = isTimed ? 'layer_gameModeEnd' : 'layer_dayEnd2';
      // Nobody really fights in the empty world, so the scores are set by hand before the result
      // opens.
      Object.assign(mgr_game, { gameMode1Num: 300, curEndLessMonWave: 40, bossTestPointNum: 5e5 });
      const isWon = this.random() < 0.6;
      const end = (): void => {
        if (isTimed) gd.open('layer_gameModeEnd', mode);
        else gd.open('layer_dayEnd2', isWon ? SIDE_MODES[mode]!.winScreenVariant! : LOST);
      };
      await this.fightOn(end, screen, 'run');
      return;
    }
    const isWon = this.random() < 0.7;
    const isHome = await this.fightOn(
      () => gd.open('layer_dayEnd', isWon ? WON : LOST),
      'layer_dayEnd',
      isWon ? 'won day' : 'lost day',
    );
    // If the page was closed on the way, `isHome` is undefined and `mgr_game` belongs to the
    // closed game, so its state no longer matters. Otherwise, the return to the camp may have
    // started a night wave, which is played as a defeat.
    if (isHome && mgr_game.isNightWave) {
      await this.fightOn(() => mgr_game.isCampMonWaveEnd(CAMP_LOST), 'layer_dayEnd', 'lost night');
    }
  }

  /** Collects loot, opens the result and goes home. Returns true, or undefined if the page was closed on the way. */
  private async fightOn(end: () => void, screen: string, what: string): Promise<boolean | void> {
    const { game, gd } = this;
    // Runs one to four times, so each fight brings at least one find, though it may be worth 0
    // gold.
    for (let i = Math.floor(this.random() * 4); i >= 0; i--) {
      const gold = Math.floor(this.random() * 500);
      this.step(`finds ${gold} gold`);
      gd.addTopValue(gold, item.gold);
      gd.mgr_game.setGoOutItemNum_hard([{ cType: kind.item, cId: item.gold, cNum: gold }]);
      await game.wait(this.pick([0.1, 1, 4]));
      if (this.random() < 0.1) {
        this.countInterruption('page closed in a fight');
        await this.close();
        return;
      }
    }
    end();
    this.step(`${what}: the result`);
    await game.until(() => game.find(screen), screen);
    game.step(0.1);
    // From here on the result counts: the gold found on the way becomes part of the expected
    // amount, and must still be there if the page is closed now.
    this.gold = gd.netData.gold;
    // If the page is closed at night, the game opens on the next day.
    this.day = Math.ceil(gd.netData.surviveDay);
    await game.wait(this.pick([0, 0, 0.2, 1, 5]));
    // Close the page less often after a won day, because otherwise the night would rarely be played.
    if (this.random() < (what === 'won day' ? 0.3 : 0.6)) {
      this.countInterruption(`${what} closed at its result`);
      await this.close();
      return;
    }
    // The way home runs on a good connection. The interruptions of this method are the two places
    // where it closes the page.
    this.loss = this.delay = 0;
    await game.wait(12);
    game.tap(`${screen}/btn_close`);
    await game.until(() => !game.find(screen) && !game.find('layer_crossStage') && !gd.mgr_game.isPause, 'home');
    await game.wait(0.5);
    this.closePopups();
    // While a night wave is on, the rounded day from above stays the expected one. `fight` then
    // plays the wave, and the next call of this method sets the day again.
    if (!gd.mgr_game.isNightWave) this.day = gd.netData.surviveDay;
    return true;
  }

  private closePopups(): void {
    for (const name of ['layer_commonGet', 'ui_dayRun', 'ui_pvp', 'ui_map'] as const) this.game.find(name)?.destroy();
  }

  // Events

  private useEvent(event: EventId): void {
    const { gd } = this;
    if (!gd.isEventOn(event)) return;
    const { sign, gifts, ticket } = EVENTS[event];
    // 40% of the calls buy one of the event's last six gifts, and the next 30% buy the sign-in
    // track if the event has one. What remains opens boxes during `blindBox` and does nothing
    // during other events.
    const what = this.random();
    if (what < 0.4) this.pay(this.pick(gifts.slice(-6)));
    else if (what < 0.7 && sign) this.pay(sign.product);
    else if (event === 'blindBox') {
      this.step('opens boxes');
      gd.addTopValue(3, ticket!);
      openBlindBoxes(gd, false);
    }
  }

  /**
   * Uses the event on its last evening, and keeps the game closed until the event is over. Then checks that unclaimed
   * rewards have arrived.
   */
  private async checkEventEnd(event: EventId): Promise<void> {
    const { gd, game } = this;
    this.countInterruption(`last evening of ${event}`);
    if (!gd.isEventOn(event)) throw new Error(`${event} ended too early`);
    for (let i = 0; i < 3; i++) {
      this.loss = this.pick([0, 0.4, 0.8]);
      this.useEvent(event);
      await this.game.wait(this.pick([0.1, 1, 20]));
    }
    game.hide();
    await game.waitForAnswers();
    // The expectation starts from the stored save, because this is what the next launch on this
    // phone begins with. It is read after hiding the page and waiting for answers, when no
    // delivery can change it unnoticed.
    const before = loadSave(gd.cacheName)!.netData;
    const left = await this.expectedRewards(event, before);
    if (left.length) this.countInterruption('rewards left for the next morning');
    const owed = (type: TopValueType): number =>
      left.filter(({ cType, cId }) => cType === kind.item && cId === type).reduce((sum, { cNum }) => sum + cNum, 0);
    // The amount of gold in a pack is unknown until the pack is opened.
    this.gold = GOLD_PACKS.some((pack) => owed(pack as TopValueType)) ? null : this.gold! + owed(item.gold);
    // Must be set before `close`, whose check would otherwise compare yesterday's points with
    // today's attempts.
    this.isMorning = true;
    this.loss = this.delay = 0;
    // Opens the game one minute after the end of the event. With two hours left, it stays closed
    // for two hours and one minute.
    await this.close(this.phone, this.end + MINUTE - game.now);
    await this.game.wait(70);
    this.countInterruption(`first morning after ${event}`);
    // Needs `this.gd`, because the constant `gd` still belongs to the closed game.
    const came = this.gd.netData.gem - before.gem;
    if (came !== owed(item.gem)) throw new Error(`${event}: ${owed(item.gem)} gems were due, but ${came} have arrived`);
  }

  /** Returns the event's unclaimed rewards, which must arrive the next morning. */
  private async expectedRewards(event: EventId, before: NetData): Promise<CommonGetDt[]> {
    const { gd } = this;
    const { sign } = EVENTS[event];
    /** After the event, its own items are converted to gems. */
    const asGems = (one: CommonGetDt): CommonGetDt => {
      const isGone = one.cType === kind.item && EVENT_BY_ITEM.get(one.cId as TopValueType) === event;
      return isGone ? { ...one, cId: item.gem, cNum: one.cNum * GEM_VALUE.get(one.cId)! } : one;
    };
    const left: CommonGetDt[] = [];
    if (event === 'blindBox') {
      const open = Object.values(before.openBlindBoxDt.getReward).filter(({ isGet }) => !isGet);
      left.push(...open.map(({ type, id, num }) => asGems({ cType: type, cId: id, cNum: num })));
    }
    if (sign?.state(before).superGift) {
      // No action of this class claims a sign-in reward, so each reached day of the paid track is
      // still due.
      const days = gd.eventSignInDays(event as SignEventId).filter(({ isReached }) => isReached);
      left.push(...days.flatMap(({ paid }) => paid.map(({ reward }) => asGems(reward))));
    }
    let hasNext = false;
    // If another run follows at once, the event's items keep their use and aren't converted to
    // gems, and an open order for the track can count for the next run.
    const isNextOn = DISABLED_EVENTS.includes(event) || event === 'carnival';
    for (const { product_id, game_order } of await this.paidOrders()) {
      // Delivered orders are already in the save and would be counted twice. Vouchers are left to
      // `settleAll`.
      if (before.deliveredOrders.includes(`${product_id}_${game_order}`) || VOUCHERS.includes(product_id as '183'))
        continue;
      const cNum = gd.productIdToReward[product_id].price / 10;
      // If the save doesn't say for which run the track was bought, the order unlocks the track of the next run.
      const isNext = isNextOn && !hasNext && !(game_order in before.trackOrders);
      // Only the first open order can unlock the next track. Each further one is due as gems, a
      // tenth of its price: two open orders with a price of 600 give one track and 60 gems.
      if (product_id === sign?.product && isNext) hasNext = true;
      else if (product_id === sign?.product) left.push({ cType: kind.item, cId: item.gem, cNum });
      else left.push(...gd.readProduct(product_id).map((one) => (isNextOn ? one : asGems(one))));
    }
    return left;
  }

  private paidOrders(): Promise<{ product_id: string; game_order: string }[]> {
    return this.database.transaction((db) => db.all('SELECT * FROM orders WHERE pay_status'));
  }

  /** Restores the connection, and checks that everything has arrived exactly once. */
  private async settleAll(): Promise<void> {
    this.loss = this.delay = 0;
    await this.game.wait(75);
    await this.close(this.phone, 1000);
    // Repeats each code on the good connection: a gift whose answer got lost must arrive now, and
    // one that has already arrived must not come again. `sendCode` adds the code to this same set,
    // but the loop doesn't grow, because it is already a member.
    for (const code of this.sentCodes) this.sendCode(code);
    await this.game.wait(70);
    fetchLadderAndReward(this.gd, DUEL_MODES.duels, () => {});
    await this.game.wait(5);
    this.check();
    const { gd } = this;
    const { netData, productIdToReward } = gd;
    const vouchers = (await this.paidOrders())
      .filter(({ product_id }) => VOUCHERS.includes(product_id as '183'))
      .reduce((n, { product_id }) => n + productIdToReward[product_id].rewardNum, 0);
    const has = [netData.djq, netData.refineLockItem, netData.pvpPoint, netData.sent.length];
    // After an event the points are compared with themselves, because the attempts of the new day
    // no longer explain them. The last entry requires that no report is left unanswered.
    const due = [
      vouchers,
      GIFT_COUNT * this.sentCodes.size,
      this.isMorning ? netData.pvpPoint : POINTS_PER_DUEL * netData.pvpModeDt.curUseNum,
      0,
    ];
    if (String(has) !== String(due))
      throw new Error(`vouchers, gifts, points and unanswered reports: should be ${due.join()}, but are ${has.join()}`);
  }
}

/** Creates a player in the first days of a ladder season, or on the last evening of an event. */
export function createTraveller(seed: number): Traveller {
  const start = seasonStart(40) + (seed % 5) * DAY + 2 * HOUR;
  // Odd seeds get no event, and even seeds go through the list in turn: seed 4 takes index 2. With
  // an event, `goToEventEnd` later replaces the start time.
  const event = seed % 2 ? null : EVENT_IDS[(seed / 2) % EVENT_IDS.length];
  // Applied for each story, so an event that was switched on for an earlier seed is off again.
  applySettings({ events: event && DISABLED_EVENTS.includes(event) ? [event] : [] });
  return new Traveller(seed, start, event);
}
