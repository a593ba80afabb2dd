import { assets, env, scenes, type Callback, type AssetKinds, type Bundle } from '../../engine';

type Kind = keyof AssetKinds;
type Got<T> = (asset: T | null) => void;

/** Bundles of a build that is cut by rooms; this one has "resRemote" alone. */
export const EBundle = ['resources', 'Config', 'Audio', 'Hall', 'Game', 'Dialog', 'Item', 'Test', 'resRemote'] as const;
export const EScene = ['SplashScene', 'HallScene', 'GameScene'] as const;

type BundleName = (typeof EBundle)[number];

/** Who has waited so long is told, in milliseconds. */
const TIMEOUT = 8000;

const logError = (what: string, error: Error): null => {
  env.error(`${what} 加载失败`, error);
  return null;
};
const answer =
  <T>(what: string, done?: Got<T>): Callback<T> =>
  (error, asset) =>
    done?.(error ? logError(what, error) : asset);

/** Assets by their bundle, which comes first when it is not here yet. What can't be had is logged and answered by null. */
export const MBundle = {
  getBundle(name: BundleName, done: Got<Bundle>): void {
    assets.loadBundle(name, answer(name, done));
  },

  /** `late` is called when nothing has come after eight seconds; it may come yet. */
  load<K extends Kind>(name: BundleName, kind: K, path: string, done: Got<AssetKinds[K]>, late?: () => void): void {
    const timer = env.setTimeout(() => late?.(), TIMEOUT);
    const came = (asset: AssetKinds[K] | null): void => {
      env.clearTimer(timer);
      done(asset);
    };
    this.getBundle(name, (bundle) => (bundle ? bundle.load(kind, path, answer(path, came)) : came(null)));
  },
  loadDir<K extends Kind>(name: BundleName, kind: K, folder: string, done: Got<AssetKinds[K][]>): void {
    this.getBundle(name, (bundle) => (bundle ? bundle.loadFolder(kind, folder, answer(folder, done)) : done(null)));
  },
  loadScene(name: BundleName, scene: string): void {
    this.getBundle(name, (bundle) => bundle && scenes.load(scene));
  },

  // So that it is there later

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
