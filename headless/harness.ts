/**
 * Runs the whole game without a browser, for tests and simulated players: `const game = await boot();
 * await game.open('layer_setting'); game.tap('btn_close'); game.step(2);`. Afterwards, you can check the save, the
 * labels and the nodes.
 */
import { randomGenerator } from '../content/world/random';
import { GD } from '../src/center/GD';
import type { SaveEnvelope } from '../src/center/record';
import type { ShowArgs, UiName } from '../src/configs';
import {
  app,
  assets,
  audio,
  Camera,
  director,
  env,
  input,
  instantiate,
  Label,
  memoryStore,
  SilentSpeaker,
  type Component,
  type ComponentClass,
  type Node,
  type NodeSpec,
} from '../src/engine';
import { requests } from '../src/engine/requests';
import type { BusEvent, EventPayload } from '../src/libs/Emitter';
import { layer_uis } from '../src/views/host/layer_uis';
import '../src/views/host/registry';
import { fileSource } from './file-source';

export interface GameOptions {
  /** The phone's storage. Pass the same map to the next boot to restart the game on the same phone. */
  storage?: Map<string, string>;
  /** The time at launch, in milliseconds since 1970. */
  now?: number;
  /** Seed of the random number generator. */
  seed?: number;
  /** Answers all requests. By default, only requests for the server's time succeed. */
  fetch?: (url: string, init?: RequestInit) => Promise<Response>;
  /** The account service's copy of the save. */
  server?: SaveEnvelope;
  /** Called before the scene runs. Can change the save or the hub. */
  prepare?: (gd: GD) => void;
  /** Whether the game starts with the tutorial. By default, the tutorial is skipped if a `scene` is given. */
  isNew?: boolean;
  /** The scene to run after the hub has started. By default, this is a scene that contains only the UI host. */
  scene?: { spec: NodeSpec; type?: ComponentClass };
}

const FRAME_TIME = 1 / 60;
/** Loading counts as finished after this many turns of the event loop without a pending request. */
const QUIET_TURNS = 4;
/** Maximum game time to wait for something, in seconds. After that, the test fails. */
const MAX_WAIT = 300;

/** Contains one entry for each pending answer that the game's clock doesn't wait for. */
let lateAnswers = new Set<object>();
/**
 * The game's clock normally stops until all answers have arrived. This function lets it run while `answer` is pending.
 * Returns `answer` unchanged.
 */
export function letClockRunDuring<T>(answer: Promise<T>): Promise<T> {
  const [late, one] = [lateAnswers, {}];
  late.add(one);
  void answer.catch(() => {}).then(() => late.delete(one));
  return answer;
}

/**
 * Returns an answer that never arrives. The game's clock doesn't wait for it. Pass the request's `signal`, which aborts
 * when the game gives up.
 */
export function neverAnswer<T>(signal?: AbortSignal): Promise<T> {
  void letClockRunDuring(new Promise<void>((go) => signal?.addEventListener('abort', () => go())));
  return new Promise(() => {});
}

/** Answers only requests for the server's time, because the game can't start without it. */
const onlyClock = async (url: string, now: number): Promise<Response> => {
  if (!url.endsWith('/api/getServerTime')) throw new Error('offline');
  return Response.json({ code: 0, data: now });
};

const bareScene: NodeSpec = { name: 'Canvas', children: [layer_uis.prefab] };

/**
 * Waits until all requests are answered, including requests that are sent in response to an answer. Doesn't wait for
 * answers passed to `letClockRunDuring`.
 */
export async function waitForAnswers(): Promise<void> {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet = requests.pending > lateAnswers.size ? 0 : quiet + 1) {
    await new Promise((go) => setImmediate(go));
  }
}

/** Ends the running game. */
export function resetGame(): void {
  director._reset();
  lateAnswers = new Set();
}

/** Timer ids are never reused, because the previous game may still clear its timers. */
let lastTimer = 0;

interface Timer {
  id: number;
  at: number;
  every: number;
  fn: () => void;
}

/** The game without a browser, controlled by a test or a simulated player. */
export class TestGame {
  readonly errors: string[] = [];
  readonly speaker = new SilentSpeaker();
  now: number;
  private timers: Timer[] = [];
  /** Game time between two frames, in seconds. */
  frameTime = FRAME_TIME;

  constructor(readonly options: GameOptions) {
    this.now = options.now ?? Date.parse('2026-03-02T12:00+08:00');
    const timer = (fn: () => void, ms: number, every: number): number => {
      this.timers.push({ id: ++lastTimer, at: this.now + ms, every, fn });
      return lastTimer;
    };
    Object.assign(env, {
      now: () => this.now,
      perfNow: () => this.now,
      random: randomGenerator(options.seed ?? 1),
      storage: memoryStore(options.storage ?? new Map()),
      setTimeout: (fn: () => void, ms: number) => timer(fn, ms, 0),
      setInterval: (fn: () => void, ms: number) => timer(fn, ms, Math.max(1, ms)),
      clearTimer: (id: number) => void (this.timers = this.timers.filter((t) => t.id !== id)),
      fetch: options.fetch ?? ((url: string) => onlyClock(url, this.now)),
      log: () => {},
      error: (...words: unknown[]) => void this.errors.push(words.map(String).join(' ')),
    });
    resetGame();
    assets.source = fileSource();
    audio.speaker = this.speaker;
  }

  get gd(): GD {
    return GD.instance;
  }

  /**
   * Runs the game for the given number of seconds, by default for one frame. Doesn't wait for files or services: see
   * `until`.
   */
  step(seconds = this.frameTime): void {
    for (let left = seconds; left > 1e-9; left -= this.frameTime) {
      const dt = Math.min(left, this.frameTime);
      this.now += dt * 1000;
      if (this.timers.some(this.isDue)) this.runTimers();
      director.step(dt);
    }
  }

  private readonly isDue = ({ at }: Timer): boolean => at <= this.now;

  private runTimers(): void {
    for (const t of this.timers.filter(this.isDue)) {
      if (!this.timers.includes(t)) continue;
      if (t.every) t.at += t.every;
      else this.timers = this.timers.filter((x) => x !== t);
      t.fn();
    }
  }

  /**
   * Runs the game until `test` returns a truthy value, and returns that value. The game's clock stops while files load
   * and services answer. This way, a seed always leads to the same game, even on a busy machine.
   */
  async until<T>(test: () => T | null | undefined | false, what = String(test)): Promise<T> {
    for (const end = this.now + MAX_WAIT * 1000; ; this.step()) {
      const found = test();
      if (found) return found;
      if (this.now > end) throw new Error(`timed out waiting for: ${what}\n${this.errors.join('\n')}`);
      await this.waitForAnswers();
    }
  }

  /** Waits until all requests are answered. The game's clock stops in the meantime. */
  waitForAnswers(): Promise<void> {
    return waitForAnswers();
  }

  /** Runs the game for the given number of seconds. Files and answers can arrive in the meantime. */
  async wait(seconds: number): Promise<void> {
    for (const end = this.now + seconds * 1000; this.now < end; this.step(0.1)) await this.waitForAnswers();
  }

  /**
   * Opens a screen as the game does. Returns its node when the screen is ready for taps. `what` contains the arguments
   * for the screen's `show`. Without arguments, `show` isn't called.
   */
  async open<Name extends UiName>(name: Name, ...what: ShowArgs<Name> | []): Promise<Node> {
    this.gd.emit('onShowUI', { name, args: what.length ? what : undefined });
    const node = await this.until(() => this.find(name), `open ${name}`);
    this.step(FRAME_TIME * 2);
    input.clearTapGuards();
    return node;
  }

  /** The node with this name that is closest to the root of the running scene. For "a/b", searches for b below a. */
  find(path: string): Node | null {
    let node: Node | null = director.scene;
    for (const name of path.split('/')) node = node && (node.name === name ? node : node.findDeep(name));
    return node;
  }

  node(path: string): Node {
    const node = this.find(path);
    if (!node) throw new Error(`no node "${path}"`);
    return node;
  }

  view<C extends Component>(path: string, type: abstract new (node: Node) => C): C {
    const view = this.node(path).getComponent(type);
    if (!view) throw new Error(`node "${path}" has no ${type.name}`);
    return view;
  }

  text(path: string): string {
    const node = this.node(path);
    const label = node.getComponent(Label) ?? node.children.map((n) => n.getComponent(Label)).find(Boolean);
    if (!label) throw new Error(`node "${path}" has no label`);
    return label.text;
  }

  /** The texts of all visible labels. This includes labels that are covered by a pop-up or scrolled out of view. */
  texts(under = director.scene): string[] {
    if (!under?.live || !under.opacity) return [];
    const own = under.getComponent(Label)?.text;
    return [...(own ? [own] : []), ...under.children.flatMap((n) => this.texts(n))];
  }

  /** Waits until a label shows exactly this text. */
  waitForText(text: string): Promise<true> {
    return this.until(() => this.texts().includes(text), text);
  }

  /** Returns a list that collects the payloads of this event from now on. */
  hear<Event extends BusEvent>(event: Event): EventPayload<Event>[] {
    const heard: EventPayload<Event>[] = [];
    this.gd.mgr_event.on(event, (...said) => void heard.push(said[0] as EventPayload<Event>), heard);
    return heard;
  }

  /** Returns the centre of a node in screen coordinates. */
  screenPosition(node: Node): { x: number; y: number } {
    const at = node.toWorld((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height);
    let above: Node | null = node;
    while (above && above.group !== 'ui') above = above.parent;
    return above ? at : Camera.toScreen(at.x, at.y);
  }

  /** Briefly touches the middle of the node. If another node covers it, that node receives the touch instead. */
  tap(target: string | Node): void {
    const node = typeof target === 'string' ? this.node(target) : target;
    if (!node.live) throw new Error(`"${node.name}" can't be tapped: it is not on the screen`);
    const { x, y } = this.screenPosition(node);
    input.clearTapGuards();
    input.down(1, x, y);
    this.step(0.05);
    input.up(1, x, y);
    this.step();
  }

  drag(from: { x: number; y: number }, to: { x: number; y: number }, seconds = 0.3): void {
    input.down(1, from.x, from.y);
    const steps = Math.max(2, Math.round(seconds / FRAME_TIME));
    for (let i = 1; i <= steps; i++) {
      const t = i / steps;
      input.move(1, from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t);
      this.step();
    }
    input.up(1, to.x, to.y);
  }

  hide(): void {
    app.emit('hide');
  }
  show(): void {
    app.emit('show');
  }
}

/** Starts the game with the real tables and pictures, and runs a scene. */
export async function boot(options: GameOptions = {}): Promise<TestGame> {
  // Late answers to the previous game must not reach the new game.
  await waitForAnswers();
  const game = new TestGame(options);
  const { gd } = game;
  const loads = [
    (done: (e: Error | null) => void) => gd.mgr_res.loadAsyncBundle(done),
    (done: (e: Error | null) => void) => gd.mgr_res.loadRemoteBundle(done),
    (done: (e: Error | null) => void) => gd.mgr_res.loadDelayBundle(done),
  ];
  await Promise.all(loads.map((load) => finished(load)));
  gd.severDate = options.server ?? null;
  let started = false;
  gd.init((error) => {
    if (error) throw error;
    started = true;
  });
  await game.until(() => started, 'start of the hub');
  await finished((done) => gd.loadLevels(done));
  gd.mgr_pool.initAllPool();
  if (options.scene && !options.isNew && gd.isNewGuide) gd.doneAllGuide();
  options.prepare?.(gd);
  const { spec, type } = options.scene ?? { spec: bareScene };
  director.runScene(instantiate(spec, type));
  if (!options.scene) game.node('layer_uis').addComponent(layer_uis);
  game.step(FRAME_TIME * 2);
  return game;
}

/**
 * Copies the tables, so that a test can change them. Without a copy, the change would affect all other games of the
 * run.
 */
export function copyTables({ mgr_table }: GD): void {
  mgr_table['tables'] = structuredClone(mgr_table['tables']);
}

const finished = (load: (done: (error: Error | null) => void) => void): Promise<void> =>
  new Promise((go, fail) => load((error) => (error ? fail(error) : go())));
