import type { UiName } from '../../configs';
import { assets, env, type ComponentClass, type NodeSpec, type Prefab } from '../../engine';

type ViewClass = ComponentClass & { readonly prefab?: NodeSpec };
type Loader = () => Promise<Record<string, unknown>>;

const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1, -'.ts'.length);

/** A file is named like the prefab that it exports; a class of another name may stand in for it. */
function prefabOf(name: string, module: Record<string, unknown>): Prefab {
  const classes = Object.values(module).filter((x): x is ViewClass => typeof x === 'function' && 'prefab' in x);
  const type = (module[name] as ViewClass | undefined) ?? classes[0];
  if (!type?.prefab) throw new Error(`${name}: its file exports no view with a prefab`);
  return { name, spec: type.prefab, type };
}

const loaders = (files: Record<string, unknown>, prefix: RegExp): Record<string, () => Promise<Prefab>> =>
  Object.fromEntries(
    Object.entries(files as Record<string, Loader>)
      .map(([path, load]) => [nameOf(path), load] as const)
      .filter(([name]) => prefix.test(name))
      .map(([name, load]) => [name, async () => prefabOf(name, await load())]),
  );

/** Named like what they are, in whatever folder; what stands in a scene from its first frame is no prefab. */
const uis = loaders(import.meta.glob('../*/**/ui_*.ts'), /^ui_/);
const layers = loaders(
  import.meta.glob([
    '../*/**/layer_*.ts',
    '!../host/layer_*.ts',
    '!../start/layer_loading.ts',
    '!../world/layer_game.ts',
  ]),
  /^layer_/,
);
const pieces = loaders(
  import.meta.glob(['../*/**/pre_*.ts', '../units/gamePlayer.ts', '!../world/pre_{camp,map,room}.ts']),
  /^(pre_|gamePlayer$)/,
);

/** Screens come when they are first opened; what battle and lists are made of comes together, before the game starts. */
assets.provide('delay', 'uiPrefabs/uis', uis);
assets.provide('delay', 'uiPrefabs/layers', layers);
assets.provide('delay', 'prefabs', pieces);

/** Some are still to come: nobody is led there. */
export const hasScreen = (name: UiName): boolean => name in uis || name in layers;

/** Brings the code of all screens, one after the other, so that none keeps a player waiting when it first opens. */
export async function fetchScreens(): Promise<void> {
  for (const load of Object.values({ ...layers, ...uis })) {
    // Whoever opens it asks again.
    await load().catch(() => {});
    await new Promise<void>((go) => env.setTimeout(go, 50));
  }
}
