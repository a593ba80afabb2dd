/** Starts Firefox and WebKit. Each is controlled through its own protocol. */
import { spawn, type ChildProcess } from 'node:child_process';
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { connect, createServer, type AddressInfo, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import type { Point } from '../../src/engine';
import type { GameControls } from './newcomer';

/**
 * Takes a WebDriver command name, which Firefox receives as it is and WebKit through `ROUTES`, and
 * resolves to the value in the answer. It rejects if the browser reports an error.
 */
type Command = (name: string, body?: object) => Promise<unknown>;
interface Browser {
  command: Command;
  close(): Promise<void>;
}

/**
 * Tries all names in one folder before the next folder, so `firefox-esr` in an earlier folder of
 * PATH wins over `firefox` in a later one.
 */
const onPath = (...names: string[]): string | undefined =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find((file) => existsSync(file));
const XVFB = onPath('Xvfb');
const FIREFOX = onPath('firefox', 'firefox-esr');
/**
 * Tried in this order, and only if PATH has no MiniBrowser.
 */
const MINI_BROWSERS = ['4.1', '6.0', '4.0'].map(
  (version) => `/usr/lib/x86_64-linux-gnu/webkit2gtk-${version}/MiniBrowser`,
);
const MINI_BROWSER = onPath('MiniBrowser') ?? MINI_BROWSERS.find((file) => existsSync(file));
const WEBKIT_DRIVER = onPath('WebKitWebDriver');

const freePort = (): Promise<number> =>
  new Promise((found) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address() as AddressInfo;
      // The port is passed on only after the server has closed, so that the browser can listen on
      // it.
      server.close(() => found(port));
    });
  });
const pause = (time: number): Promise<void> => new Promise((go) => setTimeout(go, time));
/**
 * Makes up to 602 attempts with 100 ms between them, so a program has at least a minute to start.
 * The last error is passed on.
 */
async function retry<T>(attempt: () => Promise<T>): Promise<T> {
  for (let tries = 0; ; tries++) {
    try {
      return await attempt();
    } catch (error) {
      if (tries > 600) throw error;
      await pause(100);
    }
  }
}
/**
 * A process that has already ended sends no second `exit` event, so waiting for one would never
 * finish. For the same reason, the listener is added before the process is killed.
 */
async function stopProcess(program: ChildProcess): Promise<void> {
  if (program.exitCode !== null || program.signalCode !== null) return;
  const ended = new Promise((done) => program.once('exit', done));
  program.kill();
  await ended;
}

const PREFERENCES = {
  'webgl.force-enabled': true,
  'browser.shell.checkDefaultBrowser': false,
  'datareporting.policy.dataSubmissionEnabled': false,
  'browser.aboutwelcome.enabled': false,
};

/** Starts a virtual display. Without one, these browsers can't draw graphics. */
async function openScreen(): Promise<{ screen: ChildProcess; env: NodeJS.ProcessEnv }> {
  // With `-displayfd 3`, Xvfb picks a free display number itself and writes it to descriptor 3,
  // the fourth entry of `stdio`. The text "99" and a line break becomes ":99". Several browsers
  // can thus run at once.
  const args = ['-displayfd', '3', '-screen', '0', '1280x1024x24'];
  const screen = spawn('Xvfb', args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] });
  const display = await new Promise<string>((found) =>
    (screen.stdio[3] as Socket).once('data', (data: Buffer) => found(`:${data.toString().trim()}`)),
  );
  return { screen, env: { ...process.env, DISPLAY: display, WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1' } };
}

/** Firefox accepts commands over a socket. Each message consists of its length, a colon, and a JSON array. */
async function openFirefox(preferences: object): Promise<Browser> {
  const port = await freePort();
  const { screen, env } = await openScreen();
  const profile = mkdtempSync(join(tmpdir(), 'night-camp-'));
  // Later entries win: a caller can override the defaults, but not the port, which has to match
  // the one used by `connect` below.
  const all = { ...PREFERENCES, ...preferences, 'marionette.port': port };
  const lines = Object.entries(all).map(
    ([name, value]) => `user_pref(${JSON.stringify(name)}, ${JSON.stringify(value)});`,
  );
  // Firefox reads `user.js` when it starts, so the file has to exist before the process does.
  writeFileSync(join(profile, 'user.js'), lines.join('\n'));
  const program = spawn(FIREFOX!, ['--marionette', '--no-remote', '--profile', profile], {
    stdio: 'ignore',
    env,
  });
  const socket = await retry(
    () =>
      new Promise<Socket>((open, fail) => {
        // Each attempt needs a new socket. Connections are refused until Firefox listens on the
        // port.
        const one = connect(port, 'localhost', () => open(one)).once('error', fail);
      }),
  );
  const waiting = new Map<number, (answer: [error: unknown, result: unknown]) => void>();
  let last = 0;
  // Kept as bytes, because the length in a message counts bytes and a chunk can end in the middle
  // of a character.
  let text = Buffer.alloc(0);
  // Node throws an `error` event that has no listener, which would end the test process.
  socket.on('error', () => {});
  socket.on('data', (data) => {
    text = Buffer.concat([text, data]);
    // One chunk can hold several messages or only part of one. For `5:[1,2]`, the colon is at 1
    // and the message needs 7 bytes: with 6, the check 6 <= 1 + 5 holds and the rest is awaited.
    for (;;) {
      const colon = text.indexOf(':');
      const size = Number(text.toString('latin1', 0, colon));
      if (colon < 0 || text.length <= colon + size) return;
      const message = JSON.parse(text.toString('utf8', colon + 1, colon + 1 + size)) as unknown;
      text = text.subarray(colon + 1 + size);
      // An answer holds its type, the number of the command, the error and the result. The
      // greeting that Firefox sends first is an object, not an array, and is dropped.
      if (Array.isArray(message)) waiting.get(message[1] as number)?.([message[2], message[3]]);
    }
  });
  const command: Command = async (name, body = {}) => {
    const message = JSON.stringify([0, ++last, `WebDriver:${name}`, body]);
    socket.write(`${Buffer.byteLength(message)}:${message}`);
    // There must be no `await` between `++last` and this line. Otherwise another command could
    // change `last`, and the answer would go to the wrong caller.
    const [error, result] = await new Promise<[unknown, unknown]>((done) => waiting.set(last, done));
    if (error) throw new Error(`${name}: ${JSON.stringify(error)}`);
    return (result as { value?: unknown } | null)?.value;
  };
  await command('NewSession', { capabilities: {} });
  return {
    command,
    // The browser ends before its display, and the profile is deleted once Firefox no longer
    // writes to it.
    close: async () => {
      socket.destroy();
      await stopProcess(program);
      await stopProcess(screen);
      rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

/**
 * The path in the WebDriver standard for each command, relative to the session. A command that is
 * new to WebKit needs an entry here, and it must be one that is sent with POST.
 */
const ROUTES: Record<string, string> = {
  Navigate: 'url',
  Refresh: 'refresh',
  ExecuteScript: 'execute/sync',
  PerformActions: 'actions',
  SetTimeouts: 'timeouts',
};

/** WebKit includes a driver program that accepts commands over HTTP. */
async function openWebKit(): Promise<Browser> {
  const port = await freePort();
  const { screen, env } = await openScreen();
  const driver = spawn(WEBKIT_DRIVER!, [`--port=${port}`], { stdio: 'ignore', env });
  // The driver puts both results and error details in `value`, so the HTTP status decides which of
  // them it is.
  const ask = async (method: string, path: string, body?: object): Promise<unknown> => {
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: body && JSON.stringify(body),
    });
    const { value } = (await answer.json()) as { value: unknown };
    if (!answer.ok) throw new Error(`${path}: ${JSON.stringify(value)}`);
    return value;
  };
  const options = { binary: MINI_BROWSER, args: ['--automation'] };
  // Repeated because the driver doesn't listen immediately after its start. An error answer from
  // the driver is also retried.
  const session = (await retry(() =>
    ask('POST', '', { capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': options } } }),
  )) as { sessionId: string };
  return {
    command: (name, body = {}) => ask('POST', `/${session.sessionId}/${ROUTES[name]}`, body),
    close: async () => {
      // A failure here is ignored, so that the driver and the display are still stopped.
      await ask('DELETE', `/${session.sessionId}`).catch(() => {});
      await stopProcess(driver);
      await stopProcess(screen);
    },
  };
}

/** Functions that open the browsers. Null if a browser, its driver or Xvfb isn't installed. */
export const otherBrowsers: Record<string, ((preferences?: object) => Promise<Browser>) | null> = {
  Firefox: FIREFOX && XVFB ? (preferences = {}) => openFirefox(preferences) : null,
  WebKit: MINI_BROWSER && WEBKIT_DRIVER && XVFB ? () => openWebKit() : null,
};

/** Runs in the page. After this call, frames run only in `playFrames`, as fast as possible. */
function stopFrames(): void {
  // `evaluate` sends this function to the page as text, so it can use only its own variables and
  // the globals of the page.
  let waiting: FrameRequestCallback[] = [];
  let now = performance.now();
  window.requestAnimationFrame = (frame) => waiting.push(frame);
  const { prototype } = WebGL2RenderingContext;
  const { drawElements } = prototype;
  Object.assign(window, {
    playFrames: (time: number) => {
      // `playFrames(20)` runs two frames: the first ends at 16.7 ms and isn't drawn, the second
      // ends at 33.3 ms and is. The clock stays at 33.3, where the next call continues. The last
      // step puts the real `drawElements` back.
      for (const end = now + time; now < end;) {
        now += 1000 / 60;
        // Only the last frame is drawn, because drawing is slow without a GPU.
        prototype.drawElements = now < end ? () => {} : drawElements;
        // The list is replaced before its frames run, because a frame usually requests the next
        // one. That one belongs to the next step; added to the same list, it would keep this loop
        // from ending.
        const frames = waiting;
        waiting = [];
        for (const frame of frames) frame(now);
      }
    },
  });
}

/** The game in another browser, controlled with the mouse. */
export class OtherPhone implements GameControls {
  private isHeld = false;

  constructor(private readonly browser: Browser) {}

  /**
   * The script is the body of a function, so it needs a `return` to give a value.
   */
  run<T>(script: string): Promise<T> {
    return this.browser.command('ExecuteScript', { script, args: [] }) as Promise<T>;
  }

  evaluate<T>(question: () => T): Promise<T> {
    return this.run(`const __name = (f) => f; return (${question.toString()})()`);
  }

  /**
   * Opens the page and collects its errors, except timeouts: on a busy machine, requests can time out, and the game
   * retries them.
   */
  async open(url: string): Promise<void> {
    // Ten minutes for scripts and page loads, so that a slow machine doesn't fail a command.
    await this.browser.command('SetTimeouts', { script: 600_000, pageLoad: 600_000, implicit: 0 });
    await this.browser.command('Navigate', { url });
    await this.run(`window.faults = [];
      addEventListener('error', (event) => faults.push(String(event.message)));
      addEventListener('unhandledrejection', (event) => faults.push(String(event.reason)));
      const { error } = console;
      console.error = (...all) => {
        const text = all.map(String).join(' ');
        if (!/Error: no answer|timeout/.test(text)) faults.push(text);
        error(...all);
      };`);
  }

  /**
   * Has no time limit of its own; the limit of the test applies.
   */
  async until(test: string): Promise<void> {
    while (!(await this.run(`return !!(${test})`))) await pause(100);
  }

  stopClock(): Promise<void> {
    return this.evaluate(stopFrames);
  }

  /**
   * Needs `stopClock` first. The time is that of the game, in milliseconds.
   */
  async wait(time: number): Promise<void> {
    await this.run(`playFrames(${time})`);
    // The game's clock runs faster than real time, but files don't load any faster.
    await pause(10);
  }

  private async mouse(...actions: ({ type: string; button?: number } | Point)[]): Promise<void> {
    const [left, top, width, height] = await this.run<number[]>(
      `const box = document.querySelector('body > :not(#cover) canvas').getBoundingClientRect(); return [box.left, box.top, box.width, box.height]`,
    );
    // Converts from the design, which is 720 wide with its origin in the middle and y up. On a
    // canvas of 360 x 640 at the top left corner, (-280, -316) becomes (40, 478). Both axes use
    // the width as their scale.
    const inPage = ({ x, y }: Point): object => ({
      type: 'pointerMove',
      duration: 0,
      x: Math.round(left + width / 2 + (x * width) / 720),
      y: Math.round(top + height / 2 - (y * width) / 720),
    });
    const all = actions.map((action) => ('x' in action ? inPage(action) : action));
    // WebDriver remembers the position and buttons of a device by its id. With the same id in each
    // call, a button pressed by one `thumb` call stays down during the next.
    const mouse = { type: 'pointer', id: 'mouse', parameters: { pointerType: 'mouse' }, actions: all };
    await this.browser.command('PerformActions', { actions: [mouse] });
  }

  tap(at: Point): Promise<void> {
    return this.mouse(at, { type: 'pointerDown', button: 0 }, { type: 'pointerUp', button: 0 });
  }

  /**
   * The first point moves the mouse there and presses, further points drag, and a call without a
   * point releases. Moving before pressing keeps the press from landing at the old position.
   */
  async thumb(to?: Point): Promise<void> {
    if (!to) await this.mouse({ type: 'pointerUp', button: 0 });
    else if (this.isHeld) await this.mouse(to);
    else await this.mouse(to, { type: 'pointerDown', button: 0 });
    this.isHeld = !!to;
  }
}
