import { TASK_EVENTS, type TaskEventId } from '../../center/events/table';
import { DRAW_EVENTS, TASK_EVENT_NAMES } from '../../configs';
import { assets, env, instantiate, preloadTextures, prerenderTexts } from '../../engine';
import type { ComponentClass, NodeSpec, Prefab } from '../../engine';

type ViewClass = ComponentClass & { readonly prefab?: NodeSpec };
type Loader = () => Promise<Record<string, unknown>>;

const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1, -'.ts'.length);

/**
 * Returns the prefab that a file exports. The prefab has the same name as the file, but its class may have a different
 * name.
 */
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

/** Finds views by their file names in all folders. Views that are part of a scene are excluded. */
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
 * All prefabs belong to the `delay` bundle, but they load at different times. Screens load when the game is idle or
 * when the player first opens them. The parts of battles and lists load before the game starts.
 */
assets.registerPrefabs('delay', 'uiPrefabs/uis', uis);
assets.registerPrefabs('delay', 'uiPrefabs/layers', layers);
assets.registerPrefabs('delay', 'prefabs', pieces);

/** Whether there is a screen with this name. Used for names from outside the code, such as command-line arguments. */
export const isScreenName = (name: string): boolean => name in uis || name in layers;

/** Screens that load first, because they show rewards or most players open them early. */
const FIRST_SCREENS = [
  'layer_commonGet',
  'layer_gachaEffect',
  'layer_goOutMap',
  'ui_equip',
  'ui_role',
  'ui_map',
  'layer_equipDetails',
];
/** Number of new glyphs that a low-end phone can draw within one frame. */
const GLYPHS_PER_CALL = 12;

const delay = (milliseconds: number): Promise<void> => new Promise((resolve) => env.setTimeout(resolve, milliseconds));

/** Draws the glyphs of a screen before the player first opens it, only a few at a time to avoid stutter. */
async function prerenderScreen({ spec }: Prefab, withPictures: boolean): Promise<void> {
  for (const part of spec.children ?? []) {
    const node = instantiate(part);
    if (withPictures) preloadTextures(node);
    while (!prerenderTexts(node, GLYPHS_PER_CALL)) await delay(20);
    node.destroy();
    await delay(20);
  }
}

/**
 * Loads all screens one after another while the game is idle, so that players don't have to wait when they first open
 * one.
 */
export async function fetchScreens(isIdle: () => boolean): Promise<void> {
  const all = { ...layers, ...uis };
  for (const name of new Set([...FIRST_SCREENS, ...Object.keys(all)])) {
    while (!isIdle()) await delay(1000);
    // If a screen fails to load, the game tries again when the player opens it.
    const prefab = await all[name]?.().catch(() => null);
    await delay(50);
    // Load pictures only for the first screens. The pictures of all screens wouldn't fit into graphics memory.
    if (prefab) await prerenderScreen(prefab, FIRST_SCREENS.includes(name));
  }
}
