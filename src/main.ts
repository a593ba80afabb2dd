import { EXITED } from './ad/host/pageHost';
import { enums, settings } from './configs';
import { app, assets, director, env, hasFiniteTweens, requests, scenes, preloadTextures } from './engine';
import { NoGraphics } from './engine/render/graphics-device';
import { showInPage, type PageOptions } from './engine/render/window';
import { updatedSource } from './hotupdate/store';
import { hotUpdate } from './scenes/hotUpdate';
import { loadStartPictures, loadStartBundle } from './views/start/startBackdrop';

/* The page's cover, there from the first byte on (see index.html), hides what isn't complete yet. */
const cover = document.getElementById('cover')!;
const showMessage = (text: string): void => void (cover.querySelector('p')!.textContent = text);
const waitForTap = (): Promise<unknown> =>
  new Promise((resolve) => cover.addEventListener('pointerup', resolve, { once: true }));

const WELCOME = '正在点燃营火……';
const NETWORK_TROUBLE = '网络不稳定';
async function retryOnTap(trouble: string): Promise<void> {
  showMessage(requests.isPageOutdated ? '游戏已更新 · 点一下屏幕刷新' : `${trouble} · 点一下屏幕重试`);
  await waitForTap();
  if (requests.isPageOutdated) app.restart();
}
const NO_GRAPHICS_MESSAGE = '这个浏览器画不出游戏\n请在它的设置里打开硬件加速（WebGL），或换一个浏览器';

scenes.register('hotUpdate', async () => hotUpdate);
scenes.register('loading', async () => (await import('./scenes/loading')).loading);
/** Seconds for which the cover waits for the camp's pictures; what is missing then comes during play. */
const CAMP_TIMEOUT = 6;
/** One picture of each atlas page that all screens are made of: what comes later is only an icon in its frame. */
const UI_ATLAS_PICTURES = ['img/ui/ui_panel', 'img/ui_frame/frame_1'];
/** While a phone is held sideways the page asks to turn it (see index.html), and the game is paused. */
let pauseInLandscape = (setPaused: (isSideways: boolean) => void): void => {
  let isSideways = false;
  const onResize = ([{ contentRect }]: ResizeObserverEntry[]): void => {
    if (contentRect.width > 0 !== isSideways) setPaused((isSideways = !isSideways));
  };
  new ResizeObserver(onResize).observe(document.getElementById('turn')!);
  pauseInLandscape = () => {};
};
/** Pauses the game, or lets it go on. */
let setPaused = (_isPaused: boolean): void => {};
/** The start screen shows when it is complete. Meanwhile the player is logged in. */
const isStartReady = (): boolean => scenes.current !== '' && preloadTextures(director.scene!.findDeep('n_view'));
/** The camp is built, and its pictures have come. */
let isCampReady = (): boolean => false;
/** Loads a newcomer's first street while he reads what to do. Later ones are loaded while he chooses where to go. */
let prefetchStreet = (): void => {};
/** Loads all screens while the player is idle in the camp. */
let prefetchScreens = (): void => {};
/** The player is in the camp by day, and the game isn't paused. */
let isIdleInCamp = (): boolean => false;
/** Nothing moves that has to look smooth: the game hasn't started, or is paused. */
let isPaused = (): boolean => true;
scenes.register('game', async () => {
  const [{ game }, { GD }, { ArtPrefetch }, registry] = await Promise.all([
    import('./scenes/game'),
    import('./center/GD'),
    import('./views/world/artPrefetch'),
    import('./views/host/registry'),
  ]);
  prefetchScreens = () => void registry.fetchScreens(isIdleInCamp);
  // Whoever has played before reads more in the camp.
  if (!GD.instance.netData.isNew) loadFonts();
  setPaused = (isPaused) => {
    const { mgr_game } = GD.instance;
    if (isPaused) mgr_game.pauseGame();
    else {
      mgr_game.resumeGame();
      GD.instance.mgr_event.emit('onTurnedUpright');
    }
  };
  pauseInLandscape(setPaused);
  let startedAt = 0;
  isCampReady = () => {
    if (GD.instance.mgr_game.isPause) return false;
    startedAt ||= director.time;
    const camp = director.scene!.findDeep('pre_camp')!;
    return (
      (camp.opacity === 255 && preloadTextures(camp, ...UI_ATLAS_PICTURES.map((path) => assets.frame(path)))) ||
      director.time - startedAt > CAMP_TIMEOUT
    );
  };
  prefetchStreet = () => {
    const gd = GD.instance;
    if (gd.netData.surviveDay === 1) new ArtPrefetch(gd, true).addDay(gd.mgr_game.curDay);
  };
  isPaused = () => GD.instance.mgr_game.isPause;
  isIdleInCamp = () => {
    const { isPause, isNight, curMapType } = GD.instance.mgr_game;
    return !isPause && !isNight && curMapType === enums.mapType.camp;
  };
  return game;
});

/** Repeats an attempt that fails, each time after a tap. */
async function retryUntilDone(trouble: string, attempt: () => unknown): Promise<void> {
  for (;;) {
    showMessage(WELCOME);
    try {
      await attempt();
      return;
    } catch (error) {
      env.error('start', error);
      if (error instanceof NoGraphics) {
        showMessage(NO_GRAPHICS_MESSAGE);
        await waitForTap();
      } else await retryOnTap(trouble);
    }
  }
}

/** Seconds in which the cover fades out, a little more than in index.html. */
const COVER_FADE_TIME = 0.5;

/** Covers the game with a copy of the start screen until the camp is built. */
function freezePicture(): void {
  // A canvas can be copied only right after it was drawn.
  director.step(0);
  const shown = document.querySelector('canvas')!;
  const picture = document.createElement('canvas');
  picture.width = shown.width;
  picture.height = shown.height;
  picture.getContext('2d')?.drawImage(shown, 0, 0);
  cover.classList.add('frozen-picture');
  cover.prepend(picture);
}
function removeFrozenPicture(): void {
  cover.classList.remove('frozen-picture');
  cover.querySelector('canvas')?.remove();
}

/** Parts of the font (see art/font/subset.ts) that a newcomer needs. */
const FIRST_FONTS = 3;
function loadFonts(parts?: number): void {
  for (const font of [...document.fonts].slice(0, parts)) font.load().catch(() => {});
}

/** Covers the game until its first picture is whole, and while the camp is built. */
function watchScenes(): void {
  let scene = '';
  let isStarted = false;
  let isWaitingForTap = false;
  scenes.isGameCovered = true;
  const showCover = (isShown: boolean): void => {
    scenes.isGameCovered = isShown;
    cover.classList.toggle('gone', !isShown);
    document.body.classList.toggle('in-game', !isShown && scene === 'game');
  };
  scenes.onLeave = (next) => {
    if (next === 'game') freezePicture();
  };
  scenes.onLoadError = async (again) => {
    removeFrozenPicture();
    showCover(true);
    isWaitingForTap = true;
    await retryOnTap(NETWORK_TROUBLE);
    isWaitingForTap = false;
    showMessage(WELCOME);
    again();
  };
  // The game pauses under its cover until all pictures are back.
  let isContextLost = false;
  app.on('contextlost', () => {
    if (isContextLost || scenes.isGameCovered || scene !== 'game') return;
    isContextLost = true;
    setPaused(true);
    cover.classList.remove('gone');
  });
  app.on('contextrestored', () => {
    if (!isContextLost) return;
    isContextLost = false;
    setPaused(false);
    cover.classList.add('gone');
  });
  director.on('draw', () => {
    if (isWaitingForTap) return;
    if (!isStarted) {
      isStarted = isStartReady();
      if (!isStarted) return;
      showCover(false);
      loadFonts(FIRST_FONTS);
    }
    if (scenes.current !== scene) {
      scene = scenes.current;
      showCover(scene === 'game');
    } else if (scenes.isGameCovered && isCampReady()) {
      showCover(false);
      env.setTimeout(removeFrozenPicture, COVER_FADE_TIME * 1000);
      assets.releaseTextures('start');
      prefetchScreens();
      prefetchStreet();
    }
  });
}

// No `await` outside of a function: the build would cut the game's code into many small files.
async function main(): Promise<void> {
  cover.onclick = null;
  clearTimeout((window as { loadTimeout?: number }).loadTimeout);
  if (location.hash === EXITED) {
    history.replaceState(null, '', location.pathname + location.search);
    showMessage('营火还在烧 · 点一下屏幕回来');
    await waitForTap();
  }
  // The page has created a canvas with its graphics already (see index.html). If that fails, a new one may work.
  let { canvas } = window as { canvas?: HTMLCanvasElement };
  await retryUntilDone('画面打不开', () => {
    const options: PageOptions = {
      canvas,
      canSkipFrames: () => isIdleInCamp() || (isPaused() && !hasFiniteTweens()),
      isTimeToFreeTextures: () => isIdleInCamp(),
      isGameCovered: () => scenes.isGameCovered,
    };
    canvas = undefined;
    showInPage(options);
  });
  // Loads what the next scene needs together with the pictures of this one, unless an update may replace it.
  scenes.preload('loading', () => {});
  if (settings.manifestUrl) assets.source = updatedSource(assets.source);
  else for (const bundle of ['async', 'resRemote']) assets.loadBundle(bundle, () => {});
  await retryUntilDone(NETWORK_TROUBLE, loadStartBundle);
  watchScenes();
  scenes.load('hotUpdate');
  await retryUntilDone(NETWORK_TROUBLE, loadStartPictures);
}
void main();
