import { app } from '../app';
import { assets } from '../assets';
import { audio } from '../audio';
import { COARSE } from '../bundle-index';
import { director } from '../director';
import { env } from '../env';
import { listenToBrowser } from '../input/dom';
import { openFields } from '../input/field';
import { input } from '../input/input';
import { fitViewport, viewport } from '../viewport';
import { FONT_FAMILY } from '../visuals/font';
import { webSpeaker } from '../web-speaker';
import { browserSource } from './browser-source';
import { Device, isSmallPhone } from './device';
import { Letters } from './glyphs';
import { Painter } from './painter';
import { openScreen } from './warm';

/** Wider than an upright tablet: the game stands upright in the middle. */
const WIDEST = 0.76;
const UPRIGHT = 9 / 16;
/** Pictures hold no more detail than this many pixels per design unit. */
const SHARPEST = 2;
/** Milliseconds between two pictures at least: 60 a second are enough, whatever the screen can show. */
const BRISK = 10;
/** The same where nothing is at stake and nobody has touched the game for a while, or nobody sees it: about 30 a second. */
const CALM = 30;
const A_WHILE = 8000;
/** Seconds after which the game goes on though pictures are missing. */
const LONGEST = 6;

/** The part of the page that no camera, round corner or home bar of the phone lies over. */
function makeStage(): HTMLElement {
  const stage = document.createElement('div');
  const edges = ['top', 'right', 'bottom', 'left'].map((edge) => `env(safe-area-inset-${edge}, 0px)`);
  Object.assign(stage.style, { position: 'fixed', inset: edges.join(' '), overflow: 'hidden' });
  document.body.append(stage);
  return stage;
}

export interface WindowOptions {
  assets?: string;
  /** Nothing happens that has to look smooth. */
  isCalm?: () => boolean;
  /** The page hides the game. */
  isCovered?: () => boolean;
  /** Whose graphics may be open already, as "Card" wants them. */
  canvas?: HTMLCanvasElement;
}

/** Shows the running scene in the page and plays frame after frame. */
export function openWindow(options: WindowOptions = {}): void {
  const canvas = options.canvas ?? document.createElement('canvas');
  const card = new Device(canvas);
  const stage = makeStage();
  stage.append(canvas);
  const painter = new Painter();
  const { batcher: pen } = painter;
  openScreen(pen);
  pen.units = card.units;
  const letters = (pen.letters = new Letters());
  /** Since when the card has been at work again, with nothing to show. */
  let since = Infinity;
  let isDark = false;
  card.onLost = () => {
    isDark = true;
    app.emit('dark');
  };
  card.onReset = () => {
    since = director.time;
    letters.clear();
    letters.gone.length = 0;
    assets._forgetPixels();
  };
  card.onGone = () => app.restart();
  assets.source = browserSource(options.assets ?? 'assets/', (pixels) => card.takes(pixels));
  env.fault = (error) => env.error(error);

  const fit = (): void => {
    const { clientWidth, clientHeight: height } = stage;
    // A web view may open before it has a size.
    if (!clientWidth || !height) return;
    const width = clientWidth / height > WIDEST ? Math.round(height * UPRIGHT) : clientWidth;
    fitViewport(width, height);
    const ratio = Math.min(window.devicePixelRatio || 1, (isSmallPhone ? COARSE : SHARPEST) / viewport.density);
    canvas.width = Math.round(width * ratio);
    canvas.height = Math.round(height * ratio);
    Object.assign(canvas.style, { display: 'block', width: `${width}px`, height: `${height}px`, margin: '0 auto' });
    fitViewport(canvas.width, canvas.height);
    pen.density = viewport.density;
    pen.fitMiddle(canvas);
    assets._refine();
  };
  fit();
  // Phones that are turned tell of their new size late, or of a wrong one first.
  let isStale = false;
  new ResizeObserver(() => (isStale = true)).observe(stage);

  audio.makeSpeaker = webSpeaker;
  listenToBrowser(canvas);
  const isTyping = openFields(stage, canvas);
  let isHidden = false;
  const look = (hidden: boolean): void => {
    if (hidden === isHidden) return;
    isHidden = hidden;
    if (hidden) input.cancelAll();
    app.emit(hidden ? 'hide' : 'show');
  };
  document.addEventListener('visibilitychange', () => look(document.hidden));
  // All that some browsers tell when they put the page away and bring it back.
  window.addEventListener('pagehide', () => look(true));
  window.addEventListener('pageshow', () => look(document.hidden));
  app.restart = () => location.reload();
  app.openUrl = (url) => void window.open(url, '_blank', 'noopener');
  document.fonts.addEventListener('loadingdone', () => letters.takeFont());
  // In parts: the first to be read at once, the others when somebody writes with them.
  let hasFont = false;
  const write = (): void => void (hasFont = true);
  document.fonts.load(`20px ${FONT_FAMILY.display}`, '营0').then(write, write);

  director.on('draw', () => {
    // Nobody draws letters twice that nobody sees yet.
    card.isUnseen = letters.isUnseen = options.isCovered?.() ?? false;
    if (hasFont || !card.isUnseen) painter.paint(director.scene);
    card.show(pen);
    if (!isDark || card.isLost || (pen.isLacking && director.time < since + LONGEST)) return;
    isDark = false;
    app.emit('light');
  });
  let touched = 0;
  let isTouched = false;
  const touch = (): void => void (isTouched = true);
  for (const type of ['pointerdown', 'pointermove', 'keydown', 'wheel']) window.addEventListener(type, touch, true);
  let last = -Infinity;
  const frame = (now: number): void => {
    requestAnimationFrame(frame);
    if (isTouched) touched = now;
    isTouched = false;
    const isCalm = now - touched > A_WHILE && options.isCalm?.();
    const passed = now - last;
    if (passed >= 0 && passed < (isCalm || card.isUnseen ? CALM : BRISK)) return;
    last = now;
    if (isStale && !isTyping()) {
      isStale = false;
      fit();
    }
    director.step(passed > 0 && passed < Infinity ? passed / 1000 : 0);
  };
  requestAnimationFrame(frame);
}
