import { app } from '../app';
import { assets } from '../assets';
import { audio, webSpeaker } from '../audio';
import { director } from '../director';
import { listenToBrowser } from '../input/dom';
import { openFields } from '../input/field';
import { input } from '../input/input';
import { fitViewport, viewport } from '../viewport';
import { FONT_FAMILY } from '../visuals/font';
import { browserSource } from './browser-source';
import { Card } from './card';
import { Letters } from './letters';
import { Painter } from './painter';

/** Wider than an upright tablet: the game stands upright in the middle. */
const WIDEST = 0.76;
const UPRIGHT = 9 / 16;
/** Pictures hold no more detail than this many pixels per design unit. */
const SHARPEST = 2;

/** Shows the running scene in the page and plays frame after frame. */
export function openWindow(options: { parent?: HTMLElement; assets?: string } = {}): { canvas: HTMLCanvasElement } {
  const parent = options.parent ?? document.body;
  const canvas = document.createElement('canvas');
  parent.append(canvas);
  const card = new Card(canvas);
  const painter = new Painter();
  const { pen } = painter;
  const letters = (pen.letters = new Letters());
  card.onLost = () => {
    letters.texture.handle = null;
    assets._forgetPixels();
  };
  assets.source = browserSource(options.assets ?? 'assets/');

  const fit = (): void => {
    const height = window.innerHeight;
    const width = window.innerWidth / height > WIDEST ? Math.round(height * UPRIGHT) : window.innerWidth;
    let ratio = window.devicePixelRatio || 1;
    fitViewport(width, height);
    ratio = Math.min(ratio, SHARPEST / viewport.density);
    canvas.width = Math.round(width * ratio);
    canvas.height = Math.round(height * ratio);
    Object.assign(canvas.style, { width: `${width}px`, height: `${height}px`, margin: '0 auto' });
    fitViewport(canvas.width, canvas.height);
    pen.density = viewport.density;
  };
  fit();
  window.addEventListener('resize', () => {
    // A keyboard on the screen is no other window.
    if (!(document.activeElement instanceof HTMLInputElement)) fit();
  });

  if (typeof AudioContext !== 'undefined') audio.speaker = webSpeaker();
  listenToBrowser(canvas);
  openFields(canvas, fit);
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) input.cancelAll();
    app.emit(document.hidden ? 'hide' : 'show');
  });
  app.restart = () => location.reload();
  app.openUrl = (url) => void window.open(url, '_blank', 'noopener');
  document.fonts.addEventListener('loadingdone', () => letters.clear());
  void document.fonts.load(`20px ${FONT_FAMILY.display}`, '夜');

  director.on('draw', () => {
    painter.paint(director.scene);
    card.show(pen);
  });
  let last = performance.now();
  const frame = (now: number): void => {
    requestAnimationFrame(frame);
    director.step(Math.max(0, now - last) / 1000);
    last = now;
  };
  requestAnimationFrame(frame);
  return { canvas };
}
