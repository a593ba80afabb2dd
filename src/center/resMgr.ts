import { enums, type EnumValue, type UiName } from '../configs';
import {
  assets,
  director,
  env,
  instantiate,
  type Callback,
  type AssetKinds,
  type Bundle,
  type Component,
  type Frame,
  type JsonAsset,
  type Prefab,
  type Skeleton,
  type Sprite,
} from '../engine';
import { BaseData } from './baseData';

const { async: ASYNC, delay: DELAY, first: FIRST } = enums.packName;
const { justDel, totalAdd } = enums.resLoadType;
const REMOTE = 'resRemote';
/** Screens that report a lost connection. They must be loaded while the connection still works. */
const CONNECTION_SCREENS: readonly UiName[] = ['ui_tip', 'layer_moreLoadTip'];
/** Screens that are needed as soon as the camp is shown. */
const CAMP_SCREENS: readonly UiName[] = ['ui_res', 'ui_gameTop', 'ui_bossHpList', 'ui_audio'];

/**
 * How many times the game tries to load art that is missing in a fight. It waits `ART_PAUSE` milliseconds between
 * attempts.
 */
const MAX_ART_TRIES = 30;
const ART_PAUSE = 2000;

/** The bundle that contains a picture or skeleton: 1 for `async`, 2 for `resRemote`, which contains the large art. */
export type ArtSource = 1 | 2;
const BUNDLES = { 1: ASYNC, 2: REMOTE } as const;

type Art = 'frame' | 'skeleton';
type Done = (error: Error | null) => void;
/**
 * Receives the asset, or null if it can't be loaded now. For art, the callback is called again once the connection is
 * back.
 */
type AssetCallback<T> = (asset: T | null) => void;

/**
 * Loads bundles, prefabs (by name) and art (by path), and shows toasts. Callbacks are always called, and requests can
 * be repeated at any time.
 */
export class ResMgr extends BaseData {
  private readonly gamePrefabs = new Map<string, Prefab>();
  private readonly screens = new Map<string, Prefab>();
  /**
   * The last requested path for each sprite or skeleton. A cell may be reused before its previous picture has loaded,
   * so older requests must be ignored.
   */
  private readonly requestedPaths = new WeakMap<Component, string>();

  /** Whether assets are currently requested only to preload them. */
  private isPrefetching = false;
  /** Number of pictures and skeletons that must load before the fight can continue. */
  private missingArt = 0;

  /** Determines when the prefabs of screens are released. */
  private resLoadType: EnumValue<'resLoadType'> = justDel;

  /**
   * In mode `totalAdd`, all screens and all art except the large art are loaded before play begins, and never released.
   */
  init(done: Done, mode: EnumValue<'resLoadType'> = justDel): void {
    this.resLoadType = mode;
    if (mode !== totalAdd) return done(null);
    const art = (kind: Art, folder: string, then: Done): void =>
      this.loadBundle(ASYNC, (bundle) => bundle.loadFolder(kind, folder, (error, _) => then(error)), then);
    const steps: ((then: Done) => void)[] = [
      (then) => this.loadLayerByDelay(then),
      (then) => this.loadUiByDelay(then),
      (then) => art('skeleton', 'spine', then),
      (then) => art('frame', 'img', then),
    ];
    const next = (error: Error | null): void => {
      const step = steps.shift();
      if (error || !step) done(error);
      else step(next);
    };
    next(null);
  }

  // Bundles and tables

  /** Currently unused. */
  loadFirstBundle(done: Done): void {
    this.loadBundle(FIRST, () => done(null), done);
  }

  loadAsyncBundle(done: Done): void {
    this.loadBundle(ASYNC, () => done(null), done);
  }

  loadRemoteBundle(done: Done): void {
    this.loadBundle(REMOTE, () => done(null), done);
  }

  /** Loads the bundle with the prefabs, all prefabs that aren't screens, and the screens that are needed first. */
  loadDelayBundle(done: Done): void {
    const load = (bundle: Bundle): void => {
      const screens = this.ensureScreens([...CONNECTION_SCREENS, ...CAMP_SCREENS]);
      bundle.loadFolder('prefab', 'prefabs', async (error, prefabs) => {
        if (error) env.error('failed to load the game prefabs', error);
        for (const prefab of prefabs ?? []) this.gamePrefabs.set(prefab.name, prefab);
        done(error ?? ((await screens) ? null : new Error(DELAY)));
      });
    };
    this.loadBundle(DELAY, load, done);
  }

  /** Loads the screens that report a lost connection. The start panel needs no others. */
  async loadConnectionScreens(done: Done): Promise<void> {
    done((await this.ensureScreens(CONNECTION_SCREENS)) ? null : new Error(DELAY));
  }

  private async ensureScreens(names: readonly UiName[]): Promise<boolean> {
    const screens = names.map((name) => new Promise<Prefab | null>((resolve) => this.loadResPb(name, resolve)));
    return !(await Promise.all(screens)).includes(null);
  }

  private loadBundle(name: string, then: (bundle: Bundle) => void, fail: Done): void {
    assets.loadBundle(name, (error, bundle) => {
      if (bundle) then(bundle);
      else {
        env.error(`failed to load the bundle ${name}`, error);
        fail(error);
      }
    });
  }

  /** Loads all tables except those of streets, nights and modes. */
  loadAllTable(done: Callback<JsonAsset[]>): void {
    this.loadTables('Tables', done);
  }
  /** Loads the tables of streets, nights and modes. */
  loadLevelTables(done: Callback<JsonAsset[]>): void {
    this.loadTables('Levels', done);
  }
  private loadTables(folder: string, done: Callback<JsonAsset[]>): void {
    this.loadBundle(
      ASYNC,
      (bundle) => bundle.loadFolder('json', folder, done),
      (error) => done(error ?? new Error(ASYNC), null),
    );
  }

  // Prefabs

  /** Loads the prefab of a screen or pop-up. */
  loadResPb(name: UiName, done: AssetCallback<Prefab>): void {
    const loaded = this.screens.get(name);
    if (loaded) {
      done(loaded);
      return;
    }
    const load = (bundle: Bundle): void =>
      bundle.load('prefab', screenPath(name), (error, prefab) => {
        if (prefab) this.screens.set(name, prefab);
        else env.error('failed to load a screen', error, name);
        done(prefab);
      });
    this.loadBundle(DELAY, load, () => done(null));
  }

  /** Preload all pop-ups (`loadLayerByDelay`) or all screens (`loadUiByDelay`), so that they open without delay. */
  loadLayerByDelay(done: Done): void {
    this.loadScreens('layers', done);
  }
  loadUiByDelay(done: Done): void {
    this.loadScreens('uis', done);
  }
  private loadScreens(folder: string, done: Done): void {
    const load = (bundle: Bundle): void =>
      bundle.loadFolder('prefab', `uiPrefabs/${folder}`, (error, prefabs) => {
        if (error) env.error('failed to load the screens', error);
        for (const prefab of prefabs ?? []) this.screens.set(prefab.name, prefab);
        done(error);
      });
    this.loadBundle(DELAY, load, done);
  }

  /** Returns the prefab of a screen or pop-up, or null if it isn't loaded yet. */
  getLayer(name: UiName): Prefab | null {
    return this.screens.get(name) ?? null;
  }
  /** Currently unused. */
  getUi(name: UiName): Prefab | null {
    return this.getLayer(name);
  }

  /** Returns the prefab of a unit, a cell or another object that isn't a screen. */
  getPrefab(name: string): Prefab | null {
    return this.gamePrefabs.get(name) ?? null;
  }

  /** Releases the prefab of a closed screen. */
  releasePb(name: string): void {
    if (this.resLoadType !== justDel || !this.screens.delete(name)) return;
    assets.bundle(DELAY)?.release('prefab', screenPath(name));
  }

  // Pictures and skeletons. `folder` must end with a slash, unless it is empty

  /**
   * Runs `requestAssets` without retrying failed requests, because these assets will be requested again when they are
   * needed.
   */
  withoutRetry(requestAssets: () => void): void {
    this.isPrefetching = true;
    requestAssets();
    this.isPrefetching = false;
  }

  /**
   * Shows a picture. The frame is set immediately, so that the size is correct and the previous picture disappears. The
   * pixels may load later.
   */
  getImg(name: string, sprite: Sprite, folder = '', source: ArtSource = 1): void {
    sprite.frame = assets.frame(`img/${folder}${name}`);
    this.assignAsset('frame', sprite, `img/${folder}${name}`, source, (frame) => (sprite.frame = frame));
  }

  getImgByCb(name: string, done: AssetCallback<Frame>, folder = '', source: ArtSource = 1): void {
    this.loadArt('frame', `img/${folder}${name}`, source, done);
  }

  getSpine(name: string, skeleton: Skeleton, folder = '', source: ArtSource = 1): void {
    this.assignAsset('skeleton', skeleton, `spine/${folder}${name}`, source, (data) => (skeleton.data = data));
  }

  getSpineByCb(name: string, done: AssetCallback<AssetKinds['skeleton']>, folder = '', source: ArtSource = 1): void {
    this.loadArt('skeleton', `spine/${folder}${name}`, source, done);
  }

  private assignAsset<K extends Art>(
    kind: K,
    target: Component,
    path: string,
    source: ArtSource,
    put: (asset: AssetKinds[K]) => void,
  ): void {
    this.requestedPaths.set(target, path);
    this.loadArt(kind, path, source, (asset) => {
      if (asset && target.valid && this.requestedPaths.get(target) === path) put(asset);
    });
  }

  private loadArt<K extends Art>(kind: K, path: string, source: ArtSource, done: AssetCallback<AssetKinds[K]>): void {
    const { isPrefetching } = this;
    const { mgr_game } = this.gd;
    let tries = 0;
    const end: AssetCallback<AssetKinds[K]> = (asset) => {
      if (tries && !--this.missingArt) mgr_game.resumeGame();
      done(asset);
    };
    const fail = (error: Error | null): void => {
      env.error(`failed to load ${path}`, error);
      if (source === 1 || isPrefetching || !mgr_game.isInBattle()) {
        end(null);
        if (!isPrefetching) this.retryLater(kind, path, source, done);
        return;
      }
      // Without the large art, units are invisible. The game therefore pauses until the connection is back.
      if (!tries++ && !this.missingArt++) {
        mgr_game.pauseGame();
        this.showTip(enums.tipStr.networkError);
      }
      if (tries < MAX_ART_TRIES) {
        env.setTimeout(load, ART_PAUSE);
        return;
      }
      this.gd.stopGame(enums.banTip.networkError);
      end(null);
    };
    const load = (): void => this.requestArt(kind, path, source, (error, asset) => (asset ? end(asset) : fail(error)));
    load();
  }

  private requestArt<K extends Art>(kind: K, path: string, source: ArtSource, got: Callback<AssetKinds[K]>): void {
    this.loadBundle(
      BUNDLES[source],
      (bundle) => bundle.load(kind, path, got),
      (error) => got(error ?? new Error(path), null),
    );
  }

  /** Repeats a request until it succeeds, because a visible cell may still be waiting for the art. */
  private retryLater<K extends Art>(
    kind: K,
    path: string,
    source: ArtSource,
    done: AssetCallback<AssetKinds[K]>,
  ): void {
    // Don't retry if the art doesn't exist.
    if (assets.bundle(BUNDLES[source])?.has(kind, path) === false) return;
    const retry = (): void =>
      this.requestArt(kind, path, source, (_, asset) => {
        if (asset) done(asset);
        else this.retryLater(kind, path, source, done);
      });
    env.setTimeout(retry, ART_PAUSE);
  }

  /** Whether the game is paused because a fight is waiting for art. */
  isPausedForArt(): boolean {
    return this.missingArt > 0;
  }

  // Toasts

  override showTip(text: string): void {
    this.loadResPb('ui_tip', (prefab) => {
      const canvas = director.scene?.findDeep('Canvas') ?? director.scene;
      if (!prefab || !canvas?.valid) return;
      const node = instantiate(prefab.spec, prefab.type);
      // All toasts appear at the same position, so hide the older ones.
      for (const older of canvas.children) if (older.name === prefab.name) older.opacity = 0;
      node.group = 'ui';
      node.y = 240;
      canvas.addChild(node);
      node.getComponent<Toast>('ui_tip')?.show(text);
    });
  }
}

const screenPath = (name: string): string => `uiPrefabs/${name.includes('layer_') ? 'layers' : 'uis'}/${name}`;

interface Toast extends Component {
  show(text: string): void;
}
