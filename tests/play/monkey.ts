import { saves } from '../../scripts/lib/shots/saves';
import { createServices } from '../../services';
import { randomNumbers } from '../../content/world/random';
import { enums } from '../../src/configs';
import { director, env, input, viewport, type Node } from '../../src/engine';
import type { Play } from '../harness';
import { LaunchedGame } from '../start/launch';

const MINUTE = 60_000;
/** Taps after which a pop-up must have been left, and seconds for which there may be nothing to tap. */
const TAPS = 400;
const SILENCE = 25;
/** Share of answers that come at once, and milliseconds that others take: they find him somewhere else. */
const SWIFT = 0.6;
const LATEST = 12_000;
/** How long he stays away, in minutes. */
const PAUSES = [0.1, 1, 30, 300, 1440, 8 * 1440, 40 * 1440];
/** Where the thumb rests, and how far it pulls. */
const REST = { x: -190, y: -330 };
const PULL = 90;

/** What the game says of a bad network, of two taps for one screen, and of screens that are still to come. */
const FAIR =
  /^(Request failed|服务器时间校正失败|订单确认失败|验证用户信息并创建用户失败|错误的进入2次|main res load layer fail .*has no prefab)/;
/** An empty place of a team, and places on a board. */
const BELOW_ZERO = /(follow\w*|Lines)\.\d+$|crystalDt\.\d+\.[xy]$/;
/** What no date and no pause takes away. */
const LASTING =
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

/** The first number that can't be one, or stands below 0. */
function faultIn(value: unknown, path: string): string | null {
  if (typeof value === 'number') {
    return Number.isFinite(value) && (value >= 0 || BELOW_ZERO.test(path)) ? null : `${path} is ${value}`;
  }
  if (!(value instanceof Object)) return null;
  for (const [key, member] of Object.entries(value)) {
    const fault = faultIn(member, `${path}.${key}`);
    if (fault) return fault;
  }
  return null;
}

/** At least as much as there was: the camp has worked meanwhile, and what was bought has come. */
function holds(now: unknown, before: unknown): boolean {
  if (typeof before === 'number') return (now as number) >= before;
  const entries = Object.entries(now as object).map((entry) => JSON.stringify(entry));
  return Object.entries(before as object).every((entry) => entries.includes(JSON.stringify(entry)));
}

/**
 * Taps, drags and runs about without a thought, with a network that fails now and then; closes the game at any moment and
 * comes back at any time. Throws as soon as the game does what it must not do.
 */
export class Monkey {
  /** Seconds of play, and how often he began. */
  played = 0;
  launches = 0;
  readonly screens = new Set<string>();
  protected game!: LaunchedGame;
  private readonly services = createServices({ now: () => this.game.now });
  private readonly kept = new Map<string, string>();
  protected readonly roll;
  private now = Date.parse('2026-12-31T20:00+08:00');
  private isShaky = false;
  /** Seconds from one deed to the next. */
  protected readonly pace: readonly number[] = [0, 0.05, 0.1, 0.3, 1];
  /** By what was tapped. */
  private readonly taps = new Map<string, number>();
  private readonly story: string[] = [];
  private popup = '';
  private tapsOnPopup = 0;
  /** Seconds without anything to tap. */
  private silence = 0;

  /** `save`: one of those of which pictures are taken; somebody new without one. */
  constructor(
    private readonly seed: number,
    private readonly save?: string,
  ) {
    this.roll = randomNumbers(seed * 7919);
  }

  async play(minutes: number, isEnough = (): boolean => this.played >= minutes * 60): Promise<void> {
    try {
      await this.launch();
      if (this.save) {
        saves[this.save](this.game.gd);
        this.game.gd.sendNetData();
        await this.pass(3);
        await this.leave();
      }
      while (!isEnough()) await this.turn();
    } catch (error) {
      throw new Error([`monkey ${this.seed}: ${String(error)}`, ...this.story].join('\n  '), { cause: error });
    }
  }

  protected pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.roll() * list.length)];
  }
  protected tell(what: string): void {
    this.story.push(what);
    if (this.story.length > 25) this.story.shift();
  }

  protected async launch(): Promise<void> {
    this.tell(`begins at ${new Date(this.now).toISOString()}`);
    const handle = async (url: string, init?: RequestInit): Promise<Response> => {
      const luck = this.isShaky ? this.roll() : 0.5;
      if (luck < 0.08) throw new Error('not reached');
      const answer = await this.services.handle(url, init);
      if (luck > 0.95) throw new Error('the answer got lost');
      if (luck > SWIFT)
        await new Promise<void>((go) => env.setTimeout(go, LATEST * ((luck - SWIFT) / (1 - SWIFT)) ** 2));
      return answer;
    };
    const { now, kept: storage } = this;
    this.isShaky = false;
    // What is still on its way must not arrive in the next game.
    if (this.launches) await this.game.settle();
    const game = (this.game = new LaunchedGame({
      now,
      storage,
      fetch: handle,
      seed: this.seed * 1000 + ++this.launches,
    }));
    await game.ready();
    // What he bought before he left.
    while (game.find('layer_commonGet')) {
      await this.pass(3);
      game.tap('layer_commonGet/n_bg');
      await this.pass(0.5);
    }
    if (!game.node('img_gou').opacity) game.tap('btn_gou');
    game.tap('btn_start');
    await game.until(() => game.find('layer_game'), 'game scene');
    await this.pass(2);
    this.isShaky = true;
  }

  protected async pass(seconds: number): Promise<void> {
    const { game } = this;
    for (const end = game.now + seconds * 1000 - 1; game.now < end;) {
      game.step(1 / 30);
      await game.settle();
    }
    this.played += seconds;
  }

  /** Closes the game, with a word or without, and looks afterwards whether he has what was kept. */
  protected async leave(): Promise<void> {
    if (this.roll() < 0.5) {
      await this.pass(2.5);
      this.game.hide();
    }
    const { gd } = this.game;
    const isKept = gd.isSaveCache && !gd.isNewGuide && !gd.isWaitSave && !gd.saving;
    const record = (): Record<string, unknown> => JSON.parse(JSON.stringify(this.game.gd.netData));
    const before = record();
    this.now = this.game.now + this.pick(PAUSES) * MINUTE;
    await this.game.settle();
    await this.launch();
    // He may have changed to another account.
    if (!isKept || gd.cacheName !== this.game.gd.cacheName) return;
    const after = record();
    for (const name of LASTING) {
      const [a, b] = [before[name], after[name]];
      if (!holds(b, a)) throw new Error(`${name} was ${JSON.stringify(a)} and is ${JSON.stringify(b)}`);
    }
  }

  protected get isOut(): boolean {
    const { curMapType, isPause } = this.game.gd.mgr_game;
    return curMapType !== enums.mapType.camp && !isPause;
  }

  protected async turn(): Promise<void> {
    const { isOut } = this;
    const what = this.roll();
    if (what < (isOut ? 0.3 : 0.86)) await this.tap();
    else if (what < 0.96) await (isOut ? this.walk() : this.drag());
    else if (what < 0.98) await this.pass(this.roll() * 20);
    else if (what < 0.99) this.lookAway();
    else await this.leave();
    await this.pass(this.pick(this.pace));
    if (this.game.restarts) {
      this.now = this.game.now + 1000;
      await this.launch();
    }
    this.check();
  }

  /** What a finger reaches now: buttons, or the ground where there are none. */
  protected reach(): Node[] {
    const { game } = this;
    const free = tappable(director.scene!).filter((node) => {
      const { x, y } = game.spot(node);
      const isThere = Math.abs(x) < viewport.width / 2 && Math.abs(y) < viewport.height / 2;
      return isThere && input['findOwners'](x, y).some(({ node: hit }) => isIn(hit, node));
    });
    const buttons = free.filter((node) => !node.isBackdrop);
    return buttons.length ? buttons : free;
  }

  /** What he hasn't tried yet draws him most; of a list one cell is as good as the other. */
  protected choose(free: readonly Node[]): Node {
    const { taps } = this;
    const kinds = new Map<string, Node[]>();
    for (const node of free) kinds.set(pathOf(node), [...(kinds.get(pathOf(node)) ?? []), node]);
    const paths = [...kinds.keys()];
    const wishes = paths.map((path) => 1 / (1 + (taps.get(path) ?? 0)));
    let left = this.roll() * wishes.reduce((sum, wish) => sum + wish, 0);
    const path = paths[wishes.findIndex((wish) => (left -= wish) < 0)] ?? paths[0];
    taps.set(path, (taps.get(path) ?? 0) + 1);
    this.tell(path);
    return this.pick(kinds.get(path)!);
  }

  /** Something that can be reached, sometimes twice within a frame. */
  protected async tap(): Promise<void> {
    const free = this.reach();
    if (!free.length) {
      await this.pass(0.5);
      this.silence += 0.5;
      if (this.silence > SILENCE) throw new Error('there is nothing to tap');
      return;
    }
    this.silence = 0;
    await this.press(this.choose(free));
  }

  protected async press(node: Node): Promise<void> {
    const { x, y } = this.game.spot(node);
    for (let times = this.roll() < 0.2 ? 2 : 1; times; times--) {
      input.down(1, x, y);
      if (this.roll() < 0.3) await this.pass(0.05);
      input.up(1, x, y);
    }
  }

  protected async drag(): Promise<void> {
    const place = (): [number, number] => [(this.roll() - 0.5) * viewport.width, (this.roll() - 0.5) * viewport.height];
    const [x, y] = place();
    const [toX, toY] = place();
    this.tell(`drags from ${Math.round(x)}, ${Math.round(y)}`);
    input.down(2, x, y);
    for (let share = 0.2; share <= 1; share += 0.2) {
      input.move(2, x + (toX - x) * share, y + (toY - y) * share);
      await this.pass(0.03);
    }
    input.up(2);
  }

  protected async walk(): Promise<void> {
    const turn = this.roll() * 2 * Math.PI;
    input.down(2, REST.x, REST.y);
    input.move(2, REST.x + Math.cos(turn) * PULL, REST.y + Math.sin(turn) * PULL);
    await this.pass(this.roll() * 5);
    input.up(2);
  }

  protected lookAway(): void {
    this.tell('looks away');
    this.game.hide();
    this.game.now += this.pick([1, 60, 3600, 86_400]) * 1000;
    this.game.show();
  }

  protected check(): void {
    const { game } = this;
    const error = game.errors.splice(0).find((text) => !FAIR.test(text));
    if (error) throw new Error(error);
    const fault = faultIn(game.gd.netData, 'record');
    if (fault) throw new Error(fault);
    const { isPause, curMapType } = game.gd.mgr_game;
    const isOut = !isPause && curMapType !== enums.mapType.camp;
    if (isOut && game.find('ui_guide/n_finger')?.live) throw new Error('a hint of the camp hangs over the streets');
    const popup = topOf(game);
    this.screens.add(popup);
    this.tapsOnPopup = popup && popup === this.popup ? this.tapsOnPopup + 1 : 0;
    this.popup = popup;
    if (this.tapsOnPopup > TAPS) throw new Error(`no way out of ${popup}`);
  }
}

const topOf = (game: Play): string =>
  game
    .node('nodeLayerParent')
    .children.filter((node) => node.live && node.opacity)
    .at(-1)?.name ?? '';
