import { prepareSave } from '../../scripts/lib/shots/saves';
import { createServices } from '../../services';
import { randomGenerator } from '../../content/world/random';
import { enums } from '../../src/configs';
import { director, env, input, viewport, type Node } from '../../src/engine';
import type { TestGame } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';

const MINUTE = 60_000;
/**
 * Limits after which the game counts as stuck: the number of steps with the same pop-up on top, and the seconds without
 * anything to tap.
 */
const MAX_STEPS_ON_POPUP = 400;
const MAX_IDLE_TIME = 25;
/** The fraction of answers that arrive immediately. The others are delayed by up to `MAX_DELAY` milliseconds. */
const FAST_RATIO = 0.6;
const MAX_DELAY = 12_000;
/** Possible times for which the game stays closed, in minutes. */
const PAUSES = [0.1, 1, 30, 300, 1440, 8 * 1440, 40 * 1440];
/** Where the thumb touches the joystick, and how far it drags the stick. */
const STICK_CENTER = { x: -190, y: -330 };
const STICK_PULL = 90;

/** Errors that the game may log if the connection is bad. */
const ALLOWED_ERRORS = /^(Request failed|服务器时间校正失败|订单确认失败|验证用户信息并创建用户失败)/;
/** Fields that can be negative: empty places in a team, and positions on a board. */
const MAY_BE_NEGATIVE = /(follow\w*|Lines)\.\d+$|crystalDt\.\d+\.[xy]$/;
/** Fields of the save that must not lose anything while the game is closed. */
const LASTING_FIELDS =
  `weaponBag armorBag beltBag helmetBag ornamentsBag slugsBag propBag crystalDt zombCardBag zombCardDebrisBag
  roleSuiPianBag roleSkinBag playerHeadIdBag playerHeadFrameIdBag guides gold gem material surviveDay`.split(/\s+/);

function tappable(node: Node, found: Node[] = []): Node[] {
  if (!node.live || !node.opacity) return found;
  if (node.hasListener('touchend') && !node.isTouchThrough) found.push(node);
  for (const child of node.children) tappable(child, found);
  return found;
}

const isIn = (node: Node | null, of: Node): boolean => node === of || (!!node?.parent && isIn(node.parent, of));
const pathOf = ({ name, parent }: Node): string => (parent ? `${pathOf(parent)}/${name}` : name);

/** Describes the first number in the save that is negative or not finite. Returns null if there is none. */
function faultIn(value: unknown, path: string): string | null {
  if (typeof value === 'number') {
    return Number.isFinite(value) && (value >= 0 || MAY_BE_NEGATIVE.test(path)) ? null : `${path} is ${value}`;
  }
  if (!(value instanceof Object)) return null;
  for (const [key, member] of Object.entries(value)) {
    const fault = faultIn(member, `${path}.${key}`);
    if (fault) return fault;
  }
  return null;
}

/** Whether `now` contains at least as much as `before`. The value may have grown while the game was closed. */
function isAtLeast(now: unknown, before: unknown): boolean {
  if (typeof before === 'number') return (now as number) >= before;
  const entries = Object.entries(now as object).map((entry) => JSON.stringify(entry));
  return Object.entries(before as object).every((entry) => entries.includes(JSON.stringify(entry)));
}

/**
 * Taps, drags and walks at random with a bad connection. Closes the game at random moments, and opens it again some
 * time later. Throws an error if the game logs an error, loses something or gets stuck.
 */
export class Monkey {
  /** Game time in seconds. */
  played = 0;
  launches = 0;
  readonly screens = new Set<string>();
  protected game!: LaunchedGame;
  private readonly services = createServices({ now: () => this.game.now });
  private readonly storage = new Map<string, string>();
  protected readonly random;
  private now = Date.parse('2026-12-31T20:00+08:00');
  private isShaky = false;
  /** Possible times between two steps, in seconds. */
  protected readonly pauses: readonly number[] = [0, 0.05, 0.1, 0.3, 1];
  /** The number of taps on each node, by its path. */
  private readonly taps = new Map<string, number>();
  private readonly log: string[] = [];
  private popup = '';
  private stepsOnPopup = 0;
  /** Consecutive seconds without anything to tap. */
  private idleTime = 0;

  /** `save` is the name of a sample save. Without it, the monkey starts as a new player. */
  constructor(
    private readonly seed: number,
    private readonly save?: string,
  ) {
    this.random = randomGenerator(seed * 7919);
  }

  async play(minutes: number, isEnough = (): boolean => this.played >= minutes * 60): Promise<void> {
    try {
      await this.launch();
      if (this.save) {
        prepareSave[this.save](this.game.gd);
        this.game.gd.sendNetData();
        await this.wait(3);
        await this.reopenGame();
      }
      while (!isEnough()) await this.step();
    } catch (error) {
      throw new Error([`monkey ${this.seed}: ${String(error)}`, ...this.log].join('\n  '), { cause: error });
    }
  }

  protected pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.random() * list.length)];
  }
  protected addToLog(what: string): void {
    this.log.push(what);
    if (this.log.length > 25) this.log.shift();
  }

  protected async launch(): Promise<void> {
    this.addToLog(`begins at ${new Date(this.now).toISOString()}`);
    const handle = async (url: string, init?: RequestInit): Promise<Response> => {
      const luck = this.isShaky ? this.random() : 0.5;
      if (luck < 0.08) throw new Error('not reached');
      const answer = await this.services.handle(url, init);
      if (luck > 0.95) throw new Error('the answer got lost');
      if (luck > FAST_RATIO)
        await new Promise<void>((go) => env.setTimeout(go, MAX_DELAY * ((luck - FAST_RATIO) / (1 - FAST_RATIO)) ** 2));
      return answer;
    };
    const { now, storage } = this;
    this.isShaky = false;
    // Pending answers must not reach the next game.
    if (this.launches) await this.game.waitForAnswers();
    const game = (this.game = new LaunchedGame({
      now,
      storage,
      fetch: handle,
      seed: this.seed * 1000 + ++this.launches,
    }));
    await game.ready();
    // Close the rewards for earlier orders.
    while (game.find('layer_commonGet')) {
      await this.wait(3);
      game.tap('layer_commonGet/n_bg');
      await this.wait(0.5);
    }
    if (!game.node('img_gou').opacity) game.tap('btn_gou');
    game.tap('btn_start');
    await game.until(() => game.find('layer_game'), 'game scene');
    await this.wait(2);
    this.isShaky = true;
  }

  protected async wait(seconds: number): Promise<void> {
    const { game } = this;
    for (const end = game.now + seconds * 1000 - 1; game.now < end;) {
      game.step(1 / 30);
      await game.waitForAnswers();
    }
    this.played += seconds;
  }

  /**
   * Closes the page, sometimes after hiding it, and opens the game later. Checks that nothing in the save has been
   * lost.
   */
  protected async reopenGame(): Promise<void> {
    if (this.random() < 0.5) {
      await this.wait(2.5);
      this.game.hide();
    }
    const { gd } = this.game;
    const isKept = gd.isSaveCache && !gd.isNewGuide && !gd.isWaitSave && !gd.saving;
    const record = (): Record<string, unknown> => JSON.parse(JSON.stringify(this.game.gd.netData));
    const before = record();
    this.now = this.game.now + this.pick(PAUSES) * MINUTE;
    await this.game.waitForAnswers();
    await this.launch();
    // The player may have switched to another account.
    if (!isKept || gd.cacheName !== this.game.gd.cacheName) return;
    const after = record();
    for (const name of LASTING_FIELDS) {
      const [a, b] = [before[name], after[name]];
      if (!isAtLeast(b, a)) throw new Error(`${name} was ${JSON.stringify(a)} and is ${JSON.stringify(b)}`);
    }
  }

  /** Whether the player is on a sortie and the game isn't paused. */
  protected get isOutsideCamp(): boolean {
    const { curMapType, isPause } = this.game.gd.mgr_game;
    return curMapType !== enums.mapType.camp && !isPause;
  }

  protected async step(): Promise<void> {
    const { isOutsideCamp } = this;
    const what = this.random();
    if (what < (isOutsideCamp ? 0.3 : 0.86)) await this.tap();
    else if (what < 0.96) await (isOutsideCamp ? this.walk() : this.drag());
    else if (what < 0.98) await this.wait(this.random() * 20);
    else if (what < 0.99) this.hideGame();
    else await this.reopenGame();
    await this.wait(this.pick(this.pauses));
    if (this.game.restarts) {
      this.now = this.game.now + 1000;
      await this.launch();
    }
    this.check();
  }

  /** Returns the nodes that a tap can currently reach: buttons, or backdrops if there are no buttons. */
  protected reachableNodes(): Node[] {
    const { game } = this;
    const free = tappable(director.scene!).filter((node) => {
      const { x, y } = game.screenPosition(node);
      const isThere = Math.abs(x) < viewport.width / 2 && Math.abs(y) < viewport.height / 2;
      return isThere && input['findTouchTargets'](x, y).some(({ node: hit }) => isIn(hit, node));
    });
    const buttons = free.filter((node) => !node.yieldsToNearbyButtons);
    return buttons.length ? buttons : free;
  }

  /** Chooses a random node, preferring those that were rarely tapped. All cells of a list count as the same node. */
  protected choose(free: readonly Node[]): Node {
    const { taps } = this;
    const kinds = new Map<string, Node[]>();
    for (const node of free) kinds.set(pathOf(node), [...(kinds.get(pathOf(node)) ?? []), node]);
    const paths = [...kinds.keys()];
    const weights = paths.map((path) => 1 / (1 + (taps.get(path) ?? 0)));
    let left = this.random() * weights.reduce((sum, weight) => sum + weight, 0);
    const path = paths[weights.findIndex((weight) => (left -= weight) < 0)] ?? paths[0];
    taps.set(path, (taps.get(path) ?? 0) + 1);
    this.addToLog(path);
    return this.pick(kinds.get(path)!);
  }

  protected async tap(): Promise<void> {
    const free = this.reachableNodes();
    if (!free.length) {
      await this.wait(0.5);
      this.idleTime += 0.5;
      if (this.idleTime > MAX_IDLE_TIME) throw new Error('there is nothing to tap');
      return;
    }
    this.idleTime = 0;
    await this.press(this.choose(free));
  }

  protected async press(node: Node): Promise<void> {
    const { x, y } = this.game.screenPosition(node);
    for (let times = this.random() < 0.2 ? 2 : 1; times; times--) {
      input.down(1, x, y);
      if (this.random() < 0.3) await this.wait(0.05);
      input.up(1, x, y);
    }
  }

  protected async drag(): Promise<void> {
    const place = (): [number, number] => [
      (this.random() - 0.5) * viewport.width,
      (this.random() - 0.5) * viewport.height,
    ];
    const [x, y] = place();
    const [toX, toY] = place();
    this.addToLog(`drags from ${Math.round(x)}, ${Math.round(y)}`);
    input.down(2, x, y);
    for (let share = 0.2; share <= 1; share += 0.2) {
      input.move(2, x + (toX - x) * share, y + (toY - y) * share);
      await this.wait(0.03);
    }
    input.up(2);
  }

  protected async walk(): Promise<void> {
    const turn = this.random() * 2 * Math.PI;
    input.down(2, STICK_CENTER.x, STICK_CENTER.y);
    input.move(2, STICK_CENTER.x + Math.cos(turn) * STICK_PULL, STICK_CENTER.y + Math.sin(turn) * STICK_PULL);
    await this.wait(this.random() * 5);
    input.up(2);
  }

  protected hideGame(): void {
    this.addToLog('hides the page');
    this.game.hide();
    this.game.now += this.pick([1, 60, 3600, 86_400]) * 1000;
    this.game.show();
  }

  protected check(): void {
    const { game } = this;
    const error = game.errors.splice(0).find((text) => !ALLOWED_ERRORS.test(text));
    if (error) throw new Error(error);
    const fault = faultIn(game.gd.netData, 'save');
    if (fault) throw new Error(fault);
    if (this.isOutsideCamp && game.find('ui_guide/n_finger')?.live)
      throw new Error('a hint for the camp is still visible in the streets');
    const popup = topOf(game);
    this.screens.add(popup);
    this.stepsOnPopup = popup && popup === this.popup ? this.stepsOnPopup + 1 : 0;
    this.popup = popup;
    if (this.stepsOnPopup > MAX_STEPS_ON_POPUP) throw new Error(`no way out of ${popup}`);
  }
}

const topOf = (game: TestGame): string =>
  game
    .node('nodeLayerParent')
    .children.filter((node) => node.live && node.opacity)
    .at(-1)?.name ?? '';
