/** Pictures of all ground pieces, named "floor_N". */
import { layout } from '../../content/world/camp';
import { SURFACES, type SurfaceName } from '../../content/world/surfaces';
import type { Picture } from '../source';
import { grounds } from './grounds';
import { decals } from './decals';
import { strips } from './strips';
import { walls } from './walls';

/**
 * Turns each name in SURFACES into a Picture by looking up its drawing in one merged map, where a
 * later spread wins over an earlier one. This happens while the module loads, so a surface without
 * a drawing makes the import fail.
 */
const drawings: Partial<Record<SurfaceName, () => string>> = { ...grounds, ...strips, ...decals, ...walls };

/** Ground pieces used in the camp, which has its own atlas. */
const inCamp = new Set(Object.values(layout.allFloor).map((piece) => piece.id));

export const floors: Picture[] = (Object.keys(SURFACES) as SurfaceName[]).map((name) => {
  const { id, w, h } = SURFACES[name];
  const svg = drawings[name];
  if (!svg) throw new Error(`no drawing for the ground "${name}"`);
  // Camp use is checked before the id: a camp piece with id 75 goes to 'yard', not 'room'. Outside
  // the camp, 70 is still 'ground' and 71 is 'room'.
  const atlas = inCamp.has(id) ? 'yard' : id > 70 ? 'room' : 'ground';
  return { path: `img/floor_${id}`, bundle: 'async', w, h, svg, atlas, density: 1 };
});
