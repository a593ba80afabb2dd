import { EXITED } from './ad/host/pageHost';
import { settings } from './configs';
import { app, assets, director, hasFiniteTweens, preloadTextures, scenes } from './engine';
import { showInPage, type PageOptions } from './engine/render/window';
import { updatedSource } from './hotupdate/store';
import { cover, NETWORK_TROUBLE } from './page/cover';
import type { RunningGame } from './scenes/game';
import { hotUpdate } from './scenes/hotUpdate';
import { loadStartPictures, loadStartBundle } from './views/start/startBackdrop';

/** Null until the player has pressed start, and the game's code has come. */
let running: RunningGame | null = null;

scenes.register('hotUpdate', async () => hotUpdate);
scenes.register('loading', async () => (await import('./scenes/loading')).loading);
scenes.register('game', async () => {
  const { game, RunningGame } = await import('./scenes/game');
  if (!running) {
    running = new RunningGame();
    // The camp of a player who has played before has more texts.
    if (!running.isNewcomer) loadFonts();
    pauseInLandscape(running);
  }
  return game;
});

/** Parts of the font (see art/font/subset.ts) that a newcomer needs. */
const FIRST_FONTS = 3;
function loadFonts(parts?: number): void {
  for (const font of [...document.fonts].slice(0, parts)) font.load().catch(() => {});
}

/** While a phone is held sideways, the page asks the player to turn it (see index.html), and the game is paused. */
function pauseInLandscape(game: RunningGame): void {
  let isSideways = false;
  new ResizeObserver(([{ contentRect }]) => {
    if (contentRect.width > 0 !== isSideways) game.setPaused((isSideways = !isSideways));
  }).observe(document.getElementById('turn')!);
}

/** Covers the game until its first picture is complete, and while the camp is built. */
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
  // The game pauses under its cover until all pictures are back.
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
      // The start screen shows when it is complete. Meanwhile the player is logged in.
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

// No `await` outside of a function: the build would cut the game's code into many small files.
async function main(): Promise<void> {
  document.getElementById('cover')!.onclick = null;
  clearTimeout((window as { loadTimeout?: number }).loadTimeout);
  if (location.hash === EXITED) {
    history.replaceState(null, '', location.pathname + location.search);
    await cover.askToContinue('营火还在烧 · 点一下屏幕回来');
  }
  // The page has created a canvas with its graphics already (see index.html). If that fails, a new one may work.
  let { canvas } = window as { canvas?: HTMLCanvasElement };
  await cover.retryUntilDone('画面打不开', () => {
    const options: PageOptions = {
      canvas,
      // Nothing moves that has to look smooth.
      canSkipFrames: () => running?.isIdleInCamp || ((running?.isPaused ?? true) && !hasFiniteTweens()),
      isTimeToFreeTextures: () => running?.isIdleInCamp ?? false,
      isGameCovered: () => scenes.isGameCovered,
    };
    canvas = undefined;
    showInPage(options);
  });
  // The next scene's files load together with this scene's pictures, unless an update may replace them.
  scenes.preload('loading', () => {});
  if (settings.manifestUrl) assets.source = updatedSource(assets.source);
  else for (const bundle of ['async', 'resRemote']) assets.loadBundle(bundle, () => {});
  await cover.retryUntilDone(NETWORK_TROUBLE, loadStartBundle);
  watchScenes();
  scenes.load('hotUpdate');
  await cover.retryUntilDone(NETWORK_TROUBLE, loadStartPictures);
}
void main();
