import { TASK_EVENTS, type TaskEventId } from '../../center/events/table';
import { DRAW_EVENTS, TASK_EVENT_NAMES } from '../../configs';
import { assets, env, instantiate, preloadTextures, prerenderTexts } from '../../engine';
import type { ComponentClass, NodeSpec, Prefab } from '../../engine';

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

/** Views are found by their file names, in any folder. Layers and places that are parts of a scene are left out. */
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
const panel = (kind: 'Shop' | 'Task' | 'Sign', name: string, id: TaskEventId): void => {
  const screen = `layer_${name}${kind}`;
  layers[screen] = async () => prefabOf(screen, { panel: (await import('../events/panels')).panels[kind](screen, id) });
};
for (const id of TASK_EVENTS) {
  panel('Shop', TASK_EVENT_NAMES[id].name, id);
  panel('Task', TASK_EVENT_NAMES[id].tasksName, id);
  if (id in DRAW_EVENTS) panel('Sign', TASK_EVENT_NAMES[id].name, id);
}
const pieces = loaders(
  import.meta.glob(['../*/**/pre_*.ts', '../units/gamePlayer.ts', '!../world/pre_{camp,map,room}.ts']),
  /^(pre_|gamePlayer$)/,
);

/*
 * All prefabs belong to the bundle `delay`, whenever they are loaded: screens in quiet moments, or when they are first
 * opened; what battle and lists are made of together, before the game starts.
 */
assets.registerPrefabs('delay', 'uiPrefabs/uis', uis);
assets.registerPrefabs('delay', 'uiPrefabs/layers', layers);
assets.registerPrefabs('delay', 'prefabs', pieces);

/** For names that don't come from the code, such as those on a command line. */
export const isScreenName = (name: string): boolean => name in uis || name in layers;

/** These come before all others: rewards must not wait for their screen, and most players open the rest next. */
const FIRST_SCREENS = [
  'layer_commonGet',
  'layer_gachaEffect',
  'layer_goOutMap',
  'ui_equip',
  'ui_role',
  'ui_map',
  'layer_equipDetails',
];
/** New letters that a frame of a cheap phone has time to draw. */
const GLYPHS_PER_CALL = 12;

const delay = (milliseconds: number): Promise<void> => new Promise((resolve) => env.setTimeout(resolve, milliseconds));

/** Draws the letters of a screen that nobody has opened yet, a few at a time. */
async function prerenderScreen({ spec }: Prefab, withPictures: boolean): Promise<void> {
  for (const part of spec.children ?? []) {
    const node = instantiate(part);
    if (withPictures) preloadTextures(node);
    while (!prerenderTexts(node, GLYPHS_PER_CALL)) await delay(20);
    node.destroy();
    await delay(20);
  }
}

/** Brings all screens, one after the other in quiet moments, so that none keeps a player waiting when it first opens. */
export async function fetchScreens(isIdle: () => boolean): Promise<void> {
  const all = { ...layers, ...uis };
  for (const name of new Set([...FIRST_SCREENS, ...Object.keys(all)])) {
    while (!isIdle()) await delay(1000);
    // One that fails is loaded again when it is opened.
    const prefab = await all[name]?.().catch(() => null);
    await delay(50);
    // There is no room on the graphics card for the pictures of all.
    if (prefab) await prerenderScreen(prefab, FIRST_SCREENS.includes(name));
  }
}
