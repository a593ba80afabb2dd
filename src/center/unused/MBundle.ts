import { assets, env, scenes, type Callback, type AssetKinds, type Bundle } from '../../engine';

type Kind = keyof AssetKinds;
type AssetCallback<T> = (asset: T | null) => void;

/** Bundles of a build that is split by scene. The current build only has the last one. */
export const EBundle = ['resources', 'Config', 'Audio', 'Hall', 'Game', 'Dialog', 'Item', 'Test', 'resRemote'] as const;
export const EScene = ['SplashScene', 'HallScene', 'GameScene'] as const;

type BundleName = (typeof EBundle)[number];

/** Milliseconds until `onTimeout` is called. */
const TIMEOUT = 8000;

const logError = (what: string, error: Error): null => {
  env.error(`${what} 加载失败`, error);
  return null;
};
const logAndPass =
  <T>(what: string, done?: AssetCallback<T>): Callback<T> =>
  (error, asset) =>
    done?.(error ? logError(what, error) : asset);

/**
 * Loads assets from bundles. If necessary, the bundle is loaded first. If loading fails, the error is logged and the
 * callback receives null.
 */
export const MBundle = {
  getBundle(name: BundleName, done: AssetCallback<Bundle>): void {
    assets.loadBundle(name, logAndPass(name, done));
  },

  /**
   * Loads an asset. If this takes more than eight seconds, `onTimeout` is called, but the asset may still load later.
   */
  load<K extends Kind>(
    name: BundleName,
    kind: K,
    path: string,
    done: AssetCallback<AssetKinds[K]>,
    onTimeout?: () => void,
  ): void {
    const timer = env.setTimeout(() => onTimeout?.(), TIMEOUT);
    const finish = (asset: AssetKinds[K] | null): void => {
      env.clearTimer(timer);
      done(asset);
    };
    this.getBundle(name, (bundle) => (bundle ? bundle.load(kind, path, logAndPass(path, finish)) : finish(null)));
  },
  loadDir<K extends Kind>(name: BundleName, kind: K, folder: string, done: AssetCallback<AssetKinds[K][]>): void {
    this.getBundle(name, (bundle) => (bundle ? bundle.loadFolder(kind, folder, logAndPass(folder, done)) : done(null)));
  },
  loadScene(name: BundleName, scene: string): void {
    this.getBundle(name, (bundle) => bundle && scenes.load(scene));
  },

  // Preloading

  preload(name: BundleName, kind: Kind, path: string): void {
    this.load(name, kind, path, () => {});
  },
  preloadDir(name: BundleName, kind: Kind, folder: string): void {
    this.loadDir(name, kind, folder, () => {});
  },
  preloadScene(name: BundleName, scene: string): void {
    this.getBundle(name, (bundle) => bundle && scenes.preload(scene, (error) => error && logError(scene, error)));
  },
};
