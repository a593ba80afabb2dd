import type { Prefab } from './assets';
import { director } from './director';
import { env } from './env';
import { requests } from './requests';
import { instantiate } from './prefab';

const loaders = new Map<string, () => Promise<Prefab>>();
const ready = new Map<string, Prefab>();
const loading = new Map<string, Promise<Prefab>>();
director._onTestReset(() => [loaders, ready, loading].forEach((list) => list.clear()));

async function get(name: string): Promise<Prefab> {
  const load = loaders.get(name);
  if (!load) throw new Error(`no scene "${name}"`);
  let scene = loading.get(name);
  if (!scene) {
    scene = requests.withRetry(load).finally(() => loading.delete(name));
    loading.set(name, scene);
  }
  ready.set(name, await scene);
  return scene;
}

/**
 * The scenes of the game by name. Only one scene runs at a time. Changing the scene destroys all nodes of the previous
 * one.
 */
export const scenes = {
  /** Name of the running scene. */
  current: '',
  /** Whether the page's cover (`#cover`) hides the game because the scene isn't complete yet. */
  isGameCovered: false,

  register(name: string, load: () => Promise<Prefab>): void {
    loaders.set(name, load);
  },

  preload(name: string, done: (error: Error | null) => void): void {
    get(name).then(
      () => done(null),
      (error: Error) => done(error),
    );
  },

  /** Called immediately before a scene ends, with the name of the next scene. */
  onLeave: (_next: string): void => {},

  /** Called when a scene can't be loaded. The argument is a function that retries. */
  onLoadError: (_again: () => void): void => {},

  /** Switches to a scene as soon as it has loaded, but never synchronously. */
  load(name: string): void {
    const enter = (scene: Prefab): void => {
      scenes.onLeave(name);
      scenes.current = name;
      director.runScene(instantiate(scene.spec, scene.type));
    };
    const loaded = ready.get(name);
    if (loaded) env.setTimeout(() => enter(loaded), 0);
    else {
      get(name).then(enter, (error: Error) => {
        env.error(`scene ${name}:`, error.message);
        scenes.onLoadError(() => scenes.load(name));
      });
    }
  },
};
