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
 * Minimum time between two frames, in milliseconds, which makes screens of 100 Hz or more skip frames. At such frame
 * rates, units are updated in fixed steps that don't match the frames, and would move jerkily.
 */
const FRAME_GAP = 10.5;
/**
 * Minimum time between two frames while the page's cover hides the game, or in a quiet scene without recent touches.
 * This limits the game to 30 frames per second.
 */
const CALM_FRAME_GAP = 30;
const CALM_AFTER = 8000;
/** Maximum time in seconds that the game waits for pictures after the graphics context has been restored. */
const MAX_RESTORE_TIME = 6;

/**
 * Creates an element that covers the usable part of the page, clear of the phone's camera, rounded corners and home
 * indicator.
 */
function makeStage(): HTMLElement {
  const stage = document.createElement('div');
  const edges = ['top', 'right', 'bottom', 'left'].map((edge) => `env(safe-area-inset-${edge}, 0px)`);
  Object.assign(stage.style, { position: 'fixed', inset: edges.join(' '), overflow: 'hidden' });
  document.body.append(stage);
  return stage;
}

export interface PageOptions {
  assets?: string;
  /** Whether half the frame rate is enough at the moment, because nothing important is moving. */
  canSkipFrames?: () => boolean;
  /**
   * Whether textures that haven't been used for a while can be freed now, such as those of streets while the player is
   * in the camp.
   */
  isTimeToFreeTextures?: () => boolean;
  /** Whether the page's cover hides the game. */
  isGameCovered?: () => boolean;
  /** The canvas to use. If it already has a WebGL context, its attributes must be those that `GraphicsDevice` uses. */
  canvas?: HTMLCanvasElement;
}

/** Starts the game loop, and shows the running scene in the page. */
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
  /** Time at which the graphics context was restored after a loss. */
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
    // A web view may load the page before it has a size.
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
  // After the phone is rotated, the browser may report the new size late, or report a wrong size first.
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
  // Some browsers only fire these events, and not `visibilitychange`.
  window.addEventListener('pagehide', () => setHidden(true));
  window.addEventListener('pageshow', () => setHidden(document.hidden));
  app.restart = () => location.reload();
  app.openUrl = (url) => void window.open(url, '_blank', 'noopener');
  document.fonts.addEventListener('loadingdone', () => glyphs.onFontLoaded());
  // The font is split into parts. The first ones load now, the others when a label needs them or the game prefetches
  // them.
  let isFontSettled = false;
  const onFont = (): void => void (isFontSettled = true);
  document.fonts.load(`20px ${FONT_FAMILY.display}`, '营0').then(onFont, onFont);

  director.on('draw', () => {
    // While the page's cover hides the game, nothing is drawn until the font has loaded. Otherwise, all text would have
    // to be drawn twice.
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
    // Moving the window to a screen with another resolution doesn't change its size, so no resize is reported.
    if ((hasResized || window.devicePixelRatio !== fittedRatio) && !isTyping()) {
      hasResized = false;
      fitCanvas();
    }
    director.step(passed > 0 && passed < Infinity ? passed / 1000 : 0);
  };
  requestAnimationFrame(frame);
}
