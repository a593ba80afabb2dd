import { EXITED } from './ad/host/pageHost';
import { settings } from './configs';
import { app, assets, director, hasFiniteTweens, preloadTextures, scenes } from './engine';
import { showInPage, type PageOptions } from './engine/render/window';
import { updatedSource } from './hotupdate/store';
import { cover, NETWORK_TROUBLE } from './page/cover';
import type { RunningGame } from './scenes/game';
import { hotUpdate } from './scenes/hotUpdate';
import { loadStartPictures, loadStartBundle } from './views/start/startBackdrop';

/** Null until the game's code has loaded. */
let running: RunningGame | null = null;

scenes.register('hotUpdate', async () => hotUpdate);
scenes.register('loading', async () => (await import('./scenes/loading')).loading);
scenes.register('game', async () => {
  const { game, RunningGame } = await import('./scenes/game');
  if (!running) {
    running = new RunningGame();
    // A returning player's camp shows more text, so the whole font is needed.
    if (!running.isNewcomer) loadFonts();
    pauseInLandscape(running);
  }
  return game;
});

/** Number of font parts that a new player needs. See art/font/subset.ts. */
const FIRST_FONTS = 3;
function loadFonts(parts?: number): void {
  for (const font of [...document.fonts].slice(0, parts)) font.load().catch(() => {});
}

/** Pauses the game while the phone is held sideways. The page then asks the player to rotate it (see index.html). */
function pauseInLandscape(game: RunningGame): void {
  let isSideways = false;
  new ResizeObserver(([{ contentRect }]) => {
    if (contentRect.width > 0 !== isSideways) game.setPaused((isSideways = !isSideways));
  }).observe(document.getElementById('turn')!);
}

/** Shows the page's cover until the first screen is complete, and while the camp is being built. */
function watchScenes(): void {
  let scene = '';
  let isStarted = false;
  let isWaitingForTap = false;
  scenes.isGameCovered = true;
  const showCover = (isShown: boolean): void => {
    scenes.isGameCovered = isShown;
    cover.setShown(isShown);
    document.body.classList.toggle('in-game', !isShown && scene === 'game');
  };
  scenes.onLeave = (next) => {
    if (next === 'game') cover.freezePicture();
  };
  scenes.onLoadError = async (again) => {
    cover.removePicture();
    showCover(true);
    isWaitingForTap = true;
    await cover.askToRetry(NETWORK_TROUBLE);
    isWaitingForTap = false;
    again();
  };
  // If the graphics context is lost, the game is paused and covered until all pictures are restored.
  let isContextLost = false;
  const setContextLost = (isLost: boolean): void => {
    isContextLost = isLost;
    running!.setPaused(isLost);
    cover.setShown(isLost);
  };
  app.on('contextlost', () => {
    if (!isContextLost && !scenes.isGameCovered && scene === 'game') setContextLost(true);
  });
  app.on('contextrestored', () => {
    if (isContextLost) setContextLost(false);
  });
  director.on('draw', () => {
    if (isWaitingForTap) return;
    if (!isStarted) {
      // The start screen appears as soon as it is complete, while the player is still being logged in.
      isStarted = scenes.current !== '' && preloadTextures(director.scene!.findDeep('n_view'));
      if (!isStarted) return;
      showCover(false);
      loadFonts(FIRST_FONTS);
    }
    if (scenes.current !== scene) {
      scene = scenes.current;
      showCover(scene === 'game');
    } else if (scenes.isGameCovered && running?.isCampReady()) {
      showCover(false);
      cover.removePictureAfterFade();
      assets.releaseTextures('start');
      running.prefetch();
    }
  });
}

// Don't use top-level `await` in this file. It would make the build split the game's code into many small files.
async function main(): Promise<void> {
  document.getElementById('cover')!.onclick = null;
  clearTimeout((window as { loadTimeout?: number }).loadTimeout);
  if (location.hash === EXITED) {
    history.replaceState(null, '', location.pathname + location.search);
    await cover.askToContinue('营火还在烧 · 点一下屏幕回来');
  }
  // The page has already created a canvas with a WebGL context (see index.html). If the first attempt fails, the next
  // one uses a new canvas.
  let { canvas } = window as { canvas?: HTMLCanvasElement };
  await cover.retryUntilDone('画面打不开', () => {
    const options: PageOptions = {
      canvas,
      canSkipFrames: () => running?.isIdleInCamp || ((running?.isPaused ?? true) && !hasFiniteTweens()),
      isTimeToFreeTextures: () => running?.isIdleInCamp ?? false,
      isGameCovered: () => scenes.isGameCovered,
    };
    canvas = undefined;
    showInPage(options);
  });
  // Preload the next scene while the pictures of this one load. Don't preload bundles that an update may replace.
  scenes.preload('loading', () => {});
  if (settings.manifestUrl) assets.source = updatedSource(assets.source);
  else for (const bundle of ['async', 'resRemote']) assets.loadBundle(bundle, () => {});
  await cover.retryUntilDone(NETWORK_TROUBLE, loadStartBundle);
  watchScenes();
  scenes.load('hotUpdate');
  await cover.retryUntilDone(NETWORK_TROUBLE, loadStartPictures);
}
void main();
