import { assets, env, type ComponentClass, type NodeSpec, type Prefab } from '../engine';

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

const uis = loaders(import.meta.glob('./ui/**/ui_*.ts'), /^ui_/);
const layers = loaders(import.meta.glob('./layers/**/layer_*.ts'), /^layer_/);

/** Screens come when they are first opened; what battle and lists are made of comes together, before the game starts. */
assets.provide('delay', 'uiPrefabs/uis', uis);
assets.provide('delay', 'uiPrefabs/layers', layers);
assets.provide(
  'delay',
  'prefabs',
  loaders(
    import.meta.glob(['./prefabs/**/*.ts', './prefabs_fixed/**/*.ts', './game/**/gamePlayer.ts']),
    /^(pre_|gamePlayer$)/,
  ),
);

/** Brings the code of all screens, one after the other, so that none keeps a player waiting when it first opens. */
export async function fetchScreens(): Promise<void> {
  for (const load of Object.values({ ...layers, ...uis })) {
    // Whoever opens it asks again.
    await load().catch(() => {});
    await new Promise<void>((go) => env.setTimeout(go, 50));
  }
}
