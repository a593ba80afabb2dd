/**
 * `npx tsx scripts/bench/services.ts --players 1500 --stored 10000 --seconds 60`: load test with `--players`
 * simultaneous players, who make the same calls as the game. The server has one core and `--stored` accounts, and
 * writes a backup halfway through. All traffic stays on this machine. The test starts its own server with a temporary
 * data folder, and removes both at the end.
 */
import { spawn, spawnSync, type ChildProcess } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, statSync } from 'node:fs';
import { once } from 'node:events';
import { Agent, request, type IncomingMessage } from 'node:http';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { buffer } from 'node:stream/consumers';
import { parseArgs } from 'node:util';
import { gunzipSync } from 'node:zlib';
import { digest } from '../../services/accounts';
import { DATABASE, Db } from '../../services/database';
import { botTeam } from '../../services/ladder/bots';

const { values } = parseArgs({
  options: {
    players: { type: 'string', default: '1500' },
    stored: { type: 'string', default: '10000' },
    seconds: { type: 'string', default: '60' },
    port: { type: 'string', default: '7299' },
  },
});
const PLAYERS = Number(values.players);
/**
 * Each playing phone needs an account of its own, so `--players 1500 --stored 100` still creates
 * 1500.
 */
const STORED = Math.max(Number(values.stored), PLAYERS);
/** Duration of the test in milliseconds. */
const TIME = Number(values.seconds) * 1000;
const JOINING_TIME = 20_000;
const root = join(import.meta.dirname, '../..');
const folder = mkdtempSync(join(tmpdir(), 'night-camp-load-'));
const children: ChildProcess[] = [];
// An `exit` handler can only do synchronous work, so the children are killed and the folder is
// removed without waiting.
process.on('exit', () => {
  for (const child of children) child.kill('SIGKILL');
  rmSync(folder, { recursive: true, force: true });
});
// By default, Ctrl+C would end the process without an `exit` event, and the server and the folder
// would remain.
process.on('SIGINT', () => process.exit(1));

/** If `taskset` is available, the server and its helper processes run on the machine's last core. */
const hasTaskset = spawnSync('taskset', ['--version']).status === 0;
function startOnOneCore(command: string[], env: NodeJS.ProcessEnv = {}): ChildProcess {
  // On a machine with 8 cores the command becomes `taskset -c 7 …`. `taskset` replaces itself with
  // the program, so the child's pid is that of the server, which `usage` relies on.
  const [program, ...args] = hasTaskset ? ['taskset', '-c', String(availableParallelism() - 1), ...command] : command;
  const child = spawn(program, args, {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, ...env },
  });
  children.push(child);
  return child;
}

/** With this much gear, a save is as large as after 261 days of play. */
const PIECES = 1600;
// The save that players upload. Only its timestamp changes.
const weaponBag = Object.fromEntries(Array.from({ length: PIECES }, (_, id) => [id, { id, type: 42, level: 180 }]));
/**
 * The save is serialized once and cut at the placeholder timestamp, so an upload only joins three
 * strings. The placeholder must occur exactly once in the text. Digits stay unchanged in the
 * nested JSON, where quotes are escaped.
 */
const [beforeStamp, afterStamp] = JSON.stringify({
  resource: JSON.stringify({ v: 1, netData: { weaponBag, netDataDtTime: 777_777 }, hm: '' }),
}).split('777777');
const saveAt = (stamp: number): string => `${beforeStamp}${stamp}${afterStamp}`;

/**
 * Used both for the digest in the database and for the login, so the two must stay the same.
 */
const keyOf = (id: number): string => `the key of player ${id}`;

/** Response times in milliseconds by route, since the last report. */
let times = new Map<string, number[]>();
const refusals = new Set<string>();

class Phone {
  /**
   * A third simultaneous request of a phone waits for a free connection, and that wait counts in
   * its response time.
   */
  private readonly agent = new Agent({ keepAlive: true, maxSockets: 2 });
  private headers: Record<string, string> = {};

  constructor(
    private readonly key: string,
    private readonly isOver: () => boolean,
  ) {}

  /** Sends a request and returns the data of the response. */
  private async ask(path: string, body?: object | string): Promise<Record<string, string>> {
    // An empty object is truthy, so `{}` as a body still makes a POST. Only a call without a body
    // is a GET.
    const sent = request({
      ...{ port: values.port, host: '127.0.0.1', path, agent: this.agent, method: body ? 'POST' : 'GET' },
      headers: { ...this.headers, 'Content-Type': 'application/json', 'Accept-Encoding': 'gzip' },
    });
    const from = performance.now();
    sent.end(typeof body === 'object' ? JSON.stringify(body) : body);
    try {
      const [response] = (await once(sent, 'response')) as [IncomingMessage];
      const bytes = await buffer(response);
      if (!times.has(path)) times.set(path, []);
      // The time includes receiving the whole body, but not unpacking or parsing it. Requests that
      // fail before this point appear in `refusals` only.
      times.get(path)!.push(performance.now() - from);
      const isPacked = response.headers['content-encoding'] === 'gzip';
      const { code, data } = JSON.parse(String(isPacked ? gunzipSync(bytes) : bytes));
      if (code !== 0) refusals.add(`${path}: ${code}`);
      return data;
    } catch (error) {
      refusals.add(`${path}: ${error}`);
      return {};
    }
  }

  /**
   * Repeats a request every `seconds` seconds. Starts after a random delay, so that the phones don't all send at the
   * same time.
   */
  private async repeat(seconds: number, ask: () => Promise<unknown>): Promise<void> {
    await pause(Math.random() * seconds * 1000);
    while (!this.isOver()) {
      // The timer starts before the request, so the interval counts from start to start. With 5
      // seconds, an answer after 1 second leaves 4 to wait, and one after 7 seconds is followed at
      // once by the next request.
      const next = pause(seconds * 1000);
      await ask();
      await next;
    }
  }

  /**
   * Logs in, makes the calls of a game start one after another, then runs five independent loops
   * until the test is over. With quick answers the loops make about 0.36 requests per second, so
   * 1500 phones make about 540.
   */
  async play(): Promise<void> {
    const looks = { nickname: '阿守', headicon: 1, avatar_frame: 1, role_title: 0, role_skin_id: 0 };
    const { uid, token } = await this.ask('/host/login', { device_key: this.key });
    const { user_id: userId } = await this.ask('/api/checkUserInfo', { uid, token });
    this.headers = { uid, userId, Authorization: `Bearer ${token}` };
    await this.ask('/api/getGameConfigList', {});
    await this.ask('/api/getNoticeConfigs', {});
    await this.ask('/api/getRechargeNotDistributeRewards', {});
    await this.ask('/api/reportLineUpData', { ...looks, data: JSON.stringify(botTeam(1, 30)) });
    await Promise.all([
      this.repeat(5, () => this.ask('/api/checkLoginStatus')),
      this.repeat(10, () => this.ask('/api/reportResource', '[{"resource_key":"Gem","change_value":5,"remain":9}]')),
      this.repeat(30, () => this.ask('/api/updateUserResource', saveAt(Date.now()))),
      this.repeat(60, () => this.ask('/api/getServerTime')),
      this.repeat(120, () => this.ask('/api/getUserCompetitionDetail')),
    ]);
    this.agent.destroy();
  }
}

function report(title: string): void {
  const all = [...times.values()].flat().sort((a, b) => a - b);
  // Picks the nearest rank: of 150 sorted times, the 99th percentile is the one at index 148. An
  // empty list gives 0.
  const at = (share: number, list = all): string => `${(list[Math.ceil(list.length * share) - 1] ?? 0).toFixed(0)} ms`;
  console.log(`${title}: ${all.length} requests, median ${at(0.5)}, 99th percentile ${at(0.99)}, maximum ${at(1)}`);
  const slowest = [...times].map(([path, list]) => [path, Math.max(...list)] as const).sort((a, b) => b[1] - a[1])[0];
  if (slowest) console.log(`  slowest route: ${slowest[0]}`);
  // Each report covers only its own phase. A request counts in the phase in which its response
  // arrives.
  times = new Map();
}

console.log(`Creating ${STORED} players …`);
const database = new Db(join(folder, DATABASE));
const ids = Array.from({ length: STORED }, (_, i) => 1e9 + i);
/**
 * The table holds the inner text of the upload, so the outer JSON is taken off first.
 */
const { resource } = JSON.parse(saveAt(1)) as { resource: string };
// Writes 500 players per transaction, which makes 20 transactions for 10000.
for (let from = 0; from < STORED; from += 500) {
  await database.transaction((db) => {
    for (const id of ids.slice(from, from + 500)) {
      db.put('accounts', {
        id,
        device: digest(keyOf(id)),
        username: `玩家${id}`,
        created: 1,
      });
      db.put('saves', { player: id, stamp: 1, text: resource });
    }
  });
}
database.close();
console.log(
  `size of a save: ${(resource.length / 1000).toFixed(0)} KB, of the database: ${(statSync(join(folder, DATABASE)).size / 1e6).toFixed(0)} MB`,
);

const start = "import('./services/server.ts').then(({ startServer }) => startServer(async () => {}))";
const server = startOnOneCore([process.execPath, '--import', 'tsx', '-e', start], {
  PORT: values.port,
  HOST: '127.0.0.1',
  DATA: folder,
});
/**
 * Any HTTP response counts as open, even an error status, because `fetch` only rejects when the
 * connection fails.
 */
const isOpen = (): Promise<boolean> =>
  fetch(`http://127.0.0.1:${values.port}/api/getServerTime`).then(
    () => true,
    () => false,
  );
while (!(await isOpen())) await pause(100);

/** Returns the server's processor time in seconds, and its memory in megabytes. */
function usage(): { seconds: number; memory: number } {
  // Needs Linux. Cutting after the program name makes the process state field 0, so fields 11 and
  // 12 are user and system time, in ticks of 1/100 second.
  const fields = readFileSync(`/proc/${server.pid}/stat`, 'utf8').split(') ')[1].split(' ');
  const memory = /VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${server.pid}/status`, 'utf8'))?.[1];
  return { seconds: (Number(fields[11]) + Number(fields[12])) / 100, memory: Number(memory) / 1000 };
}

/**
 * All phones read this variable through their callback, so setting it once ends every loop.
 */
let isOver = false;
for (const id of ids.slice(0, PLAYERS)) {
  const phone = new Phone(keyOf(id), () => isOver);
  setTimeout(() => void phone.play(), Math.random() * JOINING_TIME);
}
await pause(JOINING_TIME);
report(`${PLAYERS} players joined`);
const before = usage();
await pause(TIME / 2);
const after = usage();
report('during play');
// The span is half of `TIME`, which is in milliseconds. With 60 seconds, 15 seconds of processor
// time give 200000 * 15 / 60000 = 50%.
console.log(
  `  the server uses ${Math.round((200_000 * (after.seconds - before.seconds)) / TIME)}% of its core, ${after.memory.toFixed(0)} MB`,
);

const from = performance.now();
/**
 * The copy shares the server's core if `taskset` exists, but has the lowest priority. The phones
 * keep playing meanwhile, so the next report shows what the backup costs them.
 */
const copying = startOnOneCore([
  'nice',
  '-n',
  '19',
  process.execPath,
  'services/copy-database.mjs',
  join(folder, DATABASE),
  join(folder, 'copy.db'),
]);
await new Promise((done) => copying.once('exit', done));
const copyingTime = performance.now() - from;
report(`during a backup of ${(copyingTime / 1000).toFixed(1)} s`);
await pause(TIME / 2);
report('after the backup');
isOver = true;
console.log(refusals.size ? `refused or failed: ${[...refusals].join(', ')}` : 'all requests succeeded');
// Doesn't wait for the phones' pending timers, and triggers the cleanup in the `exit` handler.
process.exit(0);
