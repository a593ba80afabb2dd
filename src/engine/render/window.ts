import { app } from '../app';
import { assets } from '../assets';
import { audio } from '../audio';
import { director } from '../director';
import { env } from '../env';
import { listenToBrowser } from '../input/dom';
import { installTextInput } from '../input/text-field';
import { input } from '../input/input';
import { viewport } from '../viewport';
import { FONT_FAMILY } from '../visuals/font';
import { webSpeaker } from '../web-speaker';
import { browserSource } from './browser-source';
import { fitPage } from './fitPage';
import { GraphicsDevice } from './graphics-device';
import { GlyphAtlas } from './glyphs';
import { Renderer } from './renderer';
import { setBatcher } from './preload';

/**
 * Milliseconds between two frames at least: screens with 100 a second and more get every second one, or fewer. Units act
 * in fixed steps there, which don't fit into frames of 10 ms: everybody would walk in jerks.
 */
const FRAME_GAP = 10.5;
/** The same in quiet scenes that nobody has touched for a while, and while the page covers the game: 30 a second. */
const CALM_FRAME_GAP = 30;
const CALM_AFTER = 8000;
/** Seconds after which the game goes on though pictures are missing. */
const MAX_RESTORE_TIME = 6;

/** The part of the page that no camera, round corner or home bar of the phone lies over. */
function makeStage(): HTMLElement {
  const stage = document.createElement('div');
  const edges = ['top', 'right', 'bottom', 'left'].map((edge) => `env(safe-area-inset-${edge}, 0px)`);
  Object.assign(stage.style, { position: 'fixed', inset: edges.join(' '), overflow: 'hidden' });
  document.body.append(stage);
  return stage;
}

export interface PageOptions {
  assets?: string;
  /** Nothing happens that has to look smooth: half the frames will do. */
  canSkipFrames?: () => boolean;
  /** The game is where textures that were unused for a while won't be needed soon: in the camp, those of streets. */
  isTimeToFreeTextures?: () => boolean;
  /** The cover of the web page hides the game. */
  isGameCovered?: () => boolean;
  /** A canvas whose WebGL context may exist already, with the attributes that `GraphicsDevice` uses. */
  canvas?: HTMLCanvasElement;
}

/** Shows the running scene in the page and plays frame after frame. */
export function showInPage(options: PageOptions = {}): void {
  const canvas = options.canvas ?? document.createElement('canvas');
  const device = new GraphicsDevice(canvas);
  if (options.isTimeToFreeTextures) device.isTimeToFreeTextures = options.isTimeToFreeTextures;
  const stage = makeStage();
  stage.append(canvas);
  const renderer = new Renderer();
  const { batcher } = renderer;
  setBatcher(batcher);
  batcher.textureUnits = device.textureUnits;
  const glyphs = (batcher.glyphs = new GlyphAtlas());
  /** When the device began to work again, all its textures lost. */
  let restoredAt = Infinity;
  let isContextLost = false;
  device.onLost = () => {
    isContextLost = true;
    app.emit('contextlost');
  };
  device.onRestored = () => {
    restoredAt = director.time;
    glyphs.clear();
    glyphs.removedPages.length = 0;
    assets._forgetPixels();
  };
  device.onGivenUp = () => app.restart();
  assets.source = browserSource(options.assets ?? 'assets/', (pixels) => device.canUpload(pixels));
  env.onError = (error) => env.error(error);

  let fittedRatio = 0;
  const fitCanvas = (): void => {
    fittedRatio = window.devicePixelRatio;
    const { clientWidth, clientHeight } = stage;
    // A web view may open before it has a size.
    if (!clientWidth || !clientHeight) return;
    const { cssWidth, width, height } = fitPage(clientWidth, clientHeight);
    Object.assign(canvas, { width, height });
    Object.assign(canvas.style, {
      display: 'block',
      width: `${cssWidth}px`,
      height: `${clientHeight}px`,
      margin: '0 auto',
    });
    batcher.pixelRatio = viewport.pixelRatio;
    batcher.setCanvasSize(canvas);
    assets._reloadLowRes();
  };
  fitCanvas();
  // Phones that are turned tell of their new size late, or of a wrong one first.
  let hasResized = false;
  new ResizeObserver(() => (hasResized = true)).observe(stage);

  audio.speakerFactory = webSpeaker;
  listenToBrowser(canvas);
  const isTyping = installTextInput(stage, canvas);
  let isHidden = false;
  const setHidden = (hidden: boolean): void => {
    if (hidden === isHidden) return;
    isHidden = hidden;
    if (hidden) input.cancelAll();
    app.emit(hidden ? 'hide' : 'show');
  };
  document.addEventListener('visibilitychange', () => setHidden(document.hidden));
  // All that some browsers tell when they put the page away and bring it back.
  window.addEventListener('pagehide', () => setHidden(true));
  window.addEventListener('pageshow', () => setHidden(document.hidden));
  app.restart = () => location.reload();
  app.openUrl = (url) => void window.open(url, '_blank', 'noopener');
  document.fonts.addEventListener('loadingdone', () => glyphs.onFontLoaded());
  // The font comes in parts: the first ones now, the others when a text needs them, or somebody loads them before.
  let isFontSettled = false;
  const onFont = (): void => void (isFontSettled = true);
  document.fonts.load(`20px ${FONT_FAMILY.display}`, '营0').then(onFont, onFont);

  director.on('draw', () => {
    // Nobody draws letters twice that nobody sees yet.
    const isGameCovered = options.isGameCovered?.() ?? false;
    device.isGameCovered = glyphs.isGameCovered = batcher.isGameCovered = isGameCovered;
    if (isFontSettled || !isGameCovered) renderer.render(director.scene);
    device.render(batcher);
    if (!isContextLost || device.isLost || (batcher.isIncomplete && director.time < restoredAt + MAX_RESTORE_TIME))
      return;
    isContextLost = false;
    app.emit('contextrestored');
  });
  let lastTouch = 0;
  let isTouched = false;
  const touch = (): void => void (isTouched = true);
  for (const type of ['pointerdown', 'pointermove', 'keydown', 'wheel']) window.addEventListener(type, touch, true);
  let last = -Infinity;
  const frame = (now: number): void => {
    requestAnimationFrame(frame);
    if (isTouched) lastTouch = now;
    isTouched = false;
    const isCalm = now - lastTouch > CALM_AFTER && options.canSkipFrames?.();
    const passed = now - last;
    if (passed >= 0 && passed < (isCalm || device.isGameCovered ? CALM_FRAME_GAP : FRAME_GAP)) return;
    last = now;
    // A window that is moved to a sharper screen keeps its size.
    if ((hasResized || window.devicePixelRatio !== fittedRatio) && !isTyping()) {
      hasResized = false;
      fitCanvas();
    }
    director.step(passed > 0 && passed < Infinity ? passed / 1000 : 0);
  };
  requestAnimationFrame(frame);
}
