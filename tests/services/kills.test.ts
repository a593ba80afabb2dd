import { spawn, type ChildProcess } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { afterAll, expect, it } from 'vitest';
import { seasonAt, seasonStart } from '../../services/calendar';
import { botTeam } from '../../services/ladder/bots';
import { Player, saveMadeAt } from './player';

const KILLS = Number(process.env.KILLS ?? 2);
const PLAYERS = 12;
/** Number of arena fights per player and day. The server allows fifteen, and its log keeps only the last twenty. */
const FIGHTS = 8;
const DAY = 86_400_000;

const folder = mkdtempSync(join(tmpdir(), 'night-camp-'));
let running: ChildProcess | undefined;
afterAll(() => {
  running?.kill('SIGKILL');
  rmSync(folder, { recursive: true });
});

/** Starts the server with the data in `folder` and a clock that is `ahead` milliseconds fast. */
async function start(ahead: number): Promise<Player['services']> {
  const args = ['--import', 'tsx', join(import.meta.dirname, 'server-process.ts'), folder, String(ahead)];
  const child = (running = spawn(process.execPath, args, { stdio: ['ignore', 'pipe', 'inherit'] }));
  const port = await new Promise<string>((told) => child.stdout!.once('data', (text) => told(String(text).trim())));
  return { handle: (url, init) => fetch(`http://127.0.0.1:${port}${url}`, init) };
}

interface Log {
  rank: number;
  targetRank: number;
  time: number;
}
interface Arena {
  userRank: { rank: number };
  rankList: { userId: number }[];
}

/** Sends requests as fast as possible, and remembers which ones the server has confirmed. */
class BusyPlayer {
  player!: Player;
  /** Numbers of confirmed saves, payments and fights. */
  readonly confirmations = [0, 0, 0];
  private readonly orders: { number: string; isPaid: boolean; isDelivered: boolean }[] = [];
  /** Whether the player has a place in the arena. */
  private isSeated = false;
  private lastSentStamp = 0;
  private lastConfirmedStamp = 0;
  /** Number of fights since the server was last started. */
  private fightsBegun = 0;
  private fightsEnded = 0;
  private startedAt = 0;

  constructor(private readonly key: string) {}

  private async call<Data>(route: string, body?: object): Promise<{ code: number; data: Data }> {
    if (body) return this.player.call<Data>(route, body);
    return (await this.player.services.handle(route, { headers: this.player.headers })).json();
  }

  /** Checks that everything the server has confirmed exists exactly once. */
  async check(services: Player['services'], now: number): Promise<void> {
    const before = this.player?.id;
    this.player = new Player(services);
    const save = await this.player.logIn(this.key);
    expect(this.player.id).toBe(before ?? this.player.id);
    const stamp = save ? JSON.parse(save).netData.netDataDtTime : 0;
    expect(stamp).toBeGreaterThanOrEqual(this.lastConfirmedStamp);
    expect(stamp).toBeLessThanOrEqual(this.lastSentStamp);

    const open = (await this.call<{ game_order: string }[]>('/api/getRechargeNotDistributeRewards', {})).data;
    const numbers = open.map(({ game_order }) => game_order);
    expect(new Set(numbers).size).toBe(numbers.length);
    for (const { number, isPaid, isDelivered } of this.orders) {
      if (isDelivered) expect(numbers).not.toContain(number);
      else if (isPaid) expect(numbers).toContain(number);
    }
    // The server may or may not have processed requests that were pending when it was killed. Remember which ones it
    // did process.
    for (const order of this.orders) if (order.isPaid) order.isDelivered = !numbers.includes(order.number);

    if (this.isSeated) {
      const { code, data } = await this.call<Arena>('/api/getUserCompetitionDetail');
      expect(code).toBe(0);
      expect(data.userRank.rank).toBeGreaterThan(0);
      const seats = data.rankList.map(({ userId }) => userId).filter(Boolean);
      expect(new Set(seats).size).toBe(seats.length);
      const log = (await this.call<Log[]>('/api/getChallengeReport')).data;
      // In the player's own attacks, the target has the better rank. Each season has a separate log.
      const own = log?.filter(({ rank, targetRank, time }) => targetRank < rank && time >= this.startedAt).length;
      if (log && log.length < 20 && seasonAt(now).number === seasonAt(this.startedAt).number) {
        expect([this.fightsEnded, this.fightsBegun]).toContain(own);
      }
    }
    this.fightsBegun = this.fightsEnded = 0;
    this.startedAt = now;
  }

  /** Sends requests until the server is killed. */
  async play(): Promise<void> {
    try {
      const looks = { nickname: '阿守', headicon: 1, avatar_frame: 1, role_title: 0, role_skin_id: 0 };
      const { code } = await this.call('/api/reportLineUpData', { ...looks, data: JSON.stringify(botTeam(1, 30)) });
      this.isSeated ||= code === 0;
      for (;;) await Promise.all([this.save(), this.buy(), this.fight()]);
    } catch (error) {
      if (!(error instanceof TypeError)) throw error;
    }
  }

  private async save(): Promise<void> {
    const stamp = ++this.lastSentStamp;
    expect((await this.call('/api/updateUserResource', { resource: saveMadeAt(stamp) })).code).toBe(0);
    this.lastConfirmedStamp = stamp;
    this.confirmations[0]++;
  }

  private async buy(): Promise<void> {
    const { data } = await this.call<{ game_order: string }>('/api/createRecharge', { product_id: 7 });
    const order = { number: data.game_order, isPaid: false, isDelivered: false };
    expect((await this.call('/host/pay', data)).code).toBe(0);
    this.orders.push(order);
    order.isPaid = true;
    this.confirmations[1]++;
    if (this.orders.length % 2) return;
    this.orders.pop();
    expect((await this.call('/api/distributeReward', data)).code).toBe(0);
    this.orders.push({ ...order, isDelivered: true });
  }

  private async fight(): Promise<void> {
    if (this.fightsBegun >= FIGHTS) return;
    const { data } = await this.call<Arena>('/api/getUserCompetitionDetail');
    const target_rank = data?.userRank.rank - 1;
    const target = data?.rankList[target_rank - 1]?.userId;
    if (!target) return;
    const fight = { target, target_rank, result: 0 };
    const begun = await this.call<{ id: number }>('/api/reportChallengeData', { ...fight, id: 0, type: 0 });
    if (begun.code) return;
    this.fightsBegun++;
    const ended = await this.call('/api/reportChallengeData', { ...fight, id: begun.data.id, type: 1 });
    if (ended.code) return;
    this.fightsEnded++;
    this.confirmations[2]++;
  }
}

it(`after ${KILLS} kills on consecutive days, everything that the server has confirmed exists exactly once`, async () => {
  const players = Array.from({ length: PLAYERS }, (_, i) => new BusyPlayer(`the key of device ${i}`));
  const totalConfirmations = (): number[] =>
    [0, 1, 2].map((kind) => players.reduce((sum, one) => sum + one.confirmations[kind], 0));
  // The season ends halfway through the test.
  let now = seasonStart(60) + (14 - Math.min(KILLS, 14) / 2) * DAY;
  // The loop ends with an extra kill, which only stops the server.
  for (let kill = 0; kill <= KILLS; kill++, now += DAY) {
    const services = await start(now - Date.now());
    await Promise.all(players.map((one) => one.check(services, now)));
    const playing = Promise.all(players.map((one) => one.play()));
    while (totalConfirmations().includes(0)) await pause(10);
    await pause(100 * (kill % 20));
    running!.kill('SIGKILL');
    await playing;
  }
  const [saves, payments, fights] = totalConfirmations();
  if (process.env.KILLS) console.log(`${saves} saves, ${payments} payments and ${fights} fights were confirmed`);
});
